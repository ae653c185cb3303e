/*
 * Runs the shell's drive mode in this process: lines of commands go in through std::cin, and one
 * JSON answer for each comes back through std::cout. Drive swaps both streams, opens the page
 * built by OpenPage and parses the output, so the tests compare answers by their index. The window
 * has 640 x 360 pixels and the page 2 units per pixel, with positions counted from the middle and
 * upwards, while answers and taps use pixels from the top left.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/draw/image.h"
#include "platform/json/json.h"
#include "platform/shell/openings.h"
#include "platform/shell/shell.h"
#include "platform/ui/button.h"
#include "platform/ui/camera.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"
#include "platform/ui/input_field.h"

namespace {

using json::Value;

template <class T>
T& Make(const char* name, Object& parent, Vec2 position, Vec2 size) {
  Object& object = Object::Create(name, parent);
  object.Place().MakeRect();
  object.Place().SetSize(size);
  object.Place().SetAnchoredPosition(position);
  return object.Add<T>();
}

constexpr Color kGround{40, 80, 120, 255};

// Counts what the game's time does to it.
class Counter : public Component {
 public:
  float longest = 0;
  void OnFrame() override { longest = std::max(longest, clocks::FrameSeconds()); }
};

// A small page: a counting button, one that is covered, one switched off, one hidden, a field.
void OpenPage(const std::vector<std::string>&) {
  Object& root = World::Instance().Root();
  Object& eye = Object::Create("eye", root);
  eye.Add<ui::Camera>().clear = kGround;
  Object& page = Object::Create("page", root);
  page.Add<ui::Canvas>();

  auto& count = Make<ui::Button>("count", page, {0, 0}, {200, 80});
  count.SetText("0");
  count.Picture().SetPlain(true);
  // Each click adds one mark, so the text tells how many taps arrived.
  count.click.Add(&count, [&count] { count.SetText(std::string(count.Text()) + "!"); });
  auto& under = Make<ui::Button>("under", page, {-400, 0}, {100, 80});
  under.Picture().SetPlain(true);
  // Both covered and switched off, to settle which reason is given first.
  under.SetInteractable(false);  // what lies over it is the nearer reason
  auto& veiled = Make<ui::Button>("veiled", page, {-400, 0}, {100, 80});
  veiled.GetObject().Add<ui::CanvasGroup>().alpha = 0;  // as a screen below a dialog
  Make<ui::Image>("lid", page, {-400, 0}, {200, 200}).SetPlain(true);
  auto& off = Make<ui::Button>("off", page, {400, 0}, {100, 80});
  off.Picture().SetPlain(true);
  off.SetInteractable(false);
  Object& menu = Object::Create("menu", page);
  Make<ui::Button>("deep", menu, {0, 200}, {100, 80});
  menu.SetActive(false);
  Make<ui::Button>("leave", page, {400, 200}, {100, 80}).click.Add(&page, shell::Leave);
  page.Add<Counter>();
  // Two of one name: the front one is a picture that nobody hears a finger on.
  Make<ui::Button>("twin", page, {-400, 300}, {100, 60}).Picture().SetPlain(true);
  Make<ui::Image>("twin", page, {0, 300}, {100, 60}).SetPlain(true);
  Make<ui::InputField>("name", page, {0, -300}, {300, 60});
}

// A standard stream that goes elsewhere for a while.
class Redirected {
 public:
  Redirected(std::ios& stream, std::ios& other) : stream_(stream), before_(stream.rdbuf()) {
    stream_.rdbuf(other.rdbuf());
  }
  Redirected(const Redirected&) = delete;
  ~Redirected() { stream_.rdbuf(before_); }

 private:
  std::ios& stream_;
  std::streambuf* before_;
};

// Runs the lines as tools/drive does, and returns the answers.
std::vector<Value> Drive(const std::string& lines) {
  // Drive runs many times in one process, and the static keeps the opening from being registered
  // more than once.
  static const bool registered = shell::RegisterOpening("page", OpenPage);
  EXPECT_TRUE(registered);
  shell::RegisterReport("waited", [] { return World::Instance().Find<Counter>()->longest; });
  std::istringstream in(lines);
  std::ostringstream out;
  {
    const Redirected input(std::cin, in), output(std::cout, out);
    EXPECT_EQ(shell::Drive(shell::ReadOptions({"--drive", "--size", "640x360", "page"})), 0);
  }
  std::vector<Value> answers;
  std::istringstream read(out.str());
  for (std::string line; std::getline(read, line);) answers.push_back(json::Parse(line));
  return answers;
}

TEST(Driver, TapsWhatAFingerCouldAndSaysWhyNot) {
  const auto answers = Drive(
      "frames 2\ntap count\ntap page/count\ntap 0!!\ntap 320,180\n"
      "tap under\ntap off\ntap deep\ntap nowhere\ntree count\ntap twin\ntap lid\ntap "
      "veiled\nquit\n");
  ASSERT_EQ(answers.size(), 14U);
  for (size_t i = 0; i < 5; ++i) EXPECT_FALSE(answers[i].Has("error")) << json::Write(answers[i]);
  const char* const reasons[] = {"\"page/under\" is covered by \"page/lid\"",
                                 "\"page/off\" is switched off",
                                 "\"page/menu/deep\" is hidden, as \"page/menu\" is not active",
                                 "there is nothing named or reading \"nowhere\""};
  for (size_t i = 0; i < 4; ++i) EXPECT_EQ(answers[5 + i]["error"].Text(), reasons[i]);
  const Value& seen = answers[9]["tree"].Items()[0];
  EXPECT_EQ(seen["name"].Text(), "page/count");
  // The middle of the window is (320, 180). 200 x 80 units are 100 x 40 pixels, so the left edge
  // is at 270 and the top at 160.
  EXPECT_THAT(seen["at"].Ints(), testing::ElementsAre(270, 160, 100, 40));
  EXPECT_TRUE(seen["tap"].Bool());
  // Four taps reached the button: by name, by path, by its text "0!!" after the first two, and by
  // the point in its middle.
  EXPECT_NE(json::Write(answers[9]).find("0!!!!"), std::string::npos);
  // The button at the back is chosen, because the picture in front hears no finger.
  EXPECT_FALSE(answers[10].Has("error")) << json::Write(answers[10]);
  EXPECT_EQ(answers[11]["error"].Text(), "nobody hears a finger on \"page/lid\"");
  EXPECT_EQ(answers[12]["error"].Text(), "\"page/veiled\" is covered by \"page/lid\"");
  EXPECT_TRUE(answers[13]["quit"].Bool());
}

// A game that was left shows its last picture for ever.
TEST(Driver, EndsWhenTheGameIsLeft) {
  const auto answers = Drive("frames 2\ntap leave\nframes 2\n");
  // Three lines but two answers: the tap that leaves the game already carries quit, and the last
  // line is not run.
  ASSERT_EQ(answers.size(), 2U);
  EXPECT_TRUE(answers[1]["quit"].Bool());
}

TEST(Driver, APausedPhoneGivesOneLongFrame) {
  const auto answers = Drive("frames 3\npause\nframes 600\nresume\nstate\n");
  ASSERT_EQ(answers.size(), 5U);
  // 600 frames at 60 a second are 10 seconds. They pass while the game stands still and arrive
  // together in the single frame after resume, which the next check counts.
  EXPECT_NEAR(answers[4]["waited"].Number(), 10, 0.1);
  EXPECT_EQ(answers[4]["frame"]["number"].Int() - answers[0]["frame"].Int(), 1);
}

TEST(Driver, AFieldStandsAboveTheKeyboardWhileItIsWrittenIn) {
  const auto answers = Drive(
      "keyboard 150\ncompose ngươ\ntap name\nframes 60\ncompose ngươ\ntree name\n"
      "type \"người làng Sơn Hà ở bên sông\"\ncompose\ntree name\ntap 320,20\nframes 60\n"
      "tree name\ntype a\n");
  ASSERT_EQ(answers.size(), 13U);
  EXPECT_EQ(answers[1]["error"].Text(), "no field is being written in");
  const auto bottom = [](const Value& tree) {
    const std::vector<int> at = tree.Items()[0]["at"].Ints();
    return at[1] + at[3];
  };
  const Value& written = answers[5]["tree"];
  // The keyboard takes the lower 150 of 360 pixels, so the field's bottom edge must lie at 210 or
  // higher up.
  EXPECT_LE(bottom(written), 360 - 150);
  EXPECT_NE(json::Write(written).find("ngươ"), std::string::npos) << "at work";
  EXPECT_NE(json::Write(answers[8]).find("người làng Sơn Hà ở bên sông"), std::string::npos);
  // At rest the field's middle is 300 units, or 150 pixels, below 180. Half its height is 15
  // pixels, which gives 180 + 150 + 15 = 345.
  EXPECT_EQ(bottom(answers[11]["tree"]), 345) << "back in its place";
  EXPECT_TRUE(answers[12].Has("error")) << "keys are no text any more";
}

TEST(Driver, ShowsTheScreenAndAnswersEveryLineOnce) {
  const std::string file =
      std::filesystem::temp_directory_path() / fmt::format("shot{}.png", getpid());
  const auto answers =
      Drive("size 800x400 40\nshot " + file +
            "\nwait \"0\" 1\nwait never 0.1\ntype abc\nkey back\nkey odd\n\ndance\n"
            "frames many\nshot /nowhere/a.png\nlog\n");
  // One entry per line sent, in order. The blank line counts too and is answered with an error,
  // and none of the failures keeps the later lines from running.
  const std::vector<bool> good = {true,  true,  true,  false, false, true,
                                  false, false, false, false, false, true};
  ASSERT_EQ(answers.size(), good.size());
  for (size_t i = 0; i < good.size(); ++i) {
    EXPECT_EQ(!answers[i].Has("error"), good[i]) << json::Write(answers[i]);
  }
  std::ifstream png(file, std::ios::binary);
  const std::string bytes(std::istreambuf_iterator<char>(png), {});
  std::filesystem::remove(file);
  const draw::Image image = draw::ReadPng(bytes);
  EXPECT_EQ(image.width, 800);
  EXPECT_EQ(image.height, 400);
  // The last column of the top row has nothing but the camera's clear colour, so it shows that the
  // picture fills the new size.
  EXPECT_EQ(image.At(799, 0), kGround) << "all of it is drawn";
}

}  // namespace
