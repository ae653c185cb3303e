/*
 * Fills the screen that shows a finished battle from one viewer's side. Everything is read from
 * one fighting script, which Show stores before it hands over to the steps for result, rewards,
 * sides and log. The attacker is on the left and the defender on the right whoever looks on;
 * isDefender only settles wording, colours, experience and the revenge button. Each side clones
 * one cell per listed troop from a template, and a cell's Index is its place in that list. The
 * hero details build the list again through the same function, so both must keep the same order
 * and the same gaps.
 */
#include "battle/screens/battle_report_ui.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "battle/march.h"
#include "battle/texts/ending.h"
#include "battle/texts/labels.h"
#include "battle/texts/turns.h"
#include "data/player/player.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "framework/common_ui/name_on_hold.h"
#include "framework/dialogs.h"
#include "framework/kit/copy_id.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/strategy_detail_ui.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "session/world_chat.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/battle.h"

UI_BIND(BattleReportHeroCell, Hero, groupHero, groupStatistics, heroName, roleName, tacticsName,
        tacticsLevel, otherTactics, soldierNum, soldierLevel, soldierDMG, soldierHP, bonusExp,
        statTactics, statMelee, statAmbush, statSwoop, idle, heroTactics, soldierType, ShowStrategy)
UI_BIND(BattleReportPlayer, TalentBg, LeaderAvatar, standing, Name, Id, Title, ReportSoldiers,
        Morale, Strength, VipLevel, number, sideName, victor, HeroTemplate)
UI_BIND(BattleReportUI, reportResult, rewardsResult, logPhase, logRow, reportTypeAtk, reportTypeDef,
        rectRewards, copyLeft, copyRight, objBtnRevenge, btnShareReport, leftPlayer, rightPlayer,
        sampleItem, achieved, toggleSoldiersStatictics, colorWin, colorLose, ShareReport, CopyId,
        ToggleStatictics, ShowHeroDetailAtk, ShowHeroDetailDef, PlayRevenge, Close)

