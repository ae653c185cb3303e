/*
 * Turns the figures of researches, gems, heroes, buildings and costs into short texts with colour
 * tags. ResearchEffect is the centre: it reads a research's Effect list, whose first number is the
 * type, looks that up among the plain percentages and falls back to a switch for types that need a
 * wording of their own. Names come from the game tables and client texts at the time of the call.
 * Unknown ids give an empty text or leave the labels alone.
 */
#include "framework/effect_texts.h"

#include "data/player/player.h"
#include "data/rules/forces.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "platform/text/format.h"
#include "platform/ui/label.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"

using StringHelper::FormatNumberDecimal;

namespace UIHelper {
namespace {

// {0} is the name and {1} the percentage. Both are coloured as a gain, since a saving is good for
// the player too.
constexpr const char* kGained = "{0}: <color=gain><b>+{1}%</b></color>";
constexpr const char* kSaved = "{0}: <color=gain><b>-{1}%</b></color>";

// The attribute id whose name labels hit points, for soldiers and for research type 2.
constexpr int32_t kHealth = 4;

std::string Attribute(int32_t type) {
  return GameAssets::NameOf<tables::AttibuteInfo>(type);
}
// The id is a template argument so that each use becomes a function without parameters, which fits
// PercentEffect::name.
template <int32_t type>
std::string Resource() {
  return GameAssets::NameOf<tables::ResourceTypeInfo>(type);
}
// Wraps a client text in the same way, so that the table below can mix texts and resource names.
template <const ClientText<0>& text>
std::string Text() {
  return text();
}

// Researches that change a figure by so many percent.
struct PercentEffect {
  int32_t type;
  const char* format;
  // A function and not a string: the table is built at compile time, while the name is read when
  // the effect is shown.
  std::string (*name)();
};
// Types missing here, such as 3 or 19, belong to the switch in ResearchEffect. A type found here
// never reaches that switch. For example, an Effect of {5, 10} gives the upgrade cost's name
// followed by -10%.
constexpr PercentEffect kPercentEffects[] = {
    {5, kSaved, Text<texts::UpgradeCost>},
    {6, kGained, Resource<4>},
    {7, kGained, Resource<3>},
    {8, kGained, Resource<7>},
    {9, kGained, Resource<24>},
    {10, kGained, Resource<44>},
    {11, kGained, Resource<33>},
    {12, kGained, Resource<32>},
    {13, kGained, Resource<31>},
    {14, kGained, Resource<30>},
    {15, kGained, Resource<34>},
    {16, kGained, Text<texts::Exploring>},
    {17, kGained, Text<texts::WarehouseCapacity>},
    {18, kGained, Text<texts::HiddenWarehouseCapacity>},
    {20, kSaved, Text<texts::Time>},
    {22, kSaved, Text<texts::Time>},
    {23, kGained, Text<texts::SpyScore>},
    {24, kSaved, Resource<4>},
    {25, kSaved, Text<texts::Time>},
    {26, kSaved, Resource<3>},
    {27, kSaved, Text<texts::HiddenWarehouseCapacity>},
};

std::string SoldierLevelEffect(int32_t soldier, int32_t level) {
  std::string text =
      texts::SoldiersReachLevel(GameAssets::NameOf<tables::SoldierInfo>(soldier), level);
  const auto* detail =
      tables::SoldierDetailInfo::mapInfo.Find(DataHelper::FindSoldierDetailId(soldier, level));
  // Without a row for this level, the sentence stands alone, without the damage and health lines.
  if (detail == nullptr) return text;
  constexpr const char* kLine = "\n<size=20>{0} <color=gain><b>{1}</b></color></size>";
  return text + text::Format(kLine, texts::Damage(), detail->Dmg) +
         text::Format(kLine, Attribute(kHealth), detail->HP);
}

}  // namespace

std::string HeroStats(int64_t base, int64_t stat) {
  // There is no gain to show without a base or when the stat isn't above it. Base 100 and stat 130
  // give 100 and a green +30; base 0 and stat 130 give just 130.
  if (base == 0 || stat <= base) return std::to_string(stat);
  return text::Format("{0}<color=gain>+{1}</color>", FormatNumberDecimal(base),
                      FormatNumberDecimal(stat - base));
}

std::string BuildingDetailBonus(int64_t amount, double bonus, bool absolute) {
  // `amount` is left out here; only the reduction is shown.
  if (absolute) return text::Format("-{0}%", bonus);
  // Exactly 1000 is still written out in full; FormatNumber takes over from 1001.
  return text::Format("{0} <color=gain>(+{1}%)</color>",
                      amount > 1000 ? StringHelper::FormatNumber(amount) : std::to_string(amount),
                      bonus);
}

std::string ResearchEffect(int32_t researchId) {
  const tables::ResearchInfo* research = tables::ResearchInfo::mapInfo.Find(researchId);
  // The type and at least one value must be there, as the percentages below read effect[1].
  if (research == nullptr || research->Effect.size() < 2) return "";
  const tables::Ints& effect = research->Effect;
  const int32_t type = effect[0];
  for (const PercentEffect& percent : kPercentEffects) {
    if (percent.type == type) return text::Format(percent.format, percent.name(), effect[1]);
  }
  switch (type) {
    case 1:
    case 2:
      // These two take their amount from effect[2], unlike the percentages.
      return text::Format("{0} <color=gain><b>+{1}</b></color>",
                          type == 1 ? texts::Damage() : Attribute(kHealth), effect[2]);
    case 3:
      return SoldierLevelEffect(effect[1], effect[2]);
    case 4:
      return GameFeatureName(effect[1]);
    case 19:
      return text::Format("Exp: <color=gain><b>+{0}%</b></color>", effect[1]);
    case 21:
      return texts::UnlocksTitle(GameAssets::NameOf<tables::GeneralTitleInfo>(effect[1]));
    default:
      return "";
  }
}

std::string GameFeatureName(int32_t feature) {
  // The values are powers of two, but just one at a time is matched: 3, which is 1 and 2 together,
  // gives an empty text.
  switch (feature) {
    case 1:
      return texts::FeatureUpgradeLevel();
    case 2:
      return texts::FeatureUpgradeStar();
    case 4:
      return texts::FeatureUpgradeQuality();
    case 8:
      return texts::FeatureGems();
    case 16:
      return texts::FeatureRefine();
    case 32:
      return texts::FeatureSpies();
    case 64:
      return texts::FeatureBreakthrough();
    default:
      return "";
  }
}

void SetGemEffectInfo(int32_t gemId, ui::Label& name, ui::Label& value) {
  using tables::GemInfo;
  constexpr std::pair<int32_t GemInfo::*, int32_t> kAttributes[] = {
      {&GemInfo::GiapChien, 11},   {&GemInfo::Heal, 4},      {&GemInfo::ChienPhap, 9},
      {&GemInfo::MuuLuoc, 10},     {&GemInfo::NeTranh, 5},   {&GemInfo::ChinhXac, 6},
      {&GemInfo::DefChienPhap, 7}, {&GemInfo::DefMuuLuoc, 8}};
  const GemInfo* gem = GemInfo::mapInfo.Find(gemId);
  if (gem == nullptr) return;
  // Each positive column overwrites both labels, so the last one in the order above is what stays.
  // A gem without any leaves them as they were.
  for (const auto& [column, attribute] : kAttributes) {
    if (gem->*column <= 0) continue;
    name.SetText(Attribute(attribute));
    value.SetText(text::Format("+{0}", gem->*column));
  }
}

void SetExtraEffectInfo(ui::Label& name, ui::Label& value, int32_t attributeType,
                        int64_t attributeValue) {
  value.SetText(text::Format("+{0}", attributeValue));
  // For a type outside 3 to 11, the name label keeps its text while the value still changes.
  if (attributeType >= 3 && attributeType <= 11) name.SetText(Attribute(attributeType));
}

std::string Cost(int64_t cost, int64_t total) {
  std::string price = FormatNumberDecimal(cost);
  // Having exactly enough counts as enough: 100 of 100 stays plain, 101 of 100 is coloured.
  if (cost <= total) return price;
  return Colored(kShort, price);
}

std::string ToHex(Color color) {
  // Two digits for each channel, alpha last: 255, 0, 10, 255 becomes FF000AFF.
  return fmt::format("{:02X}{:02X}{:02X}{:02X}", color.r, color.g, color.b, color.a);
}

}  // namespace UIHelper
