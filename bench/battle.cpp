// What a battle costs, with 236 men fighting at once in the largest samples: its update alone, the
// whole frame with its screens but without the driver, and all of it without a picture. Run from
// the repository's folder, or name the content.
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <functional>

#include "allocations.h"
#include "battle/battle_scene.h"
#include "battle/playback/battle_controller.h"
#include "battle/script_file.h"
#include "data/tables.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "framework/scene_director.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/random.h"
#include "platform/core/world.h"
#include "platform/draw/canvas.h"
#include "platform/draw/context.h"
#include "platform/files/files.h"
#include "platform/ui/screen.h"
#include "platform/view/look.h"
#include "platform/view/templates.h"
#include "session/sound/scene_sound.h"

namespace {

constexpr float kFrame = 1.0f / 60;

// A display that shows nothing. What Measure needs of it is the mark that Skip sets, which ends
// the loop.
struct Quiet : battle::Hud {
  void Announce(const std::string&) override {}
  void ShowLog(const std::string&) override {}
  void TakeDamge(int, int, int) override {}
  void Skip() override { over = true; }
  bool over = false;
};

// Others may use the processor, too.
double CpuMilliseconds() {
  timespec time{};
  // Counts the processor time of this thread alone. Waiting, and work done on other threads, is
  // not in it.
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// Frames until the end. Those in which something begins, a turn, a death, a flight, may ask for
// memory; the others must not.
void Measure(World& world, const std::function<bool()>& is_over, const char* what) {
  std::vector<double> times;
  int still = 0, begins = 0;
  const double begin = CpuMilliseconds();
  int most = 0;
  while (!is_over()) {
    const double start = CpuMilliseconds();
    const int64_t before = allocations;
    // A change in the number of tasks is the sign that something began or ended in this frame.
    const size_t tasks = world.Tasks().Count();
    world.Frame(kFrame);
    times.push_back(CpuMilliseconds() - start);
    // A frame without a request counts as still. One that asked for memory counts as a beginning
    // if the number of tasks changed, and otherwise falls to the others: of 1,000 frames with 700
    // still and 250 beginnings, 5 % remain.
    if (allocations == before) {
      ++still;
    } else if (world.Tasks().Count() != tasks) {
      ++begins;
    }
    most = std::max(most, draw::Canvas::Instance().LastCost().quads);
  }
  // In seconds, while the times of single frames are in milliseconds.
  const double whole = (CpuMilliseconds() - begin) / 1000;
  std::ranges::sort(times);
  const auto share = [&](int count) { return 100.0 * count / static_cast<double>(times.size()); };
  // In a sorted list of 1,000 frames, the median is at index 500 and the 99 % value at 990.
  std::printf("  %-10s %6zu %7.3f %7.3f %7.2f %6d %10.1f %10.1f %10.1f\n", what, times.size(),
              times[times.size() / 2], times[times.size() * 99 / 100], whole, most, share(still),
              share(begins), 100 - share(still) - share(begins));
}

// The battle without its screens. The seed is the same as in PlayShown, so both measure the sample
// from the same start of chance.
void PlayUnseen(World& world, const char* name) {
  chance::Seed(1);
  Quiet hud;
  const auto script = battle::ReadScript(name);
  auto& controller = Object::Create("battle", world.Root()).Add<battle::BattleController>();
  controller.Init(*script, hud);
  std::printf("%s, %zu men\n", name, controller.Soldiers().size());
  Measure(world, [&] { return hud.over; }, "update");
  // The controller holds to hud, so it is destroyed before hud ends with this function.
  controller.GetObject().Destroy();
}

void PlayShown(World& world, const char* name) {
  chance::Seed(1);
  SceneFileLoader scene("battle");
  scene.PreLoad();
  scene.PreLoadDone();
  BattleScene::Play(battle::ReadScript(name), {.leave = [] {}});
  // The scene makes its own controller, so it can be found only after Play.
  const auto* controller = world.Find<battle::BattleController>();
  // The scene has its own display, so here the controller is asked for the end. It has to stay
  // alive until Measure returns, and so Release comes after.
  Measure(world, [&] { return controller->IsBattleEnded(); }, "all");
  BattleScene::Release();
  world.RemoveScene("battle");
}

}  // namespace

int main(int argc, char** argv) {
  const std::string content = argc > 1 ? argv[1] : "build/play/content";
  // Drawing goes to a context without a driver, yet the canvas still counts its quads.
  draw::OpenNullContext();
  World world;
  files::SetFolders({content});
  view::SetTemplateFolder(content + "/ui");
  view::LoadLook();
  ui::Screen::Instance().Set(1280, 720);
  SceneSound::Instance();  // there since the launch
  const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
  const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
  while (tables.IsRunning() || texts.IsRunning()) world.Frame(kFrame);
  // The screens are made once the tables and texts are read.
  GameUI::Create();
  std::printf("%-12s %6s %7s %7s %7s %6s %10s %10s %10s\n", "", "frames", "median", "99 %", "whole",
              "quads", "% no alloc", "% begins", "% others");
  for (const char* name : {"raid", "roles", "host"}) {
    PlayUnseen(world, name);
    PlayShown(world, name);
  }
}
