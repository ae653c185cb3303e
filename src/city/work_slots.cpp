/*
 * Fills rows of slots for builders and scholars and decides what a tap on a slot opens.
 * ShowBuilders and ShowResearches fetch the ids at work and the number of open places, ShowAll
 * gives each slot its state, and ShowState draws it from the look of that kind of slot. Open later
 * goes by this state, so a slot is to be shown before it is tapped.
 */
#include "city/work_slots.h"

#include "city/building_screens.h"
#include "city/research_dialogs.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "data/rules/quests.h"
#include "data/rules/research.h"
#include "framework/dialogs.h"
#include "framework/string_helper.h"
#include "framework/windows.h"
#include "models/activity.h"
#include "models/city.h"
#include "models/quests.h"
#include "platform/text/format.h"
#include "session/quest_guide.h"
#include "tables/city.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "texts/city.h"

UI_BIND(WorkSlot, Icon, picture, workName, Open)
UI_BIND(UpgradeBuildingSlot)
UI_BIND(ResearchSlot)

namespace {

using State = WorkSlot::State;

// Those at work come first, then the idle places, then the closed ones.
template <class Slot, class Work>
void ShowAll(const Refs<Slot>& slots, const std::vector<int32_t>& works, int open, Work work) {
  // Places from `open` on are closed even if more works are listed. With four slots, three open
  // and one work: busy, idle, idle, closed.
  for (int i = 0; i < slots.Count(); ++i) {
    if (i >= open) {
      slots[i]->ShowState(State::Closed);
    } else if (i < std::ssize(works)) {
      slots[i]->ShowState(State::Busy, work(works[static_cast<size_t>(i)]));
    } else {
      slots[i]->ShowState(State::Idle);
    }
  }
}

std::string WithLevel(const std::string& name, int level) {
  return text::Format("{0} ({1})", name, StringHelper::FormatLevel(level));
}

// The most urgent quest that wants a building to grow on which nobody works yet.
const models::Quest* QuestForBuilders() {
  const models::Quest* wanted = nullptr;
  std::pair<int32_t, int32_t> best;
  for (const auto& [group, quest] : Player().Activity().QuestMain().ActiveGroups()) {
    if (quest.empty() || quest.Done() >= quest.Need()) continue;
    const tables::QuestInfo* info = tables::QuestInfo::mapInfo.Find(quest.QuestId());
    // The first parameter is the building, so a quest without one can't be used.
    if (info == nullptr || info->Action != quest_action::kBuildingLevel || info->Params.empty())
      continue;
    if (SpeedUpTarget{.building_id = info->Params[0]}.IsRunning()) continue;
    // The lowest priority number wins, then the lowest quest id: (2, 40) goes before (2, 55) and
    // (3, 10).
    const std::pair order(info->Priority, quest.QuestId());
    if (wanted != nullptr && order >= best) continue;
    best = order;
    wanted = &quest;
  }
  return wanted;
}

}  // namespace

void WorkSlot::ShowState(State state, const SpeedUpTarget& work) {
  state_ = state;
  Icon->SetSprite(state == State::Busy   ? look_.busy
                  : state == State::Idle ? look_.idle
                                         : look_.closed);
  // name_of runs only when busy, since in the other states there is no work to name.
  workName->SetText(state == State::Busy   ? look_.name_of(work)
                    : state == State::Idle ? texts::SlotFree()
                                           : look_.closed_text());
  // A small sign on the picture of the work, or all there is to see.
  constexpr Vec2 kCorner{17, -13};
  constexpr float kSmall = 0.7f;
  // A look without picture_of, like that of the scholars, keeps the sign at full size even when
  // busy.
  const bool pictured = state == State::Busy && picture && look_.picture_of != nullptr;
  if (picture) picture->SetShown(pictured);
  if (pictured) picture->SetSprite(look_.picture_of(work));
  Transform& sign = Icon->GetObject().Place();
  // Place and scale are set in both cases, as the slot may have shown a picture before.
  sign.SetAnchoredPosition(pictured ? kCorner : Vec2{0, 0});
  sign.SetScale(pictured ? Vec2{kSmall, kSmall} : Vec2{1, 1});
  timer->SetShown(state == State::Busy);
  // Runs in each state, so that the target of an earlier call is replaced.
  Show(work);
}

