#pragma once

// What the rules compute with: single precision, as the server does. A test builds them with a
// number in its place that takes every step by itself.
#ifndef RULES_REAL
#define RULES_REAL float
#endif

namespace DataHelper {
using Real = RULES_REAL;
}
