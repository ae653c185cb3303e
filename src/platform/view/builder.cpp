/*
 * Turns a design, a tree of nodes, into live objects in several passes over one flat list. The
 * first pass makes each object with its components and records it in made_, parents before
 * children. Then the written words are given out from the bottom up, reference fields are filled,
 * handlers look for their targets, and the places are noted if the caller wants them. References
 * come late because a field may point to an object anywhere in the tree. Faults are added to the
 * caller's list of problems and the build goes on.
 */
#include "platform/view/builder.h"

#include <fmt/format.h>

#include <charconv>

#include "platform/view/bind.h"
#include "platform/view/handlers.h"
#include "platform/view/names.h"
#include "platform/view/words.h"

namespace view {

namespace {

// An object made, and the one above it.
struct Made {
  const Node* node;
  Object* object;
  // Index in made_, or -1 for the root, where the walks upward end.
  int parent;
  int end = 0;  // what lies below it stands up to here
};

// One Builder serves one Run: made_ is not emptied afterwards, and it points into the design and
// the new objects, so both must stay where they are until Run is done.
class Builder {
 public:
  explicit Builder(std::vector<Problem>& problems) : problems_(problems) {}

  std::unique_ptr<Object> Run(const Design& design, Origins* origins) {
    auto root = Object::Detached(design.root.name);
    MakeTree(design.root, *root, -1);
    // What lies below first: a widget looks at its parts when it gets its value.
    for (int i = static_cast<int>(made_.size()) - 1; i >= 0; --i) Tell(i);
    // All objects exist by now, so a field can point to one that comes later in the tree or stands
    // above.
    for (int i = 0; i < static_cast<int>(made_.size()); ++i) FillFields(i);
    for (const Made& made : made_) {
      if (Handlers* handlers = made.object->Get<Handlers>()) handlers->FindTargets();
    }
    for (const Made& made : made_) {
      if (origins != nullptr) origins->emplace(made.object, made.node->place);
    }
    return root;
  }

 private:
  void Report(const Place& place, std::string text) {
    problems_.push_back({std::string(place.file), place.line, std::move(text)});
  }

  void MakeTree(const Node& node, Object& object, int parent) {
    // Kept as an index, not a reference: the calls for the children push to made_ too, which can
    // move its elements.
    const size_t own = made_.size();
    made_.push_back({&node, &object, parent});
    object.Place().MakeRect();
    // One component for each part, in the same order. Tell and FillFields rely on component i
    // belonging to part i.
    for (const Part& part : node.parts) object.Add(*part.kind);
    for (const Node& child : node.children) {
      MakeTree(child, Object::Create(child.name, object), static_cast<int>(own));
    }
    // For a root with children a and b, and c below a, the order is root, a, c, b. So a at 1 ends
    // at 3, and what lies below it is just index 2; the root ends at 4.
    made_[own].end = static_cast<int>(made_.size());
  }

  // Words: what the object knows itself, then the first component that knows them.
  void Tell(int at) {
    const Node& node = *made_[at].node;
    Object& object = *made_[at].object;
    const auto& components = object.Components();
    // Counts over the parts, not the components, because Connect may add a Handlers component to
    // this same object during the loop.
    for (size_t i = 0; i < node.parts.size(); ++i) {
      // A word on a component's own line is meant for that component alone, so the others are not
      // asked.
      for (const Word& word : node.parts[i].words) {
        if (!TellComponent(at, *components[i], word)) ReportUnknown(object, word);
      }
    }
    for (const Word& word : node.words) {
      const Fit fit = SetObjectWord(object, word.word, word.value);
      // Unfit means that the object knows the word but not the value. It counts as handled, and no
      // component is asked.
      if (fit == Fit::Unfit) ReportUnfit(word, "");
      if (fit != Fit::Unknown) continue;
      bool known = false;
      for (size_t i = 0; i < node.parts.size() && !known; ++i) {
        known = TellComponent(at, *components[i], word);
      }
      if (!known) ReportUnknown(object, word);
    }
    // A sample stays in the tree, so fields and paths still find it; it is only switched off.
    if (node.sample) object.SetActive(false);
  }

