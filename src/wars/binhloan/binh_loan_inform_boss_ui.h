#pragma once

#include <cstdint>

#include "framework/ui_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// The rebels' chief may be called to battle, for as long as this shows. The news is told once, when
// it interrupts nothing; then it draws back to a seal, which gives way to windows.
class BinhLoanInformBossUI : public UIController {
 public:
  // Until then he may be called; not while the opening story plays.
  static void Announce(int64_t expiredAt);
  void Show(int64_t expiredAt);
  void DoInform();
  void DrawBack();

  Refs<ui::Label> timerText;
  Ref<ui::Image> news;
  Ref<Object> seal;
  // Where the news ends, from the screen's upper edge; 0 while none is told.
  static float NewsReachTo();
  static inline bool seal_gives_way = false;  // to what the castle shows in its place
  bool OnBackKey() override;                  // the seal stays, and leaves the key to windows

 protected:
  void OnUIRefresh() override;

 private:
  void TellNews();
  void Draw();

  int64_t expired_at_ = 0;
  int64_t fight_before_ = 0;  // another one since: somebody has called him
  int64_t second_ = 0;
  double drawn_back_at_ = 0;
  bool is_new_ = false;
};
