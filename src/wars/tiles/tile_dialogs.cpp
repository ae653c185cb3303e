/*
 * Fills the dialogs that open when a tile is tapped, and the one that offers to pay instead of
 * waiting. Each tile dialog's Show calls Begin first, because the shared helpers for name, mission
 * and bonus read the tile and data source stored there. The tile's type then decides between the
 * base view, the bonus view and the boss view. Boss and waiting dialogs also recompute their
 * countdown from the server clock in OnUISecond, which Show calls once so that the first second is
 * not blank.
 */
#include "wars/tiles/tile_dialogs.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/costs.h"
#include "data/rules/resources.h"
#include "data/rules/rewards.h"
#include "framework/dialogs.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/guild.h"
#include "texts/wars.h"
#include "wars/tiles/log_texts.h"
#include "wars/tiles/map_cells.h"

UI_BIND(TileDialog, tileName, filterMission, OnMissionValueChanged, Close)
UI_BIND(TileWithBonus, kindName, specialTileImage, numMembers, tileBonus, teamBonus, teamBonusIcon,
        teamBonusGroup)
UI_BIND(TileBattlePlayerUI, m_tableView, m_cellTemplate, nobody)
UI_BIND(TileBattleEnemyUI, objFlagEnemy, objFlagNPC)
UI_BIND(TileBattleBossUI, bossTimer, strength, timerGroup, objHasReturned, objBig, objSmall,
        rectStrong, personalReward, teamReward)
UI_BIND(TileBattleSkipMoveUI, title, textTimer, purse, costResource, costCash, objRests,
        objDefeated, objNewbie, Confirm, Close)

namespace {

// Values of TileInfo::Type that the dialogs branch on. Both ends of the special range count, so 6,
// 7 and 8 are special while 5 and 9 are not.
constexpr int32_t kBaseA = 1, kBaseB = 2, kBigBoss = 4, kFirstSpecial = 6, kLastSpecial = 8;

}  // namespace

// --- What all tiles have ---

const tables::TileInfo& TileDialog::Begin(const ShownTileWar& war,
                                          const Shared<models::Tile>& tileData) {
  battleId = war.room_id;
  _tileData = tileData;
  dataSource = &war.source;
  return tables::TileInfo::mapInfo.OrUnknown(tileData->ExcelId());
}

std::string TileDialog::KindName() const {
  const int32_t kind = tables::TileInfo::mapInfo.OrUnknown(_tileData->ExcelId()).Type;
  return GameAssets::NameOf<tables::TileTypeInfo>(kind);
}

void TileDialog::ShowMission(bool playerIsTeamA) {
  // Dialogs without the drop-down skip the rest, so callers need not check for it.
  if (!filterMission) return;
  currentMission = DataHelper::TileBattleMissionIdx(playerIsTeamA ? _tileData->MissionA()
                                                                  : _tileData->MissionB());
  // Set silently, so that showing the present mission does not look like a choice by the player
  // and send a request.
  filterMission->SetValueSilently(currentMission);
  const bool leads = dataSource->MaySetMissions();
  filterMission->SetInteractable(leads);
  if (Object* edit = filterMission->GetObject().FindChild("Edit")) edit->SetActive(leads);
}

void TileDialog::OnMissionValueChanged(int val) {
  // Choosing the entry already in force sends nothing.
  if (val == currentMission) return;
  // The drop-down's index is turned back into a mission here, the reverse of the lookup in
  // ShowMission. The answer may come after the dialog has closed, hence WhileAlive.
  dataSource->MakeMission(
      battleId, DataHelper::TileBattleMission(val), _tileData->Id(),
      WhileAlive(this, [this, val, held = lost_answers::Await(this)](bool success) {
        // A refusal leaves currentMission alone, so the next line puts the old entry back: going
        // from 2 to 4 and failing shows 2 again.
        if (success) currentMission = val;
        filterMission->SetValueSilently(currentMission);
      }));
}

// --- What holding one brings ---

void TileWithBonus::ShowBase(bool own) {
  tileName->SetText(KindName());
  specialTileImage->SetSprite(CampSprite(own));
  specialTileImage->SetNativeSize();
  Transform& place = specialTileImage->GetObject().Place();
  // Moves the picture to x = 0 and keeps its height as laid out.
  place.SetAnchoredPosition({0, place.AnchoredPosition().y});
}

