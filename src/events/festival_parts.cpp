/*
 * Helps festival windows with the name of a weekday, the closing of a window whose event has
 * ended, and a caption of a hero with his land.
 */
#include "events/festival_parts.h"

#include <chrono>

#include "data/rules/events.h"
#include "data/texts.h"
#include "framework/dialogs.h"
#include "framework/ui_controller.h"
#include "framework/ui_helper.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/events.h"

std::string NameOfDay(int64_t local_seconds) {
  constexpr ClientText<0> kDays[] = {texts::Sunday,    texts::Monday,   texts::Tuesday,
                                     texts::Wednesday, texts::Thursday, texts::Friday,
                                     texts::Saturday};
  // The seconds must already be shifted to local time, since floor just cuts them into whole days.
  // Second 0 falls on 1 January 1970, a Thursday: it encodes to 4 and picks the fifth name, as the
  // list starts with Sunday.
  const std::chrono::sys_days day(
      std::chrono::floor<std::chrono::days>(std::chrono::seconds(local_seconds)));
  return kDays[std::chrono::weekday(day).c_encoding()]();
}

bool CloseIfOver(UIController& window, int32_t eventId) {
  if (!events::IsEventDeactived(eventId)) return false;
  window.Close();
  ShowMessage(texts::Notice(), texts::EventIsOver());
  return true;
}

std::string HeroAndLand(int32_t heroId) {
  const auto* hero = tables::HeroInfo::mapInfo.Find(heroId);
  if (hero == nullptr) return {};
  const tables::KingdomInfo& land = tables::KingdomInfo::mapInfo.OrUnknown(hero->Kingdom);
  return text::Format("{0} ({1})", UIHelper::HeroName(*hero),
                      GameAssets::GetLocalizeText(land.Name));
}
