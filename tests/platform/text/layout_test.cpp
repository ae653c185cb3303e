/*
 * Lays out rich text with real fonts and checks the measures, the places of lines, links and
 * carets, and the drawn pixels. Most tests go through Label(), which sets text, style and box on a
 * Layout, and then ask Preferred(), Lines() or Bounds(). Drawing goes between Begin() and Finish()
 * of the offscreen fixture, whose image is looked at. Fonts, inline sprites and the glyph page are
 * shared by all layouts, so the fixture loads the fonts and empties the sprite list before each
 * test.
 */
#include "platform/text/layout.h"

#include "platform/core/log.h"
#include "platform/draw/glyph_page.h"
#include "platform/draw/offscreen.h"
#include "platform/text/sample_fonts.h"

using draw::Image;
using text::Layout;
using text::Style;

namespace {

class Labels : public Offscreen {
 protected:
  Labels() {
    LoadSampleFonts();
    text::SetInlineSprites({});
  }
};

// Heights count upwards, so the first line of the default box stands just below 100.
Layout Label(std::string_view text, Style style = {}, Rect box = {0, 0, 300, 100}) {
  Layout layout;
  layout.SetText(text);
  layout.SetStyle(style);
  layout.SetBox(box);
  return layout;
}

}  // namespace

TEST_F(Labels, ReadTagsAndShrugAtBrokenOnes) {
  // Closing tags may come in the wrong order or without an opening one. What is no known tag stays
  // as text, as <3 or <không> do, and so does a tag that never ends. A > inside quotes does not
  // end its tag.
  const std::pair<const char*, const char*> kCases[] = {
      {"<b>a<i>b</b>c</i>d", "abcd"},
      {"<color=#FF0000>a</color><color=nonsense>b</color>", "ab"},
      {"a</b></color>b", "ab"},
      {"1 < 2 <3 và <không> <", "1 < 2 <3 và <không> <"},
      {"<link=\"1|a > b\">x</link>", "x"},
      {"<sprite=3>a<sprite=>b", "ab"},
      {"<size=>a<size=1e99>b<line-height=0>c", "abc"},
      {"a<br>b\nc", "a\nb\nc"},
      {"<color=red", "<color=red"},
  };
  for (const auto& [rich, plain] : kCases) {
    EXPECT_EQ(text::PlainText(rich), plain);
    const Layout layout = Label(rich);
    layout.Draw(canvas_, {});
    EXPECT_GT(layout.Preferred().x, 0) << rich;
  }
}

TEST_F(Labels, StayOnTheScreenWhateverTheirTagsAsk) {
  // 3e38 is near the largest float, so adding two of them or taking a percentage runs over to
  // infinity unless the size is held in bounds.
  for (const char* rich : {"<size=3e38>a", "<size=9999999%>a", "<size=+3e38><size=+3e38>a",
                           "<line-height=3e38>a<br>b", "<line-height=3e38%>a<br>b"}) {
    EXPECT_LT(Label(rich).Preferred().y, 1000) << rich;
  }
}

