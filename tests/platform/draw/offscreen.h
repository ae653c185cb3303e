#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <fstream>

#include "platform/draw/canvas.h"

// A graphics context without a window, and a canvas of 64 x 64 to look at.
class Offscreen : public testing::Test {
 protected:
  Offscreen();
  ~Offscreen() override;
  static void LoseContext();
  static void RestoreContext();

  void Begin(int width = 64, int height = 64, Color clear = {0, 0, 0, 255}) {
    screen_ = draw::Texture::Target(width, height);
    canvas_.Begin(screen_.get(), width, height, {}, clear);
  }
  draw::Image Finish() {
    canvas_.Flush();
    return screen_->ReadBack();
  }
  // For people: the pictures lie in $PICTURES when it is set.
  static void Show(const draw::Image& image, const std::string& name) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    std::ofstream(std::string(folder) + "/" + name + ".png", std::ios::binary)
        << draw::WritePng(image);
  }

  draw::Canvas& canvas_ = draw::Canvas::Instance();
  draw::TexturePtr screen_;
};

// Drivers differ by a few levels.
inline testing::AssertionResult IsNear(Color seen, Color wanted, int slack = 3) {
  const auto far = [&](int a, int b) { return std::abs(a - b) > slack; };
  if (far(seen.r, wanted.r) || far(seen.g, wanted.g) || far(seen.b, wanted.b) ||
      far(seen.a, wanted.a)) {
    return testing::AssertionFailure()
           << fmt::format("{:02X}{:02X}{:02X}{:02X} in place of {:02X}{:02X}{:02X}{:02X}", seen.r,
                          seen.g, seen.b, seen.a, wanted.r, wanted.g, wanted.b, wanted.a);
  }
  return testing::AssertionSuccess();
}
