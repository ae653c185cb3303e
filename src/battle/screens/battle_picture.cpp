/*
 * Paints the battlefield anew in each frame. Draw sets the visible edges, clears the lists and
 * finds the light, then paints ground and night directly. The Collect methods turn men, effects
 * and camps into items, which are sorted from far to near and drawn by DrawSprite; mist, cloths,
 * foremost items and near grass follow on top. The Collect methods read the edges and the light,
 * so both must be set first. LoadPictures looks the sprites up once, and the frames use the kept
 * pointers.
 */
#include "battle/screens/battle_picture.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "data/sprites.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/files/files.h"
#include "platform/ui/canvas.h"
#include "platform/view/bind.h"

using namespace battle;

UI_BIND(BattlePicture)

namespace {

constexpr const char* kGround = "battle-ground";
constexpr Vec2 kMapCorner{-12.8f, -6.7f};  // the ground's lower left, in the field's units
constexpr const char* kLooks[] = {"", "-veteran", "-officer"};
constexpr float kFlight = 0.8f;  // of an arrow, in seconds
constexpr float kNextArrow = 0.1f;

// The pictures of effects by their ids; those without one are texts.
constexpr std::pair<int, const char*> kEffectPictures[] = {
    {BattleEffectObject::EFF_ASSAULT, "scene-clash"},
    {BattleEffectObject::EFF_SPARK, "effect-spark"},
    {BattleEffectObject::EFF_SMOKE, "effect-dust"},
    {BattleEffectObject::EFF_ROCK_FLY, "scene-boulder"},
    {BattleEffectObject::EFF_ROCK_AREA, "scene-impact"},
    {BattleEffectObject::EFF_FIRE_FLY, "scene-fire-flies"},
    {BattleEffectObject::EFF_FIRE_AREA, "scene-fire"},
    {BattleEffectObject::EFF_CLASH, "scene-clash"},
};

uint8_t Byte(float alpha) {
  // Rounds, so 0.5 becomes 128. Without the clamp an alpha of 1.2 would be 306 and wrap round to
  // 50.
  return static_cast<uint8_t>(std::lround(std::clamp(alpha, 0.0f, 1.0f) * 255));
}

}  // namespace

Color BattlePicture::Faded(Color color, float alpha) {
  // Replaces the alpha instead of scaling it; who wants to keep the colour's own alpha multiplies
  // it in first, as DrawNight does.
  color.a = Byte(alpha);
  return color;
}

void BattlePicture::OnCreated() {
  Graphic::OnCreated();
  SetTakesPointer(false);
  battle_ = GetObject().GetAbove<BattleController>();
  if (auto* canvas = GetObject().GetAbove<ui::Canvas>()) canvas->SetSorting(-1);
  LoadPictures();
}

void BattlePicture::OnDestroyed() {
  // The ground was registered by name, apart from the atlases, and has to be taken out by the same
  // name.
  draw::RemoveSprite(kGround);
}