  void ReportUnfit(const Word& word, std::string_view wanted) {
    Report(word.place, fmt::format("{}={} does not fit{}{}", word.word, word.value,
                                   wanted.empty() ? "" : ", expected: ", wanted));
  }

  void ReportUnknown(const Object& object, const Word& word) {
    std::vector<std::string_view> known = ObjectWords();
    for (const auto& component : object.Components()) {
      for (const std::string_view name : WidgetWords(component->GetKind())) known.push_back(name);
      for (const Member* member : FaceOf(*component).members) {
        if (member->field != nullptr) known.push_back(member->name);
      }
    }
    Report(word.place, fmt::format("\"{}\" is no word or field of this object{}", word.word,
                                   Hint(word.word, known)));
  }

  bool TellComponent(int at, Component& component, const Word& word) {
    // The result says whether the component knows the word, not whether the value was good. A
    // refused value also gives true, which ends the search in Tell and keeps one mistake from
    // being reported a second time as an unknown word. A bound field goes before a widget word of
    // the same name.
    const Member* member = FaceOf(component).Find(word.word);
    if (member != nullptr && member->field != nullptr) {
      switch (member->field->role) {
        case Field::Role::Event:
          Connect(at, component, *member, word);
          return true;
        case Field::Role::Plain:
          if (member->field->read == nullptr) {
            Report(word.place, fmt::format("{} can't be written in a template", word.word));
          } else if (!member->field->read(member->In(component), word.value)) {
            ReportUnfit(word, NameOf(*member->field->type));
          }
          return true;
        default:
          return true;  // references wait until all objects are there
      }
    }
    const Fit fit = SetWidgetWord(component, word.word, word.value);
    if (fit == Fit::Unfit) ReportUnfit(word, "");
    return fit != Fit::Unknown;
  }

  // "Take(this, 2)", or several with ";" between them.
  void Connect(int at, Component& component, const Member& event, const Word& word) {
    Object& object = *made_[at].object;
    for (const std::string_view text : SplitList(word.value, ';')) {
      Handlers::Call call;
      call.source = &component;
      call.event = &event;
      call.place = word.place;
      // In "Take(this, 2)" the bracket is at 4 and the size is 13, so the operation is "Take" and
      // the arguments are the 13 - 4 - 2 = 7 characters "this, 2".
      const size_t open = text.find('(');
      call.operation = text.substr(0, open);
      // A bare name like "Take" writes no arguments, so CheckCall does not compare their number
      // for it.
      call.pass_event = open == std::string_view::npos;
      if (!call.pass_event) {
        // Only this call is dropped; the others in the list are still connected.
        if (text.back() != ')') {
          Report(word.place, fmt::format("a closing ) is missing in {}", text));
          continue;
        }
        for (const std::string_view argument :
             SplitList(text.substr(open + 1, text.size() - open - 2))) {
          call.arguments.push_back(ReadArgument(at, argument, word));
        }
      }
      // CheckCall only reports. The call is added even when it found something to complain about.
      CheckCall(object, call);
      object.GetOrAdd<Handlers>().Add(std::move(call));
    }
  }

  Handlers::Argument ReadArgument(int at, std::string_view text, const Word& word) {
    using Kind = Handlers::Argument::Kind;
    // These fixed words win over objects of the same name. To pass one as text it needs quotes: a
    // bare yes is the value true, "yes" in quotes is a string.
    if (text == "this") return {Kind::This, {}};
    if (text == "value") return {Kind::Event, {}};
    if (text == "yes" || text == "no") return {Kind::Fixed, text == "yes"};
    if (text == "index") return {Kind::Fixed, static_cast<int64_t>(IndexOf(at))};
    // At least two characters, or a lone quote mark would count as both the opening and the
    // closing one.
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"') {
      return {Kind::Fixed, std::string(text.substr(1, text.size() - 2))};
    }
    // Whole numbers are tried first, so that 2 is kept as an int64_t and does not become a double.
    int64_t whole = 0;
    if (ReadText(text, whole)) return {Kind::Fixed, whole};
    double real = 0;
    if (ReadText(text, real)) return {Kind::Fixed, real};
    // Anything else is a path, searched from the object that has the handler and in the scope the
    // line was written in.
    const int found = FindPath(at, text, word.scope);
    if (found < 0) {
      Report(word.place,
             fmt::format("there is no object \"{}\"{}", text, Hint(text, NamesOf(word.scope))));
      // An empty argument still takes its position, so the number of arguments that CheckCall
      // compares stays right.
      return {};
    }
    return {Kind::Fixed, RefBase(made_[found].object)};
  }

