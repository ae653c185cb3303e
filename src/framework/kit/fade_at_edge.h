#pragma once

#include "platform/core/geometry.h"

class Transform;

// How much of a sign shows near the edge of a view: one that the edge would cut fades instead.
// `part` is what it covers in its own coordinates.
float FadeAtEdge(const Transform& sign, const Rect& part, const Transform& view);

// The same for one that moves below something, such as a title, which would half cover it.
float FadeBelow(const Transform& sign, const Rect& part, const Transform& cover);
