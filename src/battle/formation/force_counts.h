#pragma once

#include <string>
#include <vector>

#include "data/rules/forces.h"
#include "platform/ui/label.h"

// What stands beside every army: its name, its troops and soldiers against what it could have.
namespace force_counts {

std::vector<std::string> Names(size_t forces);
std::string RedBelow(const std::string& text, int64_t count, int64_t most);
void ShowHeroes(ui::Label& label, const ForceData& force);
bool ShowSoldiers(ui::Label& label, int64_t deployed, int64_t most);  // true: some are missing

}  // namespace force_counts
