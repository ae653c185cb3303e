/*
 * Fills the mail box with letters of chosen ages and ends, then reads their titles down the list.
 * Titles are letters in the order of the input, so one short word shows the order and what is
 * missing. The tests move the clock, change tabs and let letters arrive while the box is open.
 */
#include <gtest/gtest.h>

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "models/mail.h"
#include "platform/core/clock.h"
#include "realm/models/mail.h"
#include "social/mail_box_ui.h"
#include "support/feature_fixture.h"

namespace {

struct Mails : FeatureFixture {
  // Each: how long ago it was written, and when it goes by itself; 0 is never.
  void Receive(const std::vector<std::pair<int64_t, int64_t>>& mails) {
    const int64_t now = ServerNow();
    realm::Inbox inbox;
    for (const auto& [ago, left] : mails) {
      // Ids count from 1 and the titles from A, so the third letter is C with id 3.
      const auto id = static_cast<int32_t>(inbox.Inbox_.size()) + 1;
      inbox.Inbox_[id] = {.Id = id,
                          .CreateAt = now - ago,
                          .ExpireAt = left == 0 ? 0 : now + left,
                          .Title = std::string(1, static_cast<char>('A' + id - 1))};
    }
    Fill(Player().Inbox(), inbox);
  }
  MailBoxUI& Open() {
    auto* box = ui_->OpenNow<MailBoxUI>();
    Frames(3);
    return *box;
  }
  // A row has a cell only near the visible part, so each is scrolled to before it is read, and the
  // first one without a cell ends the list.
  static std::string Titles(MailBoxUI& box) {
    std::string titles;
    for (int row = 0;; ++row) {
      box.m_tableView->ScrollToRow(row);
      const auto* cell = static_cast<MailCell*>(box.m_tableView->GetCellAtRow(row));
      if (cell == nullptr) break;
      titles += cell->title->Text();
    }
    return titles;
  }
};

}  // namespace

TEST_F(Mails, ThoseThatGoComeFirstAndHaveOneOrder) {
  // C was written between A and B, which end together.
  Receive({{30, 500}, {50, 500}, {40, 900}, {70, 0}, {20, 0}});
  // A, B and C have an end and stand above D and E, which have none. C leads with the latest end,
  // and A and B, which share theirs, stand together behind it.
  EXPECT_EQ(Titles(Open()), "CBAED");
}

TEST_F(Mails, AMailThatEndsLeavesTheList) {
  Receive({{30, 5}, {50, 0}});
  MailBoxUI& box = Open();
  EXPECT_EQ(Titles(box), "AB");
  // Five seconds later the clock is at the very second at which A ends, and it is already gone.
  clocks::Freeze(1005, 1'800'000'005);
  Frames(3);
  EXPECT_EQ(Titles(box), "B");
}

TEST_F(Mails, EachBoxKeepsItsTicks) {
  Receive({{30, 0}, {50, 0}});
  MailBoxUI& box = Open();
  const auto ticked = [&box](int row) {
    return static_cast<MailCell*>(box.m_tableView->GetCellAtRow(row))->toggleSelected->IsOn();
  };
  // The tick belongs to the first box: the button to delete hides with the second and is back on
  // return.
  box.SelectMail(*static_cast<MailCell*>(box.m_tableView->GetCellAtRow(1)));
  box.ShowTab(1);
  EXPECT_FALSE(box.objDelete->IsActiveSelf());
  box.ShowTab(0);
  EXPECT_TRUE(box.objDelete->IsActiveSelf());
  box.ShowTab(2);
  EXPECT_FALSE(box.objDelete->IsActiveSelf()) << "news are not deleted";
  EXPECT_FALSE(ticked(0));
  EXPECT_TRUE(ticked(1));
}

// Else it takes the place of the one that he is about to touch.
TEST_F(Mails, ALetterThatComesWhileHeReadsWaitsUntilHeWantsIt) {
  Receive({{50, 500}});
  MailBoxUI& box = Open();
  Receive({{50, 500}, {0, 900}});
  box.MailEnds();
  Frames(3);
  // The count takes the new letter in at once, while the list still holds it back.
  EXPECT_EQ(box.totalMails->Text(), "2/50");
  EXPECT_EQ(Titles(box), "A");
  ASSERT_TRUE(box.objArrived->IsActive());
  box.ShowArrived();
  Frames(3);
  // B ends later than A and goes above it, which is why it may not slip in unasked.
  EXPECT_EQ(Titles(box), "BA");
  EXPECT_FALSE(box.objArrived->IsActive());
}

TEST_F(Mails, ALetterDoesNotWaitBesideAnEmptyList) {
  Receive({{50, 5}});
  MailBoxUI& box = Open();
  Receive({{50, 5}, {0, 900}});
  // A ends and leaves the list empty. There is nothing left that B could push aside, so it comes
  // in without being called.
  clocks::Freeze(1005, 1'800'000'005);
  box.MailEnds();
  Frames(3);
  EXPECT_EQ(Titles(box), "B");
  EXPECT_FALSE(box.objArrived->IsActive());
}
