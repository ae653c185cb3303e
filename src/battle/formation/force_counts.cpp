#include "battle/formation/force_counts.h"

#include "data/rules/army.h"
#include "framework/string_helper.h"
#include "texts/battle.h"

namespace force_counts {

std::vector<std::string> Names(size_t forces) {
  std::vector<std::string> names;
  for (size_t i = 1; i <= forces; ++i)
    names.push_back(fmt::format("{} {}", texts::ForceNumber(), i));
  return names;
}

std::string RedBelow(const std::string& text, int64_t count, int64_t most) {
  return count < most ? fmt::format("<color=red>{}</color>", text) : text;
}

void ShowHeroes(ui::Label& label, const ForceData& force) {
  const int32_t count = DataHelper::NumDeployHeroes(force, nullptr);
  const int32_t most = army::GetTroopSize();
  label.SetText(RedBelow(fmt::format("{}/{}", count, most), count, most));
}

bool ShowSoldiers(ui::Label& label, int64_t deployed, int64_t most) {
  const std::string text =
      fmt::format("{}/{}", StringHelper::FormatNumber(deployed), StringHelper::FormatNumber(most));
  label.SetText(RedBelow(text, deployed, most));
  return deployed < most;
}

}  // namespace force_counts
