#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "app/requests/fights.h"
#include "battle/playback/script.h"
#include "data/rules/forces.h"
#include "messages/fights.h"
#include "platform/view/look.h"
#include "tables/battles.h"

// Whoever guards a castle of the campaign can be shown in a battle: he has a rear and a centre.
TEST(CampaignBattles, CanAllBeShown) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const std::string id = PlayerModel::Instance().Index().UserId();
  std::map<int32_t, int64_t> soldiers{{2, 100'000}, {3, 100'000}, {5, 100'000}};
  std::vector<Shared<const models::Hero>> heroes;
  for (const auto& [key, hero] : PlayerModel::Instance().Heroes().Heroes_()) {
    heroes.emplace_back(hero);
  }
  const ForceData army =
      DataHelper::MakeForceData(PlayerModel::Instance().GetPVPForce(0), heroes, soldiers);

  for (const tables::PvECastleInfo& castle : tables::PvECastleInfo::mapInfo) {
    if (castle.CampForces.empty()) continue;  // nobody to fight
    const auto last = static_cast<int32_t>(castle.CampForces.size()) - 1;
    for (const int32_t force : {0, last / 2, last}) {
      SCOPED_TRACE(fmt::format("castle {}, force {}", castle.id, force));
      realm.Tell(fmt::format(R"(player {} {{"Game": {{"Turn": 300}}, )"
                             R"("Castle": {{"Campaign": {{"{}": {{"FightingIndex": {}}}}}}}}})",
                             id, castle.id, force));
      std::optional<bool> shown;
      NET_PvE(castle.id, army, force, 0, [&](const auto& reply) {
        shown = reply->Success() && battle::IsDefenderValid(*reply->Script);
      });
      ASSERT_TRUE(player.RunUntil([&] { return shown.has_value(); }));
      EXPECT_TRUE(*shown);
    }
  }
}
