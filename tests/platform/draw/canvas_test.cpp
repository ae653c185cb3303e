/*
 * Draws small meshes into an offscreen texture, reads the pixels back and compares them with
 * colours worked out by hand. The Offscreen fixture supplies the frame: Begin makes a new target
 * and opens the canvas on it, the draws follow, and Finish flushes and returns the image. The
 * canvas counts y upwards and the image counts rows from the top, so a check at height h reads row
 * 64 - h.
 */
#include "platform/draw/offscreen.h"

using draw::Image;
using draw::Material;
using draw::Mesh;
using draw::Texture;

namespace {

constexpr Color kBlack{0, 0, 0, 255}, kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255},
    kBlue{0, 0, 255, 255}, kWhite{255, 255, 255, 255}, kNothing{0, 0, 0, 0};

// Red and green above, blue and nothing below; each 8 pixels wide.
Image FourFields() {
  Image image = Image::Of(16, 16);
  for (int y = 0; y < 16; ++y) {
    for (int x = 0; x < 16; ++x) {
      image.pixels[y * 16 + x] = y < 8 ? (x < 8 ? kRed : kGreen) : (x < 8 ? kBlue : kNothing);
    }
  }
  return image;
}

Mesh Picture(const draw::TexturePtr& texture, const Rect& place) {
  Mesh mesh;
  mesh.texture = texture;
  mesh.AddQuad(place, {0, 0, 1, 1});
  return mesh;
}

}  // namespace

TEST_F(Offscreen, PicturesStandUprightMoveAndTakeColours) {
  const auto texture = Texture::FromImage(FourFields());
  const Mesh mesh = Picture(texture, {0, 0, 16, 16});
  Begin();
  canvas_.Draw(mesh, {1, 0, 0, 1, 8, 8});
  // The matrix maps (x, y) to (56 - y, x + 8), so the picture covers 40 to 56 across and 8 to 24
  // up. The pixel at (44, 12) comes from (4, 12) in the picture, which is red, and alpha 128 over
  // black leaves 128 of it.
  canvas_.Draw(mesh, {0, 1, -1, 0, 56, 8}, {255, 255, 255, 128});  // a quarter turn to the left
  Mesh solid;
  solid.AddSolid({0, 0, 8, 8}, {200, 100, 0, 255});
  canvas_.Draw(solid, {1, 0, 0, 1, 40, 40});
  const Image seen = Finish();
  Show(seen, "canvas");
  // Rows count from the top.
  EXPECT_TRUE(IsNear(seen.At(12, 64 - 20), kRed));
  EXPECT_TRUE(IsNear(seen.At(20, 64 - 20), kGreen));
  EXPECT_TRUE(IsNear(seen.At(12, 64 - 12), kBlue));
  EXPECT_TRUE(IsNear(seen.At(20, 64 - 12), kBlack));
  EXPECT_TRUE(IsNear(seen.At(44, 64 - 12), {128, 0, 0, 255}));
  EXPECT_TRUE(IsNear(seen.At(44, 64 - 20), {0, 128, 0, 255}));
  EXPECT_TRUE(IsNear(seen.At(44, 64 - 44), {200, 100, 0, 255}));
  // Textured pictures and the untextured solid must share one batch, or this count rises.
  EXPECT_EQ(canvas_.LastCost().draws, 1);
  EXPECT_EQ(canvas_.LastCost().quads, 3);
}

TEST_F(Offscreen, MaterialsChangeHowAFigureLooks) {
  const auto texture = Texture::FromImage(FourFields());
  const Mesh mesh = Picture(texture, {0, 0, 16, 16});
  Material grey{Material::Kind::Grey};
  Material tint{Material::Kind::Tint, draw::Blend::Normal, {255, 255, 255, 128}};
  Material add{Material::Kind::Normal, draw::Blend::Add};
  Material shine{Material::Kind::Shine, draw::Blend::Normal, kWhite, 0.5f};
  Image half = Image::Of(2, 2, kWhite);
  half.pixels[0].a = half.pixels[2].a = 0;  // hides the left half
  Material mask{Material::Kind::Mask};
  mask.mask = Texture::FromImage(half);
  Begin(96, 16, {0, 0, 100, 255});
  int x = 0;
  // The order decides which columns the checks read: grey starts at 0, tint at 16, add at 32,
  // shine at 48 and mask at 64.
  for (const Material* material : {&grey, &tint, &add, &shine, &mask}) {
    canvas_.Draw(mesh, {1, 0, 0, 1, static_cast<float>(x), 0}, {}, material);
    x += 16;
  }
  const Image seen = Finish();
  Show(seen, "materials");
  EXPECT_TRUE(IsNear(seen.At(4, 4), {76, 76, 76, 255}));
  EXPECT_TRUE(IsNear(seen.At(12, 12), {0, 0, 100, 255}));
  EXPECT_TRUE(IsNear(seen.At(20, 4), {255, 128, 128, 255}));
  EXPECT_TRUE(IsNear(seen.At(28, 12), {0, 0, 100, 255})) << "a tint keeps the shape";
  EXPECT_TRUE(IsNear(seen.At(36, 4), {255, 0, 100, 255}));
  // At 0.5 the shine lies over the middle: column 55 is 7 pixels into the picture and has gained
  // green, while the corner at column 48 is still plain red.
  EXPECT_GT(seen.At(55, 4).g, 100);
  EXPECT_TRUE(IsNear(seen.At(48, 0), kRed));
  EXPECT_TRUE(IsNear(seen.At(65, 4), {0, 0, 100, 255}));
  EXPECT_TRUE(IsNear(seen.At(78, 4), kGreen));
}

