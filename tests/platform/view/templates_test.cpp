/*
 * Checks that template texts become objects with their class fields filled, that events written in
 * a text call operations, and that faults are reported with file and line. The fixture sets three
 * texts that build on each other: Market extends House and holds a Stall. Tests then instantiate a
 * template by its name under "UI/", or ask the library to check it through Problems. Template
 * texts, named texts and the template folder are set through free functions rather than on the
 * fixture, so a test that changes the latter two puts them back at its end.
 */
#include "platform/view/templates.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/core/world.h"
#include "platform/view/bind.h"
#include "platform/view/library.h"
#include "platform/view/named_texts.h"

// A small town: signs, bells, houses with rooms, and a market that lists its stalls.
namespace {

class Sign : public Component {
 public:
  std::string says;
  int number = 0;
};

class Bell : public Component {
 public:
  Event<> rung;
  Event<int> counted;
};

class House : public Component {
 public:
  void Open() { heard += "House "; }
  std::string heard;
  Ref<Sign> title;
};

class Stall : public Component {
 public:
  Ref<Sign> price;
  Maybe<Bell> alarm;
};

class Market : public House {
 public:
  // This hides House's Open and doesn't override it, so the word that is heard tells which class's
  // operation an event found.
  void Open() { heard += "Market "; }
  void Choose(int stall) { heard += "choose" + std::to_string(stall) + " "; }
  void Buy(Stall& stall, bool all) { heard += stall.price->says + (all ? "! " : " "); }
  void Say(std::string text) { heard += text + " "; }
  void Greet(Object& who) { heard += who.Name() + " "; }

  Ref<Stall> sample;
  Ref<Sign> first;
  Refs<Bell> gates;
  Maybe<Sign> missing;
};

UI_BIND(Sign, says, number)
UI_BIND(Bell, rung, counted)
UI_BIND(House, title, Open)
UI_BIND(Stall, price, alarm)
UI_BIND(Market, sample, first, gates, missing, Open, Choose, Buy, Say, Greet)

constexpr std::string_view kHouse = R"(
Box House size=400,300
  Sign title says="a house"
  Box body fill=24
)";

// Stall has no operation Buy, so the alarm finds it on the Market further up. Here "this" is the
// Stall and "no" becomes false for all.
constexpr std::string_view kStall = R"(
Box Stall size=*,72
  Sign price says=5
  Bell alarm rung=Buy(this, no)
)";

// The line with gates*2 makes two bells and the next one a third. Choose(index) passes the bell's
// place, counted from 0, while Choose without parentheses passes on the event's own number and
// Choose(9) ignores it. The path sample/price leads from the object sample to the price inside it.
constexpr std::string_view kMarket = R"view(
# What a town sells.
House Market first=sample/price
  in title says="Chợ \"Đồng Xuân\""
  in body
    Bell gates*2 rung=Choose(index) counted=Choose
    Bell gates rung="Open;Say(\"hi, you\");Greet(title)"
      counted=Choose(9)
    sample Stall sample
      in price says=7
)view";

struct Templates : testing::Test {
  // Some tests replace House or Market, so the texts are written again before each test.
  void SetUp() override {
    view::SetTemplateText("House", std::string(kHouse));
    view::SetTemplateText("Stall", std::string(kStall));
    view::SetTemplateText("Market", std::string(kMarket));
  }

  static std::vector<std::string> Problems(std::string_view name) {
    std::vector<std::string> lines;
    for (const view::Problem& problem : view::Library::Instance().Check(name)) {
      lines.push_back(problem.Line());
    }
    return lines;
  }

  World world;
};

}  // namespace

TEST_F(Templates, BuildOnBasesAndFillTheirClasses) {
  EXPECT_EQ(Problems("Market"), std::vector<std::string>());
  Market* market = view::Instantiate<Market>("UI/Market", world.Root());
  ASSERT_NE(market, nullptr);
  EXPECT_EQ(market->GetObject().Get<House>(), market) << "it stands in its base's place";
  EXPECT_EQ(market->title->says, "Chợ \"Đồng Xuân\"");
  EXPECT_EQ(market->gates.Count(), 3);
  // The sample is there to be copied: it is filled like the rest but isn't active itself.
  EXPECT_FALSE(market->sample->GetObject().IsActiveSelf());
  EXPECT_EQ(market->sample->price->says, "7");
  EXPECT_EQ(market->first, market->sample->price);
  EXPECT_EQ(market->missing, nullptr);
  // The House is 400 by 300 and fill=24 takes 24 from each side, so 400 - 48 = 352 and 300 - 48 =
  // 252 remain.
  EXPECT_EQ(market->GetObject().FindChild("body")->Place().Size(), (Vec2{352, 252}));
}

