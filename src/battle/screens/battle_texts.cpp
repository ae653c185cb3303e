#include "battle/screens/battle_texts.h"

#include <algorithm>

#include "battle/screens/battle_picture.h"
#include "platform/core/object.h"
#include "platform/ui/canvas.h"

using battle::BattleEffectObject;

UI_BIND(HeroTalkPopup, Hero, Message)
UI_BIND(BattleTexts, jumpSample, nameSample, talkSample)

namespace {

bool IsTalk(int effect) {
  return effect == BattleEffectObject::EFF_HERO_TALK ||
         effect == BattleEffectObject::EFF_HERO_TALK_FLIP;
}
bool IsText(int effect) {
  return effect == BattleEffectObject::EFF_TEXT_JUMP ||
         effect == BattleEffectObject::EFF_TACTICS_NAME || IsTalk(effect);
}

// Sizes in the field's texts are meant for the field's measure, and the grey of losses for paper.
std::string OnScreen(std::string text) {
  for (const auto& [field, screen] :
       {std::pair<std::string_view, std::string_view>("<size=3>", "<size=30>"),
        {"#585858FF", "#FFB08A"}}) {
    const size_t at = text.find(field);
    if (at != std::string::npos) text.replace(at, field.size(), screen);
  }
  return text;
}

}  // namespace

void HeroTalkPopup::ShowTalk(const std::string& hero, const std::string& message) {
  Hero->SetText(hero);
  Message->SetText(message);
}

void BattleTexts::OnCreated() {
  battle_ = GetObject().GetAbove<battle::BattleController>();
}

Object& BattleTexts::SampleOf(int effect) const {
  if (IsTalk(effect)) return talkSample->GetObject();
  return effect == BattleEffectObject::EFF_TEXT_JUMP ? jumpSample->GetObject()
                                                     : nameSample->GetObject();
}

Object& BattleTexts::Take(const BattleEffectObject& effect) {
  const auto rests =
      std::ranges::find(resting_, effect.EffectId, &std::pair<int, Ref<Object>>::first);
  Object* object = nullptr;
  if (rests == resting_.end()) {
    object = &SampleOf(effect.EffectId).Clone(GetObject());
  } else {
    object = &*rests->second;
    resting_.erase(rests);
  }
  if (IsTalk(effect.EffectId)) {
    object->Get<HeroTalkPopup>()->ShowTalk(effect.Hero, effect.Text);
  } else {
    object->Get<ui::Label>()->SetText(OnScreen(effect.Text));
  }
  object->SetActive(true);
  return *object;
}

void BattleTexts::Move(const Shown& shown) const {
  const BattleEffectObject& effect = *shown.effect;
  const auto* picture = GetObject().Parent()->GetBelow<BattlePicture>();
  if (picture == nullptr) return;
  const float part = std::min(effect.time / effect.duration, 1.0f);
  Vec2 at = picture->FromField(effect.Place());
  float scale = 1;
  if (IsTalk(effect.EffectId)) {
    at += {effect.EffectId == BattleEffectObject::EFF_HERO_TALK ? 150.0f : -150.0f, 210};
    const Vec2 room = GetObject().Place().Size() * 0.5f - Vec2{190, 150};
    at = {std::clamp(at.x, -room.x, room.x), std::clamp(at.y, -room.y, room.y)};
    shown.object->SetSiblingIndex(-1);  // over all that jumps up meanwhile
  } else {
    // Jumps up, then hangs in the air.
    const float jump = std::min(effect.time / 0.25f, 1.0f);
    at.y += 40 + 50 * jump * (2 - jump) + 25 * part + 27 * static_cast<float>(shown.row);
    constexpr float kHeaders = 135;  // of both sides, at the top
    at.y = std::min(at.y, GetObject().Place().Height() / 2 - kHeaders);
    scale = jump < 1 ? 0.6f + 0.6f * jump : std::max(1.0f, 1.2f - (effect.time - 0.25f) * 2);
  }
  Transform& place = shown.object->Place();
  place.SetAnchoredPosition(at);
  place.SetScale(scale);
  shown.object->GetOrAdd<ui::CanvasGroup>().alpha = std::min(1.0f, (1 - part) * 4);
}

int BattleTexts::RowFor(const BattleEffectObject& effect) const {
  int row = 0;
  for (const Shown& other : shown_) {
    const Vec2 apart = other.effect->Place() - effect.Place();
    if (!IsTalk(other.kind) && std::abs(apart.x) < 1.2f && std::abs(apart.y) < 0.5f) {
      row = std::max(row, other.row + 1);
    }
  }
  return row % 6;
}

void BattleTexts::OnLateFrame() {
  std::erase_if(shown_, [&](Shown& shown) {
    const bool lasts = shown.effect->active && shown.effect->EffectId == shown.kind &&
                       shown.effect->time >= shown.seen;
    if (!lasts) {
      shown.object->SetActive(false);
      resting_.emplace_back(shown.kind, shown.object);
    }
    shown.seen = shown.effect->time;
    return !lasts;
  });
  for (const BattleEffectObject& effect : battle_->Effects().All()) {
    if (!effect.active || !IsText(effect.EffectId)) continue;
    if (std::ranges::find(shown_, &effect, &Shown::effect) != shown_.end()) continue;
    if (!battle_->IsVisible(effect.Place())) continue;  // nobody reads in the fog
    // One speaks at a time.
    if (IsTalk(effect.EffectId) && std::ranges::any_of(shown_, IsTalk, &Shown::kind)) continue;
    shown_.push_back({&effect, &Take(effect), effect.EffectId, RowFor(effect), effect.time});
  }
  for (const Shown& shown : shown_) Move(shown);
}
