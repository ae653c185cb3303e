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
  // A picture to draw into: see Canvas::Begin. After a lost context it is empty and Revision
  // differs.
  static TexturePtr Target(int width, int height);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width_; }
  int Height() const { return height_; }
  bool IsTarget() const { return is_target_; }
  int Revision() const { return revision_; }
  void SetTiled(bool tiled);  // repeats beyond its edges

  // What a target shows now.
  Image ReadBack();

 private:
  friend class Canvas;
  friend class Context;
  Texture();
  void Make();    // in the current context
  void Forget();  // the context has gone

  std::string name_;
  std::function<Image()> load_;
  int width_ = 0;
  int height_ = 0;
  int revision_ = 0;
  unsigned id_ = 0;
  unsigned frame_ = 0;  // framebuffer of a target
  bool is_target_ = false;
  bool tiled_ = false;
};

}  // namespace draw
