/*
 * Tests how heroes are won: by cards, by chests, by invitations and by the patrol. The fixture
 * picks from the tables a hero who is made of others' cards, so the amounts are worked out from
 * the same tables that the views read. Tests set the stock, call Tell and let frames pass, then
 * check what may be chosen, what is refused with a message and what is sent. Answers come after
 * the new stock where a view must cope with the change first.
 */
#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/indexes.h"
#include "data/rules/quests.h"
#include "data/rules/rewards.h"
#include "framework/common_ui/message_ui.h"
#include "heroes/hero_pickers.h"
#include "heroes/recruit/hero_compose_dialogs.h"
#include "heroes/recruit/hero_recruit_tab_recruitment.h"
#include "heroes/recruit/hero_recruit_tab_summon.h"
#include "heroes/recruit/hero_recruit_ui.h"
#include "heroes/recruit/open_chest_hero_card_ui.h"
#include "heroes/recruit/patrol.h"
#include "items/inventory/item_use.h"
#include "models/activity.h"
#include "models/inventory.h"
#include "platform/ui/button.h"
#include "realm/messages/common.h"
#include "realm/messages/heroes.h"
#include "realm/models/activity.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/heroes.h"

namespace {

constexpr int32_t kWarlord = 1, kGeneral = 10;

// Level, gold and turns are ample here, so a test that wants a shortage has to set it itself.
struct Recruiting : FeatureFixture {
  Recruiting() {
    // Of his kingdom, and made of others' cards.
    for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
      // Keeps the last hero in the table who is made of more than one kind of card. The tests need
      // one such hero to exist, or made would stay 0.
      if (DataHelper::GetHeroMaterials(hero.id).size() > 1) made = hero.id;
    }
    parts = DataHelper::GetHeroMaterials(made);
    // The player belongs to the kingdom of that hero, so he is found in the list with which the
    // window opens.
    index.KingdomId = tables::HeroInfo::mapInfo.OrUnknown(made).Kingdom;
    index.Warlord = kWarlord;
    game.Level = 7;
    game.Turn = 100;
    game.Resource.Gold = 1'000'000;
    heroes.Heroes_[kWarlord] = {.Id = kWarlord, .Level = 40, .Power = 900};
    heroes.Heroes_[kGeneral] = {.Id = kGeneral, .Level = 30, .Power = 800};
    Tell();
  }
  // Inventory and activity are compared with what was told last, so that cards which are gone are
  // noticed; the copies are renewed afterwards. The others are told in full against an empty
  // state.
  void Tell() {
    PlayerModel& player = PlayerModel::Instance();
    ::Fill(player.Index(), {}, index);
    ::Fill(player.Game(), {}, game);
    ::Fill(player.Inventory(), inventory_, inventory);
    ::Fill(player.Heroes(), {}, heroes);
    ::Fill(player.Activity(), activity_, activity);
    inventory_ = inventory;
    activity_ = activity;
  }
  template <class T>
  T* Shown(const char* path) {
    Frames(3);
    // Gives null both when nothing is open under the path and when it is of another type.
    return dynamic_cast<T*>(ui_->GetLoadedUI(path));
  }
  // Reads the message and closes it, waiting until it is gone so that the next call cannot find
  // the old one. Without a message the text is empty, which the tests take as not refused.
  std::string Message() {
    auto* message = Shown<MessageUI>("UI/MessageUI");
    if (message == nullptr) return "";
    const std::string text = message->textMessage->Text();
    message->Close();
    Frames(30);
    return text;
  }
  // The number and the type must belong together: 0 is recruitment, 1 summon and 2 explore.
  template <class Tab>
  Tab& Open(int tab) {
    auto* window = ui_->OpenNow<HeroRecruitUI>();
    window->tabs->Show(tab);
    Frames(3);
    return *window->GetObject().GetBelow<Tab>();
  }

  int32_t made = 0;
  DataHelper::Ids parts;
  realm::Index index;
  realm::Game game;
  realm::Inventory inventory;
  realm::Heroes heroes;
  realm::Activity activity;

 private:
  realm::Inventory inventory_;
  realm::Activity activity_;
};

}  // namespace

