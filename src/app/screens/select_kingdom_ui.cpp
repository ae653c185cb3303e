#include "app/screens/select_kingdom_ui.h"

#include <algorithm>

#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/ui_helper.h"
#include "platform/core/random.h"
#include "platform/core/while_alive.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/launch.h"

UI_BIND(SelectKingdomItem, Id, Leader, KingdomIcon, LeaderName, chosen)
UI_BIND(SelectKingdomUI, selectItems, selectedItem, KingdomName, Quote, KingdomBonus, statInt,
        statStr, statAgi, SelectKingdomItem, Confirm)

void SelectKingdomItem::Show(int kingdomId) {
  Id = kingdomId;
  KingdomIcon->SetSprite(GameAssets::GetKingdomIcon(kingdomId));
  const int leader = tables::KingdomInfo::mapInfo.OrUnknown(kingdomId).Leader;
  Leader->SetSprite(GameAssets::GetHeroImage(leader));
  const auto& hero = tables::HeroInfo::mapInfo.OrUnknown(leader);
  if (LeaderName) LeaderName->SetText(GameAssets::GetLocalizeText(hero.Name));
}

void SelectKingdomUI::Show(std::function<void(int)> onConfirm) {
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
    selectItems[i]->Show(i + 1);
    if (selectItems[i]->chosen) selectItems[i]->chosen->SetActive(i + 1 == selectedId);
  }
  selectedItem->Show(selectedId);
  const tables::KingdomInfo& kingdom = tables::KingdomInfo::mapInfo.OrUnknown(selectedId);
  KingdomName->SetText(GameAssets::GetLocalizeText(kingdom.Name));
  Quote->SetText(GameAssets::GetLocalizeText(kingdom.Intro));
  KingdomBonus->SetText(GameAssets::GetLocalizeText(kingdom.BonusDescription));
  const tables::HeroInfo& leader = tables::HeroInfo::mapInfo.OrUnknown(kingdom.Leader);
  statInt->SetText(fmt::to_string(leader.Intelligence));
  statStr->SetText(fmt::to_string(leader.Strength));
  statAgi->SetText(fmt::to_string(leader.Agility));
}

void SelectKingdomUI::SelectKingdomItem(::SelectKingdomItem& item) {
  selectedId = item.Id;
  Refresh();
}

void SelectKingdomUI::Confirm() {
  const std::string name = GameAssets::NameOf<tables::KingdomInfo>(selectedId);
  Ask({.title = texts::KingdomTitle(),
       .message = texts::KingdomQuestion(name),
       .no = texts::ChooseAgain()},
      WhileAlive(this, [this] { _onConfirm(selectedId); }));
}