void BattlePicture::LoadPictures() {
  // Comes before the lookups below, which find their sprites in these atlases.
  atlases_.emplace(
      std::vector<std::string>{"art/soldiers-foot-red", "art/soldiers-foot-indigo",
                               "art/soldiers-march", "art/soldiers-riders",
                               "art/soldiers-riders-march", "art/soldiers-elephants-red",
                               "art/soldiers-elephants-indigo", "art/relics", "art/effects",
                               "art/standards", "art/thickets", "art/troop-scenes"},
      files::Read);
  ground_ = draw::AddSprite(kGround, draw::Texture::FromPng(kGround, [] {
                              return files::Read("art/battle-ground.png");
                            }));
  camps_[0] = draw::FindSprite("camp-indigo");
  camps_[1] = draw::FindSprite("camp-red");
  standards_.LoadPictures();
  // Colour 0 is indigo and 1 is red, as with the camps; soldier types count from 1.
  for (int color = 0; color < 2; ++color) {
    for (int type = 1; type <= 6; ++type) {
      Figure& figure = figures_[color][type];
      figure.shadow = draw::FindSprite(fmt::format("soldier{}-shadow", type));
      figure.kneels = draw::FindSprite(fmt::format("soldier{}-{}-Hide-0", type, kArmies[color]));
      for (size_t look = 0; look < std::size(kLooks); ++look) {
        const std::string name = fmt::format("soldier{}-{}{}", type, kArmies[color], kLooks[look]);
        figure.motions[look] = anim::FindMotions("soldier", name);
        figure.ends[look] = {Series(name + "-Lies"), Series(name + "-Lies_2")};
        for (size_t clip = 0; clip < std::size(kClipNames) && figure.motions[look]; ++clip) {
          const anim::Clip* found = figure.motions[look]->Find(kClipNames[clip]);
          // Only a clip with frames is kept, which is why Picture may take the first without
          // looking whether there is one.
          if (found && !found->frames.empty()) figure.clips[look][clip] = found;
        }
      }
      relics_of_[color][type] = Series(fmt::format("relic{}-{}", type, kArmies[color]));
    }
  }
  for (const auto& [id, name] : kEffectPictures) effects_[id] = Series(name);
  dust_ = Series("effect-dust");
  campfire_ = Series("effect-campfire");
  smoke_ = Series("effect-smoke");
  reeds_ = Series("reeds");
  leaves_ = Series("leaves");
  mist_ = Series("mist");
  thicket_floor_ = draw::FindSprite("thicket-floor-0");
  near_grass_ = Series("near-grass");
  arrows_ = Series("effect-arrow");
}

std::vector<const draw::Sprite*> BattlePicture::Series(std::string_view name) {
  Sprites series;
  // Counts up from 0 and stops at the first gap: with pictures 0, 1 and 3 the series has two. An
  // unknown name gives an empty series, which callers have to check.
  for (int i = 0; const auto* sprite = draw::FindSprite(fmt::format("{}-{}", name, i)); ++i) {
    series.push_back(sprite);
  }
  return series;
}

Vec2 BattlePicture::FromField(Vec2 at) const {
  const CloseUp& view = battle_->GetView();
  // From the field's units to those of this object, measured from the view's middle: if 7.2 units
  // fill a height of 720, one unit to the right is 100.
  return (at - view.Middle()) * (GetObject().Place().Height() / view.Height());
}

float BattlePicture::Seen(Vec2 at) const {
  return battle_->GetFog().Shown(at);
}

const draw::Sprite* BattlePicture::Picture(const SoldierUnit& unit, SoldierUnit::Look look) const {
  if (unit.Lies()) {
    // Without a lying picture he falls through to his clip below.
    if (const draw::Sprite* end = LyingPicture(unit, look)) return end;
  }
  const anim::Clip* clip = figures_[unit.colorIdx][unit.SoldierType].clips[look][unit.clip];
  if (clip == nullptr) return nullptr;
  const float part = unit.Progress();
  // A looping clip at 2.25 shows what it has at 0.25. One that does not loop stops at 0.999, just
  // before its end, and holds its last picture.
  return clip->frames.front().At(clip->loops ? part - std::floor(part) : std::min(part, 0.999f));
}

void BattlePicture::DrawSprite(draw::Canvas& canvas, const Affine2& view, const Item& item) const {
  const draw::Sprite& sprite = *item.sprite;
  // The pivot's y counts from the top: at 1 the picture stands on its point, at 0.5 it is centred
  // there.
  const Rect rect{-sprite.pivot.x * sprite.size.x, (sprite.pivot.y - 1) * sprite.size.y,
                  sprite.size.x, sprite.size.y};
  // What lies flat has its order in `y`, what stands or rises has its ground there.
  const float ground = item.y > kBeneath / 2 ? item.at.y : item.y;
  // Lowers the item as DrawGround lowers the land under it, or feet would part from the ground.
  const Vec2 at = item.at - Vec2{0, battle_->GetView().Sinks(ground)};
  constexpr float kGlimmer = 0.3f;  // of a fire on what is no man
  // Items that shine bring their final colour: fires, and men whom PutMan has lit already.
  canvas.Draw(sprite, rect, view * Affine2::Place(at, item.turn, item.scale * kUnit),
              item.shines ? item.color : LitAt(item.at, item.color, 0, kGlimmer));
}

