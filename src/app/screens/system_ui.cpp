/*
 * Fills the player's own page with his id, rank, kingdom, warlord and switches, and carries out
 * its buttons. Show reads everything once from the player's models, the tables and PlayerSettings;
 * a watch set in OnUIStart later repeats only the rewards and the warlord. Account actions meet in
 * ClickedButton, which opens a screen, starts anew or sends a request. The switches write straight
 * to the sound or the settings.
 */
#include "app/screens/system_ui.h"

#include "app/game_flow.h"
#include "app/screens/account_dialogs.h"
#include "calls/account.h"
#include "data/player/player.h"
#include "data/player_settings.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/common_ui/help_ui.h"
#include "framework/dialogs.h"
#include "framework/kit/copy_id.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/common.h"
#include "models/player.h"
#include "platform/ui/screen.h"
#include "session/requests/account.h"
#include "session/sound/scene_sound.h"
#include "tables/heroes.h"
#include "tables/rules.h"

UI_BIND(SystemUI, warlordTitle, userId, roleLevel, roleGlory, kingdomName, kingomEffect, playerName,
        leaderName, expBar, kingdomIcon, leader, TalentBg, toggleMusic, toggleSound, toggleNoti,
        objRewardEmail, objRewardFB, objDoneEmail, objDoneFB, objLinkAccNotify, btnEmail, btnFb,
        btnDeleteAccount, btnUpdateAccountInfo, CopyId, UpdatePersonalInfo, DeleteAccount,
        ClickedButton, ShowNotiSettings, ShowHelp, ToggleNoti, ToggleSoundfx, ToggleMusic)

void SystemUI::Show() {
  userId->SetText(text::Format("ID: <u>{0}</u>", Player().Index().UserId()));
  ShowGlory();
  const int32_t kingdom = Player().Index().KingdomId();
  // For a kingdom that is not in the table, name and effect keep their former text.
  if (const auto* row = tables::KingdomInfo::mapInfo.Find(kingdom)) {
    kingdomName->SetText(GameAssets::GetLocalizeText(row->Name));
    kingomEffect->SetText(GameAssets::GetLocalizeText(row->BonusDescription));
  }
  kingdomIcon->SetSprite(GameAssets::GetKingdomIcon(kingdom));
  btnDeleteAccount->SetActive(PlayerSettings::EnableDeleteAccount);
  btnUpdateAccountInfo->SetActive(PlayerSettings::EnableUpdateAccount);
  // The switches are set silently, so that showing the stored state does not count as a press and
  // run the Toggle methods.
  toggleMusic->SetOnSilently(PlayerSettings::MusicOn);
  toggleSound->SetOnSilently(PlayerSettings::SfxOn);
  toggleNoti->SetOnSilently(PlayerSettings::NotiOn());
  RefreshRewards();
  RefreshWarlord();
}

void SystemUI::ShowGlory() {
  const int32_t level = Player().Game().Level();
  const int64_t glory = Player().Game().Glory();
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(level);
  const auto* next = tables::WarlordTitleInfo::mapInfo.Find(level + 1);
  roleLevel->SetText(fmt::format("{}", level));
  warlordTitle->SetText(title ? GameAssets::GetLocalizeText(title->Name) : "");
  // NeedGlory counts from the very start, so the level's own threshold is taken off. With
  // thresholds of 100 and 250 and a glory of 160, from is 100 and need is 150: the label gets 60
  // of 150 and the bar stands at 0.4.
  const int64_t from = title ? title->NeedGlory : 0, need = next ? next->NeedGlory - from : 0;
  // At the top level, or without a next title, there is nothing to count towards, so the whole
  // glory is shown.
  if (level >= DataHelper::kTopLordLevel || next == nullptr) {
    roleGlory->SetText(StringHelper::FormatNumber(glory));
  } else {
    roleGlory->SetText(fmt::format("{}/{}", StringHelper::FormatNumberDecimal(glory - from),
                                   StringHelper::FormatNumberDecimal(need)));
  }
  // A need of zero or less also counts as full, which keeps the division below from a zero
  // divisor.
  const bool full = level >= DataHelper::kTopLordLevel || need <= 0;
  expBar->SetValueSilently(full ? 1 : static_cast<float>(glory - from) / static_cast<float>(need));
}

void SystemUI::RefreshRewards() {
  const bool google = Player().Game().HasGoogle(), facebook = Player().Game().HasFacebook();
  objRewardEmail->SetActive(!google);
  objDoneEmail->SetActive(google);
  btnEmail->SetInteractable(!google);
  objRewardFB->SetActive(!facebook);
  objDoneFB->SetActive(facebook);
  btnFb->SetInteractable(!facebook);
  // The hint shows only while neither account is linked; one of them is enough to end it.
  objLinkAccNotify->SetActive(!google && !facebook);
}

void SystemUI::RefreshWarlord() {
  playerName->SetText(Player().Index().UserName());
  const auto* hero = tables::HeroInfo::mapInfo.Find(Player().Index().Warlord());
  // Without a row for the warlord, the former picture, name and background stay.
  if (hero == nullptr) return;
  leader->SetSprite(GameAssets::GetHeroAvatar(hero->id));
  leaderName->SetText(UIHelper::HeroName(*hero));
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(hero->Talent));
}

void SystemUI::OnUIStart() {
  // Rewards depend on the Game model, name and warlord on Index, so both are watched. Glory,
  // kingdom and switches are not refreshed here and wait for the next Show.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Index(), &player.Game()}; },
      [this] {
        RefreshRewards();
        RefreshWarlord();
      });
}

void SystemUI::ClickedButton(int idx) {
  // Captures nothing of the screen, so a reply that comes after it has closed can still show its
  // rewards.
  const auto rewarded = [](const std::shared_ptr<GiftResponse>& reply) {
    if (reply->Success()) ShowRewards(reply->Reward);
  };
  switch (idx) {
    case LogOut:
      return StartAnew(&GameFlow::ForceLoginAccount);
    case Reset:
      return OpenScreen<ResetAccountUI>();
    case GoogleReward:
      return NET_GetGoogleReward(rewarded);
    case FacebookReward:
      return NET_GetFacebookReward(rewarded);
    case Delete:
      return OpenScreen<DeleteAccountUI>();
    // Numbers without a name in Clicked, such as 1, do nothing.
    default:
      return;
  }
}

void SystemUI::CopyId() {
  CopyPlayerId(Player().Index().UserId(), *userId);
}

void SystemUI::UpdatePersonalInfo() {
  OpenScreen<UpdatePlayerInfoUI>();
}

void SystemUI::ShowNotiSettings() {
  OpenScreen<NotiSettingsUI>();
}

void SystemUI::ShowHelp() {
  OpenHelp();
}

// --- Switches -----------------------------------------------------------------------------------

void SystemUI::ToggleMusic(bool on) {
  SceneSound::Instance().ToggleMusic(on);
}
void SystemUI::ToggleSoundfx(bool on) {
  SceneSound::Instance().ToggleSfx(on);
}
void SystemUI::ToggleNoti(bool on) {
  // Until notifications are initialized the switch goes back to off, silently so as not to call
  // this method again, and the stored choice stays untouched. Switching off always goes through.
  if (on && !PlayerSettings::InitializedNotify) return toggleNoti->SetOnSilently(false);
  PlayerSettings::NotiSwitch = on;
}
