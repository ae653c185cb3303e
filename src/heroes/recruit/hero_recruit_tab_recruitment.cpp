/*
 * Invites heroes in two ways, one or ten at a time, and stages the answer. Recruit finds out
 * whether held invitations cover the cost and sends the request; a reply for ten opens the
 * rewards, while a reply for one fills the answer of its view and starts ShowRewardEffect as a
 * task. That task and EndReveal share revealing_ and reveal_, so a reveal can be cut short at any
 * step and still leave the answer standing. Prices and held invitations are redrawn when the
 * inventory changes.
 */
#include "heroes/recruit/hero_recruit_tab_recruitment.h"

#include <algorithm>

#include "calls/heroes.h"
#include "data/player/player.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/tween.h"
#include "framework/ui_helper.h"
#include "messages/common.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/ui/pointers.h"
#include "session/sound/scene_sound.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(RecruitAnswer, figure, gift, name, talent, won, dust)
UI_BIND(RecruitView, freeLook, crowd, free, brings, forTen, held, costx1, costx10, answer, effect)
UI_BIND(HeroRecruitTabRecruitment, views, overlay, Normalx1, Normalx10, Specialx1, Specialx10,
        SkipReveal)

namespace {

// The overlay's alpha at its darkest.
constexpr float kDim = 0.75f;

struct Way {
  int32_t ticket, scroll;  // either is an invitation
  int32_t price;           // of one; that of ten follows
};
// In the order of `views`, as one index serves both. The first way uses price 3 for one and 4 for
// ten, the second 5 and 6.
constexpr Way kWays[] = {{53, 9, 3}, {54, 10, 5}};

// A fade by a curve, to its end.
template <class Set>
Task Fade(float seconds, TweenFunc::TweenType curve, Set set) {
  // A curve such as Back runs outside 0 to 1, so the steps are clamped, and the last call sets the
  // end exactly whatever the final frame gave.
  ActionEaseInverval ease(seconds, curve);
  while (!ease.IsFinished()) {
    set(std::clamp(ease.Step(clocks::FrameSeconds()), 0.0f, 1.0f));
    co_await NextFrame();
  }
  set(1.0f);
}

}  // namespace

bool HasFreeInvitation() {
  // Tickets alone count here; scrolls don't make this true, though Recruit charges nothing for
  // them either.
  return std::ranges::any_of(kWays,
                             [](const Way& way) { return stock::GetItemCount(way.ticket) > 0; });
}

void RecruitAnswer::Show(const models::Gift& brought) {
  // Things come first: a gift with any of these is shown on the cell even if a hero or cards lie
  // beside them. Next comes a hero, then cards, of which the first kind is shown.
  const bool thing = !brought.Resources().empty() || !brought.Items().empty() ||
                     !brought.Gems().empty() || !brought.Equips().empty();
  const bool himself = !thing && !brought.Heroes().empty();
  const models::CardCell* card =
      thing || himself || brought.Cards().empty() ? nullptr : &(*brought.Cards().begin()).value;
  const int32_t id = himself ? brought.Heroes()[0].Id() : card ? card->HeroId() : 0;
  const auto* hero = tables::HeroInfo::mapInfo.Find(id);
  const bool nothing = DataHelper::IsEmptyGift(brought);
  // A hero whose id the table lacks also ends up on the cell, because what follows goes by the
  // entry found and not by the id.
  gift->SetShown(!hero && !nothing);
  gift->ShowGift(brought);
  figure->SetShown(hero);
  talent->GetObject().Parent()->SetActive(hero);
  won->SetText(himself ? texts::HeroJoins()
               : card  ? texts::CardsWon(card->Quantity())
                       : std::string());
  name->SetText(nothing ? texts::NobodyCame()
                : hero  ? UIHelper::HeroName(*hero)
                        : UIHelper::GetGiftName(brought));
  if (!hero) return;
  figure->SetSprite(GameAssets::GetHeroFigure(id));
  talent->SetText(text::WriteNumber(int64_t{hero->Talent}));
}

void HeroRecruitTabRecruitment::OnCreated() {
  overlay->SetShown(false);
  for (const Ref<RecruitView> view : views) {
    ShowAnswer(*view, false);
    view->effect->SetShown(false);
  }
}

void HeroRecruitTabRecruitment::OnSwitch(bool active) {
  if (!active) return;
  // Ends a reveal that is still running, so its overlay doesn't lie over the tab when it opens
  // again.
  EndReveal();
  for (const Ref<RecruitView> view : views) view->crowd->Play("recruit-appear");
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Inventory()}; },
      [this] { Refresh(); });
}

