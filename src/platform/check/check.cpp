/*
 * Finds faults in templates, pictures, sizes, class headers and quoted paths, and reports them as
 * problems with a file and a line. The template and picture checks walk the library's lines
 * recursively, the size check builds each template under a screen object and measures it, and the
 * checks of headers and paths read files as plain text, line by line. The first three end in
 * Sorted, which drops repeats; the text checks report in the order in which they meet things.
 * Pictures depend on an order of calls: atlases have to be loaded before sprites are looked up.
 */
#include "platform/check/check.h"

#include <fmt/format.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <set>

#include "platform/core/world.h"
#include "platform/draw/sprite.h"
#include "platform/files/files.h"
#include "platform/text/markup.h"
#include "platform/ui/canvas.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"
#include "platform/ui/selectable.h"
#include "platform/view/bind.h"
#include "platform/view/builder.h"
#include "platform/view/library.h"
#include "platform/view/names.h"
#include "platform/view/words.h"

namespace view {

namespace {

// Tags that need a closing partner. MarkupProblem passes over all others, so an unknown tag is no
// fault.
constexpr std::string_view kPairedTags[] = {"b", "i", "u", "color", "size", "link", "line-height"};

bool IsPaired(std::string_view tag) {
  return std::find(std::begin(kPairedTags), std::end(kPairedTags), tag) != std::end(kPairedTags);
}

void CheckMarkup(const std::vector<Line>& lines, std::vector<Problem>& problems) {
  for (const Line& line : lines) {
    for (const Setting& setting : line.settings) {
      // Each value is checked as rich text, whatever its word; one without tags gives an empty
      // answer.
      const std::string problem = MarkupProblem(setting.value);
      if (problem.empty()) continue;
      problems.push_back({std::string(setting.place.file), setting.place.line, problem});
    }
    CheckMarkup(line.children, problems);
  }
}

// Those that a template brings along.
void LoadPictures(const std::vector<Line>& lines) {
  for (const Line& line : lines) {
    for (const Setting& setting : line.settings) {
      if (line.kind == "Atlas" && setting.word == "pictures") {
        // Has to run over all templates before CheckPictures does, as FindSprite is asked there
        // about sprites from these atlases.
        draw::LoadAtlas("art/" + setting.value, files::Read);
      }
    }
    LoadPictures(line.children);
  }
}

bool HasArt(const std::string& name) {
  return files::Exists(fmt::format("art/{}.png", name));
}

void CheckPictures(const std::vector<Line>& lines, const std::vector<std::string_view>& known,
                   std::vector<Problem>& problems) {
  for (const Line& line : lines) {
    if (line.kind == "Pictures" && !HasArt(line.name)) {
      problems.push_back({std::string(line.place.file), line.place.line,
                          fmt::format("there are no pictures \"{}\"", line.name)});
    }
    for (const Setting& setting : line.settings) {
      const std::string& name = setting.value;
      if ((setting.word == "picture" || setting.word == "pictures") && !HasArt(name)) {
        problems.push_back({std::string(setting.place.file), setting.place.line,
                            fmt::format("there is no picture \"{}\"", name)});
      }
      // Applies to each word that ends in "sprite". An empty value passes, and so does a name of
      // which only the "-normal" picture exists: "button" is fine when there is "button-normal".
      if (!setting.word.ends_with("sprite") || name.empty() || draw::FindSprite(name) ||
          draw::FindSprite(name + "-normal")) {
        continue;
      }
      problems.push_back({std::string(setting.place.file), setting.place.line,
                          fmt::format("there is no picture \"{}\"{}", name, Hint(name, known))});
    }
    CheckPictures(line.children, known, problems);
  }
}

void CollectCalls(const std::vector<Line>& lines, std::set<std::string, std::less<>>& called) {
  for (const Line& line : lines) {
    for (const Setting& setting : line.settings) {
      // Takes every value for a list of calls, so words that are no operations get into the set
      // too. That does no harm, since UncalledOperations only asks whether an operation's name is
      // in it. "Open(3);Close" gives "Open" and "Close": without a parenthesis find returns npos
      // and substr keeps the whole piece.
      for (const std::string_view call : SplitList(setting.value, ';')) {
        called.emplace(call.substr(0, call.find('(')));
      }
    }
    CollectCalls(line.children, called);
  }
}

// Without the classes that only run with a game around them.
void KeepWidgets(Node& node) {
  // Works on the design before it is built, so the dropped parts are never made. A part stays when
  // WidgetWords has words for its kind.
  std::erase_if(node.parts, [](const Part& part) { return WidgetWords(*part.kind).empty(); });
  for (Node& child : node.children) KeepWidgets(child);
}

constexpr float kFinger = 64;
constexpr float kSlack = 1;      // of rounding
constexpr float kTouching = 12;  // a rim that no finger aims at

// Measures the objects of one built template. Run goes from parent to children and collects the
// widgets in taken_, so each pair is compared once, the later widget against the earlier. The
// origins and the problems are held by reference and have to outlive it.
class SizeCheck {
 public:
  SizeCheck(const Origins& origins, std::vector<Problem>& problems)
      : origins_(origins), problems_(problems) {}

