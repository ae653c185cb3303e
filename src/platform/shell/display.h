#pragma once

#include <memory>
#include <string>

#include "platform/core/geometry.h"

struct SDL_Window;
typedef void* SDL_GLContext;

namespace shell {

// The phone's screen, or a window or an unseen picture in its place, with its drawing context.
class Display {
 public:
  enum class Kind {
    Window,
    Unseen,  // draws as a phone would, but shows nobody
  };

  // Throws when there is no display or no OpenGL ES 3.
  Display(Kind kind, int width, int height);
  ~Display();
  Display(const Display&) = delete;

  int Width() const { return width_; }  // in pixels
  int Height() const { return height_; }
  // Free of notches and rounded corners, in pixels from the lower left.
  Rect SafeArea() const;

  // A notch takes so many pixels of either side, as some phones' do.
  void Resize(int width, int height, int notch_left = 0, int notch_right = 0);
  void Show();  // the finished frame

  SDL_Window* Window() const { return window_; }

 private:
  SDL_Window* MakeWindow(int width, int height) const;

  Kind kind_;
  SDL_Window* window_ = nullptr;
  SDL_GLContext context_ = nullptr;
  int width_;
  int height_;
  int notch_left_ = 0;
  int notch_right_ = 0;
};

}  // namespace shell
