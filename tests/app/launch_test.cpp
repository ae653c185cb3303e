#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <iostream>
#include <set>

#include "app/game_flow.h"
#include "app/identity.h"
#include "app/screens/login_master_account_ui.h"
#include "app/screens/select_character_ui.h"
#include "calls/city.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/loading_ui.h"
#include "framework/scene_director.h"
#include "models/city.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/log.h"
#include "platform/core/world.h"
#include "platform/device/desktop_services.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "platform/json/json.h"
#include "platform/view/templates.h"
#include "protocol/wire/hex.h"
#include "support/local_realm.h"

namespace {

constexpr float kFrame = 0.05f;

// A player who taps the icon and then whatever leads on.
class Player {
 public:
  explicit Player(const LocalRealm& realm) {
    clocks::Freeze(0, 1.8e9);
    files::SetFolders({CONTENT_FOLDER});
    view::SetTemplateFolder(std::string(CONTENT_FOLDER) + "/ui");
    Device::Use(Device::InMemory());
    ClientSettings::Instance().ServerListAPI = realm.ServerList();
    PlayerSettings::ParseRemoteServerList("{}");  // that of an earlier realm
    Start();
  }
  ~Player() {
    world_.reset();
    clocks::Unfreeze();
    files::SetFolders({});
  }

  // Leaves the game and taps the icon again.
  void Start() {
    world_.reset();
    world_ = std::make_unique<World>();
    view::SetTemplateText("HomeUI", "Box HomeUI fill");  // the castle is not this test's
    GameFlow::Launch();
  }

  // The game's clock runs many times as fast as that of the realm.
  void Run(double seconds) {
    for (double left = seconds; left > 0; left -= double{kFrame}) {
      world_->Frame(kFrame);
      usleep(1000);
    }
  }

  // What the player met on his way to the castle; ends with "castle" or "stuck".
  std::string Play(double patience = 120) {
    std::string story;
    for (double left = patience; left > 0; left -= 0.25) {
      Run(0.25);
      if (const std::string met = AnswerWhatIsShown(); !met.empty()) story += met + ", ";
      if (InCastle() && !Message() && !IsWaiting()) return story + "castle";
    }
    return story + "stuck in " + GameFlow::kStateNames[GameFlow::Instance().CurrentState()];
  }

  bool InCastle() const {
    const GameFlow& game = GameFlow::Instance();
    return game.CurrentState() == GameFlow::Home && game.IsRoleLoaded() &&
           game.NetClient()->Connected() && !SceneDirector::Instance().IsRunningTransition();
  }

  World& TheWorld() { return *world_; }

 private:
  MessageUI* Message() const {
    GameUI& screens = GameUI::Instance();
    for (MessageUI* message : {screens.netErrorUI.Get(), screens.serverErrorUI.Get()}) {
      if (message->GetObject().IsActive()) return message;
    }
    auto* message = dynamic_cast<MessageUI*>(screens.GetLoadedUI("UI/MessageUI"));
    return message && screens.IsActive(*message) ? message : nullptr;
  }

  std::string AnswerWhatIsShown() {
    GameUI& screens = GameUI::Instance();
    if (MessageUI* message = Message()) {
      std::string said = std::string(message->textMessage->Text());
      message->Confirm();
      return "\"" + said + "\"";
    }
    if (auto* question = dynamic_cast<MessageActionUI*>(screens.GetLoadedUI("UI/MessageActionUI"));
        question && screens.IsActive(*question)) {
      const std::string asked = question->textTitle->Text();
      question->Cancel();
      return asked;
    }
    if (auto* sign_in =
            dynamic_cast<LoginMasterAccountUI*>(screens.GetLoadedUI("UI/LoginMasterAccountUI"));
        sign_in && screens.IsActive(*sign_in) && !IsWaiting()) {
      sign_in->CreateByDeviceId();
      return "sign-in";
    }
    if (auto* choice =
            dynamic_cast<SelectCharacterUI*>(screens.GetLoadedUI("UI/SelectCharacterUI"));
        choice && screens.IsActive(*choice) && !IsWaiting()) {
      choice->OnSelectCharacter(PlayerSettings::RemoteServerInfoList()[0].ServerId, 0);
      return "characters";
    }
    return "";
  }

