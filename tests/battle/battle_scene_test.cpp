/*
 * Plays sample battles with their real screens, in a world that moves 0.05 seconds a frame, and
 * checks what the player gets to see and how he leaves. A test calls Begin, runs some frames,
 * works the screens that it finds in the world by their type, and calls End, which takes the
 * battle down and expects its screens to be gone. The leave callback counts in a field of the
 * fixture, which Begin sets back to zero, so one test can play several battles. Pointers to
 * screens are good only until End.
 */
#include "battle/battle_scene.h"

#include <gmock/gmock.h>

#include <set>

#include "battle/loaded.h"
#include "battle/playback/battle_controller.h"
#include "battle/screens/battle_calls.h"
#include "battle/screens/battle_report_ui.h"
#include "battle/screens/battle_reward_ui.h"
#include "battle/screens/battle_ui.h"
#include "battle/texts/battle_log.h"
#include "data/rules/resources.h"
#include "framework/common_ui/game_ui.h"
#include "framework/scene_director.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "platform/ui/input.h"
#include "platform/view/templates.h"
#include "texts/battle.h"

namespace {

// Battles as the game shows them, with their screens.
struct ShownBattle : Loaded {
  ShownBattle() {
    // The template folder is set first, so that it is known to whatever GameUI::Create builds.
    view::SetTemplateFolder(std::string(CONTENT_FOLDER) + "/ui");
    GameUI::Create();
  }

  void Begin(std::string_view name) { Begin(realm::Fight(name).script); }
  void Begin(const realm::FightingScript& script) {
    SceneFileLoader scene("battle");
    // The scene's loading is run by hand, both halves of it, before the battle is put into it.
    scene.PreLoad();
    scene.PreLoadDone();
    left = 0;
    BattleScene::Play(AsSent(script), {.leave = [this] { ++left; }});
  }
  // Two frames pass before the checks, to let released objects go. A test that loops must call
  // this on each pass, or Find could return a screen of the battle before.
  void End() {
    BattleScene::Release();
    world.RemoveScene("battle");
    Frames(2);
    EXPECT_EQ(world.Find<BattleUI>(), nullptr);
    EXPECT_EQ(world.Find<BattleRewardUI>(), nullptr);
    EXPECT_EQ(world.Find<battle::BattleController>(), nullptr);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Frame(0.05f);
  }
  // Counts the result screens instead of finding one, so that a second one opened by mistake is
  // noticed.
  int Results() { return static_cast<int>(world.Root().GetAllBelow<BattleRewardUI>().size()); }

  World world;
  int left = 0;
};

}  // namespace

TEST_F(ShownBattle, CanBeSkippedAtAnyMoment) {
  // Before the first frame, right after it, and 4.5 and 12.5 seconds into the battle.
  for (const int frames : {0, 1, 90, 250}) {
    SCOPED_TRACE(frames);
    Begin("raid");
    Frames(frames);
    auto* screen = world.Find<BattleUI>();
    ASSERT_TRUE(screen);
    screen->Skip();
    // A second skip must change nothing: there is still one result, and the battle is left once.
    screen->Skip();
    Frames(3);
    EXPECT_EQ(Results(), 1);
    world.Find<BattleRewardUI>()->Exit();
    Frames(3);
    EXPECT_EQ(left, 1);
    End();
  }
}

TEST_F(ShownBattle, IsLeftByTheBackKey) {
  Begin("camp");
  Frames(40);
  ui::Input::Instance().PressKey(ui::Key::Back);
  Frames(2);
  EXPECT_EQ(left, 1);
  EXPECT_EQ(Results(), 0);
  End();
}

TEST_F(ShownBattle, WithoutADefenderShowsItsResult) {
  Begin("no-supply");
  Frames(2);
  EXPECT_EQ(Results(), 1);
  End();
}

