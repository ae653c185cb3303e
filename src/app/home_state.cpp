// The castle, and the fades between it and everything that opens from it.
#include "app/feature_states.h"
#include "app/game_flow.h"
#include "framework/common_ui/game_ui.h"
#include "platform/core/clock.h"
#include "platform/shell/shell.h"
#include "session/sound/scene_sound.h"

std::shared_ptr<TransitionFade> GameFlow::Fade(float seconds) const {
  auto fade = std::make_shared<TransitionFade>(seconds);
  fade->tweenOut = fade->tweenIn = TweenFunc::Cubic_EaseOut;
  return fade;
}

void GameFlow::PlayGame() {
  fade_began_ = clocks::RealSeconds();
  const auto fade = Fade(2);
  fade->answers_at_once = intro_finished_;  // the story says itself when it listens
  fade->onStepOutDidFinish = [this] { states_->ChangeState(Intro); };
  SceneDirector::Instance().Transtion(fade);
}

void GameFlow::ReleaseHome() {
  GameUI::Instance().ReleaseUI(home_ui_.Get(), true);
}

void GameFlow::GameHome(GSMachine::StateEvent event) {
  if (event == GSMachine::StateEvent::Execute) RefetchAfterLostLine(*this, Home);
  const bool back = event == GSMachine::StateEvent::EnterPop && !home_ui_;  // from a battle
  if (event != GSMachine::StateEvent::Enter && !back) return;
  SceneSound::Instance().PlaySoundHome();
  if (!std::exchange(arrived_, true)) StartTask(TellArrival());
  home_ui_ = GameUI::Instance().OpenNow(Template{"HomeUI"}, Stays{.alone = true});
  // A window from which a battle was watched stands over the castle, as before. Below it, it would
  // come out beside whatever the player opens next.
  if (back && home_ui_) GameUI::Instance().PutBelowAll(*home_ui_);
}

// How long a player has waited, but for the fade.
Task GameFlow::TellArrival() {
  const double faded = clocks::RealSeconds() - fade_began_;
  co_await NextFrame();
  logging::Info("Game", "in the castle after {:.2f} s and a fade of {:.2f} s",
                shell::SecondsSinceCall() - faded, faded);
}

void GameFlow::HomeShowGameState(GameState state, std::shared_ptr<SceneLoader> sceneLoader,
                                 bool captureHome, Step onStepOut) {
  // The answer that leads on may be late, as after a lost connection: what the player has opened
  // meanwhile would stand beside the state's screen.
  const auto covered = [this, state, onStepOut = std::move(onStepOut)] {
    EndScreenOverHome(state);
    if (home_ui_) GameUI::Instance().ReleaseAbove(*home_ui_);
    if (onStepOut) onStepOut();
  };
  LeaveHome([this, state] { states_->ChangeState(state); }, std::move(sceneLoader), captureHome,
            covered);
}

void GameFlow::PushGameState(GameState state, std::shared_ptr<SceneLoader> sceneLoader,
                             bool captureHome, Step onStepOut) {
  LeaveHome([this, state] { states_->PushState(state); }, std::move(sceneLoader), captureHome,
            std::move(onStepOut));
}

void GameFlow::LeaveHome(Step enter, std::shared_ptr<SceneLoader> sceneLoader, bool captureHome,
                         Step onStepOut) {
  const auto fade = Fade(0.66f);
  fade->sceneLoader = std::move(sceneLoader);
  fade->onStepOutDidFinish = [this, captureHome, onStepOut = std::move(onStepOut)] {
    if (onStepOut) onStepOut();
    if (!captureHome) ReleaseHome();
  };
  fade->onStepInEnter = std::move(enter);
  fade->onStepInDidFinish = [this, captureHome] {
    if (captureHome) ReleaseHome();
  };
  SceneDirector::Instance().Transtion(fade);
}

void GameFlow::PopGameState(UIController* controller, bool destroy) {
  const auto fade = Fade(0.5f);
  fade->onStepOutDidFinish = [this, screen = Ref<UIController>(controller), destroy] {
    GameUI::Instance().ReleaseUI(screen.Get(), destroy);
    states_->PopState();
  };
  fade->onStepInDidFinish = [] { SceneSound::Instance().PlaySoundHome(); };
  SceneDirector::Instance().Transtion(fade);
}

void GameFlow::BackToHome(UIController* controller, bool destroy) {
  const auto fade = Fade(0.66f);
  fade->onStepOutDidFinish = [this, screen = Ref<UIController>(controller), destroy] {
    GameUI::Instance().ReleaseUI(screen.Get(), destroy);
    states_->ChangeState(Home);
  };
  SceneDirector::Instance().Transtion(fade);
}
