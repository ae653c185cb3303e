#include "heroes/skills/hero_detail_tab_skill.h"

#include "calls/heroes.h"
#include "calls/inventory.h"
#include "data/rules/books.h"
#include "data/rules/heroes.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/opened_by.h"
#include "heroes/skills/ability_dialogs.h"
#include "heroes/skills/generalissimo_dialogs.h"
#include "heroes/skills/hero_learn_strategy_ui.h"
#include "heroes/strategy_detail_ui.h"
#include "messages/heroes.h"
#include "messages/inventory.h"
#include "platform/core/while_alive.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroAbilityCell, Background, Name)
UI_BIND(HeroDetailTabSkill, StrategySkills, SoldierSkills, Abilities, StrategyPointsText,
        ShowStrategyDetail, GeneralissimoDetail, ChangeSkill)

using DataHelper::InPlace;

namespace {

constexpr int kSlots = 3;
std::vector<int32_t> Owned(std::vector<int32_t> items) {
  std::erase_if(items, [](int32_t id) { return stock::GetItemCount(id) <= 0; });
  return items;
}
const std::vector<int32_t> kTallies = {87, 88, 89, 90, 91};  // of commands

void ShowCell(HeroTacticsCell& cell, int32_t id, const draw::Sprite* icon, const std::string& name,
              int32_t level) {
  constexpr float kFree = 0.4f;
  cell.Show(icon, name, level);
  cell.Icon->SetAlpha(id > 0 ? 1 : kFree);
}

}  // namespace

void HeroAbilityCell::Show(int32_t ability) {
  constexpr float kClosed = 0.5f;
  const auto* info = tables::HAbilityInfo::mapInfo.Find(ability);
  Name->SetText(info ? GameAssets::GetLocalizeText(info->Name) : "");
  const draw::Sprite* icon = GameAssets::GetHeroAbilityIcon(ability);
  Background->SetAlpha(icon ? 1 : kClosed);
  if (icon) return Background->SetSprite(icon);
  Background->SetSprite("skill_bg_lock");
}

void HeroDetailTabSkill::Draw() {
  const models::Hero& hero = *shown_.hero;
  for (int i = 0; i < kSlots; ++i) {
    const int32_t id = InPlace(hero.Strategy(), i);
    const auto* strategy = tables::StrategyInfo::mapInfo.Find(id);
    ShowCell(*StrategySkills[i], id, GameAssets::GetStrategyIcon(id),
             strategy ? GameAssets::GetLocalizeText(strategy->Name) : "",
             strategy ? InPlace(hero.StrategyLevel(), i) + 1 : 0);
  }
  for (int i = 0; i < kSlots; ++i) {
    const int32_t id = InPlace(hero.Generalissimo(), i);
    const auto* command = tables::GeneralissimoInfo::mapInfo.Find(id);
    const int32_t soldiers =
        command ? tables::GeneralissimoTypeInfo::mapInfo.OrUnknown(command->Type).SoldierType : 0;
    const auto* kind = tables::SoldierInfo::mapInfo.Find(soldiers);
    ShowCell(*SoldierSkills[i], id, GameAssets::GetGeneralissimoIcon(soldiers),
             kind ? GameAssets::GetLocalizeText(kind->Name) : "", command ? command->Level : 0);
  }
  for (int i = 0; i < Abilities.Count(); ++i) {
    Abilities[i]->Show(InPlace(hero.Ability(), i));
  }
  const int32_t points = DataHelper::AvailableBinhPhapPoints(hero);
  StrategyPointsText->GetObject().SetActive(points > 0);
  StrategyPointsText->SetText(text::Format("({0})", points));
}

std::function<void(bool)> HeroDetailTabSkill::Done(UIController& dialog) {
  return [shown = Ref(&dialog),
          refresh = WhileAlive(this, [this] { RefreshContent(); })](bool success) mutable {
    if (!success) return;
    if (shown) shown->Close();
    refresh();
  };
}

// --- Strategies ---

void HeroDetailTabSkill::ShowStrategyDetail(int index) {
  const int32_t id = InPlace(shown_.hero->Strategy(), index);
  if (id <= 0) return LearnStrategy(index);
  bool full = true;
  for (int i = 0; i < kSlots; ++i) full = full && InPlace(shown_.hero->Strategy(), i) > 0;
  GameUI::Instance().Open<StrategyDetailUI>(
      "UI/StrategyDetailUI",
      OpenedBy(this, [=, this](StrategyDetailUI& card, std::function<void()> close) {
        const int32_t hero = shown_.hero->Id(),
                      level = InPlace(shown_.hero->StrategyLevel(), index) + 1;
        const auto done = Done(card);
        card.Show({.strategyId = id,
                   .level = level,
                   .isViewOnly = shown_.viewOnly,
                   .slot = index,
                   .slotsAreFull = full,
                   .availablePoints = DataHelper::AvailableBinhPhapPoints(*shown_.hero),
                   .onRemove = [=] { NET_DestroyBinhPhap(hero, id, done); },
                   .onPriority = [=] { NET_SwapBinhPhap(hero, id, done); },
                   .onLevelUp = [=] { NET_LevelUpPhap(hero, index, id, level + 1, done); }},
                  std::move(close));
      }));
}

