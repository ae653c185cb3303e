/*
 * Asks the server for draws and shows what it answers. A single draw runs the light to its place
 * in PlayResult, while ten at once go straight to the rewards window. What stands on the screen
 * comes from the player's Jackpot model and is redrawn when that changes. showingResult ties these
 * together: while the light runs it refuses new draws and holds back the full Refresh, which
 * PlayResult makes up for at its end.
 */
#include "shop/jackpot_ui.h"

#include <fmt/format.h>

#include <algorithm>
#include <ctime>
#include <utility>

#include "calls/shops.h"
#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/tween.h"
#include "heroes/hero_detail_ui.h"
#include "items/equipment/equipment_view_ui.h"
#include "messages/shops.h"
#include "models/activity.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/ui/canvas.h"
#include "session/requests/events.h"
#include "texts/common.h"
#include "texts/shop.h"

UI_BIND(JackpotUI, luckyx1Price, luckyx10Price, refreshCash, nextRefreshTimer, objFreeTickets,
        objRewardBigCash, objLockOverlay, tens, freeCount, accumDraw10, lastDraw10At, gifts, dust,
        overlayBorders, numberRun, Luckyx1, Luckyx10, RefreshRewards, ShowReward, Close)

namespace {

// Places count from 0, so 13 is the last of the fourteen.
constexpr int kPlaces = 14, kGreatPrize = 13;
constexpr int32_t kPool = 1000;                        // how an answer names the great prize
// The values count on from 9, so kTen is 10 and kNewRewards 11. They also look up the prices, so
// their order must not change.
enum Price : int32_t { kOne = 9, kTen, kNewRewards };  // also how a draw is named to the server

const models::Jackpot& State() {
  return Player().Activity().Jackpot();
}
int32_t PriceOf(Price price) {
  return stock::GetPrice(price);
}
// By the phone's own clock.
std::string PhonesTime(int64_t seconds) {
  // tm_mon counts from 0 and tm_year from 1900, hence the additions below.
  const std::time_t at = seconds;
  std::tm time{};
  localtime_r(&at, &time);
  return fmt::format("{}:{:02}:{:02} {:02}/{:02}/{:04}", time.tm_hour, time.tm_min, time.tm_sec,
                     time.tm_mday, time.tm_mon + 1, time.tm_year + 1900);
}
Vec2 MiddleOf(const Object& shown) {
  return shown.Place().ToWorld() * shown.Place().LocalRect().Center();
}

}  // namespace

void JackpotUI::Show() {
  for (const Ref<Object> border : overlayBorders) border->SetActive(false);
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Activity().Jackpot()}; },
      [this] {
        // The great prize and the free draws don't disturb the running light, so they are updated
        // even then.
        RefreshBigCash();
        RefreshNextDraw();
        if (!showingResult) Refresh();  // else when it has been shown
      });
  Refresh();
  // Set after the first Refresh, which therefore passes false to the running number.
  initialized = true;
}

void JackpotUI::Refresh() {
  // Takes the lock away, so this must not be called while the light runs.
  objLockOverlay->SetActive(false);
  const models::Jackpot& state = State();
  const int64_t cash = Player().Game().Cash();
  RefreshNextDraw();
  luckyx10Price->ShowResourceCost(resource::kCash, PriceOf(kTen), cash);
  refreshCash->ShowResourceCost(resource::kCash, PriceOf(kNewRewards), cash);
  const bool drawn = state.LastDraw10At() > 0;
  tens->SetActive(drawn);
  lastDraw10At->SetShown(drawn);
  accumDraw10->SetText(text::Format("{0}", state.AccumDraw10()));
  lastDraw10At->SetText(PhonesTime(state.LastDraw10At()));
  nextRefreshTimer->SetEnd(state.NextRefreshAt());
  RefreshBigCash();
  gifts->Show(state.Rewards());
}

// Known while the last one is still shown.
void JackpotUI::RefreshNextDraw() {
  // With a free draw at hand its count stands in place of the price.
  const int32_t free = State().FreeTicket();
  objFreeTickets->SetActive(free > 0);
  freeCount->SetText(texts::FreeTimes(free));
  luckyx1Price->SetShown(free == 0);
  luckyx1Price->ShowResourceCost(resource::kCash, PriceOf(kOne), Player().Game().Cash());
}

void JackpotUI::RefreshBigCash() {
  numberRun->SetValue(State().CurCashReward(), initialized);
}

void JackpotUI::ShowReward(int place) {
  const auto& rewards = State().Rewards();
  if (std::cmp_greater_equal(place, rewards.Length())) return;
  const models::Gift& gift = rewards[static_cast<size_t>(place)];
  // Returns within the loop: the first hero is opened, or without heroes the first piece of
  // equipment. Other gifts open nothing.
  for (const models::Hero& hero : gift.Heroes()) return ShowHeroReward(hero);
  for (const auto& [id, equip] : gift.Equips()) return ShowEquipReward(equip);
}

