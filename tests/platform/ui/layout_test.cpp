/*
 * Builds pages from text, lets frames go by and compares where things end up. Places() writes the
 * children's places as one string, so a whole layout is compared at once. The first tests cover
 * single parts, such as AtMost, InLineWith, Enlarged, BehindWords and Bead, then rows, columns and
 * grids, then the canvas. The last ones drive a ScrollView by code and by finger. Many parts
 * settle during a frame, so a test that changes something calls Frame() before it looks, unless it
 * checks that the change holds at once.
 */
#include "platform/ui/layout.h"

#include "platform/ui/button.h"
#include "platform/ui/label.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/touched.h"

namespace {

// Of all children that are there: left, top, width, height, from the parent's upper left corner.
std::string Places(const Object& parent) {
  std::string text;
  const Rect outer = parent.Place().LocalRect();
  for (const auto& child : parent.Children()) {
    if (!child->IsActive()) continue;
    const Rect rect = child->Place().LocalRect();
    const Vec2 at = child->Place().Position();
    // Heights count upwards here, while the text counts from the top, so the child's upper edge is
    // taken from the parent's. A child 40 high in the middle of a parent of 100 gives 50 - 20 =
    // 30.
    text +=
        fmt::format("{}{},{},{},{}", text.empty() ? "" : " ", std::lround(at.x + rect.x - outer.x),
                    std::lround(outer.y + outer.h - at.y - rect.y - rect.h), std::lround(rect.w),
                    std::lround(rect.h));
  }
  return text;
}

}  // namespace

using Layouts = Touched;

TEST_F(Layouts, PagesAreNotStretched) {
  const auto places = [&](const std::string& page) {
    return Places(Put("Box Case size=1600,900\n  Box page " + page));
  };
  // The fill leaves 1568 by 772 from 16,112. Held to 1360 by 700, the page shrinks around its
  // pivot: 16 + 104 = 120 and 112 + 36 = 148.
  EXPECT_EQ(places("fill=16,112,16,16\n    + AtMost largest=1360,700"), "120,148,1360,700");
  // A 0 sets no limit in that direction.
  EXPECT_EQ(places("fill=16,112,16,16\n    + AtMost largest=1360,0"), "120,112,1360,772");
  // With its pivot at the top the page keeps its upper edge at 64; atTop below does the same for a
  // pivot in the middle.
  EXPECT_EQ(places("pivot=0.5,1 fill=0,64,0,0\n    + AtMost largest=0,500"), "0,64,1600,500");
  EXPECT_EQ(places("fill=16,112,16,16\n    + AtMost largest=0,500 atTop"), "16,112,1568,500");

  const std::string list =
      "\n    ScrollView list fill=0,40,0,0\n      Box content size=100,200 at=top-left";
  // The list begins 40 below the page's top and has 200 of rows, so the page ends at 240. The
  // least of 300 lifts that.
  EXPECT_EQ(places("fill=0,64,0,0\n    + AtMost endsWith=list atTop" + list), "0,64,1600,240");
  EXPECT_EQ(places("fill=0,64,0,0\n    + AtMost endsWith=list atTop least=300" + list),
            "0,64,1600,300");
  // All rows are seen in 240, so a page that ends at 230 takes the room that there is.
  const std::string high = "fill=0,64,0,0\n    + AtMost growsWithLists atTop largest=0,";
  // 250 is enough for the 240 needed, so the limit holds. 230 is not, and the page takes all of
  // 900 - 64 = 836.
  EXPECT_EQ(places(high + "250" + list), "0,64,1600,250");
  EXPECT_EQ(places(high + "230" + list), "0,64,1600,836");
  // The 800 of rows would make the page grow, but the alpha of 0 above them takes them out of the
  // count.
  const std::string closed =
      "\n    Box tab fill\n      + CanvasGroup alpha=0\n      ScrollView list fill\n"
      "        Box content size=100,800 at=top-left";
  EXPECT_EQ(places(high + "230" + closed), "0,64,1600,230") << "nobody sees that list";
}

