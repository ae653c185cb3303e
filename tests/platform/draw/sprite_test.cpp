/*
 * Loads atlases from a reader that makes up its files in memory, then checks the sprites found in
 * them and the quads a mesh builds from them. An atlas name leads to two files, name.json for the
 * layout and name.png for the picture. The layout counts in pixels, and its scale of 2 halves
 * every length before it reaches a sprite or a mesh.
 */
#include "platform/draw/sprite.h"

#include <gtest/gtest.h>

#include "platform/core/log.h"
#include "platform/draw/mesh.h"

using draw::Edges;
using draw::Mesh;
using draw::Sprite;

namespace {

std::string ReadSample(const std::string& file) {
  if (file == "ui.png") return draw::WritePng(draw::Image::Of(64, 32, {255, 0, 0, 255}));
  if (file == "ui.json") {
    return R"({"size":[64,32],"scale":2,"sprites":{
      "button":{"at":[0,0,40,20],"border":[8,6,8,6],"outside":[2,2,2,2]},
      "dot":{"at":[44,0,8,8],"pivot":[0,1]}}})";
  }
  if (file == "broken.json") return R"({"size":[64,32],"sprites":{"dot":{"at":[1,2]}}})";
  if (file == "no-picture.json") return R"({"size":[64,32],"sprites":{}})";
  if (file == "no-picture.png") return "<html>";
  throw std::runtime_error("no such file");
}

// The box around all vertices. An empty mesh would give a negative size of -2e9, so the tests for
// nothing drawn ask whether vertices is empty.
Rect Extent(const Mesh& mesh) {
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (const auto& v : mesh.vertices) {
    low = {std::min(low.x, v.at.x), std::min(low.y, v.at.y)};
    high = {std::max(high.x, v.at.x), std::max(high.y, v.at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

TEST(Sprites, AreFoundByNameUntilTheirAtlasGoes) {
  ASSERT_TRUE(draw::LoadAtlas("ui", ReadSample));
  const Sprite* button = draw::FindSprite("button");
  ASSERT_TRUE(button);
  // The 40 x 20 pixels include 2 of shadow on each side: (40 - 4) / 2 = 18 and (20 - 4) / 2 = 8.
  EXPECT_EQ(button->size, (Vec2{18, 8}));
  EXPECT_EQ(button->border, (Edges{4, 3, 4, 3}));
  EXPECT_EQ(draw::FindSprite("dot")->pivot, (Vec2{0, 1}));
  EXPECT_EQ(draw::FindSprite("buton"), nullptr);
  draw::UnloadAtlas("ui");
  EXPECT_EQ(draw::FindSprite("button"), nullptr);
  Mesh mesh;
  mesh.AddSprite(*button, {0, 0, 10, 10});  // somebody still holds it
  EXPECT_TRUE(mesh.vertices.empty());
}

TEST(Sprites, DamagedFilesAreNamedAndLeaveTheRestRunning) {
  // Taking the lines also empties the log, so what earlier tests wrote does not count towards the
  // one line expected per atlas.
  logging::TakeRecent();
  for (const char* name : {"broken", "no-picture", "missing"}) {
    EXPECT_FALSE(draw::LoadAtlas(name, ReadSample));
    const auto lines = logging::TakeRecent();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].text.find(name), std::string::npos) << lines[0].text;
  }
}

TEST(Sprites, KeepTheirBordersWhenStretchedFilledAndTiled) {
  ASSERT_TRUE(draw::LoadAtlas("ui", ReadSample));
  const Sprite& button = *draw::FindSprite("button");
  Mesh mesh;
  mesh.AddSprite(button, {0, 0, 100, 50});
  ASSERT_EQ(mesh.vertices.size(), 9u * 4);
  EXPECT_EQ(Extent(mesh), (Rect{-1, -1, 102, 52})) << "shadows stand out";
  // The first quad is the lower left corner, and its vertex 2 is the inner one. The border counts
  // from the shadow's edge: -1 + 4 = 3 and -1 + 3 = 2. In the texture, rows run from the top, so
  // the same point is at 20 - 6 = 14.
  EXPECT_EQ(mesh.vertices[2].at, (Vec2{3, 2})) << "lower left corner";
  EXPECT_FLOAT_EQ(mesh.vertices[2].part.x, 8 / 64.0f);
  EXPECT_FLOAT_EQ(mesh.vertices[2].part.y, 14 / 32.0f);

  mesh.Clear();
  mesh.AddSprite(button, {0, 0, 100, 50}, {}, Mesh::Fill::FromLeft, 0.25f);
  EXPECT_EQ(Extent(mesh), (Rect{-1, -1, 27, 52})) << "the right border moves along";
  mesh.Clear();
  mesh.AddSprite(button, {0, 0, 100, 50}, {}, Mesh::Fill::FromRight, 0.02f);
  // 0.02 of 100 would be 2 units, but the two borders need 4 + 4 = 8. Counted from the shadow's
  // edge at 101, that gives 93.
  EXPECT_FLOAT_EQ(Extent(mesh).x, 93) << "as long as both borders, when anything is left";
  mesh.Clear();
  mesh.AddSprite(*draw::FindSprite("dot"), {0, 0, 100, 50}, {}, Mesh::Fill::FromTop, 0.25f);
  EXPECT_EQ(Extent(mesh), (Rect{0, 37.5f, 100, 12.5f}));
  mesh.Clear();
  mesh.AddSprite(button, {0, 0, 100, 50}, {}, Mesh::Fill::FromTop, -3);
  EXPECT_TRUE(mesh.vertices.empty());
  mesh.AddSprite(button, {0, 0, 0, 50});
  EXPECT_TRUE(mesh.vertices.empty()) << "an empty bar has no shadow";

  mesh.Clear();
  mesh.AddSprite(button, {0, 0, 2, 2});
  // The borders need 8 units across and the place has 2, so everything shrinks by 2 / 8, and the
  // shadow of 1 becomes 0.25.
  EXPECT_EQ(Extent(mesh), (Rect{-0.25f, -0.25f, 2.5f, 2.5f})) << "smaller as a whole";

  mesh.Clear();
  const Sprite& dot = *draw::FindSprite("dot");
  // A dot is 8 / 2 = 4 units wide, so 13 units hold three and the last unit stays empty.
  mesh.AddSprite(dot, {0, 0, 13, 4}, {}, Mesh::Fill::All, 1, true);
  EXPECT_EQ(mesh.vertices.size(), 3u * 4) << "three whole dots";

  mesh.Clear();
  mesh.AddSprite(dot, {0, 0, 4, 4}, {}, Mesh::Fill::Clockwise, 0.25f);
  EXPECT_NEAR(Extent(mesh).x, 2, 0.001f) << "the upper right quarter";
  EXPECT_NEAR(Extent(mesh).y, 2, 0.001f);
  draw::UnloadAtlas("ui");
}
