/*
 * Reads the words of a template from text and applies them to an object's placement or to a
 * widget's properties. SetObjectWord looks a word up in a table of setters. A setter returns false
 * for text it can't use, which becomes Fit::Unfit, while a word that isn't in the table gives
 * Fit::Unknown, so a caller can tell a bad value from a foreign word. Sizes go both into the
 * Transform's anchors and delta and into its LayoutWish. The setters start from the anchors they
 * find, so the order in which words are applied can matter.
 */
#include "platform/view/words.h"

#include "platform/view/properties.h"
#include "platform/view/source.h"
#include "platform/view/value.h"

namespace view {

namespace {

bool SetHidden(Object& object, std::string_view value) {
  bool hidden = false;
  if (!ReadText(value, hidden)) return false;
  object.SetActive(!hidden);
  return true;
}

// One side of `size`: "72", "*" for all of the parent's, "*-40" for 40 less.
bool SetSide(std::string_view text, float& anchor_min, float& anchor_max, float& delta,
             LayoutWish::Side& wish) {
  const bool star = !text.empty() && text.front() == '*';
  if (star) text.remove_prefix(1);
  delta = 0;
  // A bare "*" is finished with a delta of 0; whatever else is left must be a number. "*-40" reads
  // as -40, which on anchors from 0 to 1 means the parent's size less 40.
  if (!(star && text.empty()) && !ReadText(text, delta)) return false;
  wish = star ? LayoutWish::Side::Parent : LayoutWish::Side::Fixed;
  if (star) {
    anchor_min = 0;
    anchor_max = 1;
  } else if (anchor_min != anchor_max) {
    // A fixed side needs both anchors at one point, or its delta would be added to a stretched
    // span. Anchors that already meet stay where they are, so a corner chosen earlier by `at`
    // survives.
    anchor_min = anchor_max = 0.5f;
  }
  return true;
}

bool SetSize(Object& object, std::string_view value) {
  const std::vector<std::string_view> sides = SplitList(value);
  Transform& place = object.Place();
  Vec2 min = place.AnchorMin(), max = place.AnchorMax();
  LayoutWish wish = place.Wish();
  // Works on copies and writes them back only when both sides could be read, so a bad second side
  // leaves the object as it was.
  if (sides.size() != 2 || !SetSide(sides[0], min.x, max.x, wish.size.x, wish.width) ||
      !SetSide(sides[1], min.y, max.y, wish.size.y, wish.height)) {
    return false;
  }
  place.SetAnchors(min, max);
  place.SetSizeDelta(wish.size);
  place.SetWish(wish);
  return true;
}

// One side alone: the other follows from the content, or fills.
bool SetWidth(Object& object, std::string_view value) {
  Transform& place = object.Place();
  Vec2 min = place.AnchorMin(), max = place.AnchorMax(), delta = place.SizeDelta();
  LayoutWish wish = place.Wish();
  if (!SetSide(value, min.x, max.x, wish.size.x, wish.width)) return false;
  place.SetAnchors(min, max);
  // SetSide has put the new delta into the wish; the vertical delta is passed on unchanged.
  place.SetSizeDelta({wish.size.x, delta.y});
  place.SetWish(wish);
  return true;
}

bool SetHeight(Object& object, std::string_view value) {
  Transform& place = object.Place();
  Vec2 min = place.AnchorMin(), max = place.AnchorMax(), delta = place.SizeDelta();
  LayoutWish wish = place.Wish();
  if (!SetSide(value, min.y, max.y, wish.size.y, wish.height)) return false;
  place.SetAnchors(min, max);
  place.SetSizeDelta({delta.x, wish.size.y});
  place.SetWish(wish);
  return true;
}

// `grow`, or `grow=2` for twice the share of the others.
bool SetGrow(Object& object, std::string_view value) {
  LayoutWish wish = object.Place().Wish();
  // The wish is a copy, so a refused value leaves the object's own alone. A share of 0 passes, a
  // negative one doesn't.
  if (value == "yes") {
    wish.grow = 1;
  } else if (!ReadText(value, wish.grow) || wish.grow < 0) {
    return false;
  }
  object.Place().SetWish(wish);
  return true;
}

// "top-right,8,8": distances count inwards from the corner or edge, from the centre right and up.
bool SetAt(Object& object, std::string_view value) {
  const std::vector<std::string_view> parts = SplitList(value);
  if (parts.empty() || parts.size() > 3) return false;
  // Starts at the centre, and each name moves one axis: "top" alone gives 0.5, 1 and "top-right"
  // gives 1, 1. When two names share an axis, the last one wins.
  Vec2 point{0.5f, 0.5f};
  for (const std::string_view side : SplitList(parts[0], '-')) {
    if (side == "left") {
      point.x = 0;
    } else if (side == "right") {
      point.x = 1;
    } else if (side == "top") {
      point.y = 1;
    } else if (side == "bottom") {
      point.y = 0;
    } else if (side != "center") {
      return false;
    }
  }
  Vec2 distance;
  if (parts.size() > 1 && !ReadText(parts[1], distance.x)) return false;
  if (parts.size() > 2 && !ReadText(parts[2], distance.y)) return false;
  // At the right or top edge a positive distance has to point back inwards, so "top-right,8,8"
  // becomes -8, -8. At 0 and 0.5 the sign stays.
  if (point.x == 1) distance.x = -distance.x;
  if (point.y == 1) distance.y = -distance.y;

  Transform& place = object.Place();
  Vec2 min = place.AnchorMin(), max = place.AnchorMax();
  // An axis that is stretched keeps its anchors: after size=*,72 only the vertical ones move to
  // the point.
  if (min.x == max.x) min.x = max.x = point.x;
  if (min.y == max.y) min.y = max.y = point.y;
  place.SetPivot(point);
  place.SetAnchors(min, max);
  place.SetAnchoredPosition(distance);
  place.SetIgnored(true);
  return true;
}

// Over the whole parent; "fill=24" or "fill=left,top,right,bottom" leaves a margin.
bool SetFill(Object& object, std::string_view value) {
  object.Place().Stretch();
  object.Place().SetIgnored(true);
  if (value == "yes") return true;
  const std::vector<std::string_view> parts = SplitList(value);
  float edges[4];
  if (parts.size() != 1 && parts.size() != 4) return false;
  for (size_t i = 0; i < 4; ++i) {
    // A single number serves all four edges; otherwise each edge reads its own part.
    if (!ReadText(parts[parts.size() == 1 ? 0 : i], edges[i])) return false;
  }
  // The first pair is the lower left corner, the second the upper right, which moves inwards by
  // negative values. "fill=10,20,30,40" gives {10, 40} and {-30, -20}.
  object.Place().SetOffsets({edges[0], edges[3]}, {-edges[2], -edges[1]});
  return true;
}

bool SetPivot(Object& object, std::string_view value) {
  Vec2 pivot;
  if (!ReadText(value, pivot)) return false;
  object.Place().SetPivot(pivot);
  return true;
}

bool SetScale(Object& object, std::string_view value) {
  Vec2 scale;
  // Text that can't be read as a pair may still be one number, which then serves both axes.
  if (!ReadText(value, scale)) {
    if (!ReadText(value, scale.x)) return false;
    scale.y = scale.x;
  }
  object.Place().SetScale(scale);
  return true;
}

bool SetTurn(Object& object, std::string_view value) {
  float degrees = 0;
  if (!ReadText(value, degrees)) return false;
  object.Place().SetTurn(degrees);
  return true;
}

bool SetLayer(Object& object, std::string_view value) {
  int layer = LayerNamed(value);
  // A number is tried only after the names, so "UI" and "5" both lead to layer 5.
  if (layer < 0 && !ReadText(value, layer)) return false;
  object.SetLayer(layer);
  return true;
}

// Drawn before its siblings, wherever its line stands: what a style adds below a label.
bool SetBehind(Object& object, std::string_view value) {
  if (value == "yes") object.SetSiblingIndex(0);
  // "no" is a valid value that changes nothing; it doesn't undo an earlier "yes".
  return value == "yes" || value == "no";
}

// SetObjectWord searches this table and ObjectWords lists it in this order, so a new word needs a
// setter above and an entry here.
constexpr struct {
  std::string_view word;
  bool (*set)(Object& object, std::string_view value);
} kObjectWords[] = {
    {"size", SetSize},   {"at", SetAt},         {"fill", SetFill}, {"hidden", SetHidden},
    {"pivot", SetPivot}, {"scale", SetScale},   {"turn", SetTurn}, {"layer", SetLayer},
    {"width", SetWidth}, {"height", SetHeight}, {"grow", SetGrow}, {"behind", SetBehind},
};

}  // namespace

// Names must match exactly, including case: "ui" gives -1.
int LayerNamed(std::string_view name) {
  constexpr struct {
    std::string_view name;
    int layer;
  } kLayers[] = {{"Default", 0}, {"UI", 5}, {"ScreenOverlay", 8}, {"Reveal", 9}};
  for (const auto& known : kLayers) {
    if (known.name == name) return known.layer;
  }
  return -1;
}

Fit SetObjectWord(Object& object, std::string_view word, std::string_view value) {
  for (const auto& known : kObjectWords) {
    if (known.word == word) return known.set(object, value) ? Fit::Set : Fit::Unfit;
  }
  return Fit::Unknown;
}

// The views point to the string literals in the table, so they stay valid after the vector is
// gone.
std::vector<std::string_view> ObjectWords() {
  std::vector<std::string_view> words;
  for (const auto& known : kObjectWords) words.push_back(known.word);
  return words;
}

// Gives the same three answers for a widget, whose words come from the properties of its kind.
Fit SetWidgetWord(Component& component, std::string_view word, std::string_view value) {
  const Property* property = FindProperty(component.GetKind(), word);
  if (property == nullptr) return Fit::Unknown;
  return property->set(component, value) ? Fit::Set : Fit::Unfit;
}

std::vector<std::string_view> WidgetWords(const Kind& kind) {
  return PropertyWords(kind);
}

}  // namespace view
