/*
 * Packs the pictures of letters into one tall picture, laid out on shelves: rows across the whole
 * width that fill from left to right. Add copies a letter into memory and widens the range of
 * changed rows, and Prepare sends that range to the texture. Once a letter finds no room, EndFrame
 * empties the page and raises the generation: spots from before no longer hold.
 */
#include "platform/draw/glyph_page.h"

#include "platform/core/log.h"
#include "platform/draw/canvas.h"
#include "platform/draw/gl.h"

namespace draw {
namespace {

constexpr int kFirstHeight = 512;
constexpr int kLastHeight = 4096;
// Left free to the right of and below each letter, so that smoothing doesn't bring in its
// neighbour.
constexpr int kGap = 1;

}  // namespace

GlyphPage& GlyphPage::Instance() {
  static GlyphPage page;
  return page;
}

GlyphPage::GlyphPage() {
  Begin();
}

void GlyphPage::Begin() {
  full_ = false;
  height_ = std::max(height_, kFirstHeight);
  pixels_.assign(static_cast<size_t>(kWidth) * height_, 0);
  shelves_.clear();
  shelf_end_ = 0;
  changed_from_ = 0;
  changed_to_ = height_;
  const std::vector<uint8_t> solid(16, 255);
  // Goes first and so lands at 0, 0, where kSolid, 2, is its middle: smoothing there meets full
  // pixels only.
  Add(4, 4, solid.data());
}

std::optional<GlyphPage::Spot> GlyphPage::Add(int width, int height, const uint8_t* pixels) {
  const int room_x = width + kGap, room_y = height + kGap;
  if (room_x > kWidth) return std::nullopt;
  Shelf* shelf = nullptr;
  for (Shelf& each : shelves_) {
    const bool fits = each.height >= room_y && each.used + room_x <= kWidth;
    if (fits && (!shelf || each.height < shelf->height)) shelf = &each;
  }
  // A shelf much too high is left to higher letters as long as there is room for one that fits.
  if (!shelf || (shelf->height > room_y * 5 / 4 + 2 && shelf_end_ + room_y <= height_)) {
    // Rounded up to a multiple of 4, so that letters of nearly the same height can share a shelf:
    // 18 rows become 20.
    const int shelf_height = (room_y + 3) / 4 * 4;
    // Rows are added below and the width stays, so spots given out earlier keep their place.
    while (shelf_end_ + shelf_height > height_ && height_ < kLastHeight) {
      height_ *= 2;
      pixels_.resize(static_cast<size_t>(kWidth) * height_, 0);
    }
    if (shelf_end_ + shelf_height <= height_) {
      shelves_.push_back({shelf_end_, shelf_height, 0});
      shelf_end_ += shelf_height;
      shelf = &shelves_.back();
    }
  }
  if (!shelf) {
    if (!full_) logging::Info("draw", "The page of letters is full and begins anew");
    full_ = true;
    return std::nullopt;
  }
  const Spot spot{shelf->used, shelf->y};
  shelf->used += room_x;
  for (int row = 0; row < height; ++row) {
    std::copy_n(pixels + static_cast<size_t>(row) * width, width,
                &pixels_[static_cast<size_t>(spot.y + row) * kWidth + spot.x]);
  }
  // After an upload the empty range stands at 0; without this, a letter in rows 40 to 60 would
  // send rows 0 to 60.
  if (changed_to_ == changed_from_) changed_from_ = spot.y;
  changed_from_ = std::min(changed_from_, spot.y);
  changed_to_ = std::max(changed_to_, spot.y + height);
  return spot;
}

unsigned GlyphPage::Prepare() {
  const Context& context = Context::Instance();
  const Gl& gl = context.Functions();
  // A texture is gone with its context; the height of 0 makes the whole page go up again from
  // memory.
  if (context_ != context.Number()) {
    context_ = context.Number();
    gl.GenTextures(1, &texture_);
    uploaded_height_ = 0;
  }
  if (uploaded_height_ == height_ && changed_from_ == changed_to_) return texture_;
  gl.BindTexture(GL_TEXTURE_2D, texture_);
  gl.PixelStorei(GL_UNPACK_ALIGNMENT, 1);
  if (uploaded_height_ != height_) {
    uploaded_height_ = height_;
    gl.TexImage2D(GL_TEXTURE_2D, 0, GL_R8, kWidth, height_, 0, GL_RED, GL_UNSIGNED_BYTE,
                  pixels_.data());
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  } else {
    gl.TexSubImage2D(GL_TEXTURE_2D, 0, 0, changed_from_, kWidth, changed_to_ - changed_from_,
                     GL_RED, GL_UNSIGNED_BYTE,
                     &pixels_[static_cast<size_t>(changed_from_) * kWidth]);
  }
  changed_from_ = changed_to_ = 0;
  return texture_;
}

// Waits for the end of the frame, as what is drawn in it still refers to the old spots.
void GlyphPage::EndFrame() {
  if (!full_) return;
  ++generation_;
  Canvas::Instance().ForgetTraces();
  Begin();
}

}  // namespace draw
