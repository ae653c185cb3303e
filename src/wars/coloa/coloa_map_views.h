#pragma once

#include <optional>

#include "framework/ui_controller.h"
#include "models/forward/coloa_war.h"
#include "platform/anim/animator.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A warrior on the road to the castle. The viewer's own side has the blue states and wears red, the
// other has the red ones and wears indigo.
class CoLoaBattlePlayer : public Component {
 public:
  static constexpr const char* WARRIOR_BLUE_STAND = "standing_blue";
  static constexpr const char* WARRIOR_BLUE_WALK = "walking_blue";
  static constexpr const char* WARRIOR_BLUE_ATK = "walking_blue_attack";
  static constexpr const char* WARRIOR_RED_STAND = "standing_red";
  static constexpr const char* WARRIOR_RED_WALK = "walking_red";
  static constexpr const char* WARRIOR_RED_ATK = "walking_red_attack";

  void ShowPlayer(const std::string& name, bool isAttacker, bool isMyPlayer, bool playerIsDef);
  void MoveName(Vec2 aside);      // away from its place below the rider
  void ShowFollowers(int count);  // how many ride with him
  void PlayAnimState(const char* animState) { animPlayer->Play(animState); }
  int GetTransDirSiblingIndex() const { return transDir->SiblingIndex(); }
  bool IsMine() const { return objArrowMyPlayer->IsActive(); }

  Ref<anim::Animator> animPlayer;
  Ref<Object> objArrowMyPlayer, glow;  // mark the player's own rider
  Ref<Object> namePlate;
  Ref<ui::Label> playerName, followers;
  Ref<Object> transDir;  // turned the way he goes; drawn looking right

  bool IsAttacker = false;
  int32_t PlayerId = 0;  // 0 while nobody is shown

 private:
  std::optional<float> middle_;  // his height when he rides in the road's middle
};

// A place on the map. At a lane's end warriors wait, all others hold one at most.
class CoLoaBattleCell : public Component {
 public:
  void Show(const models::ColoaCell& cellInfo, const std::string& myPlayerId, bool playerIsDef);
  // `stay` keeps him where he is, else he stands in the cell's middle. nullptr empties the cell.
  void SetPlayer(CoLoaBattlePlayer* newPlayer, bool stay = false);

  bool isReadyCell = false;
  Maybe<ui::Label> numPlayers;
  Maybe<ui::Image> flag;  // whose camp it is
  Ref<CoLoaBattlePlayer> Player;
};

// Arrows that fall on a warrior.
class CoLoaArrowEffect : public Component {
 public:
  void ShowAt(const CoLoaBattlePlayer& player, bool isAttacker);
  Task PlayArrowAnim();

  Ref<Object> transRoot;
  Ref<anim::SkeletalAnimation> arrow;
};

// The number that floats up when the castle is hit. Its motion calls `EffectEnd`.
class CoLoaCastleLostHpEffect : public Component {
 public:
  void ShowLost(int32_t lostHp);
  void EffectEnd();
  Ref<ui::Label> hp;
};
