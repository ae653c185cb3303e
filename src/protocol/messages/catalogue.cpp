/*
 * Finds commands by id and prints a request as one line. Print walks the fields that the command
 * describes, fetches each value from the payload by its key, and Show words it by its kind.
 */
#include "protocol/messages/catalogue.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

namespace messages {
namespace {

std::string Show(const wire::Value& value) {
  if (value.IsNone()) return "none";
  if (value.IsBoolean()) return value.Boolean() ? "true" : "false";
  if (value.IsInt()) return fmt::to_string(value.Int());
  if (value.IsLong()) return fmt::to_string(value.Long());
  if (value.IsText()) return fmt::format("\"{}\"", value.Text());
  if (value.IsIntArray()) return fmt::format("{}", value.Ints());
  if (value.IsBlock()) return fmt::format("{} bytes", value.Block().size());
  return fmt::format("{} elements", value.Count());
}

}  // namespace

const Command* FindCommand(int32_t id) {
  const auto commands = Commands();
  // A binary search, which needs Commands() sorted by id. An id in a gap lands on the next larger
  // one, and the comparison below turns that into null.
  const auto found = std::ranges::lower_bound(commands, id, {}, &Command::id);
  return found != commands.end() && found->id == id ? &*found : nullptr;
}

std::string Print(const Command& command, const MsgDecode& payload) {
  std::string line(command.name);
  const char* separator = " ";
  for (const Field& field : command.fields) {
    // A formation is one field with a key for each troop.
    const int32_t last = field.type == "formation" ? field.key + 6 : field.key;
    // A formation at key 3 runs from 3 to 9, matching the seven roles that AddForce writes, each
    // under the same field name. Other fields run once.
    for (int32_t key = field.key; key <= last; ++key) {
      const wire::Value value = MsgDecodeExt::tryGetObject(payload, key);
      const std::string shown = field.secret && !value.IsNone() ? "(secret)" : Show(value);
      // The exchange gives a space before the first value and a comma before the later ones.
      line += fmt::format("{}{} {}", std::exchange(separator, ", "), field.name, shown);
    }
  }
  return line;
}

}  // namespace messages