void JackpotUI::ShowHeroReward(const models::Hero& hero) {
  const models::Game& game = Player().Game();
  OpenScreen<HeroDetailUI>(&HeroDetailUI::ShowHeroInfo, std::vector<HeroPtr>{HeroPtr(hero)}, 0,
                           true, game.PeakLevel(), game.Glory());
}

void JackpotUI::ShowEquipReward(const models::Equip& equip) {
  OpenScreen<EquipmentViewUI>(&EquipmentViewUI::ShowOverview, EquipFigures::Of(equip),
                              PerHeroFigures());
}

// --- Drawing ---

void JackpotUI::Luckyx1() {
  if (showingResult) return;
  const auto answered = [this](const std::shared_ptr<BuyJackpotResponse>& reply) {
    if (!reply || !reply->Success()) return;
    const bool great = reply->Index == kPool;
    // An answer of 1000 becomes place 13; any other index is the place itself.
    const int place = great ? kGreatPrize : reply->Index;
    if (place < 0 || place >= kPlaces) {  // a newer draw than this client knows
      ShowRewards(reply->Reward);
      return Refresh();
    }
    // Set before the task starts, so that neither another draw nor a change of the model gets in
    // between.
    showingResult = true;
    objLockOverlay->SetActive(true);
    // Only the great prize hands its gift on, so an ordinary win ends without a rewards window.
    StartTask(PlayResult(place, great ? reply->Reward : nullptr));
  };
  // A free draw is sent with price 0.
  NET_Jackpot(kOne, State().FreeTicket() > 0 ? 0 : PriceOf(kOne), WhileAlive(this, answered), true);
}

void JackpotUI::Luckyx10() {
  if (showingResult) return;
  const auto answered = [this](const std::shared_ptr<BuyJackpotResponse>& reply) {
    if (!reply || !reply->Success()) return;
    ShowRewards(reply->Reward, {}, !reply->SkipPlayAnim);
    Refresh();
  };
  NET_Jackpot(kTen, PriceOf(kTen), WhileAlive(this, answered), true);
}

void JackpotUI::RefreshRewards() {
  NET_RefreshJackpot(PriceOf(kNewRewards), nullptr, true);
}

// Two rounds and on to the place; it blinks, and what was won flies up.
Task JackpotUI::PlayResult(int index, Shared<const models::Gift> sum) {
  // From place 5 to place 2 this makes 2 - 5 + 28 = 25 steps, and (5 + 25) % 14 is 2. It is at
  // least 15, so the light goes forward more than one round.
  const int steps = index - currentSelectedIdx + 2 * kPlaces;
  int shown = currentSelectedIdx;
  ActionEaseInverval spin(3, TweenFunc::Cubic_EaseOut);
  while (!spin.IsFinished()) {
    // Held within 0 and 1, so that the light can't run past its goal.
    const float part = std::clamp(spin.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    const int place =
        (currentSelectedIdx + static_cast<int>(part * static_cast<float>(steps))) % kPlaces;
    if (place != shown) overlayBorders[shown]->SetActive(false);
    overlayBorders[place]->SetActive(true);
    shown = place;
    co_await NextFrame();
  }
  // Changed only now, because the loop above counts from the old place.
  currentSelectedIdx = index;
  // The great prize has an object of its own and is not among the gifts' places.
  Object& won = index == kGreatPrize ? *objRewardBigCash : gifts->places[index]->GetObject();
  co_await Seconds(0.5f);
  dust->GetObject().Place().SetWorldPosition(MiddleOf(won));
  dust->SetShown(true);
  dust->Play("animtion0", 1);
  for (int blink = 0; blink < 5; ++blink) {
    overlayBorders[index]->SetActive(false);
    co_await Seconds(0.1f);
    overlayBorders[index]->SetActive(true);
    co_await Seconds(0.1f);
  }
  // A copy flies, so the gift itself stays. It has the same parent, so the anchored position means
  // the same for both.
  const Ref<Object> flying = &won.Clone(*won.Parent());
  auto& group = flying->GetOrAdd<ui::CanvasGroup>();
  const Vec2 from = flying->Place().AnchoredPosition();
  ActionEaseInverval rise(0.75f, TweenFunc::Cubic_EaseOut);
  while (!rise.IsFinished()) {
    const float part = std::clamp(rise.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    group.alpha = 1 - part;
    // Halfway it is 45 higher and half faded.
    flying->Place().SetAnchoredPosition({from.x, from.y + 90 * part});
    co_await NextFrame();
  }
  flying->Destroy();
  dust->SetShown(false);
  overlayBorders[index]->SetActive(false);
  // Cleared before the last Refresh, which unlocks the screen and shows what changed in the model
  // meanwhile.
  showingResult = false;
  if (sum) ShowRewards(sum, texts::GreatPrizeWon());
  Refresh();
}
