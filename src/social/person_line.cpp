/*
 * Fills two parts of a row about another player: who he is, and whether he is there.
 */
#include "social/person_line.h"

#include "data/player/server_clock.h"
#include "data/sprites.h"
#include "framework/ui_helper.h"
#include "models/guild.h"
#include "platform/core/object.h"

UI_BIND(PersonLine, portrait, personName, below)
UI_BIND(Presence, lamp, since, present)

void PersonLine::Show(const models::GMember& person, const std::string& line) {
  portrait->SetSprite(GameAssets::GetHeroAvatar(person.Warlord()));
  personName->SetText(person.UserName());
  below->SetText(line);
}

void Presence::Show(const models::GMember& person) {
  // Status 0 means online. Otherwise it is a server time from which the absence counts: 1000 at
  // 1600 gives 600.
  const bool here = person.Status() == 0;
  lamp->SetSprite(here ? "icon_online" : "icon_offline");
  present->SetActive(here);
  since->SetShown(!here);
  if (!here) since->SetText(UIHelper::OfflineTime(ServerNow() - person.Status()));
}
