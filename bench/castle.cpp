// What the city costs a frame: with everything on it, dragged, covered; and how long a building and
// its lists take to open and to scroll with 300 heroes.
#include <algorithm>
#include <cstdio>

#include "allocations.h"
#include "city/building_screens.h"
#include "city/building_ui.h"
#include "city/home_ui.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/tables.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "heroes/hero_job_management.h"
#include "models/activity.h"
#include "models/city.h"
#include "models/heroes.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/draw/canvas.h"
#include "platform/draw/context.h"
#include "platform/files/files.h"
#include "platform/ui/screen.h"
#include "platform/view/look.h"
#include "platform/view/templates.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "session/sound/scene_sound.h"
#include "tables/heroes.h"

namespace {

constexpr float kFrame = 1.0f / 60;

// Two buildings grow and two researches run; 300 heroes wait for work.
void FillPlayer() {
  PlayerState& player = PlayerModel::Renew();
  const int64_t now = ServerNow();
  realm::Castle castle{.Popularity = 100, .FreePop = 400, .NumUpgradeSlot = 2};
  castle.Land = {.LandTotal = 20000, .LandFarm = 5000, .LandWorkshop = 6000, .LandWaste = 4000};
  for (int32_t id = 1; id <= 18; ++id) {
    castle.Buildings[id] = {.Id = id, .Staff = {0, 0, 0}, .Level = 8, .CurWorker = 100};
  }
  // Buildings 7 and 9 rise from level 8 to 9. Their end lies ahead of now, so they are shown as
  // still growing and take both upgrade slots.
  for (const int32_t id : {7, 9}) {
    castle.Buildings[id].UpgradingLevel = 9;
    castle.Buildings[id].FinishedUpgradeAt = now + 50000;
  }
  realm::Game game{.Turn = 300, .LastUpdateTurn = now, .Cash = 900, .Season = 1, .Level = 7};
  game.Resource = {.Gold = 900000, .Food = 900000, .HoaCuong = 9000};
  realm::Activity activity{.Researching = {{4401, static_cast<int32_t>(now + 9000)},
                                           {4301, static_cast<int32_t>(now + 9000)}},
                           .ResearchSlotNum = 2};
  realm::Heroes heroes;
  // A copy, not a reference, because the loop below adds rows to the same table.
  const tables::HeroInfo hero = tables::HeroInfo::mapInfo[25];
  for (int32_t id = 1000; id < 1300; ++id) {
    // Each hero gets a row of his own in the table under the same id as his state. The talents go
    // round from 1 to 5: id 1000 has 1, id 1004 has 5, id 1005 has 1 again.
    tables::HeroInfo::mapInfo.Add(
        {.id = id, .Name = hero.Name, .Talent = 1 + id % 5, .Kingdom = 1});
    // The power differs from hero to hero, from 6000 to 6299, so a list sorted by it has a
    // definite order.
    heroes.Heroes_[id] = {.Id = id, .Level = 20, .Power = 5000 + id};
  }
  Fill(player.Castle(), castle);
  Fill(player.Game(), game);
  Fill(player.Activity(), activity);
  Fill(player.Heroes(), heroes);
  Fill(player.Index(), realm::Index{.UserId = "1", .UserName = "Lê Minh", .Warlord = 25});
}

// Times in milliseconds, by the clock on the wall.
struct Cost {
  double median = 0, worst = 0;
  int64_t allocations = 0;  // in the quietest frame
};
// Plays 300 frames and calls the step before each with its number. The step stands outside the
// timing: what it costs itself is not measured, but the work it causes in the frame is.
template <class Step>
Cost Measure(World& world, Step step) {
  // Sized before the loop, so that keeping the times asks for no memory.
  std::vector<double> times(300);
  // Starts at the largest number, so that the first frame replaces it.
  Cost cost{.allocations = INT64_MAX};
  for (size_t i = 0; i < times.size(); ++i) {
    step(static_cast<int>(i));
    const int64_t before = allocations;
    const double begin = clocks::RealSeconds();
    world.Frame(kFrame);
    times[i] = (clocks::RealSeconds() - begin) * 1000;
    // The least of the 300 shows what a frame asks for even when nothing special happens in it.
    cost.allocations = std::min(cost.allocations, allocations - before);
  }
  std::sort(times.begin(), times.end());
  cost.median = times[times.size() / 2];
  // Index 297 of 300, so the two slowest frames are left out as chance disturbances.
  cost.worst = times[times.size() * 99 / 100];
  return cost;
}
// The quads are those of the last frame drawn, so a measurement has to be printed before other
// frames run.
void Print(const char* what, const Cost& cost) {
  std::printf("%-34s %7.3f %7.3f %6lld %6d\n", what, cost.median, cost.worst,
              static_cast<long long>(cost.allocations), draw::Canvas::Instance().LastCost().quads);
}

// Lets openings, closings and first layouts pass, so that they don't fall into the next
// measurement.
void Frames(World& world, int count) {
  for (int i = 0; i < count; ++i) world.Frame(kFrame);
}

void LoadTables(World& world) {
  // An empty component, there because a task started through StartTask needs one to belong to.
  struct Loader : Component {};
  auto& loader = Object::Create("loader", world.Root()).Add<Loader>();
  const TaskHandle tables = loader.StartTask(GameAssets::ReadAllExcels());
  const TaskHandle texts = loader.StartTask(GameAssets::ReadAllTexts());
  while (tables.IsRunning() || texts.IsRunning()) world.Frame(kFrame);
}

}  // namespace

