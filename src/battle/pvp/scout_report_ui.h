#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "models/battle.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What spies have found out, or that somebody has sent his own.
class ScoutReportUI : public UIController {
 public:
  // Takes the place of the dialog `from` for as long as it is open. `attack` begins the march from
  // where the spies were sent, if that has a way of its own.
  static void Open(const Shared<models::ScoutResult>& result, const Ref<UIController>& from = {},
                   std::function<void()> attack = {});

  void Show(const Shared<const models::ScoutResult>& result, std::function<void()> attack);
  void Attack();
  void AddFriend();
  void WriteMail();

  Ref<ui::Label> ScoutLevel, ScoutTime, OpponentName, OpponentTitle, OpponentKingdom;
  Ref<ui::Label> OpponentWarlordName, OpponentGuild, OpponentGuildFunc, scoutDetail;
  Ref<ui::Image> TalentBg, OpponentWarlord, OpponentGuildFlag;
  Ref<ItemView> costAttack;
  Ref<Object> objEnemyScout, objScoutResult, objAddFriend, objAttack;

 private:
  std::string _opponentId, _opponentName;
  std::function<void()> attack_;
};
