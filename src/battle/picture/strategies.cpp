/*
 * Shows the strategies at work: their light, water, things, traces and the men who come to carry
 * them out. CastLight has to run before Collect in a frame, since Collect lays a glow around the
 * fires it lit and guests are coloured by the same light. Collect walks the active scenes that are
 * in sight and sends each kind of thing to its own method, which hands items to the scenery.
 * Nearly everything is worked out afresh from the scene's time; only the place of a city is kept
 * between frames.
 */
#include "battle/picture/strategies.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/picture/scene_course.h"
#include "battle/picture/standards.h"

namespace battle {

using namespace course;

namespace {

constexpr float kBefore = 0.01f;  // whoever stands at the same place

// Like those who use the strategy, when such men can come so; else others whom their army has.
int KindOf(const SceneGuests& guests, const StrategyScene& effect, const Armies& armies) {
  // A kind that the scene names wins. Otherwise elephants and archers don't come, nor riders from
  // the flanks; in their stead comes the first of the three kinds below that the army has, say
  // spearmen if it has no swordsmen.
  if (guests.kind > 0) return guests.kind;
  const int users = effect.by != nullptr ? effect.by->SoldierType : kSwordsmen;
  const bool can_come = users != kElephants && users != kArchers &&
                        !(guests.where == Where::Flanks && users == kRiders);
  if (can_come) return users;
  const BattleTeamData& army = armies.TeamData(effect.mirrored ? kDefender : kAttacker);
  for (const int kind : {kSwordsmen, kSpearmen, kMilitia}) {
    if (army.HasKind(kind)) return kind;
  }
  return kSwordsmen;
}

// From the place of one of them.
Vec2 ComesFrom(const SceneGuests& guests, const StrategyScene& effect, int i) {
  // What is returned is a way, not a point: CollectGuests adds a share of it to the place where
  // the man will stand.
  if (guests.where == Where::Flanks) return ToLair(effect, i);
  if (guests.where == Where::Around) return Outward(i, guests.count);
  return {Forward(effect) * guests.ahead, 0};
}

// So much of the way round its pictures have gone; each kind keeps to its own.
float Step(const SceneThings& things, float time, int number) {
  const float step = time * things.pace + Scattered(number, kInStep);
  const auto kind = static_cast<float>(number % things.kinds);
  // The series holds its kinds one after another in equal runs. With 2 kinds, number 3 has the
  // second; at step 5.5 it is halfway through that, at (1 + 0.5) / 2 = 0.75.
  return (kind + step - std::floor(step)) / static_cast<float>(things.kinds);
}

// So far it has fallen over its foremost edge, when a strategy has failed.
void Topple(Item& thing, float since) {
  constexpr float kFalls = 0.35f, kFlat = 86, kFoot = 0.35f, kWide = 1.7f, kLow = 0.3f;
  // Before its time `since` is negative and the thing still stands.
  const float fallen = std::clamp(since / kFalls, 0.0f, 1.0f);
  const Vec2 size = thing.sprite->size;
  // A picture 200 by 100 counts as a wall: it isn't turned but pressed down, to 0.3 of its height
  // at the end.
  if (size.x > kWide * size.y) {  // walls fall on their face
    thing.scale.y *= 1 - (1 - kLow) * fallen * fallen;
    return;
  }
  thing.turn = -kFlat * fallen * fallen;
  const Vec2 edge{size.x * kFoot * std::abs(thing.scale.x) * kUnit, 0};
  // Turning goes round the foot of the picture, so the place is shifted by as much as the edge
  // would have moved. The edge then stays on its spot and the thing tips over it.
  thing.at += edge - Affine2::Place({}, thing.turn, {1, 1}) * edge;
}

}  // namespace

void StrategiesPicture::Load() {
  dust_ = FindSeries("effect-dust");
  charges_.Load();
}

// Where no dust rises.
bool StrategiesPicture::IsUnderWater(Vec2 at) const {
  return std::ranges::any_of(
      scenery_.Battle().Effects().Scenes(), [at](const StrategyScene& effect) {
        // The water has to be the first of a scene's things, or the scene counts as dry here and
        // in CollectThings.
        return effect.active && effect.works && effect.time < kShown &&
               SceneOf(effect.strategy).things[0].where == Where::Under && FloodOf(effect).Wets(at);
      });
}

// A camp stands where it is seen, and nobody fights behind the line of events.
Vec2 StrategiesPicture::PlaceOf(const StrategyScene& effect, Where where, int i, int count) const {
  constexpr float kFromEdge = 0.6f, kLowest = 0.355f;
  Vec2 spot = Spot(effect, where, i, count);
  if (where == Where::Camp)
    spot.x = std::clamp(spot.x, scenery_.Left() + kFromEdge, scenery_.Right() - kFromEdge);
  if (where == Where::Flanks || where == Where::Apart) {
    const CloseUp& seen = scenery_.Battle().GetView();
    // The nearest of them decides how far the group is raised, and each is raised as much, so they
    // keep their order. Numbers 2 and 0 must therefore be the nearest in what Spot gives. With the
    // middle at 0 and a view 6 high the limit is -2.13; a nearest man at -2.5 lifts the group by
    // 0.37.
    const float nearest = Spot(effect, where, where == Where::Flanks ? 2 : 0, count).y;
    spot.y += std::max(seen.Middle().y - kLowest * seen.Height() - nearest, 0.0f);
  }
  return spot;
}

// Whoever is attacked from both sides turns round.
bool StrategiesPicture::TurnsRound(const SoldierUnit& unit) const {
  constexpr float kSees = 0.35f;
  return std::ranges::any_of(scenery_.Battle().Effects().Scenes(),
                             [&](const StrategyScene& effect) {
                               // Only men behind the middle of the troop turn: with Forward at 1
                               // and the middle at 4, a man at 3 does and one at 5 doesn't.
                               return effect.active && effect.works && effect.time > kSees &&
                                      effect.time < kShown && effect.troop->Hero == unit.standard &&
                                      SceneOf(effect.strategy).guests.where == Where::Flanks &&
                                      (unit.at.x - effect.at.x) * Forward(effect) < 0;
                             });
}

// Night and storm lie on everything, and what burns shines in them.
void StrategiesPicture::CastLight() {
  constexpr float kFalls = 0.3f, kLifts = 0.5f;
  constexpr float kPalisade = 0.7f, kFaint = 0.4f;  // a camp's fires light the grass before it
  for (const StrategyScene& effect : scenery_.Battle().Effects().Scenes()) {
    if (!effect.active) continue;
    const TroopScene& scene = SceneOf(effect.strategy);
    const float strength =
        Lasts(effect.time, 0, Ends(effect), kFalls, kLifts) * scenery_.Seen(effect.at);
    scenery_.light.Darken(scene.field, strength);
    const Color night = Faded(scene.night, strength * static_cast<float>(scene.night.a) / 255);
    // Fires are lit only where a night falls: a scene without one, or one that is still in the
    // fog, ends here, though it has already darkened the field.
    if (night.a == 0) continue;
    scenery_.light.FallNight(night);
    if (!effect.works) continue;  // nothing caught fire
    for (const SceneThings& things : scene.things) {
      for (int i = 0; things.shines && i < things.count; ++i) {
        const Vec2 fire = PlaceOf(effect, things.where, i, things.count);
        // The same stay as in CollectThing, so the light comes and goes with the flame that casts
        // it.
        const float there = StayOf(effect, things, i).There(effect.time);
        if (things.where == Where::Camp) {
          scenery_.light.Burn(fire - Vec2{0, kPalisade}, there * kFaint);
        } else {
          scenery_.light.Burn(fire, there);
        }
      }
    }
  }
}

// On the grass around each fire.
void StrategiesPicture::CollectFirelight() {
  constexpr float kWide = 0.85f;
  constexpr Color kGlow{255, 146, 58, 170};
  const Series& pool = pictures_.Of("soil");
  if (pool.empty()) return;
  for (const Light::Fire& fire : scenery_.light.Fires()) {
    // The smaller pool lies on the larger one, which makes the middle brighter. A fire of strength
    // 0.4 gets pools scaled by 0.34 and 0.204.
    for (const float part : {1.0f, 0.6f}) {
      const float size = kWide * part * fire.strength;
      scenery_.Put({Depth::Water, pool.front(), fire.at, {size, size}, 0, kGlow, true});
    }
  }
}

void StrategiesPicture::Collect() {
  city_.reset();
  // Items of the last frame point to these cut pictures, so they may go only once that frame has
  // been drawn.
  torrents_.clear();
  // Once for the frame and not for each scene, as the light holds the fires of them all.
  CollectFirelight();
  for (const StrategyScene& effect : scenery_.Battle().Effects().Scenes()) {
    if (!effect.active || scenery_.Seen(effect.at) <= 0) continue;
    const TroopScene& scene = SceneOf(effect.strategy);
    for (const SceneThings& things : scene.things) {
      if (things.name == nullptr) continue;
      if (things.where == Where::Under) {
        CollectUnder(effect, things);
      } else if (things.where == Where::Home) {
        CollectHome(effect, things);
      } else {
        CollectThings(effect, things);
      }
    }
    CollectGuests(effect, scene.guests);
    if (scene.volley != nullptr) volleys_.Collect(effect, *scene.volley);
    if (scene.trace != nullptr && effect.works) CollectTrace(effect, *scene.trace);
    if (scene.charges) charges_.Collect(effect);
  }
}

// Water runs through the troop from its first rank to the last, and the ground drinks it.
void StrategiesPicture::CollectUnder(const StrategyScene& effect, const SceneThings& things) {
  constexpr float kSeepsAway = 0.9f;
  const Series& series = pictures_.Of(things.name);
  // 0 until the strategy ends, then up to 1 in 0.9 seconds; the water fades by as much, and at 1
  // nothing is put.
  const float went = std::clamp((effect.time - Ends(effect)) / kSeepsAway, 0.0f, 1.0f);
  const Flood flood = FloodOf(effect);
  if (series.empty() || flood.size.x <= 0 || went >= 1) return;
  const draw::Sprite* water = flood.rises > 0 ? series.front() : series.back();
  const auto put = [&](const draw::Sprite* part, float seen) {
    scenery_.Put({Depth::Water,
                  part,
                  flood.at,
                  {flood.runs * flood.size.x, flood.rises * flood.size.y},
                  0,
                  Faded({}, (1 - went) * seen)});
  };
  if (flood.rises > 0) return put(water, 1);
  // It comes out of the river: one can't say where the one ends and the other begins.
  constexpr float kRiver = 1.2f, kBank = 0.98f;
  // The picture is cut into strips. The first reaches up to kBank and is seen in full; the ten
  // after it share the way to kRiver, each fainter by a tenth, so that the one ending at 1.09 has
  // 0.5 and the last nothing.
  constexpr int kSteps = 10;
  const float high = water->size.y * kUnit * flood.size.y;
  // Turns a height on the field into a part of the picture. With the pivot at 0, the flood at -0.5
  // and `high` at 2, the height 0.98 gives 0.74.
  const auto part_at = [&](float y) {
    return std::clamp(water->pivot.y + (y - flood.at.y) / high, 0.01f, 1.0f);
  };
  float from = 0;
  for (int step = 0; step <= kSteps; ++step) {
    const float out = static_cast<float>(step) / kSteps,
                to = part_at(kBank + (kRiver - kBank) * out);
    // Strips of no height are left out, since Between would divide by zero. The item keeps a
    // pointer to the strip until it is drawn, so torrents_ must not move its elements as it grows.
    if (to > from) put(&torrents_.emplace_back(Between(*water, from, to)), 1 - out);
    from = to;
  }
}

void StrategiesPicture::CollectTrace(const StrategyScene& effect, const SceneTrace& trace) {
  constexpr float kComes = 1.2f, kGrowsOver = 1.4f, kShortest = 0.6f, kSinks = 0.5f;
  constexpr Vec2 kFarther{0.1f, 0.3f};
  constexpr float kBack = 0.2f;  // from those whom they face
  const Series &soil = pictures_.Of(trace.ground), &series = pictures_.Of(trace.name);
  if (soil.empty() || series.empty()) return;
  const float there = Lasts(effect.time, kFirst, kTraces, kComes, kGrowsOver);
  // `whole` is half the picture's size on the field, because `reach` is measured from the middle:
  // a picture 400 pixels wide gives 2, and a reach of 2 then needs a scale of 1.
  const Vec2 reach = effect.reach + kFarther, whole = soil.front()->size * (kUnit / 2);
  scenery_.Put({Depth::Soil,
                soil.front(),
                effect.at - Vec2{Forward(effect) * kBack, 0},
                {reach.x / whole.x, reach.y / whole.y},
                0,
                Faded(trace.soil, there)});
  for (int i = 0; i < trace.count; ++i) {
    const float lasts = kTraces - kShown - kSinks;
    // They don't all go at once: each lasts at least 0.6 of the span, and one with 0.5 from
    // Scattered lasts 0.8 of it.
    const float ends = kShown + lasts * (kShortest + (1 - kShortest) * Scattered(i, kInTime));
    const float size = trace.size * Lasts(effect.time, kShown, ends, kSinks, kSinks) *
                       (1 - 0.5f * Scattered(i, kInSize));
    if (size <= 0) continue;
    const Vec2 at = Spot(effect, Where::Among, i, trace.count);
    // Moving traces start at different pictures, so they aren't in step. Those with no pace get no
    // offset and stay on one picture.
    const draw::Sprite* picture = Turning(
        series, effect.time * trace.pace + Scattered(i, kInStep) * (trace.pace > 0 ? 1 : 0));
    scenery_.Put({{trace.flat ? Depth::Water : Depth::Standing, at.y},
                  picture,
                  at,
                  {size, size},
                  0,
                  Color(),
                  trace.shines});
  }
}

// On the free ground behind its lord's men and their standard.
Vec2 StrategiesPicture::HomeOf(const StrategyScene& effect) const {
  constexpr float kBehind = 2.5f, kFromEdge = 1.2f, kFromEnemy = 4.35f;
  const float outward = Forward(effect);
  const std::optional<Extent> men = effect.by != nullptr ? ExtentOf(*effect.by) : std::nullopt;
  const Vec2 at = men ? men->middle + Vec2{outward * (men->reach.x + kBehind), 0}
                      : effect.at + Vec2{outward * kFromEnemy, 0};
  // Multiplied by `outward`, both sides count upward from the middle and one min serves for both.
  // To the left, with the view's end at -8, the edge is 6.8, and a place at -7 is drawn in to
  // -6.8.
  const float edge = (outward > 0 ? scenery_.Right() : scenery_.Left()) * outward - kFromEdge;
  return {std::min(at.x * outward, edge) * outward, at.y};
}

// A city comes out of the haze, and is gone in it.
void StrategiesPicture::CollectHome(const StrategyScene& effect, const SceneThings& things) {
  constexpr float kClears = 0.08f;
  // HomeOf depends on the view and on where the men stand, so the city would slide along with them
  // if it were asked again. The scene's number tells when a new place is due.
  if (home_of_ != effect.number) home_ = HomeOf(effect);  // it stays where it was built
  home_of_ = effect.number;
  const float there = Lasts(effect.time, kFirst, Ends(effect), kClears, kClears);
  const Series& series = pictures_.Of(things.name);
  if (there <= 0 || series.empty()) return;
  const float outward = Forward(effect);
  const Vec2 size = series.front()->size * (things.size * kUnit);
  // The ground that the picture covers, from its foot up and to both sides of home_; it is set
  // only in frames where the city is shown.
  city_ = {home_.x - size.x / 2, home_.y, size.x, size.y};
  scenery_.Put(
      {home_.y, series.front(), home_, Vec2{-outward, 1} * things.size, 0, Faded({}, there)});
}

// Whoever stands in the water, friend or foe.
void StrategiesPicture::CollectWading(const StrategyScene& effect, const SceneThings& things) {
  constexpr float kHorse = 1.6f, kElephant = 2.2f;
  const Flood flood = FloodOf(effect);
  for (const SoldierUnit& man : scenery_.Battle().Soldiers()) {
    // Only those who stand in it stir the water: not the fallen, nor a man in the air.
    if (!man.shown || man.lost || man.Lies() || man.Flight() > 0) continue;
    if (!flood.Wets(man.at)) continue;
    // A copy, as the size is changed for this man alone; the scene's own entry serves the next one
    // too.
    SceneThings water = things;
    if (man.SoldierType == kRiders) water.size *= kHorse;
    if (man.SoldierType == kElephants) water.size *= kElephant;
    // His own number and not his turn in the loop, so his ripples stay the same when others drop
    // out.
    CollectThing(effect, water, man.at, Number(man), Forward(effect));
  }
}

// Flames go along with those whom they have caught, and rise behind them.
void StrategiesPicture::CollectBurning(const StrategyScene& effect, const SceneThings& things) {
  constexpr float kBelt = 0.16f, kSaddle = 0.5f, kLow = 0.06f;
  const Series& series = pictures_.Of(things.name);
  if (series.empty() || !effect.works) return;
  for (const SoldierUnit* man : effect.troop->Units) {
    // Of the burning only those with an odd number carry a flame, about half of them.
    if (man->lost || man->GetMood() != SoldierUnit::Burns || Number(*man) % 2 == 0) continue;
    const Vec2 at = man->at;
    const float high = man->IsDown() ? kLow : man->IsMounted() ? kSaddle : kBelt;
    const float back = man->faces_left ? kLow : -kLow;
    // A little farther away than the man, so he is drawn over his flame; `back` shifts it to the
    // side he looks away from.
    scenery_.Put({at.y + kBefore,
                  Turning(series, effect.time * things.pace + man->pace * 40),
                  at + Vec2{back, high},
                  {things.size, things.size},
                  0,
                  Color(),
                  true});
  }
}

void StrategiesPicture::CollectThings(const StrategyScene& effect, const SceneThings& things) {
  const float forward = Forward(effect);
  if (things.where == Where::OnThem) return CollectBurning(effect, things);
  if (things.where == Where::AtFeet) {
    if (effect.works) CollectWading(effect, things);
    return;
  }
  if (things.where == Where::Camp && !effect.works) return;  // it never burns
  if (things.shines && Misses(effect)) return;  // no fire catches, no lightning strikes
  // Stakes come to light where the water is, not on dry ground.
  const bool flooded = SceneOf(effect.strategy).things[0].where == Where::Under;
  const bool in_water =
      things.where == Where::Afloat || (flooded && effect.works && things.where == Where::Among);
  for (int i = 0; i < things.count; ++i) {
    Vec2 spot = PlaceOf(effect, things.where, i, things.count);
    // As the water spreads, things come into it one by one; those on ground that is still dry are
    // left out.
    if (in_water && !FloodOf(effect).Wets(spot)) continue;
    if (Misses(effect)) spot = Missed(effect, spot);
    const bool turned = things.where == Where::Front || things.where == Where::Apart;
    SceneThings grown = things;  // waves grow with the water that carries them
    // With `flowed` at 0.5 a wave has half its size. The copy keeps the scene's own entry as it
    // was.
    if (things.where == Where::Front) grown.size *= FloodOf(effect).flowed;
    CollectThing(effect, grown, spot, i, turned ? -forward : forward);
  }
}

// Each comes in its own time: it grows out of the ground, and sinks back.
void StrategiesPicture::CollectThing(const StrategyScene& effect, const SceneThings& things,
                                     Vec2 at, int number, float looks) {
  constexpr float kSprings = 0.2f, kThins = 0.35f;  // smoke is solid until it goes
  const Stay stay = StayOf(effect, things, number);
  const float there = stay.There(effect.time);
  const int user = ArmyOf(effect, scenery_.Battle().PlayerTeam());
  const Series& series = pictures_.Of(things.name, things.theirs ? 1 - user : user);
  if (there <= 0 || series.empty()) return;
  // What shines but has no pace is there at full size from its first moment, and every second one
  // is mirrored.
  const bool flashes = things.shines && things.pace == 0;
  if (flashes && number % 2 == 1) looks = -looks;
  // The sine lets it spring up faster in the middle of its growth: halfway it is 0.5 * 1.2 = 0.6,
  // and at 1 it is just 1.
  const float high =
      flashes ? 1 : there * (1 + kSprings * std::sin(std::numbers::pi_v<float> * there));
  // With `uneven` at 0.5 the sizes go from 0.7 to 1.2 for values from 0 to 1; at 0.6 the size is
  // unchanged.
  const float size = things.size * (1 + things.uneven * (Scattered(number, kInSize) - 0.6f));
  const float clear = things.lingers > 0 ? (stay.ends - effect.time) / kThins : 1;
  const draw::Sprite* picture = things.pace > 0
                                    ? Turning(series, Step(things, effect.time, number))
                                    : series[static_cast<size_t>(number) % series.size()];
  Item thing{at.y - kBefore,   picture,      at, Vec2{looks * high, high} * size, 0,
             Faded({}, clear), things.shines};
  // Each falls as long after the blow as it came after kFirst: one that began 0.2 later also
  // topples 0.2 later.
  if (things.topples && !effect.works) Topple(thing, effect.time - kBlow - stay.begins + kFirst);
  if (things.where == Where::Camp && things.shines) CollectBlaze(thing);
  scenery_.Put(thing);
  if (IsLarge(things)) CollectPuff(thing, effect.time - stay.begins, stay.ends - effect.time);
}

// The sky and the smoke over what burns in a camp are lit from below.
void StrategiesPicture::CollectBlaze(const Item& fire) {
  constexpr float kHigh = 0.4f, kFarther = 1;
  constexpr Vec2 kRound{1, 2};  // the pool lies flat elsewhere
  constexpr Color kGlow{255, 128, 48, 56};
  const Series& pool = pictures_.Of("soil");
  if (pool.empty()) return;
  const float there = std::abs(fire.scale.y);
  // Three pools, one on another, so the glow is strongest in the middle. They shrink with the
  // fire, and lie far enough behind it that the flame is drawn over them.
  for (const float size : {1.9f, 1.3f, 0.8f}) {
    scenery_.Put({fire.depth.Behind(kFarther), pool.front(), fire.at + Vec2{0, kHigh * there},
                  kRound * (size * there), 0, kGlow, true});
  }
}

// What is large is there and gone at once, in dust.
void StrategiesPicture::CollectPuff(const Item& thing, float since, float left) {
  constexpr float kPuff = 0.6f, kWidest = 1.5f;
  // On coming the cloud runs through the whole series in 0.6 seconds. For the end it starts 0.3
  // before the thing is gone and gets only halfway: with 0.15 left it is at 0.25.
  const float part = (left < kPuff / 2 ? kPuff / 2 - left : since) / kPuff;
  const Series& clouds = pictures_.Of("impact");
  if (part >= 1 || clouds.empty()) return;
  const float wide =
      std::min(std::abs(thing.scale.x) * thing.sprite->size.x / clouds.front()->size.x, kWidest);
  scenery_.Put(
      {thing.depth.Behind(-kBefore), Turning(clouds, part), thing.at, {wide, wide}, 0, Color()});
}

// They run up out of a cloud of dust, do what they came for, and are gone in another. Those who
// were expected turn back at once.
void StrategiesPicture::CollectGuests(const StrategyScene& effect, const SceneGuests& guests) {
  constexpr float kSets = 0.1f, kApart = 0.3f, kRun = 0.6f, kBack = 0.45f, kSteps = 1.7f;
  constexpr float kPuff = 0.4f, kTorchlit = 0.85f, kLeap = 0.55f;
  const Light& light = scenery_.light;
  const int army = ArmyOf(effect, scenery_.Battle().PlayerTeam());
  const int kind = KindOf(guests, effect, scenery_.Battle().Troops());
  // In a duel he takes the number after the last guest. He belongs to the other army and comes
  // from the opposite side; without a duel -1 matches nobody.
  const int rival = effect.duel ? guests.count : -1;  // whom the others send against him
  for (int i = 0; i < std::max(guests.count, rival + 1); ++i) {
    const SoldierPictures::Kind& figure = soldiers_.Of(i == rival ? 1 - army : army, kind);
    const float apart = kApart * Scattered(i, kInTime);
    // Both ends move by the same `apart`, so each stays equally long. With `apart` at 0.15 and
    // `after` at 0 he begins at 0.25 and leaves 0.15 before the scene ends.
    const float begins = kSets + apart + guests.after, ends = Ends(effect) - kApart + apart;
    const float seen = std::min(effect.time - begins, ends - effect.time);
    if (seen <= 0) continue;
    const Vec2 way = ComesFrom(guests, effect, i) * (i == rival ? -1.0f : 1.0f);
    Vec2 spot = PlaceOf(effect, guests.where, i, guests.count);
    // With the way taken off, their run begins at the very spot where they knelt and ends one way
    // nearer.
    if (guests.where == Where::Apart) spot -= way;  // there they were seen kneeling
    // 1 is a whole way off, 0 or less is in place. The first term brings him in, halfway after 0.3
    // seconds; the second takes him out in the last 0.45.
    const float away =
        std::max(1 - (effect.time - begins) / kRun, 1 - (ends - effect.time) / kBack);
    // The duel's value says whether the rival is the one who falls. Whoever falls no longer runs,
    // so he stays where he was struck.
    const bool falls = effect.duel && effect.time > kBlow && *effect.duel == (i == rival);
    const bool runs = away > 0 && !falls, returns = effect.time > ends - kBack;
    Vec2 at = spot + way * (runs ? away : 0);
    at.y = std::min(at.y, CloseUp::kFar);  // nobody walks on the river
    const float looks = runs          ? (returns ? way.x : -way.x)
                        : effect.duel ? -way.x
                                      : effect.at.x - at.x;
    const bool fights = effect.duel && effect.time < kBlow;
    // The order matters: a fall goes before running, and running before the fight, so nobody
    // strikes while he is still on his way.
    const anim::Clip* clip = figure.clips[SoldierUnit::Plain][falls    ? SoldierUnit::Die
                                                              : runs   ? SoldierUnit::Run
                                                              : fights ? SoldierUnit::Attack
                                                                       : guests.busy];
    if (clip == nullptr) continue;
    constexpr float kDown = 0.6f, kLies = 0.99f;
    // Held at 0.99, because only the fraction is used below and 1 would put him back on his feet.
    const float part = falls ? std::min((effect.time - kBlow) / kDown, kLies)
                             : effect.time * kSteps + Scattered(i, kInStep);
    const Vec2 facing{looks < 0 ? -guests.size : guests.size, guests.size};
    // Those from the flanks leap in, not out. The arc is 0 at both ends and highest halfway, 4 *
    // 0.55 * 0.5 * 0.5 = 0.55; the shadow stays on the ground.
    const float leap = guests.where == Where::Flanks && !returns ? std::clamp(away, 0.0f, 1.0f) : 0;
    const Vec2 above{0, 4 * kLeap * leap * (1 - leap)};
    if (figure.shadow != nullptr)
      scenery_.Put({at.y + 0.01f, figure.shadow, at, facing, 0, Color()});
    scenery_.Put({at.y, clip->frames.front().At(part - std::floor(part)), at + above, facing, 0,
                  light.On(at, {},
                           !light.IsNight() ? 1
                           : guests.torches ? kTorchlit
                                            : 0),
                  true});
    if (guests.torches) CollectTorch(at, facing, part);
    // `seen` counts up after he comes and down before he goes, so one test gives dust for both,
    // the second time with its pictures running backward.
    if (seen < kPuff && !dust_.empty()) {
      scenery_.Put({at.y - 0.01f, Turning(dust_, seen / kPuff), at, {1.3f, 1.3f}, 0, Color()});
    }
  }
}

void StrategiesPicture::CollectTorch(Vec2 at, Vec2 facing, float part) {
  constexpr Vec2 kHand{0.21f, 0.25f};
  const Series& torch = pictures_.Of("torch");
  if (torch.empty()) return;
  // `facing` carries both size and side, so the hand moves over when the man is mirrored and the
  // torch stays in it.
  const Vec2 hand = at + Vec2{kHand.x * facing.x, kHand.y * facing.y};
  scenery_.Put({at.y - kBefore, Turning(torch, part), hand, facing, 0, Color(), true});
}

}  // namespace battle
