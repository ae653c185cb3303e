// Plays random battles that keep to the rules, unseen, and prints what a player would find wrong in
// them, with the numbers of the worst: of any mix of troops, then of full armies.
//     build/play/bench_any_battles [COUNT [FIRST [any | full]]]
// One alone is told turn by turn, with the moment of each fault.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>
#include <string_view>

#include "battle/counted.h"
#include "battle/playback/script.h"
#include "battle/texts/battle_log.h"
#include "data/tables.h"
#include "data/texts.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/random.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/ui/screen.h"
#include "session/sound/scene_sound.h"

using namespace battle;

namespace {

// Battles run on this fixed step, not on the clock, so each time noted here is a multiple of a
// thirtieth of a second.
constexpr float kFrame = 1.0f / 30;

// A kind of fault, in how many battles it was, and where it was worst.
struct Finding {
  const char* what;
  std::vector<std::pair<float, uint32_t>> found;  // how much, and the battle

  // Zero means no fault and is dropped, so callers may pass each result as it is.
  void Note(float much, uint32_t battle) {
    if (much > 0) found.emplace_back(much, battle);
  }
  void Print() {
    // Pairs sort by amount first and by number among equals, largest in front, so that the first
    // six are the worst.
    std::ranges::sort(found, std::greater());
    float sum = 0;
    for (const auto& [much, battle] : found) sum += much;
    std::printf("%-44s %5zu battles %9.1f in all", what, found.size(), sum);
    for (size_t i = 0; i < std::min<size_t>(found.size(), 6); ++i) {
      std::printf("  %.1f (%u)", found[i].first, found[i].second);
    }
    std::printf("\n");
  }
};

// As the picture has it.
struct View {
  explicit View(const BattleController& battle) : view(battle.GetView()) {}
  // The width follows from the height at 16 to 9: with a view 9 high, a point may lie 8 to either
  // side of the middle and 4.5 above or below it. The sinking depends on the point's own y, so it
  // has to be added before the middle is taken off.
  bool Has(Vec2 at) const {
    constexpr float kWide = 16.0f / 9;
    const Vec2 apart = at - Vec2{0, view.Sinks(at.y)} - view.Middle();
    return std::abs(apart.x) < view.Height() * kWide / 2 && std::abs(apart.y) < view.Height() / 2;
  }
  // Men with colour index 1 count without having been seen; the others need that mark too.
  bool Has(const SoldierUnit& man) const {
    return man.shown && (man.colorIdx == 1 || man.seen) && Has(man.at);
  }
  // Half of its men, and its standard, where its losses rise; of elephants one.
  bool Has(const SoldierGroup& troop) const {
    const std::vector<SoldierUnit*> men = troop.AliveUnits();
    // A troop without living men can't be out of view, so it brings no fault.
    if (men.empty()) return true;
    const auto seen = std::ranges::count_if(men, [&](const SoldierUnit* man) { return Has(*man); });
    // The division drops the half: of 7 men 3 are enough, and of a single man none, which leaves
    // the standard alone to decide.
    const auto wanted = troop.SoldierType == kElephants ? 1 : std::ssize(men) / 2;
    return seen >= wanted && Has(troop.Place());
  }
  // It refers to the controller's own view, so a View must not outlive the controller.
  const CloseUp& view;
};

// Who can be seen, and among whom he stands.
class Onlooker {
 public:
  // Takes a fresh list of places. Among and NearestTo answer from this list, so Look has to come
  // first, and again once the men have moved.
  void Look(BattleController& battle) {
    men_.clear();
    const View view(battle);
    for (const int team : {kAttacker, kDefender}) {
      for (int id = 0; id < kGroups; ++id) {
        const auto* troop = battle.GetSoldierGroup(team, static_cast<SoldierGroupId>(id));
        if (troop == nullptr) continue;
        for (const SoldierUnit* man : troop->Units) {
          // Men who are lost, hide or stand outside the picture are left out; they neither crowd
          // others nor count as crowded.
          if (!man->lost && !man->Hides() && view.Has(*man)) men_.push_back({troop, man->at});
        }
      }
    }
  }
  // The part of a troop's men who have somebody beside them of troops to whom this applies.
  template <class Is>
  float Among(const SoldierGroup& troop, const Is& is) const {
    constexpr Vec2 kBeside{0.3f, 0.2f};
    float own = 0, among = 0;
    for (const Man& man : men_) {
      if (man.troop != &troop) continue;
      ++own;
      // The man finds himself here too, at distance zero. That does no harm as long as the
      // condition refuses his own troop, as both callers' conditions do.
      among += std::ranges::any_of(men_, [&](const Man& other) {
        const Vec2 apart = other.at - man.at;
        return std::abs(apart.x) < kBeside.x && std::abs(apart.y) < kBeside.y && is(*other.troop);
      });
    }
    // With no man of the troop in view there is nothing to divide by, and the answer is 0.
    return own == 0 ? 0 : among / own;
  }
  // Whose man is the nearest; horses and elephants reach farther.
  const SoldierGroup* NearestTo(Vec2 at) const {
    // Compares distances less the reach of the kind. An elephant 1.5 away counts as 0.4 and so
    // beats a man on foot 0.7 away, who counts as 0.5.
    const auto nearest = std::ranges::min_element(men_, {}, [at](const Man& man) {
      const int kind = man.troop->SoldierType;
      const float reach = kind == kElephants ? 1.1f : kind == kRiders ? 0.6f : 0.2f;
      return (man.at - at).Length() - reach;
    });
    // Null when the list is empty; callers have to check.
    return nearest == men_.end() ? nullptr : nearest->troop;
  }

