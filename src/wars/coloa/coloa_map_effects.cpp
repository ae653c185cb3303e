// What is shown on and around the warriors: blows, arrow rains, targets, protections.
#include <algorithm>

#include "data/player/server_clock.h"
#include "platform/core/object.h"
#include "wars/coloa/coloa_war_map.h"

namespace {

// Parent first: position and sibling index are then set in terms of the new parent. A caller that
// wants another place sets it after this call, which resets it to zero.
void Attach(Object& effect, Object& to, int order = -1) {
  effect.SetParent(to);
  effect.Place().SetPosition({0, 0});
  effect.SetSiblingIndex(order);
}

}  // namespace

// Plays the blow twice at a free place on the map, not on a warrior. The effect is tested again
// after every frame because it may have gone during the wait, and only one that is still there
// goes back to the pool.
Task CoLoaWarMap::ShowEffectHit(Vec2 place) {
  constexpr int kBlows = 2;
  const Ref<anim::SkeletalAnimation> effect = &poolHitEffect.Get();
  PutAt(effect->GetObject(), place);
  effect->Play(kBlows);
  while (effect && !effect->IsCompleted()) co_await NextFrame();
  if (effect) poolHitEffect.Store(*effect);
}

// Hangs on the cell and not on the rider, so it stays where he appeared even if he is moved to
// another cell while it plays.
Task CoLoaWarMap::ShowPlayerAppearEffect(int cell) {
  const Ref<anim::SkeletalAnimation> effect = &poolAppearEffect.Get();
  Attach(effect->GetObject(), cells[cell]->GetObject());
  effect->Play();
  while (effect && !effect->IsCompleted()) co_await NextFrame();
  if (effect) poolAppearEffect.Store(*effect);
}

Task CoLoaWarMap::ShowArrowEffect(Ref<CoLoaBattlePlayer> player) {
  const Ref<CoLoaArrowEffect> effect = &poolArrowEffect.Get();
  effect->ShowAt(*player, player->IsAttacker);
  // This reference is held across the wait below, so the player's entry must stay in the map until
  // the arrows have landed. RemovePlayerEffect() therefore empties the list but leaves the entry.
  std::vector<Ref<CoLoaArrowEffect>>& arrows = activeArrowEffects[player.Get()];
  arrows.push_back(effect);
  co_await effect->PlayArrowAnim();
  // Its target may have gone meanwhile, and taken it along.
  if (std::erase(arrows, effect) > 0) poolArrowEffect.Store(*effect);
}

// --- Targets of an item ---

void CoLoaWarMap::HighLight(Targets targets) {
  // Must come before the assignment: it sets targets_ back to None, and with that the loop would
  // mark nobody.
  HideHighLightPlayers();
  targets_ = targets;
  for (int cell = 0; cell < CELL_NUM; ++cell) HightLightPlayerAtCell(cell);
}

// Marks the rider of one road cell if he is on the side looked for. Camps, empty cells and riders
// without an id are passed over. Enemies picks the cells of the other side, any other value but
// None those of the viewer's side.
void CoLoaWarMap::HightLightPlayerAtCell(int cell) {
  CoLoaBattlePlayer* player = PlayerAt(cell);
  if (targets_ == Targets::None || cells[cell]->isReadyCell || !player || player->PlayerId < 1) {
    return;
  }
  const bool enemy = targets_ == Targets::Enemies;
  if (Record(cell).NumOfWarrior() < 1 || IsEnemyCell(Record(cell)) != enemy) return;
  // A first visit creates an empty entry here. On a later one the old mark goes back to the pool
  // before a new one is taken, so a rider wears one mark at most.
  Ref<anim::Animator>& effect = activeSelectedPlayers[player];
  if (effect) poolSelectedEffects.Store(*effect);
  effect = &poolSelectedEffects.Get();
  // Under the rider, but over the light that marks the player's own.
  Attach(effect->GetObject(), player->GetObject());
  effect->GetObject().SetSiblingIndex(player->GetTransDirSiblingIndex());
  effect->Play(enemy ? "red" : "green");
}

void CoLoaWarMap::HideHighLightPlayers() {
  targets_ = Targets::None;
  for (const auto& [player, effect] : activeSelectedPlayers) {
    if (effect) poolSelectedEffects.Store(*effect);
  }
  activeSelectedPlayers.clear();
}

// --- Protections ---

