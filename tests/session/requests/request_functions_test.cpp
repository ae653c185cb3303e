/*
 * Calls the request functions and compares, as text, what they ask for. `Notes` takes the sender's
 * place while it lives and records requests, purse checks and questions in the order they come. It
 * answers at once, so no test has to wait. Each `Told` empties the record, so an expectation
 * covers only the calls since the one before.
 */
#include <gmock/gmock.h>

#include "calls/account.h"
#include "calls/city.h"
#include "calls/friends.h"
#include "calls/guild.h"
#include "calls/heroes.h"
#include "calls/shops.h"
#include "data/live/scripts.h"
#include "data/player/player_model.h"
#include "messages/common.h"
#include "models/fights.h"
#include "protocol/messages/catalogue.h"
#include "session/requests/city.h"
#include "session/requests/equipment.h"
#include "session/requests/events.h"
#include "session/requests/fights.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Sends nothing, but writes down what it is asked.
class Notes : public RequestSender {
 public:
  // Registers itself, and the destructor leaves no sender behind, so only one may live at a time
  // and it has to exist before the first call.
  Notes() { Set(this); }
  ~Notes() override { Set(nullptr); }

  // Prints the request from its encoded bytes, so names and values are those that would travel.
  // Options are mentioned only where they differ from the usual: no overlay, not merged, or a
  // delay. The command must be a known one, as the result of the lookup is used unchecked.
  void SendRequest(Request request, Response (*make)(), std::function<void(const Response&)> cb,
                   Options options) override {
    MsgDecode payload;
    payload.Decode(request.Data->toByteArray());
    story.push_back(
        messages::Print(*messages::FindCommand(request.Cmd), payload) +
        (options.showLoading ? "" : ", no overlay") + (options.sync ? "" : ", not merged") +
        (options.delayMiliseconds > 0 ? fmt::format(", in {} ms", options.delayMiliseconds) : ""));
    // Runs before the sending function returns, with a reply into which nothing was read. The
    // tests see it as a refusal.
    if (cb) cb(make());
  }
  // A price equal to the purse is enough: with 100 in cash, 100 passes and 101 does not.
  bool CheckCash(int32_t price) override {
    story.push_back(price <= cash ? "enough" : "not enough");
    return price <= cash;
  }
  // With `confirms` off the player has declined: the question is on record, but the callback does
  // not run.
  void ConfirmCash(int32_t price, int32_t action, int32_t title,
                   std::function<void()> confirmed) override {
    story.push_back(fmt::format("confirm {} for {} titled {}", price, action, title));
    if (confirms) confirmed();
  }
  // Records every call, but goes on only for a price above 0.
  void ShowCheckUsingCash(int32_t price, bool in_cash, int32_t action,
                          std::function<void()> cb) override {
    story.push_back(fmt::format("spend {} {} for {}", price, in_cash ? "cash" : "HungBao", action));
    if (price > 0) cb();
  }
  bool IsForDevelopers() override { return developers; }

  // Hands the record over and leaves an empty one.
  std::vector<std::string> Told() { return std::exchange(story, {}); }

  std::vector<std::string> story;
  int32_t cash = 100;
  bool confirms = true;
  bool developers = false;
};

TEST(RequestFunctions, SendTheirParametersAndGiveTheAnswerBack) {
  Notes notes;
  std::vector<std::string> answers;
  NET_UpgradeBuilding(3, 4, [&](bool success) { answers.push_back(success ? "yes" : "no"); });
  NET_BuyReduceCooldown(7, 0, 1, 3, 12, 2);  // the request has another order
  // The purse is checked before the request, hence the "enough" ahead of it in the list below.
  NET_SkipUpgradeBuilding(3, 20);
  NET_GuildKickMember("u2");
  NET_FetchOpponentInfo("u1");
  NET_HeroRetire(9, [&](const std::shared_ptr<GiftResponse>& gift) {
    answers.push_back(gift->Success() ? "gift" : "refused");
  });
  EXPECT_THAT(notes.Told(),
              ElementsAre("UpgradeBuildingRequest building_id 3, up_to_level 4",
                          "BuyReduceCooldownTimeRequest _shop_id 7, _cash 0, _item_id 12, "
                          "_item_quantity 2, _research_id 1, _building_id 3",
                          "enough", "SkipDelayOfUpgradeBuildingRequest building_id 3, cash 20",
                          "EditGuildFuncRequest _member_id \"u2\", _func 0",
                          "FetchOpponentInfoRequest _dest_user_id \"u1\", not merged",
                          "QuyAnRequest _hero_id 9"));
  EXPECT_THAT(answers, ElementsAre("no", "refused"));  // this one answers nothing
}