  void Run(const Object& object) {
    // Leaves out the whole branch, not just this object.
    if (!object.IsActive()) return;
    const Vec2 size = object.Place().Size();
    const auto* widget = object.Get<ui::Selectable>();
    const auto* picture = object.Get<ui::Image>();
    // A widget whose own image takes no pointer cannot be tapped, so neither its size nor its
    // neighbours matter. One without an image still counts.
    const bool is_deaf = picture != nullptr && !picture->TakesPointer();
    if (widget != nullptr && widget->IsInteractable() && widget->IsEnabled() && !is_deaf) {
      // Either side is enough for a report: 63 x 63 passes, 200 x 62 does not.
      if (size.x < kFinger - kSlack || size.y < kFinger - kSlack) {
        Report(object, fmt::format("a finger needs {0} x {0} units, this has {1:.0f} x {2:.0f}",
                                   kFinger, size.x, size.y));
      }
      CheckNeighbours(object);
    }
    if (const auto* label = object.Get<ui::Label>(); label != nullptr && !label->Text().empty()) {
      const Rect text = label->Layout().Bounds();
      // A line also takes the room that most of its letters leave free.
      const float free = label->Style().size / 3;
      // Width gets only the slack for rounding, height a third of the letter size: with letters of
      // 30 a text may be 10 units higher than its place.
      if (text.w > size.x + kSlack || text.h > size.y + free) {
        Report(object,
               fmt::format("the text takes {:.0f} x {:.0f} units, there are {:.0f} x {:.0f}",
                           text.w, text.h, size.x, size.y));
      }
    }
    if (object.Get<ui::LayoutGroup>() != nullptr) CheckGroup(object);
    for (const auto& child : object.Children()) Run(*child);
  }

 private:
  // A widget may lie on a larger one whole, as a sign on its card, but not on a part of it. What
  // stands in panels of its own is left alone: mostly one panel takes the other's place.
  void CheckNeighbours(const Object& object) {
    // Corners are taken to world units, so that widgets under different parents can be compared.
    const Rect own = object.Place().LocalRect();
    const Vec2 low = object.Place().ToWorld() * Vec2{own.x, own.y};
    const Vec2 high = object.Place().ToWorld() * Vec2{own.x + own.w, own.y + own.h};
    const Rect taken{low.x, low.y, high.x - low.x, high.y - low.y};
    for (const auto& [other, rect] : taken_) {
      const Rect both = taken.Intersect(rect);
      // Both sides of the overlap have to exceed the rim. Buttons at x 0..100 and 90..190 share 10
      // units and pass; at 80..180 they share 20 and go on to the next tests. A widget below the
      // other in the tree passes too.
      if (both.w <= kTouching || both.h <= kTouching || object.IsBelow(*other)) continue;
      // The overlap equals one of the two only when that one lies wholly within the other.
      if (both == taken || both == rect) continue;
      // Two buttons in the same panel are compared; one in each of two sibling panels are not, as
      // neither lies below the other's parent.
      if (!object.IsBelow(*other->Parent()) && !other->IsBelow(*object.Parent())) continue;
      Report(object,
             fmt::format("covers {:.0f} x {:.0f} units of \"{}\"", both.w, both.h, other->Name()));
    }
    // Added after the loop, so that a widget is not compared with itself.
    taken_.emplace_back(&object, taken);
  }

