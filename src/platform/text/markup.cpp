/*
 * Takes the tags out of a rich text in one pass and leaves plain text, spans of one look each, and
 * the ids of links. Reader keeps a stack of looks for each kind of tag, and the look at any place
 * is put together from the tops of all stacks. Colours pass from ReadColor through OwnColor to
 * Legible, which fits them to the label's own colour. The theme's names are shared by the whole
 * program and must be set before the texts that use them are read.
 */
#include "platform/text/markup.h"

#include <charconv>
#include <cmath>
#include <cstdlib>

#include "platform/text/layout.h"

namespace text {
namespace {

// What players write to each other may hold tags, too: none may push all else off the screen.
constexpr float kLargestSize = 400, kHighestLine = 10;  // the line in sizes of its letters

constexpr std::string_view kSpriteLetter = "\xEF\xBF\xBC";  // U+FFFC

// What texts call by name, in the game's own colours. They are read on paper and on lacquer alike.
constexpr Color kRed{212, 74, 52}, kGreen{47, 138, 95}, kYellow{240, 199, 101},
    kOrange{197, 139, 46}, kSilver{201, 214, 222};
// A red that is only lit looks like rust on wood, and what it says is urgent.
constexpr Color kRedOnWood{246, 138, 112};
constexpr std::pair<std::string_view, Color> kColorNames[] = {
    {"red", kRed},       {"green", kGreen},          {"white", {247, 237, 213}},
    {"yellow", kYellow}, {"black", {35, 20, 15}},    {"blue", {52, 81, 123}},
    {"orange", kOrange}, {"purple", {122, 68, 121}},
};
// Signals that texts give by number are as loud as a traffic light: here they mean the same.
constexpr std::pair<Color, Color> kSignals[] = {
    {{0xFF, 0x00, 0x00}, kRed},    {{0xFE, 0x31, 0x06}, kRed},    {{0x12, 0xFF, 0x4D}, kGreen},
    {{0x00, 0xFF, 0x00}, kGreen},  {{0x00, 0xB0, 0x50}, kGreen},  {{0x20, 0x8D, 0x25}, kGreen},
    {{0xFF, 0x85, 0x03}, kOrange}, {{0xFF, 0xA5, 0x00}, kOrange}, {{0xFF, 0xC1, 0x03}, kYellow},
    {{0xFF, 0xD4, 0x09}, kYellow}, {{0x18, 0xD6, 0xFB}, kSilver},
};

std::map<std::string, Color, std::less<>> theme_colors;

// The theme comes first and can give a built-in name another colour. Colours given by name are
// taken as they are; those in figures go through OwnColor.
std::optional<Color> ReadColor(std::string_view value) {
  const auto named = theme_colors.find(value);
  if (named != theme_colors.end()) return named->second;
  for (const auto& [name, color] : kColorNames) {
    if (value == name) return color;
  }
  const std::optional<Color> given = Color::Parse(value);
  return given ? std::optional(OwnColor(*given)) : given;
}

// From 0 to 1, since the weights add up to 1; alpha plays no part.
float Lightness(const Color& c) {
  return (0.299f * static_cast<float>(c.r) + 0.587f * static_cast<float>(c.g) +
          0.114f * static_cast<float>(c.b)) /
         255;
}

// The same hue with more light, as far as its strongest part allows.
Color Lit(const Color& color, float times) {
  // At least 1, so that black does not divide by zero.
  const auto strongest = static_cast<float>(std::max({color.r, color.g, color.b, uint8_t{1}}));
  return Mix({0, 0, 0, color.a}, color, std::min(times, 195 / strongest));
}

// Tables and servers know a thing's colour, not the ground that it is read on. A light label lies
// on lacquer, a dark one on paper: a colour that would drown there shines, or gets some ink.
Color Legible(const Color& color, const Color& around) {
  constexpr float kLeast = 0.58f, kMost = 0.47f;
  const Color paper{247, 237, 213, color.a}, ink{35, 20, 15, color.a};
  const float light = Lightness(color);
  if (Lightness(around) <= 0.5f) {
    // Lightness follows the mixture in a straight line, so the share can be worked out: from 0.77
    // to 0.47 with ink at about 0.09 it is 0.30 / 0.68, or 0.44.
    return light <= kMost ? color : Mix(color, ink, (kMost - light) / (Lightness(ink) - light));
  }
  if (light >= kLeast) return color;
  // Must come before the general way, which would only light this red. Alpha is taken from the
  // colour itself, so that a half transparent red counts as well.
  if (color == Color{kRed.r, kRed.g, kRed.b, color.a}) {
    return {kRedOnWood.r, kRedOnWood.g, kRedOnWood.b, color.a};
  }
  const Color lit = Lit(color, kLeast / std::max(light, 0.01f));
  const float now = Lightness(lit);
  // Light alone may stop short of the goal; paper makes up the rest. From 0.44, with paper at
  // about 0.93, its share is 0.14 / 0.49, or 0.29.
  return now >= kLeast ? lit : Mix(lit, paper, (kLeast - now) / (Lightness(paper) - now));
}

struct Number {
  float value = 0;
  bool percent = false;
  bool relative = false;  // "+2"
};

// Takes "12", "12%", "+2" and "-2"; the sign stays in the value. Nothing, trailing characters as
// in "12px", and numbers that are not finite give none.
std::optional<Number> ReadNumber(std::string_view value) {
  Number number;
  if (value.ends_with('%')) {
    number.percent = true;
    value.remove_suffix(1);
  }
  number.relative = value.starts_with('+') || value.starts_with('-');
  // strtof needs a zero at the end, which a view into the middle of a text does not have.
  const std::string copy(value);
  char* end = nullptr;
  number.value = std::strtof(copy.c_str(), &end);
  if (copy.empty() || end != copy.c_str() + copy.size() || !std::isfinite(number.value)) {
    return std::nullopt;
  }
  return number;
}

// Both views point into the rich text and hold no longer than it does.
struct Tag {
  std::string_view name;
  std::string_view value;
  bool closes = false;
};

// `text` begins with "<"; gives where the tag ends, or 0 when it is none.
size_t ReadTag(std::string_view text, Tag& tag) {
  // "<size=20>" gives 9 with the name "size" and the value "20", "</b>" gives 4, and "<3" gives 0.
  // Whether the name means anything is left to Reader::Apply.
  size_t at = 1;
  tag.closes = at < text.size() && text[at] == '/';
  if (tag.closes) ++at;
  const size_t begin = at;
  while (at < text.size() &&
         (std::isalpha(static_cast<unsigned char>(text[at])) || text[at] == '-')) {
    ++at;
  }
  tag.name = text.substr(begin, at - begin);
  if (at < text.size() && text[at] == '=') {
    ++at;
    if (at < text.size() && text[at] == '"') {
      const size_t end = text.find('"', at + 1);
      // A quoted value ends at its second quote, which ">" must follow at once; so the id of a
      // link can itself hold a ">".
      if (end == std::string_view::npos || end + 1 >= text.size() || text[end + 1] != '>') return 0;
      tag.value = text.substr(at + 1, end - at - 1);
      return end + 2;
    }
    const size_t end = text.find('>', at);
    if (end == std::string_view::npos) return 0;
    tag.value = text.substr(at, end - at);
    return end + 1;
  }
  return at < text.size() && text[at] == '>' && !tag.name.empty() ? at + 1 : 0;
}

class Reader {
 public:
  Reader(std::string_view rich, const Look& base) : rich_(rich), base_(base) {
    out_.text.reserve(rich.size());
    // There is a span from the start on, so that back() can be used throughout.
    out_.spans.push_back({0, base});
  }

