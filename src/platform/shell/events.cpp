/*
 * Turns SDL's events into input for the interface and into changes of the client's own state.
 * TakeEvents empties the queue and shows each event to TakePointer and TakeKey, which pass over
 * kinds that are not theirs, before it deals with pausing, the window and the drawing context
 * itself. FollowKeyboard works the other way: it compares the keyboard that the interface wants
 * with the one last followed, and starts or stops SDL's text input to match.
 */
#include <SDL.h>

#include "platform/draw/context.h"
#include "platform/files/resources.h"
#include "platform/shell/shell.h"
#include "platform/ui/input.h"
#include "platform/ui/input_field.h"
#include "platform/ui/screen.h"

// What the device tells the client: fingers, keys, and what becomes of its window.
namespace shell {

static std::optional<ui::Key> KeyOf(const SDL_Keysym& pressed) {
  static const std::map<SDL_Keycode, ui::Key> keys = {{SDLK_AC_BACK, ui::Key::Back},
                                                      {SDLK_ESCAPE, ui::Key::Back},
                                                      {SDLK_RETURN, ui::Key::Enter},
                                                      {SDLK_KP_ENTER, ui::Key::Enter},
                                                      {SDLK_BACKSPACE, ui::Key::Backspace},
                                                      {SDLK_DELETE, ui::Key::Delete},
                                                      {SDLK_LEFT, ui::Key::Left},
                                                      {SDLK_RIGHT, ui::Key::Right},
                                                      {SDLK_UP, ui::Key::Up},
                                                      {SDLK_DOWN, ui::Key::Down},
                                                      {SDLK_HOME, ui::Key::Home},
                                                      {SDLK_END, ui::Key::End},
                                                      {SDLK_TAB, ui::Key::Tab}};
  static const std::map<SDL_Keycode, ui::Key> with_control = {{SDLK_c, ui::Key::Copy},
                                                              {SDLK_x, ui::Key::Cut},
                                                              {SDLK_v, ui::Key::Paste},
                                                              {SDLK_a, ui::Key::SelectAll}};
  // Keys of the first table count with or without modifiers. Those of the second need Ctrl or the
  // Command key: a plain C gives nothing here and reaches the field as text instead.
  if (const auto key = keys.find(pressed.sym); key != keys.end()) return key->second;
  if ((pressed.mod & (KMOD_CTRL | KMOD_GUI)) == 0) return std::nullopt;
  const auto key = with_control.find(pressed.sym);
  return key == with_control.end() ? std::nullopt : std::optional(key->second);
}

void Shell::TakeEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event) != 0) {
    TakePointer(event);
    TakeKey(event);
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
        // What was loaded into the old context is gone with it, so the drawing layer is closed and
        // opened anew before anything is drawn again.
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
      default:
        break;
    }
  }
}

void Shell::TakePointer(const SDL_Event& event) {
  const auto width = static_cast<float>(display_->Width());
  const auto height = static_cast<float>(display_->Height());
  // SDL gives fingers as parts of the window, from 0 to 1 and from the top: at a height of 1080, a
  // y of 0.25 becomes 810 from the bottom.
  const auto finger = [&] { return Vec2{event.tfinger.x * width, (1 - event.tfinger.y) * height}; };
  // A window's coordinates can be coarser than its pixels.
  const auto mouse = [&](int x, int y) {
    int window_width = 1, window_height = 1;
    SDL_GetWindowSize(display_->Window(), &window_width, &window_height);
    // A window 1200 wide with 2400 pixels gives a scale of 2, so on a height of 1080 the mouse at
    // 100, 50 becomes 200, 980. The width's scale serves both directions, and max keeps a window
    // without width from dividing by zero.
    const float scale = width / static_cast<float>(std::max(1, window_width));
    return Vec2{static_cast<float>(x) * scale, height - static_cast<float>(y) * scale};
  };
  ui::Input& input = ui::Input::Instance();
  switch (event.type) {
    case SDL_FINGERDOWN:
      // Display's constructor tells SDL to make no mouse events out of touches; otherwise a touch
      // would arrive twice, as a finger and as the mouse.
      return input.PointerDown(static_cast<int>(event.tfinger.fingerId), finger());
    case SDL_FINGERMOTION:
      return input.PointerMove(static_cast<int>(event.tfinger.fingerId), finger());
    case SDL_FINGERUP:
      return input.PointerUp(static_cast<int>(event.tfinger.fingerId), finger());
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return input.PointerDown(ui::Input::kMouse, mouse(event.button.x, event.button.y));
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return input.PointerUp(ui::Input::kMouse, mouse(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
      return input.PointerMove(ui::Input::kMouse, mouse(event.motion.x, event.motion.y));
    case SDL_MOUSEWHEEL:
      return input.Wheel(input.PointerPosition(), {event.wheel.preciseX, event.wheel.preciseY});
    default:
      return;
  }
}

void Shell::TakeKey(const SDL_Event& event) {
  ui::Input& input = ui::Input::Instance();
  switch (event.type) {
    case SDL_TEXTINPUT:
      return input.Type(event.text.text);
    case SDL_TEXTEDITING:
      return input.Compose(event.edit.text);
    case SDL_TEXTEDITING_EXT:
      input.Compose(event.editExt.text);
      // SDL allocates this longer text and leaves it to the receiver to free, so it goes only
      // after Compose has read it.
      return SDL_free(event.editExt.text);
    case SDL_KEYDOWN:
      if (const auto key = KeyOf(event.key.keysym); key && *key != ui::Key::Back) {
        input.PressKey(*key);
      }
      return;
    case SDL_KEYUP:
      // Back acts when the key is let go, the other keys when it goes down: a held key repeats its
      // down event, and going back should happen once.
      if (KeyOf(event.key.keysym) == ui::Key::Back) input.PressKey(ui::Key::Back);
      return;
    default:
      return;
  }
}

// Keys are text only while a field is being written in, and an input method starts anew in each.
void Shell::FollowKeyboard() {
  const auto& wanted = ui::Input::Instance().keyboard;
  // Turn 0 stands for no keyboard. A new number means that text input must start anew, even if it
  // was open until now.
  const int turn = wanted.open ? wanted.turn : 0;
  if (turn != 0 && turn == keyboard_turn_ && SDL_IsTextInputActive() == SDL_FALSE) {
    // The player has put the keyboard away.
    if (ui::InputField* field = ui::InputField::Focused()) field->Unfocus();
    return;
  }
  if (turn != 0 && wanted.field != keyboard_field_) {
    keyboard_field_ = wanted.field;
    const Rect& field = wanted.field;
    // SDL counts from the top: a field at 100 with a height of 60 has its upper edge at 920 on a
    // screen 1080 high. This is told before the input starts, and again when the field moves
    // within the same turn.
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

}  // namespace shell
