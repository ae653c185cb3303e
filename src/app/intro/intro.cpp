/*
 * Plays the opening story as a chain of steps kept by their ids, over its own screen and later
 * over the castle. CheckPlayIntro creates the one Intro object, PlayIntroStep makes a step
 * current, DisplayIntroStep hands it to the method for its type, and that method leads on through
 * NextIntroStep when a tap, an answer, a fade or a wait is done. Progress is saved on the server
 * without holding up the story, and a later login resumes from it through the replay queue. End
 * saves the last step, goes to the castle and destroys the object.
 */
#include "app/intro/intro.h"

#include "app/game_flow.h"
#include "app/screens/select_kingdom_ui.h"
#include "app/stall_timer.h"
#include "calls/account.h"
#include "data/player/player.h"
#include "data/player_settings.h"
#include "data/rules/indexes.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "framework/kit/model_watch.h"
#include "framework/ui_helper.h"
#include "heroes/tutorial_click_ui.h"
#include "messages/account.h"
#include "models/fights.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "platform/core/world.h"
#include "platform/files/resources.h"
#include "platform/ui/scroll_view.h"
#include "session/game_analytics.h"
#include "session/quest_guide.h"
#include "session/requests/account.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"

namespace {

constexpr const char* kTag = "Intro";

// Takes the first hero listed under subId in the kingdom. The result is null when the list is
// empty or the table lacks that id, so callers have to check it.
const tables::HeroInfo* HeroOfKingdom(int kingdom, int subId) {
  const auto& heroes = DataHelper::GetHeroesBySubId(kingdom, subId);
  return heroes.empty() ? nullptr : tables::HeroInfo::mapInfo.Find(heroes.front());
}

// What lies outside of a list's or a landscape's view could not be touched.
void BringToMiddle(const Object& object) {
  auto* scroll = object.GetAbove<ui::ScrollView>();
  if (scroll == nullptr) return;
  const Transform& view = scroll->GetObject().Place();
  const Vec2 middle = object.Place().ToWorld() * object.Place().LocalRect().Center();
  const Vec2 away = view.FromWorld(middle) - view.LocalRect().Center();
  const Vec2 offset = scroll->Offset(), room = scroll->Room();
  scroll->Stop();
  // The distance is added to x but taken from y, and both stay within what the view can scroll.
  // With an offset of 100 and a room of 120, an away.x of 50 gives 150, cut to 120; an away.y of
  // 30 gives 70.
  scroll->SetOffset(
      {std::clamp(offset.x + away.x, 0.0f, room.x), std::clamp(offset.y - away.y, 0.0f, room.y)});
}

// "SERVER ID NAME": what the server called the player before he first asked for a name. An answer
// may be lost, and a server names nobody twice: whoever is called otherwise since has his name. It
// counts for one story.
const Saved<std::string> name_before("IntroNameBefore", "");
// The closing space is part of the match: without it an entry kept for user 123 would also pass
// for user 12.
std::string BeginningOfNameBefore() {
  return fmt::format("{} {} ", PlayerSettings::SelectedRemoteServerId.Get(),
                     Player().Index().UserId());
}
void KeepNameBefore() {
  const std::string beginning = BeginningOfNameBefore();
  // Written once for a server and user, so a second try at naming does not replace the first name
  // with a later one.
  if (!name_before.Get().starts_with(beginning)) {
    name_before = beginning + Player().Index().UserName();
  }
}
bool HasBeenNamed() {
  const std::string kept = name_before, beginning = BeginningOfNameBefore();
  // Without an entry for this server and user the answer is false, so nobody counts as named
  // before KeepNameBefore has run for him.
  return kept.starts_with(beginning) && kept != beginning + Player().Index().UserName();
}

// Goes on by a tap.
bool IsTalk(const IntroStepInfo& step) {
  return step.Type == IntroStepType::Talk || step.Type == IntroStepType::TalkClick ||
         step.Type == IntroStepType::TalkFadeIn;
}

// The story goes on without waiting for the answer. What the server refuses three times running
// counts as reached for this run; the next login starts from what the server holds.
void Save(Ref<GameFlow> game, int step, int tries = 1) {
  constexpr int kTries = 3;
  NET_SaveIntroStep(step, [game, step, tries](bool success) {
    if (!game) return;
    // The first call has tries = 1, so refusals of tries 1 and 2 ask again as 2 and 3, and the
    // third refusal falls through and is counted.
    if (!success && tries < kTries) return Save(game, step, tries + 1);
    if (!success) logging::Error(kTag, "the server does not keep step {}", step);
    game->savedIntroStep = step;
    if (step < GameFlow::INTRO_STEP_END) return;
    // The entry stays after a refusal, since the next login may bring the story back to the naming
    // and must still see that it was done.
    if (success) name_before = "";
    game->SetIntroFinished(true);
    QuestGuide::evtPlayingTutorialStatus()();
  });
}

}  // namespace

