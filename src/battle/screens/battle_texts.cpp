#include "battle/screens/battle_texts.h"

#include <algorithm>

#include "battle/screens/battle_picture.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/ui/canvas.h"

using battle::BattleEffectObject;

UI_BIND(HeroTalkPopup, Hero, Message, bubble)
UI_BIND(BattleTexts, jumpSample, talkSample)

namespace {

bool IsTalk(int effect) {
  return effect == BattleEffectObject::EFF_HERO_TALK ||
         effect == BattleEffectObject::EFF_HERO_TALK_FLIP;
}
bool IsText(int effect) {
  return effect == BattleEffectObject::EFF_TEXT_JUMP || IsTalk(effect);
}

bool Meets(const Rect& rect, Vec2 middle, Vec2 size) {
  return std::abs(middle.x - rect.x - rect.w / 2) < (size.x + rect.w) / 2 &&
         std::abs(middle.y - rect.y - rect.h / 2) < (size.y + rect.h) / 2;
}

// Sizes in the field's texts are meant for the field's measure, and the colours of losses for
// paper.
std::string OnScreen(std::string text) {
  for (const auto& [field, screen] :
       {std::pair<std::string_view, std::string_view>("<size=3>", "<size=32>"),
        {"<color=red>", "<color=#FFB08A>"},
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
  constexpr float kBeside = 66, kLeast = 170, kMost = 330;
  const float words = std::max(Hero->PreferredWidth(), Message->PreferredWidth());
  GetObject().Place().SetWidth(std::clamp(words + kBeside, kLeast, kMost));
}

void HeroTalkPopup::PointTo(bool right) {
  constexpr float kAside = 7;  // half of what the tail takes of the width
  const float side = right ? -1 : 1;
  bubble->Place().SetScale(Vec2{side, 1});
  for (const Ref<ui::Label>& label : {Hero, Message}) {
    Transform& place = label->GetObject().Place();
    place.SetAnchoredPosition({side * kAside, place.AnchoredPosition().y});
  }
}

void BattleTexts::OnCreated() {
  battle_ = GetObject().GetAbove<battle::BattleController>();
  picture_ = GetObject().Parent()->GetBelow<BattlePicture>();
}

Object& BattleTexts::SampleOf(int effect) const {
  return IsTalk(effect) ? talkSample->GetObject() : jumpSample->GetObject();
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

// Beside the portrait of who speaks, over his own men; on the other side at the screen's edge.
Vec2 BattleTexts::TalkPlace(const BattleEffectObject& effect, Vec2 size) const {
  constexpr float kHeaders = 188, kPortrait = 36;
  const Vec2 room = GetObject().Place().Size() * 0.5f;
  const Vec2 speaker =
      picture_->FromField(effect.Place() + battle::SoldierGroupHeroManager::kBoxOffset);
  const float away = kPortrait + size.x / 2;
  const bool own = effect.over != nullptr && effect.over->colorIdx == 1;
  float side = own == (battle_->PlayerTeam() == battle::kAttacker) ? -1.0f : 1.0f;
  if (std::abs(speaker.x + side * away) + size.x / 2 > room.x) side = -side;
  return {speaker.x + side * away,
          std::min(speaker.y + HeroTalkPopup::kTail, room.y - kHeaders - size.y / 2)};
}

void BattleTexts::Move(const Shown& shown) const {
  const BattleEffectObject& effect = *shown.effect;
  const float part = std::min(effect.time / effect.duration, 1.0f);
  Vec2 at;
  float scale = 1;
  if (IsTalk(effect.EffectId)) {
    at = TalkPlace(effect, shown.size);
    shown.object->Get<HeroTalkPopup>()->PointTo(at.x < picture_->FromField(effect.Place()).x);
    shown.object->SetSiblingIndex(-1);
  } else {
    // Jumps up, then hangs in the air.
    const float jump = std::min(effect.time / 0.25f, 1.0f);
    at = picture_->FromField(effect.Place()) + shown.beside;
    at.y += 24 * (jump * (2 - jump) - 1);
    scale = jump < 1 ? 0.6f + 0.6f * jump : std::max(1.0f, 1.2f - (effect.time - 0.25f) * 2);
  }
  Transform& place = shown.object->Place();
  place.SetAnchoredPosition(at);
  place.SetScale(scale);
  shown.object->GetOrAdd<ui::CanvasGroup>().alpha = std::min(1.0f, (1 - part) * 4);
}

bool BattleTexts::Covers(const Rect& rect, const Shown* newer) const {
  bool older = true;
  for (const Shown& other : shown_) {
    if (&other == newer) older = false;
    if (!older && !IsTalk(other.kind)) continue;
    const Vec2 middle = IsTalk(other.kind)
                            ? TalkPlace(*other.effect, other.size)
                            : picture_->FromField(other.effect->Place()) + other.beside;
    if (Meets(rect, middle, other.size)) return true;
  }
  constexpr Vec2 kPortrait{70, 84};
  return std::ranges::any_of(battle_->Avatars().Avatars(), [&](const auto& avatar) {
    return avatar->shown && !avatar->in_fog &&
           Meets(rect,
                 picture_->FromField(avatar->at + battle::SoldierGroupHeroManager::kBoxOffset),
                 kPortrait);
  });
}

// A troop may march below a text that hangs there already: it sinks below the troop's portrait, and
// newer texts below older ones; from the lower edge they go aside.
void BattleTexts::MakeWay(Shown& shown) const {
  constexpr float kSpeed = 400, kLog = 100;
  const Vec2 at = picture_->FromField(shown.effect->Place()) + shown.beside;
  const Vec2 size = shown.size;
  if (!Covers({at.x - size.x / 2, at.y - size.y / 2, size.x, size.y}, &shown)) return;
  const Vec2 room = GetObject().Place().Size() * 0.5f;
  const float step = kSpeed * clocks::FrameSeconds();
  if (at.y > kLog - room.y) {
    shown.beside.y -= step;
  } else if (std::abs(at.x) + size.x / 2 < room.x) {
    shown.beside.x += at.x < 0 ? -step : step;
  }
}

// Beside the portrait of the troop, on the side from which it came; higher or lower when something
// is there.
Vec2 BattleTexts::FindRoom(const BattleEffectObject& effect, Vec2 size) const {
  constexpr float kHeaders = 200, kLog = 100, kRow = 30, kPortraitHeight = 95, kBeside = 46;
  const Vec2 place = picture_->FromField(effect.Place());
  const Vec2 room = GetObject().Place().Size() * 0.5f;
  const float side = effect.Place().x < battle_->GetView().Middle().x ? -1.0f : 1.0f;
  const Vec2 first = place + Vec2{side * (kBeside + size.x / 2), kPortraitHeight};
  const auto fit = [&](Vec2 at) {
    return Vec2{std::clamp(at.x, size.x / 2 - room.x, room.x - size.x / 2),
                std::clamp(at.y, kLog - room.y, room.y - kHeaders)};
  };
  for (const float step : {0, 1, -1, 2, -2, 3, -3, 4, -4, 5, -5}) {
    for (const float further : {0, 50, 100}) {
      const Vec2 at = fit(first + Vec2{side * further, step * kRow});
      if (!Covers({at.x - size.x / 2, at.y - size.y / 2, size.x, size.y})) return at - place;
    }
  }
  return fit(first) - place;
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
    Object& object = Take(effect);
    const bool talks = IsTalk(effect.EffectId);
    const Vec2 size = talks ? object.Place().Size() : object.Get<ui::Label>()->Preferred({});
    shown_.push_back({&effect, &object, effect.EffectId, talks ? Vec2() : FindRoom(effect, size),
                      size, effect.time});
  }
  for (Shown& shown : shown_) {
    if (!IsTalk(shown.kind)) MakeWay(shown);
    Move(shown);
  }
}
