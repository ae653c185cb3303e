/*
 * Turns tags in players' text into plain letters by replacing each "<" with a sign that looks like
 * it. Letter does just that, and Name also joins the lines. ChatLine takes a line apart, puts back
 * the tags of the calls and links it recognises, and sends the text around and inside them through
 * Plain. SyncName and SyncLetter apply the cleaning directly after each sync of their string.
 */
#include "protocol/sync/by_players.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <string_view>

#include "platform/text/unicode.h"

namespace by_players {
namespace {

constexpr std::string_view kSign = "‹";  // looks like what begins a tag

// Takes what stands at the beginning, or nothing.
bool Take(std::string_view& rest, std::string_view wanted) {
  if (!rest.starts_with(wanted)) return false;
  rest.remove_prefix(wanted.size());
  return true;
}

// Returns what stands before `end` and moves `rest` past it. When `end` is missing, `rest` stays
// untouched.
std::optional<std::string_view> TakeUntil(std::string_view& rest, std::string_view end) {
  const size_t at = rest.find(end);
  if (at == std::string_view::npos) return std::nullopt;
  const std::string_view taken = rest.substr(0, at);
  rest.remove_prefix(at + end.size());
  return taken;
}

std::string Plain(std::string_view written) {
  return Name(std::string(written));
}

std::optional<int32_t> Number(std::string_view field) {
  int32_t number = 0;
  const auto read = std::from_chars(field.data(), field.data() + field.size(), number);
  // The whole field must be the number: "12" passes, while "", "12a", "+12" and values too large
  // for 32 bits give none.
  const bool whole = read.ec == std::errc() && read.ptr == field.data() + field.size();
  return whole ? std::optional(number) : std::nullopt;
}

// Numbers between bars. No equipment has larger ones; what counts with them can't overflow.
bool AreNumbers(std::string_view fields, size_t fewest, size_t most) {
  constexpr int32_t kLargest = 9'999'999;
  size_t count = 0;
  // Runs once more than there are bars, so "5|7" counts 2. An empty field, as in "5||7", fails in
  // Number.
  for (bool more = true; more; ++count) {
    const size_t end = fields.find('|');
    const std::optional<int32_t> number = Number(fields.substr(0, end));
    if (!number || *number < -kLargest || *number > kLargest) return false;
    more = end != std::string_view::npos;
    if (more) fields.remove_prefix(end + 1);
  }
  return count >= fewest && count <= most;
}

// Accepts "equip|" with 2 to 12 numbers, or "fightscript|" with a number, a bar and a player's id
// of letters, digits, "-" and "_". A quote or an angle bracket never passes, so ChatLine can put
// the target back into its tag unchanged.
bool IsSound(std::string_view link) {
  if (Take(link, "equip|")) return AreNumbers(link, 2, 12);
  if (!Take(link, "fightscript|")) return false;
  const size_t bar = link.find('|');
  if (bar == std::string_view::npos) return false;
  const std::string_view player = link.substr(bar + 1);
  const auto letter = [](char c) {
    return std::isalnum(static_cast<unsigned char>(c)) != 0 || c == '-' || c == '_';
  };
  return Number(link.substr(0, bar)) && !player.empty() && std::ranges::all_of(player, letter);
}

bool IsColor(std::string_view written) {
  const auto hex = [](char c) { return std::isxdigit(static_cast<unsigned char>(c)) != 0; };
  return written.size() <= 8 && std::ranges::all_of(written, hex);
}

// The words of a link, of which a part may be coloured.
std::string Words(std::string_view rest) {
  constexpr std::string_view kColor = "<color=#", kEnd = "</color>";
  std::string words;
  // Each round takes one complete coloured part: of "ab<color=#FF0000>c</color>d" both tags stay,
  // while ab, c and d are cleaned separately.
  for (size_t at; (at = rest.find(kColor)) != std::string_view::npos;) {
    std::string_view after = rest.substr(at + kColor.size());
    const auto color = TakeUntil(after, ">");
    const auto inside = color && IsColor(*color) ? TakeUntil(after, kEnd) : std::nullopt;
    // A bad colour or a missing end stops the search, and the last Plain turns this tag and all
    // that follows into plain letters.
    if (!inside) break;
    words += Plain(rest.substr(0, at)).append(kColor).append(*color).append(">");
    words += Plain(*inside).append(kEnd);
    rest = after;
  }
  return words + Plain(rest);
}

// A call is a line framed as a whole by one of the two colours and italics. The frame comes off,
// the words are cleaned, and the frame goes back on. None means that the line isn't a call.
std::optional<std::string> Call(std::string_view line) {
  for (const std::string_view color : {kOffers, kSeeks}) {
    const std::string begin = fmt::format("<color={}><i>", color);
    constexpr std::string_view kEnd = "</i></color>";
    if (!line.starts_with(begin) || !line.ends_with(kEnd)) continue;
    line.remove_prefix(begin.size());
    // Beginning and end were both tested on the whole line, so min keeps the removal within what
    // is left.
    line.remove_suffix(std::min(kEnd.size(), line.size()));
    return begin + Plain(line).append(kEnd);
  }
  return std::nullopt;
}

}  // namespace

std::string Letter(std::string written) {
  // The sign takes three bytes in UTF-8 where "<" took one; the search continues behind it.
  for (size_t at = 0; (at = written.find('<', at)) != std::string::npos; at += kSign.size()) {
    written.replace(at, 1, kSign);
  }
  return written;
}

std::string Name(std::string written) {
  // Each character becomes its own space, so "\r\n" leaves two.
  std::ranges::replace_if(written, [](char c) { return c == '\n' || c == '\r'; }, ' ');
  return Letter(std::move(written));
}

std::string ChatLine(const std::string& sent) {
  constexpr size_t kLongest = 128;  // 16-bit units: clients write no longer ones
  // Cut before anything is parsed, so a link whose end lies beyond the limit counts as unfinished.
  const std::string_view written = text::Utf16Prefix(sent, kLongest);
  // Tags inside a call, links included, become plain letters, since Call cleans all its words.
  if (auto call = Call(written)) return *std::move(call);
  constexpr std::string_view kLink = "<link=\"";
  std::string line;
  std::string_view rest = written;
  for (size_t at; (at = rest.find(kLink)) != std::string_view::npos;) {
    line += Plain(rest.substr(0, at));
    rest.remove_prefix(at);
    // Parses ahead on a second view, so that `rest` still stands at the link if it proves unsound.
    std::string_view link = rest.substr(kLink.size());
    const auto target = TakeUntil(link, "\">");
    const auto words = target && IsSound(*target) ? TakeUntil(link, "</link>") : std::nullopt;
    if (words) {
      line.append(kLink).append(*target).append("\">").append(Words(*words)).append("</link>");
      rest = link;
    } else {
      // Gives up only the "<" and searches on right behind it, so a sound link within a broken one
      // is still found.
      line += kSign;
      rest.remove_prefix(1);
    }
  }
  return line + Plain(rest);
}

}  // namespace by_players

void SyncName::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  // The sync comes first, so that Rewrite meets the new text.
  SyncString::OnSync(data, tracker);
  Rewrite(by_players::Name);
}

void SyncLetter::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  SyncString::OnSync(data, tracker);
  Rewrite(by_players::Letter);
}
