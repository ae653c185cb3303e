/*
 * Each Settings points at one JSON value and shares the File that owns the whole tree. Values are
 * fetched through Read, which leaves the caller's fallback alone when there is none and logs a
 * failure with the path and dotted name. Every part reached is noted as asked for, and when the
 * last Settings goes, the File logs the members that nobody reached.
 */
#include "platform/files/settings.h"

#include <set>

#include "platform/core/log.h"
#include "platform/files/resources.h"

namespace resources {

struct Settings::File {
  std::string path;
  json::Value whole;
  // Addresses within `whole`, which therefore must not change once parts of it have been handed
  // out.
  std::set<const json::Value*> asked;

  ~File() { TellUnread(whole, ""); }

  void Tell(std::string_view name, std::string_view problem) const {
    logging::Error("Settings", "{}: {}: {}", path, name, problem);
  }
  void TellUnread(const json::Value& part, const std::string& name) const {
    if (!part.IsObject()) return;
    for (const auto& [word, value] : part.AllMembers()) {
      if (!asked.contains(&value)) {
        Tell(name + word, "nobody asks for this");
      } else {
        // Only parts that were asked for are entered. For {"a":{"b":1}} an unread a is told once,
        // as "a"; if a was asked for and b wasn't, it is "a.b". Lists aren't entered.
        TellUnread(value, name + word + ".");
      }
    }
  }
};

Settings::Settings(std::string_view path)
    : file_(std::make_shared<File>(std::string(path))), value_(&file_->whole) {
  try {
    // On failure the value stays null, so that everything read from it gives its fallback.
    file_->whole = Json(path);
  } catch (const json::Error& error) {
    logging::Error("Settings", "{}", error.what());
  }
}

Settings::Settings(const Settings& whole, const json::Value& part, std::string_view name)
    : file_(whole.file_),
      value_(&part),
      name_(whole.name_.empty() ? name : fmt::format("{}.{}", whole.name_, name)) {
  file_->asked.insert(&part);
}

void Settings::Read(const std::function<void(const json::Value& value)>& read) const {
  if (value_->IsNull()) return;
  try {
    read(*value_);
  } catch (const std::exception& error) {
    file_->Tell(name_, error.what());
  }
}

Settings Settings::operator[](std::string_view name) const {
  // Static, because the Settings returned keeps pointing at it. Chains through missing members
  // thus end in fallbacks.
  static const json::Value none;
  const json::Value* part = &none;
  Read([&](const json::Value& value) { part = &value[name]; });
  return {*this, *part, name};
}

std::vector<Settings> Settings::Items() const {
  std::vector<Settings> items;
  Read([&](const json::Value& value) {
    for (const json::Value& item : value.Items()) {
      // Counted from 1 for the log: the third item of "steps" is "steps.3".
      items.push_back({*this, item, fmt::to_string(items.size() + 1)});
    }
  });
  return items;
}

std::vector<std::pair<std::string, Settings>> Settings::AllMembers() const {
  std::vector<std::pair<std::string, Settings>> members;
  Read([&](const json::Value& value) {
    for (const auto& [name, member] : value.AllMembers()) {
      members.emplace_back(name, Settings(*this, member, name));
    }
  });
  return members;
}

bool Settings::Bool(bool fallback) const {
  Read([&](const json::Value& value) { fallback = value.Bool(); });
  return fallback;
}

int Settings::Int(int fallback) const {
  // The fallback is replaced only once the conversion has succeeded.
  Read([&](const json::Value& value) { fallback = value.Int(); });
  return fallback;
}

float Settings::Number(float fallback) const {
  Read([&](const json::Value& value) { fallback = static_cast<float>(value.Number()); });
  return fallback;
}

Vec2 Settings::Point(Vec2 fallback) const {
  Read([&](const json::Value& value) {
    const json::Value::List& pair = value.Items();
    // Read catches this, so a wrong count is logged and the fallback stays whole.
    if (pair.size() != 2) throw json::Error("expected two numbers");
    fallback = {static_cast<float>(pair[0].Number()), static_cast<float>(pair[1].Number())};
  });
  return fallback;
}

std::string Settings::Text() const {
  std::string text;
  Read([&](const json::Value& value) { text = value.Text(); });
  return text;
}

std::vector<std::string> Settings::Texts() const {
  std::vector<std::string> texts;
  for (const Settings& item : Items()) {
    // An item that fails is logged and left out, and a null one is skipped, so the result can be
    // shorter than the list.
    item.Read([&](const json::Value& value) { texts.push_back(value.Text()); });
  }
  return texts;
}

}  // namespace resources