// The player's own camp is the red one, wherever he stands.
void BattlePicture::DrawGround(draw::Canvas& canvas, const Affine2& view) const {
  if (ground_ == nullptr) return;
  // For a defender the land is mirrored, which brings the red camp to his side.
  const float side = battle_->PlayerTeam() == kAttacker ? 1 : -1;
  const CloseUp& seen = battle_->GetView();
  const Vec2 size = ground_->size * kUnit;
  const float top = kMapCorner.y + size.y;
  const auto draw = [&](float low, float high) {
    // Both ends of a strip sink by their own amount and the picture is stretched evenly between
    // them, so the land is cut into strips at Near and kFar.
    const float from = low - seen.Sinks(low), to = high - seen.Sinks(high);
    // The picture's rows count from the top, so the higher edge comes first.
    canvas.Draw(Between(*ground_, (top - high) / size.y, (top - low) / size.y),
                {kMapCorner.x, from, size.x, to - from}, view * Affine2{side, 0, 0, 1}, light_);
  };
  draw(kMapCorner.y, seen.Near());
  // When Near has reached kFar there is no middle strip.
  if (seen.Near() < CloseUp::kFar) draw(seen.Near(), CloseUp::kFar);
  draw(CloseUp::kFar, top);
}

// While a turn is about some troops, the others step back into the shade. Of two elephants side by
// side one is darker, so that each stands clear of the other.
Color BattlePicture::InShade(const SoldierUnit& unit, float told) {
  constexpr float kDarker = 0.04f, kDarkHide = 0.84f;
  const float own = unit.standard ? unit.standard->acting : 0;
  const bool dark = unit.SoldierType == kElephants && unit.look == SoldierUnit::Veteran;
  // With `told` at 1, a troop that does not act is 4 percent darker, and one that acts fully keeps
  // its light.
  const float light = (dark ? kDarkHide : 1) * (1 - kDarker * std::max(told - own, 0.0f));
  // No two have worn their clothes for equally long.
  constexpr std::array<float, 3> kWorn[] = {
      {1, 1, 1}, {0.9f, 0.88f, 0.84f}, {1, 0.96f, 0.9f}, {0.93f, 0.95f, 1}, {0.84f, 0.83f, 0.84f}};
  // The thousandths of his pace choose the wear, so a man keeps his clothes from frame to frame
  // without a field for them.
  const auto& [red, green, blue] = kWorn[static_cast<size_t>(unit.pace * 1000) % std::size(kWorn)];
  return {Byte(light * red), Byte(light * green), Byte(light * blue)};
}

// He turns over once around his middle, backward.
BattlePicture::Item BattlePicture::Flying(Item man, float part) {
  constexpr float kHigh = 1.1f, kMiddle = 0.3f;
  // The sign of the scale is the way he faces, so the turn goes the other way for who faces left.
  const float way = man.scale.x * part * 2 * std::numbers::pi_v<float>;
  man.turn = way * 180 / std::numbers::pi_v<float>;
  // At a scale of 1 he is upside down halfway, 1.1 up in his arc and 0.6 more because he turns
  // around his middle and not his feet. At the end both are 0 again.
  man.at +=
      Vec2{std::sin(way) * kMiddle, 4 * kHigh * part * (1 - part) + (1 - std::cos(way)) * kMiddle};
  return man;
}

// The sky may grow dark: those whom the turn is about stay in the light, but for the night.
Color BattlePicture::LitFor(const SoldierUnit& unit, Color color) const {
  constexpr float kSpared = 0.85f;
  const float acting = unit.standard ? kSpared * unit.standard->acting : 0;
  // At night the same moonlight spares everybody, and acting no longer matters.
  return LitAt(unit.Seen(), color, night_.a > 0 ? kMoonlit : acting);
}

// Who stands nearer is taller.
void BattlePicture::PutMan(const SoldierUnit& unit, Item man) {
  constexpr float kBefore = 0.0001f, kGrows = 0.06f, kAsDrawn = -1.4f;
  // At y -1.4 he has the size he was drawn in; at 0.6, farther off, he has 0.88 of it.
  man.scale = man.scale * (1 + kGrows * (kAsDrawn - unit.Seen().y));
  man.color = LitFor(unit, man.color);
  // The light is already in his colour, and DrawSprite would otherwise apply it a second time.
  man.shines = true;
  items_.push_back(man);
  if (unit.look == SoldierUnit::Plain) return;
  man.sprite = Picture(unit, unit.look);
  // His look is a second picture over the first. The slightly smaller y puts it later in the
  // sorted list, and so on top.
  man.y -= kBefore;
  if (man.sprite != nullptr) items_.push_back(man);
}

