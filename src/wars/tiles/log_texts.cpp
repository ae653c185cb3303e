/*
 * Turns a war's record into a coloured sentence and an icon for the reader's guild. A record has
 * one code for the acting side and one for the other, and the reader's side decides which of them
 * is used. The code then picks a template from a table, which is filled with names and numbers in
 * a fixed order. A code that doesn't belong to the reader's side gives an empty text.
 */
#include "wars/tiles/log_texts.h"

#include <fmt/format.h>

#include "data/texts.h"
#include "framework/ui_helper.h"
#include "models/tile_war.h"
#include "platform/text/format.h"
#include "tables/equipment.h"
#include "tables/guild.h"

namespace UIHelper {
namespace {

// Has to equal TileGrid::kColumns, or tiles would be called by the wrong letter and number.
constexpr int32_t kColumns = 13;
// Eight letters name ids up to 103, one row more than TileGrid has.
constexpr std::string_view kRows = "ABCDEFGH";
constexpr std::string_view kSuccess = "gain", kLoss = "short";

std::string Title(int32_t titleId) {
  return GameAssets::NameOf<tables::TileBattleTitleInfo>(titleId);
}
std::string Item(int32_t itemId) {
  return GameAssets::NameOf<tables::ItemInfo>(itemId);
}

// `args` fill the placeholders by position, so their order at each call has to suit the template
// of that code.
template <class... Args>
std::string Line(std::string_view color, int32_t code, const Args&... args) {
  const std::string format =
      GameAssets::GetLocalizeText(tables::TileBattleLogInfo::mapInfo.OrUnknown(code).text);
  return Colored(color, text::Format(format, args...));
}

bool IsOf(int32_t code, int32_t won, int32_t lost) {
  return code == won || code == lost;
}

// `won` and `lost` are the codes of fights; `held` and `yielded` those of the other side.
GameAssets::Sprite Icon(bool acted, const models::TileBattleLog& log, int32_t won, int32_t lost,
                        int32_t held, int32_t yielded) {
  if (acted && IsOf(log.AttackText(), won, lost)) return draw::FindSprite("icon_attack");
  if (!acted && IsOf(log.DefendText(), held, yielded)) return draw::FindSprite("icon_defend");
  // An item is known by the attack code alone, so both sides get its icon.
  if (!IsOf(log.AttackText(), 5, 6)) return nullptr;
  return GameAssets::GetTileBattleLogItemIcon(log.ItemId());
}

}  // namespace

// `row` has to be 0 to 7; it isn't checked here.
char TileBattleRow(int32_t row) {
  return kRows[static_cast<size_t>(row)];
}
// Tile 66 is in row 66 / 13 = 5, letter F, and column 66 % 13 + 1 = 2, so it reads F2. Negative
// ids need their own test, since -1 / 13 is 0 and would pass as row A.
std::string TileBattleCell(int32_t tileId) {
  const int32_t row = tileId / kColumns;
  if (tileId < 0 || std::cmp_greater_equal(row, kRows.size())) return "?";
  return fmt::format("{}{}", TileBattleRow(row), tileId % kColumns + 1);
}

std::string TileBattleLogText(int32_t myGuildId, const models::TileBattleLog& log) {
  const std::string &attacker = log.AttackName(), &defender = log.DefendName();
  const bool acted = myGuildId == log.AttackTeam();
  const int32_t code = acted ? log.AttackText() : log.DefendText();
  if (acted) {
    const int32_t merit = log.AttCongHuan();
    if (code == 1) return Line(kSuccess, 1, Title(log.AttackTitle()), attacker, defender, merit);
    if (code == 2) return Line(kLoss, 2, attacker, Title(log.DefendTitle()), defender, merit);
    if (code != 5) return {};
    return Line(kSuccess, 5, attacker, Item(log.ItemId()), Title(log.DefendTitle()), defender,
                merit, merit);
  }
  const int32_t merit = log.DefCongHuan();
  if (code == 3) return Line(kSuccess, 3, Title(log.DefendTitle()), defender, attacker, merit);
  if (code == 4) return Line(kLoss, 4, defender, Title(log.AttackTitle()), attacker, merit);
  if (code != 6) return {};
  return Line(kLoss, 6, defender, Item(log.ItemId()), Title(log.AttackTitle()), attacker);
}

GameAssets::Sprite TileBattleLogIcon(int32_t myGuildId, const models::TileBattleLog& log) {
  return Icon(myGuildId == log.AttackTeam(), log, 1, 2, 3, 4);
}

std::string CLLogText(int32_t myGuildId, int32_t defenseGuildId, const models::TileBattleLog& log) {
  const std::string &attacker = log.AttackName(), &defender = log.DefendName();
  // True if reader and attacker are both the castle's guild or both not. With guild 5 in the
  // castle and 8 attacking, guild 9 reads as an attacker and 5 as the defender.
  const bool acted = (log.AttackTeam() == defenseGuildId) == (myGuildId == defenseGuildId);
  const int32_t code = acted ? log.AttackText() : log.DefendText();
  if (acted && code == 7) return Line(kSuccess, code, attacker, defender);
  if (acted && code == 8) return Line(kLoss, code, attacker, defender);
  if (!acted && code == 9) return Line(kSuccess, code, defender, attacker);
  if (!acted && code == 10) return Line(kLoss, code, defender, attacker);
  return {};
}

GameAssets::Sprite CLLogIcon(int32_t myGuildId, const models::TileBattleLog& log) {
  return Icon(myGuildId == log.AttackTeam(), log, 7, 8, 9, 10);
}

}  // namespace UIHelper
