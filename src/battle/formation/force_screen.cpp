#include "battle/formation/force_screen.h"

#include <algorithm>
#include <limits>

#include "battle/formation/force_counts.h"
#include "city/building_views.h"
#include "city/errands.h"
#include "data/player/player_model.h"
#include "data/rules/army.h"
#include "data/rules/buildings.h"
#include "data/rules/stock.h"
#include "data/texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "platform/text/unicode.h"
#include "tables/city.h"
#include "tables/rules.h"
#include "texts/battle.h"
#include "texts/city.h"

UI_BIND(ForceScreen, numHeroes, numSoldiers, formationView, notifyFillSoldierMax,
        AutoFillSoldierMax, EditFormation, Close)
UI_BIND(PlayerForceScreen, dropdownFormations, OnSelectedFormationChanged)

using namespace DataHelper::troop;

battle::Soldiers battle::UnlockedSoldiers(const std::function<int64_t(int32_t type)>& count) {
  Soldiers soldiers;
  for (int32_t type = 1; type <= 6; ++type) {
    if (SoldierLevel(type) >= 1) soldiers[type] = count(type);
  }
  return soldiers;
}

battle::Soldiers battle::SoldiersOfCamp() {
  return UnlockedSoldiers(
      [](int32_t type) { return Player().Game().Soldiers()[static_cast<size_t>(type)]; });
}

void ForceScreen::ShowOverview(const ForceData& force, int64_t most) {
  force_counts::ShowHeroes(*numHeroes, force);
  notifyFillSoldierMax->SetActive(
      force_counts::ShowSoldiers(*numSoldiers, force, most, GetListHeroes(), GetTotalSoldiers()));
}

void PlayerForceScreen::ShowForces(int forceIndex) {
  const size_t count = GetForcesDataList().size();
  dropdownFormations->SetEntries(force_counts::Names(count, AreGuards()));
  dropdownFormations->SetShown(count > 1);
  dropdownFormations->SetValueSilently(std::clamp(forceIndex, 0, static_cast<int>(count) - 1));
  OnSelectedFormationChanged();
}

void PlayerForceScreen::OnSelectedFormationChanged() {
  const std::vector<ForceData> forces = GetForcesDataList();
  const auto chosen = static_cast<size_t>(GetSelectedForceIndex());
  if (chosen >= forces.size()) return ShowForces(0);  // the server has dissolved it
  RefreshBattle(Served(forces[chosen]));
}

std::vector<ForceData> PlayerForceScreen::GetForcesDataList() {
  const battle::Heroes heroes = GetListHeroes();
  std::vector<ForceData> forces;
  for (const DataHelper::Force* stored : StoredForces()) {
    battle::Soldiers plenty;
    for (int32_t type = 1; type <= 6; ++type) plenty[type] = std::numeric_limits<int64_t>::max();
    forces.push_back(DataHelper::MakeForceData(DataHelper::RecordsOf(*stored), heroes, plenty));
  }
  return forces;
}

ForceData PlayerForceScreen::Served(const ForceData& planned) {
  battle::Soldiers soldiers = GetTotalSoldiers();
  return DataHelper::MakeForceData(planned, GetListHeroes(), soldiers);
}

void PlayerForceScreen::RefreshBattle(const ForceData& force) {
  _forcesData = force;
  formationView->RefreshFormation();
  ShowOverview(_forcesData, DataHelper::NumMaxDeploySoldiers(_forcesData, Player()));
}

battle::Heroes PlayerForceScreen::GetListHeroes() {
  battle::Heroes heroes;
  for (const auto& [id, hero] : Player().Heroes().Heroes_()) heroes.emplace_back(hero);
  return heroes;
}

battle::Soldiers PlayerForceScreen::OnWatch() {
  return AreGuards() ? battle::Soldiers() : army::SoldiersOnWatch();
}

std::optional<battle::Troop> PlayerForceScreen::GetTroop(int roleId) {
  const auto found = _forcesData.find(roleId);
  if (found == _forcesData.end() || found->second[kDeployedSoldiers] <= 0) return std::nullopt;
  return found->second;
}

// For whom its leaders still have room, by kind.
static battle::Soldiers MissingIn(const ForceData& force) {
  battle::Soldiers missing;
  for (const auto& [role, troop] : force) {
    const models::Hero* leader = army::GetHero(troop[kLeaderId]);
    const int32_t type = troop[kSoldierType];
    if (leader == nullptr || type <= 0) continue;
    missing[type] += DataHelper::SoldiersLedBy(*leader, type) - troop[kDeployedSoldiers];
  }
  std::erase_if(missing, [](const auto& kind) { return kind.second <= 0; });
  return missing;
}

