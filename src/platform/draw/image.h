#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/core/geometry.h"

namespace draw {

// Plain pixels, first row on top, colours not yet multiplied by alpha.
struct Image {
  int width = 0;
  int height = 0;
  std::vector<Color> pixels;

  static Image Of(int width, int height, Color fill = {0, 0, 0, 0}) {
    return {width, height, std::vector<Color>(static_cast<size_t>(width) * height, fill)};
  }
  Color At(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }
};

// Throws std::runtime_error that says what is wrong with the picture.
Image ReadPng(std::string_view bytes);
std::pair<int, int> PngSize(std::string_view bytes);  // width and height, from its first bytes
std::string WritePng(const Image& image);

}  // namespace draw
