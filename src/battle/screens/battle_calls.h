#pragma once

#include <array>
#include <deque>
#include <string>
#include <vector>

#include "battle/playback/battle_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A hero calls out what his troop does: a ribbon of his army's colour.
class HeroCall : public Component {
 public:
  struct Words {
    int face = 0;
    bool own = false;
    std::string hero, deed;
  };
  void Show(const Words& words);

  Ref<ui::Image> ribbon, face;
  Ref<ui::Label> Hero, Deed;
};

// The calls of both armies, each from the edge where it stands. Who calls while another one's
// ribbon hangs there waits until it could be read, and strikes in over it.
class BattleCalls : public Component {
 public:
  void OnCreated() override;
  void OnLateFrame() override;

  Refs<HeroCall> left, right;  // two each

 private:
  struct Ribbon {
    Ref<HeroCall> call;
    Vec2 place;  // where it hangs
    float time;  // since it came
  };
  struct Side {
    std::array<Ribbon, 2> ribbons;  // the newer one first
    std::deque<HeroCall::Words> waiting;
  };
  void Listen();
  void Step(Side& side, float away) const;

  Ref<battle::BattleController> battle_;
  std::array<Side, 2> sides_;
  std::vector<std::pair<const battle::BattleEffectObject*, float>> heard_;  // and their time
};
