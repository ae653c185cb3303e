/*
 * Drives buttons, toggles, sliders, drop-downs and text fields with taps, keys and typed text, and
 * compares what their listeners heard and what they then hold. Typed text and touches come to the
 * widgets with the next frame, whereas the setters work and tell at once, so tests of setters read
 * the diary without a frame between. Several tests go through a table of steps on one widget,
 * where a step starts from the state the one before has left, so such steps can't be reordered or
 * taken out alone.
 */
#include "platform/text/sample_fonts.h"
#include "platform/ui/button.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/input_field.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"
#include "platform/ui/touched.h"

using Widgets = Touched;

TEST_F(Widgets, AButtonMayBeDestroyedByItsOwnClick) {
  auto& button = Put<ui::Button>("Button Case size=200,72 text=Đóng");
  const Ref<ui::Button> seen = &button;
  button.click.Add(nullptr, [&] {
    button.GetObject().Destroy();
    Note("closed");
  });
  // The object is destroyed in the midst of the click, yet the listener after it is still called.
  // The Ref is empty after the frame instead of pointing at what is gone.
  button.click.Add(nullptr, [&] { Note("heard"); });
  Tap({0, 0});
  EXPECT_EQ(Read(), "closed heard");
  EXPECT_EQ(seen, nullptr);
  Tap({0, 0});
  EXPECT_EQ(Read(), "");
}

TEST_F(Widgets, OnlyWhatCanBeTappedIsClickedAndLooksAreApartFromThat) {
  auto& button = Put<ui::Button>("Button Case size=200,72");
  button.click.Add(nullptr, [&] { Note("click"); });
  auto& group = canvas.GetObject().Add<ui::CanvasGroup>();
  using State = ui::Selectable::State;
  // Being clickable and looking disabled are apart: greyed alone still clicks but has the Disabled
  // state, while a group that isn't interactable stops the click and leaves the state Normal. A
  // step first takes back what would spoil it.
  const struct {
    const char* name;
    std::function<void()> set;
    const char* heard;
    State state;
  } cases[] = {
      {"plain", [] {}, "click", State::Normal},
      {"off", [&] { button.SetInteractable(false); }, "", State::Disabled},
      {"greyed only",
       [&] {
         button.SetInteractable(true);
         button.SetGreyed(true);
       },
       "click", State::Disabled},
      {"group off",
       [&] {
         button.SetGreyed(false);
         group.interactable = false;
       },
       "", State::Normal},
      {"invisible group",
       [&] {
         group.interactable = true;
         group.alpha = 0;
       },
       "click", State::Normal},
      {"group lets the pointer through", [&] { group.blocks_pointer = false; }, "", State::Normal},
      {"disabled",
       [&] {
         group.blocks_pointer = true;
         button.SetEnabled(false);
       },
       "", State::Normal},
  };
  for (const auto& one : cases) {
    one.set();
    Tap({0, 0});
    EXPECT_EQ(Read(), one.heard) << one.name;
    EXPECT_EQ(button.GetState(), one.state) << one.name;
  }
}

TEST_F(Widgets, InAGroupTheOldToggleIsOffBeforeTheNewOneIsOn) {
  Object& tabs =
      Put("Row Case size=600,80\n"
          "  + ToggleGroup\n"
          "  Toggle a size=200,80 on\n"
          "  Toggle b size=200,80\n"
          "  Toggle c size=200,80 hidden");
  auto& group = *tabs.Get<ui::ToggleGroup>();
  const std::vector<ui::Toggle*> toggles = group.Toggles();
  ASSERT_EQ(toggles.size(), 3u);
  EXPECT_EQ(group.Chosen(), toggles[0]);
  for (ui::Toggle* toggle : toggles) {
    toggle->change.Add(nullptr, [&, toggle](bool on) {
      // The sign is the toggle's new state, the brackets name whom the group holds chosen at that
      // moment. After a tap on b, a-(b) b+(b) means that the group had turned to b before a told
      // that it went off.
      const ui::Toggle* chosen = group.Chosen();
      Note(toggle->GetObject().Name() + (on ? "+" : "-") +
           (chosen ? "(" + chosen->GetObject().Name() + ")" : "()"));
    });
  }
  const struct {
    const char* name;
    std::function<void()> act;
    const char* heard;
  } cases[] = {
      {"tap another", [&] { Tap(toggles[1]->GetObject()); }, "a-(b) b+(b)"},
      {"tap the same", [&] { Tap(toggles[1]->GetObject()); }, ""},
      {"the last one can't go off", [&] { toggles[1]->SetOn(false); }, ""},
      {"a hidden one counts", [&] { toggles[2]->SetOn(true); }, "b-(c) c+(c)"},
      {"also when it can't be tapped",
       [&] {
         toggles[0]->SetInteractable(false);
         toggles[0]->SetOn(true);
       },
       "c-(a) a+(a)"},
      {"silently", [&] { toggles[1]->SetOnSilently(true); }, ""},
  };
  for (const auto& one : cases) {
    one.act();
    EXPECT_EQ(Read(), one.heard) << one.name;
  }
  EXPECT_TRUE(toggles[1]->IsOn());
  EXPECT_FALSE(toggles[0]->IsOn());

  // Who hears that the old one is off may choose again.
  toggles[1]->change.Add(nullptr, [&](bool on) {
    // Turning a on puts b off, and b's listener then turns c on. That puts a off again before a
    // could tell that it was on, so the diary has no a+.
    if (!on) toggles[2]->SetOn(true);
  });
  toggles[0]->SetOn(true);
  EXPECT_EQ(Read(), "b-(a) a-(c) c+(c)");
  group.allows_none = true;
  toggles[2]->SetOn(false);
  EXPECT_EQ(Read(), "c-()");
}

