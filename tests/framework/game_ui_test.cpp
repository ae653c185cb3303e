/*
 * Checks how GameUI opens, covers, closes and releases screens, and how fades, loading waits and
 * the back key bear on them. Small controllers write what happens to them into static members,
 * which can still be read once the screen has gone. The fixture gives each of them a one-line
 * template, which a test may replace before it opens the screen. Results of OpenScreen are read
 * after frames have passed, while OpenNow hands back the controller at once, or null when opening
 * failed.
 */
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"

#include <gtest/gtest.h>

#include "data/player/news.h"
#include "data/player/player_model.h"
#include "data/settings.h"
#include "framework/common_ui/age_sign.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/loading_ui.h"
#include "framework/common_ui/system_font_message_ui.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/scene_director.h"
#include "framework/screens_fixture.h"
#include "models/player.h"
#include "platform/core/log.h"
#include "platform/core/random.h"
#include "platform/draw/context.h"
#include "platform/shell/finder.h"
#include "platform/ui/screen.h"
#include "realm/models/player.h"

namespace {

// A screen that writes down what happens to it, with a task that never ends and listeners to what
// outlives it.
class DiaryUI : public UIController {
 public:
  static inline std::string diary;
  // Counts what is still alive: each started DiaryUI adds three copies, one for each listener and
  // one in the task. Once all of those have gone, use_count() is back to 1, the copy held here.
  static inline const auto held = std::make_shared<int>();  // by its tasks and listeners

 protected:
  void OnUIStart() override {
    diary += "start ";
    // No code here takes the two listeners off again. They are registered under this screen, whose
    // end has to be enough to drop them.
    news::questDone.Add(this, [kept = held](int32_t) {});
    PlayerModel& player = PlayerModel::Instance();
    player.SubscribeTrackingListener(player.Game(), this, [kept = held](auto&, auto&) {});
    // The pointer goes in as a parameter, which the coroutine keeps in its own frame. A capture
    // would belong to the lambda, a temporary that is gone after this statement while the task
    // still waits.
    StartTask([](std::shared_ptr<int>) -> Task { co_await Until([] { return false; }); }(held));
  }
  void OnUIActive() override { diary += "active "; }
  void OnUIDeactive() override { diary += "covered "; }
  void OnUIRemoved() override { diary += "removed "; }
};
UI_BIND(DiaryUI)

// One that the player leaves the game from, as the castle is.
class OtherUI : public UIController {
 protected:
  void OnUIRefresh() override { GameUI::Instance().CheckShowExitGame(); }
};
UI_BIND(OtherUI)

// What it was told, and what it asks the server for.
class GreetingUI : public UIController {
 public:
  static inline std::string said;
  void Show(const std::string& whom, int times) { said = fmt::format("{} {}", whom, times); }
  void ShowTwice(std::string_view whom) { said = fmt::format("{0} {0}", whom); }
};
UI_BIND(GreetingUI)

// Fails in one of its steps, or in all that come after it.
class BrokenUI : public UIController {
 public:
  enum When { Shown, Active, Started, Refreshed, Never };
  static inline When when = Never;
  // Stores the step before it tests for Shown, so that callbacks after it compare against the
  // value of this opening. The value is static and outlasts the screen.
  void Show(When now) {
    when = now;
    Fail(Shown);
  }
  // Throws whichever step was chosen, so a back press has to close the screen in spite of its own
  // handler.
  bool OnBackKey() override { throw std::runtime_error("no key"); }

 protected:
  void OnUIActive() override { Fail(Active); }
  void OnUIStart() override { Fail(Started); }
  void OnUIRefresh() override { Fail(Refreshed); }