int main() {
  draw::OpenNullContext();
  World world;
  files::SetFolders({"build/play/content"});
  view::SetTemplateFolder("build/play/content/ui");
  view::LoadLook();
  ui::Screen::Instance().Set(1280, 720);
  SceneSound::Instance();  // there since the launch
  // Comes before the screens and before FillPlayer, which both build on the tables.
  LoadTables(world);
  GameUI::Create();
  FillPlayer();

  std::printf("milliseconds of a frame, without the driver\n%-34s %7s %7s %6s %6s\n", "", "median",
              "99 %", "alloc", "quads");
  Frames(world, 5);
  Print("nothing on the screen", Measure(world, [](int) {}));
  HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  Frames(world, 5);
  Print("the city, quiet", Measure(world, [](int) {}));
  Print("the city, dragged", Measure(world, [&](int i) {
          // A new offset at each frame, by one in both directions. It jumps back after 200 and 90
          // frames, so the position stays within a small range.
          home.scrollRect->SetOffset({static_cast<float>(i % 200), static_cast<float>(i % 90)});
        }));

  // The same building twice: the first round also pays for what is made or loaded once, the second
  // shows what remains.
  for (const char* round : {"a building, the first time", "a building, later"}) {
    const double begin = clocks::RealSeconds();
    building_screens::ShowBuilding(3);
    // The time covers the call and one frame, since part of the work of opening may fall into that
    // frame.
    world.Frame(kFrame);
    std::printf("%-34s %7.3f\n", round, (clocks::RealSeconds() - begin) * 1000);
    // One second of play, so that the opening is over before the quiet state is measured.
    Frames(world, 60);
    Print("  with the city behind it", Measure(world, [](int) {}));
    world.Find<BuildingUI>()->Close();
    Frames(world, 60);
  }

  auto& jobs = *GameUI::Instance().OpenNow<HeroJobManagementUI>(Stays{.alone = true});
  Frames(world, 60);
  TableView& list = *jobs.jobView->m_tableView;
  std::printf("%d heroes\n", jobs.jobView->GetNumberOfRowsForTableView(list));
  // Moves by 100 a frame, up to 29,900 at the last, so that new rows keep coming into view.
  Print("the job list, flung",
        Measure(world, [&](int i) { list.SetScroll(static_cast<float>(i) * 100); }));
}
