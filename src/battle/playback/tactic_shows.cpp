#include "battle/playback/ground.h"
#include "battle/playback/script.h"
#include "battle/strategies/strategies.h"
#include "battle/texts/labels.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "tables/heroes.h"
#include "texts/battle.h"

// How strategies are seen: their name over who uses them, their picture over the target, the losses
// at its blow.
namespace battle {
namespace {

constexpr float kCall = 0.1f;  // before anything happens
constexpr float kBlow = 1, kAfterBlow = 0.7f;
constexpr float kDecision = 1;
constexpr float kSeen = 2;  // until the next one begins
constexpr int kTalkPercent = 30;

// From one of the front toward the middle.
Vec2 IntoTheRanks(const SoldierUnit& front, const SoldierGroup& group) {
  constexpr float kDeep = 0.75f;
  return (group.Middle() - front.Seen()) * kDeep;
}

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
    const float after = chance::Real(kFirst, kLast);
    man->Suffer(escapes ? SoldierUnit::Daunted : plight, after,
                kOver + chance::Real(0, kLast) - after);
  }
}

// Whoever saw through it laughs at those who meant to deceive him.
void LetMock(const SoldierGroup& troop) {
  constexpr float kFirst = 1, kLast = 1.4f, kShortest = 0.9f, kLongest = 1.4f;
  for (SoldierUnit* man : troop.Units) {
    if (chance::Int(0, 2) == 0) continue;
    man->Suffer(SoldierUnit::Cheers, chance::Real(kFirst, kLast),
                chance::Real(kShortest, kLongest));
  }
}

// Elephants or rocks toss men before them; some see them coming, and run or duck.
void LetTrample(const StrategyScene& charge) {
  constexpr float kWarned = 0.4f, kRuns = 1.5f, kDown = 1, kAhead = 0.15f, kApart = 0.25f;
  const float side = charge.mirrored ? 1 : -1;
  for (SoldierUnit* man : charge.troop->Units) {
    const float behind = charge.reach.x + (charge.at.x - man->Seen().x) * side;
    const float after = kChargeReaches + behind / kChargeSpeed;
    const int luck = chance::Int(0, 10);
    if (luck < 6) {
      man->Suffer(SoldierUnit::Flung, after - kAhead - kApart * chance::Real(0, 1), kDown);
    } else {
      man->Suffer(luck < 8 ? SoldierUnit::Burns : SoldierUnit::Pelted, after - kWarned, kRuns);
    }
  }
}

}  // namespace

void BattleGround::BeginShowHeroTactics(const BattleTacticsDmgInfo& info, bool showTalk) {
  const int team = BattleHelper::EnemyTeamId(info.TeamId);
  const tables::StrategyInfo& strategy = *tables::StrategyInfo::mapInfo.Find(info.TacticsId);
  const SoldierGroup* user = field_.GetSoldierGroup(team, info.AttackerGroupId);
  PointOut(team, info.AttackerGroupId, kSeen);
  const bool helps = FindStrategy(info.TacticsId)->show == Strategy::BuffAlly;
  if (!helps) PointOut(info.TeamId, info.GroupId, kSeen);
  const SoldierGroup* troop = helps ? user : FindStage(info);
  if (troop != nullptr && troop->Ground()) {
    StrategyScene& scene = field_.Effects().GetScene(info.TacticsId);
    scene.mirrored = info.TeamId == kAttacker;
    scene.troop = troop;
    scene.by = user;
    scene.works = info.IsSuccess;
    LieOver(scene);
    field_.Run(GoAlong(scene));
    const SoldierUnit::Mood plight = FindStrategy(info.TacticsId)->mood;
    if (scene.works && plight == SoldierUnit::Flung) {
      LetTrample(scene);
    } else if (scene.works) {
      LetSuffer(*troop, plight);
    } else if (!helps) {
      LetMock(*troop);
    }
  }
  HeroCry* cry = CallOut(field_, user, GameAssets::GetLocalizeText(strategy.Name) + "!");
  if (!showTalk || user == nullptr) return;
  const bool first = chance::Int(0, 100) % 2 == 0;
  if (cry == nullptr) return;
  cry->speech = GameAssets::GetLocalizeText(first ? strategy.HeroText1 : strategy.HeroText2);
}

