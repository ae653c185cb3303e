#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/picture/battle_picture.h"
#include "battle/playback/battle_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Words about a troop: a loss is a bare number, a change has a ground and a sign that points up or
// down.
class BattleWords : public Component {
 public:
  void Show(const std::string& text);

  Ref<ui::Image> sign;
  Ref<ui::Label> words;
};

// What a blow or a strategy does to a troop, at its standard: losses and changes that jump up. They
// keep their size however far the camera is.
class BattleTexts : public Component {
 public:
  void OnCreated() override;
  void OnLateFrame() override;

  Ref<BattleWords> jumpSample;

 private:
  // An effect that is shown, and what shows it.
  struct Shown {
    const battle::TroopWords* effect;
    Ref<Object> object;
    Vec2 at;      // on the field: the middle of its troop, or its standard
    Vec2 beside;  // from there, where it covers no standard and no other text
    Vec2 size;
    // The effect's time in the last frame. When it is less now, the effect is a new one.
    float seen;
    float time = 0;  // seconds since it is shown

    float Left() const;
  };
  void ShowNew();
  std::optional<Rect> ClothOf(const battle::SoldierGroupHero* hero) const;
  // On the field: the line down the middle of its troop, as high as the men are seen.
  Rect MenOf(const battle::TroopWords& effect) const;
  Vec2 SpotOf(const battle::TroopWords& effect) const;
  std::vector<Vec2> PlacesAtStandard(const battle::TroopWords& effect, Vec2 size) const;
  std::vector<Vec2> PlacesOverMen(const battle::TroopWords& effect, Vec2 size) const;
  bool HidesMen(const Rect& rect) const;
  std::optional<Vec2> FindRoom(const battle::TroopWords& effect, Vec2 size) const;
  Rect PlaceOf(const Shown& shown) const;
  float KeepInside(float middle, float wide) const;  // of the screen
  Rect OnPicture(const Rect& field) const;
  bool IsFree(const Rect& rect) const;  // of standards and of other texts
  Object& Take(const battle::TroopWords& effect);
  void Rest(Object& object);
  void Move(const Shown& shown) const;

  Ref<battle::BattleController> battle_;
  Ref<BattlePicture> picture_;
  std::vector<Shown> shown_;
  std::vector<Ref<Object>> resting_;
};
