/*
 * Keeps the calls that events set off on one object and carries them out. Add stores a call and
 * listens to its source; when the event comes, Run finds the target, puts the arguments together
 * and calls the operation. FindTargets can settle targets beforehand, and CopyFrom moves
 * everything over to a clone.
 */
#include "platform/view/handlers.h"

#include <fmt/format.h>

namespace view {

void Handlers::Add(Call call) {
  calls_.push_back(std::move(call));
  Connect(calls_.size() - 1);
}

void Handlers::Connect(size_t index) {
  const Call& call = calls_[index];
  if (!call.source) return;
  // The listener keeps the index and no pointer to the call, since the calls move in memory when
  // the vector grows.
  call.event->field->listen(call.event->In(*call.source), this,
                            [this, index](const Values& event) { Run(index, event); });
}

// Goes from the object to the root and takes the first component that fits. A field of the same
// name has no signature and is passed over.
Component* Handlers::FindTarget(Object& object, std::string_view operation) {
  for (Object* at = &object; at != nullptr; at = at->Parent()) {
    for (const auto& component : at->Components()) {
      if (component->IsDestroyed()) continue;
      const Member* member = FaceOf(*component).Find(operation);
      if (member != nullptr && member->signature != nullptr) return component.get();
    }
  }
  return nullptr;
}

void Handlers::FindTargets() {
  for (Call& call : calls_) {
    if (!call.target) call.target = FindTarget(GetObject(), call.operation);
  }
}

void Handlers::Run(size_t index, const Values& event) {
  // The operation may destroy this object, or add to it: nothing of it is used after the call.
  const Call& call = calls_[index];
  // A target found here isn't stored, so a call that FindTargets left open searches again at every
  // event.
  const Ref<Component> target =
      call.target ? call.target : Ref<Component>(FindTarget(GetObject(), call.operation));
  const auto fail = [&](std::string_view why) {
    throw std::runtime_error(
        fmt::format("{}:{}: {} {}", call.place.file, call.place.line, call.operation, why));
  };
  if (!target) fail("is no operation of anything above");
  const Member& operation = *FaceOf(*target).Find(call.operation);
  const auto& parameters = operation.signature->parameters;

  Values values;
  values.reserve(parameters.size());
  if (call.pass_event) {
    // Surplus values are dropped: an event with three values calls an operation of two parameters
    // with the first two.
    if (event.size() < parameters.size()) fail("takes more than the event brings");
    values.assign(event.begin(), event.begin() + static_cast<std::ptrdiff_t>(parameters.size()));
  } else {
    if (call.arguments.size() != parameters.size()) {
      fail(fmt::format("takes {} arguments, not {}", parameters.size(), call.arguments.size()));
    }
    for (size_t i = 0; i < parameters.size(); ++i) {
      const Argument& argument = call.arguments[i];
      if (argument.kind == Argument::Kind::Fixed) {
        values.push_back(argument.value);
      } else if (argument.kind == Argument::Kind::Event) {
        values.push_back(event.empty() ? Value() : event.front());
      } else {
        // From here upwards, the nearest of the type wanted.
        Object* at = &GetObject();
        // A parameter that wants no object type gets this object itself. When nothing up to the
        // root fits, the reference is made from null.
        while (at != nullptr && parameters[i].find != nullptr && !parameters[i].find(*at)) {
          at = at->Parent();
        }
        values.push_back(RefBase(at));
      }
    }
  }
  operation.signature->call(*target, operation.operation, values.data());
}

void Handlers::CopyFrom(const Component& sample, const Copies& copies) {
  calls_ = static_cast<const Handlers&>(sample).calls_;
  for (size_t i = 0; i < calls_.size(); ++i) {
    Call& call = calls_[i];
    // The copied calls still point at the sample's objects. Source, target and named arguments
    // must be exchanged before Connect, or the clone would listen to the sample.
    call.source = copies(call.source);
    call.target = copies(call.target);
    for (Argument& argument : call.arguments) {
      if (auto* object = std::get_if<RefBase>(&argument.value)) *object = copies(*object);
    }
    Connect(i);
  }
}

}  // namespace view