// Of several troops that a strategy hits, the one that is nearest to the middle.
const SoldierGroup* BattleGround::FindStage(const BattleTacticsDmgInfo& info) const {
  const SoldierGroup* stage = FindJoined(info.TeamId, info.GroupId);
  const Strategy::Show show = FindStrategy(info.TacticsId)->show;
  if (!info.IsSuccess || (show != Strategy::Curse && show != Strategy::Chaos)) return stage;
  for (int i = 0; i < *info.ExtraInfo.Find(key::Hits); ++i) {
    const SoldierGroup* hit = FindJoined(info.TeamId, BattleHelper::GroupHit(info, i));
    if (hit == nullptr || !hit->Ground()) continue;
    const bool nearer = stage == nullptr || !stage->Ground() ||
                        std::abs(hit->Front().x) < std::abs(stage->Front().x);
    if (nearer) stage = hit;
  }
  return stage;
}

// Until the blow; then it stays on the ground.
Task BattleGround::GoAlong(StrategyScene& scene) {
  while (scene.time < kBlow) {
    co_await NextFrame();
    LieOver(scene);
  }
}

Task BattleGround::PlayBattleTacticsDmg(BattleTacticsDmgInfo info, bool isLastResult) {
  const bool talks = chance::Int(0, 100) < kTalkPercent;
  switch (FindStrategy(info.TacticsId)->show) {
    case Strategy::BuffAlly:
      return ShowTacticsBuffAlly(std::move(info), talks);
    case Strategy::Stones:
    case Strategy::FireStorm:
      return ShowTacticsThrown(std::move(info), talks, isLastResult);
    default:
      return ShowTacticsTargetEnemy(std::move(info), talks, isLastResult);
  }
}

Task BattleGround::ShowTacticsTargetEnemy(BattleTacticsDmgInfo info, bool showTalk,
                                          bool isLastResult) {
  BeginShowHeroTactics(info, showTalk);
  co_await Seconds(kCall);
  field_.PlayTacticsClip(info.TacticsId);
  co_await Seconds(kBlow);
  field_.ShowLog(info.Log);
  switch (FindStrategy(info.TacticsId)->show) {
    case Strategy::Curse:
      if (info.IsSuccess) {
        ShowCurse(info);
      } else {
        Hit(info);
      }
      break;
    case Strategy::Chaos:
      if (info.IsSuccess) {
        co_await Confuse(info, isLastResult);
      } else {
        Hit(info);
      }
      break;
    default:
      Hit(info);
      if (!info.EffectTexts.empty()) {
        field_.Run(ShowBattleTextEffect(
            info.EffectTexts,
            field_.GetSoldierGroup(BattleHelper::EnemyTeamId(info.TeamId), info.AttackerGroupId)));
      }
      if (!info.EffectTexts2.empty()) {
        co_await Seconds(0.35f);
        field_.Run(ShowBattleTextEffect(info.EffectTexts2,
                                        field_.GetSoldierGroup(info.TeamId, info.GroupId)));
      }
  }
  co_await Seconds(kAfterBlow);
  co_await Decide(std::move(info), isLastResult);
}

// The losses, or that it did not work. A bribe is paid by who offers it.
void BattleGround::Hit(const BattleTacticsDmgInfo& info) {
  const bool own = FindStrategy(info.TacticsId)->show == Strategy::Bribe;
  const int team = own ? BattleHelper::EnemyTeamId(info.TeamId) : info.TeamId;
  const SoldierGroupId group = own ? info.AttackerGroupId : info.GroupId;
  if (info.Died > 0) TakeDamage(info.Died, group, team);
  if (info.Died2 > 0) {
    CountLosses(team, group, info.Died2, info.Alive2);
  } else if (const SoldierGroup* troop = field_.GetSoldierGroup(info.TeamId, info.GroupId);
             troop != nullptr && !info.IsSuccess) {
    field_.Effects().Say(*troop, texts::StrategyFailed());
  }
}

