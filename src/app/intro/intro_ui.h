#pragma once

#include <functional>
#include <string>

#include "framework/ui_controller.h"
#include "platform/anim/animator.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A picture of the story: a place, or "NPC/" and who speaks. None when it is missing.
draw::TexturePtr StoryPicture(const std::string& name);

// Where the opening story is told: a place, who speaks and what he says, darkness between two
// scenes, and the finger that points at buttons of other screens. What comes when is told by
// Intro; a tap that goes on calls it back.
class IntroUI : public UIController {
 public:
  bool IsQuestion() const override { return true; }  // no news comes over the story

  void Init(std::function<void()> onContinue);
  void Continue();
  void HideAll();

  void ShowBackground(bool show);
  void SetBackground(draw::TexturePtr texture);
  void ShowOverlayText(const std::string& message);
  void ShowTextTalk(const std::string& message);
  void ShowTextTalkClick(const std::string& message);  // goes on by the drum, not by any tap
  void ShowHero(draw::TexturePtr heroTexture, const std::string& heroName, bool left);
  void HideHero();
  void ShowTouch(const Object& rectTouch);  // each frame, as the target may move

  Task ShowFadeOut(float duration);
  Task ShowFadeIn(float duration);
  // Somebody new steps in from his side. Nobody can go on before he has.
  Task PlayAnimTextTalk(bool left);
  Task PlayAnimTextTalkClick(bool left);

  Ref<ui::Label> TextOverlay, TextTalk, TextTalkClick, nameLeft, nameRight;
  Ref<ui::Button> btnTalkNext;
  Ref<Object> chapter;  // around the name of a part of the story
  Ref<Object> groupContent, objTransparentBg, objGroupTouch, touchSpot, clipRect, objArrow;
  Ref<Object> fingerLeft, fingerRight;  // beside the frame
  Ref<anim::Animator> animTalk;
  Ref<ui::Image> dim, dark;
  Ref<ui::RawImage> heroLeft, heroRight, background;
  Ref<ui::Image> transitionOverlay;

 protected:
  void OnUIRefresh() override;
  void Surround(const Object& target, Vec2 around);
  void PointFrom(bool left);  // from this side of the button, if the screen has room there

 private:
  void CoverScreen();
  void StandAside(bool aside);

  std::function<void()> _onContinue;
};
