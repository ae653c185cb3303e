#include "battle/texts/battle_log.h"

#include <charconv>

#include "battle/texts/strategies.h"
#include "data/client_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "platform/text/unicode.h"
#include "platform/ui/label.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace battle {
namespace {

constexpr int kFirstNpc = 138;
constexpr std::string_view kOwn = "208D25", kOther = "B63C27";
constexpr std::string_view kEnemyActs = "F6A6A6", kWeAct = "C9FFE9";

using models::FightingScript;
using models::Troop;

// Calls with each word of a list that is parted by spaces.
template <class Use>
void ForEachWord(std::string_view words, const Use& use) {
  while (!words.empty()) {
    const size_t end = std::min(words.find(' '), words.size());
    if (end > 0) use(words.substr(0, end));
    words.remove_prefix(std::min(end + 1, words.size()));
  }
}

std::optional<int> Number(std::string_view word) {
  if (word.starts_with('+')) word.remove_prefix(1);
  int number = 0;
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
  if (error != std::errc() || end != word.data() + word.size()) return std::nullopt;
  return number;
}

const Strategy* StrategyOf(const Turn& turn) {
  const int id = turn[key::Strategy];
  return id == 8 && turn[101] >= 1 ? &kDuel : FindStrategy(id);
}

std::string KindOf(const Troop& troop) {
  return GameAssets::GetLocalizeText(tables::SoldierInfo::mapInfo.Find(troop.SoldierType())->Name);
}

// Who tells the turn, and in which colours.
struct Teller {
  const FightingScript& script;
  const Turn& turn;
  const Troop& actor = ActorOf(script, turn);
  const Troop& target = TargetOf(script, turn);
  bool enemy_acts = IsByAttacker(turn) != script.IsAttacker();
  std::string_view actor_color = enemy_acts ? kOther : kOwn;
  std::string_view target_color = enemy_acts ? kOwn : kOther;

