/*
 * Textures are made late: building one only registers it with the Context and keeps its size and,
 * for a picture, its loader. The GL objects come from Make, reached through Id or Frame when they
 * are first needed; it runs the loader and uploads, or sets up a framebuffer. Forget clears the
 * ids, so the next use makes them anew, and a loader has to give its picture more than once.
 * Colours are multiplied by alpha on the way in, and ReadBack divides it out again.
 */
#include "platform/draw/texture.h"

#include <bit>

#include "platform/core/log.h"
#include "platform/draw/context.h"
#include "platform/draw/gl.h"

namespace draw {
namespace {

// Smaller forms of a picture, for when it is drawn at half or a quarter of its size. More would mix
// neighbours on an atlas.
constexpr GLint kSmallerForms = 2;

// This comes before any halving, so that the colour of transparent pixels doesn't bleed into the
// averages. Adding 127 rounds to the nearest: red 200 at alpha 128 becomes 25727 / 255 = 100.
void MultiplyByAlpha(Image& image) {
  for (Color& p : image.pixels) {
    if (p.a == 255) continue;
    p.r = static_cast<uint8_t>((p.r * p.a + 127) / 255);
    p.g = static_cast<uint8_t>((p.g * p.a + 127) / 255);
    p.b = static_cast<uint8_t>((p.b * p.a + 127) / 255);
  }
}

// Four pixels make one. Much faster here than in a software driver.
Image HalfOf(const Image& image) {
  Image half = Image::Of(std::max(image.width / 2, 1), std::max(image.height / 2, 1));
  // In a picture one pixel wide or high the neighbour is the pixel itself, as a step further would
  // leave the row or the picture. With an odd width the last column is dropped: 5 becomes 2.
  const int right = image.width > 1 ? 1 : 0;
  const size_t down = image.height > 1 ? static_cast<size_t>(image.width) : 0;
  for (int y = 0; y < half.height; ++y) {
    const Color* from = &image.pixels[static_cast<size_t>(y) * 2 * image.width];
    Color* to = &half.pixels[static_cast<size_t>(y) * half.width];
    for (int x = 0; x < half.width; ++x, from += 2) {
      const Color &a = from[0], &b = from[right], &c = from[down], &d = from[down + right];
      to[x] = {static_cast<uint8_t>((a.r + b.r + c.r + d.r + 2) / 4),
               static_cast<uint8_t>((a.g + b.g + c.g + d.g + 2) / 4),
               static_cast<uint8_t>((a.b + b.b + c.b + d.b + 2) / 4),
               static_cast<uint8_t>((a.a + b.a + c.a + d.a + 2) / 4)};
    }
  }
  return half;
}

// Of the texture that is bound. Beyond its edges it is mirrored.
void SmoothBound(const Gl& gl, GLint when_smaller) {
  gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, when_smaller);
  gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_MIRRORED_REPEAT);
  gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_MIRRORED_REPEAT);
}

}  // namespace

Texture::Texture(Kind kind, int width, int height) : kind_(kind), width_(width), height_(height) {
  Context::Instance().Add(*this);
}

Texture::~Texture() {
  Context::Instance().Remove(*this);
  Context::Instance().Discard(id_, frame_);
}

TexturePtr Texture::FromPng(std::string name, std::function<std::string()> read) {
  try {
    Image image = ReadPng(read());
    const int width = image.width, height = image.height;
    return FromLoader(
        width, height, [name, read = std::move(read), first = std::move(image)]() mutable {
          // The first upload takes the picture decoded above and leaves an empty one, so its
          // pixels don't stay in memory. Later calls find it empty and read the file again.
          if (!first.pixels.empty()) return std::exchange(first, {});
          try {
            return ReadPng(read());
          } catch (const std::exception& error) {
            logging::Error("draw", "{} can't be loaded again: {}", name, error.what());
            // The loader must not throw, so one pixel stands in. Width and Height keep the size
            // first read.
            return Image::Of(1, 1);
          }
        });
  } catch (const std::exception& error) {
    logging::Error("draw", "{}: {}", name, error.what());
    return nullptr;
  }
}

TexturePtr Texture::FromImage(Image image) {
  TexturePtr texture(new Texture(Kind::Picture, image.width, image.height));
  // Gives a copy each time: the pixels stay here as long as the texture, for uploading again.
  texture->load_ = [image = std::move(image)] { return image; };
  return texture;
}

