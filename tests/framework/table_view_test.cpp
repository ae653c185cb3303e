/*
 * Tests TableView, mostly through a fixture that is both the screen and the list's data source.
 * The tests change its fields, such as `rows` or `alike`, and then reload or scroll; the list asks
 * the fixture back for heights and cells. The last test is of StringHelper's short numbers.
 */
#include "framework/table_view.h"

#include <gtest/gtest.h>

#include "framework/string_helper.h"
#include "platform/core/world.h"
#include "platform/ui/canvas.h"
#include "platform/view/bind.h"
#include "platform/view/templates.h"

namespace {

class Line : public TableViewCell {
 public:
  // The row that last filled this cell; a reused cell with an old number would give itself away.
  int shown = -1;
};
UI_BIND(Line)

struct Lists : testing::Test, ITableViewDataSource {
  Lists() {
    view::SetTemplateText("ListScreen",
                          "Box ListScreen fill\n"
                          "  ScrollView.list list size=400,300\n"
                          "    + TableView spacing=10\n"
                          "    in content\n"
                          "      sample Box line size=*,50\n"
                          "        + Line\n");
    Object& canvas = Object::Create("canvas", world.Root());
    canvas.Add<ui::Canvas>();
    Object& screen = *view::Instantiate("UI/ListScreen", canvas);
    list = screen.GetBelow<TableView>();
    // The sample is inactive, being only a pattern for cells, so the search has to include
    // inactive objects.
    sample = screen.GetBelow<Line>(Object::Inactive::Include);
    list->SetDataSource(this);
    // The list fills itself in a frame, so the tests start with cells in place.
    world.Frame(0.01f);
  }
  int GetNumberOfRowsForTableView(TableView&) override { return rows; }
  float GetHeightForRowInTableView(TableView&, int row) override {
    // `share` goes before `alike`, and with neither the rows alternate between 50 and 90.
    if (share) return list->GetObject().Place().Height() / static_cast<float>(rows);
    if (alike > 0) return alike;
    return row % 2 == 0 ? 50 : 90;
  }
  TableViewCell* GetCellForRowInTableView(TableView&, int row) override {
    auto* line = list->GetReusableCell(*sample);
    // Thrown after a cell was taken, so the list has to deal with a cell that nobody returned to
    // it.
    if (row == broken) throw std::runtime_error("there is nothing to show");
    line->shown = row;
    ++filled;
    return line;
  }

  World world;
  int rows = 10'000;
  int filled = 0;
  int broken = -1;     // a row that can't be shown
  bool share = false;  // the view is theirs, however high it is
  float alike = 0;     // how high all are
  Ref<TableView> list;
  Ref<Line> sample;
};

}  // namespace

