/*
 * Gives tests real fonts from the system's font folder under the names that styles ask for.
 * LoadSampleFonts() hands ReadFontFile() to text::LoadFonts() as the reader of its paths.
 */
#pragma once

#include <fstream>
#include <sstream>
#include <stdexcept>

#include "platform/text/fonts.h"

// The game's fonts, from the packages that the content takes them from.
inline std::string ReadFontFile(const std::string& path) {
  std::ifstream file("/usr/share/fonts/" + path, std::ios::binary);
  // A missing file throws, so that it cannot pass for an empty font.
  if (!file) throw std::runtime_error("no such file");
  return (std::ostringstream() << file.rdbuf()).str();
}

inline void LoadSampleFonts() {
  text::LoadFonts({{"body", false, false, "truetype/noto/NotoSans-Regular.ttf"},
                   {"body", true, false, "truetype/noto/NotoSans-Bold.ttf"},
                   {"title", false, false, "opentype/ebgaramond/EBGaramond12-Regular.otf"},
                   {"other", false, false, "truetype/droid/DroidSansFallbackFull.ttf"}},
                  ReadFontFile);
}
