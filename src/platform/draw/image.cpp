/*
 * Turns PNG files in memory into plain RGBA pixels and back with libpng's simplified interface.
 * Reading starts with Open, which checks the size in the header before ReadPng makes room for the
 * pixels; failures are thrown as std::runtime_error.
 */
#include "platform/draw/image.h"

#include <png.h>

#include <stdexcept>

namespace draw {
namespace {

// Larger ones are no pictures of ours, and a damaged size must not take the memory.
constexpr uint32_t kLargestSide = 8192;

// Stays where it is: the library keeps its address for errors.
void Open(png_image& png, std::string_view bytes) {
  png.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) {
    throw std::runtime_error(fmt::format("no PNG picture: {}", png.message));
  }
  if (png.width > kLargestSide || png.height > kLargestSide) {
    const std::string error = fmt::format("{} x {} pixels are too many", png.width, png.height);
    // A begun reading holds memory of the library, which must be freed before leaving.
    png_image_free(&png);
    throw std::runtime_error(error);
  }
}

}  // namespace

Image ReadPng(std::string_view bytes) {
  png_image png{};
  Open(png, bytes);
  png.format = PNG_FORMAT_RGBA;
  Image image = Image::Of(static_cast<int>(png.width), static_cast<int>(png.height));
  // A row stride of 0 means rows without gaps, as Image has them.
  if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) {
    throw std::runtime_error(fmt::format("damaged PNG picture: {}", png.message));
  }
  return image;
}

std::pair<int, int> PngSize(std::string_view bytes) {
  png_image png{};
  Open(png, bytes);
  // Frees what further reading would have needed; width and height stay in the struct.
  png_image_free(&png);
  return {static_cast<int>(png.width), static_cast<int>(png.height)};
}

std::string WritePng(const Image& image) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<png_uint_32>(image.width);
  png.height = static_cast<png_uint_32>(image.height);
  png.format = PNG_FORMAT_RGBA;
  png.flags = PNG_IMAGE_FLAG_FAST;
  // An upper bound for the file; writing puts the true length into `size`, to which the string is
  // then cut.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, image.pixels.data(), 0, nullptr)) {
    throw std::runtime_error(fmt::format("no PNG file made: {}", png.message));
  }
  bytes.resize(size);
  return bytes;
}

}  // namespace draw