void BattlePicture::CollectMen(draw::Canvas& canvas, const Affine2& view) {
  constexpr Vec2 kInTheAir{1.7f, 1.8f};  // his shadow, so that one sees where he is
  int number = 0;
  float told = 0;
  for (const auto& avatar : battle_->Avatars().Avatars()) {
    if (avatar->LeadingUnit == nullptr) continue;
    const float front = avatar->LeadingUnit->Seen().x;  // he may still be on his way
    // A troop beyond the edge does not darken the others. The effect grows over the first unit
    // inside: 0.4 units in, it counts for 0.4.
    const float seen = std::clamp(std::min(front - left_, right_ - front), 0.0f, 1.0f);
    told = std::max(told, avatar->acting * seen);
  }
  for (const SoldierUnit& unit : battle_->Soldiers()) {
    // Counted before anyone is skipped, so a man keeps his number, and with it his dust, when
    // others die or go out of sight.
    ++number;
    if (!unit.shown || unit.GetState() == SoldierUnit::DIE) continue;
    // The player's own men have colour 1 and need not be seen; the enemy's must be.
    if (unit.colorIdx != 1 && !unit.seen) continue;
    const draw::Sprite* sprite = Picture(unit);
    if (sprite == nullptr) continue;
    const Vec2 at = unit.Seen();
    if (unit.Lies()) {
      PutLying(unit, at.y, InShade(unit, told));
      continue;
    }
    const float flight = unit.Flight();
    if (const draw::Sprite* shadow = figures_[unit.colorIdx][unit.SoldierType].shadow) {
      const Vec2 size = flight > 0 ? kInTheAir : Vec2{1, 1};
      // Drawn at once instead of collected, so shadows lie under all the items.
      DrawSprite(canvas, view, {kBeneath, shadow, at, size, 0, Color()});
    }
    if (unit.Hides()) {
      CollectHidden(unit, sprite, number);
      continue;
    }
    const bool looks_back = unit.looks_back || TurnsRound(unit);
    // Looking back reverses the side he faces, so either flag alone turns him left and both
    // together cancel out.
    const float side = unit.faces_left != looks_back ? -1.0f : 1.0f;
    const Vec2 facing = Vec2{side, 1} * unit.height;
    const Color color = InShade(unit, told);
    if (flight > 0) {
      PutMan(unit, Flying({at.y, sprite, at, facing, 0, color}, flight));
      continue;
    }
    PutMan(unit, {at.y, sprite, at, facing, 0, color});
    if (unit.shot < kFlight + kNextArrow) {  // he stands for many
      CollectArrow(unit, unit.shot, 1);
      // The second arrow follows 0.1 seconds later. Until then its time is negative, and
      // CollectArrow turns it away.
      CollectArrow(unit, unit.shot - kNextArrow, -1);
    }
    if (!IsUnderWater(at)) CollectDust(unit, number);
  }
}

// Feet raise it where men walk or strike, hoofs more of it; it lies low behind them.
void BattlePicture::CollectDust(const SoldierUnit& unit, int number) {
  constexpr float kHoofs = 1.5f, kFeet = 0.8f, kThin = 0.9f, kBefore = 0.01f, kBehind = 0.45f;
  constexpr float kPace = 0.5f;  // of his steps
  constexpr int kOneInSoMany = 3;
  const bool strikes = unit.IsStriking() || unit.clip == SoldierUnit::Guard;
  // Every rider on the move raises dust, but only each third man on foot.
  const bool walks = unit.IsWalking() && (unit.IsMounted() || number % kOneInSoMany == 0);
  if (dust_.empty() || !(walks || strikes)) return;
  const float size = unit.IsMounted() ? kHoofs : kFeet;
  const float back = (unit.faces_left ? kBehind : -kBehind) * size;
  const Vec2 at = unit.Seen();
  items_.push_back({at.y - kBefore,
                    Turning(dust_, unit.Progress() * kPace + unit.at.y * 3),
                    at + Vec2{back, 0},
                    {unit.faces_left ? -size : size, size},
                    0,
                    Faded({}, kThin)});
}

