/*
 * Drives the shared dialogs and views by touches, the back key and passing frames, and checks what
 * is shown or called. The fixture adds rows to the tables, turns realm states into models and
 * touches the middle of an object. Time passes in two ways: Frames runs the interface, while tests
 * of dialogs that end at a given moment freeze the clock and advance it by hand. Many frame counts
 * lie just before or just after a delay, so whoever changes a delay in the interface has to look
 * at them here.
 */
#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "data/rules/resources.h"
#include "framework/common_ui/broadcast_server_msg_bar.h"
#include "framework/common_ui/buy_shop_item_ui.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/fast_use_exp_items_ui.h"
#include "framework/common_ui/fast_use_time_items_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/gift_view.h"
#include "framework/common_ui/hold_to_repeat.h"
#include "framework/common_ui/number_run.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/dialogs.h"
#include "framework/game_control.h"
#include "framework/kit/reward_strip.h"
#include "framework/screens_fixture.h"
#include "framework/ui_helper.h"
#include "framework/whereabouts.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/ui/screen.h"
#include "platform/ui/scroll_view.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"

namespace {

// Rows out of the way of the game's own.
constexpr int32_t kThing = 90'001;

struct CommonDialogs : ScreensFixture {
  // gtest makes a new fixture for each test, so these rows are added before every body runs.
  CommonDialogs() {
    tables::ItemInfo::mapInfo.Add({.id = kThing});
    tables::ResourceTypeInfo::mapInfo.Add({.id = kThing});
    tables::HeroInfo::mapInfo.Add({.id = kThing, .Talent = 3});
    tables::EquipInfo::mapInfo.Add({.id = kThing, .Type = 2});
    tables::EquipInfo::mapInfo.Add({.id = kThing + 1, .Type = 6});
  }
  // An empty state gives a gift with nothing in it, which is another case than no gift at all.
  static Shared<const models::Gift> Gift(const realm::Gift& state) {
    const auto gift = Shared<models::Gift>::Make();
    Fill(*gift, state);
    return gift;
  }
  // A screen with nothing but a box to tick, where dialogs lie over it.
  const Object& OpenScreenBelow() {
    // The text has to be registered before the template is opened by its name. The box that is
    // returned lives only as long as the screen.
    view::SetTemplateText("BelowUI",
                          "Box BelowUI fill\n  + UIController\n"
                          "  Toggle.check offer fill");
    return *ui_->OpenNow<UIController>(Template{"BelowUI"})->GetObject().FindBelow("offer");
  }
  void TouchMiddleOf(const Object& object) {
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle, in world
    // coordinates until the camera turns it into a point on the screen.
    const auto corners = object.Place().WorldCorners();
    const Vec2 at = ui_->CameraUI()->ToScreen((corners[0] + corners[2]) * 0.5f);
    ui::Input::Instance().PointerDown(0, at);
    Frames(2);
    // No frame runs after the finger is lifted; callers let some pass before they look at the
    // result.
    ui::Input::Instance().PointerUp(0, at);
  }
  static void SetGame(const realm::Game& state) {
    // Fills first and publishes after, so that what is published is the new state.
    Fill(Player().Game(), state, &PlayerModel::Instance());
    PlayerModel::Instance().PublishTrackedData();
  }
};

}  // namespace

TEST_F(CommonDialogs, RewardsComeOneAfterTheOther) {
  ReceiveRewardUI& popup = *ui_->rewardsUI;
  realm::Gift state;
  state.Items[1] = {.ItemType = kThing, .Quantity = 5};
  state.Items[2] = {.ItemType = 99'999'999, .Quantity = 1};  // nobody knows it
  ShowRewards(Gift(state), "Một");
  // The empty gift and the missing one wait in the queue between two real ones, where they could
  // block it.
  ShowRewards(Gift({}), "Rỗng");
  ShowRewards(nullptr, "Không có");
  ShowRewards(Gift(state), "Hai");
  EXPECT_EQ(popup.giftTitle->Text(), "Một");
  EXPECT_FALSE(popup.btnConfirm->IsActive());
  PressBack();  // too early, but used
  EXPECT_TRUE(popup.GetObject().IsActive());
  Frames(120);
  EXPECT_TRUE(popup.btnConfirm->IsActive());
  // Two items were given, but only one has a row in the tables, so a single view is left.
  EXPECT_EQ(popup.giftItem->GetObject().Parent()->GetAllBelow<ItemView>().size(), 1u);
  PressBack();
  Frames(20);
  EXPECT_EQ(popup.giftTitle->Text(), "Hai");  // the empty ones were closed at once
  Frames(120);
  popup.HideGiftRewards();
  Frames(20);
  EXPECT_FALSE(popup.GetObject().IsActive());
}

