/*
 * Keeps the game's texts in memory and answers lookups by number or key. ReadInitialTexts fills
 * the extra texts from a bundled resource, with all languages side by side. ReadAllTexts loads the
 * client and localised texts for the chosen language only, so a change of language reaches those
 * after another load. Both numbered kinds are TextMaps, which keep the file as it came and an
 * index sorted for binary search.
 */
#include "data/texts.h"
#include "texts/common.h"

#include <map>
#include <vector>

#include "data/named_texts.h"
#include "data/player_settings.h"
#include "data/tables/row.h"
#include "platform/core/log.h"
#include "platform/files/files.h"
#include "platform/files/resources.h"
#include "platform/text/unicode.h"
#include "platform/view/named_texts.h"
#include "protocol/wire/bytes.h"

namespace GameAssets {

namespace {

constexpr int kSupportedCharacters = 179;

TextMap client_texts;
TextMap localize_texts;
// The values of a key stand in the order of kLanguages. The transparent comparison lets a
// string_view be looked up without building a string.
std::map<std::string, std::vector<std::string>, std::less<>> extra_texts;
std::unordered_set<char16_t> supported_characters;

// As an index. Vietnamese until one was chosen.
size_t ChosenLanguage() {
  const int chosen = PlayerSettings::SelectedLanguage;
  return chosen >= 0 && chosen < static_cast<int>(std::size(kLanguages))
             ? static_cast<size_t>(chosen)
             : 0;
}

// The map is emptied at once, so until the file has come lookups give the fallback with the
// number. `texts` is held by reference and must outlive the read.
std::shared_ptr<const Operation> Load(std::string path, TextMap& texts) {
  texts.Clear();
  return files::ReadAsync(path, [path, &texts](std::optional<std::string> bytes) {
    return bytes && !bytes->empty() && texts.Read(path, std::move(*bytes));
  });
}

}  // namespace

std::string GetClientText(int id) {
  const auto found = client_texts.Find(id);
  return found ? std::string(*found) : fmt::format("CommomText_{}", id);
}

std::string GetLocalizeText(int id) {
  // This number comes from the row that OrUnknown gives for an id without one.
  if (id == tables::kUnknownText) return texts::Unknown();
  const auto found = localize_texts.Find(id);
  return found ? std::string(*found) : fmt::format("LocalizeText_{}", id);
}

std::string GetExtraText(std::string_view key) {
  const auto found = extra_texts.find(key);
  if (found == extra_texts.end() || found->second.empty()) return std::string(key);
  const size_t index = ChosenLanguage();
  // A key with fewer values than languages falls back to its first: with two values and index 3,
  // value 0 is taken.
  return found->second[index < found->second.size() ? index : 0];
}

const std::unordered_set<char16_t>& SupportedCharacters() {
  return supported_characters;
}

bool TextMap::Read(std::string_view path, std::string bytes) {
  bytes_ = std::move(bytes);
  entries_.clear();
  bool in_order = true, ends_well = true;
  VrekBinaryReader reader({reinterpret_cast<const uint8_t*>(bytes_.data()), bytes_.size()});
  try {
    while (reader.available() > 0) {
      const int32_t id = reader.ReadInt32BE();
      const int16_t size = std::max<int16_t>(reader.ReadInt16BE(), 0);
      // A position rather than a view is kept, because moving a TextMap can move the characters of
      // a short string.
      const auto begin = static_cast<uint32_t>(reader.Position());
      reader.Take(size);
      // Equal numbers also count as out of order, so the index is sorted unless the numbers
      // strictly rise.
      in_order = in_order && (entries_.empty() || entries_.back().id < id);
      // Comes after Take, so a text that is cut off gets no entry.
      entries_.push_back({id, begin, static_cast<uint32_t>(size)});
    }
  } catch (const wire::DecodeError&) {
    logging::Error("Texts", "{} ends inside a text; {} are read", path, entries_.size());
    ends_well = false;
  }
  if (in_order) return ends_well;
  // The position breaks ties. Numbers 5, 3, 5 become 3, 5, 5 with the later 5 last, which is the
  // one Find takes.
  std::sort(entries_.begin(), entries_.end(), [](const Entry& a, const Entry& b) {
    return std::tie(a.id, a.begin) < std::tie(b.id, b.begin);
  });
  return ends_well;
}

void TextMap::Clear() {
  bytes_.clear();
  entries_.clear();
}

// Looks for the first entry above `id` and steps back one, to the last entry with that number if
// there is one. The view is valid until the map is read again, cleared or moved.
std::optional<std::string_view> TextMap::Find(int id) const {
  const auto after =
      std::upper_bound(entries_.begin(), entries_.end(), id,
                       [](int wanted, const Entry& entry) { return wanted < entry.id; });
  if (after == entries_.begin() || (after - 1)->id != id) return std::nullopt;
  return std::string_view(bytes_).substr((after - 1)->begin, (after - 1)->size);
}

std::string GetTextPathLocalize(std::string_view table) {
  return fmt::format("Texts/{}_{}.bytes", table, kLanguages[ChosenLanguage()]);
}

Task ReadAsync(std::string path, TextMap& texts) {
  // The file may still come when the task, and with it `texts`, has gone.
  const auto read = std::make_shared<TextMap>();
  co_await files::ReadAsync(path, [path, read](std::optional<std::string> bytes) {
    return bytes && read->Read(path, std::move(*bytes));
  });
  // Assigned even when the read failed, so a missing file leaves `texts` empty rather than with
  // its old content.
  texts = std::move(*read);
}

void ReadInitialTexts() {
  extra_texts.clear();
  try {
    const json::Value json = resources::Json("Texts/extra_texts");
    for (const json::Value& row : json["Rows"].Items()) {
      if (!extra_texts.try_emplace(row["Id"].Text(), row["Values"].Texts()).second) {
        logging::Error("Texts", "extra text {} stands twice", row["Id"].Text());
        // The first text of the key stays, and the rows after the second are not read.
        return;
      }
    }
  } catch (const std::exception& error) {
    logging::Error("Texts", "extra texts: {}", error.what());
  }
}

Task ReadAllTexts() {
  const std::string language = text::Lower(kLanguages[ChosenLanguage()]);
  co_await files::All({
      Load(GetTextPathLocalize("ClientText"), client_texts),
      Load(fmt::format("Excels/localization_{}.bytes", language), localize_texts),
  });
  // Must follow the wait, because the list of characters is itself a client text. A character
  // outside the basic plane adds its two surrogates separately.
  const std::u16string units = text::ToUtf16(GetClientText(kSupportedCharacters));
  supported_characters = {units.begin(), units.end()};
  view::SetNamedTexts(TextNamed);
}

}  // namespace GameAssets
