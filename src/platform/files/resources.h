#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "platform/json/json.h"

// Built-in resources by path, the ending left out: "Intro/steps". A missing one is no error.
namespace resources {

std::optional<std::string> Bytes(std::string_view path);

// The empty text when there is none.
std::string Text(std::string_view path);

// Null when there is none, so that every member reads as its default. Throws when it is there and
// no JSON.
json::Value Json(std::string_view path);

// Frees what is loaded and used by nobody, when memory runs short or much was closed.
void DropUnused();
// Whoever keeps loaded things is told here; `keeper` must live as long as the world.
void WhenDroppingUnused(std::function<void()> keeper);

}  // namespace resources
