#pragma once

#include <string>
#include <string_view>

// What players write reaches other players: bad words are masked, and some names refused.
namespace word_filter {

// From the saved list and the build's own words; at the first call, and when the list is new.
void InitFilterChat(bool updated);
// Saves the server's list, a word a line, as far as it can be kept ready.
void TakeBadWords(std::string_view list);

// Only what the fonts can show: an accented letter that they lack becomes its base letter, anything
// else goes.
std::string FilterCharacters(std::string_view text);
// The same as FilterCharacters, with stars for each bad word.
std::string GetFilteredInputString(std::string_view text);
bool IsInvalidRoleName(std::string_view roleName);

}  // namespace word_filter
