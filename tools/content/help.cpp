/*
 * Turns a sheet that is read from top to bottom into numbered texts and JSON that refers to them
 * by number. ReadTopics first gathers the rows into topics and sections; ReadHelp then numbers a
 * topic's name, its section titles and its paragraphs in that order. This order makes titles, and
 * the paragraphs of a section, unbroken runs that two numbers can describe.
 */
#include "help.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/json/json.h"

namespace content {

namespace {

struct Section {
  std::string title;
  std::vector<std::string> texts;
  std::vector<int> later;  // positions of paragraphs that are not shown yet
};
struct Topic {
  std::string name;
  std::vector<Section> sections;
};

std::vector<Topic> ReadTopics(const Sheet& sheet, Problems& problems) {
  std::vector<Topic> topics;
  for (const SheetRow& row : sheet.rows) {
    const std::string& part = row.cells[0];
    const std::string& text = row.cells.back();
    if (text.empty()) problems.push_back({sheet.file, row.line, "has no text"});
    const bool in_topic = !topics.empty();
    // A new topic starts without sections, so a text right after it fits nowhere and is reported,
    // rather than joining the topic before.
    const bool in_section = in_topic && !topics.back().sections.empty();
    if (part == "topic") {
      topics.push_back({text, {}});
    } else if (part == "section" && in_topic) {
      topics.back().sections.push_back({text, {}, {}});
    } else if ((part == "text" || part == "later") && in_section) {
      Section& section = topics.back().sections.back();
      // The position is taken before the text is added, so it counts from 0 within the section.
      if (part == "later") section.later.push_back(static_cast<int>(section.texts.size()));
      section.texts.push_back(text);
    } else {
      problems.push_back({sheet.file, row.line,
                          fmt::format("\"{}\" does not fit here: a topic has sections, a section "
                                      "texts, some of them for later",
                                      part)});
    }
  }
  return topics;
}

}  // namespace

Help ReadHelp(const Sheet& sheet, Problems& problems) {
  Help help;
  const auto number = [&](const std::string& text) {
    // Numbers follow from the length of the list: they start at 1, run on across topics and have
    // no gaps.
    help.texts.push_back({static_cast<int>(help.texts.size()) + 1, text, sheet.file, sheet.line});
    return help.texts.back().id;
  };
  json::Value topics;
  for (const Topic& topic : ReadTopics(sheet, problems)) {
    json::Value entry;
    entry.Set("Name", number(topic.name));
    // Titles and paragraphs are given as runs of numbers.
    const int first = static_cast<int>(help.texts.size()) + 1;
    // For two sections with two and one paragraphs, the name is 1, the titles 2 and 3, the
    // paragraphs 4 to 6. Sections becomes [2,3] and Texts [4,5,6,6].
    for (const Section& section : topic.sections) number(section.title);
    entry.Set("Sections", json::Value::List{first, static_cast<int>(help.texts.size())});
    json::Value texts, removed;
    for (size_t i = 0; i < topic.sections.size(); ++i) {
      const Section& section = topic.sections[i];
      const int begin = static_cast<int>(help.texts.size()) + 1;
      for (const std::string& text : section.texts) number(text);
      texts.Add(begin);
      texts.Add(static_cast<int>(help.texts.size()));
      if (section.later.empty()) continue;
      json::Value left_out, ids;
      // With begin at 4, the paragraph at position 1 is text 5.
      for (const int position : section.later) ids.Add(begin + position);
      left_out.Set("SectionIdx", static_cast<int>(i));
      left_out.Set("TextIds", std::move(ids));
      removed.Add(std::move(left_out));
    }
    entry.Set("Texts", std::move(texts));
    if (!removed.IsNull()) entry.Set("Removed", std::move(removed));
    topics.Add(std::move(entry));
  }
  json::Value all;
  all.Set("Topics", std::move(topics));
  help.topics = json::Write(all);
  return help;
}

}  // namespace content
