#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/core/object.h"
#include "platform/view/design.h"

namespace view {

// Which line an object comes from.
using Origins = std::unordered_map<const Object*, Place>;

// Makes the objects of a design, fills the fields of its classes and connects its handlers.
std::unique_ptr<Object> Build(const Design& design, std::vector<Problem>& problems,
                              Origins* origins = nullptr);

}  // namespace view