namespace {

using models::Hero;
using models::Troop;
using Army = SyncMapObject<Troop>;

// A defender of this kingdom gets no copy button, and victory over him shows no booty unless the
// reward holds merit.
constexpr int kNpcKingdom = 6;

// The troops of a report with their heroes, as they are listed.
struct Listed {
  // Both pointers lead into the containers given to ListTroops, so a Listed must not outlive the
  // report it came from.
  const Troop* troop;
  const Hero* hero;
};
// Pairs each troop with the hero who leads it. A troop whose leader is not among the heroes is
// left out, so the result can be shorter than the army. ShowReport numbers its cells by this order
// and ShowHeroDetail looks them up by it: a filter or sorting added to just one of them would open
// the wrong hero.
std::vector<Listed> ListTroops(const Army& army, const SyncArrayObject<Hero>& heroes) {
  std::vector<std::pair<int32_t, const Troop*>> troops;
  for (const auto& [key, troop] : army) {
    if (battle::IsLed(troop) && troop.DeployedSoldiers() > 0) troops.emplace_back(key, &troop);
  }
  // The keys alone decide the order, so it does not depend on how the map is walked.
  std::ranges::sort(troops, {}, &std::pair<int32_t, const Troop*>::first);
  std::vector<Listed> listed;
  for (const auto& [key, troop] : troops) {
    for (const Hero& hero : heroes) {
      if (hero.Id() != troop->LeaderId()) continue;
      listed.push_back({troop, &hero});
      break;
    }
  }
  return listed;
}

// What an army weighs: some kinds count for several.
struct Losses {
  int64_t total = 0, lost = 0;
};
// Adds up men weighted by the Unit of their kind. With a Unit of 3, 100 deployed and 60 alive, a
// troop adds 300 to the total and 120 to the lost. Troops without a leader, or of a kind the table
// does not know, count for neither.
Losses CountMen(const Army& army) {
  Losses losses;
  for (const auto& [key, troop] : army) {
    if (!battle::IsLed(troop)) continue;
    const auto* kind = tables::SoldierInfo::mapInfo.Find(troop.SoldierType());
    if (kind == nullptr) continue;
    // Widened before multiplying, so that a large army cannot overflow 32 bits.
    losses.total += int64_t{kind->Unit} * troop.DeployedSoldiers();
    losses.lost += kind->Unit * (int64_t{troop.DeployedSoldiers()} - troop.AliveSoldier());
  }
  return losses;
}

// Soldiers as they stand in the lists, which is how a hero's deeds count them.
int64_t CountFallen(const Army& army) {
  // Unlike CountMen this applies no Unit and needs no table entry. The sum serves as the whole for
  // the other side's kill percentages, so both must count plain soldiers.
  int64_t fallen = 0;
  for (const auto& [key, troop] : army) {
    if (battle::IsLed(troop)) fallen += int64_t{troop.DeployedSoldiers()} - troop.AliveSoldier();
  }
  return fallen;
}

int64_t Percent(int64_t part, int64_t whole) {
  // Whole percents, cut off and not rounded: 1 of 3 gives 33, and 2 of 3 gives 66. An empty whole
  // gives 0 instead of a division by zero.
  return whole == 0 ? 0 : part * 100 / whole;
}

std::string Formatted(int64_t number) {
  return StringHelper::FormatNumber(number);
}

// A number that is there only when it says something.
void ShowBonus(ui::Label& label, int value) {
  label.SetText(Formatted(value));
  // The parent is switched, not the label, so whatever else lies under it goes too. Each label
  // used here therefore needs a parent of its own.
  label.GetObject().Parent()->SetActive(value > 0);
}

// 0 for heroes who have learnt nothing there yet.
int InSlot(const models::HStrategies& strategies, int place) {
  // Places count from 0 and are shifted to where the slots begin in the array. The array may be
  // shorter than that, which reads as an empty slot.
  const size_t slot = models::HStrategies::KEY_SLOT_1 + static_cast<size_t>(place);
  return slot < strategies.size() ? strategies[slot] : 0;
}

// What else he knows: the log tells of those, too.
void ShowOtherStrategies(const models::HStrategies& strategies, const Refs<ui::Image>& pictures) {
  for (int i = 0; i < pictures.Count(); ++i) {
    // Picture 0 shows place 1, because place 0 is the main strategy with its own icon and text. An
    // id that the table does not know hides the picture.
    const auto* info = tables::StrategyInfo::mapInfo.Find(InSlot(strategies, i + 1));
    pictures[i]->SetShown(info != nullptr);
    if (info == nullptr) continue;
    pictures[i]->SetSprite(GameAssets::GetStrategyIcon(info->id));
    NameOnHold::Set(*pictures[i], GameAssets::GetLocalizeText(info->Name));
  }
}

// An NpcName of 1 or more is the id of a text that replaces the hero's own name, while the talent
// still comes from his table entry.
std::string NameOf(const Hero& hero) {
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(hero.Id());
  return hero.NpcName() < 1
             ? UIHelper::HeroName(info)
             : UIHelper::HeroName(info.Talent, GameAssets::GetLocalizeText(hero.NpcName()));
}

}  // namespace

// --- A troop ---

