/*
 * Animates single soldiers, keeps the leaders' portraits readable above them, and answers where a
 * group stands. SoldierUnit::Step advances a man's clip and passes a mood to Pose, which lets
 * Choose draw a new clip when the mood changes or the clip has run out; DIE is final and stops
 * these choices. The portraits follow a living bearer chosen by SoldierGroup::PassStandard, and
 * the manager pushes them apart in every update. A bearer must therefore be set before
 * UpdatePosition sees a shown portrait. Losses enter through AddDeadUnit, and the groups'
 * questions about living men rest on the lost flag it sets.
 */
#include "battle/playback/soldiers.h"

#include <algorithm>
#include <cmath>

#include "platform/anim/motions.h"
#include "platform/core/random.h"

namespace battle {
namespace {
constexpr float kFarthest = 1.1f;  // of a portrait from its leader

bool Odd() {
  return chance::Int(0, 100) % 2 == 1;
}
}  // namespace

float ClipSeconds(SoldierUnit::Clip clip) {
  // Looked up once, on the first call, and kept. A clip that is missing or has no length counts as
  // 0.6 seconds, so that Progress never divides by zero.
  static const auto seconds = [] {
    std::array<float, std::size(kClipNames)> lengths;
    const auto motions = anim::FindMotions("soldier");
    for (size_t i = 0; i < lengths.size(); ++i) {
      const anim::Clip* found = motions ? motions->Find(kClipNames[i]) : nullptr;
      lengths[i] = found && found->length > 0 ? found->length : 0.6f;
    }
    return lengths;
  }();
  return seconds[clip];
}

void SoldierUnit::Play(Clip next, bool anywhere) {
  clip = next;
  // A random start keeps men who begin together from moving in step. lasts_ is the plain length
  // here; Choose stretches it afterwards.
  time = anywhere ? chance::Real(0, 1) * ClipSeconds(next) : 0;
  lasts_ = ClipSeconds(next);
}

void SoldierUnit::ChangeState(State state) {
  // Nobody returns from DIE, and repeating a state doesn't restart its clip.
  if (state == state_ || state_ == DIE) return;
  switch (state) {
    case IDLE:
      Play(Idle, true);
      break;
    case RUN:
      Play(Run, true);
      break;
    case WIN:
      Play(Win, true);
      break;
    case ATTACK:
      Pose(Strikes);
      break;
    case DIE: {
      constexpr float kLies = 0.75f;  // of the fall
      const bool lies = IsDown();
      Play(!lies && Odd() ? Die2 : Die, false);
      // Whoever is already down doesn't fall again. At 0.75 the clip is past 5/7, about 0.71, from
      // where Lies counts him as on the ground.
      if (lies) time = kLies * lasts_;
      if (!lies && SoldierType != kElephants) faces_left = Odd();  // the blow turns him around
      break;
    }
    case INIT:
    case LOSE:
      break;
  }
  state_ = state;
}

void SoldierUnit::Lose() {
  if (state_ != DIE) state_ = LOSE;
}

// Counted in rounds of the clip and not limited to one: it grows beyond 1 as time runs on, and
// falls below zero when a man walks backwards.
float SoldierUnit::Progress() const {
  return time / ClipSeconds(clip);
}

// To the side to which he goes anyway; who stands there already makes room.
void SoldierUnit::GoRound(Vec2 place, float room, float seconds) {
  constexpr float kMakesRoom = 6;
  // The step since was_, which Step renews. So this belongs after the man has been moved and
  // before his Step, or there is no way left to turn aside.
  const Vec2 away = at - place, way = at - was_;
  const float far = away.Length();
  // At exactly the same place there is no direction outwards, and dividing by far would fail.
  if (far >= room || far <= 0) return;
  const Vec2 out = away / far, beside{-out.y, out.x};
  // What he moved straight towards or away from the place becomes a step to the side, so he rounds
  // it without losing speed. Outwards he is eased: with room 1, far 0.5 and 1/60 of a second he
  // comes to 0.5 + 6/60 = 0.6.
  const float held = std::min(std::abs(way.x * out.x + way.y * out.y), room);
  const float side = way.x * beside.x + way.y * beside.y < 0 ? -held : held;
  at = place + out * std::min(room, far + kMakesRoom * seconds) + beside * side;
}

void SoldierUnit::Step(float seconds) {
  constexpr float kLetsGo = 0.66f, kDraws = 0.55f;  // of a shot; drawing a bow takes its time
  // Feet keep to the ground: so far a man, a horse and an elephant go in one round of their steps.
  constexpr float kStride = 0.8f, kHeavyStride = 1;
  const Vec2 way = at - std::exchange(was_, at);
  // Taken before the time moves on and before Pose may change the clip, as the release of the
  // arrow below compares with this moment.
  const bool shoots = SoldierType == kArchers && IsStriking();
  const float before = Progress();
  if (IsWalking()) {
    const bool back = way.x * (faces_left ? -1.0f : 1.0f) < 0;
    const float stride = SoldierType == kElephants ? kHeavyStride : kStride;
    // Walking is timed by the way covered and not by the clock, so feet don't slide. A man who
    // goes 0.4 of his 0.8 stride moves on by half the length of Run, and backwards if he walks
    // against his facing.
    time += (back ? -1.0f : 1.0f) * way.Length() / stride * ClipSeconds(Run);
    if (!fights && !leaves) clip = Gait();
  } else {
    time += seconds * pace * (shoots ? kDraws : 1);
  }
  shot += seconds;
  sprung += seconds;
  (suffers_after_ > 0 ? suffers_after_ : suffers_for_) -= seconds;
  if (!fights && state_ != RUN && !ambushes)
    Pose(state_ == WIN ? Cheers : Stands);  // who lies in ambush is quiet
  // The arrow leaves in the one step that crosses 0.66 of the clip, so one shot isn't released
  // twice.
  if (shoots && aim != 0 && before < kLetsGo && Progress() >= kLetsGo) shot = 0;
}

// All gaits have the same steps, so that he may change between them at any time.
SoldierUnit::Clip SoldierUnit::Gait() const {
  constexpr Clip kGaits[] = {March, Run, March, March2, March, March, March2};
  constexpr float kStrides = 6, kApart = 1000;
  // The tiny differences in pace, times 1000, set men apart, and every six rounds each moves on in
  // the list. With pace 1.003 and progress 13, 1003 + 2.17 gives 1005, and the remainder by 7 is
  // 4: March.
  const auto turn = static_cast<size_t>(std::abs(Progress()) / kStrides + pace * kApart);
  return kGaits[turn % std::size(kGaits)];
}

void SoldierUnit::Volley() {
  // A shot under way isn't begun again, and a man in another mood doesn't join in.
  if (state_ == DIE || mood_ != Shoots || IsStriking()) return;
  Play(chance::Int(0, 3) == 0 ? Attack2 : Attack, false);  // one of three shoots high
}

void SoldierUnit::Suffer(Mood plight, float after, float seconds) {
  plight_ = plight;
  // Step runs down the delay first and the duration only after it, so a delay of 0.5 and 0.6
  // seconds of suffering end after about 1.1. A new call replaces a plight that is still running.
  suffers_after_ = after;
  suffers_for_ = seconds;
}

// Each goes on with what he does until it ends, so that no two do the same for long.
void SoldierUnit::Pose(Mood wanted) {
  // A man on the ground keeps his clip until he no longer lies, even if his mood would change.
  if (state_ == DIE || IsDown()) return;
  // A plight goes before whatever mood the caller wants, for as long as it lasts.
  const Mood mood = Suffers() ? plight_ : wanted;
  const bool begins = std::exchange(mood_, mood) != mood;
  // Walking has no end to wait for, since its time follows the way covered.
  if (!begins && (time < lasts_ || mood == Walks)) return;
  Choose();
  // Blows and tosses start at their beginning, so that they are seen at the moment of the hit.
  if (begins && mood != Struck && mood != Flung)
    time = lasts_ * chance::Real(0, 1);  // not all at once
}

// As content/anim/soldier.anim has it.
bool SoldierUnit::Lies() const {
  if (IsMounted() && state_ != DIE) return false;  // his mount stands
  struct Part {
    Clip clip;
    float from, to;
  };
  // Shares of each clip spent on the ground, so they have to change together with the animation.
  // Felled lies from about 0.26 to 0.74 and then gets up. The two deaths have practically no end,
  // because Progress runs on beyond 1.
  constexpr Part kOnGround[] = {{Die, 5 / 7.0f, 1e9f},
                                {Die2, 5 / 7.0f, 1e9f},
                                {Felled, 5 / 19.0f, 14 / 19.0f},
                                {Tossed, 7 / 22.0f, 16 / 22.0f}};
  const auto* part = std::ranges::find(kOnGround, clip, &Part::clip);
  return part != std::end(kOnGround) && Progress() >= part->from && Progress() < part->to;
}

float SoldierUnit::Flight() const {
  constexpr float kLands = 0.32f;  // of the clip
  // From 0 at the toss to 1 at the landing, and 0 again from then on. Progress 0.16 is half of the
  // flight.
  const float part = Progress() / kLands;
  return clip == Tossed && part < 1 ? part : 0;
}

void SoldierUnit::Duel(const Bout& deed) {
  if (state_ == DIE) return;
  mood_ = Duels;
  looks_back = false;
  // The time comes from the bout and isn't summed up here, so it can't drift from it. Once the
  // deed's clip is over, the rest goes into Press: 1.5 seconds into a clip of 1.2 show Press at
  // 0.3.
  const float over = deed.since - ClipSeconds(deed.clip);
  clip = over < 0 ? deed.clip : Press;
  time = over < 0 ? deed.since : over;
}

void SoldierUnit::Choose() {
  struct Deed {
    Clip clip;
    int chance;  // of a hundred
    bool looks_back = false;
  };
  // One row for each Mood, in the order of that enum, as mood_ is the index. The chances of a row
  // must add up to 100, or a high dice finds no deed and next points past the end. Unfilled places
  // have chance 0 and are not drawn.
  static constexpr std::array<Deed, 7> kDeeds[] = {
      {{{Idle, 36}, {Idle, 8, true}, {Rest, 30}, {Call, 14}, {Win, 12}}},
      {{{Run, 100}}},
      {{{Press, 60}, {Idle, 12}, {Guard, 10}, {Call, 8}, {Win, 6}, {Idle, 4, true}}},
      {{{Press, 64}, {Attack2, 12}, {Guard, 10}, {Cover, 6}, {Win, 4}, {Call, 4}}},
      {{{Press, 56}, {Attack, 20}, {Attack2, 12}, {Call, 12}}},
      {{{Press, 80}, {Guard, 20}}},
      {{{Win, 50}, {Guard, 16}, {Call, 14}, {Rest, 10}, {Idle, 10, true}}},
      {{{Reel, 80}, {Guard, 20}}},
      {{{Cover, 52}, {Guard, 18}, {Reel, 14}, {Stumble, 8}, {Felled, 8}}},
      {{{Guard, 50}, {Reel, 25}, {Press, 15}, {Idle, 10, true}}},
      {{{Flee, 52}, {Felled, 24}, {Stumble, 14}, {Cover, 10}}},
      {{{Stumble, 48}, {Felled, 32}, {Reel, 20}}},
      {{{Run, 100}}},
      {{{Idle, 30}, {Idle, 40, true}, {Guard, 15}, {Guard, 15, true}}},
      {{{Attack, 25}, {Attack, 25, true}, {Attack2, 20}, {Guard, 15, true}, {Reel, 15}}},
      {{{Press, 100}}},
      {{{Tossed, 100}}},
  };
  int dice = chance::Int(0, 100);
  // Each chance is taken off until the dice falls below zero. In the first row 40 becomes 4 after
  // the first deed and -4 after the second, so he idles looking back.
  const auto next = std::ranges::find_if(
      kDeeds[mood_], [&](const Deed& deed) { return (dice -= deed.chance) < 0; });
  // Elephants and riders aren't thrown through the air: the one shows Cover, the other Felled,
  // instead of Tossed.
  const bool rears = mood_ == Flung && SoldierType == kElephants;
  const bool falls = mood_ == Flung && SoldierType == kRiders;
  Play(rears ? Cover : falls ? Felled : next->clip, false);
  looks_back = next->looks_back && SoldierType != kElephants && SoldierType != kRiders;
  // Must follow Play, which sets lasts_ anew. Strikes are held up to 15 percent longer, other
  // deeds up to 70, so that neighbours drift out of step.
  lasts_ *= chance::Real(1, IsStriking() ? 1.15f : 1.7f);
}

// There must be at least one unit, since the sum is divided by their number. Front and Middle look
// for that first.
Vec2 GetCenterPoint(const std::vector<SoldierUnit*>& units) {
  Vec2 sum;
  for (const SoldierUnit* unit : units) sum += unit->at;
  return sum / static_cast<float>(units.size());
}

Vec2 SoldierGroupHero::Foot() const {
  const int kind = bearer != nullptr ? bearer->SoldierType : 0;
  // How far behind the portrait's place its foot stands, by the bearer's mount. For an elephant at
  // x = 10 with forward 1 it is 8.95.
  const float behind = kind == kElephants ? 1.05f : kind == kRiders ? 0.55f : 0.1f;
  return at - Vec2{forward * behind, 0};
}

void SoldierGroupHero::SetHP(int alive, int total) {
  // With a total of zero the old value stays.
  if (total > 0) hp = std::clamp(static_cast<float>(alive) / static_cast<float>(total), 0.0f, 1.0f);
}

void SoldierGroupHero::Step(float seconds) {
  constexpr float kSwell = 0.2f, kStays = 1.3f;
  // Once no longer shown, a portrait fades: from 1, stays reaches zero after 1.3 seconds. acting
  // swells and shrinks within 0.2.
  if (!shown) stays = std::max(stays - seconds / kStays, 0.0f);
  acts_for_ -= seconds;
  acting = std::clamp(acting + (acts_for_ > 0 ? seconds : -seconds) / kSwell, 0.0f, 1.0f);
}

SoldierGroupHero* SoldierGroupHeroManager::CreateAvatar(int colorIdx, int hero) {
  avatars_.push_back(std::make_unique<SoldierGroupHero>());
  avatars_.back()->hero = hero;
  avatars_.back()->colorIdx = colorIdx;
  // places_ only borrows what avatars_ owns. The portrait lies on the heap, so the pointer holds
  // when either list grows. No bearer is set yet; PassStandard does that.
  places_.push_back({avatars_.back().get()});
  return avatars_.back().get();
}

bool SoldierGroupHeroManager::PushApart() {
  // Cuts off small remainders, so that an overlap below a hundredth counts as none and doesn't
  // keep the rounds going.
  const auto cut = [](float value, float grid) { return std::trunc(value * grid) / grid; };
  bool overlap = false;
  for (size_t a = places_.size(); a-- > 0;) {
    for (size_t b = a; b-- > 0;) {
      const Vec2 apart = places_[b].target - places_[a].target;
      const float over_x = cut(std::abs(apart.x) - kBox.x, 100);
      const float over_y = cut(std::abs(apart.y) - kBox.y, 100);
      // Negative on both axes means that the boxes overlap; room on one axis is enough to keep
      // them apart.
      if (over_x >= 0 || over_y >= 0) continue;
      overlap = true;
      // Along the shorter way out, each by half of it and a little more.
      Vec2 push;
      if (std::abs(over_x) > std::abs(over_y)) {
        // With overlaps of 0.4 in x and 0.2 in y they part in y, each by 0.2 * 1.25 / 2 = 0.125.
        // Together that is 0.25, a little more than needed.
        push.y = over_y * 1.25f * 0.5f * (apart.y < 0 ? -1.0f : 1.0f);
      } else {
        push.x = over_x * 1.25f * 0.5f * (apart.x < 0 ? -1.0f : 1.0f);
      }
      // Of several pushes in one round the longest counts and not their sum, so a portrait amid
      // many isn't flung far away.
      const auto keep_longer = [](Vec2& pending, Vec2 next) {
        if (next.Length() > pending.Length()) pending = next;
      };
      // Those whom the turn is about keep their places: there their losses are written.
      const bool a_called = places_[a].avatar->called, b_called = places_[b].avatar->called;
      // If just one of the two is called, the other gives way alone. If both are or neither is,
      // both move.
      if (!a_called || b_called) keep_longer(places_[a].push, push);
      if (!b_called || a_called) keep_longer(places_[b].push, push * -1);
    }
  }
  // Moved only after all pairs have been compared, so that every push of a round is measured from
  // the same places.
  for (Place& place : places_) {
    if (!overlap || cut(place.push.Length(), 1000) <= 0) continue;
    place.target += place.push;
    place.push = {};
    // Rather a little over another than far from its men.
    const Vec2 from = place.avatar->bearer->at, away = place.target - from;
    if (away.Length() > kFarthest) place.target = from + away * (kFarthest / away.Length());
  }
  return overlap;
}

void SoldierGroupHeroManager::UpdatePosition(float seconds) {
  // Those no longer shown stop taking up room, but stay in avatars_, where Step lets them fade.
  std::erase_if(places_, [](const Place& place) { return !place.avatar->shown; });
  for (Place& place : places_) place.target = place.avatar->bearer->at;
  // The limit is needed because the tether to the bearer can keep two portraits overlapping for
  // good.
  for (int i = 0; i < MaxIterations && PushApart(); ++i) {
  }
  // At 60 frames a second this is 0.15 of the remaining way in each frame. The clamp keeps a long
  // frame from shooting past the target.
  const float part = std::clamp(9 * seconds, 0.0f, 1.0f);  // a pole is never far from its man
  for (const auto& avatar : avatars_) avatar->Step(seconds);
  for (const Place& place : places_) {
    place.avatar->at += (place.target - place.avatar->at) * part;
  }
}

std::vector<SoldierUnit*> SoldierGroup::AliveUnits() const {
  std::vector<SoldierUnit*> alive;
  std::ranges::copy_if(Units, std::back_inserter(alive),
                       [](const SoldierUnit* unit) { return !unit->lost; });
  return alive;
}

std::vector<SoldierUnit*> SoldierGroup::FrontUnits() const {
  std::vector<SoldierUnit*> front = AliveUnits();
  const auto lanes = BattleConfigs::Instance().GetFormation(SoldierType).Lanes;
  // Takes the first living men in the order of Units, so that order must begin with the front row.
  if (std::ssize(front) > lanes) front.resize(lanes);
  return front;
}

bool SoldierGroup::IsGone() const {
  // A group without any units counts as gone too.
  return std::ranges::all_of(Units, &SoldierUnit::lost);
}

void SoldierGroup::PassStandard() {
  if (Hero == nullptr) return;
  const std::vector<SoldierUnit*> men = AliveUnits();
  if (men.empty()) {
    // The old bearer stays set, but UpdatePosition drops the portrait before it would follow him.
    Hero->shown = false;
    return;
  }
  // Later elephants follow far behind, where nobody would see it.
  constexpr float kBeside = 4;
  const bool two = men.size() > 1 && std::abs(men[1]->at.x - men[0]->at.x) < kBeside;
  // The last living man carries it, except among elephants: there it is the second if he is within
  // 4 of the first, and otherwise the first.
  const SoldierUnit* next = SoldierType != kElephants ? men.back() : men[two ? 1 : 0];
  // The first time, the portrait starts right at its man instead of gliding in from elsewhere.
  if (Hero->bearer == nullptr) Hero->at = next->at;
  Hero->bearer = next;
  Hero->LeadingUnit = men.front();
}

void SoldierGroup::AddDeadUnit(SoldierUnit& unit) {
  // Marked before the standard is passed, or PassStandard could choose the same man again.
  unit.lost = true;
  if (Hero != nullptr && (Hero->bearer == &unit || Hero->LeadingUnit == &unit)) PassStandard();
}

Vec2 SoldierGroup::Front() const {
  const std::vector<SoldierUnit*> men = FrontUnits();
  // The last known front is kept, so that a group whose men have all fallen still has a place.
  if (!men.empty()) last_front_ = GetCenterPoint(men);
  return IsLaidOut() ? last_front_ : anchor;
}

Vec2 SoldierGroup::Middle() const {
  // The fallen count here as well, so unlike Front this doesn't shift because men are lost.
  if (!Units.empty()) last_middle_ = GetCenterPoint(Units);
  return IsLaidOut() ? last_middle_ : anchor;
}

std::optional<Rect> SoldierGroup::Ground() const {
  std::optional<Rect> ground;
  for (const SoldierUnit* unit : Units) {
    if (unit->lost) continue;
    const Vec2 at = unit->at;
    if (!ground) ground = {at.x, at.y, 0, 0};
    // Right and top are worked out before x and y move, as w and h are measured from those. A box
    // from 2 to 5 that takes in a man at 1 becomes x = 1, w = 4; with x moved first, its right
    // edge would slip to 4.
    const float right = std::max(ground->x + ground->w, at.x);
    const float top = std::max(ground->y + ground->h, at.y);
    ground->x = std::min(ground->x, at.x);
    ground->y = std::min(ground->y, at.y);
    ground->w = right - ground->x;
    ground->h = top - ground->y;
  }
  return ground;
}

Vec2 SoldierGroup::Place() const {
  return Hero != nullptr && Hero->bearer != nullptr ? Hero->bearer->at : Front();
}

void SoldierGroup::Appear(SoldierUnit::State state) {
  for (SoldierUnit* unit : Units) {
    if (unit->lost) continue;
    // Asked before ambushes is cleared below, so that the moment and the place of springing up are
    // kept for those who did lie hidden.
    if (unit->Hides()) {
      unit->sprung = 0;
      unit->lair = unit->at;
    }
    unit->leaves = false;
    unit->shown = true;
    unit->ambushes = false;
    unit->ChangeState(state);
  }
}

}  // namespace battle
