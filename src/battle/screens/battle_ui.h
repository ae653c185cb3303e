#pragma once

#include <functional>
#include <map>

#include "battle/playback/battle_controller.h"
#include "framework/ui_controller.h"
#include "models/forward/fights.h"
#include "models/forward/player.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_containers.h"

// How many soldiers of one kind are left, those who have fled included.
class BattleKindView : public Component {
 public:
  Ref<ui::Image> icon;
  Ref<ui::Label> count;
  int64_t soldiers = 0, fled = 0;
};

// One side at the top of the screen: who leads it and how many soldiers still stand.
class BattlePlayerView : public Component {
 public:
  // `own` for the side of whoever looks on.
  void Init(const models::Index& player, const SyncMapObject<models::Troop>& army, bool own);
  void TakeDamage(int dmg, int soldierType);
  void ShowPresence(int soldierType, bool there);  // a kind that isn't on the field is paler
  void ShowFled(int soldierType, int64_t men);     // their part of the bar is paler
  int64_t RemainSoldiers() const { return remainSoldiers; }

  void OnFrame() override;  // what was just lost stays to be seen for a moment

  Ref<ui::Image> ground, Leader, HPBar, lostBar, fightingBar;
  Ref<ui::Label> Name, HP;
  Ref<BattleKindView> kind;
  Ref<ui::LayoutGroup> kinds;

 private:
  void MakeRoom(float width);
  void ShowBars();
  float room_ = 0;                                // for the kinds
  std::map<int32_t, Ref<BattleKindView>> kinds_;  // by type
  int64_t totalSolders = 0;
  int64_t remainSoldiers = 0;
  float lost_shown_ = 1;
  float since_loss_ = 1;
};

// What stands over a battle: both sides, the event that is played, and the ways out.
class BattleUI : public UIController, public battle::Hud {
 public:
  // `onSkip` leads to the result, `on_leave` out of the battle without it.
  void Show(const Shared<models::FightingScript>& script, std::function<void()> onSkip,
            std::function<void()> on_leave);
  void Announce(const std::string& message) override;
  void ShowLog(const std::string& message) override;
  bool ShowRest() override;
  void TakeDamge(int teamId, int damage, int soldierType) override;
  void ShowPresence(int team, int soldiers, bool there) override;
  void ShowFled(int team, int soldiers, int64_t men) override;
  void Skip() override;
  void Close();
  bool OnBackKey() override;

  void OnFrame() override;  // the board comes with a blow, and goes

  Refs<BattlePlayerView> Opponents;  // attacker, defender
  Ref<ui::Label> BattleLog;
  Ref<Object> log;  // the board under BattleLog

 private:
  void Tell(const std::string& lines);
  void ShowBelow(const std::string& above, const std::string& row);
  size_t EndOfRow(const std::string& row);
  std::string announced_;
  std::string deed_, rest_;        // what is told, and what of it had no room yet
  bool chance_explained_ = false;  // the letters before a chance have been written out once
  float board_stays_ = 0, board_seen_ = 0;
  std::function<void()> _onSkip, on_leave_;
};
