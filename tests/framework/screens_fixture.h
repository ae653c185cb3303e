/*
 * Gives tests a world of their own with the real content folders and the GameUI in it, and steps
 * time by hand at 60 frames a second.
 */
#pragma once

#include <gtest/gtest.h>

#include "framework/common_ui/game_ui.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/ui/input.h"
#include "platform/view/templates.h"
#include "realm/type.h"

// The game's screens and dialogs over an empty world.
struct ScreensFixture : testing::Test {
  ScreensFixture() {
    files::SetFolders({CONTENT_FOLDER});
    view::SetTemplateFolder(std::string(CONTENT_FOLDER) + "/ui");
    // Members are built before this body, so the world already exists here.
    ui_ = &GameUI::Create();
  }
  ~ScreensFixture() override { files::SetFolders({}); }

  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Frame(1.0f / 60);
  }
  void PressBack() {
    ui::Input::Instance().PressKey(ui::Key::Back);
    // The key takes effect in a frame, so one is run.
    Frames(1);
  }

  World world;
  GameUI* ui_;
};
