/*
 * Checks how the server list is parsed and a server selected, how unread news is found, how words
 * are matched in a text, and how a device keeps its id. PlayerSettings and the news are static, so
 * the fixture resets the server list and the selection and sets a new in-memory device before each
 * of its tests. The device tests stand apart and swap the device themselves.
 */
#include "data/player_settings.h"

#include <gtest/gtest.h>

#include "data/announcements.h"
#include "data/player/word_filter.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "platform/text/word_matcher.h"

namespace {

// The first server gives no status and counts as open; the second, with status 2, counts as
// closed.
constexpr const char* kServers = R"({
  "account_server": {"account_server_ip": "10.0.0.1", "account_server_port": 7000},
  "game_servers": [
    {"server_id": "1", "server_name": "Thăng Long", "game_ip": "10.0.0.2", "game_port": 7001},
    {"server_id": "2", "status": 2}
  ]})";

struct SavedSettingsOfThePlayer : testing::Test {
  void SetUp() override {
    files::SetFolders({CONTENT_FOLDER});
    Device::Use(Device::InMemory());
    // An object without servers is accepted, unlike the texts in the web page test, and clears
    // what an earlier test had parsed.
    PlayerSettings::ParseRemoteServerList("{}");
    PlayerSettings::SelectedServerConfigInfo.reset();
  }
};

}  // namespace

TEST_F(SavedSettingsOfThePlayer, OnlyAnOpenServerThatWasChosenIsSelected) {
  PlayerSettings::ParseRemoteServerList(kServers);
  EXPECT_EQ(PlayerSettings::RemoteServerInfoList().size(), 2u);
  EXPECT_EQ(PlayerSettings::AccountServerPort, 7000);
  EXPECT_FALSE(PlayerSettings::SelectedServerConfigInfo);
  for (const auto& [id, open] : {std::pair("1", true), std::pair("2", false)}) {
    PlayerSettings::SelectedRemoteServerId = std::string(id);
    // The selection is made while parsing, so the list has to be read again after the id was set.
    PlayerSettings::ParseRemoteServerList(kServers);
    EXPECT_EQ(PlayerSettings::SelectedServerConfigInfo.has_value(), open) << id;
  }
}

TEST_F(SavedSettingsOfThePlayer, AWebPageIsNoServerList) {
  PlayerSettings::ParseRemoteServerList(kServers);
  // In turn: no JSON, a wrong outer type twice, a member of the wrong type, and a port above
  // 65535. The old list of two must survive each, so nothing may be replaced before the whole text
  // has proved good.
  for (const char* text : {"<html>", "[]", "7", R"({"game_servers": 5})",
                           R"({"account_server": {"account_server_port": 70000}})"}) {
    EXPECT_THROW(PlayerSettings::ParseRemoteServerList(text), json::Error) << text;
    EXPECT_EQ(PlayerSettings::RemoteServerInfoList().size(), 2u) << text;
  }
}

TEST_F(SavedSettingsOfThePlayer, NewsCountByNumber) {
  announcements::LoadReadNews();
  // Compared as text, "9" would be the latest; as numbers it is 12.
  for (const char* id : {"7", "12", "9"}) announcements::NewsData[id] = json::Value();
  announcements::UpdateLatestNewsId();
  EXPECT_TRUE(announcements::IsNotifyNews());
  announcements::ReadNews();
  EXPECT_FALSE(announcements::IsNotifyNews());
  EXPECT_EQ(PlayerSettings::LastReadNews, 12);
  announcements::NewsData.clear();
}

TEST(WordMatcher, FindsAllWordsWhateverTheirCase) {
  const text::WordMatcher matcher({"abc", "BCD", "c", " ", "", "đểu"});
  EXPECT_EQ(matcher.Count(), 4u);
  std::string found;
  for (const auto& match : matcher.Find(u"xABcdĐỂU")) {
    found += fmt::format("{}+{} ", match.at, match.length);
  }
  // Places and lengths count UTF-16 units. Matches come in the order in which they end: "abc" and
  // "c" both end at index 3, the longer one first, then "BCD" at 4 and "đểu" at 7.
  EXPECT_EQ(found, "1+3 3+1 2+3 5+3 ");
}

TEST(DeviceId, IsTheFirstThatTheDeviceEverSaid) {
  Device::Use(Device::InMemory());
  ClientSettings settings;
  const std::string first = settings.DeviceID();
  EXPECT_EQ(first, ClientSettings::getMd5Hash(Device::Instance().identity->Id()));
  settings.SetDeviceID("another");
  EXPECT_EQ(settings.DeviceUniqueIdentifier(), "another");
  // The first id said is kept with the device, so setting another changes DeviceUniqueIdentifier
  // but not this.
  EXPECT_EQ(settings.DeviceID(), first);

  Device::Use(Device::InMemory());
  EXPECT_EQ(settings.DeviceID(), "another") << "on a device that has said none";
  Device::Use(Device::InMemory());
  EXPECT_EQ(ClientSettings::getMd5Hash(""), "");
}

// They would all be the same guest.
TEST(DeviceId, PhonesWithoutOneDrawTheirOwn) {
  struct Nameless : DeviceIdentity {
    std::string Language() const override { return ""; }
    std::string Region() const override { return ""; }
    std::string Id() const override { return ""; }
  };
  std::set<std::string> ids;
  for (int phone = 0; phone < 3; ++phone) {
    Device::Use(Device::InMemory());
    Device::Instance().identity = std::make_unique<Nameless>();
    const std::string id = ClientSettings().DeviceID();
    EXPECT_EQ(id.size(), 32U);
    // Asked through a new ClientSettings, so the drawn id must have been saved outside the object.
    EXPECT_EQ(ClientSettings().DeviceID(), id);
    ids.insert(id);
  }
  EXPECT_EQ(ids.size(), 3U);
  Device::Use(Device::InMemory());
}
