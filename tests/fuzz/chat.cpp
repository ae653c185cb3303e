// Whatever another player says in the chat: what stays of it can't pose as more than a line of his.

#include "platform/text/markup.h"
#include "protocol/sync/by_players.h"

namespace {

void Check(bool holds) {
  if (!holds) __builtin_trap();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const std::string written(reinterpret_cast<const char*>(data), size);
  const std::string kept = by_players::ChatLine(written);
  Check(by_players::ChatLine(kept) == kept);

  const text::Look look{.size = 20};
  const text::Marked line = text::ReadMarkup(kept, look);
  Check(line.text.find('\n') == std::string::npos && line.text.find('\r') == std::string::npos);
  for (const text::Span& span : line.spans) {
    Check(span.sprite < 0 && span.look.size == look.size && !span.look.bold &&
          !span.look.underline);
  }
  for (const std::string& link : line.links) {
    Check(link.starts_with("equip|") || link.starts_with("fightscript|"));
  }

  const text::Marked name = text::ReadMarkup(by_players::Name(written), look);
  Check(name.spans.size() == 1 && name.links.empty() && name.text.find('\n') == std::string::npos);
  return 0;
}
