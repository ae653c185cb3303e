#pragma once

#include <string>

#include "platform/core/object.h"

// What the screens before the game offer alike.
namespace launch_pages {

std::string VersionLine();
// A build without that page has no button to it.
void HideDeadLinks(Object& screen);
void ShowPrivacy();
void ShowPolicy();

}  // namespace launch_pages
