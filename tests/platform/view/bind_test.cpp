/*
 * Checks what UI_BIND makes possible: cloning a component with its named members, calling its
 * operations by name, and naming a reference that can't be used. The small components below are
 * bound by the UI_BIND lines, and Call looks an operation up on a component and runs it with
 * loosely typed values. The tests build their objects under the root of a World that the fixture
 * makes anew for each of them.
 */
#include "platform/view/bind.h"

#include <gtest/gtest.h>

#include "platform/core/world.h"

namespace {

struct Lamp : Component {
  Event<bool> lit;
};

class Room : public Component {
 public:
  void Rename(std::string text) { name = std::move(text); }
  void Visit(Room& guest, int64_t coins) { name = guest.name + std::to_string(coins); }
  Task Wait(int frames) {
    while (frames-- > 0) co_await NextFrame();
    name = "waited";
  }

  std::string name;
  int doors = 0;
  Ref<Lamp> lamp;
  Maybe<Lamp> spare;
  Refs<Object> chairs;
  // Neither secret nor forgotten is named in UI_BIND, so a clone starts with secret at 0 and an
  // error about forgotten can't give the field's name.
  int secret = 0;
  Ref<Lamp> forgotten;
};

class Hall : public Room {
 public:
  void Rename(std::string text) { name = "Hall " + text; }
  float height = 0;
};

UI_BIND(Lamp, lit)
UI_BIND(Room, name, doors, lamp, spare, chairs, Rename, Visit, Wait)
UI_BIND(Hall, height, Rename)

void Call(Component& on, std::string_view operation, view::Values values) {
  const view::Member* found = view::FaceOf(on).Find(operation);
  ASSERT_NE(found, nullptr);
  // The call gets a bare pointer without a length, so the counts must agree first. A failed ASSERT
  // leaves just this function, and the calling test goes on.
  ASSERT_EQ(found->signature->parameters.size(), values.size());
  found->signature->call(on, found->operation, values.data());
}

struct Binding : testing::Test {
  World world;
};

}  // namespace

TEST_F(Binding, ClonesCopyWhatWasNamedAndTurnInnerReferences) {
  Object& tree = Object::Create("hall", world.Root());
  Hall& hall = tree.Add<Hall>();
  Object& inside = Object::Create("lamp", tree);
  Object& outside = Object::Create("spare", world.Root());
  hall.name = "Kính Thiên";
  hall.height = 2.5f;
  hall.secret = 7;
  hall.lamp = &inside.Add<Lamp>();
  hall.spare = &outside.Add<Lamp>();
  hall.chairs.Add(inside);
  hall.chairs.Add(outside);

  const Hall& copy = *tree.Clone(world.Root()).Get<Hall>();
  EXPECT_EQ(copy.name, "Kính Thiên");
  EXPECT_EQ(copy.height, 2.5f);
  EXPECT_EQ(copy.secret, 0) << "what is not named starts fresh";
  // The lamp stood inside the cloned tree, so the copy points to its own child; the spare stood
  // outside and stays shared.
  EXPECT_EQ(&copy.lamp->GetObject(), copy.GetObject().FindChild("lamp"));
  EXPECT_EQ(copy.spare, hall.spare);
  EXPECT_EQ(copy.chairs[0], copy.GetObject().FindChild("lamp"));
  EXPECT_EQ(copy.chairs[1], &outside);
  // Two chairs were added, so index 2 is past the end and gives null.
  EXPECT_EQ(copy.chairs[2], nullptr);
}

TEST_F(Binding, OperationsAreCalledWithWhatTheyTake) {
  Hall& hall = world.Root().Add<Hall>();
  Object& other = Object::Create("guest", world.Root());
  other.Add<Room>().name = "An";
  Call(hall, "Rename", {std::string("A")});
  EXPECT_EQ(hall.name, "Hall A") << "an own operation hides the base's";
  Call(hall, "Visit", {RefBase(&other), 12.0});
  // The double 12.0 arrives as the int64_t 12, which makes "An" + "12".
  EXPECT_EQ(hall.name, "An12");
  EXPECT_THROW(Call(hall, "Visit", {int64_t{1}, int64_t{1}}), std::invalid_argument);
  // Wait(1) goes through its loop once, so the name changes only after one Frame.
  Call(hall, "Wait", {int64_t{1}});
  EXPECT_EQ(hall.name, "An12");
  world.Frame(0.1f);
  EXPECT_EQ(hall.name, "waited");
}

// What was written down is all that somebody learns from a player's phone.
TEST_F(Binding, AFieldThatNobodyFilledIsNamedWhereItIsUsed) {
  Hall& hall = Object::Create("hall", world.Root()).Add<Hall>();
  const auto error = [](auto use) -> std::string {
    try {
      use();
    } catch (const std::logic_error& thrown) {
      return thrown.what();
    }
    return "none";
  };
  EXPECT_EQ(error([&] { hall.lamp->IsEnabled(); }), "Hall::lamp was used, but nothing fills it");
  EXPECT_EQ(error([&] { hall.forgotten->IsEnabled(); }),
            "a field that UI_BIND(Hall) doesn't name was used, but nothing fills it");
  hall.lamp = &Object::Create("lamp", world.Root()).Add<Lamp>();
  hall.lamp->GetObject().Destroy();
  EXPECT_EQ(error([&] { hall.lamp->IsEnabled(); }), "Hall::lamp was used, but it is destroyed");
  // This reference belongs to no component, so the message has neither class nor field to name.
  const Ref<Lamp> own;
  EXPECT_EQ(error([&] { own->IsEnabled(); }), "something was used, but nothing fills it");
}