void BattleReportHeroCell::Show(int index, const models::Hero& hero, const models::Troop& troop,
                                int64_t exp,
                                const battle::BattleSoldiersStatictics& soldiersStatictics,
                                int64_t totalDiedEnemySoldiers) {
  Index = index;
  Hero->Show(hero);
  Hero->Power->GetObject().Parent()->SetActive(hero.Power() > 0);  // with its sign
  heroName->SetText(NameOf(hero));
  roleName->SetText(UIHelper::GetBattleRole(troop.Role(), troop.Tactic()));
  // Kept for ShowStrategy, which gets only a place when a picture is pressed.
  for (int place = 0; place < static_cast<int>(strategies_.size()); ++place) {
    strategies_[place] = InSlot(hero.Strategy(), place);
  }
  const auto* info = tables::StrategyInfo::mapInfo.Find(strategies_[0]);
  // Without a known first strategy the whole block disappears, so its texts and icon can stay
  // unset.
  heroTactics->GetObject().Parent()->SetActive(info != nullptr);
  if (info != nullptr) {
    tacticsName->SetText(GameAssets::GetLocalizeText(info->Name));
    // Levels are stored from 0 and shown from 1: a stored 2 reads as 3.
    tacticsLevel->SetText(fmt::to_string(InSlot(hero.StrategyLevel(), 0) + 1));
    heroTactics->SetSprite(GameAssets::GetStrategyIcon(strategies_[0]));
  }
  ShowOtherStrategies(hero.Strategy(), otherTactics);
  soldierType->SetSprite(GameAssets::GetSoldierIcon(troop.SoldierType()));

  const int64_t lost = int64_t{troop.DeployedSoldiers()} - troop.AliveSoldier();
  std::string count = Formatted(troop.DeployedSoldiers());
  // 500 deployed with 380 alive shows 500 followed by a coloured -120. Without losses only the
  // first number is there.
  if (lost > 0) count += fmt::format(" <color={}>-{}</color>", UIHelper::kShort, Formatted(lost));
  soldierNum->SetText(count);
  soldierLevel->SetText(fmt::to_string(troop.SoldierLevel()));
  ShowBonus(*soldierDMG, troop.SoldierDmg());
  ShowBonus(*soldierHP, troop.SoldierHp());
  // An experience of 0 is still shown; just the -1 for "none" leaves the label as the template has
  // it.
  if (exp >= 0) {
    bonusExp->SetShown(true);
    bonusExp->SetText(fmt::format("EXP: +{}", Formatted(exp)));
  }

  const battle::BattleSoldiersStatictics& did = soldiersStatictics;
  // Kills are a share of all the enemy's fallen, losses a share of this troop's own deployed men.
  // 50 killed of 200 fallen enemies is 25, while 50 lost of 500 deployed is 10, so the two
  // percentages in one line do not compare.
  const auto killed = [&](int64_t count) { return Percent(count, totalDiedEnemySoldiers); };
  const auto died = [&](int64_t count) { return Percent(count, troop.DeployedSoldiers()); };
  // Only what there was: most troops fight in one or two ways.
  const auto tell = [](ui::Label& label, int64_t happened, const std::string& line) {
    label.SetShown(happened > 0);
    label.SetText(line);
  };
  // Attempts decide here, not casualties, so a strategy that failed or killed nobody still gets
  // its line.
  tell(*statTactics, did.TotalAtkTactics + did.TotalDefTactics,
       texts::StatisticStrategies(
           Formatted(did.KillTacticsSoldiers), killed(did.KillTacticsSoldiers),
           did.NumAtkTacticsSuccess, did.TotalAtkTactics, Formatted(did.DiedTacticsSoldiers),
           died(did.DiedTacticsSoldiers), did.NumDefTacticsSuccess, did.TotalDefTactics));
  tell(*statMelee, did.TotalMelee,
       texts::StatisticMelee(did.TotalMelee, Formatted(did.KillMeleeSoldiers),
                             killed(did.KillMeleeSoldiers), Formatted(did.DiedMeleeSoldiers),
                             died(did.DiedMeleeSoldiers)));
  // No count of ambushes is used, so the line appears once men were killed or lost in one.
  tell(*statAmbush, did.KillAmbushSoldiers + did.DiedAmbushSoldiers,
       texts::StatisticAmbush(Formatted(did.KillAmbushSoldiers), killed(did.KillAmbushSoldiers),
                              Formatted(did.DiedAmbushSoldiers), died(did.DiedAmbushSoldiers)));
  // Swoops suffered are enough to show the line, even when this troop killed nobody that way.
  tell(*statSwoop, did.KillSwoopSoldiers + did.TotalDefSwoop,
       texts::StatisticAssault(Formatted(did.KillSwoopSoldiers), killed(did.KillSwoopSoldiers),
                               Formatted(did.DiedSwoopSoldiers), died(did.DiedSwoopSoldiers),
                               did.TotalDefSwoop));
  // Has to follow the four calls above, since it reads what they switched. It asks for each
  // label's own state because the group around them may be hidden at this moment.
  idle->SetActive(std::ranges::none_of(
      std::array{statTactics, statMelee, statAmbush, statSwoop},
      [](const Ref<ui::Label>& label) { return label->GetObject().IsActiveSelf(); }));
  // A new cell starts with its hero's face.
  ToggleStatictics(false);
}

void BattleReportHeroCell::ShowStrategy(int place) {
  // A place outside 0 to 2 throws here. An empty slot holds 0 and opens nothing.
  const int strategy = strategies_.at(place);
  if (strategy > 0) OpenScreen<StrategyInfoUI>(strategy);
}

void BattleReportHeroCell::ToggleStatictics(bool show) {
  // The two groups are always switched together, so exactly one of them is active.
  groupStatistics->SetActive(show);
  groupHero->SetActive(!show);
}

// --- A side ---

