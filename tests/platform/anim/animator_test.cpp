/*
 * Drives a World by hand, one Frame call with a chosen number of seconds at a time, and reads back
 * what two kinds of player did to a chest and its child lid. Each test adds a player through Add,
 * starts a clip by Play or by a parameter, and compares its progress or time, the places it moved
 * and the words its marks left behind. Heard empties that record as it reads, so a check sees only
 * what came since the previous one.
 */
#include "platform/anim/animator.h"

#include <gtest/gtest.h>

#include "platform/anim/skeletal_animation.h"
#include "platform/core/world.h"
#include "platform/ui/canvas.h"
#include "platform/view/bind.h"

namespace {

constexpr std::string_view kMotions = R"(
Clip closed length=0.5
  Move lid turn=0:0
Clip opened length=1
  Move lid turn=0:0,1:90
  Move self x=0:10,0.5:20 ease=step
  Mark Creak at=0
  Mark Say at=0.6 text="half open"
  Mark Creak at=1
Clip spin length=0.4 loop
  Move lid scale=0:1,0.4:2
  Mark Creak at=0.1
Bool open yes=opened no=closed
)";

class Chest : public Component {
 public:
  void Creak() { heard += "creak "; }
  void Say(const std::string& text) { heard += text + " "; }
  std::string heard;
};
UI_BIND(Chest, Creak, Say)

struct Motion : testing::Test {
  Motion() {
    anim::SetMotionsText("Chest", kMotions);
    Object::Create("lid", object);
  }
  template <class T>
  T& Add() {
    T& player = object.Add<T>();
    player.SetMotions("Chest");
    return player;
  }
  std::string Heard() { return std::exchange(chest.heard, ""); }
  float Turn() const { return object.FindChild("lid")->Place().Turn(); }

  World world;
  Object& object = Object::Create("chest", world.Root());
  Chest& chest = object.Add<Chest>();
};

}  // namespace

TEST_F(Motion, AStateBelongsToTheFrameThatAskedForIt) {
  auto& animator = Add<anim::Animator>();
  // Halfway through opened the lid stands at 45, the middle of 0 and 90. The Creak at 0 lies
  // before this start and is left out.
  animator.Play("opened", 0.5f);
  EXPECT_EQ(animator.State(), "opened");
  EXPECT_FLOAT_EQ(animator.Progress(), 0.5f);
  world.Frame(0.3f);
  EXPECT_FLOAT_EQ(animator.Progress(), 0.5f) << "the first picture shows its beginning";
  EXPECT_FLOAT_EQ(Turn(), 45);
  EXPECT_EQ(Heard(), "");
  world.Frame(0.3f);
  EXPECT_FLOAT_EQ(animator.Progress(), 0.8f);
  EXPECT_EQ(Heard(), "half open ");
  world.Frame(0.3f);
  EXPECT_GT(animator.Progress(), 1);
  EXPECT_FLOAT_EQ(Turn(), 90) << "it stays at its end";
  EXPECT_EQ(Heard(), "creak ");
  world.Frame(10);
  EXPECT_EQ(Heard(), "");
  animator.Play("opened");
  EXPECT_EQ(animator.Progress(), 0);
  world.Frame(5);
  world.Frame(5);
  EXPECT_EQ(Heard(), "creak half open creak ") << "nothing is lost in a long frame";
}

TEST_F(Motion, ParametersSpeedAndSwitchingOff) {
  auto& animator = Add<anim::Animator>();
  // Set before the first frame, the parameter shows opened at its end, so the lid is at 90 and not
  // at 0.
  animator.SetBool("open", true);
  world.Frame(0.1f);
  EXPECT_FLOAT_EQ(Turn(), 90) << "nobody saw it closed";
  // Once a frame was shown, the same switch plays opened from its beginning: the first frame adds
  // nothing, the second 0.4 * 0.5 = 0.2. At 0.2 x is still 10, since a stepped move holds its
  // value until the next key at 0.5.
  animator.SetBool("open", false);
  animator.SetBool("open", true);
  animator.speed = 0.5f;
  world.Frame(0.1f);
  world.Frame(0.4f);
  EXPECT_FLOAT_EQ(animator.Progress(), 0.2f);
  EXPECT_FLOAT_EQ(object.Place().Position().x, 10);
  animator.SetEnabled(false);
  world.Frame(1);
  animator.SetEnabled(true);
  EXPECT_FLOAT_EQ(animator.Progress(), 0.2f);
  Heard();
  animator.speed = 1;
  animator.Play("spin");
  // The first of nine frames adds nothing, so 0.8 s pass, two rounds of 0.4, with a creak at 0.1
  // and at 0.5.
  for (int i = 0; i < 9; ++i) world.Frame(0.1f);
  EXPECT_EQ(Heard(), "creak creak ");
  EXPECT_NEAR(animator.Progress(), 2, 0.001f);
}

TEST_F(Motion, AnEffectRunsAsOftenAsAskedAndStartsAfresh) {
  auto& effect = Add<anim::SkeletalAnimation>();
  EXPECT_FALSE(effect.IsCompleted());
  effect.Play("spin", 2);
  world.Frame(0.1f);
  // 0.5 s is one round of 0.4 and 0.1 of the second, and two were asked for.
  world.Frame(0.5f);
  EXPECT_FALSE(effect.IsCompleted());
  EXPECT_NEAR(effect.Time(), 0.1f, 0.001f);
  world.Frame(0.4f);
  EXPECT_TRUE(effect.IsCompleted());
  EXPECT_FLOAT_EQ(effect.Time(), 0.4f);
  EXPECT_FLOAT_EQ(object.FindChild("lid")->Place().Scale().x, 2);
  effect.Play("opened");
  EXPECT_FALSE(effect.IsCompleted());
  EXPECT_EQ(effect.Time(), 0);
  EXPECT_EQ(effect.Duration(), 1);
  EXPECT_EQ(effect.LastName(), "opened");
  // The last argument is a share of the length: 0.5 * 0.4 = 0.2.
  effect.Play("spin", anim::SkeletalAnimation::kForever, 0.5f);
  world.Frame(0);
  EXPECT_NEAR(effect.Time(), 0.2f, 0.001f);
  world.Frame(100);
  EXPECT_FALSE(effect.IsCompleted());
}
