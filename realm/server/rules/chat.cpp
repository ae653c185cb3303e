#include <algorithm>

#include "platform/text/unicode.h"
#include "realm/messages/chat.h"
#include "realm/messages/friends.h"
#include "realm/models/activity.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/people.h"

namespace realm {
namespace {

constexpr size_t kHistory = 50;

// Who lives here without ever being played says something now and then, and answers.
std::vector<Person*> Talkers(Realm& realm, const std::string& server) {
  std::vector<Person*> talkers = Neighbours(realm, server);
  std::erase_if(talkers, [](const Person* person) { return !person->session.empty(); });
  return talkers;
}

// Most people say what fits whatever was said, and some listen.
constexpr const char* kAnswers[] = {"Phải đấy.",
                                    "Tôi cũng vừa nghĩ thế.",
                                    "Hay đấy, cho tôi theo với.",
                                    "Thế thì phải mở tiệc rồi!",
                                    "Đang dở tay xây tường, lát nữa nhé.",
                                    "Ngài nói chí phải, mà trời sắp mưa rồi, tôi đi cất thóc đã."};
constexpr std::pair<const char*, const char*> kHeard[] = {
    {"chào", "Chào ngài! Mùa này lúa tốt chứ?"},
    {"cảm ơn", "Có gì đâu, tắt lửa tối đèn có nhau mà."},
    {"đội ơn", "Có gì đâu, tắt lửa tối đèn có nhau mà."},
    {"lên cấp", "Cứ đi Xuất chinh mà đánh, thắng trận thì được uy danh, đủ uy danh là lên cấp."},
    {"uy danh", "Thắng trận thì được uy danh. Bắt đầu từ mấy trại giặc gần thành ấy."},
    {"vàng", "Nâng Phường nghề, cho đủ thợ vào làm, vàng đầy kho lúc nào không hay."},
    {"lương", "Ruộng có người làm thì kho mới có lương. Ngài xem lại Đồng ruộng đi."},
    {"ngọc", "Ngọc thì xem mục Quà mỗi ngày, với cả làm việc trong ngày nữa."},
    {"đánh", "Đánh thì đánh! Nhớ bổ sung quân trước khi đi."},
    {"hội", "Hội tôi tối nào cũng đông, mời ngài ghé."},
    {"tạm biệt", "Ngài đi nhé, mai lại chuyện tiếp."},
    {"?", "Cái này phải hỏi cụ Đồ ở Trúc Lâm, cụ biết hết."}};

const char* AnswerTo(std::string_view said, int64_t luck) {
  const std::string words = text::Lower(said);
  const auto* heard = std::ranges::find_if(
      kHeard, [&](const auto& each) { return words.find(each.first) != words.npos; });
  return heard != std::end(kHeard) ? heard->second
                                   : kAnswers[static_cast<size_t>(luck) % std::size(kAnswers)];
}

ChatRecord Said(const Person& who, int64_t at, const char* words) {
  return {.CreateAt = at,
          .UserId = who.id,
          .UserName = who.player.Index->UserName,
          .VipLevel = who.player.Game->Vip.Level,
          .ChatContent = words};
}

void Remember(Realm& realm, const ChatRecord& line) {
  realm.world_chat.push_back(line);
  if (realm.world_chat.size() > kHistory) realm.world_chat.erase(realm.world_chat.begin());
}

// To the world, a moment after somebody has spoken there.
void AnswerInTheWorld(Realm& realm, const std::string& server, const std::string& said) {
  static size_t turn = 0;
  ++turn;
  constexpr double kThinks = 2.5;
  realm.After(kThinks, [&realm, server, said, at = turn] {
    const auto talkers = Talkers(realm, server);
    if (talkers.empty()) return;
    const WorldChatResponse line{.ChatRecord = Said(*talkers[at % talkers.size()], realm.Clock(),
                                                    AnswerTo(said, static_cast<int64_t>(at)))};
    Remember(realm, line.ChatRecord);
    realm.Push(push::kWorldLine, line);
  });
}

// One of those who are said to be there.
void AnswerInTheGuild(Realm& realm, Person& to, int32_t guild, const std::string& said) {
  constexpr double kThinks = 3;
  realm.After(kThinks, [&realm, &to, guild, said] {
    std::vector<const GMember*> there;
    for (const auto& [id, member] : Guilds(realm)[guild].Members) {
      if (member.Status == 0 && member.UserId != to.id) there.push_back(&member);
    }
    if (there.empty()) return;
    const auto now = static_cast<size_t>(realm.Clock());
    const GMember& who = *there[now % there.size()];
    realm.Push(push::kGuildLine,
               {.ChatRecord = {.CreateAt = realm.Clock(),
                               .UserId = who.UserId,
                               .UserName = who.UserName,
                               .ChatContent = AnswerTo(said, realm.Clock())}},
               &to);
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
  turn.visit->person = person;
  auto& lines = turn.realm.world_chat;
  if (lines.empty()) {
    const int64_t now = turn.realm.Clock();
    const auto talkers = Talkers(turn.realm, person->server);
    const auto say = [&](size_t who, int64_t ago, const char* words) {
      if (who < talkers.size()) lines.push_back(Said(*talkers[who], now - ago, words));
    };
    say(3, 9200, "Sáng nay ai lấy được cờ ở Thanh Đàm vậy?");
    say(6, 9050, "Hội Bạch Đằng. Họ đánh lúc nước rút, không kịp trở tay.");
    say(0, 5400, "Hội Lũy Tre còn chỗ, ai vào không?");
    say(8, 5230, "Cho tôi một chân, tối nào tôi cũng có mặt.");
    say(1, 3100, "Cho hỏi mỏ đá cần Tướng phủ cấp mấy?");
    say(0, 2900, "Cấp 4 nhé bạn.");
    say(1, 2860, "Đội ơn bác!");
    say(5, 1900, "Chợ có người bán nỏ tốt, giá mềm lắm. Nhanh chân kẻo hết.");
    say(2, 600, "Tối nay võ đài, ai đánh cùng không?");
    say(7, 420, "Để tôi cho voi ăn xong đã.");
  }
  turn.Answer(FetchWorldChatHistoryResponse{.Records = {lines.begin(), lines.end()}});
}

void SayToAll(Turn& turn, const ask::WorldChat& asked) {
  const WorldChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  Remember(turn.realm, line.ChatRecord);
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
  Turn::Require(guild > 0, "Ngài chưa vào hội nào.");
  const GuildChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  for (const auto& [id, person] : turn.realm.people) {
    if (&person != turn.visit->person && person.player.Communication->GuildId == guild) {
      turn.realm.Push(push::kGuildLine, line, &person);
    }
  }
  AnswerInTheGuild(turn.realm, turn.person(), guild, asked.msg_content);
  turn.Answer(line);
}

void SayToOne(Turn& turn, const ask::PrivateChat& asked) {
  const PrivateChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  const Person* to = &turn.Other(asked.dest_user_id);
  turn.realm.Push(push::kPrivateLine, line, to);
  if (to->session.empty()) {
    constexpr double kThinks = 2;
    turn.realm.After(
        kThinks, [&realm = turn.realm, to, back = &turn.person(), said = asked.msg_content] {
          const int64_t now = realm.Clock();
          realm.Push(push::kPrivateLine, {.ChatRecord = Said(*to, now, AnswerTo(said, now))}, back);
        });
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
    Register({SignIn, SayToAll, SayToGuild, SayToOne, UpdateBlacklist, FetchOpponentInfo});

}  // namespace
}  // namespace realm
