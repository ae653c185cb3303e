#pragma once

#include "platform/view/source.h"

// What every screen is drawn with: the fonts and pictures that content/ui/Theme.view names. They
// lie in "fonts/" and "art/" of the content.
namespace view {

void LoadLook();

// Only the colours that texts call by name, from the theme's lines.
void NameColors(const std::vector<Line>& theme);

}  // namespace view
