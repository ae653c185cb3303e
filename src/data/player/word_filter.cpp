/*
 * Reduces what players type to letters that can be drawn, masks bad words in it and checks role
 * names. A new word list is first saved on the device, then the matchers are rebuilt from what was
 * saved. Masking runs on the reduced text, so a word is looked for in the form in which it will be
 * shown.
 */
#include "data/player/word_filter.h"

#include <memory>

#include "data/player_settings.h"
#include "data/texts.h"
#include "platform/text/fonts.h"
#include "platform/text/unicode.h"
#include "platform/text/word_matcher.h"

namespace word_filter {
namespace {

std::unique_ptr<text::WordMatcher> bad_words;
std::unique_ptr<text::WordMatcher> refused_names;

std::vector<std::string> Lines(const std::string& text) {
  std::vector<std::string> lines;
  size_t from = 0;
  while (from < text.size()) {
    // A last line without a newline ends at the size of the text; from then passes that size and
    // the loop stops.
    const size_t end = std::min(text.find('\n', from), text.size());
    std::string line = text.substr(from, end - from);
    if (!line.empty() && line.back() == '\r') line.pop_back();
    if (!line.empty()) lines.push_back(std::move(line));
    from = end + 1;
  }
  return lines;
}

}  // namespace

// Both matchers are set here together, which is why the other functions test bad_words alone
// before using either.
void InitFilterChat(bool updated) {
  if (!updated && bad_words) return;
  bad_words = std::make_unique<text::WordMatcher>(Lines(PlayerSettings::ChatBadWords));
  refused_names = std::make_unique<text::WordMatcher>(GameSettings::Instance().FilteredRoleNames);
}

void TakeBadWords(std::string_view list) {
  constexpr size_t kMost = 256 << 10;  // bytes: what a phone can keep ready to be found
  // Cuts after the last newline up to the limit, so that no word is kept in half. Without such a
  // newline rfind gives npos, npos + 1 wraps to 0, and the list becomes empty.
  if (list.size() > kMost) list = list.substr(0, list.rfind('\n', kMost) + 1);
  PlayerSettings::ChatBadWords = std::string(list);
  InitFilterChat(true);
}

std::string FilterCharacters(std::string_view text) {
  const auto& supported = GameAssets::SupportedCharacters();
  if (supported.empty()) return std::string(text);  // before the texts are read
  const auto is_supported = [&](char32_t letter) {
    // The set holds 16-bit units, so the range is tested before the cast: 0x10041 would otherwise
    // pass as 0x41, the letter A.
    return (letter <= 0xFFFF && supported.contains(static_cast<char16_t>(letter))) ||
           text::IsDrawn(letter);
  };
  std::string kept;
  const std::string whole = text::Compose(text);
  for (size_t at = 0; at < whole.size();) {
    const size_t begin = at;
    char32_t letter = text::Next(whole, at);
    if (!is_supported(letter)) {
      // Only the first part is tried, so an é that can't be drawn becomes e and its accent is
      // dropped.
      const std::string parts = text::Decompose(whole.substr(begin, at - begin));
      size_t first = 0;
      letter = text::Next(parts, first);
      // Of ≮ nothing stays: what is no tag must not become one.
      if (letter == '<' || !is_supported(letter)) continue;
    }
    text::Append(kept, letter);
  }
  return kept;
}

std::string GetFilteredInputString(std::string_view text) {
  std::string shown = FilterCharacters(text);
  if (!bad_words) return shown;
  // The matches are places in UTF-16 units. Each unit is overwritten by one star, so the length
  // stays and the places of later matches still hold.
  std::u16string units = text::ToUtf16(shown);
  for (const auto& [at, length] : bad_words->Find(units)) {
    std::fill_n(units.begin() + static_cast<std::ptrdiff_t>(at), length, u'*');
  }
  return text::FromUtf16(units);
}

// Refuses nothing until InitFilterChat has run.
bool IsInvalidRoleName(std::string_view roleName) {
  return bad_words && (bad_words->IsFoundIn(roleName) || refused_names->IsFoundIn(roleName));
}

}  // namespace word_filter
