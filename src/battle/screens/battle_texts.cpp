#include "battle/screens/battle_texts.h"

#include <algorithm>
#include <iterator>

#include "battle/strategies/strategies.h"
#include "battle/texts/labels.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/view/theme.h"

using battle::SoldierGroupHero;
using battle::TroopWords;

UI_BIND(BattleWords, sign, words)
UI_BIND(BattleTexts, jumpSample)

namespace {

bool Lasts(const TroopWords& words) {
  return words.active &&
         (!words.of_ambush || std::ranges::any_of(words.troop->Units, &battle::SoldierUnit::Hides));
}

bool Meet(const Rect& a, const Rect& b) {
  return a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
}

// Somebody else's men are seen there for a while.
bool IsRaidedFromBehind(const battle::BattleController& battle, const battle::SoldierGroup& troop) {
  return std::ranges::any_of(battle.Effects().Scenes(), [&](const battle::StrategyScene& scene) {
    if (!scene.active || !scene.works || scene.troop != &troop) return false;
    const battle::SceneGuests& guests = battle::SceneOf(scene.strategy).guests;
    return guests.count > 0 && guests.where == battle::Where::Behind;
  });
}

constexpr std::string_view kLoss = "<size=3>";  // how the field marks fallen soldiers

bool IsLoss(const TroopWords& words) {
  return words.text.find(kLoss) != std::string::npos;
}

constexpr std::string_view kBad = "worse", kGood = "better";

// Sizes in the field's texts are meant for the field's measure, and the colours of changes for the
// log.
std::string OnScreen(std::string text) {
  for (const auto& [field, screen] : {std::pair(kLoss, std::string_view("<size=36>")),
                                      {battle::kLess, kBad},
                                      {battle::kMore, kGood}}) {
    const size_t at = text.find(field);
    if (at != std::string::npos) text.replace(at, field.size(), screen);
  }
  return text;
}

}  // namespace

