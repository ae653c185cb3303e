#pragma once

#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

// Names as people read them in reports.
namespace view {

// "Label", "number", "yes or no".
std::string NameOf(const std::type_info& type);
// Without namespaces: "ui::Label" is "Label".
std::string_view ShortName(std::string_view name);

// The known name that is most like the one written; empty when none comes near.
std::string_view Nearest(std::string_view written, std::span<const std::string_view> known);
// ", did you mean \"tabs\"?" or nothing.
std::string Hint(std::string_view written, std::span<const std::string_view> known);

}  // namespace view
