/*
 * Turns a line that a player says to somebody whom nobody plays into that speaker's answers.
 * Replies gathers the names the line may mean, the subject so far and whether a war is on, and
 * hands them to AnswersTo. It then puts in war news or present facts, cuts what is said twice and
 * owns up to what was told before. Subjects and what has been told are kept in static containers
 * inside the functions, so they last as long as the process and depend on the order of calls.
 */
#include "realm/server/speaker.h"

#include <algorithm>
#include <map>
#include <set>
#include <span>
#include <utility>

#include "platform/text/unicode.h"
#include "realm/messages/boss.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/boss.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/facts/castle_war.h"
#include "realm/server/facts/facts.h"
#include "realm/server/facts/guilds.h"
#include "realm/server/facts/soldiers.h"
#include "realm/server/guests.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "realm/server/topics.h"
#include "realm/server/tournament.h"
#include "tables/rules.h"

namespace realm {

// Those on the golden board of the arena come from far away.
static void AddChampions(const Talk& talk, std::vector<Thing>& told) {
  // Hold comes first, with the realm's clock, so the board here and ListWarrior in AddListed are
  // read as it leaves them.
  tournament::Hold(talk.realm, talk.realm.Clock());
  ArenaSession& arena = *talk.realm.arena;
  for (const TopRecord& one : arena.TopChampion) {
    const Warrior* now = tournament::Find(arena, one.UserId);
    const std::string strength =
        now == nullptr
            ? "Kỳ này không thấy tên trong danh sách."
            : fmt::format(
                  "Kỳ này cũng có tên, lực chiến {}: ngài mở Thi tài, Võ đài, bấm Đội quân mà so.",
                  Grouped(now->Power));
    told.push_back({.name = one.UserName,
                    .use = fmt::format("Người vô địch Võ đài {} lần. {}", one.Power, strength),
                    .is_hero = true,
                    .next = strength});
  }
}

// He or his spies, to the asker or from him: who is called like a land is then known by his name.
static bool HasCome(const Talk& talk, const Person& other) {
  const Battle& battle = *talk.asker.player.Battle;
  return std::ranges::any_of(battle.CombatReports,
                             [&other](const auto& entry) {
                               return entry.second.AttackerId == other.id ||
                                      entry.second.DefenderId == other.id;
                             }) ||
         std::ranges::any_of(battle.ScoutReports, [&other](const auto& entry) {
           return entry.second.EnemyId == other.id;
         });
}

// One compares himself with people and fights them, not with lands.
static bool IsFoe(std::string_view said, const std::string& name) {
  // Both strings must already be in small letters and without marks, as ThingsHere prepares them.
  // The blank in " hon" means that a word must stand before it, as in "manh hon". A "dat "
  // anywhere in the line switches off the comparison, but not the phrases below that hold the
  // name.
  const bool compares = said.find(" hon") != said.npos && said.find("dat ") == said.npos;
  return compares || said.find("danh " + name) != said.npos ||
         said.find("danh tra " + name) != said.npos || said.find(name + " la ai") != said.npos ||
         said.find(name + " hay dung") != said.npos || said.find(name + " cap ") != said.npos;
}

// Those whom one only knows from lists, of guilds, the arena or the rebels, when a line names them.
static void AddListed(const Talk& talk, std::string_view said, std::vector<Thing>& told) {
  const auto add = [&](const std::string& name, const std::string& id, const auto& use) {
    // Names already told are skipped, so the order of the lists counts: a guild member who also
    // fights in the arena is described by his guild alone, as the guilds come first.
    const bool is_met = id == talk.speaker.id || talk.realm.Find(id) != nullptr ||
                        std::ranges::find(told, name, &Thing::name) != told.end();
    // Only past this line is use called and the army looked up, so names that the line doesn't
    // mention cost neither.
    if (is_met || said.find(text::WithoutMarks(InSmallLetters(name))) == said.npos) return;
    const Side side = ArmyOf(
        talk.realm, id, [](const Battle& battle) -> const auto& { return battle.Coloa.Force; });
    told.push_back({.name = name, .use = use(), .is_hero = true, .next = WayToBeat(side.army)});
  };
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    for (const auto& [place, one] : guild.Members) {
      add(one.UserName, one.UserId, [&] {
        return fmt::format("Người của hội {}, uy danh {}, lực chiến {}, đang {}.", guild.Name,
                           Grouped(one.Glory), Grouped(one.Power),
                           one.Status == 0 ? "có mặt" : "vắng");
      });
    }
  }
  for (const Warrior& one : talk.realm.arena->ListWarrior) {
    add(one.UserName, one.UserId, [&one] {
      return fmt::format("Võ đài kỳ này có tên người ấy, lực chiến {}.", Grouped(one.Power));
    });
  }
  for (const auto* board : {&talk.realm.boss->DmgLeaderboard, &talk.realm.last_boss->Top}) {
    for (const TopRecord& one : *board) {
      add(one.UserName, one.UserId, [&one] {
        return fmt::format("Người cùng đánh thủ lĩnh giặc, sát thương {}.", Grouped(one.Power));
      });
    }
  }
}

