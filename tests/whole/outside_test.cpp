#include <gtest/gtest.h>

#include <cstdlib>
#include <random>

#include "app/launch_player.h"
#include "city/home_ui.h"
#include "framework/windows.h"
#include "platform/shell/finder.h"
#include "platform/ui/input.h"
#include "platform/ui/screen.h"
#include "platform/view/look.h"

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
  std::string path, table;
  Value change, undo;
};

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

  static Value Merged(Value whole, const Value& change) {
    if (!change.IsObject()) return change;
    for (const auto& [name, part] : change.AllMembers()) whole.Set(name, Merged(whole[name], part));
    return whole;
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
        Visit(*field.model, value.Items().front(), name + "[]", [in, value](Value change) {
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
        return Add(field, path, in(kUnknown), in(value.Int64()));
      case realm::Field::Ints: {
        Value::List ids = value.Items();
        ids.insert(ids.begin(), kUnknown);
        return Add(field, path, in(ids), in(value.Items()));
      }
      case realm::Field::IntMap:
      case realm::Field::MapOfInts:
      case realm::Field::ModelMap: {
        if (value.IsNull() || value.AllMembers().empty()) {
          if (field.kind != realm::Field::IntMap) return;
          return Add(field, path, in(Members{{unknown, 1'900'000'000}}),
                     in(Members{{unknown, Value()}}));
        }
        Value copy = value.AllMembers().front().second;
        if (copy.IsObject() && copy.Has("Id")) copy.Set("Id", kUnknown);
        return Add(field, path, in(Members{{unknown, copy}}), in(Members{{unknown, Value()}}));
      }
      default:
        return;
    }
  }

  void Add(const realm::Field& field, const std::string& path, Value change, Value undo) {
    found_.push_back({path, field.refers_to, std::move(change), std::move(undo)});
  }

  std::vector<Place> found_;
};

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
    const Vec2 middle{static_cast<float>(at[0]) + static_cast<float>(at[2]) / 2,
                      height - static_cast<float>(at[1]) - static_cast<float>(at[3]) / 2};
    ui::Input::Instance().PointerDown(0, middle);
    player_.Run(0.1);
    ui::Input::Instance().PointerUp(0, middle);
    player_.Run(0.2 + Draw(5) * 0.1);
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
  LaunchPlayer& player_;
  std::mt19937 random_;
};

std::string Errors() {
  std::string errors;
  for (const logging::Line& line : logging::TakeRecent()) {
    if (line.level == logging::Level::Error) errors += fmt::format("{}: {}\n", line.tag, line.text);
  }
  return errors;
}

}  // namespace

// Each place in a rich player's state where an id stands, in turn, is given one that no table has:
// while he plays, and before he starts anew. SONHA_UNKNOWN=1 tries all, SONHA_UNKNOWN=Heroes those
// whose path has this word.
TEST(Outside, IdsThatNoTableHasCostAtMostThemselves) {
  const char* wanted = std::getenv("SONHA_UNKNOWN");
  if (wanted == nullptr) GTEST_SKIP() << "takes long: SONHA_UNKNOWN=1";
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  Wanderer wanderer(player, 3);
  const std::string id = Player().Index().UserId();
  const auto places = Places::Of(json::Parse(realm.Tell("player " + id)));
  const auto tell = [&](const Value& change) {
    EXPECT_EQ(realm.Tell(fmt::format("player {} {}", id, json::Write(change))), "ok");
    player.Run(0.3);
  };
  // All pages there are show about as much as before, and can be left.
  std::map<std::string, size_t> usual;
  const auto look_at = [&](const std::string& page, const std::function<void()>& open) {
    SCOPED_TRACE(page);
    open();
    player.Run(0.8);
    const size_t seen = shell::Describe(nullptr).size();
    EXPECT_GT(seen, usual.try_emplace(page, seen).first->second * 3 / 4) << "has lost much of it";
    ASSERT_TRUE(wanderer.GoHome());
  };
  const auto look = [&] {
    for (const std::string& window : WindowNames()) {
      look_at(window, [&] { OpenWindow(window); });
    }
    for (int building = 1; building <= 18; ++building) {
      look_at(fmt::format("building {}", building),
              [&] { dynamic_cast<HomeUI&>(*Top()).ShowBuilding(building); });
    }
  };
  Errors();
  look();
  EXPECT_EQ(Errors(), "");

  for (const Place& place : places) {
    if (*wanted != '1' && place.path.find(wanted) == std::string::npos) continue;
    SCOPED_TRACE(place.path);
    tell(place.change);
    look();
    EXPECT_EQ(Errors(), "");
    player.Start();
    ASSERT_TRUE(player.Play().ends_with("castle"));
    ASSERT_TRUE(wanderer.GoHome());
    look();
    EXPECT_EQ(Errors(), "") << "after a new start";
    tell(place.undo);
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
    if (wanted == nullptr && *as != 'l') continue;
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
