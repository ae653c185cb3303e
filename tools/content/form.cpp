/*
 * Writes the shape of the content as one text: columns of tables, rows, keys of events, names and
 * arguments of texts, then parts of the story, the help and the guide. Inputs whose order means
 * nothing are put in a fixed order, so equal content gives equal text. The words of the client
 * texts are left out, so rewording one changes nothing here.
 */
#include "form.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "platform/json/json.h"
#include "rules.h"

namespace content {

std::string Form(TableCompiler& compiler, const std::set<std::string>& rows_of_templates,
                 const ClientTexts& texts, std::string_view story, std::string_view help,
                 std::string_view guide) {
  std::string form;
  for (const tables::Table& table : tables::All()) {
    if (!table.loaded) continue;
    form += fmt::format("table {}\n", table.name);
    for (const tables::Column& column : table.columns) {
      // The kinds are written as numbers, so reordering their enums changes the form too.
      form += fmt::format("  {} {} {} {} {} {}\n", column.name, static_cast<int>(column.kind),
                          static_cast<int>(column.meaning), column.refers_to, column.or_none,
                          column.unread);
    }
  }
  form += RowsOfCode();
  for (const std::string& row : rows_of_templates) form += row + '\n';
  auto events = compiler.Remarks("EventInfo", "key");
  // Sorted, so that moving a row in the table changes nothing.
  std::ranges::sort(events);
  for (const auto& [id, key] : events) {
    form += fmt::format("event {} {}\n", id, key);
  }
  for (const ClientText& text : texts.texts) {
    form += fmt::format("text {} {}", text.id, text.name);
    // Cuts an argument at its question mark: "count?x" leaves "count", and one without a mark
    // stays whole.
    for (const std::string& each : text.arguments) form += ' ' + each.substr(0, each.find('?'));
    form += '\n';
  }
  // Who says a line of the story, and what it is given.
  const json::Value steps = json::Parse(story);
  for (const json::Value& step : steps["Steps"].Items()) {
    // Steps in which nobody speaks leave no line.
    if (!step.Has("Message")) continue;
    for (const char* part : {"Message", "MsgType", "MsgParams", "NPC", "NPCName", "HeroId"}) {
      form += json::Write(step[part]) + ' ';
    }
    form += '\n';
  }
  form.append(help) += '\n';
  // What the guide says of each quest, however it is indented and ordered.
  const auto says = nlohmann::json::parse(guide);
  // The parser keeps the keys of an object sorted, and dump writes each quest on one line.
  for (const auto& quests : says) {
    for (const auto& quest : quests) form += quest.dump() + '\n';
  }
  return form;
}

}  // namespace content
