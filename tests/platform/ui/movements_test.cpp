/*
 * Plays movements frame by frame and checks the parts they hand to their functions: how they
 * start, what a tap or a switch-off does to them, and what a waiting one shows.
 */
#include "platform/ui/movements.h"

#include "platform/ui/button.h"
#include "platform/ui/touched.h"

namespace {

struct Moving : Touched {
  ui::Button& button = Put<ui::Button>("Button Case size=100,60\n");
  Transform& place = button.GetObject().Place();
  void MoveIn() {
    ui::Movements::Instance().Run(
        button, 0.2f, [this](float part) { place.SetAnchoredPosition({300 * (1 - part), 0}); });
  }
};

}  // namespace

TEST_F(Moving, ATouchMeetsThemAtTheirPlace) {
  button.click.Add(nullptr, [this] { Note("clicked"); });
  MoveIn();
  Frame(1);  // a long one: it has only begun
  Frame(0.1f);
  // The first frame of a whole second doesn't count, so 0.1 of 0.2 s have passed and x is 300 * (1
  // - 0.5) = 150. The button, 100 wide, now covers 100 to 200, and the tap at 0 can only click it
  // because it is taken to its end first.
  EXPECT_NEAR(place.AnchoredPosition().x, 150, 1);
  Tap({0, 0});
  EXPECT_EQ(Read(), "clicked");
  EXPECT_FALSE(ui::Movements::Instance().IsRunning(button));
}

TEST_F(Moving, WhatIsSwitchedOffHasArrivedWhenItComesBack) {
  MoveIn();
  button.SetShown(false);
  Frame();
  button.SetShown(true);
  EXPECT_EQ(place.AnchoredPosition().x, 0);
}

TEST_F(Moving, OneThatWaitsStandsAtItsBeginningAndArrivesInAnyTime) {
  for (const float seconds : {0.0f, 0.2f}) {
    std::vector<float> shown;
    ui::Movements::Instance().RunAfter(0.1f, button, seconds,
                                       [&](float part) { shown.push_back(part); });
    Frame(1);
    Frame(0.05f);
    EXPECT_EQ(shown, std::vector<float>{0}) << "within " << seconds << " s";
    Frame(0.5f);
    EXPECT_EQ(shown, (std::vector<float>{0, 1})) << "within " << seconds << " s";
  }
}
