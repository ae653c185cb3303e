/*
 * Shows a page of the ranking around the player, with his newest report above it, and leads from
 * there to search, attack and defence. Pages arrive from the server and all pass through
 * RefreshList, which replaces the list, moves both anchors, redraws the cells and scrolls to the
 * player himself. Prev and Next ask from those anchors and merge the answer with what is shown.
 * Refresh redraws only the part above the list and also runs when the battle model or the
 * bookmarks change. Answers come later, so the callbacks first make sure that the screen still
 * exists.
 */
#include "battle/pvp/fighting_ui.h"

#include <algorithm>
#include <cmath>

#include "battle/formation/setup_defense_ui.h"
#include "battle/march.h"
#include "battle/pvp/black_list_ui.h"
#include "battle/pvp/fighting_reports_ui.h"
#include "battle/pvp/opponent_info_ui.h"
#include "battle/texts/report_lines.h"
#include "calls/fights.h"
#include "calls/friends.h"
#include "data/player/player.h"
#include "data/rules/features.h"
#include "data/rules/notices.h"
#include "data/sprites.h"
#include "framework/common_ui/message_ui.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/fights.h"
#include "messages/friends.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/forward/guild.h"
#include "models/player.h"
#include "platform/core/log.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "session/requests/fights.h"
#include "social/people.h"
#include "texts/battle.h"
#include "texts/common.h"

UI_BIND(FightingOpponentCell, own, tie, fair, unfair, capital, leader, guildIcon, opponentName,
        glory, protectTimer, guildName, nameLines, ShowWay)
UI_BIND(FightingUI, objReportNone, reportType, reportText, numBookmarkedOpponents, opponentCells,
        list, Close, Prev, Next, FocusMe, SearchOpponent, ShowOpponentInfo, SetupDefense,
        ShowBattleHistory, OpenBookmark)

namespace {

const std::string& OwnId() {
  return Player().Index().UserId();
}

// The latest of a map of reports; none when it is empty.
template <class Report>
const Report* Newest(const SyncMapObject<Report>& reports) {
  // The result points into the map, so it must be used before the map changes. Of reports with
  // equal times the first one met is kept.
  const Report* newest = nullptr;
  for (const auto& [id, report] : reports) {
    if (newest == nullptr || report.CreateAt() > newest->CreateAt()) newest = &report;
  }
  return newest;
}

// Those of a page who are not among the newcomers.
FightingUI::Opponents Without(FightingUI::Opponents page, const FightingUI::Opponents& newcomers) {
  // Players are compared by id and not by pointer, so one who is held in two different objects
  // still counts as the same. The page is a copy, and the caller's list stays as it was.
  std::erase_if(page, [&](const auto& known) {
    return std::ranges::any_of(
        newcomers, [&](const auto& newcomer) { return newcomer->UserId() == known->UserId(); });
  });
  return page;
}

}  // namespace

// --- One opponent ---

void FightingOpponentCell::Show(int index, const Shared<const models::Index>& info) {
  Index = index;
  opponentInfo = info;
  if (!info) return;
  const bool is_own = info->UserId() == OwnId();
  own->SetActive(is_own);
  leader->SetSprite(GameAssets::GetHeroAvatar(info->Warlord()));
  // The tie is shown for the player himself or for a known person; for a stranger it is hidden and
  // its text emptied, since cells are used again for other players.
  const models::GMember* known = people::TieTo(info->UserId());
  tie->GetObject().SetActive(is_own || known != nullptr);
  tie->SetText(is_own ? texts::You() : known != nullptr ? people::TieName(*known) : "");
  glory->SetText(StringHelper::FormatNumberDecimal(info->Glory()));
  if (GameAssets::GetCapitalImage(info->KingdomId()) == nullptr) {
    logging::Warning("Fighting", "kingdom {} has no capital", info->KingdomId());
  }
  capital->SetSprite(GameAssets::GetCapitalImage(info->KingdomId()));
  protectTimer->SetEnd(info->ProtectTo());
  // Has to come after opponentInfo is stored and the timer is set, because ShowWay reads both.
  ShowWay();
  const bool in_guild = info->GuildId() > 0;
  guildIcon->SetShown(in_guild);
  guildName->SetShown(in_guild);
  if (in_guild) {
    guildIcon->SetSprite(GameAssets::GetGuildIcon(info->GuildType()));
    guildName->SetText(UIHelper::GuildName(info->GuildName()));
  }
  // A long name is written smaller, so that the level after it is seen.
  const std::string name =
      fmt::format("{} ({})", info->UserName(), StringHelper::FormatLevel(info->Level()));
  // The full text is set first, as PreferredWidth measures what the label holds. With a room of
  // 200 and a width of 250, part is 0.8 and the size becomes 78%; the factor 98 instead of 100
  // leaves a little to spare.
  opponentName->SetText(name);
  const float room = nameLines->Place().Width();
  const float part = room / opponentName->PreferredWidth();
  if (part < 1) opponentName->SetText(fmt::format("<size={:.0f}%>{}", 98 * part, name));
}

