#pragma once

#include <functional>
#include <memory>
#include <string>

#include "platform/draw/image.h"

namespace draw {

class Texture;
using TexturePtr = std::shared_ptr<Texture>;

// A picture that the graphics processor reads, smoothed and clamped at its edges. It outlives a
// lost context. Main thread.
class Texture {
 public:
  // `read` gives the PNG file's bytes: now, and again when a context was lost. A damaged picture is
  // logged with its name and gives none.
  static TexturePtr FromPng(std::string name, std::function<std::string()> read);
  static TexturePtr FromImage(Image image);
  // A picture that `load` makes or reads when something is first drawn with it, and again when a
  // context was lost. It must not fail.
  static TexturePtr FromLoader(int width, int height, std::function<Image()> load);
  // A picture to draw into: see Canvas::Begin. After a lost context it is empty and Revision
  // differs.
  static TexturePtr Target(int width, int height);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width_; }
  int Height() const { return height_; }
  int Revision() const { return revision_; }

  // What a target shows now; transparent without a context.
  Image ReadBack();

 private:
  friend class Canvas;
  friend class Context;
  enum class Kind { Picture, Target };

  Texture(Kind kind, int width, int height);
  unsigned Id() { return id_ != 0 ? id_ : Make(); }
  unsigned Frame();
  unsigned Make();  // in the present context
  void Upload(Image image);
  void MakeTarget();
  void Forget();

  Kind kind_;
  int width_;
  int height_;
  int revision_ = 0;
  unsigned id_ = 0;
  unsigned frame_ = 0;  // framebuffer of a target
  std::function<Image()> load_;
};

}  // namespace draw