  static bool IsWaiting() { return !GameUI::Instance().loadingUI->IsInvisile(); }

  std::unique_ptr<World> world_;
};

}  // namespace

TEST(Launch, AGuestSoonStandsInTheCastleAndComesBackToIt) {
  const LocalRealm realm(REALM_PROGRAM);
  Player player(realm);
  EXPECT_EQ(player.Play(), "castle");
  const std::string id = PlayerModel::Instance().Index().UserId();
  EXPECT_FALSE(id.empty());
  player.Start();
  EXPECT_EQ(player.Play(), "castle");
  EXPECT_EQ(PlayerModel::Instance().Index().UserId(), id);
  EXPECT_EQ(realm.Tell("heard").find("1 206 9 1 "), std::string::npos);  // the session was enough
  realm.Tell("at version cut");
  player.Start();
  const std::string warned = player.Play();  // who skips it still gets there
  EXPECT_TRUE(warned.ends_with("VERSION!!, castle")) << warned;
}

// Client and realm come from one schema and would agree on a mistake; these bytes are written out
// by hand.
TEST(Launch, TheRealmSpeaksTheServersBytes) {
  const LocalRealm realm(REALM_PROGRAM);
  Player player(realm);
  ASSERT_EQ(player.Play(), "castle");

  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(PlayerSettings::AccountServerPort);
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  const int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  ASSERT_EQ(connect(line, reinterpret_cast<sockaddr*>(&address), sizeof(address)), 0);
  // Request 7, command 999, no token; before it a ping.
  const wire::Bytes asked = FromHex("01 01 01 01 0A 7D 03 07 7F 01 E7 07 7E 07 00");
  ASSERT_EQ(write(line, asked.data(), asked.size()), static_cast<ssize_t>(asked.size()));
  wire::Bytes answer(40);
  ASSERT_EQ(recv(line, answer.data(), answer.size(), MSG_WAITALL), 40);
  close(line);
  EXPECT_EQ(ToHex(answer),
            "01 26 7D 03 07 7F 01 E7 07 7A 01 01 7B 00 00 79 07 16 "
            "4B 68 C3 B4 6E 67 20 63 C3 B3 20 6C E1 BB 87 6E 68 20 39 39 39 2E");
}

TEST(Launch, EachServiceSignsInAndSaysWhenItDoesNot) {
  const LocalRealm realm(REALM_PROGRAM);
  Player player(realm);
  ASSERT_EQ(player.Play(), "castle");
  const std::string guest = PlayerModel::Instance().Index().UserId();
  Device& device = Device::Instance();
  device.facebook =
      std::make_unique<DesktopFacebook>(DesktopAccount{"fb-1", "fb-secret", "", true});
  device.google = std::make_unique<DesktopGoogle>(DesktopAccount{"gg-1", "gg-secret", "", true});
  device.apple =
      std::make_unique<DesktopApple>(DesktopAccount{"ap-1", "ap-secret", "a@b.vn", true});
  struct Service {
    const char* name;
    void (GameFlow::*sign_in)();
    DesktopAccount& account;
  };
  const Service services[] = {
      {"facebook", &GameFlow::Account_LoginFB,
       static_cast<DesktopFacebook&>(*device.facebook).account},
      {"google", &GameFlow::Account_LoginGoogle,
       static_cast<DesktopGoogle&>(*device.google).account},
      {"apple", &GameFlow::Account_LoginApple, static_cast<DesktopApple&>(*device.apple).account}};
  std::set<std::string> people = {guest};
  for (const Service& service : services) {
    GameFlow::Instance().ForceLoginAccount();
    GameFlow::Instance().States().ChangeState(GameFlow::Init);
    player.Run(3);
    ASSERT_EQ(GameFlow::Instance().CurrentState(), GameFlow::AccountLogin) << service.name;
    (GameFlow::Instance().*service.sign_in)();
    player.Run(3);
    auto* message = dynamic_cast<MessageUI*>(GameUI::Instance().GetLoadedUI("UI/MessageUI"));
    ASSERT_TRUE(message) << service.name;  // the player gave up
    message->Confirm();
    service.account.refuses = false;
    (GameFlow::Instance().*service.sign_in)();
    EXPECT_EQ(player.Play(), "castle") << service.name;
    EXPECT_TRUE(people.insert(PlayerModel::Instance().Index().UserId()).second) << service.name;
  }
  for (const logging::Line& line : logging::TakeRecent()) {
    for (const std::string& secret :
         {std::string("-secret"), std::string("a@b.vn"), identity::AccountSession(),
          GameFlow::Instance().NetSession().Value(), ClientSettings::Instance().DeviceID()}) {
      EXPECT_EQ(line.text.find(secret), std::string::npos) << line.text;
    }
  }
}

