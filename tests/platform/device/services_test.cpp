#include <gtest/gtest.h>

#include <filesystem>

#include "platform/core/world.h"
#include "platform/device/desktop_services.h"

namespace {

TEST(Services, TheBrowserOpensWebAddressesOnly) {
  DesktopBrowser browser;
  EXPECT_TRUE(browser.Open("https://example.org/news?id=1"));
  EXPECT_TRUE(browser.Open("HTTP://example.org"));
  for (const char* bad :
       {"file:///etc/passwd", "javascript:alert(1)", "example.org", "--help", ""}) {
    EXPECT_FALSE(browser.Open(bad)) << bad;
  }
  EXPECT_EQ(browser.Opened().size(), 2U);
}

TEST(Services, ADeviceKeepsItsIdAndOthersHaveAnother) {
  const auto folder = std::filesystem::temp_directory_path() / fmt::format("device{}", getpid());
  const std::string id = Device::Desktop(folder).identity->Id();
  EXPECT_EQ(id.size(), 16U);
  EXPECT_EQ(Device::Desktop(folder).identity->Id(), id);
  EXPECT_NE(Device::InMemory().identity->Id(), id);
  std::filesystem::remove_all(folder);
}

TEST(Services, SignInAnswersInALaterFrame) {
  World world;
  DesktopFacebook facebook({"7", "token", "", false});
  int answers = 0;
  facebook.LogInWithReadPermissions({"public_profile"}, [&] { ++answers; });
  EXPECT_EQ(answers, 0);
  world.Frame(0);
  EXPECT_EQ(answers, 1);
  ASSERT_TRUE(facebook.IsLoggedIn());
  EXPECT_EQ(facebook.CurrentToken()->permissions, std::vector<std::string>{"public_profile"});
  facebook.LogOut();
  EXPECT_FALSE(facebook.IsLoggedIn());

  DesktopApple apple({"9", "token", "", false});
  std::string error, user;
  const auto log_in = [&] {
    apple.LogIn([&](const auto& credential) { user = credential.user_id; },
                [&](const auto& failure) { error = failure.code; });
    apple.Update();
  };
  log_in();
  EXPECT_EQ(user, "9");
  apple.account.refuses = true;
  log_in();
  EXPECT_EQ(error, "Canceled");
}

}  // namespace
