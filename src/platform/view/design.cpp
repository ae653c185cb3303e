/*
 * Expands the lines of a template into one tree of nodes, with used templates, styles and named
 * texts worked in. Run hands the template's first line to Expand, which calls Run again when that
 * line's kind is a template too, then lays the styles and the line's own words over the result.
 * Merge and MergeChild treat the lines below. Later words replace earlier ones, so this order
 * decides what wins. Scope numbers keep the names of used templates apart: scopes_ is the next
 * free one, and open_ holds the templates now being expanded.
 */
#include "platform/view/design.h"

#include <fmt/format.h>

#include "platform/view/bind.h"
#include "platform/view/names.h"

namespace view {

namespace {

// A later word takes the place of an earlier one; so do the two ways to say where something lies.
void SetWord(std::vector<Word>& words, Word word) {
  const bool fills = word.word == "fill";
  if (fills || word.word == "size" || word.word == "at") {
    // After size and at, a fill removes both; a size or at after that removes the fill again. Size
    // and at don't remove each other.
    std::erase_if(words, [fills](const Word& known) {
      return fills ? known.word == "size" || known.word == "at" : known.word == "fill";
    });
  }
  for (Word& known : words) {
    if (known.word != word.word) continue;
    known = std::move(word);
    return;
  }
  words.push_back(std::move(word));
}

void Shift(Node& node, int by) {
  node.scope += by;
  // A negative inner means that the node has no names of its own inside, and must stay negative.
  if (node.inner >= 0) node.inner += by;
  for (Word& word : node.words) word.scope += by;
  for (Part& part : node.parts) {
    part.scope += by;
    for (Word& word : part.words) word.scope += by;
  }
  for (Node& child : node.children) Shift(child, by);
}

void CollectNames(const Node& from, int scope, std::vector<std::string_view>& names) {
  for (const Node& child : from.children) {
    if (child.scope == scope && !child.name.empty()) names.push_back(child.name);
    // Goes on below objects of other scopes too, since a line may put its own objects inside a
    // used template.
    CollectNames(child, scope, names);
  }
}

}  // namespace

Node* FindNode(Node& from, std::string_view name, int scope) {
  for (Node& child : from.children) {
    // The start itself is not compared, only what lies below it; the first in document order wins.
    if (child.scope == scope && child.name == name) return &child;
    if (Node* found = FindNode(child, name, scope)) return found;
  }
  return nullptr;
}

void Designer::Report(const Place& place, std::string text) {
  problems_.push_back({std::string(place.file), place.line, std::move(text)});
}

bool Designer::Run(std::string_view name, Design& design) {
  const std::vector<Line>* lines = files_.Find(name);
  if (lines == nullptr) return false;
  const Place top{lines->empty() ? Place() : lines->front().place};
  if (lines->empty() || lines->front().role != Line::Role::Object) {
    Report(top, fmt::format("template \"{}\" has no object", name));
    return false;
  }
  if (lines->size() > 1) {
    Report((*lines)[1].place, "a template has one object at the left edge; indent this line");
  }
  open_.emplace_back(name);
  const Line& line = lines->front();
  // Numbers start anew in each template: 0 is its own scope, so the next free one is 1. The outer
  // count is put back below, after this template's count went into the design.
  const int outer_scopes = std::exchange(scopes_, 1);
  const bool made = Expand(line, 0, design.root, At::Root);
  if (made) PutClass(name, line, design.root);
  if (made && line.name != name && !line.name.empty()) {
    Report(line.place, fmt::format("the first object is named like the template, \"{}\"", name));
  }
  design.root.name = name;
  design.scopes = std::exchange(scopes_, outer_scopes);
  // Reached also when Expand failed; otherwise the name would stay and a later use would look like
  // a loop.
  open_.pop_back();
  return made;
}

bool Designer::Expand(const Line& line, int scope, Node& node, At at) {
  const bool root = at == At::Root;
  // Without this a template whose root is the class of the same name would be reported as building
  // on itself.
  const bool own_class = root && line.kind == open_.back();  // `Slider Slider` builds on the class
  const Kind* kind = Kind::Find(line.kind);
  const bool has_template = !own_class && files_.Find(line.kind) != nullptr;
  if (has_template) {
    if (std::find(open_.begin(), open_.end(), line.kind) != open_.end()) {
      Report(line.place, fmt::format("\"{}\" builds on itself: {} > {}", line.kind,
                                     fmt::join(open_, " > "), line.kind));
      return false;
    }
    Design used;
    if (!Run(line.kind, used)) return false;
    node = std::move(used.root);
    if (root) {
      // The base's names are this template's own, too.
      scopes_ = used.scopes;
      node.inner = 0;
    } else {
      // Moves the template's numbers to a free block. With scopes_ at 3 and a template that used
      // 2, its 0 and 1 become 3 and 4, and the next free number is 5.
      Shift(node, scopes_);
      node.inner = scopes_;
      scopes_ += used.scopes;
    }
    // Set before the line's own children are merged, so that these can't add objects directly to
    // the used template.
    node.closed = true;
  } else if (kind != nullptr) {
    node.parts.push_back({kind, {}, scope, line.place});
  } else if (line.kind != "Box") {
    std::vector<std::string_view> known = files_.Names();
    for (const auto& [name, one] : Kind::All()) known.push_back(name);
    Report(line.place, fmt::format("there is no widget, class or template \"{}\"{}", line.kind,
                                   Hint(line.kind, known)));
    return false;
  }
  // The newest kind goes first. A template Danger whose root is a Button gives Danger, Button, and
  // ApplyStyles tries styles in that order.
  node.kinds.insert(node.kinds.begin(), line.kind);
  node.name = line.name;
  node.scope = scope;
  node.sample = line.sample;
  node.place = line.place;
  ApplyStyles(line.style, line.place, node);
  Merge(line, scope, node);
  return true;
}

// What the theme says of the kind itself, then of the style, then the line's own words.
void Designer::ApplyStyles(const std::string& style, const Place& place, Node& node) {
  const auto apply = [&](const Line& look) {
    // Objects that a style brings along lie inside, like those of a template.
    if (node.inner < 0) node.inner = scopes_++;
    // Opened for the moment because MergeChild refuses new objects in a closed node, and a style
    // may bring some.
    const bool closed = std::exchange(node.closed, false);
    Merge(look, node.inner, node);
    node.closed = closed;
  };
  // Only the front kind is asked: those behind it got their look when their own template was
  // expanded.
  if (const Line* look = files_.FindStyle(node.kinds.front(), "")) apply(*look);
  if (style.empty()) return;
  for (const std::string& kind : node.kinds) {
    // The first kind that has the style ends the search; styles of the same name on later kinds
    // are not added.
    if (const Line* look = files_.FindStyle(kind, style)) return apply(*look);
  }
  std::vector<std::string_view> known;
  for (const std::string& kind : node.kinds) {
    for (const std::string_view name : files_.Styles(kind)) known.push_back(name);
  }
  Report(place, fmt::format("the theme has no style \"{}.{}\"{}", node.kinds.front(), style,
                            Hint(style, known)));
}

// With the texts that its value names.
Word Designer::Read(const Setting& setting, int scope) {
  Word word{setting, scope};
  const std::vector<std::string_view> names = NamedTexts(setting.value);
  for (auto name = names.rbegin(); name != names.rend(); ++name) {  // so that places stay
    if (const auto text = files_.TextNamed(*name)) {
      // The name is a view into the setting's value without its @, hence the step back by one. In
      // "Hi @user!" it starts at 4, so 5 characters from 3 are replaced. Going from the last name
      // to the first keeps the earlier offsets valid.
      const auto at = static_cast<size_t>(name->data() - setting.value.data());
      word.value.replace(at - 1, name->size() + 1, *text);
    } else {
      Report(setting.place, fmt::format("there is no text or row \"@{}\"", *name));
    }
  }
  return word;
}

void Designer::Merge(const Line& line, int scope, Node& node) {
  for (const Setting& setting : line.settings) SetWord(node.words, Read(setting, scope));
  // In written order: a change finds only objects that are there already, so it must follow the
  // line that adds them.
  for (const Line& child : line.children) MergeChild(child, scope, node);
}

void Designer::MergeChild(const Line& line, int scope, Node& node) {
  if (line.role == Line::Role::Component) {
    const Kind* kind = Kind::Find(line.kind);
    if (kind == nullptr) {
      std::vector<std::string_view> known;
      for (const auto& [name, one] : Kind::All()) known.push_back(name);
      Report(line.place,
             fmt::format("there is no class \"{}\"{}", line.kind, Hint(line.kind, known)));
      return;
    }
    Part part{kind, {}, scope, line.place};
    for (const Setting& setting : line.settings) SetWord(part.words, Read(setting, scope));
    node.parts.push_back(std::move(part));
    for (const Line& child : line.children)
      Report(child.place, "a component has no objects below it");
    return;
  }
  if (line.role == Line::Role::Change) {
    // Names inside the used template or style go first, then those of the node's own scope, then
    // those of the line.
    Node* found = node.inner >= 0 ? FindNode(node, line.name, node.inner) : nullptr;
    if (found == nullptr) found = FindNode(node, line.name, node.scope);
    if (found == nullptr) found = FindNode(node, line.name, scope);
    // Keeps the line's scope, so that words and objects written here still use the names of the
    // template they stand in.
    if (found != nullptr) return Merge(line, scope, *found);
    std::vector<std::string_view> known;
    CollectNames(node, node.inner >= 0 ? node.inner : node.scope, known);
    Report(line.place, fmt::format("\"{}\" has no object \"{}\"{}",
                                   node.kinds.empty() ? node.name : node.kinds.front(), line.name,
                                   Hint(line.name, known)));
    return;
  }
  if (node.closed) {
    Report(line.place,
           fmt::format("\"{}\" is a template and takes new objects only through \"in\"; is this "
                       "line too deep?",
                       node.kinds.front()));
    return;
  }
  Node child;
  if (!Expand(line, scope, child, At::Below)) return;
  child.many = line.many;
  // Expanded once, then copied: for a count of 3 the copies get 0 and 1, and the node itself is
  // moved in as 2. All share the same scope numbers, so a name inside means the same in each copy.
  for (int i = 0; i + 1 < line.count; ++i) {
    child.index = i;
    node.children.push_back(child);
  }
  child.index = line.count - 1;
  node.children.push_back(std::move(child));
}

// The class named like the template goes on its root: in place of the base's class when it derives
// from it, else before what is there: its operations come first.
void Designer::PutClass(std::string_view name, const Line& line, Node& root) {
  const Kind* own = Kind::Find(name);
  // Nothing to do without such a class, or when Expand has put it there because the line names it.
  if (own == nullptr || line.kind == name) return;
  // An object is needed to ask whether the class derives from a base, as the binding tests a
  // component, not a kind.
  const std::unique_ptr<Component> example = own->make();
  for (Part& part : root.parts) {
    for (const Binding& binding : AllBindings()) {
      if (binding.kind != part.kind || !binding.is(*example)) continue;
      // The part keeps its position and its words; only kind and place change. The old ones go to
      // bases, where Builder looks up which template to blame for a missing field.
      part.bases.emplace_back(std::exchange(part.kind, own), std::exchange(part.place, line.place));
      return;
    }
  }
  root.parts.insert(root.parts.begin(), {own, {}, 0, line.place});
}

}  // namespace view
