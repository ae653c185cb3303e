#include "heroes/recruit/hero_recruit_tab_summon.h"

#include <algorithm>

#include "calls/heroes.h"
#include "data/player/player_model.h"
#include "data/rules/army.h"
#include "data/rules/events.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/quests.h"
#include "data/rules/rewards.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "events/chieuhien/chieu_hien_card_calendar_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_profile_ui.h"
#include "heroes/hero_story_view.h"
#include "heroes/recruit/hero_compose_dialogs.h"
#include "messages/common.h"
#include "models/activity.h"
#include "models/events.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "session/requests/events.h"
#include "tables/events.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroRecruitTabSummon, Bio, kingdoms, grid, Content, objDecomposeOn, TalentBg, Image, Name,
        StatInt, StatStr, StatAgi, StatSoldier, TipTitle, cardsHeld, eventNames, tasks, fromTasks,
        invited, Tips, chests, chest, summon, OnTabChanged, ToggleAllValueChanged, ShowSummon,
        ShowCompose, ShowDecompose, ShowComposeChart, ShowHeroProfile, ShowChieuHienCalendar)

using StringHelper::FormatNumberDecimal;

namespace {

// Three cards of each make one.
bool CanCompose(const tables::HeroInfo& hero) {
  const DataHelper::Ids& materials = DataHelper::GetHeroMaterials(hero.id);
  return !materials.empty() && std::ranges::all_of(materials, [](int32_t material) {
    return stock::GetHeroCardCount(material) >= kCardsToCompose;
  });
}

int32_t CardsIn(const tables::IntLists& rewards, const tables::HeroInfo& hero) {
  int32_t cards = 0;
  for (const tables::Ints& reward : rewards) {
    if (reward.size() > 2 && reward[0] == reward::kCard &&
        DataHelper::HeroOnCard(hero.Kingdom, reward[1]) == hero.id) {
      cards += reward[2];
    }
  }
  return cards;
}

// A gift of the first seven days.
bool IsTaken(size_t day) {
  constexpr size_t kFirstDay = models::Event7Days::KEY_DAY_1;
  constexpr int32_t kTaken = 2;
  const auto& days = events::GetEventData<models::Event7Days>(events::kSevenDays);
  return kFirstDay + day < days.size() && days[kFirstDay + day] == kTaken;
}

// Who has lived here for a week has had its gifts.
std::string EventsWithCards(const tables::HeroInfo& hero) {
  std::string names;
  for (const int32_t id : tables::HeroSubIDInfo::mapInfo.OrUnknown(hero.SubID).ThamGiaSuKien) {
    const tables::EventInfo* event = tables::EventInfo::mapInfo.Find(id);
    if (event == nullptr || (id == events::kSevenDays && events::IsEventDeactived(id))) continue;
    int32_t cards = 0, taken = 0;
    for (size_t i = 0; i < event->Rewards.size(); ++i) {
      const auto& gift = tables::EventRewardInfo::mapInfo.OrUnknown(event->Rewards[i]);
      (id == events::kSevenDays && IsTaken(i) ? taken : cards) += CardsIn(gift.Reward, hero);
    }
    if (taken > 0 && cards == 0) continue;
    names += (names.empty() ? "" : ", ") + GameAssets::GetLocalizeText(event->Name);
    if (cards > 0) names += " " + texts::CardsToCome(cards);
    if (id == kCallOfHeroes) names += kCallMark;
  }
  return names;
}

// The tasks that are still to come bring cards of people of the own land.
std::string TasksWithCards(const tables::HeroInfo& hero) {
  if (hero.Kingdom != Player().Index().KingdomId()) return "";
  const models::QuestLine& line = Player().Activity().QuestMain();
  const tables::QuestInfo* first = nullptr;
  int32_t cards = 0, later = 0, needed = 0;
  for (const tables::QuestInfo& quest : tables::QuestInfo::mapInfo) {
    const int32_t brings = quest.Line == quest_line::kMain ? CardsIn(quest.Reward, hero) : 0;
    const auto* now = line.ActiveGroups().Find(quest.Group);
    const bool over = std::ranges::count(line.ListFinishedQuestId(), quest.id) > 0 ||
                      (now != nullptr && now->QuestId() > quest.id);
    if (brings == 0 || over) continue;
    (first == nullptr ? cards : later) += brings;
    if (first == nullptr) first = &quest;
    needed = quest.Need;
  }
  if (first == nullptr) return "";
  const bool guided = !Player().Activity().QuestTutor().ActiveGroups().empty();
  if (guided && line.ActiveGroups().Find(first->Group) == nullptr) {
    constexpr int32_t kBattlesWon = 2;  // a goal of achievements
    const int32_t won = Player().Activity().Achievement().ValueOr(kBattlesWon, 0);
    return texts::CardsAfterGuide(std::min(won, needed), needed, cards + later);
  }
  std::string name = fmt::format("“{}”", GameAssets::GetLocalizeText(first->Name));
  if (const auto* now = line.ActiveGroups().Find(first->Group);
      now && now->QuestId() == first->id) {
    name += fmt::format(" ({}/{})", now->Done(), now->Need());
  }
  return later == 0 ? texts::CardsOfTask(name, cards) : texts::CardsOfTasks(name, cards, later);
}

bool MayBeCalled(const tables::HeroInfo& hero) {
  constexpr int32_t kRuler = 1;  // serves his own kingdom only
  return hero.SubID != kRuler || hero.Kingdom == Player().Index().KingdomId();
}

bool CanBeCalledNow(const tables::HeroInfo& hero) {
  return MayBeCalled(hero) && !army::HasHero(hero.id) &&
         stock::GetHeroCardCount(hero.id) >= CardsNeeded(hero);
}

// Leads on to where more of them come from.
std::string WhatCardsAreFor(const DataHelper::CardGoal& goal) {
  if (!goal.serves) {
    return goal.IsReached() ? texts::CardsEnough(goal.held, goal.needed)
                            : texts::CardsHeld(goal.held, goal.needed);
  }
  if (goal.needed == 0) return texts::CardsToSpare(goal.held);
  return goal.IsReached() ? texts::CardsEnoughToReborn(goal.held, goal.needed)
                          : texts::CardsToReborn(goal.held, goal.needed);
}

}  // namespace

