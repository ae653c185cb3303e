#pragma once

#include <optional>

#include "platform/core/component.h"
#include "platform/core/geometry.h"
#include "platform/ui/scroll_view.h"
#include "platform/view/bind.h"

namespace ui {

// Keeps a page from being stretched: where its place is larger than `largest`, it takes so much of
// it, in the middle or where its pivot stands. 0 is no limit. Its place is what its margins leave
// of its parent. With a list that it `endsWith`, it is no higher than the list's rows need, or
// `least`. One that `growsWithLists` takes all the height where a list in it would have to scroll.
class AtMost : public Component {
 public:
  Vec2 largest{0, 0};
  bool atTop = false;  // wherever its pivot stands
  Maybe<ScrollView> endsWith;
  float least = 0;
  bool growsWithLists = false;

  void OnEnabled() override { Fit(); }
  void OnLateFrame() override { Fit(); }

 private:
  void Fit();
  float HeightOfRows(float room) const;
  bool ListsNeedMore() const;

  std::optional<std::pair<Vec2, Vec2>> margins_;  // as the template has them
};

// Pictures that grow with the room around them, up to `most` times. Those of a grid stand in
// `upright`, another size of it, where they get larger by that.
class Enlarged : public Component {
 public:
  float most = 1.5f;
  Vec2 upright{0, 0};

  void OnEnabled() override { Fit(); }
  void OnLateFrame() override { Fit(); }

 private:
  void Fit();

  std::optional<Vec2> own_;  // as the template has it
};

// Hides an ornament whose place is too small for it.
class AtLeast : public Component {
 public:
  Vec2 smallest{0, 0};

  void OnLateFrame() override;
};

// Above or below a list: as broad as its rows, which leave room for a bar when there is one.
class InLineWith : public Component {
 public:
  Ref<ScrollView> list;

  void OnLateFrame() override;
};

}  // namespace ui
