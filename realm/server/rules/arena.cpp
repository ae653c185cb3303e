#include <algorithm>

#include "data/rules/arena.h"
#include "data/rules/costs.h"
#include "realm/messages/arena.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/armies.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "realm/server/tournament.h"
#include "tables/battles.h"

// What people do in the arena.
namespace realm {
namespace {

using namespace tournament;
constexpr int64_t kMinute = 60;
constexpr int32_t kCoins = 42, kVoteCost = 25;

void Attend(Realm& realm, Person& person, int64_t now) {
  if (person.session.empty() || person.player.Game->Level == 0) return;
  Hold(realm, now);
  const ArenaSession& arena = *realm.arena;
  Arena& own = person.player.Battle->Arena;
  if (std::exchange(person.notes["arena"], arena.Id) != arena.Id) {
    own = {.Force = std::move(own.Force),
           .ChampionCount = own.ChampionCount,
           .DailyBoughtItems = std::move(own.DailyBoughtItems)};
  }
  if (!HasLeader(own.Force)) own.Force = AtFullStrength(person.player);
  own.Power = PowerOf(person.player, own.Force);  // also with new gear, or better soldiers
  own.FinishedRegisterAt = arena.Time[kCloses];
  own.FinishedRound2At = arena.Time[kFinalEnds];
}

// --- What is asked ---

void Fetch(Turn& turn, const ask::ArenaFetchData& asked) {
  Hold(turn.realm, turn.realm.Clock());
  const ArenaSession& arena = *turn.realm.arena;
  wire::FieldWriter all;
  // A client that lost its connection has an older state, nobody knows which.
  if (asked.data_version == 0) {
    WriteChanges(all, TypeOf<ArenaSession>(), nullptr, &arena);
  } else {
    WriteAgain(all, TypeOf<ArenaSession>(), &arena, &arena);
  }
  turn.Answer(ArenaFetchDataResponse{.Data = all.Take()});
}

void SetForce(Turn& turn, const ask::ArenaSetupForce& asked) {
  Player& player = turn.player();
  Arena& own = player.Battle->Arena;
  own.Force = Accepted(player, asked.formation);
  own.Power = PowerOf(player, own.Force);
  const ArenaSession before = *turn.realm.arena;
  if (Warrior* listed = Find(*turn.realm.arena, turn.person().id)) listed->Power = own.Power;
  Tell(turn.realm, before);
}

void Enrol(Turn& turn, const ask::ArenaRegister&) {
  constexpr int32_t kNeedLevel = 6;
  ArenaSession& arena = *turn.realm.arena;
  Player& player = turn.player();
  const Arena& own = player.Battle->Arena;
  RequireRank(*player.Game, kNeedLevel);
  Turn::Require(turn.realm.Clock() < arena.Time[kCloses],
                fmt::format("Đã hết hạn ghi danh kỳ này. Kỳ sau ghi danh từ {}.",
                            HourOf(arena.Time[kNextBegins])));
  Turn::Require(!own.DailyRegistered, "Ngài đã ghi danh rồi.");
  RequireArmy(March(player, own.Force));
  const ArenaSession before = arena;
  Enter(turn.realm, turn.person());
  Tell(turn.realm, before);
}

FightingScript SeenBy(const Person& viewer, FightingScript script) {
  script.IsAttacker = script.Defender.UserId != viewer.id;
  if (script.IsAttacker != script.IsAttackerWin) script.Reward = {};
  return script;
}

void CallOut(Turn& turn, const ask::ArenaChallenge&) {
  constexpr int64_t kRest = 5 * kMinute;
  ArenaSession& arena = *turn.realm.arena;
  const int64_t now = turn.realm.Clock();
  Arena& state = turn.player().Battle->Arena;
  Turn::Require(now >= arena.Time[kGroupsOpen] && now < arena.Time[kGroupsClose],
                "Lúc này không có vòng loại.");
  Turn::Require(state.CanChallengeAt <= now,
                "Quân của ngài đang nghỉ. Ngài rút ngắn, hoặc chờ họ nghỉ xong.");
  Warrior* own = Find(arena, turn.person().id);
  Turn::Require(own != nullptr, "Ngài không ghi danh kỳ này.");
  const auto other = static_cast<size_t>(turn.Luck(arena.ListWarrior.size() - 1));
  Warrior& opponent = arena.ListWarrior[&arena.ListWarrior[other] == own ? other + 1 : other];
  const ArenaSession before = arena;
  const auto script = Challenge(turn.realm, *own, opponent, now);
  state.CanChallengeAt = now + kRest;
  Tell(turn.realm, before);
  turn.Answer(ArenaChallengeResponse{.Script = SeenBy(turn.person(), *script)});
}

void SkipRest(Turn& turn, const ask::ArenaSkipCooldown&) {
  Arena& own = turn.player().Battle->Arena;
  const int64_t left = own.CanChallengeAt - turn.realm.Clock();
  Turn::Require(left > 0, "Quân của ngài đã sẵn sàng.");
  PayCash(turn.player(), DataHelper::CashToSkipArenaChallenge(left));
  own.CanChallengeAt = turn.realm.Clock();
}

ArenaDuel& RunningDuel(Turn& turn, int32_t round, int32_t id, const std::string& warrior) {
  ArenaSession& arena = *turn.realm.arena;
  Turn::Require(round >= 1 && round == Running(arena), "Vòng này không còn diễn ra.");
  std::vector<ArenaDuel>& duels = DuelsOf(arena, round);
  const auto duel = std::ranges::find(duels, id, &ArenaDuel::Id);
  Turn::Require(duel != duels.end() && (duel->TeamA == warrior || duel->TeamB == warrior),
                "Không có cặp đấu này.");
  return *duel;
}

void Vote(Turn& turn, const ask::ArenaVote& asked) {
  constexpr int32_t kNeedLevel = 5;
  ArenaDuel& duel = RunningDuel(turn, asked.round_id, asked.duel_id, asked.warrior_id);
  const RoundHours hours = HoursOf(*turn.realm.arena, asked.round_id);
  const int64_t now = turn.realm.Clock();
  Turn::Require(now >= hours.vote_opens, "Vòng này chưa tới giờ bầu chọn.");
  Turn::Require(now < hours.vote_closes, "Đã quá giờ bầu chọn của vòng này.");
  Player& player = turn.player();
  Arena& own = player.Battle->Arena;
  RequireRank(*player.Game, kNeedLevel);
  Turn::Require(own.DailyVoteCount < DataHelper::kVotesADay, "Kỳ này ngài đã bầu đủ ba lần.");
  Turn::Require(
      std::ranges::find(own.DailyVoteUserId, asked.warrior_id) == own.DailyVoteUserId.end(),
      "Ngài đã bầu cho người này.");
  const int32_t cost = own.DailyVoteCount == 0 ? 0 : kVoteCost;
  Turn::Require(asked.arena_coin == cost, "Giá đã đổi.");
  PayCoins(player.Game->ArenaCoin, kCoins, cost);
  ++own.DailyVoteCount;
  own.DailyVoteUserId.push_back(asked.warrior_id);
  own.DailyVoteRound.push_back(asked.round_id);
  const ArenaSession before = *turn.realm.arena;
  ++(asked.warrior_id == duel.TeamA ? duel.TeamAVote : duel.TeamBVote);
  Tell(turn.realm, before);
}

void Encourage(Turn& turn, const ask::ArenaActiveMorale& asked) {
  Turn::Require(asked.warrior_id == turn.person().id, "Đó không phải quân của ngài.");
  RunningDuel(turn, asked.round_id, asked.duel_id, asked.warrior_id);
  // From the draw on: who is called to a round need not wait for its vote.
  Turn::Require(turn.realm.Clock() < HoursOf(*turn.realm.arena, asked.round_id).vote_closes,
                "Đã quá giờ khích lệ của vòng này.");
  Warrior& own = *Find(*turn.realm.arena, turn.person().id);
  Turn::Require(own.ActiveMoraleRound == 0, "Kỳ này ngài đã khích lệ quân sĩ rồi.");
  const ArenaSession before = *turn.realm.arena;
  own.ActiveMoraleRound = asked.round_id;
  Tell(turn.realm, before);
}

void LoadFight(Turn& turn, const ask::ArenaLoadCombatScript& asked) {
  if (asked.duel_id == 0) {
    return turn.Answer(ArenaLoadCombatScriptResponse{
        .Script = SeenBy(turn.person(), Challenged(turn.realm, asked.script_id))});
  }
  const std::vector<ArenaDuel>& duels = DuelsOf(*turn.realm.arena, asked.duel_id / 100);
  const auto duel = std::ranges::find(duels, asked.duel_id, &ArenaDuel::Id);
  Turn::Require(
      duel != duels.end() && asked.combat_index >= 0 && asked.combat_index < kFightsOfDuel,
      "Không có trận này.");
  Turn::Require(!duel->Winner.empty(), "Hai bên chưa giao chiến.");
  turn.Answer(ArenaLoadCombatScriptResponse{
      .Script = SeenBy(turn.person(), FightOf(turn.realm, *duel, asked.combat_index))});
}

void Buy(Turn& turn, const ask::ArenaBuyItem& asked) {
  Player& player = turn.player();
  const tables::ArenaShopInfo* offer = tables::ArenaShopInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(offer != nullptr && asked.quantity > 0, "Võ đài không bán món này.");
  int32_t& bought = player.Battle->Arena.DailyBoughtItems[offer->id];
  Turn::Require(offer->Max == 0 || bought + asked.quantity <= offer->Max,
                "Hôm nay đã mua đủ món này.");
  const int64_t cost = int64_t{offer->NeedResQuantity} * asked.quantity;
  if (offer->NeedResType == kCoins) {
    PayCoins(player.Game->ArenaCoin, kCoins, cost);
  } else {
    Pay(player, offer->NeedResType, cost);
  }
  bought += asked.quantity;
  Gift gift;
  Fill(gift, {offer->Reward.begin(), offer->Reward.size()}, asked.quantity);
  Give(player, gift);
  turn.Answer(ArenaBuyItemResponse{.Reward = gift});
}

const bool kRules =
    Register({Fetch, SetForce, Enrol, CallOut, SkipRest, Vote, Encourage, LoadFight, Buy}) &&
    RegisterPassing(Attend);

}  // namespace
}  // namespace realm
