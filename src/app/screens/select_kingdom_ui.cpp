/*
 * Shows the kingdoms to choose from and the details of the selected one. Show picks a first
 * kingdom at random, and a press on an item changes selectedId; both end in Refresh, which redraws
 * the whole screen from that id. Confirm asks the player once more before the choice goes to the
 * callback given to Show.
 */
#include "app/screens/select_kingdom_ui.h"

#include <algorithm>

#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/ui_helper.h"
#include "platform/core/random.h"
#include "platform/core/while_alive.h"
#include "tables/heroes.h"
#include "texts/launch.h"

UI_BIND(SelectKingdomItem, Id, Leader, KingdomIcon, LeaderName, chosen)
UI_BIND(KingdomBonusView, sign, what, share)
UI_BIND(SelectKingdomUI, selectItems, selectedItem, KingdomName, Quote, KingdomBonus, statInt,
        statStr, statAgi, SelectKingdomItem, Confirm)

void SelectKingdomItem::Show(int kingdomId) {
  Id = kingdomId;
  KingdomIcon->SetSprite(GameAssets::GetKingdomIcon(kingdomId));
  const int leader = tables::KingdomInfo::mapInfo.OrUnknown(kingdomId).Leader;
  Leader->SetSprite(GameAssets::GetHeroImage(leader));
  // Not each layout of an item has a label for the name or a mark for the choice, hence the checks
  // on these two.
  if (LeaderName) LeaderName->SetText(UIHelper::HeroName(leader));
}

void KingdomBonusView::Show(std::string_view bonus, const draw::Sprite* picture) {
  // Splits at the last plus sign: "Lương thực +10%" gives the name and "+10%". Without a plus,
  // rfind returns npos, which min cuts to the length, so all the text is name and the share is
  // empty.
  const size_t figure = std::min(bonus.rfind('+'), bonus.size());
  sign->SetSprite(picture);
  std::string_view name = bonus.substr(0, figure);
  constexpr std::string_view kNoBreak = "\u00A0";  // stands before a figure
  // The no-break space takes two bytes in UTF-8, so it is removed as a string and not as one
  // character.
  if (name.ends_with(kNoBreak)) name.remove_suffix(kNoBreak.size());
  what->SetText(name);
  share->SetText(bonus.substr(figure));
}

void SelectKingdomUI::Show(OnChosen onConfirm) {
  _onConfirm = std::move(onConfirm);
  listKingdoms.clear();
  for (const auto& kingdom : tables::KingdomInfo::mapInfo) listKingdoms.push_back(kingdom.id);
  std::ranges::sort(listKingdoms);
  const int place = chance::Int(0, static_cast<int>(listKingdoms.size()));
  selectedId = listKingdoms[static_cast<size_t>(place)];
  Refresh();
}

void SelectKingdomUI::Refresh() {
  for (int i = 0; i < selectItems.Count(); ++i) {
    // Items stand for ids by their place: the first shows kingdom 1, the second kingdom 2.
    selectItems[i]->Show(i + 1);
    if (selectItems[i]->chosen) selectItems[i]->chosen->SetActive(i + 1 == selectedId);
  }
  selectedItem->Show(selectedId);
  const tables::KingdomInfo& kingdom = tables::KingdomInfo::mapInfo.OrUnknown(selectedId);
  KingdomName->SetText(GameAssets::GetLocalizeText(kingdom.Name));
  Quote->SetText(GameAssets::GetLocalizeText(kingdom.Intro));
  ShowBonuses(kingdom);
  const tables::HeroInfo& leader = tables::HeroInfo::mapInfo.OrUnknown(kingdom.Leader);
  statInt->SetText(fmt::to_string(leader.Intelligence));
  statStr->SetText(fmt::to_string(leader.Strength));
  statAgi->SetText(fmt::to_string(leader.Agility));
}

// A line for each, the soldiers' last.
void SelectKingdomUI::ShowBonuses(const tables::KingdomInfo& kingdom) {
  // The views below point into this string, so it has to outlive the loop.
  const std::string bonuses = GameAssets::GetLocalizeText(kingdom.BonusDescription);
  std::string_view rest = bonuses;
  const size_t ids = kingdom.BonusIds.size();
  for (int i = 0; i < KingdomBonus.Count(); ++i) {
    const auto place = static_cast<size_t>(i);
    const std::string_view line = rest.substr(0, rest.find('\n'));
    // Skips the line and its newline. The last line may have none, so min keeps the step within
    // the text: for "A\nB" it removes 2 characters, then 1, and further rows get an empty line and
    // are hidden.
    rest.remove_prefix(std::min(rest.size(), line.size() + 1));
    KingdomBonus[i]->SetShown(!line.empty());
    // Rows past the bonus ids take the soldiers' icon: with two ids, rows 0 and 1 have bonus icons
    // and row 2 has the soldiers'.
    const bool soldiers = place >= ids && !kingdom.SoldierBonus.empty();
    KingdomBonus[i]->Show(line, place < ids ? GameAssets::GetBonusIcon(kingdom.BonusIds[place])
                                : soldiers  ? GameAssets::GetSoldierIcon(kingdom.SoldierBonus[0])
                                            : nullptr);
  }
}

void SelectKingdomUI::SelectKingdomItem(::SelectKingdomItem& item) {
  selectedId = item.Id;
  Refresh();
}

void SelectKingdomUI::Confirm() {
  const std::string name = GameAssets::NameOf<tables::KingdomInfo>(selectedId);
  // The lambda reads selectedId when it runs, not when the question is put.
  Ask({.title = texts::KingdomTitle(),
       .message = texts::KingdomQuestion(name),
       .no = texts::ChooseAgain()},
      WhileAlive(this, [this] { _onConfirm(*this, selectedId); }));
}
