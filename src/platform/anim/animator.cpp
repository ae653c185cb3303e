/*
 * Turns named states and bool parameters into clips that the base player runs. Each request ends
 * in Begin, which only chooses clip and position; pictures and marks follow in the player's step.
 * Parameters are kept apart from the running clip, so an object switched on again can return to
 * the states they stand for.
 */
#include "platform/anim/animator.h"

#include "platform/core/object.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"

namespace anim {

void Animator::Play(std::string_view state, float from) {
  if (!Begin(state, from)) {
    logging::Warning("Anim", "{} has no state \"{}\"", GetObject().Name(), state);
  }
}

// Before the object was ever seen, it is as if the state had been reached long ago.
void Animator::SetBool(std::string_view parameter, bool value) {
  const auto found = parameters_.find(parameter);
  // The same value again does not restart its clip, but a first value counts as a change, even
  // false.
  if (found != parameters_.end() && found->second == value) return;
  // Stored before the motions are looked at, so that a parameter set too early still counts in
  // OnActivated.
  parameters_[std::string(parameter)] = value;
  if (GetMotions() == nullptr) return;
  for (const Motions::Switch& one : GetMotions()->switches) {
    if (one.parameter == parameter) Begin(value ? one.yes : one.no, WasSeen() ? 0 : 1);
  }
}

bool Animator::GetBool(std::string_view parameter) const {
  const auto found = parameters_.find(parameter);
  return found != parameters_.end() && found->second;
}

std::string_view Animator::State() const {
  return Now() ? std::string_view(Now()->name) : std::string_view();
}

float Animator::Progress() const {
  if (Now() == nullptr) return 0;
  // Three seconds into a clip of two give 1.5; a clip without length counts as run once.
  return Now()->length > 0 ? static_cast<float>(Seconds() / Now()->length) : 1;
}

void Animator::OnActivated() {
  const Motions* motions = GetMotions();
  if (motions == nullptr || motions->clips.empty() || IsFresh()) return;
  Begin(motions->clips.front().name, 0);
  // Each known parameter goes straight to the end of its clip, so no transition plays again. If
  // several are known, the last one with a clip wins.
  for (const Motions::Switch& one : motions->switches) {
    if (parameters_.contains(one.parameter)) Begin(GetBool(one.parameter) ? one.yes : one.no, 1);
  }
}

void Animator::CopyFrom(const Component& sample, const Copies& copies) {
  Player::CopyFrom(sample, copies);
  parameters_ = static_cast<const Animator&>(sample).parameters_;
}

static const bool words = view::AddProperties<anim::Player>({
    {"motions",
     [](Component& player, std::string_view value) {
       static_cast<Player&>(player).SetMotions(value);
       return true;
     }},
});

UI_BIND(Animator, speed, PlayState, SetBool)

}  // namespace anim
