#include "app/content_update.h"

#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "platform/core/time_limit.h"
#include "platform/device/downloads.h"

namespace {

using GameAssets::GetExtraText;

constexpr const char* kMasterData = "master-data";

// A question whether to play at once, beside `other`. It goes when `meanwhile` is done.
Task AskToPlay(std::string title, std::string message, std::string other,
               std::shared_ptr<const Operation> meanwhile, bool& play) {
  struct Answer {
    bool closed = false, other = false;
  };
  struct Asker : Watched {};
  const auto answer = std::make_shared<Answer>();
  const Asker asker;                 // the question goes with it
  GameUI::Instance().HideLoading();  // it would cover the question
  Ask({.title = std::move(title),
       .message = std::move(message),
       .yes = std::move(other),
       .no = GetExtraText("play_now"),
       .closed = [answer] { answer->closed = true; },
       .asker = &asker},
      [answer] { answer->other = true; });
  co_await Until(
      [answer, meanwhile] { return answer->closed || (meanwhile && meanwhile->IsDone()); });
  play = answer->closed && !answer->other;
}

// Waits for what is being fetched and says how much has come.
Task Follow(std::shared_ptr<const Operation> fetched, bool& play) {
  constexpr float kPatience = 20;
  const std::string title = GetExtraText("download_update");
  TimeLimit patience(kPatience);
  for (int told = -1; !fetched->IsDone(); co_await NextFrame()) {
    const downloads::Progress progress = downloads::CurrentProgress();
    const int percent =
        static_cast<int>(progress.received * 100 / std::max<int64_t>(progress.total, 1));
    if (percent != std::exchange(told, percent)) {
      GameUI::Instance().ShowLoading(progress.total > 0 ? fmt::format("{}\n{}%", title, percent)
                                                        : title);
    }
    if (!patience.IsUp()) continue;
    co_await AskToPlay(title, GetExtraText("download_slow"), GetExtraText("wait"), fetched, play);
    if (play) co_return;
    patience = TimeLimit(kPatience);
    told = -1;
  }
}

// Says what has failed; the player tries again or plays with what there is.
Task AskWhetherToPlay(bool& play) {
  co_await AskToPlay(GetExtraText("error"), GetExtraText("download_error"),
                     GetExtraText("try_again"), nullptr, play);
  if (!play) GameUI::Instance().ShowLoading(GetExtraText("checking_update"));
}

}  // namespace

Task UpdateDynamicData(bool& updated) {
  constexpr float kServerTime = 5;  // without an answer the game starts with what it has
  constexpr int kRounds = 2;        // a server that always has something newer keeps nobody waiting
  const auto whole = downloads::Check();
  bool play = false;
  for (int round = 0; round < kRounds;) {
    const auto check = downloads::CheckForUpdates();
    co_await Until([check, patience = TimeLimit(kServerTime)]() mutable {
      return check->IsDone() || patience.IsUp();
    });
    co_await whole;
    if (!check->Succeeded()) co_return downloads::GiveUp();
    const bool newer = !check->Value().empty();
    bool here = true;
    if (newer) {
      const auto catalogs = downloads::UpdateCatalogs(check->Value());
      co_await Follow(catalogs, play);
      here = catalogs->Succeeded();
    }
    if (here) {  // also the rest of what an earlier run began
      const auto files = downloads::Download(kMasterData);
      co_await Follow(files, play);
      here = files->Succeeded();
      updated |= here && files->Value();
    }
    if (!here && !play) co_await AskWhetherToPlay(play);
    if (play) co_return downloads::GiveUp();
    if (here && !newer) co_return;
    if (here) ++round;
  }
}