TEST_F(Widgets, SettingAValueTellsAtOnceAndOnlyWhenItChanges) {
  Object& box =
      Put("Box Case size=800,400\n"
          "  Slider slider size=400,40 range=0,10\n"
          "  Toggle toggle size=80,40\n"
          "  InputField field size=300,60 limit=4\n"
          "  DropDown choice size=300,60 entries=Một|Hai|Ba");
  auto& slider = *box.GetBelow<ui::Slider>();
  auto& toggle = *box.GetBelow<ui::Toggle>();
  auto& field = *box.GetBelow<ui::InputField>();
  auto& choice = *box.GetBelow<ui::DropDown>();
  slider.change.Add(nullptr, [&](float value) { Note(fmt::format("slider {}", value)); });
  toggle.change.Add(nullptr, [&](bool on) { Note(on ? "on" : "off"); });
  field.change.Add(nullptr, [&](const std::string& text) { Note("text " + text); });
  choice.change.Add(nullptr, [&](int value) { Note(fmt::format("entry {}", value)); });
  // Values are brought into range before they are compared: 50 becomes 10, and 11 then is 10 again
  // and tells nothing. The new range 4 to 8 lifts the silent 2 to 4, which is told. The field
  // keeps 4 letters, so Nguyen gives the same Nguy as the text before.
  const struct {
    std::function<void()> set;
    const char* heard;
  } cases[] = {
      {[&] { slider.SetValue(5); }, "slider 5"},   {[&] { slider.SetValue(5); }, ""},
      {[&] { slider.SetValue(50); }, "slider 10"}, {[&] { slider.SetValue(11); }, ""},
      {[&] { slider.SetValueSilently(2); }, ""},   {[&] { slider.SetRange(4, 8); }, "slider 4"},
      {[&] { toggle.SetOn(true); }, "on"},         {[&] { toggle.SetOn(true); }, ""},
      {[&] { toggle.SetOnSilently(false); }, ""},  {[&] { field.SetValue("Nguyễn"); }, "text Nguy"},
      {[&] { field.SetValue("Nguyen"); }, ""},     {[&] { field.SetValueSilently("Lê"); }, ""},
      {[&] { choice.SetValue(2); }, "entry 2"},    {[&] { choice.SetValue(7); }, ""},
      {[&] { choice.SetValueSilently(0); }, ""},
  };
  int number = 0;
  for (const auto& one : cases) {
    one.set();
    EXPECT_EQ(Read(), one.heard) << "case " << number;
    ++number;
  }
  EXPECT_EQ(slider.Value(), 4);
  EXPECT_EQ(field.Value(), "Lê");
}

