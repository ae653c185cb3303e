// What a battle costs: 280 men fighting at once, a frame at a time, and a whole battle without a
// picture. Run from the build's folder, or name its content.

#include <algorithm>
#include <cstdio>

#include "allocations.h"
#include "battle/playback/battle_controller.h"
#include "battle/script_file.h"
#include "data/tables.h"
#include "data/texts.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "platform/core/world.h"
#include "platform/files/files.h"

namespace {

struct Quiet : battle::Hud {
  void ShowLog(const std::string&) override {}
  void TakeDamge(int, int) override {}
  void Skip() override { over = true; }
  bool over = false;
};

void Play(const char* name, float rate) {
  World world;
  chance::Seed(1);
  Quiet hud;
  const auto script = battle::ReadScript(name);
  const double begin = clocks::RealSeconds();
  auto& controller = Object::Create("battle", world.Root()).Add<battle::BattleController>();
  controller.Init(*script, hud);
  std::vector<double> frames;
  std::vector<int> allocated;
  while (!hud.over) {
    const double start = clocks::RealSeconds();
    const int64_t before = allocations;
    world.Frame(1 / rate);
    allocated.push_back(allocations - before);
    frames.push_back((clocks::RealSeconds() - start) * 1000);
  }
  const double whole = clocks::RealSeconds() - begin;
  std::ranges::sort(frames);
  const auto still = std::ranges::count(allocated, 0);
  std::printf(
      "%-12s %4zu men, %5zu frames: %.3f ms a frame, %.3f ms at most of 99 in 100; "
      "whole battle %.2f s; %.0f %% of frames allocate nothing\n",
      name, controller.Soldiers().size(), frames.size(), frames[frames.size() / 2],
      frames[frames.size() * 99 / 100], whole,
      100.0 * static_cast<double>(still) / static_cast<double>(frames.size()));
}

}  // namespace

int main(int argc, char** argv) {
  files::SetFolders({argc > 1 ? argv[1] : "build/play/content"});
  {
    World world;
    const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
    const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
    while (tables.IsRunning() || texts.IsRunning()) world.Frame(0.01f);
  }
  for (const char* name : {"raid", "camp", "roles"}) Play(name, 60);
}
