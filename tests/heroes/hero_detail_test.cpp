/*
 * Drives the hero window and the dialogs opened from it against a pretended server. A test changes
 * the realm structs, hands the change over with Tell, lets some frames pass, and then reads the
 * labels and flags of the views. What a view asks of the server waits in courier.asked until the
 * test answers, agrees or refuses, so the test decides whether new data comes before or after the
 * answer. That order matters, because several views hold back a change until their answer is
 * there.
 */
#include "heroes/hero_detail_ui.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/player/player.h"
#include "framework/common_ui/message_ui.h"
#include "framework/lost_answers.h"
#include "heroes/add_hero_exp_ui.h"
#include "heroes/hero_detail_tab_hero.h"
#include "heroes/hero_figures.h"
#include "heroes/hero_inc_loyal_ui.h"
#include "heroes/hero_list_ui.h"
#include "heroes/hero_reborn_ui.h"
#include "heroes/hero_retire_ui.h"
#include "heroes/hero_story_view.h"
#include "heroes/skills/ability_dialogs.h"
#include "heroes/skills/auto_change_hero_ability_ui.h"
#include "heroes/skills/generalissimo_dialogs.h"
#include "heroes/skills/hero_learn_strategy_ui.h"
#include "heroes/strategy_detail_ui.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "platform/core/clock.h"
#include "realm/messages/common.h"
#include "realm/messages/heroes.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"

namespace {

// Two who are bound to each other, and a third.
constexpr int32_t kNgoQuyen = 1, kDuongDinhNghe = 10, kKhuongViet = 5, kBond = 4;

// The powers 900, 800 and 700 fix the order in HeroesByPower, so index 0 is kNgoQuyen, 1 is
// kDuongDinhNghe and 2 is kKhuongViet. A test that changes a power may change what an index means.
struct HeroWindow : FeatureFixture {
  HeroWindow() {
    heroes.Heroes_[kNgoQuyen] = {.Id = kNgoQuyen, .Exp = Exp(40) + 1, .Level = 40, .Power = 900};
    heroes.Heroes_[kNgoQuyen].Attributes.Strength = 10;
    heroes.Heroes_[kDuongDinhNghe] = {.Id = kDuongDinhNghe, .Level = 5, .Power = 800};
    // Level 119 with six rebirths is the top, as the stranger's test relies on: his experience is
    // hidden and the sixth star is lit.
    heroes.Heroes_[kKhuongViet] = {.Id = kKhuongViet, .Level = 119, .RebornCount = 6, .Power = 700};
    game.Resource.Gold = 900000;
    ::Fill(Player().Game(), realm::Game(), game);
    Tell();
  }
  static int64_t Exp(int32_t level) { return tables::HeroExpInfo::mapInfo.OrUnknown(level).Exp; }
  // Passes on the difference between what was told last and what holds now. told_ has to be
  // updated afterwards, or the next call would compare with a stale state; a hero who was erased
  // is known only by still being in told_.
  void Tell() {
    ::Fill(Player().Heroes(), told_, heroes);
    told_ = heroes;
  }
  // The index counts within HeroesByPower as it is at this moment, so call Tell first. The frames
  // let the window finish opening before its labels are read.
  HeroDetailUI& Open(int index, bool viewOnly = false, int32_t peak_level = 7) {
    auto* window = ui_->OpenNow<HeroDetailUI>(&HeroDetailUI::ShowHeroInfo, HeroesByPower(), index,
                                              viewOnly, peak_level, 0);
    Frames(3);
    return *window;
  }
  // The cast is unchecked, so the path and T must belong together. A window that is not open gives
  // null, which the callers test before they use it.
  template <class T>
  T* Shown(const char* path) {
    Frames(3);
    return static_cast<T*>(ui_->GetLoadedUI(path));
  }

  // Handed over once, in the constructor; Tell passes on heroes alone. A test that changes game
  // must call Fill itself.
  realm::Game game;
  realm::Heroes heroes;

 private:
  // What the player's models were told last, the old side of the next comparison.
  realm::Heroes told_;
};

}  // namespace