  // Measures how far the children reach from the group's left edge to the right and from its top
  // edge down, with y growing upwards. In a group of 200 x 100 with its corner at 0, 0, a child of
  // 80 x 30 whose lower left corner is at 150, 20 reaches 230 to the right and 80 down, so the
  // width is reported. A group without children reaches 0 and passes.
  void CheckGroup(const Object& group) {
    const Vec2 size = group.Place().Size();
    Vec2 most{0, 0};
    for (const auto& child : group.Children()) {
      if (!child->IsActive() || child->Place().Wish().ignored) continue;
      const Rect rect = group.Place().LocalRect();
      const Vec2 at = group.Place().FromWorld(child->Place().WorldPosition());
      const Rect own = child->Place().LocalRect();
      most.x = std::max(most.x, at.x + own.x + own.w - rect.x);
      most.y = std::max(most.y, rect.y + rect.h - at.y - own.y);
    }
    if (most.x <= size.x + kSlack && most.y <= size.y + kSlack) return;
    // A side that fits shows the group's own size, so only the side that is too long differs in
    // the text.
    Report(group, fmt::format("the content takes {:.0f} x {:.0f} units, there are {:.0f} x {:.0f}",
                              std::max(most.x, size.x), std::max(most.y, size.y), size.x, size.y));
  }

  // What widgets made by themselves stands where the widget does.
  void Report(const Object& object, std::string text) {
    // Climbs to the nearest object that has an origin, as parts that a widget adds have none. When
    // no parent has one either, the problem gets an empty place.
    const Object* at = &object;
    while (at != nullptr && !origins_.contains(at)) at = at->Parent();
    const Place place = at ? origins_.at(at) : Place();
    problems_.push_back({std::string(place.file), place.line, std::move(text)});
  }

  const Origins& origins_;
  std::vector<Problem>& problems_;
  std::vector<std::pair<const Object*, Rect>> taken_;
};

// Keeps the first of all problems with the same Line() text, then orders them by file and line.
// Problems on the same line may come in any order, as std::sort does not keep it.
std::vector<Problem> Sorted(std::vector<Problem> found) {
  std::vector<Problem> problems;
  std::set<std::string> seen;
  for (Problem& problem : found) {
    if (seen.insert(problem.Line()).second) problems.push_back(std::move(problem));
  }
  std::sort(problems.begin(), problems.end(), [](const Problem& a, const Problem& b) {
    return std::tie(a.file, a.line) < std::tie(b.file, b.line);
  });
  return problems;
}

bool IsWordChar(char c) {
  // The cast is needed: isalnum is undefined for negative values, which a plain char can hold for
  // letters beyond ASCII.
  return std::isalnum(static_cast<unsigned char>(c)) != 0 || c == '_';
}

// The names that "Ref<Label> count, hint;" declares; others give none.
std::vector<std::string> DeclaredReferences(std::string_view line) {
  std::vector<std::string> names;
  const size_t begin = line.find_first_not_of(' ');
  if (begin == std::string_view::npos) return names;
  line.remove_prefix(begin);
  if (!line.starts_with("Ref<") && !line.starts_with("Refs<") && !line.starts_with("Maybe<")) {
    return names;
  }
  // Looks backwards from the first space, so that the outermost bracket of a nested type such as
  // "Refs<Ref<Label>>" ends the type.
  const size_t type_end = line.rfind('>', line.find(' '));
  const size_t end = line.find(';');
  if (type_end == std::string_view::npos || end == std::string_view::npos) return names;
  // A parenthesis before the semicolon means a function that returns a reference, not a field.
  if (line.find('(') < end) return names;
  std::string name;
  // The piece runs up to and including the semicolon, which is what ends the last name; without it
  // "hint" in "count, hint;" would be lost.
  for (const char c : line.substr(type_end + 1, end - type_end)) {
    if (IsWordChar(c)) {
      name += c;
    } else if (!name.empty()) {
      names.push_back(std::exchange(name, ""));
    }
  }
  return names;
}

// All sources beside a header: who fills a field that no template does stands there.
std::string SourcesBeside(const std::filesystem::path& header) {
  std::string text;
  // Takes the files of this one folder, not of those below it. The header itself is among them, so
  // a field that is set where it is declared counts as filled.
  for (const auto& entry : std::filesystem::directory_iterator(header.parent_path())) {
    if (!entry.is_regular_file()) continue;
    std::ifstream file(entry.path());
    text.append(std::istreambuf_iterator<char>(file), {});
  }
  return text;
}

// Whether code sets it: "name = ", "name[i] = ", "name(value)", "&Class::name", "name.Add(".
bool IsFilledByCode(std::string_view sources, std::string_view name) {
  for (size_t at = sources.find(name); at != std::string_view::npos;
       at = sources.find(name, at + 1)) {
    const std::string_view before = sources.substr(0, at);
    std::string_view after = sources.substr(at + name.size());
    // Only whole words count: "count" is not found in "discount" or "counts".
    if ((!before.empty() && IsWordChar(before.back())) || after.empty() ||
        IsWordChar(after.front())) {
      continue;
    }
    if (before.ends_with("::") || before.ends_with("exchange(")) return true;
    // Skips an index, so that "[i] = x" becomes " = x". Without a closing bracket npos + 1 is 0
    // and nothing is removed.
    if (after.front() == '[') after.remove_prefix(std::min(after.find(']') + 1, after.size()));
    // The spaces around the equals sign keep a comparison such as "name == other" from passing as
    // an assignment.
    for (const char* sign : {" = ", "(", "{", ".Add("}) {
      if (after.starts_with(sign)) return true;
    }
  }
  return false;
}

const Binding* FindBinding(std::string_view name) {
  for (const Binding& binding : AllBindings()) {
    if (binding.name == name) return &binding;
  }
  return nullptr;
}

}  // namespace

// Keeps the open tags on a stack and returns at the first fault. "<b><i>x</b>" fails at "</b>",
// since "i" is on top and has to close first.
std::string MarkupProblem(std::string_view text) {
  std::vector<std::string_view> open;
  for (size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at + 1)) {
    const size_t end = text.find('>', at);
    // A '<' without a '>' after it is plain text and ends the search; tags opened before it still
    // have to be closed.
    if (end == std::string_view::npos) break;
    std::string_view tag = text.substr(at + 1, end - at - 1);
    const bool closes = tag.starts_with('/');
    if (closes) tag.remove_prefix(1);
    // "color=red" gives the value "red" and, below, the tag "color". Without '=' the sum wraps to
    // 0 and the value is the whole tag, which stays within range.
    const std::string_view value = tag.substr(std::min(tag.find('=') + 1, tag.size()));
    tag = tag.substr(0, tag.find_first_of("= "));
    if (!IsPaired(tag)) continue;
    if (!closes) {
      // A value with a '{' in it is not judged as a colour, but its tag still has to be closed.
      if (tag == "color" && value.find('{') == value.npos && !text::IsColor(value)) {
        return fmt::format("there is no colour {}", value);
      }
      open.push_back(tag);
    } else if (open.empty() || open.back() != tag) {
      return fmt::format("</{}> closes nothing that is open there", tag);
    } else {
      open.pop_back();
    }
  }
  // Names the innermost open tag only: "<b><i>x" reports "i".
  return open.empty() ? "" : fmt::format("<{}> is never closed", open.back());
}

