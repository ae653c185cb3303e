/*
 * Animates the boss's health and the rewards of an attack, frame by frame in tasks.
 * BossHealth::Show compares the version of the list of blows with the last one seen and either
 * sets the bar at once or starts a task that replays the blows. RewardFlight turns a gift into
 * picture indices and starts a flight for each, one after another. Both borrow labels or pictures
 * from pools, which OnCreated has to fill first, and store them again when the motion ends.
 */
#include "wars/binhloan/boss_effects.h"

#include <algorithm>

#include "framework/string_helper.h"
#include "framework/tween.h"
#include "models/boss.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"

UI_BIND(BossHealth, hpColorNormal, hpColor50, hpColor10, bossHP, hpBar, damageHpTextSample,
        hpLeftAnchorTransform)
UI_BIND(RewardFlight, listRewardSamples, transChestReward)

namespace {

constexpr float kBetween = 0.15f;  // blows, and rewards that fly

float Clamped(float value) {
  return std::clamp(value, 0.0f, 1.0f);
}

}  // namespace

// --- Hit points ---

void BossHealth::OnCreated() {
  poolHpDamage = ObjectPool<ui::Label>(*damageHpTextSample);
}

void BossHealth::Show(const models::BossBinhLoanSession& boss) {
  // The newest values are kept even when a replay goes on, since the replay and OnDisabled both
  // finish with them.
  told_left_ = boss.HealOfBoss();
  told_max_ = boss.MaxHp();
  const auto& losses = boss.DecBossHp();
  const int32_t version = losses.Version();
  const bool known = version == versionDecHp;
  versionDecHp = version;
  // The same blows are already being replayed, and a second start would show them twice.
  if (known && playDmgEffectCoroutine.IsRunning()) return;
  // A replay of older blows must end before a new one begins, or both would move the same bar.
  playDmgEffectCoroutine.Stop();
  if (known || losses.empty()) return ShowHp(boss.HealOfBoss(), boss.MaxHp());
  playDmgEffectCoroutine =
      StartTask(PlayDmageHpEffect(losses.CopyValues(), boss.HealOfBoss(), boss.MaxHp()));
}

// What covers him in the middle of it must not leave him the life that he has lost.
void BossHealth::OnDisabled() {
  if (told_max_ > 0 && bossHP) ShowHp(told_left_, told_max_);  // the screen may be ending
}

void BossHealth::ShowHp(int64_t hp, int64_t max) {
  // A maximum of 0 gives an empty bar instead of a division by zero.
  const float part = max <= 0 ? 0 : static_cast<float>(hp) / static_cast<float>(max);
  bossHP->SetValueSilently(part);
  bossHP->SetText(StringHelper::FormatNumberDecimal(hp));
  RefreshBossHpColor(static_cast<int>(part * 100));
}

void BossHealth::RefreshBossHpColor(int percent) {
  // The percentage was cut to a whole number, so 50.9 counts as 50 and has the colour for half,
  // and 10.9 counts as 10 and has the colour for a tenth.
  hpBar->SetColor(percent > 50 ? hpColorNormal : percent <= 10 ? hpColor10 : hpColor50);
}

Task BossHealth::PlayDmageHpEffect(std::vector<int32_t> losses, int64_t left, int64_t max) {
  int64_t hp = left;
  // Adds the blows back to find where the bar starts. With 700 left and blows of 100 and 200 it
  // starts from 1000 and shows 900, then 700.
  for (const int32_t loss : losses) hp += loss;
  for (const int32_t loss : losses) {
    hp -= loss;
    ShowHp(hp, max);
    // Runs as a task of its own: a number lives for about 0.95 seconds, while the next blow
    // follows after 0.15.
    StartTask(PlayDmgAnim(fmt::to_string(loss), hpLeftAnchorTransform->Place().WorldPosition()));
    co_await Seconds(kBetween);
  }
  ShowHp(told_left_, told_max_);  // later news may have told of no blow
}

Task BossHealth::PlayDmgAnim(std::string text, Vec2 position) {
  constexpr float kSwell = 0.3f, kRise = 40, kFadesFrom = 0.55f;
  const Ref<ui::Label> label = &poolHpDamage.Get();
  Transform& place = label->GetObject().Place();
  label->SetText(text);
  // A label from the pool may still be faded from its last use.
  label->SetAlpha(1);
  place.SetWorldPosition(position);
  // Read after the label was put in place, since the rise is measured from here.
  const Vec2 from = place.AnchoredPosition();

  ActionEaseInverval swell(0.15f, TweenFunc::Circ_EaseOut);
  while (!swell.IsFinished()) {
    place.SetScale(1 + kSwell * Clamped(swell.Step(clocks::FrameSeconds())));
    co_await NextFrame();
  }
  ActionEaseInverval settle(0.15f, TweenFunc::Circ_EaseOut);
  while (!settle.IsFinished()) {
    place.SetScale(1 + kSwell - kSwell * Clamped(settle.Step(clocks::FrameSeconds())));
    co_await NextFrame();
  }
  ActionEaseInverval rise(0.65f, TweenFunc::Circ_EaseOut);
  while (!rise.IsFinished()) {
    const float part = Clamped(rise.Step(clocks::FrameSeconds()));
    place.SetAnchoredPosition({from.x, from.y + kRise * part});
    if (part >= kFadesFrom) label->SetAlpha(Clamped(1 - (part - kFadesFrom) / kFadesFrom));
    co_await NextFrame();
  }
  poolHpDamage.Store(*label);
}