// Special tiles carry their kind in the title, with a picture and a profit line. Others have just
// the cell in the title and their kind in kindName, if the dialog has that label.
void TileWithBonus::ShowBonus(const ShownTileWar& war, bool playerIsTeamA) {
  const tables::TileInfo& info = tables::TileInfo::mapInfo.OrUnknown(_tileData->ExcelId());
  const std::string cell = UIHelper::TileBattleCell(_tileData->Id());
  const bool special = info.Type >= kFirstSpecial && info.Type <= kLastSpecial;
  std::string bonus = texts::TileMarchTime(info.Delay);
  specialTileImage->SetShown(special);
  if (kindName) {
    kindName->SetShown(!special);
    kindName->SetText(KindName());
  }
  if (special) {
    tileName->SetText(text::Format("{0} ({1})", KindName(), cell));
    specialTileImage->SetSprite(GameAssets::GetBattleSpecialTileSprite(info.Type));
    specialTileImage->SetNativeSize();
    bonus += "\n" + texts::TileProfit(info.Profit);
  } else {
    tileName->SetText(text::Format("({0})", cell));
  }
  if (tileBonus) tileBonus->SetText(bonus);

  const bool strengthens = info.BonusHpA > 0 || info.BonusHpB > 0;
  if (teamBonusGroup) teamBonusGroup->SetActive(strengthens);
  if (!strengthens || !teamBonus || !teamBonusIcon) return;
  // If both bonuses were set, the emblem of A would win.
  teamBonusIcon->SetSprite(info.BonusHpA > 0 ? war.sign_a : war.sign_b);
  const bool ours = (playerIsTeamA ? info.BonusHpA : info.BonusHpB) > 0;
  // The sum yields the one bonus that is set, provided the other is 0. With 10 for A and 0 for B,
  // a player of B sees A's emblem and an enemy bonus of 10.
  const int32_t sum = info.BonusHpA + info.BonusHpB;
  teamBonus->SetText(ours ? texts::TeamBonus(sum) : texts::EnemyBonus(sum));
}

void TileBattlePlayerUI::Show(const ShownTileWar& war, const Shared<models::Tile>& tileData,
                              bool isPlayerTeamA) {
  const tables::TileInfo& info = Begin(war, tileData);
  // A guild's own base gets neither bonus nor mission.
  if (info.Type == (isPlayerTeamA ? kBaseA : kBaseB)) {
    ShowBase(true);
  } else {
    ShowBonus(war, isPlayerTeamA);
    ShowMission(isPlayerTeamA);
  }
  numMembers->SetText(texts::WarriorsHere(tileData->NumOfWarrior()));

  std::vector<int> firsts;
  // Steps by the cells in a row: 10 warriors at 4 cells give rows starting at 0, 4 and 8. The
  // template must have at least one cell, or the loop would not advance.
  for (int i = 0; i < tileData->NumOfWarrior(); i += m_cellTemplate->cells.Count()) {
    firsts.push_back(i);
  }
  rows_.Bind(
      *m_tableView, *m_cellTemplate,
      [this](TileBattleTileWarriorRow& row, int first) { ShowWarriors(row, first); }, nobody.Get());
  rows_.Show(std::move(firsts));
}

void TileBattlePlayerUI::ShowWarriors(TileBattleTileWarriorRow& row, int first) const {
  const auto& names = _tileData->ListWarriorName();
  const auto& warlords = _tileData->ListWarlordId();
  for (int i = 0; i < row.cells.Count(); ++i) {
    const auto at = static_cast<size_t>(first) + static_cast<size_t>(i);
    // The last row may reach past the end: starting at 8 with 10 warriors, its cells 2 and 3 are
    // shown empty. Both lists are checked, as either could be shorter than the warrior count.
    const bool there = at < names.size() && at < warlords.size();
    row.Show(i, there ? &names[at].Value() : nullptr, there ? warlords[at] : 0);
  }
}

void TileBattleEnemyUI::Show(const ShownTileWar& war, const Shared<models::Tile>& tileData,
                             bool isEnemyTeamA) {
  const tables::TileInfo& info = Begin(war, tileData);
  // Owner 0 means that no guild holds the tile.
  const bool is_npc = tileData->OwnerId() == 0;
  if (info.Type == (isEnemyTeamA ? kBaseA : kBaseB)) {
    ShowBase(false);
  } else {
    // The helpers expect the player's side, which is the opposite of the enemy's.
    ShowBonus(war, !isEnemyTeamA);
    ShowMission(!isEnemyTeamA);
    if (objFlagEnemy) objFlagEnemy->SetActive(!is_npc);
    if (objFlagNPC) objFlagNPC->SetActive(is_npc);
  }
  numMembers->SetText(is_npc ? texts::NpcWarriors(info.Level, tileData->NumOfWarrior())
                             : texts::EnemyWarriors(tileData->NumOfWarrior()));
}

// --- Bosses ---

