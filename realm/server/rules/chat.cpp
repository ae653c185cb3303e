#include <algorithm>
#include <optional>
#include <random>

#include "realm/messages/chat.h"
#include "realm/messages/friends.h"
#include "realm/models/activity.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/gossip.h"
#include "realm/server/people.h"
#include "realm/server/speaker.h"
#include "realm/server/war_talk.h"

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

constexpr double kReads = 1;  // seconds until somebody has read a line and knows his answer

// Seconds until he has written it: longer for more, and nobody writes as evenly as a clock. Beside
// him in a war one can't wait for that.
double Writes(Realm& realm, const Person& to, std::string_view words) {
  constexpr double kLeast = 3, kMost = 11, kPerByte = 0.03, kInWar = 2;
  if (AskComrade(realm, to, {WarQuestion::Men})) return kInWar;
  static std::minstd_rand chance(std::random_device{}());
  const double even = kLeast + kPerByte * static_cast<double>(words.size());
  return std::clamp(even * std::uniform_real_distribution<double>(0.8, 1.2)(chance), kLeast, kMost);
}

// Also while nobody was there to hear it.
void TalkAmongThemselves(Realm& realm, Person& person, int64_t now) {
  constexpr int64_t kLongAgo = 3 * 3600;
  if (person.session.empty()) return;
  int64_t last = now - kLongAgo;
  if (!realm.world_chat.empty()) last = std::max(last, realm.world_chat.back().CreateAt);
  // How long it is quiet after a line, and how long somebody thinks about the next.
  constexpr int64_t kQuiet = 8 * 60;
  const auto pauses = [](int64_t line) {
    constexpr int64_t kLonger = 5 * 60, kThinks = 12, kMore = 50;
    return std::array{kQuiet + line * 7 % kLonger, kThinks + line * 11 % kMore};
  };
  const auto is_due = [&pauses, now](int64_t line) {
    const auto [quiet, thinks] = pauses(line);
    return now - line >= quiet + thinks;
  };
  if (!is_due(last)) return;
  const auto talkers = Talkers(realm, person.server);
  if (talkers.size() < 2) return;
  while (is_due(last)) {
    const auto remarks = Gossip(realm, talkers, static_cast<size_t>(last / kQuiet));
    const auto waits = pauses(last);
    for (size_t i = 0; i < remarks.size(); ++i) {
      last += waits[i];
      const WorldChatResponse line{.ChatRecord = Said(*remarks[i].who, last, remarks[i].words)};
      Keep(realm.world_chat, line.ChatRecord);
      realm.Push(push::kWorldLine, line);
    }
  }
}

// What others wrote to each player while he was away.
std::map<std::string, std::vector<ChatRecord>>& Letters() {
  static std::map<std::string, std::vector<ChatRecord>> letters;
  return letters;
}

void Whisper(Realm& realm, const Person& to, const ChatRecord& line) {
  if (!realm.IsHere(to)) return Keep(Letters()[to.id], line);
  realm.Push(push::kPrivateLine, {.ChatRecord = line}, &to);
}

// A client that signs in anew has forgotten what its guild said.
void TellAgain(Realm& realm, const Person& to) {
  realm.After(0.5, [&realm, &to] {
    const auto guild = realm.guild_chats.find(to.player.Communication->GuildId);
    if (guild != realm.guild_chats.end()) {
      realm.Push(push::kGuildHistory, {.Records = guild->second}, &to);
    }
    for (const ChatRecord& line : std::exchange(Letters()[to.id], {})) {
      realm.Push(push::kPrivateLine, {.ChatRecord = line}, &to);
    }
  });
}

// Somebody who may answer: those who are away only when they are called by their names.
struct Voice {
  std::string id, name;
  bool here = false;
};

// Whom the line names answers himself, and nobody in the place of a player. Else he goes on who was
// just talking, or anybody answers. A name in the line becomes "you".
const Voice* WhoAnswers(Realm& realm, const std::vector<Voice>& all, const Person& asker,
                        const std::vector<ChatRecord>& lines, std::string& said) {
  constexpr int64_t kJustNow = 180;
  const Voice* called = nullptr;
  Call first;
  for (const Voice& one : all) {
    const std::optional<Call> call = Addressed(said, one.name);
    if (one.id == asker.id || !call || (called != nullptr && first.at < call->at)) continue;
    called = &one;
    first = *call;
  }
  if (called != nullptr) {
    said = first.line;
    const Person* person = realm.Find(called->id);
    return person != nullptr && !person->session.empty() ? nullptr : called;
  }
  std::vector<const Voice*> here;
  for (const Voice& one : all) {
    if (one.here) here.push_back(&one);
  }
  if (here.empty()) return nullptr;
  const auto last = std::find_if(lines.rbegin(), lines.rend(), [&asker](const ChatRecord& line) {
    return line.UserId != asker.id;
  });
  if (last != lines.rend() && realm.Clock() - last->CreateAt < kJustNow) {
    const auto talking = std::ranges::find(here, last->UserId, &Voice::id);
    if (talking != here.end()) return *talking;
  }
  // Rather somebody who has come as far as he who asks.
  const auto begins = std::ranges::partition(here, [&realm, &asker](const Voice* one) {
    const Person* person = realm.Find(one->id);
    return person != nullptr && person->player.Game->Level >= asker.player.Game->Level;
  });
  if (begins.begin() != here.begin()) here.erase(begins.begin(), here.end());
  return here[static_cast<size_t>(realm.Clock()) % here.size()];
}