  Marked Read() {
    for (size_t at = 0; at < rich_.size();) {
      Tag tag;
      const size_t length = rich_[at] == '<' ? ReadTag(rich_.substr(at), tag) : 0;
      // What is no tag, or none that is known, stays in the text. Just its "<" is copied, so tags
      // further on are still found.
      if (length > 0 && Apply(tag)) {
        at += length;
      } else {
        out_.text += rich_[at++];
      }
    }
    // Gives the result away: a Reader reads once.
    return std::move(out_);
  }

 private:
  // Each kind of tag nests by itself: "<b><i></b></i>" is fine.
  enum Kind { kColor, kBold, kItalic, kUnderline, kSize, kLink, kLineHeight, kKinds };

  // Says whether it is a tag at all.
  bool Apply(const Tag& tag) {
    constexpr std::pair<std::string_view, Kind> kNames[] = {
        {"color", kColor},           {"b", kBold},    {"i", kItalic},
        {"u", kUnderline},           {"size", kSize}, {"link", kLink},
        {"line-height", kLineHeight}};
    if (tag.name == "br" && !tag.closes) {
      out_.text += '\n';
      return true;
    }
    if (tag.name == "sprite" && !tag.closes) {
      // Stays -1 when the value cannot be read; that and negative numbers become sprite 0.
      int number = -1;
      std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), number);
      // The sprite gets a span for its one letter, and a second span takes up the former look
      // behind it. So the last span is never a sprite's, and Begin may change it.
      Look look = out_.spans.back().look;
      out_.spans.push_back({out_.text.size(), look, std::max(number, 0)});
      out_.text += kSpriteLetter;
      out_.spans.push_back({out_.text.size(), look});
      return true;
    }
    for (const auto& [name, kind] : kNames) {
      if (tag.name != name) continue;
      if (tag.closes) {
        // A closing tag that has nothing to close disappears without effect.
        if (!open_[kind].empty()) open_[kind].pop_back();
      } else {
        // Starts from the tag of the same kind around it: at a base of 22, two nested "<size=+2>"
        // give 24 and then 26.
        Look look = open_[kind].empty() ? base_ : open_[kind].back();
        Change(look, kind, tag.value);
        // Also put on the stack when the value could not be read, so that the closing tag takes
        // off this one and not the one around it.
        open_[kind].push_back(look);
      }
      Begin();
      return true;
    }
    return false;
  }

