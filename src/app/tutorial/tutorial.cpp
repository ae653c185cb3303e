/*
 * Plays one guided quest at a time as a task over the game's own screens. Start opens the guide's
 * screen and launches Play, which goes through the root steps and then through the sub-quests,
 * leaving out steps whose goal is met. A step either speaks or points at a control; for the
 * latter, Hook attaches listeners that merely set flags, and the loop in ShowTutorialClickUIRect
 * reads them frame by frame. Clearing playing_ makes Play skip what remains, and EndTutorial takes
 * down task, listeners and screen together.
 */
#include "app/tutorial/tutorial.h"

#include <algorithm>
#include <map>

#include "app/game_flow.h"
#include "app/stall_timer.h"
#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/quests.h"
#include "framework/common_ui/game_ui.h"
#include "models/activity.h"
#include "models/quests.h"
#include "platform/core/while_alive.h"
#include "platform/core/world.h"
#include "platform/ui/canvas.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"
#include "session/game_states.h"
#include "tables/city.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "texts/launch.h"

namespace {

using namespace quest_action;

constexpr float kStallSeconds = 2;  // what has not come by then may never come

// Null both when the screen is not loaded and when it is loaded but not active, so callers need a
// single check.
UIController* InFront(const std::string& screen) {
  UIController* shown = GameUI::Instance().GetLoadedUI("UI/" + screen);
  return shown != nullptr && GameUI::Instance().IsActive(*shown) ? shown : nullptr;
}

// An active object can still be faded out by its canvas group, and a finger on it would point at
// nothing.
bool CanBeSeen(const Ref<Object>& rect) {
  return rect && rect->IsActive() && ui::CanvasGroup::AlphaOf(*rect) > 0;
}

// Where in the castle a main quest begins; empty when the guide knows no way.
std::vector<int> WayTo(const models::Quest& quest) {
  constexpr int kBuilding = static_cast<int>(TutorialClickType::HomeBuilding);
  constexpr int kRecruiting = 1;  // of the places that HomeUI.view shows the guide
  const auto& info = tables::QuestInfo::mapInfo.OrUnknown(quest.QuestId());
  // The result serves as the IntParams of a click step: kind, which one and, if given, the side of
  // the finger. A building quest with Params {7, 3} gives {kBuilding, 7}.
  if (info.Action == kBuildingLevel && !info.Params.empty()) return {kBuilding, info.Params[0]};
  if (info.Action == kWorkers) return {kBuilding, DataHelper::building::kLab};
  if (info.Action == kRecruitHero) {
    return {static_cast<int>(TutorialClickType::Button), kRecruiting, TutorialTarget::kLeft};
  }
  return {};
}

// All that leads to it from the castle is done, and it only takes its time.
bool IsUnderWay(const TutorialQuestInfo& quest) {
  const auto step_at = [&quest](int place) { return quest.Steps.at(static_cast<size_t>(place)); };
  const auto only_talks = [&](int place) { return step_at(place).Type == TutorialStepType::Talk; };
  const auto next = std::ranges::find_if(quest.SubQuests, [](const TutorialSubQuestInfo& part) {
    return !IsSubQuestFinished(part.ConditionParams, Player());
  });
  // Both must hold: the root steps merely talk, and the first unfinished sub-quest, if there is
  // one, does not start from HomeUI. One root step that points at something is enough to make the
  // quest worth playing.
  return std::ranges::all_of(quest.RootSteps, only_talks) &&
         (next == quest.SubQuests.end() || step_at(next->Steps.front()).WaitForUI != "HomeUI");
}

}  // namespace

void Tutorial::PlayTutorialQuest() {
  constexpr int kGroup = 1;
  // Read at the first call and kept, so later calls see the same scripts.
  static const std::map<int, TutorialQuestInfo> quests = ReadTutorialQuests();
  const auto* quest = Player().Activity().QuestTutor().ActiveGroups().Find(kGroup);
  // Without an active quest in the group, 0 is looked up; a number without a script ends the call
  // quietly.
  const auto found = quests.find(quest != nullptr ? quest->QuestId() : 0);
  if (found == quests.end()) return;
  Start(found->second);
}

bool Tutorial::KnowsWayTo(const models::Quest& quest) const {
  return !WayTo(quest).empty();
}

void Tutorial::PlayHintMainQuest(const models::Quest& quest) {
  if (!KnowsWayTo(quest)) return;
  // A quest made up on the spot: its single step is number 0, which RootSteps names. It has no
  // sub-quests, so Play ends after that step.
  Start({.Id = 1, .Steps = {{.WaitForUI = "HomeUI", .IntParams = WayTo(quest)}}, .RootSteps = {0}});
}