TEST_F(Recruiting, CardsCallAHeroOrBecomeAnothers) {
  // The cards needed hang on the sub id, not on the hero's own id.
  const int32_t needed =
      tables::HeroSubIDInfo::mapInfo.OrUnknown(tables::HeroInfo::mapInfo.OrUnknown(made).SubID)
          .NeedCard;
  for (const int32_t part : parts) inventory.Cards[part] = 7;
  // Seven of each part but two of the last: the scarcest part decides, and two are too few for
  // even one new card. One card is also missing to call the hero himself.
  inventory.Cards[parts.back()] = 2;
  inventory.Cards[made] = needed - 1;
  Tell();
  auto& summon = Open<HeroRecruitTabSummon>(1);
  const auto cell = [&]() -> HeroSummonCell& {
    return *summon.GetCellOfHeroSubId(tables::HeroInfo::mapInfo.OrUnknown(made).SubID);
  };
  summon.grid->SelectCell(cell());
  EXPECT_FALSE(cell().NotiCompose->IsActiveSelf()) << "of one there are only two";
  EXPECT_FALSE(cell().NotiSummon->IsActiveSelf());
  summon.ShowSummon();
  EXPECT_NE(Message(), "");

  // Six of the scarcest part give 2 new cards, as three of each go into one; the seventh of the
  // other parts is left over.
  inventory.Cards[parts.back()] = 6;
  inventory.Cards[made] = needed;
  Tell();
  Frames(2);
  EXPECT_TRUE(cell().NotiCompose->IsActiveSelf());
  EXPECT_TRUE(cell().NotiSummon->IsActiveSelf());
  summon.ShowCompose();
  auto* compose = Shown<HeroComposeCardUI>("UI/HeroComposeCardUI");
  ASSERT_TRUE(compose);
  EXPECT_EQ(compose->inputCount->Value(), 2);
  // Cell 0 is passed over here; the parts begin at 1, and the cells beyond their number must be
  // hidden.
  for (int i = 1; i < compose->Cells.Count(); ++i) {
    EXPECT_EQ(compose->Cells[i]->GetObject().IsActive(), i <= std::ssize(parts));
  }
  EXPECT_TRUE(courier.asked.empty());
}

// Some were used by an answer that was lost, or on another phone.
TEST_F(Recruiting, ChosenCardsStayChosenAsFarAsTheyAreThere) {
  for (const int32_t part : parts) inventory.Cards[part] = 30;
  Tell();
  // Both dialogs are open at once and draw on the same cards: one joins parts, the other breaks up
  // the first of them.
  auto* makes = ui_->OpenNow<HeroComposeCardUI>(made);
  auto* breaks = ui_->OpenNow<HeroDecomposeCardUI>(parts.front());
  Frames(3);
  makes->inputCount->SetValue(4);
  breaks->inputCount->SetValue(5);
  const auto left = [&](int32_t cards) {
    inventory.Cards[parts.front()] = cards;
    Tell();
    Frames(3);
    return breaks->Cell->Quanlity->Text();
  };
  // 25 less the chosen 5 leave 20. With only 4 there the choice itself shrinks to 4, and 0 are
  // left.
  EXPECT_EQ(left(25), texts::LeftAfter("20"));
  EXPECT_EQ(left(4), texts::LeftAfter("0"));
  ui_->ReleaseUI(breaks, true);
  Frames(3);
  // It was set to 4, but 4 cards of the first part are enough for just one at three each.
  EXPECT_EQ(makes->inputCount->Value(), 1);
}

TEST_F(Recruiting, SaysWhatItTakesToCallAHero) {
  const int32_t needed = CardsNeeded(tables::HeroInfo::mapInfo.OrUnknown(made));
  inventory.Cards[made] = needed + 4;
  inventory.Cards[kGeneral] = 3;
  Tell();
  auto& summon = Open<HeroRecruitTabSummon>(1);
  const auto choose = [&](int32_t hero) {
    const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(hero);
    // Kingdoms count from one, tabs from zero. The kingdom has to be shown first, because the cell
    // is looked for among its heroes.
    summon.kingdoms->Show(info.Kingdom - 1);
    Frames(3);
    summon.grid->SelectCell(*summon.GetCellOfHeroSubId(info.SubID));
  };
  choose(made);
  EXPECT_EQ(summon.cardsHeld->Text(), texts::CardsHeld(needed + 4, needed));
  choose(kGeneral);
  EXPECT_FALSE(summon.cardsHeld->GetObject().IsActive()) << "he serves already";
}

