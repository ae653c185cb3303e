/*
 * Turns one turn of a battle into coloured text: a row for the deed, then rows for troops that are
 * beaten. GetTurnLog chooses by the turn's action, and each kind of deed makes a Teller, which
 * works out who acts, in which colours and by which names, and adds its rows to the caller's Log.
 * WithQuietChance and OutcomeBelow later reshape finished text and know its parts only by marks:
 * the opening of the chance, the first colon with a blank, line breaks and colour tags. Such a
 * mark must stay the same where it is written and where it is sought.
 */
#include "battle/texts/battle_log.h"

#include "battle/strategies/strategies.h"
#include "battle/texts/labels.h"
#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "platform/text/unicode.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/battle.h"

using namespace battle;
using models::FightingScript;
using models::Troop;

namespace {

// Colours as the reader sees the armies, not as attacker and defender; Teller works out which is
// which.
constexpr std::string_view kOurs = "ours", kTheirs = "theirs";

// The soldier type must have a row in the table, since the result of Find is used at once.
std::string KindOf(const Troop& troop) {
  return GameAssets::GetLocalizeText(tables::SoldierInfo::mapInfo.Find(troop.SoldierType())->Name);
}

// Who tells the turn, and in which colours.
struct Teller {
  // A Teller is made from the first three fields; the others are worked out from them in the order
  // of declaration. So script and turn must stay above actor and target, and enemy_acts above the
  // two colours. Script and turn are references and have to outlive the Teller.
  const FightingScript& script;
  const Turn& turn;
  bool show_role;
  const Troop& actor = ActorOf(script, turn);
  const Troop& target = TargetOf(script, turn);
  // Both sides of the comparison are true for the attacker, so they differ when the reader's army
  // is not the one that acts. If a defender reads of the attacker's turn, true != false: the actor
  // gets the colour theirs and the target ours.
  bool enemy_acts = IsByAttacker(turn) != script.IsAttacker();
  std::string_view actor_color = enemy_acts ? kTheirs : kOurs;
  std::string_view target_color = enemy_acts ? kOurs : kTheirs;

  // Names inside the line bring colour tags of their own, so this colour is left for the words
  // between them. Rows on beaten troops are added after it and stay outside.
  std::string Wrap(std::string_view line) const {
    return UIHelper::Colored(enemy_acts ? "their-deed" : "parchment-light", line);
  }
  std::string Actor() const { return Label(actor, actor_color); }
  std::string Target() const { return Label(target, target_color); }

  // The troops of an army whose roles stand behind a count.
  std::vector<std::string> Names(int32_t count) const {
    // The key given as count also says which army is meant: for Allies the actor's own, for Hits
    // the other. If the attacker acts and Hits is asked for, true == false gives false, the
    // defenders.
    const bool allies = count == key::Allies;
    const auto& army = ArmyOf(script, IsByAttacker(turn) == allies);
    std::vector<std::string> names;
    names.reserve(static_cast<size_t>(turn[count]));
    for (int i = 0; i < turn[count]; ++i) {
      // The turn holds the number under count and the roles under the keys right behind it: with 2
      // there, they are at count + 1 and count + 2. A role is the index into the army.
      names.push_back(UIHelper::Colored(allies ? actor_color : target_color,
                                        Name(army[turn[count + 1 + i]], true)));
    }
    return names;
  }
  // The numbers of the troops hit stand in lists, each from its own key on and in the order of the
  // roles under Hits. So i must grow with each name: the second troop, i = 1, has its armour at
  // HitArmourNow + 1.
  std::string Cursed() const {
    std::string lines;
    int i = 0;
    for (const std::string& name : Names(key::Hits)) {
      lines += texts::LogCursed(
          name, turn[key::HitSkillDefenceNow + i], turn[key::HitSkillDefence + i],
          turn[key::HitStratagemDefenceNow + i], turn[key::HitStratagemDefence + i],
          turn[key::HitArmourNow + i], turn[key::HitArmour + i]);
      ++i;
    }
    return lines;
  }
  std::string Confused() const {
    std::string lines;
    int i = 0;
    for (const std::string& name : Names(key::Hits)) {
      // One key further than in the lists of numbers, because Hits itself holds the count. The
      // army must be the one that Names takes for Hits, or name and kind would belong to different
      // troops.
      const Troop& hit = ArmyOf(script, !IsByAttacker(turn))[turn[key::Hits + 1 + i]];
      lines +=
          texts::LogConfused(name, turn[key::HitLeft + i], turn[key::HitLost + i], KindOf(hit));
      ++i;
    }
    return lines;
  }

