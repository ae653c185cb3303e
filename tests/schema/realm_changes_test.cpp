/*
 * Checks that a client which merges only a player's changes ends up with what the player has. The
 * client's `heroes` and `game` live through the whole test, so each message builds on the ones
 * merged before it.
 */
#include <gmock/gmock.h>

#include "models/heroes.h"
#include "models/player.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/player.h"

namespace realm {
namespace {

// A client's roots, merged from a message as the player model does it.
void Merge(const wire::Bytes& message, SyncClientObject& object, int32_t root) {
  // A root that is missing from the message keeps what it had.
  MsgDecode payload;
  ASSERT_TRUE(payload.Decode(message));
  if (payload.ContainKey(root)) object.Sync(payload.getObject(root), nullptr);
}

TEST(RealmChanges, OnlyWhatChangedTravels) {
  Player player;
  player.Game->Cash = 5;
  for (int32_t id = 1; id <= 100; ++id) player.Heroes->Heroes_[id] = {.Id = id, .Level = 1};
  models::Heroes heroes;
  models::Game game;
  wire::FieldWriter start;
  Write(start, {}, player);
  const wire::Bytes everything = start.Take();
  Merge(everything, heroes, models::Heroes::ROOT);
  Merge(everything, game, models::Game::ROOT);
  EXPECT_EQ(game.Cash(), 5);
  EXPECT_EQ(heroes.Heroes_().size(), 100u);

  // Taken before the edits, to compare against. Without an edit in between, nothing at all is
  // written.
  const Player before = player;
  EXPECT_THAT(Blob(before, player), testing::IsEmpty());
  player.Heroes->Heroes_[7].Level = 2;
  player.Heroes->Heroes_[7].Weapon = {.Id = 3, .EquipId = 4};
  player.Heroes->Heroes_.erase(8);
  const wire::Bytes changes = Blob(before, player);
  // A hundred heroes cannot fit into so few bytes, so the 98 untouched ones were left out.
  EXPECT_LT(changes.size(), 60u);
  Merge(changes, heroes, models::Heroes::ROOT);
  EXPECT_EQ(heroes.Heroes_()[7].Level(), 2);
  EXPECT_EQ(heroes.Heroes_()[7].Weapon().EquipId(), 4);
  EXPECT_FALSE(heroes.Heroes_().ContainsKey(8));

  // Going back to a blank weapon is a change too and has to travel.
  const Player armed = player;
  player.Heroes->Heroes_[7].Weapon = {};
  Merge(Blob(armed, player), heroes, models::Heroes::ROOT);
  EXPECT_THAT(heroes.Heroes_()[7].Weapon(), testing::IsEmpty());
  EXPECT_EQ(heroes.Heroes_()[7].Level(), 2);
}

}  // namespace
}  // namespace realm
