/*
 * Turns a name, path, text or position into objects and places on the screen, and lists what can
 * be seen. AllVisible searches the active tree through FindAll and Walk; FindVisible takes its
 * first match, while SpotFor tries the matches in turn with SpotOn. When nothing visible matches,
 * WhyUnseen searches again, hidden objects included, for the reason. Nothing is cached, and the
 * pointers found are borrowed from the world. Inside, y counts from the bottom; positions typed in
 * and the rectangles of Describe count it from the top.
 */
#include "platform/shell/finder.h"

#include <charconv>

#include "platform/core/world.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/ui/pointers.h"
#include "platform/ui/screen.h"
#include "platform/ui/selectable.h"
#include "platform/ui/stage.h"

namespace shell {
namespace {

// Reads the object's own label only, so a search by text ends at the label and not at the button
// around it.
std::string TextOf(const Object& object) {
  if (const auto* label = object.Get<ui::Label>()) return text::PlainText(label->Text());
  return "";
}

// A word with a slash may be the tail of a path, but in whole names: "menu/settings" fits
// "page/HomeUI/menu/settings", "enu/settings" doesn't.
bool PathMatches(const Object& object, std::string_view what) {
  if (what.find('/') == std::string_view::npos) return object.Name() == what;
  const std::string path = PathOf(object);
  return path == what || path.ends_with("/" + std::string(what));
}

// Front first: later siblings and children are drawn over what came before.
template <class Visit>
void Walk(const Object& object, const Visit& visit) {
  if (!object.IsActive()) return;
  const auto& children = object.Children();
  for (size_t i = children.size(); i-- > 0;) Walk(*children[i], visit);
  visit(object);
}

// The scenes go backwards too, so the list is the exact reverse of the tree's order; the numbering
// in AllVisible relies on that.
template <class Matches>
std::vector<const Object*> FindAll(const Matches& matches) {
  std::vector<const Object*> found;
  const auto& scenes = World::Instance().Scenes();
  for (size_t i = scenes.size(); i-- > 0;) {
    Walk(*scenes[i], [&](const Object& object) {
      if (matches(object) && IsVisible(object)) found.push_back(&object);
    });
  }
  return found;
}

// What stands before " #3", and the 3; 0 when there is no such number.
std::pair<std::string_view, int> SplitNumber(std::string_view what) {
  // Digits have to fill the rest: "cells #3" gives "cells" and 3, while "cells #0", "cells #3a" or
  // a number too big for an int stay whole, with 0.
  const size_t mark = what.rfind(" #");
  int number = 0;
  if (mark == std::string_view::npos) return {what, 0};
  const char* end = what.data() + what.size();
  const auto read = std::from_chars(what.data() + mark + 2, end, number);
  if (read.ec != std::errc() || read.ptr != end || number < 1) return {what, 0};
  return {what.substr(0, mark), number};
}

// By name or path; else by text; else by a part of one.
std::vector<const Object*> AllVisible(std::string_view what) {
  if (const auto numbered = SplitNumber(what); numbered.second > 0) {
    const auto number = static_cast<size_t>(numbered.second);
    const auto all = FindAll([&](const Object& object) {
      const auto* widget = object.Get<ui::Selectable>();
      return PathMatches(object, numbered.first) && widget != nullptr && widget->CanBeTapped();
    });
    if (all.size() < number) return {};
    // The count runs from the end of the list: of three cells, "#1" is all[2] and "#3" is all[0].
    return {all[all.size() - number]};  // the last one lies in front
  }
  auto found = FindAll([&](const Object& object) { return PathMatches(object, what); });
  if (found.empty()) found = FindAll([&](const Object& object) { return TextOf(object) == what; });
  // A part of a text is the last resort, and needs three bytes or more, as a shorter one would
  // turn up inside many unrelated texts.
  if (found.empty() && what.size() > 2) {
    found = FindAll(
        [&](const Object& object) { return TextOf(object).find(what) != std::string::npos; });
  }
  return found;
}

// "640,100" on a screen 720 high becomes 640, 620. Words without a comma, or with a space after
// it, give nothing, so SpotFor searches for them instead.
std::optional<Vec2> ReadPosition(std::string_view text) {
  const size_t comma = text.find(',');
  if (comma == std::string_view::npos) return std::nullopt;
  int x = 0, y = 0;
  const char* end = text.data() + text.size();
  const auto first = std::from_chars(text.data(), text.data() + comma, x);
  const auto second = std::from_chars(text.data() + comma + 1, end, y);
  if (first.ec != std::errc() || second.ec != std::errc() || second.ptr != end) return std::nullopt;
  // People read pictures from the top.
  return Vec2{static_cast<float>(x), static_cast<float>(ui::Screen::Instance().height - y)};
}

Rect ScreenRectOf(const Object& object) {
  return ui::Stage::Instance().ScreenRectOf(object);
}

// Unlike Walk this enters inactive branches and doesn't ask about visibility, since it looks for
// what the ordinary search passed over.
const Object* FindAny(const Object& object, std::string_view what) {
  if (PathMatches(object, what) || TextOf(object) == what) return &object;
  for (const auto& child : object.Children()) {
    if (const Object* found = FindAny(*child, what)) return found;
  }
  return nullptr;
}

// Whether one object is drawn before another that is none of its own: it can't cover that.
bool LiesUnder(const Object& object, const Object& other) {
  // Both lists run from the object up to its root, so equal ends are shared ancestors. Once those
  // are dropped, the last entries are the branches where the two part, and their sibling order
  // decides: what is in child 0 lies under what is in child 1. If one object is an ancestor of the
  // other, a list runs empty and the answer is false.
  std::vector<const Object*> ours, theirs;
  for (const Object* at = &object; at != nullptr; at = at->Parent()) ours.push_back(at);
  for (const Object* at = &other; at != nullptr; at = at->Parent()) theirs.push_back(at);
  while (!ours.empty() && !theirs.empty() && ours.back() == theirs.back()) {
    ours.pop_back();
    theirs.pop_back();
  }
  return !ours.empty() && !theirs.empty() &&
         ours.back()->SiblingIndex() < theirs.back()->SiblingIndex();
}

// Of something that FindVisible did not find.
std::string WhyUnseen(std::string_view what) {
  const Object* object = nullptr;
  for (const auto& scene : World::Instance().Scenes()) {
    if (object == nullptr) object = FindAny(*scene, what);
  }
  if (object == nullptr) return fmt::format("there is nothing named or reading \"{}\"", what);
  const std::string path = PathOf(*object);
  // The reasons follow the conditions of IsVisible, so what passes the first two can only fail at
  // the screen's bounds. The climb names the nearest inactive object, which may be an ancestor of
  // the one asked for.
  for (const Object* at = object; at != nullptr; at = at->Parent()) {
    if (!at->IsActiveSelf()) {
      return fmt::format("\"{}\" is hidden, as \"{}\" is not active", path, PathOf(*at));
    }
  }
  if (ui::CanvasGroup::AlphaOf(*object) <= 0) {
    const Rect rect = ScreenRectOf(*object);  // a screen below a dialog isn't drawn
    const std::vector<ui::Hit> hits = ui::HitsAt({rect.x + rect.w / 2, rect.y + rect.h / 2});
    if (!hits.empty() && LiesUnder(*object, *hits.front().object)) {
      return fmt::format("\"{}\" is covered by \"{}\"", path, PathOf(*hits.front().object));
    }
    return fmt::format("\"{}\" is transparent", path);
  }
  return fmt::format("\"{}\" lies outside the screen", path);
}

}  // namespace

Rect WholeScreen() {
  const ui::Screen& screen = ui::Screen::Instance();
  return {0, 0, static_cast<float>(screen.width), static_cast<float>(screen.height)};
}

// The loop stops short of the topmost ancestor, so a scene's name is left out of the paths of what
// it holds.
std::string PathOf(const Object& object) {
  std::string path = object.Name();
  for (const Object* at = object.Parent(); at != nullptr && at->Parent() != nullptr;
       at = at->Parent()) {
    path = fmt::format("{}/{}", at->Name(), path);
  }
  return path;
}

bool IsVisible(const Object& object) {
  if (!object.IsActive() || ui::CanvasGroup::AlphaOf(object) <= 0) return false;
  // Something must remain in both directions: an object that merely touches the screen's edge
  // can't be seen.
  const Rect seen = ScreenRectOf(object).Intersect(WholeScreen());
  return seen.w > 0 && seen.h > 0;
}

Object* FindVisible(std::string_view what) {
  const auto found = AllVisible(what);
  return found.empty() ? nullptr : const_cast<Object*>(found.front());
}

// An object that is switched off still goes through the places, because being covered at all of
// them is reported ahead of being off.
static Spot SpotOn(const Object& object) {
  const auto* widget = object.GetAbove<ui::Selectable>();
  const bool is_off = widget != nullptr && !widget->CanBeTapped();
  // A finger looks for a free place: the middle first, then around it.
  const Rect rect = ScreenRectOf(object).Intersect(WholeScreen());
  bool free = false;
  const Object* cover = nullptr;
  // Shares of the part that is on the screen: for a rectangle at 100, 200 of 80 by 40 the middle
  // is 140, 220 and the next place 140, 208.
  for (const Vec2 part : {Vec2{0.5f, 0.5f},
                          {0.5f, 0.2f},
                          {0.5f, 0.8f},
                          {0.2f, 0.5f},
                          {0.8f, 0.5f},
                          {0.1f, 0.1f},
                          {0.1f, 0.9f},
                          {0.9f, 0.1f},
                          {0.9f, 0.9f}}) {
    const Vec2 place = {rect.x + rect.w * part.x, rect.y + rect.h * part.y};
    const std::vector<ui::Hit> hits = ui::HitsAt(place);
    Object* const front = hits.empty() ? nullptr : hits.front().object;
    // The place is the object's own if nothing is hit there, or the hit is the object, something
    // within or around it, or something drawn beneath it.
    if (front == nullptr || front == &object || front->IsBelow(object) || object.IsBelow(*front) ||
        LiesUnder(*front, object)) {
      using ui::PointerTarget;
      constexpr unsigned kByFinger =
          PointerTarget::Press | PointerTarget::Click | PointerTarget::Drag;
      const bool is_deaf = front && ui::Pointers::Instance().IsDeaf(*front, place);
      // An uncovered place isn't enough, somebody has to take the finger there. If not, free
      // remembers that a cover isn't the reason.
      if (!is_off && !is_deaf && ui::FindTarget(front, kByFinger)) return {place, ""};
      free = true;
    } else if (cover == nullptr) {
      // The first cover is kept for the message, and the places begin at the middle.
      cover = front;
    }
  }
  if (free || cover == nullptr) {
    return {{},
            is_off ? fmt::format("\"{}\" is switched off", PathOf(object))
                   : fmt::format("nobody hears a finger on \"{}\"", PathOf(object))};
  }
  return {{}, fmt::format("\"{}\" is covered by \"{}\"", PathOf(object), PathOf(*cover))};
}

// A position is returned as it is, without a look at what lies there. If no candidate can be
// touched, the trouble of the front-most is told.
Spot SpotFor(std::string_view what) {
  if (const auto position = ReadPosition(what)) return {*position, ""};
  const auto candidates = AllVisible(what);
  if (candidates.empty()) return {{}, WhyUnseen(what)};
  std::string trouble;
  for (const Object* candidate : candidates) {
    Spot spot = SpotOn(*candidate);
    if (spot.trouble.empty()) return spot;
    if (trouble.empty()) trouble = std::move(spot.trouble);
  }
  return {{}, trouble};
}

json::Value::List Describe(const Object* below) {
  json::Value::List seen;
  const float height = static_cast<float>(ui::Screen::Instance().height);
  // Goes from the back to the front, the reverse of Walk. The lambda is handed itself as self, as
  // it can't call itself by name.
  const auto add = [&](auto&& self, const Object& object) -> void {
    if (!object.IsActive()) return;
    const std::string text = TextOf(object);
    const auto* widget = object.Get<ui::Selectable>();
    const bool tells = !text.empty() || widget != nullptr || object.Get<ui::Image>() != nullptr;
    if (tells && IsVisible(object)) {
      const Rect rect = ScreenRectOf(object);
      // The upper edge from the top: on a screen 720 high, a rectangle with y 600 and height 80
      // begins at 40.
      const float top = height - rect.y - rect.h;
      json::Value line;
      line.Set("name", PathOf(object));
      line.Set("at", json::Value::List{static_cast<int>(rect.x), static_cast<int>(top),
                                       static_cast<int>(rect.w), static_cast<int>(rect.h)});
      if (!text.empty()) line.Set("text", text);
      if (widget != nullptr) line.Set("tap", widget->CanBeTapped());
      seen.push_back(std::move(line));
    }
    // Children are visited even if the object itself isn't listed, as they may lie outside its
    // frame.
    for (const auto& child : object.Children()) self(self, *child);
  };
  if (below != nullptr) {
    add(add, *below);
  } else {
    for (const auto& scene : World::Instance().Scenes()) add(add, *scene);
  }
  return seen;
}

}  // namespace shell