// In an arc over the front, onto somebody behind it; each man shoots as far as he is quick.
void BattlePicture::CollectArrow(const SoldierUnit& archer, float since, float aside) {
  constexpr float kHand = 0.38f, kRise = 0.15f, kPictureAbove = 0.26f, kSize = 0.72f;
  constexpr float kScatter = 4, kSlowest = 0.8f;
  // An aim of 0 is no shot; otherwise its sign is the direction.
  if (arrows_.empty() || archer.aim == 0 || since < 0 || since >= kFlight) return;
  const float part = since / kFlight;
  // A pace of 0.8 adds nothing, and one of 1.0 carries the arrow 0.8 units farther.
  const float farther = (archer.pace - kSlowest) * kScatter;
  const float rise = (std::abs(archer.aim) + farther) * kRise + 0.25f;
  const Vec2 way{archer.aim + std::copysign(farther, archer.aim),
                 archer.sway.y * 8 * aside - kHand};
  // Starts at the hand and rises by `rise` halfway. As `way` takes the hand's height off again,
  // the arrow ends on the ground.
  const Vec2 at = archer.Seen() + way * part + Vec2{0, kHand + 4 * rise * part * (1 - part)};
  // The slope of that path at this moment, so the point goes up first and then down.
  const float turn = std::atan2(way.y + 4 * rise * (1 - 2 * part), way.x);
  // The arrow is drawn above its sprite's pivot; this moves it back across its flight onto the
  // path.
  const Vec2 above = Vec2{-std::sin(turn), std::cos(turn)} * (kPictureAbove * kSize);
  // Far below any y of the field, so it is drawn after the men.
  items_.push_back({-100,
                    arrows_[static_cast<size_t>(part * 8) % arrows_.size()],
                    at - above,
                    {kSize, kSize},
                    turn * 180 / std::numbers::pi_v<float>,
                    Color()});
  // True in the last frame before the flight ends, and only for the first of the two arrows, so a
  // shot leaves one in the ground.
  const bool lands = aside > 0 && since + clocks::FrameSeconds() >= kFlight;
  if (lands) LeaveArrow(archer, archer.Seen() + way + Vec2{0, kHand}, way.x < 0);
}

void BattlePicture::CollectEffects() {
  constexpr float kBurnsDown = 0.35f;
  for (const BattleEffectObject& effect : battle_->Effects().All()) {
    if (!effect.active || effect.EffectId == BattleEffectObject::EFF_SCENE) continue;
    const Sprites& series = effects_[effect.EffectId];
    if (series.empty()) continue;
    const bool flies = effect.EffectId == BattleEffectObject::EFF_ROCK_FLY ||
                       effect.EffectId == BattleEffectObject::EFF_FIRE_FLY;
    const auto count = static_cast<float>(series.size());
    const bool burns = effect.EffectId == BattleEffectObject::EFF_FIRE_AREA;
    // What flies or burns repeats at 12 pictures a second, so six take half a second. The rest run
    // once over their duration; 0.999 keeps the index below the count.
    const float part = flies || burns ? std::fmod(effect.time * 12 / count, 1.0f)
                                      : std::min(effect.time / effect.duration, 0.999f);
    // In its last 0.35 seconds a fire sinks: with 0.175 left it has half its height.
    const float burnt = burns ? std::min((effect.duration - effect.time) / kBurnsDown, 1.0f) : 1;
    const Vec2 at = effect.Place();
    const float seen = Seen(at);
    if (seen <= 0) continue;
    if (effect.EffectId == BattleEffectObject::EFF_SMOKE && IsUnderWater(at)) continue;
    // Flying things pass in front of the men; the others lie just before whoever stands at the
    // same y.
    items_.push_back({flies ? -100 : at.y - 0.05f,
                      series[static_cast<size_t>(part * count)],
                      at,
                      {effect.mirrored ? -effect.scale : effect.scale, effect.scale * burnt},
                      effect.turn,
                      Faded({}, effect.alpha * seen),
                      burns});
  }
}

