#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// The opening story as it is played: "Intro/steps", made of content/story.

enum class IntroStepType {
  Talk,
  TalkClick,
  Overlay,
  SelectKingdom,
  SetupBattle,
  ClickUIRect,
  PlayBattle,
  WaitGameState,
  LoadGameState,
  SelectRoleName,
  FadeInOut,
  FadeOut,
  TalkFadeIn
};
inline constexpr std::string_view kIntroStepTypes[] = {
    "Talk",        "TalkClick",  "Overlay",       "SelectKingdom", "SetupBattle",
    "ClickUIRect", "PlayBattle", "WaitGameState", "LoadGameState", "SelectRoleName",
    "FadeInOut",   "FadeOut",    "TalkFadeIn"};

// What a message's {0} and so on stand for.
enum class IntroMsgType { Normal, Kingdom, HeroSubIds, RoleName };

struct IntroStepInfo {
  int Id = 0;
  IntroStepType Type = IntroStepType::Talk;
  bool NeedSave = false;               // saved when it is left; an interrupted story goes on with
                                       // ReplayParentSteps, then ReplayStep
  std::vector<int> ReplayParentSteps;  // see NeedSave
  int ReplayStep = 0;
  int NextStep = 0;

  // Who speaks: a hero of the player's kingdom, or a picture and a client text.
  int HeroId = 0;  // a HeroSubIDInfo
  std::string NPC;
  int NPCName = 0;
  bool IsRight = false;
  std::string IntroBkg;  // empty: the background stays
  bool HideBkg = false;

  int Message = 0;  // a client text
  IntroMsgType MsgType = IntroMsgType::Normal;
  std::vector<int> MsgParams;

  std::string WaitForUI;
  int ClickRectIdx = 0;  // of that screen's IntroClickUI
  int GameState = 0;
  std::string IntroEventName;
};

// By id. Empty when the game has no story.
std::map<int, IntroStepInfo> ReadIntroSteps();
