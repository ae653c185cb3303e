#include <algorithm>

#include "data/player/server_clock.h"
#include "platform/text/unicode.h"
#include "realm/messages/chat.h"
#include "realm/messages/friends.h"
#include "realm/models/activity.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/people.h"

namespace realm {
namespace {

constexpr size_t kHistory = 50;

// Who lives here without ever being played, and is there now.
std::vector<Person*> Talkers(Realm& realm, const std::string& server) {
  std::vector<Person*> talkers = Neighbours(realm, server);
  std::erase_if(talkers, [&realm](const Person* person) {
    return !person->session.empty() || PresenceOf(*person, realm.Clock()) != 0;
  });
  return talkers;
}

// What people have to say to words that they hear, written without marks. Advice is for questions.
// "{war}" is the hour of the next war for the castle.
struct Topic {
  bool advice;
  std::vector<std::string_view> heard;
  std::vector<std::string_view> answers;
};

const std::vector<Topic>& Topics() {
  static const std::vector<Topic> topics = {
      {false,
       {"cam on", "da ta", "doi on"},
       {"Có gì đâu, tắt lửa tối đèn có nhau mà.", "Ngài khách sáo quá.", "Chuyện nhỏ thôi ngài."}},
      {false,
       {"tam biet", "di ngu", "nghi day", "bye"},
       {"Ngài nghỉ nhé, mai lại gặp.", "Chào ngài, đi đường bình an."}},
      {false,
       {"thang roi", "thang tran", "vo dich", "len cap roi", "thang to"},
       {"Chúc mừng ngài!", "Giỏi quá, phải đánh trống mừng mới được!", "Mừng cho ngài!"}},
      {false,
       {"thua roi", "thua tran", "mat thanh", "bi danh", "bi cuop"},
       {"Thua keo này bày keo khác ngài ạ.",
        "Ngài mở Đối thủ, Chiến báo: trận nào cũng có nút Báo thù.",
        "Bổ sung quân rồi đánh lại thôi, ngài nhỉ."}},
      {false,
       {"tim mot vi su phu", "tim su phu"},
       {"Ngài vào Bằng hữu, mục Sư đồ mà xem ai nhận dạy."}},
      {false,
       {"tim mot hoi", "tim hoi"},
       {"Ngài mở Bang hội, hội nào còn chỗ thì bấm Xin vào nhé.",
        "Bang hội có cả danh sách, ngài chọn hội hợp ý mà xin."}},
      {true,
       {"len cap", "uy danh", "tang cap"},
       {"Thắng trận thì được uy danh, đủ uy danh là lên cấp.",
        "Cứ vào Xuất chinh, hạ mấy trại giặc gần thành trước đã."}},
      {true,
       {"thanh dam"},
       {"Cứ mười phút lại có trận Thanh Đàm. Ngài ghi danh, đến giờ thì vào.",
        "Ở Thanh Đàm chiếm được tháp với kho thì chiến công lên nhanh lắm."}},
      {true,
       {"co loa", "danh thanh", "cong thanh", "chiem thanh", "danh hoi", "khai chien",
        "chien tranh", "bao gio danh", "khi nao danh", "may gio danh", "bao gio chien",
        "khi nao chien"},
       {"Trận Cổ Loa tới mở lúc {war}. Ngài vào Thi tài, Cổ Loa mà xem.",
        "{war} này đánh Cổ Loa, hội phải ghi danh trước đấy.",
        "Đến {war} là đánh Cổ Loa. Hội ghi danh xong thì ai trong hội cũng vào được."}},
      {true,
       {"vo dai"},
       {"Võ đài ghi danh ở Thi tài. Qua vòng loại là được vào vòng sáu mươi tư."}},
      {true,
       {"vao hoi", "xin hoi", "hoi nao", "bang hoi"},
       {"Ngài mở Bang hội, hội nào còn chỗ thì bấm Xin vào.",
        "Hội tôi đang vui lắm, mà hội nào còn chỗ cũng tốt cả."}},
      {true,
       {"tuong", "chieu mo", "nguoi tai"},
       {"Muốn có tướng thì vào Chiêu mộ. Gom đủ thẻ của ai, ngài triệu được người ấy.",
        "Thẻ tướng có ở Chiêu mộ, ở chợ và mấy dịp lễ hội."}},
      {true,
       {"vang"},
       {"Nâng Phường nghề, cho đủ thợ vào làm là vàng về đều.",
        "Đánh trại giặc ở Xuất chinh cũng được khối vàng."}},
      {true,
       {"luong", "thoc", "gao"},
       {"Đồng ruộng đủ người làm thì kho mới có lương.",
        "Ngài xem lại số người cày ở Đồng ruộng."}},
      {true,
       {"ngoc"},
       {"Ngọc thì nhận ở Quà mỗi ngày, với làm việc trong ngày nữa.",
        "Hạ thủ lĩnh giặc ở Bình Loạn cũng được nhiều ngọc."}},
      {true,
       {"quan", "linh", "voi chien", "tuong binh", "ky binh", "cung thu"},
       {"Quân luyện ở Doanh trại. Loại nào còn khóa thì nghiên cứu ở Võ đường trước.",
        "Trước khi đi đánh ngài bấm Bổ sung quân một cái cho chắc."}},
      {true, {"luot"}, {"Ba phút hồi một lượt hành quân, lên cấp lại được thêm cả trăm."}},
      {true,
       {"xay", "nang cap", "cong trinh"},
       {"Ngài chạm vào công trình, bấm Nâng cấp. Còn thiếu gì thì trong ấy ghi rõ."}},
      {true,
       {"lam gi", "choi the nao", "choi sao", "bat dau", "nhiem vu"},
       {"Ngài cứ theo nhiệm vụ ở góc dưới bên trái, xong việc nào có thưởng việc ấy.",
        "Mới đến thì nâng Tướng phủ trước, nhà khác mới mở theo."}},
      {false,
       {"giup toi", "giup voi", "giup minh", "giup em", "ai giup", "can giup", "cuu voi",
        "co ai khong", "ai day khong"},
       {"Có tôi đây, ngài vướng chỗ nào?", "Ngài cứ hỏi, biết gì tôi chỉ nấy.",
        "Có đây ngài. Ngài cần gì nào?"}},
      {true,
       {"chao", "hello", "hi", "alo"},
       {"Chào ngài! Chuyện ấy tôi không rành, ngài bấm dấu hỏi ở góc màn hình thử xem.",
        "Chào ngài! Câu này khó quá, để tôi hỏi lại người trong nhà đã."}},
      {false,
       {"chao", "hello", "hi", "alo"},
       {"Chào ngài!", "Chào ngài, chúc ngài được mùa.", "Kìa, chào ngài!", "Chào bạn hàng xóm!"}}};
  return topics;
}

// In small letters, without marks and whatever stands between words: " chao ca nha ".
std::string Plain(std::string_view said) {
  const std::string letters = text::Lower(text::Decompose(said));
  std::string plain = " ";
  for (size_t at = 0; at < letters.size();) {
    const char32_t code = text::Next(letters, at);
    constexpr char32_t kFirstMark = 0x300, kLastMark = 0x36F, kCrossedD = 0x111;
    if (code >= kFirstMark && code <= kLastMark) continue;
    const bool letter = (code >= 'a' && code <= 'z') || (code >= '0' && code <= '9');
    if (letter) {
      plain += static_cast<char>(code);
    } else if (code == kCrossedD) {
      plain += 'd';
    } else if (plain.back() != ' ') {
      plain += ' ';
    }
  }
  return plain.back() == ' ' ? plain : plain + ' ';
}

bool Holds(std::string_view plain, std::string_view words) {
  return plain.find(fmt::format(" {} ", words)) != plain.npos;
}

bool Asks(std::string_view said, std::string_view plain) {
  constexpr std::string_view kAsking[] = {"sao",     "the nao", "lam gi", "o dau", "bao gio",
                                          "may gio", "cach",    "ai",     "nao",   "kieu gi",
                                          "giup",    "chi",     "can gi", "khong"};
  return said.find('?') != said.npos ||
         std::ranges::any_of(kAsking, [&](std::string_view words) { return Holds(plain, words); });
}

std::string WithHour(std::string_view answer, int64_t now) {
  constexpr std::string_view kWar = "{war}";
  std::string told(answer);
  if (const size_t at = told.find(kWar); at != told.npos) {
    const int64_t minutes =
        (castle_war::NextStart(now) + server_clock::TimeZoneShiftSeconds) / 60 % (24 * 60);
    told.replace(at, kWar.size(), fmt::format("{}:{:02}", minutes / 60, minutes % 60));
  }
  return told;
}

// None when nobody has anything to say to it that fits and hasn't been said lately.
std::string AnswerTo(std::string_view said, int64_t now) {
  static std::vector<std::string_view> lately;
  constexpr size_t kRemembered = 24;
  const std::string plain = Plain(said);
  const bool asks = Asks(said, plain);
  for (const Topic& topic : Topics()) {
    if (topic.advice && !asks) continue;
    if (std::ranges::none_of(topic.heard,
                             [&](std::string_view words) { return Holds(plain, words); })) {
      continue;
    }
    for (const std::string_view answer : topic.answers) {
      if (std::ranges::find(lately, answer) != lately.end()) continue;
      lately.push_back(answer);
      if (lately.size() > kRemembered) lately.erase(lately.begin());
      return WithHour(answer, now);
    }
    return {};
  }
  return {};
}

ChatRecord Said(const Person& who, int64_t at, std::string_view words) {
  return {.CreateAt = at,
          .UserId = who.id,
          .UserName = who.player.Index->UserName,
          .VipLevel = who.player.Game->Vip.Level,
          .ChatContent = std::string(words)};
}

void Keep(std::vector<ChatRecord>& lines, const ChatRecord& line) {
  lines.push_back(line);
  if (lines.size() > kHistory) lines.erase(lines.begin());
}

// What neighbours say among themselves when it has been quiet, and what another one answers.
constexpr std::string_view kSmallTalk[][2] = {
    {"Kho nhà tôi đầy mất rồi, tiếc quá.", "Nâng Nhà kho đi bác, để thế phí của giời."},
    {"Voi ăn khỏe thật, nuôi được đàn voi là hết veo lương.",
     "Thêm người cày ở Đồng ruộng là lại đầy thôi."},
    {"Trận Thanh Đàm vừa rồi vui ghê!", "Tháp đông người tranh quá, tôi đi chiếm kho cho lành."},
    {"Có ai đánh thủ lĩnh giặc không, mình tôi đuối lắm.", "Đợi tôi bổ sung quân rồi đi cùng."},
    {"Tôi vừa rèn xong bộ giáp, mát cả người!", "Khoe mãi, lên Võ đài cho biết tay."},
    {"Gom mãi mới đủ thẻ triệu một vị tướng.", "Mừng cho bác! Tôi còn thiếu dăm thẻ."},
    {"Mưa thuận gió hòa thế này chắc được mùa.", "Mong là vậy, kho lương nhà tôi cạn đáy rồi."},
    {"Ai hay quên ghi danh Cổ Loa như tôi không?", "Hội trưởng nhà tôi nhắc suốt, quên sao được."},
    {"Tướng phủ nhà tôi sắp lên cấp rồi.", "Mở hội khao cả làng đi chứ!"},
    {"Đêm qua thành tôi bị do thám hai lần.", "Bố phòng thêm quân đi bác, khéo sắp bị đánh."},
    {"Chợ hôm nay có món nào đáng mua không?", "Ghé xem thử đi, tôi vừa tiêu sạch ngọc ở đó."},
    {"Hoa mai nhà ai nở chưa?", "Nhà tôi mới hé nụ thôi."}};

// Also while nobody was there to hear it.
void TalkAmongThemselves(Realm& realm, Person& person, int64_t now) {
  constexpr int64_t kQuiet = 8 * 60, kThinks = 35, kLongAgo = 3 * 3600;
  if (person.session.empty() || realm.world_chat.empty()) return;
  int64_t last = std::max(realm.world_chat.back().CreateAt, now - kLongAgo);
  if (now - last < kQuiet + kThinks) return;
  const auto talkers = Talkers(realm, person.server);
  if (talkers.size() < 2) return;
  while (now - last >= kQuiet + kThinks) {
    const auto turn = static_cast<size_t>(last / kQuiet);
    for (size_t i = 0; i < 2; ++i) {
      last += i == 0 ? kQuiet : kThinks;
      const WorldChatResponse line{.ChatRecord =
                                       Said(*talkers[(2 * turn + i) % talkers.size()], last,
                                            kSmallTalk[turn % std::size(kSmallTalk)][i])};
      Keep(realm.world_chat, line.ChatRecord);
      realm.Push(push::kWorldLine, line);
    }
  }
}

// What others wrote to each player since this run began.
std::map<std::string, std::vector<ChatRecord>>& Letters() {
  static std::map<std::string, std::vector<ChatRecord>> letters;
  return letters;
}

void Whisper(Realm& realm, const Person& to, const ChatRecord& line) {
  Keep(Letters()[to.id], line);
  realm.Push(push::kPrivateLine, {.ChatRecord = line}, &to);
}

// A client forgets its guild's and its private talks when it signs in anew.
void TellAgain(Realm& realm, const Person& to) {
  realm.After(0.5, [&realm, &to] {
    const auto guild = realm.guild_chats.find(to.player.Communication->GuildId);
    if (guild != realm.guild_chats.end()) {
      realm.Push(push::kGuildHistory, {.Records = guild->second}, &to);
    }
    for (const ChatRecord& line : Letters()[to.id]) {
      realm.Push(push::kPrivateLine, {.ChatRecord = line}, &to);
    }
  });
}

// To the world, a moment after somebody has spoken there.
void AnswerInTheWorld(Realm& realm, const std::string& server, const std::string& said) {
  constexpr double kThinks = 4;
  const std::string answer = AnswerTo(said, realm.Clock());
  if (answer.empty()) return;
  realm.After(kThinks, [&realm, server, answer] {
    const auto talkers = Talkers(realm, server);
    if (talkers.empty()) return;
    const auto one = static_cast<size_t>(realm.Clock()) % talkers.size();
    const WorldChatResponse line{.ChatRecord = Said(*talkers[one], realm.Clock(), answer)};
    Keep(realm.world_chat, line.ChatRecord);
    realm.Push(push::kWorldLine, line);
  });
}

// One of those who are there.
void AnswerInTheGuild(Realm& realm, int32_t guild, const std::string& said) {
  constexpr double kThinks = 4;
  const std::string answer = AnswerTo(said, realm.Clock());
  if (answer.empty()) return;
  realm.After(kThinks, [&realm, guild, answer] {
    std::vector<const GMember*> there;
    for (const auto& [id, member] : GuildOf(realm, guild).Members) {
      const Person* person = realm.Find(member.UserId);
      const bool played = person != nullptr && !person->session.empty();
      if (member.Status == 0 && !played) there.push_back(&member);
    }
    if (there.empty()) return;
    const GMember& who = *there[static_cast<size_t>(realm.Clock()) % there.size()];
    SayInGuild(realm, guild,
               {.CreateAt = realm.Clock(),
                .UserId = who.UserId,
                .UserName = who.UserName,
                .ChatContent = answer});
  });
}

ChatRecord Line(const Turn& turn, const std::string& text) {
  const Player& player = turn.player();
  return {.CreateAt = turn.realm.Clock(),
          .UserId = player.Index->UserId,
          .UserName = player.Index->UserName,
          .VipLevel = player.Game->Vip.Level,
          .ChatContent = text};
}

void SignIn(Turn& turn, const ask::ChatLogin& asked) {
  Person* person = turn.realm.Find(asked.user_id);
  if (person == nullptr || turn.token.empty() || person->session != Seal(turn.token)) {
    throw Refusal{"Phiên chơi đã hết hạn.", 3};
  }
  // Its request may come twice.
  const bool signs_in = std::exchange(turn.visit->person, person) != person;
  auto& lines = turn.realm.world_chat;
  if (lines.empty()) {
    const int64_t now = turn.realm.Clock();
    std::vector<Person*> all = Neighbours(turn.realm, person->server);
    std::erase_if(all, [](const Person* one) { return !one->session.empty(); });
    const auto say = [&](size_t who, int64_t ago, std::string_view words) {
      if (who < all.size()) lines.push_back(Said(*all[who], now - ago, words));
    };
    const int32_t holder = castle_war::War::Holder(turn.realm);
    say(3, 9200, "Cổ Loa giờ hội nào giữ vậy?");
    say(6, 9050,
        fmt::format("Hội {}. Ba mặt đánh vào mà tường không đổ.", Guilds(turn.realm)[holder].Name));
    const auto member = std::ranges::find_if(all, [&turn](const Person* one) {
      const Guild& guild = GuildOf(turn.realm, one->player.Index->GuildId);
      return guild.NumOfMember < guild.MaxNumOfMember;
    });
    if (member != all.end()) {
      say(static_cast<size_t>(member - all.begin()), 5400,
          fmt::format("Hội {} còn chỗ, ai vào không?", (*member)->player.Index->GuildName));
    }
    say(1, 3100, "Cho hỏi mỏ đá cần Tướng phủ cấp mấy?");
    say(4, 2900, "Cấp 4 nhé bạn.");
    say(1, 2860, "Đội ơn bác!");
    say(5, 1900, "Chợ đang bớt giá đấy, nhanh chân kẻo hết.");
    say(2, 600, "Võ đài mở ghi danh rồi, ai đi cùng không?");
    say(7, 420, "Để tôi cho voi ăn xong đã.");
  }
  turn.Answer(FetchWorldChatHistoryResponse{.Records = {lines.begin(), lines.end()}});
  if (signs_in) TellAgain(turn.realm, *person);
}

void SayToAll(Turn& turn, const ask::WorldChat& asked) {
  const WorldChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  Keep(turn.realm.world_chat, line.ChatRecord);
  for (const auto& [id, person] : turn.realm.people) {
    if (&person != turn.visit->person) {
      turn.realm.Push(push::kWorldLine, line, &person);
    }
  }
  AnswerInTheWorld(turn.realm, turn.person().server, asked.msg_content);
  turn.Answer(line);
}

void SayToGuild(Turn& turn, const ask::GuildChat& asked) {
  const int32_t guild = turn.player().Communication->GuildId;
  Turn::Require(guild > 0, "Ngài chưa vào hội nào. Mời ngài mở Bang hội mà xin vào.");
  const GuildChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  SayInGuild(turn.realm, guild, line.ChatRecord, turn.visit->person);
  AnswerInTheGuild(turn.realm, guild, asked.msg_content);
  turn.Answer(line);
}

void SayToOne(Turn& turn, const ask::PrivateChat& asked) {
  const PrivateChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  const Person* to = &turn.Other(asked.dest_user_id);
  Whisper(turn.realm, *to, line.ChatRecord);
  if (to->session.empty() && PresenceOf(*to, turn.realm.Clock()) == 0) {
    constexpr double kThinks = 3;
    std::string answer = AnswerTo(asked.msg_content, turn.realm.Clock());
    // Nobody is left without a word to his first line.
    const bool first = turn.person().notes["wrote " + to->id]++ == 0;
    if (answer.empty() && first) answer = "Tôi đang dở tay chút việc, ngài thứ lỗi nhé.";
    if (!answer.empty()) {
      turn.realm.After(kThinks, [&realm = turn.realm, to, back = &turn.person(), answer] {
        Whisper(realm, *back, Said(*to, realm.Clock(), answer));
      });
    }
  }
  turn.Answer(line);
}

// Another player's profile.
void FetchOpponentInfo(Turn& turn, const ask::FetchOpponentInfo& asked) {
  const Person* person = Meet(turn.realm, asked.dest_user_id, turn.person().server);
  Turn::Require(person != nullptr, "Không tìm thấy người này ở máy chủ của ngài.");
  turn.Answer(FetchOpponentInfoResponse{.UserInfo = *person->player.Index});
}

void UpdateBlacklist(Turn& turn, const ask::UpdateBlacklist& asked) {
  std::vector<std::string>& list = turn.player().Activity->BlackList;
  const auto place = std::ranges::find(list, asked.dest_user_id);
  if (asked.is_add_action && place == list.end()) {
    const Person* person = turn.realm.Find(asked.dest_user_id);
    list.push_back(asked.dest_user_id);
    list.push_back(person ? person->player.Index->UserName : asked.dest_user_id);
  } else if (!asked.is_add_action && place != list.end()) {
    list.erase(place, place + 2);
  }
}

const bool kRules =
    Register({SignIn, SayToAll, SayToGuild, SayToOne, UpdateBlacklist, FetchOpponentInfo}) &&
    RegisterPassing(TalkAmongThemselves);

}  // namespace

void SayInGuild(Realm& realm, int32_t guild, const ChatRecord& line, const Person* but) {
  Keep(realm.guild_chats[guild], line);
  for (const auto& [id, person] : realm.people) {
    if (&person != but && person.player.Communication->GuildId == guild) {
      realm.Push(push::kGuildLine, {.ChatRecord = line}, &person);
    }
  }
}

}  // namespace realm
