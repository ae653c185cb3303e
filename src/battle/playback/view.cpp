#include "battle/playback/view.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr float kResume = 2;  // seconds without a finger until it follows again
constexpr float kFogDelay = 0.5f, kFogFade = 4;

float Part(float seconds) {
  return std::clamp(seconds, 0.0f, 1.0f);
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
  size_ = narrow ? height_ * 1280 / width_ * 0.5f / 100 : 3.6f;
  orthographicSizeMin = size_;
  orthographicSizeMax = std::max(mapW * height_ * 0.5f / width_, size_);
  SetViewWidth(2 * size_ * width_ / height_);
  originalViewW = viewW;
}

void FocusCamera::SetViewWidth(float width) {
  viewW = width;
  minX = viewW / 2 - mapW / 2;
  maxX = mapW / 2 - viewW / 2;
}

void FocusCamera::Focus(float seconds, bool lerp) {
  if (!IsFollowing || Back == nullptr) return;
  if (!Back->Units.empty()) {
    xMin = mapW / 2;
    for (const SoldierUnit* unit : Back->Units) xMin = std::min(xMin, unit->Seen().x);
  }
  while (!Front.empty() && Front.front()->Units.empty()) Front.erase(Front.begin());
  if (!Front.empty()) {
    xMax = -mapW / 2;
    for (const SoldierUnit* unit : Front.front()->Units) xMax = std::max(xMax, unit->Seen().x);
  }
  const float span = std::abs(xMax - xMin);
  SetViewWidth(viewW < span + 2 ? viewW + (span + 3 - viewW) * Part(seconds / 5)
                                : viewW + (originalViewW - viewW) * Part(seconds * 0.5f));
  size_ = viewW * height_ * 0.5f / width_;
  const float target = std::min(std::max((xMin + xMax) / 2, minX), maxX);
  x_ = lerp ? x_ + (target - x_) * Part(2 * seconds) : target;
}

void FocusCamera::TakeOver() {
  IsFollowing = false;
  resumeTime = 0;
}

void FocusCamera::HandleInput(const ui::Input& input, float seconds) {
  using Phase = ui::Input::Touch::Phase;
  for (const ui::Input::Happening& happening : input.Happenings()) {
    if (happening.kind != ui::Input::Happening::Kind::Wheel) continue;
    TakeOver();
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
      TakeOver();
    } else if (touch.phase == Phase::Moved && touch.id == lastDragTouchId) {
      DragCamera(touch.position);
    }
  } else if (touches.empty() && !IsFollowing) {
    resumeTime += seconds;
    if (resumeTime > kResume) IsFollowing = true;
  }
}

void FocusCamera::DragCamera(Vec2 position) {
  const float moved = viewW * (lastDragPosition.x - position.x) / width_;
  x_ = std::min(std::max(x_ + moved, minX), maxX);
  lastDragPosition = position;
}

void FocusCamera::ZoomCamera(float offset) {
  size_ = std::clamp(size_ + offset * 0.5f, orthographicSizeMin, orthographicSizeMax);
  SetViewWidth(2 * size_ * width_ / height_);
  x_ = std::min(std::max(x_, minX), maxX);
}

