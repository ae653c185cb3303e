/*
 * Checks which sprite a number leads to, with its fallbacks and renamings, and what the settings
 * in the content folder say. Sprites and their other names are registered globally, so each test
 * adds what it needs before asking.
 */
#include "data/sprites.h"

#include <gtest/gtest.h>

#include "data/settings.h"
#include "platform/files/files.h"
#include "platform/files/resources.h"

using namespace GameAssets;

TEST(Sprites, AreFoundByNumber) {
  const auto add = [](const char* name) {
    draw::AddSprite(name, draw::Texture::FromImage(draw::Image::Of(1, 1)));
  };
  for (const char* name : {"cp3", "Binhphap", "rank4", "rank2", "2_1_5", "Avatar/137", "Avatar/138",
                           "Avatar/145", "incense"}) {
    add(name);
  }
  // "rank2" gets another name here although a sprite is called that; the sprite itself must win.
  // "item12" has none of its own and leads to "incense".
  draw::NameSprites({{"item12", "incense"}, {"rank2", "cp3"}});
  const auto name = [](Sprite sprite) { return sprite ? sprite->name : "none"; };
  EXPECT_EQ(name(GetStrategyIcon(3)), "cp3");
  EXPECT_EQ(name(GetStrategyIcon(0)), "Binhphap");
  // There is no "rank9", so the highest rank there is stands in.
  EXPECT_EQ(name(GetGuildRankBG(9)), "rank4");
  EXPECT_EQ(name(GetGuildRankBG(2)), "rank2");
  // The last argument goes in the middle of the name.
  EXPECT_EQ(name(GetResearchIcon(2, 5, 1)), "2_1_5");
  EXPECT_EQ(name(GetHeroAvatar(137)), "Avatar/137");
  EXPECT_EQ(name(GetHeroAvatar(144)), "Avatar/138");
  EXPECT_EQ(name(GetHeroAvatar(145)), "Avatar/145");
  EXPECT_EQ(name(GetItemIcon(12)), "incense");
  EXPECT_EQ(name(GetItemIcon(13)), "none");
  draw::NameSprites({});
}

TEST(Settings, AreThoseOfTheBuild) {
  // Must come before the first use of the settings, which are read from this folder.
  files::SetFolders({CONTENT_FOLDER});
  EXPECT_EQ(GameSettings::Instance().HistoryChatCount, 50);
  EXPECT_EQ(ClientSettings::Instance().ActiveConfigServers,
            std::vector{ClientSettings::ServerConfigId::VN});
  EXPECT_FALSE(
      ClientSettings::Instance().GetServerConfigInfo(ClientSettings::ServerConfigId::Dev_Local));
  EXPECT_EQ(GameAssets::Instance().ButtonSprites.size(), 6u);
  draw::AddSprite("medal-bronze", draw::Texture::FromImage(draw::Image::Of(1, 1)));
  for (const int level : {1, 5}) {
    EXPECT_NE(GetVIpSprite(level), nullptr);
    // Level 1 has a sprite but no icon; level 5 has both.
    EXPECT_EQ(GetVIpSpriteIcon(level) != nullptr, level == 5);
  }
  files::SetFolders({});
}
