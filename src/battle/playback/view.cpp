/*
 * Keeps the bounds of a camera over the field and tells how thick the fog is at any place. While
 * it follows, the camera fits its width and middle to two ends: the hindmost man of one troop and
 * the foremost of another. A finger or the wheel stops that through TakeOver, and HandleInput lets
 * it go on after a rest. The fog is worked out anew at each question from the circles that allied
 * troops keep open. Update first judges the enemies by these circles, then moves or shrinks them
 * for the next call.
 */
#include "battle/playback/view.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr float kResume = 2;  // seconds without a finger until it follows again
constexpr float kFogDelay = 0.5f, kFogFade = 4;

// The share of a way to go in this step; held to 1, so that a long frame can't overshoot its goal.
float Part(float seconds) {
  return std::clamp(seconds, 0.0f, 1.0f);
}

// The middle of a troop, but of those who follow far behind: the second elephants see no less.
Vec2 LookoutOf(const SoldierGroup& group) {
  Vec2 sum;
  float count = 0;
  for (const SoldierUnit* man : group.Units) {
    if (man->aside) continue;
    sum += man->at;
    ++count;
  }
  // With everyone aside, or nobody left, there is no mean to take.
  return count > 0 ? sum / count : group.Middle();
}

}  // namespace

FocusCamera::FocusCamera(int screen_width, int screen_height) {
  Resize(screen_width, screen_height);
}

void FocusCamera::Resize(int screen_width, int screen_height) {
  if (width_ == static_cast<float>(screen_width) && height_ == static_cast<float>(screen_height)) {
    return;
  }
  width_ = static_cast<float>(screen_width);
  height_ = static_cast<float>(screen_height);
  // Narrow screens keep their width of the field.
  const bool narrow = width_ * 720 < height_ * 1280;
  // Half the height in field units. A screen of 960 by 720 gets 4.8, which makes the view 12.8
  // wide, just as 1280 by 720 does with 3.6.
  size_ = narrow ? height_ * 1280 / width_ * 0.5f / 100 : 3.6f;
  orthographicSizeMin = size_;
  orthographicSizeMax = std::max(mapW * height_ * 0.5f / width_, size_);
  SetViewWidth(2 * size_ * width_ / height_);
  originalViewW = viewW;
}

// The field's middle is 0, so the camera's middle may go half the spare width to each side: a view
// of 12.8 leaves -3.2 to 3.2, one of 19.2 only 0. The camera's place isn't touched here; callers
// bring it within the new bounds afterwards.
void FocusCamera::SetViewWidth(float width) {
  viewW = width;
  minX = viewW / 2 - mapW / 2;
  maxX = mapW / 2 - viewW / 2;
}

void FocusCamera::Focus(float seconds, bool lerp) {
  if (!IsFollowing || Back == nullptr) return;
  // An empty troop leaves the end where it was last, so the view doesn't jump when the last man
  // falls.
  if (!Back->Units.empty()) {
    xMin = mapW / 2;
    for (const SoldierUnit* unit : Back->Units) xMin = std::min(xMin, unit->at.x);
  }
  while (!Front.empty() && Front.front()->Units.empty()) Front.erase(Front.begin());
  if (!Front.empty()) {
    xMax = -mapW / 2;
    for (const SoldierUnit* unit : Front.front()->Units) xMax = std::max(xMax, unit->at.x);
  }
  const float span = std::abs(xMax - xMin);
  const float wanted = std::min(span + 3, std::max(mapW, originalViewW));
  // Widens slowly and narrows faster. With a usual width of 12.8 and a span of 14 it grows toward
  // 17 while below 16, and else shrinks back, so it stays about 16.
  SetViewWidth(viewW < span + 2 ? viewW + (wanted - viewW) * Part(seconds / 5)
                                : viewW + (originalViewW - viewW) * Part(seconds * 0.5f));
  size_ = viewW * height_ * 0.5f / width_;
  const float target = std::min(std::max((xMin + xMax) / 2, minX), maxX);
  x_ = lerp ? x_ + (target - x_) * Part(2 * seconds) : target;
}

void FocusCamera::TakeOver(float seen) {
  // Only the first touch takes the place from the screen; while led, the camera's own place holds
  // what was dragged so far.
  if (!led_) x_ = std::clamp(seen, minX, maxX);
  IsFollowing = false;
  led_ = true;
  resumeTime = 0;
}