void HeroRecruitTabRecruitment::Refresh() {
  const PlayerState& player = Player();
  for (int i = 0; i < views.Count(); ++i) {
    const Way& kind = kWays[i];
    RecruitView& view = *views[i];
    const int32_t tickets = stock::GetItemCount(kind.ticket, player);
    const int32_t scrolls = stock::GetItemCount(kind.scroll, player);
    const auto show = [&](ItemView& cost, int32_t count, int32_t price) {
      // Scrolls are offered before cash, and only if they cover the whole count: with 7 held, one
      // costs a scroll while ten is priced in cash.
      if (scrolls >= count) return cost.ShowItem(kind.scroll, count);
      cost.ShowResourceCost(resource::kCash, stock::GetPrice(price, player), player.Game().Cash());
    };
    view.held->ShowItem(kind.scroll,
                        texts::ScrollsHeld(StringHelper::FormatNumberDecimal(scrolls)));
    // A few don't pay for a part of ten.
    const bool few = scrolls > 0 && scrolls < 10;
    view.forTen->SetText(texts::ScrollsForTen(GameAssets::NameOf<tables::ItemInfo>(kind.scroll)));
    view.forTen->SetShown(few);
    view.brings->SetShown(!few);
    view.freeLook->SetActive(tickets > 0);
    view.free->SetText(texts::FreeTimes(tickets));
    // A ticket pays for a single invitation, so its cost is hidden while one is held.
    view.costx1->SetShown(tickets == 0);
    show(*view.costx1, 1, kind.price);
    show(*view.costx10, 10, kind.price + 1);
  }
}

void HeroRecruitTabRecruitment::Recruit(int index, bool ten) {
  const Way& kind = kWays[index];
  EndReveal();
  // Must follow EndReveal, which brings an interrupted answer into view; the other way round the
  // old answer would cover the crowd again.
  ShowAnswer(*views[index], false);
  const PlayerState& player = Player();
  const int32_t scrolls = stock::GetItemCount(kind.scroll, player);
  // Tickets count for one invitation but not for ten, which needs 10 scrolls to be free.
  const bool free =
      ten ? scrolls >= 10 : scrolls > 0 || stock::GetItemCount(kind.ticket, player) > 0;
  const int32_t type = kind.price + (ten ? 1 : 0);  // numbered like the prices
  const auto answered = [this, index, ten](const std::shared_ptr<GiftResponse>& reply) {
    if (!reply->Success()) return;
    if (ten) return ShowRewards(reply->Reward);
    // Repeated on arrival, because another reveal may have begun since the request went out.
    EndReveal();
    ShowAnswer(*views[index], false);
    // A reply without a reward becomes an empty gift, which the answer shows as nobody having
    // come.
    views[index]->answer->Show(reply->Reward ? *reply->Reward : *Shared<models::Gift>::Make());
    reveal_ = StartTask(ShowRewardEffect(views[index]));
  };
  NET_RecruitHero(type, free ? 0 : stock::GetPrice(type, player), WhileAlive(this, answered), true);
}

void HeroRecruitTabRecruitment::ShowAnswer(RecruitView& view, bool shown) {
  view.crowd->SetShown(!shown);
  view.answer->SetShown(shown);
  // A fade that was stopped midway leaves the answer half transparent, so alpha is reset each
  // time.
  view.answer->GetObject().Get<ui::CanvasGroup>()->alpha = 1;
}

// The hall darkens but for one place, light gathers there, and the answer steps out of it.
Task HeroRecruitTabRecruitment::ShowRewardEffect(Ref<RecruitView> view) {
  constexpr int kAboveOverlay = 6;
  // Set before anything changes on the screen, so EndReveal knows from here on which view to put
  // back.
  revealing_ = view;
  // Lifts this view over the overlay, so it alone stays bright.
  view->GetObject().Get<ui::Canvas>()->SetSorting(kAboveOverlay);
  SceneSound::Instance().PlayRecruitSfx();
  overlay->SetShown(true);
  const auto dim = [this](float part) { overlay->SetAlpha(kDim * part); };
  co_await Fade(0.25f, TweenFunc::Cubic_EaseInOut, dim);
  view->effect->SetShown(true);
  view->effect->Play("animtion0", 1);
  // The answer steps out once three quarters of the light have played; completion is checked as
  // well so the wait can't outlast the animation.
  while (!view->effect->IsCompleted() && view->effect->Time() < 0.75f * view->effect->Duration())
    co_await NextFrame();
  ShowAnswer(*view, true);
  view->answer->dust->Play();
  auto* answer = view->answer->GetObject().Get<ui::CanvasGroup>();
  // Goes from half to full alpha. The curve dips below zero at first, which Fade clamps, so the
  // answer rests at half before it brightens.
  co_await Fade(0.15f, TweenFunc::Back_EaseIn,
                [answer](float part) { answer->alpha = 0.5f + 0.5f * part; });
  while (!view->effect->IsCompleted()) co_await NextFrame();
  view->effect->SetShown(false);
  co_await Fade(0.25f, TweenFunc::Cubic_EaseInOut, [dim](float part) { dim(1 - part); });
  // Stops this very task, so nothing may come after it.
  EndReveal();
}

void HeroRecruitTabRecruitment::EndReveal() {
  overlay->SetShown(false);
  // Without a reveal there is nothing more to undo, which lets callers use this freely.
  if (!revealing_) return;
  // The answer may not have been reached yet; showing it here keeps a skipped reveal from losing
  // it.
  ShowAnswer(*revealing_, true);
  revealing_->effect->SetShown(false);
  revealing_->GetObject().Get<ui::Canvas>()->ClearSorting();
  revealing_ = nullptr;
  // Comes last because the caller may be the task that is being stopped.
  reveal_.Stop();
}

void HeroRecruitTabRecruitment::SkipReveal() {
  EndReveal();
  ui::Pointers::Instance().Deafen(&GetObject());  // a second tap invites nobody
}