  // Which one of NAME*3, or of several objects of one name, this is, or the nearest above that is
  // one of several.
  int IndexOf(int at) const {
    // Inside the second copy of row*3 the answer is 1, since copies count from 0. For siblings
    // tab, line, tab the last one also gives 1, as one tab stands before it. An object that is the
    // only one of its name leaves the question to its parent, and 0 is left when nothing above is
    // one of several.
    for (int i = at; i >= 0; i = made_[i].parent) {
      const Node& node = *made_[i].node;
      if (node.many) return node.index;
      if (made_[i].parent < 0 || node.name.empty()) continue;
      int index = 0, count = 0;
      for (const Node& sibling : made_[made_[i].parent].node->children) {
        if (&sibling == &node) index = count;
        if (sibling.name == node.name && sibling.scope == node.scope) ++count;
      }
      if (count > 1) return index;
    }
    return 0;
  }

  // What can be seen to be wrong before anybody taps.
  void CheckCall(Object& object, const Handlers::Call& call) {
    // A target found now settles whose operation is meant. Without one, the loop below takes the
    // first operation of that name in any binding, just to know that the name exists.
    const Component* target = Handlers::FindTarget(object, call.operation);
    const Member* operation = target ? FaceOf(*target).Find(call.operation) : nullptr;
    std::vector<std::string_view> known;
    for (const Binding& binding : AllBindings()) {
      for (const Member& member : binding.members) {
        if (member.signature == nullptr) continue;
        known.push_back(member.name);
        // A row's dialog is not there yet: any class may be the one.
        if (operation == nullptr && member.name == call.operation) operation = &member;
      }
    }
    if (operation == nullptr) {
      Report(call.place, fmt::format("no class has an operation \"{}\"{}", call.operation,
                                     Hint(call.operation, known)));
      return;
    }
    // Without a target the operation may come from another class than the one called later, so its
    // parameters prove nothing about these arguments.
    if (target == nullptr || call.pass_event) return;
    const auto& parameters = operation->signature->parameters;
    if (parameters.size() != call.arguments.size()) {
      Report(call.place, fmt::format("{} takes {} arguments, not {}", call.operation,
                                     parameters.size(), call.arguments.size()));
      return;
    }
    for (size_t i = 0; i < parameters.size(); ++i) {
      const Handlers::Argument& argument = call.arguments[i];
      // Only a fixed argument has a value to compare now. An object that was not found has been
      // reported by ReadArgument already.
      if (argument.kind != Handlers::Argument::Kind::Fixed || argument.value.index() == 0) continue;
      Object* named = ObjectOf(argument.value);
      // A parameter with find wants an object that has what it looks for, so a value that names no
      // object can't fit. The other parameters judge the value itself.
      const bool fits = parameters[i].find != nullptr
                            ? named != nullptr && parameters[i].find(*named) != nullptr
                            : parameters[i].accepts(argument.value);
      if (fits) continue;
      Report(call.place, fmt::format("{} takes a {} as argument {}", call.operation,
                                     NameOf(*parameters[i].type), i + 1));
    }
  }

  const Word* FindWord(const Node& node, size_t part, std::string_view name) const {
    // The component's own line goes before the object's line. Unlike in Tell, a word on the
    // object's line serves each component with a reference field of that name, not just the first.
    for (const Word& word : node.parts[part].words) {
      if (word.word == name) return &word;
    }
    for (const Word& word : node.words) {
      if (word.word == name) return &word;
    }
    return nullptr;
  }

  void FillFields(int at) {
    const Node& node = *made_[at].node;
    for (size_t i = 0; i < node.parts.size(); ++i) {
      Component& component = *made_[at].object->Components()[i];
      for (const Member* member : FaceOf(component).members) {
        // A field without find holds no reference and is left to Tell.
        if (member->field == nullptr || member->field->find == nullptr) continue;
        FillField(at, component, *member, node.parts[i], FindWord(node, i, member->name));
      }
    }
  }