 private:
  static void Fail(When at) {
    if (at == when) throw std::runtime_error("broken");
  }
};
UI_BIND(BrokenUI)

class Painted : public ui::Graphic {
 public:
  static inline int times = 0;
  void Draw(draw::Canvas&, const Affine2&, float) override { ++times; }
};

struct ScreensOfTheGame : ScreensFixture {
  ScreensOfTheGame() {
    view::SetTemplateText("DiaryUI", "Box DiaryUI fill");
    view::SetTemplateText("OtherUI", "Box OtherUI fill");
    view::SetTemplateText("GreetingUI", "Box GreetingUI fill");
    view::SetTemplateText("LoudGreetingUI", "GreetingUI LoudGreetingUI");
    view::SetTemplateText("BrokenUI", "Box BrokenUI fill");
    DiaryUI::diary.clear();
  }
  std::string Read() { return std::exchange(DiaryUI::diary, ""); }
  // Goes by name among the siblings, so another object called toastMessage counts as well as the
  // one that ui_ holds.
  bool IsToastShown() {
    return std::ranges::any_of(ui_->toastMessage->Parent()->Children(), [](const auto& child) {
      return child->Name() == "toastMessage" && child->IsActive();
    });
  }
  size_t Shown() { return ui_->TopFrame(0).ActiveControllers.size(); }
};

}  // namespace

TEST_F(ScreensOfTheGame, OneCoversAnotherAndGivesItBack) {
  // The templates and the director are ready before the objects are counted, so what they create
  // for themselves is not taken for something the screens left behind.
  for (const char* path : {"UI/DiaryUI", "UI/OtherUI"}) view::Prepare(path);
  SceneDirector::Instance();
  const size_t objects = world.ObjectCount();
  OpenScreen<DiaryUI>();
  Frames(1);
  EXPECT_EQ(Read(), "active start ");
  OpenScreen<OtherUI>();
  Frames(1);
  EXPECT_EQ(Read(), "covered ");
  UIController* diary = ui_->GetLoadedUI("UI/DiaryUI");
  EXPECT_EQ(ui::CanvasGroup::AlphaOf(diary->GetObject()), 0);
  world.Find<OtherUI>()->Close();
  EXPECT_EQ(Read(), "active ");
  EXPECT_EQ(ui::CanvasGroup::AlphaOf(diary->GetObject()), 1);
  ui_->ReleaseUI(diary, true);
  EXPECT_EQ(Read(), "removed ");
  Frames(2);
  // Only pictures stay: two for those who come next, and the one that faded.
  EXPECT_EQ(ui_->PooledBackgrounds(), 2u);
  EXPECT_EQ(world.ObjectCount(), objects + 3);
}

TEST_F(ScreensOfTheGame, AScreenOpensWithItsArguments) {
  int closed = 0;
  {
    // The string is destroyed before the next frame runs. A screen that opens in that frame can
    // say "Lan 3" only if the characters were copied and not the pointer.
    const std::string gone_by_then = "Lan";
    OpenScreen<GreetingUI>(WhenClosed{[&] { ++closed; }}, gone_by_then.c_str(), 3);
  }
  Frames(1);
  EXPECT_EQ(GreetingUI::said, "Lan 3");
  world.Find<GreetingUI>()->Close();
  Frames(1);
  EXPECT_EQ(world.Find<GreetingUI>(), nullptr);
  EXPECT_EQ(closed, 1);

  OpenScreen<GreetingUI>(Template{"LoudGreetingUI"}, &GreetingUI::ShowTwice, "Mai");
  Frames(1);
  EXPECT_EQ(GreetingUI::said, "Mai Mai");
  EXPECT_EQ(world.Find<GreetingUI>()->GetObject().Name(), "LoudGreetingUI");
  PressBack();
  EXPECT_EQ(Shown(), 0u);

  Ref<GreetingUI> asker = ui_->OpenNow<GreetingUI>("Cúc", 1);
  OpenScreen<OtherUI>(ClosesWith(asker.Get()));
  Frames(1);
  EXPECT_NE(world.Find<OtherUI>(), nullptr);
  asker->Close();
  Frames(1);
  EXPECT_EQ(world.Find<OtherUI>(), nullptr);

  // The same again, but the asker closes before a frame has run, so the request has to end with
  // its owner too.
  asker = ui_->OpenNow<GreetingUI>("Cúc", 1);
  OpenScreen<OtherUI>(ClosesWith(asker.Get()));
  asker->Close();
  Frames(1);
  EXPECT_EQ(world.Find<OtherUI>(), nullptr) << "who asked for it has gone in the same frame";
}