  std::string Wrap(std::string_view line) const {
    return UIHelper::Colored(enemy_acts ? kEnemyActs : kWeAct, line);
  }
  std::string Name(const Troop& troop, bool npc_first) const {
    if (npc_first || troop.LeaderId() >= kFirstNpc) {
      const std::string own = UIHelper::NPCHeroName(script, troop.LeaderId());
      if (!own.empty()) return own;
    }
    return GameAssets::GetLocalizeText(tables::HeroInfo::mapInfo.Find(troop.LeaderId())->Name);
  }
  std::string Label(const Troop& troop, bool show_role) const {
    const std::string name =
        UIHelper::Colored(&troop == &actor ? actor_color : target_color, Name(troop, false));
    return show_role ? fmt::format("{} {}", UIHelper::GetBattleRole(troop.Role()), name) : name;
  }
  const Troop& Hit(int index) const {
    return ArmyOf(script, !IsByAttacker(turn))[turn[key::Hits + 1 + index]];
  }
  std::string HitName(int index) const {
    return UIHelper::Colored(target_color, Name(Hit(index), true));
  }
  std::string Names(std::string_view word) const {
    std::string names;
    const bool allies = word.starts_with("allies");
    const int count = turn[allies ? key::Allies : key::Hits];
    for (int i = 0; i < count; ++i) {
      if (i > 0) names += word.ends_with(',') ? "," : ", ";
      names += allies
                   ? UIHelper::Colored(
                         actor_color,
                         Name(ArmyOf(script, IsByAttacker(turn))[turn[key::Allies + 1 + i]], true))
                   : HitName(i);
    }
    return names;
  }
  std::string Groups(bool cursed) const {
    std::string lines;
    for (int i = 0; i < turn[key::Hits]; ++i) {
      lines += cursed ? texts::LogCursed(HitName(i), turn[109 + i], turn[key::HitSkillDefence + i],
                                         turn[124 + i], turn[key::HitStratagemDefence + i],
                                         turn[139 + i], turn[key::HitArmour + i])
                      : texts::LogConfused(HitName(i), turn[key::HitLeft + i],
                                           turn[key::HitLost + i], KindOf(Hit(i)));
    }
    return lines;
  }
};

// The numbers of melee, ambush and assault lines, as far as they share them.
constexpr int32_t kExchange[] = {
    key::ActorBefore, 43, 72, key::TargetBefore, 49, 95, key::TargetLeft, key::TargetLost};

template <class Format>
std::string StrikeLine(const Teller& teller, const Format& format, const std::string& actor,
                       const std::string& target) {
  const Turn& turn = teller.turn;
  std::string line =
      teller.Wrap(format(actor, turn[key::ActorBefore], KindOf(teller.actor), turn[43], turn[72],
                         target, turn[key::TargetBefore], KindOf(teller.target), turn[49], turn[95],
                         target, turn[key::TargetLeft], KindOf(teller.target)));
  if (turn[key::TargetBeaten] >= 1) line += "\n" + texts::LogBeaten(target);
  return line;
}

std::string Change(std::string_view strength, int amount) {
  constexpr std::pair<std::string_view, std::string (*)(int)> kChanges[] = {
      {"health", UIHelper::BattleEffectSinhLuc},
      {"armour", UIHelper::BattleEffectGiapChien},
      {"skill", UIHelper::BattleEffectChienPhap},
      {"stratagem", UIHelper::BattleEffectMuuLuoc},
      {"skill-defence", UIHelper::BattleEffectKCP},
      {"stratagem-defence", UIHelper::BattleEffectKML},
      {"dodge", UIHelper::BattleEffectNeTranh},
      {"accuracy", UIHelper::BattleEffectChinhXac},
      {"chance", UIHelper::BattleEffectTacticsProbability},
  };
  for (const auto& [name, text] : kChanges) {
    if (name == strength) return text(amount);
  }
  return {};
}

// "health:55" is a key of the turn, "chance:+20" an amount.
void AddChanges(std::string_view changes, const Turn& turn, std::vector<std::string>* out) {
  if (out == nullptr) return;
  ForEachWord(changes, [&](std::string_view word) {
    const size_t colon = word.find(':');
    const std::string_view amount = word.substr(colon + 1);
    const bool fixed = amount.front() == '+' || amount.front() == '-';
    out->push_back(Change(word.substr(0, colon), fixed ? *Number(amount) : turn[*Number(amount)]));
  });
}

bool Has(const Turn& turn, std::initializer_list<int32_t> keys) {
  return std::ranges::all_of(keys, [&](int32_t key) { return turn.ContainsKey(key); });
}

bool IsTroop(const SyncMapObject<Troop>& army, int role) {
  const Troop* troop = army.Find(role);
  return troop != nullptr && troop->Role() >= 0 &&
         tables::HeroInfo::mapInfo.Find(troop->LeaderId()) != nullptr &&
         tables::SoldierInfo::mapInfo.Find(troop->SoldierType()) != nullptr;
}

// A count at `first` with the roles of an army behind it.
bool HasRoles(const Turn& turn, int32_t first, const SyncMapObject<Troop>& army,
              std::initializer_list<int32_t> more = {}) {
  int32_t count = 0;
  if (!turn.TryGetValue(first, count) || count < 0 || count > kMostHits) return false;
  for (int i = 0; i < count; ++i) {
    int32_t role = 0;
    if (!turn.TryGetValue(first + 1 + i, role) || !IsTroop(army, role)) return false;
    for (const int32_t key : more) {
      if (!turn.ContainsKey(key + i)) return false;
    }
  }
  return true;
}

bool HasStrategy(const FightingScript& script, const Turn& turn, bool success) {
  const int id = turn.ValueOr(key::Strategy, 0);
  if (FindStrategy(id) == nullptr || tables::StrategyInfo::mapInfo.Find(id) == nullptr) {
    return false;
  }
  if (!success) return true;
  if (!Has(turn, {key::TargetBeaten}) || (id == 8 && !Has(turn, {101}))) return false;
  const Strategy& strategy = *StrategyOf(turn);
  if (&strategy == &kDuel && !Has(turn, {102})) return false;
  if (strategy.kills && !Has(turn, {key::TargetLeft, key::TargetLost})) return false;
  const auto& own = ArmyOf(script, IsByAttacker(turn));
  const auto& others = ArmyOf(script, !IsByAttacker(turn));
  bool sound = true;
  const auto need = [&](bool holds) { sound = sound && holds; };
  ForEachWord(strategy.arguments, [&](std::string_view word) {
    if (const auto number = Number(word)) need(turn.ContainsKey(*number));
    if (word.starts_with("allies")) need(HasRoles(turn, key::Allies, own));
    if (word == "enemies") need(HasRoles(turn, key::Hits, others));
    if (word == "cursed") {
      need(HasRoles(
          turn, key::Hits, others,
          {109, 124, 139, key::HitSkillDefence, key::HitStratagemDefence, key::HitArmour}));
    }
    if (word == "confused") {
      need(HasRoles(turn, key::Hits, others, {key::HitLeft, key::HitLost, key::HitFlees}));
    }
  });
  for (const std::string_view changes : {strategy.own_effects, strategy.target_effects}) {
    ForEachWord(changes, [&](std::string_view word) {
      const std::string_view amount = word.substr(word.find(':') + 1);
      if (amount.front() >= '0' && amount.front() <= '9') {
        need(turn.ContainsKey(*Number(amount)));
      }
    });
  }
  return sound;
}

}  // namespace

