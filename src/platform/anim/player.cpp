/*
 * Moves objects through their clips, once a frame in the world's animation phase. A player joins
 * the list when enabled and leaves it when disabled. Each step advances the time, applies curves
 * and pictures for it and then calls the marks passed on the way. Begin only notes clip and
 * position, so a new state is seen at the next step. What a mark calls may start another clip or
 * disable or destroy the player, so the state is checked again after each call.
 */
#include "platform/anim/player.h"

#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/world.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/scene_graphics.h"
#include "platform/view/handlers.h"

namespace anim {

// Runs all of a world in its animation phase.
class Players {
 public:
  static Players& Instance() { return World::Instance().Part<Players>(); }
  Players() {
    World::Instance().AddStep(Phase::Animation, [this] { Step(); });
  }
  void Add(Player& player) { players_.emplace_back(&player); }
  void Remove(const Player& player) {
    for (Ref<Player>& one : players_) {
      // Emptied rather than erased, because a player can be disabled while Step walks the list;
      // the gap is cleared at the start of the next step.
      if (one == &player) one = nullptr;
    }
  }

 private:
  void Step() {
    std::erase_if(players_, [](const Ref<Player>& player) { return !player; });
    const size_t count = players_.size();  // those that a mark wakes up wait for the next frame
    // Goes by index, since a player enabled on the way is appended and can move the storage of the
    // list.
    for (size_t i = 0; i < count; ++i) {
      Player* player = players_[i].Get();
      if (player != nullptr) Guarded("animation", [&] { player->Step(clocks::FrameSeconds()); });
    }
  }
  std::vector<Ref<Player>> players_;
};

void Player::SetMotions(std::string_view name) {
  if (name.empty()) return SetMotions(std::shared_ptr<const Motions>());
  // "soldier:soldier1" asks for the motions named soldier with the figure soldier1; without a
  // colon the figure is empty.
  const size_t colon = name.find(':');
  SetMotions(FindMotions(name.substr(0, colon),
                         colon == std::string_view::npos ? "" : name.substr(colon + 1)));
}

void Player::SetMotions(std::shared_ptr<const Motions> motions) {
  // FindMotions returns the same object for the same name and figure, so setting them again does
  // not interrupt a running clip.
  if (motions == motions_) return;
  motions_ = std::move(motions);
  // The clip points into the old motions and has to go with them. The resting places are then
  // noted anew from where the objects stand.
  clip_ = nullptr;
  rests_.clear();
}

bool Player::HasClip(std::string_view name) const {
  return motions_ && motions_->Find(name) != nullptr;
}

void Player::OnEnabled() {
  Players::Instance().Add(*this);
  if (std::exchange(was_away_, false)) OnActivated();
}

void Player::OnDisabled() {
  Players::Instance().Remove(*this);
  // Disabling only the component, while its object stays active, does not count as away, so the
  // clip later goes on where it was.
  was_away_ = !GetObject().IsActive();
  seen_ = seen_ && !was_away_;
}

bool Player::Begin(std::string_view name, float from) {
  const Clip* clip = motions_ ? motions_->Find(name) : nullptr;
  if (clip == nullptr) return false;
  clip_ = clip;
  time_ = static_cast<double>(clip->length) * std::clamp(from, 0.0f, 1.0f);
  fresh_ = true;
  return true;
}

// The first picture shows where the clip begins, however long the frame took.
void Player::Step(float seconds) {
  if (clip_ == nullptr) return;
  const Clip& clip = *clip_;
  const std::shared_ptr<const Motions> keep = motions_;  // what it shows or calls may bring others
  const double from = time_;
  const bool first = std::exchange(fresh_, false);
  seen_ = true;
  if (!first) time_ += static_cast<double>(seconds) * speed;
  const double length = clip.length;
  // Counts full runs; the cap keeps the conversion to int from overflowing. At 2.5 seconds in a
  // clip of 1 it is 2: a loop shows 0.5, any other clip its end. A clip without length is at its
  // end at once.
  const int rounds = length > 0 ? static_cast<int>(std::min(time_ / length, 1e9)) : 1;
  const bool goes_on = rounds < 1 || Repeats(rounds);
  const double shown = goes_on && length > 0 ? std::fmod(time_, length) : length;
  // What has come to its end stays as it is.
  if (first || shown < length || !at_end_) Show(clip, static_cast<float>(shown));
  // Set after the test above has read it, so the end is applied once and then left alone.
  at_end_ = shown >= length;
  PassMarks(clip, from, time_, first);
}

void Player::PassMarks(const Clip& clip, double from, double to, bool first) {
  if (clip.marks.empty()) return;
  const double length = clip.length;
  const Ref<Player> self = this;
  // Each mark once a frame at most, also when a long one ran through the clip many times.
  for (const Mark& mark : clip.marks) {
    // The span leaves out `from`, where the last step ended, but the first step includes it, so
    // that a mark at 0 is called when the clip begins there.
    const auto passed = [&](double at) { return (at > from || (first && at >= from)) && at <= to; };
    bool hit = passed(mark.time);
    if (!hit && length > 0 && to > length) {
      // Time runs on over the rounds, so the mark is moved into the latest one. In a loop of
      // length 1, going from 1.9 to 2.3, a mark at 0.2 gets round 2 and is hit at 2.2.
      const double round = std::floor((to - mark.time) / length);
      hit = round > 0 && Repeats(static_cast<int>(std::min(round, 1e9))) &&
            passed(mark.time + round * length);
    }
    if (!hit) continue;
    Call(mark);
    // `self` is tested first, as the other tests read members of a player that may be gone.
    // `fresh_` catches a restart of the same clip, which the pointer alone would not show.
    if (!self || clip_ != &clip || fresh_ || !IsActiveAndEnabled()) return;
  }
}

void Player::Call(const Mark& mark) {
  Component* target = view::Handlers::FindTarget(GetObject(), mark.operation);
  if (target == nullptr) {
    logging::Error("Anim", "{}: nothing above has an operation {}", GetObject().Name(),
                   mark.operation);
    return;
  }
  const view::Member& operation = *view::FaceOf(*target).Find(mark.operation);
  view::Values values;
  if (mark.text) values.emplace_back(*mark.text);
  // A mark with text needs an operation with one parameter, a mark without text one with none;
  // otherwise it is logged and not called.
  if (values.size() != operation.signature->parameters.size()) {
    logging::Error("Anim", "{} does not take what its mark passes", mark.operation);
    return;
  }
  Guarded("mark", [&] { operation.signature->call(*target, operation.operation, values.data()); });
}

// Notes where an object stands when it is first asked for, before any curve has moved it; x, y and
// turn count from there. A name that is not found is noted as well, so the warning comes once. The
// pointer holds only until another call adds an entry.
Player::Rest* Player::Find(const std::string& name) {
  for (Rest& rest : rests_) {
    if (rest.name == name) return rest.object ? &rest : nullptr;
  }
  Object* object = name.empty() ? &GetObject() : GetObject().FindBelow(name);
  Rest rest{name, object, {0, 0}, 0};
  if (object != nullptr) {
    const Transform& place = object->Place();
    rest.position = place.HasRect() ? place.AnchoredPosition() : place.Position();
    rest.turn = place.Turn();
  } else {
    logging::Warning("Anim", "{} has no object \"{}\" to move", GetObject().Name(), name);
  }
  rests_.push_back(std::move(rest));
  return rests_.back().object ? &rests_.back() : nullptr;
}

void Player::Show(const Clip& clip, float time) {
  for (const Curve& curve : clip.curves) Apply(curve, curve.At(time));
  for (const Frames& frames : clip.frames) {
    const Rest* rest = Find(frames.object);
    if (rest == nullptr) continue;
    // Pictures go by the share of the clip, not by seconds; a clip without length shows the first.
    const draw::Sprite* sprite = frames.At(clip.length > 0 ? time / clip.length : 0);
    if (auto* image = rest->object->Get<ui::Image>()) {
      image->SetSprite(sprite);
    } else if (auto* renderer = rest->object->Get<ui::SpriteRenderer>()) {
      renderer->SetSprite(sprite);
    }
  }
}

void Player::Apply(const Curve& curve, float value) {
  const Rest* rest = Find(curve.object);
  if (rest == nullptr) return;
  Object& object = *rest->object;
  Transform& place = object.Place();
  const auto move = [&](Vec2 to) {
    if (place.HasRect()) {
      place.SetAnchoredPosition(to);
    } else {
      place.SetPosition(to);
    }
  };
  // The other axis keeps its present value, so an X curve and a Y curve on one object do not undo
  // each other.
  const Vec2 at = place.HasRect() ? place.AnchoredPosition() : place.Position();
  switch (curve.value) {
    case Value::X:
      return move({rest->position.x + value, at.y});
    case Value::Y:
      return move({at.x, rest->position.y + value});
    case Value::Turn:
      return place.SetTurn(rest->turn + value);
    case Value::Scale:
      return place.SetScale(value);
    case Value::ScaleX:
      return place.SetScale({value, place.Scale().y});
    case Value::ScaleY:
      return place.SetScale({place.Scale().x, value});
    case Value::Alpha: {
      // A graphic without children fades by itself. With children, or a group already there, the
      // group is used, and added if need be, so that all below fades along.
      auto* group = object.Get<ui::CanvasGroup>();
      auto* graphic = group ? nullptr : object.Get<ui::Graphic>();
      if (graphic != nullptr && object.Children().empty()) return graphic->SetAlpha(value);
      (group ? *group : object.Add<ui::CanvasGroup>()).alpha = value;
      return;
    }
    case Value::Fill:
      if (auto* image = object.Get<ui::Image>()) image->SetFillAmount(value);
      return;
    case Value::Shine:
      if (auto* graphic = object.Get<ui::Graphic>()) {
        if (graphic->GetMaterial() == nullptr) {
          graphic->SetMaterial({draw::Material::Kind::Shine});
        }
        graphic->GetMaterial()->progress = value;
      }
      return;
    case Value::Show:
      // A linear curve from 0 to 1 switches the object on just after the middle.
      return object.SetActive(value > 0.5f);
  }
}

void Player::CopyFrom(const Component& sample, const Copies&) {
  // The running clip and the resting places are not taken over: those places belong to the
  // sample's own objects.
  const auto& other = static_cast<const Player&>(sample);
  speed = other.speed;
  motions_ = other.motions_;
}

}  // namespace anim