TEST_F(Lists, HoldHardlyMoreCellsThanTheViewShows) {
  // The rows begin at 0, 60, 160 and 220, and a fifth would begin at 320, below the view's 300.
  EXPECT_EQ(list->VisibleCount(), 4);  // 50, 90, 50, 90 and the spaces between
  const size_t objects = world.ObjectCount();
  // An odd step makes even and odd rows, which differ in height, take turns at being the target.
  for (int row = 0; row < 9'000; row += 7) {
    list->ScrollToRow(row);
    const auto* cell = static_cast<const Line*>(list->GetCellAtRow(row));
    ASSERT_NE(cell, nullptr);
    ASSERT_EQ(cell->shown, row);
  }
  // Some 1,286 jumps may add three objects at most, so cells have to be used again.
  EXPECT_LE(world.ObjectCount(), objects + 3);
  list->ScrollToRow(999'999);
  EXPECT_NE(list->GetCellAtRow(rows - 1), nullptr) << "the nearest";
}

TEST_F(Lists, StayInPlaceWhenTheyAreReadAnew) {
  list->ScrollToRow(100);
  const float scroll = list->Scroll();
  rows = 5'000;
  list->ReloadVisible();
  EXPECT_EQ(list->Scroll(), scroll);
  EXPECT_NE(list->GetCellAtRow(100), nullptr);
  // 1 is the very end, so the last visible row is the last of all.
  list->ReloadAtScroll(1);
  EXPECT_EQ(list->FirstVisible() + list->VisibleCount(), 5'000);
  rows = 2;
  list->ReloadAtScroll(1);
  // Two rows take 50 + 10 + 90 = 150 of 300, which leaves nothing to scroll.
  EXPECT_EQ(list->Scroll(), 0);
  rows = 0;
  list->ReloadData();
  EXPECT_TRUE(list->isEmpty());
  EXPECT_EQ(list->VisibleCount(), 0);
}

TEST_F(Lists, ShareTheViewAnewWhenItGrows) {
  rows = 2;
  share = true;
  list->ReloadData();
  list->GetObject().Place().SetHeight(500);
  // Nobody calls for a reload here: the list has to notice its new height in a frame and ask for
  // the row heights again, 500 / 2 = 250.
  world.Frame(0.01f);
  EXPECT_EQ(list->LengthAt(0), 250);
  EXPECT_EQ(list->GetCellAtRow(0)->GetObject().Place().Height(), 250);
}

TEST_F(Lists, EndWithAWholeLineWhereLittleIsMissing) {
  // Rows are stretched or shrunk a little so that the view ends with a whole one. For 60, four
  // rows and three spaces take 270 and a fifth would show only 20, so the four grow to (300 - 30)
  // / 4 = 67.5. For 55, the fifth shows 40 of its 55, enough to be left as it is.
  list->wholeLines = true;
  const struct {
    float height;
    int rows;
    float shown;
  } cases[] = {
      {60, 9, 67.5f},                 // four and a sliver
      {50, 9, 52},                    // hardly more than five
      {54, 9, 52},                    // hardly less
      {55, 9, 55},                    // one sees that there is a fifth
      {120, 9, 145},                  // less than half of a third
      {60, 4, 60},                    // all are there
      {54, 5, 52},                    // and shall be
      {400, 9, 400},  {0, 9, 87.5f},  // the first four, of two heights
  };
  for (const auto& test : cases) {
    // With 0 the heights alternate: 50 + 90 + 50 + 90 and 30 of spaces are 310, so each of the
    // four gives up 2.5 and the second has 87.5.
    alike = test.height;
    rows = test.rows;
    list->ReloadData();
    world.Frame(0.01f);
    // A row 400 high leaves no room for a second one, so then the first is measured.
    const Object& second = list->GetCellAtRow(1) ? list->GetCellAtRow(1)->GetObject()
                                                 : list->GetCellAtRow(0)->GetObject();
    EXPECT_NEAR(second.Place().Height(), test.shown, 0.01f) << test.height << " by " << test.rows;
    // Heights that were changed end the view with a whole row, and so do four rows of 60, which
    // all fit; only in the other cases does the lower edge fade.
    const bool whole = test.shown != test.height || test.rows == 4;
    EXPECT_EQ(list->GetObject().Get<ui::Clip>()->fade.bottom < 0.1f, whole) << "thins out";
  }
}

TEST_F(Lists, ShowWhatRowsWearOverAnEdgeBeyondWhichNothingLies) {
  // A reference, so it shows what each frame has made of it.
  const auto& beyond = list->GetObject().Get<ui::Clip>()->beyond;
  list->ScrollToRow(0);
  world.Frame(0.01f);
  EXPECT_GT(beyond.left, 0);
  EXPECT_GT(beyond.top, 0);
  // More rows follow below, so what they wear has to be cut off there.
  EXPECT_EQ(beyond.bottom, 0);
  list->ScrollToRow(20);
  world.Frame(0.01f);
  EXPECT_GT(beyond.left, 0);
  EXPECT_EQ(beyond.top, 0);
}

TEST_F(Lists, LinesThatStayKeepTheirCellsAndAreNotReportedGone) {
  list->ScrollToRow(20);
  list->ScrollToRow(0);  // leaves cells over
  std::vector<int> gone;
  // Added after the scrolling, so that only what the reloads report is collected.
  list->onCellVisibilityChanged.Add(nullptr, [&](int row, bool visible) {
    if (!visible) gone.push_back(row);
  });
  const std::vector cells = {list->GetCellAtRow(0), list->GetCellAtRow(1), list->GetCellAtRow(2)};
  list->ReloadVisible();
  EXPECT_TRUE(gone.empty());
  // With spare cells around, a reload could easily hand a row another one; rows that stay must
  // keep theirs.
  for (int row = 0; row < 3; ++row) {
    EXPECT_EQ(list->GetCellAtRow(row), cells[static_cast<size_t>(row)]) << row;
  }
  rows = 2;
  list->ReloadData();
  // Of the rows 0 to 3 the last two go, reported from the bottom up.
  EXPECT_EQ(gone, (std::vector{3, 2}));
}

TEST_F(Lists, OtherLinesFadeInOnce) {
  // Looks the cell up at each call, since a reload may have put another in its place.
  const auto seen = [this] { return ui::CanvasGroup::AlphaOf(list->CellAt(0)->GetObject()); };
  const auto wait = [this] {
    for (int i = 0; i < 50; ++i) world.Frame(0.01f);
  };
  wait();
  list->ReloadData();
  EXPECT_LT(seen(), 0.1f);
  EXPECT_GT(seen(), 0);  // there for whoever is quick
  wait();
  EXPECT_EQ(seen(), 1);
  list->ReloadVisible();
  EXPECT_EQ(seen(), 1);
}

TEST_F(Lists, KeepNoCellsOfARowThatCannotBeShown) {
  broken = 6;
  // Two rows and their spaces take 160, so row 6 begins at 480, inside the view from 300 to 600.
  list->SetScroll(300);
  world.Frame(0.01f);
  const size_t objects = world.ObjectCount();
  // A cell lost at each failed try would make the number of objects grow with the frames.
  for (int frame = 0; frame < 20; ++frame) world.Frame(0.01f);
  EXPECT_EQ(world.ObjectCount(), objects);
}

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*malloc_hook)(const volatile void*,
                                                                             size_t),
                                                         void (*free_hook)(const volatile void*));
