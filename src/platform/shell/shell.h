#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/world.h"
#include "platform/shell/display.h"

union SDL_Event;

namespace shell {

// What the command line asks for.
struct Options {
  std::string servers;  // address of the server list; empty: the build's own
  std::string updates;  // where newer content is published; empty: the build's own
  std::string data;     // settings, tokens and downloads; empty: the device's, or for a driver a
                        // folder of this run
  std::string content;  // compiled content; empty: beside the program
  int width = 1280;
  int height = 720;
  std::optional<uint64_t> seed;
  std::vector<std::string> open;  // what opens in place of the game, with its words
  bool drive = false;             // commands from standard input in place of a window
};
// Throws std::invalid_argument with a sentence for whoever typed it.
Options ReadOptions(const std::vector<std::string>& words);

// Set before anything opens; features read what concerns them.
const Options& TheOptions();

// The device's settings, tokens and services, in use while this lives.
class Stores {
 public:
  // Without a folder in one of its own, which goes with it.
  explicit Stores(std::string folder);
  ~Stores();
  Stores(const Stores&) = delete;
  const std::string& Folder() const { return folder_; }

 private:
  std::string folder_;
  bool temporary_;
};

// The running client: a screen, a world in it, and what the device tells both.
class Shell {
 public:
  explicit Shell(const Options& options);
  ~Shell();

  // Takes the device's news, runs one frame and shows it. False once the player has left.
  bool Frame(float seconds);

  // The phone is put away: no frames, no drawing until it is taken up again.
  void SetPaused(bool paused);
  bool IsPaused() const { return paused_; }
  void Resize(int width, int height, int notch_left = 0, int notch_right = 0);
  // How much of the screen the on-screen keyboard takes while a field is being written in.
  void SetKeyboardHeight(int pixels) { keyboard_height_ = pixels; }

  Display& GetDisplay() { return *display_; }
  float FrameCost() const { return frame_cost_; }  // milliseconds of the last frame

 private:
  void TakeEvents();
  void TakePointer(const SDL_Event& event);
  void TakeKey(const SDL_Event& event);
  void FollowKeyboard();

  Stores stores_;
  std::optional<Display> display_;  // comes last, but outlives the world
  World world_;
  bool paused_ = false;
  double missed_seconds_ = 0;  // while paused; the next frame has them
  bool left_ = false;
  int keyboard_turn_ = 0;  // of the field that has the keyboard; 0: none
  int keyboard_height_ = 0;
  Rect keyboard_field_;
  float frame_cost_ = 0;
};

// Ends the game after this frame.
void Leave();

// Seconds since somebody called the game: ./play and tools/drive say when, a phone counts from the
// program's start.
double SecondsSinceCall();

// The loop of a player's game; returns the program's exit code.
int Play(const Options& options);
// The loop of tools/drive: a command a line on standard input, an answer a line on standard output.
int Drive(const Options& options);

}  // namespace shell
