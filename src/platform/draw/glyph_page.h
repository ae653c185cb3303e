#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace draw {

// One picture for all letters of all fonts and sizes, one byte a pixel, so that labels share a draw
// call. It grows; when it can't any more, it begins anew after the frame and has another
// generation.
class GlyphPage {
 public:
  static GlyphPage& Instance();

  struct Spot {
    int x = 0, y = 0;  // upper left, in pixels
  };
  // None when there is no room left in this generation.
  std::optional<Spot> Add(int width, int height, const uint8_t* pixels);
  int Generation() const { return generation_; }
  int Height() const { return height_; }
  static constexpr int kWidth = 2048;

  // Inside of the solid spot that plain surfaces are drawn with.
  static constexpr float kSolid = 2;

  // For the canvas: the texture, with all letters on it.
  unsigned Prepare();
  void EndFrame();

 private:
  GlyphPage();
  void Begin();

  struct Shelf {
    int y, height, used;
  };
  int generation_ = 1;
  int height_ = 0;
  bool full_ = false;
  std::vector<uint8_t> pixels_;
  std::vector<Shelf> shelves_;
  int shelf_end_ = 0;

  unsigned texture_ = 0;
  int context_ = 0;
  int uploaded_height_ = 0;
  int changed_from_ = 0, changed_to_ = 0;  // rows
};

}  // namespace draw
