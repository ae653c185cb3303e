/*
 * Saves settings and secrets to real files, then spoils the conditions: a file cut short, a disk
 * without room, a folder that can't be written, a changed byte. What was stored is mostly judged
 * by a second store opened on the same path, since the first also answers from memory. Each test
 * has a folder of its own process, removed when it ends.
 */
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "platform/device/durable_file.h"
#include "platform/device/saved_settings.h"
#include "platform/device/sealed_store.h"

namespace {

class Stores : public testing::Test {
 protected:
  ~Stores() override { std::filesystem::remove_all(folder_); }

  std::string Content(const std::string& path) const {
    return durable::Read(path).value_or("(none)");
  }

  const std::string folder_ =
      std::filesystem::temp_directory_path() / fmt::format("stores{}", getpid());
  const std::string path_ = folder_ + "/settings";
};

TEST_F(Stores, SettingsLastToTheNextRun) {
  // Holds what a file of lines could trip over: a real line break, a backslash followed by n that
  // must not become one, and bytes that are not valid UTF-8.
  const std::string odd = "two\nlines \\n and \xED\xA0\x80 half a sign";
  {
    SavedSettings settings(path_);
    settings.SetInt("MusicOn", 0);
    settings.SetInt("lowest", std::numeric_limits<int>::min());
    settings.SetText("a key with\nall \\s of it", odd);
    settings.SetText("empty", "");
    settings.SetInt("gone", 1);
    settings.Delete("gone");
    ASSERT_TRUE(settings.Save());
    // Set after the save and lost with the block: the destructor doesn't write.
    settings.SetInt("unsaved", 1);
  }
  const SavedSettings settings(path_);
  EXPECT_EQ(settings.GetInt("MusicOn", 1), 0);
  EXPECT_EQ(settings.GetInt("lowest"), std::numeric_limits<int>::min());
  EXPECT_EQ(settings.GetText("a key with\nall \\s of it"), odd);
  EXPECT_EQ(settings.GetText("empty", "fallback"), "");
  // A key that exists with the wrong kind of value gives the fallback, like one that is missing.
  EXPECT_EQ(settings.GetInt("empty", 7), 7) << "a text is no number";
  EXPECT_EQ(settings.GetInt("gone", 7), 7);
  EXPECT_FALSE(settings.Has("unsaved"));
}

TEST_F(Stores, SettingsSurviveACutFileAtEveryPlace) {
  {
    SavedSettings settings(path_);
    settings.SetInt("level", 12);
    settings.SetText("words", "one\ntwo");
    ASSERT_TRUE(settings.Save());
    // The second save leaves the first one beside it as the previous file. Level is the same in
    // both, so it must always be found, while words may come from either.
    settings.SetText("words", "three");
    ASSERT_TRUE(settings.Save());
  }
  const std::string whole = Content(path_);
  // Cuts the file at every length from 0 to one byte short of whole.
  for (size_t size = 0; size < whole.size(); ++size) {
    std::ofstream(path_, std::ios::binary) << whole.substr(0, size);
    SavedSettings settings(path_);
    EXPECT_EQ(settings.GetInt("level"), 12) << size;
    const std::string words = settings.GetText("words");
    EXPECT_TRUE(words == "three" || words == "one\ntwo") << size << words;
  }
  // Between the two renames of a save there is only the previous file.
  std::filesystem::remove(path_);
  EXPECT_EQ(SavedSettings(path_).GetInt("level"), 12);
}

// Writing fails past this size, as on a full disk.
class FullDisk {
 public:
  FullDisk() {
    // Passing the limit raises this signal, which would end the process. Ignored, it leaves a
    // failing write that the stores can report.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before_);
    // Only the soft limit drops, to 8 bytes. The hard one stays, or the destructor could not raise
    // it again. The limit holds for the whole process, so tests keep this object in a small block.
    const rlimit small{8, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before_); }

