/*
 * Shows what a scouting brought, or warns that an enemy has scouted. Open turns away an empty
 * result, makes the calling dialog transparent and opens the screen; Show then fills it. Show also
 * keeps the opponent's id and name, because the friend and mail buttons need them after the result
 * has been read.
 */
#include "battle/pvp/scout_report_ui.h"

#include "data/rules/community.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "social/people.h"
#include "tables/guild.h"
#include "tables/heroes.h"
#include "texts/battle.h"

UI_BIND(ScoutReportUI, ScoutLevel, ScoutTime, OpponentName, OpponentTitle, OpponentKingdom,
        OpponentWarlordName, OpponentGuild, OpponentGuildFunc, scoutDetail, TalentBg,
        OpponentWarlord, OpponentGuildFlag, objEnemyScout, objScoutResult, objAddFriend, AddFriend,
        WriteMail, Close)

void ScoutReportUI::Open(const Shared<models::ScoutResult>& result, const Ref<UIController>& from) {
  if (!result) return;
  // Called twice, now and when the screen closes, so it holds its own copy of `from`. With the
  // default, empty `from` there is nothing to hide.
  const auto show = [from](float alpha) {  // all but the picture of what lies below it
    if (!from) return;
    for (const char* part : {"dim", "RootAnim"}) {
      Object* object = from->GetObject().FindBelow(part);
      // Only the alpha changes, so the parts stay active below the screen. A dialog may lack
      // either part.
      if (object != nullptr) object->GetOrAdd<ui::CanvasGroup>().alpha = alpha;
    }
  };
  show(0);
  // Closing sets the alpha to 1, whatever it was before.
  OpenScreen<ScoutReportUI>(WhenClosed{[show] { show(1); }}, result);
}

// Reads the result without a check for null, which Open has done.
void ScoutReportUI::Show(const Shared<const models::ScoutResult>& result) {
  const models::ScoutResult& scoutResult = *result;
  const models::Index& enemy = scoutResult.EnemyInfo();
  const bool own = scoutResult.IsMyScout();
  _opponentId = enemy.UserId();
  opponent_name_ = enemy.UserName();
  // The level of an enemy's scouting is not told.
  ScoutLevel->SetText(texts::ScoutLevel(own ? fmt::to_string(scoutResult.ScoutLevel()) : "??"));
  ScoutTime->SetText(UIHelper::LocalTime(scoutResult.CreateAt()));
  OpponentName->SetText(fmt::format("{} <size=75%><color=missing>({})</color></size>",
                                    enemy.UserName(), enemy.UserId()));
  OpponentTitle->SetText(people::Title(enemy.Level()));
  OpponentKingdom->SetText(people::Kingdom(enemy.KingdomId()));
  const auto* leader = tables::HeroInfo::mapInfo.Find(enemy.Warlord());
  // A warlord without a row in the table leaves the background empty and, below, his name blank.
  TalentBg->SetSprite(leader ? GameAssets::GetHeroTalentBg(leader->Talent) : nullptr);
  OpponentWarlord->SetSprite(GameAssets::GetHeroAvatar(enemy.Warlord()));
  OpponentWarlordName->SetText(leader ? UIHelper::HeroName(*leader) : std::string());

  // The label's parent is switched, so what stands around the guild's name goes with it. Without a
  // guild the fields below keep their old content.
  OpponentGuild->GetObject().Parent()->SetActive(enemy.GuildId() > 0);
  if (enemy.GuildId() > 0) {
    OpponentGuild->SetText(enemy.GuildName());
    OpponentGuildFlag->SetSprite(GameAssets::GetGuildIcon(enemy.GuildType()));
    const auto* office = tables::GuildFuncInfo::mapInfo.Find(enemy.GuildFunc());
    OpponentGuildFunc->SetText(office ? GameAssets::GetLocalizeText(office->Name) : std::string());
  }
  objScoutResult->SetActive(own);
  objEnemyScout->SetActive(!own);
  if (!own) FitBoard(*this);  // a warning is short
  if (own) scoutDetail->SetText(scoutResult.Text());
  // Who is a friend already gets no button to ask again.
  objAddFriend->SetActive(!community::IsFriend(_opponentId));
}

void ScoutReportUI::AddFriend() {
  people::AskForFriendship(_opponentId);
}
void ScoutReportUI::WriteMail() {
  people::WriteMail(_opponentId, opponent_name_);
}
