/*
 * Lists a kingdom's heroes by their cards and offers what can be done with the chosen one. The
 * grid holds the choice: it calls ShowCell for its cells and RefreshCurrentHero for the details,
 * and the actions ask it for the hero when they are pressed. A new kingdom or filter builds the
 * list again through ReloadData, while a change of the inventory or the heroes redraws the present
 * list through ReloadCurrentTab. Breaking up is a mode of the grid, in which a touch opens a
 * dialog and leaves the choice alone.
 */
#include "heroes/recruit/hero_recruit_tab_summon.h"

#include <algorithm>

#include "calls/heroes.h"
#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "events/chieuhien/chieu_hien_card_calendar_ui.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_profile_ui.h"
#include "heroes/recruit/hero_compose_dialogs.h"
#include "messages/common.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "session/requests/events.h"
#include "tables/events.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroRecruitTabSummon, kingdoms, grid, Content, objDecomposeOn, TalentBg, Image, Name,
        StatInt, StatStr, StatAgi, StatSoldier, TipTitle, cardsHeld, eventNames, Tips, chests,
        chest, summon, OnTabChanged, ToggleAllValueChanged, ShowSummon, ShowCompose, ShowDecompose,
        ShowComposeChart, ShowHeroProfile, ShowChieuHienCalendar)

using StringHelper::FormatNumberDecimal;

namespace {

// Three cards of each make one.
bool CanCompose(const tables::HeroInfo& hero) {
  const DataHelper::Ids& materials = DataHelper::GetHeroMaterials(hero.id);
  // The check for emptiness is needed because all_of holds for an empty list, which would mark
  // heroes who have no materials at all.
  return !materials.empty() && std::ranges::all_of(materials, [](int32_t material) {
    return stock::GetHeroCardCount(material) >= kCardsToCompose;
  });
}

std::string EventsWithCards(const tables::HeroSubIDInfo& person) {
  std::string names;
  for (const int32_t id : person.ThamGiaSuKien) {
    names += (names.empty() ? "" : ", ") + GameAssets::NameOf<tables::EventInfo>(id);
    // The same mark that NameOnCard puts behind a hero's name, so the event's name here explains
    // it.
    if (id == kCallOfHeroes) names += kCallMark;
  }
  return names;
}

bool MayBeCalled(const tables::HeroInfo& hero) {
  constexpr int32_t kRuler = 1;  // serves his own kingdom only
  // For a player of kingdom 2, the hero with SubID 1 is listed under kingdom 2 and left out under
  // the others.
  return hero.SubID != kRuler || hero.Kingdom == Player().Index().KingdomId();
}

}  // namespace

void HeroRecruitTabSummon::OnCreated() {
  // The bound image is the first chest and also the one that is cloned when more are needed.
  chests_ = {chest};
  grid->Init([this](HeroSummonCell& cell, const tables::HeroInfo& hero) { ShowCell(cell, hero); },
             [this](const tables::HeroInfo* hero) { RefreshCurrentHero(hero); });
}

void HeroRecruitTabSummon::OnSwitch(bool active) {
  if (!active) return;
  // The player's own kingdom is picked on the first visit; later visits keep the tab he left,
  // until Clean resets the flag. Kingdom ids start at 1 and tabs at 0.
  if (!opened_) kingdoms->Show(std::max(0, Player().Index().KingdomId() - 1));
  opened_ = true;
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        // Heroes are watched besides the cards, because owning one changes his marks and the
        // summon button.
        return ModelWatch::Objects{&player.Inventory(), &player.Heroes()};
      },
      [this] { ReloadCurrentTab(); });
}

void HeroRecruitTabSummon::Clean() {
  opened_ = false;
}

void HeroRecruitTabSummon::OnTabChanged(int kingdom) {
  currentTabIdx = kingdom;
  ReloadData();
}

void HeroRecruitTabSummon::ToggleAllValueChanged(bool isOn) {
  isShowAll = isOn;
  ReloadData();
}

void HeroRecruitTabSummon::ReloadData(bool keep) {
  grid->Show(HeroesOfKingdom(currentTabIdx + 1,
                             [this](const tables::HeroInfo& hero) {
                               // Unless all are shown, a hero needs at least one card to be
                               // listed.
                               return MayBeCalled(hero) &&
                                      (isShowAll || stock::GetHeroCardCount(hero.id) > 0);
                             }),
             keep);
}

void HeroRecruitTabSummon::ReloadCurrentTab() {
  // The list is not filtered again here, so a hero whose last card has just gone stays in the grid
  // with 0 until ReloadData runs.
  grid->Refresh();
  RefreshCurrentHero(grid->Chosen());
}

void HeroRecruitTabSummon::ShowCell(HeroSummonCell& cell, const tables::HeroInfo& hero) {
  const int32_t cards = stock::GetHeroCardCount(hero.id);
  const bool owned = army::HasHero(hero.id);
  cell.Show(hero, FormatNumberDecimal(cards));
  // Replaces the name that cell.Show has just set, so it must come after it.
  cell.Name->SetText(NameOnCard(hero));
  cell.NotiCompose->SetActive(CanCompose(hero));
  cell.NotiOwning->SetActive(owned);
  cell.NotiDecompose->SetActive(showDecompose);
  // Marks heroes who can be called right now: not yet owned, and with enough cards. If 30 are
  // needed, the mark appears at 30.
  cell.NotiSummon->SetActive(!owned && cards >= CardsNeeded(hero));
}

