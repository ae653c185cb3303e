#pragma once

#include "framework/ui_controller.h"

// Makes a message's board as high as its words need; short ones keep some room around them.
void FitMessage(const UIController& dialog);
