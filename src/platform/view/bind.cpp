/*
 * Collects what UI_BIND declares and answers, for a component's class, which fields and operations
 * it offers. AddBinding runs during static initialisation and fills one list; FaceOf later merges
 * the entries that fit a class into a Face and keeps it on the Kind. CopyBound and NameBound work
 * from that Face and are reached through hooks on Kind.
 */
#include "platform/view/bind.h"

#include "platform/view/names.h"

namespace view {

namespace {

std::deque<Binding>& Bindings() {
  // Made on first use, because static initialisers in other files may come first. A deque keeps
  // its elements in place when it grows, and faces point at them.
  static auto* bindings = new std::deque<Binding>;
  return *bindings;
}

std::string_view NameBound(const Component& component, const void* field) {
  for (const Member* member : FaceOf(component).members) {
    if (member->field != nullptr && member->In(component) == field) return member->name;
  }
  return {};
}

}  // namespace

const std::deque<Binding>& AllBindings() {
  return Bindings();
}

bool AddBinding(std::string_view name, Kind* kind, bool (*is)(const Component&),
                std::initializer_list<Member> members) {
  const std::string_view own = ShortName(name);
  if (kind != nullptr) Kind::Register(*kind, own);
  Bindings().push_back({own, kind, is, members});
  Kind::copy_bound = CopyBound;
  Kind::name_bound = NameBound;
  return true;
}

const Face& FaceOf(const Kind& kind) {
  // A face is built once, so a binding added afterwards doesn't appear in it.
  if (kind.face != nullptr) return *kind.face;
  auto* face = new Face;  // lives as long as its kind
  const std::unique_ptr<Component> component = kind.make();
  for (const Binding& binding : Bindings()) {
    if (binding.is(*component)) face->bindings.push_back(&binding);
  }
  // The most derived first: an own member hides one of the same name in a base. An abstract class
  // can't be asked for its bases and comes last.
  std::map<const Binding*, int> bases;
  for (const Binding* binding : face->bindings) {
    if (binding->kind == nullptr) continue;
    const std::unique_ptr<Component> example = binding->kind->make();
    // Counts the bindings that fit an example of this class, itself included. If C derives from B
    // and B from A, all bound, they get 3, 2 and 1, so C sorts first.
    for (const Binding* other : face->bindings) bases[binding] += other->is(*example) ? 1 : 0;
  }
  std::sort(face->bindings.begin(), face->bindings.end(),
            [&](const Binding* a, const Binding* b) { return bases[a] > bases[b]; });
  for (const Binding* binding : face->bindings) {
    for (const Member& member : binding->members) {
      if (face->Find(member.name) == nullptr) face->members.push_back(&member);
    }
  }
  kind.face = face;
  return *face;
}

// The offsets come from the sample's face, so the copy must be of the same class.
void CopyBound(Component& copy, const Component& sample, const Copies& copies) {
  for (const Member* member : FaceOf(sample).members) {
    if (member->field == nullptr) continue;
    const void* from = member->In(sample);
    void* to = member->In(copy);
    switch (member->field->role) {
      case Field::Role::Plain:
        if (member->field->copy != nullptr) member->field->copy(to, from);
        break;
      case Field::Role::Reference:
      case Field::Role::Optional:
        *static_cast<RefBase*>(to) = copies(*static_cast<const RefBase*>(from));
        break;
      case Field::Role::List: {
        auto& targets = static_cast<RefsBase*>(to)->targets;
        targets.clear();
        for (const RefBase& target : static_cast<const RefsBase*>(from)->targets) {
          targets.push_back(copies(target));
        }
        break;
      }
      case Field::Role::Event:
        // Listeners stay with the sample.
        break;
    }
  }
}

}  // namespace view
