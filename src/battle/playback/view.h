#pragma once

#include <deque>
#include <vector>

#include "battle/playback/soldiers.h"
#include "platform/ui/input.h"

// What the player sees of the field: where the camera looks, and what the fog leaves free.
namespace battle {

// Keeps the player's army in view, from its supplies to its front, until he looks around himself.
class FocusCamera {
 public:
  static constexpr float mapW = 19.2f;

  FocusCamera(int screen_width, int screen_height);
  void Resize(int screen_width, int screen_height);  // begins anew when the size has changed

  const SoldierGroup* Back = nullptr;
  std::vector<const SoldierGroup*> Front;  // the first that still has men counts
  bool IsFollowing = false;
  bool IsLed() const { return led_; }  // by a finger, until some time after it

  void Focus(float seconds, bool lerp);
  // A finger takes the land where it is seen, in the middle of `seen`.
  void HandleInput(const ui::Input& input, float seen, float seconds);
  void DragCamera(Vec2 position);
  void ZoomCamera(float offset);

  float X() const { return x_; }
  float OrthographicSize() const { return size_; }
  float UsualSize() const { return orthographicSizeMin; }  // the size while nobody is far behind
  float ViewWidth() const { return viewW; }
  float Aspect() const { return width_ / height_; }  // of the screen

 private:
  void SetViewWidth(float width);
  void TakeOver(float seen);

  float width_ = 0, height_ = 0;
  float x_ = 0, size_ = 3.6f;
  float viewW = 12.8f, originalViewW = 12.8f;
  float minX = 0, maxX = 0;
  float xMin = 0, xMax = 0;
  float orthographicSizeMin = 3.6f, orthographicSizeMax = 5.4f;
  float resumeTime = 0;
  bool led_ = false;
  Vec2 lastDragPosition;
  int lastDragTouchId = 0;
  Vec2 lastZoomPositions[2];
  bool wasZoomingLastFrame = false;
};

// The part of the field that the screen shows: closer when few men fight, with the men in the
// middle of the room between the words above and below.
class CloseUp {
 public:
  // Goes slowly after the camera; at once when it begins or the screen is turned or folded.
  void Follow(const FocusCamera& camera, const std::deque<SoldierUnit>& men, float seconds);

  Vec2 Middle() const { return middle_; }
  float Height() const { return height_; }

  // The eye sinks with those who fight in a low row, so that the land stands close behind them:
  // between `Near` and `kFar`, where the fields begin, the ground is seen shorter.
  static constexpr float kFar = 0.3f;
  float Near() const { return near_; }
  float Sinks(float y) const;  // how much lower a man at this height is seen

 private:
  Vec2 middle_{0, -0.6f};
  float height_ = 7.2f;
  float near_ = kFar;
  float aspect_ = 0;  // of the screen in the last frame
};

// Hides the enemy where none of the player's groups is near.
class FogManager {
 public:
  static constexpr float kSight = 9.5f;
  struct Reveal {
    const SoldierGroup* group;  // none once it is gone: what it saw closes
    Vec2 at;
    float scale = 1;
    float fading = 0;  // seconds since the group is gone
  };

  bool disableFog = false;

  void AddEnemy(SoldierGroup& group);
  void AddAlly(SoldierGroup& group);
  void Update(float seconds);
  bool IsVisible(Vec2 position) const { return Density(position) < 1; }
  float Density(Vec2 position) const;  // 0 in plain sight
  // How much of what stands there is drawn: the mist before it veils it until it is gone.
  float Shown(Vec2 position) const;
  const std::vector<Reveal>& RevealObjects() const { return reveals_; }

 private:
  void UpdateVisibility(SoldierGroup& group) const;
  void StepOut(SoldierUnit& unit, Vec2 comes_from) const;

  std::vector<SoldierGroup*> EnemyGroups;
  std::vector<Reveal> reveals_;
};

}  // namespace battle