// One line fits its list and thirty do not. In both cases the frame must keep its scale of 1 and
// stay lower than the screen, so only the list may take up the surplus.
TEST_F(CommonDialogs, LongTextsAreScrolledNotShrunk) {
  const std::string line = "Tiên phong đi đầu, gặp địch trước tiên.\n";
  std::string words;
  for (int i = 0; i < 30; ++i) words += line;
  for (const auto& [text, whole] : {std::pair{line, true}, {words, false}}) {
    ShowInfo("Hướng dẫn", text);
    Frames(2);
    UIController* dialog = ui_->GetLoadedUI("UI/InfoUI");
    ASSERT_NE(dialog, nullptr);
    const Transform& frame = dialog->GetObject().FindBelow("frame")->Place();
    const auto& list = *dialog->GetObject().GetBelow<ui::ScrollView>();
    EXPECT_EQ(frame.Scale().x, 1);
    EXPECT_LT(frame.Height(), ui::Screen::Instance().units.y);
    // One unit of tolerance keeps rounding in the layout from deciding whether the text fits.
    EXPECT_EQ(list.Content().Place().Height() <= list.GetObject().Place().Height() + 1, whole);
    // Both rounds look the dialog up by the same name, so the first one has to go before the
    // second.
    ui_->ReleaseUI(dialog, true);
  }
}

TEST_F(CommonDialogs, ATouchThatWasMeantForAnEndedDialogReachesNothingElse) {
  const Object& offer = OpenScreenBelow();
  const auto is_on_after_touch = [&] {
    TouchMiddleOf(offer);
    Frames(2);
    return offer.Get<ui::Toggle>()->IsOn();
  };
  // Frozen at the present moment, so that from here on only Advance moves the clock.
  clocks::Freeze(clocks::RealSeconds(), clocks::DeviceUtc());
  ShowMessageTimer("Wait", "For it", ServerNow() + 5);
  Frames(20);
  ASSERT_NE(ui_->GetLoadedUI("UI/MessageTimerUI"), nullptr);
  // Seven seconds go past the end, which was set five seconds ahead.
  clocks::Advance(7);
  Frames(3);
  ASSERT_EQ(ui_->GetLoadedUI("UI/MessageTimerUI"), nullptr);
  EXPECT_FALSE(is_on_after_touch());
  Frames(60);
  // A heard touch flips the box. Had the first one got through, this one would switch it off again
  // and the check would fail.
  EXPECT_TRUE(is_on_after_touch());
  // The clock is shared, so later tests must find it running.
  clocks::Unfreeze();
}

// Two quick taps never are a question and its answer, or a reward and what lies below it.
TEST_F(CommonDialogs, WhatComesUnderAQuickFingerDoesNotHearIt) {
  const auto& offer = *OpenScreenBelow().Get<ui::Toggle>();
  int agreed = 0;
  // Opens a question, or a mere message if has_no is false, and returns the button that ends it.
  const auto ask = [&](bool has_no) {
    Ask({.title = "Tháo", .message = "Nhé?", .has_no = has_no}, [&] { ++agreed; });
    Frames(3);
    return ui_->GetLoadedUI("UI/MessageActionUI")
        ->GetObject()
        .FindBelow(has_no ? "agree" : "close");
  };
  TouchMiddleOf(*ask(true));
  Frames(2);
  EXPECT_EQ(agreed, 1) << "the finger was nowhere before";
  // The new question puts its button where the finger has just been, so a touch only a few frames
  // later must not count as an answer. After 20 more frames the same touch does.
  const Object& agree = *ask(true);
  TouchMiddleOf(agree);
  Frames(2);
  EXPECT_EQ(agreed, 1);
  Frames(20);
  TouchMiddleOf(agree);
  Frames(2);
  EXPECT_EQ(agreed, 2);
  // Touches where the pointer was last, which is where the closed dialog had its button. A heard
  // touch flips the box, so a change of its state tells whether it got through.
  const auto is_heard_below = [&] {
    const bool before = offer.IsOn();
    ui::Input::Instance().PointerDown(0, ui::Input::Instance().PointerPosition());
    ui::Input::Instance().PointerUp(0, ui::Input::Instance().PointerPosition());
    Frames(1);
    return offer.IsOn() != before;
  };
  EXPECT_FALSE(is_heard_below());
  Frames(20);
  EXPECT_TRUE(is_heard_below());

  const Object& cross = *ask(false);
  // Lets the pause for quick fingers run out, so that the touch on the cross is itself heard.
  Frames(25);
  TouchMiddleOf(cross);
  Frames(2);
  EXPECT_TRUE(is_heard_below()) << "who closes one thing after the other goes on at once";

  view::SetTemplateText("PickerUI",
                        "Box PickerUI fill\n  + UIController\n  Button one fill click=Close");
  OpenScreen(Template{"PickerUI"});
  Frames(25);
  // Opened as PickerUI, but found under UI/PickerUI.
  TouchMiddleOf(*ui_->GetLoadedUI("UI/PickerUI")->GetObject().FindBelow("one"));
  Frames(2);
  // This button closes the screen just as the cross did, yet it counts as a choice, so what lies
  // below stays deaf for a moment.
  EXPECT_FALSE(is_heard_below()) << "it was chosen";

  realm::Gift state;
  state.Items[1] = {.ItemType = kThing, .Quantity = 5};
  ShowRewards(Gift(state));
  // The button to confirm appears only when the show of the rewards is over.
  Frames(120);
  TouchMiddleOf(*ui_->rewardsUI->btnConfirm);
  // Enough frames for the popup to go, as the ASSERT makes sure, but too few for the pause to end.
  Frames(14);
  ASSERT_FALSE(ui_->rewardsUI->GetObject().IsActive());
  EXPECT_FALSE(is_heard_below());
}

