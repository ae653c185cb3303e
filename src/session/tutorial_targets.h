#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "framework/table_view.h"
#include "framework/ui_controller.h"

// What a step of the guide points at. The kinds are numbers of his script; each feature finds those
// on its own screens and registers how.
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
  // From where the finger points, or that it shows the way of a drag instead.
  enum ArrowDir { kRight, kLeft, kSlide };

  Ref<Object> rect;             // none: not there yet
  Ref<TableView> list;          // that it stands in: nobody may scroll it away
  Ref<Object> slide_from = {};  // a hand shows the way from here
  Ref<Object> slide_to = {};
  int sliding_dir = 0;  // which of TutorialUI::slideArrows goes with it
  float sliding_duration = 0.75f;
  std::optional<int> arrow_dir = {};  // none: as the step says
  // Where a touch alone doesn't tell: adds a listener to what the screen says, and gives back what
  // removes it.
  using Listen = std::function<std::function<void()>(const Watched* owner, std::function<void()>)>;
  Listen when_used = {}, when_lost = {};
};
using FindTutorialTarget =
    std::function<TutorialTarget(UIController& screen, const std::vector<int>& params)>;
bool RegisterTutorialTarget(TutorialClickType type, FindTutorialTarget find);
const FindTutorialTarget* FinderOf(TutorialClickType type);  // none: no feature knows it
