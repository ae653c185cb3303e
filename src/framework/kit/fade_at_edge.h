#pragma once

#include "platform/core/geometry.h"

class Transform;

// How much of a sign shows near the edge of a view: one that the edge would cut fades instead.
// `part` is what it covers in its own coordinates.
float FadeAtEdge(const Transform& sign, const Rect& part, const Transform& view);

// How much of a sign shows that moves below `cover`, such as a title: it fades before it is cut.
float FadeBelow(const Transform& sign, const Rect& part, const Transform& cover);
