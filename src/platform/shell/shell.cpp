/*
 * Reads the command line into Options, sets up stores, content, display and world, and runs the
 * game frame by frame. Play builds one Shell, whose constructor works in an order where later
 * steps lean on earlier ones, then calls Frame until it returns false. Frame takes events, moves
 * the world on and shows the picture, or just saves up the time while paused.
 */
#include "platform/shell/shell.h"

#include <SDL.h>

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/random.h"
#include "platform/device/device.h"
#include "platform/device/downloads.h"
#include "platform/draw/context.h"
#include "platform/files/files.h"
#include "platform/files/resources.h"
#include "platform/files/settings.h"
#include "platform/shell/openings.h"
#include "platform/text/format.h"
#include "platform/ui/input.h"
#include "platform/ui/screen.h"
#include "platform/view/look.h"
#include "platform/view/templates.h"

namespace shell {
namespace {

using resources::Settings;

// Holds plain defaults until Shell's constructor fills it.
Options the_options;

// The whole text has to be a positive number that fits an int: "", "0", "-5" and "12px" all throw.
int Number(std::string_view text, const char* what) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number <= 0) {
    throw std::invalid_argument(fmt::format("{} takes a number, not \"{}\"", what, text));
  }
  return number;
}

void ReadSize(Options& options, const std::string& value) {
  const size_t cross = value.find('x');
  if (cross == std::string::npos) throw std::invalid_argument("--size is like 1280x720");
  options.width = Number(std::string_view(value).substr(0, cross), "--size");
  options.height = Number(std::string_view(value).substr(cross + 1), "--size");
}

// An option that takes a value needs just a row here; ReadOptions finds it by its first field. The
// lambdas capture nothing, so they turn into plain function pointers.
constexpr std::pair<std::string_view, void (*)(Options&, const std::string&)> kValued[] = {
    {"--servers", [](Options& options, const std::string& value) { options.servers = value; }},
    {"--updates", [](Options& options, const std::string& value) { options.updates = value; }},
    {"--data", [](Options& options, const std::string& value) { options.data = value; }},
    {"--content", [](Options& options, const std::string& value) { options.content = value; }},
    {"--seed",
     [](Options& options, const std::string& value) {
       options.seed = static_cast<uint64_t>(Number(value, "--seed"));
     }},
    {"--size", ReadSize},
};

// Without words the game itself opens, so there is no name to check.
void CheckOpening(const Options& options) {
  if (options.open.empty() || FindOpening(options.open.front()) != nullptr) return;
  throw std::invalid_argument(fmt::format("nothing named \"{}\" can be opened, only: {}",
                                          options.open.front(), fmt::join(OpeningNames(), ", ")));
}

void FillDefaults(Options& options) {
  if (options.content.empty()) {
    char* base = SDL_GetBasePath();
    // SDL's base path ends with a separator, so the folder's name can follow directly. The string
    // belongs to the caller, hence SDL_free.
    options.content = std::string(base ? base : "") + "content";
    SDL_free(base);
  }
  // For a driver the folder stays empty on purpose: Stores then makes a temporary one, and a run
  // leaves the player's settings alone.
  if (options.data.empty() && !options.drive) {
    char* path = SDL_GetPrefPath("", "sonha");
    options.data = path ? path : "";
    SDL_free(path);
  }
}

}  // namespace

// Options and opening words may be mixed: "battle 3 --seed 7" gives open {"battle", "3"} and seed
// 7.
Options ReadOptions(const std::vector<std::string>& words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    const std::string& word = words[i];
    if (!word.starts_with("--")) {
      options.open.push_back(word);
    } else if (word == "--drive") {
      options.drive = true;
    } else {
      const auto* valued =
          std::ranges::find(kValued, word, [](const auto& each) { return each.first; });
      if (valued == std::end(kValued)) throw std::invalid_argument("there is no option " + word);
      // Steps on to the value, so the loop doesn't read it as a word of its own.
      if (++i == words.size()) throw std::invalid_argument(word + " wants a value");
      valued->second(options, words[i]);
    }
  }
  CheckOpening(options);
  FillDefaults(options);
  return options;
}

const Options& TheOptions() {
  return the_options;
}

// temporary_ has to ask the member folder_, as the parameter has been moved from; this works
// because folder_ is declared first.
Stores::Stores(std::string folder) : folder_(std::move(folder)), temporary_(folder_.empty()) {
  if (temporary_) {
    folder_ = std::filesystem::temp_directory_path() / "sonha-XXXXXX";
    // mkdtemp writes the final name over the X's, so folder_ holds the real path afterwards.
    if (mkdtemp(folder_.data()) == nullptr) throw std::runtime_error("no room for settings");
  }
  Device::Use(Device::Desktop(folder_));
  text::WriteNumbersIn(Device::Instance().identity->Language());
}