// --- From its beginning to its end --------------------------------------------------------------

void Intro::GameIntro(GameFlow& game, GSMachine::StateEvent event) {
  constexpr Color kBlack{0, 0, 0, 255};
  if (event == GSMachine::StateEvent::Enter) {
    GameUI::Instance().CameraUI()->clear = kBlack;
    CheckPlayIntro(game);
  }
  if (event == GSMachine::StateEvent::Exit) resources::DropUnused();
}

Intro* Intro::Find() {
  return World::Exists() ? World::Instance().Find<Intro>() : nullptr;
}

void Intro::CheckPlayIntro(GameFlow& game) {
  if (game.savedIntroStep >= GameFlow::INTRO_STEP_END) {
    game.SetIntroFinished(true);
    return game.States().ChangeState(GameFlow::Home);
  }
  // An Intro that is still there is used again, so the object, its listeners and its screen are
  // set up only once.
  Intro* intro = Find();
  if (intro == nullptr) {
    intro = &Object::Create("Intro", game.GetObject()).Add<Intro>();
    intro->game_ = &game;
    intro->steps_ = ReadIntroSteps();
    // The next login begins from what the server holds.
    game.login_dropped.Add(intro, [intro] { intro->GetObject().Destroy(); });
    game.Net().rejoined.Add(intro, [intro] { intro->AskAgain(); });
    intro->ui_ = GameUI::Instance().OpenNow<IntroUI>(Stays{.alone = true},
                                                     OnLayer{GameUI::UI_LAYER_TUTORIAL});
    // The story doesn't wait for the role: some servers tell it only after its end.
    ModelWatch::On(*intro).Also(
        [](PlayerState& player) { return ModelWatch::Objects{&player.Index()}; },
        [intro] { intro->TalkAgain(); });
  }
  if (intro->steps_.empty() || !intro->ui_) return intro->End();
  intro->ui_->Init(WhileAlive(intro, [intro] {
    // Taps count only while somebody talks. The other steps lead on by themselves, and a tap would
    // skip what they wait for.
    if (IsTalk(intro->step_)) intro->NextIntroStep();
  }));
  if (game.savedIntroStep != 0) {
    intro->StartReplayIntro(game.savedIntroStep);
  } else {
    intro->PlayIntroStep(GameFlow::INTRO_STEP_START);
  }
}

// Queues the steps that must be seen again before the story goes on. If saved step 5 has the
// parents 2 and 3, no ReplayStep and the NextStep 6, the queue is 2, 3, 6. NextIntroStep drops the
// front each time and plays the new one; once 6 has been dropped, the steps follow their own
// NextStep again. An unknown id starts the story from its beginning.
void Intro::StartReplayIntro(int stepId) {
  const auto saved = steps_.find(stepId);
  if (saved == steps_.end()) return PlayIntroStep(GameFlow::INTRO_STEP_START);
  const auto& before = saved->second.ReplayParentSteps;
  replay_.assign(before.begin(), before.end());
  const int replay = saved->second.ReplayStep;
  replay_.push_back(replay != 0 ? replay : saved->second.NextStep);
  PlayIntroStep(replay_.front());
}

void Intro::PlayIntroStep(int stepId) {
  if (stepId == GameFlow::INTRO_STEP_START) GameAnalytics::IntroBegin();
  const auto step = steps_.find(stepId);
  // The end needs no entry among the steps. A lower id without one is logged and ends the story
  // too, so that the player is not left in it.
  if (stepId >= GameFlow::INTRO_STEP_END || step == steps_.end()) {
    if (stepId < GameFlow::INTRO_STEP_END) logging::Error(kTag, "there is no step {}", stepId);
    return End();
  }
  // An error that is shown wants its answer: nothing else may lead on.
  if (!GameUI::Instance().ShowsError()) GameUI::Instance().SetUIInteractable(false);
  step_ = step->second;
  if (!step_.IntroEventName.empty()) GameAnalytics::Log(step_.IntroEventName);
  // ClickUIRect is left out because it does its own waiting, for the button as well as for the
  // screen.
  if (step_.WaitForUI.empty() || step_.Type == IntroStepType::ClickUIRect) {
    return DisplayIntroStep();
  }
  const std::string path = "UI/" + step_.WaitForUI;
  StartTask(WaitFor([path] { return GameUI::Instance().GetLoadedUI(path) != nullptr; },
                    [this] { DisplayIntroStep(); }, path));
}

