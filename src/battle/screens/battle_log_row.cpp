/*
 * Fills one row of the battle log from a turn. Show settles whose colours the two grounds take,
 * HasTarget whether a target is shown at all, and ShowMeans picks the picture for the action and
 * ties its name to it. Show sets each of these parts anew, so a row can be given another turn.
 */
#include "battle/screens/battle_log_row.h"

#include "battle/strategies/strategies.h"
#include "battle/texts/battle_log.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/name_on_hold.h"
#include "models/fights.h"
#include "platform/core/object.h"
#include "platform/view/bind.h"
#include "tables/heroes.h"
#include "texts/battle.h"

UI_BIND(BattleLogRow, actorGround, actorFace, means, targetGround, targetFace, told, colorOurs,
        colorTheirs)

namespace {

using battle::Action;
using battle::Word;

// One man whom the turn's line names beside who acted. Some strategies help their own side, some
// hit many, and one that failed has reached nobody.
bool HasTarget(const battle::Turn& turn) {
  switch (static_cast<Action>(turn[battle::key::Action])) {
    case Action::TacticFailure:
      return false;
    case Action::TacticSuccess: {
      const auto& words = battle::StrategyOf(turn).words;
      // One word of either kind is enough. A strategy whose words name neither a target nor a
      // loser shows nobody, even though it succeeded.
      return std::ranges::count(words, Word::Target) + std::ranges::count(words, Word::Loser) > 0;
    }
    default:
      return true;
  }
}

// A charge shows the soldiers who make it.
void ShowMeans(ui::Image& image, const models::FightingScript& script, const battle::Turn& turn) {
  const auto show = [&](const auto& picture, std::string meaning) {
    image.SetSprite(picture);
    // Set together with the picture, so that a row used again does not keep the name of its former
    // means.
    NameOnHold::Set(image, std::move(meaning));
  };
  switch (static_cast<Action>(turn[battle::key::Action])) {
    case Action::Melee:
      // Returning a void call ends the switch here, so no break is needed.
      return show("battle", texts::MeleeMeaning());
    case Action::Assault:
      return show(GameAssets::GetSoldierIcon(battle::ActorOf(script, turn).SoldierType()),
                  texts::AssaultMeaning());
    case Action::Ambush:
      return show("ambush", texts::AmbushMeaning());
    default:
      // The remaining actions go by their strategy, a failed one too: it shows its icon although
      // HasTarget hides the target.
      const int strategy = turn[battle::key::Strategy];
      show(GameAssets::GetStrategyIcon(strategy),
           GameAssets::GetLocalizeText(tables::StrategyInfo::mapInfo.OrUnknown(strategy).Name));
  }
}

}  // namespace

void BattleLogRow::Show(const models::FightingScript& script, const battle::Turn& turn,
                        bool showRole) {
  // True when both answers agree: the attacker's turn seen by the attacker, or the defender's turn
  // seen by the defender.
  const bool ours = battle::IsByAttacker(turn) == script.IsAttacker();
  actorGround->SetColor(ours ? colorOurs : colorTheirs);
  targetGround->SetColor(ours ? colorTheirs : colorOurs);
  actorFace->SetSprite(GameAssets::GetHeroAvatar(battle::ActorOf(script, turn).LeaderId()));
  targetGround->SetShown(HasTarget(turn));
  targetFace->SetSprite(GameAssets::GetHeroAvatar(battle::TargetOf(script, turn).LeaderId()));
  ShowMeans(*means, script, turn);

  std::string line;
  // Writes the sentence into `line`, which is then reworked as a whole before it is shown.
  UIHelper::GetTurnLog(script, turn, line, showRole);
  told->SetText(UIHelper::WithQuietChance(line));
}
