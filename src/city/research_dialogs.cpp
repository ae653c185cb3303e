/*
 * Shows one position of the research tree, either with the price and requirements of its next
 * level or with the countdown of the research that runs there. OpenResearch chooses between the
 * two dialogs, and both fill their common part through ShowPosition. A level counts what has been
 * finished, so in a position's `Child` list the entry at index `level` is the next research and
 * the one before it the last finished. A closed position has a negative level, which the callers
 * here raise to 0 before they use it as an index.
 */
#include "city/research_dialogs.h"

#include <algorithm>

#include "calls/city.h"
#include "city/speed_up.h"
#include "city/work_countdown.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "data/rules/research.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/effect_texts.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/city.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/text/unicode.h"
#include "tables/city.h"
#include "tables/rules.h"

UI_BIND(ResearchDialogUI, title, description, currentLevel, nextLevel, effectLeft, effectRight,
        timer, Icons, leftNone, rightNone)
UI_BIND(ResearchUpgradeDetailUI, groupUpgrade, study, requirementDone, requirementMissed,
        requireNone, cost, DoResearch)
UI_BIND(ResearchUpgradeProgressUI)

bool ResearchDialogUI::ShowPosition(int pos, int level) {
  const tables::ResearchPosInfo& info = tables::ResearchPosInfo::mapInfo.OrUnknown(pos);
  const int top = static_cast<int>(info.Child.size());
  const bool goes_on = level < top;
  title->SetText(GameAssets::GetLocalizeText(info.Name));
  for (const Ref<ui::Image> icon : Icons) {
    icon->SetSprite(GameAssets::GetResearchIcon(info.Type, info.Row, info.Column));
  }
  // With 5 levels and level 2, the left side shows Child[1] and "2/5", the right side Child[2] and
  // "3/5". At level 5 the right side has no effect to show, and its count stays at "5/5".
  effectLeft->SetShown(level > 0);
  leftNone->SetActive(level <= 0);
  if (level > 0) effectLeft->SetText(UIHelper::ResearchEffect(info.Child[level - 1]));
  currentLevel->SetText(text::Format("{0}/{1}", level, top));
  effectRight->SetShown(goes_on);
  rightNone->SetActive(!goes_on);
  if (goes_on) effectRight->SetText(UIHelper::ResearchEffect(info.Child[level]));
  nextLevel->SetText(text::Format("{0}/{1}", std::min(level + 1, top), top));
  // At the top there is no next research, so the last one supplies the description.
  const int32_t told = info.Child[goes_on ? level : level - 1];
  description->SetText(GameAssets::GetLocalizeText(
      tables::ResearchInfo::mapInfo.OrUnknown(told).Description, level + 1));
  return goes_on;
}

// --- Before it begins ---

void ResearchUpgradeDetailUI::Show(int pos, int level) {
  // Kept for DoResearch, which finds the research to send from the same position and level.
  position_ = pos;
  level_ = level;
  const bool goes_on = ShowPosition(pos, level);
  requireNone->SetActive(!goes_on);
  groupUpgrade->SetActive(goes_on);
  study->SetActive(goes_on);
  // Past the top level `Child` has no entry at `level`, so nothing below may run.
  if (!goes_on) return;

  const PlayerState& player = Player();
  const tables::ResearchInfo& next = tables::ResearchInfo::mapInfo.OrUnknown(
      tables::ResearchPosInfo::mapInfo.OrUnknown(pos).Child[level]);
  needGold = next.NeedGold;
  needFood = next.NeedFood;
  // One price is shown: gold if the research needs any, otherwise food. DoResearch still checks
  // both amounts.
  const int32_t paid_in = needGold > 0 ? resource::kGold : resource::kFood;
  cost->ShowResourceCost(paid_in, needGold > 0 ? needGold : needFood, stock::GetResource(paid_in));
  timer->SetText(UIHelper::RunningTimer(DataHelper::CostTimeResearch(next.Seconds, player)));
  // The first line is about a free research slot and keeps the sample's own text.
  AddRequirement(research::AvailableResearchSlot(player) > 0);
  for (size_t i = 0; i < next.RequireBuildings.size(); ++i) {
    // The two lists run in parallel: the level at an index belongs to the building at that index.
    const int32_t building = next.RequireBuildings[i], needed = next.RequireBuildingLevels[i];
    const std::string name = GameAssets::NameOf<tables::BuildingInfo>(building);
    const bool done = DataHelper::LevelOf(player.Castle(), building) >= needed;
    AddRequirement(done, text::Format("{0} ({1})", name, StringHelper::FormatLevel(needed)));
  }
}

