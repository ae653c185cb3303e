#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/core/geometry.h"

namespace models {
class ChatRecord;
}

namespace tables {
struct HeroInfo;
}
namespace ui {
class Label;
}

// The texts that many screens write in the same way.
namespace UIHelper {

inline constexpr const char* kGain = "gain";
inline constexpr const char* kShort = "short";
inline constexpr const char* kMissing = "missing";

// In a colour of the theme.
std::string Colored(std::string_view color, std::string_view text);
std::string QualityColor(int32_t quality);     // of a piece's name; of a hero's, by his talent
std::string_view RankColor(int32_t rank);      // gold, silver, and the others'
std::string GuildName(std::string_view name);  // in its brackets, which are paler
std::string HeroName(int32_t heroId);
std::string HeroName(const tables::HeroInfo& hero);
std::string HeroName(int32_t talent, std::string_view name);
// For narrow places: it breaks once, "Lưu / Nhân Chú".
std::string HeroNameOnTwoLines(const tables::HeroInfo& hero);
std::string EquipmentName(int32_t equipId, int32_t quality);
std::string ResourceName(int32_t resourceType);

// Waits, as a CountdownLabel's `format` names them.
std::string RunningTimer(int64_t s);      // 49:00:07
std::string RunningTimer0(int64_t s);     // 12:05
std::string RunningTimer2(int64_t s);     // whole days from 49 hours on
std::string RunningTimer3(int64_t s);     // from 25 hours on
std::string RunningTimer4(int64_t s);     // 1 ngày 1 giờ
std::string RunningTimerSkip(int64_t s);  // marked while the rest can be skipped for free
std::string OfflineTime(int64_t s);       // one unit: 5m, 3h, 2w
std::string LocalTime(int64_t seconds);   // 18:05:00 02/09/2026, by the server's clock
std::string LocalClock(int64_t seconds);  // 18:05:00
std::string LocalDate(int64_t seconds);   // 02/09/2026
std::string LocalHour(int64_t seconds);   // 6:05, for what begins at that hour

// Whether there is enough; with `show_message` the player hears of it when not.
bool CheckRequireResources(int64_t need, int64_t current, const std::string& name,
                           bool show_message);
bool CheckRequireResources(int64_t need, int64_t current, int32_t resourceType, bool show_message);
std::string LimitValue(int64_t value, int64_t max);  // 5/10, red when full
std::string RequireMaterialCount(int64_t require, int64_t count);

std::string ChatLineContent(const models::ChatRecord& record, bool isPlayer);
std::string LatestChat();  // the newest line of all talks; empty before the first
std::string RemoveRichTextFormat(std::string_view message);

void SetHeroTitle(ui::Label& label, int32_t titleId);
std::string HeroLienHopEffect(const tables::HeroInfo& hero, bool active, int32_t value);

Color PopularityColor(int32_t popularity);
Color LoyalColor(int32_t loyalty);

}  // namespace UIHelper
