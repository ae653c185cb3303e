#include "battle/screens/battle_texts.h"

#include <algorithm>

#include "battle/screens/battle_picture.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"

using battle::BattleEffectObject;

UI_BIND(BattleWords, sign, words)
UI_BIND(BattleTexts, jumpSample)

namespace {

// What a hero calls out hangs on a ribbon; without a hero it is a word over the men.
bool IsText(const BattleEffectObject& effect) {
  return effect.EffectId == BattleEffectObject::EFF_TEXT_JUMP ||
         (effect.EffectId == BattleEffectObject::EFF_TACTICS_NAME && effect.over == nullptr);
}

bool Meet(const Rect& a, const Rect& b) {
  return a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
}

constexpr std::string_view kLoss = "<size=3>";  // how the field marks fallen soldiers

constexpr std::string_view kLess = "#585858FF", kMore = "#FFFFFF";  // changes of a strength
constexpr std::string_view kBad = "#FF9A78", kGood = "#A6E5BE";

// Sizes in the field's texts are meant for the field's measure, and their colours for paper.
std::string OnScreen(std::string text) {
  for (const auto& [field, screen] :
       {std::pair<std::string_view, std::string_view>(kLoss, "<size=36>"),
        {"<color=red>", "<color=#FF9A78>"},
        {"<color=green>", "<color=#A6E5BE>"},
        {kLess, kBad},
        {kMore, kGood}}) {
    const size_t at = text.find(field);
    if (at != std::string::npos) text.replace(at, field.size(), screen);
  }
  return text;
}

}  // namespace

void BattleWords::Show(const std::string& text) {
  constexpr float kBeside = 14, kSign = 22;
  const bool loss = text.find(kLoss) != std::string::npos;
  const bool less = text.find(kLess) != std::string::npos;
  const bool changes = less || text.find(kMore) != std::string::npos;
  words->SetText(OnScreen(text));
  GetObject().Get<ui::Image>()->SetEnabled(!loss);
  sign->GetObject().SetActive(changes);
  sign->SetColor(*Color::Parse(less ? kBad : kGood));
  sign->GetObject().Place().SetScale({1, less ? 1.0f : -1.0f});
  const Vec2 size = words->Preferred({});
  const float before = changes ? kBeside + kSign : kBeside;
  words->GetObject().Place().SetOffsets({before, 0}, {-kBeside, 0});
  GetObject().Place().SetSize({size.x + before + kBeside, size.y + (loss ? 0.0f : 2.0f)});
}

void BattleTexts::OnCreated() {
  battle_ = GetObject().GetAbove<battle::BattleController>();
  picture_ = GetObject().Parent()->GetBelow<BattlePicture>();
}

Object& BattleTexts::Take(const BattleEffectObject& effect) {
  Object* object = nullptr;
  if (resting_.empty()) {
    object = &jumpSample->GetObject().Clone(GetObject());
  } else {
    object = &*resting_.back();
    resting_.pop_back();
  }
  object->SetActive(true);
  object->Get<BattleWords>()->Show(effect.Text);
  return *object;
}

float BattleTexts::Shown::Left() const {
  constexpr float kShort = 1.25f;
  return std::min(effect->duration - effect->time, kShort - time);
}

Rect BattleTexts::PlaceOf(const Shown& shown) const {
  const Vec2 middle = picture_->FromField(shown.effect->Place()) + shown.beside;
  return {middle.x - shown.size.x / 2, middle.y - shown.size.y / 2, shown.size.x, shown.size.y};
}

// Jumps up, stands, and is gone at once: what fades over men can't be told from them.
void BattleTexts::Move(const Shown& shown) const {
  constexpr float kJump = 0.14f, kLeave = 0.08f, kDepth = 20;
  const float jump = std::min(shown.time / kJump, 1.0f);
  const float leave = std::clamp(shown.Left() / kLeave, 0.0f, 1.0f);
  const Rect rect = PlaceOf(shown);
  const Vec2 at{rect.x + rect.w / 2, rect.y + rect.h / 2 - kDepth * (1 - jump) * (1 - jump)};
  const float scale = (0.7f + 0.3f * jump) * (0.4f + 0.6f * leave);
  Transform& place = shown.object->Place();
  place.SetAnchoredPosition(at);
  place.SetScale(scale);
  shown.object->SetActive(leave > 0);
}

