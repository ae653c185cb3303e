#include "wars/tiles/war_screen.h"

#include "data/player/chat_store.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/common.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/text/unicode.h"
#include "texts/common.h"
#include "texts/wars.h"
#include "wars/tiles/tile_battle_log_ui.h"
#include "wars/tiles/tile_battle_shop_ui.h"

UI_BIND(TileWarScreen, battlePoints, battleStrength, startingCountdown, remainingTime, timeLeft,
        battleLog, latestChat, notifyMsg)

using StringHelper::FormatNumberDecimal;

namespace {

std::string OutOf(int64_t count, int64_t most) {
  return text::Format("{0}/{1}", FormatNumberDecimal(count), FormatNumberDecimal(most));
}

// All talks share one line here. Whose alone it is stands before it.
std::string ForWhom(const ChatStore& chat) {
  if (!chat.IsLatestPrivate()) return "";
  const ChatChannel* talk = chat.FindChannel(chat.LatestChannel());
  const bool own = chat.LatestChat()->UserId() == Player().Index().UserId();
  return UIHelper::Colored("gold-light", own && talk ? texts::ChatForOne(talk->ChannelName)
                                                     : texts::ChatForPlayer()) +
         " ";
}

// Nobody signs up from within a war, or changes from a watcher into a warrior.
Task OpenAfter(Ref<TileWarScreen> screen, TileWarScreen::Way way) {
  co_await Until([screen] { return !screen; });
  co_await NextFrame();
  way();
}

}  // namespace

void TileWarScreen::Begin(std::unique_ptr<ITileBattleDataSource> source, int32_t roomId) {
  dataSource = std::move(source);
  battleId = roomId;
  notifyMsg->SetDataSource(dataSource.get());
  UpdateLatestChat();
  Player().Chat().chat_content_updated.Add(this,
                                           [this](const std::string&) { UpdateLatestChat(); });
}

// --- What is shown ---

void TileWarScreen::UpdateLatestChat() {
  constexpr int kHeight = 40;
  constexpr int64_t kNews = 60;  // seconds
  const models::ChatRecord* said = Player().Chat().LatestChat();
  const int64_t left = said != nullptr ? said->CreateAt() + kNews - ServerNow() : 0;
  latestChat->GetObject().Parent()->SetActive(left > 0);
  chat_leaves_.Stop();
  if (left <= 0) return;
  latestChat->Show(kHeight, ForWhom(Player().Chat()) + UIHelper::LatestChat(), nullptr);
  chat_leaves_ = StartTask(ForgetChat(static_cast<float>(left)));
}

Task TileWarScreen::ForgetChat(float seconds) {
  co_await Seconds(seconds);
  latestChat->GetObject().Parent()->SetActive(false);
}

void TileWarScreen::RefreshLog(const Logs& logs) {
  const models::TileBattleLog* newest = nullptr;
  for (const auto& [id, line] : logs) {
    if (newest == nullptr || line.Id() > newest->Id()) newest = &line;
  }
  battleLog->SetShown(newest != nullptr);
  if (newest) battleLog->Show(*newest, *this);
}

void TileWarScreen::RefreshMerit(int32_t most_strength) {
  for (const auto& own : {battlePoints, battleStrength}) {
    own->GetObject().Parent()->SetActive(!dataSource->ViewOnly());
  }
  battlePoints->SetText(OutOf(dataSource->CongHuan(), dataSource->PeakCongHuan()));
  battleStrength->SetText(OutOf(dataSource->Strong(), dataSource->ViewOnly() ? 0 : most_strength));
}

bool TileWarScreen::RefreshCountDownStart(int64_t startAt) {
  constexpr int64_t kSoon = 300;
  constexpr Color kGreen{0, 255, 0, 255}, kWhite{255, 255, 255, 255};
  const int64_t left = startAt - ServerNow();
  isCountDownStart = left >= 0;
  startingCountdown->GetObject().Parent()->SetActive(isCountDownStart);
  timeLeft->SetActive(!isCountDownStart);  // one clock at a time
  if (isCountDownStart) {
    startingCountdown->SetText(UIHelper::RunningTimer(left));
    startingCountdown->SetColor(left <= kSoon ? kGreen : kWhite);
  }
  return isCountDownStart;
}

void TileWarScreen::EndWar() {
  if (ended_ || GameUI::Instance().GetLoadedUI("UI/ChatUI") != nullptr) return;
  ended_ = true;
  Close();
}

// --- What both wars open ---

bool TileWarScreen::CanAct() {
  if (!dataSource->ViewOnly()) return true;
  const bool fights = ToFight() != nullptr;
  Ask({.title = texts::Notice(),
       .message = fights ? texts::OwnGuildFights() : texts::OnlyWatching() + "\n" + NextWar(),
       .yes = fights ? texts::WarEnter() : texts::Register(),
       .no = texts::WatchOn(),
       .asker = this},
      WhileAlive(this, [this] {
        const Way now = ToFight();  // he may have been asked before
        GameUI::Instance().StartTask(OpenAfter(this, now ? now : ToLobby()));
        Close();
      }));
  return false;
}

void TileWarScreen::Attend(TileWarItems& items) {
  items.refused.Add(this, [this] { CanAct(); });
  items.said.Add(this, [this](const std::string& text) { notifyMsg->Answer(text); });
  // Who can pay for another buys it here: the shop would hide the war.
  items.missing.Add(this, [this](int32_t item) {
    const std::optional<OneMore> more = OneMore::Of(item, *this);
    const std::string price =
        more ? "\n" + texts::OneMoreCosts(FormatNumberDecimal(more->price),
                                          text::Lower(UIHelper::ResourceName(more->resource)))
             : "";
    Ask({.title = texts::ItemTitle(),
         .message = texts::ItemMissing() + price,
         .yes = texts::ToWarShop(),
         .asker = this},
        WhileAlive(this, [this, more] {
          if (!more) return ShowShop();
          const int32_t cash = more->resource == resource::kCash ? more->price : 0;
          const NamedPrice named(cash);
          BuyItem(more->shop_id, 1, cash, [](const std::shared_ptr<TdcBuyItemResponse>& reply) {
            if (reply->Success()) GameUI::Instance().ShowRewards(reply->Reward);
          });
        }));
  });
}

// The war goes on behind it.
void TileWarScreen::OpenShop(const char* name, TileWarItems& items) {
  GameUI::Instance().Open<TileBattleShopUI>(
      Template{name}, ClosesWith(this),
      WhenClosed{WhileAlive(&items, [&items] { items.ShowUsableItems(); })},
      std::ref<ITileBattleShopDataSource>(*this));
}

void TileWarScreen::OpenLog(const Logs& logs, bool hide_tiles) {
  GameUI::Instance().Open<TileBattleLogUI>(
      ClosesWith(this), &TileBattleLogUI::ShowLogs, Ref(this), [&logs] { return logs.Values(); },
      hide_tiles);
}

void TileWarScreen::OpenForces(bool is_home) {
  if (!is_home) {
    return ShowMessage(texts::WarForceTitle(), texts::WarForceNotHome());
  }
  SetupActivityFormationUI::Open(*this);
}