// At the feet of whoever looks on: it passes faster than the field.
void BattlePicture::DrawNearGrass(draw::Canvas& canvas, const Affine2& place) const {
  constexpr float kNearer = 1.5f, kApart = 250, kUneven = 90, kDeep = 16, kSway = 1.2f;
  constexpr float kSize = 1, kWhole = 7.2f;  // when so much of the field's height is seen
  // Grows more slowly than the field when the view comes closer: 7.2 units of height give size 1,
  // and 1.8 give 2.
  const float size = kSize * std::sqrt(kWhole / battle_->GetView().Height());
  const Vec2 room = GetObject().Place().Size() * 0.5f;
  const auto time = static_cast<float>(clocks::GameSeconds());
  const float shift = battle_->GetView().Middle().x * room.y * 2 / battle_->GetView().Height();
  const float left = shift * kNearer - room.x;
  // One tuft more at either end, since their shift and width may reach into view.
  const int first = static_cast<int>(std::floor(left / kApart)) - 1;
  const int last = static_cast<int>(std::ceil((left + room.x * 2) / kApart)) + 1;
  for (int i = first; i <= last && !near_grass_.empty(); ++i) {
    // The 7000 keeps the number positive far to the left, where a negative remainder would spoil
    // the index. It depends on `i` alone, so each tuft keeps its kind and place while the view
    // moves.
    const int kind = i * 7 + 7000;
    // Leaves out one in five, such as 3 and 8.
    if (kind % 5 == 1) continue;  // a gap here and there
    const auto uneven = static_cast<float>(kind % 4) / 3;
    const draw::Sprite& grass = *near_grass_[static_cast<size_t>(kind) % near_grass_.size()];
    const Vec2 at{static_cast<float>(i) * kApart + uneven * kUneven - left - room.x,
                  -kDeep - room.y - uneven * 24};
    const float turn = kSway * std::sin(time * 0.9f + static_cast<float>(i));
    canvas.Draw(grass, {-grass.size.x / 2, 0, grass.size.x, grass.size.y},
                place * Affine2::Place(at, turn, {size, size}), light_);
  }
}

void BattlePicture::Draw(draw::Canvas& canvas, const Affine2& place, float alpha) {
  if (!battle_) return;
  const float scale = GetObject().Place().Height() / battle_->GetView().Height();
  const Vec2 corner = battle_->GetView().Middle() * -scale;
  // Takes the field's units to the screen with the view's middle at the object's centre, the same
  // scale as in FromField.
  const Affine2 view = place * Affine2{scale, 0, 0, scale, corner.x, corner.y};
  const float middle = battle_->GetView().Middle().x;
  const float half = GetObject().Place().Width() / scale / 2;
  left_ = middle - half;
  right_ = middle + half;
  items_.clear();
  foremost_.clear();
  FindLight();
  DrawGround(canvas, view);
  DrawNight(canvas, view);
  // Some battles are over before they begin.
  if (battle_->GetState() != BattleController::State::Playing) return;
  CollectThickets(canvas, view);
  CollectScenes();
  CollectFallen();
  CollectMen(canvas, view);
  CollectEffects();
  CollectCamps();
  CollectCampfires();
  standards_.Collect(battle_->Avatars(), battle_->GetView(), left_, right_);
  for (const StandardsPicture::Pole& pole : standards_.Poles()) {
    // DrawSprite multiplies each scale by kUnit, so the pole's size is divided by it beforehand.
    items_.push_back(
        {pole.foot.y, pole.sprite, pole.foot, pole.size / kUnit, 0, Faded({}, pole.seen)});
  }
  std::ranges::sort(items_, [](const Item& a, const Item& b) {
    // Greater y is farther off and drawn first. The sort does not keep the order of equals, so x
    // decides between them, or men in one row could change places from frame to frame.
    return a.y != b.y ? a.y > b.y : a.at.x < b.at.x;
  });
  for (const Item& item : items_) DrawSprite(canvas, view, item);
  DrawMist(canvas, view);
  standards_.DrawCloths(canvas, view);
  // Not sorted: these are drawn in the order they were collected, over mist and cloths.
  for (const Item& item : foremost_) DrawSprite(canvas, view, item);
  // Takes `place` and not `view`, because the grass is laid out in the object's own units and
  // moves by its own measure.
  DrawNearGrass(canvas, place);
}