void Intro::NextIntroStep() {
  const IntroStepInfo left = step_;
  if (left.NeedSave) Save(game_, left.Id);
  if (!replay_.empty()) replay_.pop_front();
  PlayIntroStep(replay_.empty() ? left.NextStep : replay_.front());
}

// SetupBattle sends nothing without a connection, and a reply may be lost with one, so that step
// is played again after rejoining.
void Intro::AskAgain() {
  if (step_.Type == IntroStepType::SetupBattle) DisplayIntroStep();
}

void Intro::End() {
  const auto save = [game = Ref(game_)] {
    if (!game->IsIntroFinished()) Save(game, GameFlow::INTRO_STEP_END);
  };
  save();
  // The listener belongs to the game because this object is destroyed below. After a lost
  // connection it saves the end again until the intro counts as finished, but not while another
  // Intro is there, whose story would be marked as over.
  game_->Net().rejoined.Add(game_, [save] {
    if (Find() == nullptr) save();
  });
  GameAnalytics::IntroComplete();
  GameUI::Instance().SetUIInteractable(true);
  if (game_->CurrentState() == GameFlow::Intro) game_->States().ChangeState(GameFlow::Home);
  // The state is read anew after the change above. A story that already went on over the castle
  // skips that change and still gets its quest here.
  if (game_->CurrentState() == GameFlow::Home) QuestGuide::Instance().PlayTutorialQuest();
  GetObject().Destroy();
}

void Intro::OnDestroyed() {
  // The button belongs to another screen that may outlive the story, so its listener has to go
  // first. This needs no GameUI, which may already be gone when everything is torn down.
  ForgetRect();
  if (!GameUI::Exists()) return;
  if (setupAtkUI) GameUI::Instance().ReleaseUI(setupAtkUI.Get(), true);
  if (ui_) GameUI::Instance().ReleaseUI(ui_.Get(), true);
}

// Counts the step as done: NextIntroStep also saves it if it wants saving, so the next login does
// not get stuck on it either.
void Intro::PassOver(const std::string& why) {
  logging::Error(kTag, "step {} can't be played: {}", step_.Id, why);
  NextIntroStep();
}

// Looks once before the first pause, so what is there already runs then at once. When the timer is
// up the step is passed over and then is not called. The parameters are values because they have
// to last over many frames.
Task Intro::WaitFor(std::function<bool()> there, Then then, std::string what) {
  for (StallTimer stall(10); !there(); co_await NextFrame()) {
    if (stall.IsUp()) {
      PassOver(what + " does not come");
      co_return;
    }
  }
  then();
}

// --- The steps ----------------------------------------------------------------------------------

void Intro::DisplayIntroStep() {
  // The place in the table is the number of the type, so the order here has to follow
  // IntroStepType. Talk stands three times, for the kinds that IsTalk names. With 13 entries the
  // types 0 to 12 are played and 13 is passed over.
  static constexpr void (Intro::* kPlay[])() = {
      &Intro::Talk,          &Intro::Talk,           &Intro::Overlay,    &Intro::SelectKingdom,
      &Intro::SetupBattle,   &Intro::ClickUIRect,    &Intro::PlayBattle, &Intro::WaitGameState,
      &Intro::LoadGameState, &Intro::SelectRoleName, &Intro::FadeInOut,  &Intro::FadeOut,
      &Intro::Talk};
  const auto type = static_cast<size_t>(step_.Type);
  if (type >= std::size(kPlay)) return PassOver("nobody knows its type");
  (this->*kPlay[type])();
}

// What the server has told wins; the player's own choice fills in until then. Zero means that
// neither is known, which SelectKingdom takes as a reason to keep its window open.
int Intro::Kingdom() const {
  const int told = Player().Index().KingdomId();
  return told > 0 ? told : chosen_kingdom_;
}

std::string Intro::RoleName() const {
  const std::string& told = Player().Index().UserName();
  return told.empty() ? chosen_name_ : told;
}

