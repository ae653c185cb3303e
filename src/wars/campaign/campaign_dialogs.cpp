/*
 * Two dialogs opened over the campaign: one shows a force and marches against it, the other shows
 * a chest and takes what it holds. Show fills a dialog and stores the castle with the place or
 * chest; Attack and Confirm later send just these stored values, so Show has to come first. The
 * caller works out the state, which decides whether the button can be used.
 */
#include "wars/campaign/campaign_dialogs.h"

#include "battle/march.h"
#include "calls/fights.h"
#include "data/rules/resources.h"
#include "data/rules/turns.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/dialogs.h"
#include "framework/string_helper.h"
#include "messages/fights.h"
#include "models/mail.h"
#include "platform/core/object.h"
#include "session/requests/fights.h"
#include "tables/battles.h"
#include "texts/common.h"
#include "texts/wars.h"

UI_BIND(NPCForceInfoUI, LeaderImage, LeaderName, NumHeroes, Soldiers, Power, turnsLeft, turnsHeld,
        status, cost, btnAttack, Attack, Close)
UI_BIND(CampaignChestUI, rewards, btnConfirm, status, Confirm, Close)

void NPCForceInfoUI::Show(int32_t castleId, int place, State state) {
  constexpr int32_t kCost = 10;
  castle_ = castleId;
  place_ = place;
  // A place beyond the castle's list is looked up as force 0, and a force without troops as troop
  // 0.
  const tables::PvECastleInfo& castle = tables::PvECastleInfo::mapInfo.OrUnknown(castleId);
  const tables::PvEForceInfo& force = tables::PvEForceInfo::mapInfo.OrUnknown(
      castle.CampForces.ValueOr(static_cast<size_t>(place), 0));
  const tables::PvETroopInfo& leader =
      tables::PvETroopInfo::mapInfo.OrUnknown(force.Troops.ValueOr(0, 0));
  int32_t heroes = 0;
  int64_t soldiers = 0;
  for (const int32_t id : force.Troops) {
    const tables::PvETroopInfo& troop = tables::PvETroopInfo::mapInfo.OrUnknown(id);
    // Troops of powers 500, 0 and 300 count as two heroes, and the soldiers of the second are left
    // out as well.
    if (troop.Power <= 0) continue;
    ++heroes;
    soldiers += troop.Soldiers;
  }
  LeaderImage->SetSprite(GameAssets::GetHeroImage(force.BeginHeroID));
  LeaderName->SetText(GameAssets::GetLocalizeText(leader.Name));
  // The first troop's power alone, whereas the soldiers are summed over the whole force.
  Power->SetText(StringHelper::FormatNumberDecimal(leader.Power));
  NumHeroes->SetText(fmt::to_string(heroes));
  Soldiers->SetText(StringHelper::FormatNumberDecimal(soldiers));

  btnAttack->SetEnableButton(state == Current);
  status->SetShown(state != Current);
  if (state != Current)
    status->SetText(state == Beaten ? texts::ForceBeaten() : texts::ForceLocked());
  cost->ShowResourceCost(resource::kTurns, kCost, turns::RealTurns());
  turnsHeld->SetText(StringHelper::FormatNumberDecimal(turns::RealTurns()));
  turnsLeft->SetActive(state == Current);
}

void NPCForceInfoUI::Attack() {
  // Castle and place are copied in, so the request reads nothing from this dialog, which the march
  // is given to close.
  const auto attack = [castle = castle_, place = place_](const ForceData& forces, int32_t formation,
                                                         const March::Fought& fought) {
    // A failed reply is passed on too, as a null script.
    NET_PvE(castle, forces, place, formation,
            [fought](const auto& reply) { fought(reply->Success() ? reply->Script : nullptr); });
  };
  MarchOut({.attack = attack, .closes = this});
}

void CampaignChestUI::Show(int32_t castleId, int chest, const Shared<const models::Gift>& gift,
                           int32_t state) {
  castle_ = castleId;
  chest_ = chest;
  btnConfirm->SetEnableButton(state == Ready);
  status->SetShown(state != Ready);
  if (state != Ready)
    status->SetText(state == Closed ? texts::ChestNotReady() : texts::AlreadyTaken());
  rewards->Show(*gift);
}

void CampaignChestUI::Confirm() {
  // PvEBattleUI::ShowChest sends the same request with false, to fill this dialog. The chest
  // counts from 1 in both.
  NET_OpenPvEChest(castle_, chest_, true,
                   CloseOnSuccess(*this, [](const auto& reply) { ShowRewards(reply->Reward); }));
}
