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
  if (*field.type == typeid(Object)) return nullptr;
  for (const Binding& binding : AllBindings()) {
    if (binding.kind == nullptr) continue;
    const std::unique_ptr<Object> example = Object::Detached("");
    example->Add(*binding.kind);
    if (field.find(*example) != nullptr) return &binding;
  }
  return nullptr;
}

// Whether a draft for `kind` would hold one for `wanted`, directly or further down.
bool Reaches(const Kind& kind, const Kind& wanted, std::vector<const Kind*>& seen) {
  if (&kind == &wanted) return true;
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
    if (HasBody(lines->front())) return true;
    name = lines->front().kind;
  }
  return false;
}

}  // namespace

bool WantsObjects(const Kind& kind) {
  const auto& members = FaceOf(kind).members;
  return std::any_of(members.begin(), members.end(), [](const Member* member) {
    return member->field != nullptr && member->field->find != nullptr;
  });
}

std::string Draft(const Kind& kind, Files& files) {
  const Face& face = FaceOf(kind);
  // The nearest class above that has a template gives the frame; its fields are filled there.
  std::string_view base = "Column";
  std::vector<const Binding*> filled;
  const std::vector<std::string_view> names = files.Names();
  for (const Binding* binding : face.bindings) {
    if (binding->kind == nullptr || binding->kind == &kind ||
        std::find(names.begin(), names.end(), binding->name) == names.end() ||
        !IsFrame(binding->name, files)) {
      continue;
    }
    const auto& above = FaceOf(*binding->kind).bindings;
    if (above.size() <= filled.size()) continue;
    base = binding->name;
    filled = above;
  }
  const bool framed = !filled.empty();
  std::string text = fmt::format("# A first template: every field and operation of {0}.\n{1} {0}\n",
                                 kind.name, base);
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
  for (const Binding* binding : face.bindings) {
    if (std::find(filled.begin(), filled.end(), binding) != filled.end()) continue;
    for (const Member& member : binding->members) {
      if (face.Find(member.name) != &member) continue;
      if (member.signature != nullptr) {
        if (!CanBeWritten(*member.signature)) continue;
        std::string arguments;
        for (const Parameter& parameter : member.signature->parameters) {
          arguments += (arguments.empty() ? "" : ", ") + ExampleArgument(parameter);
        }
        buttons +=
            fmt::format("{0}Button text=\"{1}\" click={1}({2})\n", indent, member.name, arguments);
      } else if (member.field->find != nullptr) {
        const Binding* type = FindBinding(*member.field);
        const bool list = member.field->role == Field::Role::List;
        std::vector<const Kind*> seen;
        const bool circle = type != nullptr && Reaches(*type->kind, kind, seen);
        text += fmt::format("{}{} {}{}{}\n", indent, type && !circle ? type->name : "Box",
                            member.name, list ? "*2" : "",
                            type != nullptr && HasText(*type->kind)
                                ? fmt::format(" text=\"{}\"", member.name)
                                : "");
        if (circle) text += fmt::format("{}  + {}\n", indent, type->name);
      }
    }
  }
  return text + buttons;
}

}  // namespace view
