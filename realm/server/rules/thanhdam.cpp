/*
 * Answers what players ask of the ThanhDam war: enrolling, moving, using items, shopping and
 * reading the rankings. Requests that act in a war find it by the RoomId kept with the player,
 * while those that merely look take the room from the request. Handlers such as Move and UseItem
 * change the war first and then call Share on it; a failed Require ends the request before that.
 * KeepRooms, registered apart, lets go of a war that is over, so that the player may enrol again.
 */
#include "data/rules/costs.h"
#include "data/rules/features.h"
#include "realm/messages/tile_war.h"
#include "realm/models/battle.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/models/tile_war.h"
#include "realm/server/armies.h"
#include "realm/server/guild_wars.h"
#include "realm/server/people.h"
#include "realm/server/tile_war.h"
#include "tables/equipment.h"
#include "wars/thanhdam/tile_grid.h"

// What is asked in the ThanhDam war.
namespace realm {
namespace {

using namespace tile_war;

constexpr int64_t kAfter = 3;  // seconds until its end has been told
// Counted on from 61, so 62, 63 and 64 follow. The numbers are also the item ids of the tables and
// the keys of Items and UseItemsDelay, so a new name can't be put in between.
enum Item { kNhanSam = 61, kThanHanh, kChatDoc, kDongHo };

// --- Before the war ---

void FetchRooms(Turn& turn, const ask::TdcFetchRooms&) {
  turn.Answer(Rooms(turn.realm));
}

void SetForce(Turn& turn, const ask::TdcSetupForce& asked) {
  TileBattle& own = turn.player().Battle->Tdc;
  own.Force = Accepted(turn.player(), asked.formation);
  KeepArmy(turn.player(), own);
}

void Enrol(Turn& turn, const ask::TdcRegister& asked) {
  const TileBattle& own = turn.player().Battle->Tdc;
  RequireRank(*turn.player().Game, kFromLevel);
  Turn::Require(own.RoomId == 0, "Ngài đã ghi danh rồi.");
  Turn::Require(MembersOf(turn.realm, asked.room_id) < kFull, "Bãi chiến này đã đủ người.");
  RequireArmy(March(turn.player(), own.Force));
  Join(turn.realm, turn.player(), asked.room_id);
  turn.realm.Push(push::kTileWarRooms, Rooms(turn.realm));
}

// Who has never registered, or has fought already, may watch the others.
void KeepRooms(Realm&, Person& person, int64_t now) {
  TileBattle& own = person.player.Battle->Tdc;
  // Time[1] is taken as the end: with 1000 there, the room is still kept at 1003 and let go at
  // 1004. With fewer than two times there is no end to wait for, and the room goes at once.
  if (own.RoomId > 0 && (own.Time.size() < 2 || own.Time[1] + kAfter < now)) own.RoomId = 0;
  own.ViewOnly = own.RoomId == 0;
  if (person.player.Game->Level < kFromLevel) return;
  person.player.Game->GameFeature |= feature::kThanhDamWar;
  KeepArmy(person.player, own);
}

// --- The war ---

War& Own(Turn& turn) {
  const int32_t room = turn.player().Battle->Tdc.RoomId;
  Turn::Require(room > 0, "Ngài không dự trận này.");
  return War::Of(turn.realm, room);
}
// Move, GiveMission and UseItem come through here and so have to wait for StartAt; at that very
// second they may act. GetMap, Buy and SetForceInCombat call Enlist themselves and are answered
// earlier, too.
Fighter& Self(Turn& turn, War& war) {
  Turn::Require(turn.realm.Clock() >= war.map.StartAt, "Trận chưa bắt đầu.");
  return war.Enlist(turn.person());
}

void GetMap(Turn& turn, const ask::TdcGetMap&) {
  War& war = Own(turn);
  TileBattle& own = turn.player().Battle->Tdc;
  // Heroes that are already there mean he has entered before: asking for the map again then hands
  // out no second set of items.
  if (own.Heroes.empty()) {  // they come with him
    EnterWar(turn.player(), own, {{kNhanSam, 2}, {kThanHanh, 1}, {kChatDoc, 2}, {kDongHo, 1}});
  }
  war.Enlist(turn.person());
  war.Share(turn.realm);
  turn.Answer(war.ShowTo(turn.person().id));
}

void Watch(Turn& turn, const ask::ViewTdc& asked) {
  War& war = War::Of(turn.realm, asked.room_id);
  turn.player().Battle->Tdc.Team = war.map.TeamAId;  // whose colours he sees as his own
  turn.Answer(war.ShowTo(turn.person().id));
}

void LookAtTile(Turn& turn, const ask::TdcGetTile& asked) {
  Turn::Require(TileGrid::IsValidCellId(asked.tile_index, false), "Không có ô này.");
  War& war = War::Of(turn.realm, asked.room_id);
  turn.Answer(TdcGetTileResponse{.TileData = BlobAgain(war.LookAt(asked.tile_index))});
}

// Who is in a hurry pays: for new troops after a defeat, else for being faster.
void SkipWait(Turn& turn, const War& war, const Fighter& own, int32_t cash) {
  // Keys into Price->Prices. With the list that PriceList gives, a skipped move costs 10 and
  // another action 15.
  constexpr int32_t kMovePrice = 13, kActionPrice = 14;
  Player& player = turn.player();
  const int64_t lived = own.died_at - war.map.StartAt;
  if (own.last == Defeated) {
    if (cash > 0) return PayCash(player, DataHelper::TileBattleCostRebornCash(lived));
    return Pay(player, resource::kGold,
               DataHelper::TileBattleCostRebornGold(lived, player.Game->Level));
  }
  const bool moved = own.last == Moved;
  if (cash > 0) return PayCash(player, player.Price->Prices[moved ? kMovePrice : kActionPrice]);
  PayTurns(player, moved ? 5 : 10, turn.realm.Clock());
}

void Move(Turn& turn, const ask::TdcMove& asked) {
  War& war = Own(turn);
  Fighter& own = Self(turn, war);
  const int32_t tile = asked.tile_index;
  Turn::Require(TileGrid::IsValidCellId(tile, true) && tile != own.tile &&
                    TileGrid::IsWithinStep(own.tile, tile),
                "Chỉ sang được ô kề bên.");
  // The last second of a lock still counts: with lock_to at 500 he waits at 500 and is free at
  // 501. SkipWait is settled before Go moves him.
  if (own.lock_to >= turn.realm.Clock()) {
    Turn::Require(asked.is_skip, "Còn phải chờ một lúc nữa.");
    SkipWait(turn, war, own, asked.skip_cash);
  }
  TdcMoveResponse answer;
  if (auto script = war.Go(turn.realm, own, tile)) answer.Script = std::move(*script);
  war.Share(turn.realm);
  turn.Answer(answer);
}

void GiveMission(Turn& turn, const ask::TdcMakeMission& asked) {
  constexpr int32_t kMostLeaderTitle = 2, kMissions = 4;
  War& war = Own(turn);
  const Fighter& own = Self(turn, war);
  Turn::Require(own.title <= kMostLeaderTitle, "Chỉ người chỉ huy đặt được lệnh.");
  Turn::Require(TileGrid::IsValidCellId(asked.tile_id, true) && asked.mission_id >= 0 &&
                    asked.mission_id < kMissions,
                "Không có lệnh này.");
  // Both teams' orders lie side by side on a tile, so one side's never overwrites the other's.
  TileBrief& tile = war.map.BriefTiles[asked.tile_id];
  (own.team == kTeamA ? tile.MissionA : tile.MissionB) = asked.mission_id;
  war.Share(turn.realm);
}

void SetForceInCombat(Turn& turn, const ask::TdcSetupForceInCombat& asked) {
  Turn::Require(TileGrid::IsCellBase(Own(turn).Enlist(turn.person()).tile),
                "Về doanh trại của mình mới đổi được thế trận.");
  TileBattle& own = turn.player().Battle->Tdc;
  own.ForceInCombat = Accepted(turn.player(), asked.formation, own.Heroes);
}

// --- Items ---

void AimItem(War& war, Fighter& own, int32_t item, int32_t tile, int64_t now) {
  constexpr int32_t kPoison = 350, kLocked = 40, kMerit = 10;
  // He goes to a tile of his own side however far away, as no step is checked, and without a line
  // in the log or any merit.
  if (item == kThanHanh) {
    Turn::Require(war.map.BriefTiles[tile].Owner == own.team, "Ô này không phải của quân mình.");
    own.tile = tile;
    return;
  }
  // The two teams' numbers add up to 3, so this is the other side: 3 - 1 = 2 and 3 - 2 = 1.
  const std::vector<Fighter*> enemies = war.On(tile, 3 - own.team);
  Turn::Require(TileGrid::IsWithinStep(own.tile, tile) && !enemies.empty(),
                "Quân địch không còn ở ô ấy.");
  Fighter& enemy = *enemies.front();
  TileBattleLog& line = war.Note(own, tile, enemy.name, enemy.title);
  line.ItemId = item;
  line.AttackText = 5;
  line.DefendText = 6;
  line.AttCongHuan = kMerit;
  war.Earn(own, kMerit);
  if (item == kChatDoc) return war.Weaken(enemy, kPoison);
  // A lock still running is lengthened, a past one starts from now: at 1000, a lock to 1030
  // becomes 1070 and one to 900 becomes 1040.
  enemy.lock_to = std::max(enemy.lock_to, now) + kLocked;
}

void UseItem(Turn& turn, const ask::TdcUseItem& asked) {
  War& war = Own(turn);
  Fighter& own = Self(turn, war);
  TileBattle& state = turn.player().Battle->Tdc;
  const auto now = static_cast<int32_t>(turn.realm.Clock());
  const int32_t item = asked.item_id;
  Turn::Require(state.Items[item] > 0, "Ngài không còn món này.");
  // The delay holds the moment it ends, and that very second is still refused.
  Turn::Require(state.UseItemsDelay[item] < now,
                "Món này vừa dùng xong, phải chờ một lúc mới dùng lại được.");
  if (item == kNhanSam) {
    own.strong = kFresh;
  } else {
    Turn::Require(!asked.option.empty() && TileGrid::IsValidCellId(asked.option[0], true),
                  "Chưa nhắm vào ô nào.");
    AimItem(war, own, item, asked.option[0], now);
  }
  // Taken last: when AimItem refuses the target, the item is neither spent nor delayed.
  --state.Items[item];
  state.UseItemsDelay[item] = now + RowOf<tables::ItemInfo>(item).Params[0];
  war.Share(turn.realm);
}

void Buy(Turn& turn, const ask::TdcBuyItem& asked) {
  War& war = Own(turn);
  turn.Answer(SellForWar(turn.player(), turn.player().Battle->Tdc, war.Enlist(turn.person()).merit,
                         asked.shop_id, asked.quantity, asked.cash));
  war.Share(turn.realm);
}

// --- What is asked about it ---

void FetchRanking(Turn& turn, const ask::TdcPullTop& asked) {
  const War& war = War::Of(turn.realm, asked.room_id);
  TdcPullTopResponse answer{.DataVersion = static_cast<int32_t>(war.map.DataVersion)};
  // Who already has this version gets an empty TopArray with the same number, and can keep the
  // list he has.
  if (asked.data_version != answer.DataVersion) {
    answer.TopArray = war.Ranking(asked.team_id == war.map.TeamAId ? kTeamA : kTeamB);
  }
  turn.Answer(answer);
}
void FetchLastRanking(Turn& turn, const ask::TdcPullLastTop& asked) {
  turn.Answer(TdcPullTopResponse{.TopArray = War::LastRanking(turn.realm, asked.team_id)});
}

void PullScript(Turn& turn, const ask::TdcPullScript& asked) {
  const auto& scripts = War::Of(turn.realm, asked.room_id).scripts;
  const auto found = scripts.find(asked.script_id);
  Turn::Require(found != scripts.end(), "Trận này đã lâu, không ai còn nhớ.");
  turn.Answer(TdcPullScriptResponse{.Script = SeenBy(turn.person(), found->second)});
}

// Set when the program starts, which is what registers the handlers; one that is missing from the
// list can't be reached. KeepRooms is registered only if Register has returned true.
const bool kRules =
    Register({FetchRooms, SetForce, Enrol, GetMap, Watch, LookAtTile, Move, GiveMission,
              SetForceInCombat, UseItem, Buy, FetchRanking, FetchLastRanking, PullScript}) &&
    RegisterPassing(KeepRooms);

}  // namespace
}  // namespace realm
