#include "battle/screens/battle_calls.h"

#include <algorithm>

#include "data/sprites.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/text/layout.h"

using battle::BattleEffectObject;

UI_BIND(HeroCall, ribbon, face, Hero, Deed)
UI_BIND(BattleCalls, left, right)

namespace {

constexpr float kStrike = 0.18f, kHold = 1.2f, kLeave = 0.2f;
constexpr float kGone = kStrike + kHold + kLeave;
constexpr float kRead = kStrike + 0.6f;  // then the next one may come

float Part(float time) {
  return std::clamp(time, 0.0f, 1.0f);
}

}  // namespace

void HeroCall::Show(const Words& words) {
  ribbon->SetSprite(words.own ? "ribbon-red" : "ribbon-indigo");
  face->SetSprite(GameAssets::GetHeroAvatar(words.face));
  Hero->SetText(words.hero);
  Deed->SetText(words.deed);
}

void BattleCalls::OnCreated() {
  battle_ = GetObject().GetAbove<battle::BattleController>();
  for (size_t i = 0; i < sides_.size(); ++i) {
    const Refs<HeroCall>& calls = i == 0 ? left : right;
    for (size_t k = 0; k < sides_[i].ribbons.size(); ++k) {
      HeroCall& call = *calls[static_cast<int>(k)];
      sides_[i].ribbons[k] = {&call, call.GetObject().Place().AnchoredPosition(), kGone};
    }
  }
}

void BattleCalls::Listen() {
  std::erase_if(heard_, [](auto& heard) {
    const auto& [effect, time] = heard;
    const bool lasts = effect->active && effect->EffectId == BattleEffectObject::EFF_TACTICS_NAME &&
                       effect->time >= time;
    heard.second = effect->time;
    return !lasts;
  });
  for (const BattleEffectObject& effect : battle_->Effects().All()) {
    if (!effect.active || effect.EffectId != BattleEffectObject::EFF_TACTICS_NAME) continue;
    if (effect.over == nullptr || !battle_->IsVisible(effect.Place())) continue;  // in the fog
    if (std::ranges::find(heard_, &effect, &decltype(heard_)::value_type::first) != heard_.end()) {
      continue;
    }
    heard_.emplace_back(&effect, effect.time);
    const bool own = effect.over->colorIdx == 1;
    const bool from_left = own == (battle_->PlayerTeam() == battle::kAttacker);
    sides_[from_left ? 0 : 1].waiting.push_back(
        {effect.over->hero, own, effect.Hero, text::PlainText(effect.Text)});
  }
}

void BattleCalls::Step(Side& side, float away) const {
  for (Ribbon& ribbon : side.ribbons) ribbon.time += clocks::FrameSeconds();
  if (!side.waiting.empty() && side.ribbons[0].time >= kRead) {
    std::swap(side.ribbons[0], side.ribbons[1]);
    Ribbon& newer = side.ribbons[0];
    newer.time = 0;
    newer.call->Show(side.waiting.front());
    newer.call->GetObject().SetSiblingIndex(-1);
    side.waiting.pop_front();
  }
  if (side.ribbons[0].time >= kStrike) side.ribbons[1].time = kGone;  // covered
  for (const Ribbon& ribbon : side.ribbons) {
    const float in = TweenFunc::tweenTo(Part(ribbon.time / kStrike), TweenFunc::Cubic_EaseOut);
    const float out =
        TweenFunc::tweenTo(Part((ribbon.time - kStrike - kHold) / kLeave), TweenFunc::Cubic_EaseIn);
    Object& object = ribbon.call->GetObject();
    object.SetActive(ribbon.time < kGone);
    object.Place().SetAnchoredPosition(ribbon.place + Vec2{away * (1 - in + out), 0});
  }
}

void BattleCalls::OnLateFrame() {
  constexpr float kAway = 560;  // beyond the edge, also where a notch is
  Listen();
  Step(sides_[0], -kAway);
  Step(sides_[1], kAway);
}
