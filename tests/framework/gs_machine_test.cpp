/*
 * Runs a GSMachine over three states, P, Q and R, whose handlers note each event as a letter and a
 * sign. The tests compare the whole string, so the order of the events counts as well.
 */
#include "framework/gs_machine.h"

#include <gtest/gtest.h>

namespace {

struct Machine : testing::Test {
  std::string heard;
  int broken = -1;  // fails at whatever it is told
  GSMachine machine{[](int state) { return std::string_view("PQR").substr(state, 1); }};

  GSMachine::OnStateChanged Map() {
    return [this](int state) {
      return [this, state](GSMachine::StateEvent event) {
        // Thrown before anything is noted, so a failing state leaves no trace in heard.
        if (state == broken) throw std::runtime_error("broken");
        heard += std::string("PQR").substr(state, 1) + std::string("+.-^")[static_cast<int>(event)];
      };
    };
  }
  std::string Read() { return std::exchange(heard, ""); }
};

}  // namespace

TEST_F(Machine, TellsEachStateWhatHappensToIt) {
  machine.StateUpdate();
  EXPECT_EQ(Read(), "");
  machine.Init(Map(), 0);
  machine.Init(Map(), 2);
  machine.StateUpdate();
  EXPECT_EQ(Read(), "P+P.");
  machine.ChangeState(0);
  EXPECT_EQ(Read(), "P.");
  machine.PushState(1);
  machine.PushState(2);
  EXPECT_TRUE(machine.IsStateInStack(0));
  EXPECT_EQ(Read(), "P-Q+Q-R+");
  machine.PopState();
  machine.PopState();
  EXPECT_FALSE(machine.IsStateInStack(0));
  EXPECT_EQ(Read(), "R-Q^Q-P^");
  machine.PopState();
  machine.StateUpdate();
  EXPECT_EQ(Read(), "P-P.");
}

TEST_F(Machine, AStateThatCannotBeginGivesWay) {
  machine.SetRefuge(0);
  machine.Init(Map(), 1);
  broken = 2;
  machine.PushState(2);
  EXPECT_EQ(Read(), "Q+Q-Q^") << "back to the one below";
  machine.ChangeState(2);
  EXPECT_EQ(Read(), "Q-P+");
  machine.StateUpdate();
  broken = 0;
  // P throws in this update, and the machine must not leave it for that: the updates before and
  // after it each note "P.".
  machine.StateUpdate();
  broken = -1;
  machine.StateUpdate();
  EXPECT_EQ(Read(), "P.P.") << "one that has begun stays";
}
