/*
 * Tries the desktop versions of the device services: the browser, the identity of a device and two
 * sign-ins, together with the MD5 digest. The services record what was asked or answer from an
 * account given to them, so the tests need no network. Sign-in answers never come inside the call
 * that asks; a frame or an Update has to follow.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "platform/core/world.h"
#include "platform/device/desktop_services.h"
#include "platform/device/md5.h"

namespace {

TEST(Services, TheBrowserOpensWebAddressesOnly) {
  DesktopBrowser browser;
  EXPECT_TRUE(browser.Open("https://example.org/news?id=1"));
  EXPECT_TRUE(browser.Open("HTTP://example.org"));
  // Other schemes, a bare name, something that a command would take for an option, and nothing at
  // all. A refused address must not be recorded either, so the count stays at 2.
  for (const char* bad :
       {"file:///etc/passwd", "javascript:alert(1)", "example.org", "--help", ""}) {
    EXPECT_FALSE(browser.Open(bad)) << bad;
  }
  EXPECT_EQ(browser.Opened().size(), 2U);
}

TEST(Services, DigestsAreThoseOfTheStandard) {
  // The last two lengths lie on either side of a block's edge. MD5 adds at least one byte and an 8
  // byte length: 55 + 9 = 64 just fills a block, 56 needs a second one. The 80 digits fill more
  // than one block by themselves.
  const std::pair<std::string, const char*> cases[] = {
      {"", "d41d8cd98f00b204e9800998ecf8427e"},
      {"abc", "900150983cd24fb0d6963f7d28e17f72"},
      {"abcdefghijklmnopqrstuvwxyz", "c3fcd3d76192e4007dfb496cca67e13b"},
      {"12345678901234567890123456789012345678901234567890123456789012345678901234567890",
       "57edf4a22be3c955ac49da2e2107b67a"},
      {std::string(55, 'a'), "ef1772b6dff9a122358552954ad0df65"},
      {std::string(56, 'a'), "3b0c8ac703f828b04c6c197006d17218"},
  };
  for (const auto& [bytes, digest] : cases) EXPECT_EQ(Md5(bytes), digest) << bytes.size();
}

TEST(Services, ADeviceKeepsItsIdAndOthersHaveAnother) {
  const auto folder = std::filesystem::temp_directory_path() / fmt::format("device{}", getpid());
  const std::string id = Device::Desktop(folder).identity->Id();
  EXPECT_EQ(id.size(), 32U);
  EXPECT_EQ(Device::Desktop(folder).identity->Id(), id);
  std::filesystem::remove_all(folder);
  // A plain file now stands where the folder was, so an id can be neither read nor stored there.
  // That it is still the same shows that it doesn't hang on the stored copy.
  const std::ofstream full(folder);  // no file can be made below it
  EXPECT_EQ(Device::Desktop(folder).identity->Id(), id);
  EXPECT_NE(Device::InMemory().identity->Id(), id);
  std::filesystem::remove_all(folder);
}

TEST(Services, SignInAnswersInALaterFrame) {
  World world;
  DesktopFacebook facebook({"7", "token", ""});
  int answers = 0;
  facebook.LogInWithReadPermissions({"public_profile"}, [&] { ++answers; });
  EXPECT_EQ(answers, 0);
  // No time needs to pass, only a frame.
  world.Frame(0);
  EXPECT_EQ(answers, 1);
  ASSERT_TRUE(facebook.IsLoggedIn());
  EXPECT_EQ(facebook.CurrentToken()->permissions, std::vector<std::string>{"public_profile"});
  facebook.LogOut();
  EXPECT_FALSE(facebook.IsLoggedIn());

  DesktopApple apple({"9", "token", ""});
  std::string error, user;
  // Each callback writes its own variable, so a check also shows which of the two was called.
  // Update delivers the answer.
  const auto log_in = [&] {
    apple.LogIn([&](const auto& credential) { user = credential.user_id; },
                [&](const auto& failure) { error = failure.code; });
    apple.Update();
  };
  log_in();
  EXPECT_EQ(user, "9");
  // The account is read anew at each sign-in, so changing it here turns the next one into a
  // refusal by the user.
  apple.account.answer = DesktopAccount::Cancels;
  log_in();
  EXPECT_EQ(error, "Canceled");
}

}  // namespace
