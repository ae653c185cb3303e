/*
 * Draws a standard over the troops whose leader is shown and whose bearer neither hides nor is
 * lost in the mist. LoadPictures has to run first, since an army without cloths is passed over.
 * Draw paints the cloths at once but gathers faces and bars in two meshes for the end, so that no
 * neighbour's cloth covers them.
 */
#include "battle/screens/standards_picture.h"

#include <algorithm>
#include <cmath>

#include "data/sprites.h"
#include "platform/core/clock.h"

using namespace battle;

namespace {

constexpr float kUnit = 0.0088f;  // a picture's pixel on the field
// On the cloth, in its pixels from the foot of the pole.
constexpr Vec2 kSeal{-31, 113}, kBar{-31, 80};
constexpr float kFace = 41, kBarWidth = 52, kBarHeight = 11, kEdge = 2;
constexpr float kSwell = 0.3f, kWind = 7;  // pictures a second
constexpr Color kOwnColor{200, 64, 46}, kEnemyColor{111, 147, 189}, kInk{35, 20, 15};

Color Faded(Color color, float alpha) {
  color.a = static_cast<uint8_t>(std::lround(std::clamp(alpha, 0.0f, 1.0f) * 255));
  return color;
}

}  // namespace

// Numbers run from 0 to the first that is missing, so a gap ends the series. The order of the
// names has to fit the colour index, 1 for the player's red.
void StandardsPicture::LoadPictures() {
  constexpr const char* kArmies[] = {"indigo", "red"};
  for (size_t army = 0; army < cloths_.size(); ++army) {
    cloths_[army].clear();
    for (int i = 0;; ++i) {
      const auto* cloth = draw::FindSprite(fmt::format("standard-{}-{}", kArmies[army], i));
      if (cloth == nullptr) break;
      cloths_[army].push_back(cloth);
    }
  }
}

void StandardsPicture::Draw(draw::Canvas& canvas, const Affine2& view,
                            const SoldierGroupHeroManager& all) {
  const auto time = static_cast<float>(clocks::GameSeconds());
  faces_.Clear();
  bars_.Clear();
  int number = 0;
  for (const auto& hero : all.Avatars()) {
    // Counted before anybody is passed over, so that one who hides doesn't shift the others'
    // pictures.
    ++number;
    // Nobody lies in ambush under his standard.
    if (!hero->shown || hero->Bearer == nullptr || hero->Bearer->Hides()) continue;
    const bool own = hero->colorIdx == 1;
    const float seen = own ? 1 : hero->Bearer->seen;
    const auto& cloths = cloths_[own ? 1 : 0];
    if (seen <= 0 || cloths.empty()) continue;
    const float size = kUnit * (1 + kSwell * hero->acting);
    const float side = hero->forward;  // the wind blows into everybody's face
    // Each number shifts the series, so the cloths don't wave in step: at time 1, numbers 1 and 2
    // are at pictures 9 and 12, before the remainder is taken.
    const auto frame = static_cast<size_t>(time * kWind + static_cast<float>(number) * 2.7f);
    const Vec2 foot = hero->Foot();
    const draw::Sprite& cloth = *cloths[frame % cloths.size()];
    canvas.Draw(cloth,
                {-cloth.pivot.x * cloth.size.x, (cloth.pivot.y - 1) * cloth.size.y, cloth.size.x,
                 cloth.size.y},
                view * Affine2::Place(foot, 0, Vec2{side, 1} * size), Faded({}, seen));
    // The middle is mirrored with the cloth but the rectangle is not, so bars shrink towards the
    // same side in both armies.
    const auto around = [&](Vec2 middle, float width, float height) {
      const Vec2 at = foot + Vec2{middle.x * side, middle.y} * size;
      return Rect{at.x - width * size / 2, at.y - height * size / 2, width * size, height * size};
    };
    if (const draw::Sprite* face = GameAssets::GetHeroAvatar(hero->hero)) {
      faces_.AddRound(*face, around(kSeal, kFace, kFace), Faded({}, seen));
    }
    bars_.AddSolid(around(kBar, kBarWidth, kBarHeight), Faded(kInk, seen));
    Rect left = around(kBar, kBarWidth - 2 * kEdge, kBarHeight - 2 * kEdge);
    // Here hp counts as a share: at 0.5, 24 of the 48 pixels within the edge stay filled.
    left.w *= hero->hp;
    bars_.AddSolid(left, Faded(own ? kOwnColor : kEnemyColor, seen));
  }
  for (const draw::Mesh* mesh : {&faces_, &bars_}) {
    if (!mesh->vertices.empty()) canvas.Draw(*mesh, view);
  }
}
