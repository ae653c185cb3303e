#pragma once

#include "framework/ui_controller.h"
#include "models/forward/battle.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_object.h"

// What spies have found out, or that somebody has sent his own.
class ScoutReportUI : public UIController {
 public:
  // Takes the place of the dialog `from` for as long as it is open.
  static void Open(const Shared<models::ScoutResult>& result, const Ref<UIController>& from = {});

  void Show(const Shared<const models::ScoutResult>& result);
  void AddFriend();
  void WriteMail();

  Ref<ui::Label> ScoutLevel, ScoutTime, OpponentName, OpponentTitle, OpponentKingdom;
  Ref<ui::Label> OpponentWarlordName, OpponentGuild, OpponentGuildFunc, scoutDetail;
  Ref<ui::Image> TalentBg, OpponentWarlord, OpponentGuildFlag;
  Ref<Object> objEnemyScout, objScoutResult, objAddFriend;

 private:
  std::string _opponentId, opponent_name_;
};