void FightingOpponentCell::ShowWay() {
  using people::Match;
  const Match match = people::MatchWith(*opponentInfo);
  // A running shield or the player's own row hides both marks. Otherwise at most one is seen, as
  // there is a single match, and a match that is none of the three named here shows neither.
  const bool open = protectTimer->Left() == 0 && opponentInfo->UserId() != OwnId();
  fair->SetActive(open && match == Match::Fair);
  unfair->SetShown(open && (match == Match::OtherLevel || match == Match::SameGuild));
  unfair->SetText(match == Match::SameGuild ? texts::OwnGuildMate() : texts::OtherLevel());
}

// --- What stands over the list ---

void FightingUI::ShowFighting(const Opponents& opponents) {
  Refresh();
  RefreshList(opponents);
}

void FightingUI::OnUIStart() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Battle(), &player.Activity().BookmarkedOpponents()};
      },
      [this] { Refresh(); });
}

void FightingUI::Refresh() {
  // Bookmarks are stored as id, name, id, name, so 14 entries are shown as 7/30.
  numBookmarkedOpponents->SetText(fmt::format(
      "{}/{}", Player().Activity().BookmarkedOpponents().size() / 2, BlackListUI::kMostBookmarks));
  const models::CombatReport* combat = Newest(Player().Battle().CombatReports());
  const models::ScoutReport* scout = Newest(Player().Battle().ScoutReports());
  const bool any = combat != nullptr || scout != nullptr;
  objReportNone->SetShown(!any);
  // With no reports, a player below the level for fights is told that level, and others that there
  // is nothing yet.
  objReportNone->SetText(Player().Game().Level() < feature::kFightsFromLevel
                             ? texts::FightsFromLevel(feature::kFightsFromLevel)
                             : texts::NoReports());
  reportType->SetShown(any);
  reportText->SetShown(any);
  if (!any) return;
  // The scout report wins only if it is strictly newer or there is no battle; at equal times the
  // battle is shown. One of the two is not null here, so whichever branch is taken has its report.
  if (combat == nullptr || (scout != nullptr && combat->CreateAt() < scout->CreateAt())) {
    reportType->SetSprite("icon_scout");
    return UIHelper::SetScoutReport(*reportText, *scout);
  }
  const bool attacked = combat->AttackerId() == OwnId();
  reportType->SetSprite(attacked ? "icon_attack" : "icon_defend");
  UIHelper::SetCombatReport(*reportText, *combat, attacked);
}

// --- The list and its pages ---

void FightingUI::RefreshList(Opponents opponents) {
  listOpponents = std::move(opponents);
  // An empty page leaves both anchors on the player himself, so Prev and Next still have somebody
  // to ask from.
  upperAnchor = listOpponents.empty() ? OwnId() : listOpponents.front()->UserId();
  lowerAnchor = listOpponents.empty() ? OwnId() : listOpponents.back()->UserId();
  // The number of cells is fixed by the screen. Cells beyond the page are hidden, and opponents
  // beyond the cells are not drawn.
  for (int i = 0; i < opponentCells.Count(); ++i) {
    const bool shown = i < std::ssize(listOpponents);
    opponentCells[i]->SetShown(shown);
    if (shown) opponentCells[i]->Show(i, listOpponents[i]);
  }
  // The cells have to be shown or hidden by now, since the scrolling measures their layout.
  // Listeners are told last, when the cells are filled and in place.
  ShowPlaceOf(OwnId());
  onListOpponentsChanged();
}

