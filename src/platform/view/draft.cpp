/*
 * Writes the text of a plain first template for a class out of what is bound of it. Draft picks a
 * frame from the class's bases, sorts the members into objects, rows and operations, and turns
 * these into lines, the buttons last. FindBinding decides which class stands for a field, and
 * Reaches notices when that class would lead back to the one being drafted. What exists already is
 * asked of Files, so the result depends on the templates and the theme known at that moment.
 */
#include <fmt/format.h>

#include "platform/view/bind.h"
#include "platform/view/library.h"
#include "platform/view/words.h"

namespace view {

namespace {

// A class that fills the field: its own; for one that can't be made, the first that derives from
// it.
const Binding* FindBinding(const Field& field) {
  for (const Binding& binding : AllBindings()) {
    if (binding.kind != nullptr && binding.kind->type == *field.type) return &binding;
  }
  // A field for a plain Object asks for no class in particular, so there is none to name;
  // ObjectFor then writes a Box.
  if (*field.type == typeid(Object)) return nullptr;
  for (const Binding& binding : AllBindings()) {
    if (binding.kind == nullptr) continue;
    // The test needs a real object that has the component, so one is made for each class tried. A
    // binding returned from here has a kind, which callers rely on.
    const std::unique_ptr<Object> example = Object::Detached("");
    example->Add(*binding.kind);
    if (field.find(*example) != nullptr) return &binding;
  }
  return nullptr;
}

// Whether a draft for `kind` would hold one for `wanted`, directly or further down.
bool Reaches(const Kind& kind, const Kind& wanted, std::vector<const Kind*>& seen) {
  if (&kind == &wanted) return true;
  // Classes may hold each other. One met before is either still being followed or has led nowhere,
  // so stopping here loses nothing and ends the circle.
  if (std::find(seen.begin(), seen.end(), &kind) != seen.end()) return false;
  seen.push_back(&kind);
  for (const Member* member : FaceOf(kind).members) {
    if (member->field == nullptr || member->field->find == nullptr) continue;
    const Binding* inner = FindBinding(*member->field);
    if (inner != nullptr && Reaches(*inner->kind, wanted, seen)) return true;
  }
  return false;
}

bool HasText(const Kind& kind) {
  const std::vector<std::string_view> words = WidgetWords(kind);
  return std::find(words.begin(), words.end(), "text") != words.end();
}

// What a draft passes where an operation wants something.
std::string ExampleArgument(const Parameter& parameter) {
  if (parameter.find != nullptr) return "this";
  if (parameter.accepts(std::string())) return "\"\"";
  return parameter.accepts(int64_t{1}) ? "1" : "yes";
}

// Accepts the same four cases that ExampleArgument can write; its last answer, "yes", relies on
// this check having been made.
bool CanBeWritten(const Signature& signature) {
  return std::all_of(signature.parameters.begin(), signature.parameters.end(),
                     [](const Parameter& parameter) {
                       return parameter.find != nullptr || parameter.accepts(std::string()) ||
                              parameter.accepts(int64_t{1}) || parameter.accepts(true);
                     });
}

bool HasBody(const Line& line) {
  return line.name == "body" || std::any_of(line.children.begin(), line.children.end(), HasBody);
}

// Whether a template, or what it builds on, keeps a place for content as Dialog and Window do.
bool IsFrame(std::string_view name, Files& files) {
  constexpr int kDeepest = 16;  // bases may go in a circle
  for (int depth = 0; depth < kDeepest; ++depth) {
    const std::vector<Line>* lines = files.Find(name);
    if (lines == nullptr || lines->empty()) return false;
    // Only the first line and what lies below it count; its kind is the base to look at next.
    if (HasBody(lines->front())) return true;
    name = lines->front().kind;
  }
  return false;
}

// The nearest class above that has a template gives the frame; its fields are filled there.
struct Frame {
  std::string_view base = "Column";
  std::vector<const Binding*> filled = {};
};
// Of all bases with a frame, the one with the most bindings wins, as it is the furthest derived: a
// base with three bindings beats one with two. An empty `filled` means that no frame was found and
// "Column" stays.
Frame FrameOf(const Kind& kind, Files& files) {
  Frame frame;
  const std::vector<std::string_view> names = files.Names();
  for (const Binding* binding : FaceOf(kind).bindings) {
    if (binding->kind == nullptr || binding->kind == &kind) continue;
    // Asking only for names that exist matters: Library::Find may draft a template for a class
    // that has none.
    const bool known = std::find(names.begin(), names.end(), binding->name) != names.end();
    if (!known || !IsFrame(binding->name, files)) continue;
    const auto& above = FaceOf(*binding->kind).bindings;
    if (above.size() > frame.filled.size()) frame = {binding->name, above};
  }
  return frame;
}

// An operation Buy that takes a number becomes: Button text="Buy" click=Buy(1). The brackets stay
// even without arguments, because a call written without them passes on the values of the event.
std::string ButtonFor(const Member& operation) {
  std::vector<std::string> arguments;
  arguments.reserve(operation.signature->parameters.size());
  for (const Parameter& parameter : operation.signature->parameters) {
    arguments.push_back(ExampleArgument(parameter));
  }
  return fmt::format("Button text=\"{0}\" click={0}({1})\n", operation.name,
                     fmt::join(arguments, ", "));
}

// A list field "items" of a class Slot gives "Slot items*2". When Slot leads back to the class
// being drafted, it becomes a Box with "+ Slot" below, since using Slot's own draft would go round
// without end.
std::string ObjectFor(const Member& field, const Kind& kind, std::string_view indent) {
  const Binding* type = FindBinding(*field.field);
  std::vector<const Kind*> seen;
  const bool circle = type != nullptr && Reaches(*type->kind, kind, seen);
  const bool list = field.field->role == Field::Role::List;
  std::string text = fmt::format("{}{} {}{}", indent, type && !circle ? type->name : "Box",
                                 field.name, list ? "*2" : "");
  if (type != nullptr && HasText(*type->kind)) text += fmt::format(" text=\"{}\"", field.name);
  text += '\n';
  if (circle) text += fmt::format("{}  + {}\n", indent, type->name);
  return text;
}

// The theme's style of a ScrollView that has the field's class beside it; empty when none has.
std::string_view StyleWith(const Member& field, Files& files) {
  // Library takes the names of styles from the same theme lines that FindStyle searches, so a
  // style listed here has its line.
  const Binding* type = FindBinding(*field.field);
  for (const std::string_view style : files.Styles("ScrollView")) {
    for (const Line& part : files.FindStyle("ScrollView", style)->children) {
      const bool beside = part.role == Line::Role::Component;
      if (beside && type != nullptr && part.kind == type->name) return style;
    }
  }
  return {};
}

// Whether lists copy it for each of their lines.
bool IsRow(const Member& field) {
  const Binding* type = FindBinding(*field.field);
  return type != nullptr && std::ranges::count(FaceOf(*type->kind).bindings, "TableViewCell",
                                               [](const Binding* base) { return base->name; }) > 0;
}

}  // namespace

// Operations and fields with plain values don't count. Library::FindSource asks this before it
// drafts anything, so a class without object fields gets no draft.
bool WantsObjects(const Kind& kind) {
  const auto& members = FaceOf(kind).members;
  return std::any_of(members.begin(), members.end(), [](const Member* member) {
    return member->field != nullptr && member->field->find != nullptr;
  });
}

// For a class Shop without a frame the first line is "Column Shop size=*,100"; with Dialog as its
// frame it is "Dialog Shop", and the rest goes below "in body".
std::string Draft(const Kind& kind, Files& files) {
  const Face& face = FaceOf(kind);
  const auto [base, filled] = FrameOf(kind, files);
  const bool framed = !filled.empty();
  std::string text =
      fmt::format("# A first template: every field and operation of {0}.\n{1} {0}{2}\n", kind.name,
                  base, framed ? "" : " size=*,100");
  // Grows with every level opened below. It must be final before the members are gone through,
  // because the buttons are written with it there.
  std::string indent = "  ";
  if (framed) {
    text += indent + "in body\n";
    indent += "  ";
  }
  if (files.FindStyle("ScrollView", "list") != nullptr) {  // however many fields there are
    text +=
        fmt::format("{0}ScrollView.list {1}\n{0}  in content\n", indent, framed ? "grow" : "fill");
    indent += "    ";
  }
  std::string buttons;
  std::vector<const Member*> objects, rows;
  for (const Binding* binding : face.bindings) {
    // The frame's own template already fills the fields of these classes.
    if (std::find(filled.begin(), filled.end(), binding) != filled.end()) continue;
    for (const Member& member : binding->members) {
      // Where several classes bind the same name, only the member that the face finds under it is
      // written, so no name comes twice.
      if (face.Find(member.name) != &member) continue;
      if (member.signature != nullptr) {
        if (CanBeWritten(*member.signature)) buttons += indent + ButtonFor(member);
      } else if (member.field->find != nullptr) {
        (IsRow(member) ? rows : objects).push_back(&member);
      }
    }
  }
  for (const Member* object : objects) {
    const std::string_view style = StyleWith(*object, files);
    if (style.empty()) {
      text += ObjectFor(*object, kind, indent);
      continue;
    }
    text += fmt::format("{0}ScrollView.{1} {2} size=*,400\n", indent, style, object->name);
    if (!rows.empty()) text += indent + "  in content\n";
    // The first styled view takes all rows and leaves the list empty, so later views get none and
    // the loop after this one has nothing to do. The word "sample" travels with the indent to
    // stand before the class name.
    for (const Member* row : std::exchange(rows, {})) {
      text += ObjectFor(*row, kind, indent + "    sample ");
    }
  }
  for (const Member* row : rows) text += ObjectFor(*row, kind, indent);
  return text + buttons;
}

}  // namespace view
