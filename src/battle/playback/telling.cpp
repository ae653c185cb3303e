/*
 * Keeps the HUD's lines, loss counts, presence marks and fled counts in step with the battle, and
 * plays its sounds. Announce opens a turn's line and ShowLog adds its outcome; Step runs the
 * reading clock that Finish waits on, so without Step a waiting turn would not go on. CountLosses
 * stores how many men each group has left, and TellWhoHasFled later reads that. Stage::Lose joins
 * the counting with the falling of the figures.
 */
#include "battle/playback/telling.h"

#include <utility>

#include "battle/strategies/strategies.h"
#include "platform/core/random.h"
#include "platform/text/format.h"
#include "session/sound/scene_sound.h"

namespace battle {
namespace {

constexpr float kToRead = 1.4f;   // that each turn's line stands
constexpr float kOutcome = 1.1f;  // what came of it is read as well

void PlayAny(const std::vector<sound::ClipPtr>& clips) {
  // The upper bound of the draw is left out, so the size fits as it is, but an empty list has
  // nothing to draw from.
  if (clips.empty()) return;
  SceneSound::Instance().PlaySfx(clips[chance::Int(0, static_cast<int>(clips.size()))]);
}

}  // namespace

Task Telling::Announce(std::string message) {
  // The line before must be read to its end first; only then may the clock start again.
  co_await Finish();
  since_told_ = 0;
  hud_.Announce(message);
}

void Telling::ShowLog(const std::string& message) {
  // Turns the clock back to 0.3 at most, so at least 1.1 seconds remain for the outcome. At 2.0 it
  // falls to 0.3; at 0.1 it stays, and 1.3 seconds remain.
  since_told_ = std::min(since_told_, kToRead - kOutcome);
  may_go_on_ = true;
  hud_.ShowLog(message);
}

Task Telling::Finish() {
  while (may_go_on_ || since_told_ < kToRead) co_await NextFrame();
}

void Telling::CountLosses(int team, SoldierGroupId id, int lost, int left) {
  // Stored before the early return below, so the count is kept even for a group that is not found
  // on the field.
  left_[{team, id}] = left;
  const BattleTroop* troop = armies_.TeamData(team).Find(id);
  hud_.TakeDamge(team, lost, troop ? troop->SoldierType : 0);
  const SoldierGroup* group = armies_.Find(team, id);
  if (group == nullptr || troop == nullptr) return;
  group->Hero->SetHP(left, troop->NumUnits2);
  effects_.Say(*group, fmt::format("<color=worse><size=3>{}</size></color>",
                                   text::WriteNumber(-int64_t{lost}, "#,0")));
}

void Telling::Step(float seconds) {
  since_told_ += seconds;
  if (may_go_on_ && since_told_ >= kToRead) {
    // While ShowRest returns true, another 1.1 seconds are granted and Finish keeps waiting.
    may_go_on_ = hud_.ShowRest();
    if (may_go_on_) since_told_ = kToRead - kOutcome;
  }
  TellWhoIsThere();
  TellWhoHasFled();
}

void Telling::TellWhoIsThere() {
  Kinds there{};
  for (const SoldierUnit& man : armies_.Soldiers()) {
    // One bit for each kind of soldier. Armies are numbered from 1, the array from 0.
    if (man.shown && !man.lost) there[man.army - 1] |= 1u << man.SoldierType;
  }
  for (const int team : {kAttacker, kDefender}) {
    // The exchange stores the new mask and yields the old one, so the XOR leaves the kinds that
    // came or went. From 0110 to 0100 only kind 1 is told, as gone.
    const uint32_t changed = std::exchange(there_[team - 1], there[team - 1]) ^ there[team - 1];
    for (int kind = kMilitia; kind <= kSwordsmen; ++kind) {
      if ((changed >> kind & 1) != 0)
        hud_.ShowPresence(team, kind, (there[team - 1] >> kind & 1) != 0);
    }
  }
}

void Telling::TellWhoHasFled() {
  std::map<std::pair<int, int>, int64_t> fled;
  for (const int team : {kAttacker, kDefender}) {
    for (int i = 0; i < kGroups; ++i) {
      const auto id = static_cast<SoldierGroupId>(i);
      const SoldierGroup* group = armies_.Find(team, id);
      const BattleTroop* troop = armies_.TeamData(team).Find(id);
      if (group == nullptr || troop == nullptr || !group->fled) continue;
      const auto left = left_.find({team, id});
      // A group without counted losses fled at full strength. Groups of one team and kind are
      // added up: 300 left of one and an unhurt 500 make 800.
      fled[{team, troop->SoldierType}] += left == left_.end() ? troop->NumUnits2 : left->second;
    }
  }
  for (const auto& [kind, men] : fled) {
    // Runs every frame, but the HUD hears of a total only when it has changed.
    if (std::exchange(fled_[kind], men) != men) hud_.ShowFled(kind.first, kind.second, men);
  }
}

void Telling::PointOut(int team, SoldierGroupId id, float seconds) {
  if (const SoldierGroup* group = armies_.Find(team, id)) group->Hero->Act(seconds);
}

HeroCry* Telling::CallOut(const SoldierGroup* group, std::string deed) {
  if (group == nullptr) return nullptr;
  const BattleTroop* troop = armies_.TeamData(group->Team).Find(group->GroupId);
  return &effects_.Cry(group->Hero, troop->LeaderName(), std::move(deed));
}

// The number rises where those stood who fell.
void Stage::Lose(int team, const BattleTakeDmgInfo& losses) const {
  // Dead2 and Alive2 are the counted men, Dead the figures that fall.
  telling.CountLosses(team, losses.GroupId, losses.Dead2, losses.Alive2);
  if (SoldierGroup* group = armies.Find(team, losses.GroupId)) armies.Fall(*group, losses.Dead);
}

void BattleSounds::Load(const BattleGroundResult& turns) {
  for (const BattleTacticsDmgInfo& tactic : turns.TacticsResult) {
    sound::ClipPtr& clip = tactics_[tactic.TacticsId];
    // A strategy used in several turns is looked up once, as long as its clip was found.
    if (clip) continue;
    clip = sound::Find(fmt::format("Sounds/{}", FindStrategy(tactic.TacticsId)->sound));
  }
}

void BattleSounds::PlayCombatClip() const {
  PlayAny(BattleConfigs::Instance().combatClips);
}

void BattleSounds::PlayTacticsClip(int tacticsId) {
  // Counts on Load having met this strategy.
  SceneSound::Instance().PlaySfx(tactics_[tacticsId]);
}

void BattleSounds::PlaySoldierMoveSfx(const SoldierGroup& group) const {
  using enum SoldierGroupId;
  // The enemy's marching is not heard.
  if (group.Hero->colorIdx != 1) return;
  const bool fast = group.GroupId == TH1 || group.GroupId == TH2 || group.GroupId == TP;
  const SoldierFormationConfig& formation =
      BattleConfigs::Instance().GetFormation(group.SoldierType);
  PlayAny(fast ? formation.clipsMoveFast : formation.clipsMove);
}

}  // namespace battle