// --- Rewards ---

void RewardFlight::OnCreated() {
  // One pool for each sample in the same order, so an index fits both lists.
  for (const Ref<ui::Image> sample : listRewardSamples) pools_.emplace_back(*sample);
}

std::vector<int> RewardFlight::SampleRewardByReward(const models::Gift& gift) {
  // Each pair holds a type in the gift and the index of its picture: an item of type 10 gives
  // picture 4. Types that aren't listed add no picture.
  constexpr std::pair<int32_t, int> kResources[] = {{4, 0}, {3, 1}, {48, 2}};
  constexpr std::pair<int32_t, int> kItems[] = {{9, 3}, {10, 4}, {22, 5}, {23, 6}};
  std::vector<int> samples;
  const auto add = [&samples](const auto& known, int32_t type) {
    for (const auto& [of, sample] : known) {
      if (of == type) samples.push_back(sample);
    }
  };
  for (const auto& [place, cell] : gift.Resources()) add(kResources, cell.ResourceType());
  for (const auto& [place, cell] : gift.Items()) add(kItems, cell.ItemType());
  return samples;
}

void RewardFlight::PlayCollectRewardEffects(const models::Gift& gift) {
  float delay = 0;
  for (const int sample : SampleRewardByReward(gift)) {
    // A picture missing from the list is skipped, but its turn in the delay still passes.
    if (sample < listRewardSamples.Count()) StartTask(PlayCollectReward(sample, delay));
    delay += kBetween;
  }
}

Task RewardFlight::PlayCollectReward(int sample, float delay) {
  constexpr float kSpeed = 650, kFadesFrom = 0.9f;
  co_await Seconds(delay);
  ObjectPool<ui::Image>& pool = pools_[static_cast<size_t>(sample)];
  const Ref<ui::Image> flying = &pool.Get();
  Transform& place = flying->GetObject().Place();
  const Vec2 home = listRewardSamples[sample]->GetObject().Place().WorldPosition();
  // The picture is put on the chest only to read that spot in its own anchored coordinates, then
  // goes back before a frame passes.
  place.SetWorldPosition(transChestReward->Place().WorldPosition());
  const Vec2 to = place.AnchoredPosition();
  place.SetWorldPosition(home);
  const Vec2 from = place.AnchoredPosition();
  const Vec2 mid = RandomMidPoint(from, to);
  flying->SetAlpha(1);
  // The time follows from the distance, so the average speed is the same from each start: 1300
  // units take 2 seconds.
  ActionEaseInverval flight((to - from).Length() / kSpeed, TweenFunc::Sine_EaseOut);
  while (!flight.IsFinished()) {
    const float part = Clamped(flight.Step(clocks::FrameSeconds()));
    place.SetAnchoredPosition(BezierPoint(from, to, mid, part));
    place.SetScale(1 + part);
    // Fades over the last tenth of the way: at 0.95 the picture is half transparent.
    if (part >= kFadesFrom) flying->SetAlpha(Clamped(1 - (part - kFadesFrom) / (1 - kFadesFrom)));
    co_await NextFrame();
  }
  place.SetWorldPosition(home);
  pool.Store(*flying);
}

Vec2 RewardFlight::BezierPoint(Vec2 from, Vec2 to, Vec2 mid, float t) {
  const float rest = 1 - t;
  // The weights add up to 1; at t = 0.5 they are 0.25, 0.5 and 0.25.
  return from * (rest * rest) + mid * (2 * t * rest) + to * (t * t);
}

Vec2 RewardFlight::RandomMidPoint(Vec2 from, Vec2 to) {
  constexpr float kNothing = 0.00001f;
  const Vec2 way = to - from;
  const float length = way.Length();
  // Points that coincide have no direction; zero avoids the division, and the result is then
  // `from` itself.
  const Vec2 ahead = length > kNothing ? way / length : Vec2{0, 0};
  // The direction turned by a quarter. From (0, 0) to (100, 0) the point lies between 40 and 60
  // along the way and 10 to 20 beside it.
  const Vec2 left{-ahead.y, ahead.x};
  return from + ahead * (length * chance::Real(0.4f, 0.6f)) +
         left * (length * chance::Real(0.1f, 0.2f));
}
