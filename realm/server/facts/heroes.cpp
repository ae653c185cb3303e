/*
 * Answers questions about heroes: those the asker has, how the next one comes to him, who is
 * stronger, and what stories and ties the tables tell. Several facts look in the line that was
 * said for the name of a hero, and fall back to the asker's own heroes, to the speaker or to
 * general advice. Coming is the shared path for a hero who has yet to arrive; OwnComing, Founder,
 * TrungNhi and Victories lead into it. Some facts take the speaker himself for a hero and need a
 * villager whose name the hero tables hold.
 */
#include <algorithm>
#include <functional>
#include <span>
#include <tuple>

#include "data/rules/buildings.h"
#include "data/rules/heroes.h"
#include "data/rules/offers.h"
#include "data/rules/quests.h"
#include "platform/text/unicode.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/server/advice.h"
#include "realm/server/facts/facts.h"
#include "realm/server/facts/guilds.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"

// The asker's heroes and who comes to him next; some villagers are heroes themselves.
namespace realm {
namespace {

// The hero whom he names, or the one who could train the most.
std::string PointsOfStrategies(const Talk& talk) {
  const std::string said = InSmallLetters(talk.said);
  // Tuples compare from left to right: a hero whom he names beats others, then more points left,
  // then the name. A named hero with 2 points is chosen over an unnamed one with 9. The starting
  // value has 0 points and loses to a hero with some left, so 0 at the end means that nobody has
  // any.
  std::tuple<bool, int32_t, std::string> best;
  for (const auto& [id, hero] : talk.asker.player.Heroes->Heroes_) {
    const auto& levels = hero.StrategyLevel;
    // Of 12 points with 4, 3 and 2 in the slots 3 are left.
    const int32_t left = levels.TotalPoints - levels.Slot1 - levels.Slot2 - levels.Slot3;
    const std::string name = NameOf(RowOf<tables::HeroInfo>(id).Name);
    if (left > 0) best = std::max(best, {said.find(InSmallLetters(name)) != said.npos, left, name});
  }
  const auto& [is_named, left, name] = best;
  return left == 0 ? "Tướng của ngài chưa ai còn điểm luyện để nâng kế sách."
                   : fmt::format(
                         "{} còn {} điểm luyện: ngài mở Tướng, chọn người ấy, vào Kỹ năng, chạm kế "
                         "sách rồi bấm Lên một cấp.",
                         name, left);
}

const tables::HeroInfo& FounderOf(const Player& player) {
  return RowOf<tables::HeroInfo>(
      tables::KingdomInfo::mapInfo.OrUnknown(player.Index->KingdomId).Leader);
}

// Somebody of the tables' heroes comes to the player: how, from how far he is. He says "ta" of
// himself, others his name.
std::string Coming(const Talk& talk, const tables::HeroInfo& hero, std::string_view called) {
  // The cases below depend on their order: under the banner already, enough cards to call, a
  // condition still open, a condition met whose rewards wait in the book, and last the plain count
  // of cards. A hero with enough cards must not be told of conditions any more.
  constexpr int32_t kPalace = 5, kVictories = 50;
  const Player& player = talk.asker.player;
  // A hero may come to different players under different ids, so the id for this player is used
  // for his heroes, his cards and the test for the founder alike.
  const int32_t id = ComesAs(player, hero);
  if (player.Heroes->Heroes_.contains(id)) {
    return fmt::format("Dưới cờ đã có {0} rồi: lúc ra trận bấm Sắp đội hình mà cho {0} đi cùng.",
                       called);
  }
  const auto cards = player.Inventory->Cards.find(id);
  const int32_t held = cards == player.Inventory->Cards.end() ? 0 : cards->second;
  const int32_t needed = tables::HeroSubIDInfo::mapInfo.OrUnknown(hero.SubID).NeedCard;
  if (held >= needed) {
    return fmt::format("Đủ thẻ rồi: vào Chiêu mộ, mục Triệu tập mà mời {} về.", called);
  }
  const int32_t palace = LevelOf(player, DataHelper::building::kHeadquarters);
  if (hero.SubID == kTrungNhi && palace < kPalace) {
    return fmt::format(
        "Phủ vững thì {} tới: Tướng phủ phải lên cấp {}, giờ đang cấp {}. Nhận thưởng việc Phủ lớn "
        "là đủ thẻ, rồi vào Chiêu mộ, mục Triệu tập mà mời.",
        called, kPalace, palace);
  }
  const int64_t won = talk.asker.notes["did victories"];
  const bool is_founder = id == FounderOf(player).id;
  // With 37 victories he hears of 13 more. From 50 on, or for the other hero once the palace is
  // high enough, the next case says that the cards wait among the rewards.
  if (is_founder && won < kVictories) {
    return fmt::format(
        "Thắng đủ {} trận ở Xuất chinh thì {} về: đã thắng {} trận, còn {} trận nữa.", kVictories,
        called, won, kVictories - won);
  }
  if (is_founder || hero.SubID == kTrungNhi) {
    return fmt::format(
        "Lời hứa tới hạn rồi: chạm cuốn sổ ở góc dưới bên trái, nhận hết thưởng là đủ thẻ mời {}.",
        called);
  }
  const std::string cards_told = fmt::format(
      "Đủ {} thẻ thì {} về, giờ mới có {}. Vào Chiêu mộ, mục Triệu tập, chạm chân dung ấy là thấy "
      "thẻ ở đâu.",
      needed, called, held);
  const auto& lands = tables::KingdomInfo::mapInfo;
  // The asker's own founder has been answered above, so a leader found here is of another land;
  // the asker is then reminded whom his victories call.
  return std::ranges::find(lands, id, &tables::KingdomInfo::Leader) == lands.end()
             ? cards_told
             : fmt::format("Trận thắng ở Xuất chinh là để mời {}, chủ tướng xứ mình. {}",
                           NameOf(FounderOf(player).Name), cards_told);
}

// Both lookups must succeed, so the speaker has to be a villager and bear a hero's name. Facts
// built on this belong in the lines of such villagers.
const tables::HeroInfo& Himself(const Talk& talk) {
  return *HeroCalled(FindVillager(talk.speaker.id)->name);
}

std::string HeroStrength(const Talk& talk) {
  const auto& heroes = talk.asker.player.Heroes->Heroes_;
  const auto own = heroes.find(ComesAs(talk.asker.player, Himself(talk)));
  return own == heroes.end()
             ? "Về rồi người mở Tướng, chọn ta là thấy cấp với lực chiến."
             : fmt::format("Ta đang cấp {}, lực chiến {}. Ra trận nhiều thì ta còn mạnh nữa.",
                           own->second.Level, Grouped(own->second.Power));
}

std::string TrungNhi(const Talk& talk) {
  constexpr const char* kName = "Trưng Nhị";
  return Coming(talk, *HeroCalled(kName), kName);
}

// She holds the pass until she is called.
std::string PostOfTrieuThiTrinh(const Talk& talk) {
  // The same question decides here, in her own voice, and in PostToldByOthers, in that of others;
  // a change of one needs the other, or the two will contradict each other.
  return Serves(talk.asker.player, kTrieuThiTrinh)
             ? "Nay ải đã có Anh Cả trông, ta ở dưới cờ của người."
             : "Thắng trận bên sông rồi, ta về giữ ải, phòng giặc quay lại.";
}
std::string PostToldByOthers(const Talk& talk) {
  return Serves(talk.asker.player, kTrieuThiTrinh)
             ? "Nay ải đã có Anh Cả trông, bà ở ngay trong thành này."
             : "Thắng trận bên sông rồi, bà về giữ ải, phòng giặc quay lại.";
}

// Whom he names, or the one of his own land.
std::string Founder(const Talk& talk) {
  const auto plain = [](std::string_view words) {
    return text::WithoutMarks(InSmallLetters(words));
  };
  const std::string said = plain(talk.said);
  // Starts with the founder of his own land. The loop does not stop at a match, so if he names
  // several, the last in the table is told.
  const tables::HeroInfo* hero = &FounderOf(talk.asker.player);
  for (const tables::KingdomInfo& land : tables::KingdomInfo::mapInfo) {
    const auto* other = tables::HeroInfo::mapInfo.Find(land.Leader);
    if (other != nullptr && said.find(plain(NameOf(other->Name))) != said.npos) hero = other;
  }
  return Coming(talk, *hero, NameOf(hero->Name));
}

std::string Victories(const Talk& talk) {
  const std::string next = Founder(talk), won = Grouped(talk.asker.notes["did victories"]);
  // Coming already says the number while it counts towards the founder: with 37 victories its
  // sentence holds "đã thắng 37 trận" and stands alone. With 60, or for another hero, the number
  // is put before it. The words sought must stay the same as those in Coming.
  return next.find(fmt::format("đã thắng {} trận", won)) != next.npos
             ? next
             : fmt::format("Ngài đã thắng {} trận ở Xuất chinh. {}", won, next);
}

// His battles of today. What he lost against the rebels of the campaign nobody has counted.
std::string BattlesToday(const Talk& talk) {
  Person& asker = talk.asker;
  const int64_t today = DataHelper::findServerDay(talk.realm.Clock());
  // Counts the reports of fights that he began on the same server day as now; those where he was
  // attacked are not his raids.
  const auto raids =
      std::ranges::count_if(asker.player.Battle->CombatReports, [&](const auto& entry) {
        return entry.second.AttackerId == asker.id &&
               DataHelper::findServerDay(entry.second.CreateAt) == today;
      });
  const auto& quests = tables::QuestInfo::mapInfo;
  const auto daily = std::ranges::find_if(quests, [](const tables::QuestInfo& one) {
    return one.Line == quest_line::kDaily && one.Action == quest_action::kVictories;
  });
  const int64_t all = asker.notes["did victories"];
  // The note holds his count of victories from when the daily quest began, so those of the day are
  // the difference: 120 now and 113 then give 7. Without the quest or its note the answer takes 0.
  const auto before = daily == quests.end()
                          ? asker.notes.end()
                          : asker.notes.find(fmt::format("quest {} from", daily->id));
  const int64_t won = before == asker.notes.end() ? 0 : all - before->second;
  return (won + raids == 0
              ? "Hôm nay ngài chưa thắng trận nào ở Xuất chinh, cũng chưa kéo quân sang "
                "thành ai."
              : fmt::format("Hôm nay ngài thắng {} trận ở Xuất chinh, kéo quân sang "
                            "thành người khác {} lần.",
                            won, raids)) +
         " Trận với người khác thì Đối thủ, mục Chiến báo ghi từng trận.";
}

// Of those whom he names, heroes or neighbours; of the speaker and himself, too.
std::string Stronger(const Talk& talk) {
  const auto plain = [](std::string_view words) {
    return text::WithoutMarks(InSmallLetters(words));
  };
  const Villager* villager = FindVillager(talk.speaker.id);
  // A villager's name is added to the line, so he is compared like a hero whom the asker has
  // named.
  const std::string said =
      plain(talk.said) + (villager == nullptr ? "" : " " + plain(villager->name));
  struct Rival {
    std::string name;
    int64_t strength = 0;
  };
  // Needs at least two rivals, as it reads the second; the callers count them first. A tie for the
  // first place names just those two.
  const auto tell = [](std::vector<Rival>& all, std::string_view of) {
    std::ranges::sort(all, std::greater(), &Rival::strength);
    std::vector<std::string> others;
    for (const Rival& one : std::span(all).subspan(1)) {
      others.push_back(fmt::format("{} {}", one.name, Grouped(one.strength)));
    }
    return all[0].strength == all[1].strength
               ? fmt::format("Hai bên ngang nhau: {} với {} {} cùng {}.", all[0].name, all[1].name,
                             of, Grouped(all[0].strength))
               : fmt::format("Mạnh hơn là {}: {} {}, còn {}.", all[0].name, of,
                             Grouped(all[0].strength), fmt::join(others, ", "));
  };
  const auto& own = talk.asker.player.Heroes->Heroes_;
  std::vector<Rival> heroes, grades;
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    // Leaves one row for a hero who has several: the one that this player would get. Rows from
    // kFirstNpc on are passed over.
    if (hero.id >= DataHelper::kFirstNpc || ComesAs(talk.asker.player, hero) != hero.id) continue;
    const std::string name = NameOf(hero.Name);
    if (!IsNamed(hero, said)) continue;
    grades.push_back({name, hero.Talent});
    if (const auto his = own.find(hero.id); his != own.end()) {
      heroes.push_back({name, his->second.Power});
    }
  }
  // Power decides only if the asker has all whom he named. With one of two missing there is one
  // power against two grades, and the grades are compared.
  if (heroes.size() > 1 && heroes.size() == grades.size()) return tell(heroes, "lực chiến");
  if (grades.size() > 1) {
    return tell(grades, "tướng bậc") + " Về dưới trướng rồi thì ai được nuôi hơn người ấy mạnh.";
  }
  if (std::string guilds = GuildsCompared(talk); !guilds.empty()) return guilds;
  if (HoldsOne(WordsOf(talk.said), "hội ~ với/và/hay hội")) {
    return WithFacts(talk, "{guild's rank}");
  }
  std::vector<Rival> people;
  // People are compared by glory. The two who talk are passed over here since they are added below
  // as "tôi" and "ngài".
  for (const Person* one : Neighbours(talk.realm, talk.asker.server)) {
    const std::string& name = one->player.Index->UserName;
    if (one->id == talk.speaker.id || one == &talk.asker || said.find(plain(name)) == said.npos) {
      continue;
    }
    people.push_back({name, one->player.Index->Glory});
  }
  // The two who talk are only meant when he names nobody else.
  const std::vector<Word> words = WordsOf(talk.said);
  // Not asked of a villager, whose name stands in the line because it was added above and not
  // because the asker said it.
  const bool names_speaker =
      villager == nullptr && said.find(plain(Self(talk).player.Index->UserName)) != said.npos;
  if (people.size() < 2 && (names_speaker || Holds(words, "bạn"))) {
    people.push_back({"tôi", Self(talk).player.Index->Glory});
  }
  // Comes after the speaker, so one named neighbour and "bạn" make the pair and the asker stays
  // out, even if the line holds a word for himself.
  if (people.size() < 2 && HoldsOne(words, "tôi, mình, em, ta")) {
    people.push_back({"ngài", talk.asker.player.Index->Glory});
  }
  if (people.size() < 2 && Holds(words, "tướng!")) {
    return "Trước mắt ai lực chiến cao hơn thì người ấy mạnh, ngài mở Tướng là thấy. Nuôi lâu dài "
           "thì chọn người bậc cao.";
  }
  // Fewer than two to compare leaves the question to another fact, which WithFacts finds by its
  // name in braces as it does for an answer.
  return people.size() < 2 ? WithFacts(talk, "{his own strength}") : tell(people, "uy danh");
}

std::string OwnComing(const Talk& talk) {
  return Coming(talk, Himself(talk), "ta");
}

// His own, or that of the one whom the asker names.
std::string StoryTold(const Talk& talk) {
  const tables::HeroInfo& self = Himself(talk);
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  const auto story = [](const tables::HeroInfo& hero) {
    return NameOf(RowOf<tables::HeroStoryInfo>(hero.Story).Story);
  };
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    const std::string name = NameOf(hero.Name);
    // Compared by name and not by id, so another row of the same name is passed over as well. The
    // speaker's own story is kept for the end, when no named hero has one.
    if (hero.id >= DataHelper::kFirstNpc || name == NameOf(self.Name)) continue;
    if (said.find(text::WithoutMarks(InSmallLetters(name))) == said.npos) continue;
    if (const std::string told = story(hero); !told.empty()) {
      return fmt::format("Người đời sau chép về {} thế này: “{}”", name, told);
    }
  }
  return fmt::format("Người đời sau chép thế này: “{}”", story(self));
}

