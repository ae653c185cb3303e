#include "data/rules/contests.h"
#include "data/rules/costs.h"
#include "data/rules/features.h"
#include "realm/messages/tile_war.h"
#include "realm/models/battle.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/models/tile_war.h"
#include "realm/server/guild_wars.h"
#include "realm/server/tile_war.h"
#include "tables/equipment.h"
#include "wars/thanhdam/tile_grid.h"

// What is asked in the ThanhDam war.
namespace realm {
namespace {

using namespace tile_war;

enum Item { kNhanSam = 61, kThanHanh, kChatDoc, kDongHo };

// --- Before the war ---

void FetchRooms(Turn& turn, const ask::TdcFetchRooms&) {
  turn.Answer(Rooms(turn.realm));
}

void SetForce(Turn& turn, const ask::TdcSetupForce& asked) {
  DrawUpForWar(turn.person(), turn.player().Battle->Tdc, asked.formation);
}

void Enrol(Turn& turn, const ask::TdcRegister& asked) {
  const TileBattle& own = turn.player().Battle->Tdc;
  RequireRank(*turn.player().Game, kFromLevel);
  Turn::Require(own.RoomId == 0, "Ngài đã ghi danh rồi.");
  Turn::Require(MembersOf(turn.realm, asked.room_id) < kFull, "Bãi chiến này đã đủ người.");
  RequireArmy(March(turn.player(), own.Force));
  const int64_t now = turn.realm.Clock();
  constexpr int64_t kLastEntry = 240;  // seconds before its end
  Turn::Require(now < StartOf(asked.room_id, now) + kWar - kLastEntry,
                "Trận này sắp xong, không kịp ra quân nữa. Mời ngài chọn giờ khác.");
  Join(turn.realm, turn.player(), asked.room_id);
  turn.realm.Push(push::kTileWarRooms, Rooms(turn.realm));
}

// Each time a war is over its room begins anew, an hour after the last time.
void TellHours(Realm& realm, int64_t now) {
  static int64_t first = 0;
  int64_t next = StartOf(1, now);
  for (int32_t room = 2; room <= kRooms; ++room) next = std::min(next, StartOf(room, now));
  if (std::exchange(first, next) != next) realm.Push(push::kTileWarRooms, Rooms(realm));
}

// Who has never registered, or has fought already, may watch the others.
void KeepRooms(Realm& realm, Person& person, int64_t now) {
  TellHours(realm, now);
  TileBattle& own = person.player.Battle->Tdc;
  if (own.RoomId > 0 && (own.Time.size() < 2 || own.Time[1] + kStep < now)) {
    if (own.Time.size() == 2 && !own.Heroes.empty()) War::EndLate(realm, person);
    own.RoomId = 0;
  }
  own.ViewOnly = own.RoomId == 0;
  if (person.player.Game->Level < kFromLevel) return;
  person.player.Game->GameFeature |= feature::kThanhDamWar;
  KeepArmy(person, own);
  constexpr int64_t kJustBegun = 60;
  const bool missed = own.RoomId > 0 && own.Heroes.empty();  // they come with him
  if (!missed || now < own.Time[0] || now >= own.Time[0] + kJustBegun) return;
  RemindOf(
      realm, person, "tile war", own.Time[0],
      "Trận Thanh Đàm đã khai chiến, quân mình đang đợi ngài: mời ngài vào Thi tài, Thanh Đàm!");
}

// --- The war ---

War& Own(Turn& turn) {
  const int32_t room = turn.player().Battle->Tdc.RoomId;
  Turn::Require(room > 0, "Ngài không dự trận này.");
  return War::Of(turn.realm, room);
}
Fighter& Self(Turn& turn, War& war) {
  const int64_t now = turn.realm.Clock();
  Turn::Require(war.Runs(now), now < war.map.StartAt ? "Trận chưa bắt đầu." : "Trận vừa tan.");
  return war.Enlist(turn.person());
}

void GetMap(Turn& turn, const ask::TdcGetMap&) {
  // Who was away at its end comes back to it.
  Turn::Require(turn.player().Battle->Tdc.RoomId > 0,
                "Trận Thanh Đàm này đã xong. Kết quả nằm trong thư của ngài.");
  War& war = Own(turn);
  Player& player = turn.player();
  TileBattle& own = player.Battle->Tdc;
  if (own.Heroes.empty()) {
    own.UseItemsDelay.clear();
    own.CongHuan = own.PeakCongHuan = 0;
    EnterWar(turn.person(), own, {{kNhanSam, 2}, {kThanHanh, 1}, {kChatDoc, 2}, {kDongHo, 1}});
    turn.realm.After(0, [&realm = turn.realm, &person = turn.person()] {
      realm.Push(
          push::kTileWarNews,
          {.Msg = "Mời ngài chạm vào quân mình, rồi chạm một ô đang sáng để sang đó hay đánh."},
          &person);
    });
  }
  war.ShowSelf(own, war.Enlist(turn.person()));
  turn.realm.After(1, [&realm = turn.realm, id = std::stoi(turn.person().id), room = own.RoomId] {
    War& war = War::Of(realm, room);  // what has happened while he was away
    war.TellOfBlows(realm, id);
    war.TellOfDefeat(realm, id);
  });
  constexpr double kAfterDefeat = 2;  // which outdates what he has heard of his army before
  turn.realm.After(kAfterDefeat,
                   [&realm = turn.realm, id = std::stoi(turn.person().id), room = own.RoomId] {
                     War::Of(realm, room).TellOfMerit(realm, id);
                   });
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
                own.tile != War::BaseOf(own.team) ? "Chỉ sang được ô kề bên."
                : own.defeat.empty() ? "Quân ngài đang ở trại, từ đó chỉ sang được ô kề bên."
                                     : own.defeat + ". Từ trại chỉ sang được ô kề bên.");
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
  if (asked.mission_id != 0) war.RequireFoe(asked.tile_id);
  TileBrief& tile = war.map.BriefTiles[asked.tile_id];
  (own.team == kTeamA ? tile.MissionA : tile.MissionB) = asked.mission_id;
  const char* told = asked.mission_id == 0 ? "Đã bỏ lệnh ở ô {}."
                     : war.On(asked.tile_id, own.team).empty()
                         ? "Đã truyền lệnh: quân mình ở cạnh ô {} sẽ tới."
                         : "Ô {} đang có quân mình. Khi nào trống, đội ở cạnh sẽ tới.";
  turn.realm.Push(push::kTileWarNews,
                  {.Msg = fmt::format(fmt::runtime(told), PlaceOf(asked.tile_id))}, &turn.person());
  war.Share(turn.realm);
}

void SetForceInCombat(Turn& turn, const ask::TdcSetupForceInCombat& asked) {
  War& war = Own(turn);
  Fighter& fighter = war.Enlist(turn.person());
  Turn::Require(TileGrid::IsCellBase(fighter.tile),
                "Về doanh trại của mình mới đổi được thế trận.");
  fighter.power = DrawUpInWar(turn.person(), turn.player().Battle->Tdc, asked.formation);
  fighter.left.clear();  // they stand elsewhere now
}

// --- Items ---

void AimItem(Turn& turn, War& war, Fighter& own, int32_t item, int32_t tile) {
  constexpr int32_t kPoison = 350, kLocked = 40, kMerit = 10;
  const TileBrief& target = war.map.BriefTiles[tile];
  const auto tell = [&turn](const std::string& news) {
    turn.realm.Push(push::kTileWarNews, {.Msg = news}, &turn.person());
  };
  if (item == kThanHanh) {
    Turn::Require(target.Owner == own.team, "Ô này không phải của quân mình.");
    own.tile = tile;
    own.defeat.clear();
    own.used.push_back({item, own.id, turn.realm.Clock()});
    return tell(fmt::format("Đã tới ô {}.", PlaceOf(tile)));
  }
  const std::vector<Fighter*> enemies = war.On(tile, 3 - own.team);
  Turn::Require(TileGrid::IsWithinStep(own.tile, tile) && !enemies.empty(),
                "Quân địch không còn ở ô ấy. Món này vẫn còn, mời ngài chọn ô khác.");
  Fighter& enemy = *enemies.front();
  TileBattleLog& line = war.Note(own, tile, enemy.name, enemy.title);
  line.ItemId = item;
  line.AttackText = 5;
  line.DefendText = 6;
  line.AttCongHuan = kMerit;
  war.Earn(own, kMerit);
  const std::string whom = fmt::format("{} ở ô {}", enemy.name, PlaceOf(tile));
  if (item == kChatDoc) {
    const int32_t lost = std::min(kPoison, enemy.strong);
    const bool stands = war.Weaken(turn.realm, enemy, kPoison, own.name, enemy.tile);
    tell(fmt::format("Lá ngón làm {} mất {} sinh lực, {}.", whom, lost,
                     stands ? fmt::format("còn {}", enemy.strong) : "phải lui về trại"));
    if (stands) war.TellOfBlow(turn.realm, enemy, lost, own.name);
    return;
  }
  enemy.used.push_back({item, own.id, turn.realm.Clock()});
  enemy.lock_to = std::max(enemy.lock_to, turn.realm.Clock()) + kLocked;
  enemy.last = Fought;
  tell(fmt::format("Khóa đồng giữ chân {} thêm {} giây.", whom, kLocked));
}

void UseItem(Turn& turn, const ask::TdcUseItem& asked) {
  War& war = Own(turn);
  Fighter& own = Self(turn, war);
  TileBattle& state = turn.player().Battle->Tdc;
  const auto now = static_cast<int32_t>(turn.realm.Clock());
  const int32_t item = asked.item_id;
  Turn::Require(state.Items[item] > 0, "Ngài không còn món này.");
  Turn::Require(state.UseItemsDelay[item] < now,
                "Món này vừa dùng xong, phải chờ một lúc mới dùng lại được.");
  if (item == kNhanSam) {
    Turn::Require(own.strong < kFresh, "Quân của ngài đang sung sức, hãy để dành món này.");
    own.Rest();
    own.used.push_back({item, own.id, now});
  } else {
    Turn::Require(!asked.option.empty() && TileGrid::IsValidCellId(asked.option[0], true),
                  "Chưa nhắm vào ô nào.");
    AimItem(turn, war, own, item, asked.option[0]);
  }
  own.ForgetBlows();
  --state.Items[item];
  state.UseItemsDelay[item] = now + RowOf<tables::ItemInfo>(item).Params[0];
  war.Share(turn.realm);
}

void Buy(Turn& turn, const ask::TdcBuyItem& asked) {
  War& war = Own(turn);
  Fighter& own = war.Enlist(turn.person());
  TileBattle& state = turn.player().Battle->Tdc;
  turn.Answer(
      SellForWar(turn.person(), state, own.merit, asked.shop_id, asked.quantity, asked.cash));
  war.ShowSelf(state, own);
}

// --- What is asked about it ---

void FetchRanking(Turn& turn, const ask::TdcPullTop& asked) {
  const War& war = War::Of(turn.realm, asked.room_id);
  TdcPullTopResponse answer{.DataVersion = static_cast<int32_t>(war.map.DataVersion)};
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

const bool kRules =
    Register({FetchRooms, SetForce, Enrol, GetMap, Watch, LookAtTile, Move, GiveMission,
              SetForceInCombat, UseItem, Buy, FetchRanking, FetchLastRanking, PullScript}) &&
    RegisterPassing(KeepRooms);

}  // namespace
}  // namespace realm
