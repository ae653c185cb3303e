/*
 * Draws the time left until end_ into the label beside it. SetEnd draws at once; after that
 * OnFrame draws again when the whole seconds left differ from drawn_. The draw that reaches zero
 * clears end_, which stops OnFrame and lets finished fire a single time for each end.
 */
#include "framework/kit/countdown_label.h"

#include <algorithm>

#include "data/player/server_clock.h"
#include "framework/ui_helper.h"
#include "platform/core/object.h"
#include "platform/text/format.h"

UI_BIND(CountdownLabel, finished, format, text, urgent, urgentColor, hides)

namespace {

std::string Write(std::string_view format, int64_t seconds) {
  constexpr int64_t kHour = 3600;
  if (format == "minutes" && seconds < kHour) return UIHelper::RunningTimer0(seconds);
  if (format == "hours-alone") return UIHelper::RunningTimer(seconds);
  if (format == "days") return UIHelper::RunningTimer2(seconds);
  if (format == "days-early" || format == "minutes") return UIHelper::RunningTimer3(seconds);
  return UIHelper::RunningTimer4(seconds);
}

}  // namespace

int64_t CountdownLabel::Left() const {
  const int64_t now = ServerNow();
  return end_ <= now ? 0 : end_ - now;
}

void CountdownLabel::SetEnd(int64_t end) {
  end_ = end;
  drawn_ = -1;
  if (hides) hides->SetActive(Left() > 0);
  Draw();
}

void CountdownLabel::OnFrame() {
  if (end_ != 0 && Left() != drawn_) Draw();
}

void CountdownLabel::Draw() {
  drawn_ = Left();
  auto& label = *GetObject().Get<ui::Label>();
  // The label's own colour is read before the first SetColor; later it might already be
  // urgentColor.
  if (!has_color_) {
    has_color_ = true;
    color_ = label.GetColor();
  }
  label.SetColor(end_ != 0 && drawn_ <= urgent ? urgentColor : color_);
  label.SetText(text::Format(text, Write(format, drawn_)));
  if (end_ == 0 || drawn_ > 0) return;
  // Cleared before finished is raised, so that a listener can call SetEnd with a new end without
  // losing it.
  end_ = 0;
  if (hides) hides->SetActive(false);
  finished();
}