// The record keeps the order, so this also shows that check and question come before the request.
TEST(RequestFunctions, AskBeforeTheySpend) {
  Notes notes;
  NET_BuyHeroItem(1, 50, 2);
  EXPECT_THAT(notes.Told(), ElementsAre("enough", "confirm 50 for 44 titled 12",
                                        "BuyHeroItemRequest _shop_id 1, _cash 50, _hero 2"));
  NET_BuyHeroItem(1, 500, 2);
  EXPECT_THAT(notes.Told(), ElementsAre("not enough"));
  NET_BuyHeroItem(1, 500, 2, {}, false);  // the server will say
  NET_BuyHeroItem(1, 0, 2);
  // Two lines for two calls leave no room for a check or a question beside the requests.
  EXPECT_THAT(notes.Told().size(), 2u);
  // This one looks at the purse even when it shall not ask.
  NET_ChangeHeroAbility(1, 2, 500, {}, false);
  EXPECT_THAT(notes.Told(), ElementsAre("not enough"));
  // This one goes through `ShowCheckUsingCash`, and the false makes it pay in HungBao. `CheckCash`
  // is not asked.
  NET_BuyShopVipItem(6, 20, {}, false);
  EXPECT_THAT(notes.Told(),
              ElementsAre("spend 20 HungBao for 70", "BuyVipItemRequest _shop_id 6, _cash 20"));
  NET_BuyShopVipItem(6, 0, {}, false);
  EXPECT_THAT(notes.Told(), ElementsAre("spend 0 HungBao for 70")) << "nothing goes out";
  notes.confirms = false;
  // The question is the last thing on record, so no request followed it.
  NET_BuyHeroItem(1, 50, 2);
  EXPECT_THAT(notes.Told().back(), "confirm 50 for 44 titled 12");
}

TEST(RequestFunctions, PutWhatTheyGetIntoTheRequestsForm) {
  Notes notes;
  // The gem -1 goes out as 0.
  NET_EquipmentPlaceGem(5, -1, 7, 2);
  // Keeping the value counts only together with keeping the type. With both set the combined flag
  // is true; with the value alone, in the next call, both flags are false.
  NET_PerEquipUpgrade(5, 7, {.materialCount = 3, .keepEffectType = true, .keepEffectVal = true}, 0,
                      {});
  NET_PerEquipUpgrade(5, 7, {.keepEffectVal = true}, 0, {});
  // Building numbers become fields with names: 1 is sent as `tong_tran` and 18 as
  // `giam_che_su_sword`.
  NET_EditStaffBuildings({{1, {12}}, {18, {3, 4}}});
  const std::vector<std::string> told = notes.Told();
  // Stops here if a request is missing, because the lines below index into the list.
  ASSERT_EQ(told.size(), 4u);
  EXPECT_EQ(told[0], "PlaceGemOnItemRequest gem_id 0, equip_id 5, hero_id 7, socket_id 2");
  EXPECT_THAT(told[1],
              testing::HasSubstr("eff_type_only false, _op_2_is_keep_eff_value_and_value true"));
  EXPECT_THAT(told[2],
              testing::HasSubstr("eff_type_only false, _op_2_is_keep_eff_value_and_value false"));
  EXPECT_THAT(told[3], testing::AllOf(testing::HasSubstr("tong_tran [12]"),
                                      testing::HasSubstr("giam_che_su_sword [3, 4]")));
}

TEST(RequestFunctions, FetchABattleOnce) {
  Notes notes;
  PlayerModel& player = PlayerModel::Renew();
  // Starts as true, so the false below can only come from the callback.
  bool came = true;
  NET_PullFightingScript(9, "u1", [&](const auto& script) { came = static_cast<bool>(script); });
  EXPECT_FALSE(came);
  EXPECT_EQ(notes.Told().size(), 1u);
  // The answers of `Notes` bring no script, so one is put in by hand under the fight's id. The
  // second call finds it and sends nothing.
  live::Scripts(player).FightingScripts[9] = Shared<models::FightingScript>::Make();
  NET_PullFightingScript(9, "u1", [&](const auto& script) { came = static_cast<bool>(script); });
  EXPECT_TRUE(came);
  EXPECT_THAT(notes.Told(), IsEmpty());
}

TEST(RequestFunctions, DrawTheLuckyDrawOnlyWithEnoughCash) {
  Notes notes;
  bool told = false;
  // The price of 500 is beyond the purse of 100. The callback still runs, but with a null reply,
  // so callers have to expect one.
  NET_Jackpot(10, 500, [&](const auto& reply) { told = reply == nullptr; });
  EXPECT_TRUE(told);
  EXPECT_THAT(notes.Told(), ElementsAre("not enough"));
  // The delay is handed on to the sender as an option; nothing waits for it here.
  NET_Jackpot(9, 0, {}, false, 300);
  EXPECT_THAT(notes.Told(), ElementsAre("BuyJackpotRequest _jackpot_type 9, _cash 0, in 300 ms"));
}

TEST(RequestFunctions, DeveloperCommandsStayInShippedGames) {
  Notes notes;
  NET_Cheat("gold 1000");
  EXPECT_THAT(notes.Told(), IsEmpty());
  // The same call now goes out, so the switch is looked at on each call.
  notes.developers = true;
  NET_Cheat("gold 1000");
  EXPECT_THAT(notes.Told(), ElementsAre("CheatRequest cheat_cmd \"gold 1000\""));
}

}  // namespace
