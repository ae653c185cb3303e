/*
 * Puts finger events into the input, lets a frame pass and compares what the touched objects
 * heard. Listen hangs notes on an object's events, the frame delivers the touches, and Read hands
 * out the diary and empties it, so each comparison covers only what came since the one before. The
 * remaining tests ask for the hits at a point, the touches of a frame and the sounds of clicks.
 */
#include "platform/ui/pointer.h"

#include "platform/sound/cues.h"
#include "platform/ui/button.h"
#include "platform/ui/pointers.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/touched.h"

namespace {

struct Pointing : Touched {
  // An object that writes down what it hears.
  Object& Listen(Object& object, const std::string& kinds) {
    auto& events = object.Add<ui::EventTrigger>();
    // The name is looked up when the event comes, not when the listener is added, so a later
    // SetName shows in the diary. The object is held by reference and has to live as long as its
    // events.
    const auto note = [this, &object](Event<const ui::PointerEvent&>& event, std::string what) {
      event.Add(nullptr, [this, &object, what = std::move(what)](const ui::PointerEvent&) {
        Note(object.Name() + "." + what);
      });
    };
    if (kinds.find('p') != std::string::npos) {
      note(events.down, "down");
      note(events.up, "up");
    }
    if (kinds.find('c') != std::string::npos) note(events.click, "click");
    if (kinds.find('h') != std::string::npos) {
      note(events.enter, "enter");
      note(events.exit, "exit");
    }
    if (kinds.find('d') != std::string::npos) {
      note(events.begin_drag, "begin");
      note(events.drag, "drag");
      note(events.end_drag, "end");
    }
    return object;
  }
  std::string Hits(Vec2 at) {
    std::string names;
    for (const ui::Hit& hit : ui::HitsAt(Pixel(at))) names += hit.object->Name();
    return names;
  }
};

}  // namespace

TEST_F(Pointing, ATapIsDownUpAndClickOnTheSameObject) {
  Object& box =
      Put("Box Case size=400,400\n"
          "  TouchArea a size=100,100 at=left\n"
          "  TouchArea b size=100,100 at=right");
  Listen(*box.FindChild("a"), "pc");
  Listen(*box.FindChild("b"), "pc");
  const Vec2 a{-150, 0}, b{150, 0};
  Tap(a);
  EXPECT_EQ(Read(), "a.down a.up a.click");
  // Pressed on a and let go over b: the up still goes to a, and neither gets a click.
  Down(a);
  Move(b);
  Up(b);
  Frame();
  EXPECT_EQ(Read(), "a.down a.up");
  // Two taps in one long frame, and two fingers at once.
  Down(a);
  Up(a);
  Down(b, 1);
  Up(b, 1);
  Frame(2);
  EXPECT_EQ(Read(), "a.down a.up a.click b.down b.up b.click");
  Down(a, 0);
  Down(b, 1);
  Up(a, 0);
  Up(b, 1);
  Frame();
  EXPECT_EQ(Read(), "a.down b.down a.up a.click b.up b.click");
  input.SetMultiTouch(false);
  Down(a, 0);
  Down(b, 1);
  Up(b, 1);
  Up(a, 0);
  Frame();
  EXPECT_EQ(Read(), "a.down a.up a.click");
  Down(a);
  input.PointerCancel(0);
  Frame();
  EXPECT_EQ(Read(), "a.down a.up");
}

TEST_F(Pointing, ADragTakesTheFingerFromTheButtonBelow) {
  Object& list =
      Put("TouchArea Case size=400,400\n"
          "  TouchArea row size=400,100");
  list.SetName("list");
  Listen(list, "d");
  Listen(*list.FindChild("row"), "pc");
  Down({0, 0});
  Move({0, 4});
  Frame();
  EXPECT_EQ(Read(), "row.down") << "a tap may wander a little";
  // Going from 4 to 30 starts the drag: the row is let go without a click before the list begins.
  // Two moves give two drags, and the up at 20 adds none.
  Move({0, 30});
  Move({0, 40});
  Up({0, 20});
  Frame();
  EXPECT_EQ(Read(), "row.up list.begin list.drag list.drag list.end");
  // The same object takes both: then the drag ends with a click.
  Listen(list, "c");
  // At 150 the finger misses the row, which covers -50 to 50, and meets the list itself.
  Down({0, 150});
  Move({0, 190});
  Up({0, 190});
  Frame();
  EXPECT_EQ(Read(), "list.begin list.drag list.click list.end");
}

TEST_F(Pointing, WhatHasJustComeHearsNoTouchWhereTheFingerWas) {
  Object& box =
      Put("Box Case size=400,400\n"
          "  TouchArea old size=400,400\n"
          "  TouchArea new size=400,400 hidden");
  Object& old = Listen(*box.FindChild("old"), "c");
  Object& fresh = Listen(*box.FindChild("new"), "c");
  const auto come = [&] {
    fresh.SetActive(true);
    ui::Pointers::Instance().Deafen(&fresh);
  };
  Tap({0, 0});
  come();
  // Two frames of 2 s don't end the deafness, and neither do 15 taps in 15/60 = 0.25 s near the
  // old place. These taps don't fall through to the old object either, so its single click is from
  // before.
  Frame(2);  // it takes long to be drawn
  Frame(2);
  for (int i = 0; i < 15; ++i) Tap({40, 0});
  EXPECT_EQ(Read(), "old.click");
  Tap({150, 0});
  EXPECT_EQ(Read(), "new.click") << "who goes on elsewhere isn't held up";
  for (int i = 0; i < 5; ++i) Frame();
  Tap({0, 0});
  EXPECT_EQ(Read(), "new.click");

  come();
  fresh.SetActive(false);
  Tap({0, 0});
  EXPECT_EQ(Read(), "old.click") << "that was there all the time";
  // With a key as the latest input, Deafen has no effect and old clicks at once.
  input.PressKey(ui::Key::Back);
  Frame();
  ui::Pointers::Instance().Deafen(&old);
  Tap({0, 0});
  EXPECT_EQ(Read(), "old.click") << "no finger was about to touch";
}