TEST_F(Labels, ReadToTheirEndHoweverManyTagsTheyHave) {
  std::string rich;
  // 80,000 spans are more than sixteen bits can count. No inline sprites are set here, so the tags
  // take no room, and the second line can only come from the <br> at the very end.
  for (int i = 0; i < 40'000; ++i) rich += "<sprite=1>";  // each begins two spans
  EXPECT_EQ(Label(rich + "<br>").Lines(), 2);
}

TEST_F(Labels, ShowNothingForLettersThatNoFontHas) {
  // One unknown letter stands before a space and one at the end. Both must take no width and leave
  // no box or other mark.
  const std::string plain = "Lan Anh", strange = "Lan\U0010FFFD Anh\U0001F9FF";
  EXPECT_EQ(Label(strange).Preferred().x, Label(plain).Preferred().x);
  const auto seen = [this](const std::string& text) {
    Begin(300, 100);
    Label(text).Draw(canvas_, {});
    return Finish().pixels;
  };
  EXPECT_TRUE(seen(strange) == seen(plain));
}

TEST_F(Labels, FrameNamesInTheMarksOfTheirOwnFont) {
  // The Chinese title marks are measured as the curly quotes of the text's own font, so they are
  // narrower than a full Chinese letter.
  EXPECT_EQ(Label("《Lũy Tre》").Preferred(), Label("“Lũy Tre”").Preferred());
  EXPECT_LT(Label("《").Preferred().x, Label("文").Preferred().x);
}

TEST_F(Labels, WrapAndSayHowMuchRoomTheyWant) {
  const char* kText = "Sông núi nước Nam vua Nam ở, rành rành định phận ở sách trời.";
  Layout layout = Label(kText);
  // Without a width to keep to, this is the size of the text on one line.
  const Vec2 whole = layout.Preferred();
  EXPECT_GT(whole.x, 500);
  const Vec2 wrapped = layout.Preferred(200.0f);
  EXPECT_LE(wrapped.x, 200);
  EXPECT_NEAR(wrapped.y, whole.y * 4, 0.1f);
  layout.SetBox({0, 0, 200, 400});
  EXPECT_EQ(layout.Lines(), 4);
  EXPECT_EQ(layout.Preferred(whole.x), whole) << "fits into what it asked for";
  EXPECT_EQ(Label("Namnamnamnamnamnam", {}, {0, 0, 50, 50}).Lines(), 6) << "breaks inside a word";
  // The room would hold "Sinh lực -" with 1 to spare. A break behind the minus would make the
  // first line that wide, so a smaller width shows that the whole -21 went to the next line.
  const float with_sign = Label("Sinh lực -").Preferred().x;
  EXPECT_LT(Label("Sinh lực -21").Preferred(with_sign + 1).x, with_sign) << "-21 stays whole";
  // The empty line in the middle counts, and so does the one that the last break begins.
  EXPECT_EQ(Label("a\n\nb\n").Lines(), 4);
  EXPECT_EQ(Label("").Preferred().x, 0);
  EXPECT_GT(Label("").Preferred().y, 0) << "an empty field is as high as a line";

  Style tight;
  tight.line_height = 0.5f;
  EXPECT_LT(Label(kText, tight).Preferred(200.0f).y, wrapped.y * 0.7f);
  Style short_style;
  short_style.max_lines = 2;
  Layout shortened = Label(kText, short_style, {0, 0, 200, 400});
  EXPECT_EQ(shortened.Lines(), 2);
  // The box has 16 more than the shortened words need. The line must not use it for a piece of the
  // next word.
  const float words = Label("Sông núi nước…").Preferred().x;
  short_style.max_lines = 1;
  EXPECT_NEAR(Label(kText, short_style, {0, 0, words + 16, 400}).Bounds().w, words, 6)
      << "ends with a whole word";
  EXPECT_LE(shortened.Bounds().w, 200);
}

TEST_F(Labels, CaptionsHaveLinesOfLikeLength) {
  const char* kText = "Vào một bang hội để cùng anh em gánh vác việc";
  const float whole = Label(kText).Preferred().x;
  // At nine tenths of its length the text needs two lines. Filled from the start, the first would
  // be more than 0.8 of the whole and leave a word or so behind; evened out, both are near half.
  const Rect box{0, 0, whole * 0.9f, 100};
  const auto width = [&](const Style& style) {
    const Layout label = Label(kText, style, box);
    EXPECT_EQ(label.Lines(), 2);
    return label.Bounds().w;
  };
  // Plain running text, centred text and text with a line limit are evened out. Typed text is not,
  // as its breaks would move under the writer, nor is text that asks for full lines.
  Style running, centred, short_text, typed, talk;
  centred.across = text::Side::Middle;
  short_text.max_lines = 2;
  typed.rich = false;
  talk.full_lines = true;
  EXPECT_GT(width(typed), whole * 0.8f) << "stays where it was written";
  EXPECT_GT(width(talk), whole * 0.8f) << "breaks only where it must";
  EXPECT_LT(width(running), whole * 0.65f) << "no last word stands alone";
  // Four times the text and one word more take five lines in a box as wide as the text. That many
  // are filled like a page and not evened out.
  const std::string story = fmt::format("{0} {0} {0} {0} xong", kText);
  const Layout told = Label(story, running, {0, 0, whole, 400});
  EXPECT_EQ(told.Lines(), 5);
  EXPECT_GT(told.Bounds().w, whole * 0.82f) << "a story fills its page";
  EXPECT_LT(width(centred), whole * 0.65f);
  EXPECT_LT(width(short_text), whole * 0.65f);

  // Two lines of 0.4 hold at most 0.8 of the text, so some is cut off. Evening out would then
  // waste room that could show more words.
  const Layout cut = Label(kText, short_text, {0, 0, whole * 0.4f, 100});
  EXPECT_GT(cut.Bounds().w, whole * 0.3f) << "what is cut off keeps all the room";
}

TEST_F(Labels, StandWhereTheirSidesSay) {
  Style style;
  style.across = style.down = text::Side::Middle;
  const Rect middle = Label("Nam", style, {-100, -50, 200, 100}).Bounds();
  EXPECT_NEAR(middle.Center().x, 0, 0.01f);
  EXPECT_NEAR(middle.Center().y, 0, 0.01f);
  // The end is the right side across and the bottom downwards, which here is y = -50.
  style.across = style.down = text::Side::End;
  const Rect end = Label("Nam", style, {-100, -50, 200, 100}).Bounds();
  EXPECT_NEAR(end.x + end.w, 100, 0.01f);
  EXPECT_NEAR(end.y, -50, 0.01f);
}

TEST_F(Labels, FindLinksAndCarets) {
  const Layout chat = Label("<b><link=\"7|An\">An</link></b>: xin <link=\"2\">chào</link>");
  // The box reaches up to 100, so 95 lies in the first line and 20 far below it.
  const float high = 95;
  EXPECT_EQ(chat.LinkAt({5, high}), "7|An");
  EXPECT_EQ(chat.LinkAt({chat.Preferred().x - 3, high}), "2");
  EXPECT_EQ(chat.LinkAt({45, high}), std::nullopt);
  EXPECT_EQ(chat.LinkAt({5, 20}), std::nullopt);

  Style plain;
  plain.rich = false;
  const Layout field = Label("Đại <b>\nViệt", plain);
  // Positions count bytes: Đ takes two and ạ three, so the space begins at 6. The tag counts too,
  // as the text is not rich. 10 is in front of the line break, 11 behind it, and 17 is the end.
  // All lie between whole letters.
  for (const size_t position : {0, 2, 6, 10, 11, 13, 17}) {
    const Rect caret = field.CaretAt(position);
    EXPECT_EQ(field.PositionAt({caret.x + 0.1f, caret.Center().y}), position);
  }
  // Right of the first line the caret goes in front of its break, not behind it onto the next
  // line. A point below all lines gives the end of the text.
  EXPECT_EQ(field.PositionAt({999, 95}), 10u);
  EXPECT_EQ(field.PositionAt({999, 0}), field.Text().size());
  const Layout ended = Label("a\n", plain);
  EXPECT_LT(ended.CaretAt(2).y, ended.CaretAt(1).y) << "the caret waits on the new line";
}

TEST_F(Labels, MixLettersAndSpritesInOneDrawCall) {
  draw::AddSprite("star", draw::Texture::FromImage(Image::Of(8, 8, {255, 255, 0, 255})));
  // Number 0 names a sprite that was not added, and 9 is beyond the list. Neither may disturb the
  // label or cost a draw call.
  text::SetInlineSprites({"none", "star"});
  const Layout label = Label("<sprite=1> Hạng <color=#00FF00>1</color> <sprite=0><sprite=9>");
  Begin(300, 100);
  for (int i = 0; i < 5; ++i) label.Draw(canvas_, {1, 0, 0, 1, 0, i * -20.0f});
  const Image seen = Finish();
  EXPECT_EQ(canvas_.LastCost().draws, 1);
  EXPECT_TRUE(IsNear(seen.At(12, 15), {255, 255, 0, 255}));
  // Sprites outlive the test, so it takes its own away.
  draw::RemoveSprite("star");
}

TEST_F(Labels, DamagedFontsAreNamedAndTheRestServes) {
  // Empties the log, so that the count below holds only what this loading says.
  logging::TakeRecent();
  // The first file is no font and the second cannot be read, which makes two messages. Only the
  // bold title loads, and it has to serve labels that never asked for it.
  text::LoadFonts({{"body", false, false, "picture.png"},
                   {"body", false, false, "missing.ttf"},
                   {"title", true, false, "opentype/ebgaramond/EBGaramond12-Bold.otf"}},
                  [](const std::string& path) {
                    return path == "picture.png" ? "\x89PNG" : ReadFontFile(path);
                  });
  EXPECT_EQ(logging::TakeRecent().size(), 2u);
  EXPECT_GT(Label("Nam").Preferred().x, 10);
  text::LoadFonts({}, ReadFontFile);
  const Layout label = Label("Nam");
  EXPECT_GT(label.Preferred().x, 10) << "screens can be laid out without any font";
  label.Draw(canvas_, {});
}

TEST_F(Labels, ComeBackAfterALostContextAndAFullPage) {
  Style style;
  style.size = 60;
  const Layout label = Label("I", style);
  const auto is_seen = [&] {
    Begin(100, 100);
    label.Draw(canvas_, {});
    const Image seen = Finish();
    return std::any_of(seen.pixels.begin(), seen.pixels.end(),
                       [](Color pixel) { return pixel.r > 200; });
  };
  EXPECT_TRUE(is_seen());
  // The label is not set anew after the loss: drawing it once the context is back has to bring its
  // letters up again.
  LoseContext();
  EXPECT_FALSE(is_seen());
  RestoreContext();
  EXPECT_TRUE(is_seen());

  const std::vector<uint8_t> block(2000 * 1000);
  // Blocks go in until the page takes no more, which ends the loop. The label's letters then have
  // to find a place again.
  while (draw::GlyphPage::Instance().Add(2000, 1000, block.data())) {
  }
  canvas_.Flush();
  EXPECT_TRUE(is_seen()) << "the page began anew, and so did the label";
}

// A page for people to look at; the test itself only sees that marks reach above the capitals.
TEST_F(Labels, StackedMarksStandAboveCapitals) {
  draw::AddSprite("star", draw::Texture::FromImage(Image::Of(8, 8, {255, 205, 0, 255})));
  text::SetInlineSprites({"star"});
  Begin(900, 560, {0x2F, 0x1D, 0x15, 255});
  float y = 560;
  // Lines go down from the top: y starts at 560, and the first line of 60 is drawn in a box moved
  // up by 500. The styles are changed between the calls, so what one line sets holds for the next
  // until it is set back.
  const auto write = [&](std::string_view text, const Style& style, float height) {
    y -= height;
    Label(text, style, {16, 0, 868, height}).Draw(canvas_, {1, 0, 0, 1, 0, y});
  };
  const char* kCapitals = "NGUYỄN, ƯỚC, ĐẠI VIỆT, ẤP, ỖI, ỰẴỞ";
  Style title;
  title.font = "title";
  title.bold = true;
  title.size = 40;
  title.color = {0xF0, 0xC7, 0x65};
  write(kCapitals, title, 60);
  title.outline = 2.5f;
  title.color = {0xF7, 0xED, 0xD5};
  title.gradient = {{255, 235, 120}, {255, 235, 120}, {255, 110, 40}, {255, 110, 40}};
  write("Trần Hưng Đạo, Lê Lợi, Nguyễn Trãi 1427", title, 60);
  Style body;
  body.color = {0xF7, 0xED, 0xD5};
  write(kCapitals, body, 34);
  write(
      "nguyễn, ước, đại việt, ấp, ỗi, quỳnh, ựẵở — \u0055\u031B\u0301\u004F\u031B\u0301C "
      "decomposed 大越史記",
      body, 34);
  body.bold = true;
  write(
      "1,234,567 vàng  <sprite=0> 98% <color=#7FCBA0>+12</color> <u>gạch chân</u> <i>nghiêng</i> "
      "<size=32>lớn</size> <size=14>nhỏ</size>",
      body, 44);
  body.bold = false;
  body.shadow = {2, -2};
  body.outline = 2;
  write("Chữ có viền và bóng: Thành Thăng Long", body, 40);
  body.shadow = {};
  body.outline = 0;
  body.across = text::Side::Middle;
  write(
      "Việc nhân nghĩa cốt ở yên dân, quân điếu phạt trước lo trừ bạo. Như nước Đại Việt ta từ "
      "trước, vốn xưng nền văn hiến đã lâu, núi sông bờ cõi đã chia, phong tục Bắc Nam cũng khác.",
      body, 130);
  body.size = 20;
  write("20: Gợi ý nhỏ nhất. Bấm để nhận thưởng.", body, 30);
  Label("Nghiêng", title, {0, 0, 300, 60}).Draw(canvas_, Affine2::Place({600, 20}, 12, {1, 1}));
  const Image seen = Finish();
  Show(seen, "text");

  Begin(60, 60);
  Style large;
  large.size = 40;
  Label("Ễ", large, {10, 0, 50, 60}).Draw(canvas_, {});
  const Image letter = Finish();
  // The rows run from the bottom up, so the last bright one to be stored is the topmost. A blank
  // image leaves 60 and fails the check below 8. A result of 0 would mean that the marks touch the
  // upper edge and may be cut.
  int first_row = 60;
  for (int row = 59; row >= 0; --row) {
    for (int x = 0; x < 60; ++x) {
      if (letter.At(x, row).r > 128) first_row = row;
    }
  }
  EXPECT_LT(first_row, 8);
  EXPECT_GT(first_row, 0);
  draw::RemoveSprite("star");
}