TEST_F(Layouts, WhatStandsBelowAListIsAsBroadAsItsRows) {
  const auto places = [&](const std::string& rows, const std::string& fills) {
    Object& page = Put(
        "Box Case size=400,300\n  ScrollView list fill=0,0,0,60" + fills +
        "\n    Box content size=*-20," + rows + " at=top-left\n    Box bar size=8,* at=right\n" +
        "      Box grip fill\n  Box own size=*,50 at=bottom\n    + InLineWith list=list");
    Frame();
    return Places(page);
  };
  // 500 of rows do not fit into 240, so the bar is needed: the rows keep to the left with 380, and
  // the strip below follows them.
  EXPECT_EQ(places("500", ""), "0,0,400,240 0,250,380,50");
  EXPECT_EQ(places("100", ""), "0,0,400,240 10,250,380,50") << "the rows stand in the middle";
  // Without a bar, rows that fill take its room as well, and the strip is 400 wide.
  EXPECT_EQ(places("100", " fills"), "0,0,400,240 0,250,400,50");
}

TEST_F(Layouts, CellsGrowWithTheRoomAroundThem) {
  const auto scale = [&](const std::string& room) {
    Object& around =
        Put("Box Case size=" + room + "\n  Box cell size=100,50 at=center\n    + Enlarged");
    Frame();
    return around.Children().front()->Place().Scale().x;
  };
  // The smaller ratio decides: 120 / 100 = 1.2, not 300 / 50. Growth ends at 1.5, and a room too
  // small for the cell does not shrink it below 1.
  EXPECT_FLOAT_EQ(scale("120,300"), 1.2f);
  EXPECT_FLOAT_EQ(scale("900,900"), 1.5f);
  EXPECT_FLOAT_EQ(scale("60,300"), 1);
}

TEST_F(Layouts, GridsTurnWhereTheirCellsGrowByIt) {
  // In 400 by 200 the wide grid could grow by 1.33, the upright one would only have 0.67. In 200
  // by 600 it is 0.67 against 2, so the grid turns, and it must also find its way back.
  Object& room =
      Put("Box Case size=400,200\n  Grid cells size=300,100 cell=100,100 at=center\n"
          "    + Enlarged upright=100,300\n    Box a*3");
  const Transform& cells = room.Children().front()->Place();
  Frame();
  EXPECT_EQ(cells.Size(), Vec2(300, 100));
  room.Place().SetSize({200, 600});
  Frame();
  EXPECT_EQ(cells.Size(), Vec2(100, 300));
  room.Place().SetSize({400, 200});
  Frame();
  EXPECT_EQ(cells.Size(), Vec2(300, 100));
}

