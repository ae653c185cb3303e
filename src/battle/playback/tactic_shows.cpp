/*
 * Plays one tactic from its result record as a chain of coroutines. Show sets the scene through
 * Begin, awaits the course that fits the kind of strategy, and ends with Decide. In the record
 * TeamId and GroupId name the target, while AttackerGroupId belongs to the other team, so the user
 * is found through EnemyTeamId. The scene's follower, things in flight, flames and rising texts
 * are handed to armies.Run and go on beside the awaited course. Only timing ties them to it, so
 * the waits here must agree with kBlow and the flight times.
 */
#include "battle/playback/tactic_shows.h"

#include <algorithm>

#include "battle/playback/script.h"
#include "battle/strategies/strategies.h"
#include "battle/texts/labels.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "tables/heroes.h"
#include "texts/battle.h"

namespace battle {
namespace {

constexpr float kCall = 0.1f;  // before anything happens
constexpr float kAfterBlow = 0.7f;
constexpr float kDecision = 1;
constexpr float kSeen = 2;  // until the next one begins
constexpr int kTalkPercent = 30;

// From one of the front toward the middle.
Vec2 IntoTheRanks(const SoldierUnit& front, const SoldierGroup& group) {
  // The result is an offset from the front man, not a place on the field: a man at x 1 in a troop
  // whose middle is at x 3 gives 1.5. Fly needs it so when it hangs a thing on that man.
  constexpr float kDeep = 0.75f;
  return (group.Middle() - front.at) * kDeep;
}

// Reads scene.troop, which must be set before. Without an extent the scene keeps its last spot and
// reach.
void LieOver(StrategyScene& scene) {
  if (const std::optional<Extent> extent = ExtentOf(*scene.troop)) {
    scene.at = extent->middle;
    scene.reach = extent->reach;
  }
}

// Men answer what comes over them, each in his own time, as long as it lasts. Some see it coming
// and draw back; from fire and water nobody does.
void LetSuffer(const SoldierGroup& troop, SoldierUnit::Mood plight) {
  constexpr float kFirst = 0.3f, kLast = 0.7f, kOver = 2.1f;
  constexpr int kEscape = 16;  // of a hundred
  if (plight == SoldierUnit::Stands) return;
  const bool can_escape = plight != SoldierUnit::Cheers && plight != SoldierUnit::Burns &&
                          plight != SoldierUnit::Flooded;
  for (SoldierUnit* man : troop.Units) {
    const bool escapes = can_escape && chance::Int(0, 100) < kEscape;
    // The delay is taken off the duration again, so both add up to between 2.1 and 2.8 seconds
    // however late a man starts. A delay of 0.5 and a last draw of 0.2 leave him 1.8 seconds.
    const float after = chance::Real(kFirst, kLast);
    man->Suffer(escapes ? SoldierUnit::Daunted : plight, after,
                kOver + chance::Real(0, kLast) - after);
  }
}

// Whoever saw through it laughs at those who meant to deceive him.
void LetMock(const SoldierGroup& troop) {
  constexpr float kFirst = 1, kLast = 1.4f, kShortest = 0.9f, kLongest = 1.4f;
  for (SoldierUnit* man : troop.Units) {
    // The upper bound is left out, so the draw is 0 or 1 and about half of the men laugh.
    if (chance::Int(0, 2) == 0) continue;
    man->Suffer(SoldierUnit::Cheers, chance::Real(kFirst, kLast),
                chance::Real(kShortest, kLongest));
  }
}

// Elephants or rocks toss men before them; some see them coming, and run or duck.
void LetTrample(const StrategyScene& charge) {
  constexpr float kWarned = 0.4f, kRuns = 1.5f, kDown = 1;
  constexpr float kBefore = 0.3f, kAfter = 0.3f;  // the first tusks; others follow
  const float side = charge.mirrored ? 1 : -1;
  for (SoldierUnit* man : charge.troop->Units) {
    // How far the charge must go past the troop's near edge to get to him. With the middle at x 5,
    // a reach of 2 and no mirroring, a man at 3 gets 0 and a man at 7 gets 4; mirrored, it is the
    // other way round.
    const float behind = charge.reach.x + (charge.at.x - man->at.x) * side;
    const float after = kChargeReaches + behind / kChargeSpeed;
    const int luck = chance::Int(0, 10);
    // Draws 0 to 5 are tossed, 6 and 7 run about with the mood of burning men, 8 and 9 take that
    // of pelted ones. The last two groups start kWarned before the charge is on them.
    if (luck < 6) {
      man->Suffer(SoldierUnit::Flung, after + chance::Real(-kBefore, kAfter), kDown);
    } else {
      man->Suffer(luck < 8 ? SoldierUnit::Burns : SoldierUnit::Pelted, after - kWarned, kRuns);
    }
  }
}

}  // namespace

void TacticShows::Begin(const BattleTacticsDmgInfo& info) {
  const int team = BattleHelper::EnemyTeamId(info.TeamId);
  const tables::StrategyInfo& strategy = *tables::StrategyInfo::mapInfo.Find(info.TacticsId);
  const SoldierGroup* user = stage_.armies.Find(team, info.AttackerGroupId);
  stage_.telling.PointOut(team, info.AttackerGroupId, kSeen);
  const bool helps = FindStrategy(info.TacticsId)->show == Strategy::BuffAlly;
  if (!helps) stage_.telling.PointOut(info.TeamId, info.GroupId, kSeen);
  // A helping strategy plays over its user, any other over the troop that FindStage picks. If that
  // troop is missing or has no men left, there is no scene, but the name is still called out.
  const SoldierGroup* troop = helps ? user : FindStage(info);
  if (troop != nullptr && troop->Ground()) {
    StrategyScene& scene = stage_.effects.GetScene(info.TacticsId);
    scene.mirrored = info.TeamId == kAttacker;
    scene.troop = troop;
    scene.by = user;
    scene.works = info.IsSuccess;
    scene.duel = info.Duel;
    // Stands in for the case that LieOver finds no extent. Both must come before LetTrample, which
    // reckons from the scene's middle and reach.
    scene.at = troop->Middle();
    LieOver(scene);
    stage_.armies.Run(GoAlong(scene));
    if (FindStrategy(info.TacticsId)->duel != nullptr) stage_.armies.LookOn(*troop, kSeen);
    const SoldierUnit::Mood plight = FindStrategy(info.TacticsId)->mood;
    // Flung men need a moment of their own, by where they stand; other moods come over the whole
    // troop at about the same time. A failed strategy against an enemy earns laughter, a failed
    // help nothing.
    if (scene.works && plight == SoldierUnit::Flung) {
      LetTrample(scene);
    } else if (scene.works) {
      LetSuffer(*troop, plight);
    } else if (!helps) {
      LetMock(*troop);
    }
  }
  HeroCry* const cry =
      stage_.telling.CallOut(user, GameAssets::GetLocalizeText(strategy.Name) + "!");
  // CallOut gives null when the user's group is not found. Otherwise three cries in ten also get
  // one of the strategy's two speeches, by an even or odd draw.
  if (cry == nullptr || chance::Int(0, 100) >= kTalkPercent) return;
  const bool first = chance::Int(0, 100) % 2 == 0;
  cry->speech = GameAssets::GetLocalizeText(first ? strategy.HeroText1 : strategy.HeroText2);
}

// Of several troops that a strategy hits, the one that is nearest to the middle.
const SoldierGroup* TacticShows::FindStage(const BattleTacticsDmgInfo& info) const {
  const SoldierGroup* stage = stage_.armies.Find(info.TeamId, info.GroupId);
  const Strategy::Show show = FindStrategy(info.TacticsId)->show;
  // Only a Curse or Chaos that worked looks through its list of hits; in other cases the named
  // target is the stage.
  if (!info.IsSuccess || (show != Strategy::Curse && show != Strategy::Chaos)) return stage;
  for (int i = 0; i < *info.ExtraInfo.Find(key::Hits); ++i) {
    const SoldierGroup* hit = stage_.armies.Find(info.TeamId, BattleHelper::GroupHit(info, i));
    if (hit == nullptr || !hit->Ground()) continue;
    // The middle of the field is x 0, so fronts at -3 and 1.5 give the second. The comparison is
    // strict: on a tie the earlier candidate stays, beginning with the named target.
    const bool nearer = stage == nullptr || !stage->Ground() ||
                        std::abs(hit->Front().x) < std::abs(stage->Front().x);
    if (nearer) stage = hit;
  }
  return stage;
}

// Until the blow; then it stays on the ground.
Task TacticShows::GoAlong(StrategyScene& scene) {
  // Nothing in this loop moves scene.time on; it relies on whoever steps the scene, and would not
  // end without that.
  while (scene.time < StrategyScene::kBlow) {
    co_await NextFrame();
    LieOver(scene);
  }
}

// The record is taken by value because the tasks awaited below hold references to it across many
// frames; the copy lives in this coroutine until they are done.
Task TacticShows::Show(BattleTacticsDmgInfo info) {
  Begin(info);
  switch (FindStrategy(info.TacticsId)->show) {
    case Strategy::BuffAlly:
      co_await ForAllies(info);
      break;
    case Strategy::Stones:
    case Strategy::FireStorm:
      co_await Thrown(info);
      break;
    default:
      co_await AgainstEnemy(info);
  }
  co_await Decide(info);
}

Task TacticShows::AgainstEnemy(const BattleTacticsDmgInfo& info) {
  co_await Seconds(kCall);
  stage_.sounds.PlayTacticsClip(info.TacticsId);
  // The call has already used up kCall, so both waits together make kBlow, the moment at which
  // GoAlong stops following the troop.
  co_await Seconds(StrategyScene::kBlow - kCall);
  stage_.telling.ShowLog(info.Log);
  const Strategy::Show show = FindStrategy(info.TacticsId)->show;
  if (info.IsSuccess && show == Strategy::Curse) {
    ShowCurse(info);
  } else if (info.IsSuccess && show == Strategy::Chaos) {
    co_await Confuse(info);
  } else {
    Hit(info);
    Raise(info.EffectTexts, BattleHelper::EnemyTeamId(info.TeamId), info.AttackerGroupId);
    if (!info.EffectTexts2.empty()) {
      co_await Seconds(0.35f);
      Raise(info.EffectTexts2, info.TeamId, info.GroupId);
    }
  }
  co_await Seconds(kAfterBlow);
}

// The losses, or that it did not work. A bribe is paid by who offers it.
void TacticShows::Hit(const BattleTacticsDmgInfo& info) {
  const bool own = FindStrategy(info.TacticsId)->show == Strategy::Bribe;
  const int team = own ? BattleHelper::EnemyTeamId(info.TeamId) : info.TeamId;
  // Losses come first: the failure text appears only when nobody was lost, the strategy failed and
  // the target is still found.
  if (info.Died2 > 0) {
    stage_.Lose(team,
                {own ? info.AttackerGroupId : info.GroupId, info.Died, info.Died2, info.Alive2});
  } else if (const SoldierGroup* troop = stage_.armies.Find(info.TeamId, info.GroupId);
             troop != nullptr && !info.IsSuccess) {
    stage_.effects.Say(*troop, texts::StrategyFailed());
  }
}

void TacticShows::ShowCurse(const BattleTacticsDmgInfo& info) {
  const OrderedMap<int32_t>& turn = info.ExtraInfo;
  // The values of hit i lie at the base key plus i, and each of them must be there, since the
  // results of Find are read unchecked. Raise does not wait, so the texts of all troops hit rise
  // side by side.
  for (int i = 0; i < *turn.Find(key::Hits); ++i) {
    Raise({UIHelper::BattleEffectKCP(*turn.Find(key::HitSkillDefence + i)),
           UIHelper::BattleEffectKML(*turn.Find(key::HitStratagemDefence + i)),
           UIHelper::BattleEffectGiapChien(*turn.Find(key::HitArmour + i))},
          info.TeamId, BattleHelper::GroupHit(info, i));
  }
}

Task TacticShows::Confuse(const BattleTacticsDmgInfo& info) {
  const OrderedMap<int32_t>& turn = info.ExtraInfo;
  std::vector<SoldierGroupId> fleeing;
  for (int i = 0; i < *turn.Find(key::Hits); ++i) {
    const SoldierGroupId id = BattleHelper::GroupHit(info, i);
    stage_.sounds.PlayCombatClip();
    // The negative key holds the figures that fall on the field, the positive one the men that are
    // counted on the HUD.
    stage_.Lose(info.TeamId, {id, *turn.Find(-(key::HitLost + i)), *turn.Find(key::HitLost + i),
                              *turn.Find(key::HitLeft + i)});
    if (*turn.Find(key::HitFlees + i) > 0) fleeing.push_back(id);
  }
  // Those who flee are gathered first, so that they run together after one pause; if nobody does,
  // the pause is saved.
  if (fleeing.empty()) co_return;
  co_await Seconds(kDecision);
  for (const SoldierGroupId id : fleeing) stage_.armies.Flee(info.TeamId, id);
}

// Who was bribed goes, and who paid for it.
Task TacticShows::Decide(const BattleTacticsDmgInfo& info) {
  // With a WinTeamId of zero or less nobody leaves here.
  if (info.WinTeamId <= 0) co_return;
  co_await Seconds(kDecision);
  stage_.armies.Flee(info.TeamId, info.GroupId);
  if (FindStrategy(info.TacticsId)->show != Strategy::Bribe) co_return;
  stage_.armies.Flee(BattleHelper::EnemyTeamId(info.TeamId), info.AttackerGroupId);
}

Task TacticShows::ForAllies(const BattleTacticsDmgInfo& info) {
  const int team = BattleHelper::EnemyTeamId(info.TeamId);
  co_await Seconds(kCall);
  stage_.sounds.PlayTacticsClip(info.TacticsId);
  co_await Seconds(0.5f);
  stage_.telling.ShowLog(info.Log);
  // The texts rise whether or not the help worked; a failure is told in addition.
  Raise(info.EffectTexts, team, info.AttackerGroupId);
  if (const SoldierGroup* user = stage_.armies.Find(team, info.AttackerGroupId);
      user != nullptr && !info.IsSuccess) {
    stage_.effects.Say(*user, texts::SupportFailed());
  }
}

// Returns at once. The lines are moved into the coroutine that shows them, so they outlive this
// call; the troop is held by reference and must last as long.
void TacticShows::Raise(std::vector<std::string> lines, int team, SoldierGroupId id) {
  const SoldierGroup* troop = stage_.armies.Find(team, id);
  if (troop != nullptr) stage_.armies.Run(RaiseSlowly(std::move(lines), *troop));
}

Task TacticShows::RaiseSlowly(std::vector<std::string> lines, const SoldierGroup& troop) {
  for (std::string& line : lines) {
    stage_.effects.Say(troop, std::move(line));
    co_await Seconds(0.25f);
  }
}

// Stones and fire come from the side of who throws them, the second a little beside the first.
Task TacticShows::Thrown(const BattleTacticsDmgInfo& info) {
  const SoldierGroup* target = stage_.armies.Find(info.TeamId, info.GroupId);
  const std::vector<SoldierUnit*> front =
      target ? target->FrontUnits() : std::vector<SoldierUnit*>();
  const SoldierUnit* man = front.empty() ? nullptr : front.front();
  // Seen from the front man if there is one, otherwise a place on the field. Fly makes the same
  // distinction by whether it gets a man.
  const Vec2 aim = man ? IntoTheRanks(*man, *target) : target ? target->Place() : Vec2();
  // Against the defender things come from the left, against the attacker from the right.
  const float side = info.TeamId == kDefender ? -1 : 1;
  const bool fire = FindStrategy(info.TacticsId)->show == Strategy::FireStorm;
  stage_.sounds.PlayTacticsClip(info.TacticsId);
  const float r1 = chance::Real(0, 1), r2 = chance::Real(-1, 1), r3 = chance::Real(-1, 1);
  // For fire this is not negative, so the second brand starts no lower than the first.
  const float r4 = chance::Real(fire ? 0 : -1, 1);
  const auto fly = [&](Vec2 from, Vec2 to, float seconds) {
    stage_.armies.Run(Fly(fire, man, from, to, seconds));
  };
  if (fire) {
    const Vec2 from = aim + Vec2{0.2f * side, 2};
    fly(from, aim, 0.4f);
    fly(from + Vec2{r3, r4} * 0.5f, aim + Vec2{0.5f * side * r1, 0.1f * r2}, 0.6f);
    // A living front man also means that AliveUnits is not empty, which SetAlight needs. Adding
    // his place turns the offset into a spot on the field.
    if (man != nullptr && info.IsSuccess) {
      stage_.armies.Run(SetAlight(target->AliveUnits(), man->at + aim));
    }
  } else {
    const Vec2 from = aim + Vec2{3 * side, 1.5f};
    fly(from, aim, 0.5f);
    fly(from + Vec2{r3, r4}, aim + Vec2{0.65f * side * r1, 0.65f * r2}, 0.75f);
  }
  // As long as the longest flight, that of the second stone, so that the losses do not come before
  // it lands.
  co_await Seconds(0.75f);
  stage_.telling.ShowLog(info.Log);
  Hit(info);
}

// Fires at the feet of many, one after the other from where the first fell. Those behind are
// higher, so that they are seen over the men before them.
Task TacticShows::SetAlight(std::vector<SoldierUnit*> men, Vec2 from) {
  constexpr float kFlight = 0.35f, kApart = 0.03f, kBurns = 1.4f, kBeside = 0.12f, kFarther = 0.8f;
  constexpr float kSizes[] = {1.1f, 0.8f, 1, 0.7f, 0.9f};
  constexpr size_t kFires = 9;
  // Squared distances give the same order as true ones.
  std::ranges::sort(men, {}, [from](const SoldierUnit* man) {
    const Vec2 way = man->at - from;
    return way.x * way.x + way.y * way.y;
  });
  co_await Seconds(kFlight);
  for (size_t i = 0; i < kFires; ++i) {
    // Spreads nine fires evenly over the sorted men. Of 20 men it takes 0, 2, 4, 6, 8, 11, 13, 15
    // and 17; of four, some burn more than once.
    SoldierUnit& man = *men[i * men.size() / kFires];
    man.Suffer(SoldierUnit::Burns, 0, kBurns);
    Flash& fire = stage_.effects.GetBattleEffect(Flash::Fire);
    fire.duration = kBurns;  // out before the next turn
    fire.on = &man;
    fire.beside = {i % 2 == 0 ? kBeside : -kBeside, 0};
    // A first fire of 1.1 on a man 0.5 higher would be 1.5 and is held at 1.2.
    fire.scale =
        std::clamp(kSizes[i % std::size(kSizes)] + kFarther * (man.at.y - from.y), 0.6f, 1.2f);
    fire.mirrored = i % 2 == 0;
    co_await Seconds(kApart);
  }
}

Task TacticShows::Fly(bool fire, const SoldierUnit* at, Vec2 from, Vec2 to, float seconds) {
  const auto put = [at](Flash& effect, Vec2 place) {
    effect.on = at;
    (at != nullptr ? effect.beside : effect.at) = place;
  };
  const Throw flight{from, to, seconds, fire ? -3.0f : 0.0f};
  Flash& thing = stage_.effects.GetBattleEffect(fire ? Flash::Firebrand : Flash::Boulder);
  for (float time = 0; time < seconds; time += clocks::FrameSeconds()) {
    put(thing, flight.At(time));
    thing.turn = flight.Angle(time);
    // Fades in from a quarter and is full after about 0.56 seconds, so a flight of 0.4 seconds
    // ends at 0.78.
    if (fire) thing.alpha = std::min(time / 0.75f + 0.25f, 1.0f);
    co_await NextFrame();
  }
  // The effect is given back here and must not be touched afterwards. Only stones leave an impact;
  // where fire lands, SetAlight brings the flames.
  BattleEffects::StoreBattleEffect(thing);
  if (!fire) put(stage_.effects.GetBattleEffect(Flash::Impact), to);
}

}  // namespace battle