TEST_F(ScreensOfTheGame, TheAgeSignStandsWhereTheScreenInViewKeepsAPlaceForIt) {
  view::SetTemplateText("GreetingUI", "Box GreetingUI fill\n  AgePlace agePlace at=top-left,20,30");
  Object& sign = *ui_->ageSign;
  const AgeSign& says = *sign.Get<AgeSign>();
  const auto alpha = [&] { return ui::CanvasGroup::AlphaOf(*says.group18Sign); };
  const auto apart = [&](const Object& place) {
    const auto there = place.Place().WorldCorners(),
               here = says.group18Sign->Place().WorldCorners();
    return (there[0] - here[0]).Length();
  };
  const auto open = [&] {
    OpenScreen<GreetingUI>("Lan", 1);
    Frames(30);
    return world.Find<GreetingUI>();
  };
  sign.SetActive(false);
  Ref<GreetingUI> screen = open();
  EXPECT_FALSE(screen->GetObject().FindBelow("agePlace")->IsActive()) << "there is no sign";
  screen->Close();
  Frames(30);

  sign.SetActive(true);
  Frames(1);
  EXPECT_EQ(alpha(), 0) << "no screen keeps a place";
  screen = open();
  EXPECT_EQ(alpha(), 1);
  EXPECT_LT(apart(*screen->GetObject().FindBelow("agePlace")), 0.1f);
  OpenScreen<OtherUI>();
  Frames(30);
  EXPECT_EQ(alpha(), 0) << "a dialog covers it";
  world.Find<OtherUI>()->Close();
  Frames(30);
  EXPECT_EQ(alpha(), 1);
}

TEST_F(ScreensOfTheGame, TheAgeSignsTextGoesByItself) {
  view::SetTemplateText("GreetingUI", "Box GreetingUI fill\n  AgePlace agePlace at=top-left,20,30");
  view::SetTemplateText("OtherUI", "Box OtherUI fill\n  AgePlace agePlace at=top-right,20,30");
  ui_->ageSign->SetActive(true);
  AgeSign& sign = *ui_->ageSign->Get<AgeSign>();
  const auto press = [&](Vec2 at) {
    ui::Input::Instance().PointerDown(0, at);
    Frames(2);
    ui::Input::Instance().PointerUp(0, at);
    Frames(2);
  };
  // Corners 0 and 2 lie across from each other, so half their sum is the middle, which the camera
  // turns into a point for the pointer.
  const auto where = [&](Object& shown) {
    const auto corners = shown.Place().WorldCorners();
    return ui_->CameraUI()->ToScreen((corners[0] + corners[2]) * 0.5f);
  };
  OpenScreen<GreetingUI>("Lan", 1);
  Frames(30);
  for (const bool moved : {false, true}) {
    if (moved) {
      sign.OnDragGroup(*sign.group18Sign);
      sign.OnEndDrag();
      Frames(2);
    }
    const auto open = [&] {
      press(where(*sign.group18Sign));
      Frames(120);
      EXPECT_TRUE(sign.group18SignDetail->IsActive()) << moved;
    };
    const auto is_closed = [&] {
      return sign.group18Sign->IsActive() && !sign.group18SignDetail->IsActive();
    };
    open();
    // The text was still up 120 frames after the press; after 300 more without a touch it has
    // closed by itself.
    Frames(300);
    EXPECT_TRUE(is_closed()) << "it has been read";
    open();
    press(where(*sign.group18SignDetail) + Vec2{0, -200});
    EXPECT_TRUE(is_closed()) << "something else was touched";
    open();
    OpenScreen<OtherUI>();
    Frames(30);
    EXPECT_TRUE(is_closed()) << "another screen has come";
    world.Find<OtherUI>()->Close();
    Frames(30);
  }
}