TEST_F(Layouts, GroupsPlaceTheirChildren) {
  // In the first case 50 + 10 + 100 leave 240, so the row starts at 120. A growing child gets what
  // is left: 400 - 40 - 80 - 20 = 260. Spread shares the 180 left in three, with the gap added
  // between: 60, then 60 + 50 + 10 + 60 = 180. Without room it starts at 0 and runs over. A lone
  // answer stands in the middle, two go to the end. A child with its own place stays out of the
  // order, and a hidden one takes no room. The stretched grid fits two columns of (250 - 10) / 2 =
  // 120.
  const struct {
    const char* name;
    const char* text;
    const char* places;
  } cases[] = {
      {"in the middle, filling across",
       "Row Case size=400,100 gap=10\n  Box width=50\n  Box size=100,40",
       "120,0,50,100 180,30,100,40"},
      {"one grows",
       "Row Case size=400,100 gap=10 pad=20\n  Box width=50\n  Box a grow\n  Box width=30",
       "20,20,50,60 80,20,260,60 350,20,30,60"},
      {"growing by shares", "Row Case size=300,100\n  Box a grow\n  Box a grow=2",
       "0,0,100,100 100,0,200,100"},
      {"columns", "Column Case size=200,300 gap=8 align=start\n  Box size=*,72\n  Box size=*-40,50",
       "0,0,200,72 20,80,160,50"},
      {"beside the order",
       "Column Case size=200,300 align=end\n  Box height=50\n  Box size=20,20 at=top-right,8,8\n"
       "  Box height=60 hidden",
       "0,250,200,50 172,8,20,20"},
      {"spread", "Column Case size=200,300 gap=10 align=spread\n  Box height=50\n  Box height=60",
       "0,60,200,50 0,180,200,60"},
      {"a lone answer",
       "Row Case size=400,72 gap=10 align=answers\n  Box width=100\n  Box width=80 hidden",
       "150,0,100,72"},
      {"two answers", "Row Case size=400,72 gap=10 align=answers\n  Box width=100\n  Box width=80",
       "210,0,100,72 320,0,80,72"},
      {"spread without room",
       "Row Case size=80,50 gap=10 align=spread\n  Box width=40\n  Box width=40",
       "0,0,40,50 50,0,40,50"},
      {"nested",
       "Column Case size=200,300 align=start\n  Row gap=4\n    Box size=10,30\n    Box size=10,50\n"
       "  Box height=10",
       "0,0,200,50 0,50,200,10"},
      {"grids", "Grid Case size=250,300 cell=76,76 gap=8 row-gap=4 align=start\n  Box a*4",
       "0,0,76,76 84,0,76,76 168,0,76,76 0,80,76,76"},
      {"grids in columns",
       "Grid Case size=250,300 cell=50,50 columns=2 gap=10 align=end\n  Box a*3",
       "140,0,50,50 200,0,50,50 140,60,50,50"},
      {"grids that fill", "Grid Case size=250,300 cell=80,40 gap=10 stretch align=start\n  Box a*3",
       "0,0,120,40 130,0,120,40 0,50,120,40"},
  };
  for (const auto& one : cases) {
    Object& group = Put(one.text);
    EXPECT_EQ(Places(group), one.places) << one.name;
    group.Destroy();
  }
}

TEST_F(Layouts, ChangesSettleInTheSameFrameOrAtOnce) {
  Object& list =
      Put("Column Case size=200,300 gap=10 fit=height\n"
          "  Box a height=50\n"
          "  Row b\n"
          "    Box inner size=20,30");
  // 50 + 10 + 30, the row being as high as its child.
  EXPECT_EQ(list.Place().Height(), 90);
  list.FindBelow("inner")->Place().SetHeight(70);
  list.FindBelow("a")->SetActive(false);
  Frame();
  // The hidden child takes its gap with it. The change inside the nested row has to reach the
  // outer column within the same frame.
  EXPECT_EQ(list.Place().Height(), 70);
  Object::Create("c", list).Place().SetHeight(20);
  list.Get<ui::Column>()->SetGap(5);
  // No frame goes by before the places are read, so this call alone has to settle the new child
  // and gap: 70 + 5 = 75.
  list.Get<ui::Column>()->SettleNow();
  EXPECT_EQ(Places(list), "0,0,200,70 0,75,200,20");
  // An index of -1 makes it the last child.
  list.FindBelow("b")->SetSiblingIndex(-1);
  Frame();
  EXPECT_EQ(Places(list), "0,0,200,20 0,25,200,70");
}

TEST_F(Layouts, WhatStandsBehindWordsSharesTheMiddleWithThem) {
  for (const float width : {40.0f, 90.0f}) {
    auto& button =
        Put<ui::Button>(fmt::format("Button Case size=300,72 text=Mua\n"
                                    "  Row price size=0,40 fit=width at=center\n"
                                    "    + BehindWords\n"
                                    "    Box coin size={},40",
                                    width));
    Object& price = *button.GetObject().FindChild("price");
    const auto& label = *button.GetObject().GetBelow<ui::Label>();
    Frame();
    const float words = label.PreferredWidth(), at = label.GetObject().Place().AnchoredPosition().x;
    // The row fits its coin, so it is as wide as that, and this is its right edge counted from the
    // button's middle.
    const float end = price.Place().AnchoredPosition().x + width / 2;
    // Words and price form one group around the middle: the words begin as far to the left as the
    // price ends to the right. The whole is the words, a gap of 10 and the price.
    EXPECT_NEAR(at - words / 2, -end, 1) << width;
    EXPECT_NEAR(2 * end, words + 10 + width, 1) << width;
    price.SetActive(false);
    // Read without a frame, so hiding the price has to move the words back at once.
    EXPECT_EQ(label.GetObject().Place().AnchoredPosition().x, 0) << "alone again";
  }
}

