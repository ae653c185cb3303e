// The program behind `tools/photograph --against`: compare_pictures OLD NEW OUT lists the pictures
// of both folders that differ, the most changed first, and writes each pair side by side.
#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <iostream>

#include "platform/draw/image.h"

namespace fs = std::filesystem;

// Binary mode keeps the bytes as they are on disk. A file that cannot be opened gives an empty
// string.
static std::string ReadAll(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

// The share of the picture in percent: antialiasing may differ by a shade.
static double Difference(const draw::Image& a, const draw::Image& b) {
  // One channel is enough: 100 against 108 counts as the same, 100 against 109 as changed.
  constexpr int kShade = 8;
  // Pixels are compared by their index, which means the same place only in pictures of one size.
  if (a.width != b.width || a.height != b.height) return 100;
  const auto differs = [](const Color& one, const Color& other) {
    return std::abs(one.r - other.r) > kShade || std::abs(one.g - other.g) > kShade ||
           std::abs(one.b - other.b) > kShade;
  };
  int64_t changed = 0;
  for (size_t i = 0; i < a.pixels.size(); ++i) changed += differs(a.pixels[i], b.pixels[i]);
  return 100.0 * static_cast<double>(changed) / static_cast<double>(a.pixels.size());
}

// Copies row by row, because the rows of the result are longer. With widths 3 and 2 a row has 5
// pixels, and row 1 of the second picture starts at 1 * 5 + 3 = 8.
static draw::Image SideBySide(const draw::Image& a, const draw::Image& b) {
  draw::Image both = draw::Image::Of(a.width + b.width, std::max(a.height, b.height));
  int left = 0;
  for (const draw::Image* one : {&a, &b}) {
    for (int y = 0; y < one->height; ++y) {
      std::copy_n(one->pixels.begin() + y * one->width, one->width,
                  both.pixels.begin() + y * both.width + left);
    }
    left += one->width;
  }
  return both;
}

int main(int argc, char** argv) {
  if (argc != 4) {
    std::cerr << "compare_pictures OLD NEW OUT\n";
    return 2;
  }
  const fs::path earlier = argv[1], now = argv[2], out = argv[3];
  fs::create_directories(out);
  std::vector<std::pair<double, std::string>> changed;
  // Goes by the new folder, and a picture that only one folder has is passed over.
  for (const fs::directory_entry& entry : fs::directory_iterator(now)) {
    const fs::path name = entry.path().filename();
    if (name.extension() != ".png" || !fs::exists(earlier / name)) continue;
    const std::string old_bytes = ReadAll(earlier / name), new_bytes = ReadAll(entry.path());
    // Removed before the comparison, so that a pair from an earlier run does not stay when the
    // pictures are alike again.
    fs::remove(out / name);
    if (old_bytes == new_bytes) continue;
    const draw::Image before = draw::ReadPng(old_bytes), after = draw::ReadPng(new_bytes);
    const double difference = Difference(before, after);
    // The bytes may differ while all pixels stay within the shade.
    if (difference == 0) continue;
    changed.emplace_back(difference, name.string());
    std::ofstream(out / name, std::ios::binary) << draw::WritePng(SideBySide(before, after));
  }
  // Pairs compare by their share first, then by name, both descending.
  std::ranges::sort(changed, std::greater());
  for (const auto& [difference, name] : changed) fmt::print("{:6.2f} %  {}\n", difference, name);
}
