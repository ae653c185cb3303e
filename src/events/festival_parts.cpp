#include "events/festival_parts.h"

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
