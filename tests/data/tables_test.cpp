/*
 * Runs the readers of texts and tables as two tasks of one World, steps it until both have ended,
 * and then checks names and sentences put together from the two.
 */
#include "data/tables.h"

#include <gtest/gtest.h>

#include "platform/core/world.h"
#include "platform/files/files.h"
#include "tables/heroes.h"
#include "texts/common.h"

// The game's own content, as the build has packed it.
TEST(GameContent, IsReadAtStart) {
  World world;
  files::SetFolders({CONTENT_FOLDER});
  const TaskHandle reading_texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
  const TaskHandle reading_tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
  // The sleep gives the readers real time between frames; the bound of 5000 ends the wait if one
  // of them does not finish.
  for (int i = 0; i < 5000 && (reading_texts.IsRunning() || reading_tables.IsRunning()); ++i) {
    world.Frame(0.001f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ASSERT_FALSE(reading_tables.IsRunning());
  EXPECT_EQ(GameAssets::GetLocalizeText(tables::HeroInfo::mapInfo[25].Name), "Trần Hưng Đạo");
  EXPECT_EQ(texts::NotEnough("Vàng"), "Ngài không còn đủ Vàng.");
  const QuestInfo2* quest = QuestInfo2::mapInfo.Find(1);
  ASSERT_TRUE(quest);
  EXPECT_EQ(text::FormatList(GameAssets::GetLocalizeText(quest->Info->Des), quest->DesParams),
            "Nâng Đồng ruộng lên cấp 2. Dân no, việc gì cũng xong.");
  EXPECT_EQ(QuestInfo2::mapInfo.size(), tables::QuestInfo::mapInfo.size());
  // The folders outlive this World and would otherwise stay set for later tests.
  files::SetFolders({});
}