TEST_F(Layouts, BeadsLeaveTheirRoomToWordsAndPrices) {
  // The bead covers 18 to 36 from the left. It shows only on a button that can be pressed and
  // where that room is free. A price of 180 with its gap of 10 leaves 55 on each side, less half
  // of the words. A button of 130 is too narrow even without a price.
  const struct {
    int width, price;
    bool on, seen;
  } cases[] = {
      {300, 0, true, true}, {300, 0, false, false}, {130, 0, true, false}, {300, 180, true, false}};
  for (const auto& test : cases) {
    auto& button =
        Put<ui::Button>(fmt::format("Button Case size={},72 text=Mua interactable={}\n"
                                    "  Image bead plain size=18,18 at=left,18,0\n"
                                    "    + Bead\n"
                                    "  Row price size=0,40 fit=width at=center\n"
                                    "    + BehindWords\n"
                                    "    Box coin size={},40",
                                    test.width, test.on ? "yes" : "no", test.price));
    Frame();
    Frame();
    EXPECT_EQ(button.GetObject().FindChild("bead")->Get<ui::Image>()->IsEnabled(), test.seen)
        << test.width << " with a price of " << test.price;
  }
}

TEST_F(Layouts, TheCanvasHoldsItsDesignOnAnyScreen) {
  // The design is 1280 by 720. Fit takes the smaller scale, so nothing of the design is lost: 2340
  // by 1080 gives 1.83 and 1.5, and 2340 / 1.5 = 1560. Width and Height hold to one side and let
  // the other come out shorter, as 1080 / 1.83 = 590.77.
  const struct {
    int width, height;
    ui::Canvas::Match match;
    Vec2 size;
  } cases[] = {
      {1280, 720, ui::Canvas::Match::Fit, {1280, 720}},
      {2340, 1080, ui::Canvas::Match::Fit, {1560, 720}},
      {2048, 1536, ui::Canvas::Match::Fit, {1280, 960}},
      {2340, 1080, ui::Canvas::Match::Width, {1280, 590.77f}},
      {2048, 1536, ui::Canvas::Match::Height, {960, 720}},
  };
  for (const auto& one : cases) {
    ui::Screen::Instance().Set(one.width, one.height);
    canvas.SetMatch(one.match);
    Frame();
    EXPECT_NEAR(canvas.GetObject().Place().Width(), one.size.x, 0.01f);
    EXPECT_NEAR(canvas.GetObject().Place().Height(), one.size.y, 0.01f);
  }
}

namespace {

struct Scrolling : Touched {
  ui::ScrollView& PutList(const std::string& rows) {
    auto& view =
        Put<ui::ScrollView>("ScrollView Case size=200,100\n  Column content fit=height\n" + rows);
    Transform& place = view.Content().Place();
    // Hangs the content from the view's upper edge and makes it as broad as the view, so that its
    // height reaches downwards.
    place.SetPivot({0.5f, 1});
    place.SetAnchors({0, 1}, {1, 1});
    place.SetOffsets({0, -place.Height()}, {0, 0});
    Frame();
    return view;
  }
};

}  // namespace

TEST_F(Scrolling, WithoutABarItsRoomIsTheContents) {
  const auto places = [&](const char* words, int rows) {
    const Object& view =
        Put(fmt::format("ScrollView Case size=200,100{}\n  Column content fit=height size=*-20,0 "
                        "at=top-left\n    Box row*{} height=40\n  Box bar size=8,* at=right\n"
                        "    Box grip fill",
                        words, rows));
    Frame();
    Frame();
    return Places(view);
  };
  // Two rows make 80 and fit into 100, so the bar goes: the content stands in the middle, or takes
  // the full 200 if it fills. Five rows make 200 and bring the bar back at 192.
  EXPECT_EQ(places("", 2), "10,0,180,80");
  EXPECT_EQ(places(" fills", 2), "0,0,200,80");
  EXPECT_EQ(places(" fills", 5), "0,0,180,200 192,0,8,100");
}

