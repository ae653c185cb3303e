#include "platform/shell/shell.h"

#include <SDL.h>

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
#include "platform/shell/openings.h"
#include "platform/ui/input_field.h"
#include "platform/ui/screen.h"
#include "platform/view/look.h"
#include "platform/view/templates.h"

namespace shell {
namespace {

Options the_options;

int Number(std::string_view text, const char* what) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number <= 0) {
    throw std::invalid_argument(fmt::format("{} takes a number, not \"{}\"", what, text));
  }
  return number;
}

std::optional<ui::Key> KeyOf(const SDL_Keysym& key) {
  const bool control = (key.mod & (KMOD_CTRL | KMOD_GUI)) != 0;
  switch (key.sym) {
    case SDLK_AC_BACK:
    case SDLK_ESCAPE:
      return ui::Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return ui::Key::Enter;
    case SDLK_BACKSPACE:
      return ui::Key::Backspace;
    case SDLK_DELETE:
      return ui::Key::Delete;
    case SDLK_LEFT:
      return ui::Key::Left;
    case SDLK_RIGHT:
      return ui::Key::Right;
    case SDLK_UP:
      return ui::Key::Up;
    case SDLK_DOWN:
      return ui::Key::Down;
    case SDLK_HOME:
      return ui::Key::Home;
    case SDLK_END:
      return ui::Key::End;
    case SDLK_TAB:
      return ui::Key::Tab;
    default:
      break;
  }
  if (!control) return std::nullopt;
  switch (key.sym) {
    case SDLK_c:
      return ui::Key::Copy;
    case SDLK_x:
      return ui::Key::Cut;
    case SDLK_v:
      return ui::Key::Paste;
    case SDLK_a:
      return ui::Key::SelectAll;
    default:
      return std::nullopt;
  }
}

}  // namespace

Options ReadOptions(const std::vector<std::string>& words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    const std::string& word = words[i];
    if (!word.starts_with("--")) {
      options.open.push_back(word);
      continue;
    }
    if (word == "--drive") {
      options.drive = true;
      continue;
    }
    if (i + 1 == words.size()) throw std::invalid_argument(word + " wants a value");
    const std::string& value = words[++i];
    if (word == "--servers") {
      options.servers = value;
    } else if (word == "--updates") {
      options.updates = value;
    } else if (word == "--data") {
      options.data = value;
    } else if (word == "--content") {
      options.content = value;
    } else if (word == "--seed") {
      options.seed = static_cast<uint64_t>(Number(value, "--seed"));
    } else if (word == "--size") {
      const size_t cross = value.find('x');
      if (cross == std::string::npos) throw std::invalid_argument("--size is like 1280x720");
      options.width = Number(std::string_view(value).substr(0, cross), "--size");
      options.height = Number(std::string_view(value).substr(cross + 1), "--size");
    } else {
      throw std::invalid_argument("there is no option " + word);
    }
  }
  const std::string opening = options.open.empty() ? "" : options.open.front();
  if (FindOpening(opening) == nullptr && !opening.empty()) {
    throw std::invalid_argument(fmt::format("nothing named \"{}\" can be opened, only: {}", opening,
                                            fmt::join(OpeningNames(), ", ")));
  }
  if (options.content.empty()) {
    char* base = SDL_GetBasePath();
    options.content = std::string(base ? base : "") + "content";
    SDL_free(base);
  }
  if (options.data.empty() && !options.drive) {
    char* path = SDL_GetPrefPath("", "sonha");
    options.data = path ? path : "";
    SDL_free(path);
  }
  return options;
}

const Options& TheOptions() {
  return the_options;
}

Stores::Stores(std::string folder) : folder_(std::move(folder)), temporary_(folder_.empty()) {
  if (temporary_) {
    folder_ = std::filesystem::temp_directory_path() / "sonha-XXXXXX";
    if (mkdtemp(folder_.data()) == nullptr) throw std::runtime_error("no room for settings");
  }
  Device::Use(Device::Desktop(folder_));
}

Stores::~Stores() {
  Device::Use(Device::InMemory());
  std::error_code ignored;
  if (temporary_) std::filesystem::remove_all(folder_, ignored);
}

Shell::Shell(const Options& options) : stores_(options.data) {
  the_options = options;
  the_options.data = stores_.Folder();
  if (options.seed) chance::Seed(*options.seed);
  files::SetFolders({options.content});
  if (!files::Exists("ui/Theme.view")) {
    throw std::runtime_error("the game's content is not in " + options.content);
  }
  downloads::Setup(options.updates.empty() ? resources::Json("Settings/Downloads")["Address"].Text()
                                           : options.updates,
                   stores_.Folder() + "/content");
  view::SetTemplateFolder(options.content + "/ui");
  view::LoadLook();
  // The screen's driver takes half of a start to load: pictures are decoded meanwhile.
  display_.emplace(options.drive ? Display::Kind::Unseen : Display::Kind::Window, options.width,
                   options.height);
  Resize(options.width, options.height);
  SDL_StopTextInput();  // a computer begins with it
  const std::vector<std::string> words(options.open.begin() + (options.open.empty() ? 0 : 1),
                                       options.open.end());
  const Opening* open = FindOpening(options.open.empty() ? "" : options.open.front());
  if (open != nullptr) (*open)(words);
}

