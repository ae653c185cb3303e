/*
 * Turns seconds, ids, table rows and chat records into the texts and colours that many screens
 * share. Coloured text carries a tag with a colour name, put on by Colored; where a value slides
 * between colours, Ramp mixes them instead. The timers take a length in seconds, the Local
 * functions a moment, which Local first moves into the server's time zone. Nothing is kept here
 * but the chat line that ChatLine stores in its record.
 */
#include "framework/ui_helper.h"

#include <chrono>
#include <cmath>

#include "data/player/chat_store.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/heroes.h"
#include "framework/dialogs.h"
#include "framework/string_helper.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/text/markup.h"
#include "platform/text/unicode.h"
#include "platform/ui/label.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"

const std::string& models::ChatRecord::ChatLine() const {
  // Made when first asked for and then kept in the record, in the colour of other people's lines;
  // LatestChat, which marks the player's own, makes its line anew.
  if (chatLine.empty()) chatLine = UIHelper::ChatLineContent(*this, false);
  return chatLine;
}

namespace UIHelper {
namespace {

constexpr int64_t kHour = 3600, kDay = 24 * kHour;

// Between keys at shares of 0..1; the ends hold beyond them.
struct Key {
  float at;
  Color color;
};
// `keys` must hold at least one key and rise by `at`: the first key that isn't below the value
// ends the search.
Color Ramp(std::initializer_list<Key> keys, float at) {
  const Key* below = keys.begin();
  for (const Key& key : keys) {
    if (at <= key.at) {
      // At or below the first key there is no pair to mix, so the share is 1 of that key and
      // nothing is divided. Popularity 60 comes as 0.6, between red at 0.5 and orange at 0.75: 0.1
      // / 0.25 gives a share of 0.4.
      const float share = &key == below ? 1 : (at - below->at) / (key.at - below->at);
      return Mix(text::OwnColor(below->color), text::OwnColor(key.color), share);
    }
    below = &key;
  }
  return text::OwnColor(below->color);
}
constexpr Color kRed{255, 0, 0}, kOrange{255, 165, 0}, kWhite{255, 255, 255}, kGreen{0, 255, 0};
// The highest title is gilt, and red where the light does not reach.
constexpr Color kGilt{251, 233, 176}, kRedGold{226, 138, 52};

std::string OrDays(int64_t s, int64_t from) {
  // Days are rounded down. With the limit at 49 hours, 48:59:59 still runs as a clock, and 49
  // hours read as 2 days.
  return s >= from ? texts::DaysLeft(s / kDay) : RunningTimer(s);
}

// Servers may name any number: it stays a time that a calendar has.
std::chrono::sys_seconds Local(int64_t seconds) {
  // The limit is the first second of the year 9999, so a shift of some hours, added after the
  // clamp, still leaves a year of four digits.
  constexpr int64_t kYear9999 = 253'370'764'800;
  return std::chrono::sys_seconds(std::chrono::seconds(std::clamp<int64_t>(seconds, 0, kYear9999) +
                                                       server_clock::TimeZoneShiftSeconds));
}

}  // namespace

std::string Colored(std::string_view color, std::string_view text) {
  if (color.empty()) return std::string(text);
  return fmt::format("<color={}>{}</color>", color, text);
}

std::string QualityColor(int32_t quality) {
  constexpr int32_t kHighest = 6;
  return quality >= 1 && quality <= kHighest ? fmt::format("quality-{}", quality) : "";
}

std::string GuildName(std::string_view name) {
  return Colored("parchment-dark", "《") + std::string(name) + Colored("parchment-dark", "》");
}

std::string_view RankColor(int32_t rank) {
  return rank == 1 ? "gold-light" : rank == 2 ? "silver" : "white";
}

std::string HeroName(int32_t heroId) {
  return HeroName(tables::HeroInfo::mapInfo.OrUnknown(heroId));
}
std::string HeroName(const tables::HeroInfo& hero) {
  return HeroName(hero.Talent, GameAssets::GetLocalizeText(hero.Name));
}
std::string HeroName(int32_t talent, std::string_view name) {
  return Colored(QualityColor(talent), name);
}
std::string HeroNameOnTwoLines(const tables::HeroInfo& hero) {
  constexpr std::string_view kNoBreak = "\u00A0";
  std::string name(GameAssets::GetLocalizeText(hero.Name));
  const auto words = std::ranges::count(name, ' ') + 1;
  size_t space = name.find(' ');
  for (auto word = 1; space != std::string::npos; ++word) {
    // The break falls after half the words, rounded down: three words break after the first, four
    // after the second. The other spaces become no-break spaces; a single word has none to look
    // at.
    const bool breaks = word == words / 2;
    if (!breaks) name.replace(space, 1, kNoBreak);
    space = name.find(' ', space + 1);
  }
  return HeroName(hero.Talent, name);
}
std::string EquipmentName(int32_t equipId, int32_t quality) {
  return Colored(QualityColor(quality), GameAssets::NameOf<tables::EquipInfo>(equipId));
}
std::string ResourceName(int32_t resourceType) {
  return GameAssets::NameOf<tables::ResourceTypeInfo>(resourceType);
}

std::string RunningTimer0(int64_t s) {
  // Minutes aren't carried into hours: 3725 seconds give 62:05.
  return text::Format("{0:00}:{1:00}", s / 60, s % 60);
}
std::string RunningTimer(int64_t s) {
  return text::Format("{0}:{1:00}:{2:00}", s / kHour, s / 60 % 60, s % 60);
}
std::string RunningTimer2(int64_t s) {
  return OrDays(s, 49 * kHour);
}
std::string RunningTimer3(int64_t s) {
  return OrDays(s, 25 * kHour);
}
std::string RunningTimer4(int64_t s) {
  // Minutes are dropped from one day on: 90000 seconds make 1 day and 1 hour.
  return s >= kDay ? texts::DaysAndHours(s / kDay, s % kDay / kHour) : RunningTimer(s);
}
std::string RunningTimerSkip(int64_t s) {
  const bool free = s < Player().Game().FreeSkipDuration();
  return free ? Colored("plum", RunningTimer(s)) : RunningTimer(s);
}

std::string OfflineTime(int64_t s) {
  const struct {
    int64_t from, unit;
    char sign;
  } units[] = {{31 * kDay, 30 * kDay, 'M'},
               {8 * kDay, 7 * kDay, 'w'},
               {25 * kHour, kDay, 'd'},
               {kHour, kHour, 'h'},
               {60, 60, 'm'}};
  for (const auto& unit : units) {
    // The first row that fits wins, so they stand from the longest down. Days, weeks and months
    // begin later than one full unit, which keeps the finer figure a little longer: 7 days read
    // 7d, and 8 days 1w.
    if (s >= unit.from) return fmt::format("{}{}", s / unit.unit, unit.sign);
  }
  return fmt::format("{}s", s);
}

std::string LocalDate(int64_t seconds) {
  const std::chrono::year_month_day date(std::chrono::floor<std::chrono::days>(Local(seconds)));
  return fmt::format("{:02}/{:02}/{:04}", unsigned{date.day()}, unsigned{date.month()},
                     int{date.year()});
}

std::string LocalClock(int64_t seconds) {
  const auto time = Local(seconds);
  const std::chrono::hh_mm_ss clock(time - std::chrono::floor<std::chrono::days>(time));
  return fmt::format("{:02}:{:02}:{:02}", clock.hours().count(), clock.minutes().count(),
                     clock.seconds().count());
}

std::string LocalTime(int64_t seconds) {
  return LocalClock(seconds) + " " + LocalDate(seconds);
}

std::string LocalHour(int64_t seconds) {
  // Minutes since midnight, with the seconds dropped: 21900 seconds after it are 365 minutes,
  // which read 6:05.
  const int64_t minutes = Local(seconds).time_since_epoch().count() / 60 % (kDay / 60);
  return fmt::format("{}:{:02}", minutes / 60, minutes % 60);
}

bool CheckRequireResources(int64_t need, int64_t current, const std::string& name,
                           bool show_message) {
  if (current >= need) return true;
  if (show_message) ShowMessage(texts::Notice(), texts::NotEnough(name));
  return false;
}

bool CheckRequireResources(int64_t need, int64_t current, int32_t resourceType, bool show_message) {
  // Within a sentence.
  return CheckRequireResources(need, current, text::Lower(ResourceName(resourceType)),
                               show_message);
}

std::string LimitValue(int64_t value, int64_t max) {
  const std::string text = fmt::format("{}/{}", StringHelper::FormatNumberDecimal(value),
                                       StringHelper::FormatNumberDecimal(max));
  return value >= max ? Colored(kShort, text) : text;
}
std::string RequireMaterialCount(int64_t require, int64_t count) {
  return fmt::format("{}/{}", Colored(count < require ? kShort : "gain", std::to_string(count)),
                     require);
}

std::string ChatLineContent(const models::ChatRecord& record, bool isPlayer) {
  std::string line;
  // The sprites count from 0, the levels from 1: level 1 takes sprite 0.
  if (record.VipLevel() > 0) line += fmt::format("<sprite={}>", record.VipLevel() - 1);
  if (!record.IsFromSystem()) {
    // A name with signs of its own could pose as somebody else's.
    std::string name = record.UserName();
    // The bar parts id and name in the link, the quote ends its value and the closing bracket its
    // tag, so none of them may come from the name.
    std::erase_if(name, [](char c) { return c == '>' || c == '"' || c == '|'; });
    line += fmt::format("<b><link=\"{}|{}\"><color={}>{}</color></link></b>: ", record.UserId(),
                        name, isPlayer ? "own" : "other", name);
  }
  return line + record.FillteredContent;
}

std::string LatestChat() {
  const PlayerState& player = Player();
  const models::ChatRecord* said = player.Chat().LatestChat();
  if (said == nullptr) return "";
  const bool own = said->UserId() == player.Index().UserId();
  return ChatLineContent(*said, own);
}

std::string RemoveRichTextFormat(std::string_view message) {
  std::string plain(message);
  for (size_t from = 0;;) {
    const size_t open = plain.find('<', from);
    const size_t close = open == std::string::npos ? open : plain.find('>', open);
    if (close == std::string::npos) return plain;
    plain.erase(open, close - open + 1);
    // The erased tag has let the text behind it move up, so the search goes on at the same place.
    // An opening bracket that no closing one follows ends the search and stays.
    from = open;
  }
}

void SetHeroTitle(ui::Label& label, int32_t titleId) {
  // Both are reset first, as the label may still carry the gradient of a title shown before.
  label.SetColor(kWhite);
  label.SetGradient(std::nullopt);
  if (titleId <= 0) return label.SetText(Colored("stone-light", texts::NoTitle()));
  const auto* row = tables::GeneralTitleInfo::mapInfo.Find(titleId);
  const std::string name = row ? GameAssets::GetLocalizeText(row->Name) : "";
  if (titleId != DataHelper::kWarlordTitle) return label.SetText(Colored("gold-light", name));
  label.SetGradient(text::Gradient{kGilt, kGilt, kRedGold, kRedGold});
  label.SetText(name);
}

std::string HeroLienHopEffect(const tables::HeroInfo& hero, bool active, int32_t value) {
  // Row 2 for heroes of Clazz 2, row 0 for the others; a row that isn't found leaves nothing
  // before the colon.
  const auto* attribute = tables::AttibuteInfo::mapInfo.Find(hero.Clazz == 2 ? 2 : 0);
  return fmt::format("{}: {}", attribute ? GameAssets::GetLocalizeText(attribute->Name) : "",
                     Colored(active ? kGain : kMissing, fmt::format("<b>+{}</b>", value)));
}

Color PopularityColor(int32_t popularity) {
  return Ramp({{0.5f, kRed}, {0.75f, kOrange}, {1, kGreen}}, static_cast<float>(popularity) / 100);
}
Color LoyalColor(int32_t loyalty) {
  // The full value is 110: a loyalty of 100 gives 0.909, just short of the white key, and green
  // comes in above that.
  return Ramp({{0.5f, kRed}, {0.72f, kOrange}, {0.91f, kWhite}, {1, kGreen}},
              static_cast<float>(loyalty) / 110);
}

}  // namespace UIHelper