void BattleGround::ShowCurse(const BattleTacticsDmgInfo& info) {
  const OrderedMap<int32_t>& turn = info.ExtraInfo;
  for (int i = 0; i < *turn.Find(key::Hits); ++i) {
    const SoldierGroupId id = BattleHelper::GroupHit(info, i);
    const SoldierGroup* group = field_.GetSoldierGroup(info.TeamId, id);
    if (group == nullptr || !field_.IsVisible(group->Place())) continue;
    field_.Run(
        ShowBattleTextEffect({UIHelper::BattleEffectKCP(*turn.Find(key::HitSkillDefence + i)),
                              UIHelper::BattleEffectKML(*turn.Find(key::HitStratagemDefence + i)),
                              UIHelper::BattleEffectGiapChien(*turn.Find(key::HitArmour + i))},
                             group));
  }
}

Task BattleGround::Confuse(BattleTacticsDmgInfo info, bool isLastResult) {
  const OrderedMap<int32_t>& turn = info.ExtraInfo;
  std::vector<SoldierGroupId> fleeing;
  for (int i = 0; i < *turn.Find(key::Hits); ++i) {
    const SoldierGroupId id = BattleHelper::GroupHit(info, i);
    PlayGroupTakeDamage(info.TeamId, id, *turn.Find(-(key::HitLost + i)),
                        *turn.Find(key::HitLeft + i), *turn.Find(key::HitLost + i));
    if (*turn.Find(key::HitFlees + i) > 0) fleeing.push_back(id);
  }
  if (fleeing.empty()) co_return;
  co_await Seconds(kDecision);
  for (const SoldierGroupId id : fleeing) {
    SoldierGroupSurrenderAndRunAway(id, info.TeamId, !isLastResult);
  }
}

Task BattleGround::Decide(BattleTacticsDmgInfo info, bool isLastResult) {
  if (info.WinTeamId <= 0) co_return;
  co_await Seconds(kDecision);
  SoldierGroupSurrenderAndRunAway(info.GroupId, info.TeamId, !isLastResult);
  const bool bribed = FindStrategy(info.TacticsId)->show == Strategy::Bribe;
  if (bribed) {
    const int team = BattleHelper::EnemyTeamId(info.TeamId);
    if (SoldierGroup* group = FindJoined(team, info.AttackerGroupId)) {
      PlayRunAwayUnits(group->AliveUnits(), *group);
    }
  }
  if (isLastResult) OnBattleFinished(bribed ? 0 : info.WinTeamId);
}

Task BattleGround::ShowTacticsBuffAlly(BattleTacticsDmgInfo info, bool showTalk) {
  BeginShowHeroTactics(info, showTalk);
  co_await Seconds(kCall);
  field_.PlayTacticsClip(info.TacticsId);
  const SoldierGroup* user =
      field_.GetSoldierGroup(BattleHelper::EnemyTeamId(info.TeamId), info.AttackerGroupId);
  co_await Seconds(0.5f);
  field_.ShowLog(info.Log);
  if (!info.EffectTexts.empty()) {
    field_.Run(ShowBattleTextEffect(info.EffectTexts, user));
  }
  if (!info.IsSuccess && user != nullptr) {
    field_.Effects().Say(*user, texts::SupportFailed());
  }
}