TEST_F(Templates, EventsCallTheNearestOperationWithItsArguments) {
  Market& market = *view::Instantiate<Market>("UI/Market", world.Root());
  // Reading also empties heard, so each expectation sees just what the last event caused.
  const auto heard = [&] { return std::exchange(market.heard, ""); };
  market.gates[1]->rung();
  EXPECT_EQ(heard(), "choose1 ");
  market.gates[0]->counted(5);
  EXPECT_EQ(heard(), "choose5 ");
  // One event runs three operations in order. The comma inside the quoted text doesn't split the
  // argument, and title is passed as the object, whose name Greet adds.
  market.gates[2]->rung();
  EXPECT_EQ(heard(), "Market hi, you title ");
  market.gates[2]->counted(5);
  EXPECT_EQ(heard(), "choose9 ");

  // The copy is placed under the market, so its alarm still reaches Buy there, while "this" now
  // means the copy with its own price.
  Stall& stall = *market.sample->GetObject().Clone(market.GetObject()).Get<Stall>();
  stall.price->says = "12";
  stall.alarm->rung();
  EXPECT_EQ(heard(), "12 ") << "a copy speaks of itself";

  // A clone's handlers call into the clone, and those that pointed elsewhere stay.
  Market& other = *market.GetObject().Clone(world.Root()).Get<Market>();
  other.heard.clear();
  other.gates[1]->rung();
  EXPECT_EQ(other.heard, "choose1 ");
  // This copy stands outside the market, yet its handler still calls the market it came from. Its
  // price was copied as "7".
  Object& away = market.sample->GetObject().Clone(world.Root());
  away.Get<Stall>()->alarm->rung();
  EXPECT_EQ(heard(), "7 ");
}

TEST_F(Templates, FaultsAreReportedWithFileLineAndTheNearestName) {
  // Each text holds one fault, and the whole list of problems must equal the one given, so a
  // second report that merely follows from the first would fail the test.
  const struct {
    const char* text;
    const char* problem;
  } cases[] = {
      {"Hause Bad",
       "Bad.view:1: there is no widget, class or template \"Hause\", did you mean "
       "\"House\"?"},
      {"House Bad\n  Sign title",
       "Bad.view:2: \"House\" is a template and takes new objects only "
       "through \"in\"; is this line too deep?"},
      {"House Bad\n  in titel says=x",
       "Bad.view:2: \"House\" has no object \"titel\", did you mean "
       "\"title\"?"},
      {"Box Bad\n  Sign a numbr=1",
       "Bad.view:2: \"numbr\" is no word or field of this object, did you mean \"number\"?"},
      {"Box Bad\n  Sign a number=x", "Bad.view:2: number=x does not fit, expected: whole number"},
      {"Box Bad\n    Sign a", "Bad.view:2: this line is 1 levels too deep for the one above"},
      {"Box Bad\n   Sign a", "Bad.view:2: two spaces for each level were expected, here are 3"},
      {"Box Bad\n  Sign a says=\"x", "Bad.view:2: a closing \" is missing"},
      {"Box Bad\n  Bell a rung=Opn",
       "Bad.view:2: no class has an operation \"Opn\", did you mean "
       "\"Open\"?"},
      {"Market Bad\n  in gates rung=Choose(yes)",
       "Bad.view:2: Choose takes a whole number as argument 1"},
      {"Market Bad\n  in gates rung=Choose()", "Bad.view:2: Choose takes 1 arguments, not 0"},
      {"Market Bad first=tilte",
       "Bad.view:1: first=tilte: there is no such object, did you mean "
       "\"title\"?"},
      {"Box Bad\n  + House\n  Sign titel",
       "Bad.view:2: House wants a Sign named \"title\", did you mean \"titel\"?"},
      {"Box Bad\n  + House\n  Bell title", "Bad.view:3: \"title\" is a Bell, a Sign was expected"},
      {"Ring Bad", "Ring.view:1: \"Bad\" builds on itself: Bad > Ring > Bad"},
  };
  // Only the last case uses Ring: there Bad builds on Ring and Ring on Bad, and the circle is
  // reported in Ring.view, where it closes.
  view::SetTemplateText("Ring", "Bad Ring");
  for (const auto& fault : cases) {
    view::SetTemplateText("Bad", fault.text);
    EXPECT_EQ(Problems("Bad"), std::vector<std::string>{fault.problem});
    view::Instantiate("UI/Bad", world.Root());  // never a crash
  }
  EXPECT_EQ(view::Instantiate("UI/Nowhere", world.Root()), nullptr);
  // The template House exists, but it builds a House that is no Market, so the typed call gives
  // null.
  EXPECT_EQ(view::Instantiate<Market>("UI/House", world.Root()), nullptr);
}