// Also of those who live there, as everybody sees them in the list of opponents.
static std::vector<Thing> ThingsHere(const Talk& talk) {
  std::vector<Thing> told = ThingsFor(talk.asker.player, StoresBefore(talk.speaker.hearers));
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    told.push_back({.name = guild.Name.starts_with("Hội ") ? guild.Name : "Hội " + guild.Name,
                    .use = fmt::format("Hội ấy đứng thứ {}, có {} người, còn {} chỗ.", guild.Rank,
                                       guild.NumOfMember, RoomIn(guild)),
                    .is_hero = true});
  }
  const int32_t own = talk.asker.player.Index->Glory;
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  for (const Person* one : Neighbours(talk.realm, talk.asker.server)) {
    const Player& player = one->player;
    const std::string name = text::WithoutMarks(InSmallLetters(player.Index->UserName));
    // A player may be called like a land. He is left out if the line has "dat " before the name,
    // or if neither IsFoe's wording nor a report of the asker's points to the person. A bare name
    // thus means the land until some report names him.
    const bool means_land =
        std::ranges::any_of(tables::KingdomInfo::mapInfo, [&](const auto& land) {
          return NameOf(land.Name) == player.Index->UserName &&
                 (said.find("dat " + name) != said.npos ||
                  (!IsFoe(said, name) && !HasCome(talk, *one)));
        });
    if (one == &talk.asker || one->id == talk.speaker.id || means_land) continue;
    const int32_t glory = player.Index->Glory;
    const Guild& guild = GuildOf(talk.realm, player.Communication->GuildId);
    const bool is_comrade = guild.Id > 0 && guild.Id == talk.asker.player.Communication->GuildId;
    // The braces of "{before a raid}" come in as an argument, not in the format string, so they
    // pass through untouched for WithFacts to fill later. With a glory of 1200 against the asker's
    // 1000 he is "hơn ngài 200".
    told.push_back(
        {.name = player.Index->UserName,
         .use = fmt::format("Cấp {}, {}, uy danh {}, {}.{}", player.Game->Level,
                            is_comrade     ? "cùng hội với ngài"
                            : guild.Id > 0 ? "ở hội " + guild.Name
                                           : "chưa ở hội nào",
                            Grouped(glory),
                            glory > own ? "hơn ngài " + Grouped(glory - own) : "không hơn ngài",
                            is_comrade ? "" : " {before a raid}"),
         .is_hero = true});
    // Must follow the push_back directly, since back() has to be this neighbour. WayToBeat is
    // worked out only for those whom the line names.
    if (said.find(name) != said.npos) told.back().next = WayToBeat(player);
  }
  // AddListed goes last because it skips whoever is in told: a champion or neighbour keeps the
  // text he has here.
  AddChampions(talk, told);
  AddListed(talk, said, told);
  return told;
}

// After these, one still speaks of what came before.
static bool IsAside(std::string_view about) {
  constexpr std::string_view kAside[] = {"",          "really", "why",    "time",     "laughter",
                                         "agreement", "thanks", "praise", "greeting", "insult",
                                         "sorry",     "here",   "doing"};
  return std::ranges::find(kAside, about) != std::end(kAside);
}

// What they speak of after the last answer, which names no facts yet.
static std::string SubjectAfter(const Answer& last, const Speaker& speaker, std::string_view said,
                                std::string before) {
  constexpr size_t kBrief = 4;  // names nothing else of which they could speak now
  if (last.about == "unknown" || last.about == "meaning") {
    // A line of up to four words that wasn't understood, such as "sao lại thế", keeps the subject;
    // from five words on it is emptied, as the line may have named something new.
    return WordsOf(said).size() <= kBrief ? before : "";
  }
  if (IsAside(last.about)) return before;
  // Of what he tells himself the words say which it was.
  const bool is_tale =
      speaker.tales != nullptr &&
      std::ranges::find(*speaker.tales, last.about, &Topic::about) != speaker.tales->end();
  // Tales share their about, so only the words tell one from another. They still hold their
  // braces, because Replies calls this before it fills in facts.
  return is_tale ? last.words : last.about;
}