void HeroDetailTabSkill::LearnStrategy(int index) {
  if (shown_.viewOnly) return;
  GameUI::Instance().Open<HeroLearnStrategyUI>(
      "UI/HeroLearnStrategyUI",
      OpenedBy(this, [=, this](HeroLearnStrategyUI& books, std::function<void()> close) {
        const auto learn = [hero = shown_.hero->Id(), index, done = Done(books)](int32_t book) {
          NET_UseItemParams(book, {hero, index + 1}, 1,
                            [done](const auto& reply) { done(reply->Success()); });
        };
        books.Show(Owned(DataHelper::StrategyBooks()), learn, std::move(close));
      }));
}

// --- Commands of soldiers ---

void HeroDetailTabSkill::GeneralissimoDetail(int index) {
  const int32_t id = InPlace(shown_.hero->Generalissimo(), index);
  if (id <= 0) return LearnCommand(index);
  const std::function<void()> refresh = WhileAlive(this, [this] { RefreshContent(); });
  GameUI::Instance().Open<GeneralissimoDetailUI>(
      "UI/GeneralissimoDetailUI",
      OpenedBy(this, [=, this](GeneralissimoDetailUI& detail, std::function<void()> close) {
        const auto remove = [=, hero = shown_.hero, shown = Ref<UIController>(&detail)] {
          AskThenRequest(
              {.title = texts::Remove(),
               .message = texts::ForgetCommandQuestion(),
               .request =
                   [hero, index](const std::function<void(bool)>& answered) {
                     // It may have been bettered since the detail was opened.
                     NET_RemoveHeroGeneralissimo(
                         hero->Id(), InPlace(hero->Generalissimo(), index),
                         [answered](const std::shared_ptr<DestroyGeneralissimoResponse>& reply) {
                           if (reply->Success()) GameUI::Instance().ShowRewards(reply->Reward);
                           answered(reply->Success());
                         });
                   },
               .closes = shown,
               .after = refresh});
        };
        const auto prefer = [hero = shown_.hero, index, done = Done(detail)] {
          NET_SwapGeneralissimo(hero->Id(), InPlace(hero->Generalissimo(), index), done);
        };
        detail.Show(shown_.hero, index, shown_.viewOnly, remove, prefer, std::move(close));
      }));
}

void HeroDetailTabSkill::LearnCommand(int index) {
  if (shown_.viewOnly) return;
  GameUI::Instance().Open<HeroLearnGeneralissimoUI>(
      "UI/HeroLearnGeneralissimoUI",
      OpenedBy(this, [=, this](HeroLearnGeneralissimoUI& tallies, std::function<void()> close) {
        const auto learn = [hero = shown_.hero->Id(), index, done = Done(tallies)](int32_t tally) {
          NET_UseItemParams(tally, {hero, index + 1}, 1,
                            [done](const auto& reply) { done(reply->Success()); });
        };
        tallies.Show(Owned(kTallies), learn, std::move(close));
      }));
}

// --- Abilities ---

void HeroDetailTabSkill::ChangeSkill(int index) {
  if (AbilityIn(*shown_.hero, index) <= 0) return;
  if (shown_.viewOnly) {
    return GameUI::Instance().Open<HeroAbilityUI>(
        "UI/HeroAbilityUI", [hero = shown_.hero, index](HeroAbilityUI& ability, auto close) {
          ability.Show(*hero, index, std::move(close));
        });
  }
  GameUI::Instance().Open<HeroLearnAbilityUI>(
      "UI/HeroLearnAbilityUI",
      OpenedBy(this, [=, this](HeroLearnAbilityUI& change, std::function<void()> close) {
        const auto ask = [hero = shown_.hero->Id(), index, shown = Ref(&change)](int32_t cash) {
          NET_ChangeHeroAbility(hero, index + 1, cash,
                                [shown](const std::shared_ptr<ChangeHeroAbilityResponse>& reply) {
                                  if (shown && reply->Success())
                                    shown->ShowRandomSkill(reply->NewAbility);
                                });
        };
        change.Show(shown_.hero, index, ask,
                    [close, refresh = WhileAlive(this, [this] { RefreshContent(); })]() mutable {
                      refresh();
                      close();
                    });
      }));
}