TEST_F(Recruiting, WhoIsCalledKeepsHisPlaceInTheList) {
  const int32_t needed = CardsNeeded(tables::HeroInfo::mapInfo.OrUnknown(made));
  const auto everybody = [](const tables::HeroInfo&) { return true; };
  // One card of everybody fills the list, so there are neighbours to move on to when the hero
  // drops out.
  for (const int32_t hero : HeroesOfKingdom(index.KingdomId, everybody)) inventory.Cards[hero] = 1;
  auto& summon = Open<HeroRecruitTabSummon>(1);
  // Calls the hero with the given number of cards and returns who is chosen afterwards.
  const auto call = [&](int32_t cards) {
    inventory.Cards[made] = cards;
    Tell();
    summon.ToggleAllValueChanged(false);
    Frames(3);
    summon.grid->SelectCell(
        *summon.GetCellOfHeroSubId(tables::HeroInfo::mapInfo.OrUnknown(made).SubID));
    summon.ShowSummon();
    Shown<MessageActionUI>("UI/MessageActionUI")->OnAction(0);
    inventory.Cards[made] = cards - needed;
    // The last card takes the entry out of the map rather than leaving a zero there.
    if (cards == needed) inventory.Cards.erase(made);
    Tell();
    courier.Answer(realm::GiftResponse{});
    Frames(30);
    return summon.grid->Chosen()->id;
  };
  // One card remains, so he keeps his place. With exactly the number needed none remains, he
  // leaves the list and another is chosen.
  EXPECT_EQ(call(needed + 1), made);
  EXPECT_NE(call(needed), made);
}

// The opening story promises both to every land.
TEST_F(Recruiting, TasksBringAllCardsOfThoseWhoPromisedToCome) {
  constexpr int32_t kTrungNhi = 62;
  for (const tables::KingdomInfo& land : tables::KingdomInfo::mapInfo) {
    // Begins empty for each land, because the same card may stand for another hero there.
    std::map<int32_t, int32_t> cards;
    for (const tables::QuestInfo& quest : tables::QuestInfo::mapInfo) {
      for (const tables::Ints& reward : quest.Reward) {
        // A reward is a triple of kind, card and number. Only the main line counts, as its tasks
        // are the ones meant here.
        if (quest.Line != quest_line::kMain || reward[0] != reward::kCard) continue;
        cards[DataHelper::HeroOnCard(land.id, reward[1])] += reward[2];
      }
    }
    for (const int32_t hero : {land.Leader, DataHelper::HeroOnCard(land.id, kTrungNhi)}) {
      EXPECT_GE(cards[hero], CardsNeeded(tables::HeroInfo::mapInfo.OrUnknown(hero))) << hero;
    }
    // A card that stands for nobody in this land would have been counted under 0.
    EXPECT_FALSE(cards.contains(0));
  }
}

TEST_F(Recruiting, ManyChestsOpenAtOnce) {
  constexpr int32_t kFamous = 21, kCardsEach = 5, kQuangTrung = 16;
  inventory.Items[kFamous] = 25;
  Tell();
  item_use::UseItem(kFamous, 25);
  auto* chest = Shown<OpenChestHeroCardUI>("UI/OpenChestHeroCardUI");
  ASSERT_TRUE(chest);
  EXPECT_FALSE(chest->grid->GetCellOfHeroSubId(kQuangTrung)) << "events bring him";
  EXPECT_TRUE(chest->buttonOpen->IsInteractable());
  // The count starts at 10 although 25 are there.
  EXPECT_EQ(chest->inputCount->Value(), 10);
  const HeroSummonCell& first = *chest->grid->GetCellOfHeroSubId(chest->grid->Chosen()->SubID);
  // 10 chests of 5 cards make 50; one more makes 55, and the cell must follow the count at once.
  EXPECT_EQ(first.Quanlity->Text(), std::to_string(10 * kCardsEach));
  chest->inputCount->Plus();
  EXPECT_EQ(first.Quanlity->Text(), std::to_string(11 * kCardsEach));
  chest->Confirm();
  // All eleven chests go in a single request.
  EXPECT_EQ(courier.asked.size(), 1);
}

