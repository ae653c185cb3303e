/*
 * Shows which of four features are locked and leads into the open ones. A tap checks the lock
 * again, then fetches data from the server, and the next screen opens only when that has
 * succeeded. Three lead to a game state, while TDC opens a window.
 */
#include "events/activity_ui.h"

#include "data/rules/features.h"
#include "framework/dialogs.h"
#include "framework/windows.h"
#include "messages/tile_war.h"
#include "platform/core/object.h"
#include "session/game_states.h"
#include "session/requests/events.h"
#include "texts/common.h"

UI_BIND(ActivityUI, locks, Arena, TDC, ColoaWar, BinhLoan)

namespace {

// In the order of `locks`, since Show pairs them by index. There must be at least as many entries
// as locks.
constexpr int32_t kFeatures[] = {feature::kArena, feature::kThanhDamWar, feature::kCoLoaWar,
                                 feature::kBinhLoan};

// Tells the player when the feature is locked, so callers just return.
bool IsOpen(int32_t feature) {
  if (!feature::IsGameFeatureLocked(feature)) return true;
  ShowMessage(texts::Notice(), texts::FeatureLocked());
  return false;
}

// Once the server has told of it.
OnSuccess Opens(GameStates::GameState state) {
  return [state](bool success) {
    if (success) OpenStateScreen(state);
  };
}

}  // namespace

void ActivityUI::Show() {
  for (int i = 0; i < locks.Count(); ++i) {
    locks[i]->SetActive(feature::IsGameFeatureLocked(kFeatures[i]));
  }
}

void ActivityUI::Arena() {
  if (IsOpen(feature::kArena)) NET_FetchArena(0, Opens(GameStates::Arena), true);
}
void ActivityUI::TDC() {
  if (!IsOpen(feature::kThanhDamWar)) return;
  const auto fetched = [](const auto& reply) {
    if (reply->Success()) OpenWindow("ThanhDamWarUI");
  };
  NET_TDCFetchRooms(fetched, true);
}
void ActivityUI::ColoaWar() {
  if (IsOpen(feature::kCoLoaWar)) NET_COLOA_FetchRegisteredData(Opens(GameStates::CoLoaCastle));
}
void ActivityUI::BinhLoan() {
  if (IsOpen(feature::kBinhLoan)) NET_FetchBinhLoan(0, Opens(GameStates::BinhLoan), true);
}
