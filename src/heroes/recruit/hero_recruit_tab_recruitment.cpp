#include "heroes/recruit/hero_recruit_tab_recruitment.h"

#include <algorithm>

#include "app/sound/scene_sound.h"
#include "calls/heroes.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/tween.h"
#include "messages/common.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"

UI_BIND(RecruitView, freeLook, free, costx1, costx10, gift, reward, effect)
UI_BIND(HeroRecruitTabRecruitment, views, overlay, Normalx1, Normalx10, Specialx1, Specialx10)

namespace {

constexpr int32_t kCash = 5;
constexpr float kDim = 0.75f;

struct Way {
  int32_t ticket, scroll;  // either is an invitation
  int32_t price;           // of one; that of ten follows
};
constexpr Way kWays[] = {{53, 9, 3}, {54, 10, 5}};

// A fade by a curve, to its end.
template <class Set>
Task Fade(float seconds, TweenFunc::TweenType curve, Set set) {
  ActionEaseInverval ease(seconds, curve);
  while (!ease.IsFinished()) {
    set(std::clamp(ease.Step(clocks::FrameSeconds()), 0.0f, 1.0f));
    co_await NextFrame();
  }
  set(1.0f);
}

}  // namespace

void HeroRecruitTabRecruitment::OnCreated() {
  overlay->GetObject().SetActive(false);
  for (const Ref<RecruitView> view : views) {
    view->reward->GetObject().SetActive(false);
    view->effect->GetObject().SetActive(false);
  }
}

void HeroRecruitTabRecruitment::OnSwitch(bool active) {
  if (!active) return;
  EndReveal();
  ModelWatch::On(*this).Watch(
      [](PlayerModel& player) { return ModelWatch::Objects{&player.Inventory()}; },
      [this] { Refresh(); });
}

void HeroRecruitTabRecruitment::Refresh() {
  const PlayerModel& player = PlayerModel::Instance();
  for (int i = 0; i < views.Count(); ++i) {
    const Way& kind = kWays[i];
    RecruitView& view = *views[i];
    const int32_t tickets = player.GetItemCount(kind.ticket);
    const int32_t scrolls = player.GetItemCount(kind.scroll);
    const auto show = [&](ItemView& cost, bool by_scroll, int32_t price) {
      if (by_scroll) {
        cost.ShowItem(kind.scroll, texts::ScrollsHeld(StringHelper::FormatNumberDecimal(scrolls)));
      } else {
        cost.ShowResourceCost(kCash, player.GetPrice(price), player.Game().Cash());
      }
    };
    view.freeLook->SetActive(tickets > 0);
    view.free->SetText(texts::FreeTimes(tickets));
    view.costx1->GetObject().SetActive(tickets == 0);
    show(*view.costx1, scrolls > 0, kind.price);
    show(*view.costx10, scrolls >= 10, kind.price + 1);
  }
}

void HeroRecruitTabRecruitment::Recruit(int index, bool ten) {
  const Way& kind = kWays[index];
  views[index]->reward->GetObject().SetActive(false);
  const PlayerModel& player = PlayerModel::Instance();
  const int32_t scrolls = player.GetItemCount(kind.scroll);
  const bool free = ten ? scrolls >= 10 : scrolls > 0 || player.GetItemCount(kind.ticket) > 0;
  const int32_t type = kind.price + (ten ? 1 : 0);  // numbered like the prices
  const auto answered = [this, index, ten](const std::shared_ptr<GiftResponse>& reply) {
    if (!reply->Success()) return;
    if (ten) return GameUI::Instance().ShowRewards(reply->Reward);
    EndReveal();
    views[index]->gift->ShowGift(*reply->Reward);
    reveal_ = StartTask(ShowRewardEffect(views[index]));
  };
  NET_RecruitHero(type, free ? 0 : player.GetPrice(type), WhileAlive(this, answered), true);
}

// The hall darkens, light gathers, and the answer steps out of it.
Task HeroRecruitTabRecruitment::ShowRewardEffect(Ref<RecruitView> view) {
  SceneSound::Instance().PlayRecruitSfx();
  overlay->GetObject().SetActive(true);
  overlay->GetObject().SetSiblingIndex(-1);
  const auto dim = [this](float part) { overlay->SetAlpha(kDim * part); };
  co_await Fade(0.25f, TweenFunc::Cubic_EaseInOut, dim);
  view->effect->GetObject().SetActive(true);
  view->effect->Play("animtion0", 1);
  while (!view->effect->IsCompleted() && view->effect->Time() < 0.75f * view->effect->Duration())
    co_await NextFrame();
  view->reward->GetObject().SetActive(true);
  co_await Fade(0.15f, TweenFunc::Back_EaseIn,
                [view](float part) { view->reward->alpha = 0.5f + 0.5f * part; });
  while (!view->effect->IsCompleted()) co_await NextFrame();
  view->effect->GetObject().SetActive(false);
  co_await Fade(0.25f, TweenFunc::Cubic_EaseInOut, [dim](float part) { dim(1 - part); });
  overlay->GetObject().SetActive(false);
}

void HeroRecruitTabRecruitment::EndReveal() {
  reveal_.Stop();
  overlay->GetObject().SetActive(false);
  for (const Ref<RecruitView> view : views) view->effect->GetObject().SetActive(false);
}
