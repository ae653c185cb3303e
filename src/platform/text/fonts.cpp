/*
 * Holds the loaded fonts, finds a face for a style or a letter, and decides which typed letters
 * can be seen. Each font file is opened twice over the same bytes, by FreeType for the shapes and
 * by HarfBuzz for the metrics, and its measures become parts of the font's size. Faces are
 * searched in the order of loading, and a face's number is its place in that order. Loading fonts
 * or naming inline sprites raises the revision, by which caches elsewhere notice that what they
 * hold is out of date.
 */
#include "platform/text/fonts.h"

#include <hb-ot.h>
#include <utf8proc.h>

#include <stdexcept>

#include "platform/core/log.h"
#include "platform/draw/canvas.h"
#include "platform/draw/sprite.h"
#include "platform/text/face.h"
#include "platform/text/unicode.h"

namespace text {
namespace {

struct Library {
  FT_Library freetype = nullptr;
  std::vector<std::unique_ptr<Face>> faces;
  std::vector<std::string> sprites;
  int revision = 1;

  Library() { FT_Init_FreeType(&freetype); }
};

Library& All() {
  // Never freed, so that faces stay valid while other statics are destroyed at the program's end.
  static Library& library = *new Library();
  return library;
}

std::unique_ptr<Face> Open(const FontFile& wanted, std::string bytes) {
  auto face = std::make_unique<Face>();
  face->family = wanted.family;
  face->bold = wanted.bold;
  face->italic = wanted.italic;
  // Moved in before either library sees it: both read these bytes in place and make no copy.
  face->file = std::move(bytes);
  const auto size = face->file.size();
  if (FT_New_Memory_Face(All().freetype, reinterpret_cast<const FT_Byte*>(face->file.data()),
                         static_cast<FT_Long>(size), 0, &face->shapes) != 0 ||
      !FT_IS_SCALABLE(face->shapes) || face->shapes->units_per_EM == 0) {
    throw std::runtime_error("no font that can be scaled");
  }
  hb_blob_t* blob = hb_blob_create(face->file.data(), static_cast<unsigned>(size),
                                   HB_MEMORY_MODE_READONLY, nullptr, nullptr);
  hb_face_t* shape_face = hb_face_create(blob, 0);
  face->metrics = hb_font_create(shape_face);
  // The font keeps the face and the face keeps the blob, so only our own references end here.
  hb_face_destroy(shape_face);
  hb_blob_destroy(blob);

  // With 1000 units to the em, an ascender of 800 becomes 0.8. HarfBuzz answers in the same units,
  // as its scale is left as it was.
  const float unit = 1.0f / static_cast<float>(face->shapes->units_per_EM);
  face->unit = unit;
  face->ascent = face->shapes->ascender * unit;
  face->descent = -face->shapes->descender * unit;
  // Some fonts leave no room for the marks that stand on Vietnamese capitals and under letters.
  for (const char32_t tall : U"ẪỄỖỰỵ") {
    hb_codepoint_t glyph = 0;
    hb_glyph_extents_t extent;
    // The literal's closing zero comes through this loop too and is skipped, as are letters that
    // the font lacks.
    if (tall == 0 || !hb_font_get_nominal_glyph(face->metrics, tall, &glyph) ||
        !hb_font_get_glyph_extents(face->metrics, glyph, &extent)) {
      continue;
    }
    const auto top = static_cast<float>(extent.y_bearing) * unit;
    face->ascent = std::max(face->ascent, top);
    // HarfBuzz counts heights downwards as negative: a top of 0.7 and a height of -0.9 reach 0.2
    // below the baseline.
    face->descent = std::max(face->descent, -top - static_cast<float>(extent.height) * unit);
  }
  // What the font's own line height leaves after the room added above; 0 when that has used it up.
  face->gap = std::max(0.0f, face->shapes->height * unit - face->ascent - face->descent);
  face->line_width = std::max(face->shapes->underline_thickness * unit, 0.04f);
  // FreeType gives the middle of the line: at -0.1 with a width of 0.05, the upper edge is at
  // -0.075.
  face->underline = face->shapes->underline_position * unit + face->line_width / 2;
  hb_position_t height = 0;
  // A font that does not tell leaves the default of Face.
  if (hb_ot_metrics_get_position(face->metrics, HB_OT_METRICS_TAG_CAP_HEIGHT, &height)) {
    face->capitals = static_cast<float>(height) * unit;
  }
  return face;
}

auto CategoryOf(char32_t letter) {
  return utf8proc_category(static_cast<utf8proc_int32_t>(letter));
}

// False for a font that lacks the letter as well as for one whose glyph is only a gap.
bool HasInk(const Face& face, char32_t letter) {
  hb_codepoint_t glyph = 0;
  hb_glyph_extents_t ink;
  return hb_font_get_nominal_glyph(face.metrics, letter, &glyph) &&
         hb_font_get_glyph_extents(face.metrics, glyph, &ink) && ink.width != 0;
}

// With its marks.
std::string_view LastLetter(std::string_view text) {
  // Steps back a whole letter at a time, over UTF-8's following bytes, until one is drawn by
  // itself. For an "e" with a separate accent it passes the accent and stops at the "e", so both
  // are returned.
  size_t begin = text.size();
  for (bool stands = false; begin > 0 && !stands;) {
    --begin;
    while (begin > 0 && (static_cast<uint8_t>(text[begin]) & 0xC0) == 0x80) --begin;
    size_t at = begin;
    stands = IsDrawn(Next(text, at));
  }
  return text.substr(begin);
}

bool AreDrawn(std::string_view letters) {
  for (size_t at = 0; at < letters.size();) {
    if (!IsDrawn(Next(letters, at))) return false;
  }
  return true;
}

}  // namespace

Face::~Face() {
  // `file` is destroyed only after this body, so both libraries can still read their bytes here.
  if (metrics) hb_font_destroy(metrics);
  if (shapes) FT_Done_Face(shapes);
}

void LoadFonts(const std::vector<FontFile>& files,
               const std::function<std::string(const std::string&)>& read) {
  Library& library = All();
  // Ends every Face handed out before; the new revision tells their users to ask again.
  library.faces.clear();
  ++library.revision;
  draw::Canvas::Instance().ForgetTraces();
  for (const FontFile& file : files) {
    try {
      auto face = Open(file, read(file.path));
      // Counted by the faces that opened, not by the files, so a bad file leaves no hole and
      // FaceByNumber can use the number as an index.
      face->number = static_cast<int>(library.faces.size());
      library.faces.push_back(std::move(face));
    } catch (const std::exception& error) {
      logging::Error("text", "{}: {}", file.path, error.what());
    }
  }
}

bool StandsAlone(char32_t letter) {
  constexpr char32_t kPicture = 0xFFFC;  // what pasted texts have in place of one
  // Both come before the categories, which would refuse the space as a blank and let the picture
  // pass as a symbol.
  if (letter == ' ') return true;
  if (letter == kPicture) return false;
  switch (CategoryOf(letter)) {
    case UTF8PROC_CATEGORY_CN:
    case UTF8PROC_CATEGORY_CC:
    case UTF8PROC_CATEGORY_CF:
    case UTF8PROC_CATEGORY_CO:
    case UTF8PROC_CATEGORY_CS:
    case UTF8PROC_CATEGORY_MN:
    case UTF8PROC_CATEGORY_MC:
    case UTF8PROC_CATEGORY_ME:
    case UTF8PROC_CATEGORY_ZS:
    case UTF8PROC_CATEGORY_ZL:
    case UTF8PROC_CATEGORY_ZP:
      return false;
    default:
      return true;
  }
}

bool IsDrawn(char32_t letter) {
  const auto& faces = All().faces;
  // Without fonts everything counts as seen, so no typed letter is lost for lack of them. The end
  // of a line is a control letter and would fail below.
  if (letter == ' ' || letter == '\n' || faces.empty()) return true;
  return StandsAlone(letter) &&
         std::ranges::any_of(faces, [&](const auto& face) { return HasInk(*face, letter); });
}

std::string Drawn(std::string_view typed, std::string_view before) {
  std::string drawn;
  // The letter that a coming mark may join, at first from the text before.
  std::string letter(LastLetter(before));
  for (size_t at = 0; at < typed.size();) {
    const size_t begin = at;
    const char32_t code = Next(typed, at);
    const bool is_blank = CategoryOf(code) == UTF8PROC_CATEGORY_ZS;
    const std::string_view written = is_blank ? " " : typed.substr(begin, at - begin);
    if (is_blank || IsDrawn(code)) {
      // A mark is tried together with the letter and the marks already on it, and stays if a font
      // can draw what Compose makes of them. Anything else is left out and does not change
      // `letter`.
      letter = written;
    } else if (AreDrawn(Compose(letter + std::string(written)))) {
      letter += written;
    } else {
      continue;
    }
    drawn += written;
  }
  return drawn;
}

void SetInlineSprites(std::vector<std::string> names) {
  All().sprites = std::move(names);
  ++All().revision;
  draw::Canvas::Instance().ForgetTraces();
}

const Face* FindFace(std::string_view family, bool bold, bool italic) {
  const Face* best = nullptr;
  int best_score = -1;
  for (const auto& face : All().faces) {
    // The family outweighs both styles together: for a bold "title", a regular "title" scores 5
    // and a bold "body" only 3. Among equals the first loaded wins.
    const int score =
        (face->family == family) * 4 + (face->bold == bold) * 2 + (face->italic == italic);
    if (score > best_score) best = face.get(), best_score = score;
  }
  return best;
}

const Face* FaceWith(char32_t letter, const Face* wanted) {
  if (!wanted || wanted->Has(letter)) return wanted;
  const Face* best = nullptr;
  for (const auto& face : All().faces) {
    if (!face->Has(letter)) continue;
    // The first face in the same style is taken at once; one in another style only if there is
    // none.
    if (face->bold == wanted->bold && face->italic == wanted->italic) return face.get();
    if (!best) best = face.get();
  }
  return best ? best : wanted;
}

const Face* FaceByNumber(int number) {
  // The number is not checked: it must come from a face of the present fonts.
  return All().faces[static_cast<size_t>(number)].get();
}
int FontRevision() {
  return All().revision;
}

const draw::Sprite* InlineSprite(int number) {
  const auto& names = All().sprites;
  if (number < 0 || number >= static_cast<int>(names.size())) return nullptr;
  return draw::FindSprite(names[static_cast<size_t>(number)]);
}

}  // namespace text