// Who fights better beside whom, of the heroes that the line names and of the speaker himself, and
// what they were to each other.
std::string TiesOfHeroes(const Talk& talk) {
  const auto plain = [](std::string_view words) {
    return text::WithoutMarks(InSmallLetters(words));
  };
  const std::string said = plain(talk.said);
  const Villager* villager = FindVillager(talk.speaker.id);
  const std::string self = villager == nullptr ? "" : villager->name;
  const auto is_meant = [&](const std::string& name) {
    return name == self || said.find(plain(name)) != said.npos;
  };
  // Ties hold a SubID and not the id of a row, so the first row with that SubID stands for the
  // person.
  const auto person = [](int32_t id) -> const tables::HeroInfo& {
    const auto& heroes = tables::HeroInfo::mapInfo;
    const auto found = std::ranges::find(heroes, id, &tables::HeroInfo::SubID);
    return found == heroes.end() ? heroes.OrUnknown(0) : *found;
  };
  std::vector<std::string> ties, between;
  std::string story;
  for (const tables::CompanionInfo& tie : tables::CompanionInfo::mapInfo) {
    const std::string hero = NameOf(person(tie.Hero).Name);
    if (!is_meant(hero)) continue;
    std::vector<std::string> others;
    bool is_between = false;
    for (const int32_t id : tie.RequireHeroes) {
      const std::string other = NameOf(person(id).Name);
      others.push_back(other == self ? "ta" : other);
      if (!is_meant(other)) continue;
      is_between = true;
      // Looks at the tie from both ends: the story of one is taken if it names the other. For A
      // tied to B that is A's story with B sought in it, then B's with A. The speaker's own story
      // is left out, and a later find replaces an earlier one.
      for (const auto& [teller, named] : {std::pair(tie.Hero, other), {id, hero}}) {
        const std::string told = NameOf(RowOf<tables::HeroStoryInfo>(person(teller).Story).Story);
        if (NameOf(person(teller).Name) != self && told.find(named) != told.npos) story = told;
      }
    }
    // If the table holds a tie from the other side as well, it is told once: after "A với B" the
    // row of B with A alone finds A in that text and is skipped. Rows with several companions are
    // kept.
    const auto is_told = [&](const std::string& told) {
      return others.size() == 1 && told.find(others[0]) != told.npos;
    };
    if (is_between && std::ranges::any_of(between, is_told)) continue;
    (is_between ? between : ties)
        .push_back(fmt::format("{} với {}", hero == self ? "ta" : hero, fmt::join(others, ", ")));
  }
  const std::string where = "Ở Tướng, chọn người rồi vào Liên kết thì thấy đủ.";
  // Ties with both ends meant are the better answer; those with one end meant are told only when
  // there are none.
  const std::vector<std::string>& told = between.empty() ? ties : between;
  if (told.empty()) return "Tướng kết nghĩa mà cùng dưới trướng thì mạnh thêm. " + where;
  return fmt::format("Có kết nghĩa: {}. Cùng dưới trướng thì mạnh thêm. {}", fmt::join(told, "; "),
                     story.empty() ? where : fmt::format("Người đời sau chép: “{}”", story));
}

