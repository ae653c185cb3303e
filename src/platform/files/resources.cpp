/*
 * Resources are found by trying a path with several endings and come as bytes, text or JSON; a
 * missing one gives an empty result. Callbacks that free unused things are kept in the World and
 * run in the order they were added.
 */
#include "platform/files/resources.h"

#include "platform/core/world.h"
#include "platform/files/files.h"

namespace resources {
namespace {

struct Keepers {
  std::vector<std::function<void()>> all;
};

}  // namespace

std::optional<std::string> Bytes(std::string_view path) {
  for (const std::string_view ending : {"", ".json", ".txt", ".bytes"}) {
    const std::string file = std::string(path).append(ending);
    if (files::Exists(file)) return files::Read(file);
  }
  return std::nullopt;
}

std::string Text(std::string_view path) {
  return Bytes(path).value_or(std::string());
}

json::Value Json(std::string_view path) {
  const std::optional<std::string> text = Bytes(path);
  if (!text) return {};
  try {
    return json::Parse(*text);
  } catch (const json::Error& error) {
    // Thrown again with the path, which the caller needs to find the file.
    throw json::Error(fmt::format("{}: {}", path, error.what()));
  }
}

void DropUnused() {
  // A keeper must not add another one here, as the list would grow while it is walked.
  for (const auto& keeper : World::Instance().Part<Keepers>().all) keeper();
}

void WhenDroppingUnused(std::function<void()> keeper) {
  World::Instance().Part<Keepers>().all.push_back(std::move(keeper));
}

}  // namespace resources