TEST_F(Widgets, ASliderFollowsTheFingerAndTellsItsRelease) {
  auto& slider = Put<ui::Slider>(
      "Slider Case size=400,40\n"
      "  Image name=fill fill=10\n"
      "  Image knob size=20,20");
  slider.release.Add(nullptr, [&](float value) { Note(fmt::format("released {:.2f}", value)); });
  Down({0, 0});
  Move({3, 0});
  Frame();
  // The knob is 20 wide, so its middle goes from -190 to 190, a way of 380. The finger at 3 is 3 +
  // 190 = 193 along it.
  EXPECT_NEAR(slider.Value(), 193.0f / 380, 0.001f);
  Move({300, 80});
  Up({300, 80});
  Frame();
  EXPECT_EQ(Read(), "released 1.00");
  EXPECT_NEAR(slider.GetObject().FindChild("fill")->Place().Width(), 380, 0.01f);
  slider.SetValue(0.5f);
  slider.GetObject().Place().SetWidth(220);
  // The fill keeps 10 free on either side: (220 - 20) * 0.5 = 100. No frame runs in between, so it
  // follows a new width at once.
  EXPECT_NEAR(slider.GetObject().FindChild("fill")->Place().Width(), 100, 0.01f);
  EXPECT_NEAR(slider.GetObject().FindChild("knob")->Place().Position().x, 0, 0.01f);
}

// The keyboard goes with the first touch outside, and the screen comes down after it.
TEST_F(Widgets, ATapBesideTheFieldInUseMeetsWhatItWasMeantFor) {
  const Object& box =
      Put("Box Case size=800,700\n"
          "  InputField name size=300,60 at=center,0,-300\n"
          "  Button ok size=100,60\n");
  box.GetBelow<ui::Button>()->click.Add(nullptr, [&] { Note("click"); });
  const auto wait = [&](int frames) {
    while (frames-- > 0) Frame();
  };
  ui::Screen& screen = ui::Screen::Instance();
  // The field at -300 lies under a keyboard of 300, which covers the screen from -360 to -60, so
  // the screen has to rise.
  screen.keyboard = 300;
  Tap(*box.FindBelow("name"));
  wait(60);
  EXPECT_GT(screen.raised, 200);
  // Measured after the rise, where the button stands now. The finger is then held for ten frames:
  // were the screen to sink more than 200 under it, the button, 60 high, would no longer be there
  // for the up.
  const Vec2 button = MiddleOf(*box.FindBelow("ok"));
  Down(button);
  wait(10);
  Up(button);
  wait(1);
  EXPECT_EQ(Read(), "click");
  wait(60);
  EXPECT_EQ(screen.raised, 0);
}

TEST_F(Widgets, AFieldTakesOnlyWhatCanBeSeen) {
  LoadSampleFonts();
  auto& field = Put<ui::InputField>("InputField Case size=300,60 lines");
  field.Focus();
  const struct {
    std::vector<const char*> typed;
    const char* taken;
    bool whole;  // else the keyboard must forget what it wrote
  } cases[] = {
      {{"👍"}, "", false},
      {{"chào 👍👍 ngài"}, "chào  ngài", false},
      {{"สวัสดี"}, "", false},
      {{"\u3164\u200B\uFFFC"}, "", false},  // a letter, a blank and a picture that nobody sees
      {{"你好\u3000王\n"}, "你好 王\n", true},
      {{"e", "\u0302", "\u0323"}, "e\u0302\u0323", true},
      {{"x\u0302"}, "x", false},
      {{"\u0302"}, "", false},
  };
  for (const auto& [typed, taken, whole] : cases) {
    field.SetValue("");
    const int turn = input.keyboard.turn;
    for (const char* part : typed) input.Type(part);
    Frame();
    EXPECT_EQ(field.Value(), taken) << typed.front();
    // An unchanged turn means that the keyboard's idea of the text still holds. The wide blank
    // that becomes an ordinary one doesn't count against it, a refused sign does.
    EXPECT_EQ(input.keyboard.turn == turn, whole) << typed.front();
  }

  // A keyboard takes back what it wrote mark by mark.
  input.Type("e\u0302");
  input.PressKey(ui::Key::Backspace);
  input.Type("\u0301");
  Frame();
  EXPECT_EQ(field.Value(), "e\u0301");
  input.PressKey(ui::Key::Left);
  input.PressKey(ui::Key::Backspace);
  Frame();
  EXPECT_EQ(field.Value(), "") << "a mark goes with its letter";
  field.SetValue("👍");
  EXPECT_EQ(field.Value(), "");
  input.Type("👍 👍\n👍");
  Frame();
  field.Unfocus();
  EXPECT_EQ(field.Value(), "") << "blanks are no words";
  field.Focus();
  field.SetSecret(true);
  input.Type("👍");
  Frame();
  EXPECT_EQ(field.Value(), "👍");
}