TEST_F(Templates, AFieldIsMissedWhereItsClassHasItsTemplate) {
  view::SetTemplateText("House", "Box House\n  Box body fill=24");
  view::SetTemplateText("Market", "# Stalls.\nHouse Market\n  in body\n    Stall sample");
  EXPECT_EQ(Problems("Market"),
            (std::vector<std::string>{"Market.view:2: Market wants a Sign named \"first\"",
                                      "House.view:1: Market wants a Sign named \"title\""}));
}

TEST_F(Templates, NameTextsThatStandElsewhere) {
  // Being static, it can be read by find without a capture and changed later in the test.
  static std::string might = "Vũ lực";
  const auto says = [&] { return view::Instantiate<Sign>("UI/Gate", world.Root())->says; };
  const auto find = [](std::string_view name) {
    return name == "heroes/might" ? std::optional(might) : std::nullopt;
  };
  view::SetTemplateText("Gate", "Sign Gate says=\"@heroes/might|a@b.vn|@heroes/might 2\"");
  EXPECT_EQ(says(), "@heroes/might|a@b.vn|@heroes/might 2") << "no texts have come yet";
  view::SetNamedTexts(find);
  EXPECT_EQ(says(), "Vũ lực|a@b.vn|Vũ lực 2");
  might = "Sức";
  // The finder is set again after might has changed, and the next Gate speaks the new text.
  view::SetNamedTexts(find);
  EXPECT_EQ(says(), "Sức|a@b.vn|Sức 2") << "newer texts have come";
  view::SetTemplateText("Bad", "Sign Bad says=@heroes/migt");
  EXPECT_EQ(Problems("Bad"),
            std::vector<std::string>{"Bad.view:1: there is no text or row \"@heroes/migt\""});
  view::SetNamedTexts(nullptr);
}

TEST_F(Templates, AClassWithoutATemplateGetsOneThatRuns) {
  // Draft writes a text from the class alone, which is then used like one written by hand. It has
  // to fill the inherited title and the price inside sample as well, and it gives gates two bells.
  view::SetTemplateText("Market", view::Draft(Kind::Of<Market>(), view::Library::Instance()));
  Market* market = view::Instantiate<Market>("UI/Market", world.Root());
  ASSERT_NE(market, nullptr);
  EXPECT_TRUE(market->title && market->sample && market->sample->price && market->first);
  EXPECT_EQ(market->gates.Count(), 2);
}

TEST_F(Templates, SavedFilesAreSeenNextTimeAndFaultyOnesAreNot) {
  namespace fs = std::filesystem;
  // The process id keeps test runs at the same time out of each other's folder.
  const fs::path folder = fs::temp_directory_path() / fmt::format("templates{}", getpid());
  fs::create_directories(folder / "town");
  // What changes within the same tick of the file system's clock would look unchanged.
  int hour = 0;
  const auto date = [&](const fs::path& changed) {
    // Dates count up by one hour with each call, so no two changes share one, however fast the
    // test runs.
    fs::last_write_time(changed, fs::file_time_type(std::chrono::hours(++hour)));
  };
  const auto save = [&](const char* name, const char* text) {
    std::ofstream(folder / "town" / name) << text;
    date(folder / "town" / name);
    // A new file such as Theme.view changes what the folder holds and no known file, so the folder
    // gets a new date, too.
    date(folder / "town");
  };
  view::SetTemplateFolder(folder.string());
  save("Gate.view", "Sign Gate\n");
  // Wall builds on Gate, so what is saved in Gate must show in Wall: says comes from Gate and the
  // 3 from Wall.
  save("Wall.view", "Gate Wall number=3\n");
  const auto say = [&] {
    const Sign* sign = view::Instantiate<Sign>("UI/Wall", world.Root());
    return sign ? sign->says + std::to_string(sign->number) : "none";
  };
  EXPECT_EQ(say(), "3");
  save("Gate.view", "Sign Gate says=base\n");
  EXPECT_EQ(say(), "base3");
  // There is no class Sing, so the last text of Gate that worked stays in use.
  save("Gate.view", "Sing Gate says=fault\n");
  EXPECT_EQ(say(), "base3");
  save("Gate.view", "Sign Gate says=mended\n");
  EXPECT_EQ(say(), "mended3");
  save("Theme.view", "Gate says=themed\n");
  // Gate no longer sets says itself, so the value from Theme shows.
  save("Gate.view", "Sign Gate\n");
  EXPECT_EQ(say(), "themed3");
  save("Theme.view", "Gate says=changed\n");
  EXPECT_EQ(say(), "changed3") << "the theme counts, too";
  fs::create_directories(folder / "city");
  // A rename leaves Gate's own date as it was. The parent folder is dated because city is new in
  // it, and the save below dates town, which lost the file.
  fs::rename(folder / "town" / "Gate.view", folder / "city" / "Gate.view");
  date(folder);
  save("Theme.view", "Gate says=moved\n");
  EXPECT_EQ(say(), "moved3") << "files may move to other folders";
  fs::remove_all(folder);
  view::SetTemplateFolder("content/ui");
}
