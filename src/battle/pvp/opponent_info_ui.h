#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "models/forward/player.h"
#include "protocol/sync/sync_object.h"

// Another player's card, and what can be done to him.
class OpponentInfoUI : public UIController {
 public:
  // Where nobody can march from, there is no `onAttack`.
  using OnAttack = std::function<void(OpponentInfoUI& card)>;
  void Show(const Shared<const models::Index>& opponentInfo, OnAttack onAttack = {});
  void DoAttack();
  void DoSpy();
  void AddFriend();
  void WriteMail();
  void CopyId();

  Ref<ui::Label> opponentName, opponentId, gloryLevel, kingdom, leaderName, guildName, guildFunc;
  Ref<ui::Label> shieldTimer;
  Ref<ui::Label> tie;  // says that he is a friend, the teacher or a student
  Ref<ui::Image> portrait, leaderImage, guildIcon;
  Ref<ItemView> costSpy, costAttack;
  Ref<GrayscaleButton> btnAtk, btnSpy;
  Ref<Object> objGuild, objLockSpy, objRequireGloryLevel, objRequireGloryLevel2, objSameGuild;
  Ref<Object> objAddFriend;

 protected:
  void OnUIActive() override;
  void OnUISecond() override;

 private:
  void ShowWho();
  void ShowWhatCanBeDone();

  bool runningTimer = false;
  int64_t shieldTimeEnd = 0;
  OnAttack _onAttack;
  Shared<const models::Index> _opponentInfo;
};
