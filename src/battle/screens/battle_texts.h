#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/playback/battle_controller.h"
#include "battle/screens/battle_picture.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What a hero says, in a bubble beside his portrait.
class HeroTalkPopup : public Component {
 public:
  static constexpr float kTail = 14;  // so far below its middle it points

  void ShowTalk(const std::string& hero, const std::string& message);
  void PointTo(bool right);
  Ref<ui::Label> Hero, Message;
  Ref<Object> bubble;
};

// The words over the men of a battle: losses that jump up, and what heroes say. They keep their
// size however far the camera is.
class BattleTexts : public Component {
 public:
  void OnCreated() override;
  void OnLateFrame() override;

  Ref<ui::Label> jumpSample;
  Ref<HeroTalkPopup> talkSample;

 private:
  // An effect that is shown, and what shows it.
  struct Shown {
    const battle::BattleEffectObject* effect;
    Ref<Object> object;
    int kind;
    Vec2 beside;  // from its place, where it covers no portrait and no other text
    Vec2 size;
    float seen;      // its time when last looked at: less means that it is another one now
    float time = 0;  // since it is shown

    float Left() const;
  };
  void ShowNew();
  std::optional<Vec2> FindRoom(const battle::BattleEffectObject& effect, Vec2 size) const;
  Vec2 TalkPlace(const battle::BattleEffectObject& effect, Vec2 size) const;
  Rect PlaceOf(const Shown& shown) const;
  bool IsFree(const Rect& rect) const;  // of portraits, of what somebody says, of other texts
  bool IsSpokenOver(const Shown& shown) const;
  Object& SampleOf(int effect) const;
  Object& Take(const battle::BattleEffectObject& effect);
  void Rest(int kind, Object& object);
  void Move(const Shown& shown) const;

  Ref<battle::BattleController> battle_;
  Ref<BattlePicture> picture_;
  std::vector<Shown> shown_;
  std::vector<std::pair<int, Ref<Object>>> resting_;  // by kind of effect
};
