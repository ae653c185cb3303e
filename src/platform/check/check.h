#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/view/source.h"

// The check of all templates against their classes, the theme and the pictures.
namespace view {

// What is wrong in any template, each thing once, by file and line.
std::vector<Problem> CheckTemplates();

// Pictures that are named and not loaded.
std::vector<Problem> CheckPictures();

// What does not fit on a screen of 1280 x 720 units: groups and texts that stand out of their
// place, and things to tap that are smaller than a finger.
std::vector<Problem> CheckSizes();

// References of bound classes that neither UI_BIND names nor code fills: whoever uses one fails.
// `headers` is the folder with the classes.
std::vector<Problem> CheckForgottenFields(const std::string& headers);

// What the files of a folder name in quotes, and the content has not: "UI/battle", "art/effects",
// "Sounds/recruit".
std::vector<Problem> CheckPaths(const std::string& folder);

// "GiftsUI::Take": operations that no template calls, of classes that have a template.
std::vector<std::string> UncalledOperations();

// What is wrong with the tags of a rich text; empty when nothing is.
std::string MarkupProblem(std::string_view text);

}  // namespace view
