/*
 * Keeps a notice on screen while a boss may be called. Announce opens it, Show stores the deadline
 * and the fight known at that moment, and OnUIRefresh then does the running work: it tells the
 * news, draws it back, switches the seal and redraws the countdown. Draw also closes the notice,
 * so Show has to set the deadline before it draws.
 */
#include "wars/binhloan/binh_loan_inform_boss_ui.h"

#include <algorithm>
#include <utility>

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/game_control.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "framework/whereabouts.h"
#include "models/battle.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "wars/binhloan/binh_loan_dialogs.h"

UI_BIND(BinhLoanInformBossUI, timerText, news, seal, DoInform, DrawBack)

namespace {

// Nobody is interrupted in a battle, or where he looks at what he got.
bool IsWelcome() {
  return !IsInBattle() && !GameUI::Instance().rewardsUI->GetObject().IsActive();
}

bool IsInCastle() {
  const UIController* home = GameUI::Instance().GetLoadedUI("UI/HomeUI");
  return home != nullptr && GameUI::Instance().IsActive(*home);
}

}  // namespace

void BinhLoanInformBossUI::Announce(int64_t expiredAt) {
  if (!GameControl::Instance().IsIntroFinished()) return;
  GameUI::Instance().OpenNow<BinhLoanInformBossUI>(OnLayer{GameUI::UI_LAYER_TUTORIAL}, expiredAt);
}

void BinhLoanInformBossUI::Show(int64_t expiredAt) {
  fight_before_ = Player().Battle().Binhloan().StartAt();
  news->SetShown(false);
  // The exchange stores the new deadline and yields the old one, so the same deadline shown twice
  // isn't news again.
  is_new_ = expiredAt != std::exchange(expired_at_, expiredAt);
  TellNews();
  Draw();
}

void BinhLoanInformBossUI::TellNews() {
  constexpr double kNewsSeconds = 8;
  constexpr Vec2 kOverCity{0, -220},
      kOnBeam{-90, -2};  // of a window, between its title and its buttons
  // While the moment is unwelcome the flag stays set, and OnUIRefresh tries again until the news
  // can be told.
  if (!is_new_ || !IsWelcome()) return;
  is_new_ = false;
  news->GetObject().Place().SetAnchoredPosition(IsInCastle() ? kOverCity : kOnBeam);
  news->SetShown(true);
  drawn_back_at_ = clocks::GameSeconds() + kNewsSeconds;
}

float BinhLoanInformBossUI::NewsReachTo() {
  const auto* notice = dynamic_cast<const BinhLoanInformBossUI*>(
      GameUI::Instance().GetLoadedUI("UI/BinhLoanInformBossUI"));
  if (notice == nullptr || !notice->news->GetObject().IsActive()) return 0;
  const Transform& place = notice->news->GetObject().Place();
  // The anchored y is negative below the edge: a picture 100 high at -220 reaches to 320.
  return place.Height() - place.AnchoredPosition().y;
}

void BinhLoanInformBossUI::Draw() {
  constexpr int64_t kHour = 3600;
  second_ = ServerNow();
  const int64_t left = expired_at_ - second_;
  const std::string text = left < kHour ? UIHelper::RunningTimer0(std::max<int64_t>(left, 0))
                                        : UIHelper::RunningTimer3(left);
  for (const Ref<ui::Label> label : timerText) label->SetText(text);
  const int64_t fight = Player().Battle().Binhloan().StartAt();
  // A start that falls back to 0 is no call; only a different, real start closes the notice.
  const bool called = fight > 0 && fight != fight_before_;
  if (left <= 0 || called) Close();
}

void BinhLoanInformBossUI::OnUIRefresh() {
  TellNews();
  // Whoever goes on with something else has read it.
  if (news->GetObject().IsActiveSelf() && (clocks::GameSeconds() >= drawn_back_at_ ||
                                           GameUI::Instance().IsTouchedBeside(news->GetObject()))) {
    DrawBack();
  }
  // There is room for it in the castle, not in what else is shown, be it a window or a battle.
  seal->SetActive(!news->GetObject().IsActiveSelf() && !seal_gives_way && IsInCastle());
  // The texts change once a second, so refreshes within the same second skip the drawing.
  if (ServerNow() != second_) Draw();
}

void BinhLoanInformBossUI::DrawBack() {
  news->SetShown(false);
}

bool BinhLoanInformBossUI::OnBackKey() {
  // Read before DrawBack, which hides the news and would make the answer false each time.
  const bool told = news->GetObject().IsActiveSelf();
  DrawBack();
  return told;
}

void BinhLoanInformBossUI::DoInform() {
  const int64_t until = expired_at_;
  Close();
  OpenScreen<BinhLoanSpawnBossUI>(until);
}
