#pragma once

#include <functional>
#include <map>
#include <vector>

#include "framework/kit/list_rows.h"
#include "framework/object_pool.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/slider.h"
#include "platform/view/bind.h"

// The places of a castle's land, as its painter left them: the forces that bar the road one after
// the other, five chests, and the names of the five who guard them.
class PvEBattleCamp : public UIGroup {
 public:
  static constexpr Vec2 kSize{2000, 1100};
  // The places of the forces whose leaders are named.
  static constexpr int kLeaders[] = {5, 11, 17, 18, 19};

  void OpenChest(int idx, int32_t status);
  void AttackForce(int idx) { onAttackForce(idx); }
  void ShowChest(int idx) { onShowChest(idx); }

  int map = 1;
  Refs<ui::Button> Forces, Chests;
  Refs<ui::Image> castle;  // at the road's end
  Refs<ui::Image> ready;   // on chests that can be opened
  Refs<ui::Label> Enemies;
  std::function<void(int)> onShowChest, onAttackForce;

  void OnCreated() override;
};

class PvEBattleCell : public TableViewCell {
 public:
  void Show(int index, int32_t id, bool occupied, bool selected);
  void ShowNoti(bool waits) { objNoti->SetActive(waits); }
  void ShowRoad(int won, int forces);

  int Index = 0;
  Ref<ui::Image> background, castle;
  Ref<ui::Label> Name, beaten;
  Ref<ui::Slider> road;
  Ref<Object> objNoti;
};

struct CastleUnit {
  int32_t id = 0;
  bool occupied = false;  // the player has gone on to the next castle
};

// A castle of the campaign with its forces and chests, and the way to the others.
class PvEBattleUI : public UIController {
 public:
  // `on_select` hears which castle the player looks at next.
  void Show(int32_t castleId, std::function<void(int32_t castle)> on_select = {});
  void SelectCastleCell(const PvEBattleCell& cell);
  void AttackTroop(int troopIdx);
  void AttackNPCForce(int32_t castleId, int troopIdx);
  void ShowChest(int idx);
  void LookOn(int side);  // along the road: -1 to the left, 1 to the right

  int32_t SelectedCastleId() const;
  // For the guide through the first quests.
  Object* GetFightingForce() const;
  Object* GetChestReward(int idx) const;

  Ref<ui::Label> Name;
  Ref<ui::ScrollView> land;
  Ref<ui::RawImage> background;
  Ref<TableView> m_tableView;
  Ref<PvEBattleCell> m_cellTemplate;
  Ref<Object> fightingMark, finishedMark;
  Ref<Object> middle;   // of the road
  Ref<Object> call;     // points at whom to fight next
  Refs<Object> beyond;  // left and right: ways to forces that are out of view

  void OnCreated() override;
  void OnFrame() override;

 private:
  void FitLand();
  void PointBeyond();
  void FocusForce();
  void RefreshList();
  void ShowCastleDetail(int idx, bool scrollTo);
  void ShowLand(int variant);
  void ShowMarks(int32_t castleId);
  void ClearSign(int fighting);
  void TurnSign(int fighting);
  void ShowChestsAndNames(int32_t castleId);

  std::function<void(int32_t)> on_select_;
  std::vector<CastleUnit> listCastles;
  ListRows<CastleUnit, PvEBattleCell> rows_;
  int selectedCastleIdx = -1;
  int32_t focusCastleId = 0;
  std::vector<Ref<PvEBattleCamp>> camps;
  Ref<PvEBattleCamp> currentCamp;
  std::map<int, draw::TexturePtr> loadedMaps;
  ObjectPool<Object> poolfinishedMark;
  Vec2 fitted_;                                  // the view that the land was fitted to
  std::vector<Ref<Object>> activeFinishedMarks;  // one on each force that is beaten
};
