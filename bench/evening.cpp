// What an evening sounds like: home, a building, home, a battle, home again, at real pace without a
// loudspeaker. Prints how loud it gets, how suddenly, and how long it is really silent.
// bench_evening CONTENT [FILE.wav]

#include <cmath>
#include <cstdio>
#include <fstream>
#include <thread>

#include "app/sound/scene_sound.h"
#include "platform/core/random.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/files/files.h"

namespace {

constexpr int kRate = 44'100;

struct Part {
  const char* name;
  double seconds;
  void (*begin)(SceneSound& sounds);
};
const Part kEvening[] = {
    {"home", 30, [](SceneSound& s) { s.PlaySoundScene(s.homeSound); }},
    {"building", 12, [](SceneSound& s) { s.PlayCastleSfx({sound::Find("Sounds/building3")}); }},
    {"upgrade", 4, [](SceneSound& s) { s.PlayBuildingUpgradeSfx(); }},
    {"home", 6, [](SceneSound& s) { s.PlaySoundScene(s.homeSound); }},
    {"battle", 24,
     [](SceneSound& s) {
       s.FadeOutSound();
       s.PlaySoundBattle();
     }},
    {"blows", 4,
     [](SceneSound& s) {
       for (const char* blow : {"combat-1", "combat-3", "shout", "horn-attack"}) {
         s.PlaySfx(sound::Find(std::string("Sounds/") + blow));
       }
     }},
    {"leaving", 2, [](SceneSound& s) { s.FadeOutSound(); }},
    {"home", 14, [](SceneSound& s) { s.PlaySoundScene(s.homeSound); }},
};

double Decibel(double part) {
  return part > 0 ? 20 * std::log10(part) : -99;
}

}  // namespace

int main(int argc, char** argv) {
  files::SetFolders({argc > 1 ? argv[1] : "build/play/content"});
  Device::Use(Device::InMemory());
  chance::Seed(3);
  World world;
  SceneSound& sounds = SceneSound::Instance();
  sound::StartRecording();
  auto next = std::chrono::steady_clock::now();
  for (const Part& part : kEvening) {
    part.begin(sounds);
    for (int frame = 0; frame < part.seconds * 60; ++frame) {
      world.Frame(1.0f / 60);
      next += std::chrono::microseconds(16'667);
      std::this_thread::sleep_until(next);
    }
  }
  const std::string path = argc > 2 ? argv[2] : "/tmp/evening.wav";
  if (!sound::StopRecording(path)) return 1;

  std::ifstream file(path, std::ios::binary);
  file.seekg(44);
  std::vector<int16_t> left;
  for (int16_t frame[2]; file.read(reinterpret_cast<char*>(frame), sizeof frame);) {
    left.push_back(frame[0]);
  }
  std::printf("%-9s %8s %8s %8s %8s\n", "", "peak dB", "mean dB", "jump dB", "silent s");
  size_t at = 0;
  for (const Part& part : kEvening) {
    const size_t end = std::min(left.size(), at + static_cast<size_t>(part.seconds * kRate));
    double peak = 0, sum = 0, jump = 0, silent = 0;
    const size_t begin = at;
    for (; at < end; ++at) {
      const double now = left[at] / 32768.0, before = at > 0 ? left[at - 1] / 32768.0 : now;
      peak = std::max(peak, std::abs(now));
      jump = std::max(jump, std::abs(now - before));
      sum += now * now;
      silent += left[at] == 0;
    }
    const double count = std::max<double>(1, static_cast<double>(end - begin));
    std::printf("%-9s %8.1f %8.1f %8.1f %8.1f\n", part.name, Decibel(peak),
                Decibel(std::sqrt(sum / count)), Decibel(jump), silent / kRate);
  }
  return 0;
}
