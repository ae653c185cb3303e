#pragma once

#include <array>
#include <optional>
#include <vector>

#include "battle/playback/view.h"
#include "platform/draw/canvas.h"

namespace battle {

// The part of a picture between two heights: 0 is its top, 1 its foot.
draw::Sprite Between(const draw::Sprite& whole, float from, float to);

// The standards of the troops: a cloth of the army's colour in the wind, on it the face of who
// leads, and below how many of his men still stand. They are larger while the turn is about him,
// and those of large troops always. Cloths fly over all men, poles stand among them.
class StandardsPicture {
 public:
  struct Pole {
    const draw::Sprite* sprite;
    Vec2 foot;
    Vec2 size;  // of a picture's pixel on the field
    float turn, seen;
  };

  void LoadPictures();
  // Finds the standards that are seen. A troop whose front is between `left` and `right`, the ends
  // of the view, shows its standard whole.
  void Collect(const SoldierGroupHeroManager& all, const CloseUp& view, float left, float right);
  const std::vector<Pole>& Poles() const { return poles_; }
  // Where on the field his cloth hangs, if it is seen.
  std::optional<Rect> ClothOf(const SoldierGroupHero* hero) const;
  // At night only those whom the turn is about shine.
  void DrawCloths(draw::Canvas& canvas, const Affine2& view, bool night);

 private:
  struct Picture {
    draw::Sprite cloth, pole;
  };
  struct Standard {
    const SoldierGroupHero* hero;
    Vec2 foot;
    const draw::Sprite* cloth;
    float size, turn, seen;  // it turns when it falls with its last man
  };

  std::array<std::vector<Picture>, 2> pictures_;  // by army colour, 1 the player's
  std::vector<Standard> standards_;
  std::vector<Pole> poles_;
  draw::Mesh faces_, bars_;
};

}  // namespace battle
