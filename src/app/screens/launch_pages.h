#pragma once

#include <string>

#include "platform/core/object.h"

// What the screens before the game offer alike.
namespace launch_pages {

std::string VersionLine();
// Hides the button to the privacy page in a build without that page.
void HideDeadLinks(Object& screen);
void ShowPrivacy();
void ShowPolicy();

}  // namespace launch_pages
