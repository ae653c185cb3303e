/*
 * Draws the whole battlefield as one graphic, anew from the state of the battle at each Draw. The
 * painters share one scenery: Begin gives it the view, Collect lets them hand in their sprites,
 * and its Draw paints these between the ground below and the mist, cloths and near grass above.
 */
#include "battle/picture/battle_picture.h"

#include "platform/core/object.h"
#include "platform/files/files.h"
#include "platform/ui/canvas.h"
#include "platform/view/bind.h"

using namespace battle;

UI_BIND(BattlePicture)

void BattlePicture::OnCreated() {
  Graphic::OnCreated();
  SetTakesPointer(false);
  battle_ = GetObject().GetAbove<BattleController>();
  if (auto* canvas = GetObject().GetAbove<ui::Canvas>()) canvas->SetSorting(-1);
  atlases_.emplace(
      std::vector<std::string>{"art/soldiers-foot-red", "art/soldiers-foot-indigo",
                               "art/soldiers-march", "art/soldiers-riders",
                               "art/soldiers-riders-march", "art/soldiers-elephants-red",
                               "art/soldiers-elephants-indigo", "art/relics", "art/effects",
                               "art/standards", "art/thickets", "art/troop-scenes", "art/smoke"},
      files::Read);
  soldiers_.Load();
  land_.Load();
  strategies_.Load();
  fallen_.Load();
  thickets_.Load();
  men_.Load();
  flashes_.Load();
  camps_.Load();
  standards_.LoadPictures();
}

// Relies on a battle having been found. With a view 10 high on a picture 500 high, a place 2 to
// the right of the view's middle comes out at 100.
Vec2 BattlePicture::FromField(Vec2 at) const {
  const CloseUp& view = battle_->GetView();
  return (at - view.Middle()) * (GetObject().Place().Height() / view.Height());
}

void BattlePicture::Draw(draw::Canvas& canvas, const Affine2& place, float alpha) {
  if (!battle_) return;
  const Vec2 size = GetObject().Place().Size();
  const CloseUp& seen = battle_->GetView();
  // The height sets the scale and the width only decides how much is seen: a picture of 1000 by
  // 500 with a view 10 high has scale 50 and shows 10 to either side.
  const float scale = size.y / seen.Height(), half = size.x / scale / 2;
  // Moves the middle of the view to the middle of the picture: at scale 50, a middle of (3, 2)
  // gives (-150, -100).
  const Vec2 corner = seen.Middle() * -scale;
  const Affine2 view = place * Affine2{scale, 0, 0, scale, corner.x, corner.y};
  scenery_.Begin(*battle_, canvas, view, seen.Middle().x - half, seen.Middle().x + half);
  strategies_.CastLight();
  land_.DrawGround();
  scenery_.light.DrawNight(canvas, view,
                           {scenery_.Left(), seen.Middle().y - seen.Height() / 2,
                            scenery_.Right() - scenery_.Left(), seen.Height()});
  // Some battles are over before they begin.
  if (battle_->GetState() != BattleController::State::Playing) return;
  Collect();
  scenery_.Draw();
  land_.DrawMist();
  standards_.DrawCloths(canvas, view, scenery_.light.IsNight());
  land_.DrawNearGrass(place, size);
}

// The men come after the strategies, thickets and fallen that their painter refers to, and the
// flashes after the strategies.
void BattlePicture::Collect() {
  thickets_.Collect();
  strategies_.Collect();
  fallen_.Collect();
  men_.Collect();
  flashes_.Collect();
  camps_.Collect();
  standards_.Collect(battle_->Avatars(), battle_->GetView(), scenery_.Left(), scenery_.Right());
  for (const StandardsPicture::Pole& pole : standards_.Poles()) {
    // Only the pole takes its place in depth by its foot; the cloths are drawn later, over
    // everything collected here.
    scenery_.Put(
        {pole.foot.y, pole.sprite, pole.foot, pole.size / kUnit, pole.turn, Faded({}, pole.seen)});
  }
}