 private:
  std::string Name(const Troop& troop, bool npc_first) const {
    // Label asks the script only for leaders from kFirstNpc on, Names for all. An empty answer is
    // no failure: the name from the hero table is used then.
    if (npc_first || troop.LeaderId() >= DataHelper::kFirstNpc) {
      const std::string own = UIHelper::NPCHeroName(script, troop.LeaderId());
      if (!own.empty()) return own;
    }
    return GameAssets::NameOf<tables::HeroInfo>(troop.LeaderId());
  }
  // The role stands before the colour tag with one blank between. WithoutRoles looks for just this
  // shape, so the two must change together.
  std::string Label(const Troop& troop, std::string_view color) const {
    const std::string name = UIHelper::Colored(color, Name(troop, false));
    return show_role ? fmt::format("{} {}", UIHelper::GetBattleRole(troop.Role()), name) : name;
  }
};

// NameOfStrategy writes it and WithQuietChance finds the chance by it, up to the closing bracket.
// A chance of 45 reads "(XSTC. 45%)" behind the name.
constexpr std::string_view kChance = " (XSTC.";  // of success, behind a strategy's name

std::string NameOfStrategy(const Turn& turn) {
  const tables::StrategyInfo& info = *tables::StrategyInfo::mapInfo.Find(turn[key::Strategy]);
  std::string name = GameAssets::GetLocalizeText(info.Name);
  if (!turn.ContainsKey(key::Chance)) return name;
  return fmt::format("{}{} {}%)", name, kChance, turn[key::Chance]);
}

// One word of a strategy's line, if it is no figure.
std::string Say(const Teller& teller, Word word) {
  // The key may be missing, and then the target counts as the winner. That matters only for Winner
  // and Loser, which stand in the duel's words alone.
  const bool actor_wins = teller.turn.ValueOr(key::ActorWinsDuel, 0) > 0;
  switch (word) {
    case Word::Actor:
      return teller.Actor();
    case Word::Target:
      return teller.Target();
    case Word::Winner:
      return actor_wins ? teller.Actor() : teller.Target();
    case Word::Loser:
      return actor_wins ? teller.Target() : teller.Actor();
    case Word::Name:
      return NameOfStrategy(teller.turn);
    case Word::ActorKind:
      return KindOf(teller.actor);
    case Word::TargetKind:
      return KindOf(teller.target);
    case Word::Allies:
      // The join only refers to the names, which are temporary, so the string has to be made in
      // the same statement.
      return fmt::to_string(fmt::join(teller.Names(key::Allies), ", "));
    case Word::AlliesClose:
      return fmt::to_string(fmt::join(teller.Names(key::Allies), ","));
    case Word::Enemies:
      return fmt::to_string(fmt::join(teller.Names(key::Hits), ", "));
    case Word::Cursed:
      return teller.Cursed();
    case Word::Confused:
      return teller.Confused();
    // Words with figures and None would end here, but StrategyLine deals with them before. A new
    // word without figures needs a case above, or its argument stays empty.
    default:
      return {};
  }
}

std::string StrategyLine(const Teller& teller) {
  const Turn& turn = teller.turn;
  const Strategy& strategy = StrategyOf(turn);
  std::vector<std::string> words;
  for (const Word word : strategy.words) {
    // Now goes before by, and the texts count on that order. None adds nothing, so the number of
    // arguments is what ArgumentsOf gives for the words together.
    if (const Figures* figures = FindFigures(word)) {
      words.push_back(StringHelper::FormatNumberDecimal(turn[figures->keys.now]));
      words.push_back(StringHelper::FormatNumberDecimal(turn[figures->keys.by]));
    } else if (word != Word::None) {
      words.push_back(Say(teller, word));
    }
  }
  // The table has one Effect for each strategy, and that of a challenge goes with the words of row
  // 8. The duel has other words and so takes its line from the client's texts.
  const std::string line =
      strategy.IsDuel() ? GameAssets::GetClientText(texts::LogDuel.id)
                        : GameAssets::GetLocalizeText(
                              tables::StrategyInfo::mapInfo.Find(turn[key::Strategy])->Effect);
  return text::FormatList(line, std::vector<text::Argument>(words.begin(), words.end()));
}

// The word that rises over a troop with a strength that has changed.
constexpr std::pair<Word, std::string (*)(int)> kRises[] = {
    {Word::ActorHealth, UIHelper::BattleEffectSinhLuc},
    {Word::ActorArmour, UIHelper::BattleEffectGiapChien},
    {Word::ActorSkillDefence, UIHelper::BattleEffectKCP},
    {Word::ActorStratagemDefence, UIHelper::BattleEffectKML},
    {Word::ActorDodge, UIHelper::BattleEffectNeTranh},
    {Word::TargetHealth, UIHelper::BattleEffectSinhLuc},
    {Word::TargetArmour, UIHelper::BattleEffectGiapChien},
    {Word::TargetSkill, UIHelper::BattleEffectChienPhap},
    {Word::TargetStratagem, UIHelper::BattleEffectMuuLuoc},
    {Word::TargetAccuracy, UIHelper::BattleEffectChinhXac},
    {Word::LoserArmour, UIHelper::BattleEffectGiapChien},
    {Word::LoserHealth, UIHelper::BattleEffectSinhLuc},
    {Word::LoserSkill, UIHelper::BattleEffectChienPhap},
};

// What rises over one of the two.
std::vector<std::string> ChangesOver(bool actor, const Turn& turn) {
  const Strategy& strategy = StrategyOf(turn);
  std::vector<std::string> changes;
  for (const Word word : strategy.words) {
    // Words without a row in kRises, such as names and numbers of soldiers, let nothing rise.
    const auto* rises = std::ranges::find(kRises, word, [](const auto& row) { return row.first; });
    if (rises == std::end(kRises)) continue;
    const Figures& figures = *FindFigures(word);
    if (figures.of_actor == actor) changes.push_back(rises->second(turn[figures.keys.by]));
  }
  // These changes are not in the turn but in the strategy's own row: war drums give the actor 20,
  // fog gives the target -20. With 0 nothing rises.
  const int chance = actor ? strategy.actor_chance : strategy.target_chance;
  if (chance != 0) changes.push_back(UIHelper::BattleEffectTacticsProbability(chance));
  return changes;
}

// The first one in a text parts the deed from its outcome, so a text must not have another before
// that.
constexpr std::string_view kBefore = ": ";  // what came of a deed

// Where each stands has been said before the outcome.
std::string WithoutRoles(std::string rows) {
  constexpr std::string_view kName = "<color=";
  const size_t outcome = rows.find(kBefore);
  if (outcome == std::string::npos) return rows;
  for (int role = 0; role <= DataHelper::troop::kCentre; ++role) {
    const std::string place = UIHelper::GetBattleRole(role) + " ";
    // After a cut the rest moves up to at, so the search goes on from the same place. The colour
    // tag is sought but not cut: only a role before a coloured name goes, not the same word
    // elsewhere.
    for (size_t at = outcome; (at = rows.find(place + std::string(kName), at)) != rows.npos;) {
      rows.erase(at, place.size());
    }
  }
  return rows;
}

// All rows as one. What a later one says, that somebody runs, comes first: the end of a line that
// is too long is told later. It joins what is told of him already, so that he isn't named twice.
std::string InOneLine(std::string_view rows) {
  constexpr std::string_view kNamed = "</color> ";
  std::string line{rows.substr(0, rows.find('\n'))};
  // The first row ends where line ends, so its size is also the place of the first break in rows.
  // With a single row that is the end and the loop does not run. From here on end counts in rows,
  // while line grows by itself.
  for (size_t end = line.size(); end < rows.size();) {
    const size_t begin = end + 1;
    end = std::min(rows.find('\n', begin), rows.size());
    const std::string_view row = rows.substr(begin, end - begin);
    const size_t named = row.find(kNamed), outcome = line.find(kBefore);
    const bool may_join = named != std::string_view::npos && outcome != std::string::npos;
    const size_t deed = may_join ? named + kNamed.size() : 0;
    // Looks for the row's beginning, the name with its tags and the blank, but only behind the
    // outcome; further ahead the name belongs to the deed.
    const size_t said = may_join ? line.find(row.substr(0, deed), outcome) : std::string::npos;
    if (said == std::string::npos) {
      line.append(" ").append(row);
    } else {
      // The full stop goes, as the words land inside a sentence. Without tags, "A strikes B: B
      // loses 50." and "B runs." become "A strikes B: B runs, loses 50."
      const std::string_view more = row.substr(deed, row.rfind('.') - deed);
      line.insert(said + deed, fmt::format("{}, ", more));
    }
  }
  return line;
}

// For deeds in which only the target loses men. The format is one of the text functions and must
// take these 13 arguments in this order.
template <class Format>
std::string StrikeLine(const Teller& teller, const Format& format) {
  const Turn& turn = teller.turn;
  const std::string target = teller.Target(), target_kind = KindOf(teller.target);
  std::string line = teller.Wrap(format(
      teller.Actor(), turn[key::ActorBefore], KindOf(teller.actor), turn[key::ActorHealth],
      turn[key::ActorArmour], target, turn[key::TargetBefore], target_kind, turn[key::TargetHealth],
      turn[key::TargetArmour], target, turn[key::TargetLeft], target_kind));
  if (turn[key::TargetBeaten] >= 1) line += "\n" + texts::LogBeaten(target);
  return line;
}

}  // namespace