// A tab that is switched off does not follow the models; it catches up when it is switched on
// again.
TEST_F(HeroWindow, ShowsWhatChangedWhileItWasCovered) {
  HeroDetailUI& window = Open(0);
  auto& tab = dynamic_cast<HeroDetailTabHero&>(*window.detailContentHero);
  EXPECT_EQ(tab.Strength->Text(), "10");
  EXPECT_FALSE(tab.slotHelmet->IsFilled());

  tab.Switch(false);
  heroes.Heroes_[kNgoQuyen].Attributes.Strength = 2500;
  heroes.Heroes_[kNgoQuyen].Power = 1234;
  Tell();
  // The new strength of 2500 has been told already, yet the label keeps the old text because the
  // tab is off.
  EXPECT_EQ(tab.Strength->Text(), "10");
  tab.Switch(true);
  EXPECT_NE(tab.Strength->Text(), "10");
  EXPECT_EQ(window.Power->Text(), "1,234");
}

TEST_F(HeroWindow, OfAStrangerOnlyShows) {
  // Index 2 is the hero at the top level, so the hidden experience comes from his level, while the
  // hidden or disabled buttons come from viewOnly.
  HeroDetailUI& window = Open(2, true);
  const auto& tab = dynamic_cast<HeroDetailTabHero&>(*window.detailContentHero);
  EXPECT_FALSE(tab.objGroupFastEquip->IsActiveSelf());
  EXPECT_FALSE(tab.objLoyalInc->IsActiveSelf());
  EXPECT_FALSE(window.Exp->GetObject().IsActiveSelf()) << "he has reached the top";
  // Stars count from zero, so the sixth rebirth lights number 5.
  EXPECT_TRUE(window.Stars[5]->IsActiveSelf());
  EXPECT_FALSE(window.BtnRetire->IsActiveSelf());
  EXPECT_FALSE(window.BtnReborn->IsInteractable());
}

// The power label merely serves as a place to write. 3.1 has no exact binary form, so a product
// written out raw could trail stray digits; 5.58 is 3.1 times 1.8, and with 0 as the last argument
// the base stays as it is.
TEST_F(HeroWindow, GrowthIsWrittenWithoutTheNoiseOfFloats) {
  ui::Label& label = *Open(0).Power;
  ShowGrowth(label, 3.1f, 4);
  EXPECT_EQ(label.Text(), "+5.58");
  ShowGrowth(label, 3, 0);
  EXPECT_EQ(label.Text(), "+3");
}

// The line goes by what the server counts, the faces by who is in the list.
TEST_F(HeroWindow, CompanionsAreGreyUntilTheyAreThere) {
  // Takes the window as an argument because the test opens two of them, the second after the list
  // has changed.
  const auto team_up = [](HeroDetailUI& window) -> HeroTeamUp& {
    return *window.detailLienKetHero->GetObject().Get<HeroStoryView>()->teamUps[0];
  };
  HeroDetailUI& window = Open(0);
  window.tabs->Show(1);
  // No material means that the face is drawn in its own colours. The bond has two members, so the
  // third place stays hidden.
  EXPECT_EQ(team_up(window).heroes[1]->Image->GetMaterial(), nullptr);
  EXPECT_FALSE(team_up(window).heroes[2]->GetObject().IsActiveSelf());
  // Both heroes are in the list, but ActiveCompanions is still empty, and the line follows the
  // latter.
  EXPECT_THAT(team_up(window).effect->Text(), testing::HasSubstr("missing"));
  EXPECT_TRUE(window.objContentLeftStats->IsActiveSelf());

  // Now the other way round: the companion is gone from the list, while the server counts the bond
  // as active. The face turns grey and the line shows the gain.
  heroes.Heroes_.erase(kDuongDinhNghe);
  heroes.Heroes_[kNgoQuyen].ActiveCompanions = {kBond};
  Tell();
  HeroDetailUI& alone = Open(0);
  alone.tabs->Show(1);
  EXPECT_NE(team_up(alone).heroes[1]->Image->GetMaterial(), nullptr);
  EXPECT_THAT(team_up(alone).effect->Text(), testing::HasSubstr("color=gain"));
}