namespace {
// The hooks are plain function pointers, whose lambdas can't capture, so the count lives outside
// the test.
int asked_for_memory = 0;
}

TEST_F(Lists, ScrollWithoutAskingForMemory) {
  // Static, so that the hooks are installed once even if the test is repeated in one process.
  static const int hooks = __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, size_t) { ++asked_for_memory; }, [](const volatile void*) {});
  ASSERT_GT(hooks, 0);
  const auto fling = [&](float speed) {
    const int before = filled;
    for (int frame = 0; frame < 500; ++frame) {
      list->SetScroll(list->Scroll() + speed);
      world.Frame(0.01f);
    }
    return filled - before;
  };
  // The first two flings let cells and buffers grow to the size they need; only later requests
  // count.
  fling(40);
  fling(-35);
  asked_for_memory = 0;
  // 500 frames of 40 are 20,000, and at 80 a row on average some 250 rows pass by.
  EXPECT_GT(fling(40), 200);
  EXPECT_GT(fling(-38), 200);
  EXPECT_EQ(asked_for_memory, 0);
}
#endif
#endif

TEST(StringHelper, ShortensLargeNumbers) {
  // The unit is chosen before rounding: 999,999 is still counted in thousands and becomes 1000k,
  // not 1M. Negative numbers are shortened by their size.
  const std::pair<int64_t, const char*> cases[] = {
      {0, "0"},           {9999, "9,999"},       {10000, "10k"},
      {12500, "12.5k"},   {99999, "100k"},       {999999, "1000k"},
      {1234567, "1.23M"}, {123456789, "123.5M"}, {-15000, "-15k"},
  };
  for (const auto& [number, text] : cases) EXPECT_EQ(StringHelper::FormatNumber(number), text);
}