void BattleReportPlayer::ShowReport(const ReportSide& side,
                                    const std::map<int, int64_t>* expRewards,
                                    battle::Statictics& soldiersStactictics,
                                    int64_t totalDiedEnemySoldiers) {
  const models::Index& info = side.info;
  const auto* leader = tables::HeroInfo::mapInfo.Find(info.Warlord());
  TalentBg->SetSprite(leader ? GameAssets::GetHeroTalentBg(leader->Talent) : nullptr);
  LeaderAvatar->SetSprite(GameAssets::GetHeroAvatar(info.Warlord()));
  Name->SetText(info.UserName());
  Id->SetText(fmt::format("({})", info.UserId()));
  number->SetActive(!info.UserId().empty());
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(info.Level());
  Title->SetText(title ? fmt::format("{} ({})", GameAssets::GetLocalizeText(title->Name), title->id)
                       : std::string());
  ShowBonus(*VipLevel, side.vipLevel);
  victor->SetActive(side.won);

  // Men are weighted here, so these totals can differ from the plain counts in the cells below.
  const Losses men = CountMen(side.troops);
  // An empty army counts as 0 percent lost, which leaves its bar full. With 120 lost of 300 this
  // is 40, and the bar is filled to 0.6.
  const float part =
      men.total == 0 ? 0 : static_cast<float>(men.lost) / static_cast<float>(men.total) * 100;
  ReportSoldiers->SetText(
      texts::ReportSoldiers(static_cast<int>(part), Formatted(men.lost), Formatted(men.total)));
  standing->SetSprite(side.own ? "bar-red" : "bar-indigo");
  standing->SetFillAmount(1 - part / 100);
  Morale->SetText(fmt::to_string(side.morale));
  ShowBonus(*Strength, side.strength);

  // Cells of an earlier call go first, so the side can be shown again without doubling them. The
  // template is not in this list and survives.
  for (const Ref<BattleReportHeroCell>& cell : activeHeroes) cell->GetObject().Destroy();
  activeHeroes.clear();
  Object& list = *HeroTemplate->GetObject().Parent();
  for (const auto& [troop, hero] : ListTroops(side.troops, side.heroes)) {
    Object& copy = HeroTemplate->GetObject().Clone(list);
    copy.SetActive(true);
    auto* cell = copy.Get<BattleReportHeroCell>();
    // A hero without an entry gets -1, which the cell tells apart from a gain of 0.
    const bool gained = expRewards != nullptr && expRewards->contains(troop->LeaderId());
    // The size before adding is the cell's place from 0. The statistics are found by role, so two
    // troops of one role would show the same deeds.
    cell->Show(static_cast<int>(activeHeroes.size()), *hero, *troop,
               gained ? expRewards->at(troop->LeaderId()) : -1, soldiersStactictics[troop->Role()],
               totalDiedEnemySoldiers);
    activeHeroes.emplace_back(cell);
  }
}

void BattleReportPlayer::ToggleStatictics(bool show) {
  for (const Ref<BattleReportHeroCell>& cell : activeHeroes) cell->ToggleStatictics(show);
}

// --- The whole ---

int32_t MeritOf(const models::Gift& reward) {
  // Several cells may hold merit and are added up; a reward without any gives 0, which callers
  // take as "no merit".
  int32_t merit = 0;
  for (const auto& [key, cell] : reward.Resources()) {
    if (cell.ResourceType() == resource::kMerit) merit += cell.Quantity();
  }
  return merit;
}

std::string ResultText(bool isDefender, bool attacker_won) {
  // The flag speaks of the attacker whoever looks on, so a defender reads it the other way round.
  if (isDefender) return attacker_won ? texts::DefenceLost() : texts::DefenceHeld();
  return attacker_won ? texts::AttackWon() : texts::AttackLost();
}

void BattleReportUI::Open(const Shared<models::FightingScript>& script, bool may_revenge) {
  // The viewer's side comes from the script itself, whereas OpenOfEvent is told it by its caller.
  OpenScreen<BattleReportUI>(!script->IsAttacker(), script,
                             Offers{.sharing = true, .revenge = may_revenge});
}

void BattleReportUI::OpenOfEvent(const Shared<models::FightingScript>& script, bool isDefender,
                                 bool showStatistics) {
  OpenScreen<BattleReportUI>(isDefender, script,
                             Offers{.statistics = showStatistics, .roles = false});
}

