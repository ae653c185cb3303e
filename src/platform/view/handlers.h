#pragma once

#include <string>
#include <vector>

#include "platform/core/component.h"
#include "platform/view/bind.h"
#include "platform/view/source.h"

namespace view {

// What a template connects on one object: events of its components and the operations they call.
// The operation is the nearest of that name from the object upwards, so that one row serves every
// dialog that has it; once found, it stays with that target, and a clone's with the clone's.
class Handlers final : public Component {
 public:
  struct Argument {
    enum class Kind { Fixed, This, Event };
    Kind kind = Kind::Fixed;
    Value value;  // fixed; a reference for an object that was named
  };
  struct Call {
    Ref<Component> source;
    const Member* event = nullptr;
    std::string operation;
    bool pass_event = true;  // written without brackets
    std::vector<Argument> arguments;
    Place place;
    Ref<Component> target;
  };

  void Add(Call call);
  // Looks for the targets that can be found by now.
  void FindTargets();

  void CopyFrom(const Component& sample, const Copies& copies) override;

  // The nearest component from `object` upwards with this operation.
  static Component* FindTarget(Object& object, std::string_view operation);

 private:
  void Connect(size_t index);
  void Run(size_t index, const Values& event);

  std::vector<Call> calls_;
};

}  // namespace view
