/*
 * Carries chat to the world, to a guild or to one person, and also serves profiles and the
 * blacklist. SignIn ties the visit to a person, whom the handlers then leave out when they push a
 * line to others. The speaker gets his own line as the answer to his request. Residents from a
 * constant table reply a little later through realm.After. World lines gather in realm.world_chat,
 * which SignIn sends as the history.
 */
#include "realm/server/people.h"

namespace realm {
namespace {

constexpr size_t kHistory = 50;

// People who live here without ever playing. They say something now and then, and answer.
struct Neighbour {
  const char* id;
  const char* name;
  int32_t vip, level, warlord;
};
constexpr Neighbour kNeighbours[] = {{"200001", "Trần Quốc Bảo", 4, 12, 3},
                                     {"200002", "Mai An", 1, 5, 7},
                                     {"200003", "Bùi Nguyên", 6, 18, 11}};
constexpr const char* kAnswers[] = {
    "Chào ngài! Mùa này lúa tốt chứ?",        "Hay đấy, cho tôi theo với.",
    "Đang dở tay xây tường, lát nữa nhé.",    "Thế thì phải mở tiệc rồi!",
    "Ai có đá thừa đổi lấy gạo không?",       "Cẩn thận, phía bắc đang có giặc cỏ.",
    "Tối nay hội tôi tập trận, mời ngài ghé."};

ChatRecord Said(const Realm& realm, const Neighbour& who, size_t answer) {
  return {.CreateAt = realm.Clock(),
          .UserId = who.id,
          .UserName = who.name,
          .VipLevel = who.vip,
          .ChatContent = kAnswers[answer % std::size(kAnswers)]};
}

// To the world, a moment after somebody has spoken there.
void AnswerInTheWorld(Realm& realm) {
  static size_t turn = 0;
  ++turn;
  constexpr double kThinks = 2.5;
  // The turn is copied into the callback, since the static may have moved on before it runs. Turn
  // 1 picks the neighbour and the answer at index 1; with three neighbours and seven answers the
  // same pair comes back at turn 22.
  realm.After(kThinks, [&realm, at = turn] {
    const WorldChatResponse line{.ChatRecord =
                                     Said(realm, kNeighbours[at % std::size(kNeighbours)], at)};
    realm.world_chat.push_back(line.ChatRecord);
    realm.Push(6, line, nullptr, messages::Server::Chat);
  });
}

ChatRecord Line(const Turn& turn, const std::string& text) {
  const Player& player = turn.player();
  return {.CreateAt = turn.realm.Clock(),
          .UserId = player.Index.UserId,
          .UserName = player.Index.UserName,
          .VipLevel = player.Game.Vip.Level,
          .ChatContent = text};
}

void SignIn(Turn& turn, const ask::ChatLogin& asked) {
  Person* person = turn.realm.Find(asked.user_id);
  // An empty token is refused before it is compared. Otherwise its seal must equal the session
  // kept for the person, so knowing a user id is not enough to speak in his name.
  if (person == nullptr || turn.token.empty() || person->session != Seal(turn.token)) {
    throw Refusal{"Phiên chơi đã hết hạn.", 3};
  }
  turn.visit->person = person;
  auto& lines = turn.realm.world_chat;
  // An empty history is filled once with older lines, the oldest first, as later lines are added
  // at the back. Their ids, names and levels repeat kNeighbours and must be changed together with
  // it.
  if (lines.empty()) {
    const int64_t now = turn.realm.Clock();
    lines.push_back(
        {now - 5400, "200001", "Trần Quốc Bảo", 4, "Hội Lũy Tre còn chỗ, ai vào không?"});
    lines.push_back({now - 3100, "200002", "Mai An", 1, "Cho hỏi mỏ đá cần Tướng phủ cấp mấy?"});
    lines.push_back({now - 2900, "200001", "Trần Quốc Bảo", 4, "Cấp 4 nhé bạn."});
    lines.push_back({now - 600, "200003", "Bùi Nguyên", 6, "Tối nay võ đài, ai đánh cùng không?"});
  }
  turn.Answer(FetchWorldChatHistoryResponse{.Records = {lines.begin(), lines.end()}});
}

void SayToAll(Turn& turn, const ask::WorldChat& asked) {
  const WorldChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  auto& lines = turn.realm.world_chat;
  lines.push_back(line.ChatRecord);
  if (lines.size() > kHistory) lines.pop_front();
  for (const auto& [id, person] : turn.realm.people) {
    // The speaker is skipped here because turn.Answer gives him the same line below; without this
    // he would see it twice.
    if (&person != turn.visit->person) {
      turn.realm.Push(6, line, &person, messages::Server::Chat);
    }
  }
  AnswerInTheWorld(turn.realm);
  turn.Answer(line);
}

void SayToGuild(Turn& turn, const ask::GuildChat& asked) {
  const int32_t guild = turn.player().Communication.GuildId;
  Turn::Require(guild > 0, "Bạn chưa vào hội nào.");
  const GuildChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  for (const auto& [id, person] : turn.realm.people) {
    if (&person != turn.visit->person && person.player.Communication.GuildId == guild) {
      turn.realm.Push(7, line, &person, messages::Server::Chat);
    }
  }
  turn.Answer(line);
}

void SayToOne(Turn& turn, const ask::PrivateChat& asked) {
  const PrivateChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  if (const Person* to = turn.realm.Find(asked.dest_user_id)) {
    turn.realm.Push(8, line, to, messages::Server::Chat);
  }
  const auto* neighbour = std::ranges::find(kNeighbours, asked.dest_user_id, &Neighbour::id);
  if (neighbour != std::end(kNeighbours)) {
    constexpr double kThinks = 2;
    // The callback outlives this call, so it holds no reference to the request: neighbour points
    // into a constant table, and the Person must still exist two seconds later. The clock at that
    // moment picks the answer.
    turn.realm.After(kThinks, [&realm = turn.realm, neighbour, to = &turn.person()] {
      const auto answer = static_cast<size_t>(realm.Clock());
      realm.Push(8, PrivateChatResponse{.ChatRecord = Said(realm, *neighbour, answer)}, to,
                 messages::Server::Chat);
    });
  }
  turn.Answer(line);
}

// Another player's profile.
void FetchOpponentInfo(Turn& turn, const ask::FetchOpponentInfo& asked) {
  FetchOpponentInfoResponse answer;
  const auto* neighbour = std::ranges::find(kNeighbours, asked.dest_user_id, &Neighbour::id);
  // Real people come first; the table of neighbours is asked only when the realm knows nobody by
  // this id.
  if (const Person* person = turn.realm.Find(asked.dest_user_id)) {
    answer.UserInfo = person->player.Index;
  } else {
    Turn::Require(neighbour != std::end(kNeighbours), "Không có người chơi này.");
    answer.UserInfo.UserId = neighbour->id;
    answer.UserInfo.UserName = neighbour->name;
    answer.UserInfo.Level = neighbour->level;
    answer.UserInfo.Warlord = neighbour->warlord;
  }
  turn.Answer(answer);
}

void UpdateBlacklist(Turn& turn, const ask::UpdateBlacklist& asked) {
  std::vector<std::string>& list = turn.player().Activity.BlackList;
  const auto place = std::ranges::find(list, asked.dest_user_id);
  if (asked.is_add_action && place == list.end()) {
    const Person* person = turn.realm.Find(asked.dest_user_id);
    list.push_back(asked.dest_user_id);
    // The list is flat and holds pairs, an id and then a name, which is why removal erases two
    // entries. An unknown person gets his id as the name. Adding somebody twice, or removing
    // somebody absent, changes nothing.
    list.push_back(person ? person->player.Index.UserName : asked.dest_user_id);
  } else if (!asked.is_add_action && place != list.end()) {
    list.erase(place, place + 2);
  }
}

// The initializer runs for its side effect: it registers the handlers when the program starts.
const bool kRules =
    Register({SignIn, SayToAll, SayToGuild, SayToOne, UpdateBlacklist, FetchOpponentInfo});

}  // namespace
}  // namespace realm
