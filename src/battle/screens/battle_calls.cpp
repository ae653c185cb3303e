/*
 * Slides a ribbon in from the side of the army whose hero calls out, lets it hang and fades it. In
 * each late frame BattleCalls first listens for new cries and then steps both sides. A side's
 * place, alpha and bubble all follow from its `time`, so to start, renew or dismiss a call is only
 * to set that number.
 */
#include "battle/screens/battle_calls.h"

#include <algorithm>

#include "data/sprites.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/world.h"
#include "platform/text/layout.h"
#include "platform/ui/canvas.h"

using battle::HeroCry;

UI_BIND(HeroTalkPopup, Message)
UI_BIND(HeroCall, ribbon, ground, figure, hero, deed, talk)
UI_BIND(BattleCalls, left, right)

namespace {

// In seconds: a call slides in until 0.18, hangs until 2.98 and is gone at 3.05.
constexpr float kStrike = 0.18f, kHold = 2.8f, kLeave = 0.07f;
constexpr float kLeaves = kStrike + kHold;

float Part(float time) {
  return std::clamp(time, 0.0f, 1.0f);
}

}  // namespace

void HeroTalkPopup::ShowTalk(const std::string& message) {
  constexpr float kAround = 62;  // with the tail
  Message->SetText(message);
  // Measured after the text is set, or the bubble would fit the previous line.
  GetObject().Place().SetWidth(Message->PreferredWidth() + kAround);
}

void HeroTalkPopup::LetSpeak(bool speaks) {
  SetShown(speaks && !Message->Text().empty());
}

void HeroCall::Show(const Words& words) {
  constexpr float kBeside = 192;  // his picture, and the ribbon's tail
  ribbon->SetSprite(words.own ? "ribbon-red" : "ribbon-indigo");
  ground->SetSprite(words.own ? "caller-red" : "caller-indigo");
  figure->SetSprite(GameAssets::GetHeroCaller(words.id));
  hero->SetText(words.hero);
  deed->SetText(words.deed);
  // The longer line decides: widths of 100 and 140 make a ribbon of 332.
  GetObject().Place().SetWidth(kBeside + std::max(hero->PreferredWidth(), deed->PreferredWidth()));
  talk->ShowTalk(words.speech);
}

void BattleCalls::OnCreated() {
  constexpr float kAway = 560;  // also where a notch is
  battle_ = World::Instance().Find<battle::BattleController>();
  for (const auto& [call, away] : {std::pair(left, -kAway), {right, kAway}}) {
    // Both sides begin at the end of a call's life, so nothing hangs there before the first cry.
    sides_.push_back({call, call->GetObject().Place().AnchoredPosition(), away, kLeaves + kLeave});
  }
}

void BattleCalls::Listen() {
  const HeroCry* latest = nullptr;
  for (const HeroCry& cry : battle_->Effects().Cries()) {
    if (!cry.active || cry.number <= heard_) continue;
    // Rises with each new cry, so `latest` ends as the one with the highest number, whatever the
    // order of the list.
    heard_ = cry.number;
    latest = &cry;
  }
  // A cry in the fog already counts as heard and does not turn up later.
  if (latest == nullptr || !battle_->IsVisible(latest->hero->at)) return;  // in the fog
  const bool own = latest->hero->colorIdx == 1;
  // The attacker's calls come from the left: true for an own cry when the player attacks, and for
  // an enemy's when he defends.
  const bool from_left = own == (battle_->PlayerTeam() == battle::kAttacker);
  constexpr float kNudge = 0.6f;  // of its way in, when it takes another one's place
  Side &calls = sides_[from_left ? 0 : 1], &other = sides_[from_left ? 1 : 0];
  calls.call->Show(
      {latest->hero->hero, own, latest->name, text::PlainText(latest->deed), latest->speech});
  // A ribbon still hanging starts again at 0.108 seconds, most of its way in; one that is leaving
  // or gone starts from outside.
  calls.time = calls.time < kLeaves ? kNudge * kStrike : 0;
  // Sends the other side off at once, while one already leaving keeps its time instead of coming
  // back.
  other.time = std::max(other.time, kLeaves);
}

void BattleCalls::Step(Side& side) {
  side.time += clocks::FrameSeconds();
  const float in = TweenFunc::tweenTo(Part(side.time / kStrike), TweenFunc::Cubic_EaseOut);
  const float out = Part((side.time - kLeaves) / kLeave);
  Object& ribbon = side.call->GetObject();
  ribbon.SetActive(out < 1);
  ribbon.Place().SetAnchoredPosition(side.place + Vec2{side.away * (1 - in), 0});
  ribbon.GetOrAdd<ui::CanvasGroup>().alpha = 1 - out;
  side.call->talk->LetSpeak(in >= 1 && out <= 0);  // his words would stick out on the way
}

void BattleCalls::OnLateFrame() {
  Listen();
  for (Side& side : sides_) Step(side);
}