Shell::~Shell() = default;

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

void Shell::TakeEvents() {
  ui::Input& input = ui::Input::Instance();
  const auto pixel = [this](float x, float y) {
    return Vec2{x, static_cast<float>(display_->Height()) - y};
  };
  // A window's coordinates can be coarser than its pixels.
  int window_width = 1, window_height = 1;
  SDL_GetWindowSize(display_->Window(), &window_width, &window_height);
  const float scale =
      static_cast<float>(display_->Width()) / static_cast<float>(std::max(1, window_width));
  const auto mouse = [&](int x, int y) {
    return pixel(static_cast<float>(x) * scale, static_cast<float>(y) * scale);
  };
  const auto finger = [&](const SDL_TouchFingerEvent& touch) {
    return pixel(touch.x * static_cast<float>(display_->Width()),
                 touch.y * static_cast<float>(display_->Height()));
  };

  SDL_Event event;
  while (SDL_PollEvent(&event) != 0) {
    switch (event.type) {
      case SDL_QUIT:
      case SDL_APP_TERMINATING:
        left_ = true;
        break;
      case SDL_APP_WILLENTERBACKGROUND:
        SetPaused(true);
        break;
      case SDL_APP_DIDENTERFOREGROUND:
        SetPaused(false);
        break;
      case SDL_APP_LOWMEMORY:
        resources::DropUnused();
        break;
      case SDL_RENDER_DEVICE_RESET:  // the phone took the drawing context and gave another
        draw::CloseContext();
        draw::OpenContext();
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
          Resize(event.window.data1, event.window.data2);
        }
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) world_.Focus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) world_.Focus(false);
        break;
      case SDL_FINGERDOWN:
        input.PointerDown(static_cast<int>(event.tfinger.fingerId), finger(event.tfinger));
        break;
      case SDL_FINGERMOTION:
        input.PointerMove(static_cast<int>(event.tfinger.fingerId), finger(event.tfinger));
        break;
      case SDL_FINGERUP:
        input.PointerUp(static_cast<int>(event.tfinger.fingerId), finger(event.tfinger));
        break;
      case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT) {
          input.PointerDown(ui::Input::kMouse, mouse(event.button.x, event.button.y));
        }
        break;
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) {
          input.PointerUp(ui::Input::kMouse, mouse(event.button.x, event.button.y));
        }
        break;
      case SDL_MOUSEMOTION:
        input.PointerMove(ui::Input::kMouse, mouse(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEWHEEL:
        input.Wheel(input.PointerPosition(), {event.wheel.preciseX, event.wheel.preciseY});
        break;
      case SDL_TEXTINPUT:
        input.Type(event.text.text);
        break;
      case SDL_TEXTEDITING:
        input.Compose(event.edit.text);
        break;
      case SDL_TEXTEDITING_EXT:
        input.Compose(event.editExt.text);
        SDL_free(event.editExt.text);
        break;
      case SDL_KEYDOWN:
        if (const auto key = KeyOf(event.key.keysym); key && *key != ui::Key::Back) {
          input.PressKey(*key);
        }
        break;
      case SDL_KEYUP:
        if (KeyOf(event.key.keysym) == ui::Key::Back) input.PressKey(ui::Key::Back);
        break;
      default:
        break;
    }
  }
}

// Keys are text only while a field is being written in, and an input method starts anew in each.
void Shell::FollowKeyboard() {
  const auto& wanted = ui::Input::Instance().keyboard;
  const int turn = wanted.open ? wanted.turn : 0;
  if (turn != 0 && turn == keyboard_turn_ && SDL_IsTextInputActive() == SDL_FALSE) {
    // The player has put the keyboard away.
    if (ui::InputField* field = ui::InputField::Focused()) field->Unfocus();
    return;
  }
  if (turn != 0 && wanted.field != keyboard_field_) {
    keyboard_field_ = wanted.field;
    const Rect& field = wanted.field;
    const SDL_Rect area = {static_cast<int>(field.x),
                           display_->Height() - static_cast<int>(field.y + field.h),
                           static_cast<int>(field.w), static_cast<int>(field.h)};
    SDL_SetTextInputRect(&area);
  }
  if (turn == keyboard_turn_) return;
  SDL_StopTextInput();
  if (turn != 0) SDL_StartTextInput();
  keyboard_turn_ = turn;
  ui::Screen::Instance().keyboard = turn != 0 ? static_cast<float>(keyboard_height_) : 0;
}

bool Shell::Frame(float seconds) {
  TakeEvents();
  if (left_) return false;
  if (paused_) {
    missed_seconds_ += seconds;
    return true;
  }
  const Uint64 begin = SDL_GetPerformanceCounter();
  world_.Frame(seconds + static_cast<float>(std::exchange(missed_seconds_, 0.0)));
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
    last = now;
    // The screen's own beat does the rest, where it has one.
    const double beat = shell.IsPaused() ? 0.05 : 0.9 / clocks::TargetFrameRate();
    const double rest = now + beat - clocks::RealSeconds();
    if (rest > 0) SDL_Delay(static_cast<Uint32>(rest * 1000));
  }
}

}  // namespace shell