void FocusCamera::HandleInput(const ui::Input& input, float seen, float seconds) {
  using Phase = ui::Input::Touch::Phase;
  for (const ui::Input::Happening& happening : input.Happenings()) {
    if (happening.kind != ui::Input::Happening::Kind::Wheel) continue;
    TakeOver(seen);
    ZoomCamera(happening.steps.y * 0.1f);
  }
  const auto& touches = input.Touches();
  if (touches.size() == 2) {
    const float apart = (touches[0].position - touches[1].position).Length();
    if (wasZoomingLastFrame) {
      ZoomCamera(apart - (lastZoomPositions[0] - lastZoomPositions[1]).Length());
    }
    lastZoomPositions[0] = touches[0].position;
    lastZoomPositions[1] = touches[1].position;
    wasZoomingLastFrame = true;
  } else if (touches.size() == 1) {
    const ui::Input::Touch& touch = touches[0];
    if (touch.phase == Phase::Began) {
      lastDragPosition = touch.position;
      lastDragTouchId = touch.id;
      TakeOver(seen);
    } else if (touch.phase == Phase::Moved && touch.id == lastDragTouchId) {
      // The kept position belongs to the finger that began; another one's would make the view
      // jump.
      DragCamera(touch.position);
    }
  } else if (touches.empty() && !IsFollowing) {
    resumeTime += seconds;
    if (resumeTime <= kResume) return;
    IsFollowing = true;
    led_ = false;
  }
}

void FocusCamera::DragCamera(Vec2 position) {
  // From pixels to field units: 100 of 1280 pixels in a view of 12.8 are 1. The camera goes
  // against the finger, so the land stays under it.
  const float moved = viewW * (lastDragPosition.x - position.x) / width_;
  x_ = std::min(std::max(x_ + moved, minX), maxX);
  lastDragPosition = position;
}

void FocusCamera::ZoomCamera(float offset) {
  size_ = std::clamp(size_ + offset * 0.5f, orthographicSizeMin, orthographicSizeMax);
  SetViewWidth(2 * size_ * width_ / height_);
  x_ = std::min(std::max(x_, minX), maxX);
}

void FogManager::AddEnemy(SoldierGroup& group) {
  // The pointer is kept and used at each Update, so the group has to outlive its stay here.
  EnemyGroups.push_back(&group);
  UpdateVisibility(group);
}

void FogManager::AddAlly(SoldierGroup& group) {
  reveals_.push_back({&group, LookoutOf(group)});
}

float FogManager::Density(Vec2 position) const {
  constexpr float kEdge = 0.25f;  // the part of the sight in which it thickens
  if (disableFog) return 0;
  float density = 1;
  for (const Reveal& reveal : reveals_) {
    // Distance in radii of the sight: at full scale it is clear up to 7.125, half thick at 8.3125
    // and closed from 9.5. The thinnest fog of all circles counts.
    const float far = (reveal.at - position).Length() / (kSight * reveal.scale);
    density = std::min(density, std::clamp((far - 1 + kEdge) / kEdge, 0.0f, 1.0f));
  }
  return density;
}

float FogManager::Shown(Vec2 position) const {
  constexpr float kLost = 0.8f, kEdge = 0.12f;
  return std::clamp((kLost - Density(position)) / kEdge, 0.0f, 1.0f);
}

void FogManager::UpdateVisibility(SoldierGroup& group) const {
  constexpr float kThick = 0.6f;  // in which one sees nobody
  for (SoldierUnit* unit : group.Units) unit->in_fog = Density(unit->at) > kThick;
}

// Half transparent men would look like ghosts: they are there or not.
void FogManager::StepOut(SoldierUnit& unit, Vec2 comes_from) const {
  // Two bounds, so that a man at the edge doesn't flicker: he appears below 0.9 but vanishes only
  // from 0.97 on, and that by his own place, even if he came by his troop's middle.
  constexpr float kComes = 0.9f, kGoes = 0.97f;
  unit.seen = unit.seen ? Density(unit.at) < kGoes : Density(comes_from) < kComes;
}

void FogManager::Update(float seconds) {
  for (SoldierGroup* group : EnemyGroups) {
    UpdateVisibility(*group);
    // Of those who wait, no first rank stands alone before the mist.
    const Vec2 middle = group->Middle();
    for (SoldierUnit* unit : group->Units) {
      StepOut(*unit, unit->aside || unit->IsWaiting() ? middle : unit->at);
    }
  }
  for (Reveal& reveal : reveals_) {
    // The pointer is dropped for good; the circle then closes where it last was.
    if (reveal.group != nullptr && reveal.group->IsGone()) reveal.group = nullptr;
    if (reveal.group != nullptr) {
      // Who draws back a little still sees what he saw: enemies don't vanish before one's eyes.
      constexpr float kDrawsBack = 3;
      const Vec2 now = LookoutOf(*reveal.group);
      const float forward = reveal.group->Team == kAttacker ? 1 : -1;
      const float ahead = now.x * forward;
      // Reckoned along the troop's own direction, so one clamp serves both sides. An attacker who
      // got to 5 and draws back to 3 still sees from 5; back at 1, he sees from 4.
      reveal.at = {std::clamp(reveal.at.x * forward, ahead, ahead + kDrawsBack) * forward, now.y};
      continue;
    }
    reveal.fading += seconds;
    // Whole for half a second, then smaller over four: half the size after 2.5 seconds, nothing
    // after 4.5.
    reveal.scale = 1 - Part((reveal.fading - kFogDelay) / kFogFade);
  }
  // Has to come before the next Density, which divides by the scale.
  std::erase_if(reveals_, [](const Reveal& reveal) { return reveal.scale <= 0; });
}

}  // namespace battle
