/*
 * Runs the screen of the war for the castle around a map and an item bar. Show() sets up the data
 * source and the battle's model, decides which side the viewer is on, and then fills the parts,
 * which read all three. From there on, changes of the model redraw their own part, the map reports
 * castle health and steps through its events, and a tick each second moves the timers and ends the
 * war. The frame, second and refresh hooks do nothing until there is a data source.
 */
#include "wars/coloa/coloa_war_battle_ui.h"

#include <algorithm>
#include <utility>

#include "data/live/coloa.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/coloa_war.h"
#include "models/arena.h"
#include "models/coloa_war.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/text/format.h"
#include "texts/wars.h"
#include "wars/coloa/coloa_battle_data_source.h"

UI_BIND(CoLoaWarBattleUI, field, map, items, _1stGuildIcon, _2ndGuildIcon, _1stGuildPoints,
        _2ndGuildPoints, online, defGuildIcon, crest, defHPBar, defHP, hpDLMBonus, strengthPlate,
        leadersRow, rebornTimerDef, rebornTimerAtk, objBtnSetupTeamDef, objBtnSetupTeamAtk,
        objHintMoveStartDef, objHintMoveStartAtk, Go, CastItemOnPlayer, SetupForces, ShowShop,
        ShowRank, ShowLog, ShowHelp, Close)

using StringHelper::FormatNumberDecimal;

void CoLoaWarBattleUI::Show() {
  // Comes first, because ShowSides() and the item bar already use the data source.
  Begin(std::make_unique<CoLoaBattleDataSource>(Player()), live::CoLoa().CoLoaBattleId);
  _battleData = live::CoLoa().CoLoaBattleData;
  playerIsDef = MyTeamId() == _battleData->OwnerGuildId();
  ShowSides();
  FitMap();

  items->used.Add(this, [this] { RefreshPlayerInfo(); });
  items->refused.Add(this, [this] { CanFight(); });
  items->Show(*dataSource, *map);
  // Both listeners are added before map->Show(), so that whatever it announces while it first
  // draws is heard too.
  map->castle_hp_shown.Add(this, [this](int32_t hp) { RefreshHpCastle(hp); });
  map->step_shown.Add(this, [this] {
    UpdatePlayerPos();
    const int32_t count = live::CoLoa().CoLoaMoveInfo->NumOnline;  // 0: nobody has counted yet
    online->SetShown(count > 0);
    online->SetText(texts::OnlineNow(UIHelper::Colored("gain", fmt::to_string(count))));
  });
  map->Show(_battleData, playerIsDef);
  RefreshPlayerInfo();
  RefreshBattle2TopPoints();
  RefreshLog(_battleData->CombatLogs());
  RefreshTimer();
  Listen();
}

void CoLoaWarBattleUI::ShowSides() {
  // An owner id of 0 means that no guild holds the castle; crest and icons are hidden then.
  crest->SetActive(_battleData->OwnerGuildId() > 0);
  for (const auto icon : defGuildIcon) {
    icon->SetShown(_battleData->OwnerGuildId() > 0);
    icon->SetSprite(GameAssets::GetGuildIcon(_battleData->OwnerGuildIcon()));
  }
  objBtnSetupTeamDef->SetActive(playerIsDef);
  objBtnSetupTeamAtk->SetActive(!playerIsDef);
  const auto& bonus = playerIsDef ? _battleData->DefHpBonusDlm() : _battleData->AtkHpBonusDlm();
  for (int i = 0; i < hpDLMBonus.Count(); ++i) {
    const auto at = static_cast<size_t>(i);
    // The list may be shorter than the row of labels. With three labels and a bonus of {5, 0} the
    // first shows "+5" and the other two are hidden.
    const int32_t more = at < bonus.size() ? bonus[at] : 0;
    hpDLMBonus[i]->SetShown(more > 0);
    hpDLMBonus[i]->SetText(text::Format("+{0}", more));
  }
  // Who only looks on sees the plate just when there is a bonus to show on it.
  strengthPlate->SetActive(!dataSource->ViewOnly() ||
                           std::ranges::any_of(bonus, [](int32_t more) { return more > 0; }));
}

// It covers the field on any screen, also once that has been turned, and all roads are in view.
void CoLoaWarBattleUI::FitMap() {
  constexpr float kBelowRoads = 722, kCamps = 0.38f;  // of the attackers, on the left
  const Vec2 view = field->GetObject().Place().Size();
  // Stores the new size and compares the old one in a single step. Without this return the call in
  // each frame would put the view back to its start and nobody could scroll.
  if (std::exchange(view_, view) == view) return;
  Transform& place = map->GetObject().Place();
  // The largest ratio wins, so neither direction leaves a gap: a map of 2000 by 1000 in a view of
  // 1000 by 1500 gets 1.5, and the content becomes 3000 by 1500.
  const float scale = std::max({1.0f, view.x / place.Width(), view.y / place.Height()});
  place.SetScale(scale);
  field->Content().Place().SetSize(place.Size() * scale);
  // Comes after the resizing, as it depends on the room there is to scroll. At scale 1 a view 600
  // high starts at 122 and so ends at 722; a view higher than that starts at 0.
  field->SetOffset({field->Room().x * kCamps, std::max(0.0f, kBelowRoads * scale - view.y)});
}