// Stones and fire come from the side of who throws them, the second a little beside the first.
Task BattleGround::ShowTacticsThrown(BattleTacticsDmgInfo info, bool showTalk, bool isLastResult) {
  BeginShowHeroTactics(info, showTalk);
  const SoldierGroup* target = FindJoined(info.TeamId, info.GroupId);
  const std::vector<SoldierUnit*> front =
      target ? target->AliveLeadingUnits() : std::vector<SoldierUnit*>();
  const SoldierUnit* man = front.empty() ? nullptr : front.front();
  const Vec2 aim = man && target ? IntoTheRanks(*man, *target) : PlaceOf(info.TeamId, info.GroupId);
  const float side = info.TeamId == kDefender ? -1 : 1;
  const bool fire = FindStrategy(info.TacticsId)->show == Strategy::FireStorm;
  field_.PlayTacticsClip(info.TacticsId);
  const float r1 = chance::Real(0, 1), r2 = chance::Real(-1, 1), r3 = chance::Real(-1, 1);
  const float r4 = chance::Real(fire ? 0 : -1, 1);
  if (fire) {
    const Vec2 from = aim + Vec2{0.2f * side, 2};
    field_.Run(Fly(true, man, from, aim, 0.4f));
    field_.Run(
        Fly(true, man, from + Vec2{r3, r4} * 0.5f, aim + Vec2{0.5f * side * r1, 0.1f * r2}, 0.6f));
    if (man != nullptr && info.IsSuccess)
      field_.Run(SetAlight(target->AliveUnits(), man->Seen() + aim));
  } else {
    const Vec2 from = aim + Vec2{3 * side, 1.5f};
    field_.Run(Fly(false, man, from, aim, 0.5f));
    field_.Run(
        Fly(false, man, from + Vec2{r3, r4}, aim + Vec2{0.65f * side * r1, 0.65f * r2}, 0.75f));
  }
  co_await Seconds(0.75f);
  field_.ShowLog(info.Log);
  Hit(info);
  co_await Decide(std::move(info), isLastResult);
}

// Fires at the feet of many, one after the other from where the first fell. Those behind are
// higher, so that they are seen over the men before them.
Task BattleGround::SetAlight(std::vector<SoldierUnit*> men, Vec2 from) {
  constexpr float kFlight = 0.35f, kApart = 0.03f, kBurns = 1.4f, kBeside = 0.12f, kFarther = 0.8f;
  constexpr float kSizes[] = {1.1f, 0.8f, 1, 0.7f, 0.9f};
  constexpr size_t kFires = 9;
  std::ranges::sort(men, {}, [from](const SoldierUnit* man) {
    const Vec2 way = man->Seen() - from;
    return way.x * way.x + way.y * way.y;
  });
  co_await Seconds(kFlight);
  for (size_t i = 0; i < kFires; ++i) {
    SoldierUnit& man = *men[i * men.size() / kFires];
    man.Suffer(SoldierUnit::Burns, 0, kBurns);
    Flash& fire = field_.Effects().Get(Flash::Fire);
    fire.duration = kBurns;  // out before the next turn
    fire.on = &man;
    fire.beside = {i % 2 == 0 ? kBeside : -kBeside, 0};
    fire.scale =
        std::clamp(kSizes[i % std::size(kSizes)] + kFarther * (man.Seen().y - from.y), 0.6f, 1.2f);
    fire.mirrored = i % 2 == 0;
    co_await Seconds(kApart);
  }
}

Task BattleGround::Fly(bool fire, const SoldierUnit* at, Vec2 from, Vec2 to, float seconds) {
  const auto put = [at](Flash& effect, Vec2 place) {
    effect.on = at;
    (at != nullptr ? effect.beside : effect.at) = place;
  };
  const Throw flight{from, to, seconds, fire ? -3.0f : 0.0f};
  Flash& thing = field_.Effects().Get(fire ? Flash::Firebrand : Flash::Boulder);
  for (float time = 0; time < seconds; time += clocks::FrameSeconds()) {
    put(thing, flight.At(time));
    thing.turn = flight.Angle(time);
    if (fire) thing.alpha = std::min(time / 0.75f + 0.25f, 1.0f);
    co_await NextFrame();
  }
  BattleEffects::Store(thing);
  if (fire) co_return;
  put(field_.Effects().Get(Flash::Impact), to);
}

}  // namespace battle
