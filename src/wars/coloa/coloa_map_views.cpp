#include "wars/coloa/coloa_map_views.h"

#include <cmath>

#include "models/coloa_war.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "wars/coloa/coloa_war_map.h"

UI_BIND(CoLoaBattlePlayer, animPlayer, objArrowMyPlayer, playerName, transDir)
UI_BIND(CoLoaBattleCell, isReadyCell, numPlayers, flag)
UI_BIND(CoLoaArrowEffect, transRoot, arrow)
UI_BIND(CoLoaCastleLostHpEffect, hp, EffectEnd)

void CoLoaBattlePlayer::ShowPlayer(const std::string& name, bool isAttacker, bool isMyPlayer,
                                   bool playerIsDef) {
  constexpr Color kOwn{0, 255, 0, 255}, kEnemy{255, 0, 0, 255}, kFriend{255, 255, 255, 255};
  objArrowMyPlayer->SetActive(isMyPlayer);
  playerName->SetText(name);
  playerName->SetColor(isMyPlayer ? kOwn : isAttacker == playerIsDef ? kEnemy : kFriend);
  IsAttacker = isAttacker;
  const Vec2 scale = transDir->Place().Scale();
  transDir->Place().SetScale({isAttacker ? std::abs(scale.x) : -std::abs(scale.x), scale.y});
}

void CoLoaBattlePlayer::SetNameLine(NameLine line) {
  constexpr float kNames[] = {0, 94, -22, 116}, kMarks[] = {0, 24, 0, 46};  // how high they lie
  const NameLine before = std::exchange(name_line_, line);
  const auto lift = [before, line](Object& object, const float* heights) {
    Transform& place = object.Place();
    place.SetAnchoredPosition(place.AnchoredPosition() + Vec2{0, heights[line] - heights[before]});
  };
  lift(playerName->GetObject(), kNames);
  lift(*objArrowMyPlayer, kMarks);
}

void CoLoaBattleCell::Show(const models::ColoaCell& cellInfo, const std::string& myPlayerId,
                           bool playerIsDef) {
  constexpr int32_t kAttackers = 2;
  const bool attacks = cellInfo.Owner() == kAttackers;
  if (isReadyCell) {
    if (numPlayers) numPlayers->SetText(fmt::to_string(cellInfo.NumOfWarrior()));
    if (flag) flag->SetSprite(attacks == playerIsDef ? "LMC_EnemyFlag" : "LMC_PlayerFlag");
  } else if (cellInfo.NumOfWarrior() > 0 && Player) {
    Player->ShowPlayer(cellInfo.CurWarrior(), attacks,
                       fmt::to_string(cellInfo.OwnerId()) == myPlayerId, playerIsDef);
  }
}

void CoLoaBattleCell::SetPlayer(CoLoaBattlePlayer* newPlayer, bool stay) {
  Player = newPlayer;
  if (newPlayer == nullptr) return;
  Object& figure = newPlayer->GetObject();
  figure.SetActive(true);
  figure.SetParent(GetObject(), Object::Keep::WorldPlace);
  if (!stay) figure.Place().SetPosition({0, 0});
  newPlayer->SetNameLine(nameLine);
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

void CoLoaCastleLostHpEffect::EffectEnd() {
  GetObject().GetAbove<CoLoaWarMap>()->StoreLostHpEffect(*this);
}