// Who has told him this before where they talk, in the same words; empty when nobody has.
static std::string WhoToldBefore(const Talk& talk, const Answer& answer) {
  // These return before anything is recorded, so they neither count as repeated nor make a later
  // answer count as such.
  const bool is_small_talk = answer.about == "unknown" || answer.in_war || IsAside(answer.about) ||
                             std::ranges::any_of(Topics(), [&answer](const Topic& topic) {
                               return topic.about == answer.about && topic.said == Said::Told;
                             });
  if (is_small_talk || FindVillager(talk.speaker.id) != nullptr) return "";
  const Speaker& speaker = talk.speaker;
  static std::set<std::string> told;
  static std::map<std::string, std::string> heard;  // by all who talk there
  const std::string to_him = fmt::format("{} {}", talk.asker.id, answer.words);
  // insert gives false if this speaker has told this asker the same words. The facts are already
  // in them, so a changed number makes it news again.
  const bool is_own = !told.insert(fmt::format("{} {}", speaker.id, to_him)).second;
  std::string before;
  if (speaker.hearers != Speaker::Alone) {
    // exchange hands back who said it last in this place and enters the present speaker. If A and
    // then B say the same in World, B gets A's id; if A says it once more, is_own goes first and
    // he gets his own. What is said in Alone isn't entered, as no other speaker hears it.
    before = std::exchange(heard[fmt::format("{} {}", static_cast<int>(speaker.hearers), to_him)],
                           speaker.id);
  }
  return is_own ? speaker.id : before;
}

static void OwnUpToRepeating(const Talk& talk, std::vector<Answer>& answers) {
  Answer* repeated = nullptr;
  std::string who;
  for (Answer& answer : answers) {
    // Called for every answer, even after one was found, because WhoToldBefore also records;
    // otherwise the later ones wouldn't be remembered.
    const std::string before = WhoToldBefore(talk, answer);
    if (repeated != nullptr || before.empty()) continue;
    repeated = &answer;
    who = before;
  }
  if (repeated == nullptr) return;
  if (const Person* other = who == talk.speaker.id ? nullptr : talk.realm.Find(who)) {
    constexpr std::string_view kToo[] = {"{} nói đúng đấy ngài. ", "Tôi cũng nghĩ như {} thôi. "};
    repeated->words = fmt::format(fmt::runtime(Anew(talk, kToo)), other->player.Index->UserName) +
                      repeated->words;
    return;
  }
  constexpr std::string_view kAgain[] = {"Vẫn như tôi thưa với ngài lúc trước thôi. ",
                                         "Chuyện này tôi nói với ngài rồi, xin nhắc lại. ",
                                         "Tôi nghĩ vẫn thế ngài ạ. "};
  // The opening phrase is added after the plain words were recorded, so the next repetition still
  // matches them.
  repeated->words = Anew(talk, kAgain) + repeated->words;
}

// What one answer has told the next needn't repeat, nor in passing: "Trận ấy thì hội ta giữ thành."
static void LeaveOutRepeated(std::vector<Answer>& answers) {
  constexpr std::string_view kThen = " thì ";
  // Runs from the last answer down to index 1, so erasing shifts only those already dealt with,
  // and each is compared with earlier ones that are still whole. The first is never touched, so
  // the list can't become empty.
  for (size_t i = answers.size(); i-- > 1;) {
    const std::string whole = InSmallLetters(answers[i].words);  // it may begin a sentence there
    std::string_view news = whole;
    const bool is_brief = news.find('.') == news.size() - 1;  // one sentence
    // Of "Trận ấy thì hội ta giữ thành." this leaves "hội ta giữ thành", without the full stop, so
    // that it is also found in the middle of an earlier sentence.
    if (const size_t then = news.find(kThen); is_brief && then != news.npos) {
      news = news.substr(then + kThen.size());
      news.remove_suffix(1);
    }
    const bool is_told = std::ranges::any_of(std::span(answers).first(i), [&](const Answer& one) {
      return InSmallLetters(one.words).find(news) != std::string::npos;
    });
    if (is_told) {
      answers.erase(answers.begin() + static_cast<ptrdiff_t>(i));
      continue;
    }
    std::string left;
    // Only ". " divides, so a sentence ending in "!" stays with the next one. Of "A. B." it takes
    // "A." from 0, skips the blank and goes on at 3 with "B.".
    for (size_t from = 0; from < answers[i].words.size();) {
      const size_t end = answers[i].words.find(". ", from);
      const std::string sentence =
          answers[i].words.substr(from, end == std::string::npos ? end : end + 1 - from);
      from = end == std::string::npos ? answers[i].words.size() : end + 2;
      const bool is_known = std::ranges::any_of(
          std::span(answers).first(i), [news = InSmallLetters(sentence)](const Answer& one) {
            return InSmallLetters(one.words).find(news) != std::string::npos;
          });
      if (!is_known) left += (left.empty() ? "" : " ") + sentence;
    }
    answers[i].words = left;
    if (left.empty()) answers.erase(answers.begin() + static_cast<ptrdiff_t>(i));
  }
}

