// What an hour of the game sounds like: the castle, its buildings, battles. It is played into a
// file many times faster than it would be heard; then come figures for everything that could tire.
// bench_evening CONTENT [FILE.wav [music|effects]]

#include <SDL_audio.h>

#include <cmath>
#include <cstdio>
#include <fstream>
#include <thread>

#include "battle/playback/battle_controller.h"
#include "battle/script_file.h"
#include "data/tables.h"
#include "data/texts.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/random.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "session/sound/scene_sound.h"

namespace {

constexpr int kRate = 44'100;
constexpr double kHour = 3600;

// A section lasts until the next one begins, so its start is all that is kept.
struct Section {
  std::string name;
  double from;
};

// Shows nothing; Fight plays frames until Skip has set the mark.
struct Hud : battle::Hud {
  void Announce(const std::string&) override {}
  void ShowLog(const std::string&) override {}
  void TakeDamge(int, int, int) override {}
  void Skip() override { over = true; }
  bool over = false;
};

class Evening {
 public:
  // Goes through rounds of castle, three visits to buildings and a battle. The hour is checked
  // between rounds, so the last one is played to its end and the recording becomes somewhat
  // longer.
  void Play() {
    const char* const battles[] = {"roles", "raid", "camp", "ambush-won"};
    for (int round = 0; sound::RecordedSeconds() < kHour; ++round) {
      Begin("castle");
      sounds_.PlaySoundScene(sounds_.homeSound);
      // 120, 150, 180 and 210 seconds in turn, so that the castle's sound is left at different
      // moments.
      Wait(120 + 30 * (round % 4));
      for (int visit = 0; visit < 3; ++visit) {
        Begin("building");
        // Three new buildings a round: 1, 2, 3, then 4, 5, 6. After 18, in the seventh round, it
        // starts again at 1.
        const int building = 1 + (round * 3 + visit) % 18;
        sounds_.PlayCastleSfx({sound::Find(fmt::format("Sounds/building{}", building))});
        Wait(25 + 10 * visit);
        if (visit == 1) sounds_.PlayBuildingUpgradeSfx();
        Begin("castle");
        sounds_.PlaySoundScene(sounds_.homeSound);
        Wait(20);
      }
      sounds_.FadeOutSound();
      Fight(battles[round % 4]);
      sounds_.FadeOutSound();
    }
    // Closes the last battle, so that sound mixed after it doesn't count as part of it.
    Begin("");
  }

  const std::vector<Section>& Sections() const { return sections_; }

 private:
  void Begin(const std::string& name) { sections_.push_back({name, sound::RecordedSeconds()}); }

  // A frame for each sixtieth of a second that was mixed. Between them the device rests, so that
  // it never runs ahead of the game.
  void Frame() {
    constexpr SDL_AudioDeviceID kDevice = 2;  // the first that the mixer opens
    // Frame 600 may run once 10 seconds are mixed. If they aren't yet, the device is let go until
    // they are, and is then stopped again.
    if (sound::RecordedSeconds() < static_cast<double>(frames_) / 60) {
      SDL_PauseAudioDevice(kDevice, 0);
      while (sound::RecordedSeconds() < static_cast<double>(frames_) / 60) {
        std::this_thread::sleep_for(std::chrono::microseconds(50));
      }
      SDL_PauseAudioDevice(kDevice, 1);
    }
    ++frames_;
    World::Instance().Frame(1.0f / 60);
  }
  // In seconds of play: 8 seconds are 480 frames, however fast they pass.
  void Wait(double seconds) {
    for (int i = 0; i < seconds * 60; ++i) Frame();
  }
  void Fight(const char* name) {
    Begin("battle");
    sounds_.PlaySoundBattle();
    // Declared before the scene, whose controller takes it by reference, and still there when the
    // scene is destroyed.
    Hud hud;
    Object& scene = Object::Create("battle", World::Instance().Root());
    scene.Add<battle::BattleController>().Init(*battle::ReadScript(name), hud);
    while (!hud.over) Frame();
    scene.Destroy();
    Wait(8);  // the result
  }

