/*
 * Lets another program play the client: a line on standard input is a command, and a line of JSON
 * on standard output answers it. Drive reads the lines; Driver::Do splits one into words, keeps
 * those after the command in words_ and calls the method that its table names. The methods feed
 * touches, keys and text to the client and step as many frames as these need to take effect. A
 * Refusal becomes an error in the answer and the loop goes on, while Left ends it from however
 * deep it is thrown.
 */
#include <SDL.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <thread>

#include "platform/core/clock.h"
#include "platform/core/log.h"
#include "platform/device/desktop_services.h"
#include "platform/draw/canvas.h"
#include "platform/draw/context.h"
#include "platform/draw/image.h"
#include "platform/json/json.h"
#include "platform/shell/faults.h"
#include "platform/shell/finder.h"
#include "platform/shell/openings.h"
#include "platform/shell/shell.h"
#include "platform/ui/input.h"

namespace shell {
namespace {

using Answer = json::Value::Members;

// Each step hands the client this same time, however long the frame really took, so 60 frames are
// one second to it even on a slow machine.
constexpr float kFrame = 1.0f / 60;
constexpr int kFinger = 1;

struct Refusal : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The player has left the game.
struct Left {};

// Somebody ends the program, mostly while it waits for a command. Without its input it hears.
volatile std::sig_atomic_t ended = 0;
// Both steps are allowed in a signal handler. The flag stops a command that is stepping frames, at
// its next Step; the closed input stops the loop in Drive, also when the signal comes between two
// reads.
void End(int) {
  ended = 1;
  close(STDIN_FILENO);
}

// Words parted by blanks; one in double quotes may hold some.
std::vector<std::string> SplitWords(const std::string& line) {
  std::vector<std::string> words;
  std::string word;
  bool quoted = false, any = false;
  for (const char c : line) {
    if (c == '"') {
      // The quote alone begins a word, so "" gives an empty one instead of none. A quote left open
      // runs to the end of the line.
      quoted = !quoted;
      any = true;
    } else if ((c == ' ' || c == '\t' || c == '\r') && !quoted) {
      if (any) words.push_back(std::exchange(word, ""));
      any = false;
    } else {
      word += c;
      any = true;
    }
  }
  if (any) words.push_back(word);
  return words;
}

// The whole word must be a number: 12 is one, 12px is not, since strtod stops at the p.
std::optional<double> ReadNumber(const std::string& word) {
  char* end = nullptr;
  const double number = std::strtod(word.c_str(), &end);
  if (word.empty() || *end != '\0') return std::nullopt;
  return number;
}

// A finger and a pair of eyes for the running client.
class Driver {
 public:
  explicit Driver(const Options& options) : shell_(options) {}

  // Replaces words_ before the command is looked up, so a handler sees only its own words. They
  // are read by place with NumberAt or joined again by Text.
  Answer Do(const std::string& line) {
    std::vector<std::string> words = SplitWords(line);
    if (words.empty()) throw Refusal("an empty line is no command");
    const std::string command = words.front();
    words.erase(words.begin());
    words_ = std::move(words);
    static const std::map<std::string, Answer (Driver::*)()> commands = {
        {"frames", &Driver::Frames},     {"seconds", &Driver::RealSeconds},
        {"wait", &Driver::WaitFor},      {"tap", &Driver::Tap},
        {"press", &Driver::Press},       {"drag", &Driver::Drag},
        {"type", &Driver::Type},         {"key", &Driver::PressKey},
        {"pause", &Driver::Pause},       {"resume", &Driver::Resume},
        {"size", &Driver::Size},         {"tree", &Driver::Tree},
        {"state", &Driver::State},       {"shot", &Driver::Shot},
        {"log", &Driver::Log},           {"compose", &Driver::Compose},
        {"keyboard", &Driver::Keyboard}, {"service", &Driver::Service},
        {"faults", &Driver::Faults},     {"open", &Driver::Open},
        {"rest", &Driver::Rest},
    };
    const auto found = commands.find(command);
    if (found == commands.end()) throw Refusal("there is no command " + command);
    return (this->*found->second)();
  }

 private:
  double NumberAt(size_t index, const char* what) const {
    const auto number = index < words_.size() ? ReadNumber(words_[index]) : std::nullopt;
    // A negative number is refused like a missing one, so the callers need not look at the sign
    // before they cast.
    if (!number || *number < 0) throw Refusal(fmt::format("{} is missing or no number", what));
    return *number;
  }
  // The rest of the words as one text, but for the last `left_out`.
  std::string Text(size_t left_out = 0) const {
    // At least one word must remain: "press Shop 2" leaves "Shop" for Text(1), while "press 2" is
    // refused.
    if (words_.size() <= left_out) throw Refusal("what is missing");
    return fmt::format("{}",
                       fmt::join(words_.begin(), words_.end() - static_cast<long>(left_out), " "));
  }

