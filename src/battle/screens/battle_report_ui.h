#pragma once

#include <array>
#include <functional>

#include "battle/screens/battle_log_row.h"
#include "battle/texts/statistics.h"
#include "framework/common_ui/item_view.h"
#include "framework/dialogs.h"
#include "framework/ui_controller.h"
#include "heroes/hero_cell.h"
#include "models/forward/fights.h"
#include "models/forward/heroes.h"
#include "models/forward/mail.h"
#include "models/forward/player.h"
#include "platform/ui/label.h"
#include "platform/ui/toggle.h"
#include "protocol/sync/sync_containers.h"

// One troop of a report. It has two faces: its hero, and what it did.
class BattleReportHeroCell : public Component {
 public:
  // Without experience `exp` is -1.
  void Show(int index, const models::Hero& hero, const models::Troop& troop, int64_t exp,
            const battle::BattleSoldiersStatictics& soldiersStatictics,
            int64_t totalDiedEnemySoldiers);
  void ToggleStatictics(bool show);
  void ShowStrategy(int place);  // 0 to 2

  Ref<HeroCell> Hero;
  Ref<Object> groupHero, groupStatistics;
  Ref<ui::Label> heroName, roleName, tacticsName, tacticsLevel, soldierNum, soldierLevel;
  Refs<ui::Image> otherTactics;  // all strategies but the first
  Ref<ui::Label> soldierDMG, soldierHP, bonusExp;
  Ref<ui::Label> statTactics, statMelee, statAmbush, statSwoop;
  Ref<Object> idle;  // says that he did nothing
  Ref<ui::Image> heroTactics, soldierType;
  int32_t Index = 0;

 private:
  std::array<int, 3> strategies_{};
};

// What a report tells of one side.
struct ReportSide {
  const models::Index& info;
  const SyncMapObject<models::Troop>& troops;
  const SyncArrayObject<models::Hero>& heroes;
  int morale, strength, vipLevel;
  bool own;  // the viewer's
  bool won;
};

// One side: its leader, its strength, its troops.
class BattleReportPlayer : public Component {
 public:
  // Only the viewer's side has `expRewards`.
  void ShowReport(const ReportSide& side, const std::map<int, int64_t>* expRewards,
                  battle::Statictics& soldiersStactictics, int64_t totalDiedEnemySoldiers);
  void ToggleStatictics(bool show);

  Ref<ui::Image> TalentBg, LeaderAvatar, standing;
  Ref<ui::Label> Name, Id, Title, ReportSoldiers, Morale, Strength, VipLevel;
  Ref<Object> number, sideName, victor;
  Ref<BattleReportHeroCell> HeroTemplate;
  std::vector<Ref<BattleReportHeroCell>> activeHeroes;
};

// The merit in a reward. In the wars of guilds the loser earns some, too.
int32_t MeritOf(const models::Gift& reward);

// How a battle ended for the viewer.
std::string ResultText(bool isDefender, bool attacker_won);

// The whole of a battle, as the viewer's side sees it: result, booty, both armies, the log.
class BattleReportUI : public UIController {
 public:
  struct Offers {
    bool statistics = true;
    bool sharing = false;
    bool roles = true;                        // says who attacked and who held the place
    bool revenge = false;                     // the one who was attacked can take it
    std::function<void()> take_revenge = {};  // none: an army is drawn up over the report
  };
  // Opens a report from a list or a link.
  static void Open(const Shared<models::FightingScript>& script, bool may_revenge);
  // Opens a report of an arena or a war: nobody can share it or take revenge.
  static void OpenOfEvent(const Shared<models::FightingScript>& script, bool isDefender,
                          bool showStatistics);

  void Show(bool isDefender, const Shared<models::FightingScript>& fightingScript, Offers offers);

  void ShareReport();
  void CopyId(bool left);
  void ToggleStatictics();
  void ShowHeroDetailAtk(const BattleReportHeroCell& cell) { ShowHeroDetail(cell, true); }
  void ShowHeroDetailDef(const BattleReportHeroCell& cell) { ShowHeroDetail(cell, false); }
  void PlayRevenge();

  Ref<ui::Label> reportResult, rewardsResult, logPhase;
  Ref<BattleLogRow> logRow;
  Ref<Object> reportTypeAtk, reportTypeDef, rectRewards;
  Ref<Object> copyLeft, copyRight, objBtnRevenge, btnShareReport;
  Ref<BattleReportPlayer> leftPlayer, rightPlayer;
  Ref<ItemView> sampleItem;
  Ref<ui::Label> achieved;  // why it ended
  Ref<ui::Toggle> toggleSoldiersStatictics;
  Color colorWin, colorLose;

 private:
  void ShowResult(bool isDefender);
  void ShowRewards();
  void ShowSides(bool isDefender);
  void ShowLog();
  void ShowHeroDetail(const BattleReportHeroCell& cell, bool isAttacker);

  Shared<models::FightingScript> _fightingScript;
  std::function<void()> take_revenge_;
};
