/*
 * Fills labels with one line per combat or scout report, worded and coloured for the side the
 * viewer was on.
 */
#include "battle/texts/report_lines.h"

#include "battle/texts/labels.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "models/fights.h"
#include "platform/ui/label.h"
#include "texts/battle.h"

namespace UIHelper {
namespace {

std::string_view ResultColor(const models::CombatReport& report, bool is_attack) {
  // IsWin tells of the attacker, not of the viewer, hence the comparison: a defender's report with
  // IsWin false compares false with false and gets the colour of a success.
  return report.IsWin() == is_attack ? "own" : "lacquer-light";
}
std::string DefenderId(const models::CombatReport& report) {
  // The blank is part of the suffix, so that other types leave no gap behind the name.
  return report.Type() == 2 ? fmt::format(" ({})", report.DefenderId()) : std::string();
}

}  // namespace

void SetCombatReport(ui::Label& label, const models::CombatReport& report, bool isAttack) {
  const std::string time = LocalTime(report.CreateAt());
  const std::string_view color = ResultColor(report, isAttack);
  // The line names the opponent: the defender when the viewer attacked, otherwise the attacker,
  // who gets no id.
  label.SetText(isAttack
                    ? texts::ReportAttack(time, color, report.DefenderName(), DefenderId(report))
                    : texts::ReportDefence(time, color, report.AttackerName()));
}

void SetCombatReport2(ui::Label& label, const models::CombatReport& report, bool isAttack) {
  const std::string_view color = ResultColor(report, isAttack);
  label.SetText(isAttack
                    ? texts::ReportAttackShort(color, report.DefenderName(), DefenderId(report))
                    : texts::ReportDefenceShort(color, report.AttackerName()));
}

void SetScoutReport(ui::Label& label, const models::ScoutReport& report) {
  label.SetText(report.IsMyScout() ? texts::ScoutedByYou("own", report.EnemyName())
                                   : texts::ScoutedYou("gold-light", report.EnemyName()));
}

}  // namespace UIHelper