// What goes on in the war where the asker stands, also from a comrade who has stayed at home: he
// tells what another one sees there.
static std::optional<std::string> FromTheWar(const Talk& talk, const WarQuestion& question) {
  const int32_t guild = talk.asker.player.Communication->GuildId;
  const bool is_loud =
      talk.speaker.hearers == Speaker::World && guild > 0 && guild == talk.speaker.guild;
  if (const auto seen = AskComrade(talk.realm, talk.asker, question, talk.speaker.id)) {
    return is_loud && question.about != WarQuestion::Help
               ? "Ở đây bên kia cũng đọc được. Chuyện trận này ngài hỏi ở mục Hội nhé!"
               : seen->words;
  }
  if (talk.speaker.hearers == Speaker::World) return {};
  // Two people without a guild both have 0, which would pass for the same guild without the first
  // test.
  if (guild <= 0 || guild != talk.speaker.guild) return {};
  const auto other = AskComrade(talk.realm, talk.asker, question);
  if (!other) return {};
  if (question.about == WarQuestion::Where) return "Trận này tôi không ra, tôi ở nhà giữ thành.";
  constexpr std::string_view kPassesOn[] = {"Trận này tôi ở nhà, nhưng {} ngoài ấy nhắn về: “{}”",
                                            "{} ngoài trận nhắn về: “{}”",
                                            "Tôi vừa hỏi {} ngoài ấy: “{}”"};
  return fmt::format(fmt::runtime(Anew(talk, kPassesOn)), other->name, other->words);
}

// Who fights on the tiles may ask about the war for the castle, and the other way round.
static bool MeansOtherWar(const Talk& talk) {
  // From the castle "thanh đàm" points to the other war, from the tiles "cổ loa"; "võ đài" and
  // "bình loạn" lead away from both.
  static const Phrases kFromCastle = "thanh đàm, võ đài, bình loạn",
                       kFromTiles = "cổ loa, võ đài, bình loạn";
  return HoldsOne(WordsOf(talk.said), FightsForCastle(talk) ? kFromCastle : kFromTiles);
}

std::vector<Answer> Replies(Realm& realm, const Speaker& speaker, Person& asker,
                            std::string_view said) {
  static std::map<std::string, std::string> subjects;  // by who talks where
  // In World and Guild the key leaves out the speaker, so whoever answers next takes up the same
  // subject; in Alone each speaker has his own. The reference stays valid, as a map doesn't move
  // its entries when others are added.
  std::string& before =
      subjects[fmt::format("{} {} {}", asker.id, static_cast<int>(speaker.hearers),
                           speaker.hearers == Speaker::Alone ? speaker.id : "")];
  const Talk talk{realm, speaker, asker, said};
  // The question about Men is a probe: any reply at all means that this speaker has war news for
  // the asker here.
  const bool in_war = FromTheWar(talk, {WarQuestion::Men}).has_value() && !MeansOtherWar(talk);
  std::optional<Call> call = Addressed(said, Self(talk).player.Index->UserName);
  static const Phrases kPresident =
      "hội trưởng thích/dùng/nuôi/có/hay/đang/cấp/mạnh/nghĩ/thấy/khuyên/xếp/đánh/chơi";
  const Guild& own = GuildOf(realm, speaker.guild);
  // A president also answers to his title, but only if he wasn't called by name and one of the
  // verbs above follows it.
  if (!call && own.Id > 0 && own.President == speaker.id && HoldsOne(WordsOf(said), kPresident)) {
    call = Addressed(said, "hội trưởng");
  }
  std::vector<Answer> answers = AnswersTo(call ? std::string_view(call->line) : said,
                                          {before, in_war, ThingsHere(talk), speaker.tales});
  // Must come before the facts go in, so that the subject is the topic's own text, and before
  // LeaveOutRepeated, which may erase the last answer. It needs at least one answer from
  // AnswersTo.
  before = SubjectAfter(answers.back(), speaker, said, before);
  for (Answer& answer : answers) {
    answer.words =
        answer.in_war ? *FromTheWar(talk, *answer.in_war) : WithFacts(talk, answer.words);
  }
  // Needs the finished words, since different braces can end up as the same text. It goes before
  // OwnUpToRepeating, so that what is dropped here isn't remembered as told.
  LeaveOutRepeated(answers);
  OwnUpToRepeating(talk, answers);
  return answers;
}

Answer Reply(Realm& realm, const Speaker& speaker, Person& asker, std::string_view said) {
  const std::vector<Answer> answers = Replies(realm, speaker, asker, said);
  Answer all = answers.front();
  // A single answer goes out unchanged. Of several only the words are joined, and about ends as
  // that of the last one left.
  for (const Answer& answer : std::span(answers).subspan(1)) {
    all = {answer.about, all.words + " " + answer.words};
  }
  return all;
}

}  // namespace realm
