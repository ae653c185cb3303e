#include "framework/common_ui/binh_loan_inform_boss_ui.h"

#include <algorithm>

#include "data/player/server_clock.h"
#include "framework/ui_time.h"

UI_BIND(BinhLoanInformBossUI, timerText, DoInform, Dismiss)

void BinhLoanInformBossUI::Show(int64_t expiredAt, std::function<void()> onExpired,
                                std::function<void()> onInform) {
  expired_at_ = expiredAt;
  on_expired_ = std::move(onExpired);
  on_inform_ = std::move(onInform);
  Draw();
}

void BinhLoanInformBossUI::Draw() {
  second_ = ServerClock::ServerNow();
  const int64_t left = expired_at_ - second_;
  timerText->SetText(ui_time::Minutes(std::max<int64_t>(left, 0)));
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
