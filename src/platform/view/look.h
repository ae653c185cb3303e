#pragma once

// What every screen is drawn with: the fonts and pictures that content/ui/Theme.view names. They
// lie in "fonts/" and "art/" of the content.
namespace view {

void LoadLook();

}  // namespace view
