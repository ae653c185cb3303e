// What a frame of 2,000 moving sprites and 200 rich labels costs us outside the graphics driver,
// and what Dear ImGui takes for the same (where its package is installed).

#include <cstdio>
#include <fstream>
#include <sstream>

#include "allocations.h"
#include "platform/draw/canvas.h"
#include "platform/draw/context.h"
#include "platform/text/fonts.h"
#include "platform/text/layout.h"

#include "platform/core/world.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/stage.h"

#ifdef HAVE_IMGUI
#include <imgui.h>
#endif

namespace {

// The first 500 of the frames let buffers grow to their size; allocations are counted in the last
// 100.
constexpr int kSprites = 2000, kLabels = 200, kFrames = 600;
constexpr char kRegular[] = "/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf";
constexpr char kBold[] = "/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf";

struct Figure {
  Vec2 at;
  float turn, speed;
};

// Both lists go by the same index, so places must be as long as figures before Place is called.
struct Scene {
  std::vector<Figure> figures;
  std::vector<Affine2> places;

  // Changes the angles alone. Measure calls it before each frame, so no frame finds the scene as
  // the last one left it.
  void Turn() {
    for (Figure& figure : figures) figure.turn += figure.speed;
  }
  // For who draws without objects.
  void Place() {
    for (size_t i = 0; i < figures.size(); ++i) {
      places[i] = Affine2::Place(figures[i].at, figures[i].turn, {1, 1});
    }
  }
};

// Spreads the figures by remainders and not by chance, so each run and each of the ways to draw
// gets the same scene. Figure 40 stands at 200, 40, turned by 280 degrees, with speed 1.
Scene MakeScene() {
  Scene scene;
  std::vector<Figure>& figures = scene.figures;
  for (int i = 0; i < kSprites; ++i) {
    figures.push_back({{static_cast<float>(i * 37 % 1280), static_cast<float>(i * 91 % 720)},
                       static_cast<float>(i * 7 % 360),
                       static_cast<float>(i % 5 + 1)});
  }
  // Sized once here, so that Place writes into it without asking for memory.
  scene.places.resize(kSprites);
  return scene;
}

struct Cost {
  double microseconds = 0;  // of a frame, median
  int allocations = 0;      // of the last 100 frames
};

// Runs the same 600 frames for whichever way of drawing it is given. Turning the scene stands
// outside the timing, the frame alone inside.
template <class Frame>
Cost Measure(Scene& scene, Frame frame) {
  std::vector<double> times;
  // Without this the list of times would grow during the loop and its own requests would be
  // counted as the frame's.
  times.reserve(kFrames);
  Cost cost;
  for (int i = 0; i < kFrames; ++i) {
    // The counter goes back to zero at frame 500.
    if (i == kFrames - 100) allocations = 0;
    scene.Turn();
    const auto start = std::chrono::steady_clock::now();
    frame();
    const std::chrono::duration<double, std::micro> taken =
        std::chrono::steady_clock::now() - start;
    times.push_back(taken.count());
  }
  cost.allocations = allocations;
  // Puts the middle value in its place without sorting the rest; a median isn't moved by a few
  // frames that were interrupted.
  std::nth_element(times.begin(), times.begin() + kFrames / 2, times.end());
  cost.microseconds = times[kFrames / 2];
  return cost;
}

// Holds an inline picture, a colour and bold, so that a label costs several runs of text and two
// fonts. The number makes each label different.
std::string LabelText(int i) {
  return fmt::format(
      "<sprite=0> Nguyễn Trãi <color=#F9D93E>cấp {}</color>: <b>128,400</b> điểm công trạng", i);
}

// Columns of 36 rows, 210 apart, with 20 for a row: label 40 is at 210, 80. The division must stay
// one of whole numbers, or the columns would drift into slants.
Vec2 LabelPlace(int i) {
  return {static_cast<float>(i / 36 * 210), i % 36 * 20.0f};
}

// Sets up what the measurements share: a context without a driver, both fonts and the one picture.
// It has to run before anything is drawn or laid out.
const draw::Sprite& Prepare() {
  draw::OpenNullContext();
  // Both files go under the name "body", so that bold text within a label finds its font by the
  // same name.
  text::LoadFonts({{"body", false, false, kRegular}, {"body", true, false, kBold}},
                  [](const std::string& path) {
                    std::ifstream file(path, std::ios::binary);
                    return (std::ostringstream() << file.rdbuf()).str();
                  });
  const draw::Sprite& sprite = *draw::AddSprite(
      "coin", draw::Texture::FromImage(draw::Image::Of(64, 64, {255, 200, 0, 255})));
  // The list gives the pictures their numbers: the coin is the first and so answers to <sprite=0>.
  text::SetInlineSprites({"coin"});
  return sprite;
}

// Only collecting and handing over.
Cost MeasureDrawing(const draw::Sprite& sprite) {
  Scene scene = MakeScene();
  draw::Material grey{draw::Material::Kind::Grey};
  // Texts and boxes are set once before the measurement; the frames draw layouts that don't
  // change.
  std::vector<text::Layout> labels(kLabels);
  for (int i = 0; i < kLabels; ++i) {
    labels[i].SetText(LabelText(i));
    labels[i].SetBox({0, 0, 800, 30});
  }
  draw::Canvas& canvas = draw::Canvas::Instance();
  return Measure(scene, [&] {
    scene.Place();
    canvas.Begin(nullptr, 1280, 720, {}, Color{0, 0, 0, 255});
    for (size_t i = 0; i < scene.places.size(); ++i) {
      // The rectangle lies around the origin, so a sprite turns about its middle. One in five, 400
      // in all, is drawn with the other material, which keeps the sequence from being uniform.
      canvas.Draw(sprite, {-16, -16, 32, 32}, scene.places[i], {}, i % 5 == 0 ? &grey : nullptr);
    }
    for (int i = 0; i < kLabels; ++i) {
      const Vec2 at = LabelPlace(i);
      // No turn and no scaling, just a shift to the label's place.
      labels[i].Draw(canvas, {1, 0, 0, 1, at.x, at.y});
    }
    canvas.Flush();
  });
}

// A whole frame of the game with the same as objects on a canvas, all sprites turning.
Cost MeasureObjects(const draw::Sprite& sprite) {
  World world;
  ui::Stage::Instance();
  Object& sheet = Object::Create("sheet", world.Root());
  sheet.Place().MakeRect();
  sheet.Add<ui::Canvas>();
  // Takes the middle of a figure in screen coordinates and makes it relative to the middle of 1280
  // by 720: the corner 0, 0 becomes -640, -360.
  const auto add = [&](Vec2 at, Vec2 size) -> Object& {
    Object& object = Object::Create("figure", sheet);
    object.Place().MakeRect();
    object.Place().SetSize(size);
    object.Place().SetAnchoredPosition(at - Vec2{640, 360});
    return object;
  };
  Scene scene = MakeScene();
  // Kept so that the frames can turn the figures without looking anything up. The objects stay in
  // the world until the measurement is done.
  std::vector<Transform*> places;
  for (size_t i = 0; i < scene.figures.size(); ++i) {
    Object& object = add(scene.figures[i].at, {32, 32});
    auto& image = object.Add<ui::Image>();
    image.SetSprite(&sprite);
    if (i % 5 == 0) image.SetMaterial({draw::Material::Kind::Grey});
    places.push_back(&object.Place());
  }
  for (int i = 0; i < kLabels; ++i) {
    // LabelPlace gives a corner, while add wants the middle, so half of 800 by 30 is added.
    add(LabelPlace(i) + Vec2{400, 15}, {800, 30}).Add<ui::Label>().SetText(LabelText(i));
  }
  return Measure(scene, [&] {
    // The angles come from the scene that Measure turns, so places and figures must have the same
    // order.
    for (size_t i = 0; i < places.size(); ++i) places[i]->SetTurn(scene.figures[i].turn);
    world.Frame(1.0f / 60);
  });
}

#ifdef HAVE_IMGUI
Cost MeasureImGui() {
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  // Keeps the library from reading or writing a settings file.
  io.IniFilename = nullptr;
  io.DisplaySize = {1280, 720};
  // Declares that a renderer could take vertex offsets, so that one list may go beyond what 16-bit
  // indices reach.
  io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
  ImFont* regular =
      io.Fonts->AddFontFromFileTTF(kRegular, 22, nullptr, io.Fonts->GetGlyphRangesVietnamese());
  ImFont* bold =
      io.Fonts->AddFontFromFileTTF(kBold, 22, nullptr, io.Fonts->GetGlyphRangesVietnamese());
  unsigned char* pixels = nullptr;
  int width = 0, height = 0;
  // Builds the font atlas, which has to exist before the first NewFrame. The pixels themselves
  // aren't used, as nothing is drawn with them.
  io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
  const ImTextureID texture = io.Fonts->TexID;

  Scene scene = MakeScene();
  std::vector<std::string> levels;
  // Made before the measurement, as the labels of the other side are.
  for (int i = 0; i < kLabels; ++i) levels.push_back(fmt::format("cấp {}", i));
  return Measure(scene, [&] {
    scene.Place();
    io.DeltaTime = 1.0f / 60;
    ImGui::NewFrame();
    ImDrawList& list = *ImGui::GetBackgroundDrawList();
    for (const Affine2& place : scene.places) {
      // Turns a corner of the sprite into screen coordinates; the four are then given in order
      // around the quad.
      const auto corner = [&](float x, float y) {
        const Vec2 p = place * Vec2{x, y};
        return ImVec2{p.x, p.y};
      };
      list.AddImageQuad(texture, corner(-16, -16), corner(-16, 16), corner(16, 16),
                        corner(16, -16));
    }
    for (int i = 0; i < kLabels; ++i) {
      auto [x, y] = LabelPlace(i);
      // Writes one piece and moves x on by its width, so that the next piece, perhaps in another
      // font, follows it. This does by hand what the layout does for the rich labels.
      const auto write = [&](ImFont* font, ImU32 color, const char* words) {
        list.AddText(font, 22, {x, y}, color, words);
        x += font->CalcTextSizeA(22, FLT_MAX, 0, words).x;
      };
      list.AddImage(texture, {x, y}, {x + 26, y + 26});
      x += 26;
      write(regular, 0xFFFFFFFF, " Nguyễn Trãi ");
      // The library packs colours with red in the lowest byte, so this is the same F9D93E that
      // LabelText names.
      write(regular, 0xFF3ED9F9, levels[i].c_str());
      write(regular, 0xFFFFFFFF, ": ");
      write(bold, 0xFFFFFFFF, "128,400");
      write(regular, 0xFFFFFFFF, " điểm công trạng");
    }
    // Ends the frame and makes its lists ready for a renderer; there is none here, as on the other
    // side.
    ImGui::Render();
  });
}
#endif

}  // namespace

int main() {
  const draw::Sprite& sprite = Prepare();
  const Cost ours = MeasureDrawing(sprite);
  // A reference to the canvas's own figures, so they are printed before MeasureObjects draws
  // further frames.
  const draw::Canvas::Cost& frame = draw::Canvas::Instance().LastCost();
  std::printf("2,000 sprites and 200 rich labels: %.0f us a frame, %d quads in %d draws\n",
              ours.microseconds, frame.quads, frame.draws);
  const Cost objects = MeasureObjects(sprite);
  std::printf("the same as objects of the game, whole frames: %.0f us\n", objects.microseconds);
  std::printf("allocations in 100 steady frames: %d and %d\n", ours.allocations,
              objects.allocations);
#ifdef HAVE_IMGUI
  const Cost theirs = MeasureImGui();
  // Below 1 means less time than the library: 500 against 1,000 microseconds would be 0.50.
  std::printf("Dear ImGui: %.0f us a frame; ratios %.2f and %.2f\n", theirs.microseconds,
              ours.microseconds / theirs.microseconds, objects.microseconds / theirs.microseconds);
#else
  std::printf("Dear ImGui (libimgui-dev) is not installed: no figure beside it\n");
#endif
}
