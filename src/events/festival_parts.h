#pragma once

#include <cstdint>
#include <string>

// What the windows of several festivals share.

// "Trần Hưng Đạo (Thiên Trường)", the name in the colour of his gifts; empty without a hero.
std::string HeroAndLand(int32_t heroId);