 private:
  rlimit before_{};
};

TEST_F(Stores, AFullDiskLosesNothing) {
  SavedSettings settings(path_);
  SealedStore secrets(folder_);
  settings.SetText("name", "Trần Hưng Đạo");
  ASSERT_TRUE(settings.Save());
  ASSERT_TRUE(secrets.Set({{"token", "old"}, {"user", "7"}}));
  {
    const FullDisk full;
    settings.SetText("name", "another");
    EXPECT_FALSE(settings.Save());
    // The failed call still changes the values in memory, which answer until the end of the run,
    // while the file keeps the old ones.
    EXPECT_FALSE(secrets.Set({{"token", "new"}, {"user", "8"}}));
  }
  EXPECT_EQ(secrets.Get("token"), "new") << "until the end of the run";
  EXPECT_EQ(SavedSettings(path_).GetText("name"), "Trần Hưng Đạo");
  EXPECT_TRUE(settings.Save()) << "the change waited for the next try";
  EXPECT_EQ(SavedSettings(path_).GetText("name"), "another");
}

// Else the next player of this phone would be taken for the last one.
TEST_F(Stores, AFullDiskKeepsNoOldSignIn) {
  SealedStore secrets(folder_);
  ASSERT_TRUE(secrets.Set({{"token", "old"}, {"user", "7"}}));
  {
    const FullDisk full;
    // Clearing a secret has to reach the disk even when no new file can be written. A second
    // store, which sees only the files, must not find the old token.
    secrets.Set("token", "");
    EXPECT_EQ(secrets.Get("token") + secrets.Get("user"), "7");
    EXPECT_EQ(SealedStore(folder_).Get("token"), "");
  }
  ASSERT_TRUE(secrets.Set("token", "new"));
  // The user was only out of reach on the full disk, not lost: the next save writes all values,
  // not just the changed one.
  EXPECT_EQ(SealedStore(folder_).Get("user"), "7");
}

TEST_F(Stores, AFolderThatCantBeWrittenIsReported) {
  // No folder can be made below /proc, whoever runs the test. The value is still kept in memory.
  SavedSettings settings("/proc/nowhere/settings");
  settings.SetInt("level", 1);
  EXPECT_FALSE(settings.Save());
  EXPECT_EQ(settings.GetInt("level"), 1);
}

TEST_F(Stores, SecretsAreSealedAndTheirOwnersOnly) {
  {
    SealedStore secrets(folder_);
    ASSERT_TRUE(secrets.Set({{"AccountSession", "a-secret-token"}, {"AppleToken", "x"}}));
    ASSERT_TRUE(secrets.Delete("AppleToken"));
  }
  // Looks at every file in the folder, so one left over from an earlier save is held to the same
  // rules.
  for (const auto& file : std::filesystem::directory_iterator(folder_)) {
    struct stat status{};
    ASSERT_EQ(stat(file.path().c_str(), &status), 0);
    // The mask leaves the permission bits; 0600 lets the owner read and write and nobody else do
    // anything.
    EXPECT_EQ(status.st_mode & 0777, 0600U) << file.path();
    const std::string bytes = Content(file.path());
    EXPECT_EQ(bytes.find("secret"), std::string::npos) << file.path();
    EXPECT_EQ(bytes.find("AccountSession"), std::string::npos) << file.path();
  }
  const SealedStore secrets(folder_);
  EXPECT_EQ(secrets.Get("AccountSession"), "a-secret-token");
  EXPECT_EQ(secrets.Get("AppleToken"), "");

  // A changed file is not believed, and the store goes on empty.
  std::string bytes = Content(folder_ + "/secrets");
  // One flipped bit in the last byte is enough for the whole file to be refused.
  bytes.back() ^= 1;
  std::ofstream(folder_ + "/secrets", std::ios::binary) << bytes;
  SealedStore damaged(folder_);
  EXPECT_EQ(damaged.Get("AccountSession"), "");
  EXPECT_TRUE(damaged.Set("AccountSession", "again"));
}

}  // namespace