std::string Intro::TalkText() const {
  std::string text = GameAssets::GetClientText(step_.Message);
  switch (step_.MsgType) {
    case IntroMsgType::Kingdom: {
      const auto* kingdom = tables::KingdomInfo::mapInfo.Find(Kingdom());
      return text::Format(text, kingdom ? GameAssets::GetLocalizeText(kingdom->Name) : "");
    }
    case IntroMsgType::HeroSubIds: {
      std::vector<std::string> names;
      for (const int subId : step_.MsgParams) {
        const tables::HeroInfo* hero = HeroOfKingdom(Kingdom(), subId);
        // A hero that is not found leaves an empty name instead of none, so the names after it
        // keep their places in the text.
        names.push_back(hero ? GameAssets::GetLocalizeText(hero->Name) : "");
      }
      return text::FormatList(text, std::vector<text::Argument>(names.begin(), names.end()));
    }
    case IntroMsgType::RoleName:
      return text::Format(text, RoleName());
    default:
      return text;
  }
}

void Intro::Talk() {
  const bool click = step_.Type == IntroStepType::TalkClick;
  if (click) {
    ui_->ShowTextTalkClick(TalkText());
  } else {
    ui_->ShowTextTalk(TalkText());
  }
  ui_->ShowBackground(!step_.HideBkg);
  if (!step_.IntroBkg.empty()) ui_->SetBackground(StoryPicture(step_.IntroBkg));
  // Before the new portrait is there: who stands there already does not step in again.
  const bool somebody = step_.HeroId > 0 || !step_.NPC.empty();
  const bool left = !step_.IsRight;
  if (somebody && step_.Type == IntroStepType::Talk) ui_->StartTask(ui_->PlayAnimTextTalk(left));
  if (somebody && click) ui_->StartTask(ui_->PlayAnimTextTalkClick(left));
  ShowSpeaker();
  const auto listen = [] { GameUI::Instance().SetUIInteractable(true); };
  // Only TalkFadeIn holds back the input until the picture is bright; the other kinds listen at
  // once, even while the speaker steps in.
  if (step_.Type != IntroStepType::TalkFadeIn) return listen();
  StartTask(ShowFadeIn(listen));
}

// Runs when the player's index data change, as when the server tells the name late. It renews
// words and portrait only, so neither the background nor the entrance is played a second time.
void Intro::TalkAgain() {
  if (!IsTalk(step_)) return;
  const bool click = step_.Type == IntroStepType::TalkClick;
  (click ? ui_->TextTalkClick : ui_->TextTalk)->SetText(TalkText());
  ShowSpeaker();
}

void Intro::ShowSpeaker() {
  const bool left = !step_.IsRight;
  // A HeroId without a hero in this kingdom falls back to the NPC, and if there is none the
  // portrait is hidden.
  if (const auto* hero = step_.HeroId > 0 ? HeroOfKingdom(Kingdom(), step_.HeroId) : nullptr) {
    ui_->ShowHero(StoryPicture(fmt::format("NPC/{}", hero->id)),
                  GameAssets::GetLocalizeText(hero->Name), left);
  } else if (!step_.NPC.empty()) {
    ui_->ShowHero(StoryPicture("NPC/" + step_.NPC), GameAssets::GetClientText(step_.NPCName), left);
  } else {
    ui_->HideHero();
  }
}

void Intro::Overlay() {
  StartTask(ShowOverlay([this] { NextIntroStep(); }));
}
void Intro::FadeInOut() {
  StartTask(ShowFadeInOut([this] { NextIntroStep(); }));
}
void Intro::FadeOut() {
  StartTask(ShowFadeOut([this] { NextIntroStep(); }));
}

Task Intro::ShowOverlay(Then then) {
  // At the very beginning there is nothing yet that could grow dark.
  if (ui_->background->GetTexture()) co_await ui_->ShowFadeOut(2);
  // Picture and text change between the two fades, while the screen is dark.
  if (!step_.IntroBkg.empty()) ui_->SetBackground(StoryPicture(step_.IntroBkg));
  ui_->ShowOverlayText(GameAssets::GetClientText(step_.Message));
  co_await ui_->ShowFadeIn(2);
  then();
}
Task Intro::ShowFadeInOut(Then then) {
  co_await ui_->ShowFadeOut(2);
  ui_->ShowOverlayText("");
  co_await ui_->ShowFadeIn(1);
  then();
}
Task Intro::ShowFadeOut(Then then) {
  co_await ui_->ShowFadeOut(2);
  then();
}
Task Intro::ShowFadeIn(Then then) {
  co_await ui_->ShowFadeIn(2);
  then();
}

