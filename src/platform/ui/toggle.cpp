/*
 * Keeps a toggle's state, its looks and its group in step. Taps and setters go through Switch,
 * which applies the group's rules, and then Take, which stores the state, refreshes the looks and
 * tells listeners. Group decides membership for both sides: ToggleGroup::Toggles asks it of each
 * candidate. Listeners can change or destroy things midway, so state is set before they run and
 * checked afterwards.
 */
#include "platform/ui/toggle.h"

#include "platform/core/object.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"

namespace ui {

ToggleGroup* Toggle::Group() const {
  // Once a group was set, even null, the tree is no longer asked: SetGroup(nullptr) takes a toggle
  // out of the group above it.
  return has_group_ ? group_.Get() : GetObject().GetAbove<ToggleGroup>();
}

void Toggle::SetGroup(ToggleGroup* group) {
  has_group_ = true;
  group_ = group;
  if (group == nullptr) return;
  // Joining twice leaves one entry. A former group keeps its own, which Toggles skips because
  // Group no longer names that group.
  std::erase_if(group->joined_, [this](const Ref<Toggle>& one) { return !one || one == this; });
  group->joined_.emplace_back(this);
}

void Toggle::Switch(bool on, bool tell) {
  if (on == on_) return;
  ToggleGroup* group = Group();
  if (group == nullptr) return Take(on, tell);
  if (!on) {
    if (!group->allows_none) return;
    if (group->chosen_ == this) group->chosen_ = nullptr;
    return Take(false, tell);
  }
  // Gathered before any listener runs, and as Refs, since a listener may destroy some of them.
  std::vector<Ref<Toggle>> others;
  for (Toggle* other : group->Toggles()) {
    if (other != this && other->on_) others.emplace_back(other);
  }
  group->chosen_ = this;
  on_ = true;
  const Ref<Toggle> self = this;
  for (const Ref<Toggle>& other : others) {
    if (other && other->on_) other->Take(false, tell);
  }
  // Somebody who heard that may have chosen again, or closed the screen.
  if (!self || !on_) return;
  Take(true, tell);
}

void Toggle::Take(bool on, bool tell) {
  on_ = on;
  Refresh();
  if (!tell) return;
  const Ref<Toggle> self = this;
  change(on);
  // A listener of change may have destroyed this toggle or switched it off again; then chosen
  // stays silent.
  if (self && on && on_) chosen();
}

void Toggle::SetOnSprite(const draw::Sprite* sprite) {
  on_sprite_ = sprite;
  Refresh();
}

void Toggle::SetOnSprite(std::string_view name) {
  on_sprite_name_ = name;
  SetOnSprite(draw::FindSprite(name));
}

void Toggle::SetOnColor(Color color) {
  on_color_ = color;
  Refresh();
}

void Toggle::OnEnabled() {
  if (on_sprite_ == nullptr && !on_sprite_name_.empty()) {
    on_sprite_ = draw::FindSprite(on_sprite_name_);
  }
  Selectable::OnEnabled();
}

void Toggle::Refresh() {
  ShowSprite(on_ && on_sprite_ ? on_sprite_ : GetSprites().normal);
  PlayState();
  if (Object* mark = GetObject().FindBelow("mark")) mark->SetActive(on_);
  if (Object* mark = GetObject().FindBelow("off-mark")) mark->SetActive(!on_);
  if (!on_color_ || on_ == shows_on_color_ || !GetObject().IsActive()) return;
  Label* label = FindLabel();
  if (label == nullptr) return;
  shows_on_color_ = on_;
  // Saved only on the step from off to on. With a white label and red for on, a second Refresh
  // while on would otherwise save red as the off colour.
  if (on_) off_color_ = label->GetColor();
  label->SetColor(on_ ? *on_color_ : off_color_);
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (CanBeTapped()) SetOn(!on_);
}

void Toggle::CopyFrom(const Component& sample, const Copies& copies) {
  Selectable::CopyFrom(sample, copies);
  const auto& other = static_cast<const Toggle&>(sample);
  on_ = other.on_;
  has_group_ = other.has_group_;
  group_ = copies(other.group_);
  on_sprite_ = other.on_sprite_;
  on_sprite_name_ = other.on_sprite_name_;
  on_color_ = other.on_color_;
  off_color_ = other.off_color_;
  shows_on_color_ = other.shows_on_color_;
  // The group's CopyFrom doesn't copy joined_, so each copied toggle enters itself.
  if (group_) group_->joined_.emplace_back(this);
}

Toggle* ToggleGroup::Chosen() const {
  // chosen_ may be empty or off, as CopyFrom sets on_ without Switch; then the first toggle that
  // is on counts.
  if (chosen_ && chosen_->on_) return chosen_.Get();
  for (Toggle* toggle : Toggles()) {
    if (toggle->on_) return toggle;
  }
  return nullptr;
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
  std::vector<Toggle*> toggles = GetObject().GetAllBelow<Toggle>(Object::Inactive::Include);
  // Drops toggles that belong to a nearer group or were given another one.
  std::erase_if(toggles, [this](const Toggle* toggle) { return toggle->Group() != this; });
  for (const Ref<Toggle>& joined : joined_) {
    if (!joined || joined->Group() != this) continue;
    if (std::find(toggles.begin(), toggles.end(), joined.Get()) == toggles.end()) {
      toggles.push_back(joined.Get());
    }
  }
  return toggles;
}

void ToggleGroup::CopyFrom(const Component& sample, const Copies& copies) {
  const auto& other = static_cast<const ToggleGroup&>(sample);
  allows_none = other.allows_none;
  chosen_ = copies(other.chosen_);
}

static const bool toggle_words = view::AddProperties<Toggle>({
    {"on-color", view::SetBy<&Toggle::SetOnColor>},
    {"on", view::SetBy<&Toggle::SetOnSilently>},
    {"on-sprite",
     [](Component& toggle, std::string_view value) {
       static_cast<Toggle&>(toggle).SetOnSprite(value);
       return true;
     }},
});

UI_BIND(Toggle, change, chosen)
UI_BIND(ToggleGroup, allows_none)

}  // namespace ui
