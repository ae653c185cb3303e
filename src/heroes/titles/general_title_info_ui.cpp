/*
 * Shows what the warlord's grades and the generals' titles add to strength, intelligence and
 * soldiers. GeneralTitleInfoUI reads the player's grade once, sets it beside the next one, and
 * lists the titles in pairs; each row turns the grade into a bonus and hands it to its views.
 * HeroTitleDetailUI instead adds up what a single title gives under a given grade.
 */
#include "heroes/titles/general_title_info_ui.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "tables/rules.h"

UI_BIND(WarlordDetailView, Name, Glory, StatStr, StatInt, StatSoldier)
UI_BIND(GeneralBonusDetailView, Name, StatMain, StatExtra)
UI_BIND(GeneralTitleBonusDetailCell, CurrentStr, CurrentInt, NextStr, NextInt)
UI_BIND(GeneralTitleInfoUI, Current, Next, objArrow, m_tableView, rowTemplate)
UI_BIND(HeroTitleDetailUI, Title, WarlordTitle, AttStr, AttInt, AttSoldier)

namespace {

using tables::GeneralTitleInfo;
using tables::WarlordTitleInfo;

void ShowGain(ui::Label& label, int32_t value) {
  label.SetText(text::Format("+{0}", value));
}

}  // namespace

void WarlordDetailView::Show(int32_t warlordId) {
  const WarlordTitleInfo& grade = WarlordTitleInfo::mapInfo.OrUnknown(warlordId);
  Name->SetText(GameAssets::GetLocalizeText(grade.Name));
  Glory->SetText(StringHelper::FormatNumberDecimal(grade.NeedGlory));
  ShowGain(*StatStr, grade.Strength);
  ShowGain(*StatInt, grade.Intelligence);
  ShowGain(*StatSoldier, grade.Soldiers);
}

void GeneralBonusDetailView::Show(int32_t generalId, int32_t bonus) {
  const GeneralTitleInfo& title = GeneralTitleInfo::mapInfo.OrUnknown(generalId);
  Name->SetText(GameAssets::GetLocalizeText(title.Name));
  // Both attributes go into one figure together with the bonus: strength 20, intelligence 0 and
  // bonus 5 show as +25. The bonus does not touch soldiers.
  ShowGain(*StatMain, bonus + title.Intelligence + title.Strength);
  ShowGain(*StatExtra, title.Soldiers);
}

void GeneralTitleBonusDetailCell::Show(int32_t generalId1, int32_t generalId2, int32_t warlordId) {
  const int32_t bonus = WarlordTitleInfo::mapInfo.OrUnknown(warlordId).Bonus;
  CurrentStr->Show(generalId1, bonus);
  CurrentInt->Show(generalId2, bonus);
  const bool grows = warlordId < DataHelper::kTopLordLevel;
  for (Object* next : {&NextStr->GetObject(), &NextInt->GetObject()}) {
    next->Parent()->SetActive(grows);
  }
  // At the top grade the next column is hidden, and leaving here avoids looking up a grade above
  // it.
  if (!grows) return;
  const int32_t next = WarlordTitleInfo::mapInfo.OrUnknown(warlordId + 1).Bonus;
  NextStr->Show(generalId1, next);
  NextInt->Show(generalId2, next);
}

void GeneralTitleInfoUI::Show() {
  const int32_t grade = Player().Game().Level();
  const bool grows = grade < DataHelper::kTopLordLevel;
  Current->Show(grade);
  Next->SetShown(grows);
  objArrow->SetActive(grows);
  if (grows) Next->Show(grade + 1);

  std::vector<const GeneralTitleInfo*> titles;
  for (const GeneralTitleInfo& title : GeneralTitleInfo::mapInfo) {
    // The warlord's own title is left out, as it draws on the grade's own attributes and not on
    // its bonus.
    if (title.id != DataHelper::kWarlordTitle) titles.push_back(&title);
  }
  // Sorting by the sum of attributes brings titles of equal weight together, and the id settles
  // ties. Sums 10, 10, 20, 20 with ids 3, 2, 5, 4 come out as 2, 3, 4, 5, and so pair as (2, 3)
  // and (4, 5).
  std::ranges::sort(titles, {}, [](const GeneralTitleInfo* title) {
    return std::pair(title->Strength + title->Intelligence, title->id);
  });
  std::vector<std::pair<int32_t, int32_t>> pairs;
  // Writing i + 1 on the left keeps an empty list out of the loop, where size() - 1 would wrap
  // round. A pair needs two titles, so five of them make two rows.
  for (size_t i = 0; i + 1 < titles.size(); i += 2) {
    pairs.emplace_back(titles[i]->id, titles[i + 1]->id);
  }
  rows_.Bind(*m_tableView, *rowTemplate,
             [grade](GeneralTitleBonusDetailCell& cell, const std::pair<int32_t, int32_t>& pair) {
               // The first of a pair fills the Str views and the second the Int views, so between
               // equal sums the lower id goes to the Str side.
               cell.Show(pair.first, pair.second, grade);
             });
  rows_.Show(std::move(pairs));
}

void HeroTitleDetailUI::Show(int32_t titleId, int32_t warlordId) {
  const WarlordTitleInfo& grade = WarlordTitleInfo::mapInfo.OrUnknown(warlordId);
  UIHelper::SetHeroTitle(*Title, titleId);
  WarlordTitle->SetText(
      text::Format("{0} ({1})", GameAssets::GetLocalizeText(grade.Name), warlordId));

  const GeneralTitleInfo& title = GeneralTitleInfo::mapInfo.OrUnknown(titleId);
  int32_t strength = title.Strength, intelligence = title.Intelligence, soldiers = title.Soldiers;
  // The warlord receives the grade's three figures in full on top of his title's.
  if (titleId == DataHelper::kWarlordTitle) {
    strength += grade.Strength;
    intelligence += grade.Intelligence;
    soldiers += grade.Soldiers;
  } else {
    // The bonus raises an attribute that the title already gives: with strength 20, intelligence 0
    // and bonus 5 the result is 25 and 0.
    if (strength > 0) strength += grade.Bonus;
    if (intelligence > 0) intelligence += grade.Bonus;
  }
  for (const auto& [label, value] : {std::pair(AttStr.Get(), strength),
                                     {AttInt.Get(), intelligence},
                                     {AttSoldier.Get(), soldiers}}) {
    ShowGain(*label, value);
    // The label's parent is hidden with it, so a figure of 0 leaves no "+0" behind.
    label->GetObject().Parent()->SetActive(value > 0);
  }
  FitBoard(*this);
}
