#pragma once

#include <optional>
#include <string>
#include <string_view>

// Templates name texts that stand elsewhere: text=@heroes/might,
// entries="@SoldierInfo/2|@SoldierInfo/3".
namespace view {

// Finds a text by its name; none when nothing has it.
using TextByName = std::optional<std::string> (*)(std::string_view name);

// Until there is one, the names stay as they are written. Called again when there are other texts:
// what was made with the earlier ones is then made anew.
void SetNamedTexts(TextByName find);

}  // namespace view
