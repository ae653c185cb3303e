/*
 * Gathers the pictures of soldiers by army and type, and turns the state of a man into items for
 * the scenery. Load fills the table that the other methods read; before it, Picture finds nothing
 * and returns null. Picture chooses the frame, Put fits it to distance and light, and PutLying
 * joins the two for a man on the ground. What looks random comes from Roll, seeded with the man's
 * own number, so that it stays the same from frame to frame.
 */
#include "battle/picture/soldier_pictures.h"

#include <algorithm>
#include <cmath>

#include "battle/picture/standards.h"

namespace battle {

// The products wrap at 32 bits by design. Only the upper 24 bits of the result are kept, which a
// float holds exactly, so the value stays below 1 and can choose an index.
float Roll(uint32_t man, uint32_t draw) {
  uint32_t mixed = man * 0x9E3779B9u + draw * 0x85EBCA6Bu;
  mixed = (mixed ^ mixed >> 16) * 0x7FEB352Du;
  mixed = (mixed ^ mixed >> 15) * 0x846CA68Bu;
  return static_cast<float>((mixed ^ mixed >> 16) >> 8) / static_cast<float>(1 << 24);
}

uint32_t OwnNumber(const SoldierUnit& unit) {
  // A pace of 1.25 gives 125000. Paces closer together than 0.00001 can give the same number, and
  // a negative pace has no valid conversion.
  constexpr float kPaces = 100000;  // no two have the same pace
  return static_cast<uint32_t>(unit.pace * kPaces);
}

void SoldierPictures::Load() {
  // The place of a look here is its index in motions, clips and ends, so the order must follow
  // SoldierUnit::Look.
  constexpr const char* kLooks[] = {"", "-veteran", "-officer"};
  constexpr float kShoulders = 0.56f;  // of his height, from above
  for (int army = 0; army < 2; ++army) {
    for (int type = 1; type <= 6; ++type) {
      Kind& figure = kinds_[army][type];
      figure.shadow = draw::FindSprite(fmt::format("soldier{}-shadow", type));
      if (const auto* whole =
              draw::FindSprite(fmt::format("soldier{}-{}-Hide-0", type, kArmies[army]))) {
        figure.kneels = Between(*whole, 0, kShoulders);
      }
      figure.relics = FindSeries(fmt::format("relic{}-{}", type, kArmies[army]));
      for (size_t look = 0; look < std::size(kLooks); ++look) {
        const std::string name = fmt::format("soldier{}-{}{}", type, kArmies[army], kLooks[look]);
        figure.motions[look] = anim::FindMotions("soldier", name);
        figure.ends[look] = {FindSeries(name + "-Lies"), FindSeries(name + "-Lies_2")};
        for (size_t clip = 0; clip < std::size(kClipNames) && figure.motions[look]; ++clip) {
          const anim::Clip* found = figure.motions[look]->Find(kClipNames[clip]);
          // A clip without frames stays null, so whoever finds a clip here may take its first
          // frame unasked.
          if (found && !found->frames.empty()) figure.clips[look][clip] = found;
        }
      }
    }
  }
}

const draw::Sprite* SoldierPictures::Picture(const SoldierUnit& unit,
                                             SoldierUnit::Look look) const {
  if (unit.Lies()) {
    if (const draw::Sprite* end = LyingPicture(unit, look)) return end;
  }
  const anim::Clip* clip = Of(unit).clips[look][unit.clip];
  if (clip == nullptr) return nullptr;
  const float part = unit.Progress();
  // A looping clip at 2.3 rounds shows 0.3; one that plays once stops at 0.999, on its last
  // picture.
  return clip->frames.front().At(clip->loops ? part - std::floor(part) : std::min(part, 0.999f));
}

// No two lie alike, and one keeps to his way.
const draw::Sprite* SoldierPictures::LyingPicture(const SoldierUnit& unit,
                                                  SoldierUnit::Look look) const {
  const Series& ends = Of(unit).ends[look][unit.clip == SoldierUnit::Die2 ? 1 : 0];
  if (ends.empty()) return nullptr;
  return ends[static_cast<size_t>(Roll(OwnNumber(unit), 0) * static_cast<float>(ends.size()))];
}

void SoldierPictures::Put(Scenery& scenery, const SoldierUnit& unit, Item man) const {
  constexpr float kBefore = 0.0001f, kGrows = 0.06f, kAsDrawn = -1.4f;
  constexpr float kMoonlit = 0.42f;  // of the men's own colours at night
  constexpr float kSpared = 0.85f;   // of those whom the turn is about
  const float acting = unit.standard ? kSpared * unit.standard->acting : 0;
  const Light& light = scenery.light;
  // At y -1.4 he has his drawn size, at -2.4 he is 1.06 times as large.
  man.scale = man.scale * (1 + kGrows * (kAsDrawn - unit.at.y));
  man.color = light.On(unit.at, man.color, light.IsNight() ? std::max(kMoonlit, acting) : acting);
  // His colour already has the light in it; without this the land would darken him a second time.
  man.shines = true;
  scenery.Put(man);
  if (unit.look == SoldierUnit::Plain) return;
  man.sprite = Picture(unit, unit.look);
  // A hair nearer than the plain man, so what lies over him is drawn after him.
  man.depth = man.depth.Behind(-kBefore);
  if (man.sprite != nullptr) scenery.Put(man);
}

float SoldierPictures::Side(const SoldierUnit& unit) {
  constexpr uint32_t kTurn = 6;
  const bool falls = unit.GetState() == SoldierUnit::DIE || unit.IsDown();
  // A draw other than the one in LyingPicture, so the turn doesn't depend on which picture he
  // gets.
  const bool turned = falls && !unit.IsMounted() && Roll(OwnNumber(unit), kTurn) < 0.5f;
  return unit.faces_left != turned ? -1.0f : 1.0f;
}

void SoldierPictures::PutLying(Scenery& scenery, const SoldierUnit& unit, Depth depth,
                               Color color) const {
  const draw::Sprite* sprite = Picture(unit);
  if (sprite == nullptr) return;
  Put(scenery, unit, {depth, sprite, unit.at, Vec2{Side(unit), 1} * unit.height, 0, color});
}

}  // namespace battle