// With whoever stands before him. Only whole rows are seen, at the list's end, too.
void FightingUI::ShowPlaceOf(const std::string& userId) {
  auto& rows = *list->Content().Get<ui::Grid>();
  // One gap is added because n rows have only n - 1 gaps. With a height of 500, a gap of 10 and
  // cells of 90, room is 510, 5 rows fit, and the cell becomes 510 / 5 - 10 = 92, so that 5 rows
  // and 4 gaps fill exactly 500. The 0.01 keeps a rounding error from turning 5 into 4 when this
  // runs again on cells already fitted.
  const float room = list->GetObject().Place().Height() + rows.Gap();
  const float seen = std::floor(room / (rows.Cell().y + rows.Gap()) + 0.01f);
  if (seen > 0) rows.SetCell({rows.Cell().x, room / seen - rows.Gap()});
  // Padding left by an earlier call is cleared and the layout settled before anything is measured;
  // otherwise the old padding would count in the new offset.
  rows.SetPadding({});
  rows.SettleNow();
  list->SetOffset({});
  const auto found = std::ranges::find_if(
      listOpponents, [&](const auto& opponent) { return opponent->UserId() == userId; });
  const auto place = static_cast<int>(found - listOpponents.begin());
  // Somebody who is not in the list leaves it at the top, as the offset has been reset already.
  if (found == listOpponents.end() || place >= opponentCells.Count()) return;
  list->Show(opponentCells[place]->GetObject());
  const float row = rows.Cell().y + rows.Gap();
  // The offset is rounded up to a whole row: 150 with rows of 102 gives 204. The 0.01 stops an
  // offset that is a whole row but for rounding from skipping one more.
  const float above = std::ceil(list->Offset().y / row - 0.01f) * row;
  // The bottom padding adds what the scroll room lacks to reach that offset, so it has to be
  // settled before the offset is set.
  rows.SetPadding({.bottom = std::max(above - list->Room().y, 0.0f)});
  rows.SettleNow();
  list->SetOffset({0, above});
}

void FightingUI::Prev() {
  NET_FetchOpponents(upperAnchor, OPPONENTS_PER_PAGE, 0, false, true,
                     [shown = Ref(this)](const std::shared_ptr<FetchOpponensResponse>& reply) {
                       // An empty answer leaves the list alone, so asking past the end of the
                       // ranking does not clear the page.
                       if (!shown || !reply->Success() || reply->Opponents->empty()) return;
                       Opponents page = reply->Opponents->CopyValues();
                       // Newcomers go first, and known players follow without those who came
                       // again. With 5 newcomers and 12 others known there are 17, and the cut
                       // drops the last 5, so the page moves up by 5.
                       std::ranges::copy(Without(shown->listOpponents, page),
                                         std::back_inserter(page));
                       if (page.size() > OPPONENTS_PER_PAGE) page.resize(OPPONENTS_PER_PAGE);
                       shown->RefreshList(std::move(page));
                     });
}

void FightingUI::Next() {
  NET_FetchOpponents(lowerAnchor, 0, OPPONENTS_PER_PAGE, false, true,
                     [shown = Ref(this)](const std::shared_ptr<FetchOpponensResponse>& reply) {
                       if (!shown || !reply->Success() || reply->Opponents->empty()) return;
                       const Opponents newcomers = reply->Opponents->CopyValues();
                       // The mirror of Prev: known players stay in front, newcomers go behind, and
                       // the surplus is cut from the front. Of 17 the first 5 are dropped.
                       Opponents page = Without(shown->listOpponents, newcomers);
                       std::ranges::copy(newcomers, std::back_inserter(page));
                       if (page.size() > OPPONENTS_PER_PAGE) {
                         page.erase(page.begin(), page.end() - OPPONENTS_PER_PAGE);
                       }
                       shown->RefreshList(std::move(page));
                     });
}

