#pragma once

#include <string>

// What the screens before the game offer alike.
namespace launch_pages {

std::string VersionLine();
void ShowPrivacy();
void ShowPolicy();

}  // namespace launch_pages
