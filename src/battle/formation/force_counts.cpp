/*
 * Makes the texts that number the forces and show how full they are. Heroes and soldiers both
 * appear as count/most, in red when something is missing, but soldiers follow a stricter rule for
 * it.
 */
#include "battle/formation/force_counts.h"

#include "data/rules/army.h"
#include "framework/string_helper.h"
#include "texts/battle.h"

namespace force_counts {

// Counts from 1, so two forces end in 1 and 2; none gives an empty list.
std::vector<std::string> Names(size_t forces, bool guards) {
  std::vector<std::string> names;
  for (size_t i = 1; i <= forces; ++i)
    names.push_back(fmt::format("{} {}", guards ? texts::GuardsNumber() : texts::ForceNumber(), i));
  return names;
}

static std::string Red(const std::string& text) {
  return fmt::format("<color=red>{}</color>", text);
}

// 4 of 5 turns red; 5 of 5 or more stays as it is.
std::string RedBelow(const std::string& text, int64_t count, int64_t most) {
  return count < most ? Red(text) : text;
}

void ShowHeroes(ui::Label& label, const ForceData& force) {
  const int32_t count = DataHelper::NumDeployHeroes(force, nullptr);
  const int32_t most = army::GetTroopSize();
  label.SetText(RedBelow(fmt::format("{}/{}", count, most), count, most));
}

bool ShowSoldiers(ui::Label& label, const ForceData& force, int64_t most,
                  const std::vector<Shared<const models::Hero>>& heroes) {
  const int64_t deployed = DataHelper::NumDeploySoldiers(force);
  // Being below the most is not enough: if these heroes have no room for more soldiers, the count
  // stays plain. The caller gets the same answer that chose the colour.
  const bool missing = deployed < most && DataHelper::HasRoomForSoldiers(force, heroes);
  const std::string count =
      fmt::format("{}/{}", StringHelper::FormatNumber(deployed), StringHelper::FormatNumber(most));
  label.SetText(missing ? Red(count) : count);
  return missing;
}

}  // namespace force_counts
