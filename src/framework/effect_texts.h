#pragma once

#include <cstdint>
#include <string>

#include "platform/core/geometry.h"

namespace ui {
class Label;
}

// What researches, gems, staff and costs do, in words and figures.
namespace UIHelper {

std::string HeroStats(int64_t base, int64_t stat);  // what was added is green
std::string BuildingDetailBonus(int64_t amount, double bonus, bool absolute);
std::string ResearchEffect(int32_t researchId);
std::string GameFeatureName(int32_t feature);
void SetGemEffectInfo(int32_t gemId, ui::Label& name, ui::Label& value);
void SetExtraEffectInfo(ui::Label& name, ui::Label& value, int32_t attributeType,
                        int64_t attributeValue);

std::string Cost(int64_t cost, int64_t total);  // red when it is more than there is
std::string ToHex(Color color);                 // as colour tags take it

}  // namespace UIHelper
