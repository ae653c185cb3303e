#pragma once

namespace models {
class CombatReport;
class ScoutReport;
}  // namespace models
namespace ui {
class Label;
}

// The lines of the lists of reports; the second form leaves out the time.
namespace UIHelper {

void SetCombatReport(ui::Label& label, const models::CombatReport& report, bool isAttack);
void SetCombatReport2(ui::Label& label, const models::CombatReport& report, bool isAttack);
void SetScoutReport(ui::Label& label, const models::ScoutReport& report);

}  // namespace UIHelper
