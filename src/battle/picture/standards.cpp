/*
 * Chooses which troops show a standard, and draws the cloths with face and strength. LoadPictures
 * cuts each picture at the hem into cloth and pole. Collect must run anew for a frame: it fills
 * standards_ for ClothOf and DrawCloths, and poles_ for whoever draws among the men. Both lists
 * point into pictures_ and to the heroes, so they are good only until either changes.
 */
#include "battle/picture/standards.h"

#include <algorithm>
#include <cmath>

#include "battle/picture/light.h"
#include "data/sprites.h"
#include "platform/core/clock.h"

namespace battle {
namespace {

constexpr float kPixelOnField = 0.0088f;  // of a picture
// On the cloth, in its pixels from the foot of the pole.
constexpr Vec2 kSeal{-31, 113}, kBar{-33, 77};  // a rod that holds the cloth down
constexpr float kFace = 41;
constexpr float kPixel = 0.01f;            // of the screen, about: a face's edge is as soft as one
constexpr float kHem = 62;                 // below it there is only the pole
constexpr float kSwell = 0.3f, kWind = 7;  // pictures a second

// What frames the strength that is left, from outside.
struct Frame {
  Vec2 size;
  Color color;
};
constexpr Color kInk{35, 20, 15};
// Each is 3 pixels smaller than the one before, and the bar of 61 by 8 goes on in the same way,
// which leaves a rim of 1.5 pixels. They must be drawn in this order, the largest first.
constexpr Frame kFrames[] = {{{70, 17}, kInk}, {{67, 14}, {197, 139, 46}}, {{64, 11}, kInk}};
constexpr Vec2 kStrengthSize{61, 8};
// Of both armies, the enemy's first: the bar, and the light along its upper edge.
constexpr Color kStrength[][2] = {{{52, 81, 123}, {111, 147, 189}}, {{150, 34, 25}, {200, 64, 46}}};

}  // namespace

draw::Sprite Between(const draw::Sprite& whole, float from, float to) {
  draw::Sprite part = whole;
  part.part.y += whole.part.h * from;
  part.part.h *= to - from;
  part.size.y *= to - from;
  // The foot stays where it was, even outside the part: a pivot at 1 in the upper 0.69 becomes
  // 1.449. `from` must be less than `to`, or this divides by zero.
  part.pivot.y = (whole.pivot.y - from) / (to - from);
  return part;
}

void StandardsPicture::LoadPictures() {
  constexpr const char* kArmies[] = {"indigo", "red"};
  for (size_t army = 0; army < pictures_.size(); ++army) {
    pictures_[army].clear();
    // Pictures are numbered from 0 without a gap; the first missing number ends the search.
    for (int i = 0;; ++i) {
      const auto* whole = draw::FindSprite(fmt::format("standard-{}-{}", kArmies[army], i));
      if (whole == nullptr) break;
      // Counted from the top: with a picture 200 high and the pivot at 1, the cut is at 1 - 62 /
      // 200 = 0.69.
      const float hem = whole->pivot.y - kHem / whole->size.y;
      pictures_[army].push_back({Between(*whole, 0, hem), Between(*whole, hem, 1)});
    }
  }
}

void StandardsPicture::Collect(const SoldierGroupHeroManager& all, const CloseUp& view, float left,
                               float right) {
  constexpr float kFront = 0.8f, kPole = 0.1f, kBeyond = 1, kMargin = 0.12f;
  constexpr float kFalls = 4, kFlat = 86;               // a beaten troop's, backward
  constexpr float kFromAfar = 7.5f, kSmallest = 0.72f;  // seen from close by they hide fewer men
  // A view 6 high gives 0.8; from 5.4 down it stays at 0.72.
  const float closeness = std::clamp(view.Height() / kFromAfar, kSmallest, 1.0f);
  const auto time = static_cast<float>(clocks::GameSeconds());
  standards_.clear();
  poles_.clear();
  int number = 0;
  for (const auto& hero : all.Avatars()) {
    // Counts those who are passed over too, so a standard keeps its own beat in the wind when
    // another vanishes.
    ++number;
    // Nobody lies in ambush under his standard, and none stands without its men.
    if (hero->stays <= 0 || hero->bearer == nullptr || !hero->LeadingUnit || hero->bearer->Hides())
      continue;
    if (hero->shown && !hero->bearer->shown) continue;
    const bool own = hero->colorIdx == 1;
    const float seen = own ? 1 : static_cast<float>(hero->bearer->seen);
    // It stands until a quarter of `stays` is left. At 0.125 `fallen` is 0.5 and the turn 86 *
    // 0.25 = 21.5, so it starts slowly. Before that the turn is exactly 0, which DrawCloths tests.
    const float fallen = std::max(1 - hero->stays * kFalls, 0.0f);
    const float turn = hero->forward * kFlat * fallen * fallen;
    const auto& pictures = pictures_[own ? 1 : 0];
    if (seen <= 0 || pictures.empty()) continue;
    const auto frame = static_cast<size_t>(time * kWind + static_cast<float>(number) * 2.7f);
    const Picture& picture = pictures[frame % pictures.size()];
    const float size = kPixelOnField * hero->size * (1 + kSwell * hero->acting) * closeness;
    const float front = hero->LeadingUnit->at.x;
    if (hero->LeadingUnit->aside || front < left + kFront || front > right - kFront) continue;
    // The wind blows into everybody's face.
    const float cloth = picture.cloth.pivot.x * picture.cloth.size.x * size + kMargin;
    Vec2 foot = hero->Foot();
    // The side to which the cloth hangs needs its whole width, the other only room for the pole.
    // The view must be wider than both together, as clamp needs its bounds in order.
    const float inside = std::clamp(foot.x, left + (hero->forward > 0 ? cloth : kPole),
                                    right - (hero->forward > 0 ? kPole : cloth));
    // Far beyond the edge it would come to lie over its men.
    const float beyond = std::abs(foot.x - inside);
    if (beyond > kBeyond && hero->acting <= 0) continue;
    foot.x = inside;
    // Only the cloth is lowered by what the view sinks there; the pole keeps its place on the
    // ground.
    const Vec2 seen_at = foot - Vec2{0, view.Sinks(foot.y)};
    standards_.push_back({hero.get(), seen_at, &picture.cloth, size, turn, seen});
    poles_.push_back({&picture.pole, foot, Vec2{hero->forward, 1} * size, turn, seen});
  }
}

std::optional<Rect> StandardsPicture::ClothOf(const SoldierGroupHero* hero) const {
  constexpr float kWide = 66, kTop = 146;
  const auto found = std::ranges::find(standards_, hero, &Standard::hero);
  if (found == standards_.end()) return std::nullopt;
  const float wide = kWide * found->size;
  return Rect{found->foot.x - (hero->forward > 0 ? wide : 0), found->foot.y + kHem * found->size,
              wide, (kTop - kHem) * found->size};
}

void StandardsPicture::DrawCloths(draw::Canvas& canvas, const Affine2& view, bool night) {
  constexpr Color kNight{150, 164, 190, 255};
  faces_.Clear();
  bars_.Clear();
  for (const auto& [hero, foot, cloth, size, turn, seen] : standards_) {
    const bool own = hero->colorIdx == 1;
    const float side = hero->forward;
    const Color light = night ? Mix(kNight, {}, hero->acting) : Color();
    // The lower edge of the cloth lies above the foot: cut from a picture 200 high, it is 138 high
    // with its pivot at 1.449, so it begins 0.449 * 138 = 62 pixels up, at the hem.
    canvas.Draw(*cloth,
                {-cloth->pivot.x * cloth->size.x, (cloth->pivot.y - 1) * cloth->size.y,
                 cloth->size.x, cloth->size.y},
                view * Affine2::Place(foot, turn, Vec2{side, 1} * size), Faded(light, seen));
    const draw::Sprite* face = GameAssets::GetHeroHead(hero->hero);
    // The rectangles made below stand upright and can't turn, so a falling standard gets its face
    // here, on its own, and no bar of strength. Only the place of the face is mirrored, not the
    // face.
    if (turn != 0) {  // it falls
      constexpr float kInside = 0.84f * kFace;
      const Vec2 corner = Vec2{kSeal.x * side, kSeal.y} - Vec2{kInside, kInside} / 2;
      if (face != nullptr) {
        canvas.Draw(*face, {corner.x, corner.y, kInside, kInside},
                    view * Affine2::Place(foot, turn, {size, size}), Faded({}, seen));
      }
      continue;
    }
    const auto around = [&](Vec2 middle, float width, float height) {
      const Vec2 at = foot + Vec2{middle.x * side, middle.y} * size;
      return Rect{at.x - width * size / 2, at.y - height * size / 2, width * size, height * size};
    };
    if (face != nullptr) {
      const Rect seal = around(kSeal, kFace, kFace);
      // Counted in steps of kPixel, so that the soft edge is about one pixel wide; the view is
      // scaled by kPixel when the mesh is drawn, which brings 350 back to 3.5.
      faces_.AddRound(*face, {seal.x / kPixel, seal.y / kPixel, seal.w / kPixel, seal.h / kPixel},
                      Faded(light, seen));
    }
    for (const Frame& frame : kFrames)
      bars_.AddSolid(around(kBar, frame.size.x, frame.size.y), Faded(frame.color, seen));
    Rect left = around(kBar, kStrengthSize.x, kStrengthSize.y);
    const auto& [strength, gleam] = kStrength[own ? 1 : 0];
    // The left edge stays and the right one draws in: with hp at 0.5 the bar is 30.5 pixels wide.
    left.w *= hero->hp;
    bars_.AddSolid(left, Faded(strength, seen));
    left.y += left.h / 2;
    left.h /= 2;
    bars_.AddSolid(left, Faded(gleam, seen));
  }
  // Faces and bars come after the last cloth, so no cloth of a neighbour covers them.
  if (!faces_.vertices.empty()) canvas.Draw(faces_, view * Affine2{kPixel, 0, 0, kPixel});
  if (!bars_.vertices.empty()) canvas.Draw(bars_, view);
}

}  // namespace battle
