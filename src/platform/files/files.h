#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/task.h"

// What the game comes with and what it has downloaded, by path: "Excels/HeroInfo.bytes".
namespace files {

// Folders in which paths are looked up, the first that has the file wins: newer content stands
// before that of the build.
void SetFolders(std::vector<std::string> folders);

// Single files that stand before those of all folders: where each path is found on the disk.
void SetNewer(std::map<std::string, std::string, std::less<>> files);
// Those below a folder, "ui/"; and how often any have been set.
std::map<std::string, std::string, std::less<>> NewerBelow(std::string_view folder);
int NewerVersion();

bool Exists(std::string_view path);
// Throws when there is no such file.
std::string Read(std::string_view path);

// Reads beside the game and hands the bytes in on the main thread, in the next frame that finds
// them ready; none when the file can't be read, which is logged. The operation is done after that.
using Received = std::function<void(std::optional<std::string> bytes)>;
std::shared_ptr<const Operation> ReadAsync(std::string path, Received received);

// Done when all of them are.
std::shared_ptr<const Operation> All(std::vector<std::shared_ptr<const Operation>> operations);

}  // namespace files