std::string BestHero(const Talk& talk) {
  return advice::BestHero(talk.asker.player);
}

std::string OwnHeroes(const Talk& talk) {
  const size_t count = talk.asker.player.Heroes->Heroes_.size();
  return count == 0 ? "Ngài chưa mời được tướng nào: vào Chiêu mộ, bấm Mời một."
                    : fmt::format(
                          "Dưới trướng ngài có {} tướng, {} mạnh nhất. Ngài mở Tướng ở hàng "
                          "dưới là thấy đủ.",
                          count, BestHero(talk));
}

// Those that suit the hero whom he names, or anybody.
std::string StrategiesForHero(const Talk& talk) {
  constexpr int32_t kOfMind = 2;
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  // The first hero in the table whom the line names decides. Clazz 2 goes with the strategies of
  // the mind, other values with those of strength.
  for (const tables::HeroInfo& info : tables::HeroInfo::mapInfo) {
    const std::string name = NameOf(info.Name);
    if (said.find(text::WithoutMarks(InSmallLetters(name))) == said.npos) continue;
    return info.Clazz == kOfMind ? fmt::format("{} giỏi trí lực, hợp kế loại Mưu lược.", name)
                                 : fmt::format("{} giỏi vũ lực, hợp kế loại Chiến pháp.", name);
  }
  return "Tướng giỏi trí lực thì hợp kế Mưu lược, giỏi vũ lực thì hợp Chiến pháp.";
}

