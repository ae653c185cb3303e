#pragma once

#include <utility>

#include "platform/core/watched.h"

// For GameUI::Open, whose dialog exists only at the end of the frame. A tap that asks for it and
// the back key or an answer that closes the asking screen can fall into one frame: then the dialog
// closes again, as nobody could fill it. It also closes with the asking screen later on, so that
// what it does may use that screen.
//
//   ui.Open<GiftsUI>("UI/GiftsUI", OpenedBy(this, [this](GiftsUI& gifts, auto close) { ... }));
template <class Show>
auto OpenedBy(const Watched* screen, Show show) {
  return [screen = RefBase(screen), show = std::move(show)](auto& dialog, auto close) mutable {
    if (!screen) return close();
    dialog.SetAsker(screen);
    show(dialog, std::move(close));
  };
}
