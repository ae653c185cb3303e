/*
 * Opens an SDL window with an OpenGL ES 3 context and keeps its size in pixels. The constructor
 * starts SDL's video, makes the window and the context and only then opens the drawing layer; the
 * destructor undoes this in reverse. The size asked for gives way to the drawable size that SDL
 * reports, at the start and after a resize, so the sizes handed out are real pixels.
 */
#include "platform/shell/display.h"

#include <SDL.h>

#include <cstdlib>
#include <stdexcept>

#include "platform/draw/context.h"

namespace shell {
namespace {

void Check(bool good, const char* what) {
  if (!good) throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

}  // namespace

Display::Display(Kind kind, int width, int height) : kind_(kind), width_(width), height_(height) {
  // SDL reads this hint while it starts its video, so it must be set before SDL_InitSubSystem.
  if (kind == Kind::Unseen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  Check(SDL_InitSubSystem(SDL_INIT_VIDEO | SDL_INIT_EVENTS) == 0, "no display");
  // These count only for windows and contexts made afterwards, so they stand before MakeWindow.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 0);
  window_ = MakeWindow(width, height);
  context_ = SDL_GL_CreateContext(window_);
  Check(context_ != nullptr, "no OpenGL ES 3");
  SDL_GL_SetSwapInterval(kind == Kind::Window ? 1 : 0);
  SDL_GL_GetDrawableSize(window_, &width_, &height_);
  draw::OpenContext();
}

SDL_Window* Display::MakeWindow(int width, int height) const {
  const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI |
                       (kind_ == Kind::Window ? SDL_WINDOW_RESIZABLE : 0);
  SDL_Window* window = SDL_CreateWindow("Sơn Hà", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                        width, height, flags);
  Check(window != nullptr, "no window");
  return window;
}

Display::~Display() {
  draw::CloseContext();
  SDL_GL_DeleteContext(context_);
  SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO | SDL_INIT_EVENTS);
}

Rect Display::SafeArea() const {
  // With 2400 pixels across and a left notch of 80, this starts at 80 and is 2320 wide.
  return {static_cast<float>(notch_left_), 0,
          static_cast<float>(width_ - notch_left_ - notch_right_), static_cast<float>(height_)};
}

void Display::Resize(int width, int height, int notch_left, int notch_right) {
  notch_left_ = notch_left;
  notch_right_ = notch_right;
  if (kind_ == Kind::Window) {
    SDL_SetWindowSize(window_, width, height);
  } else if (width != width_ || height != height_) {
    // An unseen picture keeps its size for life.
    SDL_Window* resized = MakeWindow(width, height);
    // The context outlives the window: it moves to the new one before the old is destroyed, and
    // what was loaded into it stays.
    Check(SDL_GL_MakeCurrent(resized, context_) == 0, "no larger picture");
    SDL_DestroyWindow(std::exchange(window_, resized));
  }
  SDL_GL_GetDrawableSize(window_, &width_, &height_);
}

void Display::Show() {
  SDL_GL_SwapWindow(window_);
}

}  // namespace shell