bool HasCardsToCallSomebody() {
  return std::ranges::any_of(Player().Inventory().Cards(), [](const auto& held) {
    const auto& [id, cards] = held;
    const auto* hero = tables::HeroInfo::mapInfo.Find(id);
    return hero != nullptr && CanBeCalledNow(*hero);
  });
}

void HeroRecruitTabSummon::OnCreated() {
  chests_ = {chest};
  grid->Init([this](HeroSummonCell& cell, const tables::HeroInfo& hero) { ShowCell(cell, hero); },
             [this](const tables::HeroInfo* hero) { RefreshCurrentHero(hero); });
}

void HeroRecruitTabSummon::OnSwitch(bool active) {
  if (!active) return;
  if (!opened_) kingdoms->Show(std::max(0, Player().Index().KingdomId() - 1));
  opened_ = true;
  ModelWatch::On(*this).Watch(
      [](PlayerModel& player) {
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

void HeroRecruitTabSummon::ReloadData() {
  grid->Show(HeroesOfKingdom(currentTabIdx + 1, [this](const tables::HeroInfo& hero) {
    return MayBeCalled(hero) && (isShowAll || stock::GetHeroCardCount(hero.id) > 0);
  }));
}

// Each flag says whether somebody waits under it: the mark on the page's name stands for them all.
void HeroRecruitTabSummon::RefreshFlags() {
  for (int i = 0; i < kingdoms->tabs.Count(); ++i) {
    kingdoms->tabs[i]->GetObject().FindBelow("waits")->SetActive(
        !HeroesOfKingdom(i + 1, CanBeCalledNow).empty());
  }
}

void HeroRecruitTabSummon::ReloadCurrentTab() {
  RefreshFlags();
  grid->Refresh();
  RefreshCurrentHero(grid->Chosen());
}

void HeroRecruitTabSummon::ShowCell(HeroSummonCell& cell, const tables::HeroInfo& hero) {
  const int32_t cards = stock::GetHeroCardCount(hero.id);
  const bool owned = army::HasHero(hero.id);
  cell.Show(hero, FormatNumberDecimal(cards));
  cell.Name->SetText(NameOnCard(hero));
  cell.NotiCompose->SetActive(CanCompose(hero));
  cell.NotiOwning->SetActive(owned);
  cell.NotiDecompose->SetActive(showDecompose);
  cell.NotiSummon->SetActive(!owned && cards >= CardsNeeded(hero));
}

void HeroRecruitTabSummon::RefreshCurrentHero(const tables::HeroInfo* hero) {
  Content->SetActive(hero != nullptr);
  if (hero == nullptr) return;
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(hero->Talent));
  Image->SetSprite(GameAssets::GetHeroImage(hero->id));
  Name->SetText(UIHelper::HeroName(*hero));
  if (Bio) Bio->SetText(HeroStory(*hero));
  const auto number = [](ui::Label& label, int32_t value) {
    label.SetText(FormatNumberDecimal(value));
  };
  number(*StatInt, hero->Intelligence);
  number(*StatStr, hero->Strength);
  number(*StatAgi, hero->Agility);
  number(*StatSoldier, DataHelper::HeroBaseSoldiers(hero->Talent));
  TipTitle->SetText(texts::CardsOf(UIHelper::HeroName(*hero)));
  const DataHelper::CardGoal goal = DataHelper::CardGoalOf(hero->id, Player());
  cardsHeld->SetText(WhatCardsAreFor(goal));
  summon->SetEnableButton(goal.IsReached() && !goal.serves);
  summon->GetObject().GetBelow<ui::Label>()->SetText(goal.serves ? texts::HeroServes()
                                                                 : texts::CallHero());

  const tables::HeroSubIDInfo& person = tables::HeroSubIDInfo::mapInfo.OrUnknown(hero->SubID);
  const std::string fairs = EventsWithCards(*hero), errands = TasksWithCards(*hero);
  const bool ways[] = {person.KetHop > 0, !fairs.empty(), person.ChieuMo > 0, person.QuaySo > 0,
                       !person.MoHopQuaTang.empty()};
  for (int i = 0; i < Tips.Count(); ++i) Tips[i]->SetActive(ways[i]);
  eventNames->SetText(fairs);
  const int32_t land = hero->Kingdom;
  invited->SetText(land == Player().Index().KingdomId()
                       ? texts::RecruitTabTitle()
                       : texts::InvitedInLand(GameAssets::GetLocalizeText(
                             tables::KingdomInfo::mapInfo.OrUnknown(land).Name)));
  tasks->SetActive(!errands.empty());
  fromTasks->SetText(errands);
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
  if (army::HasHero(hero->id)) return ShowMessage(texts::Notice(), texts::HeroIsHere());
  const int32_t needed = CardsNeeded(*hero);
  const std::string name = UIHelper::HeroName(*hero);
  if (stock::GetHeroCardCount(hero->id) < needed) {
    return ShowMessage(texts::Notice(), texts::CardsMissing(needed, name));
  }
  const std::function<void()> summoned = WhileAlive(this, [this] {
    if (!isShowAll) ReloadData();  // his last cards may be gone
  });
  AskThenRequest({.title = texts::SummonTabTitle(),
                  .message = texts::SummonQuestion(needed, name, name),
                  .yes = texts::SummonConfirm(),
                  .request =
                      [id = hero->id, needed](const OnSuccess& answered) {
                        NET_SummonHero(id, needed, [answered](const auto& reply) {
                          if (reply->Success()) GameUI::Instance().ShowRewards(reply->Reward);
                          answered(reply->Success());
                        });
                      },
                  .after = summoned});
}

void HeroRecruitTabSummon::ShowCompose() {
  const tables::HeroInfo* hero = grid->Chosen();
  if (hero == nullptr) return;
  if (tables::HeroSubIDInfo::mapInfo.OrUnknown(hero->SubID).MaterialID.empty()) {
    return ShowMessage(texts::Notice(), texts::HeroNotCombinable());
  }
  GameUI::Instance().Open<HeroComposeCardUI>(hero->id);
}

// On: a card that is touched is broken up.
void HeroRecruitTabSummon::ShowDecompose() {
  showDecompose = !showDecompose;
  objDecomposeOn->SetActive(showDecompose);
  grid->on_press = nullptr;
  if (showDecompose) {
    grid->on_press = [](int32_t hero) { GameUI::Instance().Open<HeroDecomposeCardUI>(hero); };
  }
  grid->Refresh();
}

void HeroRecruitTabSummon::ShowComposeChart() {
  GameUI::Instance().Open<HeroComposeChartUI>();
}

void HeroRecruitTabSummon::ShowHeroProfile() {
  if (const tables::HeroInfo* hero = grid->Chosen()) OpenHeroProfile(hero->id);
}

void HeroRecruitTabSummon::ShowChieuHienCalendar() {
  NET_FetchChieuHien(
      0,
      [](bool success) {
        if (success) ChieuHienCardCalendarUI::Open();
      },
      true);
}
