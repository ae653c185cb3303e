#pragma once

#include "framework/ui_controller.h"

// Makes a message's board as high as its words need; short ones keep some room around them, and a
// very long one is drawn smaller, so that its button stays on the screen.
void FitMessage(const UIController& dialog);
