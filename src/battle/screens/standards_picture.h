#pragma once

#include <array>
#include <vector>

#include "battle/playback/view.h"
#include "platform/draw/canvas.h"

// The standards of the troops: a cloth of the army's colour in the wind, on it the face of who
// leads, and below how many of his men still stand. They are larger while the turn is about him.
class StandardsPicture {
 public:
  void LoadPictures();
  // An enemy's comes out of the mist with who bears it.
  void Draw(draw::Canvas& canvas, const Affine2& view, const battle::SoldierGroupHeroManager& all);

 private:
  std::array<std::vector<const draw::Sprite*>, 2> cloths_;  // by army colour, 1 the player's
  draw::Mesh faces_, bars_;
};