std::vector<Problem> CheckTemplates() {
  Library& library = Library::Instance();
  std::vector<Problem> found;
  for (const std::string& name : library.AllNames()) {
    for (Problem& problem : library.Check(name)) found.push_back(std::move(problem));
    CheckMarkup(*library.Find(name), found);
  }
  return Sorted(std::move(found));  // a fault in a base shows in all that build on it
}

std::vector<Problem> CheckPictures() {
  Library& library = Library::Instance();
  // A pass of its own over all templates, because one may show a sprite from an atlas that another
  // brings. The list of known names, from which hints are made, is taken after it for the same
  // reason.
  for (const std::string& name : library.AllNames()) LoadPictures(*library.Find(name));
  const std::vector<std::string_view> known = draw::SpriteNames();
  std::vector<Problem> problems;
  for (const std::string& name : library.AllNames()) {
    CheckPictures(*library.Find(name), known, problems);
  }
  CheckPictures(library.ThemeLines(), known, problems);
  return Sorted(std::move(problems));
}

std::vector<Problem> CheckSizes() {
  Library& library = Library::Instance();
  World& world = World::Instance();
  std::vector<Problem> problems;
  Object& screen = Object::Create("screen", world.Root());
  screen.Add<ui::Canvas>();
  for (const std::string& name : library.AllNames()) {
    Design design;
    // A template that cannot be read is left out here without a report.
    if (!library.Read(name, design)) continue;
    KeepWidgets(design.root);
    // What Build finds wrong goes into this list and is dropped; only sizes are reported here.
    std::vector<Problem> known;
    Origins origins;
    Object& root = screen.Adopt(Build(design, known, &origins));
    root.SetActive(true);
    world.Frame(0);
    world.Frame(0);
    // A new SizeCheck for each template, so that widgets of different templates are never
    // compared. It has to run before Destroy, as it reads the live objects and finds their origins
    // by address.
    SizeCheck(origins, problems).Run(root);
    root.Destroy();
  }
  screen.Destroy();
  return Sorted(std::move(problems));
}

