/*
 * Turns the numbers of roles, tactics and changed strengths into the player's words. Numbers
 * outside the known ranges give an empty string, so callers need no test of their own. The effect
 * functions differ just in their text and share ChangeText for colour and sign.
 */
#include "battle/texts/labels.h"

#include "data/rules/forces.h"
#include "platform/text/unicode.h"
#include "texts/battle.h"

namespace UIHelper {
namespace {

const ClientText<0>* NameOfRole(int role) {
  // Roles 4 to 6 are all told as the centre.
  constexpr const ClientText<0>* kRoles[] = {
      &texts::RoleVanguard, &texts::RoleLeftWing, &texts::RoleRightWing, &texts::RoleSupply,
      &texts::RoleCentre,   &texts::RoleCentre,   &texts::RoleCentre};
  return role >= 0 && role < 7 ? kRoles[role] : nullptr;
}

std::string ChangeText(const ClientText<3>& text, int amount) {
  // -15 passes kLess, no sign and -15; 15 passes kMore, "+" and 15. Zero takes kMore without a
  // sign.
  return text(amount < 0 ? battle::kLess : battle::kMore, amount > 0 ? "+" : "", amount);
}

}  // namespace

std::string GetBattleRole(int role) {
  const ClientText<0>* name = NameOfRole(role);
  // The log's form is recased, while the form for cells below keeps the name as the text gives it.
  return name != nullptr ? text::Title(text::Lower((*name)())) : std::string();
}

std::string GetBattleRole(int role, int actionType) {
  const ClientText<0>* name = NameOfRole(role);
  if (name == nullptr) return {};
  const bool has_tactic =
      role >= DataHelper::troop::kLeftWing && role <= DataHelper::troop::kSupply;
  if (!has_tactic) return (*name)();
  // An unknown tactic still makes the second line, with nothing between its tags.
  return fmt::format("{}\n<color=gold-light>{}</color>", (*name)(),
                     GetBattleActionType(actionType));
}

std::string GetBattleActionType(int actionType) {
  constexpr const ClientText<0>* kTactics[] = {&texts::TacticMarch, &texts::TacticGuard,
                                               &texts::TacticAmbush};
  // Tactics count from 1, so 1 is the march at index 0 and 3 the ambush at index 2.
  return actionType >= 1 && actionType <= 3 ? (*kTactics[actionType - 1])() : std::string();
}

// This and its siblings keep the signature std::string(int), since kFigures stores them as
// function pointers.
std::string BattleEffectSinhLuc(int amount) {
  return ChangeText(texts::EffectHealth, amount);
}
std::string BattleEffectGiapChien(int amount) {
  return ChangeText(texts::EffectArmour, amount);
}
std::string BattleEffectChienPhap(int amount) {
  return ChangeText(texts::EffectBattleSkill, amount);
}
std::string BattleEffectMuuLuoc(int amount) {
  return ChangeText(texts::EffectStratagem, amount);
}
std::string BattleEffectKCP(int amount) {
  return ChangeText(texts::EffectBattleSkillDefence, amount);
}
std::string BattleEffectKML(int amount) {
  return ChangeText(texts::EffectStratagemDefence, amount);
}
std::string BattleEffectNeTranh(int amount) {
  return ChangeText(texts::EffectDodge, amount);
}
std::string BattleEffectChinhXac(int amount) {
  return ChangeText(texts::EffectAccuracy, amount);
}
std::string BattleEffectTacticsProbability(int amount) {
  return ChangeText(texts::EffectStrategyChance, amount);
}

}  // namespace UIHelper
