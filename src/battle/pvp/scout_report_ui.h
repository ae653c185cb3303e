#pragma once

#include <functional>

#include "framework/common_ui/dialog_anim.h"
#include "models/battle.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What spies have found out, or that somebody has sent his own.
class ScoutReportUI : public UIController {
 public:
  static void Open(const Shared<models::ScoutResult>& result);

  void Show(const models::ScoutResult& scoutResult, std::function<void()> onClose);
  void AddFriend();
  void WriteMail();
  void Close();

  Ref<ui::Label> ScoutLevel, ScoutTime, OpponentName, OpponentTitle, OpponentKingdom;
  Ref<ui::Label> OpponentWarlordName, OpponentGuild, OpponentGuildFunc, scoutDetail;
  Ref<ui::Image> TalentBg, OpponentWarlord, OpponentGuildFlag;
  Ref<Object> objEnemyScout, objScoutResult, objAddFriend;

  void OnCreated() override { dialogAnim = &DialogAnim::Of(*this); }

 private:
  Ref<DialogAnim> dialogAnim;
  std::string _opponentId;
};