 private:
  struct Man {
    const SoldierGroup* troop;
    Vec2 at;
  };
  std::vector<Man> men_;
};

// Listens as the battle's display. Each line of the log that belongs to a learned turn sets off a
// look at where its two troops stand at that moment; the other checks are called from the loop in
// Play.
struct Judge : Counting {
  void ShowLog(const std::string& message) override {
    Counting::ShowLog(message);
    // The pause that this line ends is taken before the clock is set back to zero below.
    longest = std::max(longest, since);
    if (tells) std::printf("%6.1f s, after %4.1f: %s\n", time, since, message.c_str());
    since = 0;
    // Equal lines keep the order in which they were learned, so the first of them is the turn that
    // comes next. A line that was not learned is counted as shown, but not judged.
    const auto turn = turns.lower_bound(message);
    if (turn == turns.end() || turn->first != message || !controller) return;
    const View view(*controller);
    onlooker.Look(*controller);
    // Neither of the turn's own two troops counts as a stranger to the other, since they may well
    // stand mixed.
    const auto is_other = [&](const SoldierGroup& troop) {
      return std::ranges::find(turn->second, &troop) == turn->second.end();
    };
    for (const SoldierGroup* troop : turn->second) {
      // A role may have no troop on the field, and Learn stores null for it.
      if (troop == nullptr) continue;
      if (!view.Has(*troop)) {
        ++unseen;
        if (tells) Tell("out of view", *troop);
      }
      // More than half of its visible men must have a stranger beside them: 5 of 10 pass, 6 of 10
      // are a fault.
      if (onlooker.Among(*troop, is_other) > 0.5f) {
        ++crowded;
        if (tells) Tell("not free of others", *troop);
      }
      // There its losses rise.
      const SoldierGroup* nearest = onlooker.NearestTo(troop->Hero->Foot());
      if (nearest != nullptr && is_other(*nearest)) {
        ++misplaced;
        if (tells) Tell("standard at another", *troop);
      }
    }
    // Removes this one turn, so that the same words, when they come again, meet the next turn that
    // has them.
    turns.erase(turn);
  }
  void Tell(const char* what, const SoldierGroup& troop) const {
    const Vec2 front = troop.Front(), standard = troop.Place();
    const CloseUp& view = controller->GetView();
    std::printf(
        "%6.1f s: %s: team %d, troop %d, kind %d, from %.1f %.1f to %.1f %.1f; view %.1f %.1f, "
        "%.1f high\n",
        time, what, troop.Team, static_cast<int>(troop.GroupId), troop.SoldierType, front.x,
        front.y, standard.x, standard.y, view.Middle().x, view.Middle().y, view.Height());
  }
  // Whom each line is about; some are told twice, of others.
  void Learn(const models::FightingScript& script) {
    for (const Step* step :
         {&script.Step1(), &script.Step2(), &script.Step3(), &script.Step4(), &script.Step5()}) {
      for (const Turn* turn : SoundTurns(script, *step)) {
        std::string line;
        // The last step is written with another flag than the four before it.
        UIHelper::GetTurnLog(script, *turn, line, step != &script.Step5());
        const auto troop = [&](int32_t role, bool attacks) {
          return controller->GetSoldierGroup(
              BattleHelper::GetAttackerTeamId(attacks),
              BattleHelper::ConvertSoldierGroupId((*turn)[role], attacks));
        };
        // The target is looked up on the side opposite to the actor's: in a turn of the attacker,
        // the actor is his and the target the defender's.
        turns.insert(
            {line,
             {troop(key::Actor, IsByAttacker(*turn)), troop(key::Target, !IsByAttacker(*turn))}});
      }
    }
  }
  // Men who stand or fight in a camp that isn't theirs, or behind its tents.
  int AmongTents() {
    // Half the width, and the depth upwards in y. With kGate, the strip checked runs from 0.2
    // below the camp's place to 1.2 above it.
    constexpr Vec2 kCamp{1.8f, 1.2f};
    constexpr float kGate = 0.2f;
    int men = 0;
    for (const Camp& camp : controller->Troops().Map().Camps()) {
      for (const int team : {kAttacker, kDefender}) {
        for (int id = 0; camp.shown && id < kGroups; ++id) {
          const auto* troop = controller->GetSoldierGroup(team, static_cast<SoldierGroupId>(id));
          if (troop == nullptr) continue;
          const auto within = std::ranges::count_if(troop->Units, [&](const SoldierUnit* man) {
            const Vec2 apart = man->at - camp.at;
            // Men of the camp's own side may be there as long as they don't fight.
            const bool rests = team == camp.team && !man->fights;
            return man->shown && !man->lost && !rests && std::abs(apart.x) < kCamp.x &&
                   apart.y > -kGate && apart.y < kCamp.y;
          });
          men += static_cast<int>(within);
          // The set is filled only when telling, and lets each troop be told once per battle, not
          // at each frame.
          if (tells && within > 0 && caught.insert(troop).second) Tell("among tents", *troop);
        }
      }
    }
    return men;
  }
  // Troops that have stood for longer than a moment among enemies whom they don't fight.
  void FindStrangers(float seconds) {
    constexpr float kMost = 0.6f, kMoment = 1;
    onlooker.Look(*controller);
    for (const int team : {kAttacker, kDefender}) {
      for (int id = 0; id < kGroups; ++id) {
        const auto* troop = controller->GetSoldierGroup(team, static_cast<SoldierGroupId>(id));
        if (troop == nullptr) continue;
        const bool called = troop->Hero->called;
        const float among = onlooker.Among(*troop, [&](const SoldierGroup& other) {
          // Two opposed troops whose heroes are both called are not held against each other.
          return other.Team != team && !(called && other.Hero->called);
        });
        float& stands = strangers[troop];
        // The exchange stores the new time and hands back the old. A look with 0.6 or more of the
        // men among enemies adds its seconds; one below that starts again from zero.
        const float before = std::exchange(stands, among >= kMost ? stands + seconds : 0);
        // Comparing before with after tells a stay once, when it passes a second.
        if (tells && before <= kMoment && stands > kMoment) Tell("among enemies", *troop);
        longest_among = std::max(longest_among, stands);
      }
    }
  }
  Onlooker onlooker;
  // For each troop, how long it has stood so without a break; a new entry starts at zero.
  std::map<const SoldierGroup*, float> strangers;
  float longest_among = 0;
  int crowded = 0, misplaced = 0;
  std::set<const SoldierGroup*> caught;
  // A multimap, because different turns may read the same.
  std::multimap<std::string, std::vector<const SoldierGroup*>> turns;
  float time = 0, since = 0, longest = 0;
  int unseen = 0;
  // Set when one battle alone is played.
  bool tells = false;
};

void Play(World& world, int count, uint32_t first, bool full) {
  // At 30 frames a second this is a look each tenth of a second, as every look compares many men
  // with one another.
  constexpr int kLooks = 3;  // every so many frames
  Finding gaps{"seconds without a turn, over 10"}, unseen{"troops out of view at their turn"};
  Finding strangers{"seconds among enemies, over 1"}, crowded{"troops not free at their turn"};
  Finding misplaced{"losses written at another troop"};
  Finding tents{"seconds of men in others' camps"}, told{"turns not told once"};
  Finding counted{"soldiers not counted"}, ended{"not ended properly"};
  float longest = 0;
  int turns = 0;
  double seconds = 0;
  for (uint32_t seed = first; seed < first + static_cast<uint32_t>(count); ++seed) {
    const realm::Fought fought = realm::AnyBattle(seed, full);
    const auto script = AsSent(fought.script);
    // Chance starts from the battle's own number, so a battle played alone doesn't depend on how
    // many came before it in a longer run.
    chance::Seed(seed);
    Judge hud;
    auto& controller = Object::Create("battle", world.Root()).Add<BattleController>();
    hud.controller = &controller;
    hud.tells = count == 1;
    controller.Init(*script, hud);
    hud.Learn(*script);
    float& time = hud.time;
    float among = 0;
    // Ends with the first Skip, or after 600 seconds of play, so that a battle that hangs can't
    // stop the run; that one has no skip and is noted as not ended properly.
    for (int frame = 0; hud.skips == 0 && time < 600; ++frame, time += kFrame) {
      world.Frame(kFrame);
      hud.since += kFrame;
      among += static_cast<float>(hud.AmongTents()) * kFrame;
      if (frame % kLooks == 0) hud.FindStrangers(kFrame * kLooks);
    }
    turns += TurnCount(fought.script);
    seconds += time;
    longest = std::max(longest, hud.longest);
    // Pauses up to ten seconds become 0, which Note drops.
    gaps.Note(hud.longest > 10 ? hud.longest : 0, seed);
    unseen.Note(static_cast<float>(hud.unseen), seed);
    strangers.Note(hud.longest_among > 1 ? hud.longest_among : 0, seed);
    crowded.Note(static_cast<float>(hud.crowded), seed);
    misplaced.Note(static_cast<float>(hud.misplaced), seed);
    tents.Note(among, seed);
    const auto lines = std::ssize(hud.lines);
    // The difference in number, and one more if the lines shown differ from those announced. With
    // 30 turns, 28 lines and a mismatch it is 3.
    told.Note(static_cast<float>(std::abs(lines - TurnCount(fought.script))) +
                  static_cast<float>(hud.lines != hud.announced),
              seed);
    for (const int side : {0, 1}) {
      counted.Note(static_cast<float>(std::abs(hud.lost[side] - LossesOf(fought, side))), seed);
    }
    ended.Note(hud.skips != 1, seed);
    // The controller was given hud by reference, so it goes before hud leaves its scope.
    controller.GetObject().Destroy();
    world.Frame(kFrame);
  }
  std::printf("%d battles of %s, %d turns, %.0f s each; longest time without a turn: %.1f s\n",
              count, full ? "full armies" : "any mix", turns, seconds / count,
              static_cast<double>(longest));
  for (Finding* finding :
       {&gaps, &unseen, &strangers, &crowded, &misplaced, &tents, &told, &counted, &ended}) {
    finding->Print();
  }
}

}  // namespace

// Without arguments it plays battles 1 to 500 of both sorts; COUNT 1 with a number from the report
// tells that battle in full.
int main(int argc, char** argv) {
  const int count = argc > 1 ? std::atoi(argv[1]) : 500;
  const auto first = static_cast<uint32_t>(argc > 2 ? std::atoi(argv[2]) : 1);
  const std::string_view only = argc > 3 ? argv[3] : "";
  World world;
  files::SetFolders({CONTENT_FOLDER});
  ui::Screen::Instance().Set(1280, 720);
  SceneSound::Instance();
  // Both readers run as tasks within the world's frames, so frames have to pass until they are
  // done; battles can't start earlier.
  const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
  const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
  while (tables.IsRunning() || texts.IsRunning()) world.Frame(kFrame);
  // Each word rules out the other sort, so without one both are played, each with the same
  // numbers.
  if (only != "full") Play(world, count, first, false);
  if (only != "any") Play(world, count, first, true);
}