// Holding an item down uses it up step by step on the screen alone; the server hears of the whole
// amount in one request when the hold ends. A refusal must therefore give back everything that was
// counted.
TEST_F(HeroWindow, AHeldItemCountsAtOnceAndIsSentInTheEnd) {
  constexpr int32_t kTea = 15;
  realm::Inventory inventory{.Items = {{kTea, 3}}};
  ::Fill(Player().Inventory(), realm::Inventory(), inventory);
  Open(0).ShowIncExp();
  auto* dialog = Shown<AddHeroExpUI>("UI/AddHeroExpUI");
  ASSERT_TRUE(dialog);
  // Fetches the cell from the table on each use, so the checks read what row 0 shows at that
  // moment.
  const auto tea = [dialog]() -> AddExpCell& {
    return *static_cast<AddExpCell*>(dialog->m_tableView->GetCellAtRow(0));
  };
  const std::string before = dialog->exp->Text();
  auto& hold = *dialog->GetObject().Get<FastUseExpItemsUI>();
  // The first piece is taken at the touch, without waiting a frame: 3 become 2, and the experience
  // shown changes with them.
  hold.UseStart(tea().itemIcon->GetObject());
  EXPECT_EQ(tea().quanlity->Text(), texts::InStock("2"));
  EXPECT_NE(dialog->exp->Text(), before);
  // Long enough for the other two to be used up, which ends the hold by itself.
  Frames(300);
  EXPECT_FALSE(hold.IsHolding()) << "nothing is left of it";
  ASSERT_EQ(courier.asked.size(), 1);
  EXPECT_EQ(courier.asked[0].command, 33);
  courier.Refuse();
  // The stock returns to 3, not to 2, so the entire hold was undone and not just its last step.
  EXPECT_EQ(tea().quanlity->Text(), texts::InStock("3")) << "the server has kept them";

  // Closing the dialog in the middle of a hold has to send what was counted so far, or the pieces
  // shown as used would never reach the server. The refused request has left the list, so the one
  // found here is new.
  hold.UseStart(tea().itemIcon->GetObject());
  PressBack();
  ASSERT_EQ(courier.asked.size(), 1) << "it was closed under the finger";
  EXPECT_EQ(courier.asked[0].command, 33);
}

TEST_F(HeroWindow, EquippingQuicklyFillsOnlyEmptyPlaces) {
  constexpr int32_t kPutOn = 68;
  // Gives the first piece of equipment of a type in the table. The result of the search is
  // dereferenced at once, so the type must exist there.
  const auto any = [](int32_t type) {
    return (*std::ranges::find(tables::EquipInfo::mapInfo, type, &tables::EquipInfo::Type)).id;
  };
  // He wears a helmet of quality 1 while a better one of quality 3 lies in the inventory. It still
  // must not be exchanged, because the place is taken.
  heroes.Heroes_[kNgoQuyen].Helmet = {.Id = 1, .EquipId = any(0), .Quality = 1};
  Tell();
  realm::Inventory stronger_helmet{.Equips = {{2, {.Id = 2, .EquipId = any(0), .Quality = 3}}}};
  ::Fill(Player().Inventory(), realm::Inventory(), stronger_helmet);
  auto& tab = dynamic_cast<HeroDetailTabHero&>(*Open(0).detailContentHero);
  tab.FastEquip();
  EXPECT_TRUE(courier.asked.empty());
  EXPECT_TRUE(tab.fastEquip->GetObject().Get<ui::Selectable>()->IsGreyed());

  // Starts as a copy of the former inventory, which then serves as the old side of Fill, so that
  // the armour is the one thing that is new.
  realm::Inventory with_armour = stronger_helmet;
  with_armour.Equips[3] = {.Id = 3, .EquipId = any(1), .Quality = 2};
  ::Fill(Player().Inventory(), stronger_helmet, with_armour);
  tab.FastEquip();
  ASSERT_EQ(courier.asked.size(), 1);
  EXPECT_EQ(courier.asked[0].command, kPutOn);
  courier.Agree();
  // One piece fitted an empty place, so after the agreement no further request may follow.
  EXPECT_TRUE(courier.asked.empty());
}