// Who has the level for his next rebirth.
std::string ReadyForRebirth(const Talk& talk) {
  std::vector<std::pair<int32_t, std::string>> ready;
  for (const auto& [id, hero] : talk.asker.player.Heroes->Heroes_) {
    // The row of the next rebirth, so 2 for a hero reborn once. No row means that there is no
    // further rebirth for him.
    const auto* next = tables::RebornInfo::mapInfo.Find(hero.RebornCount + 1);
    if (next == nullptr || hero.Level < next->NeedLevel) continue;
    ready.emplace_back(hero.Power, NameOf(RowOf<tables::HeroInfo>(id).Name));
  }
  if (ready.empty()) return "Chưa tướng nào của ngài đủ cấp để Chuyển sinh: lần đầu cần cấp 40.";
  // Pairs compare by their first part, so the power stands before the name.
  const auto& [power, best] = *std::ranges::max_element(ready);
  return fmt::format(
      "Ngài có {} tướng đủ cấp Chuyển sinh, mạnh nhất là {}. Mở Tướng, chọn người, bấm Chuyển sinh "
      "là thấy còn thiếu gì.",
      ready.size(), best);
}

// Who is out, and until when.
std::string OnErrands(const Talk& talk) {
  std::vector<std::string> out;
  for (const auto& [id, hero] : talk.asker.player.Heroes->Heroes_) {
    // An errand whose time has come counts as over, even while TaskId is still set.
    if (hero.TaskId == 0 || hero.TaskFinishedAt <= talk.realm.Clock()) continue;
    out.push_back(fmt::format("{} tới {} thì về", NameOf(RowOf<tables::HeroInfo>(id).Name),
                              HourOf(hero.TaskFinishedAt)));
  }
  return out.empty()
             ? "Tướng của ngài đang ở nhà cả."
             : fmt::format("Đang đi việc có {}. Còn lại thì ở nhà cả.", fmt::join(out, ", "));
}

