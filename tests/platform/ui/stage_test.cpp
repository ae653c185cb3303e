#include "platform/ui/stage.h"

#include "platform/core/world.h"
#include "platform/draw/offscreen.h"
#include "platform/ui/camera.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/scene_graphics.h"
#include "platform/ui/screen.h"

namespace {

constexpr Color kNone{0, 0, 0, 255}, kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255},
    kBlue{0, 0, 255, 255};

// Counts how often it is built; an effect beside it counts what it may edit.
struct Counted : ui::Shape {
  int built = 0;
  void Build(draw::Mesh& mesh, const Rect& rect) override {
    ++built;
    mesh.AddSolid(rect, kRed);
  }
};
struct Greening : ui::MeshEffect {
  void Edit(draw::Mesh& mesh) override {
    for (draw::Vertex& vertex : mesh.vertices) vertex.color = kGreen;
  }
};

// One camera that looks at 12.8 x 7.2 units of the world and draws into a picture.
struct Seen : Offscreen {
  Seen() {
    camera.target = draw::Texture::Target(128, 72);
    camera.clear = kNone;
  }
  Object& Box(Object& parent, Rect place, Color color) {
    Object& object = Object::Create("box", parent);
    object.Place().SetSize({place.w, place.h});
    object.Place().SetAnchoredPosition({place.x, place.y});
    auto& image = object.Add<ui::Image>();
    image.SetPlain(true);
    image.SetColor(color);
    return object;
  }
  // What stands at a point of the world.
  Color At(Vec2 world_point) {
    camera.Render();
    const Vec2 pixel = camera.ToScreen(world_point);
    return camera.target->ReadBack().At(static_cast<int>(pixel.x), 71 - static_cast<int>(pixel.y));
  }

  World world;
  ui::Camera& camera = Object::Create("camera", world.Root()).Add<ui::Camera>();
};

}  // namespace

TEST_F(Seen, ScenesAreOrderedByDepthAndCamerasChooseLayers) {
  const draw::Sprite* blue =
      draw::AddSprite("blue", draw::Texture::FromImage(draw::Image::Of(100, 100, kBlue)));
  Object& near = Object::Create("near", world.Root());
  near.Add<ui::SpriteRenderer>().SetSprite(blue);
  Object& far = Box(world.Root(), {0, 0, 200, 200}, kRed);
  far.Place().SetZ(1);
  far.Place().SetAnchoredPosition({0.5f, 0});
  EXPECT_TRUE(IsNear(At({0, 0}), kBlue));
  EXPECT_TRUE(IsNear(At({1.4f, 0}), kRed)) << "100 design pixels are one unit";
  EXPECT_TRUE(IsNear(At({-0.6f, 0}), kNone));
  far.Place().SetZ(-1);
  EXPECT_TRUE(IsNear(At({0, 0}), kRed));
  far.SetLayer(3);
  camera.mask = ui::LayerMask(0);
  EXPECT_TRUE(IsNear(At({0, 0}), kBlue));
  near.SetActive(false);
  EXPECT_TRUE(IsNear(At({0, 0}), kNone));
  far.SetLayer(0);
  camera.GetObject().Place().SetPosition({3, 0});
  EXPECT_TRUE(IsNear(At({1, 0}), kRed));
  EXPECT_NEAR(camera.ToWorld({64, 36}).x, 3, 0.001f);
}

TEST_F(Seen, FiguresStandOnTheirFeetAndCanBeTurnedRound) {
  draw::Image image = draw::Image::Of(100, 200, kBlue);
  for (int y = 0; y < 200; ++y) std::fill_n(&image.pixels[y * 100], 50, kRed);
  draw::LoadAtlas("man", [&](const std::string& file) {
    return file.ends_with("json")
               ? R"({"size":[100,200],"sprites":{"man":{"at":[0,0,100,200],"pivot":[0.25,1]}}})"
               : draw::WritePng(image);
  });
  auto& man = Object::Create("man", world.Root()).Add<ui::SpriteRenderer>();
  man.SetSprite("man");
  EXPECT_TRUE(IsNear(At({0, 1.9f}), kRed));
  EXPECT_TRUE(IsNear(At({0.5f, 0.1f}), kBlue));
  EXPECT_TRUE(IsNear(At({0, -0.1f}), kNone));
  man.SetFlipped(true);
  EXPECT_TRUE(IsNear(At({-0.5f, 0.1f}), kBlue));
  EXPECT_TRUE(IsNear(At({0.5f, 0.1f}), kNone));
}

TEST_F(Seen, CanvasesAreOrderedByTheTreeAndBySorting) {
  ui::Screen::Instance().Set(128, 72);
  auto& canvas = Object::Create("canvas", world.Root()).Add<ui::Canvas>();
  Object& sheet = canvas.GetObject();
  EXPECT_EQ(sheet.Place().Size(), (Vec2{1280, 720}));
  Object& red = Box(sheet, {0, 0, 400, 400}, kRed);
  Object& green = Box(red, {100, 0, 400, 200}, kGreen);
  Object& blue = Box(sheet, {100, 0, 100, 100}, kBlue);
  const auto at = [&](Vec2 units) { return At(units / 100); };
  EXPECT_TRUE(IsNear(at({100, 0}), kBlue));
  EXPECT_TRUE(IsNear(at({0, 0}), kGreen));
  EXPECT_TRUE(IsNear(at({0, 150}), kRed));
  EXPECT_TRUE(IsNear(at({250, 0}), kGreen));
  red.Add<ui::Clip>();
  EXPECT_TRUE(IsNear(at({250, 0}), kNone)) << "cut off at the edge of what it lies in";
  auto& group = red.Add<ui::CanvasGroup>();
  group.alpha = 0.5f;
  EXPECT_TRUE(IsNear(at({0, 150}), {128, 0, 0, 255}));
  green.Add<ui::Canvas>().SetSorting(1);
  EXPECT_TRUE(IsNear(at({100, 0}), {0, 128, 128, 255})) << "above, and as pale as its parents";
  group.alpha = 0;
  EXPECT_TRUE(IsNear(at({100, 0}), kBlue));
  blue.SetActive(false);
  EXPECT_TRUE(IsNear(at({100, 0}), kNone));
}

TEST_F(Seen, AShapeIsBuiltOnlyWhenItChanges) {
  Object& object = Object::Create("shape", world.Root());
  object.Place().SetSize({200, 200});
  auto& shape = object.Add<Counted>();
  EXPECT_TRUE(IsNear(At({0, 0}), kRed));
  object.Place().SetTurn(30);
  object.Place().SetAnchoredPosition({0.1f, 0});
  shape.SetAlpha(0.5f);
  At({0, 0});
  EXPECT_EQ(shape.built, 1) << "moving and fading cost nothing";
  shape.SetAlpha(1);
  auto& effect = object.Add<Greening>();
  EXPECT_TRUE(IsNear(At({0, 0}), kGreen));
  effect.SetEnabled(false);
  EXPECT_TRUE(IsNear(At({0, 0}), kRed));
  EXPECT_EQ(shape.built, 3);
  object.Place().SetWidth(100);
  At({0, 0});
  EXPECT_EQ(shape.built, 4);
}
