/*
 * Counts down to a moment on the server's clock and calls back once it has come. Show draws at
 * once, so onExpired can run before Show returns; after that a refresh draws again only when the
 * server's second has changed.
 */
#include "framework/common_ui/binh_loan_inform_boss_ui.h"

#include <algorithm>

#include "data/player/server_clock.h"
#include "framework/ui_helper.h"

UI_BIND(BinhLoanInformBossUI, timerText, DoInform, Dismiss)

void BinhLoanInformBossUI::Show(int64_t expiredAt, std::function<void()> onExpired,
                                std::function<void()> onInform) {
  expired_at_ = expiredAt;
  on_expired_ = std::move(onExpired);
  on_inform_ = std::move(onInform);
  Draw();
}

void BinhLoanInformBossUI::Draw() {
  constexpr int64_t kHour = 3600;
  second_ = ServerClock::ServerNow();
  const int64_t left = expired_at_ - second_;
  timerText->SetText(left < kHour ? UIHelper::RunningTimer0(std::max<int64_t>(left, 0))
                                  : UIHelper::RunningTimer3(left));
  // The copy keeps the function alive if the call replaces on_expired_ through another Show.
  const auto expired = on_expired_;
  if (left <= 0 && expired) expired();
}

void BinhLoanInformBossUI::OnUIRefresh() {
  if (ServerClock::ServerNow() != second_) Draw();
}

// As if the time were up.
void BinhLoanInformBossUI::Dismiss() {
  const auto expired = on_expired_;
  if (expired) expired();
}

void BinhLoanInformBossUI::DoInform() {
  const auto inform = on_inform_;
  if (inform) inform();
}