TEST_F(Scrolling, PositionsCountFromTheTopAndReportsComeLate) {
  auto& view = PutList("    Box a*5 height=60");
  // Five rows of 60 in a view of 100 leave 200 to scroll. Normalized 1 is the top and 0 the end,
  // while Offset() grows downwards.
  EXPECT_EQ(view.Room(), (Vec2{0, 200}));
  EXPECT_EQ(view.Normalized(), (Vec2{0, 1}));
  view.change.Add(nullptr, [&](Vec2 at) { Note(fmt::format("{:.2f}", at.y)); });
  view.SetVertical(0.5f);
  EXPECT_EQ(Read(), "") << "never inside the write";
  EXPECT_EQ(view.Offset().y, 100);
  Frame();
  EXPECT_EQ(Read(), "0.50");
  // A second frame without movement must not report again.
  Frame();
  EXPECT_EQ(Read(), "");
  view.SetVertical(-0.5f);  // beyond the end: it comes back by itself
  Frame();
  // One frame later the list is still well beyond its end, so it does not jump back. After two
  // seconds it rests exactly at 0.
  EXPECT_LT(std::stof(Read()), -0.3f);
  Frame(2);
  EXPECT_EQ(view.Normalized().y, 0);
  view.Show(*view.Content().Child(0));
  EXPECT_EQ(view.Normalized().y, 1);
}

TEST_F(Scrolling, AFingerMovesTheListAndASwipeRunsOn) {
  auto& view = PutList("    Box a*20 height=60");
  Down({0, -40});
  for (int i = 1; i <= 8; ++i) {
    Move({0, -40.0f + 10 * static_cast<float>(i)});
    Frame();
  }
  // The finger went 80, but the first step of 10 only turned the touch into a drag and does not
  // move the list.
  EXPECT_NEAR(view.Offset().y, 70, 1) << "from where the drag began";
  Up({0, 40});
  Frame();
  const float let_go = view.Offset().y;
  // More than the 70 of the drag, as the list goes on by itself once the finger is up.
  EXPECT_GT(let_go, 75);
  for (int i = 0; i < 300; ++i) Frame();
  const float rest = view.Offset().y;
  EXPECT_GT(rest, let_go + 50);
  Frame();
  EXPECT_EQ(view.Offset().y, rest);
}

TEST_F(Scrolling, AFingerOnlyStopsAListThatSlides) {
  auto& view = PutList("    Button a*20 height=60");
  int clicks = 0;
  for (const auto& row : view.Content().Children()) {
    row->Get<ui::Button>()->click.Add(nullptr, [&clicks] { ++clicks; });
  }
  const auto swipe = [this] {
    Down({0, -40});
    for (int i = 1; i <= 8; ++i) {
      Move({0, -40.0f + 10 * static_cast<float>(i)});
      Frame();
    }
    Up({0, 40});
    Frame();
  };
  // The first tap meets a sliding list and only stops it, so no row is clicked. The second finds
  // it at rest and counts.
  swipe();
  Tap({0, 0});
  EXPECT_EQ(clicks, 0);
  Tap({0, 0});
  EXPECT_EQ(clicks, 1);

  swipe();
  float moved = 0;
  // Waits until the list moves by 2 or less in a frame. The check below makes sure that it still
  // moves by more than 1, or the tap would only show what a resting list does.
  do {
    const float before = view.Offset().y;
    Frame();
    moved = view.Offset().y - before;
  } while (moved > 2);
  ASSERT_GT(moved, 1);
  Tap({0, 0});
  EXPECT_EQ(clicks, 2) << "it has all but come to rest";
}

TEST_F(Scrolling, ContentThatFitsStaysAtItsTop) {
  auto& view = PutList("    Box height=40");
  EXPECT_EQ(view.Normalized(), (Vec2{0, 1}));
  // 40 of content in a view of 100 leave nothing to scroll, so no position may move it, not even
  // an infinite one.
  view.SetVertical(0.2f);
  view.SetVertical(std::numeric_limits<float>::infinity());
  view.SetOffset({0, 30});
  Frame(1);
  EXPECT_EQ(view.Offset(), (Vec2{0, 0}));
}