std::string WeakestHero(const Talk& talk) {
  const auto& heroes = talk.asker.player.Heroes->Heroes_;
  // With one hero the weakest would also be the strongest, and with none there would be no entry
  // to read below.
  if (heroes.size() < 2) return OwnHeroes(talk);
  const auto& [id, hero] =
      *std::ranges::min_element(heroes, {}, [](const auto& entry) { return entry.second.Power; });
  return fmt::format("Yếu nhất dưới trướng ngài là {}: cấp {}, lực chiến {}. Mạnh nhất là {}.",
                     NameOf(RowOf<tables::HeroInfo>(id).Name), hero.Level, Grouped(hero.Power),
                     BestHero(talk));
}

// Of the strength that he names.
std::string BestInStrength(const Talk& talk) {
  constexpr std::pair<std::string_view, int32_t Attributes::*> kStrengths[] = {
      {"trí lực", &Attributes::Intelligence},
      {"thân pháp", &Attributes::Agility},
      {"vũ lực", &Attributes::Strength}};
  const std::vector<Word> said = WordsOf(talk.said);
  // Points into the array, or at its end if he names no strength, so it is checked before the
  // lambda reads through it. The lambda serves both the search and the number told, which keeps
  // the two in agreement.
  const auto* named =
      std::ranges::find_if(kStrengths, [&said](const auto& one) { return Holds(said, one.first); });
  const auto& heroes = talk.asker.player.Heroes->Heroes_;
  if (named == std::end(kStrengths) || heroes.empty()) return OwnHeroes(talk);
  const auto of = [named](const auto& entry) { return entry.second.Attributes.*named->second; };
  const auto best = std::ranges::max_element(heroes, {}, of);
  return fmt::format("Dưới trướng ngài {} cao {} nhất: {}.",
                     NameOf(RowOf<tables::HeroInfo>(best->first).Name), named->first,
                     Grouped(of(*best)));
}