// It corrects words by what it believes to stand before the caret.
TEST_F(Widgets, AKeyboardBeginsAnewWhereItWouldBeMistaken) {
  LoadSampleFonts();
  auto& field = Put<ui::InputField>("InputField Case size=300,60 limit=12");
  field.Focus();
  const Rect line = field.GetObject().FindBelow("text")->Place().LocalRect();
  const Vec2 begin{line.x, 0}, end{line.x + line.w, 0};
  // Twelve letters fit. xin chào em has 11, so of ab only the a gets in and the keyboard must
  // begin anew; the next b finds no room at all. Typing before other letters and deleting do no
  // harm, as nothing of them is lost.
  const struct {
    const char* name;
    std::function<void()> act;
    const char* text;
    bool anew;
  } cases[] = {
      {"fits", [&] { input.Type("chào em"); }, "chào em", false},
      {"touched where it stands", [&] { Tap(end); }, "chào em", false},
      {"touched elsewhere", [&] { Tap(begin); }, "chào em", true},
      {"between letters", [&] { input.Type("xin "); }, "xin chào em", false},
      {"cut in the middle", [&] { input.Type("ab"); }, "xin achào em", true},
      {"full", [&] { input.Type("b"); }, "xin achào em", true},
      {"taken back", [&] { input.PressKey(ui::Key::Backspace); }, "xin chào em", false},
  };
  for (const auto& one : cases) {
    const int turn = input.keyboard.turn;
    one.act();
    Frame();
    EXPECT_EQ(field.Value(), one.text) << one.name;
    EXPECT_EQ(input.keyboard.turn != turn, one.anew) << one.name;
  }
}

TEST_F(Widgets, PastedLinesAreOneInAFieldOfOneLine) {
  LoadSampleFonts();
  auto& field = Put<ui::InputField>("InputField Case size=300,60");
  field.Focus();
  // Line ends with the blanks around them become one blank, and at either end of the text they
  // vanish. Text without a line end keeps its blanks, also the double one.
  const char* const cases[][2] = {
      {"Tối nay\n20h họp\thội", "Tối nay 20h họp hội"},
      {"\t một \r\n\r\n hai \u2028ba \n", "một hai ba"},
      {"\n", ""},
      {" hai  blanks ", " hai  blanks "},
  };
  for (const auto& [pasted, taken] : cases) {
    field.SetValue("");
    input.Type(pasted);
    Frame();
    EXPECT_EQ(field.Value(), taken);
  }
  EXPECT_EQ(field.Trimmed(), "hai  blanks");
  field.SetValue("  ");
  EXPECT_EQ(field.Trimmed(), "");
}

// It tells each end of a line as a key first, and then the text, in pieces.
TEST_F(Widgets, LinesThatAPhonesKeyboardPastesSendNothing) {
  LoadSampleFonts();
  for (const bool lines : {false, true}) {
    auto& field = Put<ui::InputField>("InputField Case size=300,60");
    field.SetLines(lines);
    field.submit.Add(nullptr, [&](const std::string& text) { Note("submit:" + text); });
    for (const bool late : {false, true}) {
      field.SetValue("Chào");
      field.Focus();
      // Two keys for the two line ends in the pieces below. They mustn't submit, whether the text
      // comes in the same frame or one later, so an Enter has to wait for what follows.
      for (int i = 0; i < 2; ++i) input.PressKey(ui::Key::Enter);
      if (late) Frame();
      for (const char* piece : {" em.", "\nTối nay", "\n", "họp"}) input.Type(piece);
      Frame();
      EXPECT_EQ(field.Value(), lines ? "Chào em.\nTối nay\nhọp" : "Chào em. Tối nay họp") << late;
    }
    // Now the key is meant: no line end comes after it. A field of one line submits and drops the
    // exclamation mark, one of many lines writes both.
    input.PressKey(ui::Key::Enter);
    input.Type("!");
    Frame();
    Frame();
    EXPECT_EQ(Read(), lines ? "" : "submit:Chào em. Tối nay họp");
    EXPECT_EQ(field.Value(), lines ? "Chào em.\nTối nay\nhọp\n!" : "Chào em. Tối nay họp");
    field.GetObject().Destroy();
  }
}

