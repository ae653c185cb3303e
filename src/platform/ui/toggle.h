#pragma once

#include <vector>

#include "platform/core/event.h"
#include "platform/ui/selectable.h"

namespace ui {

class ToggleGroup;

// Something that is on or off. Below a ToggleGroup, one at most is on. Its looks: the sprite for on
// in place of the normal one, and the object "mark" below it, which is there while it is on
// ("off-mark": while it is off).
class Toggle : public Selectable {
 public:
  Event<bool> change;
  Event<> chosen;  // when it went on

  bool IsOn() const { return on_; }
  // Switches it, also when it can't be tapped. The last one of a group that must have one stays on.
  void SetOn(bool on) { Switch(on, true); }
  void SetOnSilently(bool on) { Switch(on, false); }

  // The nearest group above, unless another was set.
  ToggleGroup* Group() const;
  void SetGroup(ToggleGroup* group);

  void SetOnSprite(const draw::Sprite* sprite);
  void SetOnSprite(std::string_view name);
  void SetOnColor(Color color);  // of its label while it is on

  void OnEnabled() override;
  void OnPointerClick(const PointerEvent& event) override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  void Refresh() override;

 private:
  friend class ToggleGroup;
  void Switch(bool on, bool tell);
  void Take(bool on, bool tell);

  bool on_ = false;
  bool has_group_ = false;
  Ref<ToggleGroup> group_;
  const draw::Sprite* on_sprite_ = nullptr;
  std::string on_sprite_name_;
  std::optional<Color> on_color_;
  Color off_color_;
  bool shows_on_color_ = false;
};

// Toggles of which one is on. Hidden ones count. When another is chosen, the old one hears that it
// is off first, and by then the group already names the new one.
class ToggleGroup : public Component {
 public:
  bool allows_none = false;

  Toggle* Chosen() const;
  // All toggles of the group, in the order of the tree.
  std::vector<Toggle*> Toggles() const;

  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  friend class Toggle;
  Ref<Toggle> chosen_;
  std::vector<Ref<Toggle>> joined_;  // from elsewhere in the tree
};

}  // namespace ui