void HeroRecruitTabSummon::RefreshCurrentHero(const tables::HeroInfo* hero) {
  // There is no hero when the list is empty, and the whole panel goes.
  Content->SetActive(hero != nullptr);
  if (hero == nullptr) return;
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(hero->Talent));
  Image->SetSprite(GameAssets::GetHeroImage(hero->id));
  Name->SetText(UIHelper::HeroName(*hero));
  const auto number = [](ui::Label& label, int32_t value) {
    label.SetText(FormatNumberDecimal(value));
  };
  number(*StatInt, hero->Intelligence);
  number(*StatStr, hero->Strength);
  number(*StatAgi, hero->Agility);
  // Soldiers are worked out from the talent, unlike the three numbers above, which stand in the
  // hero's entry.
  number(*StatSoldier, DataHelper::HeroBaseSoldiers(hero->Talent));
  TipTitle->SetText(texts::CardsOf(UIHelper::HeroName(*hero)));
  const int32_t cards = stock::GetHeroCardCount(hero->id), needed = CardsNeeded(*hero);
  const bool serves = army::HasHero(hero->id);
  cardsHeld->SetShown(!serves);
  cardsHeld->SetText(texts::CardsHeld(cards, needed));
  // The same two conditions that ShowSummon checks.
  summon->SetEnableButton(!serves && cards >= needed);
  summon->GetObject().GetBelow<ui::Label>()->SetText(serves ? texts::HeroServes()
                                                            : texts::CallHero());

  const tables::HeroSubIDInfo& person = tables::HeroSubIDInfo::mapInfo.OrUnknown(hero->SubID);
  // The order must match that of Tips, and Tips may hold no more than these five, since the loop
  // below reads one flag for each.
  const bool ways[] = {person.KetHop > 0, !person.ThamGiaSuKien.empty(), person.ChieuMo > 0,
                       person.QuaySo > 0, !person.MoHopQuaTang.empty()};
  for (int i = 0; i < Tips.Count(); ++i) Tips[i]->SetActive(ways[i]);
  eventNames->SetText(EventsWithCards(person));
  // Images are added and never removed: after a hero with 5 chests, one with 3 finds 5 images and
  // hides the last two.
  while (chests_.size() < person.MoHopQuaTang.size()) {
    chests_.emplace_back(chest->GetObject().Clone(*chests).Get<ui::Image>());
  }
  for (size_t i = 0; i < chests_.size(); ++i) {
    const bool there = i < person.MoHopQuaTang.size();
    chests_[i]->SetShown(there);
    if (there) chests_[i]->SetSprite(GameAssets::GetItemIcon(person.MoHopQuaTang[i]));
  }
}

// --- What can be done with cards ---

void HeroRecruitTabSummon::ShowSummon() {
  const tables::HeroInfo* hero = grid->Chosen();
  if (hero == nullptr) return;
  // Each condition that blocks the call gets its own message here, where the button only turns
  // grey.
  if (army::HasHero(hero->id)) return ShowMessage(texts::Notice(), texts::HeroIsHere());
  const int32_t needed = CardsNeeded(*hero);
  const std::string name = UIHelper::HeroName(*hero);
  if (stock::GetHeroCardCount(hero->id) < needed) {
    return ShowMessage(texts::Notice(), texts::CardsMissing(needed, name));
  }
  // With `keep` the grid holds its place, and if he drops out of the filtered list a neighbour is
  // chosen.
  const std::function<void()> summoned =
      WhileAlive(this, [this] { ReloadData(true); });  // his last cards may be gone
  // The id and the number are copied into the request, so it concerns the hero named in the
  // question whatever is chosen meanwhile. On success the rewards open before `answered` is told.
  AskThenRequest({.title = texts::SummonTabTitle(),
                  .message = texts::SummonQuestion(needed, name, name),
                  .yes = texts::SummonConfirm(),
                  .request =
                      [id = hero->id, needed](const OnSuccess& answered) {
                        NET_SummonHero(id, needed, [answered](const auto& reply) {
                          if (reply->Success()) ShowRewards(reply->Reward);
                          answered(reply->Success());
                        });
                      },
                  .after = summoned});
}

void HeroRecruitTabSummon::ShowCompose() {
  const tables::HeroInfo* hero = grid->Chosen();
  if (hero == nullptr) return;
  // MaterialID of the person decides whether the dialog opens; the dialog itself goes by
  // GetHeroMaterials and limits the count to 0 if that is empty.
  if (tables::HeroSubIDInfo::mapInfo.OrUnknown(hero->SubID).MaterialID.empty()) {
    return ShowMessage(texts::Notice(), texts::HeroNotCombinable());
  }
  OpenScreen<HeroComposeCardUI>(hero->id);
}

// On: a card that is touched is broken up.
void HeroRecruitTabSummon::ShowDecompose() {
  showDecompose = !showDecompose;
  objDecomposeOn->SetActive(showDecompose);
  // Cleared first, so that leaving the mode gives touches back to choosing.
  grid->on_press = nullptr;
  if (showDecompose) {
    grid->on_press = [](int32_t hero) { OpenScreen<HeroDecomposeCardUI>(hero); };
  }
  // The marks for breaking up are set in ShowCell, so the visible cells have to be filled again.
  grid->Refresh();
}

void HeroRecruitTabSummon::ShowComposeChart() {
  OpenScreen<HeroComposeChartUI>();
}

void HeroRecruitTabSummon::ShowHeroProfile() {
  if (const tables::HeroInfo* hero = grid->Chosen()) OpenHeroProfile(hero->id);
}

void HeroRecruitTabSummon::ShowChieuHienCalendar() {
  // The calendar opens after its data has been fetched, and stays closed if that fails.
  NET_FetchChieuHien(
      0,
      [](bool success) {
        if (success) ChieuHienCardCalendarUI::Open();
      },
      true);
}