std::string NextHero(const Talk& talk) {
  // Before the world nothing is said; WithFacts then removes the space that the empty fact leaves.
  return talk.speaker.hearers == Speaker::World ? "" : advice::NextHero(talk.asker.player);
}

std::string Invitations(const Talk& talk) {
  // Before the world the asker's stores are not told, just when new tickets come.
  if (StoresBefore(talk.speaker.hearers) == advice::Stores::Kept) {
    return "Sáng với trưa lại có vé mới.";
  }
  const std::string own = advice::Invitations(talk.asker.player);
  return own.empty() ? "Giờ ngài hết vé, sáng với trưa lại có vé mới."
                     : fmt::format("Kho đồ của ngài còn {}: vào Chiêu mộ mà mời.", own);
}

std::string Lessons(const Talk& talk) {
  const std::string lessons = advice::Lessons(talk.asker.player);
  if (!lessons.empty()) return fmt::format("Kho đồ đang có {}.", lessons);
  constexpr int32_t kTea = 15, kPeach = 18;
  std::string sold;
  // Goes through items 15 to 18 and stops at the first for which SoldAt has words. If it has none,
  // the sentence ends without them.
  for (int32_t item = kTea; item <= kPeach && sold.empty(); ++item) sold = SoldAt(item);
  return fmt::format(
      "Hết trà, cơm, rượu thì ngài nhận thêm ở Quà, Lễ hội với việc trong cuốn sổ.{}{}",
      sold.empty() ? "" : " ", sold);
}