void Intro::SelectKingdom() {
  // Only the save of this step was lost: the role has its kingdom, and another can't be chosen.
  if (Player().Index().KingdomId() > 0) return NextIntroStep();
  const auto confirm = [this](SelectKingdomUI& chosen, int kingdomId) {
    // Whoever is refused after a lost answer has the kingdom that he asked for first.
    const int asked = chosen_kingdom_;
    // While the server has told no kingdom, picking 2 stores 2 until the answer comes; a refusal
    // puts back 0 and the window stays. If the answer to 2 was lost, picking 3 finds asked = 2:
    // accepted it becomes 3, refused it returns to 2 and the story goes on with that.
    if (asked == 0) chosen_kingdom_ = kingdomId;
    const auto answered = [this, choice = Ref(&chosen), kingdomId, asked](bool success) {
      chosen_kingdom_ = success ? kingdomId : asked;
      if (Kingdom() == 0) return;
      ui_->SetShown(true);
      NextIntroStep();
      GameUI::Instance().ReleaseUI(choice.Get(), true);
    };
    NET_CreateRole(kingdomId, WhileAlive(this, answered));
  };
  GameUI& screens = GameUI::Instance();
  if (!screens.OpenNow<SelectKingdomUI>(Stays{}, WhileAlive(this, confirm))) {
    return PassOver("no kingdom can be chosen");
  }
  // A role without a kingdom is at the start of a new story, so a name kept from an earlier one
  // must not make SelectRoleName skip its question.
  name_before = "";
  screens.SetUIInteractable(true);
  ui_->SetShown(false);
}

void Intro::SelectRoleName() {
  if (HasBeenNamed()) return NextIntroStep();
  // Over the place of the story, so that nobody has to answer to a black wall.
  ui_->HideAll();
  const auto confirm = [this](InputDialogUI& typed, const std::string& name) {
    if (name.empty()) return typed.inputField->Focus();
    // Has to come before the request: once the server has changed the name, the old one could no
    // longer be kept for comparison.
    KeepNameBefore();
    // Refused as well when an earlier answer was lost: he has that name then.
    const std::string asked = chosen_name_;
    // As long as the server has told no name, typing A and losing the answer leaves A chosen.
    // Typing B next gives B if accepted; if refused, A comes back and the dialog stays. Typing A
    // again matches RoleName even when refused, and goes on.
    if (asked.empty()) chosen_name_ = name;
    const auto answered = [this, dialog = Ref(&typed), name, asked](bool success) {
      chosen_name_ = success ? name : asked;
      if (success || name == RoleName()) GoOnNamed(dialog);
    };
    NET_IntroSelectRoleName(name, WhileAlive(this, answered));
  };
  const InputDialogUI::Words words{.title = texts::RealmNameTitle(),
                                   .message = texts::RealmNameMessage(),
                                   .placeholder = texts::RealmNamePlaceholder(),
                                   .must = true};
  GameUI& screens = GameUI::Instance();
  const Ref<InputDialogUI> dialog = screens.OpenNow<InputDialogUI>(
      Stays{}, OnLayer{GameUI::UI_LAYER_TUTORIAL}, words, WhileAlive(this, confirm));
  if (!dialog) return PassOver("no name can be typed");
  screens.SetUIInteractable(true);
  StartTask(HearName(dialog));
}

// A second way out of the dialog for when the answer is lost but the new name still arrives with
// the player's data. It also ends when the dialog is gone.
Task Intro::HearName(Ref<InputDialogUI> dialog) {
  co_await Until([dialog] { return !dialog || HasBeenNamed(); });
  GoOnNamed(dialog);
}

void Intro::GoOnNamed(const Ref<InputDialogUI>& dialog) {
  // Both the answer and HearName can lead here. The dialog is released by whichever comes first,
  // and its empty reference keeps the other from skipping a step.
  if (!dialog) return;
  NextIntroStep();
  GameUI::Instance().ReleaseUI(dialog.Get(), true);
}

