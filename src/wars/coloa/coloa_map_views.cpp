/*
 * Draws the cells, riders and effects of the castle road from what the map hands them. A cell is
 * either a camp, with a count and a flag, or a place for one rider, to whom it passes name and
 * side. SetPlayer() has to put a rider into the cell before Show() can draw him, and his PlayerId
 * must be set by then, as it decides his height on the road.
 */
#include "wars/coloa/coloa_map_views.h"

#include <cmath>

#include "models/coloa_war.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "platform/view/theme.h"
#include "wars/coloa/coloa_war_map.h"

UI_BIND(CoLoaBattlePlayer, animPlayer, objArrowMyPlayer, glow, namePlate, playerName, followers,
        transDir)
UI_BIND(CoLoaBattleCell, isReadyCell, numPlayers, flag)
UI_BIND(CoLoaArrowEffect, transRoot, arrow)
UI_BIND(CoLoaCastleLostHpEffect, hp, EffectEnd)

void CoLoaBattlePlayer::ShowPlayer(const std::string& name, bool isAttacker, bool isMyPlayer,
                                   bool playerIsDef) {
  // IsMine() reads this switch back, so it is state as well as picture.
  objArrowMyPlayer->SetActive(isMyPlayer);
  glow->SetActive(isMyPlayer);
  playerName->SetText(name);
  // Equal flags mean opposite sides: for a defending viewer (true) an attacker (true) is "theirs",
  // and for an attacking viewer (false) so is a defender (false).
  playerName->SetColor(view::ThemeColor(isMyPlayer                  ? "better"
                                        : isAttacker == playerIsDef ? "theirs"
                                                                    : "ours"));
  followers->SetColor(playerName->GetColor());
  IsAttacker = isAttacker;
  // On a narrow road they keep to its left, its middle or its right: so each can be seen.
  constexpr int32_t kAbreast = 3;
  constexpr float kApart = 4;
  // Kept from the first call only, because later the height already holds the shift and would
  // drift with each call. With a middle of 10, ids 6, 7 and 8 ride at 6, 10 and 14.
  if (!middle_) middle_ = transDir->Place().AnchoredPosition().y;
  transDir->Place().SetAnchoredPosition(
      {0, *middle_ + kApart * static_cast<float>(PlayerId % kAbreast - 1)});
  const Vec2 scale = transDir->Place().Scale();
  // The absolute value makes the result independent of how the figure was turned before; a bare
  // minus sign would flip it at every call.
  transDir->Place().SetScale({isAttacker ? std::abs(scale.x) : -std::abs(scale.x), scale.y});
}

// Sets the place from the fixed one and not from the present one, so repeated calls don't add up:
// {10, -20} gives {10, -34}.
void CoLoaBattlePlayer::MoveName(Vec2 aside) {
  constexpr Vec2 kBelow{0, -14};
  namePlate->Place().SetAnchoredPosition(kBelow + aside);
}

void CoLoaBattlePlayer::ShowFollowers(int count) {
  followers->SetShown(count > 0);
  followers->SetText(fmt::format("+{}", count));
}

void CoLoaBattleCell::Show(const models::ColoaCell& cellInfo, const std::string& myPlayerId,
                           bool playerIsDef) {
  constexpr int32_t kAttackers = 2;
  const bool attacks = cellInfo.Owner() == kAttackers;
  if (isReadyCell) {
    if (numPlayers) numPlayers->SetText(fmt::to_string(cellInfo.NumOfWarrior()));
    // An attackers' camp is the enemy's for a defender, and a defenders' camp for an attacker.
    if (flag) flag->SetSprite(attacks == playerIsDef ? "LMC_EnemyFlag" : "LMC_PlayerFlag");
  } else if (cellInfo.NumOfWarrior() > 0 && Player) {
    Player->ShowPlayer(cellInfo.CurWarrior(), attacks,
                       fmt::to_string(cellInfo.OwnerId()) == myPlayerId, playerIsDef);
  }
}

// With nullptr the cell only forgets its rider; his figure stays where it hangs until the caller
// moves or stores it.
void CoLoaBattleCell::SetPlayer(CoLoaBattlePlayer* newPlayer, bool stay) {
  Player = newPlayer;
  if (newPlayer == nullptr) return;
  Object& figure = newPlayer->GetObject();
  figure.SetActive(true);
  // Keeping the world place avoids a jump on the screen when he is to stay and walk over from his
  // old cell.
  figure.SetParent(GetObject(), Object::Keep::WorldPlace);
  if (!stay) figure.Place().SetPosition({0, 0});
}

void CoLoaArrowEffect::ShowAt(const CoLoaBattlePlayer& player, bool isAttacker) {
  GetObject().SetParent(player.GetObject());
  GetObject().Place().SetPosition({0, 0});
  transRoot->Place().SetScale({isAttacker ? 1.0f : -1.0f, 1});
}

Task CoLoaArrowEffect::PlayArrowAnim() {
  arrow->Play();
  while (!arrow->IsCompleted()) co_await NextFrame();
}

void CoLoaCastleLostHpEffect::ShowLost(int32_t lostHp) {
  hp->SetText(text::Format("-{0}", lostHp));
}

// Finds the map among the objects above it, so the number must hang below the map when its motion
// ends.
void CoLoaCastleLostHpEffect::EffectEnd() {
  GetObject().GetAbove<CoLoaWarMap>()->StoreLostHpEffect(*this);
}