namespace UIHelper {

// Adds to Log but replaces what Effects and Effects2 hold; either may be null. A failed strategy
// returns early and leaves both as they were.
void GetBattleTacticsLog(const FightingScript& script, const Turn& turn, std::string& Log,
                         std::vector<std::string>* Effects, std::vector<std::string>* Effects2,
                         bool showRole) {
  const Teller teller{script, turn, showRole};
  if (turn[key::Action] == static_cast<int>(Action::TacticFailure)) {
    Log += teller.Wrap(texts::LogStrategyFailed(teller.Actor(), NameOfStrategy(turn)));
    return;
  }
  Log += teller.Wrap(StrategyLine(teller));
  if (Effects != nullptr) *Effects = ChangesOver(true, turn);
  if (Effects2 != nullptr) *Effects2 = ChangesOver(false, turn);

  const Strategy::Show show = StrategyOf(turn).show;
  if (show == Strategy::Chaos) {
    const std::vector<std::string> hit = teller.Names(key::Hits);
    for (size_t i = 0; i < hit.size(); ++i) {
      // Each troop hit has its own mark for fleeing, in the order of Hits. It is apart from
      // TargetBeaten, which is asked below for every strategy that worked.
      const bool flees = turn[key::HitFlees + static_cast<int32_t>(i)] > 0;
      if (flees) Log += "\n" + texts::LogBeaten(hit[i]);
    }
  }
  if (turn[key::TargetBeaten] < 1) return;
  Log += "\n" + texts::LogBeaten(teller.Target());
  // A bribe that beats its target adds two rows, the target's first and then the actor's.
  if (show == Strategy::Bribe) Log += "\n" + texts::LogBeaten(teller.Actor());
}

void GetBattleBattleCombatLog(const FightingScript& script, const Turn& turn, std::string& Log,
                              bool showRole) {
  const Teller teller{script, turn, showRole};
  const std::string actor = teller.Actor(), actor_kind = KindOf(teller.actor);
  const std::string target = teller.Target(), target_kind = KindOf(teller.target);
  Log +=
      texts::LogMelee(actor, turn[key::ActorBefore], actor_kind, turn[key::ActorHealth],
                      turn[key::ActorArmour], target, turn[key::TargetBefore], target_kind,
                      turn[key::TargetHealth], turn[key::TargetArmour], actor, turn[key::ActorLeft],
                      actor_kind, target, turn[key::TargetLeft], target_kind);
  const bool target_beaten = turn[key::TargetBeaten] >= 1;
  if (target_beaten) Log += "\n" + texts::LogBeaten(target);
  // A melee tells of at least one beaten troop: if the target is not, the actor is, even when
  // ActorBeaten is not set. If both are, the target comes first.
  if (!target_beaten || turn[key::ActorBeaten] >= 1) Log += "\n" + texts::LogBeaten(actor);
}

void GetBattleAmbushDmgLog(const FightingScript& script, const Turn& turn, std::string& Log) {
  Log += StrikeLine(Teller{script, turn, true}, texts::LogAmbush);
}

void GetBattleAssaultDmgLog(const FightingScript& script, const Turn& turn, std::string& Log) {
  Log += StrikeLine(Teller{script, turn, false}, texts::LogAssault);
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
      // Strategies that worked and those that failed come here, as does any action not named
      // above. Ambush and assault have fixed settings for roles, so showRole counts only for melee
      // and strategies.
      return GetBattleTacticsLog(script, turn, Log, nullptr, nullptr, showRole);
  }
}

