/*
 * Leads a new player through the opening: CreateRole settles the person in a kingdom and allows
 * one renaming, which NameRealm uses up. IntroBattle retells a stored fight with the story's
 * leaders in it, and SaveIntroStep keeps how far the player has come. Cheat reads two text
 * commands, one that announces and one that adds cash.
 */
#include "realm/battles.h"
#include "realm/messages/account.h"
#include "realm/messages/chat.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "realm/server/settlers.h"

// The opening story, and a word for developers.
namespace realm {
namespace {

constexpr int32_t kEnd = 1000;

void CreateRole(Turn& turn, const ask::RoleCreate& asked) {
  // Kingdom 0 stands for a player who hasn't chosen yet. SaveIntroStep reads it the same way, so a
  // step can be saved only after a kingdom is set.
  Turn::Require(turn.player().Index->KingdomId == 0, "Đã chọn xứ sở rồi.");
  Turn::Require(asked.kingdom_id >= 1 && asked.kingdom_id <= 5, "Không có xứ này.");
  Settle(turn.person(), "stranger", turn.realm.Clock(), asked.kingdom_id);
  turn.player().Game->IntroCanRename = true;
}

void SaveIntroStep(Turn& turn, const ask::IntroUpdateIntroStep& asked) {
  Turn::Require(turn.player().Index->KingdomId != 0, "Chưa có nhân vật.");
  // Steps beyond the end are stored as the end.
  turn.person().intro_step = std::min(asked.step, kEnd);
}

void NameRealm(Turn& turn, const ask::IntroChangeName& asked) {
  Turn::Require(turn.player().Game->IntroCanRename, "Đã có tên rồi.");
  // Checked before anything is written, so a refused name leaves the right to choose another.
  RequireName(turn.realm, asked.role_name);
  turn.player().Index->UserName = asked.role_name;
  turn.player().Game->IntroCanRename = false;
}

// Those of whom the story tells lead the armies.
void CastStory(FightingScript& script, int32_t kingdom) {
  // The kingdom, 1 to 5, is added to these: kingdom 2 gets heroes 67, 77 and 72.
  constexpr int32_t kTrungNhi = 65, kTrieuThiTrinh = 70, kCaoLo = 75;  // before the first kingdom's
  constexpr int32_t kToaDo = 142, kOMaNhi = 143, kThoatHoan = 144;
  // Puts the new leader into the army and into the hero list together, since both name him by the
  // same id. The old id is kept just long enough to find his entry.
  const auto lead = [](auto& army, auto& heroes,
                       std::initializer_list<std::pair<int32_t, int32_t>> leaders) {
    for (const auto& [role, leader] : leaders) {
      const int32_t before = std::exchange(army[role].LeaderId, leader);
      for (Hero& hero : heroes) {
        if (hero.Id == before) hero.Id = leader;
      }
    }
  };
  lead(script.AttackerArmy, script.AttackerHeroes,
       {{1, kTrungNhi + kingdom}, {3, kCaoLo + kingdom}, {4, kTrieuThiTrinh + kingdom}});
  lead(script.DefenderArmy, script.DefenderHeroes, {{2, kToaDo}, {3, kOMaNhi}, {4, kThoatHoan}});
  script.Defender.Warlord = kThoatHoan;
  // The entries still carry the power of the heroes they replaced, so it is reckoned again from
  // the new id and the old level.
  for (auto* heroes : {&script.AttackerHeroes, &script.DefenderHeroes}) {
    for (Hero& hero : *heroes) hero.Power = MakeHero(hero.Id, hero.Level).Power;
  }
}

// A raid that the village beats off.
void IntroBattle(Turn& turn, const ask::IntroGetBattle&) {
  FightingScript script = Fight("camp").script;
  script.CreateAt = turn.realm.Clock();
  script.Attacker = *turn.player().Index;
  script.IsAttacker = true;
  // This changes the script's copy only; the player's own Index keeps its name.
  script.Attacker.UserName = "Quân làng";  // he has no name yet
  script.Defender.UserName = "Giặc qua ải";
  CastStory(script, turn.player().Index->KingdomId);
  // What the raiders leave behind, once; the leaders are guests and don't grow by it.
  script.Reward = {};
  if (turn.person().notes["did IntroGetBattle"] == 0) {
    script.Reward.Resources = {{0, {4, 5'000}}, {1, {3, 3'000}}};
    Give(turn.player(), script.Reward);
  }
  turn.Answer(IntroGetBattleResponse{.Script = script});
}

void Cheat(Turn& turn, const ask::Cheat& asked) {
  constexpr std::string_view kSay = "say ";
  if (asked.cheat_cmd.starts_with(kSay)) {
    const SystemMsgResponse said{.Msg = asked.cheat_cmd.substr(kSay.size()), .Count = 1};
    return turn.realm.Push(push::kAnnouncement, said);
  }
  Turn::Require(asked.cheat_cmd.starts_with("cash "), "Chỉ biết lệnh: cash SỐ, say LỜI.");
  // The leading zero lets text without digits count as 0 instead of throwing: "cash 500" reads
  // 0500 and adds 500, while "cash " adds nothing.
  turn.player().Game->Cash += std::stoi("0" + asked.cheat_cmd.substr(5));
}

const bool kRules = Register({CreateRole, SaveIntroStep, NameRealm, IntroBattle, Cheat});

}  // namespace
}  // namespace realm
