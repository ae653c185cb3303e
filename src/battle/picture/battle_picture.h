#pragma once

#include "battle/picture/camps.h"
#include "battle/picture/flashes.h"
#include "battle/picture/land.h"
#include "battle/picture/men.h"
#include "battle/picture/standards.h"
#include "platform/ui/graphic.h"

// The field as the player sees it. Reads the battle and changes nothing of it: each painter hands
// in what it wants to be seen, and the scenery draws it all.
class BattlePicture final : public ui::Graphic {
 public:
  // Where a place of the field is on this picture, relative to its middle, in its own units.
  Vec2 FromField(Vec2 place) const;
  const battle::StandardsPicture& Standards() const { return standards_; }
  // Where a strategy shows a city on the field, if one does.
  const std::optional<Rect>& City() const { return strategies_.City(); }

  void OnCreated() override;
  void OnDestroyed() override { land_.Release(); }
  void Draw(draw::Canvas& canvas, const Affine2& place, float alpha) override;

 private:
  void Collect();

  Ref<battle::BattleController> battle_;
  std::optional<draw::SharedAtlases> atlases_;
  battle::Scenery scenery_;
  battle::SoldierPictures soldiers_;
  battle::LandPicture land_{scenery_};
  battle::StrategiesPicture strategies_{scenery_, soldiers_};
  battle::FallenPicture fallen_{scenery_, soldiers_};
  battle::ThicketsPicture thickets_{scenery_, soldiers_, fallen_};
  battle::MenPicture men_{scenery_, soldiers_, strategies_, thickets_, fallen_};
  battle::FlashesPicture flashes_{scenery_, strategies_};
  battle::CampsPicture camps_{scenery_};
  battle::StandardsPicture standards_;
};
