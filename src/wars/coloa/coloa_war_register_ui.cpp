/*
 * Runs the lobby of the castle war from the registration data held in live::CoLoa(). Show draws
 * everything once and subscribes to changes of that data, which redraw the guilds and times.
 * OnUISecond repeats only what can change without new data: the warning about forces, the buttons
 * and the texts that depend on the clock. The buttons send a request or open another screen, and
 * the war itself is entered once the server has agreed.
 */
#include "wars/coloa/coloa_war_register_ui.h"

#include <algorithm>

#include "calls/coloa_war.h"
#include "data/live/coloa.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/contests.h"
#include "data/sprites.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/coloa_war.h"
#include "models/guild.h"
#include "models/tile_war.h"
#include "platform/text/format.h"
#include "session/game_states.h"
#include "session/requests/events.h"
#include "texts/wars.h"
#include "wars/coloa/coloa_war_rank_ui.h"
#include "wars/tiles/war_force.h"

UI_BIND(CoLoaWarRegisteredGuildCell, own, guildIcon, guildName, guildPower, guildStrong)
UI_BIND(ColoaWarRegisterUI, objOwnerInfo, objOwnerNone, objMyGuildInfo, objGuildNone, myFigures,
        objNotifyForce, ownerIcon, guildIcon, ownerName, ownerPower, ownerStrong, guildName,
        guildPower, guildStrong, guildNumDailyJoined, enrolled, exempt, warMatchTime, starts,
        attack, registerTime, objBtnRegister, objBtnPlay, objBtnView, m_tableView, m_cellTemplate,
        noGuilds, next, Register, Play, View, SetupWarForces, ShowHelp, ShowLastTop, Close)

using StringHelper::FormatNumberDecimal;

namespace {

// The lobby is opened once it is known.
const ColoaFetchRegisterDataResponse& Told() {
  return *live::CoLoa().CoLoaRegister.Data;
}

// Shared by Play and View. It touches nothing of the lobby, so it doesn't matter whether that is
// still open when the reply comes.
void EnterWar(bool success) {
  if (success) GameStates::Instance().PushGameState(GameStates::CoLoaWar);
}

}  // namespace

void CoLoaWarRegisteredGuildCell::Show(const Shared<const models::Guild>& guildInfo) {
  own->SetActive(guildInfo->Id() == Player().Communication().GuildId());
  guildIcon->SetSprite(GameAssets::GetGuildIcon(guildInfo->Icon()));
  guildName->SetText(UIHelper::GuildName(guildInfo->Name()));
  guildPower->SetText(FormatNumberDecimal(guildInfo->Power()));
  guildStrong->SetText(FormatNumberDecimal(guildInfo->ColoaBonusAttStrong()));
}

void ColoaWarRegisterUI::Show() {
  RefreshForces();
  // The list must be bound before RefreshRegisteredGuilds, which ends by showing the guilds in it.
  guilds_.Bind(*m_tableView, *m_cellTemplate, noGuilds.Get());
  RefreshRegisteredGuilds();
  live::CoLoa().CoLoaRegister.changed.Add(this, [this] { RefreshRegisteredGuilds(); });
}

void ColoaWarRegisterUI::OnUISecond() {
  RefreshForces();
  RefreshPlay();
}

void ColoaWarRegisterUI::RefreshForces() {
  const DataHelper::Force& force = WarForce::CoLoa().GetForcesData();
  // Any result but 0 lights the mark, negative ones included.
  objNotifyForce->SetActive(DataHelper::CheckNotifyForces(force) != 0);
}

