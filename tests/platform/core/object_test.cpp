/*
 * Follows objects, components, events, places and tasks through a World whose frames the tests run
 * one by one. Components write each step of their life into a diary that the fixture owns, and
 * Read hands it over and empties it, so an expected text names exactly the steps since the last
 * look. Destruction comes in two stages that many tests rely on: handles read as none at once,
 * while the memory goes in a later frame. Counts of 1 afterwards stand for the root, which
 * remains.
 */
#include "platform/core/object.h"

#include <gtest/gtest.h>

#include "platform/core/clock.h"
#include "platform/core/event.h"
#include "platform/core/world.h"

namespace {

// Points to the notes of the running test; SetUp has to set it before any Diarist lives through a
// step, as Note writes through it unchecked.
std::string* diary = nullptr;  // what the components of a test went through

void Note(std::string_view line) {
  *diary += (diary->empty() ? "" : " ") + std::string(line);
}

struct Diarist : Component {
  void OnCreated() override { Note("created"); }
  void OnEnabled() override { Note("enabled"); }
  void OnStart() override { Note("start"); }
  void OnFrame() override { Note("frame"); }
  void OnLateFrame() override { Note("late"); }
  void OnDisabled() override { Note("disabled"); }
  void OnDestroyed() override { Note("destroyed"); }
};

// Takes another object along when it goes.
struct Closer : Component {
  Ref<Object> other;
  void OnDestroyed() override {
    // The other may have gone already, and using an empty handle throws, so it is asked first.
    if (other) other->Destroy();
  }
};

// Leaves something behind where it stood, and takes a guest in.
struct Host : Component {
  Ref<Object> guest;
  void OnDestroyed() override {
    // Both lines act on an object in the middle of its destruction: a new child and an old object
    // come below it after its end has begun.
    Object::Create("keepsake", GetObject()).Add<Diarist>();
    guest->SetParent(GetObject());
  }
};

struct Friend : Component {
  Ref<Object> inside, outside;
  int figure = 0;
  // A reference to something inside the cloned tree becomes one to its copy; one that leads
  // outside comes back from copies as it was.
  void CopyFrom(const Component& sample, const Copies& copies) override {
    const auto& from = static_cast<const Friend&>(sample);
    inside = copies(from.inside);
    outside = copies(from.outside);
    figure = from.figure;
  }
};

struct InWorld : testing::Test {
  void SetUp() override { diary = &notes; }
  std::string Read() { return std::exchange(notes, ""); }
  // Declared before world and so destroyed after it; a step written while the world ends still
  // finds its text.
  std::string notes;
  World world;
};

using Lifecycle = InWorld;
using Tasks = InWorld;

}  // namespace

TEST_F(Lifecycle, StepsRunInOrderAndOnlyWhileActive) {
  auto tree = Object::Detached("hero");
  // An inactive tree goes through no step, not even when the world adopts it; created and enabled
  // come together with its first activation.
  tree->SetActive(false);
  Diarist& component = tree->Add<Diarist>();
  Object& hero = world.Root().Adopt(std::move(tree));
  EXPECT_EQ(Read(), "");
  hero.SetActive(true);
  EXPECT_EQ(Read(), "created enabled");
  world.Frame(0.1f);
  EXPECT_EQ(Read(), "start frame late");
  component.SetEnabled(false);
  world.Frame(0.1f);
  EXPECT_EQ(Read(), "disabled");
  // Start is not repeated: it belongs to the first frame of a component, not to each time it is
  // enabled.
  component.SetEnabled(true);
  world.Frame(0.1f);
  EXPECT_EQ(Read(), "enabled frame late");
  hero.Destroy();
  EXPECT_EQ(Read(), "disabled destroyed");
}

