#pragma once

#include <vector>

#include "data/live/first_pages.h"
#include "framework/kit/countdown_label.h"
#include "framework/ui_controller.h"
#include "models/forward/player.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"
#include "platform/ui/scroll_view.h"
#include "platform/view/bind.h"

class OpponentInfoUI;

// One of the players who can be fought.
class FightingOpponentCell : public Component {
 public:
  void Show(int index, const Shared<const models::Index>& info);
  void ShowWay();  // how to attack him, or why not

  int Index = 0;
  Ref<Object> own;        // marks the player himself
  Ref<Object> fair;       // shown when the player may attack him
  Ref<ui::Label> unfair;  // why the player may not attack him
  Ref<ui::Image> capital, leader, guildIcon;
  Ref<ui::Label> opponentName, glory, guildName;
  Ref<ui::Label> tie;  // says that he is a friend, the teacher, a student or the player himself
  Ref<CountdownLabel> protectTimer;
  Ref<Object> nameLines;
  Shared<const models::Index> opponentInfo;
};

// The players around one's own place in the ranking, and all that leads to a fight with them.
class FightingUI : public UIController {
 public:
  static constexpr int OPPONENTS_PER_PAGE = 12;
  using Opponents = std::vector<Shared<const models::Index>>;
  using ListOpponentsChangeEvent = Event<>;

  void Show() override { ShowFighting(live::First().opponents); }
  void ShowFighting(const Opponents& opponents);
  void Prev();
  void Next();
  void FocusMe();
  void SearchOpponent();
  void ShowOpponentInfo(const FightingOpponentCell& cell);
  void ShowOpponentDetail(const Shared<const models::Index>& opponent);
  void DoAttack(OpponentInfoUI& card, const std::string& opponentId);
  void SetupDefense();
  void ShowBattleHistory();
  void OpenBookmark();

  Object* GetStrongerOpponent() const;  // the cell above the player's own
  void Refresh();                       // what stands over the list
  void RefreshList(Opponents opponents);

  ListOpponentsChangeEvent onListOpponentsChanged;  // after each redraw of the list
  Ref<ui::Label> objReportNone;
  Ref<ui::Image> reportType;
  Ref<ui::Label> reportText, numBookmarkedOpponents;
  Refs<FightingOpponentCell> opponentCells;
  Ref<ui::ScrollView> list;

 protected:
  void OnUIStart() override;

 private:
  void AskAround(const std::string& userId);
  void ShowPlaceOf(const std::string& userId);
  Opponents listOpponents;
  std::string upperAnchor, lowerAnchor;  // the players before and after whom the next pages begin
};
