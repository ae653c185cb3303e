#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/sprite.h"
#include "platform/view/source.h"

// Named movements of an object and what lies below it, as content/anim/NAME.anim tells them:
//
//   Clip shine length=1.2 loop            the first clip is the one that an object begins with
//     Move glow x=0:-80,0.5:80 ease=out   time:value, of the object of that name below
//     Move self scale=0:0.9,0.2:1         `self` is the object that moves
//     Frames body sprites=run-1,run-2     pictures, evenly over the clip; or sprites=run-*8
//                                         for run-0 to run-7. "$" is the name of the figure
//     Mark AnimEnd at=1.1                 calls an operation; text=... goes along
//   Bool on yes=opened no=closed          which clips a parameter plays
//
// x, y and turn count from where the object stood; scale, alpha, fill (of an image), shine and show
// are the values themselves.
namespace anim {

enum class Value : uint8_t { X, Y, Turn, Scale, ScaleX, ScaleY, Alpha, Fill, Shine, Show };
enum class Ease : uint8_t { Linear, In, Out, InOut, Step };

struct Key {
  float time;
  float value;
};

struct Curve {
  std::string object;  // empty: the one that moves
  Value value = Value::X;
  Ease ease = Ease::Linear;  // between two keys
  std::vector<Key> keys;

  float At(float time) const;
};

struct Frames {
  std::string object;
  std::vector<std::string> sprites;

  const draw::Sprite* At(float part) const;  // 0..1 of the clip

 private:
  mutable std::vector<const draw::Sprite*> found_;  // sprites stay for good
};

struct Mark {
  float time = 0;
  std::string operation;
  std::optional<std::string> text;
};

struct Clip {
  std::string name;
  float length = 0;
  bool loops = false;
  std::vector<Curve> curves;
  std::vector<Frames> frames;
  std::vector<Mark> marks;  // by time
};

struct Motions {
  std::vector<Clip> clips;
  struct Switch {
    std::string parameter, yes, no;
  };
  std::vector<Switch> switches;

  const Clip* Find(std::string_view name) const;
};

Motions ReadMotions(std::string_view text, std::string_view file,
                    std::vector<view::Problem>& problems);

// By name, read when first asked for; none, and a line in the log, when there is no such file. One
// file serves many figures: "$" in its names of sprites stands for `figure`.
std::shared_ptr<const Motions> FindMotions(std::string_view name, std::string_view figure = {});
void SetMotionsText(std::string_view name, std::string_view text);  // in place of a file

}  // namespace anim