TEST_F(HeroWindow, ARebirthIsAskedForOnlyAtItsLevel) {
  constexpr int32_t kReview = 48, kReborn = 5;
  HeroDetailUI& window = Open(0);
  // The dialog does not open yet: the window first asks for a preview, and the answer to it brings
  // the level 2 that the dialog shows.
  window.ShowReborn();
  ASSERT_EQ(courier.asked.at(0).command, kReview);
  courier.Answer(realm::ReviewRebornResponse{2, Exp(2) + 5, 450});
  auto* dialog = Shown<HeroRebornUI>("UI/HeroRebornUI");
  ASSERT_TRUE(dialog);
  EXPECT_EQ(dialog->NextInfo->hero->Level->Text(), "2");

  // The level drops while the dialog is open, so Confirm has to look at the hero as he is now. For
  // a hero without a rebirth 39 is refused and 40 is enough.
  heroes.Heroes_[kNgoQuyen].Level = 39;
  Tell();
  dialog->Confirm();
  EXPECT_TRUE(courier.asked.empty());
  // The message about the missing level must be gone before Confirm is tried again; the frames
  // give it time to close.
  Shown<MessageUI>("UI/MessageUI")->Close();
  Frames(30);
  heroes.Heroes_[kNgoQuyen].Level = 40;
  Tell();
  dialog->Confirm();
  ASSERT_EQ(courier.asked.at(0).command, kReborn);

  // The reborn hero is told before the request is agreed to, so the dialog has to bear the change
  // and finish its own course.
  heroes.Heroes_[kNgoQuyen].Level = 2;
  heroes.Heroes_[kNgoQuyen].RebornCount = 1;
  Tell();
  courier.Agree();
  // The dialog does not vanish with the answer; these frames leave time for what it shows before
  // it closes.
  Frames(60 * 5);
  EXPECT_FALSE(ui_->GetLoadedUI("UI/HeroRebornUI"));
  EXPECT_EQ(window.Level->Text(), "2");
  EXPECT_TRUE(window.Stars[0]->Parent()->IsActiveSelf());
}

TEST_F(HeroWindow, WhoGoesHomeLeavesHisPlaceToTheOneBefore) {
  // He is the last of three, so once he is gone index 2 lies past the end and the window must step
  // back to the one with 800.
  HeroDetailUI& window = Open(2);
  window.ShowRetire();
  const realm::Gift gift{
      .Items = {{0, {.ItemType = 12, .Quantity = 1}}, {1, {.ItemType = 5, .Quantity = 2}}},
      .Cards = {{0, {.HeroId = kKhuongViet, .Quantity = 10}}}};
  // The first answer is the preview that opens the dialog; the same gift comes again below as the
  // answer to Confirm.
  courier.Answer(realm::GiftResponse{gift});
  auto* dialog = Shown<HeroRetireUI>("UI/HeroRetireUI");
  ASSERT_TRUE(dialog);
  dialog->Confirm();
  heroes.Heroes_.erase(kKhuongViet);
  Tell();
  courier.Answer(realm::GiftResponse{gift});
  Frames(30);
  EXPECT_FALSE(ui_->GetLoadedUI("UI/HeroRetireUI"));
  EXPECT_EQ(window.Power->Text(), "800");
  EXPECT_EQ(window.GetNumberOfRowsForTableView(*window.m_tableView), 2);
}

// An empty gift must open the dialog all the same, with a note in place of the rewards.
TEST_F(HeroWindow, WhoLeavesNothingMayGoHomeToo) {
  Open(0).ShowRetire();
  courier.Answer(realm::GiftResponse{});
  const auto* dialog = Shown<HeroRetireUI>("UI/HeroRetireUI");
  ASSERT_TRUE(dialog);
  EXPECT_TRUE(dialog->nothing->IsActiveSelf());
}

// He went home by an answer that was lost, or on another phone.
TEST_F(HeroWindow, WhoHasGoneLeavesHisWindow) {
  // When the shown hero goes, the next one takes his place: index 0 turns from 900 to 800. At the
  // end of the list it is the one before. When somebody else goes, the shown hero stays, even if
  // his index moves, as in the third case from 2 to 1.
  const struct {
    int shown;
    std::vector<int32_t> gone;
    const char* power;  // of the one who is shown then
  } cases[] = {{2, {kKhuongViet}, "800"},
               {0, {kNgoQuyen}, "800"},
               {2, {kNgoQuyen}, "700"},
               {0, {kKhuongViet}, "900"},
               {2, {kDuongDinhNghe, kKhuongViet}, "900"}};
  const realm::Heroes all = heroes;
  for (const auto& [shown, gone, power] : cases) {
    SCOPED_TRACE(fmt::format("{} shown, {} gone", shown, gone.front()));
    heroes = all;
    Tell();
    HeroDetailUI& window = Open(shown);
    // All are erased before a single Tell, so in the last case the window loses two at once and
    // must step back from index 2 to 0.
    for (const int32_t hero : gone) heroes.Heroes_.erase(hero);
    Tell();
    Frames(3);
    EXPECT_EQ(window.Power->Text(), power);
    EXPECT_EQ(window.m_tableView->VisibleCount(), std::ssize(heroes.Heroes_));
    // Released at once so that the next case opens a fresh window and this one does not react to
    // the restored list.
    ui_->ReleaseUI(&window, true);
  }
  heroes = all;
  Tell();
  // Heroes opened for viewing do not depend on the player's own list, so emptying that list
  // neither closes nor changes the window.
  const HeroDetailUI& strangers = Open(0, true);
  heroes.Heroes_.clear();
  Tell();
  Frames(3);
  EXPECT_TRUE(strangers.IsActive);
  EXPECT_EQ(strangers.Power->Text(), "900");
}

