/*
 * Answers questions about the player who is speaking, such as his name, level, heroes and home.
 * Self(talk) finds that player, and the functions turn his stored state into Vietnamese text
 * without changing it. BothLevels sets the asker's level beside his, and OwnRank speaks of the
 * asker alone. RegisterFacts ties the functions to their placeholders in braces.
 */
#include "data/rules/buildings.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/server/advice.h"
#include "realm/server/facts/facts.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "tables/rules.h"

// What he who speaks is and has.
namespace realm {
namespace {

std::string HisName(const Talk& talk) {
  return Self(talk).player.Index->UserName;
}

std::string HisLevel(const Talk& talk) {
  const Game& own = *Self(talk).player.Game;
  return fmt::format("Tôi cấp {}, uy danh {}.", own.Level, Grouped(own.Glory));
}

std::string HisDays(const Talk& talk) {
  // Levels below 4 speak as a newcomer; at level 4 the answer becomes that of one who has seen
  // several harvests.
  constexpr int32_t kSettled = 4;
  return Self(talk).player.Game->Level < kSettled
             ? "Tôi mới dựng thành chưa lâu, cũng đang học dần."
             : "Cũng qua mấy vụ lúa rồi ngài ạ.";
}

// Who asks "em cấp mấy rồi" may mean either of the two.
std::string BothLevels(const Talk& talk) {
  const Game& askers = *talk.asker.player.Game;
  return fmt::format("Ngài đang cấp {}, uy danh {}, còn tôi cấp {}.", askers.Level,
                     Grouped(askers.Glory), Self(talk).player.Game->Level);
}

std::string OwnRank(const Talk& talk) {
  // The title is looked up by level alone. Glory is told beside it but has no part in choosing it.
  const Game& askers = *talk.asker.player.Game;
  return fmt::format("Ngài đang là {}, cấp {}, uy danh {}.",
                     NameOf(RowOf<tables::WarlordTitleInfo>(askers.Level).Name), askers.Level,
                     Grouped(askers.Glory));
}

std::string HisHall(const Talk& talk) {
  // at() throws when the key is absent, so a castle must hold an entry for the headquarters before
  // this is asked.
  const auto& buildings = Self(talk).player.Castle->Buildings;
  return fmt::format("Tướng phủ nhà tôi cấp {} ngài ạ.",
                     buildings.at(DataHelper::building::kHeadquarters).Level);
}

std::string HisHeroes(const Talk& talk) {
  const Player& player = Self(talk).player;
  const size_t count = player.Heroes->Heroes_.size();
  // BestHero is reached only when there is at least one hero to name.
  return count == 0 ? "Tôi còn chưa mời được ai về."
                    : fmt::format("Dưới trướng tôi có {} người, {} là giỏi nhất.", count,
                                  advice::BestHero(player));
}

std::string HisHome(const Talk& talk) {
  const int32_t kingdom = Self(talk).player.Index->KingdomId;
  return fmt::format("Thành tôi ở đất {} ngài ạ.",
                     NameOf(tables::KingdomInfo::mapInfo.OrUnknown(kingdom).Name));
}

bool KeepsElephants(const Talk& talk) {
  return LevelOf(Self(talk).player, DataHelper::building::kElephantFactory) > 0;
}

// Of which he speaks when he speaks of home: a beginner has no elephants.
std::string HisBeast(const Talk& talk) {
  return KeepsElephants(talk) ? "voi" : "trâu";
}
// The same choice with a capital letter, for a placeholder that opens a sentence.
std::string HisBeastFirst(const Talk& talk) {
  return KeepsElephants(talk) ? "Voi" : "Trâu";
}

std::string HisElephants(const Talk& talk) {
  constexpr std::string_view kOwn[] = {
      "Con voi nhà tôi tên là Mốc, khỏe lắm, một bữa hết cả gánh mía.",
      "Voi tôi hiền như đất, chỉ mỗi tội hay ăn vụng lúa."};
  return KeepsElephants(talk) ? Anew(talk, kOwn)
                              : "Tôi chưa dựng được Trại voi, mới có con trâu cày thôi.";
}

// Initialising this constant is what registers the facts. The keys {beast} and {Beast} differ in
// case alone and must stay two entries.
const bool kFacts = RegisterFacts({{"{beast}", HisBeast},
                                   {"{Beast}", HisBeastFirst},
                                   {"{both levels}", BothLevels},
                                   {"{his elephants}", HisElephants},
                                   {"{his hall}", HisHall},
                                   {"{his heroes}", HisHeroes},
                                   {"{his home}", HisHome},
                                   {"{his days}", HisDays},
                                   {"{his level}", HisLevel},
                                   {"{his name}", HisName},
                                   {"{own rank}", OwnRank}});

}  // namespace
}  // namespace realm