  SceneSound& sounds_ = SceneSound::Instance();
  // Starts from what is already recorded, so that frames and mixed sound are counted from the same
  // point.
  int64_t frames_ = static_cast<int64_t>(sound::RecordedSeconds() * 60);
  std::vector<Section> sections_;
};

// Of a part of full loudness: 1 gives 0, a half about -6. Zero has no logarithm and gets -99
// instead.
double Decibel(double part) {
  return part > 0 ? 20 * std::log10(part) : -99;
}

// Gathers one kind of section over the whole recording, however many times it comes.
struct Levels {
  double peak = 0, sum = 0, jump = 0, silent = 0, count = 0;
  void Add(double now, double before) {
    peak = std::max(peak, std::abs(now));
    // The greatest step from one sample to the next; a large one can be heard as a click.
    jump = std::max(jump, std::abs(now - before));
    sum += now * now;
    // Exact zeros count as silence, not merely quiet samples.
    silent += now == 0;
    ++count;
  }
  void Print(const std::string& name) const {
    // The mean is the root of the mean square. The lower bound of 1 keeps an empty part from
    // dividing by zero.
    std::printf("%-9s %8.0f %8.1f %8.1f %8.1f %7.0f %%\n", name.c_str(), count / kRate,
                Decibel(peak), Decibel(std::sqrt(sum / std::max(1.0, count))), Decibel(jump),
                100 * silent / std::max(1.0, count));
  }
};

void PrintLevels(const std::string& path, const std::vector<Section>& sections) {
  std::ifstream file(path, std::ios::binary);
  // Steps over the usual 44 bytes of a WAV header to the samples.
  file.seekg(44);
  std::map<std::string, Levels> parts;
  std::vector<double> minutes(1);  // mean loudness of each
  size_t section = 0;
  double before = 0;
  int64_t at = 0;
  // Reads a pair of 16-bit samples at a time, one for each channel, and counts the pairs in at.
  // The figures come from the first channel.
  for (int16_t frame[2]; file.read(reinterpret_cast<char*>(frame), sizeof frame); ++at) {
    const double now = frame[0] / 32768.0;
    // A loop and not a single step, because several sections may have begun by the same sample.
    while (section + 1 < sections.size() &&
           sections[section + 1].from * kRate <= static_cast<double>(at)) {
      ++section;
    }
    parts[sections[section].name].Add(now, before);
    before = now;
    // A new minute begins after 2,646,000 pairs.
    if (at % (60 * kRate) == 0 && at > 0) minutes.push_back(0);
    // Each sample brings its share of a whole minute, so the sum is the mean square without a
    // division at the end. A last minute that isn't full therefore reads quieter.
    minutes.back() += now * now / (60 * kRate);
  }
  std::printf("%-9s %8s %8s %8s %8s %9s\n", "", "seconds", "peak dB", "mean dB", "jump dB",
              "silent");
  for (const auto& [name, levels] : parts) levels.Print(name);
  std::printf("loudness by the minute, dB:");
  for (const double minute : minutes) std::printf(" %.0f", Decibel(std::sqrt(minute)));
}

// How soon a sound comes again, and how the themes follow each other.
void PrintRepetition() {
  std::map<std::string, std::vector<double>> begun;
  for (const sound::Begun& each : sound::RecordedClips()) begun[each.clip].push_back(each.at);
  std::printf("\n%-26s %6s %12s %10s\n", "", "times", "in a minute", "soonest s");
  for (const auto& [clip, times] : begun) {
    size_t most = 0;
    double soonest = kHour;
    // A window of 60 seconds slides along the starts. With starts at 0, 20, 50 and 70, the one at
    // 70 drops the first, which leaves three in a minute, and 20 as the shortest distance.
    for (size_t i = 0, first = 0; i < times.size(); ++i) {
      while (times[i] - times[first] > 60) ++first;
      most = std::max(most, i - first + 1);
      if (i > 0) soonest = std::min(soonest, times[i] - times[i - 1]);
    }
    // A clip heard once can't tire by coming again, so it has no row.
    if (times.size() > 1) {
      std::printf("%-26s %6zu %12zu %10.1f\n", clip.c_str(), times.size(), most, soonest);
    }
  }
  double end = 0, least = kHour, played = 0;
  for (const sound::Begun& each : sound::RecordedClips()) {
    if (!each.clip.starts_with("Music/")) continue;
    // A theme begun at 100 that lasts 90 ends at 190; if the next begins at 185, this gives -5.
    if (end > 0) least = std::min(least, each.at - end);
    // Adds the full length of the clip, even where it was cut short.
    played += sound::Find(each.clip)->Seconds();
    end = each.at + sound::Find(each.clip)->Seconds();
  }
  std::printf("themes: %.0f s in all, %.1f s between two at least (below 0: one was cut short)\n",
              played, least);
}

}  // namespace

// Prepares the sound before anything can open it, plays and records the hour, then reads the file
// back for the figures.
int main(int argc, char** argv) {
  files::SetFolders({argc > 1 ? argv[1] : "build/play/content"});
  const std::string path = argc > 2 ? argv[2] : "/tmp/evening.wav";
  const std::string alone = argc > 3 ? argv[3] : "";
  // SDL reads these variables when the audio is opened. Its disk driver writes to a file instead
  // of a sound card, and here that output is thrown away, as the recording is kept by the game's
  // own mixer.
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
  setenv("SDL_DISKAUDIODELAY", "1", 1);  // milliseconds for each 23 that are heard
  Device::Use(Device::InMemory());
  // A fixed start for chance, so that two runs choose alike and their figures can be compared.
  chance::Seed(3);
  World world;
  const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
  const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
  while (tables.IsRunning() || texts.IsRunning()) world.Frame(0.01f);
  // Naming one group mutes the other; the game plays the same course either way.
  if (alone == "music") sound::SetVolume(sound::Group::Effects, 0);
  if (alone == "effects") sound::SetVolume(sound::Group::Music, 0);
  // Comes after loading, so that it isn't in the file, and before Evening, which takes its first
  // frame number from the recorded time.
  sound::StartRecording();
  Evening evening;
  evening.Play();
  // Without the file there is nothing to measure, so the program ends with an error.
  if (!sound::StopRecording(path)) return 1;
  PrintLevels(path, evening.Sections());
  PrintRepetition();
  return 0;
}
