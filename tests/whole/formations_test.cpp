/*
 * Asks for the fights of 24 guests one after another and checks that both armies stand in one
 * block and that the attackers are no more than players can lead.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "platform/view/look.h"
#include "session/requests/fights.h"
#include "support/formations.h"

// Guests fight in the arena and in the wars, too.
TEST(Formations, BindGuestsAndRebels) {
  constexpr int32_t kOfGuests = 9'000'000, kGuests = 24;
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  int told = 0;
  for (int32_t guest = 0; guest < kGuests; ++guest) {
    NET_BinhLoanPullScript(0, kOfGuests + guest, [&told](const auto& script) {
      ++told;
      ExpectOneBlock(script->AttackerArmy());
      ExpectNoMoreThanPlayersLead(script->AttackerArmy(), script->AttackerHeroes());
      ExpectOneBlock(script->DefenderArmy());
    });
    // `told` must reach `guest` + 1, so each answer is in before the next request.
    ASSERT_TRUE(player.RunUntil([&] { return told > guest; }));
  }
}