// Entered while the program starts. "{own coming}", "{own strength}" and "{story told}" go through
// Himself, so they need a speaker who is both villager and hero. Names are matched exactly, with
// braces and capitals, as in "{Trung Nhi}".
const bool kFacts = RegisterFacts({{"{battles today}", BattlesToday},
                                   {"{best hero}", BestHero},
                                   {"{best in a strength}", BestInStrength},
                                   {"{founder}", Founder},
                                   {"{her post}", PostToldByOthers},
                                   {"{invitations}", Invitations},
                                   {"{lessons}", Lessons},
                                   {"{next hero}", NextHero},
                                   {"{on errands}", OnErrands},
                                   {"{own coming}", OwnComing},
                                   {"{own heroes}", OwnHeroes},
                                   {"{own post}", PostOfTrieuThiTrinh},
                                   {"{ready for rebirth}", ReadyForRebirth},
                                   {"{story told}", StoryTold},
                                   {"{own strength}", HeroStrength},
                                   {"{points of strategies}", PointsOfStrategies},
                                   {"{stronger}", Stronger},
                                   {"{strategies for hero}", StrategiesForHero},
                                   {"{ties of heroes}", TiesOfHeroes},
                                   {"{Trung Nhi}", TrungNhi},
                                   {"{victories}", Victories},
                                   {"{weakest hero}", WeakestHero}});

}  // namespace
}  // namespace realm
