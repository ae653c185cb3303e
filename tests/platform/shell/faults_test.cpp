/*
 * Puts small pages up from text, asks shell::FindFaults() what is wrong with them and matches the
 * answers against what a person looking at the page would say. Pages go through Of(), which builds
 * one, collects its faults as "fault: says" and takes the page away again. The first test holds
 * pages with exactly one fault. The second holds pages that look alike but are right, next to the
 * one marker or setting that makes the difference.
 */
#include "platform/shell/faults.h"

#include <gmock/gmock.h>

#include "platform/text/sample_fonts.h"
#include "platform/ui/touched.h"

namespace {

class Faults : public Touched {
 protected:
  Faults() { LoadSampleFonts(); }

  // What is said of a page, by fault and text.
  std::vector<std::string> Of(const std::string& page) {
    // The page's lines are indented by two spaces, so they become children of Case.
    Object& made = Put("Box Case fill\n" + page);
    std::vector<std::string> found;
    for (const json::Value& fault : shell::FindFaults()) {
      found.push_back(fault["fault"].Text() + ": " + fault["says"].Text());
    }
    // Without this the page would still stand when the next call looks for faults, and its faults
    // would be counted there too.
    made.Destroy();
    Frame();
    return found;
  }
};

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(Faults, NamesWhatAnEyeWouldCallAMistake) {
  EXPECT_THAT(Of("  Label text=4.500/33.000 size=80,100\n"), ElementsAre(StartsWith("broken")));
  // With wrap=no the words stay on one line, however narrow their box of 100 is.
  EXPECT_THAT(Of("  Image plain size=200,60\n    Label text=\"Thành Luy Lâu, Giao Chỉ\" wrap=no "
                 "size=100,30\n"),
              ElementsAre(StartsWith("outside")));
  // Two rows of 46 need 92, but the column is 60 high, so the second ends 32 below it.
  EXPECT_THAT(Of("  Column size=200,60 gap=0 align=start\n    + Image plain\n"
                 "    Row line*2 size=200,46\n      + Image plain\n      Label text=Tin grow\n"),
              ElementsAre(StartsWith("outside")))
      << "a row too many";
  EXPECT_THAT(Of("  Label text=Cấp size=200,30\n  Label text=12 size=200,30\n"),
              ElementsAre("on text: \"12\" lies on \"Cấp\""));
  EXPECT_THAT(Of("  Label text=\"Mở lúc 20 giờ\" size=200,30\n"
                 "  Button tap size=60,40 at=center,40,0\n    + Image plain\n"),
              ElementsAre(StartsWith("on button")));
  // Offsets count inwards from the named side, so -150 pushes 150 of the label's 200 out over the
  // right edge.
  EXPECT_THAT(Of("  Label text=\"Ải Chi Lăng\" size=200,30 at=right,-150,0\n"),
              ElementsAre(StartsWith("outside")));
  // The label starts 10 below the top and is 60 high, in a clipped box of only 40.
  EXPECT_THAT(
      Of("  Box size=200,40\n    + Clip\n    Label text=\"a<br>b\" size=100,60 at=top,0,10\n"),
      ElementsAre(StartsWith("cut")));
}

TEST_F(Faults, LeavesAloneWhatIsMeantToBeSo) {
  // Eight rows of 30 make 240 in a view of 100: rows out of sight in a list are no fault.
  const std::string list =
      "  ScrollView list size=200,100 fade=40\n"
      "    Column content fit=height size=200,0 at=top-left\n"
      "      Label line*8 text=\"Một dòng\" height=30\n";
  EXPECT_THAT(Of(list), IsEmpty()) << "a list that goes on";
  EXPECT_THAT(Of("  Button tap size=200,60\n    + Image plain\n    Label text=Nhận size=100,30\n"),
              IsEmpty());
  const std::string letter = "  Label text=\"Chợ có người bán nỏ tốt\" size=100,30 lines=1\n";
  EXPECT_THAT(Of(letter), ElementsAre(StartsWith("shortened")));
  EXPECT_THAT(Of(letter + "    + Excerpt\n"), IsEmpty()) << "the beginning of a letter";
  // The dialog's image covers the first label, so the two texts do not count as lying on each
  // other.
  EXPECT_THAT(Of("  Label text=\"Trang dưới\" size=200,30\n  Image plain size=600,400\n"
                 "    Label text=\"Hộp thoại\" size=200,30\n"),
              IsEmpty())
      << "a page below a dialog";
}

}  // namespace