void Intro::SetupBattle() {
  if (!game_->Net().NetClient()->Connected()) return;  // asked when it is back
  NET_FetchIntroBattle(WhileAlive(this, [this](const auto& reply) {
    // A reply without success plays the same step again, so the story does not move on to
    // PlayBattle without a script.
    if (!reply->Success()) return DisplayIntroStep();
    battle_ = reply->Script;
    ShowArmy();
    ui_->HideAll();
    NextIntroStep();
  }));
}

void Intro::ShowArmy() {
  ForceData army;
  for (const auto& [role, troop] : battle_->AttackerArmy()) {
    auto& record = army[role];
    // Copies only as far as both sides reach; places of the record beyond the troop's length keep
    // their initial values.
    for (size_t i = 0; i < record.size() && i < troop.size(); ++i) record[i] = troop[i];
  }
  setupAtkUI = GameUI::Instance().OpenNow<SetupAttackUI>(&SetupAttackUI::ShowViewOnly, army);
}

void Intro::PlayBattle() {
  // The script is held only by this object, so a story resumed here has none unless the replay
  // queue plays SetupBattle first.
  if (!battle_) return PassOver("there is no battle");
  ShowBattle(battle_, false, WhileAlive(this, [this] {
               if (setupAtkUI) setupAtkUI->Close();
               ui_->HideAll();
               ui_->ShowBackground(false);  // the battle lies below
               NextIntroStep();
             }));
}

void Intro::WaitGameState() {
  // Meanwhile the player is busy with what is there, such as a battle.
  ui_->HideAll();
  GameUI::Instance().SetUIInteractable(true);
  const auto state = static_cast<GameFlow::GameState>(step_.GameState);
  StartTask(WaitFor([this, state] { return game_->CurrentState() == state; },
                    [this] { NextIntroStep(); }, GameFlow::kStateNames[state]));
}

// Changes to the castle while the screen is dark. The Intro object lives on through the change of
// state, so its later steps play over the castle; its own screen is hidden until the fade is over
// and the next step can use it.
void Intro::LoadGameState() {
  const auto fade = std::make_shared<TransitionFade>(2.0f);
  fade->tweenOut = fade->tweenIn = TweenFunc::Cubic_EaseOut;
  fade->onStepOutDidFinish = WhileAlive(this, [this] {
    resources::DropUnused();
    ui_->SetShown(false);
    game_->States().ChangeState(GameFlow::Home);
  });
  fade->onStepInDidFinish = WhileAlive(this, [this] {
    GameUI::Instance().SetUIInteractable(true);
    ui_->SetShown(true);
    NextIntroStep();
  });
  SceneDirector::Instance().Transtion(fade);
}

// --- The finger ---------------------------------------------------------------------------------

void Intro::ClickUIRect() {
  ui_->HideAll();
  const std::string path = "UI/" + step_.WaitForUI;
  const int index = step_.ClickRectIdx;
  // Searched anew on each call, since the screen may load, become active or show its button only
  // later. The result is null until all of that holds.
  const auto button = [path, index]() -> ui::Button* {
    const UIController* screen = GameUI::Instance().GetLoadedUI(path);
    if (screen == nullptr || !GameUI::Instance().IsActive(*screen)) return nullptr;
    const auto* places = screen->GetObject().Get<IntroClickUI>();
    const Ref<ui::Button> found = places ? places->regionRects[index] : nullptr;
    return found && found->GetObject().IsActive() ? found.Get() : nullptr;
  };
  StartTask(WaitFor([button] { return button() != nullptr; },
                    [this, button] {
                      rect_ = button();
                      rect_listener_ =
                          rect_->click.Add(this, [this, id = step_.Id] { ClickIntroRect(id); });
                      BringToMiddle(rect_->GetObject());
                      StartTask(UpdateTouchPos());
                      GameUI::Instance().SetUIInteractable(true);
                    },
                    fmt::format("button {} of {}", index, path)));
}

// Places the finger anew each frame because the button may move, as in a scrolled list. The task
// ends once ForgetRect has emptied rect_.
Task Intro::UpdateTouchPos() {
  for (; rect_; co_await NextFrame()) ui_->ShowTouch(rect_->GetObject());
}

// Without the removal, later taps on the same button in ordinary play would still reach the story.
// Calling it with no button held does nothing.
void Intro::ForgetRect() {
  if (rect_) rect_->click.Remove(rect_listener_);
  rect_ = nullptr;
}

void Intro::ClickIntroRect(int stepId) {
  if (stepId != step_.Id) return;
  ForgetRect();
  ui_->HideAll();
  NextIntroStep();
}
