#pragma once

#include <gtest/gtest.h>

#include "platform/core/world.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"
#include "platform/ui/screen.h"
#include "platform/view/templates.h"

// A screen of the reference size with one canvas, a finger and a diary.
class Touched : public testing::Test {
 protected:
  // Widgets as they are by themselves, without the game's theme.
  Touched() { view::SetTemplateFolder(""); }
  ~Touched() override { view::SetTemplateFolder("content/ui"); }

  // One thing from a few lines of a template, at the canvas's middle.
  template <class T>
  T& Put(const std::string& text) {
    view::SetTemplateText("Case", text);
    T* made = view::Instantiate<T>("UI/Case", canvas.GetObject());
    EXPECT_NE(made, nullptr) << text;
    Frame();
    return *made;
  }
  Object& Put(const std::string& text) {
    view::SetTemplateText("Case", text);
    Object* made = view::Instantiate("UI/Case", canvas.GetObject());
    Frame();
    return *made;
  }

  void Frame(float seconds = 1.0f / 60) { world.Frame(seconds); }

  // In UI units around the middle of the screen; it is as large as its design.
  static Vec2 Pixel(Vec2 place) { return {place.x + 640, place.y + 360}; }
  static Vec2 MiddleOf(const Object& object) {
    const auto corners = object.Place().WorldCorners();
    return (corners[0] + corners[2]) / 2;
  }
  void Down(Vec2 at, int finger = 0) { input.PointerDown(finger, Pixel(at)); }
  void Move(Vec2 at, int finger = 0) { input.PointerMove(finger, Pixel(at)); }
  void Up(Vec2 at, int finger = 0) { input.PointerUp(finger, Pixel(at)); }
  void Tap(Vec2 at) {
    Down(at);
    Up(at);
    Frame();
  }
  void Tap(const Object& object) { Tap(MiddleOf(object)); }

  void Note(const std::string& line) { diary += (diary.empty() ? "" : " ") + line; }
  std::string Read() { return std::exchange(diary, ""); }

  World world;
  ui::Canvas& canvas = Object::Create("canvas", world.Root()).Add<ui::Canvas>();
  ui::Input& input = ui::Input::Instance();
  std::string diary;
};
