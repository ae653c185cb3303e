#pragma once

#include <fmt/format.h>
#include <unistd.h>

#include <chrono>

#include "app/game_flow.h"
#include "app/screens/login_master_account_ui.h"
#include "app/screens/select_character_ui.h"
#include "data/player/player_model.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/loading_ui.h"
#include "framework/scene_director.h"
#include "framework/system_messages.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "platform/shell/finder.h"
#include "platform/shell/openings.h"
#include "platform/view/templates.h"
#include "realm/mirror.h"
#include "support/local_realm.h"
#include "texts/launch.h"

// A player who taps the icon and then whatever leads on. The game's clock runs ahead of the real
// one, and the realm's goes by it, also in how late it answers, however few processors there are.
class LaunchPlayer {
 public:
  // `prepare` runs in every new world, before the game is launched.
  LaunchPlayer(const LocalRealm& realm, const std::string& content, std::function<void()> prepare)
      : realm_(realm), prepare_(std::move(prepare)) {
    clocks::Freeze(0, 1.8e9);
    files::SetFolders({content});
    view::SetTemplateFolder(content + "/ui");
    Device::Use(Device::InMemory());
    ClientSettings::Instance().ServerListAPI = realm.ServerList();
    TellTheTime();
    Start();
  }
  ~LaunchPlayer() {
    world_.reset();
    clocks::Unfreeze();
    files::SetFolders({});
    // That realm is no more.
    ClientSettings::Instance().ServerListAPI.clear();
    PlayerSettings::ParseRemoteServerList("{}");
  }

  // Leaves the game and taps the icon again.
  void Start() {
    world_.reset();
    SystemMessages::Instance().EndAll();
    world_ = std::make_unique<World>();
    prepare_();
    GameFlow::Launch();
  }

  void Run(double seconds, float frame = 0.05f) {
    for (double left = seconds; left > 0; left -= double{frame}) {
      world_->Frame(frame);
      usleep(IsConnecting() ? 20'000 : 1000);
      TellTheTime();
    }
  }
  // The phone is put away, and the realm goes on.
  void Sleep(float seconds) {
    realm_.Tell(fmt::format("clock at {:.2f}", clocks::DeviceUtc() + double{seconds}));
    usleep(100'000);
    world_->Frame(seconds);
    TellTheTime();
  }
  // For long enough by the game's time and by the real one: a connection has threads, too.
  template <class Holds>
  bool RunUntil(const Holds& holds) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::seconds(30);
    const double late = clocks::RealSeconds() + 60;
    while (!holds()) {  // the realm's time goes on: what has held once may not hold again
      if (Clock::now() >= end && clocks::RealSeconds() >= late) return false;
      Run(0.1);
    }
    return true;
  }

  // Asks the server for something, and waits until it is granted. `request` gets whom to tell.
  template <class Request>
  bool Ask(const Request& request) {
    bool granted = false;
    request([&granted](bool success) { granted = success; });
    return RunUntil([&granted] { return granted; });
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
           game.Net().NetClient()->Connected() && !SceneDirector::Instance().IsRunningTransition();
  }

  World& TheWorld() { return *world_; }

  bool tries_again = false;  // where he may also go on without

  // All that the client knows of the player, as the realm's "show" writes it.
  static std::string Figures() {
    const PlayerModel& player = PlayerModel::Instance();
    std::vector<std::pair<int32_t, std::string>> parts;
    const auto add = [&parts](const auto&... roots) {
      (parts.emplace_back(roots.ROOT, realm::Show(roots)), ...);
    };
    add(player.Index(), player.Game(), player.Heroes(), player.Inventory(), player.Castle(),
        player.Battle(), player.Activity(), player.Inbox(), player.Msg(), player.Communication(),
        player.Trade(), player.Price());
    return realm::ShowObject(parts);
  }
  std::string RealmsFigures() const { return realm_.Tell("show " + Player().Index().UserId()); }

  static bool IsWaiting() { return !GameUI::Instance().loadingUI->IsInvisile(); }

  // One that a finger can reach: a wait covers all but the errors of a connection.
  static MessageUI* Message() {
    GameUI& screens = GameUI::Instance();
    for (MessageUI* message : {screens.netErrorUI.Get(), screens.serverErrorUI.Get()}) {
      if (message->GetObject().IsActive()) return message;
    }
    auto* message = dynamic_cast<MessageUI*>(screens.GetLoadedUI("UI/MessageUI"));
    return message && screens.IsActive(*message) && !IsWaiting() ? message : nullptr;
  }

  // What the server's news say that run over the castle.
  static std::string News() {
    const Object* line = shell::FindVisible("messageRunner");
    return line == nullptr ? "" : line->Get<ui::Label>()->Text();
  }

  // Any screen, by its name in tools/drive. Says why not. `way` gets those that lead to it.
  std::string Open(const std::string& screen, std::vector<std::string>* way = nullptr) {
    constexpr int kPatience = 50;
    try {
      const std::string before = shell::AllScreens().open(screen);
      if (!before.empty()) {
        if (way != nullptr) way->push_back(before);
        const std::string trouble = Open(before, way);
        if (!trouble.empty()) return trouble;
        shell::AllScreens().open(screen);
      }
    } catch (const std::exception& lack) {
      return lack.what();
    }
    for (int i = 0; i < kPatience && !shell::FindVisible(screen); ++i) Run(0.2);
    Run(0.5);
    return shell::FindVisible(screen) ? "" : screen + " has not opened";
  }

  std::string AnswerWhatIsShown() {
    GameUI& screens = GameUI::Instance();
    if (MessageUI* message = Message()) {
      std::string said = std::string(message->textMessage->Text());
      message->Confirm();
      return "\"" + said + "\"";
    }
    if (auto* question = dynamic_cast<MessageActionUI*>(screens.GetLoadedUI("UI/MessageActionUI"));
        question && screens.IsActive(*question) && !IsWaiting()) {
      const std::string asked = question->textTitle->Text();
      tries_again ? question->OnAction(0) : question->Cancel();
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

  // Somebody else's choice on the sign-in screen.
  void GoToSignIn() {
    GameFlow::Instance().ForceLoginAccount();
    GameFlow::Instance().States().ChangeState(GameFlow::Init);
    RunUntil([] {
      const UIController* sign_in = GameUI::Instance().GetLoadedUI("UI/LoginMasterAccountUI");
      return sign_in != nullptr && GameUI::Instance().IsActive(*sign_in) && !IsWaiting();
    });
  }

 private:
  // Threads of the game do it, which may have to wait for a processor.
  static bool IsConnecting() {
    return GameUI::Exists() && IsWaiting() &&
           GameUI::Instance().loadingUI->Message->Text() == texts::Connecting();
  }

  // Waits for its answer, so that the game doesn't leave a slow realm behind.
  void TellTheTime() const { realm_.Tell(fmt::format("clock at {:.2f}", clocks::DeviceUtc())); }

  const LocalRealm& realm_;
  std::function<void()> prepare_;
  std::unique_ptr<World> world_;
};
