/*
 * Lines up copies of sample soldiers in ranks on a screen. Copy makes one pool for each sample;
 * LineUp takes figures from the pool at type - 1 and Dismiss puts them back there, so Copy has to
 * come first and both calls need the same type. StandingPlaces works out the places from numbers
 * alone, and LineUp turns them into positions and dresses each figure by its number.
 */
#include "battle/formation/soldier_figures.h"

#include <algorithm>

#include "platform/anim/skeletal_animation.h"
#include "platform/core/random.h"
#include "platform/files/files.h"
#include "platform/ui/scene_graphics.h"

namespace battle {
namespace {

constexpr float kUnit = 100;  // of the field, on screens

// Who stands where keeps his looks: an officer in the midst of the first rank, and some veterans.
void Dress(Object& soldier, int number) {
  constexpr int kOfficer = 1;
  // Follows from the number alone: of 2 to 8, the numbers 3, 4, 7 and 8 are veterans, as 3 gives
  // 15 % 7 = 1.
  const bool veteran = number != kOfficer && (number * 5 + number / 4) % 7 < 3;
  // Both looks are set either way, since a figure from the pool may still wear those of its last
  // place.
  if (Object* look = soldier.FindBelow("officer")) look->SetActive(number == kOfficer);
  if (Object* look = soldier.FindBelow("veteran")) look->SetActive(veteran);
  const bool rests = number != kOfficer && number * 3 % 8 < 3;
  // Drawn once for each soldier: his parts move together, but not in step with his neighbours.
  const float step = chance::Real(0, 1);
  for (auto* part : soldier.GetAllBelow<anim::SkeletalAnimation>()) {
    part->Play(rests ? "Rest" : "Idle", anim::SkeletalAnimation::kForever, step);
  }
}

// Each looks through the gap before him. Who stands on foot has more air around him than in a
// fight, so that ranks can be seen.
Vec2 Apart(int32_t type) {
  return type == kElephants || type == kRiders ? Vec2{1, 1} : Vec2{1.22f, 1.3f};
}

}  // namespace

void SoldierFigures::Copy(const Refs<Object>& samples) {
  // A second call keeps the atlases and only builds the pools anew.
  if (!atlases_) {
    atlases_.emplace(std::vector<std::string>{"art/soldiers-foot-red", "art/soldiers-riders",
                                              "art/soldiers-elephants-red"},
                     files::Read);
  }
  pools_.clear();
  for (int i = 0; i < samples.Count(); ++i) {
    Object& sample = *samples[i];
    if (auto* shadow = sample.GetBelow<ui::SpriteRenderer>()) {
      shadow->SetSprite(fmt::format("soldier{}-shadow", i + 1));
    }
    // The order of the samples decides the type: the first becomes type 1, at index 0.
    pools_.emplace_back(sample);
  }
}

std::vector<Ref<Object>> SoldierFigures::LineUp(Object& troop, int32_t type, int figures) {
  const SoldierFormationConfig& formation = BattleConfigs::Instance().GetFormation(type);
  const Vec2 apart = Apart(type);
  std::vector<Ref<Object>> units;
  for (const StandingPlace& place : StandingPlaces(figures, formation)) {
    Object& unit = pools_[static_cast<size_t>(type) - 1].Get();
    unit.SetParent(troop);
    unit.SetSiblingIndex(-1);
    units.emplace_back(&unit);
    const int number = static_cast<int>(units.size());
    // Every other lane moves half a step to the left, so that its figures stand between those of
    // the next.
    const float gap = place.lane % 2 == 0 ? 0 : formation.Size.x * kUnit / 2;
    unit.Place().SetAnchoredPosition(
        {(place.at.x - gap) * apart.x + chance::Real(-2, 2), place.at.y * apart.y});
    Dress(unit, number);
  }
  return units;
}

void SoldierFigures::Dismiss(int32_t type, std::vector<Ref<Object>>& units) {
  for (const Ref<Object>& unit : units) pools_[static_cast<size_t>(type) - 1].Store(*unit);
  // The list must not go on naming figures that the pool may hand out again.
  units.clear();
}

std::vector<StandingPlace> StandingPlaces(int figures, const SoldierFormationConfig& formation) {
  const int rows = std::min(formation.Lanes, figures);
  // Rounded up: 10 figures in 4 lanes take 3 columns. Lanes must be above 0.
  const int columns = (figures + formation.Lanes - 1) / formation.Lanes;
  const Vec2 step = formation.Size * kUnit;
  const Vec2 first{-0.5f * step.x * static_cast<float>(columns - 1),
                   0.5f * step.y * static_cast<float>(rows - 1) - 0.75f * step.y};
  std::vector<StandingPlace> places;
  for (int i = 0; i < figures; ++i) {
    // Columns fill one after another, so only the last can be short: with 10 figures in 4 lanes it
    // has just lanes 0 and 1.
    const int column = i / formation.Lanes, lane = i % formation.Lanes;
    places.push_back(
        {first + Vec2{step.x * static_cast<float>(column), -step.y * static_cast<float>(lane)},
         lane});
  }
  // Turns the order by columns into one by lanes, from left to right in each; lane 0 has the
  // highest y.
  std::ranges::sort(places, {},
                    [](const StandingPlace& place) { return std::pair(place.lane, place.at.x); });
  return places;
}

}  // namespace battle