void BattleWords::Show(const std::string& text) {
  constexpr float kBeside = 14, kSign = 22;
  const bool loss = text.find(kLoss) != std::string::npos;
  const bool less = text.find(battle::kLess) != std::string::npos;
  const bool changes = less || text.find(battle::kMore) != std::string::npos;
  words->SetText(loss || changes ? OnScreen(text) : fmt::format("<size=28>{}</size>", text));
  GetObject().Get<ui::Image>()->SetEnabled(!loss);
  sign->SetShown(changes);
  sign->SetColor(view::ThemeColor(less ? kBad : kGood));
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

Object& BattleTexts::Take(const TroopWords& effect) {
  Object* object = nullptr;
  if (resting_.empty()) {
    object = &jumpSample->GetObject().Clone(GetObject());
  } else {
    object = &*resting_.back();
    resting_.pop_back();
  }
  object->SetActive(true);
  object->Get<BattleWords>()->Show(effect.text);
  return *object;
}

float BattleTexts::Shown::Left() const {
  constexpr float kShort = 1.25f;
  return std::min(effect->duration - effect->time, kShort - time);
}

// The land may move under it, but not out of the picture with it.
Rect BattleTexts::PlaceOf(const Shown& shown) const {
  const Vec2 middle = picture_->FromField(shown.at) + shown.beside;
  return {KeepInside(middle.x, shown.size.x) - shown.size.x / 2, middle.y - shown.size.y / 2,
          shown.size.x, shown.size.y};
}

float BattleTexts::KeepInside(float middle, float wide) const {
  constexpr float kEdge = 8;
  const float farthest = (GetObject().Place().Width() - wide) / 2 - kEdge;
  return std::clamp(middle, -farthest, farthest);
}

// Jumps up, stands, and is gone at once: what fades or shrinks over men can't be read. It makes
// room for a city that comes.
void BattleTexts::Move(const Shown& shown) const {
  constexpr float kJump = 0.14f, kDepth = 20, kSmall = 0.85f;
  const float jump = std::min(shown.time / kJump, 1.0f);
  const Rect rect = PlaceOf(shown);
  const Vec2 at{rect.x + rect.w / 2, rect.y + rect.h / 2 - kDepth * (1 - jump) * (1 - jump)};
  Transform& place = shown.object->Place();
  place.SetAnchoredPosition(at);
  place.SetScale(kSmall + (1 - kSmall) * jump);
  const std::optional<Rect>& city = picture_->City();
  shown.object->SetActive(shown.Left() > 0 && !(city && Meet(rect, OnPicture(*city))));
}

Rect BattleTexts::OnPicture(const Rect& field) const {
  const Vec2 low = picture_->FromField({field.x, field.y});
  const Vec2 high = picture_->FromField({field.x + field.w, field.y + field.h});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool BattleTexts::IsFree(const Rect& rect) const {
  for (const Shown& other : shown_) {
    if (other.Left() > 0 && Meet(rect, PlaceOf(other))) return false;
  }
  return std::ranges::none_of(battle_->Avatars().Avatars(), [&](const auto& avatar) {
    const std::optional<Rect> cloth = ClothOf(avatar.get());
    return cloth && Meet(rect, OnPicture(*cloth));
  });
}

// The player's own end in two tails.
std::optional<Rect> BattleTexts::ClothOf(const SoldierGroupHero* hero) const {
  constexpr float kTails = 0.5f;
  std::optional<Rect> cloth = picture_->Standards().ClothOf(hero);
  if (!cloth || hero->colorIdx != 1) return cloth;
  const float longer = cloth->w * kTails;
  if (hero->forward > 0) cloth->x -= longer;
  cloth->w += longer;
  return cloth;
}

// Right above the men's heads down to their feet.
Rect BattleTexts::MenOf(const TroopWords& effect) const {
  constexpr float kMan = 0.62f, kRider = 0.95f, kElephant = 1.75f, kReeds = 0.9f;
  const auto extent = battle::ExtentOf(*effect.troop).value_or(battle::Extent{effect.at, {}});
  const int kind = effect.troop->SoldierType;
  const float tall = effect.of_ambush             ? kReeds
                     : kind == battle::kElephants ? kElephant
                     : kind == battle::kRiders    ? kRider
                                                  : kMan;
  const float first = extent.middle.y - extent.reach.y, last = extent.middle.y + extent.reach.y;
  const float low = first - battle_->GetView().Sinks(first);
  const float high = last - battle_->GetView().Sinks(last) + tall;
  return {extent.middle.x, low, 0, high - low};
}

// Losses go with the standard.
Vec2 BattleTexts::SpotOf(const TroopWords& effect) const {
  const SoldierGroupHero* hero = effect.troop->Hero;
  return hero != nullptr && IsLoss(effect) ? hero->Foot() : MenOf(effect).Center();
}

// Losses beside its cloth, over its own men: anywhere else they would seem the next troop's. Then
// below the bar on its standard, on the grass behind the men, then behind its cloth, and in rows
// from there, which come near the next troop. Behind its cloth at once when there are others.
std::vector<Vec2> BattleTexts::PlacesAtStandard(const TroopWords& effect, Vec2 size) const {
  constexpr float kGap = 4, kBelow = 92;  // there the line of events stands
  constexpr int kMost = 3;
  const std::optional<Rect> cloth = ClothOf(effect.troop->Hero);
  if (!cloth) return {};
  const Rect bar = OnPicture(*cloth);
  const float left = effect.troop->Hero->forward > 0 ? bar.x + bar.w - size.x : bar.x;
  std::vector<Vec2> places;
  places.reserve(kMost + 2);
  const float away = (bar.w + size.x) / 2 + 1;
  const auto beside = [&](float side) {
    return Vec2{KeepInside(bar.Center().x + side * away, size.x), bar.Center().y};
  };
  const Vec2 behind = beside(-effect.troop->Hero->forward);
  const bool raided = IsRaidedFromBehind(*battle_, *effect.troop);
  if (IsLoss(effect)) {
    places.push_back(beside(OnPicture(MenOf(effect)).x < bar.Center().x ? -1.0f : 1.0f));
  }
  if (raided) places.push_back(behind);
  for (int row = 0; row < kMost; ++row) {
    const float y = bar.y - kGap - size.y / 2 - static_cast<float>(row) * (size.y + kGap);
    if (y - size.y / 2 < kBelow - GetObject().Place().Height() / 2) break;
    places.push_back({KeepInside(left + size.x / 2, size.x), y});
    if (row == 0 && !raided) places.push_back(behind);
  }
  return places;
}

// Over the heads of the troop that it is about, in one column: numbers that are staggered can't be
// read.
std::vector<Vec2> BattleTexts::PlacesOverMen(const TroopWords& effect, Vec2 size) const {
  // What both armies with what heroes say, and the line of events, take.
  constexpr float kAbove = 200, kBelow = 125;
  constexpr Vec2 kRibbons{470, 245};  // in both upper corners
  constexpr float kStep = 6, kGap = 3, kAhead = 44;
  constexpr int kMost = 16;
  const Vec2 room = GetObject().Place().Size() * 0.5f;
  const Rect men = OnPicture(MenOf(effect));
  const Vec2 half = size / 2;
  const float middle = KeepInside(men.x, size.x);
  const SoldierGroupHero* hero = effect.troop->Hero;
  const float ahead = hero != nullptr ? hero->forward * kAhead : 0;
  const bool aside = std::abs(middle) + half.x > room.x - kRibbons.x;
  const float highest = room.y - half.y - (aside ? kRibbons.y : kAbove);
  const float lowest = kBelow - room.y + half.y;
  std::vector<Vec2> places;
  places.reserve(size_t{2} * kMost);
  for (const float x : {middle, middle + ahead}) {
    for (int i = 0; i < kMost; ++i) {
      places.push_back(
          {x, std::clamp(men.y + men.h + kGap + static_cast<float>(i) * kStep, lowest, highest)});
    }
  }
  return places;
}

bool BattleTexts::HidesMen(const Rect& rect) const {
  constexpr Vec2 kMan{0.3f, 0.6f}, kRider{0.9f, 0.9f}, kElephant{1.6f, 1.7f};
  return std::ranges::any_of(battle_->Soldiers(), [&](const battle::SoldierUnit& man) {
    const Vec2 size = man.SoldierType == battle::kElephants ? kElephant
                      : man.SoldierType == battle::kRiders  ? kRider
                                                            : kMan;
    const Vec2 at = man.at - Vec2{size.x / 2, battle_->GetView().Sinks(man.at.y)};
    return man.shown && !man.lost && Meet(rect, OnPicture({at.x, at.y, size.x, size.y}));
  });
}

// Losses stand at their standard. Changes are seen only where they hide nobody, as the line of
// events tells them, too.
std::optional<Vec2> BattleTexts::FindRoom(const TroopWords& effect, Vec2 size) const {
  std::vector<Vec2> places = PlacesAtStandard(effect, size);
  std::ranges::copy(PlacesOverMen(effect, size), std::back_inserter(places));
  const auto found = std::ranges::find_if(places, [&](Vec2 at) {
    const Rect rect{at.x - size.x / 2, at.y - size.y / 2, size.x, size.y};
    return IsFree(rect) && (IsLoss(effect) || !HidesMen(rect));
  });
  if (found == places.end()) return std::nullopt;
  return *found - picture_->FromField(SpotOf(effect));
}

// What finds no room waits for it.
void BattleTexts::ShowNew() {
  constexpr int kMost = 3;
  constexpr float kTooLate = 0.6f;
  const auto seen = [&] {
    return std::ranges::count_if(shown_, [](const Shown& shown) { return shown.Left() > 0; });
  };
  for (const TroopWords& effect : battle_->Effects().Words()) {
    if (!Lasts(effect)) continue;
    if (std::ranges::find(shown_, &effect, &Shown::effect) != shown_.end()) continue;
    if (!battle_->IsVisible(effect.at)) continue;  // nobody reads in the fog
    if (!IsLoss(effect) && (effect.time > kTooLate || seen() >= kMost)) continue;
    Object& object = Take(effect);
    const Vec2 size = object.Place().Size();
    const std::optional<Vec2> beside = FindRoom(effect, size);
    if (!beside) {
      Rest(object);
      continue;
    }
    shown_.push_back({&effect, &object, SpotOf(effect), *beside, size, effect.time});
  }
}

void BattleTexts::Rest(Object& object) {
  object.SetActive(false);
  resting_.emplace_back(&object);
}

void BattleTexts::OnLateFrame() {
  std::erase_if(shown_, [&](Shown& shown) {
    const bool lasts = Lasts(*shown.effect) && shown.effect->time >= shown.seen;
    if (!lasts) Rest(*shown.object);
    shown.seen = shown.effect->time;
    shown.time += clocks::FrameSeconds();
    if (lasts && IsLoss(*shown.effect)) {
      constexpr float kStep = 0.3f;  // not with a standard that somebody far behind takes up
      const Vec2 spot = SpotOf(*shown.effect);
      if ((spot - shown.at).Length() < kStep) shown.at = spot;
    }
    return !lasts;
  });
  ShowNew();
  for (const Shown& shown : shown_) Move(shown);
}