// He was away, or has read something else for long: the dialogs behind it are drawn anew.
TEST_F(CommonDialogs, ADialogMayEndBehindOthers) {
  clocks::Freeze(clocks::RealSeconds(), clocks::DeviceUtc());
  OpenScreenBelow();
  Frames(1);
  ShowMessageTimer("Wait", "For it", ServerNow() + 5);
  Frames(1);
  ShowMessage("Above", "it");
  Frames(1);
  // The timer's end passes while the message above still covers it.
  clocks::Advance(61);
  Frames(90);
  EXPECT_EQ(ui_->GetLoadedUI("UI/MessageTimerUI"), nullptr);
  // Back closes the message. As the timer has gone meanwhile, the screen at the bottom must come
  // forth, not a gap where the timer was.
  PressBack();
  EXPECT_TRUE(ui_->IsActive(*ui_->GetLoadedUI("UI/BelowUI")));
  clocks::Unfreeze();
}

TEST_F(CommonDialogs, WhatALostLoginHidesCanBeShownAgain) {
  realm::Gift state;
  state.Items[1] = {.ItemType = kThing, .Quantity = 5};
  // The second round shows that the release left nothing behind: its title must appear after one
  // frame instead of queueing behind the show that was cut off.
  for (const char* title : {"Một", "Hai"}) {
    ShowRewards(Gift(state), title);
    Frames(1);
    ASSERT_TRUE(ui_->rewardsUI);
    EXPECT_EQ(ui_->rewardsUI->giftTitle->Text(), title);
    EXPECT_TRUE(ui_->rewardsUI->GetObject().IsActive());
    ui_->ReleaseAllUIInstances(GameUI::UI_LAYER_TUTORIAL);  // in the middle of the show
    Frames(1);
  }
}

TEST_F(CommonDialogs, WhatIsSeenNextWaitsForBattlesAndAnswers) {
  realm::Gift state;
  state.Items[1] = {.ItemType = kThing, .Quantity = 5};
  // Runs one frame first, so each call also gives the waiting popup its chance to appear.
  const auto seen = [&] {
    Frames(1);
    return ui_->rewardsUI->GetObject().IsActive();
  };
  Whereabouts::Instance().Enter(Whereabouts::Battle);
  ShowRewards(Gift(state));
  EXPECT_FALSE(seen());
  Ask({.title = "Rút quân", .message = "Rút?"}, [] {});
  Frames(1);
  // The battle is over, but the question asked during it is still open and holds the rewards back
  // on its own. Only when Back has closed it do they appear.
  Whereabouts::Instance().Enter(Whereabouts::Lands);
  EXPECT_FALSE(seen());
  PressBack();
  EXPECT_TRUE(seen());
}

// It changes no page under a finger that is about to touch it: what has waited is there when the
// page is, what comes later lets the finger rest first.
TEST_F(CommonDialogs, WhatNobodyAskedForTakesNoTouchAway) {
  // In frames. kAtOnce suffices for news that has waited, kSoon is still too early for news that
  // came during a touch, and kLater is past that pause.
  constexpr int kAtOnce = 3, kSoon = 30, kLater = 90;
  int seen = 0;
  const auto news = [&] {
    ui_->SeeAtLeisure([&seen] {
      ++seen;
      ShowMessage("Tin", "Giặc đã tan");
    });
  };
  ShowMessage("Tướng", "Đang xem");
  Frames(2);
  // Two pieces of news wait behind the open message. They must come one at a time, each after the
  // one before was closed.
  news();
  news();
  Frames(kLater);
  EXPECT_EQ(seen, 0);
  PressBack();
  Frames(kAtOnce);
  EXPECT_EQ(seen, 1);
  Frames(kLater);
  EXPECT_EQ(seen, 1) << "the first one is still read";
  PressBack();
  Frames(kAtOnce);
  EXPECT_EQ(seen, 2);
  PressBack();

  Frames(kSoon);
  // The finger stays down for 90 frames while the news waits. The pause starts when it is lifted:
  // 30 frames later there is still nothing, another 90 later the news is there.
  ui::Input::Instance().PointerDown(0, {5, 5});
  news();
  Frames(kLater);
  ui::Input::Instance().PointerUp(0, {5, 5});
  Frames(kSoon);
  EXPECT_EQ(seen, 2);
  Frames(kLater);
  EXPECT_EQ(seen, 3);
  PressBack();

  Whereabouts::Instance().Enter(Whereabouts::Battle);
  news();
  Frames(kLater);
  EXPECT_EQ(seen, 3);
  // The news has waited through the battle and no finger is near, so it comes without a further
  // pause.
  Whereabouts::Instance().Enter(Whereabouts::Lands);
  Frames(kAtOnce);
  EXPECT_EQ(seen, 4);
}

