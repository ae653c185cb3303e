/*
 * Draws small scenes into a picture and reads single pixels back, to check order, clipping,
 * fading, greying and what is kept between two pictures. Seen owns the world and a camera with its
 * target; Box adds plain rectangles, and At renders anew before it reads, so a look sees the
 * changes made just before it. A random walk over many changes compares pictures that reuse
 * earlier work with ones drawn from nothing, and a shape that counts tells how often its mesh is
 * built.
 */
#include "platform/ui/stage.h"

#include "platform/core/random.h"
#include "platform/core/world.h"
#include "platform/draw/offscreen.h"
#include "platform/text/sample_fonts.h"
#include "platform/ui/button.h"
#include "platform/ui/camera.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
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
// It paints over the finished mesh, so the red that Build gave is lost in it. When the effect
// goes, the shape has to be built again to be red.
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
  // x and y say where the object's middle goes, not a corner. Under the world's root 100 of w or h
  // are one unit, while x and y are units already.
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
    // ToScreen counts y from the bottom and the picture's rows from the top: the middle of the
    // world is pixel (64, 36) and row 71 - 36 = 35. A point has to be within 6.4 by 3.6 units of
    // the camera, or the pixel lies outside the picture.
    return camera.target->ReadBack().At(static_cast<int>(pixel.x), 71 - static_cast<int>(pixel.y));
  }

  World world;
  ui::Camera& camera = Object::Create("camera", world.Root()).Add<ui::Camera>();
};

}  // namespace

TEST_F(Seen, APlainBarEmptiesTowardsTheSideItFillsFrom) {
  using Fill = ui::Image::Fill;
  auto& bar = *Box(world.Root(), {0, 0, 400, 400}, kRed).Get<ui::Image>();
  // The bar goes from -2 to 2 units and half of it is full, so the points one unit from the middle
  // lie well inside the full and the empty half.
  bar.SetFillAmount(0.5f);
  for (const auto& [fill, full] : {std::pair(Fill::FromLeft, Vec2{-1, 0}),
                                   {Fill::FromRight, Vec2{1, 0}},
                                   {Fill::FromBottom, Vec2{0, -1}},
                                   {Fill::FromTop, Vec2{0, 1}}}) {
    bar.SetFill(fill);
    EXPECT_TRUE(IsNear(At(full), kRed)) << static_cast<int>(fill);
    EXPECT_TRUE(IsNear(At(full * -1), kNone)) << static_cast<int>(fill);
  }
}

TEST_F(Seen, ScenesAreOrderedByDepthAndCamerasChooseLayers) {
  const draw::Sprite* blue =
      draw::AddSprite("blue", draw::Texture::FromImage(draw::Image::Of(100, 100, kBlue)));
  Object& near = Object::Create("near", world.Root());
  near.Add<ui::SpriteRenderer>().SetSprite(blue);
  Object& far = Box(world.Root(), {0, 0, 200, 200}, kRed);
  far.Place().SetZ(1);
  far.Place().SetAnchoredPosition({0.5f, 0});
  // The sprite covers -0.5 to 0.5, the red box -0.5 to 1.5. A larger z is farther away, so blue is
  // in front here, and red once its z is -1.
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
  // The left half is red, the right one blue. The pivot is 25 pixels from the left and at the
  // bottom, so the figure covers -0.25 to 0.75 across and 0 to 2 upwards, and turned round -0.75
  // to 0.25.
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
  // Red, its child green and then blue are drawn in the order of the tree. Green reaches from -100
  // to 300, beyond red's edge at 200, until the clip cuts it there.
  EXPECT_TRUE(IsNear(at({100, 0}), kBlue));
  EXPECT_TRUE(IsNear(at({0, 0}), kGreen));
  EXPECT_TRUE(IsNear(at({0, 150}), kRed));
  EXPECT_TRUE(IsNear(at({250, 0}), kGreen));
  red.Add<ui::Clip>();
  EXPECT_TRUE(IsNear(at({250, 0}), kNone)) << "cut off at the edge of what it lies in";
  auto& group = red.Add<ui::CanvasGroup>();
  group.alpha = 0.5f;
  EXPECT_TRUE(IsNear(at({0, 150}), {128, 0, 0, 255}));
  // Its own canvas lifts green over blue, but the alpha of the group above still holds: half green
  // over full blue gives 128 of each.
  green.Add<ui::Canvas>().SetSorting(1);
  EXPECT_TRUE(IsNear(at({100, 0}), {0, 128, 128, 255})) << "above, and as pale as its parents";
  group.alpha = 0;
  EXPECT_TRUE(IsNear(at({100, 0}), kBlue));
  blue.SetActive(false);
  EXPECT_TRUE(IsNear(at({100, 0}), kNone));
}

TEST_F(Seen, WhatAButtonShowsIsGreyWithIt) {
  draw::AddSprite("blue", draw::Texture::FromImage(draw::Image::Of(16, 16, kBlue)));
  Object& sheet = Object::Create("sheet", world.Root());
  sheet.Add<ui::Canvas>();
  Object& ground = Object::Create("button", sheet);
  auto& button = ground.Add<ui::Button>();
  const auto show = [&] {
    auto& image = *Box(ground, {0, 0, 400, 400}, {}).Get<ui::Image>();
    image.SetPlain(false);
    image.SetSprite("blue");
  };
  constexpr Color kGrey{29, 29, 29, 255};
  show();
  EXPECT_TRUE(IsNear(At({0, 0}), kBlue));
  button.SetGreyed(true);
  EXPECT_TRUE(IsNear(At({0, 0}), kGrey));
  show();
  EXPECT_TRUE(IsNear(At({0, 0}), kGrey)) << "also what comes later";
  button.SetGreyed(false);
  EXPECT_TRUE(IsNear(At({0, 0}), kBlue));
}