// Searches the defenders only and stops at the first hero with the id. Empty means no name of his
// own: he was not found, or his NpcName is 0 or less.
std::string NPCHeroName(const FightingScript& script, int leaderId) {
  for (const models::Hero& hero : script.DefenderHeroes()) {
    if (hero.Id() != leaderId) continue;
    return hero.NpcName() > 0 ? GameAssets::GetLocalizeText(hero.NpcName()) : std::string();
  }
  return {};
}

// With explains it puts a colon and a blank into the line, which OutcomeBelow could take for the
// start of the outcome. Where both are used, OutcomeBelow has to come first.
std::string WithQuietChance(std::string line, bool explains) {
  const size_t from = line.find(kChance);
  const size_t to = from == std::string::npos ? from : line.find(')', from);
  if (to == std::string::npos) return line;
  std::string chance = line.substr(from, to + 1 - from);
  // Measured before the explanation goes in, since this is how much of the line is replaced.
  const size_t length = chance.size();
  if (explains) chance.insert(length - 1, ": " + texts::ChanceMeaning());
  // Takes the line to be in bold: it ends the bold before the chance and begins it again behind.
  return line.replace(
      from, length, fmt::format("</b><size=20><color=parchment-dark>{}</color></size><b>", chance));
}

std::string OutcomeBelow(std::string line) {
  line = InOneLine(WithoutRoles(std::move(line)));
  const size_t end = line.find(kBefore);
  if (end == std::string::npos) return line;
  // Steps over the colour tags behind the colon, so that the first visible letter is made a
  // capital and not a part of a tag.
  size_t first = end + kBefore.size();
  while (line[first] == '<') first = line.find('>', first) + 1;
  size_t second = first;
  text::Next(line, second);
  line.replace(first, second - first, text::Upper(line.substr(first, second - first)));
  // Comes last, because a break is shorter than the mark and would shift the places found above.
  // "a: b" becomes "a", a break and "B".
  return line.replace(end, kBefore.size(), "\n");
}

}  // namespace UIHelper
