#pragma once

#include <functional>

#include "models/fights.h"

// What the state Battle asks of those who show battles; they fill it in.
//
//   BattleScene::Play(script, [this] { PopBattleState(BattleScene::Release); });
namespace BattleScene {

// Opens the screen over the scene "battle", which must stand, and plays the script in it. `onLeave`
// is called once, when the player has seen the result or goes before.
inline std::function<void(Shared<models::FightingScript> script, std::function<void()> onLeave)>
    Play;

// Closes all screens of the battle, once the view is covered.
inline std::function<void()> Release;

}  // namespace BattleScene
