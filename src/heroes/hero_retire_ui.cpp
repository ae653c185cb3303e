/*
 * Lets a hero go, in two dialogs. OpenHeroRetire asks the server what he would leave and opens the
 * first dialog with that preview; confirming there sends the request and shows the rewards from
 * the reply. The second dialog lists what still binds him and asks the server to remove it. Each
 * keeps the hero in _hero from Show on, and the other methods rely on it.
 */
#include "heroes/hero_retire_ui.h"

#include <map>

#include "calls/heroes.h"
#include "data/rules/army.h"
#include "data/rules/equipment.h"
#include "data/rules/heroes.h"
#include "data/rules/offers.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "heroes/follow_hero.h"
#include "messages/common.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "platform/text/format.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroRetireUI, Name, Hero, itemTemplate, cardTemplate, nothing, Confirm, ShowRemove)
UI_BIND(HeroRemovePropertiesUI, textConfirm, textProperties, Confirm)

namespace {

std::string NameOf(const models::Hero& hero) {
  return UIHelper::HeroName(hero.Id());
}

// Clones the sample beside itself, under the same parent. The copy is switched on explicitly, so
// the sample may stay hidden as a mere template.
template <class View>
View& Another(View& sample) {
  Object& copy = sample.GetObject().Clone(*sample.GetObject().Parent());
  copy.SetActive(true);
  return *copy.Get<View>();
}

}  // namespace

void HeroRetireUI::Show(HeroPtr hero, const Shared<const models::Gift>& gift) {
  _hero = std::move(hero);
  Name->SetText(NameOf(*_hero));
  Hero->Show(*_hero);

  nothing->SetActive(DataHelper::IsEmptyGift(*gift));
  // All card entries are added up into a single view under this hero's id.
  int64_t cards = 0;
  for (const auto& [id, card] : gift->Cards()) cards += card.Quantity();
  std::map<int32_t, int64_t> items;
  // Entries of the same type are merged: two of type 7 with quantities 3 and 5 become one view
  // showing 8. The map also puts the views in ascending order of type.
  for (const auto& [id, item] : gift->Items()) items[item.ItemType()] += item.Quantity();
  if (cards > 0) Another(*cardTemplate).Show(_hero->Id(), cards);
  for (const auto& [item, count] : items) Another(*itemTemplate).ShowItem(item, count);
  FollowHero(*this, _hero);
}

void HeroRetireUI::Confirm() {
  // The rewards shown are those in this reply, not the gift previewed in Show.
  NET_HeroRetire(_hero->Id(),
                 CloseOnSuccess(*this, [](const auto& reply) { ShowRewards(reply->Reward); }));
}

void HeroRetireUI::ShowRemove() {
  OpenScreen<HeroRemovePropertiesUI>(_hero);
}

void HeroRemovePropertiesUI::Show(HeroPtr hero) {
  _hero = std::move(hero);
  const std::string held = text::Format("<color=short><b>{0}</b></color>", texts::StillHeld());
  const std::string free = text::Format("<color=gain><b>{0}</b></color>", texts::FreeOf());
  const auto* title = tables::GeneralTitleInfo::mapInfo.Find(_hero->Title());
  // Without a post the lookup uses id 0. A title or post that is not in its table gives null and
  // is shown below as free.
  const auto* job = tables::JobInfo::mapInfo.Find(_hero->Job().empty() ? 0 : _hero->Job().Id());
  textConfirm->SetText(texts::ReleaseQuestion(NameOf(*_hero)));
  textProperties->SetText(
      texts::ReleaseProperties(DataHelper::IsNoProperties(*_hero) ? free : held,
                               title ? GameAssets::GetLocalizeText(title->Name) : free,
                               job ? GameAssets::GetLocalizeText(job->Name) : free,
                               army::IsHeroInDefense(_hero->Id()) ? held : free));
  FollowHero(*this, _hero);
}

void HeroRemovePropertiesUI::Confirm() {
  constexpr float kWidth = 650;
  // The warlord is turned down here with an explanation, before any request is sent.
  if (_hero->Title() == DataHelper::kWarlordTitle) {
    return ShowMessage(texts::Notice(), texts::WarlordCannotBeReleased(), text::Side::Start,
                       kWidth);
  }
  NET_FastUnassignHero(_hero->Id(), CloseOnSuccess(*this));
}

void OpenHeroRetire(const HeroPtr& hero) {
  NET_ReviewRetireHeroGift(hero->Id(), [hero](const auto& review) {
    if (!review->Success()) return;
    // A successful review may carry no reward. An empty gift takes its place, because Show
    // dereferences the gift without a check.
    const auto gift = review->Reward ? review->Reward : Shared<models::Gift>::Make();
    OpenScreen<HeroRetireUI>(hero, Shared<const models::Gift>(gift));
  });
}