TEST_F(Widgets, TheLinesAroundTheCaretAreInSight) {
  LoadSampleFonts();
  auto& field = Put<ui::InputField>("InputField Case size=300,130 lines");
  const auto& text = *field.GetObject().FindBelow("text")->Get<ui::Label>();
  const auto in_sight = [&] {
    std::string lines;
    // Each line is a digit and its line end, so every second character begins a line.
    for (size_t at = 0; at < text.Text().size(); at += 2) {
      const Rect line = text.Layout().CaretAt(at);
      const Vec2 world = text.GetObject().Place().ToWorld() * Vec2{0, line.y};
      const float low = field.GetObject().Place().FromWorld(world).y;
      // The field is 130 high, so its edges are at -65 and 65; a line counts only if it is whole
      // between them, with 0.1 for rounding at the top.
      if (low > -65 && low + line.h < 65.1f) lines += text.Text()[at];
    }
    return lines;
  };
  const auto press = [&](ui::Key key, int times = 1) {
    while (times-- > 0) input.PressKey(key);
  };
  const Vec2 uppermost{0, 50}, lowest{0, -45};
  // One line beyond the caret stays in sight: with 5678 shown, a tap on 5 brings 4 in. Three times
  // down from the first line leads to 4, and 5 shows below it. Six backspaces take 8, 7 and 6 with
  // their line ends, so 2345 are in sight.
  const struct {
    const char* name;
    std::function<void()> act;
    const char* lines;
  } cases[] = {
      {"what fits", [&] { input.Type("1\n2\n3\n4"); }, "1234"},
      {"written on", [&] { input.Type("\n5\n6\n7\n8"); }, "5678"},
      {"the uppermost one touched", [&] { Tap(uppermost); }, "4567"},
      {"again", [&] { Tap(uppermost); }, "3456"},
      {"the lowest one touched", [&] { Tap(lowest); }, "4567"},
      {"begin", [&] { press(ui::Key::Home); }, "1234"},
      {"down", [&] { press(ui::Key::Down, 3); }, "2345"},
      {"end", [&] { press(ui::Key::End); }, "5678"},
      {"lines deleted", [&] { press(ui::Key::Backspace, 6); }, "2345"},
      {"until they fit", [&] { press(ui::Key::Backspace, 4); }, "123"},
  };
  field.Focus();
  for (const auto& one : cases) {
    one.act();
    Frame();
    EXPECT_EQ(in_sight(), one.lines) << one.name;
  }
  const Vec2 caret = field.GetObject().FindBelow("caret")->Place().Size();
  EXPECT_GT(caret.x * caret.y, 0);

  // The keyboard leaves room for three lines of the field.
  input.Type("\n4");
  ui::Screen::Instance().keyboard = 720 - 100;
  Frame();
  EXPECT_EQ(in_sight(), "234");
  field.Unfocus();
  EXPECT_EQ(in_sight(), "1234");
}

TEST_F(Widgets, AFieldMayEndWhileItIsWrittenIn) {
  for (const bool composed : {true, false}) {
    auto& field = Put<ui::InputField>("InputField Case size=300,60");
    field.end.Add(nullptr, [&](const std::string& text) { Note("end:" + text); });
    field.Focus();
    // Destroyed in use, the field still tells its end, with text that an input method hasn't
    // finished as well as with text that is selected.
    composed ? input.Compose("tiê") : input.Type("tiê");
    if (!composed) input.PressKey(ui::Key::SelectAll);
    Frame();
    field.GetObject().Destroy();
    EXPECT_EQ(Read(), "end:tiê");
  }
}

