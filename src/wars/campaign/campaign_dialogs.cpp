#include "wars/campaign/campaign_dialogs.h"

#include "data/rules/resources.h"
#include "data/rules/turns.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/string_helper.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "tables/battles.h"
#include "texts/common.h"
#include "texts/wars.h"

UI_BIND(NPCForceInfoUI, LeaderImage, LeaderName, NumHeroes, Soldiers, Power, status, cost,
        btnAttack, Attack, Close)
UI_BIND(CampaignChestUI, rewards, btnConfirm, status, Confirm, Close)

void NPCForceInfoUI::Show(int32_t forceId, State state, std::function<void()> onAttack,
                          std::function<void()> onClose) {
  constexpr int32_t kCost = 10;
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onAttack = std::move(onAttack);

  const tables::PvEForceInfo& force = tables::PvEForceInfo::mapInfo.OrUnknown(forceId);
  const tables::PvETroopInfo& leader =
      tables::PvETroopInfo::mapInfo.OrUnknown(force.Troops.ValueOr(0, 0));
  int32_t heroes = 0;
  int64_t soldiers = 0;
  for (const int32_t id : force.Troops) {
    const tables::PvETroopInfo& troop = tables::PvETroopInfo::mapInfo.OrUnknown(id);
    if (troop.Power <= 0) continue;
    ++heroes;
    soldiers += troop.Soldiers;
  }
  LeaderImage->SetSprite(GameAssets::GetHeroImage(force.BeginHeroID));
  LeaderName->SetText(GameAssets::GetLocalizeText(leader.Name));
  Power->SetText(StringHelper::FormatNumberDecimal(leader.Power));
  NumHeroes->SetText(fmt::to_string(heroes));
  Soldiers->SetText(StringHelper::FormatNumberDecimal(soldiers));

  btnAttack->SetEnableButton(state == Current);
  status->GetObject().SetActive(state != Current);
  if (state != Current)
    status->SetText(state == Beaten ? texts::ForceBeaten() : texts::ForceLocked());
  cost->ShowResourceCost(resource::kTurns, kCost, turns::RealTurns());
}

void NPCForceInfoUI::Attack() {
  if (_onAttack) _onAttack();
}

void CampaignChestUI::Show(const models::Gift& gift, int32_t state, std::function<void()> onConfirm,
                           std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onConfirm = std::move(onConfirm);
  btnConfirm->SetEnableButton(state == Ready);
  status->GetObject().SetActive(state != Ready);
  if (state != Ready)
    status->SetText(state == Closed ? texts::ChestNotReady() : texts::AlreadyTaken());
  rewards->Show(gift);
}

void CampaignChestUI::Confirm() {
  if (_onConfirm) _onConfirm();
}
