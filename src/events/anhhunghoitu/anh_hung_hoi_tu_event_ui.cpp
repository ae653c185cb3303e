/*
 * Runs the window of a festival in which heroes are drawn for cash, one or ten at a time. Show
 * prepares the goal list and hands Refresh to a watch on the player's game data and the event, and
 * Refresh fills the whole window from these models. The buttons go through Call, which checks the
 * limit and sends the request. Nothing about the festival is stored in the window, so prices and
 * counts are taken from the model when they are needed.
 */
#include "events/anhhunghoitu/anh_hung_hoi_tu_event_ui.h"

#include "calls/events.h"
#include "data/player/player.h"
#include "data/rules/events.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "events/festival_parts.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/ui_helper.h"
#include "messages/events.h"
#include "models/activity.h"
#include "models/events.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "platform/ui/button.h"
#include "tables/events.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/events.h"

UI_BIND(AnhHungHoiTuEventUI, gifts, timer, heroGoalCardText, eventInfoText, drawsText,
        promotionHeroImages, cards, objSaleOffChieu10, saleOffChieu10PercentTexts,
        saleOffChieu10Inc, saleOffRemainingInfoText, saleOffRemainingCountText, fullPriceOfTen,
        costx1, costx10, one, ten, m_tableView, m_cellTemplate, Chieux1, Chieux10, Close)

namespace {

const models::EventAnhHungHoiTu& Festival() {
  return Player().Activity().EventAnhHungHoiTu();
}

// The reduced price holds while reduced draws remain. With 2 left, 900 reduced and 1000 full it
// gives 900; with 0 left, 1000. The label and the request both use it, so they follow the same
// rule.
int32_t PriceOfTen() {
  return Festival().Chieu10SaleoffRemain() > 0 ? Festival().Chieu10SaleoffCash()
                                               : Festival().PriceChieuX10();
}

}  // namespace

void AnhHungHoiTuEventUI::Show() {
  // Comes before the watch, since Refresh shows rows through goals_. The cell asks for the number
  // of draws when it is filled, not when it is bound.
  goals_.Bind(*m_tableView, *m_cellTemplate,
              [](ChieuHienRewardCell& cell, const Shared<const models::Gift>& gift, int row) {
                cell.ShowAHHTGoal(row, Festival().NumDidChieuHien(), *gift);
              });
  // Cash lies in the game data and the rest in the event, so both are watched.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Game(), &player.Activity().EventAnhHungHoiTu()};
      },
      [this] { Refresh(); });
}

void AnhHungHoiTuEventUI::Refresh() {
  // Once the festival is over the window closes, and nothing below may go on filling it.
  if (CloseIfOver(*this, events::kAnhHungHoiTu)) return;
  const models::EventAnhHungHoiTu& event = Festival();
  const int64_t cash = Player().Game().Cash();
  timer->SetEnd(event.ExpiredAt());
  costx1->ShowResourceCost(resource::kCash, event.PriceChieuX1(), cash);
  costx10->ShowResourceCost(resource::kCash, PriceOfTen(), cash);
  // A price of 0 or less leaves the button disabled.
  one->SetInteractable(event.PriceChieuX1() > 0);
  ten->SetInteractable(PriceOfTen() > 0);
  gifts->Show(event.Rewards());
  heroGoalCardText->SetText(HeroAndLand(event.GoalCard()));
  // May be null when the tables have no such hero. The rules then show an empty name, and the
  // promoted list stays as the event gave it.
  const auto* hero = tables::HeroInfo::mapInfo.Find(event.GoalCard());
  eventInfoText->SetText(
      texts::GatheringRules(event.NumDrawsGetGoalCards(), event.NumGoalCardsSureDraw(),
                            hero ? UIHelper::HeroName(*hero) : "", event.Chieu10SaleoffInc(),
                            event.Chieu10SaleoffPercent()));
  drawsText->SetText(text::Format("{0}/{1}", event.NumDidChieuHien(), event.MaxChieuHien()));
  // His name stands below the first card.
  std::vector<int32_t> promoted = event.PromotionSubIds().CopyValues();
  // Moves the goal hero to the front, or adds him if he is missing: 4, 7, 9 with goal 7 becomes 7,
  // 4, 9.
  if (hero) {
    std::erase(promoted, hero->id);
    promoted.insert(promoted.begin(), hero->id);
  }
  // Runs over the images of the window, not over the heroes. Places without a hero lose their old
  // picture and get the card of talent 0, and heroes beyond the last image are not shown.
  for (int i = 0; i < promotionHeroImages.Count(); ++i) {
    const bool there = static_cast<size_t>(i) < promoted.size();
    const int32_t id = there ? promoted[static_cast<size_t>(i)] : 0;
    const auto* shown = tables::HeroInfo::mapInfo.Find(id);
    promotionHeroImages[i]->SetSprite(there ? GameAssets::GetHeroImage(id) : nullptr);
    cards[i]->SetSprite(GameAssets::GetHeroCardTalentBg(shown ? shown->Talent : 0));
  }

  const int32_t percent = event.Chieu10SaleoffPercent(), left = event.Chieu10SaleoffRemain();
  objSaleOffChieu10->SetActive(left > 0);
  saleOffRemainingInfoText->SetText(texts::TenSale(percent));
  saleOffRemainingCountText->SetText(texts::SaleTimesLeft(left));
  // The parent is switched, so that whatever surrounds the full price vanishes with it when no
  // reduced draws remain.
  fullPriceOfTen->GetObject().Parent()->SetActive(left > 0);
  fullPriceOfTen->SetText(text::Format("{0}", event.PriceChieuX10()));
  saleOffChieu10Inc->SetText(text::Format("+{0}", event.Chieu10SaleoffInc()));
  for (const Ref<ui::Label> label : saleOffChieu10PercentTexts) {
    label->SetText(text::Format("-{0}%", percent));
  }
  goals_.Show(ForRowsOf<tables::AnhHungHoiTuGoalRewardInfo>(event.GoalRewards().CopyValues()),
              true);
}

void AnhHungHoiTuEventUI::Chieux1() {
  Call(1, Festival().PriceChieuX1());
}

void AnhHungHoiTuEventUI::Chieux10() {
  Call(10, PriceOfTen());
}

void AnhHungHoiTuEventUI::Call(int32_t count, int32_t cash) {
  // A call may reach the limit but not pass it. With 95 of 100 done, ten are refused and one is
  // sent; with 90 done, ten still go.
  if (Festival().NumDidChieuHien() + count > Festival().MaxChieuHien()) {
    return ShowMessage(texts::Notice(), texts::GatheringLimit(Festival().MaxChieuHien()));
  }
  // The callback captures nothing of the window, so it does not depend on the window still being
  // there when the reply comes.
  NET_AHHT_ChieuHien(count, cash, [](const auto& reply) {
    if (!reply->Success()) return;
    // Carries the number of reduced draws that this call brought, to be shown with the rewards.
    const RewardMark discount{"ticket-luck", texts::DiscountMark(), reply->NumIncChieu10Saleoff};
    ShowRewards(reply->Reward, {}, {}, discount);
  });
}
