/*
 * Builds a calendar of which hero's cards are offered when, in turns of two days. Open passes the
 * hero now on offer to Show, which sorts the table of turns, finds that hero's place in it and
 * works out when his turn began. The list then holds offsets from the present turn, and ShowTurn
 * makes hero, date and column out of an offset. It reads `listId`, `idOffset` and
 * `currentEventStartDate`, so Show must set all three before it fills the list.
 */
#include "events/chieuhien/chieu_hien_card_calendar_ui.h"

#include <algorithm>
#include <chrono>
#include <numeric>

#include "data/player/server_clock.h"
#include "data/rules/events.h"
#include "data/rules/indexes.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "events/chieuhien/gathering.h"
#include "events/festival_parts.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/events.h"
#include "tables/heroes.h"
#include "texts/common.h"

UI_BIND(ChieuHienHeroCardCalendarRow, dateText, heroName, cardViews)
UI_BIND(ChieuHienCardCalendarUI, m_tableView, m_cellTemplate, kingdoms, Close)

using tables::ChieuHienInfo;

namespace {

constexpr int64_t kHour = 3600, kDay = 24 * kHour;

// "23/12" and the day of the week below it.
std::string DateOf(int64_t local_seconds) {
  // Expects seconds already shifted to local time and converts no zone itself. Rounding down to
  // whole days drops the time of day: 90000 is 01:00 on the second day of 1970 and gives "2/1".
  const std::chrono::sys_days day(
      std::chrono::floor<std::chrono::days>(std::chrono::seconds(local_seconds)));
  const std::chrono::year_month_day date(day);
  return text::Format("{0}/{1}\n({2})", static_cast<unsigned>(date.day()),
                      static_cast<unsigned>(date.month()), NameOfDay(local_seconds));
}

}  // namespace

void ChieuHienHeroCardCalendarRow::Show(const std::string& date, int32_t heroId, int kingdomIdx,
                                        int dayOffset) {
  // The sign of the offset picks the colour: past below 0, present at 0, coming above.
  constexpr const char *kPast = "stone", *kPresent = "lacquer-light", *kComing = "gold-dark";
  dateText->SetText(UIHelper::Colored(dayOffset < 0    ? kPast
                                      : dayOffset == 0 ? kPresent
                                                       : kComing,
                                      date));
  heroName->SetText(UIHelper::HeroName(heroId));
  // There is one card view for each column, and the one at `kingdomIdx` is shown. An index of -1
  // leaves them all hidden.
  for (int i = 0; i < cardViews.Count(); ++i) {
    cardViews[i]->SetShown(i == kingdomIdx);
    if (i == kingdomIdx) cardViews[i]->Show(heroId, 0);
  }
}

void ChieuHienCardCalendarUI::Open() {
  OpenScreen<ChieuHienCardCalendarUI>(gathering::HeroOnOffer());
}

void ChieuHienCardCalendarUI::OnCreated() {
  turns_.Bind(*m_tableView, *m_cellTemplate,
              [this](ChieuHienHeroCardCalendarRow& row, int offset) { ShowTurn(row, offset); });
}

void ChieuHienCardCalendarUI::Show(int32_t currentHeroId) {
  // Emptied first, so that showing the window again doesn't list the heroes twice.
  listId.clear();
  for (const ChieuHienInfo& row : ChieuHienInfo::mapInfo) listId.push_back(row.id);
  std::ranges::sort(listId);
  // Searches `listId`, so it has to follow the sorting: the result is a position in the order of
  // turns, not an id.
  idOffset = EventIndex(currentHeroId);
  // Goes back from the end of the turn to its first midnight. If the shifted end is 22:59:59 on
  // the 23rd, an hour and a second make it 0:00 on the 24th, and two days less give 0:00 on the
  // 22nd.
  currentEventStartDate = events::EventTime(gathering::Event().ExpiredAt()) +
                          server_clock::TimeZoneShiftSeconds + kHour - 2 * kDay + 1;
  // Column i bears the sign of the kingdom in row i of the sorted table. KingdomIndex returns the
  // first row of a kingdom, so signs and cards agree as long as the first rows name each kingdom
  // once. The loop stops at the shorter of the two lists.
  for (int i = 0; i < kingdoms.Count() && static_cast<size_t>(i) < listId.size(); ++i) {
    const int32_t kingdom =
        ChieuHienInfo::mapInfo.OrUnknown(listId[static_cast<size_t>(i)]).KingDom;
    kingdoms[i]->SetSprite(GameAssets::GetKingdomIcon(kingdom));
  }
  // One entry more than there are heroes: with 4 of them the offsets are -1, 0, 1, 2, 3, and the
  // last row shows the same hero as the first. An empty table gives no rows, which also keeps
  // ShowTurn from dividing by 0.
  std::vector<int> turns(listId.empty() ? 0 : listId.size() + 1);
  std::iota(turns.begin(), turns.end(), -1);  // from the last one on
  turns_.Show(std::move(turns));
}

// Matches kingdom and SubID, as the table of turns names no hero id. Returns -1 if the hero is
// unknown or has no turn.
int ChieuHienCardCalendarUI::EventIndex(int32_t heroId) const {
  const auto* hero = tables::HeroInfo::mapInfo.Find(heroId);
  if (hero == nullptr) return -1;
  const auto at = std::ranges::find_if(listId, [hero](int32_t id) {
    const ChieuHienInfo& row = ChieuHienInfo::mapInfo.OrUnknown(id);
    return row.KingDom == hero->Kingdom && row.SubID == hero->SubID;
  });
  return at == listId.end() ? -1 : static_cast<int>(at - listId.begin());
}

// Position of the first turn of a kingdom, which serves as its column; -1 if no row has it.
int ChieuHienCardCalendarUI::KingdomIndex(int32_t kingdomId) const {
  const auto at = std::ranges::find(
      listId, kingdomId, [](int32_t id) { return ChieuHienInfo::mapInfo.OrUnknown(id).KingDom; });
  return at == listId.end() ? -1 : static_cast<int>(at - listId.begin());
}

void ChieuHienCardCalendarUI::ShowTurn(ChieuHienHeroCardCalendarRow& row, int offset) const {
  const int count = static_cast<int>(listId.size());
  // In C++ the remainder of a negative number is not positive, so a multiple of the count is added
  // first. The lowest sum is -2, which twice the count covers even with a single hero. With 4
  // heroes, place 0 and offset -1: (-1 + 0 + 8) % 4 = 3, the last one.
  const int index = (offset + idOffset + 2 * count) % count;
  const ChieuHienInfo& info = ChieuHienInfo::mapInfo.OrUnknown(listId[static_cast<size_t>(index)]);
  // Several heroes may share a kingdom and SubID; the first stands for them, and 0 is passed if
  // there is none.
  const auto& heroes = DataHelper::GetHeroesBySubId(info.KingDom, info.SubID);
  row.Show(DateOf(currentEventStartDate + int64_t{2} * offset * kDay),
           heroes.empty() ? 0 : heroes[0], KingdomIndex(info.KingDom), offset);
}
