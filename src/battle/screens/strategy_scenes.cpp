/*
 * Turns the strategy scenes of a battle into items to be drawn, afresh in each frame.
 * CollectScenes walks through the active effects, looks up the scene of each and hands its things,
 * guests, volley, trace and charge to their own collectors. These take times and places from the
 * course functions and pictures from the cache behind Pictures, and add to items_, or to foremost_
 * for a charge. What looks like chance comes from Scattered and from a man's pace, so a thing
 * stays the same from frame to frame.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/screens/battle_picture.h"
#include "battle/screens/scene_course.h"

// Paints what a strategy does to a troop, moment by moment.
using namespace battle;
using namespace battle::course;

namespace {

constexpr float kBefore = 0.01f;  // whoever stands at the same place
constexpr float kTraces = 4.2f;   // until grass is over all that a strategy leaves

// Everybody has his own pace.
int Number(const SoldierUnit& man) {
  // Stands in for an index wherever a man needs a steady choice of his own: a pace of 0.5 gives
  // 5000. While his pace stays, the same men burn, carry arrows and come late.
  return static_cast<int>(man.pace * 1e4f);
}

// Like those who use the strategy, when such men can come so.
int KindOf(const SceneGuests& guests, const BattleEffectObject& effect) {
  // A kind above 0 is taken as it is; 0 leaves the choice to whoever uses the strategy. Elephants
  // and archers are then replaced by swordsmen, and so are riders when they would come from the
  // flanks.
  if (guests.kind > 0) return guests.kind;
  const int users = effect.by != nullptr ? effect.by->SoldierType : kSwordsmen;
  const bool can_come = users != kElephants && users != kArchers &&
                        !(guests.where == Where::Flanks && users == kRiders);
  return can_come ? users : kSwordsmen;
}

// From the place of one of them.
Vec2 ComesFrom(const SceneGuests& guests, const BattleEffectObject& effect, int i) {
  // An offset from a guest's place to where his run begins, not a point on the field. For the
  // flanks it depends on whether his number is even, as his place does, so he comes from his own
  // side.
  if (guests.where == Where::Flanks) return ToLair(effect, i);
  if (guests.where == Where::Around) return Outward(i, guests.count);
  return {Forward(effect) * guests.ahead, 0};
}

}  // namespace

// Where no dust rises.
bool BattlePicture::IsUnderWater(Vec2 at) const {
  // Looks at the first thing of a scene and no other, so a scene with a flood has to list the
  // water there. Dust would otherwise rise from wet ground.
  return std::ranges::any_of(battle_->Effects().All(), [at](const BattleEffectObject& effect) {
    return effect.active && effect.EffectId == BattleEffectObject::EFF_SCENE && effect.works &&
           effect.time < kShown && SceneOf(effect.TacticsId).things[0].where == Where::Under &&
           FloodOf(effect).Wets(at);
  });
}

// The picture of a series that goes round.
const draw::Sprite* BattlePicture::Turning(const Sprites& series, float part) {
  // Whole rounds drop out, and floor lets negative parts go round as well: in a series of four,
  // 2.5 gives picture 2 and -0.25 gives picture 3. The series must not be empty, which callers
  // check first.
  return series[static_cast<size_t>((part - std::floor(part)) * static_cast<float>(series.size()))];
}

// Asked for in every frame, by names that stay.
const BattlePicture::Sprites& BattlePicture::Pictures(std::string_view name, int army) {
  // The entry is made before the search and kept even when nothing is found, so a missing picture
  // isn't looked for again in every frame. A name ending in a dash takes the army's own ending. If
  // no series with "scene-" before it exists, the plain name is tried, without that ending.
  const auto [found, is_new] = pictures_.try_emplace({name, army});
  if (!is_new) return found->second;
  const char* own = name.ends_with('-') ? kArmies[army] : "";
  found->second = Series(fmt::format("scene-{}{}", name, own));
  if (found->second.empty()) found->second = Series(name);
  return found->second;
}

// A camp stands where it is seen, and nobody fights behind the line of events.
Vec2 BattlePicture::PlaceOf(const BattleEffectObject& effect, Where where, int i, int count) const {
  constexpr float kFromEdge = 0.6f, kLowest = 0.355f;
  Vec2 spot = Spot(effect, where, i, count);
  if (where == Where::Camp) spot.x = std::clamp(spot.x, left_ + kFromEdge, right_ - kFromEdge);
  if (where == Where::Flanks || where == Where::Apart) {
    const CloseUp& seen = battle_->GetView();
    // For the flanks, number 2 is the first in the lower rank, so it tells how far all must rise.
    // Everybody gets the same lift, which keeps the ranks in shape: if it stands at 0.5 and the
    // lowest line is 0.8, all go up by 0.3. A group that is high enough stays.
    const float nearest = Spot(effect, where, where == Where::Flanks ? 2 : 0, count).y;
    spot.y += std::max(seen.Middle().y - kLowest * seen.Height() - nearest, 0.0f);
  }
  return spot;
}

// Whoever is attacked from both sides turns round.
bool BattlePicture::TurnsRound(const SoldierUnit& unit) const {
  constexpr float kSees = 0.35f;
  return std::ranges::any_of(battle_->Effects().All(), [&](const BattleEffectObject& effect) {
    if (!effect.active || effect.EffectId != BattleEffectObject::EFF_SCENE || !effect.works)
      return false;
    // The product is negative for those on the rear side of the troop's middle, whichever way it
    // faces. They turn to the guests behind them while the others keep looking ahead.
    return effect.time > kSees && effect.time < kShown && effect.troop->Hero == unit.standard &&
           SceneOf(effect.TacticsId).guests.where == Where::Flanks &&
           (unit.Seen().x - effect.at.x) * Forward(effect) < 0;
  });
}

void BattlePicture::CollectScenes() {
  // CollectHome sets it again while a city is to be seen; without this the place of the last one
  // would remain after it is gone.
  city_.reset();
  CollectFirelight();
  for (const BattleEffectObject& effect : battle_->Effects().All()) {
    if (!effect.active || effect.EffectId != BattleEffectObject::EFF_SCENE) continue;
    // A scene wholly in the mist adds nothing, not even its guests or its volley.
    if (Seen(effect.at) <= 0) continue;
    const Scene& scene = SceneOf(effect.TacticsId);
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
    if (scene.volley != nullptr) CollectVolley(effect, *scene.volley);
    if (scene.trace != nullptr && effect.works) CollectTrace(effect, *scene.trace);
    if (scene.charges) CollectCharge(effect);
  }
}

// Who uses it fights for the army that the enemy's troop doesn't.
int BattlePicture::ColorOfUser(const BattleEffectObject& scene) const {
  // An effect that isn't mirrored comes from the attacker. If the player attacks, that gives 1,
  // the index of his colour; if he defends, 0.
  return (scene.mirrored ? kDefender : kAttacker) == battle_->PlayerTeam() ? 1 : 0;
}

// Water runs through the troop from its first rank to the last, and the ground drinks it.
void BattlePicture::CollectUnder(const BattleEffectObject& effect, const SceneThings& things) {
  constexpr float kSeepsAway = 0.9f;
  const Sprites& series = Pictures(things.name);
  // Stays 0 until the scene ends and then grows to 1 within 0.9: at 0.45 after the end, half of
  // the water is still seen.
  const float went = std::clamp((effect.time - Ends(effect)) / kSeepsAway, 0.0f, 1.0f);
  const Flood flood = FloodOf(effect);
  if (series.empty() || flood.size.x <= 0 || went >= 1) return;
  // One picture is stretched over the whole flood. The first value is the depth, where more means
  // farther back, so the water lies beneath whatever has kBeneath or less.
  items_.push_back({2 * kBeneath,
                    series.front(),
                    flood.at,
                    {flood.runs * flood.size.x, flood.size.y},
                    0,
                    Faded({}, 1 - went)});
}

void BattlePicture::CollectTrace(const BattleEffectObject& effect, const SceneTrace& trace) {
  constexpr float kComes = 1.2f, kGrowsOver = 1.4f, kShortest = 0.6f, kSinks = 0.5f;
  constexpr Vec2 kFarther{0.1f, 0.3f};
  constexpr float kBack = 0.2f;  // from those whom they face
  const Sprites &soil = Pictures(trace.ground), &series = Pictures(trace.name);
  if (soil.empty() || series.empty()) return;
  const float there = Lasts(effect.time, kFirst, kTraces, kComes, kGrowsOver);
  // Half the picture's size on the field, since the reach is counted from the middle too: with a
  // half width of 2 and a reach of 3, the soil is drawn at 1.5.
  const Vec2 reach = effect.reach + kFarther, whole = soil.front()->size * (kUnit / 2);
  items_.push_back({2 * kBeneath + 1,
                    soil.front(),
                    effect.at - Vec2{Forward(effect) * kBack, 0},
                    {reach.x / whole.x, reach.y / whole.y},
                    0,
                    Faded(trace.soil, there)});
  for (int i = 0; i < trace.count; ++i) {
    // What grows on the soil begins at kShown, when the scene is over, and ends after 60 to 100
    // percent of the time left. Taking off kSinks lets the last of it be gone before the soil is.
    const float lasts = kTraces - kShown - kSinks;
    const float ends = kShown + lasts * (kShortest + (1 - kShortest) * Scattered(i, kInTime));
    const float size = trace.size * Lasts(effect.time, kShown, ends, kSinks, kSinks) *
                       (1 - 0.5f * Scattered(i, kInSize));
    if (size <= 0) continue;
    const Vec2 at = Spot(effect, Where::Among, i, trace.count);
    // Without a pace the part is 0 for all of them, so they show the first picture and stand
    // still.
    const draw::Sprite* picture = Turning(
        series, effect.time * trace.pace + Scattered(i, kInStep) * (trace.pace > 0 ? 1 : 0));
    items_.push_back({at.y + (trace.flat ? 2 * kBeneath : 0),
                      picture,
                      at,
                      {size, size},
                      0,
                      Color(),
                      trace.shines});
  }
}

// On the free ground behind those who fight for its lord.
Vec2 BattlePicture::HomeOf(const BattleEffectObject& effect) const {
  // Front and edge are multiplied by the direction, so that one min serves both sides. With
  // outward -1, a front at 2 and an edge of sight at -6, it compares 2.35 with 4.8 and returns
  // -2.35. The city thus stays in sight even when the front is close to the edge.
  constexpr float kBehind = 4.35f, kFromEdge = 1.2f;  // the enemy's front
  const float outward = Forward(effect);
  const float front = effect.troop != nullptr ? effect.troop->Front().x : effect.at.x;
  const float edge = (outward > 0 ? right_ : left_) * outward - kFromEdge;
  return {std::min((front + outward * kBehind) * outward, edge) * outward, effect.at.y};
}

// A city comes out of the haze, and is gone in it.
void BattlePicture::CollectHome(const BattleEffectObject& effect, const SceneThings& things) {
  constexpr float kClears = 0.08f;
  // HomeOf measures from the troop's front, so asking again in each frame would let the city move
  // along with the troop. The number of the effect tells when a new one is to be built.
  if (home_of_ != effect.number) home_ = HomeOf(effect);  // it stays where it was built
  home_of_ = effect.number;
  const float there = Lasts(effect.time, kFirst, Ends(effect), kClears, kClears);
  const Sprites& series = Pictures(things.name);
  if (there <= 0 || series.empty()) return;
  const float outward = Forward(effect);
  const Vec2 size = series.front()->size * (things.size * kUnit);
  city_ = {home_.x - size.x / 2, home_.y, size.x, size.y};
  items_.push_back(
      {home_.y, series.front(), home_, Vec2{-outward, 1} * things.size, 0, Faded({}, there)});
}

// Whoever stands in the water, friend or foe.
void BattlePicture::CollectWading(const BattleEffectObject& effect, const SceneThings& things) {
  constexpr float kHorse = 1.6f, kElephant = 2.2f;
  const Flood flood = FloodOf(effect);
  for (const SoldierUnit& man : battle_->Soldiers()) {
    // Those who lie or are in flight through the air get no ripples, nor do those who are lost.
    if (!man.shown || man.lost || man.Lies() || man.Flight() > 0) continue;
    if (!flood.Wets(man.Seen())) continue;
    // A copy, because the size changes with the man; the scene's own entry is shared by all.
    SceneThings water = things;
    if (man.SoldierType == kRiders) water.size *= kHorse;
    if (man.SoldierType == kElephants) water.size *= kElephant;
    CollectThing(effect, water, man.Seen(), Number(man), Forward(effect));
  }
}

// Flames go along with those whom they have caught.
void BattlePicture::CollectBurning(const BattleEffectObject& effect, const SceneThings& things) {
  constexpr float kShoulder = 0.3f, kSaddle = 0.6f, kLow = 0.06f;
  const Sprites& series = Pictures(things.name);
  if (series.empty() || !effect.works) return;
  for (const SoldierUnit* man : effect.troop->Units) {
    // Of those in the mood to burn, the ones with odd numbers get a flame, so fire doesn't hide
    // the whole troop.
    if (man->lost || man->GetMood() != SoldierUnit::Burns || Number(*man) % 2 == 0) continue;
    const Vec2 at = man->Seen();
    const float high = man->IsDown() ? kLow : man->IsMounted() ? kSaddle : kShoulder;
    const float back = man->faces_left ? kLow : -kLow;
    items_.push_back({at.y - kBefore,
                      Turning(series, effect.time * things.pace + man->pace * 40),
                      at + Vec2{back, high},
                      {things.size, things.size},
                      0,
                      Color(),
                      true});
  }
}

void BattlePicture::CollectThings(const BattleEffectObject& effect, const SceneThings& things) {
  const float forward = Forward(effect);
  // What clings to men takes its places from them and leaves the count of the scene unused; the
  // rest is placed by number below.
  if (things.where == Where::OnThem) return CollectBurning(effect, things);
  if (things.where == Where::AtFeet) {
    if (effect.works) CollectWading(effect, things);
    return;
  }
  if (things.where == Where::Camp && !effect.works) return;  // it never burns
  for (int i = 0; i < things.count; ++i) {
    Vec2 spot = PlaceOf(effect, things.where, i, things.count);
    // Tested before a miss moves the spot, so it is the place within the flood that counts.
    if (things.where == Where::Afloat && !FloodOf(effect).Wets(spot)) continue;
    if (Misses(effect)) spot = Missed(effect, spot);
    const bool turned = things.where == Where::Front || things.where == Where::Apart;
    CollectThing(effect, things, spot, i, turned ? -forward : forward);
  }
}

// So far it has fallen over its foremost edge, when a strategy has failed.
void BattlePicture::Topple(Item& thing, float since) {
  constexpr float kFalls = 0.35f, kFlat = 86, kFoot = 0.35f, kWide = 1.7f, kLow = 0.3f;
  // Squared below, so the fall gets faster: after 0.175, half of its time, a tall thing has turned
  // by a quarter of 86 degrees, 21.5. Before the fall the clamp holds it upright.
  const float fallen = std::clamp(since / kFalls, 0.0f, 1.0f);
  const Vec2 size = thing.sprite->size;
  if (size.x > kWide * size.y) {  // walls fall on their face
    thing.scale.y *= 1 - (1 - kLow) * fallen * fallen;
    return;
  }
  thing.turn = -kFlat * fallen * fallen;
  // Turning goes round the foot, which would lift the foremost edge off its place. The way this
  // edge would move is added back, so the thing tips over it.
  const Vec2 edge{size.x * kFoot * std::abs(thing.scale.x) * kUnit, 0};
  thing.at += edge - Affine2::Place({}, thing.turn, {1, 1}) * edge;
}

// Each comes in its own time: it grows out of the ground, and sinks back.
void BattlePicture::CollectThing(const BattleEffectObject& effect, const SceneThings& things,
                                 Vec2 at, int number, float looks) {
  constexpr float kSprings = 0.2f;
  const Stay stay = StayOf(effect, things, number);
  const float there = stay.There(effect.time);
  const int user = ColorOfUser(effect);
  const Sprites& series = Pictures(things.name, things.theirs ? 1 - user : user);
  if (there <= 0 || series.empty()) return;
  const bool flashes = things.shines && things.pace == 0;
  if (flashes && number % 2 == 1) looks = -looks;
  // The sine gives a push on the way up and is 0 at both ends, so the full height is met exactly:
  // halfway there the thing has 0.6 of its height instead of 0.5. A flash has no time to grow and
  // is there whole.
  const float high =
      flashes ? 1 : there * (1 + kSprings * std::sin(std::numbers::pi_v<float> * there));
  // With `uneven` at 0.5 sizes run from 0.7 to 1.2 of the given one, more of them below it than
  // above.
  const float size = things.size * (1 + things.uneven * (Scattered(number, kInSize) - 0.6f));
  // Falls from 1 to 0 over the last `lingers` of the stay, and is above 1 before that.
  const float clear = things.lingers > 0 ? (stay.ends - effect.time) / things.lingers : 1;
  const draw::Sprite* picture =
      things.pace > 0 ? Turning(series, effect.time * things.pace + Scattered(number, kInStep))
                      : series[static_cast<size_t>(number) % series.size()];
  Item thing{at.y - kBefore,   picture,      at, Vec2{looks * high, high} * size, 0,
             Faded({}, clear), things.shines};
  // Each falls as late after the blow as it came after kFirst, so the row goes down in the order
  // in which it rose. The item is a copy still, and has to be changed before it is added.
  if (things.topples && !effect.works) Topple(thing, effect.time - kBlow - stay.begins + kFirst);
  items_.push_back(thing);
  if (IsLarge(things)) CollectPuff(thing, effect.time - stay.begins, stay.ends - effect.time);
}

// What is large is there and gone at once, in dust.
void BattlePicture::CollectPuff(const Item& thing, float since, float left) {
  constexpr float kPuff = 0.6f, kWidest = 1.5f;
  // On arrival the cloud runs through its whole series in 0.6. In the last 0.3 it starts anew and
  // gets halfway: with 0.15 left, it is at a quarter. In between the part is 1 or more and nothing
  // is drawn.
  const float part = (left < kPuff / 2 ? kPuff / 2 - left : since) / kPuff;
  const Sprites& clouds = Pictures("impact");
  if (part >= 1 || clouds.empty()) return;
  const float wide =
      std::min(std::abs(thing.scale.x) * thing.sprite->size.x / clouds.front()->size.x, kWidest);
  items_.push_back({thing.y - kBefore, Turning(clouds, part), thing.at, {wide, wide}, 0, Color()});
}

// They run up out of a cloud of dust, do what they came for, and are gone in another. Those who
// were expected turn back at once.
void BattlePicture::CollectGuests(const BattleEffectObject& effect, const SceneGuests& guests) {
  constexpr float kSets = 0.1f, kApart = 0.3f, kRun = 0.6f, kBack = 0.45f, kSteps = 1.7f;
  constexpr float kPuff = 0.4f, kTorchlit = 0.85f, kLeap = 0.55f;
  const Figure& figure = figures_[ColorOfUser(effect)][KindOf(guests, effect)];
  for (int i = 0; i < guests.count; ++i) {
    const float apart = kApart * Scattered(i, kInTime);
    // The same delay goes into coming and leaving, so all guests stay equally long and the last is
    // gone when the scene ends.
    const float begins = kSets + apart + guests.after, ends = Ends(effect) - kApart + apart;
    const float seen = std::min(effect.time - begins, ends - effect.time);
    if (seen <= 0) continue;
    const Vec2 way = ComesFrom(guests, effect, i);
    Vec2 spot = PlaceOf(effect, guests.where, i, guests.count);
    if (guests.where == Where::Apart) spot -= way;  // there they were seen kneeling
    // The share of the way that still parts him from his place: 1 when he appears, 0.5 after 0.3,
    // below 0 while he is there, and rising to 1 again in his last 0.45. The larger of the two
    // wins, so in a short stay he turns back before he has arrived.
    const float away =
        std::max(1 - (effect.time - begins) / kRun, 1 - (ends - effect.time) / kBack);
    const bool runs = away > 0, returns = effect.time > ends - kBack;
    Vec2 at = spot + way * std::max(away, 0.0f);
    at.y = std::min(at.y, CloseUp::kFar);  // nobody walks on the river
    const float looks = runs ? (returns ? way.x : -way.x) : effect.at.x - at.x;
    const anim::Clip* clip =
        figure.clips[SoldierUnit::Plain][runs ? SoldierUnit::Run : guests.busy];
    if (clip == nullptr) continue;
    const float part = effect.time * kSteps + Scattered(i, kInStep);
    const Vec2 facing{looks < 0 ? -guests.size : guests.size, guests.size};
    // On the way in from the flanks he leaps in an arc, highest at 0.55 when half the way is done.
    // The shadow is drawn at the ground below, which is what makes it look like a leap.
    const float leap = guests.where == Where::Flanks && !returns ? std::clamp(away, 0.0f, 1.0f) : 0;
    const Vec2 above{0, 4 * kLeap * leap * (1 - leap)};
    if (figure.shadow != nullptr)
      items_.push_back({at.y + 0.01f, figure.shadow, at, facing, 0, Color()});
    items_.push_back({at.y, clip->frames.front().At(part - std::floor(part)), at + above, facing, 0,
                      LitAt(at, {},
                            night_.a == 0    ? 1
                            : guests.torches ? kTorchlit
                                             : 0),
                      true});
    if (guests.torches) CollectTorch(at, facing, part);
    // `seen` counts from the nearer end of his stay, so one test raises dust at his coming and at
    // his going; at the end the series runs backwards.
    if (seen < kPuff && !dust_.empty()) {
      items_.push_back({at.y - 0.01f, Turning(dust_, seen / kPuff), at, {1.3f, 1.3f}, 0, Color()});
    }
  }
}

void BattlePicture::CollectTorch(Vec2 at, Vec2 facing, float part) {
  constexpr Vec2 kHand{0.21f, 0.25f};
  const Sprites& torch = Pictures("torch");
  if (torch.empty()) return;
  // Scaled and mirrored as the man is, or the torch would leave his hand: with a facing of -1.2
  // and 1.2 it is held 0.252 to the left and 0.3 up.
  const Vec2 hand = at + Vec2{kHand.x * facing.x, kHand.y * facing.y};
  items_.push_back({at.y - kBefore, Turning(torch, part), hand, facing, 0, Color(), true});
}

// Down from the hills at the meadow's edge and on among the men, in lower and lower leaps, and in
// dust wherever it strikes; there it lies.
void BattlePicture::CollectRock(const SceneVolley& volley, float side, const Rock& rock) {
  constexpr float kPuff = 0.6f, kRolls = 1.1f, kRound = 2, kCloud = 1.3f, kFainter = 0.5f;
  constexpr float kLeap = 0.3f, kHigh = 0.32f, kLower = 0.55f;
  constexpr Vec2 kShadow{1.15f, 1.5f};
  const auto& [aim, since, size, turned] = rock;
  const Sprites &rocks = Pictures(volley.flies), &clouds = Pictures("impact");
  const Vec2 edge{aim.x - volley.way.x * side, std::min(aim.y - volley.way.y, CloseUp::kFar)};
  const auto slower = [](float time) {
    const float part = std::min(time / kRolls, 1.0f);
    return part * (2 - part);
  };
  // Time 0 is when the rock reaches its aim. Before that it comes evenly from the edge, and
  // afterwards it rolls on, slower and slower, by `rolls` in all. CollectVolley has taken this
  // length off beforehand, so that a hit ends at its target.
  const auto place = [&](float time) {
    return time < 0 ? aim + (edge - aim) * (-time / volley.flight)
                    : aim + Vec2{side * volley.rolls * slower(time), 0};
  };
  // Leaps are counted from the start of the flight, 0.3 each, and a leap has 0.55 of the height of
  // the one before: 0.32, 0.176, 0.097. A time before the flight must not get here; CollectVolley
  // holds it back.
  const float leaps = (since + volley.flight) / kLeap, leap = leaps - std::floor(leaps);
  const float above = 4 * kHigh * std::pow(kLower, std::floor(leaps)) * leap * (1 - leap);
  const Vec2 ground = place(since);
  // At the aim both branches give 0 and two rounds per unit of time, so the turning neither jumps
  // nor jerks. While it rolls it makes 1.1 rounds more and then rests.
  const float rounds = kRound * (since < 0 ? since : slower(since) * kRolls / 2);
  if (const draw::Sprite* shadow = figures_[0][kRiders].shadow) {
    for (const float part : {1.0f, 0.85f, 0.7f}) {  // darkest in its middle
      const Vec2 wide = kShadow * (size * part * (1 - kFainter * above));
      items_.push_back({ground.y + kBeneath, shadow, ground, wide, 0, Color()});
    }
  }
  items_.push_back(
      {ground.y, Turning(rocks, rounds + turned), ground + Vec2{0, above}, {size, size}, 0, {}});
  for (int i = 0; i < 4 && !clouds.empty(); ++i) {
    // The moments at which a leap begins. The cloud is placed where the rock was then, and stays
    // there while the rock goes on.
    const float struck = static_cast<float>(i) * kLeap - volley.flight;
    const float age = (since - struck) / kPuff;
    if (age < 0 || age >= 1) continue;
    const Vec2 at = place(struck);
    const float wide = kCloud * size;
    items_.push_back({at.y - kBefore, Turning(clouds, age), at, {wide, wide}, 0, Color()});
  }
}

void BattlePicture::CollectVolley(const BattleEffectObject& effect, const SceneVolley& volley) {
  constexpr float kAstray = 12, kRound = 2;
  const Sprites &flies = Pictures(volley.flies), &lands = Pictures(volley.lands);
  if (flies.empty() || lands.empty()) return;
  const float side = effect.mirrored ? -1 : 1;
  const Vec2 way{volley.way.x * side, volley.way.y};
  const float falls = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  for (int i = 0; i < volley.count; ++i) {
    const float ends = kShown + (kTraces - kShown) * Scattered(i, 0.43f);
    const float there = Lasts(effect.time, 0, ends, kGoes, kGoes);
    const Vec2 target = Spot(effect, Where::Among, i, volley.count);
    // What rolls comes to rest there.
    const Vec2 aim =
        Misses(effect) ? Missed(effect, target) : target - Vec2{side * volley.rolls, 0};
    // Below zero while it flies: with a flight of 0.5, `lasts` of 1 and a scatter of 0.4, it sets
    // out at 0.4 and lands at 0.9. What hasn't set out yet is passed over.
    const float since = effect.time - volley.flight - volley.lasts * Scattered(i, kInTime);
    if (since < -volley.flight) continue;
    const float size = volley.size * (1 + volley.uneven * (Scattered(i, kInSize) - 0.6f));
    if (volley.rolls > 0) {
      if (there > 0) CollectRock(volley, side, {aim, since, size * there, Scattered(i, kInTurn)});
      continue;
    }
    if (since < 0) {
      const draw::Sprite* turning = Turning(flies, effect.time * kRound + Scattered(i, kInTurn));
      const float turn = falls + kAstray * (Scattered(i, kInTurn) - 0.5f);
      // A depth of -100 puts it before everybody, whatever ground it is over.
      items_.push_back(
          {-100, turning, aim + way * (since / volley.flight), {size, size}, turn, Color()});
      continue;
    }
    // One in `stays` remains in the ground, with 3 the numbers 0, 3 and 6; it must not be 0 here.
    // It goes by losing height, as if it sank in.
    if (i % volley.stays == 0) {
      items_.push_back({aim.y, lands.front(), aim, {side * size, size * there}, 0, Color()});
    }
  }
  if (volley.sticks && effect.works) CollectStuck(effect, volley);
}

// Arrows in shields and saddles, as long as their men live.
void BattlePicture::CollectStuck(const BattleEffectObject& effect, const SceneVolley& volley) {
  constexpr float kShield = 0.27f, kSaddle = 0.45f, kAside = 0.06f;
  const float side = effect.mirrored ? -1 : 1;
  const Sprites& sticks = Pictures("arrow-sticks");
  for (const SoldierUnit* man : effect.troop->Units) {
    const int number = Number(*man);
    // A third of the men carry none, and the lost lose theirs.
    if (man->lost || number % 3 == 0 || sticks.empty()) continue;
    // An arrow is seen in a man only after the first flight, spread over the time in which the
    // volley comes down.
    if (effect.time < volley.flight + volley.lasts * Scattered(number, kAsideBy)) continue;
    const bool rides = man->SoldierType == kRiders || man->SoldierType == kElephants;
    const Vec2 at = man->Seen();
    items_.push_back({at.y - 0.005f,
                      sticks.front(),
                      at + Vec2{-kAside * side, rides ? kSaddle : kShield},
                      {side, 1},
                      0,
                      Color()});
  }
}

// The way begins at the enemy's first rank; before it they run as fast as they must.
struct BattlePicture::Charge {
  float forward, front, run_up;

  // A way below 0 lies before the first rank. The pace there is whatever covers the run-up in
  // kChargeReaches, so that however wide the view is, the blow falls at the same moment.
  float Pace(float way) const { return way < 0 ? run_up / kChargeReaches : kChargeSpeed; }
  // The time left until the blow is passed as a way because only its sign matters to Pace. At time
  // 0 this gives -run_up, at kChargeReaches 0. Reached is its inverse and has to change with it.
  float Ran(float time) const { return (time - kChargeReaches) * Pace(time - kChargeReaches); }
  float Reached(float way) const { return kChargeReaches + way / Pace(way); }
  Vec2 At(float way, float y) const { return {front + forward * way, y}; }
};

// Before everybody else, elephants of the army that sends them run from one edge of what is seen to
// the other, past their own ranks and over the enemy's; from those who stand firm they turn away.
void BattlePicture::CollectCharge(const BattleEffectObject& effect) {
  constexpr float kLong = 1.3f, kHead = 0.9f, kApart = 1.8f, kFarther = 0.22f;
  constexpr float kLowest = 0.375f, kBelow = 0.6f;
  const float forward = effect.mirrored ? -1 : 1;
  const float front = effect.at.x - forward * effect.reach.x;
  // The extra length lets them start outside what is seen: with forward 1, a front at 2 and a left
  // edge at -5, the run-up is 8.3.
  const float run_up = (forward > 0 ? front - left_ : right_ - front) + kLong;
  const CloseUp& seen = battle_->GetView();
  // Below the troop, but not below the lowest line of the view, so that they run in front of the
  // fight and remain in the picture.
  const float nearest =
      std::max(seen.Middle().y - kLowest * seen.Height(), effect.at.y - effect.reach.y - kBelow);
  const Charge charge{forward, front, run_up};
  CollectCharging(effect, charge, kHead + kApart, nearest + kFarther);
  CollectCharging(effect, charge, kHead, nearest);
}

// One of them, so far behind the first one's head.
void BattlePicture::CollectCharging(const BattleEffectObject& effect, const Charge& charge,
                                    float behind, float y) {
  constexpr float kHalts = 0.5f, kTurns = 1.7f, kStride = 1.7f, kRears = 2;
  constexpr float kNear = 1.25f;          // larger than who stands behind them
  constexpr float kLean = 5, kRocks = 3;  // degrees
  const Figure& figure = figures_[ColorOfUser(effect)][kElephants];
  // `behind` is taken off both, so the two stop at the same moment and keep their distance: the
  // heads halt at -1.4 and -3.2.
  const float ran = charge.Ran(effect.time) - behind, halt = -kHalts - behind;
  const bool stops = !effect.works && ran > halt;
  // Stays 0 until kTurns, and while it does, a halted elephant rears; then it grows and takes the
  // animal back the way it came.
  const float back = stops ? std::max((effect.time - kTurns) * kChargeSpeed, 0.0f) : 0;
  const float way = (stops ? halt : ran) - back;
  CollectChargeDust(charge, effect.time, behind, {way, y});
  const bool rears = stops && back == 0;
  const anim::Clip* clip =
      figure.clips[SoldierUnit::Plain][rears ? SoldierUnit::Cover : SoldierUnit::Run];
  if (clip == nullptr) return;
  // Running follows the way instead of the time, one round for each 1.7, so the stride fits the
  // ground at both paces.
  const float step = rears ? effect.time * kRears : way / kStride;
  const float heads = back > 0 ? -charge.forward : charge.forward;
  const Vec2 at = charge.At(way, y), looks = Vec2{heads, 1} * kNear;
  if (figure.shadow != nullptr) foremost_.push_back({y, figure.shadow, at, looks, 0, Color()});
  const float rocks = kRocks * std::sin(step * 2 * std::numbers::pi_v<float>);
  const float turn = rears ? 0 : -heads * (kLean + rocks);
  foremost_.push_back(
      {y, clip->frames.front().At(step - std::floor(step)), at, looks, turn, Color(), true});
}

// Where it has run: up to so far.
void BattlePicture::CollectChargeDust(const Charge& charge, float time, float behind, Vec2 up_to) {
  constexpr float kCloud = 0.5f, kSettles = 0.6f;
  constexpr float kUneven = 0.2f, kLarge = 1.4f;  // beside a man's
  if (dust_.empty()) return;
  // Clouds sit at fixed places half a unit apart, counted from the enemy's front and not from the
  // elephant, or they would slide along with it. A run-up of 8.3 starts at number -16.
  const int first = static_cast<int>(-charge.run_up / kCloud);
  for (int i = first; static_cast<float>(i) * kCloud < up_to.x; ++i) {
    const float way = static_cast<float>(i) * kCloud;
    // No dust is stored: its age is the time since this elephant came by, which is when the charge
    // as a whole had run `behind` farther.
    const float age = (time - charge.Reached(way + behind)) / kSettles;
    if (age < 0 || age >= 1) continue;
    const float large = kLarge * (1 + Scattered(i, kInSize));
    foremost_.push_back({up_to.y,
                         Turning(dust_, age),
                         charge.At(way, up_to.y + kUneven * (Scattered(i, kAsideBy) - 0.5f)),
                         {charge.forward * large, large},
                         0,
                         Color()});
  }
}
