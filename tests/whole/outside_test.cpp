#include <gtest/gtest.h>

#include <cstdlib>
#include <random>
#include <set>

#include "app/launch_player.h"
#include "city/home_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/tab_strip.h"
#include "platform/shell/finder.h"
#include "platform/ui/input.h"
#include "platform/ui/screen.h"
#include "platform/view/look.h"
#include "realm/player.h"

// What servers and other players send may be wrong in any way: it costs at most itself.
namespace {

using json::Value;
using Members = Value::Members;

constexpr int32_t kUnknown = 999'999;

UIController* Top() {
  const auto& frame = GameUI::Instance().TopFrame(UIManager::UI_LAYER_NORMAL);
  return frame.ActiveControllers.empty() ? nullptr
                                         : frame.ActiveControllers.back().Controller.Get();
}

// One id in a person's state, and what tells the realm that it is unknown, and as it was.
struct Place {
  std::string path;
  Value change, undo;
};

Value Merged(Value whole, const Value& change) {
  if (!change.IsObject()) return change;
  for (const auto& [name, part] : change.AllMembers()) whole.Set(name, Merged(whole[name], part));
  return whole;
}

// Finds them in the person as he is, by the schema. Of many objects one stands for all.
class Places {
 public:
  static std::vector<Place> Of(const Value& person) {
    Places places;
    places.Visit(realm::TypeOf<realm::Player>(), person, "", [](Value inner) { return inner; });
    return std::move(places.found_);
  }

 private:
  using Wrap = std::function<Value(Value)>;

  static Wrap In(const Wrap& outer, const std::string& name) {
    return [outer, name](Value inner) { return outer(Members{{name, std::move(inner)}}); };
  }

  void Visit(const realm::Type& type, const Value& object, const std::string& path,
             const Wrap& wrap) {
    for (const realm::Field& field : type.fields) {
      const Value& value = object[field.name];
      const std::string name = path.empty() ? field.name : path + "." + field.name;
      const Wrap in = In(wrap, field.name);
      if (field.refers_to[0] != 0) VisitIds(field, value, name, in);
      if (value.IsNull() || field.model == nullptr) continue;
      if (field.kind == realm::Field::Model) {
        Visit(*field.model, value, name, in);
      } else if (field.kind == realm::Field::ModelMap && !value.AllMembers().empty()) {
        const auto& [key, first] = value.AllMembers().front();
        Visit(*field.model, first, name + "[]", In(in, key));
      } else if (field.kind == realm::Field::ModelList && !value.Items().empty()) {
        Visit(*field.model, value.Items().front(), name + "[0]", [in, value](Value change) {
          Value::List all = value.Items();  // a list travels whole
          all.front() = Merged(all.front(), change);
          return in(std::move(all));
        });
      }
    }
  }

