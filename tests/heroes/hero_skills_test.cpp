/*
 * Tests what a hero can learn and bear: strategies, commands, abilities and titles, and at the end
 * the reveal of an invited hero. A test sets up the server's state in the fixture, passes it on
 * with Tell, works the dialogs as a finger would, and answers the requests collected by the
 * courier. Many steps tell the new state before they answer, because a dialog should show a result
 * only when its own request is answered. The tests of automatic changes also count requests, since
 * each costs a charm or cash.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "data/rules/heroes.h"
#include "framework/common_ui/message_ui.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/hero_pickers.h"
#include "heroes/recruit/hero_recruit_tab_recruitment.h"
#include "heroes/recruit/hero_recruit_ui.h"
#include "heroes/skills/ability_dialogs.h"
#include "heroes/skills/auto_change_hero_ability_ui.h"
#include "heroes/skills/generalissimo_dialogs.h"
#include "heroes/skills/hero_detail_tab_skill.h"
#include "heroes/skills/hero_learn_strategy_ui.h"
#include "heroes/strategy_detail_ui.h"
#include "heroes/titles/general_title_info_ui.h"
#include "heroes/titles/general_title_ui.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "models/quests.h"
#include "realm/messages/common.h"
#include "realm/messages/heroes.h"
#include "realm/messages/inventory.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "session/tutorial_targets.h"
#include "support/feature_fixture.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/heroes.h"

namespace {

// kCharm is the item that pays for a change of ability; without it the change costs kPrice in
// cash.
constexpr int32_t kWarlord = 1, kGeneral = 10, kScholar = 5, kCharm = 52, kPrice = 20;

// Three heroes in the order of their powers, so index 0 is the warlord. His places are filled
// unevenly on purpose: the third strategy and the third command are free, and ability 4 stands in
// two places.
struct HeroSkills : FeatureFixture {
  HeroSkills() {
    index.KingdomId = tables::HeroInfo::mapInfo[kWarlord].Kingdom;
    index.Warlord = kWarlord;
    game.Level = 7;
    game.Cash = 100;
    // The entry from which the change of an ability takes its price in cash.
    price.Prices[8] = kPrice;
    heroes.Heroes_[kWarlord] = {.Id = kWarlord, .Level = 40, .Power = 900};
    heroes.Heroes_[kGeneral] = {.Id = kGeneral, .Level = 30, .Power = 800};
    heroes.Heroes_[kScholar] = {.Id = kScholar, .Level = 30, .Power = 700};
    heroes.Heroes_[kWarlord].Ability = {.Slot1 = 4, .Slot2 = 9, .Slot3 = 4};
    heroes.Heroes_[kWarlord].Strategy = {.Slot1 = 3, .Slot2 = 8};
    // Of 5 points 2 and 1 are spent, which leaves the 2 that the tab shows.
    heroes.Heroes_[kWarlord].StrategyLevel = {.TotalPoints = 5, .Slot1 = 2, .Slot2 = 1};
    heroes.Heroes_[kWarlord].Generalissimo = {.Slot1 = 11, .Slot2 = 21};
    Tell();
  }
  // Index, game and price are told in full each time, against an empty state. Inventory and heroes
  // are compared with what was told last, because entries may vanish from them, and the copies
  // must be renewed after that.
  void Tell() {
    PlayerModel& player = PlayerModel::Instance();
    ::Fill(player.Index(), {}, index);
    ::Fill(player.Game(), {}, game);
    ::Fill(player.Price(), {}, price);
    ::Fill(player.Inventory(), inventory_, inventory);
    ::Fill(player.Heroes(), heroes_, heroes);
    inventory_ = inventory;
    heroes_ = heroes;
  }
  template <class T>
  T& Shown(const char* path) {
    Frames(3);
    return dynamic_cast<T&>(*ui_->GetLoadedUI(path));
  }
  // The first of the window's tabs that is about skills.
  HeroDetailTabSkill& OpenTab(bool viewOnly = false) {
    auto* window =
        ui_->OpenNow<HeroDetailUI>(&HeroDetailUI::ShowHeroInfo, HeroesByPower(), 0, viewOnly, 7, 0);
    // The tabs count from zero, so this is the third one.
    window->tabs->Show(2);
    Frames(3);
    return dynamic_cast<HeroDetailTabSkill&>(*window->detailContentSkill);
  }

  realm::Index index;
  realm::Game game;
  realm::Price price;
  realm::Inventory inventory;
  realm::Heroes heroes;

 private:
  realm::Inventory inventory_;
  realm::Heroes heroes_;
};

}  // namespace

TEST_F(HeroSkills, StrategiesAreLearntIntoTheirPlaceAndTrained) {
  // Three kinds of items, of which two are books; the list must leave out the third.
  inventory.Items = {{24, 1}, {25, 2}, {30, 1}};
  Tell();
  HeroDetailTabSkill& tab = OpenTab();
  EXPECT_EQ(tab.StrategyPointsText->Text(), "(2)");

  // Place 1 is Slot2. With the third place empty nothing has to be removed to learn something new.
  tab.ShowStrategyDetail(1);
  auto& card = Shown<StrategyDetailUI>("UI/StrategyDetailUI");
  EXPECT_FALSE(card.ObjRemove->IsActiveSelf()) << "a place is still free";
  card.SetPriority();
  EXPECT_EQ(courier.asked.front().command, 50);
  courier.Agree();
  Frames(60);

  // Place 2 is empty, so the same call opens the list of books instead of a detail.
  tab.ShowStrategyDetail(2);
  auto& books = Shown<HeroLearnStrategyUI>("UI/HeroLearnStrategyUI");
  EXPECT_EQ(books.m_tableView->VisibleCount(), 2) << "a pack is no book";
  books.Learn(dynamic_cast<HeroLearnStrategyCell&>(*books.m_tableView->GetCellAtRow(1)));
  // Learning goes by the use of an item, hence the answer below is one to UseItem.
  EXPECT_EQ(courier.asked.front().command, 33);
  // The new strategy is told before the answer. The tab must keep the place empty until then, and
  // show it within two frames afterwards.
  heroes.Heroes_[kWarlord].Strategy.Slot3 = 6;
  Tell();
  EXPECT_FALSE(tab.StrategySkills[2]->Level->GetObject().Parent()->IsActiveSelf());
  courier.Answer(realm::UseItemResponse{});
  Frames(2);
  EXPECT_TRUE(tab.StrategySkills[2]->Level->GetObject().Parent()->IsActiveSelf());
}

// A tap asks for the detail, and the back key closes the hero in the same frame.
TEST_F(HeroSkills, NoDetailStaysOfAHeroWhoWasClosed) {
  OpenTab().ShowStrategyDetail(0);
  // No frame passes between the two calls, so the detail has been asked for but is not there yet.
  // The frames after it would give a late one time to appear.
  ui_->ReleaseUI(ui_->GetLoadedUI("UI/HeroDetailUI"), true);
  Frames(3);
  EXPECT_EQ(ui_->GetLoadedUI("UI/StrategyDetailUI"), nullptr);
}

// Two taps in a row: the second is about the level that the first has brought.
TEST_F(HeroSkills, CommandsAreBetteredStepByStep) {
  OpenTab().GeneralissimoDetail(1);
  Shown<GeneralissimoDetailUI>("UI/GeneralissimoDetailUI").Upgrade();
  auto& upgrade = Shown<GeneralissimoUpgradeUI>("UI/GeneralissimoUpgradeUI");
  // Slot2 starts at 21 and rises by one with each round. The dialog stays open throughout, so it
  // must take up the new level each time; 25 is the highest, and there the button makes way for a
  // note.
  for (const int32_t reached : {22, 23, 24, 25}) {
    EXPECT_FALSE(upgrade.ObjMaxLevel->IsActiveSelf());
    upgrade.Confirm();
    heroes.Heroes_[kWarlord].Generalissimo.Slot2 = reached;
    Tell();
    courier.Agree();
    Frames(2);
  }
  EXPECT_TRUE(upgrade.ObjMaxLevel->IsActiveSelf());
  EXPECT_FALSE(upgrade.objConfirm->IsActiveSelf());
}

TEST_F(HeroSkills, OfAStrangerNothingCanBeLearnt) {
  HeroDetailTabSkill& tab = OpenTab(true);
  // These places are empty. For the player's own hero a touch would offer something to learn; for
  // a stranger's nothing may open.
  tab.ShowStrategyDetail(2);
  tab.GeneralissimoDetail(2);
  // An ability may still be looked at, but in the dialog that shows and not in the one that
  // changes.
  tab.ChangeSkill(0);
  Frames(3);
  EXPECT_EQ(ui_->GetLoadedUI("UI/HeroLearnStrategyUI"), nullptr);
  EXPECT_EQ(ui_->GetLoadedUI("UI/HeroLearnGeneralissimoUI"), nullptr);
  EXPECT_NE(ui_->GetLoadedUI("UI/HeroAbilityUI"), nullptr);
}

TEST_F(HeroSkills, AChangedAbilityIsFoundByTheFrame) {
  inventory.Items[kCharm] = 1;
  Tell();
  OpenTab().ChangeSkill(0);
  auto& change = Shown<HeroLearnAbilityUI>("UI/HeroLearnAbilityUI");
  // One charm in stock is written as one free change.
  EXPECT_EQ(change.costFree->Text(), texts::FreeTimes(1));
  // The containers count from zero and the abilities from one, so number 8 is ability 9 from the
  // second place. Ability 4 is in the place being changed and also in the third, and number 3
  // stays without a tick.
  EXPECT_TRUE(change.skillContainers[8]->tick->IsActiveSelf());
  EXPECT_FALSE(change.skillContainers[3]->tick->IsActiveSelf()) << "the same in another place";

  change.Change();
  // The outcome is in the models before the answer is. Showing it now would give it away before
  // the frame has run.
  inventory.Items[kCharm] = 0;
  heroes.Heroes_[kWarlord].Ability.Slot1 = 31;
  Tell();
  Frames(2);  // what covers the screen is still there
  EXPECT_FALSE(change.skillContainers[30]->focus->IsActiveSelf());
  courier.Answer(realm::ChangeHeroAbilityResponse{31});
  // Blocked while the frame is running, so that no second change is paid for before the first has
  // been shown.
  EXPECT_FALSE(change.buttonChange->IsInteractable());
  Frames(200);
  EXPECT_TRUE(change.skillContainers[30]->focus->IsActiveSelf());
  EXPECT_TRUE(change.buttonChange->IsInteractable());
  // The charm is used up, so the next change is priced in cash.
  EXPECT_TRUE(change.costCash->GetObject().IsActiveSelf());
}

TEST_F(HeroSkills, AutomaticChangesEndInTime) {
  // Lets the dialog seek one ability and returns how many requests it sent. The callback gets the
  // number of the request and says whether the server agrees; it may set a new ability first, and
  // the answer then reads that from Slot1.
  const auto run = [this](int32_t wanted, const std::function<bool(int roll)>& answer) {
    auto* dialog = ui_->OpenNow<AutoChangeHeroAbilityUI>(HeroesByPower().front(), 0);
    // The filter counts from zero, abilities from one.
    dialog->selectedSkillFilter->SetValue(wanted - 1);
    dialog->DoIt();
    int rolls = 0;
    // Forty rounds are more than the thirty changes a run may make, so a run that did not end by
    // itself would be noticed in the count.
    for (int step = 0; step < 40; ++step) {
      Frames(130);  // two seconds lie between them
      if (courier.asked.empty()) continue;
      ++rolls;
      if (answer(rolls)) {
        courier.Answer(realm::ChangeHeroAbilityResponse{heroes.Heroes_[kWarlord].Ability.Slot1});
      } else {
        courier.Refuse();
      }
    }
    // The run must have ended on its own: the button no longer offers to stop it.
    EXPECT_NE(dialog->btnActionName->Text(), texts::Stop());
    ui_->ReleaseUI(dialog, true);
    return rolls;
  };
  const auto roll = [this](int32_t ability) {
    heroes.Heroes_[kWarlord].Ability.Slot1 = ability;
    Tell();
    return true;
  };
  // Slot1 already holds 4, so nothing is sent.
  EXPECT_EQ(run(4, [](int) { return true; }), 0) << "he knows it already";
  // The first two changes bring ability 1, the third the wanted 7, and there it ends.
  EXPECT_EQ(run(7, [&](int count) { return roll(count == 3 ? 7 : 1); }), 3);
  // Ability 9 is in the second place already, but only the place being changed counts, so the
  // search begins. The second request is refused, and a refusal ends it.
  EXPECT_EQ(run(9, [](int count) { return count < 2; }), 2) << "refused";
  // A hundred charms, so that the limit of thirty and not the stock ends the next run.
  inventory.Items[kCharm] = 100;
  Tell();
  EXPECT_EQ(run(9, [&](int) { return roll(1); }), 30);
  inventory.Items[kCharm] = 0;
  // One less than the price and no charm left: the run must not begin.
  game.Cash = kPrice - 1;
  Tell();
  EXPECT_EQ(run(9, [](int) { return true; }), 0) << "too little cash";
}

// The answer went with its connection: nobody knows what it has brought and cost.
TEST_F(HeroSkills, AutomaticChangesEndWithALostAnswer) {
  auto* dialog = ui_->OpenNow<AutoChangeHeroAbilityUI>(HeroesByPower().front(), 0);
  dialog->selectedSkillFilter->SetValue(8);
  dialog->DoIt();
  Frames(3);
  ASSERT_EQ(courier.asked.size(), 1U);
  // Takes the request away without calling back, as happens when a connection is lost.
  courier.asked.clear();
  // More than two of the usual pauses, in which a run that still went on would have asked again.
  Frames(300);
  EXPECT_TRUE(courier.asked.empty());
  EXPECT_NE(dialog->btnActionName->Text(), texts::Stop());
  EXPECT_TRUE(ui_->GetLoadedUI("UI/MessageUI"));
}

TEST_F(HeroSkills, WhoStopsAndBeginsAgainPaysForOneChangeAtATime) {
  auto* dialog = ui_->OpenNow<AutoChangeHeroAbilityUI>(HeroesByPower().front(), 0);
  dialog->selectedSkillFilter->SetValue(8);
  // The taps begin, stop and begin again, while the first request is left unanswered. The new run
  // must wait for it, or two changes would be paid for at once.
  for (int tap = 0; tap < 3; ++tap) {
    dialog->DoIt();
    Frames(130);
  }
  EXPECT_EQ(courier.asked.size(), 1U);
}

TEST_F(HeroSkills, TitlesGoToAllButTheWarlord) {
  // Title 3 is free, title 4 is held by the scholar, and title 5 is missing from the map, which
  // means that it is locked.
  heroes.Titles = {{3, 0}, {4, kScholar}};
  Tell();
  auto* titles = ui_->OpenNow<GeneralTitleUI>();
  Frames(3);
  // Throws if there is no such cell, so a missing title ends the test with a message.
  const auto cell = [titles](int32_t title) -> GeneralTitleCell& {
    for (const Ref<GeneralTitleCell> one : titles->titleCells) {
      if (one->titleId == title) return *one;
    }
    throw std::out_of_range("no such title");
  };
  EXPECT_TRUE(cell(3).objNone->IsActiveSelf());
  EXPECT_TRUE(cell(4).heroDetailCell->GetObject().IsActiveSelf());
  EXPECT_TRUE(cell(5).objLocked->IsActiveSelf());

  titles->ChangeHero(cell(5));
  EXPECT_EQ(Shown<MessageActionUI>("UI/MessageActionUI").textMessage->Text(), texts::TitleLocked());
  // The message has to go before the next title is touched.
  dynamic_cast<MessageActionUI&>(*ui_->GetLoadedUI("UI/MessageActionUI")).Cancel();
  Frames(30);

  titles->ChangeHero(cell(4));
  auto& picker = Shown<HeroSelectListUI>("UI/HeroSelectListUI");
  // A title that somebody holds puts an empty choice first, by which it can be taken away; the
  // heroes follow from place 1.
  EXPECT_FALSE(picker.heroSelectList->GetHero(0)) << "who has it may lose it";
  // Ends at the first place without a hero. It must begin at 1, since the empty choice would end
  // it at once.
  for (int i = 1; const HeroPtr hero = picker.heroSelectList->GetHero(i); ++i) {
    EXPECT_NE(hero->Id(), kWarlord);
  }
  picker.SelectHeroCell(*picker.heroSelectList->GetHeroCellAtIndex(0, 3));
  EXPECT_EQ(courier.asked.front().command, 18);
  courier.Refuse();
  Frames(30);
  EXPECT_TRUE(picker.IsActive) << "refused: he may choose again";
  // The same choice as before the refusal, so the picker must have become ready again and not
  // merely stayed open.
  picker.SelectHeroCell(*picker.heroSelectList->GetHeroCellAtIndex(0, 3));
  heroes.Titles[4] = 0;
  Tell();
  courier.Agree();
  Frames(30);
  EXPECT_TRUE(cell(4).objNone->IsActiveSelf());

  // Title 3 is free, so there is no empty choice here: the two heroes who may have it stand at 0
  // and 1, and place 2 has nobody and must not answer to a touch.
  titles->ChangeHero(cell(3));
  auto& heroes_here = *Shown<HeroSelectListUI>("UI/HeroSelectListUI").heroSelectList;
  const auto answers = [&heroes_here](int place) {
    Object& view = heroes_here.GetHeroCellAtIndex(place, 3)->GetObject();
    return view.Get<ui::Button>()->IsInteractable();
  };
  EXPECT_TRUE(answers(1));
  EXPECT_FALSE(answers(2)) << "nobody stands there, and nobody shall lose his title by it";
  const auto shown_by_guide =
      (*FinderOf(TutorialClickType::SelectHeroTitle))(*ui_->GetLoadedUI("UI/HeroSelectListUI"), {});
  // The tutorial's hand points to the first place, which holds a hero here.
  EXPECT_EQ(shown_by_guide.rect.Get(), &heroes_here.GetHeroCellAtIndex(0, 3)->GetObject());
}

TEST_F(HeroSkills, ATitleGivesWhatTheWarlordsGradeAdds) {
  // Created directly below the root, without a window around it, because only the numbers are of
  // interest.
  auto& of_sword = *view::Instantiate<HeroTitleDetailUI>("UI/HeroTitleDetailUI", world.Root());
  of_sword.Show(3, 7);
  const int32_t bonus = tables::WarlordTitleInfo::mapInfo[7].Bonus;
  EXPECT_EQ(of_sword.AttStr->Text(),
            fmt::format("+{}", tables::GeneralTitleInfo::mapInfo[3].Strength + bonus));
  // The entire row is hidden, not just its number, hence the look at the parent.
  EXPECT_FALSE(of_sword.AttInt->GetObject().Parent()->IsActiveSelf());
  // For soldiers the grade adds its own number of soldiers and not the bonus used for strength.
  of_sword.Show(13, 7);
  EXPECT_EQ(of_sword.AttSoldier->Text(),
            fmt::format("+{}", tables::GeneralTitleInfo::mapInfo[13].Soldiers +
                                   tables::WarlordTitleInfo::mapInfo[7].Soldiers));
}

TEST_F(HeroSkills, AtTheHighestGradeTitlesStillTellWhatTheyGive) {
  auto& row = *view::Instantiate<GeneralTitleBonusDetailCell>("UI/GeneralTitleBonusDetailCell",
                                                              world.Root());
  // The same row is filled twice, so the second pass also shows that the values of a next grade
  // are taken away again at the top, where there is no next one.
  for (const int32_t grade : {DataHelper::kTopLordLevel - 1, DataHelper::kTopLordLevel}) {
    row.Show(1, 2, grade);
    const bool grows = grade < DataHelper::kTopLordLevel;
    for (const auto* now : {row.CurrentStr.Get(), row.CurrentInt.Get()}) {
      EXPECT_TRUE(now->GetObject().IsActive()) << grade;
    }
    for (const auto* next : {row.NextStr.Get(), row.NextInt.Get()}) {
      EXPECT_EQ(next->GetObject().IsActive(), grows) << grade;
    }
  }
}

TEST_F(HeroSkills, WhoAnswersAnInvitationStandsThereAtATouch) {
  inventory.Items = {{53, 1}, {10, 10}};
  Tell();
  auto* window = ui_->OpenNow<HeroRecruitUI>();
  Frames(3);
  auto& invitations = *window->GetObject().GetBelow<HeroRecruitTabRecruitment>();
  const RecruitView& view = *invitations.views[0];
  invitations.Normalx1();
  realm::Gift gift;
  gift.Heroes.push_back({.Id = kGeneral});
  courier.Answer(realm::GiftResponse{gift});
  // The reveal is still under way after ten frames, so the hero is not shown yet.
  Frames(10);
  EXPECT_FALSE(view.answer->GetObject().IsActive());
  // Two opposite corners give the middle of the button for ten invitations. The tap is aimed there
  // on purpose: the overlay lies above it and must catch the touch.
  const auto corners = invitations.views[1]->GetObject().FindBelow("ten")->Place().WorldCorners();
  const Vec2 at = ui_->CameraUI()->ToScreen((corners[0] + corners[2]) * 0.5f);
  // The first tap may cut the reveal short; the second comes when the hero already stands there,
  // and must not reach the button below.
  for (int i = 0; i < 2; ++i) {
    ui::Input::Instance().PointerDown(0, at);
    ui::Input::Instance().PointerUp(0, at);
    Frames(5);
  }
  EXPECT_TRUE(view.answer->figure->GetObject().IsActive());
  EXPECT_FALSE(invitations.overlay->GetObject().IsActive());
  EXPECT_TRUE(courier.asked.empty()) << "a second tap invites nobody";
}
