// What a frame costs with 20 long lists on the screen, all still or one of them moving, and what
// Dear ImGui takes for the same (where its package is installed).

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <sstream>

#include "allocations.h"
#include "framework/kit/list_rows.h"
#include "platform/core/world.h"
#include "platform/draw/context.h"
#include "platform/text/fonts.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/stage.h"
#include "platform/view/bind.h"
#include "platform/view/templates.h"

#ifdef HAVE_IMGUI
#include <imgui.h>
#endif

namespace {

// The 20 lists make a grid of 5 columns and 4 rows, in our measurement and in Dear ImGui's alike.
constexpr int kLists = 20, kRows = 10'000, kFrames = 600;
// A row is 34 high, so at 7 a frame a new one comes into view about every fifth frame. 600 frames
// move 4,200, far from the end of 10,000 rows at 340,000.
constexpr float kStep = 7;
constexpr char kRegular[] = "/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf";

// The two members bear the names of the two Labels in the BenchList template below. Renaming one
// side means renaming the other.
class BenchRow : public TableViewCell {
 public:
  Ref<ui::Label> name, count;
};
UI_BIND(BenchRow, name, count)

// The median frame, in microseconds.
template <class Frame>
double Measure(Frame frame) {
  std::vector<double> times;
  // Room for all times is taken beforehand, so that push_back does not allocate during the frames
  // whose allocations are counted.
  times.reserve(kFrames);
  for (int i = 0; i < kFrames; ++i) {
    // Zeroed at frame 500 of 600, so after the call the counter holds what the last 100 frames
    // allocated. The earlier frames serve as warm-up for the count, though their times still enter
    // the median.
    if (i == kFrames - 100) allocations = 0;
    const auto start = std::chrono::steady_clock::now();
    frame();
    const std::chrono::duration<double, std::micro> taken =
        std::chrono::steady_clock::now() - start;
    times.push_back(taken.count());
  }
  // A full sort is not needed: this only puts the right value at index 300, the upper of the two
  // middle ones of 600.
  std::nth_element(times.begin(), times.begin() + kFrames / 2, times.end());
  return times[kFrames / 2];
}

struct Result {
  double still = 0, moving = 0;
};

// Sets up the font, the sprite and the template before the lists that use them, then measures the
// same world twice, first still and then moving.
Result MeasureOurs() {
  draw::OpenNullContext();
  // The loader hands over the whole file as bytes. A font that cannot be opened gives an empty
  // string and no error here.
  text::LoadFonts({{"body", false, false, kRegular}}, [](const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return (std::ostringstream() << file.rdbuf()).str();
  });
  draw::AddSprite("coin", draw::Texture::FromImage(draw::Image::Of(64, 64, {255, 200, 0, 255})));
  World world;
  ui::Stage::Instance();
  Object& sheet = Object::Create("sheet", world.Root());
  sheet.Place().MakeRect();
  sheet.Add<ui::Canvas>();
  // The view is 170 high and a row 34, so 5 rows fill it exactly and a sixth shows when the list
  // stands between two rows.
  view::SetTemplateText("BenchList",
                        "ScrollView BenchList size=250,170\n"
                        "  + TableView\n"
                        "  Box content size=*,100 at=top-left\n"
                        "    sample Box row size=*,34\n"
                        "      + BenchRow\n"
                        "      Image icon sprite=coin size=26,26 at=left,4,0\n"
                        "      Label name size=130,34 at=left,36,0 font-size=20\n"
                        "      Label count size=70,34 at=right,4,0 font-size=20\n");
  // Held by pointer, so each ListRows keeps its address while the vector grows.
  std::vector<std::unique_ptr<ListRows<int, BenchRow>>> lists;
  std::vector<TableView*> views;
  std::vector<int> rows(kRows);
  for (int i = 0; i < kRows; ++i) rows[static_cast<size_t>(i)] = i;
  for (int i = 0; i < kLists; ++i) {
    Object& made = *view::Instantiate("UI/BenchList", sheet);
    // Columns are 256 apart and rows 180, centred on the sheet. List 7 is in column 2 and row 1,
    // which puts it at 0, 90.
    made.Place().SetAnchoredPosition(
        {static_cast<float>(i % 5) * 256 - 512, static_cast<float>(i / 5) * -180 + 270});
    world.Frame(0.01f);
    views.push_back(made.Get<TableView>());
    lists.push_back(std::make_unique<ListRows<int, BenchRow>>());
    lists.back()->Bind(*views.back(), *made.GetBelow<BenchRow>(Object::Inactive::Include),
                       [](BenchRow& row, int number) {
                         // Enough for any 32-bit int: the longest, -2147483648, takes 11
                         // characters and the closing zero.
                         char words[16];
                         std::snprintf(words, sizeof words, "%d", number);
                         row.name->SetText("Nguyễn Trãi");
                         row.count->SetText(words);
                       });
    lists.back()->Show(rows);
  }
  Result result;
  result.still = Measure([&] { world.Frame(1.0f / 60); });
  // Only the first list moves, and setting its scroll is part of the timed frame.
  result.moving = Measure([&] {
    views[0]->SetScroll(views[0]->Scroll() + kStep);
    world.Frame(1.0f / 60);
  });
  // Must come before the next call of Measure, which zeroes the counter again.
  std::printf("allocations in 100 frames of a moving list, its texts included: %ld\n",
              static_cast<long>(allocations));
  return result;
}

#ifdef HAVE_IMGUI
// Builds the same grid, row height and name text as MeasureOurs. Frames end with ImGui::Render,
// which prepares the draw lists; nothing sends them to a graphics device.
Result MeasureImGui() {
  constexpr float kWidth = 250, kHeight = 170, kRow = 34;
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  // Without a file name Dear ImGui neither loads nor saves window settings, so an earlier run
  // cannot affect this one.
  io.IniFilename = nullptr;
  io.DisplaySize = {1280, 720};
  io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
  // The default glyph range lacks some of the Vietnamese letters in the name that each row shows.
  io.Fonts->AddFontFromFileTTF(kRegular, 20, nullptr, io.Fonts->GetGlyphRangesVietnamese());
  unsigned char* pixels = nullptr;
  int width = 0, height = 0;
  // Called for its effect of building the font atlas, which has to exist before NewFrame. The
  // pixels themselves are not used.
  io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
  const ImTextureID texture = io.Fonts->TexID;
  float scroll = 0;
  const auto frame = [&] {
    io.DeltaTime = 1.0f / 60;
    ImGui::NewFrame();
    for (int i = 0; i < kLists; ++i) {
      ImGui::SetNextWindowPos({static_cast<float>(i % 5) * 256, static_cast<float>(i / 5) * 180});
      ImGui::SetNextWindowSize({kWidth, kHeight});
      char name[16];
      // Dear ImGui tells windows apart by name, so each list needs its own.
      std::snprintf(name, sizeof name, "list%d", i);
      ImGui::Begin(name, nullptr, ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove);
      if (i == 0) ImGui::SetScrollY(scroll);
      ImGuiListClipper clipper;
      // Given the row height, the clipper works out the visible rows by itself, and the loop
      // submits only those instead of all 10,000.
      clipper.Begin(kRows, kRow);
      while (clipper.Step()) {
        for (int row = clipper.DisplayStart; row < clipper.DisplayEnd; ++row) {
          ImGui::Image(texture, {26, 26});
          ImGui::SameLine();
          ImGui::TextUnformatted("Nguyễn Trãi");
          ImGui::SameLine(180);
          ImGui::Text("%d", row);
        }
      }
      ImGui::End();
    }
    ImGui::Render();
  };
  Result result;
  // Measure takes a copy of the lambda, but the lambda refers to scroll by reference, so the
  // moving run below still changes what it reads.
  result.still = Measure(frame);
  result.moving = Measure([&] {
    scroll += kStep;
    frame();
  });
  return result;
}
#endif

}  // namespace

int main() {
  const Result ours = MeasureOurs();
  std::printf("20 lists of 10,000 rows: %.0f us a frame when still, %.0f with one moving\n",
              ours.still, ours.moving);
#ifdef HAVE_IMGUI
  const Result theirs = MeasureImGui();
  // The ratios are ours divided by theirs: 200 us against 100 us prints 2.00, and below 1 our
  // lists are the faster.
  std::printf("Dear ImGui: %.0f and %.0f us; ratios %.2f and %.2f\n", theirs.still, theirs.moving,
              ours.still / theirs.still, ours.moving / theirs.moving);
#endif
}
