#include "data/rules/buildings.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/server/advice.h"
#include "realm/server/facts/facts.h"
#include "realm/server/people.h"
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

// Who asks "em cấp mấy rồi" may mean either of the two.
std::string BothLevels(const Talk& talk) {
  const Game& askers = *talk.asker.player.Game;
  return fmt::format("Ngài đang cấp {}, uy danh {}, còn tôi cấp {}.", askers.Level,
                     Grouped(askers.Glory), Self(talk).player.Game->Level);
}

std::string OwnRank(const Talk& talk) {
  const Game& askers = *talk.asker.player.Game;
  return fmt::format("Ngài đang là {}, cấp {}, uy danh {}.",
                     NameOf(RowOf<tables::WarlordTitleInfo>(askers.Level).Name), askers.Level,
                     Grouped(askers.Glory));
}

std::string HisHall(const Talk& talk) {
  const auto& buildings = Self(talk).player.Castle->Buildings;
  return fmt::format("Tướng phủ nhà tôi cấp {} ngài ạ.",
                     buildings.at(DataHelper::building::kHeadquarters).Level);
}

std::string HisHeroes(const Talk& talk) {
  const Player& player = Self(talk).player;
  const size_t count = player.Heroes->Heroes_.size();
  return count == 0 ? "Tôi còn chưa mời được ai về."
                    : fmt::format("Dưới trướng tôi có {} người, {} là giỏi nhất.", count,
                                  advice::BestHero(player));
}

std::string HisHome(const Talk& talk) {
  const int32_t kingdom = Self(talk).player.Index->KingdomId;
  return fmt::format("Thành tôi ở đất {} ngài ạ.",
                     NameOf(tables::KingdomInfo::mapInfo.OrUnknown(kingdom).Name));
}

const bool kFacts = RegisterFacts({{"{both levels}", BothLevels},
                                   {"{his hall}", HisHall},
                                   {"{his heroes}", HisHeroes},
                                   {"{his home}", HisHome},
                                   {"{his level}", HisLevel},
                                   {"{his name}", HisName},
                                   {"{own rank}", OwnRank}});

}  // namespace
}  // namespace realm