bool IsSound(const FightingScript& script, const Turn& turn) {
  if (!Has(turn, {key::Actor, key::Target, key::ByAttacker, key::Action})) return false;
  const bool by_attacker = IsByAttacker(turn);
  if (!IsTroop(ArmyOf(script, by_attacker), turn[key::Actor]) ||
      !IsTroop(ArmyOf(script, !by_attacker), turn[key::Target])) {
    return false;
  }
  const auto exchanged = [&] {
    return turn.ContainsKey(key::TargetBeaten) &&
           std::ranges::all_of(kExchange, [&](int32_t key) { return turn.ContainsKey(key); });
  };
  switch (static_cast<Action>(turn[key::Action])) {
    case Action::TacticSuccess:
    case Action::TacticFailure:
      return HasStrategy(script, turn,
                         turn[key::Action] == static_cast<int>(Action::TacticSuccess));
    case Action::Melee:
      return exchanged() && Has(turn, {key::ActorBeaten, key::ActorLost, key::ActorLeft});
    case Action::Assault:
    case Action::Ambush:
      return exchanged();
  }
  return false;
}

}  // namespace battle

namespace UIHelper {

using namespace battle;

void GetBattleTacticsLog(const FightingScript& script, const Turn& turn, std::string& Log,
                         std::vector<std::string>* Effects, std::vector<std::string>* Effects2,
                         bool showRole) {
  const Teller teller{script, turn};
  const int id = turn[key::Strategy];
  const tables::StrategyInfo& info = *tables::StrategyInfo::mapInfo.Find(id);
  const std::string actor = teller.Label(teller.actor, showRole);
  std::string name = GameAssets::GetLocalizeText(info.Name);
  if (turn.ContainsKey(key::Chance)) {
    name = fmt::format("{} (XSTC. {}%)", name, turn[key::Chance]);
  }
  if (turn[key::Action] == static_cast<int>(Action::TacticFailure)) {
    Log += teller.Wrap(texts::LogStrategyFailed(actor, name));
    return;
  }

  const std::string target = teller.Label(teller.target, showRole);
  const Strategy& strategy = *StrategyOf(turn);
  const bool actor_wins = &strategy == &kDuel && turn[102] > 0;
  std::vector<std::string> words;
  ForEachWord(strategy.arguments, [&](std::string_view word) {
    if (const auto number = Number(word)) {
      words.push_back(StringHelper::FormatNumberDecimal(turn[*number]));
    } else if (word == "A" || word == (actor_wins ? "winner" : "loser")) {
      words.push_back(actor);
    } else if (word == "T" || word == "winner" || word == "loser") {
      words.push_back(target);
    } else if (word == "S") {
      words.push_back(name);
    } else if (word == "K" || word == "k") {
      words.push_back(KindOf(word == "K" ? teller.target : teller.actor));
    } else if (word == "cursed" || word == "confused") {
      words.push_back(teller.Groups(word == "cursed"));
    } else {
      words.push_back(teller.Names(word));
    }
  });
  const std::vector<text::Argument> arguments(words.begin(), words.end());
  const std::string line = &strategy == &kDuel ? GameAssets::GetClientText(texts::LogDuel.id)
                                               : GameAssets::GetLocalizeText(info.Effect);
  Log += teller.Wrap(text::FormatList(line, arguments));
  AddChanges(strategy.own_effects, turn, Effects);
  AddChanges(strategy.target_effects, turn, Effects2);

  if (strategy.show == Strategy::Chaos) {
    for (int i = 0; i < turn[key::Hits]; ++i) {
      if (turn[key::HitFlees + i] > 0) Log += "\n" + texts::LogBeaten(teller.HitName(i));
    }
  }
  if (turn[key::TargetBeaten] >= 1) {
    Log += "\n" + texts::LogBeaten(target);
    if (strategy.show == Strategy::Bribe) Log += "\n" + texts::LogBeaten(actor);
  }
}

void GetBattleBattleCombatLog(const FightingScript& script, const Turn& turn, std::string& Log,
                              bool showRole) {
  const Teller teller{script, turn};
  const std::string actor = teller.Label(teller.actor, showRole);
  const std::string target = teller.Label(teller.target, showRole);
  const std::string actor_kind = KindOf(teller.actor), target_kind = KindOf(teller.target);
  Log +=
      texts::LogMelee(actor, turn[key::ActorBefore], actor_kind, turn[43], turn[72], target,
                      turn[key::TargetBefore], target_kind, turn[49], turn[95], actor,
                      turn[key::ActorLeft], actor_kind, target, turn[key::TargetLeft], target_kind);
  const bool target_beaten = turn[key::TargetBeaten] >= 1;
  if (target_beaten) Log += "\n" + texts::LogBeaten(target);
  if (!target_beaten || turn[key::ActorBeaten] >= 1) Log += "\n" + texts::LogBeaten(actor);
}

void GetBattleAmbushDmgLog(const FightingScript& script, const Turn& turn, std::string& Log) {
  const Teller teller{script, turn};
  Log += StrikeLine(teller, texts::LogAmbush, teller.Label(teller.actor, true),
                    teller.Label(teller.target, true));
}

void GetBattleAssaultDmgLog(const FightingScript& script, const Turn& turn, std::string& Log) {
  const Teller teller{script, turn};
  Log += StrikeLine(teller, texts::LogAssault, teller.Label(teller.actor, false),
                    teller.Label(teller.target, false));
}

void GetTurnLog(const FightingScript& script, const Turn& turn, std::string& Log, bool showRole) {
  switch (static_cast<Action>(turn[key::Action])) {
    case Action::Melee:
      return GetBattleBattleCombatLog(script, turn, Log, showRole);
    case Action::Assault:
      return GetBattleAssaultDmgLog(script, turn, Log);
    case Action::Ambush:
      return GetBattleAmbushDmgLog(script, turn, Log);
    default:
      return GetBattleTacticsLog(script, turn, Log, nullptr, nullptr, showRole);
  }
}

void GetBattleLogs(const FightingScript& fightingScript, const Step& Step, std::string& scriptFull,
                   bool showRole) {
  if (Step.empty()) return;
  for (const Turn* turn : SoundTurns(fightingScript, Step)) {
    GetTurnLog(fightingScript, *turn, scriptFull, showRole);
    scriptFull += '\n';
  }
  scriptFull += '\n';
}

namespace {

using Count = int32_t BattleSoldiersStatictics::*;
using Stats = BattleSoldiersStatictics;

// What a turn adds: to whom, which count, and the difference of two of its keys (0: one more).
struct Addition {
  Action action;
  bool to_actor;
  Count count;
  int32_t plus = 0, minus = 0;
};
constexpr Addition kAdditions[] = {
    {Action::Melee, true, &Stats::KillMeleeSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Melee, false, &Stats::DiedMeleeSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Melee, true, &Stats::DiedMeleeSoldiers, key::ActorBefore, key::ActorLeft},
    {Action::Melee, false, &Stats::KillMeleeSoldiers, key::ActorBefore, key::ActorLeft},
    {Action::Melee, true, &Stats::TotalMelee},
    {Action::Melee, false, &Stats::TotalMelee},
    {Action::Assault, true, &Stats::KillSwoopSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Assault, false, &Stats::DiedSwoopSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Assault, false, &Stats::TotalDefSwoop},
    {Action::Ambush, true, &Stats::KillAmbushSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Ambush, false, &Stats::DiedAmbushSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::TacticSuccess, true, &Stats::NumAtkTacticsSuccess},
    {Action::TacticSuccess, false, &Stats::NumDefTacticsSuccess},
    {Action::TacticSuccess, true, &Stats::TotalAtkTactics},
    {Action::TacticSuccess, false, &Stats::TotalDefTactics},
    {Action::TacticFailure, true, &Stats::TotalAtkTactics},
    {Action::TacticFailure, false, &Stats::TotalDefTactics},
};

void Parse(Statictics& attacker, Statictics& defender, const FightingScript& script,
           const Step& step) {
  for (const Turn* at : SoundTurns(script, step)) {
    const Turn& turn = *at;
    Statictics& others = IsByAttacker(turn) ? defender : attacker;
    Stats& actor = (IsByAttacker(turn) ? attacker : defender)[ActorOf(script, turn).Role()];
    Stats& target = others[TargetOf(script, turn).Role()];
    const auto action = static_cast<Action>(turn[key::Action]);
    for (const Addition& add : kAdditions) {
      if (add.action != action) continue;
      (add.to_actor ? actor : target).*add.count +=
          add.plus == 0 ? 1 : turn[add.plus] - turn[add.minus];
    }
    if (action != Action::TacticSuccess) continue;
    const Strategy& strategy = *FindStrategy(turn[key::Strategy]);
    if (strategy.kills) {
      actor.KillTacticsSoldiers += turn[key::TargetLost];
      target.DiedTacticsSoldiers += turn[key::TargetLost];
    }
    if (strategy.show != Strategy::Chaos) continue;
    for (int i = 0; i < turn[key::Hits]; ++i) {
      const Troop& hit = ArmyOf(script, !IsByAttacker(turn))[turn[key::Hits + 1 + i]];
      actor.KillTacticsSoldiers += turn[key::HitLost + i];
      others[hit.Role()].DiedTacticsSoldiers += turn[key::HitLost + i];
    }
  }
}

std::string ChangeText(const ClientText<3>& text, int amount) {
  return text(amount < 0 ? "585858FF" : "FFFFFF", amount > 0 ? "+" : "", amount);
}

}  // namespace

void GetSoldierStatictics(Statictics& attackStatictics, Statictics& defStatictics,
                          const FightingScript& fightingScript) {
  for (int role = 0; role <= 6; ++role) {
    attackStatictics[role].Role = defStatictics[role].Role = role;
  }
  for (const Step* step :
       {&fightingScript.Step1(), &fightingScript.Step2(), &fightingScript.Step3(),
        &fightingScript.Step4(), &fightingScript.Step5()}) {
    Parse(attackStatictics, defStatictics, fightingScript, *step);
  }
}

std::string NPCHeroName(const FightingScript& script, int leaderId) {
  for (const models::Hero& hero : script.DefenderHeroes()) {
    if (hero.Id() != leaderId) continue;
    return hero.NpcName() > 0 ? GameAssets::GetLocalizeText(hero.NpcName()) : std::string();
  }
  return {};
}

std::string OutcomeBelow(std::string line) {
  constexpr std::string_view kBefore = ": ";
  std::ranges::replace(line, '\n', ' ');
  const size_t end = line.find(kBefore);
  if (end == std::string::npos) return line;
  size_t first = end + kBefore.size();
  while (line[first] == '<') first = line.find('>', first) + 1;
  size_t second = first;
  text::Next(line, second);
  line.replace(first, second - first, text::Upper(line.substr(first, second - first)));
  return line.replace(end, kBefore.size(), "\n");
}

std::string OnLacquer(std::string line) {
  for (const auto& [paper, lacquer] : {std::pair(kOwn, "FF9274"),
                                       {kOther, "93B8E2"},
                                       {kWeAct, "F7E6D2"},
                                       {kEnemyActs, "D6E0EB"}}) {
    for (size_t at = line.find(paper); at != std::string::npos; at = line.find(paper, at + 1)) {
      line.replace(at, paper.size(), lacquer);
    }
  }
  return line;
}

std::string GetBattleRole(int role) {
  constexpr const ClientText<0>* kRoles[] = {
      &texts::RoleVanguard, &texts::RoleLeftWing, &texts::RoleRightWing, &texts::RoleSupply,
      &texts::RoleCentre,   &texts::RoleCentre,   &texts::RoleCentre};
  return role >= 0 && role < 7 ? text::Title(text::Lower((*kRoles[role])())) : std::string();
}

std::string GetBattleRole(int role, int actionType) {
  const auto with_tactic = [&](const std::string& name) {
    return fmt::format("{}\n<color=#F9D93E>{}</color>", name, GetBattleActionType(actionType));
  };
  switch (role) {
    case 0:
      return texts::RoleVanguard();
    case 1:
      return with_tactic(texts::RoleLeftWing());
    case 2:
      return with_tactic(texts::RoleRightWing());
    case 3:
      return with_tactic(texts::RoleSupply());
    case 4:
    case 5:
    case 6:
      return texts::RoleCentre();
    default:
      return {};
  }
}

std::string GetBattleActionType(int actionType) {
  switch (actionType) {
    case 1:
      return texts::TacticMarch();
    case 2:
      return texts::TacticGuard();
    case 3:
      return texts::TacticAmbush();
    default:
      return {};
  }
}

std::string BattleEffectSinhLuc(int amount) {
  return ChangeText(texts::EffectHealth, amount);
}
std::string BattleEffectGiapChien(int amount) {
  return ChangeText(texts::EffectArmour, amount);
}
std::string BattleEffectChienPhap(int amount) {
  return ChangeText(texts::EffectBattleSkill, amount);
}
std::string BattleEffectMuuLuoc(int amount) {
  return ChangeText(texts::EffectStratagem, amount);
}
std::string BattleEffectKCP(int amount) {
  return ChangeText(texts::EffectBattleSkillDefence, amount);
}
std::string BattleEffectKML(int amount) {
  return ChangeText(texts::EffectStratagemDefence, amount);
}
std::string BattleEffectNeTranh(int amount) {
  return ChangeText(texts::EffectDodge, amount);
}
std::string BattleEffectChinhXac(int amount) {
  return ChangeText(texts::EffectAccuracy, amount);
}
std::string BattleEffectTacticsProbability(int amount) {
  return ChangeText(texts::EffectStrategyChance, amount);
}

namespace {

std::string_view ResultColor(const models::CombatReport& report, bool is_attack) {
  return report.IsWin() == is_attack ? kOwn : kOther;
}
std::string DefenderId(const models::CombatReport& report) {
  return report.Type() == 2 ? fmt::format(" ({})", report.DefenderId()) : std::string();
}

}  // namespace

void SetCombatReport(ui::Label& label, const models::CombatReport& report, bool isAttack) {
  const std::string time = LocalTime(report.CreateAt());
  const std::string_view color = ResultColor(report, isAttack);
  label.SetText(isAttack
                    ? texts::ReportAttack(time, color, report.DefenderName(), DefenderId(report))
                    : texts::ReportDefence(time, color, report.AttackerName()));
}

void SetCombatReport2(ui::Label& label, const models::CombatReport& report, bool isAttack) {
  const std::string_view color = ResultColor(report, isAttack);
  label.SetText(isAttack
                    ? texts::ReportAttackShort(color, report.DefenderName(), DefenderId(report))
                    : texts::ReportDefenceShort(color, report.AttackerName()));
}

void SetScoutReport(ui::Label& label, const models::ScoutReport& report) {
  label.SetText(report.IsMyScout() ? texts::ScoutedByYou(kOwn, report.EnemyName())
                                   : texts::ScoutedYou("FFD409FF", report.EnemyName()));
}

}  // namespace UIHelper
