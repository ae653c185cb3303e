#include "battle/playback/battle_controller.h"

#include <algorithm>
#include <cmath>

#include "battle/playback/script.h"
#include "battle/strategies/strategies.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "platform/ui/screen.h"
#include "platform/view/bind.h"
#include "session/sound/scene_sound.h"

namespace battle {

UI_BIND(BattleController)

namespace {

constexpr float kRest = 3;       // seconds without any movement
constexpr float kToRead = 1.4f;  // that each turn's line stands

constexpr SoldierGroupId kFogOrder[] = {
    SoldierGroupId::TP,  SoldierGroupId::TH1, SoldierGroupId::TH2, SoldierGroupId::VL,
    SoldierGroupId::TQ1, SoldierGroupId::TQ2, SoldierGroupId::TQ3};

void PlayAny(const std::vector<sound::ClipPtr>& clips) {
  if (clips.empty()) return;
  SceneSound::Instance().PlaySfx(clips[chance::Int(0, static_cast<int>(clips.size()))]);
}

// When the centre sets out, as far as one side has a say in it.
float CalculateBattleDelayTimes(float delay, const BattleTeamData& team, const FieldMap& map) {
  if (team.TH1 || team.TH2) delay = std::max(delay, map.TQ_DelayByTH);
  if (team.TP) delay = std::max(delay, map.TQ_DelayByTP);
  return delay;
}

// Who begins in the same row stands behind those who begin before him.
void MakeRoom(SoldierGroup& group, const BattleTroop& troop, std::array<float, 3>& taken) {
  constexpr float kRow = -1.35f, kBetween = 0.3f;
  const SoldierFormationConfig& formation =
      BattleConfigs::Instance().GetFormation(troop.SoldierType);
  const int columns = (troop.NumUnits + formation.Lanes - 1) / formation.Lanes;
  float& row = taken[std::clamp(static_cast<int>(std::lround(group.anchor.y / kRow)), 0, 2)];
  const float least = std::abs(group.anchor.x);
  const float ahead = std::max(least, row + kBetween);
  group.anchor.x = std::copysign(ahead, group.anchor.x);
  row = ahead + static_cast<float>(columns) * formation.Size.x;
}

}  // namespace

void BattleController::Init(const models::FightingScript& fightingScript, Hud& hud) {
  hud_ = &hud;
  map_ = std::make_unique<FieldMap>(*this);
  const bool valid = IsDefenderValid(fightingScript);
  teams_[0] = BattleHelper::LoadTeam(fightingScript, true);
  if (valid) teams_[1] = BattleHelper::LoadTeam(fightingScript, false);
  player_team_ = fightingScript.IsAttacker() ? kAttacker : kDefender;
  BattleResult result;
  if (valid) result = BattleHelper::LoadBattleResult(fightingScript, teams_);
  BuildMap(result);
  if (!valid) return hud.Skip();
  ProcessBattleResult(std::move(result));
  state_ = State::Playing;
  PointView();
}

void BattleController::EndBattle() {
  camera_.IsFollowing = false;
  ended_ = true;
}

// --- Both armies onto the field ---

void BattleController::BuildMap(const BattleResult& result) {
  if (result.TQ) LineUpCentre(*result.TQ);
  float centre = CalculateBattleDelayTimes(0, teams_[0], *map_);
  centre = CalculateBattleDelayTimes(centre, teams_[1], *map_) + map_->BattleDelayStart;
  for (const int team : {kAttacker, kDefender}) CreateTeam(team, centre);
  map_->Switch(teams_);
  battles_ = map_->Grounds();
}

// Elephants have the middle row, where they hide the fewest. Of the others those whom the first
// turns are about stand in the lowest one, before everybody's eyes, and face each other.
void BattleController::LineUpCentre(const BattleGroundResult& centre) {
  using enum SoldierGroupId;
  using Rows = std::array<SoldierGroupId, 3>;  // who stands in each
  std::array<Rows, 2> rows{Rows{TQ1, TQ2, TQ3}, {TQ1, TQ2, TQ3}};
  std::array<std::array<bool, 3>, 2> taken{};
  const auto row_of = [&](int team, SoldierGroupId id) {
    return std::ranges::find(rows[team - 1], id) - rows[team - 1].begin();
  };
  const auto is_placed = [&](int team, SoldierGroupId id) {
    return id < TQ1 || id > TQ3 || taken[team - 1][row_of(team, id)];
  };
  const auto put = [&](int team, SoldierGroupId id, std::ptrdiff_t row) {
    Rows& own = rows[team - 1];
    if (is_placed(team, id) || taken[team - 1][row]) return;
    map_->ChangeRows(team, id, own[row]);
    std::swap(own[row_of(team, id)], own[row]);
    taken[team - 1][row] = true;
  };
  for (const int team : {kAttacker, kDefender}) {
    for (const SoldierGroupId id : {TQ1, TQ2, TQ3}) {
      const BattleTroop* troop = teams_[team - 1].Find(id);
      if (troop == nullptr || troop->SoldierType != kElephants) continue;
      for (const int row : {1, 2, 0}) put(team, id, row);
    }
  }
  const auto face = [&](SoldierGroupId attacker, SoldierGroupId defender) {
    if (is_placed(kAttacker, attacker) && is_placed(kDefender, defender)) return;
    for (const int row : {2, 0, 1}) {
      put(kAttacker, attacker, row);
      put(kDefender, defender, row);
    }
  };
  for (const BattleTacticsDmgInfo& turn : centre.TacticsResult) {
    const bool attacks = turn.TeamId == kDefender;
    face(attacks ? turn.AttackerGroupId : turn.GroupId,
         attacks ? turn.GroupId : turn.AttackerGroupId);
  }
  for (const BattleCombatDmgInfo& blow : centre.CombatResult) {
    face(blow.Atk.GroupId, blow.Def.GroupId);
  }
}

void BattleController::CreateTeam(int teamId, float centreTime) {
  using enum SoldierGroupId;
  const BattleTeamData& team = teams_[teamId - 1];
  const float start = map_->BattleDelayStart;
  std::array<float, 3> taken{};  // of each row, from the middle of the field
  const auto bring = [&](SoldierGroupId id, float delay, std::optional<BattleObjectId> ground) {
    const BattleTroop* troop = team.Find(id);
    if (troop == nullptr) return;
    SoldierGroup& group = map_->Group(teamId, id);
    MakeRoom(group, *troop, taken);
    SetupFormation(group, *troop);
    SoldierRoute& route = map_->StartRoute(teamId, id);
    route.Init(group);
    queued_.push_back({&route, delay});
    if (ground) map_->Ground(*ground)->RegisterGroup(id, teamId);
  };
  const auto lane = [](const std::optional<THTroop>& wing, BattleObjectId ground) {
    return wing && !wing->IsAmbush ? std::optional(ground) : std::nullopt;
  };
  bring(TH1, start, lane(team.TH1, BattleObjectId::TH1_BATTLE));
  bring(TH2, start, lane(team.TH2, BattleObjectId::TH2_BATTLE));
  bring(TP, start, BattleObjectId::TP_BATTLE);
  for (const SoldierGroupId id : {TQ1, TQ2, TQ3}) bring(id, centreTime, BattleObjectId::TQ_BATTLE);
  if (team.VL && team.VL->IsDefending) {
    bring(VL, centreTime + map_->VL_Def_DelayByTQ,
          teamId == kAttacker ? BattleObjectId::VL_ATK_BATTLE : BattleObjectId::VL_DEF_BATTLE);
  } else {
    bring(VL, centreTime, BattleObjectId::TQ_BATTLE);
  }
}

void BattleController::SetupFormation(SoldierGroup& group, const BattleTroop& troop) {
  const SoldierFormationConfig& formation =
      BattleConfigs::Instance().GetFormation(troop.SoldierType);
  const int lanes = std::min(formation.Lanes, troop.NumUnits);
  const float back = group.Team == kAttacker ? -1 : 1;
  const int color = group.Team == player_team_ ? 1 : 0;
  group.SoldierType = troop.SoldierType;
  constexpr int kVeterans = 35;  // of a hundred
  // Elephants go a little lower, so that their riders are seen below the headers.
  const float lower = troop.SoldierType == kElephants && group.anchor.y > -2 ? 0.45f : 0;
  for (int i = 0; i < troop.NumUnits; ++i) {
    const int row = i / formation.Lanes;
    const auto column = static_cast<float>(row);
    const auto lane = static_cast<float>(i % formation.Lanes);
    SoldierUnit& unit = soldiers_.emplace_back();
    unit.SoldierType = troop.SoldierType;
    unit.colorIdx = color;
    unit.army = group.Team;
    unit.pace = formation.Pace * chance::Real(0.8f, 1.15f);
    unit.height = chance::Real(0.94f, 1.05f);
    unit.look = chance::Int(0, 100) < kVeterans ? SoldierUnit::Veteran : SoldierUnit::Plain;
    if (i == 1) unit.look = SoldierUnit::Officer;  // in the first rank
    // Each elephant has another cloth than those beside it.
    if (troop.SoldierType == kElephants) {
      unit.look = (i + row) % 2 == 0 ? SoldierUnit::Plain : SoldierUnit::Veteran;
    }
    unit.ChangeState(SoldierUnit::IDLE);
    unit.at = group.anchor + Vec2{back * formation.Size.x * column,
                                  formation.Size.y * (static_cast<float>(lanes - 1) * 0.5f - lane)};
    unit.sway = formation.Stance(i % formation.Lanes);
    unit.sway = {unit.sway.x * -back, unit.sway.y - lower};
    unit.stance = unit.sway;
    unit.faces_left = group.Team != kAttacker;
    group.Units.push_back(&unit);
  }
  group.Hero = avatars_.CreateAvatar(color, troop.HeroId);
  group.Hero->forward = -back;
  for (SoldierUnit* unit : group.Units) unit->standard = group.Hero;
}

// What will be heard is read now, not in the middle of the fight.
void BattleController::LoadClips(const BattleGroundResult& ground) {
  for (const BattleTacticsDmgInfo& tactic : ground.TacticsResult) {
    sound::ClipPtr& clip = tactics_clips_[tactic.TacticsId];
    if (clip) continue;
    clip = sound::Find(fmt::format("Sounds/{}", FindStrategy(tactic.TacticsId)->sound));
  }
}

void BattleController::ProcessBattleResult(BattleResult result) {
  using enum BattleObjectId;
  map_->Ground(TP_BATTLE)->battleResult = std::move(result.TP);
  map_->Ground(TH1_BATTLE)->battleResult = std::move(result.TH1);
  map_->Ground(TH2_BATTLE)->battleResult = std::move(result.TH2);
  map_->Ground(VL_ATK_BATTLE)->battleResult = std::move(result.VLAtk);
  map_->Ground(VL_DEF_BATTLE)->battleResult = std::move(result.VLDef);
  const auto ambush = [&](BattleObjectId id, std::optional<BattleAmbushResult>& from) {
    if (!from) return;
    auto& ground = map_->Ground<TH1_AmbushBattleGround>(id);
    ground.battleResult = std::move(from->Battle);
    ground.DmgAmbush = std::move(from->Ambush);
  };
  ambush(TH1_ATK_AMBUSHED_BATTLE, result.TH1_AmbushDef);
  ambush(TH1_DEF_AMBUSHED_BATTLE, result.TH1_AmbushAtk);
  ambush(TH2_ATK_AMBUSHED_BATTLE, result.TH2_AmbushDef);
  ambush(TH2_DEF_AMBUSHED_BATTLE, result.TH2_AmbushAtk);
  auto& centre = map_->Ground<TQ_BattleGround>(TQ_BATTLE);
  centre.AssaultResults = std::move(result.Assault);
  centre.battleResult = std::move(result.TQ);
  for (const BattleGround* ground : map_->Grounds()) {
    if (ground->battleResult) LoadClips(*ground->battleResult);
  }
}

void BattleController::PointView() {
  using enum SoldierGroupId;
  const int other = BattleHelper::EnemyTeamId(player_team_);
  const BattleTeamData& own = teams_[player_team_ - 1];
  const auto group = [&](SoldierGroupId id) { return &map_->Group(player_team_, id); };
  if (own.TH1 && !own.TH1->IsAmbush) camera_.Front.push_back(group(TH1));
  if (own.TH2 && !own.TH2->IsAmbush) camera_.Front.push_back(group(TH2));
  for (const SoldierGroupId id : {TQ1, TQ2, TQ3}) {
    if (own.Find(id) == nullptr) continue;
    camera_.Front.push_back(group(id));
    break;
  }
  camera_.Back = group(VL);
  if (!own.VL) {  // the hindmost of the others
    const auto rear = [&](SoldierGroupId id) {
      return group(id)->anchor.x * (player_team_ == kAttacker ? 1.0f : -1.0f);
    };
    const SoldierGroupId* last = nullptr;
    for (const SoldierGroupId& id : kFogOrder) {
      if (own.Find(id) != nullptr && (last == nullptr || rear(id) < rear(*last))) last = &id;
    }
    if (last != nullptr) camera_.Back = group(*last);
  }
  camera_.Resize(ui::Screen::Instance().width, ui::Screen::Instance().height);
  camera_.IsFollowing = true;
  camera_.Focus(0, false);

  for (const SoldierGroupId id : kFogOrder) {
    if (own.Find(id) != nullptr) fog_.AddAlly(map_->Group(player_team_, id));
  }
  for (const SoldierGroupId id : kFogOrder) {
    if (teams_[other - 1].Find(id) != nullptr) fog_.AddEnemy(map_->Group(other, id));
  }
  view_.Follow(camera_, soldiers_, 0);
}

// --- What the parts ask for ---

void BattleController::PlayCombatClip() {
  PlayAny(BattleConfigs::Instance().combatClips);
}
// In the order in which they ask. Nobody's turn comes once the battle has ended.
Task BattleController::Announce(std::string message) {
  const int turn = turns_asked_++;
  while (ended_ || turn != turns_told_ || since_told_ < kToRead) co_await NextFrame();
  ++turns_told_;
  since_told_ = 0;
  hud_->Announce(message);
}
// The outcome comes with the blow, and is read as well.
void BattleController::ShowLog(const std::string& message) {
  constexpr float kOutcome = 1.1f;
  since_told_ = std::min(since_told_, kToRead - kOutcome);
  hud_->ShowLog(message);
}
void BattleController::PlayerTakeDamge(int teamId, SoldierGroupId groupId, int damage) {
  const BattleTroop* troop = TeamData(teamId).Find(groupId);
  hud_->TakeDamge(teamId, damage, troop ? troop->SoldierType : 0);
}
void BattleController::PlayTacticsClip(int tacticsId) {
  SceneSound::Instance().PlaySfx(tactics_clips_[tacticsId]);
}
void BattleController::PlaySoldierMoveSfx(const SoldierGroup& group) {
  using enum SoldierGroupId;
  if (group.Team != player_team_) return;
  const bool fast = group.GroupId == TH1 || group.GroupId == TH2 || group.GroupId == TP;
  const SoldierFormationConfig& formation =
      BattleConfigs::Instance().GetFormation(group.SoldierType);
  PlayAny(fast ? formation.clipsMoveFast : formation.clipsMove);
}

SoldierGroup* BattleController::GetSoldierGroup(int teamId, SoldierGroupId groupId) {
  return TeamData(teamId).Find(groupId) ? &map_->Group(teamId, groupId) : nullptr;
}

void BattleController::AddActiveRoute(SoldierGroup& group, SoldierRoute& route) {
  if (CentreGround().HasJoined(group)) return;
  RemoveSoldierRoute(group);
  route.Init(group);
  active_.push_back(&route);
}
void BattleController::RemoveSoldierRoute(const SoldierGroup& group) {
  std::erase_if(active_,
                [&](const SoldierRoute* route) { return route->SoldierGroup() == &group; });
}
SoldierRoute* BattleController::FindActiveRoute(const SoldierGroup& group) {
  for (SoldierRoute* route : active_) {
    if (route->SoldierGroup() == &group) return route;
  }
  return nullptr;
}

bool BattleController::IsCentreEarly() const {
  if (hurries_) return false;
  auto& centre = map_->Ground<TQ_BattleGround>(BattleObjectId::TQ_BATTLE);
  for (const BattleGround* ground : map_->Grounds()) {
    if (ground != &centre && (ground->HasTurnsLeft() || ground->IsBeingLeft())) return true;
  }
  // A wing that strikes the centre is on its way.
  return std::ranges::any_of(centre.AssaultResults, [&](const BattleAssaultDmgInfo& assault) {
    const int team = BattleHelper::EnemyTeamId(assault.TeamId);
    if (TeamData(team).Find(assault.AttackerGroupId) == nullptr) return false;
    const SoldierGroup& wing = map_->Group(team, assault.AttackerGroupId);
    return !wing.IsGone() && std::ranges::count(centre.AssaultSoldierGroups, &wing) == 0;
  });
}

bool BattleController::IsFightOn() const {
  return std::ranges::any_of(map_->Grounds(), [](const BattleGround* ground) {
    return ground->IsFightMatched() && !ground->IsFinished() && ground->HasTurnsLeft();
  });
}

float BattleController::RoomTaken(int teamId, float height) const {
  float taken = 0;
  for (const BattleGround* ground : map_->Grounds()) {
    if (ground != map_->Ground(BattleObjectId::TQ_BATTLE)) {
      taken = std::max(taken, ground->RoomTaken(teamId, height));
    }
  }
  return taken;
}

std::vector<SoldierGroup*> BattleController::DisbandIdle() {
  std::vector<SoldierGroup*> free;
  for (BattleGround* ground : map_->Grounds()) {
    if (ground == &CentreGround() || !ground->IsFightMatched()) continue;
    if (ground->IsFinished() || ground->HasTurnsLeft()) continue;
    for (SoldierGroup* group : ground->Disband()) free.push_back(group);
  }
  return free;
}

// --- Each frame ---

void BattleController::OnFrame() {
  if (state_ != State::Playing) return;
  const float seconds = clocks::FrameSeconds();
  ++frames_;
  since_told_ += seconds;
  StartQueuedRoutes(seconds);
  if (!ended_) MoveAll(seconds);
  for (SoldierUnit& unit : soldiers_) {
    if (unit.shown) unit.Step(seconds);
  }
  effects_.Step(seconds);
  avatars_.UpdatePosition(seconds);
  fog_.Update(seconds);
  std::erase_if(shows_, [](const TaskHandle& show) { return !show.IsRunning(); });
  if (!ended_) WatchForRest(seconds);
}

void BattleController::OnLateFrame() {
  if (state_ != State::Playing) return;
  const float seconds = clocks::FrameSeconds();
  camera_.Resize(ui::Screen::Instance().width, ui::Screen::Instance().height);
  camera_.HandleInput(ui::Input::Instance(), view_.Middle().x, seconds);
  camera_.Focus(seconds, true);
  view_.Follow(camera_, soldiers_, seconds);
}

void BattleController::StartQueuedRoutes(float seconds) {
  for (size_t i = queued_.size(); i-- > 0;) {
    QueueRoute& queued = queued_[i];
    queued.DelayTime -= seconds;
    if (queued.DelayTime > 0) continue;
    PlaySoldierMoveSfx(*queued.Route->SoldierGroup());
    active_.push_back(queued.Route);
    queued_.erase(queued_.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

void BattleController::MoveAll(float seconds) {
  for (size_t i = active_.size(); i-- > 0;) {
    active_[i]->RouteUpdate(seconds);
    if (active_[i]->IsFinished()) active_.erase(active_.begin() + static_cast<std::ptrdiff_t>(i));
  }
  map_->NoticeGroups();
  for (size_t i = battles_.size(); i-- > 0;) {
    BattleGround& ground = *battles_[i];
    if (ground.IsFightMatched()) {
      ground.MovePairs(seconds, BattleConfigs::Instance().SpeedCharge());
      if (!ground.PlayedBattleResult()) ground.CheckPlayBattleResult();
    }
    if (ground.IsFinished()) battles_.erase(battles_.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

void BattleController::WatchForRest(float seconds) {
  const bool rests = queued_.empty() && active_.empty() && shows_.empty();
  resting_ = rests ? resting_ + seconds : 0;
  if (resting_ < kRest) return;
  resting_ = 0;
  for (BattleGround* ground : map_->Grounds()) {
    if (!ground->HasTurnsLeft() || ground->PlayedBattleResult()) continue;
    hurries_ = ground == &CentreGround();
    return ground->PlayAnyway();
  }
  GameOver();
}

}  // namespace battle
