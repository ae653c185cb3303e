#pragma once

#include "tables.h"

namespace content {

// Names by which the client asks for pictures and those that our art has, as JSON:
// {"item11":"incense-short"}. From the column #art of the tables and from sheets "Picture", whose
// rows have a name, for a run of numbers with [id] in it, and a picture. `art` has the atlases.
std::string PictureNames(TableCompiler& tables, const std::vector<Sheet>& sheets,
                         const std::string& art, Problems& problems);

}  // namespace content
