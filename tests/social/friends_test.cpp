/*
 * Fills a player's ties with a teacher, friends and students, opens the friends window at a chosen
 * level and reads the names off its rows. The level decides whether the first tab shows the
 * teacher or the students, and the other tabs wait for an answer of the courier. The order of the
 * names, the gift buttons and the requests that are sent show whether the rules are kept.
 */
#include "social/friends/friends_ui.h"

#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"

namespace {

struct Friends : FeatureFixture {
  Friends() {
    const int64_t now = ServerNow();
    ties.Teacher = Member(1, 2, 0);
    // Status 0 is someone who is present, otherwise it is the time of leaving. Friend 3 left 900
    // seconds ago and friend 2 only 60, so the order is 4, 3, 2.
    ties.Friends = {
        {2, Member(2, 1, now - 60)}, {3, Member(3, 1, now - 900)}, {4, Member(4, 1, 0)}};
    ties.Students = {{5, Member(5, 3, 0)}, {6, Member(6, 3, 0)}};
    // One gift is due this very second and the other a second later, which tests both sides of the
    // limit.
    ties.Students[5].CanSendTeacherGiftAt = now;
    ties.Students[6].CanSendTeacherGiftAt = now + 1;
    // With the greater sum, 5 stands before 6.
    ties.Students[5].FriendCash = 9;
  }

  static realm::GMember Member(int32_t id, int32_t type, int64_t status) {
    realm::GMember member;
    member.Id = id;
    member.UserId = member.UserName = std::to_string(id);
    member.Warlord = 1;
    member.Status = status;
    member.FriendType = type;
    return member;
  }
  FriendsUI& Open(int32_t level) {
    PlayerModel& player = PlayerModel::Instance();
    ::Fill(player.Game(), realm::Game(), realm::Game{.Level = level});
    ::Fill(player.Communication(), realm::Communication(), ties);
    auto* window = ui_->OpenNow<FriendsUI>();
    Frames(3);
    return *window;
  }
  static std::string Names(FriendsUI& window) {
    std::string names;
    // Reads the visible rows from the top, so the list has to be short and not scrolled.
    for (int i = 0; i < window.m_tableView->VisibleCount(); ++i) {
      names +=
          static_cast<FriendRow*>(window.m_tableView->GetCellAtRow(i))->person->personName->Text();
    }
    return names;
  }

  realm::Communication ties;
};

}  // namespace

TEST_F(Friends, WhoIsYoungLearnsAndWhoIsNotTeaches) {
  FriendsUI& young = Open(7);
  EXPECT_EQ(Names(young), "1");
  EXPECT_EQ(young.numMembers->Text(), "1/1");
  EXPECT_TRUE(courier.asked.empty()) << "the castle has just fetched them";
  young.Close();
  Frames(30);

  // Opening fills the model as a change from an empty state, so what the first window was given
  // has to go before.
  PlayerModel::Renew();
  FriendsUI& old = Open(8);
  EXPECT_EQ(Names(old), "56") << "who has earned more comes first";
  EXPECT_EQ(old.numMembers->Text(), "2/30");
  const auto gift = [&old](int row) {
    const auto* cell = static_cast<FriendRow*>(old.m_tableView->GetCellAtRow(row));
    return cell->btnGift->GetObject().Get<ui::Button>()->CanBeTapped();
  };
  EXPECT_TRUE(gift(0));
  EXPECT_FALSE(gift(1)) << "a second too early";
}

TEST_F(Friends, ATabThatCouldNotBeFetchedIsEmpty) {
  FriendsUI& window = Open(7);
  window.tabStrip->Show(1);
  courier.Agree();
  Frames(3);
  EXPECT_EQ(Names(window), "432") << "present, then who left first";
  window.tabStrip->Show(0);
  // The teacher is still in the player's data, but after a refusal the tab must not show what it
  // had before.
  courier.Refuse();
  Frames(3);
  EXPECT_EQ(Names(window), "");
}

TEST_F(Friends, TwoQuickTapsAnswerOneRequest) {
  ties.Requests = {{7, Member(7, 1, 0)}, {8, Member(8, 1, 0)}};
  FriendsUI& window = Open(7);
  window.tabStrip->Show(2);
  courier.Agree();
  Frames(30);
  const auto taps = [&] {
    const Object& accept = *window.m_tableView->GetCellAtRow(0)->GetObject().FindBelow("accept");
    const auto corners = accept.Place().WorldCorners();
    // The middle between two opposite corners is the centre of the button. The tap goes through
    // the input, so it meets whatever row is there at that moment.
    const Vec2 at = ui_->CameraUI()->ToScreen((corners[0] + corners[2]) * 0.5f);
    ui::Input::Instance().PointerDown(0, at);
    ui::Input::Instance().PointerUp(0, at);
    Frames(1);
    return courier.asked.size();
  };
  EXPECT_EQ(taps(), 1);
  courier.Agree();
  // The first request is settled and its row is gone, so a second tap at the same place would
  // accept 8 unasked. After twenty more frames a tap counts again.
  EXPECT_EQ(taps(), 0) << "the next one has moved up";
  Frames(20);
  EXPECT_EQ(taps(), 1);
}