void CoLoaWarMap::RefreshDefenseAuraEffects() {
  // Works in three passes: auras whose wearer is no longer in the protected list are stored, the
  // ids are copied anew, then a task for each id puts on what is lacking.
  const SyncMapPrimitive& protected_until = _battleData->BuffBaoHo();
  std::erase_if(activeAuraEffects, [&](const auto& worn) {
    if (protected_until.ContainsKey(worn.first->PlayerId)) return false;
    poolDefenseAuraEffect.Store(*worn.second);
    return true;
  });
  // The list is complete before the first task starts, since a task may itself erase an id from
  // it.
  activeBuffPlayers.clear();
  for (const auto& [player, until] : protected_until) activeBuffPlayers.push_back(player);
  for (const auto& [player, until] : protected_until) {
    StartTask(RefreshDefenseAuraOfPlayer(player, until));
  }
}

// Goes from the back, so an erased entry shifts only those already looked at: of {7, 8, 9},
// erasing 8 at index 1 moves 9 there, which has had its turn. An end time of 100 still protects at
// 100 and is over at 101. An id without an end time counts as 0 and is dropped.
void CoLoaWarMap::EndDefenseAuras(int64_t now) {
  for (size_t i = activeBuffPlayers.size(); i-- > 0;) {
    const int32_t player = activeBuffPlayers[i];
    if (now <= _battleData->BuffBaoHo().ValueOr(player, 0)) continue;
    activeBuffPlayers.erase(activeBuffPlayers.begin() + static_cast<std::ptrdiff_t>(i));
    StartTask(RemoveDefensAuraOfPlayer(player));
  }
}

Task CoLoaWarMap::RefreshDefenseAuraOfPlayer(int32_t playerId, int64_t stopAt) {
  while (waitingPlayMoveCells) co_await NextFrame();
  // Looked up only after the wait, since he may have left the map while the moves were played. One
  // who already wears an aura keeps it, so a refresh doesn't start its motion again.
  CoLoaBattlePlayer* player = FindPlayer(playerId);
  if (!player) co_return;
  if (ServerNow() >= stopAt) {
    if (TakeOffAura(*player)) std::erase(activeBuffPlayers, playerId);
  } else if (!activeAuraEffects.contains(player)) {
    ShowDefenseAuraEffect(*player);
  }
}

Task CoLoaWarMap::RemoveDefensAuraOfPlayer(int32_t playerId) {
  while (waitingPlayMoveCells) co_await NextFrame();
  if (const CoLoaBattlePlayer* player = FindPlayer(playerId)) TakeOffAura(*player);
}

// Only for a player without an aura: writing over his entry would lose the old effect without
// storing it. The index one above his figure lays the aura over him.
void CoLoaWarMap::ShowDefenseAuraEffect(CoLoaBattlePlayer& player) {
  constexpr Vec2 kAround{0, 9};
  anim::SkeletalAnimation& effect = poolDefenseAuraEffect.Get();
  Attach(effect.GetObject(), player.GetObject(), player.GetTransDirSiblingIndex() + 1);
  effect.GetObject().Place().SetPosition(kAround);
  effect.Play(anim::SkeletalAnimation::kForever);
  activeAuraEffects[&player] = &effect;
}

// Tells whether he wore one. Callers that also keep the list of ids drop his id only on true.
bool CoLoaWarMap::TakeOffAura(const CoLoaBattlePlayer& player) {
  const auto worn = activeAuraEffects.find(&player);
  if (worn == activeAuraEffects.end()) return false;
  poolDefenseAuraEffect.Store(*worn->second);
  activeAuraEffects.erase(worn);
  return true;
}

void CoLoaWarMap::RemovePlayerEffect(const CoLoaBattlePlayer& player) {
  if (const auto mark = activeSelectedPlayers.find(&player); mark != activeSelectedPlayers.end()) {
    poolSelectedEffects.Store(*mark->second);
    activeSelectedPlayers.erase(mark);
  }
  if (TakeOffAura(player)) std::erase(activeBuffPlayers, player.PlayerId);
  // Taking the whole list out first makes the erase in ShowArrowEffect() find nothing later, so no
  // arrow is stored twice.
  for (const Ref<CoLoaArrowEffect>& arrow : std::exchange(activeArrowEffects[&player], {})) {
    if (arrow) poolArrowEffect.Store(*arrow);
  }
}
