#pragma once

#include <memory>
#include <vector>

#include "platform/core/object.h"
#include "platform/view/design.h"

namespace view {

// Makes the objects of a design, fills the fields of its classes and connects its handlers.
std::unique_ptr<Object> Build(const Design& design, std::vector<Problem>& problems);

}  // namespace view
