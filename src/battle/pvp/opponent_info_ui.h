#pragma once

#include <functional>

#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "models/player.h"

// Another player's card, and what can be done to him.
class OpponentInfoUI : public UIController {
 public:
  // Where nobody can march from, there is no `onAttack`.
  void Show(const models::Index& opponentInfo, std::function<void()> onAttack,
            std::function<void()> onClose);
  void DoAttack();
  void DoSpy();
  void AddFriend();
  void WriteMail();
  void CopyId();
  void Close();

  Ref<ui::Label> opponentName, opponentId, gloryLevel, kingdom, leaderName, guildName, guildFunc;
  Ref<ui::Label> shieldTimer;
  Ref<ui::Image> leaderImage, guildIcon;
  Ref<ItemView> costSpy, costAttack;
  Ref<GrayscaleButton> btnAtk, btnSpy;
  Ref<Object> objGuild, objLockSpy, objRequireGloryLevel, objRequireGloryLevel2, objSameGuild;
  Ref<Object> objAddFriend;

  void OnCreated() override { dialogAnim = &DialogAnim::Of(*this); }

 protected:
  void OnUIActive() override;
  void OnUIRefresh() override;

 private:
  void ShowWho();
  void ShowWhatCanBeDone();
  void RefreshTimer();

  Ref<DialogAnim> dialogAnim;
  int64_t preSec = -1;
  bool runningTimer = false;
  int64_t shieldTimeEnd = 0;
  std::function<void()> _onAttack;
  Shared<const models::Index> _opponentInfo;
};