void FightingUI::AskAround(const std::string& userId) {
  NET_FetchOpponentsFocus(userId, OPPONENTS_PER_PAGE,
                          [shown = Ref(this), userId](const Opponents& opponents) {
                            if (!shown) return;
                            shown->RefreshList(opponents);
                            // RefreshList has just scrolled to the player himself, so the one
                            // asked for has to be shown after it.
                            shown->ShowPlaceOf(userId);
                          });
}
void FightingUI::FocusMe() {
  AskAround(OwnId());
}

Object* FightingUI::GetStrongerOpponent() const {
  const auto own = std::ranges::find_if(
      listOpponents, [](const auto& opponent) { return opponent->UserId() == OwnId(); });
  // The row just above the player's: at position 4 this gives 3. At position 0 it gives -1, which
  // is turned into null below, as are a player who is not listed and a row without a cell.
  const auto row = own - listOpponents.begin() - 1;
  if (own == listOpponents.end() || row < 0 || row >= opponentCells.Count()) return nullptr;
  return &opponentCells[static_cast<int>(row)]->GetObject();
}

// --- One of them ---

void FightingUI::SearchOpponent() {
  const auto search = [this](InputDialogUI& dialog, const std::string&) {
    const std::string id = dialog.inputField->Trimmed();
    // An id that does not pass leaves the dialog open, and nothing is sent.
    if (!people::IsSomebodyElse(id)) return;
    const auto show = [this](const auto& reply) { ShowOpponentDetail(reply->UserInfo); };
    NET_FetchOpponentInfo(id, CloseOnSuccess(dialog, WhileAlive(this, show)));
  };
  OpenScreen<InputDialogUI>(
      ClosesWith(this),
      InputDialogUI::Words{texts::SearchOpponentTitle(), texts::SearchOpponentMessage(),
                           texts::PlayerIdHint()},
      search);
}

void FightingUI::ShowOpponentInfo(const FightingOpponentCell& cell) {
  if (cell.Index >= std::ssize(listOpponents)) return;
  // Holds a share of its own, so the opponent outlives a list that is replaced in the meantime.
  const Shared<const models::Index> opponent = listOpponents[cell.Index];
  if (opponent->UserId() != OwnId()) ShowOpponentDetail(opponent);
}

void FightingUI::ShowOpponentDetail(const Shared<const models::Index>& opponent) {
  // The id is copied into the callback, which the card may call long after this method has
  // returned.
  const auto attack = [this, id = opponent->UserId()](OpponentInfoUI& card) { DoAttack(card, id); };
  OpenScreen<OpponentInfoUI>(ClosesWith(this), opponent, attack);
}

void FightingUI::DoAttack(OpponentInfoUI& card, const std::string& opponentId) {
  // He may have a shield by now, or another place.
  const auto look_again = [this] {
    // Read when the attack is refused and not when it begins, so it is the last player of the page
    // shown by then. Asking for a page before him and none after brings back about the same
    // stretch.
    const std::string& from = lowerAnchor;
    NET_FetchOpponents(from, OPPONENTS_PER_PAGE, 0, true, true,
                       WhileAlive(this, [this](const auto& reply) {
                         if (reply->Success()) RefreshList(reply->Opponents->CopyValues());
                       }));
  };
  // Once the march begins, the list moves to the opponent; if it is refused, the same stretch is
  // fetched again.
  AttackPlayer({.opponent_id = opponentId,
                .closes = &card,
                .on_begin = WhileAlive(this, [this, opponentId] { AskAround(opponentId); }),
                .on_refused = WhileAlive(this, look_again)});
}

void FightingUI::SetupDefense() {
  OpenScreen<SetupDefenseUI>(&SetupDefenseUI::ShowDefense);
}

void FightingUI::ShowBattleHistory() {
  OpenScreen<FightingReportsUI>();
}

void FightingUI::OpenBookmark() {
  BlackListUI::OpenBookmarks();
}
