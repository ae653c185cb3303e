#pragma once

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <new>
#include <string>
#include <string_view>
#include <utility>

#include "platform/core/geometry.h"

namespace draw {

// So many pixels, clear at first. The system hands out such memory zeroed: what is read into it is
// all that is written, which for the pictures of a castle are 100 MB.
class Pixels {
 public:
  Pixels() : Pixels(0) {}
  explicit Pixels(size_t count)
      : memory_(static_cast<Color*>(std::calloc(std::max<size_t>(count, 1), sizeof(Color)))),
        count_(count) {
    if (!memory_) throw std::bad_alloc();
  }
  Pixels(const Pixels& other) : Pixels(other.count_) { std::copy_n(other.data(), count_, data()); }
  Pixels(Pixels&& other) noexcept
      : memory_(std::move(other.memory_)), count_(std::exchange(other.count_, 0)) {}
  Pixels& operator=(Pixels other) noexcept {
    memory_ = std::move(other.memory_);
    count_ = other.count_;
    return *this;
  }

  size_t size() const { return count_; }
  bool empty() const { return count_ == 0; }
  Color* data() { return memory_.get(); }
  const Color* data() const { return memory_.get(); }
  Color* begin() { return data(); }
  const Color* begin() const { return data(); }
  Color* end() { return data() + count_; }
  const Color* end() const { return data() + count_; }
  Color& operator[](size_t i) { return data()[i]; }
  const Color& operator[](size_t i) const { return data()[i]; }
  bool operator==(const Pixels& other) const {
    return std::equal(begin(), end(), other.begin(), other.end());
  }

 private:
  struct Free {
    void operator()(Color* memory) const { std::free(memory); }
  };
  std::unique_ptr<Color[], Free> memory_;
  size_t count_;
};

// Plain pixels, first row on top, colours not yet multiplied by alpha.
struct Image {
  int width = 0;
  int height = 0;
  Pixels pixels;

  static Image Of(int width, int height) {
    return {width, height, Pixels(static_cast<size_t>(width) * height)};
  }
  static Image Of(int width, int height, Color fill) {
    Image image = Of(width, height);
    std::ranges::fill(image.pixels, fill);
    return image;
  }
  Color At(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }
};

// Throws std::runtime_error that says what is wrong with the picture.
Image ReadPng(std::string_view bytes);
std::pair<int, int> PngSize(std::string_view bytes);  // width and height, from its first bytes
std::string WritePng(const Image& image);

}  // namespace draw