void ColoaWarRegisterUI::RefreshRegisteredGuilds() {
  const ColoaFetchRegisterDataResponse& war = Told();

  // A castle without a holder comes as a guild whose id isn't above 0, so the owner is read here
  // without a null test.
  const models::Guild& owner = *war.OwnerGuild;
  objOwnerInfo->SetActive(owner.Id() > 0);
  objOwnerNone->SetActive(owner.Id() <= 0);
  ownerIcon->SetSprite(GameAssets::GetGuildIcon(owner.Icon()));
  ownerName->SetText(UIHelper::GuildName(owner.Name()));
  ownerPower->SetText(FormatNumberDecimal(owner.Power()));
  ownerStrong->SetText(FormatNumberDecimal(owner.ColoaBonusDefStrong()));

  const auto& hours = *war.Hours;
  // Hours holds the hour and then the minute: 20 and 5 give 20:05. With fewer than two entries the
  // label stays blank.
  warMatchTime->SetText(hours.size() < 2 ? "" : text::Format("{0}:{1:00}", hours[0], hours[1]));
  registerTime->SetText(text::Format("{0} - {1}", UIHelper::LocalHour((*war.RegisterTime)[0]),
                                     UIHelper::LocalHour((*war.RegisterTime)[1])));

  const models::Guild& mine = *war.MyGuild;
  objMyGuildInfo->SetActive(mine.Id() > 0);
  objGuildNone->SetActive(mine.Id() == 0);
  // This only enables or greys the button. Whether it is shown at all is decided in RefreshPlay.
  objBtnRegister->GetObject().Get<GrayscaleButton>()->SetEnableButton(mine.Id() > 0);
  guildIcon->SetSprite(GameAssets::GetGuildIcon(mine.Icon()));
  guildName->SetText(UIHelper::GuildName(mine.Name()));
  guildPower->SetText(FormatNumberDecimal(mine.Power()));
  guildStrong->SetText(FormatNumberDecimal(mine.ColoaBonusAttStrong()));
  guildNumDailyJoined->SetText(
      text::Format("{0}/{1}", mine.NumDailyJoinedColoa(), mine.MaxDailyJoinColoa()));

  const int32_t own = Player().Communication().GuildId();
  // The first test matters for a player without a guild: an own id of 0 would otherwise equal the
  // id 0 of a castle that nobody holds.
  const bool holds = owner.Id() > 0 && owner.Id() == own;
  enrolled->SetActive(!holds);
  exempt->SetActive(holds);
  // Else they stand in the list.
  myFigures->SetActive(holds || !live::CoLoa().CoLoaRegister.HasOwnGuild());
  RefreshPlay();
  guilds_.Show(war.RegisterGuilds->CopyValues());
}

// Chooses the button, or the text in its place, from the clock and from whether the player's guild
// is registered. RegisterTime and StartTime each hold a beginning and an end.
void ColoaWarRegisterUI::RefreshPlay() {
  constexpr int64_t kEarly = DataHelper::kCoLoaGatesOpen;
  const ColoaFetchRegisterDataResponse& war = Told();
  const bool isRegisteredGuild = live::CoLoa().CoLoaRegister.HasOwnGuild();
  const int64_t now = ServerNow();
  const int64_t opens = (*war.RegisterTime)[0], closes = (*war.RegisterTime)[1];
  // The gates open kEarly before the start, and both ends count. If kEarly were 600, a war from
  // 10000 to 13000 could be entered from 9400 to 13000.
  const bool fights = (*war.StartTime)[0] - kEarly <= now && now <= (*war.StartTime)[1];
  // Looks at the start alone, without kEarly, so the texts still speak of a coming war while the
  // gates are already open.
  const bool runs = (*war.StartTime)[0] <= now;
  starts->SetText(runs ? texts::CastleWarBegan() : texts::CastleWarStarts());
  attack->SetText(runs ? texts::CastleIsAttacked() : texts::CastleWillBeAttacked());
  // Enrolment includes its last second, and viewing begins one second later, so the two buttons
  // never show together.
  objBtnRegister->SetShown(!isRegisteredGuild && opens <= now && now <= closes);
  objBtnPlay->SetShown(isRegisteredGuild && fights);
  objBtnView->SetShown(!isRegisteredGuild && closes < now && fights);
  // A registered guild waits for the gates, any other only for enrolment to open. Between the
  // close of enrolment and the opening of the gates an unregistered guild sees neither a button
  // nor this text.
  const bool waits = isRegisteredGuild ? !fights : now < opens;
  next->SetShown(waits);
  // The text below is needed only while the label is shown.
  if (!waits) return;
  next->SetText(isRegisteredGuild
                    ? texts::CastleGatesOpen(UIHelper::LocalHour((*war.StartTime)[0] - kEarly))
                    : texts::CastleEnrolmentOpens(UIHelper::LocalHour(opens)));
}

// The server answers with new registration data.
void ColoaWarRegisterUI::Register() {
  NET_COLOA_Register(Told().SessionId);
}

void ColoaWarRegisterUI::Play() {
  NET_COLOA_GetMap(Told().SessionId, 0, EnterWar, true);
}

void ColoaWarRegisterUI::View() {
  // Differs from Play in the request alone; success leads to the same game state.
  NET_COLOA_ViewMap(Told().SessionId, 0, EnterWar, true);
}

void ColoaWarRegisterUI::SetupWarForces() {
  SetupActivityFormationUI::Open(*this, WarForce::CoLoa());
}

void ColoaWarRegisterUI::ShowHelp() {
  OpenScreen(Template{"CoLoaWarHelpUI"});
}

void ColoaWarRegisterUI::ShowLastTop() {
  CoLoaWarLastRankUI::Open();
}