// Whatever goes wrong on the way, the player reads what it was and gets there.
TEST(Launch, EveryFaultLeadsOn) {
  const LocalRealm realm(REALM_PROGRAM);
  const std::pair<const char*, const char*> steps[] = {
      {"servers", "server list"}, {"1", "account"}, {"206", "join"}, {"41", "role"}};
  const char* faults[] = {"refuse 500 Không được", "cut", "silence", "garbage"};
  for (const auto& [at, step] : steps) {
    for (const char* fault : faults) {
      realm.Tell(fmt::format("at {} {}", at, fault));
      Player player(realm);
      const std::string story = player.Play();
      std::cout << fmt::format("{:12} {:32} {}\n", step, fault, story);
      EXPECT_TRUE(story.ends_with("castle")) << step << ", " << fault << ": " << story;
      realm.Tell(fmt::format("at {} nothing", at));
    }
  }
}

TEST(Launch, ALostConnectionComesBackWithTheRealmsFigures) {
  const LocalRealm realm(REALM_PROGRAM);
  Player player(realm);
  ASSERT_EQ(player.Play(), "castle");
  player.Run(5);
  const std::string id = PlayerModel::Instance().Index().UserId();
  const size_t objects = player.TheWorld().ObjectCount();
  for (int i = 1; i <= 12; ++i) {
    NET_FillWorkers(2, i);  // on its way when the line is cut
    if (i % 3 != 0) player.Run(0.05 * i);
    realm.Tell("cut");
    realm.Tell(fmt::format("player {} {{\"Game\": {{\"Cash\": {}}}}}", id, i));
    player.Run(0.5);
    ASSERT_TRUE(player.Play().ends_with("castle")) << i;
    // A busy machine takes its time to notice the cut.
    for (int tries = 0; tries < 120 && PlayerModel::Instance().Game().Cash() != i; ++tries) {
      player.Run(0.25);
      player.Play();
    }
    player.Run(1);
    EXPECT_EQ(PlayerModel::Instance().Game().Cash(), i);
    const json::Value state = json::Parse(realm.Tell("player " + id));
    EXPECT_EQ(PlayerModel::Instance().Castle().Buildings()[2].CurWorker(),
              state["Castle"]["Buildings"]["2"]["CurWorker"].Int64());
  }
  player.Run(3);
  EXPECT_EQ(player.TheWorld().ObjectCount(), objects);

  // The session has ended meanwhile: the way leads through the sign-in, over any feature's state.
  GameFlow::Instance().States().PushState(GameFlow::Arena);
  realm.Tell("at 206 refuse 3 Hết phiên");
  realm.Tell("cut");
  player.Run(0.5);
  const std::string story = player.Play();
  EXPECT_TRUE(story.find("Hết phiên (3)") != std::string::npos && story.ends_with("castle"))
      << story;
  EXPECT_TRUE(GameFlow::Instance().States().Stack().empty());
  EXPECT_EQ(PlayerModel::Instance().Index().UserId(), id);
}
