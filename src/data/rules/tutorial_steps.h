#pragma once

#include <map>
#include <string>
#include <vector>

class PlayerState;

// The guide through the first quests: "Tutorial/tutorial_quests", a small script for each.

enum class TutorialStepType { ClickUIRect, Talk };
enum class TutorialMsgType { Normal, BonusSoldier };  // {0}: the kingdom's favoured soldiers

enum class TutorialCondition {
  BuildingLevel,
  BuildingLand,
  BuildingWorker,
  BuildingStaff,
  Popularity,
  FirstCampaignBattle,
  HeroTitle,
  BuildingUpgrading,
  StartedOneOfResearchIds,
  Researched,
  StartedResearchBonusSoldier,
  ResearchedBonusSoldier,
  WaitingMainQuestReward
};

struct TutorialQuestStepInfo {
  TutorialStepType Type = TutorialStepType::ClickUIRect;
  int Message = 0;  // a client text
  TutorialMsgType MsgType = TutorialMsgType::Normal;
  std::string WaitForUI;       // the screen that the step is about
  std::vector<int> IntParams;  // of a click: what to point at
};

// Steps that lead to a condition. They are left out once it is met.
struct TutorialSubQuestInfo {
  std::vector<int> ConditionParams;
  std::vector<int> Steps;  // places in the quest's Steps
};

struct TutorialQuestInfo {
  int Id = 0;  // of the quest that it guides through
  std::vector<TutorialQuestStepInfo> Steps;
  std::vector<int> RootSteps;  // places in Steps, played first
  std::vector<TutorialSubQuestInfo> SubQuests;
};

std::map<int, TutorialQuestInfo> ReadTutorialQuests();

// Whether the player has done what `condition` names: a TutorialCondition and its parameters.
bool IsSubQuestFinished(const std::vector<int>& condition, const PlayerState& player);
int32_t BonusSoldierType(const PlayerState& player);  // the soldiers that his kingdom is known for
