/*
 * Sends the screens' requests over the game's line and brings the answers back along one path.
 * AnswerHandler reads and merges an answer, the callback made in SendRequest takes down the
 * loading screen, and ShowResposne decides whether an error comes before the caller's `cb`.
 * Requests made before the join wait in Connection's queue. The cash methods weigh a price against
 * the player's balance and ask him before he spends.
 */
#include "session/game_request_sender.h"

#include "data/player/player_model.h"
#include "data/player_settings.h"
#include "data/rules/resources.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/lost_answers.h"
#include "framework/ui_helper.h"
#include "messages/common.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "session/client_update.h"
#include "session/connection.h"
#include "texts/common.h"
#include "texts/launch.h"

namespace {

// Keeps its callback after a call, because Hear registers a single handler for repeated pushes.
class AnswerHandler : public IMsgReceiveHandler {
 public:
  AnswerHandler(RequestSender::Response (*make)(), bool sync,
                std::function<void(const RequestSender::Response&)> cb)
      : make_(make), sync_(sync), cb_(std::move(cb)) {}
  ~AnswerHandler() override {
    // Clears the callback through Lose, so that what it captured, such as the Await token from
    // SendRequest, is let go there and not in the members' own destruction.
    if (!answered_) lost_answers::Lose([this] { cb_ = nullptr; });
  }

  std::shared_ptr<MsgReceiveResponse> HandleMsgReceive(
      std::shared_ptr<const NetMessage> netMessage) override {
    const RequestSender::Response response = make_();
    response->Init(std::move(netMessage));
    // Merged before the callback runs, so that the callback finds the player's data up to date.
    if (sync_) PlayerModel::Instance().Sync(*response);
    answered_ = true;
    if (cb_) cb_(response);
    return response;
  }

 private:
  RequestSender::Response (*make_)();
  bool sync_;
  std::function<void(const RequestSender::Response&)> cb_;
  bool answered_ = false;
};

}  // namespace

std::shared_ptr<IMsgReceiveHandler> GameRequestSender::Handler(
    Response (*make)(), bool sync, std::function<void(const Response&)> cb) {
  return std::make_shared<AnswerHandler>(make, sync, std::move(cb));
}

void GameRequestSender::SendRequest(Request request, Response (*make)(),
                                    std::function<void(const Response&)> cb, Options options) {
  if (options.showLoading) GameUI::Instance().ShowLoading("");
  const auto handler = Handler(
      make, options.sync,
      [this, cb = std::move(cb), options, held = lost_answers::Await()](const Response& reply) {
        const auto check = [this, reply, cb] { ShowResposne(game_.NetClient(), reply, cb); };
        const bool ends = reply->NetMsg->IsDisconnected;  // at once: the server may hang up, too
        if (options.showLoading && !ends) return GameUI::Instance().HideLoading(check);
        if (options.showLoading) GameUI::Instance().HideLoading();
        check();
      });
  // The shared pointer lets the step be copied into a queue without copying the request. The
  // request is moved out when sent, so a step is good for one run.
  const auto send = [this, handler, asked = std::make_shared<Request>(std::move(request))] {
    game_.WhenJoined([this, handler, asked] {
      // Client and session value are looked up only when the step runs, so a request that waited
      // for a new join goes out with the new token.
      game_.NetClient()->SendRequest(std::move(*asked), game_.NetSession().Value(), handler);
    });
  };
  if (options.delayMiliseconds <= 0) return send();
  // Captures nothing: this lambda is gone before the wait ends, while its parameters live on in
  // the coroutine's frame.
  const auto later = [](int seconds, std::function<void()> act) -> Task {
    co_await Seconds(static_cast<float>(seconds));
    act();
  };
  // The wait is in whole seconds: 2500 becomes 2.
  game_.StartTask(later(options.delayMiliseconds / 1000, send));
}

void GameRequestSender::ShowResposne(::NetClient* client, const Response& reply,
                                     std::function<void(const Response&)> cb) {
  if (reply->Success()) {
    if (cb) cb(reply);
    return;
  }
  const std::string& said = reply->NetMsg->MsgError;
  const std::string_view why = said.empty() ? std::string_view("Unknown server error!") : said;
  const int32_t status = reply->NetMsg->Status;
  // A refusal without text and with status 5 reads "Unknown server error! (5)".
  const std::string error = fmt::format("{} ({})", why, status);
  const auto tell = [cb, reply] {
    if (cb) cb(reply);
  };
  if (client == nullptr || !reply->NetMsg->IsDisconnected) {
    return GameUI::Instance().ShowServerError(texts::Notice(), error, tell);
  }
  const bool outdated = status == refusal::kUpdateRequired;
  // For an outdated client the update box replaces the delegate set earlier, and `cb` isn't
  // called. With other refusals the earlier delegate is still in place during Disconnect.
  if (outdated) client->SetDisconnectedDelegate(RequireClientUpdate);
  client->Disconnect(error);
  client->SetDisconnectedDelegate(nullptr);  // whoever watches the line finds it gone, and ends it
  if (!outdated) tell();
}

bool GameRequestSender::CheckCash(int32_t cash) {
  return UIHelper::CheckRequireResources(cash, Player().Game().Cash(), resource::kCash, true);
}

// The member hides the free function of the same name, so the `::` is needed to reach the dialog.
void GameRequestSender::Ask(const std::string& title, const std::string& question, int32_t price,
                            bool useCash, int32_t actionId, std::function<void()> confirmed) {
  ::Ask({.title = title,
         .message = question,
         .cost = price,
         .resource = useCash ? resource::kCash : resource::kHungBao,
         .actionId = actionId},
        std::move(confirmed));
}

void GameRequestSender::ConfirmCash(int32_t cash, int32_t actionId, int32_t title_text,
                                    std::function<void()> confirmed) {
  Ask(GameAssets::GetClientText(title_text), texts::SpendCashQuestion(), cash, true, actionId,
      std::move(confirmed));
}

void GameRequestSender::ShowCheckUsingCash(int32_t cash, bool in_cash, int32_t actionId,
                                           std::function<void()> cb) {
  // With no price there is no question, and `cb` isn't called.
  if (cash <= 0) return;
  const models::Game& game = Player().Game();
  // A balance equal to the price is enough: with a price of 100, holding 100 leads to the question
  // and 99 to the offer to buy more.
  if ((in_cash ? game.Cash() : game.HungBao()) < cash) {
    ShowBuyMoreCurrency(in_cash);
    return;
  }
  Ask(texts::Notice(), in_cash ? texts::SpendCashQuestion() : texts::SpendEnvelopesQuestion(), cash,
      in_cash, actionId, std::move(cb));
}

bool GameRequestSender::IsForDevelopers() {
  return GameSettings::Instance().CheatEnable;
}
