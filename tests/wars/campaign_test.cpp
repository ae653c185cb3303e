/*
 * Checks the campaign map, the castle screen, the army screen over the map and the chest dialog
 * against progress that the fixture writes straight into the player model. Reach replaces the
 * whole progress and publishes it, GameUI opens the screens, and Run lets frames pass so that they
 * take the change up before a test reads their objects. Progress is a map from castle to a list of
 * numbers, the first being how many of the castle's 20 forces are beaten.
 */
#include "battle/formation/setup_attack_ui.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "models/city.h"
#include "models/player.h"
#include "platform/ui/button.h"
#include "platform/view/templates.h"
#include "realm/messages/fights.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "wars/campaign/campaign_dialogs.h"
#include "wars/campaign/campaign_ui.h"
#include "wars/campaign/pve_battle_ui.h"

namespace {

// A player who has taken the first castle and fights for the second one.
struct Campaign : FeatureFixture {
  Campaign() {
    Fill(Player().Index(), realm::Index{}, realm::Index{.KingdomId = 4});
    // Castle 1 is done with 20 of 20 and castle 2 stands at 7, so its forces 0 to 6 are beaten and
    // force 7 is next. The expected values below rest on this until a test calls Reach itself.
    Reach({{0, {}}, {1, {20, 2, 2, 2, 2, 1}}, {2, {7, 1}}});
  }
  void Reach(const std::map<int32_t, realm::CampaignPack>& campaign) {
    realm::Castle now;
    now.Campaign = campaign;
    // Fill takes the state told last and the new one, so castle_ may be replaced only afterwards;
    // before that, both would be the same.
    Fill(Player().Castle(), castle_, now);
    castle_ = now;
    PlayerModel::Instance().PublishTrackedData();
  }
  void Run(int frames = 3) {
    for (int i = 0; i < frames; ++i) world.Frame(0.05f);
  }
  template <class Screen>
  Screen& Found() {
    // Thirty frames are 1.5 seconds, time for a dialog to appear. The check is an EXPECT because
    // ASSERT cannot be used in a function that returns a value.
    Run(30);
    auto* screen = world.Find<Screen>();
    EXPECT_NE(screen, nullptr);
    return *screen;
  }

 private:
  realm::Castle castle_;
};

struct Seen {
  bool revealed, flag, fight, tappable;
  bool operator==(const Seen&) const = default;
};
// An id that is not in the list gives four falses, which equals the result for a castle that is
// still hidden.
Seen SeenOf(const CampaignUI& map, int32_t id) {
  for (const Ref<MapCastleUnit> castle : map.listCastles) {
    if (castle->Id != id) continue;
    const Object& object = castle->GetObject();
    const Object* fight = object.FindChild("effectFighting");
    return {castle->reached->IsActiveSelf(), castle->castleFlag->GetObject().IsActiveSelf(),
            fight != nullptr && fight->IsActiveSelf(), object.Get<ui::Button>()->IsEnabled()};
  }
  return {};
}

// The castle under the sign, and how many of its forces are beaten.
std::string NextAim(const CampaignUI& map) {
  // The sign carries no castle id, so the castle is found by an exactly equal position. A sign
  // that stands on no castle gives an empty string.
  const Vec2 sign = map.aim->Place().AnchoredPosition();
  for (const Ref<MapCastleUnit> castle : map.listCastles) {
    if (castle->GetObject().Place().AnchoredPosition() != sign) continue;
    return fmt::format("{}: {}", castle->Id, castle->beatenForces->Text());
  }
  return {};
}

}  // namespace

TEST_F(Campaign, TheMapShowsHowFarThePlayerIs) {
  auto& map = *GameUI::Instance().OpenNow<CampaignUI>();
  Run();
  EXPECT_EQ(SeenOf(map, 0), (Seen{true, true, false, false})) << "the own city";
  EXPECT_EQ(SeenOf(map, 1), (Seen{true, true, false, true}));
  EXPECT_EQ(SeenOf(map, 2), (Seen{true, false, true, true}));
  EXPECT_EQ(SeenOf(map, 3), (Seen{true, false, false, true})) << "one ahead";
  EXPECT_EQ(SeenOf(map, 4), (Seen{false, false, false, false}));
  EXPECT_EQ(NextAim(map), "2: 7/20");

  // Castle 3 is now the aim but has 0 beaten, so it shows no fight, while castle 4 becomes the one
  // ahead.
  Reach({{0, {}}, {1, {20}}, {2, {20}}, {3, {0}}});
  Run();
  EXPECT_EQ(SeenOf(map, 2), (Seen{true, true, false, true})) << "taken while the map is open";
  EXPECT_EQ(SeenOf(map, 3), (Seen{true, false, false, true}));
  EXPECT_EQ(SeenOf(map, 4), (Seen{true, false, false, true}));
  EXPECT_EQ(NextAim(map), "3: 0/20");
}

