/*
 * Offers a patrol that one hero rides at a time, up to a daily limit and from a certain level on.
 * The tab shows the rides done, the countdown and the rider, and DoPatrol opens the choice of a
 * hero only if nobody is out and a ride is left. In that dialog a hero is proposed, and Confirm
 * checks turns and gold before Send asks the server. The count and the time of return are read
 * from the player's summon state, which the tab watches.
 */
#include "heroes/recruit/patrol.h"

#include <algorithm>

#include "calls/heroes.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/costs.h"
#include "data/rules/features.h"
#include "data/rules/heroes.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/rules/turns.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/heroes.h"
#include "models/activity.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/heroes.h"

UI_BIND(HeroRecruitTabExplore, objGroupContent, objGroupNone, finishedCount, finishedAt, rider,
        send, terms, DoPatrol, RefreshSend)
UI_BIND(PatrolTerms, costTime, costGold, questDelaySeconds, questExpReward)
UI_BIND(PatrolAssignHeroUI, terms, heroExecute, heroSelectList, confirm, SelectHeroCell, Confirm)

namespace {

constexpr int32_t kDaily = 10;
constexpr int64_t kTurnsNeeded = 30;
constexpr int32_t kPatrolTask = 6;

const models::Summon& State() {
  return Player().Activity().Summon();
}

bool IsOpen() {
  return Player().Game().Level() >= feature::kPatrolsFromLevel;
}
int64_t DoneToday() {
  // An empty state counts as no rides done; FreeAt gives 0 for it, so that nobody is thought to be
  // out.
  return State().empty() ? 0 : State().PatrolDailyCount();
}
int64_t FreeAt() {
  return State().empty() ? 0 : State().PatrolFreeAt();
}

int64_t GoldNeeded() {
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(Player().Game().Level());
  // The price goes by the player's level, and a level that the table lacks costs 0.
  return title ? title->NeedGoldWhenPatrol : 0;
}

// Who is on the road, or the strongest, who would like to be.
int32_t Rider() {
  const std::vector<HeroPtr> heroes = HeroesByPower();
  const auto away = std::ranges::find_if(heroes, [](const HeroPtr& hero) {
    // The task alone is not enough: the hero must also still be busy to count as away.
    return hero->TaskId() == kPatrolTask && DataHelper::IsHeroBusy(hero.Get());
  });
  if (away != heroes.end()) return (*away)->Id();
  // With nobody away the first by power is shown; without any heroes the id is 0.
  return heroes.empty() ? 0 : heroes.front()->Id();
}

}  // namespace

bool patrol::IsLeftToday() {
  // After 9 rides one is left, after 10 none. This does not tell whether somebody is out now, so
  // those who send a hero must ask IsHome as well.
  return IsOpen() && DoneToday() < kDaily;
}
bool patrol::IsHome() {
  // The very second of the return counts as home already.
  return FreeAt() <= ServerNow();
}

void PatrolTerms::Show() {
  const PlayerState& player = Player();
  costTime->ShowResourceCost(resource::kTurns, kTurnsNeeded, turns::RealTurns(player));
  costGold->ShowResourceCost(resource::kGold, GoldNeeded(),
                             stock::GetResource(resource::kGold, player));
  const tables::TaskInfo& task = tables::TaskInfo::mapInfo[kPatrolTask];
  // Time and experience are worked out for this player from the values of the task, so they may
  // differ from the table.
  questDelaySeconds->SetText(
      UIHelper::RunningTimer(DataHelper::HeroWorkingTime(task.NeedSeconds, player)));
  questExpReward->SetText(
      StringHelper::FormatNumberDecimal(DataHelper::HeroJobExp(task.Exp, player)));
}

// --- The tab ---

void HeroRecruitTabExplore::OnSwitch(bool active) {
  if (!active) return;
  // The level opens the tab and sets the price in gold, while the summon state holds the count and
  // the return; hence both are watched.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Game(), &player.Activity().Summon()};
      },
      [this] { Refresh(); });
}

void HeroRecruitTabExplore::Refresh() {
  objGroupContent->SetActive(IsOpen());
  objGroupNone->SetActive(!IsOpen());
  finishedCount->SetText(text::Format("<color=gain>{0}</color>/{1}", DoneToday(), kDaily));
  finishedAt->SetEnd(FreeAt());
  terms->Show();
  RefreshSend();
  rider->SetSprite(GameAssets::GetHeroFigure(Rider()));
}

void HeroRecruitTabExplore::RefreshSend() {
  // The return comes by the clock alone, without a change in the watched objects, so this can be
  // called apart from Refresh.
  send->SetEnableButton(patrol::IsHome() && patrol::IsLeftToday());
}

void HeroRecruitTabExplore::DoPatrol() {
  // Being out is checked first: during the last ride of the day the player hears that the hero is
  // away, not that the limit is reached.
  if (!patrol::IsHome()) {
    return ShowMessage(texts::PatrolTabTitle(), texts::PatrolIsOut());
  }
  if (!patrol::IsLeftToday()) {
    return ShowMessage(texts::PatrolTabTitle(), texts::PatrolDailyLimit());
  }
  OpenScreen<PatrolAssignHeroUI>();
}

// --- Who rides ---

void PatrolAssignHeroUI::Show() {
  terms->Show();
  heroSelectList->Show(HeroesByPower(), HeroExecuteList::FILTER_INT);
  heroSelectList->ChooseBest();
  // ChooseBest changes the choice in the list only; the view of the hero and the button follow
  // here.
  ShowChosen();
}

void PatrolAssignHeroUI::SelectHeroCell(HeroExecuteView& selectCell) {
  heroSelectList->Touch(selectCell);
  ShowChosen();
}

void PatrolAssignHeroUI::ShowChosen() {
  const HeroPtr& hero = heroSelectList->Chosen();
  heroExecute->ShowHero(hero.Get());
  confirm->SetEnableButton(static_cast<bool>(hero));
}

void PatrolAssignHeroUI::Confirm() {
  const HeroPtr& hero = heroSelectList->Chosen();
  if (!hero) return Send(0);  // the server says that somebody must go
  const PlayerState& player = Player();
  // Turns come first, and when they are short the gold is not looked at.
  const bool affordable =
      UIHelper::CheckRequireResources(kTurnsNeeded, turns::RealTurns(player), resource::kTurns,
                                      true) &&
      UIHelper::CheckRequireResources(GoldNeeded(), stock::GetResource(resource::kGold, player),
                                      resource::kGold, true);
  if (affordable) Send(hero->Id());
}

void PatrolAssignHeroUI::Send(int32_t heroId) {
  NET_Patrol(heroId, CloseOnSuccess(*this, [](const auto& reply) { ShowRewards(reply->Reward); }));
}