TEST_F(ScreensOfTheGame, ADialogClosesWhenTheServerAgrees) {
  const Ref<GreetingUI> dialog = ui_->OpenNow<GreetingUI>("Lan", 1);
  int went_on = 0;
  // Makes the callback that takes the server's answer. A refusal leaves the dialog open and does
  // nothing more. Success closes it and goes on, and a second success still goes on after the
  // dialog has gone, hence 2.
  const std::function<void(bool)> answered = CloseOnSuccess(*dialog, [&] { ++went_on; });
  answered(false);
  EXPECT_TRUE(dialog);
  answered(true);
  EXPECT_FALSE(dialog);
  answered(true);
  EXPECT_EQ(went_on, 2);
}

TEST_F(ScreensOfTheGame, WhatFailsWhileItOpensIsTakenAwayAgain) {
  auto* below = ui_->OpenNow<DiaryUI>(Stays{});
  for (const auto when : {BrokenUI::Shown, BrokenUI::Active, BrokenUI::Started}) {
    // Set here as well as by Show, so the chosen step fails even if it runs before Show has stored
    // the value.
    BrokenUI::when = when;
    logging::TakeRecent();
    OpenScreen<BrokenUI>(when);
    Frames(1);
    EXPECT_EQ(world.Find<BrokenUI>(), nullptr) << when;
    EXPECT_TRUE(ui_->IsActive(*below)) << when;
    EXPECT_EQ(logging::TakeRecent().size(), 1u) << when;
    EXPECT_TRUE(IsToastShown()) << "the player is told";
    EXPECT_EQ(ui_->OpenNow<BrokenUI>(when), nullptr) << when;
    EXPECT_EQ(Shown(), 1u) << when;
    // Gives the toast time to go, or it could pass for the toast of the next round.
    Frames(100);
  }
  int led_on = 0;
  // LeavesBy runs once even though the screen failed in Show; a flow that waits for the screen to
  // end would otherwise be stuck.
  OpenScreen<BrokenUI>(LeavesBy{[&](UIController&) { ++led_on; }}, BrokenUI::Shown);
  Frames(1);
  EXPECT_EQ(led_on, 1) << "a state without its screen leads to the next";
}

TEST_F(ScreensOfTheGame, WhatFailsInEachFrameSaysSoOnceAndCanBeLeft) {
  for (const bool by_key : {true, false}) {
    BrokenUI::when = BrokenUI::Never;
    OpenScreen<BrokenUI>(BrokenUI::Refreshed);
    Frames(1);
    // Drops what the opening logged. The ten frames that follow refresh a screen that throws each
    // time, yet they leave one line and not ten.
    logging::TakeRecent();
    Frames(10);
    EXPECT_EQ(logging::TakeRecent().size(), 1u);
    by_key ? PressBack() : world.Find<BrokenUI>()->Close();
    EXPECT_EQ(Shown(), 0u) << by_key;
  }
}

TEST_F(ScreensOfTheGame, ADialogClosesOnceAndOnlyUnlocked) {
  view::SetTemplateText("OtherUI", "Box OtherUI fill\n  Box RootAnim fill\n");
  for (const bool slides : {false, true}) {
    GameSettings::Instance().ShowDialogAnim = GameSettings::Instance().HideDialogAnim = slides;
    int closed = 0;
    auto* dialog = ui_->OpenNow<OtherUI>(WhenClosed{[&] { ++closed; }});
    // RootAnim is the first child, and its offset shows the slide: one screen height at the start
    // with a slide, 0 without one.
    const auto height = [&] { return dialog->GetObject().Child(0)->Place().AnchoredPosition().y; };
    EXPECT_EQ(height(), slides ? ui::Screen::Instance().units.y : 0);
    Frames(30);
    EXPECT_EQ(height(), 0);
    auto& anim = DialogAnim::Of(*dialog);
    // Locks the dialog: until SetClose(false), a back press must not close it.
    anim.SetClose(true);
    PressBack();
    EXPECT_EQ(closed, 0);
    anim.SetClose(false);
    // Without a slide the dialog has closed when Close returns. With one, WhenClosed waits for the
    // end of the slide, and a second Close on the way must not make it run twice.
    dialog->Close();
    EXPECT_EQ(closed, slides ? 0 : 1);
    if (slides) dialog->Close();
    Frames(30);
    EXPECT_EQ(closed, 1);
  }
  // The settings are one shared instance, so what stays switched on here would reach the dialogs
  // of later tests.
  GameSettings::Instance().ShowDialogAnim = GameSettings::Instance().HideDialogAnim = false;
}