// To the world, a moment after somebody has spoken there. In a war, rather who fights beside him.
void AnswerInTheWorld(Realm& realm, Person& asker, const std::string& line) {
  realm.After(kReads, [&realm, &asker, said = line]() mutable {
    const std::vector<Person*> talkers = Talkers(realm, asker.server);
    std::vector<Voice> all;
    const auto comrade = AskComrade(realm, asker, {WarQuestion::Men});
    for (const Person* one : Neighbours(realm, asker.server)) {
      const bool here = std::ranges::find(talkers, one) != talkers.end();
      all.push_back({one->id, one->player.Index->UserName, here && !comrade});
    }
    if (comrade) all.push_back({comrade->id, comrade->name, true});
    const std::string whole = said;
    const Voice* who = WhoAnswers(realm, all, asker, realm.world_chat, said);
    if (who == nullptr) return;
    const bool is_called = said != whole;  // he doesn't leave that without a word
    const Person& one = *Meet(realm, who->id, asker.server);
    const Speaker speaker{one.id, one.player.Communication->GuildId, Speaker::World};
    const Answer answer = Reply(realm, speaker, asker, said);
    if (answer.about.empty() && !is_called) return;
    realm.After(Writes(realm, asker, answer.words), [&realm, &one, words = answer.words] {
      const WorldChatResponse reply{.ChatRecord = Said(one, realm.Clock(), words)};
      Keep(realm.world_chat, reply.ChatRecord);
      realm.Push(push::kWorldLine, reply);
    });
  });
}

// In a war, one who fights there, if he is a member.
void AnswerInTheGuild(Realm& realm, Person& asker, int32_t guild, const std::string& line) {
  realm.After(kReads, [&realm, &asker, guild, said = line]() mutable {
    const auto& members = GuildOf(realm, guild).Members;
    const auto comrade = AskComrade(realm, asker, {WarQuestion::Men});
    const bool fights = comrade && std::ranges::any_of(members, [&comrade](const auto& entry) {
                          return entry.second.UserId == comrade->id;
                        });
    std::vector<Voice> all;
    for (const auto& [id, member] : members) {
      const Person* person = realm.Find(member.UserId);
      const bool played = person != nullptr && !person->session.empty();
      all.push_back({member.UserId, member.UserName,
                     fights ? member.UserId == comrade->id : member.Status == 0 && !played});
    }
    const std::string whole = said;
    const Voice* who = WhoAnswers(realm, all, asker, realm.guild_chats[guild], said);
    if (who == nullptr) return;
    const bool is_called = said != whole;
    const Answer answer = Reply(realm, {who->id, guild, Speaker::Guild}, asker, said);
    if (answer.about.empty() && !is_called) return;
    realm.After(Writes(realm, asker, answer.words), [&realm, guild, id = who->id, name = who->name,
                                                     words = answer.words] {
      SayInGuild(realm, guild,
                 {.CreateAt = realm.Clock(), .UserId = id, .UserName = name, .ChatContent = words});
    });
  });
}

// A battle or a piece of equipment that somebody shows needs no answer.
bool IsShown(std::string_view said) {
  return said.starts_with("<link=");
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
  TalkAmongThemselves(turn.realm, *person, turn.realm.Clock());
  // Its request may come twice.
  const bool signs_in = std::exchange(turn.visit->person, person) != person;
  const auto& lines = turn.realm.world_chat;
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
  if (!IsShown(asked.msg_content)) {
    AnswerInTheWorld(turn.realm, turn.person(), asked.msg_content);
  }
  turn.Answer(line);
}

void SayToGuild(Turn& turn, const ask::GuildChat& asked) {
  const int32_t guild = turn.player().Communication->GuildId;
  Turn::Require(guild > 0, "Ngài chưa vào hội nào. Mời ngài mở Bang hội mà xin vào.");
  const GuildChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  SayInGuild(turn.realm, guild, line.ChatRecord, turn.visit->person);
  if (!IsShown(asked.msg_content)) {
    AnswerInTheGuild(turn.realm, turn.person(), guild, asked.msg_content);
  }
  turn.Answer(line);
}

// Of who is away.
constexpr std::string_view kGatekeeper =
    "(Người giữ cổng) Chủ tôi đi vắng. Ngài gửi thư, chủ tôi về là đọc rồi đáp ngay.";

void SayToOne(Turn& turn, const ask::PrivateChat& asked) {
  const PrivateChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  const Person* to = &turn.Other(asked.dest_user_id);
  Whisper(turn.realm, *to, line.ChatRecord);
  if (to->session.empty() && !IsShown(asked.msg_content)) {
    turn.realm.After(
        kReads, [&realm = turn.realm, to, &back = turn.person(), said = asked.msg_content] {
          const Speaker speaker{to->id, to->player.Communication->GuildId, Speaker::Alone};
          const bool away = PresenceOf(*to, realm.Clock()) != 0;
          const std::string words =
              away ? std::string(kGatekeeper) : Reply(realm, speaker, back, said).words;
          realm.After(Writes(realm, back, words), [&realm, to, &back, words] {
            Whisper(realm, back, Said(*to, realm.Clock(), words));
          });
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
  const Person* added = asked.is_add_action ? &turn.Other(asked.dest_user_id) : nullptr;
  const auto place = std::ranges::find(list, added ? added->id : asked.dest_user_id);
  if (added != nullptr && place == list.end()) {
    list.insert(list.end(), {added->id, added->player.Index->UserName});
  } else if (added == nullptr && place != list.end()) {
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