TEST_F(HeroWindow, DialogsOfAHeroGoWithHim) {
  // Place 0 in the calls below is Slot1, so the details get something to show.
  heroes.Heroes_[kNgoQuyen].Strategy = {.Slot1 = 3};
  heroes.Heroes_[kNgoQuyen].Generalissimo = {.Slot1 = 11};
  heroes.Heroes_[kNgoQuyen].Ability = {.Slot1 = 4};
  Tell();
  const HeroPtr hero = HeroesByPower().front();
  const models::Gift gift;
  const Ref<UIController> dialogs[] = {
      ui_->OpenNow<AddHeroExpUI>(hero),
      ui_->OpenNow<HeroIncLoyalUI>(hero),
      ui_->OpenNow<HeroRebornUI>(hero, 2, Exp(2), 450, [] {}),
      ui_->OpenNow<HeroRetireUI>(hero, Shared<const models::Gift>(gift)),
      ui_->OpenNow<HeroRemovePropertiesUI>(hero),
      ui_->OpenNow<StrategyDetailUI>(hero, 0, false),
      ui_->OpenNow<HeroLearnStrategyUI>(
          std::vector<int32_t>{25}, [](auto&, int32_t) {}, hero),
      ui_->OpenNow<GeneralissimoDetailUI>(hero, 0, false),
      ui_->OpenNow<GeneralissimoUpgradeUI>(hero, 0),
      ui_->OpenNow<HeroLearnAbilityUI>(hero, 0),
      ui_->OpenNow<AutoChangeHeroAbilityUI>(hero, 0)};
  // A closed dialog may leave an empty reference or one that is no longer active; neither counts
  // as open.
  const auto open = [&dialogs] {
    return std::ranges::count_if(dialogs, [](const auto& one) { return one && one->IsActive; });
  };
  // The counterpart comes first: when another hero goes, all the dialogs must stay.
  heroes.Heroes_.erase(kKhuongViet);
  Tell();
  Frames(3);
  EXPECT_EQ(open(), std::ssize(dialogs));
  heroes.Heroes_.erase(kNgoQuyen);
  Tell();
  Frames(3);
  EXPECT_EQ(open(), 0);
}

// Another one would cost as much again.
TEST_F(HeroWindow, NoRebirthIsOfferedTwice) {
  // Raises the count of rebirths alone, which is the sign by which an open dialog learns that the
  // rebirth has happened.
  const auto reborn = [this] {
    ++heroes.Heroes_[kNgoQuyen].RebornCount;
    Tell();
    Frames(3);
  };
  // So much gold that a lack of it cannot be what holds the rebirth back.
  game.Resource.Gold = 1'000'000'000;
  ::Fill(Player().Game(), realm::Game(), game);
  const HeroPtr hero = HeroesByPower().front();
  ui_->OpenNow<HeroRebornUI>(hero, 40, Exp(40), 950, [] {})->Confirm();
  ASSERT_EQ(courier.asked.size(), 1);
  // The count rises while the dialog's own request is still waiting. It must not close by that,
  // since its answer is yet to come.
  reborn();
  EXPECT_TRUE(ui_->GetLoadedUI("UI/HeroRebornUI")) << "the answer leads on";
  // The waiting request is dropped without an answer, and CloseAll then closes the dialog that was
  // waiting for it.
  lost_answers::Lose([this] { courier.asked.clear(); });
  lost_answers::CloseAll();
  EXPECT_FALSE(ui_->GetLoadedUI("UI/HeroRebornUI"));

  // This time Confirm is not pressed, so the rise cannot stem from this dialog, and it closes.
  ui_->OpenNow<HeroRebornUI>(hero, 40, Exp(40), 950, [] {});
  Frames(3);
  reborn();
  EXPECT_FALSE(ui_->GetLoadedUI("UI/HeroRebornUI")) << "it was done on another phone";
}