TEST_F(Campaign, ForcesAreFoughtInTheirOrder) {
  auto& screen = *GameUI::Instance().OpenNow<PvEBattleUI>(2);
  Run();
  struct Case {
    int32_t castle;
    int force;
    bool may_attack, has_word;
  };
  // Forces count from 0. Castle 2 has 7 beaten, so 6 is already done, 7 can be attacked and 8 must
  // wait; castle 1 is finished and castle 3 not yet open.
  for (const Case& one :
       {Case{1, 19, false, true}, Case{2, 6, false, true}, Case{2, 7, true, false},
        Case{2, 8, false, true}, Case{3, 0, false, true}}) {
    SCOPED_TRACE(fmt::format("castle {}, force {}", one.castle, one.force));
    screen.AttackNPCForce(one.castle, one.force);
    auto& force = Found<NPCForceInfoUI>();
    EXPECT_EQ(force.btnAttack->GetObject().Get<ui::Button>()->IsInteractable(), one.may_attack);
    EXPECT_EQ(force.status->GetObject().IsActiveSelf(), one.has_word);
    force.Close();
    Run();
  }
  EXPECT_EQ(screen.GetFightingForce(), screen.fightingMark->Parent());
  // With all 20 beaten no force is left to carry the mark, so it has to be hidden.
  Reach({{0, {}}, {1, {20}}, {2, {20, 1, 1, 1, 1, 1}}, {3, {0}}});
  Run();
  EXPECT_EQ(screen.SelectedCastleId(), 2) << "stays when the next one opens";
  EXPECT_FALSE(screen.fightingMark->IsActiveSelf());
}

// A lost drawing context has both drawn anew while the army lies over the map.
TEST_F(Campaign, TheMapAndAnArmyOverItHaveMasksOfTheirOwn) {
  auto& map = *GameUI::Instance().OpenNow<CampaignUI>();
  Run();
  auto& army = *GameUI::Instance().OpenNow<SetupAttackUI>(&SetupAttackUI::ShowAttack, 0,
                                                          SetupAttackUI::OnConfirm());
  Run();
  EXPECT_NE(army.formationView->fogOverlay->GetMaterial()->mask, map.world->GetMaterial()->mask);
}

// On every land, whoever is next.
TEST_F(Campaign, TheSignHidesNobody) {
  for (const int32_t castle : {1, 2, 3}) {
    for (int next = 0; next < 20; ++next) {
      std::map<int32_t, realm::CampaignPack> campaign{{0, {}}, {1, {20}}, {2, {20}}};
      // Castles beyond the tested one are dropped, so that it is the last one reached: castle 2
      // with next 5 gives 20 for castle 1, 5 for castle 2 and no castle 3.
      campaign.erase(campaign.upper_bound(castle), campaign.end());
      campaign[castle] = {next};
      Reach(campaign);
      auto& screen = *GameUI::Instance().OpenNow<PvEBattleUI>(castle);
      Run();
      const Transform& sign = screen.call->Place();
      const Transform& view = screen.land->GetObject().Place();
      const Vec2 seen = view.FromWorld(sign.ToWorld() * sign.LocalRect().Center());
      EXPECT_TRUE(view.LocalRect().Contains(seen)) << "castle " << castle << ", force " << next;
      const Object* fought = screen.GetFightingForce();
      for (const auto& child : fought->Parent()->Children()) {
        const Object* other = child.get();
        if (other == fought || other->Get<ui::Button>() == nullptr) continue;
        const Transform& place = other->Place();
        const Vec2 middle = place.ToWorld() * place.LocalRect().Center();
        // The other's middle is brought into the sign's own space, so the sign's scale and place
        // are accounted for.
        EXPECT_FALSE(sign.LocalRect().Contains(sign.FromWorld(middle)))
            << "castle " << castle << ", force " << next << ": " << other->Name();
      }
      screen.Close();
      Run(10);
    }
  }
}

TEST_F(Campaign, AChestIsLookedAtBeforeItIsOpened) {
  auto& screen = *GameUI::Instance().OpenNow<PvEBattleUI>(2);
  Run();
  realm::Gift gold;
  gold.Resources[0] = {.ResourceType = 4, .Quantity = 500};
  // Castle 2 holds {7, 1} from the constructor; with that, chest 0 can be confirmed and chest 1
  // can only be looked at.
  for (const bool ready : {true, false}) {
    screen.ShowChest(ready ? 0 : 1);
    courier.Answer(realm::OpenCampaignChestResponse{.Reward = gold});
    auto& chest = Found<CampaignChestUI>();
    EXPECT_EQ(chest.btnConfirm->GetObject().Get<ui::Button>()->IsInteractable(), ready);
    chest.Close();
    Run(30);
  }
}
