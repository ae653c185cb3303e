#pragma once

#include <map>
#include <vector>

#include "city/city_picture.h"
#include "city/home_resources_view.h"
#include "city/home_widgets.h"
#include "city/work_slots.h"
#include "framework/common_ui/number_run.h"
#include "framework/tween.h"
#include "framework/ui_controller.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/toggle.h"

namespace models {
class Index;
}
namespace tables {
struct QuestInfo;
}

// A building of the castle. Its picture is a button, without the corners, where neighbours stand.
class CastleBuilding : public ui::TouchArea {
 public:
  void OnCreated() override;
  bool Contains(Vec2 point) const override;
  ui::Button& Button() const { return *GetObject().Get<ui::Button>(); }

  Ref<ui::Label> buildingName;
  Maybe<Object> locked;
  Ref<ui::Image> upgrade;     // shown when the building can grow
  Ref<Object> upgradingIcon;  // none while nobody builds

 private:
  bool IsOnName(Vec2 world) const;
};

// The player's city, where every visit begins and ends.
class HomeUI : public UIController {
 public:
  // The castle.
  Object* GetBuildingObject(int buildingId) const;
  void FocusBuilding(int buildingId);
  void ShowBuilding(int buildingId);
  void RefreshUnlockedBuildings();
  void RefreshUpgradeBuildings();

  // Who the player is.
  void RefreshPlayerInfo();
  void RefreshLevel();
  void RefreshVip();
  void ShowServerTime();
  void CopyPlayerId();

  // Builders and scholars.
  void RefreshUpgradeSlots();
  void RefreshResearchSlots();

  // Wars, events and offers: home_hud.cpp.
  void RefreshActivityTimers();
  void FetchCoLoaToWatch();
  void UpdateNotifyRewardsAll();
  void UpdateNotifyRewards();
  void ShowEventIcon(HomeEventIcon& iconEvent);
  void RefreshTimerSaleOffChest();
  void RefreshBigCash();

  // What waits for the player: home_notices.cpp.
  void UpdateNotices();
  void UpdateNotifyQuest();
  void UpdateTutorialQuestHint();
  void ShowTutorialQuest();
  void UpdateLatestChat();

  Ref<ui::Label> serverTime, playerName, playerId, playerLevel, vipLevel;
  Ref<ui::Image> TalentBg, playerAvatar, playerGloryBar, vipIcon;
  Ref<ui::ScrollView> scrollRect;
  Ref<CityPicture> backgroundWorld;
  Refs<CastleBuilding> listBuildings;
  Ref<Object> upgradingIcon;  // the sample, also used itself
  Ref<HomeResourcesView> ResourcesView;
  Refs<UpgradeBuildingSlot> upgradeSlots;
  Refs<ResearchSlot> researchSlots;

  Ref<HomeActivityTimer> arenaTimer, tdcTimer, coloaTimer, tdcViewTimer, coloaViewTimer,
      binhloanTimer;
  Ref<Object> RootEventIcons;
  Ref<HomeEventIcon> eventIcon;  // the sample
  Ref<Object> objTimeLimitSaleOffGroup;
  Ref<ui::Label> timerTimeLimitSaleOff, percentSaleOff;
  Ref<NumberRun> numberRun;
  Ref<Object> lettersWait, objNotifyMailBox, objNotifyFriends, objNotifyRecruit, objNotifyGuild,
      objNotifyJackpot, objNotifyRewards, objNotiCampaignReward, objNotiSoldiers;
  Ref<ui::Toggle> festivals, more;  // shelves with further ways out
  Ref<Object> objNotifyFestivals, objNotifyMore, festivalShelf;
  Ref<ui::Image> objNotifyQuest;
  Ref<TutorialQuestHint> tutorialQuest;
  Ref<ui::Label> latestChat;

 protected:
  void OnUIStart() override;
  void OnUIActive() override;
  void OnUIDeactive() override;
  void OnUIRefresh() override;
  void OnUISecond() override;
  void OnFrame() override { FitCastle(); }  // also while a dialog lies over it
  bool OnBackKey() override;

 private:
  void Listen();
  void FitCastle();
  void ArrangeSlots();
  void RefreshBuilding(int buildingId, bool free_slot);
  void ShowUpgrading(CastleBuilding& building, bool upgrading);
  Task PlayFocus(Vec2 to);
  void FitFestivals();
  void AskForBoss();

  std::vector<Ref<Object>> upgradingIcons;  // spare ones
  TaskHandle focus_;
  Vec2 view_;  // the size that the castle was fitted to
  // The city's point in the middle of the view; at first all within the walls is clear of the
  // menus.
  Vec2 middle_{910, 557};
  Vec2 fitted_;  // the offset for it
  bool needRunTimer = false;
  std::map<int, Ref<HomeEventIcon>> eventIcons;  // by event
  bool initialized = false;                      // from then on the great prize counts up
};