bool BattleTexts::IsFree(const Rect& rect) const {
  for (const Shown& other : shown_) {
    if (other.Left() > 0 && Meet(rect, PlaceOf(other))) return false;
  }
  constexpr Vec2 kCloth{0.75f, 0.8f};  // behind its pole
  constexpr float kLow = 0.6f;
  return std::ranges::none_of(battle_->Avatars().Avatars(), [&](const auto& avatar) {
    const Vec2 pole = picture_->FromField(avatar->Foot() + Vec2{0, kLow});
    const Vec2 end =
        picture_->FromField(avatar->Foot() + Vec2{-avatar->forward * kCloth.x, kLow + kCloth.y});
    return avatar->shown && !avatar->in_fog &&
           Meet(rect, {std::min(pole.x, end.x), pole.y, std::abs(end.x - pole.x), end.y - pole.y});
  });
}

// Over the troop's men, clear of standards, each below the one before.
std::optional<Vec2> BattleTexts::FindRoom(const BattleEffectObject& effect, Vec2 size) const {
  constexpr float kAbove = 175, kBelow = 125;  // what ribbons and the line of events take
  constexpr float kStep = 6, kMost = 25, kChest = 48, kBeside = 16;
  const Vec2 place = picture_->FromField(effect.Place());
  const Vec2 room = GetObject().Place().Size() * 0.5f;
  const float side = effect.Place().x < battle_->GetView().Middle().x ? 1.0f : -1.0f;
  const Vec2 beside{side * (kBeside + size.x / 2), kChest};
  const auto fit = [&](Vec2 at) {
    return Vec2{std::clamp(at.x, size.x / 2 - room.x, room.x - size.x / 2),
                std::clamp(at.y, kBelow - room.y, room.y - kAbove)};
  };
  const bool loss = effect.Text.find(kLoss) != std::string::npos;
  for (const float way : {-1, 1}) {
    for (float step = 0; step < kMost; ++step) {
      for (const float other : {1, -1}) {
        if (other < 0 && !loss) continue;  // behind the standard stands nobody
        const Vec2 at = fit(place + Vec2{beside.x * other, beside.y + way * step * kStep});
        if (IsFree({at.x - size.x / 2, at.y - size.y / 2, size.x, size.y})) return at - place;
      }
    }
  }
  if (!loss) return std::nullopt;
  return fit(place + beside) - place;
}

// What finds no room waits for it: only the fallen are always told.
void BattleTexts::ShowNew() {
  constexpr int kMost = 5;
  constexpr float kTooLate = 0.6f;
  const auto seen = [&] {
    return std::ranges::count_if(shown_, [](const Shown& shown) { return shown.Left() > 0; });
  };
  for (const BattleEffectObject& effect : battle_->Effects().All()) {
    if (!effect.active || !IsText(effect)) continue;
    if (std::ranges::find(shown_, &effect, &Shown::effect) != shown_.end()) continue;
    if (!battle_->IsVisible(effect.Place())) continue;  // nobody reads in the fog
    const bool loss = effect.Text.find(kLoss) != std::string::npos;
    if (!loss && (effect.time > kTooLate || seen() >= kMost)) continue;
    Object& object = Take(effect);
    const Vec2 size = object.Place().Size();
    const std::optional<Vec2> beside = FindRoom(effect, size);
    if (!beside) {
      Rest(object);
      continue;
    }
    shown_.push_back({&effect, &object, *beside, size, effect.time});
  }
}

void BattleTexts::Rest(Object& object) {
  object.SetActive(false);
  resting_.emplace_back(&object);
}

void BattleTexts::OnLateFrame() {
  std::erase_if(shown_, [&](Shown& shown) {
    const bool lasts =
        shown.effect->active && IsText(*shown.effect) && shown.effect->time >= shown.seen;
    if (!lasts) Rest(*shown.object);
    shown.seen = shown.effect->time;
    shown.time += clocks::FrameSeconds();
    return !lasts;
  });
  ShowNew();
  for (const Shown& shown : shown_) Move(shown);
}