void TileBattleBossUI::Show(const ShownTileWar& war, const Shared<models::Tile>& tileData,
                            bool playerIsTeamA) {
  const bool is_big = Begin(war, tileData).Type == kBigBoss;
  tileName->SetText(text::Format("{0} (Lv. {1}) ({2})", KindName(), tileData->NpcLevel(),
                                 UIHelper::TileBattleCell(tileData->Id())));
  ShowMission(playerIsTeamA);
  objBig->SetActive(is_big);
  objSmall->SetActive(!is_big);
  // Reward types 1 and 2 are the personal and team rewards of the big boss, 3 and 4 those of the
  // others.
  ShowRewards(*personalReward, is_big ? 1 : 3);
  ShowRewards(*teamReward, is_big ? 2 : 4);
  map_ = &war.map;
  // The full width has to be read before ShowStrength shrinks the bar.
  full_width_ = rectStrong->Place().Width();
  // Set before OnUISecond runs, which would otherwise see a change of state and replace the
  // current strength with 0 or the maximum.
  timerGroup->SetActive(ReturnsAt() >= ServerNow());
  ShowStrength(tileData->CurNpcStrong());
  OnUISecond();
}

void TileBattleBossUI::ShowStrength(int32_t strong) {
  const int32_t most = _tileData->MaxNpcStrong();
  strength->SetText(text::Format("{0}/{1}", StringHelper::FormatNumberDecimal(strong),
                                 StringHelper::FormatNumberDecimal(most)));
  // Avoids dividing by zero; the text is already set and the bar keeps its width. Otherwise a
  // strength of 30 out of 120 on a bar 200 wide gives 50.
  if (most < 1) return;
  rectStrong->Place().SetWidth(full_width_ * static_cast<float>(strong) / static_cast<float>(most));
}

int64_t TileBattleBossUI::ReturnsAt() const {
  const models::TileBrief* brief = map_->BriefTiles().Find(_tileData->Id());
  // The later of two times counts: the one in the tapped tile and the one in the war's map. The
  // map lets an open dialog notice a newer return time, and a tile missing there adds 0.
  return std::max<int64_t>(_tileData->BossReturnAt(), brief ? brief->BossReturnAt() : 0);
}

void TileBattleBossUI::ShowRewards(ItemView& sample, int32_t type) {
  std::vector<int32_t> shown;
  for (const tables::TDCBossRewardInfo& row : tables::TDCBossRewardInfo::mapInfo) {
    // Rows too short to name an item, or whose reward is not an item, are passed over.
    if (row.Type != type || row.Reward.size() < 2 || row.Reward[0] != reward::kItem) continue;
    const int32_t item = row.Reward[1];
    // An item listed in several rows gets one copy.
    if (std::ranges::find(shown, item) != shown.end()) continue;
    shown.push_back(item);
    Object& copy = sample.GetObject().Clone(*sample.GetObject().Parent());
    copy.SetActive(true);
    copy.Get<ItemView>()->ShowItem(item, 0);
  }
}

void TileBattleBossUI::OnUISecond() {
  const int64_t left = ReturnsAt() - ServerNow();
  const bool is_away = left >= 0;
  // The group's active state still holds last second's answer, so this must run before SetActive.
  // On a change the bar jumps to 0 when the boss goes away and to the maximum when he is back.
  if (is_away != timerGroup->IsActiveSelf()) ShowStrength(is_away ? 0 : _tileData->MaxNpcStrong());
  timerGroup->SetActive(is_away);
  objHasReturned->SetActive(!is_away);
  if (is_away) bossTimer->SetText(UIHelper::RunningTimer(left));
}

// --- Paying in place of waiting ---

void TileBattleSkipMoveUI::Show(const Wait& wait, OnConfirm onConfirm) {
  // The newcomers' hint shows up to level 8.
  constexpr int32_t kNoNewbie = 9;
  stopAt = wait.until;
  _onConfirm = std::move(onConfirm);
  // After a move the title keeps the text it already has.
  if (wait.defeated) title->SetText(texts::ReviveTitle());
  objRests->SetActive(!wait.defeated);
  objDefeated->SetActive(wait.defeated);
  objNewbie->SetActive(Player().Game().Level() < kNoNewbie);
  purse->resource = wait.defeated ? resource::kGold : resource::kTurns;
  costResource->ShowPrice(purse->resource, wait.price);
  costCash->ShowPrice(resource::kCash, wait.cash);
  OnUISecond();
}

void TileBattleSkipMoveUI::OnUISecond() {
  const int64_t left = stopAt - ServerNow();
  // At exactly 0 the timer is still shown; the dialog ends once the time has passed, even straight
  // from Show.
  if (left < 0) return End();
  textTimer->SetText(UIHelper::RunningTimer3(left));
}
