#pragma once

#include <functional>

#include "framework/ui_controller.h"
#include "platform/core/component.h"

// Beside the controller of every dialog and most screens: moves the content in, and out before the
// screen leaves. Where the game's settings say so, dialogs slide the whole way in and out.
class DialogAnim : public Component {
 public:
  static DialogAnim& Of(const UIController& dialog);

  void PlayShow();  // when the screen opens; from then on it can be closed
  void Close();
  void SetClose(bool locked) { close_locked_ = locked; }  // closing does nothing meanwhile
  bool CanClose() const { return can_close_; }

  void OnCreated() override;

  bool instant = false;  // in the template: it never slides

 private:
  void Leave();
  void Grow();
  void MoveIn();
  void ShiftBody(float x);
  Task SlideIn();
  Task SlideOut();
  void PutAt(float y);
  float ViewHeight() const;

  Ref<Object> root_anim_;
  Ref<Object> window_body_;  // moves in where there is no root_anim_
  float body_shift_ = 0;
  bool can_close_ = false;
  TaskHandle slide_;
  bool close_locked_ = false;
  bool closing_ = false;
};

// Makes a dialog's board as high as what stands on its paper.
void FitBoard(const UIController& dialog);
