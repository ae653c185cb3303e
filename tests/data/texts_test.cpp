#include "data/texts.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "data/player_settings.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "texts/common.h"

namespace {

// A folder of content that lasts for one test.
class Texts : public testing::Test {
 protected:
  Texts() {
    std::filesystem::remove_all(folder_);
    files::SetFolders({folder_.string()});
  }
  ~Texts() override {
    files::SetFolders({});
    std::filesystem::remove_all(folder_);
  }
  void Write(const std::string& path, std::string_view bytes) {
    std::filesystem::create_directories((folder_ / path).parent_path());
    std::ofstream(folder_ / path, std::ios::binary) << bytes;
  }
  void ReadAll() { RunUntilEnd(world_.Tasks().Start(world_.Root(), GameAssets::ReadAllTexts())); }
  void RunUntilEnd(const TaskHandle& task) {
    for (int i = 0; i < 1000 && task.IsRunning(); ++i) {
      world_.Frame(0.01f);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_FALSE(task.IsRunning());
  }

  const std::filesystem::path folder_ =
      std::filesystem::temp_directory_path() / fmt::format("texts{}", getpid());
  World world_;
};

}  // namespace

// The s suffix keeps the zero bytes, at the first of which a plain literal would end. The literals
// are broken before b and a, since a hex escape takes in all hex digits that follow it.
TEST_F(Texts, AreFoundByNumberAndShowWhatIsMissing) {
  using namespace std::string_literals;
  // 9 twice: the later text holds. 5 is empty, which is not missing. 179 ends too early.
  Write("Texts/ClientText_VI.bytes",
        "\0\0\0\x09\0\x03old\0\0\0\x05\0\0\0\0\0\x09\0\x05"
        "b\u1ebf\n\0\0\0\xb3\0\x09"
        "ab"s);
  Write("Excels/localization_vi.bytes", "\0\0\0\x07\xff\xff"s);
  ReadAll();
  EXPECT_EQ(texts::Notice(), "b\u1ebf\n");
  EXPECT_EQ(GameAssets::GetClientText(5), "");
  EXPECT_EQ(GameAssets::GetClientText(179), "CommomText_179");
  EXPECT_EQ(GameAssets::GetLocalizeText(7), "");
  EXPECT_EQ(GameAssets::GetLocalizeText(-3), "LocalizeText_-3");
  EXPECT_TRUE(GameAssets::SupportedCharacters().contains(u'C'));

  Write("Texts/ClientText_VI.bytes", "\0\0\0\xb3\0\x07\u1ebf\xf0\xa0\x80\x80"s);
  ReadAll();
  // The second reading replaces the set, and a character beyond 16 bits is held as its two
  // surrogates.
  EXPECT_EQ(GameAssets::SupportedCharacters(),
            (std::unordered_set<char16_t>{u'\u1ebf', 0xD840, 0xDC00}));
}

TEST_F(Texts, OfAScreenThatHasClosedAreReadForNobody) {
  Write("Texts/HelpText_VI.bytes", std::string_view("\0\0\0\x01\0\x02Hi", 8));
  bool read = false;
  const auto open = [](bool& done) -> Task {
    // The map is part of the coroutine's frame, so a read still under way when that frame is gone
    // must not write into it.
    GameAssets::TextMap texts;
    co_await GameAssets::ReadAsync(GameAssets::GetTextPathLocalize("HelpText"), texts);
    done = texts.Find(1) == "Hi";
  };
  world_.Tasks().Start(Object::Create("closing", world_.Root()), open(read));
  world_.Root().FindChild("closing")->Destroy();
  const TaskHandle stays = world_.Tasks().Start(world_.Root(), open(read));
  RunUntilEnd(stays);
  EXPECT_TRUE(read);
}

TEST_F(Texts, ExtraOnesFollowTheLanguage) {
  Write("Texts/extra_texts.json", R"({"Rows":[{"Id":"error","Values":["L\u1ed7i","Error","TW"]},
    {"Id":"short","Values":["Ng\u1eafn"]},{"Id":"error","Values":["x"]},{"Id":"late","Values":[]}]})");
  GameAssets::ReadInitialTexts();
  // The first of two rows with the same Id holds here, while for the numbered texts the later one
  // does.
  EXPECT_EQ(GameAssets::GetExtraText("error"), "L\u1ed7i");
  EXPECT_EQ(GameAssets::GetExtraText("late"), "late");
  PlayerSettings::SelectedLanguage = static_cast<int>(Language::TW);
  EXPECT_EQ(GameAssets::GetExtraText("error"), "TW");
  // Without a value for the chosen language the first one is used.
  EXPECT_EQ(GameAssets::GetExtraText("short"), "Ng\u1eafn");
  // The language is a static setting, so it is put back for the tests that follow.
  PlayerSettings::SelectedLanguage = static_cast<int>(Language::VI);
}