TEST_F(ScreensOfTheGame, OpeningTwiceShowsOneOnItsOldPicture) {
  for (int i = 0; i < 2; ++i) {
    OpenScreen<DiaryUI>();
  }
  Frames(1);
  // The second opening only activates the screen that is there: no second "start " and no "removed
  // ".
  EXPECT_EQ(Read(), "active start active ");
  EXPECT_EQ(ui_->TopFrame(0).ActiveControllers.size(), 1u);
  EXPECT_EQ(ui_->PooledBackgrounds(), 1u);
}

TEST_F(ScreensOfTheGame, WhatOpensInTheDarkDoesNotShowTheOldViewAgain) {
  const auto pictures = [] {
    return std::ranges::count_if(
        GameUI::Instance().GetObject().GetAllBelow<ui::RawImage>(),
        [](const ui::RawImage* picture) { return picture->IsActiveAndEnabled(); });
  };
  for (const bool dark : {false, true}) {
    if (dark) SceneDirector::Instance().Transtion(std::make_shared<TransitionFade>(1));
    OpenScreen<DiaryUI>();
    Frames(3);
    EXPECT_EQ(pictures(), dark ? 1 : 2) << "the ground, and what fades before it";
    ui_->ReleaseUI(ui_->GetLoadedUI("UI/DiaryUI"), true);
    Frames(80);
  }
}

// A phone that was put away may have thrown away all that was drawn.
TEST_F(ScreensOfTheGame, WhatLiesBehindIsTakenAnewAfterALostDrawingContext) {
  draw::OpenNullContext();
  ui_->OpenNow<OtherUI>(Stays{})->GetObject().Add<Painted>();
  OpenScreen<DiaryUI>();
  Frames(60);
  Painted::times = 0;
  Frames(5);
  EXPECT_EQ(Painted::times, 0) << "it is covered";
  // Opened again in place of the first, as if the device had lost it. The covered screen is then
  // drawn in one of the five frames, for a new picture behind the dialog, and not in each.
  draw::OpenNullContext();
  Frames(5);
  EXPECT_EQ(Painted::times, 1);
  draw::CloseContext();
}

// A war may end while the player chooses in a dialog what to do in it.
TEST_F(ScreensOfTheGame, WhatActsForAScreenClosesWithIt) {
  auto* below = ui_->OpenNow<OtherUI>(Stays{});
  auto* asker = ui_->OpenNow<DiaryUI>(Stays{.alone = true});
  // Tied to the asker and not to the screen under it. Releasing the asker takes the message away
  // within that call, before a frame has run.
  OpenScreen<MessageUI>(ClosesWith(asker), "", "");
  Frames(1);
  ASSERT_NE(ui_->GetLoadedUI("UI/MessageUI"), nullptr);
  ui_->ReleaseUI(asker, true);
  EXPECT_EQ(ui_->GetLoadedUI("UI/MessageUI"), nullptr);
  EXPECT_TRUE(ui_->IsActive(*below));
}

TEST_F(ScreensOfTheGame, AMissingScreenLeavesTheViewAsItWas) {
  ui_->OpenNow<DiaryUI>(Stays{});
  Read();
  // No template is set for the first name, and the second has one that was not made for OtherUI.
  // Both fail without covering DiaryUI, although alone was asked for.
  EXPECT_EQ(ui_->OpenNow<OtherUI>(Template{"NobodyUI"}, Stays{.alone = true}), nullptr);
  EXPECT_EQ(ui_->OpenNow<OtherUI>(Template{"MessageUI"}, Stays{.alone = true}), nullptr);
  EXPECT_EQ(Read(), "");
}

