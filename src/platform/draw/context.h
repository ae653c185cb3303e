#pragma once

#include <cstddef>

// The graphics context that everything is drawn with. Whoever has the window tells of it here;
// until then, and after a loss, drawing goes nowhere and everything else works on.
namespace draw {

// An OpenGL ES 3 context is current on this thread: what was loaded or drawn into is made there
// anew.
void OpenContext();

// The context has gone, or is about to, with all it held.
void CloseContext();

bool HasContext();

// What the pictures take that the context holds now, without their smaller forms.
size_t PictureBytes();

// Frees what the pictures take there that the last frame did without; each is loaded again when
// something is next drawn with it. For a change of scenes.
void DropPictures();

// Empty functions in place of the driver's, to measure our own work.
void OpenNullContext();

}  // namespace draw