TEST_F(Recruiting, AnInvitationThatBringsNobodySaysSo) {
  constexpr int32_t kInvitation = 9;
  inventory.Items[kInvitation] = 1;
  Tell();
  auto& invites = Open<HeroRecruitTabRecruitment>(0);
  invites.Normalx1();
  courier.Answer(realm::GiftResponse{});
  // Ends the reveal at once, so no frames are needed before the name is read.
  invites.EndReveal();
  EXPECT_EQ(invites.views[0]->answer->name->Text(), texts::NobodyCame());
}

TEST_F(Recruiting, OnePatrolLeavesAfterTheOther) {
  const int64_t now = ServerNow();
  auto& patrols = Open<HeroRecruitTabExplore>(2);
  // Sets how many patrols were made today and when the next may leave, tries to send one, and
  // returns the message.
  const auto refused = [&](int64_t done, int64_t free_at) {
    activity.Summon = {.PatrolDailyCount = done, .PatrolFreeAt = free_at};
    Tell();
    patrols.DoPatrol();
    return Message();
  };
  // A patrol that is back in a minute holds up the next. With that time past, the tenth of the day
  // is still allowed and the eleventh is not.
  EXPECT_EQ(refused(1, now + 60), texts::PatrolIsOut());
  EXPECT_EQ(refused(10, now - 60), texts::PatrolDailyLimit());
  EXPECT_EQ(refused(9, now - 60), "");

  auto* choice = Shown<PatrolAssignHeroUI>("UI/PatrolAssignHeroUI");
  ASSERT_TRUE(choice);
  HeroExecuteView& first = *choice->heroSelectList->GetHeroCellAtIndex(0, 3);
  // The first touch chooses him and the second takes him back, so a third is needed below before
  // Confirm has somebody to send.
  choice->SelectHeroCell(first);
  choice->SelectHeroCell(first);
  EXPECT_FALSE(choice->heroSelectList->Chosen()) << "the second touch takes him back";
  choice->SelectHeroCell(first);
  // One turn short: 29 are refused with a message and nothing is sent, while 30 are enough. The
  // choice must survive the refusal, since Confirm is simply pressed again.
  game.Turn = 29;
  game.LastUpdateTurn = now;
  Tell();
  choice->Confirm();
  EXPECT_NE(Message(), "");
  EXPECT_TRUE(courier.asked.empty());
  game.Turn = 30;
  Tell();
  choice->Confirm();
  ASSERT_EQ(courier.asked.size(), 1);
  courier.Answer(realm::PatrolResponse{});
  Frames(60);
  EXPECT_FALSE(ui_->GetLoadedUI("UI/PatrolAssignHeroUI"));
}

TEST_F(Recruiting, AHeroIsChosenByHisEquipmentToo) {
  // Touches one equipment slot in a row of the picker and returns the hero it chose: 0 if the
  // callback did not come, -1 if it came without a hero.
  const auto touch = [this](int row, Ref<HeroEquipSlot> HeroTabEquipCell::* slot) {
    int32_t chosen = 0;
    auto* picker = ui_->OpenNow<SelectHeroListUI>(
        [&chosen](const HeroPtr& hero) { chosen = hero ? hero->Id() : -1; });
    Frames(3);
    auto& cell = dynamic_cast<HeroTabEquipCell&>(*picker->m_tableView->GetCellAtRow(row));
    (cell.*slot)->GetObject().Get<ui::Button>()->Click();
    Frames(3);
    return chosen;
  };
  // The warlord with 900 stands in row 1 and the general with 800 in row 2. Different slots are
  // used, so that not just one of them passes the touch on to its row.
  EXPECT_EQ(touch(1, &HeroTabEquipCell::slotHelmet), kWarlord);
  EXPECT_EQ(touch(2, &HeroTabEquipCell::slotSeal), kGeneral);
}