TEST_F(Widgets, AFieldTakesWhatIsTypedAndEndsBeforeTheNextClick) {
  LoadSampleFonts();
  Object& box =
      Put("Box Case size=800,400\n"
          "  InputField name size=300,60 limit=8 placeholder=Tên\n"
          "  Button ok size=100,60 at=center,0,-100");
  auto& field = *box.GetBelow<ui::InputField>();
  field.end.Add(nullptr, [&](const std::string& text) { Note("end:" + text); });
  field.submit.Add(nullptr, [&](const std::string& text) { Note("submit:" + text); });
  box.GetBelow<ui::Button>()->click.Add(nullptr, [&] { Note("click"); });
  const auto placeholder = [&] { return field.GetObject().FindBelow("placeholder")->IsActive(); };
  EXPECT_TRUE(placeholder());
  input.Type("x");
  Frame();
  EXPECT_EQ(field.Value(), "") << "nobody listens yet";

  Tap(field.GetObject());
  EXPECT_TRUE(field.IsFocused());
  EXPECT_TRUE(input.keyboard.open);
  input.Compose("ngươ");
  Frame();
  EXPECT_EQ(field.Value(), "") << "an input method is still at work";
  EXPECT_FALSE(placeholder());
  const auto& shown = *field.GetObject().FindBelow("text")->Get<ui::Label>();
  EXPECT_EQ(shown.Text(), "ngươ");
  input.Compose("");
  Frame();
  EXPECT_EQ(shown.Text(), "") << "given up";
  input.Type("người");
  // The limit counts UTF-16 units: người and a blank are 6, the first sign takes two and fills all
  // 8, so nothing of the second gets in.
  input.Type(" 𐐀𐐀");
  Frame();
  EXPECT_EQ(field.Value(), "người 𐐀") << "half a pair is not written";
  // The sign of two units goes as a whole, 1 is put in front, the caret passes n, and Delete takes
  // the g.
  input.PressKey(ui::Key::Backspace);
  input.PressKey(ui::Key::Home);
  input.Type("1");
  input.PressKey(ui::Key::Right);
  input.PressKey(ui::Key::Delete);
  Frame();
  EXPECT_EQ(field.Value(), "1nười ");

  input.PressKey(ui::Key::SelectAll);
  input.PressKey(ui::Key::Cut);
  // Six characters were cut; the second paste finds room for two, so 1n is all that it adds.
  input.PressKey(ui::Key::Paste);
  input.PressKey(ui::Key::Paste);
  Frame();
  EXPECT_EQ(field.Value(), "1nười 1n") << "as much as fits";
  input.PressKey(ui::Key::Backspace);
  input.PressKey(ui::Key::Backspace);
  Frame();

  Tap(*box.FindBelow("ok"));
  // The first of the two blanks ends the text, the second parts the notes.
  EXPECT_EQ(Read(), "end:1nười  click");
  EXPECT_FALSE(input.keyboard.open);

  // Code that rewrites the text leaves the caret at its end.
  field.change.Add(nullptr, [&](const std::string& text) {
    // SetValue calls this listener again with abc, which doesn't match, so it ends there. The d
    // typed next lands behind the c and gives abcd.
    if (text == "ab") field.SetValue("abc");
  });
  field.SetValueSilently("a");
  field.Focus();
  input.Type("b");
  Frame();
  input.Type("d");
  input.PressKey(ui::Key::Enter);
  Frame();
  Frame();
  EXPECT_EQ(Read(), "submit:abcd end:abcd");
}

TEST_F(Widgets, AnOpenedDropDownHasRowsThatCanBeTapped) {
  auto& choice = Put<ui::DropDown>("DropDown Case size=300,60 entries=Một|Hai|Ba");
  choice.change.Add(nullptr, [&](int value) { Note(fmt::format("entry {}", value)); });
  Tap({0, 0});
  ASSERT_TRUE(choice.IsOpen());
  const Object* list = choice.GetObject().FindChild("Dropdown List");
  ASSERT_NE(list, nullptr);
  Object* rows = list->Child(0)->Child(0);
  // Three entries and one child before them: entry n is child n + 1.
  ASSERT_EQ(rows->Children().size(), 4u);
  EXPECT_TRUE(rows->Child(1)->Get<ui::Toggle>()->IsOn());
  choice.SetEntries({"Một", "Hai", "Bốn"});
  ASSERT_TRUE(choice.IsOpen()) << "news of the entries don't take the list away";
  // rows is still used after SetEntries, so the open list must keep its objects and only show the
  // new texts.
  Tap(*rows->Child(2 + 1));
  EXPECT_EQ(Read(), "entry 2");
  EXPECT_EQ(choice.Text(), "Bốn");
  EXPECT_FALSE(choice.IsOpen());
  Frame();
  EXPECT_EQ(choice.GetObject().FindChild("Dropdown List"), nullptr);
  Tap({0, 0});
  Tap({-500, 200});
  EXPECT_FALSE(choice.IsOpen()) << "a tap beside the list closes it";
}

TEST_F(Widgets, ACloneLooksLikeItsSampleAndSpeaksForItself) {
  auto& toggle = Put<ui::Toggle>("Toggle Case size=80,40 on text=Bật color=#FF0000");
  toggle.change.Add(nullptr, [&](bool) { Note("sample"); });
  // The copy takes over state, text and colour but not the listeners, and switching it leaves the
  // sample on.
  auto& copy = *toggle.GetObject().Clone(canvas.GetObject()).Get<ui::Toggle>();
  EXPECT_TRUE(copy.IsOn());
  EXPECT_EQ(copy.Text(), "Bật");
  EXPECT_EQ(copy.Picture().GetColor(), (Color{255, 0, 0, 255}));
  copy.SetOn(false);
  EXPECT_EQ(Read(), "");
  EXPECT_TRUE(toggle.IsOn());
}