  // Only the first frame and those that are looked at are drawn: a software driver takes most of
  // its time for that.
  void Step() {
    // Left goes past the handlers as an exception, so none of them has to ask whether the game is
    // over.
    if (ended != 0 || !shell_.Frame(kFrame)) throw Left();
    // Watching holds for one frame: Shot and Faults switch it on just before their step, and here
    // it goes off again.
    draw::Canvas::Instance().SetWatched(false);
  }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) Step();
  }

  Answer Frames() {
    Run(static_cast<int>(NumberAt(0, "the number of frames")));
    return {{"frame", clocks::FrameNumber()}};
  }

  // What waits for a server or a disk needs time that really passes.
  template <class Done>
  bool RunUntil(double seconds, const Done& done) {
    // Steps before it asks, so one frame runs even with 0 seconds. The result tells whether done
    // came true before the time was up.
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    for (auto next = std::chrono::steady_clock::now();;) {
      Step();
      if (done()) return true;
      // The next beat is counted from the last beat, not from now: after a slow frame the sleeps
      // get shorter or fall away until the pace is caught up.
      next += std::chrono::microseconds(16'667);
      if (std::chrono::steady_clock::now() >= end) return false;
      std::this_thread::sleep_until(next);
    }
  }

  Answer RealSeconds() {
    // The condition never comes true, so the whole time passes.
    RunUntil(NumberAt(0, "the number of seconds"), [] { return false; });
    return {{"frame", clocks::FrameNumber()}};
  }

  Answer WaitFor() {
    // A number at the end is the limit only if something stands before it: "wait Shop 5" looks for
    // "Shop" for 5 seconds, "wait 5" looks for the text "5" for the usual 10.
    const bool limited = words_.size() > 1 && ReadNumber(words_.back());
    const double seconds = limited ? *ReadNumber(words_.back()) : 10;
    const std::string what = Text(limited ? 1 : 0);
    if (!RunUntil(seconds, [&] { return FindVisible(what) != nullptr; })) {
      throw Refusal(fmt::format("\"{}\" has not come within {} s", what, seconds));
    }
    return {{"frame", clocks::FrameNumber()}};
  }

  Answer Open() {
    if (words_.empty()) {
      json::Value::List names;
      for (const std::string& name : AllScreens().names()) names.emplace_back(name);
      return {{"screens", names}};
    }
    OpenScreen(Text());
    return {{"opened", Text()}};
  }
  // With what leads to it.
  void OpenScreen(const std::string& name) {
    constexpr double kPatience = 10;
    // An empty answer means that the way is free; otherwise it names what has to be in front
    // first. That is opened in the same manner, with its own forerunners, and then this one is
    // tried once more. A second demand is refused, not followed.
    std::string before = AllScreens().open(name);
    if (!before.empty()) {
      OpenScreen(before);
      before = AllScreens().open(name);
      if (!before.empty()) throw Refusal(fmt::format("{} is not in front", before));
    }
    if (!RunUntil(kPatience, [&] { return FindVisible(name) != nullptr; })) {
      throw Refusal(fmt::format("{} has not opened within {} s", name, kPatience));
    }
    Run(45);  // it moves in
  }

  Vec2 Reach(const std::string& what) {
    // There is one finger only, so one that still rests must be lifted before it can touch again.
    // This comes before SpotFor, because lifting it may change what is on the screen, and the two
    // frames let that happen.
    if (resting_) {
      ui::Input::Instance().PointerUp(kFinger, *std::exchange(resting_, std::nullopt));
      Run(2);
    }
    const Spot spot = SpotFor(what);
    if (!spot.trouble.empty()) throw Refusal(spot.trouble);
    return spot.position;
  }

  void Hold(Vec2 position, int frames) {
    ui::Input& input = ui::Input::Instance();
    input.PointerDown(kFinger, position);
    // At least one frame lies between down and up, even for a press of 0 seconds, so that the
    // client sees the finger down.
    Run(std::max(1, frames));
    input.PointerUp(kFinger, position);
    Run(2);
  }

  Answer Tap() {
    Hold(Reach(Text()), 1);
    return {{"tapped", Text()}};
  }

  Answer Press() {
    // The last word is the time: "press Shop 1.5" holds for 90 frames. With no words the 0 merely
    // leads on to Text(1), which refuses.
    const double seconds = words_.empty() ? 0 : NumberAt(words_.size() - 1, "the seconds");
    Hold(Reach(Text(1)), static_cast<int>(seconds * 60));
    return {{"pressed", Text(1)}};
  }

  // The finger stays there until the next touch: what it brings up can be looked at.
  Answer Rest() {
    const Vec2 position = Reach(Text());
    ui::Input::Instance().PointerDown(kFinger, position);
    // Kept so that Reach can lift the finger at the place where it went down.
    resting_ = position;
    Run(40);
    return {{"rests", Text()}};
  }

  Answer Drag() {
    if (words_.size() < 3) throw Refusal("drag WHAT X Y");
    const Vec2 from = Reach(Text(2));
    const double x = NumberAt(words_.size() - 2, "X"), y = NumberAt(words_.size() - 1, "Y");
    // Y is given from the top, as in the places that FindFaults reports, but the client counts
    // from the bottom: on a screen 1080 high, 100 becomes 980.
    const Vec2 to = {static_cast<float>(x),
                     static_cast<float>(shell_.GetDisplay().Height()) - static_cast<float>(y)};
    ui::Input& input = ui::Input::Instance();
    input.PointerDown(kFinger, from);
    Run(1);
    constexpr int kSteps = 15;
    // One move a frame, each a fifteenth of the way, so that the client sees a finger travelling
    // and not a jump.
    for (int i = 1; i <= kSteps; ++i) {
      input.PointerMove(kFinger, from + (to - from) * (static_cast<float>(i) / kSteps));
      Run(1);
    }
    Run(6);  // the finger rests: nothing is flung
    input.PointerUp(kFinger, to);
    Run(2);
    return {{"dragged", Text(2)}};
  }

  // On the road that the system's own keyboard and input methods take.
  void Send(Uint32 kind, std::string_view text) {
    if (SDL_IsTextInputActive() == SDL_FALSE) throw Refusal("no field is being written in");
    do {
      // Zeroed, so that the text copied in below, which brings no end mark, is terminated.
      SDL_Event event{};
      event.type = kind;
      char* room = kind == SDL_TEXTINPUT ? event.text.text : event.edit.text;
      // An event holds 31 bytes and the end mark. Of 45 bytes in letters of three, 31 would split
      // the eleventh letter, so the loop goes back to 30 and the next event takes the other 15. An
      // empty text still sends one event, which Compose needs when it is given no words.
      size_t length = std::min<size_t>(text.size(), SDL_TEXTINPUTEVENT_TEXT_SIZE - 1);
      while (length < text.size() && (text[length] & 0xC0) == 0x80) --length;  // whole letters
      text.copy(room, length);
      text.remove_prefix(length);
      SDL_PushEvent(&event);
    } while (!text.empty());
    // The events lie in SDL's queue until the client polls it, so frames must pass before the
    // answer is true.
    Run(2);
  }

  Answer Type() {
    Send(SDL_TEXTINPUT, Text());
    return {{"typed", Text()}};
  }

  Answer Compose() {
    Send(SDL_TEXTEDITING, words_.empty() ? "" : Text());
    return {{"composed", words_.empty() ? "" : Text()}};
  }

  Answer Keyboard() {
    shell_.SetKeyboardHeight(static_cast<int>(NumberAt(0, "the keyboard's height")));
    return {{"keyboard", NumberAt(0, "the keyboard's height")}};
  }

  Answer PressKey() {
    static const std::map<std::string, ui::Key> keys = {
        {"back", ui::Key::Back},           {"enter", ui::Key::Enter}, {"delete", ui::Key::Delete},
        {"backspace", ui::Key::Backspace}, {"left", ui::Key::Left},   {"right", ui::Key::Right},
        {"all", ui::Key::SelectAll},       {"home", ui::Key::Home},   {"end", ui::Key::End},
    };
    const auto key = keys.find(Text());
    if (key == keys.end()) throw Refusal("there is no key " + Text());
    // Goes straight to the input object, unlike Type and Compose, so it needs no field that is
    // being written in.
    ui::Input::Instance().PressKey(key->second);
    Run(2);
    return {{"key", Text()}};
  }

  static Answer Paused(bool paused) {
    return {{"paused", paused}, {"notifications", json::Value(AllReports())["notifications"]}};
  }
  Answer Pause() {
    // No frame is stepped here, unlike in Resume, so the answer shows the notifications as they
    // stand right after the pause.
    shell_.SetPaused(true);
    return Paused(true);
  }
  Answer Resume() {
    shell_.SetPaused(false);
    Run(1);
    return Paused(false);
  }

  Answer Size() {
    const std::string text = words_.empty() ? "" : words_.front();
    // Notches left out count as 0, so a plain "size 2400x1080" asks for a screen without any.
    const int left = words_.size() > 1 ? static_cast<int>(NumberAt(1, "the left notch")) : 0;
    const int right = words_.size() > 2 ? static_cast<int>(NumberAt(2, "the right notch")) : 0;
    const size_t cross = text.find('x');
    // Without an x, cross is npos: the whole text is read as the width, and the missing height
    // leads to the refusal.
    const auto width = ReadNumber(text.substr(0, cross));
    const auto height =
        cross == std::string::npos ? std::nullopt : ReadNumber(text.substr(cross + 1));
    if (!width || !height || *width < 1 || *height < 1) throw Refusal("a size is like 2400x1080");
    shell_.Resize(static_cast<int>(*width), static_cast<int>(*height), left, right);
    Run(2);
    return {{"size", text}};
  }

  Answer Tree() {
    const Object* below = nullptr;
    if (!words_.empty()) {
      below = FindVisible(Text());
      if (below == nullptr) throw Refusal(fmt::format("\"{}\" can't be seen", Text()));
    }
    return {{"tree", Describe(below)}};
  }

  Answer Faults() {
    // FindFaults goes by the drawing order and by built meshes, so a frame is drawn just before it
    // looks.
    draw::Canvas::Instance().SetWatched(true);
    Step();
    return {{"faults", FindFaults()}};
  }

  Answer State() {
    // Steps no frame, so asking does not move the game on; the figures are those that earlier
    // commands left.
    Answer state = AllReports();
    const auto& cost = draw::Canvas::Instance().LastCost();
    state.emplace_back("frame", Answer{{"number", clocks::FrameNumber()},
                                       {"milliseconds", shell_.FrameCost()},
                                       {"draws", cost.draws},
                                       {"quads", cost.quads},
                                       {"picture megabytes", draw::PictureBytes() / 1'000'000},
                                       {"objects", World::Instance().ObjectCount()},
                                       {"tasks", World::Instance().Tasks().Count()}});
    return state;
  }

  Answer Shot() {
    draw::Canvas::Instance().SetWatched(true);
    Step();
    const std::string file = Text();
    const std::string png = draw::WritePng(draw::Canvas::Instance().Capture());
    std::ofstream out(file, std::ios::binary);
    out.write(png.data(), static_cast<std::streamsize>(png.size()));
    // A file that could not be opened and a full disk both show here at the latest, since the
    // stream may hold the bytes back until it is flushed.
    if (!out.flush()) throw Refusal("can't write " + file);
    return {{"shot", file}};
  }

  // How the player fares at a service that vouches for him.
  Answer Service() {
    static const std::map<std::string, DesktopAccount::Answer> answers = {
        {"accepts", DesktopAccount::Accepts},
        {"cancels", DesktopAccount::Cancels},
        {"fails", DesktopAccount::Fails}};
    DesktopAccount* account = words_.empty() ? nullptr : FindDesktopAccount(words_[0]);
    // A missing second word becomes an empty name, which is not in the table, and so ends in the
    // same refusal as a wrong one.
    const auto answer = answers.find(words_.size() > 1 ? words_[1] : "");
    if (account == nullptr || answer == answers.end()) {
      throw Refusal("service facebook|google|apple accepts|cancels|fails [SECONDS]");
    }
    account->answer = answer->second;
    account->seconds = words_.size() > 2 ? NumberAt(2, "the seconds") : 0;
    return {{"service", words_[0]}};
  }

  Answer Log() {
    // The level's own number picks the name, so this order must match that of the enum.
    static constexpr const char* kLevels[] = {"info", "warning", "error"};
    json::Value::List lines;
    for (const logging::Line& line : logging::TakeRecent()) {
      lines.push_back(Answer{{"level", kLevels[static_cast<int>(line.level)]},
                             {"tag", line.tag},
                             {"text", line.text}});
    }
    return {{"log", lines}};
  }

  Shell shell_;
  std::vector<std::string> words_;
  std::optional<Vec2> resting_;  // a finger
};

}  // namespace

int Drive(const Options& options) {
  // Flushed line by line: whoever sent the command may wait for the answer before sending the
  // next.
  const auto answer = [](const Answer& line) {
    std::cout << json::Write(line) << '\n' << std::flush;
  };
  Driver driver(options);
  struct sigaction end{};
  end.sa_handler = End;  // a read that it interrupts is not taken up again
  sigaction(SIGTERM, &end, nullptr);
  sigaction(SIGINT, &end, nullptr);
  for (std::string line; std::getline(std::cin, line);) {
    try {
      // Not in the table of commands: it takes the same way out as a player who leaves, with the
      // same answer. Input that simply ends gets no answer.
      if (line == "quit") throw Left();
      answer(driver.Do(line));
    } catch (const Left&) {
      answer({{"quit", true}});
      return 0;
    } catch (const std::exception& error) {
      answer({{"error", error.what()}});
    }
  }
  return 0;
}

}  // namespace shell
