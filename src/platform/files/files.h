#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/task.h"

// What the game comes with, by path: "ui/Theme.view"; and data that may be newer than the game.
namespace files {

// Folders in which paths are looked up, the first that has the file wins.
void SetFolders(std::vector<std::string> folders);

bool Exists(std::string_view path);
// Throws when there is no such file.
std::string Read(std::string_view path);

// Files that were downloaded, by the paths of those whose place they take: where each is found on
// the disk. Only what is read beside the game can be newer: the first screens must come up whatever
// has been published.
void SetNewer(std::map<std::string, std::string, std::less<>> files);

// Reads beside the game and hands the bytes in on the main thread, in the next frame that finds
// them ready; none when the file can't be read, which is logged. The operation is done after that.
// Whoever receives them says whether they are of any use. If not, and they had been downloaded, he
// is given those that the game came with.
using Received = std::function<bool(std::optional<std::string> bytes)>;
std::shared_ptr<const Operation> ReadAsync(std::string path, Received received);

// An operation that is done when all of `operations` are.
std::shared_ptr<const Operation> All(std::vector<std::shared_ptr<const Operation>> operations);

}  // namespace files
