#pragma once

#include <gtest/gtest.h>

#include "battle/counted.h"
#include "data/tables.h"
#include "data/texts.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "realm/models/fights.h"

// Tests of battles have the game's tables and texts, read once for all of them.
struct Loaded : testing::Test {
  static void SetUpTestSuite() {
    files::SetFolders({CONTENT_FOLDER});
    static bool read = false;
    if (std::exchange(read, true)) return;
    World world;
    const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
    const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
    while (tables.IsRunning() || texts.IsRunning()) world.Frame(0.01f);
  }
};