  void Change(Look& look, Kind kind, std::string_view value) {
    switch (kind) {
      case kColor:
        if (const auto color = ReadColor(value)) look.color = Legible(*color, base_.color);
        break;
      case kBold:
        look.bold = true;
        break;
      case kItalic:
        look.italic = true;
        break;
      case kUnderline:
        look.underline = true;
        break;
      case kSize:
        if (const auto n = ReadNumber(value)) {
          // Percentages count from the base, not from the tag around: "50%" within "50%" is still
          // half. "+2" and "-2" count from the tag around.
          look.size = n->percent    ? base_.size * n->value / 100
                      : n->relative ? look.size + n->value
                                    : n->value;
          look.size = std::clamp(look.size, 0.0f, kLargestSize);
        }
        break;
      case kLink:
        // The index that the id gets on the next line. Each tag makes an entry of its own, even
        // for the same id.
        look.link = static_cast<int>(out_.links.size());
        out_.links.emplace_back(value);
        break;
      case kLineHeight:
        if (const auto n = ReadNumber(value); n && n->value > 0) {
          // The sign tells the two kinds apart: "120%" becomes 1.2 and "30" becomes -30. That is
          // why values of 0 and below are ignored.
          look.line_height = n->percent ? std::min(n->value / 100, kHighestLine)
                                        : -std::min(n->value, kHighestLine * look.size);
        }
        break;
      case kKinds:
        break;
    }
  }

  void Begin() {
    const auto top = [&](Kind kind) -> const Look& {
      return open_[kind].empty() ? base_ : open_[kind].back();
    };
    // Each stack is asked for its own property alone; whatever else its looks hold may be out of
    // date.
    Look look;
    look.color = top(kColor).color;
    look.bold = top(kBold).bold;
    look.italic = top(kItalic).italic;
    look.underline = top(kUnderline).underline;
    look.size = top(kSize).size;
    look.link = top(kLink).link;
    look.line_height = top(kLineHeight).line_height;
    // With no letter since the last span, as in "<b><i>", that span is changed instead of leaving
    // an empty one behind.
    if (out_.spans.back().begin == out_.text.size()) {
      out_.spans.back().look = look;
    } else {
      out_.spans.push_back({out_.text.size(), look});
    }
  }

  std::string_view rich_;
  Look base_;
  std::array<std::vector<Look>, kKinds> open_;
  Marked out_;
};

}  // namespace

Color OwnColor(const Color& given, bool outlined) {
  for (const auto& [signal, color] : kSignals) {
    if (given == signal) return outlined ? Legible(color, {}) : color;
  }
  return given;
}

// Replaces all former names. Texts that were already read keep the colours they got.
void SetColorNames(std::map<std::string, Color, std::less<>> names) {
  theme_colors = std::move(names);
}

bool IsColor(std::string_view value) {
  return ReadColor(value).has_value();
}

std::string WithColorFigures(std::string rich) {
  constexpr std::string_view kTag = "<color=";
  // The search goes on behind each "<color=", so it comes to an end whether or not the name is
  // replaced. Figures and names that the theme lacks stay as they are; a tag without ">" is taken
  // to reach to the end of the text.
  for (size_t at = 0; (at = rich.find(kTag, at)) != std::string::npos;) {
    at += kTag.size();
    const size_t end = std::min(rich.find('>', at), rich.size());
    const auto named = theme_colors.find(std::string_view(rich).substr(at, end - at));
    if (named == theme_colors.end()) continue;
    const Color& color = named->second;
    // A name for {47, 138, 95} becomes "#2F8A5F"; its alpha is dropped.
    rich.replace(at, end - at, fmt::format("#{:02X}{:02X}{:02X}", color.r, color.g, color.b));
  }
  return rich;
}

Marked ReadMarkup(std::string_view rich, const Look& base) {
  return Reader(rich, base).Read();
}

// One span covers the whole text, and an empty text has it, too.
Marked WithoutMarkup(std::string_view plain, const Look& base) {
  return {std::string(plain), {{0, base}}, {}};
}

std::string PlainText(std::string_view rich) {
  // The looks are thrown away, so the base does not matter. A "<br>" stays as a line break.
  std::string text = ReadMarkup(rich, {}).text;
  for (size_t at; (at = text.find(kSpriteLetter)) != std::string::npos;) {
    text.erase(at, kSpriteLetter.size());
  }
  return text;
}

}  // namespace text