TexturePtr Texture::FromLoader(int width, int height, std::function<Image()> load) {
  TexturePtr texture(new Texture(Kind::Picture, width, height));
  texture->load_ = std::move(load);
  return texture;
}

TexturePtr Texture::Target(int width, int height) {
  // A framebuffer with a side of 0 would be incomplete, hence at least 1.
  return TexturePtr(new Texture(Kind::Target, std::max(width, 1), std::max(height, 1)));
}

void Texture::Upload(Image image) {
  MultiplyByAlpha(image);
  const Gl& gl = Context::Instance().Functions();
  gl.GenTextures(1, &id_);
  gl.BindTexture(GL_TEXTURE_2D, id_);
  gl.PixelStorei(GL_UNPACK_ALIGNMENT, 4);
  // Room for all forms at once: a driver that learns of them one by one begins anew with each.
  const auto longest = static_cast<unsigned>(std::max(image.width, image.height));
  // The full chain for a longest side of n has bit_width(n) forms, and GL refuses storage for
  // more. 300 x 200 gets min(3, 9) = 3, a picture of 2 x 2 gets 2.
  const GLint forms = std::min<GLint>(kSmallerForms + 1, std::bit_width(longest));
  gl.TexStorage2D(GL_TEXTURE_2D, forms, GL_RGBA8, image.width, image.height);
  for (GLint level = 0; level < forms; ++level) {
    if (level > 0) image = HalfOf(image);
    gl.TexSubImage2D(GL_TEXTURE_2D, level, 0, 0, image.width, image.height, GL_RGBA,
                     GL_UNSIGNED_BYTE, image.pixels.data());
  }
  // A chain that stops short may be used with this filter because TexStorage2D fixed the number of
  // forms.
  SmoothBound(gl, GL_LINEAR_MIPMAP_LINEAR);
}

void Texture::MakeTarget() {
  const Gl& gl = Context::Instance().Functions();
  gl.GenTextures(1, &id_);
  gl.BindTexture(GL_TEXTURE_2D, id_);
  gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  SmoothBound(gl, GL_LINEAR);
  gl.GenFramebuffers(1, &frame_);
  gl.BindFramebuffer(GL_FRAMEBUFFER, frame_);
  gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id_, 0);
  if (gl.CheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
    logging::Error("draw", "The device can't draw into a picture of {} x {}", width_, height_);
  }
  gl.ClearColor(0, 0, 0, 0);
  // Clearing obeys the scissor, which would leave undefined pixels outside it, as TexImage2D was
  // given no data. The new framebuffer stays bound afterwards.
  gl.Disable(GL_SCISSOR_TEST);
  gl.Clear(GL_COLOR_BUFFER_BIT);
}

unsigned Texture::Make() {
  // The id stays 0, so the next call of Id tries again.
  if (!HasContext()) return 0;
  if (kind_ == Kind::Target) {
    MakeTarget();
  } else {
    Upload(load_());
  }
  return id_;
}

unsigned Texture::Frame() {
  // Called for its effect: MakeTarget sets the framebuffer along with the id. For a picture it
  // stays 0.
  Id();
  return frame_;
}

void Texture::Forget() {
  // Counts only when there was something to lose; a texture not yet made keeps its revision.
  if (id_ != 0) ++revision_;
  id_ = frame_ = 0;
}

Image Texture::ReadBack() {
  Image image = Image::Of(width_, height_);
  if (kind_ != Kind::Target || !HasContext()) return image;
  const Gl& gl = Context::Instance().Functions();
  gl.BindFramebuffer(GL_FRAMEBUFFER, Frame());
  gl.PixelStorei(GL_PACK_ALIGNMENT, 4);
  gl.ReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  for (Color& p : image.pixels) {
    // Alpha 0 can't be divided by, and 255 changes nothing. The rest comes back nearly, not
    // exactly: 200 at alpha 128 was stored as 100 and gives 25564 / 128 = 199.
    if (p.a == 255 || p.a == 0) continue;
    const auto plain = [&](uint8_t part) {
      return static_cast<uint8_t>(std::min(255, (part * 255 + p.a / 2) / p.a));
    };
    p = {plain(p.r), plain(p.g), plain(p.b), p.a};
  }
  return image;
}

}  // namespace draw