void BattleReportUI::Show(bool isDefender, const Shared<models::FightingScript>& fightingScript,
                          Offers offers) {
  // Stored before anything else, because the steps below and the buttons pressed later all read it
  // from here.
  _fightingScript = fightingScript;
  // Only this member is moved out; the other offers are still read below.
  take_revenge_ = std::move(offers.take_revenge);
  // An attacker never gets this button, whatever the offers say.
  objBtnRevenge->SetActive(isDefender && offers.revenge);
  btnShareReport->SetActive(offers.sharing);
  reportTypeAtk->SetActive(!isDefender);
  reportTypeDef->SetActive(isDefender);
  toggleSoldiersStatictics->SetShown(offers.statistics);
  // There is nothing to copy for a player without an id, nor for the viewer himself.
  const auto is_other = [](const models::Index& player) {
    return !player.UserId().empty() && player.UserId() != Player().Index().UserId();
  };
  for (const auto& player : {leftPlayer, rightPlayer}) {
    player->sideName->SetActive(offers.roles);
  }
  const models::Index& defender = fightingScript->Defender();
  copyLeft->SetActive(is_other(fightingScript->Attacker()));
  copyRight->SetActive(is_other(defender) && defender.KingdomId() != kNpcKingdom);
  ShowResult(isDefender);
  // Must run before the next statement, which reads whether the rewards ended up shown.
  ShowRewards();
  // Where nothing else is said, the outcome stands in the middle.
  rectRewards->Parent()->SetActive(rectRewards->IsActiveSelf() || objBtnRevenge->IsActiveSelf());
  ShowSides(isDefender);
  ShowLog();
}

void BattleReportUI::ShowResult(bool isDefender) {
  const bool attacker_won = _fightingScript->IsAttackerWin();
  const std::string ending = battle::TellEnding(*_fightingScript);
  achieved->SetShown(!ending.empty());
  achieved->SetText(ending);
  reportResult->SetText(ResultText(isDefender, attacker_won));
  // The two differ exactly when the viewer won: an attacker whose side won, or a defender whose
  // attacker lost.
  reportResult->SetColor(attacker_won != isDefender ? colorWin : colorLose);
  // A defender sees the reward as what was taken from him, unless it holds merit, which is
  // something he earned.
  const bool taken = isDefender && MeritOf(_fightingScript->Reward()) == 0;
  rewardsResult->SetText(taken ? texts::ResourcesLost() : texts::ResourcesTaken());
  rewardsResult->SetColor(taken ? colorLose : colorWin);
}

void BattleReportUI::ShowRewards() {
  const models::Gift& reward = _fightingScript->Reward();
  const bool booty = _fightingScript->IsAttackerWin() &&
                     _fightingScript->Defender().KingdomId() != kNpcKingdom &&
                     !DataHelper::IsEmptyGift(reward);
  // Merit is enough by itself, even after a lost attack or against the NPC kingdom. All the
  // reward's resources and items are then listed, not just the merit.
  const bool shown = booty || MeritOf(reward) > 0;
  rectRewards->SetActive(shown);
  if (!shown) return;
  Object& row = *sampleItem->GetObject().Parent();
  for (const auto& [key, cell] : reward.Resources()) {
    Object& item = sampleItem->GetObject().Clone(row);
    item.SetActive(true);
    item.Get<ItemView>()->ShowResource(cell.ResourceType(), cell.Quantity());
  }
  for (const auto& [key, cell] : reward.Items()) {
    Object& item = sampleItem->GetObject().Clone(row);
    item.SetActive(true);
    item.Get<ItemView>()->ShowItem(cell.ItemType(), cell.Quantity());
  }
}

void BattleReportUI::ShowSides(bool isDefender) {
  const models::FightingScript& script = *_fightingScript;
  std::map<int, int64_t> gained;
  for (const auto& [key, hero] : script.Reward().UpdatedHeroes()) {
    // ShowReport looks these up by a troop's LeaderId, so the hero's type and that id have to be
    // the same number.
    gained[hero.HeroType()] = hero.GainExp();
  }
  battle::Statictics attack, defence;
  // Fills both sides at once and has to come before either side is shown.
  UIHelper::GetSoldierStatictics(attack, defence, script);
  // Each side is given the fallen of the other army, against which its kills are measured. The
  // experience goes to the viewer's side alone and the other gets null. ReportSide holds
  // references into the script, so it is good for this call but not for keeping.
  leftPlayer->ShowReport(
      {script.Attacker(), script.AttackerArmy(), script.AttackerHeroes(), script.AttNhietHuyet(),
       script.AttStrong(), script.AttVipLevel(), !isDefender, script.IsAttackerWin()},
      isDefender ? nullptr : &gained, attack, CountFallen(script.DefenderArmy()));
  rightPlayer->ShowReport(
      {script.Defender(), script.DefenderArmy(), script.DefenderHeroes(), script.DefNhietHuyet(),
       script.DefStrong(), script.DefVipLevel(), isDefender, !script.IsAttackerWin()},
      isDefender ? &gained : nullptr, defence, CountFallen(script.AttackerArmy()));
}