// Another phone of the player may buy meanwhile.
TEST_F(CommonDialogs, WhatGrowsDearerCostsWhatTheNextOneCostsNow) {
  int32_t bought = 0;
  // The shop gets a function rather than fixed goods, and bought is captured by reference, so a
  // purchase made elsewhere reaches the open dialog.
  const auto offer = [&bought] {
    return BuyShopItemUI::Goods{
        .resource = resource::kCash, .prices = {10, 20, 40}, .bought = bought, .most = 5 - bought};
  };
  BuyShopItemUI& shop = *ui_->OpenNow<BuyShopItemUI>(offer, BuyShopItemUI::OnBuyItem());
  shop.inputCount->field->SetValue("2");
  Frames(1);
  bought = 1;
  Frames(2);
  EXPECT_EQ(shop.inputCount->Value(), 2) << "what he has chosen";
  // With one bought already, the next two cost 20 + 40. Before that purchase they would have cost
  // 10 + 20.
  EXPECT_EQ(shop.GetCostCash(2), 60);
  shop.inputCount->field->SetValue("");
  Frames(2);
  // The field is refreshed while it is empty, and must not be filled with a number under the
  // player's hands.
  EXPECT_EQ(shop.inputCount->field->Value(), "") << "he is about to type";
}

TEST_F(CommonDialogs, AShopCountsWhatItCosts) {
  int32_t bought = 0, paid = 0;
  const auto open = [&](std::vector<int32_t> prices, int32_t start, int32_t most) {
    return ui_->OpenNow<BuyShopItemUI>(
        BuyShopItemUI::Goods{.name = "Nhang",
                             .resource = resource::kCash,
                             .prices = std::move(prices),
                             .bought = start,
                             .most = most},
        [&](BuyShopItemUI&, int32_t count, int32_t cost) { bought = count, paid = cost; });
  };
  BuyShopItemUI& shop = *open({10, 20, 40}, 1, 10);
  // One is already bought, so counting starts at the second price, and the last price holds for
  // all further ones: 20 + 40 + 40.
  EXPECT_EQ(shop.GetCostCash(3), 100);
  shop.inputCount->field->SetValue("25");
  // 25 is cut down to the most that may be bought.
  EXPECT_EQ(shop.inputCount->Value(), 10);
  shop.ConfirmBuy();
  EXPECT_EQ(bought, 10);
  EXPECT_EQ(paid, 20 + 9 * 40);
  // The test goes on using the first reference, so it counts on the same dialog being opened
  // again.
  open({50'000}, 7, BuyShopItemUI::kNoLimit);
  shop.inputCount->field->SetValue("999,999,999,999");
  shop.ConfirmBuy();
  // 42,949 times 50,000 is 2,147,450,000; one more would exceed 2,147,483,647. The commas in the
  // typed number do no harm.
  EXPECT_EQ(bought, 42'949);  // what a price of 32 bits can say
  // Set back to 0, so that a purchase from the empty price list would be noticed.
  bought = 0;
  open({}, 0, 10);
  shop.ConfirmBuy();
  EXPECT_EQ(bought, 0);
}

TEST_F(CommonDialogs, AGiftShowsWhatFitsIt) {
  GiftView& view = *view::Instantiate<GiftView>("UI/GiftView", *ui_->UILayers()[0]);
  // Looks at the switch of each part itself, whatever its parents do.
  const auto seen = [&] {
    std::string parts;
    const auto add = [&](const auto& part, const char* name) {
      if (part->GetObject().IsActiveSelf()) parts += name;
    };
    add(view.itemView, "item ");
    add(view.equipView, "equip ");
    add(view.cardView, "card ");
    // The hero is shown and hidden by way of its parent, so that is the object to look at.
    add(view.heroView->GetObject().Parent()->Get<ui::Image>(), "hero ");
    if (view.randomSeal->IsActiveSelf()) parts += "seal ";
    return parts;
  };
  const struct {
    std::vector<int32_t> reward;
    const char* parts;
  } cases[] = {
      {{1, kThing, 1500}, "item "},
      {{2, kThing, 3}, "item "},
      {{3, kThing, 4, 12, 2}, "equip "},
      {{6}, "hero "},
      {{10}, "seal "},
      {{2, 99'999'999, 1}, ""},
      {{3, kThing}, ""},
      {{}, ""},
      {{77, 1, 1}, ""},
  };
  // One view goes through all cases, so each must also hide what the one before has shown. Unknown
  // ids, unknown kinds and tuples that are too short leave it empty.
  for (const auto& one : cases) {
    view.ShowGift(RewardTuple(one.reward));
    EXPECT_EQ(seen(), one.parts) << testing::PrintToString(one.reward);
  }
}

TEST_F(CommonDialogs, ARestingFingerIsToldTheName) {
  GiftItemTipController& tip = *ui_->tipController;
  auto& strip = *view::Instantiate<RewardStrip>("UI/RewardStrip", *ui_->UILayers()[0]);
  strip.Show(std::vector<std::vector<int32_t>>{{2, kThing, 5}, {1, kThing, 5}});
  auto* held = strip.GetObject().GetBelow<GiftItemTipView>();
  // Set by hand, since the row for kThing has only an id.
  held->GiftName = "Nén nhang";
  held->OnHoldBegin();
  // 15 frames are too short a rest for the tip, 30 are enough.
  Frames(15);
  EXPECT_FALSE(tip.Tip->IsActive());
  Frames(15);
  EXPECT_TRUE(tip.Tip->IsActive());
  EXPECT_EQ(tip.HoldingEquipName->Text(), "Nén nhang");
  held->OnHoldEnd();
  EXPECT_FALSE(tip.Tip->IsActive());

  held->OnHoldBegin();
  Frames(30);
  // The strip goes without OnHoldEnd being called, and the tip must still vanish. held belongs to
  // the strip and must not be used from here on.
  strip.GetObject().Destroy();
  EXPECT_FALSE(tip.Tip->IsActive()) << "the screen has closed under the finger";
}

// Else an answer that is lost at once would still be awaited by it.
TEST_F(CommonDialogs, AnAgreedQuestionLetsGoOfWhatWasAgreed) {
  // Without a cost the question opens MessageActionUI. A cost of 0 is still a cost and opens
  // ConfirmCostUI.
  for (const std::optional<int64_t> cost : {std::optional<int64_t>(), std::optional<int64_t>(0)}) {
    auto held = std::make_shared<int>();
    // The callback holds a second reference for as long as the dialog keeps it.
    Ask({.title = "Hỏi", .message = "Nhé?", .cost = cost}, [held] {});
    Frames(1);
    if (cost) {
      dynamic_cast<ConfirmCostUI*>(ui_->GetLoadedUI("UI/ConfirmCostUI"))->Confirm();
    } else {
      dynamic_cast<MessageActionUI*>(ui_->GetLoadedUI("UI/MessageActionUI"))->OnAction(0);
    }
    // Back to 1 means that the callback was destroyed. No frame has run since the answer, so the
    // dialog must let go of it while answering.
    EXPECT_EQ(held.use_count(), 1);
  }
}

TEST_F(CommonDialogs, WhoWantsNoMoreQuestionsIsNotAsked) {
  constexpr int kAction = 17;
  PlayerSettings::SetActionNeedShowConfirmCash(kAction, 0, true);
  // Enough for both prices below, so the purse is not what decides.
  SetGame({.Cash = 9000});
  int agreed = 0;
  const auto ask = [&](int64_t cost) {
    Ask({.title = "Giá", .message = "Trả?", .cost = cost, .actionId = kAction}, [&] { ++agreed; });
    Frames(1);
  };
  ask(20);
  // A cost with an actionId opens this dialog, which has the box to tick; without one it would be
  // ConfirmCostUI.
  auto* dialog = static_cast<ConfirmCash2UI*>(ui_->GetLoadedUI("UI/ConfirmCash2UI"));
  ASSERT_NE(dialog, nullptr);
  dialog->toggleNoAskAgain->SetOn(true);
  dialog->Confirm();
  EXPECT_EQ(agreed, 1);
  ask(20);
  EXPECT_EQ(agreed, 2);
  // The second agreement came without a dialog.
  EXPECT_TRUE(ui_->TopFrame(0).ActiveControllers.empty());
  ask(5000);
  EXPECT_EQ(agreed, 2) << "he agreed to less";
  // Asking is switched on again, so that the tick above does not reach a later test.
  PlayerSettings::SetActionNeedShowConfirmCash(kAction, 0, true);
}

TEST_F(CommonDialogs, WhatAQuestionCostsIsNotAskedAgainByItsRequest) {
  constexpr int kAction = 18;
  PlayerSettings::SetActionNeedShowConfirmCash(kAction, 0, true);
  SetGame({.Cash = 9000});
  int sent = 0;
  // The request asks again for the same cost. The consent given to the outer question has to
  // answer the inner one, or sent would stay 0 behind a second dialog.
  AskThenRequest({.title = "Giá", .message = "Trả?", .cost = 20, .request = [&](const auto&) {
                    Ask({.title = "Giá", .message = "Trả?", .cost = 20, .actionId = kAction},
                        [&] { ++sent; });
                  }});
  Frames(1);
  static_cast<ConfirmCostUI*>(ui_->GetLoadedUI("UI/ConfirmCostUI"))->Confirm();
  Frames(1);
  EXPECT_EQ(sent, 1);
}

namespace {

struct Owned {  // what a dialog keeps of an item while it is held
  // With -1 a use that ended with 0 items differs from one that never ended.
  int left = 0, sent = -1;
};

// Plays the owner of the items: left falls with each report of use, and sent keeps the total given
// at the end. An item brings 100, levels go from 1 to 3, and shown holds the last figures that
// were to be displayed.
struct Books : FastUseExpItemsDelegate, Owned {
  int GetItemCount(int) override { return left; }
  int StartUseItem(Object&) override { return 1; }
  void EndUseItem(int, int count) override { sent = count; }
  void RefreshUsed(int, int count) override { left -= count; }
  int Level() override { return 1; }
  int LevelMax() override { return 3; }
  int64_t ExpSum() override { return sum; }
  int64_t ExpOfLevel(int level) override { return int64_t{level} * 1000; }
  int ExpPerItem(int) override { return 100; }
  void RefreshShowLevelExp(int level, int64_t exp, int64_t whole) override {
    shown = {level, exp, whole};
  }
  int64_t sum = 1000;
  std::array<int64_t, 3> shown{};
};

struct Incense : FastUseTimeItemsDelegate, Owned {
  int GetItemCount(int) override { return left; }
  int StartUseItem(Object&) override { return 1; }
  void EndUseItem(int, int count) override { sent = count; }
  void RefreshUsed(int, int count) override { left -= count; }
  int64_t FinishedAt() override { return end; }
  int TimePerItem(int) override { return 60; }
  // Writes the time back, so FinishedAt next answers with what was shown last.
  void RefreshShowTime(int64_t at) override { end = at; }
  int64_t end = 0;
};

}  // namespace

TEST_F(CommonDialogs, AHeldButtonUsesItemsFasterAndFaster) {
  Object& button = Object::Create("button", *ui_->UILayers()[0]);
  auto& learn = button.Add<FastUseExpItemsUI>();
  Books books;
  learn.SetDelegate(&books);

  books.left = 3;  // one at once, one after half a second, one a step later, then it ends by itself
  learn.UseStart(button);
  // The first item goes at once, before a frame has passed.
  EXPECT_EQ(books.left, 2);
  Frames(80);
  // UseEnd was never called: running out of items ends the use and sends the total.
  EXPECT_EQ(books.sent, 3);

  // Assigned in place, so the pointer that SetDelegate was given still leads to these books.
  books = {};
  books.left = 100;
  books.sum = 2750;  // 250 short of the highest level
  learn.UseStart(button);
  Frames(200);
  learn.UseEnd();
  // Two items bring 200 of the missing 250, so a third is needed. Then it stops, although the
  // button stays held and 97 are left.
  EXPECT_EQ(books.sent, 3);
  EXPECT_EQ(books.shown, (std::array<int64_t, 3>{3, 0, 0}));

  auto& hurry = button.Add<FastUseTimeItemsUI>();
  Incense incense;
  incense.left = 10;
  // The end has already passed, so not even the first item may be used.
  incense.end = ServerNow() - 1;
  hurry.SetDelegate(&incense);
  hurry.UseStart(button);
  hurry.UseEnd();
  EXPECT_EQ(incense.sent, 0);  // nothing to hurry
  EXPECT_FALSE(hurry.IsHolding());
}

TEST_F(CommonDialogs, AListStandsStillUnderAButtonThatRepeats) {
  // The content is three times as high as the list, so the list can scroll, and the button lies at
  // its top where the swipe begins.
  view::SetTemplateText(
      "HeldUI",
      "Box HeldUI fill\n  + UIController\n  ScrollView list size=400,200\n"
      "    Box content size=400,600 at=top\n      Button held size=400,200 at=top\n"
      "        + HoldToRepeat");
  auto* screen = ui_->OpenNow<UIController>(Template{"HeldUI"});
  const Object& button = *screen->GetObject().FindBelow("held");
  const auto& list = *button.GetAbove<ui::ScrollView>();
  int count = 0;
  button.Get<HoldToRepeat>()->repeat.Add(nullptr, [&](int more) { count += more; });
  // Returns whether the list has moved and whether the button has gone on repeating after the
  // swipe.
  const auto hold_then_swipe = [&](int frames) {
    Frames(2);
    ui::Input& input = ui::Input::Instance();
    const auto corners = button.Place().WorldCorners();
    const Vec2 at = ui_->CameraUI()->ToScreen((corners[0] + corners[2]) * 0.5f);
    input.PointerDown(0, at);
    Frames(frames);
    input.PointerMove(0, {at.x, at.y + 20});
    input.PointerMove(0, {at.x, at.y + 50});
    // Cleared after the swipe, so that only repeats which follow it are counted.
    count = 0;
    Frames(30);
    // Read while the finger is still down; 1 is the top of the list.
    const float moved = list.Normalized().y;
    input.PointerUp(0, at);
    Frames(30);
    return std::pair(moved < 1, count > 0);
  };
  // The long hold goes first because it leaves the list at the top, where the check for the swipe
  // needs it to start.
  EXPECT_EQ(hold_then_swipe(40), std::pair(false, true));
  EXPECT_EQ(hold_then_swipe(10), std::pair(true, false)) << "it was only a swipe";
}

TEST_F(CommonDialogs, ANumberCountsUpAndJumpsDown) {
  NumberRun& number = *view::Instantiate<NumberRun>("UI/NumberRun", *ui_->UILayers()[0]);
  number.SetValue(1200, false);
  number.SetValue(1205, true);
  Frames(3);
  // It counts through the numbers between instead of jumping: three frames have brought it one
  // step up.
  EXPECT_EQ(number.Shown(), 1201);
  Frames(60);
  EXPECT_EQ(number.Shown(), 1205);
  number.SetValue(999, true);
  // No frame has run: a smaller number is shown at once, even where a run was asked for.
  EXPECT_EQ(number.Shown(), 999);
  EXPECT_FALSE(number.elements[3]->GetObject().IsActive());
  number.SetValue(1500, false);
  // The elements count from the left: number 3 is the last 0 of 1500, and 999 leaves it without a
  // digit.
  EXPECT_EQ(number.elements[3]->Text(), "0");
  EXPECT_TRUE(number.elements[3]->GetObject().IsActive());
}

TEST_F(CommonDialogs, AnnouncementsRunThroughTheBar) {
  auto& bar =
      *view::Instantiate<BroadcastServerMsgBar>("UI/BroadcastServerMsgBar", *ui_->UILayers()[0]);
  Frames(2);
  EXPECT_EQ(bar.groupBroadcast->alpha, 0);
  SystemMessages::Instance().PushSytemMsg("Thành Đông Quan đã mở cổng.", 1, 2);
  Frames(60);
  EXPECT_EQ(bar.groupBroadcast->alpha, 1);
  EXPECT_EQ(bar.messageRunner->Text(), "Thành Đông Quan đã mở cổng.");
  const auto at = [&] { return bar.messageRunner->GetObject().Place().AnchoredPosition().x; };
  const float before = at();
  // Hold is called anew before each frame, and for all 30 of them the text must not move.
  for (int i = 0; i < 30; ++i) {
    BroadcastServerMsgBar::Hold();
    Frames(1);
  }
  EXPECT_EQ(at(), before) << "it waits below what covers it";
  const auto passes = [&] { return SystemMessages::Instance().Count(); };
  // Bounded, so that an announcement which never ends fails the next check instead of hanging the
  // test.
  for (int i = 0; i < 3000 && passes() > 0; ++i) Frames(1);
  EXPECT_EQ(passes(), 0u);
  Frames(60);
  EXPECT_EQ(bar.groupBroadcast->alpha, 0);
}

TEST_F(CommonDialogs, AnnouncementsTakeTheRoomThatAWindowLeavesThem) {
  Object& window = *view::Instantiate("Window", *ui_->UILayers()[0]);
  const Transform& bar = window.GetBelow<BroadcastServerMsgBar>()->GetObject().Place();
  // World x of a point on the width of a place, 0 being its left end and 1 its right, so places
  // with different parents can be compared.
  const auto edge = [](const Transform& place, float part) {
    const Rect all = place.LocalRect();
    return (place.ToWorld() * Vec2{all.x + part * all.w, all.y}).x;
  };
  // Takes the width while the text is running, then lets it run out, so that the next call starts
  // with an empty queue.
  const auto tell = [&] {
    SystemMessages::Instance().PushSytemMsg("Trận Cổ Loa đã khai chiến!", 1, 1);
    Frames(60);
    const float width = bar.Width();
    for (int i = 0; i < 3000 && SystemMessages::Instance().Count() > 0; ++i) Frames(1);
    return width;
  };
  const float alone = tell();
  EXPECT_LT(edge(bar, 1), edge(window.FindBelow("agePlace")->Place(), 0));
  const Object& coins = *view::Instantiate("Coins", *window.FindBelow("purse"));
  EXPECT_LT(tell(), alone);
  EXPECT_LT(edge(bar, 1), edge(coins.Place(), 0));
  SystemMessages::Instance().PushSytemMsg("Trận Cổ Loa đã khai chiến!", 1, 1);
  Frames(60);
  // The second purse entry appears in the middle of a run, and the bar must shrink without waiting
  // for the next announcement.
  const Object& more = *view::Instantiate("Coins", *window.FindBelow("purse"));
  Frames(3);
  EXPECT_LT(edge(bar, 1), std::min(edge(coins.Place(), 0), edge(more.Place(), 0)))
      << "also of what comes while it runs";
  for (int i = 0; i < 3000 && SystemMessages::Instance().Count() > 0; ++i) Frames(1);
}

TEST_F(CommonDialogs, AnAnnouncementComesBackUntilItsLastWordWasRead) {
  SystemMessages::Instance().PushSytemMsg("Vạn Kiếp vừa đánh phá thành của ngài!", 1, 1);
  // The text is pushed only once. The first two bars are destroyed after a second, before it was
  // read, so it must return in the next; three seconds are enough to finish it.
  for (const int seconds : {1, 1, 3}) {
    auto& bar =
        *view::Instantiate<BroadcastServerMsgBar>("UI/BroadcastServerMsgBar", *ui_->UILayers()[0]);
    Frames(seconds * 60);
    EXPECT_TRUE(bar.groupBroadcast->blocks_pointer);
    bar.GetObject().Destroy();
    Frames(1);
  }
  EXPECT_EQ(SystemMessages::Instance().PopSystemMsg(), nullptr);
}

TEST_F(CommonDialogs, AnAnnouncementGoesOnInTheScreenThatOpens) {
  const auto bar = [this]() -> BroadcastServerMsgBar& {
    return *view::Instantiate<BroadcastServerMsgBar>("UI/BroadcastServerMsgBar",
                                                     *ui_->UILayers()[0]);
  };
  auto& castle = bar();
  SystemMessages::Instance().PushSytemMsg("Trận Cổ Loa đã khai chiến!", 1, 1);
  Frames(60);
  EXPECT_EQ(castle.groupBroadcast->alpha, 1);
  const auto at = [](const BroadcastServerMsgBar& one) {
    return one.messageRunner->GetObject().Place().AnchoredPosition().x;
  };
  const float read = at(castle);
  // The text has started to move left, so taking over its place differs from starting anew.
  EXPECT_LT(read, 0);
  auto& arena = bar();
  Frames(3);
  // Some room is left for the three frames in which the text goes on moving.
  EXPECT_NEAR(at(arena), read, 10) << "where it was";
  Frames(57);
  // Of two bars only the newer one shows the announcement. When that is destroyed, the older one
  // takes it back.
  EXPECT_EQ(castle.groupBroadcast->alpha, 0);
  EXPECT_EQ(arena.groupBroadcast->alpha, 1);
  EXPECT_EQ(arena.messageRunner->Text(), "Trận Cổ Loa đã khai chiến!");
  arena.GetObject().Destroy();
  Frames(60);
  EXPECT_EQ(castle.groupBroadcast->alpha, 1);
  for (int i = 0; i < 3000 && SystemMessages::Instance().Count() > 0; ++i) Frames(1);
  EXPECT_EQ(SystemMessages::Instance().Count(), 0U);
}

TEST_F(CommonDialogs, AnAnnouncementWaitsForTheEndOfWhatCoversIt) {
  auto& bar =
      *view::Instantiate<BroadcastServerMsgBar>("UI/BroadcastServerMsgBar", *ui_->UILayers()[0]);
  auto& screen = ui_->UILayers()[0]->GetOrAdd<ui::CanvasGroup>();
  // Covers the bar in two ways: by a battle, or by making the whole layer transparent.
  const auto cover = [&](bool by_battle, bool covered) {
    if (!by_battle) {
      screen.alpha = covered ? 0 : 1;
    } else if (covered) {
      Whereabouts::Instance().Enter(Whereabouts::Battle);
    } else {
      Whereabouts::Instance().Enter(Whereabouts::Lands);
    }
  };
  for (const bool by_battle : {true, false}) {
    cover(by_battle, true);
    SystemMessages::Instance().PushSytemMsg("Quân canh của ngài đã đánh lui giặc!", 1, 1);
    // Half a minute under cover must not use the announcement up.
    Frames(30 * 60);
    EXPECT_EQ(SystemMessages::Instance().Count(), 1U);
    cover(by_battle, false);
    Frames(60);
    EXPECT_EQ(bar.groupBroadcast->alpha, 1);
    for (int i = 0; i < 3000 && SystemMessages::Instance().Count() > 0; ++i) Frames(1);
    EXPECT_EQ(SystemMessages::Instance().Count(), 0U);
    // Gives the bar time to fade before the next round.
    Frames(60);
  }
}

TEST_F(CommonDialogs, TheFirstAnnouncementAfterTheStoryIsSeen) {
  struct Story : GameControl {
    bool IsIntroFinished() const override { return finished; }
    bool finished = false;
  } story;
  GameControl::Set(&story);
  auto& bar =
      *view::Instantiate<BroadcastServerMsgBar>("UI/BroadcastServerMsgBar", *ui_->UILayers()[0]);
  SystemMessages::Instance().PushSytemMsg("Trong truyện.", 1, 1);
  Frames(60);
  // Pushed while the intro still runs, so it is not shown.
  EXPECT_EQ(bar.groupBroadcast->alpha, 0);
  story.finished = true;
  SystemMessages::Instance().PushSytemMsg("Sau truyện.", 1, 1);
  Frames(60);
  EXPECT_EQ(bar.groupBroadcast->alpha, 1);
  // The earlier text does not come up late in front of this one.
  EXPECT_EQ(bar.messageRunner->Text(), "Sau truyện.");
  for (int i = 0; i < 3000 && SystemMessages::Instance().Count() > 0; ++i) Frames(1);
  // The story lives only in this test, so GameControl must not keep its address.
  GameControl::Set(nullptr);
}

TEST_F(CommonDialogs, AVeryLongNoticeKeepsItsButtonOnTheScreen) {
  std::string notice;
  for (int i = 0; i < 60; ++i) notice += "Máy chủ nghỉ để sửa đường. ";
  // The height as it is seen: this board is shrunk to fit, so its own height alone would say too
  // much.
  const auto height = [this] {
    const Transform& board = ui_->serverErrorUI->background->Place();
    return board.Height() * board.Scale().y;
  };
  ui_->ShowServerError("Bảo trì", notice, nullptr);
  EXPECT_LT(height(), ui::Screen::Instance().units.y);
  ui_->ShowServerError("Bảo trì", "Xong rồi.", nullptr);
  // The same dialog serves the short notice and must give up the scale that the long one needed.
  EXPECT_EQ(ui_->serverErrorUI->background->Place().Scale().y, 1);
}