Stores::~Stores() {
  // The device lets go of the folder before it is removed. The error code keeps remove_all from
  // throwing out of a destructor.
  Device::Use(Device::InMemory());
  std::error_code ignored;
  if (temporary_) std::filesystem::remove_all(folder_, ignored);
}

Shell::Shell(const Options& options) : stores_(options.data) {
  the_options = options;
  // Readers of TheOptions get the folder really in use, a temporary one included.
  the_options.data = stores_.Folder();
  if (options.seed) chance::Seed(*options.seed);
  // Has to come before the check for the theme and before Settings, which read from these folders.
  files::SetFolders({options.content});
  if (!files::Exists("ui/Theme.view")) {
    throw std::runtime_error("the game's content is not in " + options.content);
  }
  downloads::Setup(
      options.updates.empty() ? Settings("Settings/Downloads")["Address"].Text() : options.updates,
      stores_.Folder() + "/content", resources::Text("form"));
  view::SetTemplateFolder(options.content + "/ui");
  view::LoadLook();
  // The screen's driver takes half of a start to load: pictures are decoded meanwhile.
  display_.emplace(options.drive ? Display::Kind::Unseen : Display::Kind::Window, options.width,
                   options.height);
  // The interface learns its size before anything opens and is laid out.
  Resize(options.width, options.height);
  SDL_StopTextInput();  // a computer begins with it
  // The first word names the opening and the rest are handed to it: "battle 3" passes {"3"}.
  const std::vector<std::string> words(options.open.begin() + (options.open.empty() ? 0 : 1),
                                       options.open.end());
  const Opening* open = FindOpening(options.open.empty() ? "" : options.open.front());
  if (open != nullptr) (*open)(words);
}

// Members go in reverse order: the world, then the display, and last the stores with their folder.
Shell::~Shell() = default;

// The interface gets the size that the display reports, not the one asked for.
void Shell::Resize(int width, int height, int notch_left, int notch_right) {
  display_->Resize(width, height, notch_left, notch_right);
  ui::Screen::Instance().Set(display_->Width(), display_->Height());
  ui::Screen::Instance().safe_area = display_->SafeArea();
}

void Shell::SetPaused(bool paused) {
  if (paused_ == paused) return;
  paused_ = paused;
  // The system lifts fingers that lie on the screen meanwhile; that is no tap.
  ui::Input& input = ui::Input::Instance();
  for (const ui::Input::Touch& touch : input.Touches()) input.PointerCancel(touch.id);
  world_.Pause(paused);
}

bool Shell::Frame(float seconds) {
  // Events are taken even while paused, so that leaving is noticed then too.
  TakeEvents();
  if (left_) return false;
  if (paused_) {
    missed_seconds_ += seconds;
    return true;
  }
  const Uint64 begin = SDL_GetPerformanceCounter();
  // The exchange hands over the missed time once: after three paused rounds of 0.05 s this frame
  // gets 0.15 s on top of its own.
  world_.Frame(seconds + static_cast<float>(std::exchange(missed_seconds_, 0.0)));
  // Ticks to milliseconds: 50,000 ticks at 10 million a second are 5 ms. Showing the picture isn't
  // counted.
  frame_cost_ = static_cast<float>(SDL_GetPerformanceCounter() - begin) * 1000 /
                static_cast<float>(SDL_GetPerformanceFrequency());
  FollowKeyboard();
  display_->Show();
  if (clocks::FrameNumber() == 1) {
    logging::Info("Shell", "first picture after {:.2f} s, {:.2f} s of them in the program",
                  SecondsSinceCall(), clocks::RealSeconds());
  }
  return true;
}

double SecondsSinceCall() {
  const char* called = std::getenv("SONHA_CALLED_AT");
  return called ? clocks::DeviceUtc() - std::strtod(called, nullptr) : clocks::RealSeconds();
}

// The quit waits in SDL's queue until events are next taken, so the frame that calls this is
// finished first.
void Leave() {
  SDL_Event quit{};
  quit.type = SDL_QUIT;
  SDL_PushEvent(&quit);
}

int Play(const Options& options) {
  Shell shell(options);
  double last = clocks::RealSeconds();
  for (;;) {
    const double now = clocks::RealSeconds();
    if (!shell.Frame(static_cast<float>(now - last))) return 0;
    // Counted from the start of the round, so the time spent in the frame and the delay goes into
    // the next one.
    last = now;
    // The screen's own beat does the rest, where it has one.
    const double beat = shell.IsPaused() ? 0.05 : 0.9 / clocks::TargetFrameRate();
    // At 60 frames a second the beat is 15 ms; after a frame of 5 ms, 10 are left to sleep. A late
    // frame gives a negative rest, which must not reach the unsigned delay.
    const double rest = now + beat - clocks::RealSeconds();
    if (rest > 0) SDL_Delay(static_cast<Uint32>(rest * 1000));
  }
}

}  // namespace shell
