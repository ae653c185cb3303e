/*
 * Builds the list of reminders from player data fed in as encoded server messages, with the clock
 * frozen, and compares it with the expected moments and texts. Most tests switch on the settings
 * they need, fill the player model and read the plan as short strings. The last one instead drives
 * a world through pause, focus and resume, and watches what the desktop notification service
 * holds. Settings, device, clock and game control are shared by the whole process, so the fixture
 * sets them up before each test.
 */
#include "app/local_notifications.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <ctime>

#include "data/live/thanh_dam.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "data/texts.h"
#include "framework/game_control.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/quests.h"
#include "models/tile_war.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/device/desktop_services.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "protocol/wire/field_writer.h"
#include "protocol/wire/messages.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using wire::FieldWriter;

constexpr int64_t kWednesdayTen = 1'798'020'000;  // 2026-12-23 10:00 UTC

struct Reminders : testing::Test, GameControl {
  Reminders() {
    setenv("TZ", "UTC", 1);
    tzset();
    files::SetFolders({CONTENT_FOLDER});
    Device::Use(Device::InMemory());
    GameAssets::ReadInitialTexts();
    clocks::Freeze(0, kWednesdayTen);
    PlayerModel::Renew();  // others have played before
    server_clock::SetServerTime(0);
    // Every switch starts off, so a plan holds only the kinds of reminder that a test turns on
    // itself.
    for (const auto& each : NotiSettings::kSwitches) Settings().*each.on = false;
    GameControl::Set(this);
    LocalNotifications::InitNotification();
  }
  ~Reminders() override {
    // This body runs before the members are destroyed, so world and player go away when no game
    // control points at this fixture any more.
    GameControl::Set(nullptr);
    PlayerSettings::Notifications() = {};
    clocks::Unfreeze();
    files::SetFolders({});
  }
  bool IsRoleLoaded() const override { return role_loaded; }
  static NotiSettings& Settings() { return PlayerSettings::Notifications(); }

  // Wraps one object in a whole message, encodes and decodes it, then syncs the player from it, so
  // the tests depend on the real wire keys. A failed decode ends only this helper: the test is
  // marked failed but carries on with the player unchanged.
  void Receive(int root, const std::function<void(FieldWriter&)>& write) {
    FieldWriter object, fields;
    write(object);
    fields.Block(root, object.Take());
    fields.Int(NetMessage::STATUS, 0);
    fields.Long(NetMessage::ID, 0);
    fields.Int(NetMessage::CMD, 5);
    MsgDecode decoded;
    ASSERT_TRUE(decoded.Decode(fields.Take()));
    MsgReceiveResponse response;
    response.Init(std::make_shared<NetMessage>(std::move(decoded)));
    player.Sync(response);
  }

  // "+90 text" for so many seconds from now, "Thu 08:00 /1 text" for those that repeat.
  std::vector<std::string> Planned() {
    std::vector<std::string> lines;
    for (const Notification& each : LocalNotifications::Plan(player, kWednesdayTen)) {
      const std::time_t at = each.fire_at;
      char when[32];
      std::strftime(when, sizeof when, "%a %H:%M", std::gmtime(&at));
      lines.push_back(each.repeat_days > 0
                          ? fmt::format("{} /{}", when, each.repeat_days)
                          : fmt::format("{:+} {}", each.fire_at - kWednesdayTen, each.text));
    }
    return lines;
  }

  World world;
  PlayerModel player;
  // Answers IsRoleLoaded, so a test can act as if no role were loaded.
  bool role_loaded = true;
};

}  // namespace

