#pragma once

#include "framework/ui_controller.h"

// Makes a dialog's board as high as the first few rows of a list on its paper, so that one row
// doesn't stand on an empty page. `place` is where the list stands in the dialog's body.
void FitList(const UIController& dialog, Object& place, int rows, float row_height);