std::string battle::Listed(const Soldiers& soldiers) {
  std::string told;
  for (const auto& [type, count] : soldiers) {
    told += fmt::format("{}{} {}", told.empty() ? "" : ", ", StringHelper::FormatNumber(count),
                        GameAssets::NameOf<tables::SoldierInfo>(type));
  }
  return told;
}

// Why a kind can't grow by so many now, and when it can; empty: it can.
static std::string WhatHinders(int32_t type, int64_t missing) {
  if (std::string told = RecruitsTold(type); !told.empty()) return told;  // a batch after the other
  const auto& kind = tables::SoldierInfo::mapInfo.OrUnknown(type);
  if (kind.MaterialType == 0) {
    return texts::PeasantsNone(
        GameAssets::NameOf<tables::BuildingInfo>(DataHelper::building::kTrainingGround));
  }
  const int64_t held = stock::GetMilitaryEquip(type);
  if (held >= missing) return {};
  const std::string arms = text::Lower(UIHelper::ResourceName(kind.MaterialType));
  const std::string left =
      held > 0 ? texts::ArmsLeft(StringHelper::FormatNumber(held), arms) : texts::ArmsNone(arms);
  return left + " " + WhoMakesArms(kind);
}

// Leads to the recruits, or to other kinds while there can't be enough of these. A few are no
// matter to be asked about.
void PlayerForceScreen::TellOfFilled(const ForceData& force, int64_t added) {
  const battle::Soldiers missing = MissingIn(force);
  if (missing.empty() && added <= 0) return;
  const std::string came =
      added > 0 ? texts::SoldiersAdded(StringHelper::FormatNumberDecimal(added)) : std::string();
  int64_t lacking = 0;  // places, of which a rider takes more than one
  for (const auto& [type, count] : missing) {
    lacking += count * tables::SoldierInfo::mapInfo.OrUnknown(type).Unit;
  }
  if (DataHelper::IsNearlyFull(DataHelper::NumDeploySoldiers(force), lacking)) {
    return GameUI::Instance().ShowToast(
        missing.empty() ? came : texts::ForceNearlyFull(battle::Listed(missing)),
        formationView->GetObject().Place().WorldPosition());
  }
  // Of several kinds that which lacks most, if there can be more of it.
  const auto& [type, count] = *std::ranges::max_element(missing, {}, [](const auto& kind) {
    return std::pair(WhatHinders(kind.first, kind.second).empty(), kind.second);
  });
  const std::string hindered = WhatHinders(type, count);
  const std::string before = came.empty() ? came : came + "\n";
  const auto change = WhileAlive(this, [this] { EditFormation(); });
  if (!hindered.empty()) {
    return Ask({.title = texts::FormationShortTitle(),
                .message = before + texts::FormationShortNow(battle::Listed(missing), hindered),
                .yes = texts::FormationChangeKind(),
                .no = texts::FormationLeaveSo()},
               change);
  }
  Ask({.title = texts::FormationShortTitle(),
       .message = before + texts::FormationShort(battle::Listed(missing)),
       .yes = texts::RecruitKind(text::Lower(GameAssets::NameOf<tables::SoldierInfo>(type))),
       .has_no = false,
       .other = texts::FormationChangeKind(),
       .otherwise = change},
      [recruits = type] { OpenRecruiting(recruits); });
}

void PlayerForceScreen::AutoFillSoldierMax() {
  std::vector<ForceData> forces = GetForcesDataList();
  const int index = GetSelectedForceIndex();
  ForceData& force = forces[static_cast<size_t>(index)];
  force = battle::Filled(std::move(force), GetTotalSoldiers());
  const int64_t added =
      DataHelper::NumDeploySoldiers(force) - DataHelper::NumDeploySoldiers(_forcesData);
  Submit(forces, index, [this, force, added](bool) { TellOfFilled(force, added); });
}

void PlayerForceScreen::Submit(const std::vector<ForceData>& data, int forceIndex,
                               std::function<void(bool)> onSuccess) {
  Send(data, forceIndex, WhileAlive(this, [this, onSuccess = std::move(onSuccess)](bool success) {
         if (!success) return;
         ShowForces(SelectedOnServer());  // there may be more of them now
         onSuccess(true);
       }));
}