TEST_F(Offscreen, ClipsNestThinOutAndEndWithTheirBlock) {
  Mesh solid;
  solid.AddSolid({0, 0, 64, 64}, kRed);
  Begin();
  canvas_.PushClip({8, 8, 16, 16});
  // Nested clips intersect: 8 to 24 and 16 to 80 across leave 16 to 24.
  canvas_.PushClip({16, 0, 64, 64});
  canvas_.Draw(solid, {});
  canvas_.PushClip({40, 40, 8, 8});
  canvas_.Draw(solid, {}, kGreen);
  canvas_.PopClip();
  canvas_.PopClip();
  canvas_.PopClip();
  canvas_.Draw(solid, {1, 0, 0, 1, 60, 0}, kBlue);
  canvas_.PushClip({0, 40, 16, 24}, {.top = 8});
  canvas_.Draw(solid, {});
  canvas_.PopClip();
  const Image seen = Finish();
  EXPECT_TRUE(IsNear(seen.At(20, 64 - 12), kRed));
  EXPECT_TRUE(IsNear(seen.At(12, 64 - 12), kBlack));
  EXPECT_TRUE(IsNear(seen.At(20, 64 - 30), kBlack));
  EXPECT_TRUE(IsNear(seen.At(44, 64 - 44), kBlack));
  EXPECT_TRUE(IsNear(seen.At(62, 30), kBlack)) << "red times blue";
  EXPECT_TRUE(IsNear(seen.At(4, 64 - 44), kRed));
  // Row 3 has its middle at 64 - 3.5 = 60.5, which is 3.5 below the clip's top edge. With a fade
  // of 8 that gives 3.5 / 8 of 255, about 112.
  EXPECT_NEAR(seen.At(4, 3).r, 112, 2) << "about half of it in the middle of the fade";
}

TEST_F(Offscreen, ALostContextGivesEverythingBack) {
  int reads = 0;
  const std::string file = draw::WritePng(FourFields());
  const auto texture = Texture::FromPng("fields.png", [&] { return ++reads, file; });
  ASSERT_TRUE(texture);
  const auto target = Texture::Target(16, 16);
  const Mesh picture = Picture(texture, {0, 0, 16, 16}), copy = Picture(target, {0, 0, 16, 16});
  const auto draw_all = [&] {
    // Two passes in this order: the picture goes into the target, then the target onto the screen.
    // After a loss both must run again, as the target's content comes from drawing and not from a
    // file.
    canvas_.Begin(target.get(), 0, 0, {}, kNothing);
    canvas_.Draw(picture, {});
    Begin();
    canvas_.Draw(copy, {});
    return Finish();
  };
  EXPECT_TRUE(IsNear(draw_all().At(4, 64 - 12), kRed));
  const int before = target->Revision();
  LoseContext();
  EXPECT_TRUE(draw_all().At(4, 64 - 12) == kNothing) << "nowhere to draw, and nothing breaks";
  RestoreContext();
  const Image seen = draw_all();
  EXPECT_TRUE(IsNear(seen.At(4, 64 - 12), kRed));
  EXPECT_TRUE(IsNear(seen.At(12, 64 - 4), kBlack));
  EXPECT_NE(target->Revision(), before) << "who drew into it must do it again";
  EXPECT_EQ(reads, 2);
}

TEST(Camera, LooksAtTheMiddle) {
  // 3.6 is half the visible height, so 360 pixels show 3.6 units and one unit takes 100. The point
  // 3.6 above the middle therefore lands on 360 + 360 = 720.
  const Affine2 view = draw::CameraView({10, 5}, 0, 3.6f, 1280, 720);
  EXPECT_EQ((view * Vec2{10, 5}), (Vec2{640, 360}));
  EXPECT_NEAR((view * Vec2{10, 8.6f}).y, 720, 0.01f);
  EXPECT_NEAR((view * Vec2{11, 5}).x, 740, 0.01f) << "100 pixels are a unit";
}