TEST_F(Lifecycle, HandlesReadAsNoneAtOnceAndMemoryWaitsForTheFrame) {
  Object& hero = Object::Create("hero", world.Root());
  const Ref<Diarist> component = &hero.Add<Diarist>();
  const Ref<Object> child = &Object::Create("sword", hero);
  Event<> tapped;
  int later = 0;
  // The first listener destroys its own owner while the event is being raised, so the event must
  // skip the second one, which has the same owner.
  tapped.Add(component.Get(), [&] {
    hero.Destroy();
    EXPECT_FALSE(component);
    EXPECT_FALSE(child);
    EXPECT_EQ(hero.Name(), "hero");  // still there for the code that runs in it
  });
  tapped.Add(component.Get(), [&] { ++later; });
  tapped();
  EXPECT_EQ(later, 0) << "a listener of a destroyed owner is gone";
  // The handle is checked on use and throws, although the memory is still there until the next
  // frame.
  EXPECT_THROW(component->SetEnabled(false), std::logic_error);
  world.Frame(0.1f);
  EXPECT_EQ(world.ObjectCount(), 1u);
}

TEST_F(Lifecycle, WhatGoesMayDestroyOthersThatGoWithIt) {
  // The first child destroys, in turn, the parent that is already going, itself, and a sibling
  // that has yet to go. In each case the two diarists must end once, neither skipped nor repeated.
  for (const std::string_view victim : {"list", "list/first", "list/second"}) {
    Object& list = Object::Create("list", world.Root());
    Closer& closer = Object::Create("first", list).Add<Closer>();
    Object::Create("second", list).Add<Diarist>();
    Object::Create("third", list).Add<Diarist>();
    // The handle is set after the children exist, because FindChild looks the path up at once.
    closer.other = world.Root().FindChild(victim);
    Read();
    list.Destroy();
    EXPECT_EQ(Read(), "disabled destroyed disabled destroyed") << victim;
    world.Frame(0.1f);
    EXPECT_EQ(world.ObjectCount(), 1u);
  }
}

TEST_F(Lifecycle, WhatComesToSomethingThatGoesGoesWithIt) {
  Object& house = Object::Create("house", world.Root());
  Object& guest = Object::Create("guest", world.Root());
  house.Add<Host>().guest = &guest;
  guest.Add<Diarist>();
  bool stands = true;
  world.AddStep(Phase::Events, [&] {
    // The step runs in every frame, but the exchange lets it destroy the house only in the first.
    if (std::exchange(stands, false)) house.Destroy();
  });
  Read();
  world.Frame(0.1f);
  // One pair only, from the guest. The keepsake came below an object that was going, so its
  // diarist was never created and has nothing to end.
  EXPECT_EQ(Read(), "disabled destroyed");
  world.Frame(0.1f);
  EXPECT_EQ(Read(), "");
  EXPECT_EQ(world.ObjectCount(), 1u);
}

TEST_F(Lifecycle, CloningTurnsInnerReferencesAndKeepsOuterOnes) {
  Object& row = Object::Create("row", world.Root());
  Object& icon = Object::Create("icon", row);
  Friend& own = icon.Add<Friend>();
  own.inside = &row;
  own.outside = &world.Root();
  own.figure = 7;
  row.SetActive(false);

  Object& copy = row.Clone(world.Root());
  const Friend& copied = *copy.FindChild("icon")->Get<Friend>();
  EXPECT_FALSE(copy.IsActiveSelf());
  EXPECT_EQ(copied.inside, &copy);
  EXPECT_EQ(copied.outside, &world.Root());
  EXPECT_EQ(copied.figure, 7);
  // The original row is child 0 of the root, and the copy is put after it.
  EXPECT_EQ(copy.SiblingIndex(), 1);
}

TEST_F(Lifecycle, ListenersMayChangeTheListWhileItIsRaised) {
  Event<int> event;
  std::string heard;
  ListenerId second = 0;
  event.Add(nullptr, [&](int) {
    heard += "a";
    // The listener removed here has not been reached yet and must stay silent in this very round,
    // while the one added on the next line waits for the next round. So the first raise gives a
    // and the second a and c, together aac.
    event.Remove(second);
    event.Add(nullptr, [&](int) { heard += "c"; });
  });
  second = event.Add(nullptr, [&](int) { heard += "b"; });
  event(1);
  EXPECT_EQ(heard, "a");
  event(1);
  EXPECT_EQ(heard, "aac");
}

TEST_F(Lifecycle, AnEventThatNobodyRaisesForgetsWhoHasGone) {
  Event<> event;
  // Each listener holds a copy of this pointer, so its use count tells how many the event still
  // keeps. Without tidying by Add it would be 101.
  const auto kept = std::make_shared<int>();
  for (int i = 0; i < 100; ++i) {
    Object& screen = Object::Create("screen", world.Root());
    event.Add(&screen, [kept] {});
    screen.Destroy();
  }
  EXPECT_LT(kept.use_count(), 10);
}