TEST_F(ScreensOfTheGame, TheBackKeyClosesOneDialogAPress) {
  int confirmed = 0;
  // The info opens above the message, so the first press closes the info and leaves confirmed at
  // 0. The second closes the message, whose callback runs for the back key too.
  ShowMessage("Tin", "Một", [&] { ++confirmed; });
  Frames(1);
  ShowInfo("Tin", "Hai");
  Frames(1);
  PressBack();
  EXPECT_EQ(ui_->TopFrame(0).ActiveControllers.size(), 1u);
  EXPECT_EQ(confirmed, 0);
  PressBack();
  EXPECT_EQ(confirmed, 1);
  EXPECT_TRUE(ui_->TopFrame(0).ActiveControllers.empty());
}

TEST_F(ScreensOfTheGame, TheBackKeyClosesASmallMenuBeforeItsWindow) {
  view::SetTemplateText("OtherUI",
                        "Box OtherUI fill\n  + DialogAnim\n  Box RootAnim fill\n"
                        "  Box menu fill\n    + CanvasGroup\n    + MenuShade");
  const auto* window = ui_->OpenNow<OtherUI>();
  auto* menu = window->GetObject().FindBelow("menu");
  menu->Get<MenuShade>()->close.Add(menu, [=] { menu->SetActive(false); });
  Frames(1);
  PressBack();
  EXPECT_FALSE(menu->IsActiveSelf());
  EXPECT_EQ(ui_->TopFrame(0).ActiveControllers.size(), 1u);
  menu->SetActive(true);
  // An active menu at alpha 0 cannot be seen, so the key must pass it by and close the window.
  menu->Get<ui::CanvasGroup>()->alpha = 0;  // hidden, too
  PressBack();
  EXPECT_TRUE(ui_->TopFrame(0).ActiveControllers.empty());
}

TEST_F(ScreensOfTheGame, TheBackKeyLeavesADialogThatWaitsForItsAnswer) {
  ShowInfo("Tin", "Một");
  Frames(1);
  ui_->ShowLoading("");
  // Presses early in the wait and again some 20 frames on, because the loading screen appears only
  // after a delay but must hold the key back from the start.
  for (const int waited : {1, 20}) {
    Frames(waited);
    PressBack();
    EXPECT_EQ(ui_->TopFrame(0).ActiveControllers.size(), 1u);
  }
  bool told = false;
  ui_->HideLoading([&] { told = true; });
  while (!told) {
    EXPECT_EQ(ui_->TopFrame(0).ActiveControllers.size(), 1u);
    PressBack();
  }
  PressBack();
  EXPECT_TRUE(ui_->TopFrame(0).ActiveControllers.empty());
}

TEST_F(ScreensOfTheGame, TheBackKeyAsksToLeaveOnlyWhenNothingElseWantsIt) {
  const auto asks = [&] { return ui_->exitGameUI->GetObject().IsActiveSelf(); };
  ui_->OpenNow<OtherUI>(Stays{});
  // A press during the fade must not raise the question; the same press 30 frames later does.
  SceneDirector::Instance().Transtion(std::make_shared<TransitionFade>(0.2f));
  Frames(2);
  PressBack();
  EXPECT_FALSE(asks());
  Frames(30);
  PressBack();
  EXPECT_TRUE(asks());
  Frames(30);
  PressBack();
  Frames(30);
  EXPECT_FALSE(asks());

  PressBack();
  ui_->ShowNetError("", 0, "", nullptr);
  Frames(30);
  EXPECT_EQ(shell::SpotFor("netErrorUI/RootAnim/frame/buttons/agree").trouble, "");
}

