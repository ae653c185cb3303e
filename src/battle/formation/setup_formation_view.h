#pragma once

#include <optional>
#include <vector>

#include "battle/formation/force_draft.h"
#include "battle/formation/soldier_figures.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

class ForceScreen;

// A troop on the field: its men, and who leads them.
class SoldierFormationGroupView : public Component {
 public:
  void Setup(int32_t leaderId, int32_t tacticsId, int32_t soldierType,
             std::vector<Ref<Object>> units);
  void ShowCount(int64_t soldiers);
  void CallHero() { on_call(Role); }

  std::function<void(int role)> on_call;
  int Role = 0;
  int32_t SoldierType = 0;
  std::vector<Ref<Object>> Units;
  Ref<Object> men, objNone, leader;
  Ref<Object> callHero;       // the button of an empty place
  Ref<ui::Label> placeOpens;  // when a closed place opens
  Ref<ui::Image> LeaderIcon, kind;
  Maybe<ui::Image> Tactics;
  Ref<ui::Label> leaderName, count;

 private:
  void ShowPlace();  // without a troop
};

// Shows the ground of all battles on the picture of its object.
class FormationField : public Component {
 public:
  void OnStart() override;
};

// One army on its field, and the way into the editor.
class SetupFormationView : public Component {
 public:
  void Init(ForceScreen& screen, bool isDefense);
  void Show();  // lays the mist over the enemy's side
  void RefreshFormation();
  void ShowUpdateFormation() { Edit(battle::ForceDraft::kNowhere); }
  void OnFrame() override;

  Refs<Object> soldierSamples;  // by type, from 1 on
  Refs<SoldierFormationGroupView> Troops;
  Ref<ui::Image> fogOverlay;
  Ref<Object> plates;  // the plates of all troops, before all men
  Ref<Object> edit;    // a tap on the field; hidden where nothing can be changed

 private:
  void Edit(int place);  // for which a hero is wanted
  void SetupFomartion(SoldierFormationGroupView& group, const battle::Troop& troop);
  bool IsSeen(const battle::Troop& troop) const;

  draw::TexturePtr mist_;
  int mist_revision_ = 0;
  battle::SoldierFigures figures_;
  ForceScreen* _dataSource = nullptr;
  bool _isDefense = false;
};