void BattleReportUI::ShowLog() {
  const models::FightingScript& script = *_fightingScript;
  const struct {
    // A reference and not a copy, because the loop below recognises the last phase by its address.
    const battle::Step& step;
    std::string name;
  } phases[] = {{script.Step1(), texts::RoleVanguard()},
                {script.Step2(), texts::PhaseWings()},
                {script.Step3(), texts::TacticAmbush()},
                {script.Step4(), texts::RoleSupply()},
                {script.Step5(), texts::RoleCentre()}};
  Object& log = *logRow->GetObject().Parent();
  for (const auto& [step, name] : phases) {
    const battle::Turns turns = battle::SoundTurns(script, step);
    // A phase in which nothing is left to tell gets no heading either.
    if (turns.empty()) continue;
    // Heading and rows are cloned into the same parent, the heading before the rows that belong to
    // it.
    Object& heading = logPhase->GetObject().Clone(log);
    heading.SetActive(true);
    heading.Get<ui::Label>()->SetText(name);
    for (const battle::Turn* turn : turns) {
      Object& row = logRow->GetObject().Clone(log);
      row.SetActive(true);
      // The flag is true for every phase but the centre's. It compares addresses, so a copied step
      // would make it true there as well.
      row.Get<BattleLogRow>()->Show(script, *turn, &step != &script.Step5());
    }
  }
}

void BattleReportUI::ToggleStatictics() {
  // The toggle's own state is passed on, so both armies show the same face even if their cells
  // differed before.
  const bool show = toggleSoldiersStatictics->IsOn();
  leftPlayer->ToggleStatictics(show);
  rightPlayer->ToggleStatictics(show);
}

void BattleReportUI::ShareReport() {
  const models::Index& attacker = _fightingScript->Attacker();
  SayToWorld(texts::ShareBattle(_fightingScript->Id(), attacker.UserId(), attacker.UserName(),
                                _fightingScript->Defender().UserName()),
             this);
}

void BattleReportUI::CopyId(bool left) {
  // Left means the attacker, as everywhere on this screen, and not the viewer.
  const models::Index& player = left ? _fightingScript->Attacker() : _fightingScript->Defender();
  CopyPlayerId(player.UserId(), *(left ? leftPlayer : rightPlayer)->Id);
}

void BattleReportUI::ShowHeroDetail(const BattleReportHeroCell& cell, bool isAttacker) {
  const models::FightingScript& script = *_fightingScript;
  std::vector<Shared<const Hero>> heroes;
  // The same call that ShowReport made for its cells, so cell.Index finds the hero who was
  // pressed. Heroes without a listed troop must stay out, or the numbers would shift.
  for (const Listed& listed : isAttacker
                                  ? ListTroops(script.AttackerArmy(), script.AttackerHeroes())
                                  : ListTroops(script.DefenderArmy(), script.DefenderHeroes())) {
    heroes.emplace_back(*listed.hero);
  }
  const models::Index& lord = isAttacker ? script.Attacker() : script.Defender();
  OpenScreen<HeroDetailUI>(&HeroDetailUI::ShowHeroInfo, std::move(heroes), cell.Index, true,
                           lord.Level(), lord.Glory());
}

void BattleReportUI::PlayRevenge() {
  // A given handler replaces the usual attack entirely, and has to close this screen itself if it
  // wants that.
  if (take_revenge_) return take_revenge_();
  // The opponent is the script's attacker, since the button is offered to defenders only. The
  // script's id goes along as the battle to be avenged.
  AttackPlayer({.opponent_id = _fightingScript->Attacker().UserId(),
                .revenge = _fightingScript->Id(),
                .over_picture = true,
                .closes = this});
}