// --- Builders ---

const WorkSlot::Look UpgradeBuildingSlot::kLook = {
    .closed = "upgrade_disable",
    .idle = "upgrade_open",
    .busy = "upgrade_working",
    .closed_text = texts::SlotClosed,
    .name_of =
        [](const SpeedUpTarget& work) {
          // The level being built, one above the present.
          return WithLevel(GameAssets::NameOf<tables::BuildingInfo>(work.building_id),
                           DataHelper::LevelOf(Player().Castle(), work.building_id) + 1);
        },
    .picture_of =
        [](const SpeedUpTarget& work) { return GameAssets::GetBuildingImage(work.building_id); }};

void ShowBuilders(const Refs<UpgradeBuildingSlot>& slots) {
  std::vector<int32_t> buildings;
  DataHelper::FillUpgradingIds(buildings);
  ShowAll(slots, buildings, Player().Castle().NumUpgradeSlot(),
          [](int32_t id) { return SpeedUpTarget{.building_id = id}; });
}

void UpgradeBuildingSlot::Open() {
  if (Shown() == State::Busy) return building_screens::ShowBuilding(Target().building_id);
  if (Shown() == State::Closed) return building_screens::BuyUpgradeSlot();
  // Only an idle slot gets here. The hint for a quest gives way to a tutorial that is playing;
  // then, or without a quest, the message appears.
  const models::Quest* quest = QuestForBuilders();
  if (quest != nullptr && !QuestGuide::Instance().IsPlayingTutorial()) {
    return QuestGuide::Instance().PlayHintMainQuest(*quest);
  }
  ShowMessage(texts::BuildersIdleTitle(), texts::BuildersIdle(), text::Side::Start, 550);
}

// --- Scholars ---

const WorkSlot::Look ResearchSlot::kLook = {
    .closed = "research_disable",
    .idle = "research_open",
    .busy = "research_working",
    .closed_text = texts::SlotNeedsVip,
    .name_of = [](const SpeedUpTarget& work) {
      // The id stands for one level of a research: the name comes from its position and the level
      // from its own row, without adding 1.
      const int position = DataHelper::ResearchPosIdFromResearchId(work.research_id);
      return WithLevel(GameAssets::NameOf<tables::ResearchPosInfo>(position),
                       tables::ResearchInfo::mapInfo.OrUnknown(work.research_id).Level);
    }};

void ShowResearches(const Refs<ResearchSlot>& slots) {
  std::vector<int32_t> researches;
  research::FillResearchingIds(researches);
  ShowAll(slots, researches, Player().Activity().ResearchSlotNum(),
          [](int32_t id) { return SpeedUpTarget{.research_id = id}; });
}

void ResearchSlot::Open() {
  if (Shown() == State::Busy) {
    // The slot may still be drawn as busy when the time is up; then the tap does nothing, rather
    // than fall through to the cases below.
    if (IsRunning()) OpenResearchProgress(Target().research_id);
    return;
  }
  if (Shown() == State::Closed) return OpenWindow("VipUseTimeItemUI");  // a privilege opens it
  const tables::BuildingInfo& lab =
      tables::BuildingInfo::mapInfo.OrUnknown(DataHelper::building::kLab);
  // With a required level of 5, headquarters at 5 open the research screen and at 4 bring the
  // message.
  if (DataHelper::LevelOf(Player().Castle(), DataHelper::building::kHeadquarters) >=
      lab.RequireHQLevel) {
    return building_screens::ShowResearch(building_screens::kEconomy);
  }
  ShowMessage(GameAssets::GetLocalizeText(lab.Name),
              texts::BuildingNeedsHeadquarters(lab.RequireHQLevel), text::Side::Start, 550);
}
