#pragma once

#include <string>
#include <string_view>

// An MD5 digest in lower-case hexadecimal digits. For names that others already know in this form,
// such as a device's id; never to keep something secret or unchanged.
std::string Md5(std::string_view bytes);
