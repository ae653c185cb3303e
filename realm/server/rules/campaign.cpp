#include <algorithm>

#include "data/rules/heroes.h"
#include "realm/messages/fights.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/fights.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/armies.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "realm/server/rules/strengths.h"
#include "tables/battles.h"

// The campaign: castles whose forces are beaten one after the other, and the chests they guard.
namespace realm {
namespace {

constexpr int32_t kTurns = 10;
// So many forces must have been beaten for each chest.
constexpr int32_t kGuards[] = {6, 12, 18, 19, 20};
enum Chest : int32_t { Closed, Ready, Opened };

int32_t& ChestOf(CampaignPack& castle, int32_t chest) {
  int32_t* const chests[] = {&castle.Chest1, &castle.Chest2, &castle.Chest3, &castle.Chest4,
                             &castle.Chest5};
  Turn::Require(chest >= 1 && chest <= 5, "Không có rương này.");
  return *chests[chest - 1];
}

void Beat(CampaignPack& castle, int32_t forces) {
  castle.FightingIndex = forces;
  for (int32_t chest = 1; chest <= 5; ++chest) {
    int32_t& state = ChestOf(castle, chest);
    if (state == Closed && forces >= kGuards[chest - 1]) state = Ready;
  }
}

// Who has lived here for a while has some castles behind him, as many as he has won battles for.
void Begin(Realm&, Person& person, int64_t) {
  constexpr int32_t kAll = 20;
  auto& campaign = person.player.Castle->Campaign;
  if (!campaign.empty() || person.player.Index->KingdomId == 0) return;
  const auto won = static_cast<int32_t>(person.notes["did victories"]);
  const int32_t now = 1 + won / kAll;
  for (int32_t castle = 0; castle <= now; ++castle) {
    CampaignPack& pack = campaign[castle] = {};
    if (castle == now) {
      Beat(pack, won % kAll);
    } else if (castle > 0) {
      pack = {kAll, Opened, Opened, Opened, Opened, castle == now - 1 ? Ready : Opened};
    }
  }
}

CampaignPack& Reached(Player& player, int32_t castle) {
  const auto found = player.Castle->Campaign.find(castle);
  Turn::Require(castle > 0 && found != player.Castle->Campaign.end(),
                "Chưa tới thành này. Ngài đánh xong thành trước đã.");
  return found->second;
}

// Their troops stand in the centre, on a wing, and in the rear, which no army may leave open. Those
// of the first castle are hardly trained, as a beginner's.
struct Place {
  int32_t role, soldiers;
};
constexpr Place kPlaces[] = {{4, 2}, {1, 5}, {3, 2}};
int32_t SoldiersAt(const Place& place, int32_t castle) {
  constexpr int32_t kMilitia = 1;
  return castle == 1 ? kMilitia : place.soldiers;
}

Side Defenders(const tables::PvEForceInfo& force, int32_t level) {
  constexpr int32_t kLieutenants[] = {138, 146, 148}, kBestTrained = 3, kGovernor = 6;
  Side side;
  side.who = {.UserName = NameOf(RowOf<tables::PvETroopInfo>(force.Troops[0]).Name),
              .Warlord = force.BeginHeroID,
              .Level = kGovernor + level / 2};
  for (size_t i = 0; i < std::min(force.Troops.size(), std::size(kPlaces)); ++i) {
    // No two are the same hero: each has a name of his own here.
    const int32_t leader = i == 0                                 ? force.BeginHeroID
                           : kLieutenants[i] == force.BeginHeroID ? kLieutenants[0]
                                                                  : kLieutenants[i];
    const auto& troop = RowOf<tables::PvETroopInfo>(force.Troops[i]);
    side.army[kPlaces[i].role] = {.Id = kPlaces[i].role + 1,
                                  .LeaderId = leader,
                                  .SoldierType = SoldiersAt(kPlaces[i], level),
                                  .SoldierLevel = std::clamp(level - 1, 1, kBestTrained),
                                  .DeployedSoldiers = troop.Soldiers,
                                  .Role = kPlaces[i].role,
                                  .Tactic = 1};
    // Who leads looks like a chief, and fights like any commander.
    side.heroes.push_back(MakeHero(i == 0 ? kLieutenants[0] : leader, 10 + force.id / 3));
    side.heroes.back().Id = leader;
    side.heroes.back().Power = troop.Power;
    side.heroes.back().NpcName = troop.Name;
  }
  return side;
}

// Booty, and what the leaders have learnt.
Gift Won(Player& player, const std::map<int32_t, Troop>& army, int32_t power) {
  Gift won;
  won.Resources = {{0, {4, 12 * power}}, {1, {3, 9 * power}}};
  Teach(player, army, 2 * power, won);
  constexpr int32_t kTurnsForLevel = 100;  // whoever rises goes on fighting
  const int32_t level = player.Game->Level;
  // A few victories make a newcomer's name, and bring the first contests within an evening's reach.
  // Higher titles are further apart: the stronger the enemy, the greater the steps.
  constexpr int64_t kVictory = 120;
  Honour(player, kVictory + power / 20 + int64_t{power} * power / 20000);
  if (player.Game->Level > level) won.Resources[2] = {resource::kTurns, kTurnsForLevel};
  Reckon(player);
  Give(player, won);
  return won;
}

void Attack(Turn& turn, const ask::PveCampaign& asked) {
  Player& player = turn.player();
  const int64_t now = turn.realm.Clock();
  CampaignPack& castle = Reached(player, asked.castle_id);
  const auto& info = RowOf<tables::PvECastleInfo>(asked.castle_id);
  const auto forces = static_cast<int32_t>(info.CampForces.size());
  Turn::Require(castle.FightingIndex < forces, "Thành này đã về tay ta.");
  Turn::Require(asked.force_index == castle.FightingIndex,
                "Đạo quân này chưa ra đánh. Ngài hạ đạo đứng trước đã.");
  Side ours = FromCamp(player, March(player, Accepted(player, asked.formation)));
  RequireArmy(ours.army);
  PayTurns(player, kTurns, now);

  const auto& force =
      RowOf<tables::PvEForceInfo>(info.CampForces[static_cast<size_t>(asked.force_index)]);
  FightingScript script =
      Fight(std::move(ours), Defenders(force, asked.castle_id),
            static_cast<int32_t>(now % 1'000'000 * 100 + asked.force_index), now);
  if (script.IsAttackerWin) {
    ++turn.person().notes["did victories"];
    script.Reward =
        Won(player, script.AttackerArmy, RowOf<tables::PvETroopInfo>(force.Troops[0]).Power);
    Beat(castle, castle.FightingIndex + 1);
    if (castle.FightingIndex == forces && info.NextCastle > 0) {
      player.Castle->Campaign[info.NextCastle] = {};
    }
  }
  turn.Answer(PveCampaignResponse{.Script = script});
}

void OpenChest(Turn& turn, const ask::OpenCampaignChest& asked) {
  const auto* info = tables::PvECastleInfo::mapInfo.Find(asked.castle_id);
  Turn::Require(info != nullptr && asked.chest_id >= 1 &&
                    static_cast<size_t>(asked.chest_id) <= info->Chests.size(),
                "Không có rương này.");
  const int32_t chest = info->Chests[static_cast<size_t>(asked.chest_id) - 1];
  Gift reward;
  for (const tables::Ints& one : RowOf<tables::PvEChestInfo>(chest).Gift) {
    Fill(reward, {one.begin(), one.size()});
  }
  if (asked.is_open) {
    int32_t& state = ChestOf(Reached(turn.player(), asked.castle_id), asked.chest_id);
    Turn::Require(state != Closed, "Rương này còn người canh. Hạ tướng giữ rương thì mở được.");
    Turn::Require(state != Opened, "Rương này đã mở rồi.");
    state = Opened;
    Give(turn.player(), reward);
  }
  turn.Answer(OpenCampaignChestResponse{.Reward = reward});
}

const bool kRules = Register({Attack, OpenChest});
const bool kPassing = RegisterPassing(Begin);

}  // namespace

}  // namespace realm