  // `written` is the line's own word for the field; without one it takes what bears its name.
  void FillField(int at, Component& component, const Member& member, const Part& part,
                 const Word* written) {
    if (member.field->role == Field::Role::List) {
      return FillList(at, component, member, part, written);
    }
    // A written path is searched from here upwards, in the scope of its word. A field's bare name
    // is looked for only below this object, in the scope of the part, and the first match is
    // taken.
    const int found = written != nullptr ? FindPath(at, written->value, written->scope)
                                         : FindBelow(at, member.name, part.scope);
    // If the object found has nothing of the field's class, TargetOf reports that and the
    // reference is set to null.
    if (found >= 0) {
      *static_cast<RefBase*>(member.In(component)) = RefBase(TargetOf(found, member, written));
    } else if (written != nullptr) {
      // Optional excuses only a field for which nothing was written; a written path that leads
      // nowhere is reported for any role.
      ReportMissing(written->value, *written);
    } else if (member.field->role != Field::Role::Optional) {
      Report(PlaceOf(part, member),
             fmt::format("{} wants a {} named \"{}\"{}", FaceOf(component).bindings.front()->name,
                         NameOf(*member.field->type), member.name,
                         Hint(member.name, NamesOf(part.scope))));
    }
  }

  // The template of the class that has the field: a base's own fields are the base's matter.
  static Place PlaceOf(const Part& part, const Member& member) {
    // PutClass appends each class it replaces, so the deepest base comes first. If B replaced A
    // and C replaced B, a field that A brought is found at A and blamed on A's template, not on
    // B's.
    for (const auto& [kind, place] : part.bases) {
      if (std::ranges::count(FaceOf(*kind).members, &member) > 0) return place;
    }
    return part.place;
  }

  void FillList(int at, Component& component, const Member& member, const Part& part,
                const Word* written) {
    std::vector<int> found;
    // Finding nothing by the field's name is no fault here: the list is just empty.
    if (written == nullptr) {
      FindAll(at, member.name, part.scope, found);
    } else {
      for (const std::string_view path : SplitList(written->value)) {
        // The results of all paths are gathered in one vector, so only an unchanged size shows
        // that this path led nowhere. An object reached by two paths is listed twice.
        const size_t before = found.size();
        FindEach(at, path, written->scope, found);
        if (found.size() == before) ReportMissing(path, *written);
      }
    }
    auto& targets = static_cast<RefsBase*>(member.In(component))->targets;
    targets.clear();
    for (const int one : found) {
      // Objects of a wrong class are reported by TargetOf and left out, so no null gets into the
      // list.
      if (Watched* target = TargetOf(one, member, written)) targets.emplace_back(target);
    }
  }

  // What a field holds of an object: the object itself, or its component of the field's class.
  Watched* TargetOf(int found, const Member& member, const Word* written) {
    Watched* target = member.field->find(*made_[found].object);
    if (target == nullptr) {
      // Blames the written word if there is one, else the found object's own line, since then its
      // name alone brought it here.
      ReportWrongKind(found, member, written ? written->place : made_[found].node->place);
    }
    return target;
  }

  void ReportWrongKind(int found, const Member& member, const Place& place) {
    const Node& node = *made_[found].node;
    Report(place, fmt::format("\"{}\" is a {}, a {} was expected", node.name,
                              node.kinds.empty() ? "Box" : node.kinds.front(),
                              NameOf(*member.field->type)));
  }

  void ReportMissing(std::string_view path, const Word& word) {
    Report(word.place, fmt::format("{}={}: there is no such object{}", word.word, path,
                                   Hint(path, NamesOf(word.scope))));
  }

  // Names that a line can use, wherever they stand.
  std::vector<std::string_view> NamesOf(int scope) const {
    std::vector<std::string_view> names;
    for (const Made& made : made_) {
      if (made.node->scope == scope && !made.node->name.empty()) names.push_back(made.node->name);
    }
    return names;
  }

  int FindBelow(int at, std::string_view name, int scope) const {
    // Covers the whole subtree but not the object itself. Names of another scope are passed over,
    // so those inside a used template stay out of sight.
    for (int i = at + 1; i < made_[at].end; ++i) {
      if (made_[i].node->scope == scope && made_[i].node->name == name) return i;
    }
    return -1;
  }

