/*
 * Plays tones through the real mixer and judges them by what a recording of the output holds. The
 * fixture writes WAV files into a folder of its own and points files::SetFolders() at it, so that
 * sound::Find() meets known lengths and strengths. Run() lets world and clock go on together, and
 * Loudness() records during such a run and gives back the largest sample. After a change of volume
 * or a pause the tests run a little first, so that the recording holds only the new state.
 */
#include "platform/sound/sound.h"

#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <fstream>

#include "platform/core/world.h"
#include "platform/files/files.h"

namespace {

class Sounds : public testing::Test {
 protected:
  Sounds() {
    std::filesystem::create_directories(folder_ / "Music");
    files::SetFolders({folder_.string()});
    WriteTone("short", 0.1);
    WriteTone("long", 5);
    WriteTone("Music/theme", 5);
    WriteTone("higher", 5, 0.09);
    // A file that is there but cannot be read as sound: Find() has to answer null for it, as for a
    // missing one.
    std::ofstream(folder_ / "broken.ogg") << "no sound";
  }
  ~Sounds() override {
    files::SetFolders({});
    std::filesystem::remove_all(folder_);
  }

  // A plain tone at half of the full strength.
  void WriteTone(const std::string& name, double seconds, double step = 0.06) const {
    // One channel with two bytes a sample: 0.1 seconds are 4,410 samples and 8,820 bytes.
    const auto samples = static_cast<uint32_t>(seconds * 44'100);
    const uint32_t size = samples * 2;
    std::ofstream file(folder_ / (name + ".wav"), std::ios::binary);
    // WAV wants the lowest byte first: 44'100 is 0xAC44 and goes out as 44 AC.
    const auto number = [&](uint32_t value, int bytes) {
      for (int i = 0; i < bytes; ++i) file.put(static_cast<char>(value >> 8 * i & 0xFF));
    };
    file << "RIFF";
    // The RIFF size leaves out its own eight bytes: 36 more bytes of header, then the samples.
    number(36 + size, 4);
    file << "WAVEfmt ";
    number(16, 4);
    number(1, 2);
    number(1, 2);
    number(44'100, 4);
    number(88'200, 4);
    number(2, 2);
    number(16, 2);
    file << "data";
    number(size, 4);
    for (uint32_t i = 0; i < samples; ++i) {
      // By way of int, because turning a negative double straight into an unsigned number is
      // undefined.
      number(static_cast<uint32_t>(static_cast<int>(16'384 * std::sin(i * step))), 2);
    }
  }

  void Run(double seconds) {
    // Frames tell the world 0.01 seconds and sleep as long, so a run takes real time.
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (std::chrono::steady_clock::now() < end) {
      world_.Frame(0.01f);
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
  }
  // The largest sample heard in this time.
  int Loudness(double seconds) {
    sound::StartRecording();
    Run(seconds);
    const std::string path = folder_ / "heard.wav";
    EXPECT_TRUE(sound::StopRecording(path));
    std::ifstream file(path, std::ios::binary);
    // Skips a header of 44 bytes, the length of the one that WriteTone() writes.
    file.seekg(44);
    int loudest = 0;
    for (char bytes[2]; file.read(bytes, 2);) {
      // The bytes are made unsigned first, or a low byte above 0x7F would spread its sign over the
      // high one. The int16_t then restores the sign of the whole: 00 C0 is -16,384.
      const int sample = static_cast<int16_t>(static_cast<uint8_t>(bytes[0]) |
                                              static_cast<uint8_t>(bytes[1]) << 8);
      loudest = std::max(loudest, std::abs(sample));
    }
    return loudest;
  }

  // The process number keeps test programs that run side by side out of each other's folder. The
  // order of these members matters: source_ is made inside world_, so world_ has to come first.
  const std::filesystem::path folder_ =
      std::filesystem::temp_directory_path() / fmt::format("sounds{}", getpid());
  World world_;
  sound::AudioSource& source_ = Object::Create("source", world_.Root()).Add<sound::AudioSource>();
};

TEST_F(Sounds, ClipsAreFoundAndKnowTheirLength) {
  const sound::ClipPtr clip = sound::Find("short");
  ASSERT_NE(clip, nullptr);
  EXPECT_NEAR(clip->Seconds(), 0.1, 0.01);
  EXPECT_EQ(sound::Find("short"), clip);
  EXPECT_NEAR(sound::Find("Music/theme")->Seconds(), 5, 0.05);
  EXPECT_EQ(sound::Find("missing"), nullptr);
  EXPECT_EQ(sound::Find("broken"), nullptr);
}

TEST_F(Sounds, OneShotsMixOverTheClipAtTheSourcesVolume) {
  for (const char* name : {"long", "Music/theme"}) {
    source_.clip = sound::Find(name);
    source_.volume = 1;
    source_.Play();
    EXPECT_NEAR(Loudness(0.15), 16'384, 400) << name;
    // The one-shot has another pitch than the clip. Two equal tones could meet in opposite phase
    // and cancel out, while these two drift and add up beyond the 16,384 of one alone.
    source_.PlayOneShot(sound::Find("higher"));
    Run(0.1);
    EXPECT_GT(Loudness(0.15), 17'000) << name;
    source_.volume = 0;
    Run(0.1);
    EXPECT_EQ(Loudness(0.15), 0) << name;
    source_.Stop();
    EXPECT_FALSE(source_.IsPlaying()) << name;
  }
}

TEST_F(Sounds, TheGroupsVolumeAndPausesHoldForAllSources) {
  source_.music = true;
  source_.clip = sound::Find("long");
  source_.Play();
  // The source is music, so silencing the effects must leave it at full strength.
  sound::SetVolume(sound::Group::Effects, 0);
  Run(0.1);
  EXPECT_GT(Loudness(0.1), 16'000);
  // Half of 16,384 is 8,192.
  sound::SetVolume(sound::Group::Music, 0.5f);
  Run(0.1);
  EXPECT_NEAR(Loudness(0.1), 8'192, 300);

  world_.Pause(true);
  Run(0.1);
  EXPECT_EQ(Loudness(0.1), 0);
  // A paused source still counts as playing, and goes on when the world does.
  EXPECT_TRUE(source_.IsPlaying());
  world_.Pause(false);
  Run(0.1);
  EXPECT_GT(Loudness(0.1), 8'000);
}

TEST_F(Sounds, WithoutACardAllKeepsItsTimeInSilence) {
  // SDL takes its driver's name from the environment, and no driver has this one. The clip of 0.1
  // seconds must still end within the 0.3 that follow. The variable holds for the whole process,
  // so the test sets "dummy" again at its end.
  setenv("SDL_AUDIODRIVER", "none-such", 1);
  source_.clip = sound::Find("short");
  source_.Play();
  EXPECT_TRUE(source_.IsPlaying());
  Run(0.3);
  EXPECT_FALSE(source_.IsPlaying());
  setenv("SDL_AUDIODRIVER", "dummy", 1);
}

TEST_F(Sounds, SourcesFallSilentWithTheirObjectAndAfterTheirClip) {
  source_.clip = sound::Find("short");
  source_.Play();
  EXPECT_TRUE(source_.IsPlaying());
  Run(0.3);
  EXPECT_FALSE(source_.IsPlaying());
  source_.loop = true;
  source_.Play();
  // Three times the clip's length: only the loop can keep it playing.
  Run(0.3);
  EXPECT_TRUE(source_.IsPlaying());
  // source_ lives in this object, so nothing below may use it.
  source_.GetObject().Destroy();
  Run(0.1);
  EXPECT_EQ(Loudness(0.1), 0);
}

}  // namespace