void CloseUp::Follow(const FocusCamera& camera, const std::deque<SoldierUnit>& men, bool told,
                     float seconds) {
  constexpr float kHead = 1.3f, kTall = 2.1f, kFeet = 0.2f;  // around men
  constexpr float kAhead = 0.8f, kBehind = 1.6f;             // there flies their standard
  constexpr float kTail = 1.05f;                             // an elephant's, with it before that
  // Of the height; before the first turn there are only buttons below.
  const float words_above = told ? 0.25f : 0.13f, words_below = told ? 0.15f : 0.08f;
  constexpr float kBefore = 0.08f;  // of it: the land before the lowest men, when there is room
  constexpr float kClosest = 1.6f, kFarthest = 1.05f, kPace = 1.4f;
  constexpr float kAside = 0.3f;  // of the free room: so far from its middle they may be
  constexpr float kLowest = -5.4f, kHighest = 5, kEdge = 12.8f;  // of the land worth seeing
  constexpr float kShore = 1.5f;  // up to here the land is always seen behind the men
  constexpr float kMapEdge = FocusCamera::mapW / 2;
  constexpr float kNear = 4;     // to the field's middle: he comes into the fight
  constexpr float kSky = 0.4f;   // at most so much of the height, when there is room
  constexpr float kLowRow = -1;  // over heads below it the hills are seen, too
  constexpr float kHills = 3;
  constexpr float kTwoRows = 2.9f, kWider = 1.2f;  // three lanes need more room
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  float highest = -1e9f;                // of their feet
  std::array<float, 2> sum{}, count{};  // of both armies, the enemy's first
  // Once the enemy is near, those count who have to do with him.
  const auto any = [&](const auto& is) {
    return std::ranges::any_of(
        men, [&](const SoldierUnit& man) { return !man.lost && !man.in_fog && is(man); });
  };
  const auto fights = [&](int color) {
    return any(
        [&](const SoldierUnit& man) { return man.fights && !man.aside && man.colorIdx == color; });
  };
  const bool fight = fights(0) && fights(1);
  const bool near = any(
      [&](const SoldierUnit& man) { return !man.leaves && std::abs(man.Seen().x) < kNear - 1; });
  const bool met = any([](const SoldierUnit& man) { return man.colorIdx == 0; });
  for (const SoldierUnit& man : men) {
    if (!man.shown || man.lost || man.in_fog || man.aside) continue;
    const Vec2 at = man.Seen();
    const bool comes = !man.IsWaiting() && !man.leaves && std::abs(at.x) < kNear;
    const bool far = std::abs(at.x) > kNear, rests = man.IsWaiting() && met && !man.Hides();
    if (fight ? !man.fights && !comes : far && (near || rests)) continue;
    if (std::abs(at.x) > kMapEdge) continue;
    const bool tall = man.SoldierType == kElephants;
    const float head = tall ? kTall : kHead, behind = tall ? kTail : kBehind;
    const bool right = man.army == kAttacker;
    low = {std::min(low.x, at.x - (right ? behind : kAhead)), std::min(low.y, at.y - kFeet)};
    high = {std::max(high.x, at.x + (right ? kAhead : behind)), std::max(high.y, at.y + head)};
    highest = std::max(highest, at.y);
    sum[man.colorIdx] += at.x;
    ++count[man.colorIdx];
  }
  float height = 2 * camera.OrthographicSize();
  const float aspect = camera.ViewWidth() / height;
  const float usual = 2 * camera.UsualSize();
  const bool wide = highest - low.y > kTwoRows;
  const float full = !fight ? height : wide ? usual * kWider : usual;
  Vec2 middle{camera.X(), (kLowest + kHighest) / 2};
  if (low.x < high.x) {
    const float shore = high.y < kLowRow ? kHills : kShore;
    const float needed = std::max({(high.y - low.y) / (1 - words_above - words_below),
                                   (shore - low.y) / (1 - words_below), (high.x - low.x) / aspect});
    if (camera.IsFollowing) height = std::clamp(needed, usual / kClosest, full / kFarthest);
    const float spare = (height * aspect - (high.x - low.x)) / 2;
    float centre = (low.x + high.x) / 2;
    // When not all have room, the player's own rear is left out.
    if (spare < 0 && count[0] > 0 && count[1] > 0) {
      centre += sum[0] / count[0] > sum[1] / count[1] ? -spare : spare;
    }
    const float aside = fight ? 0 : std::max(spare, 0.0f) * kAside;
    if (camera.IsFollowing) middle.x = std::clamp(middle.x, centre - aside, centre + aside);
    const float below_words = high.y - (0.5f - words_above) * height;
    const float above_words = low.y + (0.5f - words_below - kBefore) * height;
    const float under_sky = shore - (0.5f - kSky) * height;
    // What is told below never lies on the men, whatever is seen behind them.
    const float shows_shore = std::min(shore - height / 2, low.y + (0.5f - words_below) * height);
    middle.y = std::max({below_words, std::min(above_words, under_sky), shows_shore});
  }
  const float room = std::max(kHighest - kLowest - height, 0.0f) / 2;
  const float land = (kLowest + kHighest) / 2;
  middle.y = std::clamp(middle.y, land - room, land + room);
  const float reach = std::max(kEdge - height * aspect / 2, 0.0f);
  middle.x = std::clamp(middle.x, -reach, reach);
  const float part = follows_ ? Part(seconds * kPace) : 1;
  follows_ = true;
  height_ += (height - height_) * part;
  middle_.y += (middle.y - middle_.y) * part;
  // A finger that draws the land has it at once.
  middle_.x += (middle.x - middle_.x) * (camera.IsFollowing ? part : 1);
}

void FogManager::AddEnemy(SoldierGroup& group) {
  EnemyGroups.push_back(&group);
  UpdateVisibility(group);
}

void FogManager::AddAlly(SoldierGroup& group) {
  reveals_.push_back({&group, group.Middle()});
}

void FogManager::RemoveGroup(const SoldierGroup& group) {
  std::erase(EnemyGroups, &group);
  for (Reveal& reveal : reveals_) {
    if (reveal.group == &group) reveal.group = nullptr;
  }
}

float FogManager::Density(Vec2 position) const {
  constexpr float kEdge = 0.25f;  // the part of the sight in which it thickens
  if (disableFog) return 0;
  float density = 1;
  for (const Reveal& reveal : reveals_) {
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
  for (SoldierUnit* unit : group.Units) unit->in_fog = Density(unit->Seen()) > kThick;
  if (group.Hero != nullptr) group.Hero->in_fog = !IsVisible(group.Hero->at);
}

// Half transparent men would look like ghosts: they are there or not.
void FogManager::StepOut(SoldierUnit& unit) const {
  constexpr float kComes = 0.9f, kGoes = 0.97f;
  unit.seen = Density(unit.Seen()) < (unit.seen ? kGoes : kComes);
}

void FogManager::Update(float seconds) {
  for (SoldierGroup* group : EnemyGroups) {
    UpdateVisibility(*group);
    for (SoldierUnit* unit : group->Units) StepOut(*unit);
  }
  for (Reveal& reveal : reveals_) {
    if (reveal.group != nullptr) {
      reveal.at = reveal.group->Middle();
      continue;
    }
    reveal.fading += seconds;
    reveal.scale = 1 - Part((reveal.fading - kFogDelay) / kFogFade);
  }
  std::erase_if(reveals_, [](const Reveal& reveal) { return reveal.scale <= 0; });
}

}  // namespace battle
