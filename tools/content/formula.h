#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace content {

// A figure that a row computes from its number or from its other columns:
// "nice(120 * 1.25 ^ (id - 1))".
//
//   + - * / % ^   < <= > >= == !=   ( )
//   min max floor ceil round abs      as usual; round(x, 100) rounds to hundreds
//   nice(x)                           two leading digits, so that people can remember a price
//   if(condition, then, else)
//
// `value` answers names; a name it does not know is an error. Errors are std::runtime_error.
double Evaluate(std::string_view formula,
                const std::function<std::optional<double>(std::string_view)>& value);

// "Cấp [id + 1]" with each bracket replaced by its value.
std::string FillBrackets(std::string_view text,
                         const std::function<std::optional<double>(std::string_view)>& value);

}  // namespace content