TEST_F(Lifecycle, PlacesFollowTheirParentsAndAnchors) {
  Object& panel = Object::Create("panel", world.Root());
  panel.Place().SetSize({400, 200});
  panel.Place().SetAnchoredPosition({100, 0});
  Object& corner = Object::Create("corner", panel);
  corner.Place().SetAnchors({1, 1}, {1, 1});
  corner.Place().SetSize({50, 50});
  corner.Place().SetAnchoredPosition({-25, -25});
  // The panel's centre is at 100, 0 and its upper right corner 200, 100 further, at 300, 100. Less
  // 25 each way that gives 275, 75. A width of 600 moves the corner to 400 and the child to 375.
  EXPECT_EQ(corner.Place().WorldPosition(), (Vec2{275, 75}));
  panel.Place().SetSize({600, 200});
  EXPECT_EQ(corner.Place().WorldPosition(), (Vec2{375, 75}));
  Object& inner = Object::Create("inner", panel);
  inner.Place().Stretch();
  EXPECT_EQ(inner.Place().Size(), (Vec2{600, 200}));
  // The offset is worked out anew for the new parent, so the object stays where it was seen.
  corner.SetParent(world.Root(), Object::Keep::WorldPlace);
  EXPECT_EQ(corner.Place().WorldPosition(), (Vec2{375, 75}));

  Object& figure =
      Object::Create("figure", world.Root());  // without a rectangle until it gets a size
  EXPECT_EQ(figure.Place().WorldPosition(), (Vec2{0, 0}));
  figure.Place().SetSize({40, 30});
  EXPECT_EQ(figure.Place().Size(), (Vec2{40, 30}));
}

namespace {

Task Walk(std::string* steps) {
  *steps += "1";
  co_await NextFrame();
  *steps += "2";
  co_await Seconds(0.25f);
  *steps += "3";
}

Task Journey(std::string* steps) {
  // The child runs at once up to its own first wait, which is why starting Journey already writes
  // 1.
  co_await Walk(steps);
  *steps += "4";
  // The exception must end the task without coming out of Frame, where it would fail the test.
  throw std::runtime_error("lost the way");
}

}  // namespace

TEST_F(Tasks, RunToTheirFirstWaitAndGoOnAfterTheirChildren) {
  Diarist& walker = Object::Create("walker", world.Root()).Add<Diarist>();
  std::string steps;
  const TaskHandle journey = walker.StartTask(Journey(&steps));
  EXPECT_EQ(steps, "1");
  struct {
    // The wait of 0.25 s begins in the first frame. The second brings it to 0.1, the third to 1.1,
    // which ends Walk. Its parent goes on only one frame later, with the 4.
    float seconds;
    const char* steps;
  } frames[] = {{0.1f, "12"}, {0.1f, "12"}, {1.0f, "123"}, {0.1f, "1234"}};
  for (const auto& frame : frames) {
    world.Frame(frame.seconds);
    EXPECT_EQ(steps, frame.steps);
  }
  EXPECT_FALSE(journey.IsRunning());
  EXPECT_EQ(world.Tasks().Count(), 0u);
}

TEST_F(Tasks, EndWithTheObjectsActivityButNotWithTheComponent) {
  Object& object = Object::Create("walker", world.Root());
  Diarist& walker = object.Add<Diarist>();
  std::string steps;
  walker.StartTask(Walk(&steps));
  // A disabled component keeps its tasks; an inactive object ends them, and activating it again
  // doesn't bring them back.
  walker.SetEnabled(false);
  world.Frame(0.1f);
  EXPECT_EQ(steps, "12");
  object.SetActive(false);
  object.SetActive(true);
  world.Frame(1);
  EXPECT_EQ(steps, "12");
  object.SetActive(false);
  // On an inactive object not even the part before the first wait runs, so no 1 is added.
  EXPECT_FALSE(walker.StartTask(Walk(&steps)).IsRunning());
  EXPECT_EQ(steps, "12");
}