  void FindAll(int at, std::string_view name, int scope, std::vector<int>& found) const {
    // FindEach passes the parent of an object, which is -1 for the root; that is read as index 0,
    // the root itself.
    for (int i = std::max(at, 0) + 1; i < made_[std::max(at, 0)].end; ++i) {
      if (made_[i].node->scope == scope && made_[i].node->name == name) found.push_back(i);
    }
  }

  // For a list: "row/hint" are the hints of all rows, "row[1]/hint" is one.
  void FindEach(int from, std::string_view path, int scope, std::vector<int>& found) const {
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    const int nearest = FindPath(from, name, scope);
    if (nearest < 0) return;
    std::vector<int> starts{nearest};
    // The nearest match only tells which parent to look under; each object of that name below this
    // parent is then a start. With three rows "row/hint" gives up to three hints, as a row without
    // one is skipped.
    if (name.find('[') == std::string_view::npos) {
      starts.clear();
      FindAll(made_[nearest].parent, name, scope, starts);
    }
    for (const int start : starts) {
      const int one =
          slash == std::string_view::npos ? start : Follow(start, path.substr(slash + 1));
      if (one >= 0) found.push_back(one);
    }
  }

  // "list/row/cells[0]/hint": the first name is the nearest, looked for from here upwards; the
  // others lie below the one before, also inside used templates.
  int FindPath(int from, std::string_view path, int scope) const {
    const size_t slash = path.find('/');
    const auto [name, index] = NameAndIndex(path.substr(0, slash));
    const int at = FindNearest(from, name, scope, index);
    return at < 0 || slash == std::string_view::npos ? at : Follow(at, path.substr(slash + 1));
  }

  int Follow(int at, std::string_view path) const {
    // Each round searches only below the last hit. For "row/cells[0]/hint" there are three rounds;
    // the first miss makes it -1 and ends the loop. An empty path gives back the start.
    while (at >= 0 && !path.empty()) {
      const size_t slash = path.find('/');
      const auto [name, index] = NameAndIndex(path.substr(0, slash));
      path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
      at = FindInside(at, name, index);
    }
    return at;
  }

  static std::pair<std::string_view, int> NameAndIndex(std::string_view written) {
    // "cells[2]" gives "cells" and 2, as from_chars stops at the closing bracket. Without a
    // bracket, or with no number after it, the index stays 0, which is the first.
    int index = 0;
    const size_t bracket = written.find('[');
    if (bracket != std::string_view::npos) {
      const std::string_view digits = written.substr(bracket + 1);
      std::from_chars(digits.data(), digits.data() + digits.size(), index);
    }
    return {written.substr(0, bracket), index};
  }

  int FindNearest(int from, std::string_view name, int scope, int index) const {
    // From a button in the first of three rows, "row" is that row itself. "row[2]" finds too few
    // rows below the button and below the row, so the search goes up to their list and takes the
    // third there. The index counts anew at each level, within all that lies below it.
    for (int i = from; i >= 0; i = made_[i].parent) {
      if (made_[i].node->scope == scope && made_[i].node->name == name && index == 0) return i;
      std::vector<int> found;
      FindAll(i, name, scope, found);
      if (index < static_cast<int>(found.size())) return found[static_cast<size_t>(index)];
    }
    return -1;
  }

  int FindInside(int at, std::string_view name, int index) const {
    // No scope is compared, which is what lets a path enter used templates. The index goes down
    // only when the name matches, as && stops before it otherwise: with 1 the first match is
    // passed and the second returned.
    for (int i = at + 1; i < made_[at].end; ++i) {
      if (made_[i].node->name == name && index-- == 0) return i;
    }
    return -1;
  }

  std::vector<Problem>& problems_;
  // In document order, each object directly followed by all that lies below it. The searches from
  // at + 1 to end depend on that.
  std::vector<Made> made_;
};

}  // namespace

std::unique_ptr<Object> Build(const Design& design, std::vector<Problem>& problems,
                              Origins* origins) {
  // A tree comes back even when problems were added, and those already in the list stay.
  return Builder(problems).Run(design, origins);
}

}  // namespace view