void Tutorial::Start(TutorialQuestInfo quest) {
  // This also clears ui_, so a new screen is opened below.
  if (playing_) EndTutorial();  // asked again: what it points at may have been moved out of sight
  if (!ui_) {
    ui_ = GameUI::Instance().OpenNow<TutorialUI>(Stays{.alone = true},
                                                 OnLayer{GameUI::UI_LAYER_TUTORIAL});
    if (!ui_) return;
    // A talk step hooks no control, so this callback is what sets used_ for it.
    ui_->Init(WhileAlive(this, [this] { used_ = true; }));
    if (auto* game = GameFlow::Find()) {
      game->login_dropped.Add(ui_.Get(), [this] { EndTutorial(); });
    }
  }
  // Set before the event goes out, so that a listener asking IsPlayingTutorial gets the new state.
  // goal_ is emptied because the root steps run before Play sets one, and the last quest's goal
  // could cut them short.
  playing_ = true;
  goal_.clear();
  evtPlayingTutorialStatus()();
  task_ = StartTask(Play(std::move(quest)));
}

Task Tutorial::Play(TutorialQuestInfo quest) {
  const auto step_at = [&quest](int place) { return quest.Steps.at(static_cast<size_t>(place)); };
  if (IsUnderWay(quest)) {
    GameUI::Instance().ShowToast(texts::GuideTaskRuns(), ui_->GetObject().Place().WorldPosition(),
                                 GameUI::Toast::Note);
    // With an empty quest both loops below have nothing to do, and control falls through to
    // EndTutorial.
    quest = {};
  } else {  // every way begins there
    GameStates::Instance().ReturnToCastle();
  }
  for (const int place : quest.RootSteps) {
    // A step that loses its target clears playing_; the remaining root steps are then passed over.
    if (playing_) co_await PlayTutorialStep(step_at(place));
  }
  for (const TutorialSubQuestInfo& part : quest.SubQuests) {
    goal_ = part.ConditionParams;
    for (const int place : part.Steps) {
      // Tested before each step, since a step may meet the goal early. The break leaves this
      // sub-quest alone; the next one sets its own goal.
      if (!playing_ || IsSubQuestFinished(goal_, Player())) break;
      co_await PlayTutorialStep(step_at(place));
    }
  }
  EndTutorial();
}

Task Tutorial::PlayTutorialStep(TutorialQuestStepInfo step) {
  // The flags are cleared before anything is hooked, or a tap from the last step would count for
  // this one.
  used_ = lost_ = filled_ = false;
  ui_->HideAll();
  // This wait has no limit, as the player may open the screen much later. After the stall time it
  // merely sets waits, which makes IsQuestion false. A step that names no screen goes straight on.
  for (StallTimer stall(kStallSeconds);
       !step.WaitForUI.empty() && InFront(step.WaitForUI) == nullptr; co_await NextFrame()) {
    // No listener is attached yet at this point, so leaving early needs no Unhook.
    if (IsSubQuestFinished(goal_, Player())) co_return;
    ui_->waits = stall.IsUp();
  }
  ui_->waits = false;
  if (step.Type == TutorialStepType::Talk) {
    Say(step);
    co_await Until([this] { return used_ || !ui_; });
  } else {
    co_await ShowTutorialClickUIRect(step);
  }
  // Reached as well when the pointing gave up, so listeners do not outlive their step.
  Unhook();
  if (ui_) ui_->HideAll();
}

void Tutorial::Say(const TutorialQuestStepInfo& step) {
  const auto* soldier = tables::SoldierInfo::mapInfo.Find(BonusSoldierType(Player()));
  // Only a BonusSoldier message gets the soldier's name put in, and only if the table has that
  // soldier. Otherwise the text is shown without it.
  ui_->ShowTextTalk(
      step.MsgType == TutorialMsgType::BonusSoldier && soldier
          ? GameAssets::GetClientText(step.Message, GameAssets::GetLocalizeText(soldier->Name))
          : GameAssets::GetClientText(step.Message));
}