// The stage leaves alone what has not changed: after any change the picture must be the one that
// comes when all is drawn from the beginning.
TEST_F(Seen, WhatIsKeptLooksAsIfDrawnAnew) {
  draw::AddSprite("blue", draw::Texture::FromImage(draw::Image::Of(16, 16, kBlue)));
  draw::AddSprite("green", draw::Texture::FromImage(draw::Image::Of(16, 16, kGreen)));
  Object& sheet = Object::Create("sheet", world.Root());
  sheet.Add<ui::Canvas>();
  std::vector<Object*> groups, boxes;
  for (int i = 0; i < 4; ++i) {
    Object& group = Object::Create("group", sheet);
    group.Place().SetSize({300, 300});
    // The groups stand 250 apart and are 300 wide, so neighbours overlap by 50, and the boxes in
    // them overlap as well. A change in one can therefore touch the picture of another.
    group.Place().SetAnchoredPosition({static_cast<float>(i) * 250 - 400, 0});
    group.Add<ui::CanvasGroup>();
    if (i % 2 == 0) group.Add<ui::Clip>();
    group.Add<ui::Button>();
    groups.push_back(&group);
    for (int k = 0; k < 6; ++k) {
      Object& box = Box(group, {static_cast<float>(k) * 40 - 100, 0, 90, 60}, kRed);
      box.Get<ui::Image>()->SetPlain(k % 2 == 0);
      box.Get<ui::Image>()->SetSprite("blue");
      boxes.push_back(&box);
    }
  }
  // The fixed seed gives the same steps in each run, so a failing step can be met again.
  chance::Seed(7);
  const auto any = [](const auto& list) {
    // Int has to leave out its upper end: for 24 boxes an index of 24 would be past the last.
    return list[static_cast<size_t>(chance::Int(0, static_cast<int>(list.size())))];
  };
  for (int step = 0; step < 400; ++step) {
    Object& box = *any(boxes);
    Object& group = *any(groups);
    auto& image = *box.Get<ui::Image>();
    const float some = chance::Real(0, 1);
    switch (chance::Int(0, 16)) {
      case 0:
        box.Place().SetTurn(some * 360);
        break;
      case 1:
        box.Place().SetAnchoredPosition({some * 200 - 100, some * 100});
        break;
      case 2:
        box.Place().SetSize({some * 100 + 10, 60});
        break;
      case 3:
        image.SetAlpha(some);
        break;
      case 4:
        image.SetColor(some < 0.5f ? kGreen : kRed);
        break;
      case 5:
        image.SetSprite(some < 0.5f ? "green" : "blue");
        break;
      case 6:
        image.SetMaterial({draw::Material::Kind::Grey});
        break;
      case 7:
        image.ClearMaterial();
        break;
      case 8:
        box.SetActive(!box.IsActiveSelf());
        break;
      case 9:
        box.SetSiblingIndex(static_cast<int>(some * 6));
        break;
      case 10:
        group.Get<ui::CanvasGroup>()->alpha = some;
        break;
      case 11:
        group.Place().SetAnchoredPosition({some * 800 - 400, 0});
        break;
      case 12:
        group.Place().SetSize({some * 300, 300});
        break;
      case 13:
        LoseContext();
        RestoreContext();
        break;
      case 14:
        group.Get<ui::Button>()->SetGreyed(some < 0.5f);
        break;
      default:
        group.Place().SetScale(some + 0.5f);
        break;
    }
    camera.Render();
    const draw::Image kept = camera.target->ReadBack();
    // Without its traces the stage draws everything again. The pixels must be exactly equal, not
    // just near, as one wrong reuse may show in only a few of them.
    draw::Canvas::Instance().ForgetTraces();
    camera.Render();
    ASSERT_EQ(kept.pixels, camera.target->ReadBack().pixels) << "after step " << step;
  }
}

TEST_F(Seen, ALinkIsFoundInAScene) {
  LoadSampleFonts();
  Object& object = Object::Create("sign", world.Root());
  object.Place().SetSize({400, 40});
  object.Place().SetPosition({2, 1});
  camera.target = nullptr;
  auto& label = object.Add<ui::Label>();
  label.SetText("<link=\"hero12\">Trần Hưng Đạo</link>");
  // The sign is 4 units wide, from 0 to 4: 0.1 is just inside its left edge, -0.1 just outside.
  const Vec2 left = camera.ToScreen({2 - 1.9f, 1 + 0.1f});
  EXPECT_EQ(label.LinkAt(left), "hero12");
  EXPECT_EQ(label.LinkAt(camera.ToScreen({2 - 2.1f, 1})), std::nullopt);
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
  // Built at first, when the effect came and when it went; the new width below is the fourth.
  EXPECT_EQ(shape.built, 3);
  object.Place().SetWidth(100);
  At({0, 0});
  EXPECT_EQ(shape.built, 4);
}
