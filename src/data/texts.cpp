#include "data/texts.h"

#include <map>
#include <vector>

#include "platform/core/log.h"
#include "platform/files/files.h"
#include "platform/files/resources.h"
#include "platform/text/unicode.h"

namespace GameAssets {

namespace {

constexpr int kSupportedCharacters = 179;

struct Names {
  const char* upper;
  const char* lower;
};
constexpr Names kLanguages[] = {{"VI", "vi"}, {"EN", "en"}, {"TW", "tw"}, {"TL", "tl"}};

Language language = Language::VI;
TextMap client_texts;
TextMap localize_texts;
std::map<std::string, std::vector<std::string>, std::less<>> extra_texts;
std::unordered_set<char16_t> supported_characters;

std::shared_ptr<const Operation> Load(std::string path, TextMap& texts) {
  texts.clear();
  return files::ReadAsync(path, [path, &texts](std::optional<std::string> bytes) {
    if (bytes) ReadTexts(path, *bytes, texts);
  });
}

}  // namespace

std::string GetClientText(int id) {
  const auto found = client_texts.find(id);
  return found == client_texts.end() ? fmt::format("CommomText_{}", id) : found->second;
}

std::string GetLocalizeText(int id) {
  const auto found = localize_texts.find(id);
  return found == localize_texts.end() ? fmt::format("LocalizeText_{}", id) : found->second;
}

std::string GetExtraText(std::string_view key) {
  const auto found = extra_texts.find(key);
  if (found == extra_texts.end() || found->second.empty()) return std::string(key);
  const size_t index = static_cast<size_t>(language);
  return found->second[index < found->second.size() ? index : 0];
}

const std::unordered_set<char16_t>& SupportedCharacters() {
  return supported_characters;
}

void ReadTexts(std::string_view path, std::string_view bytes, TextMap& texts) {
  const auto take = [&](size_t count) {
    uint32_t value = 0;
    for (size_t i = 0; i < count; ++i) value = value << 8 | static_cast<uint8_t>(bytes[i]);
    bytes.remove_prefix(count);
    return value;
  };
  texts.reserve(texts.size() + bytes.size() / 32);
  while (!bytes.empty()) {
    if (bytes.size() < 6) {
      logging::Error("Texts", "{} ends inside a text", path);
      return;
    }
    const int id = static_cast<int>(take(4));
    const int16_t size = static_cast<int16_t>(take(2));
    const size_t length = size > 0 ? static_cast<size_t>(size) : 0;
    if (length > bytes.size()) {
      logging::Error("Texts", "{} ends inside text {}", path, id);
      return;
    }
    texts.insert_or_assign(id, std::string(bytes.substr(0, length)));
    bytes.remove_prefix(length);
  }
}

Task ReadAsync(std::string path, TextMap& texts) {
  co_await Load(std::move(path), texts);
}

void SetLanguage(Language chosen) {
  language = chosen;
}

void ReadInitialTexts() {
  extra_texts.clear();
  try {
    const json::Value json = resources::Json("Texts/extra_texts");
    for (const json::Value& row : json["Rows"].Items()) {
      std::vector<std::string> values;
      for (const json::Value& value : row["Values"].Items()) values.push_back(value.Text());
      if (!extra_texts.try_emplace(row["Id"].Text(), std::move(values)).second) {
        logging::Error("Texts", "extra text {} stands twice", row["Id"].Text());
        return;
      }
    }
  } catch (const std::exception& error) {
    logging::Error("Texts", "extra texts: {}", error.what());
  }
}

Task ReadAllTexts() {
  const Names names = kLanguages[static_cast<size_t>(language)];
  co_await files::All({
      Load(fmt::format("Texts/ClientText_{}.bytes", names.upper), client_texts),
      Load(fmt::format("Excels/localization_{}.bytes", names.lower), localize_texts),
  });
  const std::u16string units = text::ToUtf16(GetClientText(kSupportedCharacters));
  supported_characters = {units.begin(), units.end()};
}

}  // namespace GameAssets
