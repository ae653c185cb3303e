/*
 * Answers players' requests in the castle war, from enrolling a guild to sending out an army,
 * using items and reading the rankings. Two states are worked on together: the player's own
 * TileBattle at Battle->Coloa, and the War shared by everybody, where his Fighter is found by his
 * id. Open must come first, through GetMap or Watch, because it ties the TileBattle to the current
 * war and enlists whoever does not merely watch. GoOut, UseItem and Buy then go through Own and
 * call War::Share once their changes are in place. KeepWar is bound to no request and drops state
 * left from an earlier war.
 */
#include <algorithm>

#include "data/rules/costs.h"
#include "data/rules/features.h"
#include "realm/messages/coloa_war.h"
#include "realm/models/battle.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/armies.h"
#include "realm/server/castle_war.h"
#include "realm/server/guild_wars.h"
#include "realm/server/people.h"
#include "realm/server/rules/guild.h"
#include "tables/equipment.h"

// What is asked in the war for the castle of Cổ Loa.
namespace realm {
namespace {

using namespace castle_war;

// Counted in seconds: a war starting at 10000 lets its guilds in from 9700, though RequireBegun
// still holds back marching and items until 10000.
constexpr int64_t kGatesOpen = 300;  // before the war begins

void FetchRegistration(Turn& turn, const ask::ColoaFetchRegisterData&) {
  turn.Answer(Registration(turn.realm, turn.player()));
}

void Enrol(Turn& turn, const ask::ColoaRegister&) {
  const auto guild = Guilds(turn.realm).find(turn.player().Communication->GuildId);
  Turn::Require(guild != Guilds(turn.realm).end(),
                "Ngài chưa vào hội nào. Mời ngài mở Bang hội mà xin vào.");
  // The qualified name is needed to tell this from the plain Register below, which takes the list
  // of handlers.
  castle_war::Register(turn.realm, guild->second);
}

void SetForce(Turn& turn, const ask::ColoaSetupForce& asked) {
  TileBattle& own = turn.player().Battle->Coloa;
  own.Force = Accepted(turn.player(), asked.formation);
  KeepArmy(turn.player(), own);
}

// --- The war ---

void Open(Turn& turn, bool watches) {
  War& war = War::Of(turn.realm);
  Player& player = turn.player();
  TileBattle& own = player.Battle->Coloa;
  own.ViewOnly = watches;
  own.Team = player.Communication->GuildId;
  own.Time = war.session.StartTime;
  // std::exchange stores the new id and hands back the old one, so this block runs only at the
  // first opening of a given war. Whoever comes back to the same war keeps his position, time of
  // death and remaining items instead of being equipped again.
  if (std::exchange(own.RoomId, war.session.Id) != war.session.Id) {
    own.Position = kAtHome;
    own.DiedAt = 0;
    EnterWar(player, own, {{kArrows, 5}, {kShelter, 5}, {kDrums, 1}, {kGinseng, 1}});
  }
  if (!watches) war.Enlist(turn.person());
  war.Open(turn.person().id);
  war.Share();
  turn.Answer(war.Whole());
}

void GetMap(Turn& turn, const ask::ColoaGetMap& asked) {
  // Whoever comes from his castle for the first time knows no number yet.
  const War& war = War::Of(turn.realm);
  Turn::Require(asked.room_id == 0 || asked.room_id == war.session.Id, "Trận Cổ Loa này đã xong.");
  Turn::Require(war.TakesPart(turn.player().Communication->GuildId),
                "Hội của ngài không dự trận này.");
  const int64_t opens = war.session.StartTime[0] - kGatesOpen;
  Turn::Require(turn.realm.Clock() >= opens,
                fmt::format("Cổng vào trận Cổ Loa mở lúc {}.", HourOf(opens)));
  Open(turn, false);
}
void Watch(Turn& turn, const ask::ViewColoa&) {
  Open(turn, true);
}

// The person's id is text while fighters are looked up by number, hence the conversion. The
// reference leads into the shared War, so what callers change there is changed for everybody.
Fighter& Own(Turn& turn) {
  Fighter* own = War::Of(turn.realm).Find(std::stoi(turn.person().id));
  Turn::Require(own != nullptr, "Ngài không dự trận này.");
  return *own;
}

void RequireBegun(const Turn& turn, const War& war) {
  Turn::Require(turn.realm.Clock() >= war.session.StartTime[0], "Trận chưa bắt đầu.");
}

// Only an army at home may be changed, since GoOut checks ForceInCombat just once, on leaving.
void SetForceInCombat(Turn& turn, const ask::ColoaSetupForceInCombat& asked) {
  Turn::Require(Own(turn).cell == kAtHome, "Quân đang ở ngoài trận.");
  Player& player = turn.player();
  TileBattle& own = player.Battle->Coloa;
  own.ForceInCombat = Accepted(player, asked.formation, own.Heroes);
}

void ListReserves(Turn& turn, const ask::ColoaGetListDuPhong& asked) {
  ColoaGetListDuPhongResponse answer;
  for (const Fighter& fighter : War::Of(turn.realm).fighters) {
    if (fighter.cell != asked.cell_id) continue;
    answer.ListWarrior.push_back({.UserId = fmt::to_string(fighter.id),
                                  .UserName = fighter.name,
                                  .Power = fighter.power,
                                  .WarlordId = fighter.warlord});
  }
  turn.Answer(answer);
}

void GoOut(Turn& turn, const ask::ColoaXuatChien& asked) {
  War& war = War::Of(turn.realm);
  Fighter& own = Own(turn);
  Player& player = turn.player();
  const TileBattle& state = player.Battle->Coloa;
  RequireBegun(turn, war);
  Turn::Require(own.cell == kAtHome, "Quân của ngài đã ở ngoài trận.");
  // The range is tested first, so that CampOf is asked only about a lane that exists. Cells are
  // numbered lane after lane, and dividing by kLane gives the lane.
  Turn::Require(asked.cell_id >= 0 && asked.cell_id < kLanes * kLane &&
                    asked.cell_id == CampOf(asked.cell_id / kLane, war.SideOf(own)),
                "Đây không phải trại của phe mình.");
  RequireArmy(March(player, state.ForceInCombat));
  // The rest still holds in the very second of back_at. Skipping it is priced by how far into the
  // war he died: with a start at 10000 and a death at 10600, fought is 600, and a DiedAt of 0 is
  // raised to 0 seconds. skip_cash only chooses between cash and gold; its amount is not used.
  if (own.back_at >= turn.realm.Clock()) {
    Turn::Require(asked.is_skip, "Còn phải nghỉ một lúc nữa.");
    const int64_t fought = std::max<int64_t>(0, state.DiedAt - war.session.StartTime[0]);
    if (asked.skip_cash > 0) {
      PayCash(player, DataHelper::CoLoa_CostRebornCash(fought));
    } else {
      Pay(player, resource::kGold, DataHelper::CoLoa_CostRebornGold(fought, player.Game->Level));
    }
  }
  own.back_at = 0;
  own.cell = asked.cell_id;
  war.Share();
}

// Arrows at an enemy, or shelter for one of his own side.
void AimItem(War& war, const Fighter& own, int32_t item, int32_t whom, int64_t now) {
  constexpr int32_t kProtected = 30, kWound = 300;
  Fighter* target = war.Find(whom);
  Turn::Require(target != nullptr && target->cell != kAtHome && !IsCamp(target->cell),
                "Quân ấy không còn trên đường.");
  // This stops shelter as well as arrows, so protection cannot be prolonged before it runs out.
  Turn::Require(!war.IsSheltered(whom), "Người này đang được che chở.");
  const bool enemy = war.SideOf(*target) != war.SideOf(own);
  // Arrows need an enemy and the other item needs a friend. Arrows at a friend compare false with
  // true and are refused, with the message that this is one's own army.
  Turn::Require(enemy == (item == kArrows), enemy ? "Đây là quân địch." : "Đây là quân mình.");
  if (enemy) {
    war.Weaken(*target, kWound);
  } else {
    war.session.BuffBaoHo[whom] = static_cast<int32_t>(now) + kProtected;
  }
}

void UseItem(Turn& turn, const ask::ColoaUseItem& asked) {
  constexpr int32_t kCheered = 60;
  War& war = War::Of(turn.realm);
  Fighter& own = Own(turn);
  TileBattle& state = turn.player().Battle->Coloa;
  const auto now = static_cast<int32_t>(turn.realm.Clock());
  RequireBegun(turn, war);
  Turn::Require(state.Items[asked.item_id] > 0, "Ngài không còn món này.");
  Turn::Require(state.UseItemsDelay[asked.item_id] <= now,
                "Món này vừa dùng xong, phải chờ một lúc mới dùng lại được.");
  if (asked.item_id == kDrums) {
    own.cheered_to = now + kCheered;
  } else if (asked.item_id == kGinseng) {
    own.strong = kFresh;
  } else {
    Turn::Require(!asked.option.empty(), "Chưa nhắm vào ai.");
    AimItem(war, own, asked.item_id, asked.option[0], now);
  }
  // The item is used up and its delay begun only after the effect went through, so a badly aimed
  // item costs nothing.
  --state.Items[asked.item_id];
  // The wait comes from the item's own row. If Params[0] were 60, an item used at 1000 could be
  // used again at 1060 exactly.
  state.UseItemsDelay[asked.item_id] = now + RowOf<tables::ItemInfo>(asked.item_id).Params[0];
  war.Share();
}

void Buy(Turn& turn, const ask::ColoaBuyItem& asked) {
  turn.Answer(SellForWar(turn.player(), turn.player().Battle->Coloa, Own(turn).merit, asked.shop_id,
                         asked.quantity, asked.cash));
  War::Of(turn.realm).Share();
}

void FetchRanking(Turn& turn, const ask::ColoaTop& asked) {
  War& war = War::Of(turn.realm);
  ColoaTopResponse answer{.DataVersion = war.session.DataVersion};
  // A client that already holds this version gets the version back with an empty list.
  if (asked.data_version != answer.DataVersion) {
    answer.TopArray = war.Ranking(asked.top_id);
  }
  turn.Answer(answer);
}
void FetchLastRanking(Turn& turn, const ask::ColoaLastTop& asked) {
  turn.Answer(ColoaTopResponse{.TopArray = War::Of(turn.realm).LastRanking(asked.top_id)});
}

void PullScript(Turn& turn, const ask::ColoaPullFightingScript& asked) {
  const auto& scripts = War::Of(turn.realm).scripts;
  const auto found = scripts.find(asked.script_id);
  Turn::Require(found != scripts.end(), "Trận này đã lâu, không ai còn nhớ.");
  turn.Answer(ColoaPullFightingScriptResponse{.Script = SeenBy(turn.person(), found->second)});
}

// Who takes no part may watch.
void KeepWar(Realm& realm, Person& person, int64_t) {
  constexpr int32_t kLeastLevel = 7;
  Player& player = person.player;
  TileBattle& own = player.Battle->Coloa;
  if (person.session.empty()) return;
  const War& war = War::Of(realm);
  // A RoomId from another war is cleared, and without a room the player is a watcher until Open
  // says otherwise. Both steps stand before the level test, so they reach low levels too.
  if (own.RoomId != war.session.Id) own.RoomId = 0;
  if (own.RoomId == 0) own.ViewOnly = true;
  if (player.Game->Level < kLeastLevel) return;
  // Whose guild takes part sees when it begins.
  own.Time =
      war.TakesPart(player.Communication->GuildId) ? war.session.StartTime : std::vector<int64_t>();
  player.Game->GameFeature |= feature::kCoLoaWar;
  KeepArmy(player, own);
}
const bool kPassing = RegisterPassing(KeepWar);

// The handlers are hidden in the unnamed namespace, so one left out of this list cannot be reached
// from elsewhere.
const bool kRules =
    Register({FetchRegistration, Enrol, SetForce, GetMap, Watch, SetForceInCombat, ListReserves,
              GoOut, UseItem, Buy, FetchRanking, FetchLastRanking, PullScript});

}  // namespace
}  // namespace realm
