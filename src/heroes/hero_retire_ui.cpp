#include "heroes/hero_retire_ui.h"

#include <map>

#include "calls/heroes.h"
#include "data/rules/army.h"
#include "data/rules/equipment.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/ui_helper.h"
#include "messages/common.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroRetireUI, Name, Hero, itemTemplate, cardTemplate, Confirm, ShowRemove, Close)
UI_BIND(HeroRemovePropertiesUI, textConfirm, textProperties, Confirm, Close)

namespace {

std::string NameOf(const models::Hero& hero) {
  return UIHelper::HeroName(hero.Id());
}

template <class View>
View& Another(View& sample) {
  Object& copy = sample.GetObject().Clone(*sample.GetObject().Parent());
  copy.SetActive(true);
  return *copy.Get<View>();
}

}  // namespace

void HeroRetireUI::Show(HeroPtr hero, const models::Gift& gift, std::function<void()> onRetire,
                        std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _hero = std::move(hero);
  _onRetire = std::move(onRetire);
  Name->SetText(NameOf(*_hero));
  Hero->Show(*_hero);

  int64_t cards = 0;
  for (const auto& [id, card] : gift.Cards()) cards += card.Quantity();
  std::map<int32_t, int64_t> items;
  for (const auto& [id, item] : gift.Items()) items[item.ItemType()] += item.Quantity();
  if (cards > 0) Another(*cardTemplate).Show(_hero->Id(), cards);
  for (const auto& [item, count] : items) Another(*itemTemplate).ShowItem(item, count);
}

void HeroRetireUI::ShowRemove() {
  GameUI::Instance().Open<HeroRemovePropertiesUI>(
      "UI/HeroRemovePropertiesUI",
      [hero = _hero](HeroRemovePropertiesUI& dialog, std::function<void()> close) {
        const auto confirmed = [&dialog, hero] {
          NET_FastUnassignHero(hero->Id(), WhileAlive(&dialog, [&dialog](bool success) {
                                 if (success) dialog.Close();
                               }));
        };
        dialog.Show(hero, confirmed, std::move(close));
      });
}

void HeroRemovePropertiesUI::Show(HeroPtr hero, std::function<void()> onConfirm,
                                  std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _hero = std::move(hero);
  _onConfirm = std::move(onConfirm);
  const std::string held = text::Format("<color=short><b>{0}</b></color>", texts::StillHeld());
  const std::string free = text::Format("<color=gain><b>{0}</b></color>", texts::FreeOf());
  const auto* title = tables::GeneralTitleInfo::mapInfo.Find(_hero->Title());
  const auto* job = tables::JobInfo::mapInfo.Find(_hero->Job().empty() ? 0 : _hero->Job().Id());
  textConfirm->SetText(texts::ReleaseQuestion(NameOf(*_hero)));
  textProperties->SetText(
      texts::ReleaseProperties(DataHelper::IsNoProperties(*_hero) ? free : held,
                               title ? GameAssets::GetLocalizeText(title->Name) : free,
                               job ? GameAssets::GetLocalizeText(job->Name) : free,
                               army::IsHeroInDefense(_hero->Id()) ? held : free));
}

void HeroRemovePropertiesUI::Confirm() {
  constexpr float kWidth = 650;
  if (_hero->Title() != DataHelper::kWarlordTitle) return _onConfirm();
  ShowMessage(texts::Notice(), texts::WarlordCannotBeReleased(), text::Side::Start, kWidth);
}

void OpenHeroRetire(const HeroPtr& hero, std::function<void()> retired) {
  NET_ReviewRetireHeroGift(hero->Id(), [hero, retired](const auto& review) {
    if (!review->Success()) return;
    GameUI::Instance().Open<HeroRetireUI>(
        "UI/HeroRetireUI", [=](HeroRetireUI& dialog, std::function<void()> close) {
          const auto confirmed = [&dialog, hero, retired] {
            NET_HeroRetire(hero->Id(), WhileAlive(&dialog, [&dialog, retired](const auto& reply) {
                             if (!reply->Success()) return;
                             GameUI::Instance().ShowRewards(reply->Reward);
                             dialog.Close();
                             retired();
                           }));
          };
          dialog.Show(hero, *review->Reward, confirmed, std::move(close));
        });
  });
}
