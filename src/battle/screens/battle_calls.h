#pragma once

#include <string>
#include <vector>

#include "battle/playback/battle_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What a hero says: a bubble as long as its line.
class HeroTalkPopup : public Component {
 public:
  void ShowTalk(const std::string& message);
  void LetSpeak(bool speaks);  // hides the bubble of who says nothing
  Ref<ui::Label> Message;
};

// A hero calls out what his troop does, on a ribbon of his army's colour. What he says of it stands
// at its end.
class HeroCall : public Component {
 public:
  struct Words {
    int id = 0;
    bool own = false;
    std::string hero, deed, speech;
  };
  void Show(const Words& words);

  Ref<ui::Image> ribbon, ground, figure;
  Ref<ui::Label> hero, deed;
  Ref<HeroTalkPopup> talk;
};

// The calls of both armies, each from the edge where it stands. Only the latest hangs there.
class BattleCalls : public Component {
 public:
  void OnCreated() override;
  void OnLateFrame() override;

  Ref<HeroCall> left, right;

 private:
  struct Side {
    Ref<HeroCall> call;
    Vec2 place;  // where it hangs
    float away;  // how far beyond the edge it still is
    float time;  // seconds since it came
  };
  void Listen();
  static void Step(Side& side);

  Ref<battle::BattleController> battle_;
  std::vector<Side> sides_;
  int heard_ = 0;  // the number of the latest call
};
