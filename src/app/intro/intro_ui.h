#pragma once

#include <functional>
#include <string>

#include "framework/ui_controller.h"
#include "platform/anim/animator.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Of the story's own pictures: a place, or "NPC/" and who speaks. None where there is none.
draw::TexturePtr StoryPicture(const std::string& name);

// Where the opening story is told: a place, who speaks and what he says, darkness between two
// scenes, and the finger that points at buttons of other screens. What comes when is told by
// Intro; a tap that goes on calls it back.
class IntroUI : public UIController {
 public:
  bool IsQuestion() const override { return true; }  // which a tap answers, here or where it points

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
  // Whoever speaks again on his side does not step in anew. Nobody can go on before it has played.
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
  void PointFrom(bool left);  // or from the other side, where the screen has no room on this one

 private:
  void CoverScreen();
  void StandAside(bool aside);

  std::function<void()> _onContinue;
};