// The log and the two leading guilds have watches and redraws of their own, apart from the one for
// the battle and the player's own record.
void CoLoaWarBattleUI::Listen() {
  using Objects = ModelWatch::Objects;
  ModelWatch& watch = ModelWatch::On(*this);
  watch.Watch([this](PlayerState&) { return Objects{_battleData.Get(), &dataSource->Own()}; },
              [this] {
                RefreshPlayerInfo();
                UpdatePlayerPos();
              });
  watch.Also([this](PlayerState&) { return Objects{&_battleData->CombatLogs()}; },
             [this] { RefreshLog(_battleData->CombatLogs()); });
  watch.Also([this](PlayerState&) { return Objects{&_battleData->Top2AttGuilds()}; },
             [this] { RefreshBattle2TopPoints(); });
}

void CoLoaWarBattleUI::OnFrame() {
  if (dataSource) FitMap();
}

void CoLoaWarBattleUI::OnUISecond() {
  if (dataSource) RefreshTimer();
}

void CoLoaWarBattleUI::OnUIRefresh() {
  if (!dataSource) return;
  map->Refresh();
  items->Refresh();
}

// --- What passes with time ---

void CoLoaWarBattleUI::RefreshTimer() {
  // One reading of the clock serves the whole tick, so the timers agree with each other.
  const int64_t now = ServerNow();
  const int64_t left = _battleData->StartTime()[1] - now;
  remainingTime->SetText(UIHelper::RunningTimer(std::max<int64_t>(left, 0)));
  // A different room number in the player's model ends the screen just as the end of time does.
  // Nothing below runs then.
  if (left <= 0 || battleId != Player().Battle().Coloa().RoomId()) return EndWar();
  RefreshWaitingReborn(now);
  // When the countdown gives false, the hints are worked out again, since they depend on the start
  // having passed, and the items are started. The flag is read anew below, so if the countdown has
  // cleared it, the work of each second begins in this same tick.
  if (isCountDownStart && !RefreshCountDownStart(_battleData->StartTime()[0])) {
    UpdatePlayerPos();
    items->Start();
    items->ShowUsableItems();
  }
  if (!isCountDownStart) {
    items->RefreshEachSecond();
    map->EndDefenseAuras(now);
  }
}

// The whole plate around the timer is switched, not just the text. With a lock until 100 it still
// shows at 100 and is gone at 101.
void CoLoaWarBattleUI::RefreshWaitingReborn(int64_t now) {
  const int64_t left = dataSource->LockTo() - now;
  ui::Label& timer = playerIsDef ? *rebornTimerDef : *rebornTimerAtk;
  timer.GetObject().Parent()->SetActive(left >= 0);
  if (left >= 0) timer.SetText(UIHelper::RunningTimer3(left));
}

// --- The player and his side ---

// Who isn't on the map is shown where he can go out.
void CoLoaWarBattleUI::UpdatePlayerPos() {
  // The hint needs three things: he takes part, he has no place on the map, and the war has begun.
  // Step events, model changes and the end of the countdown all lead here, because each can change
  // one of them.
  const bool hint = !dataSource->ViewOnly() && dataSource->Position() < 0 &&
                    _battleData->StartTime()[0] < ServerNow();
  objHintMoveStartDef->SetActive(hint && playerIsDef);
  objHintMoveStartAtk->SetActive(hint && !playerIsDef);
}

void CoLoaWarBattleUI::RefreshPlayerInfo() {
  RefreshMerit(dataSource->MaxStrong());
}

void CoLoaWarBattleUI::RefreshBattle2TopPoints() {
  const auto& leaders = _battleData->Top2AttGuilds();
  leadersRow->SetActive(!leaders.empty());
  const auto show = [&](size_t place, ui::Image& icon, ui::Label& points) {
    // Hides the place before anything is read from the list: with a single leader the second place
    // is switched off and leaders[1] is never touched.
    icon.GetObject().Parent()->SetActive(place < leaders.size());
    if (place >= leaders.size()) return;
    icon.SetSprite(GameAssets::GetGuildIcon(leaders[place].WarlordId()));
    points.SetText(FormatNumberDecimal(leaders[place].Power()));
  };
  show(0, *_1stGuildIcon, *_1stGuildPoints);
  show(1, *_2ndGuildIcon, *_2ndGuildPoints);
}

void CoLoaWarBattleUI::RefreshHpCastle(int32_t hp) {
  // At least 1, so that a missing maximum can't lead to a division by zero. 300 of 1200 fills a
  // quarter of the bar; the casts keep the division from being cut down to whole numbers.
  const int32_t most = std::max(1, _battleData->MaxHp());
  defHP->SetText(FormatNumberDecimal(hp));
  defHPBar->SetValue(static_cast<float>(hp) / static_cast<float>(most));
}