// Without a text it keeps that of the sample: a free place for it.
void ResearchUpgradeDetailUI::AddRequirement(bool done, const std::string& text) {
  const Object& sample = (done ? requirementDone : requirementMissed)->GetObject();
  // The copy joins the sample's parent, so lines stand in the order in which they are added.
  Object& line = sample.Clone(*sample.Parent());
  line.SetActive(true);
  if (!text.empty()) line.Get<ui::Label>()->SetText(text);
}

void ResearchUpgradeDetailUI::DoResearch() {
  // The first resource that falls short ends the method, and no request is sent.
  for (const auto& [resource, need] :
       {std::pair{resource::kGold, needGold}, {resource::kFood, needFood}}) {
    if (!UIHelper::CheckRequireResources(need, stock::GetResource(resource), resource, true))
      return;
  }
  const auto& info = tables::ResearchPosInfo::mapInfo.OrUnknown(position_);
  NET_Research(info.Type, position_, info.Child[static_cast<size_t>(level_)],
               CloseOnSuccess(*this));
}

// --- While it runs ---

void ResearchUpgradeProgressUI::Show(int researchId) {
  const int pos = DataHelper::ResearchPosIdFromResearchId(researchId);
  ShowPosition(pos, std::max(0, research::ResearchLevel(pos)));
  auto& countdown = *GetObject().Get<WorkCountdown>();
  // The handler is added before the countdown starts, so that an end reported during Show is not
  // missed. A research that is already over when the dialog opens is caught by the check below.
  countdown.finished.Add(this, [this] { Close(); });
  countdown.Show({.research_id = researchId});
  if (!countdown.IsRunning()) Close();
}

std::vector<NeededBuilding> MissingBuildings(int pos) {
  const tables::Ints levels = tables::ResearchPosInfo::mapInfo.OrUnknown(pos).Child;
  // A closed position is judged by the needs of its first level. At the top level nothing is left
  // to need, so the list is empty.
  const auto level = static_cast<size_t>(std::max(0, research::ResearchLevel(pos)));
  if (level >= levels.size()) return {};
  const tables::ResearchInfo& next = tables::ResearchInfo::mapInfo.OrUnknown(levels[level]);
  std::vector<NeededBuilding> missing;
  for (size_t i = 0; i < next.RequireBuildings.size(); ++i) {
    const NeededBuilding needed{next.RequireBuildings[i], next.RequireBuildingLevels[i]};
    // The entry carries the level needed, not the one held: with level 7 where 10 is required, it
    // holds 10. Another research that is still required does not appear here.
    if (DataHelper::LevelOf(Player().Castle(), needed.id) < needed.level) missing.push_back(needed);
  }
  return missing;
}

void OpenResearchProgress(int researchId) {
  OpenScreen<ResearchUpgradeProgressUI>(researchId);
}

void OpenResearch(int pos) {
  // A running research takes precedence; the upgrade dialog opens only where none runs.
  if (const int32_t running = research::ResearchingId(pos); running > 0) {
    return OpenResearchProgress(running);
  }
  OpenScreen<ResearchUpgradeDetailUI>(pos, std::max(0, research::ResearchLevel(pos)));
}
