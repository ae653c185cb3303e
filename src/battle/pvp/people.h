#pragma once

#include <string>

// What screens about other players have in common.
namespace people {

std::string Title(int level);  // "Bộ tướng (4)"
std::string Kingdom(int id);

void AskForFriendship(const std::string& userId);

void WriteMail(const std::string& userId);  // a letter whose receiver stands fixed

}  // namespace people
