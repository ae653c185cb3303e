/*
 * Fills rows that show people: the warriors on a tile and the places of two kinds of ranking. Both
 * kinds share ShowRank for the place and MarkOwn for the background, and differ in the record from
 * which they take the rest. Rows are filled again for other people, so each call sets both states
 * of what it switches.
 */
#include "wars/tiles/people_rows.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/arena.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/guild.h"

UI_BIND(TileBattleWarriorCell, Avatar, Name)
UI_BIND(TileBattleTileWarriorRow, cells)
UI_BIND(TileBattleTopRow, heroIcon, rankBG, memberName, memberPower, memberPoint, rank, memberTitle,
        objBgNormal, objBgMyRow)

void TileBattleWarriorCell::Show(int32_t warlordId, const std::string& name) {
  Avatar->SetSprite(GameAssets::GetHeroAvatar(warlordId));
  Name->SetText(name);
}

void TileBattleTileWarriorRow::Show(int idx, const std::string* name, int32_t warlord) {
  // `idx` has to be a place within `cells`; it isn't checked here.
  const Ref<TileBattleWarriorCell> cell = cells[idx];
  cell->SetShown(name != nullptr);
  if (name != nullptr) cell->Show(warlord, *name);
}

// `index` counts from 0 and ranks from 1, so index 0 gets the background, colour and number of
// rank 1.
void TileBattleTopRow::ShowRank(int index) {
  Index = index;
  rankBG->SetSprite(GameAssets::GetGuildRankBG(index + 1));
  rank->SetText(UIHelper::Colored(UIHelper::RankColor(index + 1), std::to_string(index + 1)));
}

void TileBattleTopRow::MarkOwn(bool own) {
  // The two backgrounds are optional, so a row without them simply doesn't mark the player.
  if (objBgNormal) objBgNormal->SetActive(!own);
  if (objBgMyRow) objBgMyRow->SetActive(own);
}

void TileBattleTopRow::Show(int index, const models::GMember& memberData) {
  ShowRank(index);
  heroIcon->SetSprite(GameAssets::GetHeroAvatar(memberData.Warlord()));
  memberName->SetText(memberData.UserName());
  if (memberTitle) {
    memberTitle->SetText(
        GameAssets::NameOf<tables::TileBattleTitleInfo>(memberData.TileBattleTitle()));
  }
  memberPower->SetText(StringHelper::FormatNumberDecimal(memberData.Power()));
  memberPoint->SetText(StringHelper::FormatNumberDecimal(memberData.TileBattleCongHuan()));
  // The player's own row is found by user id, since names needn't be unique.
  MarkOwn(memberData.UserId() == Player().Index().UserId());
}

void TileBattleTopRow::ShowTop(int index, const models::TopRecord& topData, bool isMyRow) {
  ShowRank(index);
  heroIcon->SetSprite(GameAssets::GetHeroAvatar(topData.WarlordId()));
  memberName->SetText(text::Format("{0}\n({1})", topData.UserName(), topData.UserId()));
  // Here `memberPower` holds the kingdom's id and `memberPoint` the power, unlike in Show.
  // `memberTitle` is left as it was.
  memberPower->SetText(StringHelper::FormatNumberDecimal(topData.KingdomId()));
  memberPoint->SetText(StringHelper::FormatNumberDecimal(topData.Power()));
  MarkOwn(isMyRow);
}
