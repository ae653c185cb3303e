// Whatever players write to each other: it is laid out, drawn and touched, in any width.

#include "../platform/text/sample_fonts.h"
#include "platform/draw/context.h"
#include "platform/text/layout.h"
#include "platform/text/unicode.h"

namespace {

void Check(bool holds) {
  if (!holds) __builtin_trap();
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  // The context has to be open before the texture of the sprite is made.
  draw::OpenNullContext();
  LoadSampleFonts();
  draw::AddSprite("star", draw::Texture::FromImage(draw::Image::Of(4, 4)));
  text::SetInlineSprites({"star"});
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size < 2) return 0;
  // The first two bytes are settings, hence the minimum size of 2.
  const std::string written(reinterpret_cast<const char*>(data) + 2, size - 2);
  Check(text::Utf16Length(written) == text::ToUtf16(written).size());
  // Composing what is already composed must change nothing.
  Check(text::Compose(text::Compose(written)) == text::Compose(written));
  text::Title(written);
  text::Utf16Prefix(written, data[0]);

  text::Style style;
  // Bit 0 is rich text, bits 1 and 2 the number of lines from 0 to 3, bit 3 the outline: 13 means
  // rich, 2 lines, outlined.
  style.rich = (data[1] & 1) != 0;
  style.max_lines = data[1] >> 1 & 3;
  style.outline = (data[1] & 8) != 0 ? 2 : 0;
  text::Layout label;
  label.SetText(written);
  label.SetStyle(style);
  const Vec2 wanted = label.Preferred();
  Check(wanted.x >= 0 && wanted.y >= 0);
  // The width runs from 0 to 255, so the text may get no room at all.
  label.SetBox({0, 0, static_cast<float>(data[0]), 100});
  label.Draw(draw::Canvas::Instance(), {});
  draw::Canvas::Instance().Flush();
  label.LinkAt({10, 90});
  if (!style.rich) {
    const size_t position = label.PositionAt({static_cast<float>(data[0]) / 2, 80});
    // The end of the text is a valid place for the caret too.
    Check(position <= written.size());
    label.CaretAt(position);
  }
  return 0;
}
