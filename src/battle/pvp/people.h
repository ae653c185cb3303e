#pragma once

#include <functional>
#include <string>

// What screens about other players have in common.
namespace people {

std::string Title(int level);  // "Bộ tướng (4)"
std::string Kingdom(int id);

void AskForFriendship(const std::string& userId);

// A letter to somebody who stands fixed on it. The mail screens fill it in; until then nobody can
// write.
inline std::function<void(const std::string& userId)> WriteMail;
inline bool CanWriteMail() {
  return WriteMail != nullptr;
}

}  // namespace people
