#include <algorithm>

#include "data/rules/costs.h"
#include "data/rules/features.h"
#include "realm/messages/chat.h"
#include "realm/messages/coloa_war.h"
#include "realm/models/battle.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/castle_war.h"
#include "realm/server/guild_wars.h"
#include "tables/equipment.h"

// What is asked in the war for the castle of Cổ Loa.
namespace realm {
namespace {

using namespace castle_war;

constexpr int64_t kGatesOpen = 300;  // before the war begins

void FetchRegistration(Turn& turn, const ask::ColoaFetchRegisterData&) {
  turn.Answer(Registration(turn.realm, turn.player()));
}

void Enrol(Turn& turn, const ask::ColoaRegister&) {
  const auto guild = Guilds(turn.realm).find(turn.player().Communication->GuildId);
  Turn::Require(guild != Guilds(turn.realm).end(),
                "Ngài chưa vào hội nào. Mời ngài mở Bang hội mà xin vào.");
  castle_war::Register(turn.realm, guild->second);
}

void SetForce(Turn& turn, const ask::ColoaSetupForce& asked) {
  DrawUpForWar(turn.person(), turn.player().Battle->Coloa, asked.formation);
}

// --- The war ---

void Open(Turn& turn, bool watches) {
  War& war = War::Of(turn.realm);
  Player& player = turn.player();
  TileBattle& own = player.Battle->Coloa;
  const bool comes = own.RoomId != war.session.Id;
  own.RoomId = war.session.Id;
  own.ViewOnly = watches;
  own.Team = player.Communication->GuildId;
  own.Time = war.session.StartTime;
  if (comes) {
    own.Position = kAtHome;
    own.LockTo = own.DiedAt = 0;
    own.CongHuan = own.PeakCongHuan = 0;
    own.UseItemsDelay = {{kArrows, 0}, {kShelter, 0}};
    EnterWar(turn.person(), own, {{kArrows, 5}, {kShelter, 5}, {kDrums, 1}, {kGinseng, 1}});
  }
  war.Open(turn.person().id);  // which may begin it, with him as he is now
  if (!watches) war.Enlist(turn.person());
  war.ShowSelves();
  if (!comes) {  // what has happened while he was away
    turn.realm.After(1, [&realm = turn.realm, id = std::stoi(turn.person().id)] {
      War::Of(realm).TellOfDefeat(id);
    });
  }
  turn.Answer(war.Whole());
}

void GetMap(Turn& turn, const ask::ColoaGetMap& asked) {
  // Whoever comes from his castle for the first time knows no number yet.
  const War& war = War::Of(turn.realm);
  Turn::Require(asked.room_id == 0 || asked.room_id == war.session.Id,
                "Trận Cổ Loa này đã xong. Kết quả nằm trong thư của ngài.");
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

Fighter& Own(Turn& turn) {
  Fighter* own = War::Of(turn.realm).Find(std::stoi(turn.person().id));
  Turn::Require(own != nullptr, "Ngài không dự trận này.");
  return *own;
}

void SetForceInCombat(Turn& turn, const ask::ColoaSetupForceInCombat& asked) {
  Fighter& fighter = Own(turn);
  Turn::Require(fighter.cell == kAtHome, "Quân đang ở ngoài trận.");
  fighter.power = DrawUpInWar(turn.person(), turn.player().Battle->Coloa, asked.formation);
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
  const int64_t now = turn.realm.Clock();
  const int32_t side = war.SideOf(own.guild);
  Turn::Require(war.runs, "Trận chưa bắt đầu.");
  Turn::Require(own.cell == kAtHome, "Quân của ngài đã ở ngoài trận.");
  Turn::Require(asked.cell_id >= 0 && asked.cell_id < kCells &&
                    asked.cell_id == CampOf(asked.cell_id / kLane, side),
                "Đây không phải trại của phe mình.");
  RequireArmy(March(player, state.ForceInCombat));
  if (own.back_at >= now) {
    Turn::Require(asked.is_skip, "Còn phải nghỉ một lúc nữa.");
    const int64_t fought = std::max<int64_t>(0, state.DiedAt - war.session.StartTime[0]);
    if (asked.skip_cash > 0) {
      PayCash(player, DataHelper::CoLoa_CostRebornCash(fought));
    } else {
      Pay(player, resource::kGold, DataHelper::CoLoa_CostRebornGold(fought, player.Game->Level));
    }
  }
  own.back_at = now;
  own.defeat.clear();
  own.Rest();
  own.cell = asked.cell_id;
  war.ShowSelves();
  war.Share();
  turn.realm.After(1, [&realm = turn.realm, id = own.id] { War::Of(realm).TellOfPlace(id); });
}

// Arrows at an enemy, or shelter for one of his own side.
void AimItem(Turn& turn, War& war, const Fighter& own, int32_t item, int32_t whom) {
  constexpr int32_t kProtected = 30;
  int32_t& rests_until = turn.player().Battle->Coloa.UseItemsDelay[item];
  const auto now = static_cast<int32_t>(turn.realm.Clock());
  Turn::Require(rests_until <= now, "Món này vừa dùng xong, phải chờ một lúc mới dùng lại được.");
  Fighter* target = war.Find(whom);
  Turn::Require(target != nullptr && target->cell != kAtHome && !IsCamp(target->cell),
                "Quân ấy không còn trên đường. Món này vẫn còn, mời ngài chọn đội khác.");
  const bool enemy = war.SideOf(target->guild) != war.SideOf(own.guild);
  if (item == kArrows) {
    Turn::Require(enemy, "Đây là quân mình.");
    Turn::Require(war.session.BuffBaoHo[target->id] < now, "Người này đang được che chở.");
    war.Shoot(own, *target);
  } else {
    Turn::Require(!enemy, "Đây là quân địch.");
    Turn::Require(war.session.BuffBaoHo[target->id] < now, "Người này đang được che chở rồi.");
    war.session.BuffBaoHo[target->id] = now + kProtected;
    target->used.push_back({kShelter, own.id, now});
    war.Share();
    war.TellOfShelter(own, *target, kProtected);
  }
  // It rests only after it was used, then it lies ready until the next time.
  const int32_t rest = RowOf<tables::ItemInfo>(item).Params[0], until = now + rest;
  rests_until = until;
  turn.realm.After(rest, [&realm = turn.realm, id = turn.person().id, item, until] {
    Person* person = realm.Find(id);
    if (person == nullptr) return;
    int32_t& rests = person->player.Battle->Coloa.UseItemsDelay[item];
    if (rests == until) rests = 0;  // one that came back may have been used again since
  });
}

void UseItem(Turn& turn, const ask::ColoaUseItem& asked) {
  War& war = War::Of(turn.realm);
  Fighter& own = Own(turn);
  TileBattle& state = turn.player().Battle->Coloa;
  const auto now = static_cast<int32_t>(turn.realm.Clock());
  const int32_t item = asked.item_id;
  Turn::Require(war.runs, "Trận chưa bắt đầu.");
  Turn::Require(state.Items[item] > 0, "Ngài không còn món này.");
  Turn::Require(item != kGinseng || own.cell != kAtHome,
                "Quân chỉnh đốn xong là lại đủ sức, hãy để dành món này.");
  if (item == kArrows || item == kShelter) {
    Turn::Require(!asked.option.empty(), "Chưa nhắm vào ai.");
    AimItem(turn, war, own, item, asked.option[0]);
  } else {
    Turn::Require(state.UseItemsDelay[item] < now,
                  "Món này vừa dùng xong, phải chờ một lúc mới dùng lại được.");
    Turn::Require(item != kGinseng || own.strong < kFresh,
                  "Quân của ngài đang sung sức, hãy để dành món này.");
    Turn::Require(item != kDrums || own.cheered_to != kFromNextFight,
                  "Trống đã giục sẵn cho trận kế tiếp, hãy để dành món này.");
    if (item == kDrums) {
      Turn::Require(own.cell != kAtHome || own.back_at < war.session.StartTime[1],
                    "Trận sẽ tan trước khi quân ngài nghỉ xong: hãy để dành món này.");
      own.cheered_to = kFromNextFight;  // its time runs from then on
    } else {
      state.UseItemsDelay[item] = now + RowOf<tables::ItemInfo>(item).Params[0];
      own.Rest();
      own.used.push_back({kGinseng, own.id, now});
    }
  }
  --state.Items[item];
  war.ShowSelves();
}

void Buy(Turn& turn, const ask::ColoaBuyItem& asked) {
  turn.Answer(SellForWar(turn.person(), turn.player().Battle->Coloa, Own(turn).merit, asked.shop_id,
                         asked.quantity, asked.cash));
  War::Of(turn.realm).ShowSelves();
}

void FetchRanking(Turn& turn, const ask::ColoaTop& asked) {
  War& war = War::Of(turn.realm);
  ColoaTopResponse answer{.DataVersion = war.session.DataVersion};
  if (asked.data_version != answer.DataVersion) {
    answer.TopArray = war.Ranking(asked.top_id);
  }
  turn.Answer(answer);
}
void FetchLastRanking(Turn& turn, const ask::ColoaLastTop& asked) {
  turn.Answer(ColoaTopResponse{.TopArray = turn.realm.castle_rankings[asked.top_id]});
}

void PullScript(Turn& turn, const ask::ColoaPullFightingScript& asked) {
  const auto& scripts = War::Of(turn.realm).scripts;
  const auto found = scripts.find(asked.script_id);
  Turn::Require(found != scripts.end(), "Trận này đã lâu, không ai còn nhớ.");
  turn.Answer(ColoaPullFightingScriptResponse{.Script = SeenBy(turn.person(), found->second)});
}

// Once the gates are open, and when it has begun without him.
void Call(Realm& realm, const War& war, Person& person, int64_t now) {
  constexpr int64_t kPatience = 15, kJustBegun = 60;
  const int64_t start = war.session.StartTime[0];
  const TileBattle& own = person.player.Battle->Coloa;
  const bool away = own.RoomId == 0 || (own.Position == kAtHome && own.DiedAt == 0);
  if (now < start - kGatesOpen || now >= start + kJustBegun ||
      !war.TakesPart(person.player.Communication->GuildId) || war.IsWatchedBy(person.id)) {
    return;
  }
  if (now < start) {
    RemindOf(realm, person, "castle war", start,
             fmt::format("Hội của ngài vào trận Cổ Loa lúc {}. Cổng đã mở: mời ngài vào Thi tài, "
                         "Cổ Loa!",
                         HourOf(start)));
  } else if (away && now >= start + kPatience) {
    RemindOf(realm, person, "castle war begun", start,
             "Trận Cổ Loa đã khai chiến, hội đang đợi ngài: mời ngài vào Thi tài, Cổ Loa!");
  }
}

// Who takes no part may watch.
void KeepWar(Realm& realm, Person& person, int64_t now) {
  Player& player = person.player;
  TileBattle& own = player.Battle->Coloa;
  const War& war = War::Of(realm);
  if (own.RoomId != war.session.Id) {  // that one is over, maybe before its time
    if (own.RoomId > 0 && !own.ViewOnly && own.Time.size() == 2) War::EndLate(realm, person);
    own.RoomId = 0;
  }
  if (own.RoomId == 0) own.ViewOnly = true;
  if (player.Game->Level < kLeastLevel) return;
  // Whose guild takes part sees when it begins; not who only watched, or has left his guild since.
  own.Time =
      war.TakesPart(player.Communication->GuildId) ? war.session.StartTime : std::vector<int64_t>();
  player.Game->GameFeature |= feature::kCoLoaWar;
  KeepArmy(person, own);
  Call(realm, war, person, now);
}
const bool kPassing = RegisterPassing(KeepWar);

const bool kRules =
    Register({FetchRegistration, Enrol, SetForce, GetMap, Watch, SetForceInCombat, ListReserves,
              GoOut, UseItem, Buy, FetchRanking, FetchLastRanking, PullScript});

}  // namespace
}  // namespace realm
