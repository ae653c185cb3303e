#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "app/tutorial/tutorial_ui.h"
#include "data/tutorial_steps.h"
#include "framework/table_view.h"
#include "models/forward.h"

// What a step points at. The kinds are numbers of the script; each feature finds those on its own
// screens and registers how.
enum class TutorialClickType {
  Button,
  SelectHero,
  DragSlider,
  HomeBuilding,
  NPCForce,
  SelectBattleHero,
  SelectBattleStrategy,
  SelectBattleSoldier,
  DragBattleRole,
  SelectCampaignChest,
  SelectSkipTimeItem,
  ResearchBonusSoldier,
  SkipResearching,
  SkipResearchBonusSoldier,
  RecruitBonusSoldier,
  TakeMainQuestReward,
  AttackStrongerOpponent,
  RecruitHeroSubId,
  SelectHeroJob,
  SelectHeroJobType,
  SelectHeroDetail,
  SelectHeroEquip,
  SelectHeroTitle,
  FreeSkipResearching,
  FreeSkipResearchBonusSoldier
};
struct TutorialTarget {
  Ref<Object> rect;            // none: not there yet
  Ref<TableView> list;         // that it stands in: nobody may scroll it away
  Ref<Object> slideFrom = {};  // a hand shows the way from here
  Ref<Object> slideTo = {};
  int slidingDir = 0;  // which of TutorialUI::slideArrows goes with it
  float slidingDuration = 0.75f;
  std::optional<int> arrowDir = {};  // none: as the step says
  // Where a touch alone doesn't tell: adds a listener to what the screen says, and gives back what
  // removes it.
  using Listen = std::function<std::function<void()>(const Watched* owner, std::function<void()>)>;
  Listen whenUsed = {}, whenLost = {};
};
using FindTutorialTarget =
    std::function<TutorialTarget(UIController& screen, const std::vector<int>& params)>;
bool RegisterTutorialTarget(TutorialClickType type, FindTutorialTarget find);

// Guides a newcomer through a quest: says a word, points at a control and waits until it was used,
// and leaves out what is done already. Whoever turns away from what it points at goes on without.
class Tutorial : public Component {
 public:
  static Tutorial& Instance();  // beside the game's controller

  void PlayTutorialQuest();                            // of the guide's line
  void PlayHintMainQuest(const models::Quest& quest);  // where to begin with it
  void EndTutorial();
  static bool IsPlaying();  // Intro::evtPlayingTutorialStatus tells when it changes

  void OnDestroyed() override;

 private:
  void Start(TutorialQuestInfo quest);
  Task Play(TutorialQuestInfo quest);
  Task PlayStep(TutorialQuestStepInfo step);
  Task Point(TutorialQuestStepInfo step);
  void Say(const TutorialQuestStepInfo& step);
  void Hook(const TutorialTarget& target);
  void Unhook();

  Ref<TutorialUI> ui_;
  TaskHandle task_;
  bool playing_ = false;
  bool used_ = false;  // the player did what the step wants
  bool lost_ = false;  // its row has gone out of view
  std::vector<std::function<void()>> hooks_;
};