Task Tutorial::ShowTutorialClickUIRect(TutorialQuestStepInfo step) {
  const FindTutorialTarget* find =
      step.IntParams.empty() ? nullptr
                             : FinderOf(static_cast<TutorialClickType>(step.IntParams[0]));
  TutorialTarget target;
  // The target may appear some frames after its screen, so it is sought again each frame. Without
  // a finder, without the screen in front or after the stall time, the whole quest is given up,
  // not just this step.
  for (StallTimer stall(kStallSeconds); !CanBeSeen(target.rect); co_await NextFrame()) {
    UIController* screen = InFront(step.WaitForUI);
    if (find == nullptr || screen == nullptr || stall.IsUp()) {
      playing_ = false;
      co_return;
    }
    target = (*find)(*screen, step.IntParams);
  }
  Hook(target);
  // Later choices override earlier ones: the script's third parameter or the right side, then the
  // target's own direction, then a slide if both its ends are known.
  int arrow = step.IntParams.size() > 2 ? step.IntParams[2] : TutorialTarget::kRight;
  if (target.arrow_dir) arrow = *target.arrow_dir;
  if (target.slide_from && target.slide_to) {
    arrow = TutorialTarget::kSlide;
    ui_->SetDragSlider(*target.slide_from, *target.slide_to, target.sliding_dir,
                       target.sliding_duration);
  }
  // Ending through this condition leaves playing_ set, so the quest goes on with its next step;
  // the returns inside the loop end it.
  while (!used_ && ui_ && !IsSubQuestFinished(goal_, Player())) {
    // The exchange uses up the flag, so the search is repeated once after a refill and not in each
    // frame.
    if (UIController* screen = InFront(step.WaitForUI); screen && std::exchange(filled_, false)) {
      // Another may stand there now.
      lost_ = lost_ || (*find)(*screen, step.IntParams).rect != target.rect;
    }
    if (lost_ || !CanBeSeen(target.rect) || InFront(step.WaitForUI) == nullptr) {
      playing_ = false;
      co_return;
    }
    ui_->ShowTouch(*target.rect, arrow);
    co_await NextFrame();
  }
}

// Listens to the control itself, so that it does what it always does.
void Tutorial::Hook(const TutorialTarget& target) {
  // An open list lies over everything, and the finger over that.
  auto& sheet = ui_->GetObject().GetOrAdd<ui::Canvas>();
  const auto* list = target.rect->GetAbove<ui::Canvas>();
  // Cleared first, so that the order taken for an earlier target does not linger. With a list
  // sorted at 5 the guide goes to 6.
  sheet.ClearSorting();
  if (list && list->HasSorting()) sheet.SetSorting(list->Sorting() + 1);
  // Adds a listener and stores how to remove it. The component is held as a Ref and tested at
  // removal, since it may be gone before the step ends.
  const auto listen = [this](auto& component, auto event, auto heard) {
    const ListenerId id = (component.*event).Add(this, heard);
    hooks_.push_back([id, event, watched = Ref(&component)] {
      if (watched) ((*watched).*event).Remove(id);
    });
  };
  if (target.list) {
    listen(*target.list, &TableView::onCellVisibilityChanged,
           [this](int, bool visible) { lost_ = lost_ || !visible; });
    // The listener just notes the change; the step's loop compares the rows on a later pass.
    listen(*target.list, &TableView::onCellContentChanged, [this](int) { filled_ = true; });
  }
  if (target.when_lost) hooks_.push_back(target.when_lost(this, [this] { lost_ = true; }));
  // A target that brings its own test of use replaces all the listening below.
  if (target.when_used) {
    return hooks_.push_back(target.when_used(this, [this] { used_ = true; }));
  }
  Object& rect = *target.rect;
  auto* button = rect.GetAbove<ui::Button>();
  // The slider counts at its full end only: 0.9 leaves the step open, 1 completes it. It is tried
  // before toggle and button, so a slider inside a button is judged by its position.
  if (auto* slider = rect.Get<ui::Slider>()) {
    listen(*slider, &ui::Slider::change, [this, slider](float) {
      if (slider->Progress() >= 1) used_ = true;
    });
  } else if (auto* toggle = button ? rect.Get<ui::Toggle>() : rect.GetAbove<ui::Toggle>()) {
    // If a button was found, the toggle must sit on the rect itself to get here; without one, a
    // toggle further up will do.
    listen(*toggle, &ui::Toggle::chosen, [this] { used_ = true; });
  } else if (button) {
    listen(*button, &ui::Button::click, [this] { used_ = true; });
  } else {
    // Nothing on or above the rect reacts by itself, so it is given a trigger to hear the tap.
    listen(rect.GetOrAdd<ui::EventTrigger>(), &ui::EventTrigger::click,
           [this](const ui::PointerEvent&) { used_ = true; });
  }
}

void Tutorial::Unhook() {
  // The list is emptied before the removers run, so a repeated call finds nothing to remove twice.
  for (const auto& end : std::exchange(hooks_, {})) end();
}

// Also called at the end of Play, when the login drops and when Start replaces a running quest.
// The event is sent last, after playing_ and ui_ are cleared, so listeners see the finished state.
void Tutorial::EndTutorial() {
  task_.Stop();
  Unhook();
  playing_ = false;
  // The screen manager may already be gone while the game shuts down.
  if (ui_ && GameUI::Exists()) GameUI::Instance().ReleaseUI(ui_.Get(), true);
  ui_ = nullptr;
  evtPlayingTutorialStatus()();
}

void Tutorial::OnDestroyed() {
  // The hooks capture this object and must not stay on controls that outlive it.
  Unhook();
}