std::vector<Problem> CheckForgottenFields(const std::string& headers) {
  namespace fs = std::filesystem;
  std::vector<Problem> problems;
  std::map<fs::path, std::string> sources;  // by folder, read when they are needed
  // With an error code, a folder that cannot be opened gives an empty walk, and so no problems,
  // instead of an exception.
  std::error_code error;
  for (const auto& entry : fs::recursive_directory_iterator(headers, error)) {
    if (entry.path().extension() != ".h") continue;
    std::ifstream file(entry.path());
    const Binding* binding = nullptr;
    int number = 0;
    for (std::string line; std::getline(file, line);) {
      ++number;
      // Only a class that starts in the first column counts. "class Label : public Widget" gives
      // "Label"; a class without a binding sets the pointer to null, so its fields are passed over
      // until the next class.
      if (line.starts_with("class ") || line.starts_with("struct ")) {
        const size_t begin = line.find(' ') + 1;
        binding = FindBinding(line.substr(begin, line.find_first_of(" :{;", begin) - begin));
      }
      // What stands deeper belongs to a struct within the class.
      if (binding == nullptr || line.starts_with("    ")) continue;
      for (const std::string& name : DeclaredReferences(line)) {
        // A member that the binding names can be filled by a template and needs no search in code.
        if (std::ranges::find(binding->members, name, &Member::name) != binding->members.end()) {
          continue;
        }
        // The first use of a folder makes an empty entry, which is then filled; later headers in
        // the same folder reuse the text.
        std::string& beside = sources[entry.path().parent_path()];
        if (beside.empty()) beside = SourcesBeside(entry.path());
        if (IsFilledByCode(beside, name)) continue;
        problems.push_back(
            {entry.path().generic_string(), number,
             fmt::format("UI_BIND({}) forgot \"{}\": nothing fills it", binding->name, name)});
      }
    }
  }
  return problems;
}

std::vector<Problem> CheckPaths(const std::string& folder) {
  static constexpr std::string_view kFolders[] = {
      "UI/", "art/", "Help/", "Intro/", "Music/", "Settings/", "Sounds/", "Texts/", "Tutorial/"};
  const std::vector<std::string> templates = Library::Instance().AllNames();
  // "UI/battle" has to be the template "battle". Other paths may be files as they stand or with an
  // ending added: "Sounds/recruit" is found as "Sounds/recruit.ogg".
  const auto is_there = [&templates](const std::string& path) {
    if (path.starts_with("UI/")) return std::ranges::count(templates, path.substr(3)) > 0;
    return std::ranges::any_of(std::array{"", ".json", ".ogg"}, [&path](const char* ending) {
      return files::Exists(path + ending);
    });
  };
  std::vector<Problem> problems;
  std::error_code error;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error)) {
    std::ifstream file(entry.path());
    int number = 0;
    for (std::string line; std::getline(file, line);) {
      ++number;
      // Each quote is tried as an opening one, closing ones too; what follows has to begin with
      // one of the folders to count.
      for (size_t at = line.find('"'); at != line.npos; at = line.find('"', at + 1)) {
        const std::string_view rest = std::string_view(line).substr(at + 1);
        const bool is_path = std::ranges::any_of(kFolders, [rest](std::string_view one) {
          // A folder's name alone, such as "art/", is only the beginning of a path and is not
          // looked up.
          return rest.starts_with(one) && !rest.substr(one.size()).starts_with('"');
        });
        const std::string path(is_path ? rest.substr(0, rest.find('"')) : "");
        // Others are put together as the game runs.
        if (!is_path || path.find('{') != path.npos || is_there(path)) continue;
        problems.push_back(
            {entry.path().generic_string(), number, fmt::format("there is no \"{}\"", path)});
      }
    }
  }
  return problems;
}

std::vector<std::string> UncalledOperations() {
  Library& library = Library::Instance();
  std::set<std::string, std::less<>> called;
  const std::vector<std::string> names = library.AllNames();
  for (const std::string& name : names) CollectCalls(*library.Find(name), called);
  std::vector<std::string> uncalled;
  for (const Binding& binding : AllBindings()) {
    // Classes without a template of the same name are left out, as no template of their own could
    // call them.
    if (std::find(names.begin(), names.end(), binding.name) == names.end()) continue;
    for (const Member& member : binding.members) {
      // A member without a signature is no operation, so nothing has to call it.
      if (member.signature == nullptr || called.contains(member.name)) continue;
      uncalled.push_back(fmt::format("{}::{}", binding.name, member.name));
    }
  }
  return uncalled;
}

}  // namespace view