TEST_F(Reminders, TellOfWhatIsStillToCome) {
  Settings().DelayQuest = Settings().SaleOff = true;
  EXPECT_THAT(Planned(), IsEmpty());  // nothing is known yet
  Receive(models::Activity::ROOT, [](FieldWriter& activity) {
    const auto quests = [&](int key, int64_t at) {
      FieldWriter line;
      line.Long(models::QuestLine::KEY_FINISHED_DELAY_QUEST_AT, at);
      activity.Block(key, line.Take());
    };
    // A rest that ended a second ago is dropped, while the one ending a second from now stays as
    // "+1". The market refresh a minute past is still planned, as "-60".
    quests(models::Activity::KEY_QUEST_DELAY, kWednesdayTen - 1);
    quests(models::Activity::KEY_QUEST_GUILD, kWednesdayTen + 1);
    FieldWriter sale;
    sale.Long(models::HourlySaleOff::KEY_NEXT_REFRESH_AT, kWednesdayTen - 60);
    activity.Block(models::Activity::KEY_HOURLY_SALE_OFF, sale.Take());
  });
  EXPECT_THAT(Planned(), ElementsAre("+1 Tướng của ngài đã nghỉ xong, lại giúp việc hội được.",
                                     "-60 Phiên chợ giá hời vừa bày hàng mới."));
  Settings().SaleOff = false;
  EXPECT_EQ(Planned().size(), 1u);
}

TEST_F(Reminders, RepeatTheFreeRecruits) {
  Settings().RecruitTicket = true;
  // From Wednesday 10:00, today's 08:00 has gone, so that daily reminder first fires on Thursday,
  // while the 12:00 one can still fire today. The weekly pair starts on the coming Sunday and
  // Saturday.
  EXPECT_THAT(Planned(),
              ElementsAre("Thu 08:00 /1", "Wed 12:00 /1", "Sun 12:00 /7", "Sat 12:00 /7"));
}

TEST_F(Reminders, NameTheWarRoomThatCanStillBeJoined) {
  Settings().TDC = true;
  Receive(models::Game::ROOT, [](FieldWriter& game) { game.Int(models::Game::KEY_LEVEL, 5); });
  const auto room = [](int64_t seconds, int id) {
    return TDCMatchData{0, kWednesdayTen + seconds, id};
  };
  // The rooms are out of time order on purpose of the choice: the expected +1600 lies 2400 seconds
  // before the room at 4000. The same lead puts the room at 1000 at -1400, already past, and the
  // rooms at 9000 at +6600, later than the one chosen.
  live::ThanhDam(player).TDCMatchInfo.Matches = {room(9000, 1), room(1000, 2), room(4000, 3),
                                                 room(9000, 4)};
  EXPECT_THAT(Planned(), ElementsAre("+1600 Còn 30 phút để ghi danh trận Thanh Đàm."));
  // Once the player holds a room, here number 4, no reminder to join is planned, not even for the
  // other rooms.
  Receive(models::Battle::ROOT, [](FieldWriter& battle) {
    FieldWriter war;
    war.Int(models::TileBattle::KEY_ROOM_ID, 4);
    battle.Block(models::Battle::KEY_TDC, war.Take());
  });
  EXPECT_THAT(Planned(), IsEmpty());
}

TEST_F(Reminders, StandOnlyWhileTheGameIsAway) {
  // A reference to the service's own list, so each check below sees its current content. The cast
  // throws if the device has another kind of notification service.
  const auto& scheduled =
      dynamic_cast<DesktopNotifications&>(*Device::Instance().notifications).AllScheduled();
  Settings().RecruitTicket = true;
  auto& reminders = Object::Create("Reminders", world.Root()).Add<LocalNotifications>();
  world.Frame(0);
  world.Pause(true);
  EXPECT_EQ(scheduled.size(), 4u);
  // Losing focus while already paused must not schedule the four reminders a second time.
  world.Focus(false);
  EXPECT_EQ(scheduled.size(), 4u);
  world.Pause(false);
  EXPECT_TRUE(scheduled.empty());
  EXPECT_FALSE(reminders.IsAppPaused);
  role_loaded = false;
  world.Pause(true);
  EXPECT_TRUE(scheduled.empty());
  world.Pause(false);
  role_loaded = true;
  PlayerSettings::NotiSwitch = false;
  world.Pause(true);
  EXPECT_TRUE(scheduled.empty());
}
