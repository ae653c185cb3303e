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
  EXPECT_NEAR(place.AnchoredPosition().x, 150, 1);
  Tap({0, 0});
  EXPECT_EQ(Read(), "clicked");
  EXPECT_FALSE(ui::Movements::Instance().IsRunning(button));
}

TEST_F(Moving, WhatIsSwitchedOffHasArrivedWhenItComesBack) {
  MoveIn();
  button.GetObject().SetActive(false);
  Frame();
  button.GetObject().SetActive(true);
  EXPECT_EQ(place.AnchoredPosition().x, 0);
}
