/*
 * Advises on soldiers: which kind beats which, who should lead them, how to train and recruit
 * them, and why a fight was lost. Most answers begin with KindsNamed, which reads soldier kinds
 * out of the asker's line, or with MostOf, which finds the main kind of an army; Beats then turns
 * a kind into its counter. LessonOf, MissingFor and WayToSoldiers add what the asker still has to
 * study or build. Empty strings mean that there is nothing to add, and kind 0 means no soldiers or
 * no counter. Players and armies are read, not changed.
 */
#include "realm/server/facts/soldiers.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <map>
#include <tuple>

#include "data/rules/buildings.h"
#include "data/rules/forces.h"
#include "data/rules/research.h"
#include "platform/text/unicode.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/advice.h"
#include "realm/server/castle_war.h"
#include "realm/server/facts/castle_war.h"
#include "realm/server/facts/facts.h"
#include "realm/server/figures.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "realm/server/tile_war.h"
#include "realm/server/topics/parts.h"
#include "realm/server/war_talk.h"
#include "tables/battles.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"

// Who marches out with which soldiers, and what beats them.
namespace realm {

// Kind must lie between 0 and 6, as it indexes the array without a check. Kind 0 has a slot of its
// own that gives 0, so "no soldiers" counts as untrained.
int32_t TrainedTo(const Player& player, int32_t kind) {
  const SoldierLevel& own = player.Battle->SoldierLevel;
  // The order of the fields is the order of the soldier ids: 1 peasants, 2 infantry, 3 archers, 4
  // elephants, 5 cavalry, 6 swords. Moving one would give a kind the level of another.
  const int32_t levels[] = {0,           own.Peasant, own.Infantry, own.Archers, own.FlailElephant,
                            own.Cavalry, own.Sword};
  return levels[static_cast<size_t>(kind)];
}

namespace {

// The kind of whom an army has most; 0 without soldiers.
template <class Army>
int32_t MostOf(const Army& army) {
  // Adds up the men by kind over the troops that have a leader; leaderless places don't count.
  // Troops of 400 and 300 archers outweigh one of 600 riders, 700 to 600, so the answer is 3.
  std::map<int32_t, int64_t> men;
  for (const auto& [role, troop] : army) {
    if (troop.LeaderId > 0) men[troop.SoldierType] += troop.DeployedSoldiers;
  }
  // The empty case must come first, since the end iterator can't be dereferenced. On a tie the
  // lower kind wins, because the map is sorted by kind and max_element keeps the first.
  return men.empty() ? 0 : std::ranges::max_element(men, {}, [](const auto& kind) {
                             return kind.second;
                           })->first;
}

// Works on the army that AtFullStrength gives, so the answer follows the formation as arranged
// there.
int32_t FavouriteSoldiers(const Player& player) {
  return MostOf(AtFullStrength(player));
}

// In small letters, for the middle of a sentence. Where a sentence opens with the soldiers, the
// callers take NameOf directly to keep the capital.
std::string CalledSoldiers(int32_t kind) {
  return text::Lower(NameOf(tables::SoldierInfo::mapInfo.OrUnknown(kind).Name));
}

// Which soldiers do most against these; 0 when none do.
int32_t Beats(int32_t kind) {
  // Reads the table backwards: it looks for the row whose GiveMoreDamageTo starts with this kind.
  // Only the first entry of that list counts, and the first such row wins.
  const auto& all = tables::SoldierInfo::mapInfo;
  const auto better = std::ranges::find_if(all, [kind](const tables::SoldierInfo& one) {
    return !one.GiveMoreDamageTo.empty() && one.GiveMoreDamageTo[0] == kind;
  });
  return kind == 0 || better == all.end() ? 0 : better->id;
}

std::string HisArmy(const Talk& talk) {
  const Person& self = Self(talk);
  // He keeps silent in the world channel and towards an asker with whom he isn't at peace; both
  // conditions must be passed before a number is told.
  if (talk.speaker.hearers == Speaker::World || !IsAtPeace(talk.asker, self)) {
    return "Chuyện quân cơ tôi xin giữ kín. Ngài muốn biết thì cứ cho người sang dò.";
  }
  const SoldierQuantity& camp = self.player.Game->Soldiers;
  // Total and Peasant are separate counts. Peasants are mentioned only when there are no other
  // soldiers.
  return fmt::format(
      "Trong trại tôi có {}. Chỗ thân tình tôi mới nói đấy.",
      camp.Total > 0 ? Grouped(camp.Total) + " quân" : Grouped(camp.Peasant) + " dân binh");
}

// What he sends to war, and who leads them: everybody sees that in a battle.
std::string HisSoldiers(const Talk& talk) {
  const Player& player = Self(talk).player;
  // Kind 0 means that no troop has a leader, so neither a kind nor a best hero is named.
  const int32_t most = FavouriteSoldiers(player);
  return most == 0 ? "Tôi chưa có đạo quân nào ra hồn cả."
                   : fmt::format("Tôi hay đem {} ra trận, {} là người giỏi nhất nhà tôi.",
                                 CalledSoldiers(most), advice::BestHero(player));
}

// Indexed by the role in an army, so the order must follow the role numbers. The last entry also
// serves roles beyond the centre.
constexpr const char* kPlaces[] = {"Tiên phong", "Tả dực", "Hữu dực", "Hậu cần", "Trung quân"};

// Place by place; only who talks with him alone or in his guild hears it.
std::string HisFormation(const Talk& talk) {
  namespace troop = DataHelper::troop;
  // In public the places stay secret, but HisSoldiers is still added, as it tells no more than a
  // battle shows.
  if (talk.speaker.hearers == Speaker::World) {
    return "Ở đây đông người, tôi mà nói thì mai cả thiên hạ khắc quân tôi mất! " +
           HisSoldiers(talk);
  }
  std::vector<std::string> places;
  // No place has the number -1, so the first troop opens a new entry.
  int32_t before = -1;
  for (const auto& [role, troop] : AtFullStrength(Self(talk).player)) {
    if (troop.LeaderId <= 0) continue;
    // Roles above kCentre are folded into the centre. Several leaders there are joined under one
    // heading, as in "Trung quân A (...), B (...)".
    const int32_t place = std::min<int32_t>(role, troop::kCentre);
    const std::string led =
        fmt::format("{} ({})", NameOf(RowOf<tables::HeroInfo>(troop.LeaderId).Name),
                    CalledSoldiers(troop.SoldierType));
    // Compares with the previous place only, so the grouping depends on the troops coming in the
    // order of their roles.
    if (place == before) {
      places.back() += ", " + led;
    } else {
      places.push_back(fmt::format("{} {}", kPlaces[place], led));
    }
    before = place;
  }
  return places.empty() ? HisSoldiers(talk)
                        : fmt::format(
                              "Tôi xếp thế này: {}. Ngài biết rồi thì đừng đem quân khắc "
                              "sang đánh tôi đấy nhé!",
                              fmt::join(places, "; "));
}

// Names only the first kind in the bonus list. A land without a bonus gives an empty string, which
// Land takes as having nothing to say.
std::string SoldiersOf(const tables::KingdomInfo& land) {
  return land.SoldierBonus.empty()
             ? ""
             : text::Lower(NameOf(RowOf<tables::SoldierInfo>(land.SoldierBonus[0]).Name));
}

// Whether the supply troop of his army may march out with the centre.
std::string Sortie(const Talk& talk) {
  namespace troop = DataHelper::troop;
  const auto& army = talk.asker.player.Battle->PvpAtkForce1;
  const auto supply = army.find(troop::kSupply);
  // The centre may hold several roles; the first one from kCentre on that has a leader stands for
  // it.
  const auto centre = std::ranges::find_if(army, [](const auto& entry) {
    return entry.first >= troop::kCentre && entry.second.LeaderId > 0;
  });
  // Both troops must exist and be led before their kinds can be compared. The test for the missing
  // supply entry comes before its iterator is read.
  if (supply == army.end() || supply->second.LeaderId <= 0 || centre == army.end()) {
    return "Đội hình của ngài chưa có đủ Hậu cần với Trung quân.";
  }
  const int32_t own = supply->second.SoldierType, other = centre->second.SoldierType;
  return own == other
             ? fmt::format("Hậu cần với Trung quân của ngài cùng dẫn {}, nên xuất kích được.",
                           CalledSoldiers(own))
             : fmt::format("Hậu cần của ngài dẫn {}, Trung quân dẫn {}, nên chưa xuất kích được.",
                           CalledSoldiers(own), CalledSoldiers(other));
}

// To who has no place yet but those two.
std::string WayToTheFront(const Talk& talk) {
  // Level 1 is told how to open more places; from level 2 on there is nothing to say.
  constexpr int32_t kFrontFrom = 2;
  return talk.asker.player.Game->Level >= kFrontFrom
             ? ""
             : "Mấy chỗ ấy ngài chưa mở. " + WithFacts(talk, "{next rank}");
}

// The soldiers whose art a hero knows; 0 while he knows none.
int32_t LearntToLead(const Hero& hero) {
  const HGeneralissimo& arts = hero.Generalissimo;
  // The slots are tried in order and the first art found in the table decides. A slot whose id
  // isn't there, such as an empty one, is skipped.
  for (const int32_t art : {arts.Slot1, arts.Slot2, arts.Slot3}) {
    const auto* learnt = tables::GeneralissimoInfo::mapInfo.Find(art);
    if (learnt != nullptr) return learnt->SoldierType;
  }
  return 0;
}

// Of the land that he names, or of his own.
std::string Land(const Talk& talk) {
  const auto& lands = tables::KingdomInfo::mapInfo;
  const std::vector<Word> words = WordsOf(talk.said);
  // A land without a soldier bonus can't be picked by name, because there would be nothing to
  // praise. The search then falls through to the asker's own land.
  const auto named = std::ranges::find_if(lands, [&words](const tables::KingdomInfo& one) {
    return !one.SoldierBonus.empty() && Holds(words, NameOf(one.Name));
  });
  const int32_t own = talk.asker.player.Index->KingdomId;
  const auto& land = named == lands.end() ? lands.OrUnknown(own) : *named;
  const std::string soldiers = SoldiersOf(land);
  return soldiers.empty() ? ""
                          : fmt::format("Đất {}{} giỏi {}.", NameOf(land.Name),
                                        land.id == own ? " của ngài" : "", soldiers);
}

// These are ids of tables::SoldierInfo and must agree with the order in TrainedTo.
constexpr int32_t kPeasants = 1, kInfantry = 2, kArchers = 3, kElephants = 4, kSwords = 6;

// The buildings that a study needs higher than he has them, but for the one where all study.
std::vector<std::string> MissingFor(const Player& player, const tables::ResearchInfo& study) {
  std::vector<std::string> missing;
  // RequireBuildings and RequireBuildingLevels are parallel lists: entry i of one belongs to entry
  // i of the other.
  for (size_t i = 0; i < study.RequireBuildings.size(); ++i) {
    const int32_t building = study.RequireBuildings[i], needed = study.RequireBuildingLevels[i];
    const int32_t has = LevelOf(player, building);
    // The lab at level 1 is left out because the callers speak of building it themselves; a study
    // that wants it higher still lists it. With level 3 where 5 is needed, the text names both;
    // with no building at all, only the 5.
    if (has >= needed || (building == DataHelper::building::kLab && needed == 1)) continue;
    const std::string name = NameOf(RowOf<tables::BuildingInfo>(building).Name);
    missing.push_back(has == 0 ? fmt::format("{} cấp {}", name, needed)
                               : fmt::format("{} cấp {}, ngài đang có cấp {}", name, needed, has));
  }
  return missing;
}

// Nothing to who has learnt to train them, nor of peasants, who need no lesson.
std::string LessonOf(const Talk& talk, int32_t kind) {
  constexpr int32_t kLab = DataHelper::building::kLab;
  const Player& player = talk.asker.player;
  // Kind 0 leaves here as well. Callers test the result for emptiness to learn whether the asker
  // already can train this kind.
  if (kind <= kPeasants || TrainedTo(player, kind) > 0) return "";
  const int32_t needed = RowOf<tables::BuildingInfo>(kLab).RequireHQLevel;
  // Three cases: the lab stands and nothing is added; it is missing but the headquarters is high
  // enough to build it; or the headquarters must first reach the level given.
  const std::string built = LevelOf(player, kLab) > 0 ? ""
                            : LevelOf(player, DataHelper::building::kHeadquarters) >= needed
                                ? ", nhà ấy ngài dựng được rồi"
                                : fmt::format(", nhà ấy cần Tướng phủ cấp {}", needed);
  const auto& place = RowOf<tables::ResearchPosInfo>(research::TeachesSoldiers(kind));
  // Child[0] is the study that leads to level 1, the only one that matters for soldiers not yet
  // trained.
  const std::vector<std::string> missing =
      MissingFor(player, RowOf<tables::ResearchInfo>(place.Child[0]));
  return fmt::format(
      "Muốn tuyển thì ngài học “{}” ở Viện nghiên cứu trước{}.{}", NameOf(place.Name), built,
      missing.empty() ? "" : fmt::format(" Bài ấy còn cần {}.", fmt::join(missing, ", ")));
}

// To those better than peasants: the first of the houses he still lacks.
std::string WayToSoldiers(const Talk& talk) {
  namespace building = DataHelper::building;
  const Player& player = talk.asker.player;
  // The lab comes before the barracks, since soldiers have to be studied before they can be
  // recruited. Only the first missing house is told; with both standing the result is empty.
  for (const int32_t id : {building::kLab, building::kBarracks}) {
    if (LevelOf(player, id) > 0) continue;
    return fmt::format("{} thì ngài chưa có. {}", NameOf(RowOf<tables::BuildingInfo>(id).Name),
                       Standing(player, id));
  }
  return "";
}

// The kind is a template argument so that each lesson becomes a plain function of Talk, which is
// what RegisterFacts takes.
template <int32_t kind>
std::string Lesson(const Talk& talk) {
  return LessonOf(talk, kind);
}

// With whom he is worth most now, by their training and by how many there are, as the formation's
// own choice has it.
int32_t SoldiersFor(const Talk& talk, const Hero& hero) {
  // Knowing the art adds 3 percent. It settles close calls, but a kind that is clearly stronger or
  // more numerous still wins.
  constexpr double kOfHisArt = 1.03;
  const Figures figures(talk.asker.player, talk.realm.Clock());
  // Peasants are the answer when no trained kind is worth more than 0.
  int32_t best = kPeasants;
  double most = 0;
  for (const tables::SoldierInfo& one : tables::SoldierInfo::mapInfo) {
    const int32_t level = TrainedTo(talk.asker.player, one.id);
    if (level == 0) continue;
    // He can bring no more than he may lead and no more than the camp holds. A kind with nobody in
    // camp is therefore worth 0 and can't be chosen.
    const auto men = std::min<int64_t>(LedBy(hero, one.id), Camp(talk.asker.player, one.id));
    // One factor is widened before the multiplication, so the product is formed in 64 bits.
    const auto strength =
        static_cast<double>(int64_t{DataHelper::SoldierDmg(one.id, level, figures.model)} *
                            DataHelper::SoldierHP(one.id, level, figures.model));
    // Damage and health count equally through the root of their product. With 40 damage, 90 health
    // and 500 men this is 60 times 500, or 30000, and 30900 if he knows their art.
    const double worth = std::sqrt(strength) * static_cast<double>(men) *
                         (one.id == LearntToLead(hero) ? kOfHisArt : 1);
    // A tie leaves the kind that stands earlier in the table.
    if (worth <= most) continue;
    most = worth;
    best = one.id;
  }
  return best;
}

// What `who` shall lead, and why not those whose art he knows.
std::string Leads(const Talk& talk, const Hero& hero, std::string_view who) {
  const Player& player = talk.asker.player;
  const int32_t best = SoldiersFor(talk, hero), learnt = LearntToLead(hero);
  // Peasants come out best when nothing better is at hand, so the answer turns to the houses
  // needed for real soldiers.
  if (best == kPeasants) {
    return fmt::format("Giờ {} dẫn dân binh là đông nhất. {}", who, WayToSoldiers(talk));
  }
  const std::string told = fmt::format("Giờ {} dẫn {} là mạnh nhất: quân ấy đang cấp {}.", who,
                                       CalledSoldiers(best), TrainedTo(player, best));
  // When the best kind is the one whose art he knows, or he knows none, there is no choice to
  // explain.
  if (learnt == 0 || learnt == best) return told;
  const int32_t level = TrainedTo(player, learnt);
  return fmt::format("{} Phép dùng {} thì để dành: {}.", told, CalledSoldiers(learnt),
                     level == 0 ? "quân ấy chưa luyện" : fmt::format("quân ấy mới cấp {}", level));
}

// Of a villager who can be called.
std::string SoldiersForHimself(const Talk& talk) {
  const auto& heroes = talk.asker.player.Heroes->Heroes_;
  // Both look-ups are dereferenced without a test: the speaker must be a villager, and his name
  // must belong to a hero. This fact is fit only for lines spoken by such a villager.
  const auto own =
      heroes.find(ComesAs(talk.asker.player, *HeroCalled(FindVillager(talk.speaker.id)->name)));
  return own == heroes.end()
             ? fmt::format(
                   "Quân nào ta cũng dẫn được. Đất của người giỏi {}, giao cho ta thì càng mạnh.",
                   SoldiersOf(
                       tables::KingdomInfo::mapInfo.OrUnknown(talk.asker.player.Index->KingdomId)))
             : Leads(talk, own->second, "ta");
}

// Of the hero whom he names, or of all: then the best speaks for them.
std::string SoldiersForHero(const Talk& talk) {
  const auto& heroes = talk.asker.player.Heroes->Heroes_;
  if (heroes.empty()) return "Tướng nào cầm quân nào cũng được. " + Land(talk);
  // Both sides lose their marks and capitals, so a name typed without Vietnamese accents is still
  // found. If the line names several heroes, the first in the order of the collection answers.
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  for (const auto& [id, hero] : heroes) {
    const std::string name = NameOf(RowOf<tables::HeroInfo>(id).Name);
    if (said.find(text::WithoutMarks(InSmallLetters(name))) == said.npos) continue;
    return Leads(talk, hero, name);
  }
  // Dereferencing the result is allowed because an empty collection has returned above.
  const int32_t best = SoldiersFor(talk, std::ranges::max_element(heroes, {}, [](const auto& one) {
                                           return one.second.Power;
                                         })->second);
  return best == kPeasants
             ? "Giờ ngài có dân binh là đông nhất, tướng nào cũng dẫn được. " + WayToSoldiers(talk)
             : fmt::format(
                   "Quân mạnh nhất của ngài bây giờ là {}, đang cấp {}. Ngài bấm Tự xếp là "
                   "ai cũng có quân hợp nhất.",
                   CalledSoldiers(best), TrainedTo(talk.asker.player, best));
}

// Those that a line names, in its order, also by what they ride, or shorter where he has the
// choice.
std::vector<int32_t> KindsNamed(std::string_view line) {
  constexpr int32_t kRiders = 5;
  std::vector<std::pair<int32_t, std::vector<Word>>> names = {{kElephants, WordsOf("voi")},
                                                              {kRiders, WordsOf("ngựa")}};
  const std::vector<Word> words = WordsOf(line);
  // The one-word names count only when the line offers a choice or speaks of soldiers in one of
  // these ways. In "cung hay kỵ" the word "hay" admits both, and the result is {3, 5}.
  if (HoldsOne(words, "hay, bằng, sang, lính/quân khiên/cung/kỵ/đao")) {
    for (const auto& [kind, name] : {std::pair(kInfantry, "bộ"),
                                     {kInfantry, "khiên"},
                                     {kArchers, "cung"},
                                     {kRiders, "kỵ"},
                                     {kSwords, "đao"}}) {
      names.emplace_back(kind, WordsOf(name));
    }
  }
  for (const tables::SoldierInfo& one : tables::SoldierInfo::mapInfo) {
    names.emplace_back(one.id, WordsOf(NameOf(one.Name)));
  }
  std::vector<int32_t> kinds;
  for (auto from = words.begin(); from != words.end(); ++from) {
    const auto named = std::ranges::find_if(names, [&](const auto& one) {
      const std::ranges::subrange rest(from, words.end());
      // The search runs over the whole rest of the line, but a hit counts only if it starts at the
      // current word. That is what keeps the kinds in the order in which they were said.
      return std::ranges::search(rest, one.second, IsHeardAs).begin() == from;
    });
    // A kind named twice, or by both its short and its full name, is entered once at its first
    // mention.
    if (named != names.end() && std::ranges::find(kinds, named->first) == kinds.end()) {
      kinds.push_back(named->first);
    }
  }
  return kinds;
}

// Whom of his he shall give those that he names: who knows their art, or else the strongest, each
// of them once.
std::string LeadersOf(const Talk& talk) {
  const std::vector<int32_t> kinds = KindsNamed(talk.said);
  std::vector<const Hero*> free;
  // The pointers lead into the asker's own collection, which must stay unchanged while they are in
  // use.
  for (const auto& [id, hero] : talk.asker.player.Heroes->Heroes_) free.push_back(&hero);
  // Without a kind or without a hero there is nothing to share out, so the question is answered as
  // one about heroes.
  if (kinds.empty() || free.empty()) return SoldiersForHero(talk);
  // Who names several asks which of them.
  std::vector<const Hero*> named;
  std::ranges::copy_if(free, std::back_inserter(named), [&talk](const Hero* one) {
    return IsNamed(RowOf<tables::HeroInfo>(one->Id), talk.said);
  });
  // A single name narrows nothing down; from two on, only those named are considered.
  const bool chooses = named.size() > 1;
  if (chooses) free = std::move(named);
  // Strongest first. Both picks below depend on this order: the first who knows an art is also the
  // strongest of those, and begin() is the strongest of all who are left.
  std::ranges::sort(free, std::greater(), &Hero::Power);
  std::vector<std::string> told;
  std::string lessons;
  bool all_learnt = true;
  for (const int32_t kind : kinds) {
    if (free.empty()) break;
    const auto knows = [kind](const Hero* one) { return LearntToLead(*one) == kind; };
    // Take kinds {5, 3}, a hero of power 900 without an art and one of 700 who knows 5. Kind 5
    // goes to the 700, then kind 3 to the 900, who is called the strongest because he doesn't know
    // that art.
    auto best = std::ranges::find_if(free, knows);
    const bool is_learnt = best != free.end();
    if (!is_learnt) best = free.begin();
    all_learnt &= is_learnt;
    told.push_back(fmt::format("{} giao {}{}", CalledSoldiers(kind),
                               NameOf(RowOf<tables::HeroInfo>((*best)->Id).Name),
                               is_learnt ? "" : " đang mạnh nhất"));
    // Erasing keeps the others in order and invalidates the iterator, so the hero's name has to be
    // taken before this.
    free.erase(best);
    // Only the first lesson that isn't empty is kept, so the answer doesn't pile up several
    // studies.
    if (std::string lesson = LessonOf(talk, kind); lessons.empty()) lessons = std::move(lesson);
  }
  return fmt::format("Trong {} thì {}{}.{}{}", chooses ? "những người ấy" : "các tướng của ngài",
                     fmt::join(told, ", "), all_learnt ? ": đúng phép dùng binh đã học" : "",
                     lessons.empty() ? "" : " ", lessons);
}

// In a war he keeps the soldiers with whom he has come, and only chooses whom he meets. Nothing to
// who stands in none.
std::string KeptInWar(const Talk& talk) {
  // An empty result also tells WhomTheyFear and WhoBeatsThem that he is free to change his
  // soldiers.
  if (!AskComrade(talk.realm, talk.asker, {WarQuestion::Men})) return "";
  const Battle& battle = *talk.asker.player.Battle;
  // The castle war and the tile war keep separate forces; FightsForCastle decides which of them is
  // counted.
  const int32_t own = MostOf((FightsForCastle(talk) ? battle.Coloa : battle.Tdc).ForceInCombat);
  const std::string kept = "Vào trận rồi không đổi được loại quân";
  // Without a counter there is nobody to avoid, and the short sentence must do. The long one reads
  // the first entry of GiveMoreDamageTo, so a kind that has a counter must also have a favoured
  // enemy in the table.
  return Beats(own) == 0
             ? kept + "."
             : fmt::format("{}: ngài có {} đông nhất thì tìm {} mà đánh, tránh {}.", kept,
                           CalledSoldiers(own),
                           CalledSoldiers(RowOf<tables::SoldierInfo>(own).GiveMoreDamageTo[0]),
                           CalledSoldiers(Beats(own)));
}

// Whether the hero whom he names shall march out, or stay in the army, and who is better. Of
// several, the strongest.
std::string PlaceForHero(const Talk& talk) {
  const auto army = AtFullStrength(talk.asker.player);
  // One pass finds three heroes: the one named, the weakest who marches and the strongest left at
  // home. The named hero is kept out of the other two, so he is never compared with himself.
  const Hero *weakest = nullptr, *spare = nullptr, *meant = nullptr;
  bool is_in = false;
  for (const auto& [id, hero] : talk.asker.player.Heroes->Heroes_) {
    const bool marches =
        std::ranges::any_of(army, [id](const auto& entry) { return entry.second.LeaderId == id; });
    if (IsNamed(RowOf<tables::HeroInfo>(id), talk.said)) {
      // A second name ends the search at once, and the general answer about the stronger one takes
      // over.
      if (meant != nullptr) return WithFacts(talk, "{stronger} Ngài bấm Tự xếp là ai mạnh có chỗ.");
      meant = &hero;
      is_in = marches;
    } else if (marches && (weakest == nullptr || hero.Power < weakest->Power)) {
      weakest = &hero;
    } else if (!marches && (spare == nullptr || hero.Power > spare->Power)) {
      spare = &hero;
    }
  }
  const auto told = [](const Hero& hero) {
    return fmt::format("{}, lực chiến {}", NameOf(RowOf<tables::HeroInfo>(hero.Id).Name),
                       Grouped(hero.Power));
  };
  if (is_in) {
    const std::string own = fmt::format("Đang có chỗ trong đội hình là {}.", told(*meant));
    // Only a strictly stronger hero at home is worth a change; with equal power he keeps his
    // place.
    return spare != nullptr && spare->Power > meant->Power
               ? fmt::format("{} Ở nhà còn {}: ngài bấm Tự xếp mà thay.", own, told(*spare))
               : own + " Ở nhà không ai mạnh hơn, ngài cứ để thế.";
  }
  // The hero asked about isn't marching here, so having no weakest means that nobody marches.
  if (weakest == nullptr) return "Đội hình còn trống: ngài bấm Tự xếp là ai cũng có chỗ.";
  const std::string last = fmt::format("Yếu nhất trong đội hình của ngài là {}", told(*weakest));
  if (meant == nullptr) return last + ": ai hơn thế thì thay được.";
  // Equal power isn't enough to replace the weakest. At 5000 against 5000 the advice is to wait
  // and train him further.
  return fmt::format("{}. {}: {}.", last, told(*meant),
                     meant->Power > weakest->Power ? "thay được rồi, ngài bấm Tự xếp là xong"
                                                   : "ngài khoan thay, nuôi thêm ít cấp đã");
}

// In the formation, of the hero whom he names or of all.
std::string PlaceOfHero(const Talk& talk) {
  constexpr const char* kAll =
      "Người mạnh nhất đứng Tiên phong vì gặp địch trước tiên, người nuôi tốn công mà yếu thì để "
      "Trung quân. Ngài bấm Sắp đội hình, Tự xếp là xong.";
  const Hero *meant = nullptr, *best = nullptr;
  for (const auto& [id, hero] : talk.asker.player.Heroes->Heroes_) {
    // This stands before the test for the name, so that the named hero can be the best as well. On
    // equal power the earlier one stays best.
    if (best == nullptr || hero.Power > best->Power) best = &hero;
    if (!IsNamed(RowOf<tables::HeroInfo>(id), talk.said)) continue;
    if (meant != nullptr) return WithFacts(talk, "{stronger} Ai mạnh hơn thì đứng Tiên phong.");
    meant = &hero;
  }
  // The doubled braces come out of fmt::format as {best hero}, which WithFacts then fills in. With
  // single braces, format would take it for an argument of its own. An asker without heroes also
  // ends here.
  if (meant == nullptr)
    return WithFacts(talk, fmt::format("{} Đi đầu bây giờ nên là {{best hero}}.", kAll));
  const std::string name = NameOf(RowOf<tables::HeroInfo>(meant->Id).Name);
  const auto army = AtFullStrength(talk.asker.player);
  const auto own = std::ranges::find_if(
      army, [meant](const auto& entry) { return entry.second.LeaderId == meant->Id; });
  // The role is capped at kCentre for the same reason as in HisFormation: roles beyond it belong
  // to the centre and have no name of their own.
  const std::string now =
      own == army.end()
          ? "chưa có chỗ trong đội hình"
          : fmt::format("đang đứng {}",
                        kPlaces[std::min<int32_t>(own->first, DataHelper::troop::kCentre)]);
  // Both pointers lead into the same collection, so comparing addresses tells whether he is the
  // strongest. In the other branch best can't be null, because a named hero has been seen.
  return meant == best
             ? fmt::format(
                   "{} mạnh nhất trong các tướng của ngài thì nên đứng Tiên phong, gặp địch "
                   "trước tiên. Bây giờ {}.",
                   name, now)
             : fmt::format(
                   "{} nên đứng hai cánh hay Trung quân, còn Tiên phong thì để {}, mạnh "
                   "nhất trong các tướng của ngài. Bây giờ {} {}.",
                   name, NameOf(RowOf<tables::HeroInfo>(best->Id).Name), name, now);
}

// Whom his own soldiers shall not meet: those that he names, or of whom he has most.
std::string WhomTheyFear(const Talk& talk) {
  const std::vector<int32_t> kinds = KindsNamed(talk.said);
  // The first kind named counts as his own; without one, the main kind of his army does.
  const int32_t kind = kinds.empty() ? FavouriteSoldiers(talk.asker.player) : kinds.front(),
                feared = Beats(kind);
  // Covers peasants as well as an asker without soldiers, as far as nothing in the table counters
  // them.
  if (feared == 0) return "Dân binh yếu nhất, gặp quân nào cũng ngại. " + WayToSoldiers(talk);
  const std::string name = NameOf(RowOf<tables::SoldierInfo>(kind).Name),
                    enemy = CalledSoldiers(feared);
  // With fewer than two kinds it is an open question. With two, the second is the supposed enemy:
  // "yes" if it is the one feared, otherwise "don't worry", followed by the true one.
  const char* told = kinds.size() < 2     ? "{} ngại nhất là {}."
                     : kinds[1] == feared ? "Có chứ ngài, {} ngại nhất là {}."
                                          : "Không lo, {} chỉ ngại {}.";
  // The pattern is picked while running, so fmt can't check it at compile time; each of the three
  // must keep exactly two places. The first opens with the name and needs its capital.
  return fmt::format(fmt::runtime(told), kinds.size() < 2 ? name : CalledSoldiers(kind), enemy) +
         (KeptInWar(talk).empty() ? fmt::format(" Địch nhiều {} thì ngài đem {} ra.", enemy,
                                                CalledSoldiers(Beats(feared)))
                                  : fmt::format(" Thấy {} thì ngài để đội khác đánh.", enemy));
}

// Who beats those that he names, or all of it. Of two, whether the first does.
std::string WhoBeatsThem(const Talk& talk) {
  const std::vector<int32_t> kinds = KindsNamed(talk.said);
  // The last kind named is the one to be beaten. In "does A beat B" that is B, and the first is
  // tested against its counter further down.
  const int32_t kind = kinds.empty() ? 0 : kinds.back(), better = Beats(kind);
  const std::string kept = KeptInWar(talk);
  // No kind, or one without a counter, gets the general rule and a word on the land; in a war the
  // fixed army is the better answer.
  if (better == 0) {
    return kept.empty() ? std::string(topics::kWhoBeatsWhom) + " " + Land(talk) : kept;
  }
  // "Kỵ binh khắc gì?" asks for the others.
  static const Phrases kWhom =
      "mạnh/khỏe/giỏi/tốt/ngon không, khắc/thắng/trị ai/gì, khắc/thắng/trị được ai/gì, "
      "khắc/thắng/trị quân/lính/loại gì/nào";
  const auto& beaten = RowOf<tables::SoldierInfo>(kind).GiveMoreDamageTo;
  // A lone kind is normally the enemy, but with these phrases it is the asker's own, and he wants
  // to know whom it beats.
  if (kinds.size() == 1 && !beaten.empty() && HoldsOne(WordsOf(talk.said), kWhom)) {
    return fmt::format("Ngài đem {0} đánh {1} là khắc, chỉ ngại gặp {2}.", CalledSoldiers(kind),
                       CalledSoldiers(beaten[0]), CalledSoldiers(better));
  }
  // Reached with two or more kinds: if the first is the right counter he is told so. If not, the
  // answer below names the right one.
  if (kinds.size() > 1 && kinds[0] == better) {
    return fmt::format("Đúng thế ngài: {} khắc {}.", CalledSoldiers(better), CalledSoldiers(kind));
  }
  // In a war a lesson would be of no use, since the soldiers can't be changed, so the reminder of
  // that takes its place.
  const std::string more = kept.empty() ? LessonOf(talk, better) : kept;
  return fmt::format("Gặp {} thì {} là khắc được.{}{}", CalledSoldiers(kind),
                     (kept.empty() ? "ngài dùng " : "") + CalledSoldiers(better),
                     more.empty() ? "" : " ", more);
}

// Of those that he names, the best trained. "Gặp kỵ binh thì nên dùng cung thủ hay bộ binh?" asks
// who beats the first.
std::string BetterSoldiers(const Talk& talk) {
  std::vector<int32_t> kinds = KindsNamed(talk.said);
  if (kinds.size() < 2) return std::string(topics::kWhoBeatsWhom);
  const int32_t better = Beats(kinds[0]);
  const bool meets = HoldsOne(WordsOf(talk.said), "gặp, chống, chặn, khắc, địch");
  // Must run before the sort, while kinds[0] is still the first one named and so the enemy. A
  // counter of 0 is no kind and can't be found in the list.
  if (meets && std::ranges::find(kinds, better) != kinds.end()) {
    return fmt::format("Gặp {} thì {} là khắc được.", CalledSoldiers(kinds[0]),
                       CalledSoldiers(better));
  }
  const auto level = [&talk](int32_t kind) { return TrainedTo(talk.asker.player, kind); };
  // From here on kinds[0] is the best trained, no longer the first one named.
  std::ranges::sort(kinds, std::greater(), level);
  const auto called = [&](int32_t kind) {
    return level(kind) == 0 ? CalledSoldiers(kind) + " chưa học luyện"
                            : fmt::format("{} cấp {}", CalledSoldiers(kind), level(kind));
  };
  const auto beaten = [](int32_t kind) {
    const auto& more = RowOf<tables::SoldierInfo>(kind).GiveMoreDamageTo;
    return more.empty() ? CalledSoldiers(kind) + " không khắc ai"
                        : fmt::format("{} khắc {}", CalledSoldiers(kind), CalledSoldiers(more[0]));
  };
  std::vector<std::string> levels, enemies;
  std::ranges::transform(kinds, std::back_inserter(levels), called);
  std::ranges::transform(kinds, std::back_inserter(enemies), beaten);
  // Comparing the two highest levels is enough to tell whether there is a single best. With levels
  // 5, 5 and 2 none is called better.
  const std::string best = level(kinds[0]) == level(kinds[1])
                               ? "Mấy loại ấy của ngài ngang nhau"
                               : fmt::format("Của ngài thì {} hơn", CalledSoldiers(kinds[0]));
  static const Phrases kOnly = "toàn/mỗi/một_loại";
  // The warning is for one who wants a single kind only. The wing to mix in is led by the second
  // best trained kind, which exists because fewer than two have returned above.
  const std::string mixed =
      HoldsOne(WordsOf(talk.said), kOnly) && Beats(kinds[0]) != 0
          ? fmt::format(" Nhưng toàn một loại thì gặp {} là thua cả đạo, ngài cho một cánh dẫn {}.",
                        CalledSoldiers(Beats(kinds[0])), CalledSoldiers(kinds[1]))
          : "";
  return fmt::format("{}: {}. Còn xem địch nữa: {}.{}", best, fmt::join(levels, ", "),
                     fmt::join(enemies, ", "), mixed);
}

// From where he stands to the first soldiers of the kind that he names, step by step.
std::string WayToKind(const Talk& talk) {
  namespace building = DataHelper::building;
  // By kind: the house that makes the equipment, what one man needs, and the fact that tells how
  // much is in store. Peasants have no entry, so they and lines without a kind go to
  // WayToSoldiers.
  static const std::map<int32_t, std::tuple<int32_t, const char*, const char*>> arms = {
      {2, {building::kShieldFactory, "một tấm khiên", "{held shields}"}},
      {3, {building::kBowFactory, "một cây cung", "{held bows}"}},
      {4, {building::kElephantFactory, "một con voi", "{held elephants}"}},
      {5, {building::kHorseFactory, "một con ngựa", "{held horses}"}},
      {6, {building::kSwordFactory, "một thanh đao", "{held swords}"}}};
  const std::vector<int32_t> kinds = KindsNamed(talk.said);
  const auto needs = arms.find(kinds.empty() ? 0 : kinds.back());
  if (needs == arms.end()) return WayToSoldiers(talk);
  const int32_t kind = needs->first;
  const auto [maker, one, held] = needs->second;
  const Player& player = talk.asker.player;
  std::map<int32_t, int32_t> levels;  // once the steps before are done
  std::vector<std::string> steps;
  const auto raise = [&](int32_t id, int32_t level) {
    const auto& info = RowOf<tables::BuildingInfo>(id);
    // The real level is read only at the first mention of a building; later calls see what the
    // earlier steps have planned. If the lab takes the headquarters from 3 to 5, a barracks that
    // needs 4 adds no step.
    int32_t& own = levels.try_emplace(id, LevelOf(player, id)).first->second;
    if (own >= level) return;
    // Only a step from nothing to level 1 is called building. Anything else is told as raising to
    // the level needed, even from 0.
    steps.push_back(own == 0 && level == 1
                        ? "dựng " + NameOf(info.Name)
                        : fmt::format("nâng {} lên cấp {}", NameOf(info.Name), level));
    own = level;
  };
  // The headquarters has to come before the house that depends on it. If a study has already
  // planned this house, the last raise adds nothing.
  const auto build = [&](int32_t id) {
    if (LevelOf(player, id) > 0) return;
    raise(building::kHeadquarters, RowOf<tables::BuildingInfo>(id).RequireHQLevel);
    raise(id, 1);
  };
  // The order of the calls is the order of the advice: lab, then what the study needs, then the
  // study, then the barracks.
  build(building::kLab);
  if (TrainedTo(player, kind) == 0) {
    const auto& place = RowOf<tables::ResearchPosInfo>(research::TeachesSoldiers(kind));
    const auto& study = RowOf<tables::ResearchInfo>(place.Child[0]);
    for (size_t i = 0; i < study.RequireBuildings.size(); ++i) {
      raise(study.RequireBuildings[i], study.RequireBuildingLevels[i]);
    }
    steps.push_back(fmt::format("học “{}” ở Viện nghiên cứu", NameOf(place.Name)));
  }
  build(building::kBarracks);
  const auto& factory = RowOf<tables::BuildingInfo>(maker);
  // May come back empty, in which case the sentence about the store is dropped together with its
  // space.
  const std::string in_store = WithFacts(talk, held);
  // With steps the sentence runs "Ngài ..., rồi tuyển"; without them it starts directly with "Ngài
  // tuyển". The maker of the equipment isn't among the steps, so the level that it needs is told
  // only while it is missing.
  return fmt::format("{}{} tuyển {} ở Doanh trại. Mỗi người cần {}: {} làm ra{}.{}",
                     steps.empty() ? "" : fmt::format("Ngài {}", fmt::join(steps, ", ")),
                     steps.empty() ? "Ngài" : ", rồi", CalledSoldiers(kind), one,
                     NameOf(factory.Name),
                     LevelOf(player, maker) > 0
                         ? ""
                         : fmt::format(", dựng được từ Tướng phủ cấp {}", factory.RequireHQLevel),
                     in_store.empty() ? "" : " " + in_store);
}

// What the next level of his soldiers takes, or the one that he asks for: of those whom he names,
// or of whom he has most.
std::string RaisingSoldiers(const Talk& talk) {
  const Player& player = talk.asker.player;
  const std::vector<int32_t> named = KindsNamed(talk.said);
  const int32_t kind = named.empty() ? FavouriteSoldiers(player) : named.front();
  // Also catches kind 0, the asker who has no led troop and names no kind.
  if (kind <= kPeasants) {
    return "Dân binh thì không lên cấp. Muốn quân giỏi hơn thì học luyện lính ở Viện nghiên cứu, "
           "mục Quân sự. " +
           WayToSoldiers(talk);
  }
  // Soldiers not yet learnt have no level to raise, so their first lesson is the answer. Past this
  // point the level is at least 1.
  if (std::string lesson = LessonOf(talk, kind); !lesson.empty()) return lesson;
  const int32_t level = TrainedTo(player, kind);
  const auto& place = RowOf<tables::ResearchPosInfo>(research::TeachesSoldiers(kind));
  const std::string own =
      fmt::format("{} của ngài đang cấp {}", NameOf(RowOf<tables::SoldierInfo>(kind).Name), level);
  // There is one child study for each level, so their number is the highest level.
  const auto most = static_cast<int32_t>(place.Child.size());
  if (level >= most) return own + ", cao nhất rồi.";
  static const std::vector<Word> known = WordsOf("cấp");
  const std::vector<Word> words = WordsOf(talk.said);
  int32_t wanted = 0;  // "cấp 6"
  for (size_t i = 1; i < words.size(); ++i) {
    // Takes the word after "cấp" as the number; the last such pair in the line wins. atoi gives 0
    // for a word that isn't a number, and the clamp below turns that into the next level.
    if (IsHeardAs(words[i - 1], known[0])) wanted = std::atoi(words[i].written.c_str());
  }
  // From level 3 of 10, no number gives 4, a wish for 6 stays 6 and one for 12 becomes 10. The
  // return at the highest level ensures that the lower bound doesn't exceed the upper, which
  // std::clamp requires.
  wanted = std::clamp(wanted, level + 1, most);
  // Children are counted from 0 and levels from 1. The buildings are checked for the wanted level
  // alone, not for the levels passed on the way.
  const auto& study = RowOf<tables::ResearchInfo>(place.Child[static_cast<size_t>(wanted - 1)]);
  const std::vector<std::string> missing = MissingFor(player, study);
  return fmt::format("{}. Lên cấp {} thì học {}“{}” ở Viện nghiên cứu, mục Quân sự{}.", own, wanted,
                     wanted > level + 1 ? "lần lượt " : "", NameOf(place.Name),
                     missing.empty() ? ": nhà cửa ngài đủ cấp rồi"
                                     : fmt::format(": cần {}", fmt::join(missing, "; ")));
}

std::string OwnSoldiers(const Talk& talk) {
  // Comes before the camp is read, so that no number reaches the world channel.
  if (talk.speaker.hearers == Speaker::World) {
    return "Quân của ngài đông hay ít thì vào Doanh trại là thấy, ở đây đông người tôi không nói "
           "to.";
  }
  const SoldierQuantity& camp = talk.asker.player.Game->Soldiers;
  // Peasants aren't part of Total, which is why they can be counted here although it is 0.
  if (camp.Total == 0) {
    return fmt::format(
        "Ngài mới có {} dân binh, chưa có quân luyện: học ở Viện nghiên cứu, mục Quân sự, rồi "
        "tuyển ở Doanh trại. {}",
        Grouped(camp.Peasant), WayToSoldiers(talk));
  }
  // Only the first kind named is answered, with its number in camp.
  if (const std::vector<int32_t> kinds = KindsNamed(talk.said); !kinds.empty()) {
    return fmt::format("Ngài đang có {} {}. Muốn đông hơn thì tuyển ở Doanh trại.",
                       Grouped(Camp(talk.asker.player, kinds.front())),
                       CalledSoldiers(kinds.front()));
  }
  return fmt::format(
      "Trại ngài đang có {} quân với {} dân binh. Muốn đông hơn thì tuyển ở Doanh trại.",
      Grouped(camp.Total), Grouped(camp.Peasant));
}

std::string OwnGuards(const Talk& talk) {
  const auto& guards = talk.asker.player.Battle->DefendForce1;
  int64_t men = 0;
  for (const auto& [role, troop] : guards) {
    // Counts the men still alive, not those once posted, so guards worn down to nothing are
    // treated like none at all.
    if (troop.LeaderId > 0) men += troop.AliveSoldier;
  }
  if (men == 0) return "Thành ngài chưa có quân canh: vào Đối thủ, Bố phòng mà xếp.";
  return fmt::format("Quân canh của ngài có {} người, {}.", Grouped(men),
                     HasRoom(talk.asker.player, guards)
                         ? "chưa đủ: vào Đối thủ, Bố phòng, bấm Bổ sung quân"
                         : "đủ cả rồi");
}

// Whether his army outnumbers those who wait for it in the campaign.
std::string ChanceAtCamp(const Talk& talk) {
  const int64_t enemies = advice::MenAtNextCamp(talk.asker.player);
  // In public the answer falls back on the general one, so that the size of his army isn't told;
  // the same happens when there are no enemies to count.
  if (enemies == 0 || talk.speaker.hearers == Speaker::World)
    return advice::NextCamp(talk.asker.player);
  int64_t own = 0;
  for (const auto& [role, troop] : AtFullStrength(talk.asker.player)) own += troop.DeployedSoldiers;
  // He must be strictly stronger in numbers: 5000 against 5000 is told as too few. His side is
  // counted at full strength, which the sentence says as well.
  return fmt::format("Đồn đang đợi có {} quân, đạo quân của ngài đủ người thì được {}: {}",
                     Grouped(enemies), Grouped(own),
                     own > enemies ? "đông hơn, cứ đánh đi ngài."
                                   : "ít hơn, ngài tuyển thêm quân, nâng tướng đã.");
}

// Whom he meets next in the campaign, and who beats them.
std::string MenOfNextCamp(const Talk& talk) {
  for (const auto& [id, reached] : talk.asker.player.Castle->Campaign) {
    const auto* castle = tables::PvECastleInfo::mapInfo.Find(id);
    const auto beaten = static_cast<size_t>(reached.FightingIndex);
    // FightingIndex is used as the number of camps already beaten. In a castle with 12 camps,
    // index 12 means that it is finished, so the search moves on to the next; an id without a
    // castle is skipped too.
    if (castle == nullptr || beaten >= castle->CampForces.size()) continue;
    const int32_t most = MainSoldiersAt(id), better = Beats(most);
    const std::string camp =
        fmt::format("Đồn đang đợi ngài ở Xuất chinh đông nhất là {}", CalledSoldiers(most));
    // Without a counter there is no kind to recommend and no lesson to add.
    if (better == 0) return camp + ", quân nào đánh cũng được.";
    const std::string lesson = LessonOf(talk, better);
    return fmt::format("{}: ngài dùng {} là khắc được.{}{}", camp, CalledSoldiers(better),
                       lesson.empty() ? "" : " ", lesson);
  }
  return "Các đồn ở Xuất chinh ngài hạ hết cả rồi.";
}

// The last fight that he lost among these; none if he has won them all.
const FightingScript* LastDefeat(const std::map<int32_t, FightingScript>& scripts,
                                 std::string_view who) {
  // Each later defeat replaces the one before. The map runs in rising order of its ids, so the one
  // with the highest id remains, and it stays valid only as long as the map does.
  const FightingScript* lost = nullptr;
  for (const auto& [id, script] : scripts) {
    const Index& own = script.IsAttacker ? script.Attacker : script.Defender;
    // IsAttacker tells which side is his. He has lost if he attacked and the attacker didn't win,
    // or defended and the attacker did; in both cases the two flags differ.
    if (own.UserId == who && script.IsAttackerWin != script.IsAttacker) lost = &script;
  }
  return lost;
}

// Whom he met there, and what he can do about them; nothing to who thinks of something else by now.
std::optional<std::string> Explained(const Talk& talk,
                                     const std::map<int32_t, FightingScript>& scripts) {
  // Measured in the units of the realm's clock. A defeat exactly 120 old still counts as fresh; an
  // older one is explained only while AskComrade finds that the question fits the war.
  constexpr int64_t kJustNow = 120;
  static const Phrases kElsewhere = "đồn, ải, xuất chinh, thành/nhà mình/ta, vắng, nghỉ, đi xa";
  const FightingScript* lost = LastDefeat(scripts, talk.asker.id);
  // The null test must come first, since the age is read through the pointer. Words about camps,
  // absence or his own city mean that he asks about something else.
  if (lost == nullptr || HoldsOne(WordsOf(talk.said), kElsewhere) ||
      (talk.realm.Clock() - lost->CreateAt > kJustNow &&
       !AskComrade(talk.realm, talk.asker, {WarQuestion::Men}))) {
    return {};
  }
  const bool attacked = lost->IsAttacker;
  // The armies are swapped according to his side, so that own is his main kind and most that of
  // his opponent, whoever attacked.
  const int32_t own = MostOf(attacked ? lost->AttackerArmy : lost->DefenderArmy),
                most = MostOf(attacked ? lost->DefenderArmy : lost->AttackerArmy),
                better = Beats(most);
  const int32_t left = attacked ? lost->AttStrong : lost->DefStrong,
                theirs = attacked ? lost->DefStrong : lost->AttStrong;
  std::string told =
      fmt::format("Ngài thua {}: bên ấy đông nhất là {}{}",
                  (attacked ? lost->Defender : lost->Attacker).UserName, CalledSoldiers(most),
                  Beats(own) == most ? ", khắc " + CalledSoldiers(own) : "");
  // The strength left is mentioned only if the opponent kept more, because only then does it help
  // to explain the defeat.
  if (left < theirs) {
    told += fmt::format(", lại còn {} sinh lực, quân ngài {}", Grouped(theirs), Grouped(left));
  }
  // A change is advised only if a counter exists, he wasn't already using it and he has learnt to
  // train it. Otherwise he is told to recover and choose a weaker team.
  return told + (better > 0 && better != own && TrainedTo(talk.asker.player, better) > 0
                     ? fmt::format(". Trận sau ngài vào Đội quân, đổi sang {} là khắc được.",
                                   CalledSoldiers(better))
                     : ". Lần tới ngài hồi sức cho đủ, rồi chọn đội yếu hơn mà đánh.");
}

std::string WhyLost(const Talk& talk) {
  // A defeat in a running war comes first. Only when there is none to explain does the answer turn
  // to the campaign.
  if (std::optional<std::string> in_war = AfterDefeat(talk)) return *std::move(in_war);
  static const Phrases kCamps = "đồn, ải, xuất chinh";
  // Without combat reports, pointing him to them would lead nowhere, so he hears about the next
  // camp alone.
  if (HoldsOne(WordsOf(talk.said), kCamps) || talk.asker.player.Battle->CombatReports.empty()) {
    return MenOfNextCamp(talk);
  }
  return MenOfNextCamp(talk) +
         " Thua người khác thì Chiến báo ở Đối thủ ghi rõ cánh nào thua, ngài đổi loại quân cánh "
         "ấy.";
}

}  // namespace

// Shared by the two public overloads below, which differ only in how they find the main kind.
// Being static, it stays private to this file although it stands outside the unnamed namespace.
static std::string WayToBeat(int32_t most) {
  if (const int32_t better = Beats(most); better != 0) {
    return fmt::format("Người ấy hay đem {} ra trận, ngài dùng {} là khắc được.",
                       CalledSoldiers(most), CalledSoldiers(better));
  }
  return "Người ấy quân chẳng có gì đáng ngại.";
}

// Judges a player by his own formation at full strength.
std::string WayToBeat(const Player& player) {
  return WayToBeat(FavouriteSoldiers(player));
}

// Judges the army given, by the men deployed in it.
std::string WayToBeat(const std::map<int32_t, Troop>& army) {
  return WayToBeat(MostOf(army));
}

std::optional<std::string> AfterDefeat(const Talk& talk) {
  // The castle war is asked first, and its answer is final even when it is empty: the tile war
  // isn't tried after it.
  if (FightsForCastle(talk)) return Explained(talk, castle_war::War::Of(talk.realm).scripts);
  const TileBattle& tiles = talk.asker.player.Battle->Tdc;
  const int64_t now = talk.realm.Clock();
  // The size is checked before the two times are read. The battle runs from the first time up to,
  // but not including, the second; outside that span there is nothing to explain.
  if (tiles.RoomId <= 0 || tiles.Time.size() != 2 || tiles.Time[0] > now || now >= tiles.Time[1]) {
    return {};
  }
  return Explained(talk, tile_war::War::Of(talk.realm, tiles.RoomId).scripts);
}

namespace {

// Stands in a second unnamed namespace because the public functions come in between. Initialising
// the constant registers the facts, and the texts above that name a placeholder rely on the exact
// spelling of these keys.
const bool kFacts = RegisterFacts({{"{better soldiers}", BetterSoldiers},
                                   {"{leaders of soldiers}", LeadersOf},
                                   {"{place for a hero}", PlaceForHero},
                                   {"{place of a hero}", PlaceOfHero},
                                   {"{his army}", HisArmy},
                                   {"{his formation}", HisFormation},
                                   {"{his soldiers}", HisSoldiers},
                                   {"{land}", Land},
                                   {"{soldiers for hero}", SoldiersForHero},
                                   {"{lesson of archers}", Lesson<kArchers>},
                                   {"{lesson of elephants}", Lesson<kElephants>},
                                   {"{lesson of infantry}", Lesson<kInfantry>},
                                   {"{lesson of swords}", Lesson<kSwords>},
                                   {"{men of the next camp}", MenOfNextCamp},
                                   {"{soldiers for himself}", SoldiersForHimself},
                                   {"{chance at camp}", ChanceAtCamp},
                                   {"{own guards}", OwnGuards},
                                   {"{own soldiers}", OwnSoldiers},
                                   {"{raising soldiers}", RaisingSoldiers},
                                   {"{sortie}", Sortie},
                                   {"{who beats them}", WhoBeatsThem},
                                   {"{whom they fear}", WhomTheyFear},
                                   {"{why lost}", WhyLost},
                                   {"{way to kind}", WayToKind},
                                   {"{way to soldiers}", WayToSoldiers},
                                   {"{way to the front}", WayToTheFront}});

}  // namespace
}  // namespace realm
