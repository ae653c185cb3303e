/*
 * Plays a new player's tutorial against a local realm until no tutor quest is left, then fights on
 * with the army that came out of it. `Follow` takes one step per call, chosen from what the screen
 * shows, and the long test calls it in a loop, comparing the army before and after each step. Two
 * shorter tests check how earlier victories count and whether the guide finds its way back to the
 * castle. The helpers read the global `Player()` and the UI singletons, so a `LaunchPlayer` must
 * have reached the castle before they are called.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "app/tutorial/tutorial_ui.h"
#include "battle/formation/force_draft.h"
#include "battle/formation/force_screen.h"
#include "battle/texts/turns.h"
#include "calls/quests.h"
#include "city/building_screens.h"
#include "city/building_ui.h"
#include "city/errands.h"
#include "city/home_ui.h"
#include "city/quests/quest_ui.h"
#include "city/work_countdown.h"
#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/offers.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "heroes/tutorial_click_ui.h"
#include "messages/fights.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/quests.h"
#include "platform/ui/input.h"
#include "platform/ui/screen.h"
#include "platform/view/look.h"
#include "session/game_states.h"
#include "session/quest_guide.h"
#include "session/requests/fights.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"

namespace {

// The last active controller of the normal layer is the one on top. With none active the result is
// null, and a dynamic_cast of it gives null too, so callers can test for a page and for an empty
// layer at once.
UIController* Top() {
  const auto& frame = GameUI::Instance().TopFrame(UIManager::UI_LAYER_NORMAL);
  return frame.ActiveControllers.empty() ? nullptr
                                         : frame.ActiveControllers.back().Controller.Get();
}

// The game runs a little between down, move and up, so that it can notice each of them, and longer
// at the end for what the touch has set off. With `from` equal to `to` it is a tap.
void Touch(LaunchPlayer& player, Vec2 from, Vec2 to) {
  ui::Input& finger = ui::Input::Instance();
  const ui::Screen& screen = ui::Screen::Instance();
  finger.PointerDown(0, screen.ToPixels(from));
  player.Run(0.05);
  finger.PointerMove(0, screen.ToPixels(to));
  player.Run(0.05);
  finger.PointerUp(0, screen.ToPixels(to));
  player.Run(1.5);
}

// Does what the guide shows, lets builders finish, and comes back to the castle.
void Follow(LaunchPlayer& player) {
  // The overlay of a request takes his touches, but not what is called here.
  player.RunUntil([] {
    // Messages are confirmed inside the polled condition, so one that turns up while a request is
    // still pending is answered as well. The condition holds only when both are gone.
    if (MessageUI* message = LaunchPlayer::Message()) message->Confirm();
    return !LaunchPlayer::IsWaiting() && LaunchPlayer::Message() == nullptr;
  });
  GameUI& screens = GameUI::Instance();
  auto* guide = dynamic_cast<TutorialUI*>(screens.GetLoadedUI("UI/TutorialUI"));
  auto* home = dynamic_cast<HomeUI*>(Top());
  auto* building = dynamic_cast<BuildingUI*>(Top());
  // The order of the branches matters. A battle is left first, then whatever the guide shows is
  // obeyed, and the castle is asked for the next task only when no tutorial is playing, as that
  // would interrupt one still under way.
  if (GameFlow::Instance().CurrentState() == GameFlow::Battle) {
    ui::Input::Instance().PressKey(ui::Key::Back);
    player.Run(2);
  } else if (guide && guide->groupContent->IsActive()) {
    guide->Continue();
    player.Run(1.5);
  } else if (guide && guide->transArrowSlider->IsActive()) {
    // Finger down and up both happen at the second target; nothing is dragged there from the
    // first.
    const auto* places = Top()->GetObject().Get<TutorialClickUI>();
    const Vec2 end = places->sliderTargets[1]->Place().WorldPosition();
    Touch(player, end, end);
  } else if (guide && guide->touchSpot->IsActive()) {
    const Vec2 middle = guide->touchSpot->Place().WorldPosition();
    Touch(player, middle, middle);
  } else if (QuestGuide::Instance().IsPlayingTutorial()) {
    // The guide is busy but shows nothing to touch yet, so a short wait is all that is due.
    player.Run(0.5);
  } else if (home) {
    home->ShowTutorialQuest();  // leads on, or gives what was earned
    player.Run(2);
  } else if (auto* work = building ? building->GetObject().GetBelow<WorkCountdown>() : nullptr;
             work && work->IsFree()) {
    // Work is hurried only where it says that it is free. A building without such work falls
    // through to the last branch and is left.
    work->Hurry();
    player.Run(1);
  } else {
    // Repeated calls close page after page this way until the castle is on top and the branch for
    // `home` takes over.
    ui::Input::Instance().PressKey(ui::Key::Back);
    player.Run(1);
  }
}

// No more soldiers than the quest asks for.
void RecruitTheLeast() {
  // Does nothing unless the recruiting page is on top and tutor group 1 is active, so the loop may
  // call it before every step of that quest.
  const auto* recruits = dynamic_cast<RecruitSoldierUI*>(Top());
  const auto* quest = Player().Activity().QuestTutor().ActiveGroups().Find(1);
  if (recruits && quest) recruits->amount->SetValue(quest->Need());
}

// Whom, and on which errand, is the player's own choice.
bool HasSentHero() {
  // The answer is read from the player's data: once a hero is on his way, the errand line is no
  // longer available.
  return !DataHelper::IsDelayQuestAvailable(Player().Activity().QuestDelay());
}
void SendHero(LaunchPlayer& player) {
  const models::QuestLine& errands = Player().Activity().QuestDelay();
  // Takes the first hero and the first open errand. Neither collection may be empty, as both
  // iterators are dereferenced unchecked.
  const auto [hero, who] = *Player().Heroes().Heroes_().begin();
  const auto [group, errand] = *errands.ActiveGroups().begin();
  // The reply itself is ignored; the wait below looks for its effect in the player's data. If that
  // doesn't come in time, the loop of the test finds `HasSentHero` still false and sends again.
  NET_DoQuestDelay(hero, group, errands.LineId(), [](const auto&) {});
  player.RunUntil(HasSentHero);
}

// Whom the player's army would lose, or who changes arms in it, compared with `before`.
std::string Lost(const ForceData& before, const ForceData& now) {
  using namespace DataHelper::troop;
  for (const auto& [role, troop] : before) {
    // A place without a leader has nobody to lose.
    if (troop[kLeaderId] <= 0) continue;
    const auto found = now.find(role);
    // Only a leader who still stands in the same place is compared. One who has moved, or whose
    // place was given to another, is passed over.
    if (found == now.end() || found->second[kLeaderId] != troop[kLeaderId]) continue;
    const auto& serves = found->second;
    // With 50 of kind 1 before, both 40 of kind 1 and 50 of kind 2 are reported, while 60 of kind
    // 1 pass. The first such troop ends the search, and an empty string means that there was none.
    if (serves[kSoldierType] != troop[kSoldierType] ||
        serves[kDeployedSoldiers] < troop[kDeployedSoldiers]) {
      return fmt::format("{} of kind {}, now {} of kind {}", troop[kDeployedSoldiers],
                         troop[kSoldierType], serves[kDeployedSoldiers], serves[kSoldierType]);
    }
  }
  return "";
}

}  // namespace

// No wall on the way: levels, costs and places of the guide's scripts fit each other, whatever
// soldiers a land is known for. Nor does a poor line build one: answers take some seconds, and it
// breaks in every quest.
class FirstHour : public testing::TestWithParam<const char*> {};
// Each name starts a realm and a player of its own. "newcomer-1" also recruits as little as he
// may, and "newcomer-4" has the poor line.
INSTANTIATE_TEST_SUITE_P(InEveryLand, FirstHour,
                         testing::Values("newcomer-1", "newcomer-2", "newcomer-3", "newcomer-4",
                                         "newcomer-5"));

TEST_P(FirstHour, TheGuideLeadsFromTheFirstFieldToTheFirstChest) {
  const LocalRealm realm(REALM_PROGRAM, GetParam());
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // Gives 0 once tutor group 1 has no active quest, which is what ends the loop below.
  const auto quest = [] {
    const auto* active = Player().Activity().QuestTutor().ActiveGroups().Find(1);
    return active ? active->QuestId() : 0;
  };
  ASSERT_EQ(quest(), 1);
  const bool poor_line = std::string_view(GetParam()) == "newcomer-4";  // once: it takes long
  if (poor_line) realm.Tell("late 2.5");
  const bool thrifty = std::string_view(GetParam()) == "newcomer-1";
  constexpr int kLast = 18, kRecruits = 13, kTriesSoldiers = 17, kSendsHero = 19, kBreak = 3,
                kPatience = 200, kPeasants = 1;
  constexpr int kBuild = 21, kWin = 27, kMostBuildings = 2;
  int steps = 0, before = 0, buildings = 0;
  ForceData army = DataHelper::RecordsOf(army::GetPVPForce(0));
  // `steps` counts within one quest, not over the whole way: it goes back to 0 when the quest
  // changes, so each quest has up to 200 steps before it counts as stuck.
  for (; quest() != 0; ++steps) {
    // `before` keeps the last quest seen. As the loop ends on 0 without another exchange, it still
    // names the final quest afterwards.
    if (const int now = quest(); std::exchange(before, now) != now) {
      steps = 0;
      const int asked = tables::QuestInfo::mapInfo.OrUnknown(now).Action;
      // Build, build, win counts 1, 2, 0. A third building quest before the next victory would
      // make 3 and fail, and quests of other kinds in between leave the count as it is.
      buildings = asked == kWin ? 0 : buildings + (asked == kBuild ? 1 : 0);
      EXPECT_LE(buildings, kMostBuildings) << "in a row, up to quest " << now;
    }
    ASSERT_LT(steps, kPatience) << "stuck in quest " << quest();
    const bool chooses = quest() == kSendsHero && dynamic_cast<QuestUI*>(Top()) != nullptr;
    // The guide leaves this choice open, so following it alone would never finish the quest. The
    // hero is sent only from the quest page, when no hand is playing and none has been sent yet.
    if (chooses && !QuestGuide::Instance().IsPlayingTutorial() && !HasSentHero()) SendHero(player);
    if (thrifty && quest() == kRecruits) RecruitTheLeast();
    // `steps` passes 3 once per quest, so the line is cut once in each quest that lasts that long.
    if (poor_line && steps == kBreak) realm.Tell("cut");
    Follow(player);
    // `served` gets the army as it was before this step and `army` the present one, which is then
    // the base for the next step.
    const ForceData served = std::exchange(army, DataHelper::RecordsOf(army::GetPVPForce(0)));
    // In this quest the guide itself has the soldiers changed. The quest is read after the step,
    // so it is the one that the step has led to that decides.
    if (quest() != kTriesSoldiers) {
      ASSERT_EQ(Lost(served, army), "") << "unasked, in quest " << quest();
    }
  }
  EXPECT_EQ(before, kLast);
  const bool tries_them = std::ranges::any_of(army, [](const auto& entry) {
    using namespace DataHelper::troop;
    return entry.second[kSoldierType] > kPeasants && entry.second[kDeployedSoldiers] > 0;
  });
  constexpr int kLeadsPeasants = 29;  // alone, and chance may bring him
  const bool meets_him = Player().Heroes().Heroes_().ContainsKey(kLeadsPeasants);
  // The thrifty player has recruited no more than he was asked to, and whoever met this hero may
  // have given him peasants, so neither has to field better soldiers.
  EXPECT_TRUE(thrifty || meets_him || tries_them) << "whom he was asked to recruit";
  EXPECT_GE(Player().Inventory().Equips().size(), 3U) << "something to dress heroes in";
  EXPECT_GT(Player().Castle().Campaign()[1].FightingIndex(), 0) << "won, not only fought";
  EXPECT_FALSE(Player().Activity().QuestMain().ActiveGroups().empty());

  // Who has gone back to hold the pass doesn't come with his first invitation.
  constexpr int kTrieuThiTrinh = 63;
  for (const auto& [id, hero] : Player().Heroes().Heroes_()) {
    EXPECT_NE(tables::HeroInfo::mapInfo.OrUnknown(id).SubID, kTrieuThiTrinh);
  }

  // With all the men that they can lead, the same leaders win the next camps, but not for nothing.
  constexpr int kCamps = 12;
  constexpr std::string_view kRested =
      R"({"Game": {"Turn": 100, "Soldiers": {"Infantry": 2000, "Archers": 2000, "Sword": 2000}}})";
  for (int camp = Player().Castle().Campaign()[1].FightingIndex(); camp < kCamps; ++camp) {
    SCOPED_TRACE(camp + 1);
    // Turns and soldiers are filled up before each camp, so losses in one don't weaken the army
    // for the next. The wait makes sure that the player's data shows it before the force is built
    // from it.
    realm.Tell(fmt::format("player {} {}", Player().Index().UserId(), kRested));
    ASSERT_TRUE(player.RunUntil([] { return Player().Game().Turn() >= 100; }));
    const ForceData filled = battle::Filled(
        DataHelper::RecordsOf(army::GetPVPForce(0)), battle::UnlockedSoldiers([](int32_t type) {
          return Player().Game().Soldiers()[static_cast<size_t>(type)];
        }));
    // Declared inside the loop, so it is null again for each camp until that camp's answer has
    // come.
    Shared<const models::FightingScript> fought;
    NET_PvE(1, filled, camp, 0, [&](const auto& reply) {
      fought = Shared<const models::FightingScript>(*reply->Script);
    });
    ASSERT_TRUE(player.RunUntil([&] { return fought.Get() != nullptr; }));
    EXPECT_TRUE(fought->IsAttackerWin());
    int64_t lost = 0, ours = 0, theirs = 0;
    for (const auto& [role, troop] : fought->AttackerArmy()) {
      if (!battle::IsLed(troop)) continue;
      // Our side is weighed by the unit of its soldiers: with a unit of 5, 100 deployed and 80
      // alive make 500 in `ours` and 100 in `lost`. The defenders are counted as they are
      // deployed.
      const int unit = tables::SoldierInfo::mapInfo.OrUnknown(troop.SoldierType()).Unit;
      ours += unit * troop.DeployedSoldiers();
      lost += unit * (troop.DeployedSoldiers() - troop.AliveSoldier());
    }
    for (const auto& [role, troop] : fought->DefenderArmy()) theirs += troop.DeployedSoldiers();
    EXPECT_GT(lost, 0);
    // With 1000 of ours, the losses must lie between 1 and 499 and the enemy between 401 and 749.
    EXPECT_LT(lost, ours / 2);
    EXPECT_GT(theirs, ours * 2 / 5) << "no match for " << ours;
    EXPECT_LT(theirs, ours * 3 / 4) << "of " << ours;
  }
}

// What he has won before the guide asks for the first victory counts, but not for those after it.
TEST(TheGuide, CountsOnceWhatWasWonBeforeHeAsked) {
  const LocalRealm realm(REALM_PROGRAM, "newcomer");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  constexpr int kWon = 2;
  for (int camp = 0; camp < kWon; ++camp) {
    const ForceData army = battle::Filled(
        DataHelper::RecordsOf(army::GetPVPForce(0)), battle::UnlockedSoldiers([](int32_t type) {
          return Player().Game().Soldiers()[static_cast<size_t>(type)];
        }));
    bool won = false;
    // A defeat leaves `won` false, so the wait below fails for a lost fight just as for a missing
    // answer.
    NET_PvE(1, army, camp, 0, [&won](const auto& reply) { won = reply->Script->IsAttackerWin(); });
    ASSERT_TRUE(player.RunUntil([&won] { return won; }));
  }
  const auto done = [&](int32_t quest, int32_t need) {
    // Puts the guide straight at the given quest with nothing done, and returns what is counted
    // after that. The doubled braces are how fmt writes single ones.
    realm.Tell(fmt::format(
        R"(player {} {{"Activity": {{"QuestTutor": {{"ActiveGroups": {{"1": {{"QuestId": {}, "Need": {}, "Done": 0}}}}}}}}}})",
        Player().Index().UserId(), quest, need));
    // Fetched once and then polled, so group 1 has to be active already and be updated in place.
    const auto* active = Player().Activity().QuestTutor().ActiveGroups().Find(1);
    player.RunUntil([&] { return active->QuestId() == quest; });
    player.Run(1);
    return active->Done();
  };
  constexpr int32_t kFirstVictory = 14, kTwoMore = 15;
  // Two camps are won by now, yet a quest that needs one shows 1. The next quest asks for two more
  // and starts from 0.
  EXPECT_EQ(done(kFirstVictory, 1), 1);
  EXPECT_EQ(done(kTwoMore, 2), 0) << "more than he has won by now";
}

// The list of tasks opens over every page, and his hand waited for a castle that lay below it.
TEST(TheGuide, ReturnsToTheCastleFromWhereverHeIsAsked) {
  const LocalRealm realm(REALM_PROGRAM, "newcomer");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto open_building = [] { building_screens::ShowBuilding(1); };
  const auto enter = [](GameStates::GameState state) { return [state] { EnterFromHome(state); }; };
  // The pages are opened by lambdas of different types, which std::function lets one array hold.
  const std::function<void()> pages[] = {open_building, enter(GameStates::ListHeroes),
                                         enter(GameStates::Activity), enter(GameStates::Campaign)};
  for (const auto& open : pages) {
    open();
    player.Run(3);
    // Without this, a page that never opened would let the check for the castle pass for nothing.
    ASSERT_FALSE(dynamic_cast<HomeUI*>(Top()));
    QuestGuide::Instance().PlayTutorialQuest();
    player.Run(3);
    EXPECT_TRUE(dynamic_cast<HomeUI*>(Top()));
    EXPECT_TRUE(QuestGuide::Instance().IsPlayingTutorial());
    // The hand must be gone before the next page, or the check that it is playing could be met by
    // the old one.
    QuestGuide::Instance().EndTutorial();
  }
}