TEST_F(ShownBattle, CountsTheSoldiersOfBothSides) {
  Begin("assault");
  auto* screen = world.Find<BattleUI>();
  // The second opponent is team 2. Its 2400 men less 150 make 2250, which is also the sum of the
  // kinds below: 900 + 500 + 850.
  const int64_t before = screen->Opponents[1]->RemainSoldiers();
  EXPECT_EQ(before, 2400);
  screen->TakeDamge(2, 150, 6);
  EXPECT_EQ(screen->Opponents[1]->RemainSoldiers(), before - 150);
  EXPECT_EQ(screen->Opponents[0]->RemainSoldiers(), 2900);
  Frames(10);  // the number runs there
  EXPECT_EQ(screen->Opponents[1]->HP->Text(), "2,250");
  const auto kinds = [&] {
    std::string counts;
    for (const BattleKindView* kind :
         screen->Opponents[1]->GetObject().GetAllBelow<BattleKindView>()) {
      // Hidden views are passed over, so the string has just the kinds on show, in the order of
      // the screen.
      if (kind->GetObject().IsActive()) counts += kind->count->Text() + " ";
    }
    return counts;
  };
  EXPECT_EQ(kinds(), "900 500 850 ");
  // Men who flee are not taken from the count of their kind, so the 850 stays.
  screen->ShowFled(2, 6, 300);
  Frames(10);
  EXPECT_EQ(kinds(), "900 500 850 ") << "the total has them, too";
  // A negative loss adds men: 850 + 13'190 = 14'040, which is shown as 14.0k.
  screen->TakeDamge(2, -13'190, 6);  // of so many, hundreds are enough to know
  Frames(10);
  EXPECT_EQ(kinds(), "900 500 14.0k ");
  End();
}

// Strings together the digits outside of tags, so that a colour's digits don't count:
// "<color=#102030>7</color> of 20" gives "720". A tag lasts from '<' up to its '>'.
std::string FiguresIn(const std::string& rich) {
  std::string figures;
  bool tag = false;
  for (const char c : rich) {
    tag = c == '<' || (tag && c != '>');
    if (!tag && c >= '0' && c <= '9') figures += c;
  }
  return figures;
}

// Who did what, and below what came of it: neither is ever broken into lines. What has no room
// there follows.
TEST_F(ShownBattle, TellsEachTurnInTwoLines) {
  constexpr float kRoom = 1280 - 2 * 104;  // between the buttons
  Begin("camp");
  auto* screen = world.Find<BattleUI>();
  int told = 0, long_ones = 0;
  for (const std::string_view name : realm::BattleNames()) {
    const auto script = AsSent(realm::Fight(name).script);
    for (const battle::Step* step : {&script->Step1(), &script->Step2(), &script->Step3(),
                                     &script->Step4(), &script->Step5()}) {
      for (const battle::Turn* turn : battle::SoundTurns(*script, *step)) {
        std::string line;
        UIHelper::GetTurnLog(*script, *turn, line, step != &script->Step5());
        screen->Announce(line);
        screen->ShowLog(line);
        const std::string first = screen->BattleLog->Text();
        SCOPED_TRACE(first);
        // A turn with action 2 is told in a single line; any other has exactly one line break.
        const bool failed = (*turn)[battle::key::Action] == 2;
        EXPECT_EQ(std::ranges::count(first, '\n'), failed ? 0 : 1);
        EXPECT_LT(screen->log->Place().Width(), kRoom);
        // If the words for a flight are in the line at all, they must be in its first part, and if
        // they are not, the first part must not have them.
        const bool runs = line.find("thua chạy") != line.npos;
        EXPECT_EQ(first.find("thua chạy") != first.npos, runs) << "too long to say who has lost";
        ++told;
        std::string shown = first;
        // ShowRest puts up what had no room and tells whether there was any, so a second call has
        // to return false.
        if (screen->ShowRest()) {
          ++long_ones;
          EXPECT_TRUE(first.ends_with("…"));
          shown = screen->BattleLog->Text();
          EXPECT_EQ(std::ranges::count(shown, '\n'), 1);
          EXPECT_LT(screen->log->Place().Width(), kRoom);
          EXPECT_FALSE(screen->ShowRest());
          // The figures after the ellipsis must be the last ones of the whole line. Without a
          // flight, first part and rest together must also give each figure once: "120" and then
          // "35" for a line with "12035".
          const std::string outcome = FiguresIn(shown.substr(shown.find("…")));
          EXPECT_TRUE(FiguresIn(line).ends_with(outcome));
          if (!runs) EXPECT_EQ(FiguresIn(first) + outcome, FiguresIn(line));
        }
        EXPECT_TRUE(shown.ends_with(".") || shown.ends_with(".</color>"));
      }
    }
  }
  // Guards against a loop that passes because it saw hardly any turns, or hardly any long ones.
  EXPECT_GT(told, 80);
  EXPECT_GT(long_ones, 5);
  // A word of 200 letters has no place to break, yet its outcome must still be offered as the
  // rest.
  const std::string endless = "Ai: " + std::string(200, 'w') + ", hết.";
  screen->Announce(endless);
  screen->ShowLog(endless);
  EXPECT_TRUE(screen->ShowRest()) << "though its first part is too long already";
  End();
}

TEST_F(ShownBattle, EachStepOfALongLineCanBeRead) {
  // At 0.05 seconds a frame this is a little more than one second.
  constexpr int kToRead = 21;  // frames
  Begin("roles");
  auto* screen = world.Find<BattleUI>();
  std::string shown;
  int stands = 0, long_ones = 0;
  for (int i = 0; i < 1500 && Results() == 0; ++i) {
    Frames(1);
    // Counts the frames for which the same text has stood. When the text changes, the old one is
    // judged by this count, and the count starts again.
    ++stands;
    if (screen->BattleLog->Text() == shown) continue;
    if (shown.find("…") != shown.npos) {
      EXPECT_GE(stands, kToRead) << shown;
      ++long_ones;
    }
    // After a text that breaks off, the next one must carry on from it with an ellipsis and not be
    // another turn's.
    if (shown.ends_with("…")) EXPECT_NE(screen->BattleLog->Text().find("… "), shown.npos);
    shown = screen->BattleLog->Text();
    stands = 0;
  }
  EXPECT_GE(long_ones, 2);
  End();
}

// The player defends: his own army stands on the right.
TEST_F(ShownBattle, HeroesCallFromWhereTheirArmyStands) {
  Begin("raid");
  auto* calls = world.Find<BattleCalls>();
  ASSERT_TRUE(calls);
  std::set<std::string> left, right;
  for (int i = 0; i < 1200 && Results() == 0; ++i) {
    Frames(1);
    // Sets keep each call once, though it hangs there for many frames. The exact matches below
    // thus also prove that no hero called from the wrong side.
    for (const auto& [call, heard] : {std::pair(calls->left, &left), {calls->right, &right}}) {
      if (call->GetObject().IsActive()) {
        heard->insert(call->hero->Text() + ": " + call->deed->Text());
      }
    }
  }
  EXPECT_THAT(left, testing::ElementsAre("Khuông Việt: Trá hàng!"));
  EXPECT_THAT(right, testing::ElementsAre("Trần Nguyên Hãn: Voi xung trận!"));
  End();
}

TEST_F(ShownBattle, ANewCallSendsTheLastOneAway) {
  Begin("roles");
  auto* calls = world.Find<BattleCalls>();
  ASSERT_TRUE(calls);
  int together = 0, longest = 0, spoken = 0, hung = 0;
  for (int i = 0; i < 2500 && Results() == 0; ++i) {
    Frames(1);
    const bool left = calls->left->GetObject().IsActive();
    const bool right = calls->right->GetObject().IsActive();
    // The length of the current run of frames with a call on both sides; it falls to zero as soon
    // as one side is empty. The longest run may be three frames, 0.15 seconds.
    together = left && right ? together + 1 : 0;
    longest = std::max(longest, together);
    hung += left || right;
    spoken +=
        calls->left->talk->GetObject().IsActive() || calls->right->talk->GetObject().IsActive();
  }
  EXPECT_LT(longest, 4);  // a fifth of a second
  EXPECT_GT(hung, 1000);
  EXPECT_GT(spoken, 100);
  End();
}

TEST_F(ShownBattle, ATouchShowsTheWholeResult) {
  Begin("raid");
  Frames(5);
  world.Find<BattleUI>()->Skip();
  Frames(3);
  auto* result = world.Find<BattleRewardUI>();
  // The heroes' rows may be there before they can be seen, so a name counts only once its opacity
  // is above zero.
  const auto shown = [&] {
    std::vector<std::string> names;
    for (const RewardHeroExpView* hero : result->GetObject().GetAllBelow<RewardHeroExpView>()) {
      if (ui::CanvasGroup::AlphaOf(hero->GetObject()) > 0) names.push_back(hero->heroName->Text());
    }
    return names;
  };
  EXPECT_THAT(shown(), testing::IsEmpty());
  EXPECT_FALSE(result->ways->IsActive()) << "whoever skips twice stays";
  result->Hurry();
  Frames(3);
  EXPECT_THAT(shown(), testing::ElementsAre("Khuông Việt", "Ỷ Lan", "Tông Đản", "Từ Đạo Hạnh"));
  const auto* hero = result->GetObject().GetBelow<RewardHeroExpView>();
  EXPECT_TRUE(hero->risen->IsActive()) << "he needn't run to his next level";
  // Five seconds later the ways out are there; straight after the skip they were not, so that a
  // second touch doesn't leave.
  Frames(100);
  EXPECT_TRUE(result->ways->IsActive());
  End();
}

TEST_F(ShownBattle, WhoHasLostHearsOfHisMeritAndOfWhatWasTaken) {
  const struct {
    bool attacked;
    int32_t resource;
    std::string told;
  } cases[] = {{true, resource::kMerit, texts::MeritOfLoser(5)},
               {false, resource::kMerit, texts::MeritOfLoser(5)},
               {false, resource::kGold, texts::TakenByRaiders("<b>5</b> vàng")}};
  for (const auto& [attacked, resource, told] : cases) {
    SCOPED_TRACE(told);
    realm::FightingScript lost = realm::Fight("raid").script;
    lost.IsAttacker = attacked;
    // The player loses in each case: as attacker because the attacker doesn't win, as defender
    // because he does.
    lost.IsAttackerWin = !attacked;
    lost.Reward = {};
    // One resource of 5 is all that the reward holds, so the text can name nothing else.
    lost.Reward.Resources[1] = {.ResourceType = resource, .Quantity = 5};
    Begin(lost);
    Frames(5);
    world.Find<BattleUI>()->Skip();
    Frames(3);
    auto* result = world.Find<BattleRewardUI>();
    EXPECT_TRUE(result->nothing->GetObject().IsActive());
    EXPECT_EQ(result->nothing->Text(), told);
    result->ShowReport();
    Frames(5);
    const auto* report = world.Find<BattleReportUI>();
    EXPECT_TRUE(report->rectRewards->IsActive());
    // The heading follows the kind of resource: merit counts as taken even for the loser, gold as
    // lost.
    EXPECT_EQ(report->rewardsResult->Text(),
              resource == resource::kMerit ? texts::ResourcesTaken() : texts::ResourcesLost());
    End();
  }
}

// The report opens from the result; both lead out of the battle, once.
TEST_F(ShownBattle, IsLeftByItsReport) {
  Begin("raid");
  Frames(5);
  world.Find<BattleUI>()->Skip();
  Frames(3);
  world.Find<BattleRewardUI>()->ShowReport();
  Frames(5);
  auto* report = world.Find<BattleReportUI>();
  ASSERT_TRUE(report);
  // The castle held; its lord looks at the attacker's and at his own army.
  EXPECT_EQ(report->reportResult->Text(), texts::DefenceHeld());
  EXPECT_EQ(report->reportResult->GetColor(), report->colorWin);
  EXPECT_FALSE(report->rectRewards->IsActive());
  EXPECT_FALSE(report->objBtnRevenge->IsActive());
  EXPECT_EQ(report->leftPlayer->activeHeroes.size(), 4u);
  EXPECT_EQ(report->rightPlayer->activeHeroes.size(), 4u);
  const auto turns = report->GetObject().GetAllBelow<BattleLogRow>();
  ASSERT_GT(turns.size(), 4u);
  for (const BattleLogRow* turn : turns) {
    // A brace would be a placeholder of the text that nobody has filled in.
    EXPECT_THAT(turn->told->Text(), testing::Not(testing::HasSubstr("{")));
    EXPECT_NE(turn->actorGround->GetColor(), turn->targetGround->GetColor());
  }
  report->Close();
  Frames(40);
  // The result and the report were both open, yet the battle is left just once.
  EXPECT_EQ(left, 1);
  End();
  EXPECT_EQ(world.Find<BattleReportUI>(), nullptr);
}