TEST_F(ScreensOfTheGame, ATouchIsHeardAsSoonAsThereIsSomethingToTouch) {
  SceneDirector& director = SceneDirector::Instance();
  const auto lead = [&](bool at_once, float settles = 0) {
    const auto fade = std::make_shared<TransitionFade>(1);
    fade->answers_at_once = at_once;
    fade->settles = settles;
    director.Transtion(fade);
  };
  // Counted from the start of the fade: at 25 and 35 frames no touch is heard, at 50 only with
  // answers_at_once, at 70 in both cases.
  for (const bool at_once : {true, false}) {
    lead(at_once);
    Frames(25);
    EXPECT_FALSE(ui_->IsUIInteractable()) << "it is being covered";
    Frames(10);
    EXPECT_FALSE(ui_->IsUIInteractable()) << "hardly anything is seen yet";
    Frames(15);
    EXPECT_EQ(ui_->IsUIInteractable(), at_once);
    Frames(20);
    EXPECT_TRUE(ui_->IsUIInteractable());
  }
  // With settles at 0.5 a touch is still refused at 70 frames and is taken by 100.
  lead(false, 0.5f);
  Frames(70);
  EXPECT_FALSE(ui_->IsUIInteractable()) << "it may be meant for what has just gone";
  Frames(30);
  EXPECT_TRUE(ui_->IsUIInteractable());
  // A touch that leads on is heard once, and does not wait until the view is clear.
  lead(true);
  Frames(50);
  // Comes 50 frames into the first fade, when touches are heard already. The new fade shuts them
  // out at once and counts its own time: still closed at 40 frames, open at 55.
  lead(true);
  EXPECT_FALSE(ui_->IsUIInteractable());
  Frames(40);
  EXPECT_FALSE(ui_->IsUIInteractable());
  Frames(15);
  EXPECT_TRUE(ui_->IsUIInteractable());
}

// What still lies below would take the touch.
TEST_F(ScreensOfTheGame, AnErrorIsAnsweredOnceTheFadeIsThrough) {
  ui_->SetUIInteractable(false);
  ui_->ShowServerError("Lỗi", "Một", nullptr);
  EXPECT_TRUE(ui_->IsUIInteractable());
  const auto fade = std::make_shared<TransitionFade>(1);
  fade->answers_at_once = false;
  SceneDirector::Instance().Transtion(fade);
  Frames(10);
  // During a fade the error does not open touch by itself; it is open 70 frames after the fade
  // began.
  ui_->ShowNetError("Lỗi", 2, "", nullptr);
  EXPECT_FALSE(ui_->IsUIInteractable());
  Frames(60);
  EXPECT_TRUE(ui_->IsUIInteractable());
}

TEST_F(ScreensOfTheGame, AShortWaitIsNeverSeenAndALongOneStaysAWhile) {
  LoadingUI& loading = *ui_->loadingUI;
  ui_->ShowLoading("...");
  Frames(5);
  EXPECT_EQ(loading.AlphaGroup->alpha, 0);
  ui_->HideLoading();
  EXPECT_TRUE(loading.IsInvisile());
  EXPECT_FALSE(loading.GetObject().IsActive());

  ui_->ShowLoading("...");
  Frames(5);
  loading.Touched();
  EXPECT_EQ(loading.AlphaGroup->alpha, 1) << "whoever is impatient sees why nothing happens";
  Frames(15);
  // Once seen, the loading screen stays a while, so this call does not remove it yet. The second
  // call adds a callback that runs when it has gone, within 40 frames.
  ui_->HideLoading();
  EXPECT_FALSE(loading.IsInvisile());
  bool gone = false;
  ui_->HideLoading([&] { gone = true; });
  Frames(40);
  EXPECT_TRUE(gone);
}

TEST_F(ScreensOfTheGame, AQuestionKeepsNoWordOfTheLastOne) {
  // The order matters: the question with a word of its own comes first, so a button that is not
  // set afresh would still show it for the second.
  for (const char* word : {"Bỏ", ""}) {
    Ask({.title = "Giá", .message = "Một", .yes = word, .cost = 0}, [] {});
    Frames(1);
    EXPECT_EQ(world.Find<ConfirmCostUI>()->btnConfirm->Text() == "Bỏ", *word != 0);
  }
}

TEST_F(ScreensOfTheGame, AQuestionInAnyLettersIsNotLeftByTheBackKey) {
  int agreed = 0;
  ShowSystemFontMessageAction({.title = "陳國峻 hỏi", .message = "Đi?"}, [&] { ++agreed; });
  const Ref<MessageActionUI> asked = ui_->systemFontMessageActionUI.Get();
  EXPECT_EQ(asked->textTitle->Text(), "陳國峻 HỎI");
  PressBack();
  EXPECT_TRUE(ui_->IsActive(*asked));
  asked->OnAction(0);
  EXPECT_FALSE(ui_->IsActive(*asked));
  EXPECT_EQ(agreed, 1);
}

