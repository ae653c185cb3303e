#pragma once

#include <optional>
#include <string>
#include <string_view>

// Small files that are written whole. After a crash, a full disk or a failure in the middle the old
// content is still there.
namespace durable {

// Readable by its owner only. On the disk when it returns true; otherwise the reason is logged.
// With `keep_previous` the content before stays beside it, under the name that Previous gives.
bool Write(const std::string& path, std::string_view bytes, bool keep_previous = false);
std::string Previous(const std::string& path);

// None when there is no such file; also when it can't be read, which is logged.
std::optional<std::string> Read(const std::string& path);

}  // namespace durable