  void VisitIds(const realm::Field& field, const Value& value, const std::string& path,
                const Wrap& in) {
    const std::string unknown = fmt::to_string(kUnknown);
    switch (field.kind) {
      case realm::Field::Int:
      case realm::Field::Long:
        return Add(path, in(kUnknown), in(value.Int64()));
      case realm::Field::Ints: {
        Value::List ids = value.Items();
        ids.insert(ids.begin(), kUnknown);
        return Add(path, in(ids), in(value.Items()));
      }
      case realm::Field::IntMap:
      case realm::Field::MapOfInts:
      case realm::Field::ModelMap: {
        if (value.IsNull() || value.AllMembers().empty()) {
          if (field.kind != realm::Field::IntMap) return;
          return Add(path, in(Members{{unknown, 1'900'000'000}}), in(Members{{unknown, Value()}}));
        }
        Value copy = value.AllMembers().front().second;
        if (copy.IsObject() && copy.Has("Id")) copy.Set("Id", kUnknown);
        return Add(path, in(Members{{unknown, copy}}), in(Members{{unknown, Value()}}));
      }
      default:
        return;
    }
  }

  void Add(const std::string& path, Value change, Value undo) {
    found_.push_back({path, std::move(change), std::move(undo)});
  }

  std::vector<Place> found_;
};

// What stands in the same object as another, or in one around it, may hide it; a list travels
// whole.
bool Disturb(std::string_view one, std::string_view other) {
  const auto object_of = [](std::string_view path) {
    return path.substr(0, std::min(path.find("[0]"), path.rfind('.')));
  };
  std::string_view outer = object_of(one), inner = object_of(other);
  if (outer.size() > inner.size()) std::swap(outer, inner);
  return inner == outer || (inner.starts_with(outer) && outer.find('[') != outer.npos);
}

// All others are changed together.
std::vector<Place> Rounds(const std::vector<Place>& places, const std::string& wanted) {
  std::vector<Place> rounds;
  std::vector<std::vector<std::string>> paths;  // of each
  for (const Place& place : places) {
    const bool alone = wanted != "1";
    if (alone && place.path.find(wanted) == std::string::npos) continue;
    const auto disturbs = [&](const std::string& path) { return Disturb(path, place.path); };
    size_t round = alone ? rounds.size() : 0;
    while (round < rounds.size() && std::ranges::any_of(paths[round], disturbs)) ++round;
    if (round == rounds.size()) {
      rounds.push_back({.path = place.path, .change = Members(), .undo = Members()});
      paths.emplace_back();
    } else {
      rounds[round].path += " " + place.path;
    }
    paths[round].push_back(place.path);
    rounds[round].change = Merged(std::move(rounds[round].change), place.change);
    rounds[round].undo = Merged(std::move(rounds[round].undo), place.undo);
  }
  return rounds;
}

// What tells the realm another number in place of each that an object has, or those it has.
Value NumbersOf(const realm::Type& type, const Value& object, std::optional<int64_t> other) {
  Value change{Members()};
  for (const realm::Field& field : type.fields) {
    if (field.refers_to[0] != 0 || std::string_view(field.name) == "Id") continue;
    const Value& value = object[field.name];
    const auto inner = [&](const Value& element) {
      return NumbersOf(*field.model, element, other);
    };
    if (field.kind == realm::Field::Int) {
      using Limits = std::numeric_limits<int32_t>;
      change.Set(field.name,
                 std::clamp<int64_t>(other.value_or(value.Int64()), Limits::min(), Limits::max()));
    } else if (field.kind == realm::Field::Long) {
      change.Set(field.name, other.value_or(value.Int64()));
    } else if (value.IsNull()) {
      continue;
    } else if (field.kind == realm::Field::Model) {
      change.Set(field.name, inner(value));
    } else if (field.kind == realm::Field::ModelMap) {
      Value all{Members()};
      for (const auto& [key, element] : value.AllMembers()) all.Set(key, inner(element));
      change.Set(field.name, std::move(all));
    } else if (field.kind == realm::Field::ModelList) {
      Value::List all = value.Items();
      for (Value& element : all) element = Merged(element, inner(element));
      change.Set(field.name, std::move(all));
    }
  }
  return change;
}

// The largest and the smallest, everywhere.
std::vector<Place> Extremes(const Value& person) {
  constexpr int64_t kHuge = 1'000'000'000'000'000;  // nobody counts further
  const auto numbers = [&](std::optional<int64_t> other) {
    return NumbersOf(realm::TypeOf<realm::Player>(), person, other);
  };
  return {{"largest", numbers(kHuge), numbers({})}, {"smallest", numbers(-kHuge), numbers({})}};
}

// Somebody who touches what he sees, and goes home when he is told.
class Wanderer {
 public:
  Wanderer(LaunchPlayer& player, unsigned seed) : player_(player), random_(seed) {}

  int Draw(int end) { return std::uniform_int_distribution(0, end - 1)(random_); }

  // Says what was touched.
  std::string Touch() {
    std::vector<Value> things;
    for (const Value& thing : shell::Describe(nullptr)) {
      if (thing["tap"].Bool()) things.push_back(thing);
    }
    if (things.empty() || Draw(12) == 0) {
      ui::Input::Instance().PressKey(ui::Key::Back);
      player_.Run(0.2);
      return "back";
    }
    const Value& thing = things[static_cast<size_t>(Draw(static_cast<int>(things.size())))];
    const std::vector<int> at = thing["at"].Ints();
    const float height = static_cast<float>(ui::Screen::Instance().height);
    Touch({static_cast<float>(at[0]) + static_cast<float>(at[2]) / 2,
           height - static_cast<float>(at[1]) - static_cast<float>(at[3]) / 2});
    player_.Run(Draw(5) * 0.1);
    return thing["name"].Text();
  }

  bool IsHome() const {
    return player_.InCastle() && !LaunchPlayer::IsWaiting() &&
           dynamic_cast<HomeUI*>(Top()) != nullptr;
  }

  // With the back key, or by whatever leads on.
  bool GoHome() {
    constexpr int kPatience = 400;
    for (int tried = 0; tried < kPatience && !IsHome(); ++tried) {
      player_.AnswerWhatIsShown();
      if (!LaunchPlayer::IsWaiting()) {
        if (tried % 20 < 10) {
          ui::Input::Instance().PressKey(ui::Key::Back);
        } else {
          Touch();
        }
      }
      player_.Run(0.4);
    }
    return IsHome();
  }

 private:
  void Touch(Vec2 at) {
    ui::Input::Instance().PointerDown(0, at);
    player_.Run(0.1);
    ui::Input::Instance().PointerUp(0, at);
    player_.Run(0.2);
  }

  LaunchPlayer& player_;
  std::mt19937 random_;
};

// All screens and buildings, as somebody sees them who looks at every tab.
class Tour {
 public:
  Tour(LaunchPlayer& player, Wanderer& wanderer) : player_(player), wanderer_(wanderer) {}

  // How much each page shows. One that nothing closes is left by a new start.
  std::map<std::string, size_t> See(const std::function<bool(const std::string&)>& wanted) {
    std::map<std::string, size_t> seen;
    for (const auto& [page, open] : Pages()) {
      if (!wanted(page)) continue;
      SCOPED_TRACE(page);
      open();
      Settle();
      seen[page] = shell::Describe(nullptr).size();
      std::vector<Ref<TabStrip>> strips;
      if (!wanderer_.IsHome() && Top() != nullptr) {
        for (TabStrip* strip : Top()->GetObject().GetAllBelow<TabStrip>())
          strips.emplace_back(strip);
      }
      for (size_t strip = 0; strip < strips.size(); ++strip) {
        for (int tab = 0; strips[strip] && tab < strips[strip]->tabs.Count(); ++tab) {
          strips[strip]->Show(tab);
          Settle();
          seen[fmt::format("{}, tab {}.{}", page, strip, tab)] = shell::Describe(nullptr).size();
        }
      }
      if (wanderer_.GoHome()) continue;
      ADD_FAILURE() << "nothing leads home";
      player_.Start();
      player_.Play();
    }
    return seen;
  }

 private:
  using Page = std::pair<std::string, std::function<void()>>;

  // What he lacks for a screen is no matter here.
  std::vector<Page> Pages() {
    std::vector<Page> pages;
    for (const std::string& screen : shell::AllScreens().names()) {
      pages.emplace_back(screen, [this, screen] { player_.Open(screen); });
    }
    for (int building = 1; building <= 18; ++building) {
      pages.emplace_back(fmt::format("building {}", building),
                         [building] { dynamic_cast<HomeUI&>(*Top()).ShowBuilding(building); });
    }
    return pages;
  }

  void Settle() {
    const auto moves = [] {
      return LaunchPlayer::IsWaiting() || SceneDirector::Instance().IsRunningTransition();
    };
    for (int patience = 0; patience < 60 && moves(); ++patience) player_.Run(0.1);
    player_.Run(0.4);
  }

  LaunchPlayer& player_;
  Wanderer& wanderer_;
};

std::string Errors() {
  std::string errors;
  for (const logging::Line& line : logging::TakeRecent()) {
    if (line.level == logging::Level::Error) errors += fmt::format("{}: {}\n", line.tag, line.text);
  }
  return errors;
}

}  // namespace

// Each place in a rich player's state where an id stands is given one that no table has: while he
// plays, and before he starts anew. What can't hide each other is tried together. SONHA_UNKNOWN=1
// tries all, SONHA_UNKNOWN=Heroes each whose path has this word alone, and
// SONHA_UNKNOWN=numbers the largest and smallest numbers instead. SONHA_PART=2/4 is the second
// quarter.
TEST(Outside, IdsThatNoTableHasCostAtMostThemselves) {
  const char* wanted = std::getenv("SONHA_UNKNOWN");
  if (wanted == nullptr) GTEST_SKIP() << "takes long: SONHA_UNKNOWN=1";
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  Wanderer wanderer(player, 3);
  Tour tour(player, wanderer);
  const std::string id = Player().Index().UserId();
  const Value person = json::Parse(realm.Tell("player " + id));
  const auto rounds =
      wanted == std::string("numbers") ? Extremes(person) : Rounds(Places::Of(person), wanted);
  const auto tell = [&](const Value& change) {
    EXPECT_EQ(realm.Tell(fmt::format("player {} {}", id, json::Write(change))), "ok");
    player.Run(0.3);
  };
  const auto all = [](const std::string&) { return true; };
  Errors();
  auto usual = tour.See(all);
  EXPECT_EQ(Errors(), "");

  int part = 1, parts = 1;
  if (const char* asked = std::getenv("SONHA_PART")) std::sscanf(asked, "%d/%d", &part, &parts);
  for (size_t i = 0; i < rounds.size(); ++i) {
    if (static_cast<int>(i) % parts != part - 1) continue;
    const Place& round = rounds[i];
    SCOPED_TRACE(round.path);
    fmt::print(stderr, "{}/{}: {}\n", i + 1, rounds.size(), round.path);
    std::set<std::string> poorer;
    const auto look = [&] {
      for (const auto& [page, shown] : tour.See(all)) {
        const size_t before = usual.try_emplace(page, shown).first->second;
        if (shown < before * 2 / 5) poorer.insert(page);
      }
    };
    tell(round.change);
    look();
    EXPECT_EQ(Errors(), "");
    player.Start();
    EXPECT_TRUE(player.Play().ends_with("castle"));
    EXPECT_TRUE(wanderer.GoHome());
    look();
    EXPECT_EQ(Errors(), "") << "after a new start";
    tell(round.undo);
    if (poorer.empty()) continue;
    // Time changes pages, too: one after the other, without the ids and with them.
    const auto poor = [&](const std::string& page) {
      const auto next = poorer.lower_bound(page);
      return next != poorer.end() && next->starts_with(page);
    };
    const auto without = tour.See(poor);
    tell(round.change);
    const auto with = tour.See(poor);
    tell(round.undo);
    for (const auto& [page, shown] : without) {
      usual[page] = shown;
      if (!with.contains(page)) continue;
      EXPECT_GE(with.at(page), shown * 2 / 5) << page << " has lost much of it";
    }
  }
}

// Anybody's touches, while servers refuse, fall silent or talk nonsense, and others write what no
// client would. SONHA_MINUTES=60 for an hour.
TEST(Outside, WhoeverTouchesAnythingFindsAWayOn) {
  const char* wanted = std::getenv("SONHA_MINUTES");
  if (wanted == nullptr) GTEST_SKIP() << "takes long: SONHA_MINUTES=60";
  const double seconds = std::atof(wanted) * 60;
  const char* seed = std::getenv("SONHA_SEED");
  const std::string hostile[] = {
      "<size=300><color=red>A<br>B",
      "<sprite=3><link=\"url|http://x.test\">quà</link>",
      "|\"'{0}{",
      "<link=\"equip|99999|1|1|1|-1|-1|-1\">[Y]</link>",
      "<link=\"equip|13|5|3|2|-1|-1|-1|99999|99|99999|1|1\">[Gươm]</link>",
      "<link=\"fightscript|999999|1\">x</link>",
      std::string(5000, 'W')};
  for (const char* as : {"lord", "marshal"}) {
    SCOPED_TRACE(as);
    const LocalRealm realm(REALM_PROGRAM, as);
    LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
    ASSERT_EQ(player.Play(), "castle");
    Wanderer wanderer(player, seed ? static_cast<unsigned>(std::atoi(seed)) : 11);
    const std::string id = Player().Index().UserId();
    const auto places = Places::Of(json::Parse(realm.Tell("player " + id)));
    const auto pick = [&wanderer](const auto& all) -> const auto& {
      return all[static_cast<size_t>(wanderer.Draw(static_cast<int>(std::size(all))))];
    };
    const auto trouble = [&]() -> std::string {
      const char* faults[] = {"at any refuse 5 Không được",
                              "at any refuse 5 disconnect Hết",
                              "at any cut",
                              "at any silence",
                              "at any garbage",
                              "at any bytes",
                              "at any delay 2.5",
                              "cut",
                              "late 1"};
      switch (wanderer.Draw(4)) {
        case 0:
          return fmt::format("player {} {}", id, json::Write(pick(places).change));
        case 1:
          return "push 6 WorldChatResponse " +
                 json::Write(
                     Members{{"ChatRecord", Members{{"UserId", wanderer.Draw(3) ? "100007" : "0"},
                                                    {"UserName", pick(hostile)},
                                                    {"ChatContent", pick(hostile)},
                                                    {"CreateAt", 1'800'000'000}}}});
        case 2:
          return fmt::format("player 10000{} {}", 2 + wanderer.Draw(7),
                             json::Write(Members{{"Index", Members{{"UserName", pick(hostile)}}}}));
        default:
          return pick(faults);
      }
    };
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::duration<double>(seconds / 2);
    while (Clock::now() < end) {
      std::string story;
      if (wanderer.Draw(2) == 0) {  // what hides too much is gone again
        for (const Place& place : places) {
          realm.Tell(fmt::format("player {} {}", id, json::Write(place.undo)));
        }
      }
      for (int touch = 0; touch < 30; ++touch) {
        if (wanderer.Draw(6) == 0) {
          const std::string words = trouble();
          story += "REALM " + words.substr(0, 160) + "\n";
          realm.Tell(words);
        }
        story += wanderer.Touch() + "\n";
      }
      realm.Tell("at any nothing");
      realm.Tell("late 0");
      ASSERT_TRUE(wanderer.GoHome()) << story << Errors();
    }
  }
}