// Whatever is opened, closed, covered and turned in any order: nothing is left over.
TEST_F(ScreensOfTheGame, AnyOrderOfOpeningAndClosingLeavesNothingBehind) {
  const auto close_all = [&] {
    ui_->HideLoading();
    Frames(80);
    for (int layer = 2; layer >= 0; --layer) {
      while (!ui_->TopFrame(layer).ActiveControllers.empty()) {
        // Copied out of the list, since ReleaseUI takes the entry away while shown is still in
        // use.
        const auto shown = ui_->TopFrame(layer).ActiveControllers.back().Controller;
        ui_->ReleaseUI(shown.Get(), layer == 0);
      }
    }
    Frames(3);
  };
  // Does one thing by number. Cases 8 and 9 pass on what GetLoadedUI returns, which is null when
  // that screen is not loaded, so releasing nothing is tried as well.
  const auto open_or_close = [&](int what) {
    switch (what) {
      case 0:
        return OpenScreen<DiaryUI>();
      case 1:
        return OpenScreen<OtherUI>();
      case 2:
        // The lambda's returns have to agree in type, and the others give void.
        return static_cast<void>(ui_->OpenNow<DiaryUI>(Stays{.alone = true}));
      case 3:
        return ShowMessage("Tin", "Một");
      case 4:
        return ui_->ShowNetError("Lỗi", 2, "", nullptr);
      case 5:
        return ui_->ShowServerError("Lỗi", "Hai", nullptr);
      case 6:
        return ui_->ShowLoading(
            "...", chance::Int(0, 2) == 0 ? GameUI::Loading::Fading : GameUI::Loading::AtOnce);
      case 7:
        return ui_->HideLoading(chance::Int(0, 2) == 0);
      case 8:
        return ui_->ReleaseUI(ui_->GetLoadedUI("UI/DiaryUI"), true);
      case 9:
        return ui_->ReleaseUI(ui_->GetLoadedUI("UI/OtherUI"), true);
      case 10:
        return ui::Screen::Instance().Set(1280 + 80 * chance::Int(0, 8), 720);
      case 11:
        return SceneDirector::Instance().Transtion(std::make_shared<TransitionFade>(0.05f));
      case 12:
        return ui_->ReleaseAllUIInstances(0);  // the login was lost
      default:
        return ui::Input::Instance().PressKey(ui::Key::Back);
    }
  };
  const auto play = [&](int steps) {
    for (int i = 0; i < steps; ++i) {
      open_or_close(chance::Int(0, 16));
      if (chance::Int(0, 3) == 0) Frames(1);
    }
    close_all();
    // Both sources speak up after the screens have gone, so a listener left behind would be called
    // now. Level is the number of steps, 500 and then 10000, so the second round changes the model
    // too.
    news::questDone(1);
    PlayerModel& player = PlayerModel::Instance();
    player.Game().Sync(wire::Value(realm::Blob(realm::Game{.Level = steps})), &player);
    player.PublishTrackedData();
    struct Left {
      size_t objects, tasks;
      long listeners;
      bool operator==(const Left&) const = default;
    };
    // Pooled pictures are taken off, because their number may differ with the order of moves;
    // their limit is checked apart.
    return Left{world.ObjectCount() - ui_->PooledBackgrounds(), world.Tasks().Count(),
                DiaryUI::held.use_count()};
  };
  chance::Seed(7);
  // The short run is the measure for the long one: twenty times the steps must leave the same
  // counts. Equal counts alone would allow a steady leftover, so listeners is also held to 1, the
  // static pointer itself.
  const auto before = play(500);
  EXPECT_TRUE(play(10'000) == before);
  EXPECT_EQ(before.listeners, 1);
  EXPECT_LE(ui_->PooledBackgrounds(), 10u);
}