TEST_F(Pointing, TheFrontMostTakesThePointerUnlessItIsTransparentForIt) {
  Object& box =
      Put("Box Case size=400,400\n"
          "  Box group size=300,300\n"
          "    TouchArea a size=200,200\n"
          "      TouchArea b size=100,100\n"
          "  Box clip size=100,100 at=bottom-left\n"
          "    TouchArea c size=300,300\n"
          "  TouchArea d size=50,50");
  Object& group = *box.FindChild("group");
  // Children lie above their parents and later siblings above earlier ones. The middle of clip is
  // at (-150, -150), so c reaches from -300 to 0 and just touches this point; once clip cuts at
  // -100, c is gone from it.
  EXPECT_EQ(Hits({0, 0}), "dcba");
  EXPECT_EQ(Hits({90, 90}), "a");
  box.FindChild("clip")->Add<ui::Clip>();
  EXPECT_EQ(Hits({0, 0}), "dba");
  box.FindChild("d")->Get<ui::Graphic>()->SetTakesPointer(false);
  EXPECT_EQ(Hits({0, 0}), "ba");
  auto& transparent = group.Add<ui::CanvasGroup>();
  transparent.alpha = 0;
  EXPECT_EQ(Hits({0, 0}), "ba") << "invisible is not open";
  transparent.blocks_pointer = false;
  EXPECT_EQ(Hits({0, 0}), "");
  transparent.blocks_pointer = true;
  auto& caster = group.Add<ui::Raycaster>();
  caster.SetEnabled(false);
  EXPECT_EQ(Hits({0, 0}), "");
  caster.SetEnabled(true);
  // b goes along with the canvas of a until it has its own; with -1 it then falls behind a,
  // although it is its child.
  group.FindBelow("a")->Add<ui::Canvas>().SetSorting(5);
  EXPECT_EQ(Hits({0, 0}), "ba");
  group.FindBelow("b")->Add<ui::Canvas>().SetSorting(-1);
  EXPECT_EQ(Hits({0, 0}), "ab");
}

TEST_F(Pointing, AllInputCanBeSwitchedOff) {
  Object& area = Put("TouchArea Case size=100,100");
  area.SetName("area");
  Listen(area, "pch");
  auto& system = Object::Create("events", world.Root()).Add<ui::EventSystem>();
  Down({0, 0});
  Frame();
  EXPECT_EQ(Read(), "area.enter area.down");
  system.SetShown(false);
  Up({0, 0});
  Frame();
  EXPECT_EQ(Read(), "area.up area.exit") << "what was pressed is let go, without a click";
  Tap({0, 0});
  EXPECT_EQ(Read(), "");
  system.SetShown(true);
  Tap({0, 0});
  EXPECT_EQ(Read(), "area.enter area.down area.up area.click area.exit");
}

TEST_F(Pointing, TouchesOfAFrameCanBeRead) {
  using Phase = ui::Input::Touch::Phase;
  const auto phases = [&] {
    std::vector<Phase> all;
    for (const auto& touch : input.Touches()) all.push_back(touch.phase);
    return all;
  };
  Tap({0, 0});
  EXPECT_EQ(phases(), (std::vector{Phase::Began})) << "also of a touch shorter than a frame";
  Frame();
  // The tap began and ended within one frame, so its end is kept for the next one; code that looks
  // once a frame misses neither.
  EXPECT_EQ(phases(), (std::vector{Phase::Ended}));
  Down({10, 10}, 3);
  Frame();
  Move({30, 10}, 3);
  Down({0, 0}, 5);
  Frame();
  EXPECT_EQ(phases(), (std::vector{Phase::Moved, Phase::Began}));
  EXPECT_EQ(input.Touches()[0].delta, (Vec2{20, 0}));
  // Finger 5 is number 1: numbers don't repeat the finger's own id.
  EXPECT_EQ(input.Touches()[1].number, 1);
  EXPECT_FALSE(input.BackReleased());
  input.PressKey(ui::Key::Back);
  Frame();
  EXPECT_TRUE(input.BackReleased());
  Frame();
  EXPECT_FALSE(input.BackReleased());
}

TEST_F(Pointing, AClickSoundsAsItsWidgetSays) {
  Object& box =
      Put("Box Case size=400,400\n"
          "  Button open size=100,100 at=left\n"
          "  Button close size=100,100 at=right sound=tap-low\n"
          "  Button off size=100,100 at=top interactable=no");
  sound::Cues().Add(&box, [this](std::string_view name) { Note(std::string(name)); });
  for (const char* name : {"open", "close", "off"}) Tap(*box.FindChild(name));
  // Without a sound of its own, open gives tap; off can't be clicked and stays silent.
  EXPECT_EQ(Read(), "tap tap-low");
}
