/*
 * Shows one opponent's card and offers attack, scouting, friendship and mail. Show stores the
 * opponent and the attack callback, fills in who he is, then works out from his match with the
 * player which buttons and reasons appear. OnUISecond then keeps the shield countdown and the
 * attack button up to date. The attack itself is left to the callback given by the caller, while
 * scouting sends its request from here.
 */
#include "battle/pvp/opponent_info_ui.h"

#include "battle/march.h"
#include "battle/pvp/scout_report_ui.h"
#include "calls/fights.h"
#include "city/building_screens.h"
#include "data/player/server_clock.h"
#include "data/rules/community.h"
#include "data/rules/features.h"
#include "data/rules/resources.h"
#include "data/rules/turns.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/copy_id.h"
#include "framework/story_texts.h"
#include "framework/ui_helper.h"
#include "messages/fights.h"
#include "models/forward/guild.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "social/people.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/battle.h"
#include "texts/common.h"

UI_BIND(OpponentInfoUI, opponentName, opponentId, gloryLevel, kingdom, leaderName, guildName,
        guildFunc, shieldTimer, portrait, leaderImage, guildIcon, costSpy, costAttack, btnAtk,
        btnSpy, objGuild, objLockSpy, objRequireGloryLevel, objRequireGloryLevel2, objSameGuild,
        objAddFriend, tie, DoAttack, DoSpy, AddFriend, WriteMail, CopyId, Close)

void OpponentInfoUI::Show(const Shared<const models::Index>& opponentInfo, OnAttack onAttack) {
  _opponentInfo = opponentInfo;
  _onAttack = std::move(onAttack);
  ShowWho();
  // The order matters: OnUISecond reads both the flag that this call puts on btnAtk and
  // shieldTimeEnd. Calling it at once spares the card a first second with an old timer.
  ShowWhatCanBeDone();
  shieldTimeEnd = opponentInfo->ProtectTo();
  OnUISecond();
}

void OpponentInfoUI::ShowWho() {
  const models::Index& info = *_opponentInfo;
  opponentName->SetText(info.UserName());
  opponentId->SetText(fmt::format("({})", info.UserId()));
  gloryLevel->SetText(people::Title(info.Level()));
  kingdom->SetText(people::Kingdom(info.KingdomId()));
  // A hero missing from the table gives an empty name and leaves the portrait's background as it
  // is.
  const auto* leader = tables::HeroInfo::mapInfo.Find(info.Warlord());
  leaderName->SetText(leader ? UIHelper::HeroName(*leader) : std::string());
  if (leader) portrait->SetSprite(GameAssets::GetHeroTalentBg(leader->Talent));
  leaderImage->SetSprite(GameAssets::GetHeroImage(info.Warlord()));
  objGuild->SetActive(info.GuildId() > 0);
  if (info.GuildId() > 0) {
    guildName->SetText(UIHelper::GuildName(info.GuildName()));
    guildIcon->SetSprite(GameAssets::GetGuildIcon(info.GuildType()));
    guildFunc->SetText(UIHelper::GuildFunc(info.GuildFunc()));
  }
  objAddFriend->SetActive(!community::IsFriend(info.UserId()));
  const models::GMember* known = people::TieTo(info.UserId());
  // The parent is switched, so what surrounds the label goes along with it.
  tie->GetObject().Parent()->SetActive(known != nullptr);
  if (known) tie->SetText(people::TieName(*known));
}

void OpponentInfoUI::ShowWhatCanBeDone() {
  constexpr int kCostSpy = 3;
  const int64_t turns = turns::RealTurns();
  costSpy->ShowResourceCost(resource::kTurns, kCostSpy, turns);
  costAttack->ShowResourceCost(resource::kTurns, kRaidTurns, turns);

  const people::Match match = people::MatchWith(*_opponentInfo);
  // Each reason has its own object and there is one match, so at most one of the three is seen.
  objRequireGloryLevel2->SetActive(match == people::Match::TooYoung);
  objSameGuild->SetActive(match == people::Match::SameGuild);
  objRequireGloryLevel->SetActive(match == people::Match::OtherLevel);
  // Without a callback both the button and its cost disappear, and the card only informs and
  // scouts.
  btnAtk->SetShown(_onAttack != nullptr);
  costAttack->GetObject().Parent()->SetActive(_onAttack != nullptr);
  // This flag is also where OnUISecond finds out whether the match allows an attack, so it has to
  // be set before that runs.
  btnAtk->interactableInDisabled = match == people::Match::Fair;  // a truce is told on a touch
  btnSpy->SetEnableButton(match == people::Match::Fair);
}

void OpponentInfoUI::OnUIActive() {
  objLockSpy->SetActive(feature::IsGameFeatureLocked(feature::kSpies));
}

void OpponentInfoUI::OnUISecond() {
  // With an end of 1000 and a server time of 940 the timer shows 60 seconds. At 1000 nothing is
  // left: the timer hides, and the attack button is enabled if the match is fair. The scouting
  // button does not depend on the shield.
  const int64_t seconds = shieldTimeEnd - ServerNow();
  runningTimer = seconds > 0;
  shieldTimer->GetObject().Parent()->SetActive(runningTimer);
  if (runningTimer) shieldTimer->SetText(UIHelper::RunningTimer(seconds));
  btnAtk->SetEnableButton(btnAtk->interactableInDisabled && !runningTimer);
}

void OpponentInfoUI::DoAttack() {
  // Reached with a shield up because a disabled button still takes touches when the match is fair;
  // the player is then told about the shield and the callback is not called.
  if (runningTimer) {
    return ShowMessage(texts::ShieldTitle(), texts::ShieldMessage());
  }
  if (_onAttack) _onAttack(*this);
}

void OpponentInfoUI::DoSpy() {
  // While spies are locked, a touch leads to the offer of them and no request is sent.
  if (feature::IsGameFeatureLocked(feature::kSpies)) return building_screens::OfferSpies();
  NET_Scout(_opponentInfo->UserId(),
            [from = Ref<UIController>(this), held = lost_answers::Await(this)](const auto& reply) {
              if (reply->Success()) ScoutReportUI::Open(reply->ScoutResult, from);
            });
}

void OpponentInfoUI::AddFriend() {
  people::AskForFriendship(_opponentInfo->UserId());
}
void OpponentInfoUI::WriteMail() {
  people::WriteMail(_opponentInfo->UserId(), _opponentInfo->UserName());
}
void OpponentInfoUI::CopyId() {
  CopyPlayerId(_opponentInfo->UserId(), *opponentId);
}
