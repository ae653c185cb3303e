#pragma once

#include <string>
#include <vector>

#include "data/rules/forces.h"
#include "models/forward/heroes.h"
#include "platform/ui/label.h"

// What stands beside every army: its name, its troops and soldiers against what it could have.
namespace force_counts {

std::vector<std::string> Names(size_t forces, bool guards);
std::string RedBelow(const std::string& text, int64_t count, int64_t most);
void ShowHeroes(ui::Label& label, const ForceData& force);
// `most`: how many all leaders together can have. True when they have room for more.
bool ShowSoldiers(ui::Label& label, const ForceData& force, int64_t most,
                  const std::vector<Shared<const models::Hero>>& heroes);

}  // namespace force_counts
