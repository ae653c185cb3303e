/*
 * Finds text in the drawn interface that is broken, shortened, cut, hanging out of its frame, or
 * in the way of other text or a button. Looker collects what is drawn, in drawing order, along
 * with the measured ink of each line of text; then it tests each line by itself, against later
 * lines and against the buttons. A piece's index is its depth, a higher one being drawn later, and
 * the tests for what hides what rest on that. Rectangles are in pixels from the lower left, and
 * the tolerances are multiplied by Unit.
 */
#include "platform/shell/faults.h"

#include "platform/shell/finder.h"
#include "platform/text/ink.h"
#include "platform/ui/canvas.h"
#include "platform/ui/excerpt.h"
#include "platform/ui/image.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"
#include "platform/ui/screen.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/selectable.h"
#include "platform/ui/stage.h"

namespace shell {
namespace {

constexpr float kFaint = 0.25f;   // what is seen less strongly disturbs nobody
constexpr float kPutAway = 2000;  // so far outside lies what a list keeps for later

// In units of the interface, so that all sizes of screens are measured alike.
float Unit() {
  // Pixels to one unit: 1080 pixels for 720 units give 1.5, so a tolerance of 2 units is 3 pixels
  // there.
  const ui::Screen& screen = ui::Screen::Instance();
  return static_cast<float>(screen.height) / screen.units.y;
}

// How far the one reaches beyond the other, at its worst side.
float Beyond(const Rect& inner, const Rect& outer) {
  // Zero or less means that inner lies within outer. Ink from 90 to 120 in a frame from 0 to 100
  // gives 20.
  return std::max({outer.x - inner.x, outer.y - inner.y, inner.x + inner.w - outer.x - outer.w,
                   inner.y + inner.h - outer.y - outer.h});
}

// A land that is dragged in all directions: a list is as wide or as high as its view.
bool IsOnMap(const Object& object) {
  for (const Object* at = &object; at != nullptr; at = at->Parent()) {
    const auto* view = at->Get<ui::ScrollView>();
    if (view == nullptr) continue;
    const Transform& land = view->Content().Place();
    // Equal anchors mean that the content is stretched to the view in neither direction. A list's
    // content is stretched in one, so its anchors differ there and the search goes on further up.
    if (land.AnchorMin() == land.AnchorMax()) return true;
  }
  return false;
}

// Placed by a group, or as large as what it stands in: not hung over its edge on purpose.
bool HoldsTo(const Object& child, const Object& parent) {
  const Transform& place = child.Place();
  if (parent.Get<ui::LayoutGroup>() != nullptr && !place.Wish().ignored) return true;
  // Anchors at the two opposite corners: the child grows and shrinks with its parent.
  return place.AnchorMin() == Vec2{0, 0} && place.AnchorMax() == Vec2{1, 1};
}

bool IsRelated(const Object& a, const Object& b) {
  return &a == &b || a.IsBelow(b) || b.IsBelow(a);
}

bool IsShown(ui::Graphic& graphic) {
  if (dynamic_cast<ui::TouchArea*>(&graphic) != nullptr) return false;
  auto* shape = dynamic_cast<ui::Shape*>(&graphic);
  // A shape whose mesh is empty draws nothing. Other kinds of graphic are taken as shown.
  return shape == nullptr || !shape->BuiltMesh().vertices.empty();
}

// One that is drawn over what lies below it, so that nothing of that is seen.
bool IsGround(ui::Graphic& graphic, float alpha) {
  if (alpha < 0.9f) return false;
  if (dynamic_cast<ui::RawImage*>(&graphic) != nullptr) return true;
  auto* image = dynamic_cast<ui::Image*>(&graphic);
  if (image == nullptr) return false;
  const draw::Sprite* sprite = image->GetSprite();
  if (sprite == nullptr) return IsShown(*image);  // one colour
  const draw::Edges& border = sprite->border;
  // A sprite counts only if it has borders, as frames that are stretched do. Any other, such as an
  // icon, may have gaps, so it is not taken to hide what lies below.
  return border.left + border.right > 0 || border.top + border.bottom > 0;
}

// Something drawn, from below to above.
struct Piece {
  const Object* object;
  const ui::Label* label = nullptr;
  bool is_button = false;
  bool is_ground = false;
  bool is_veil = false;  // lies over the whole screen, which shines through
  bool on_map = false;   // what moves under the finger may pass below anything
  Rect box;              // pixels
  Rect clip;             // what clips leave of the screen
};

struct Line {
  // An index into pieces_, not a pointer, because that vector still grows while lines are added.
  size_t piece;
  std::string text;
  Rect ink;
  bool cuts_word, shortened;
};

// Good for one Look, which moves the faults out. It holds bare pointers to objects and labels, so
// the interface must not change while it works.
class Looker {
 public:
  json::Value::List Look() {
    Collect();
    for (const Line& line : lines_) LookAt(line);
    // Lines stand in drawing order, so each pair comes up once with the lower one first. Buttons
    // are looked for among all pieces, since one may lie below the text or above it.
    for (size_t i = 0; i < lines_.size(); ++i) {
      for (size_t k = i + 1; k < lines_.size(); ++k) Compare(lines_[i], lines_[k]);
      for (size_t k = 0; k < pieces_.size(); ++k) CompareWithButton(lines_[i], k);
    }
    return std::move(faults_);
  }

 private:
  void Collect() {
    const Rect screen = WholeScreen();
    for (ui::Graphic* graphic : ui::Stage::Instance().InOrder()) {
      const Object& object = graphic->GetObject();
      const float alpha = ui::CanvasGroup::AlphaOf(object) * graphic->Alpha();
      if (alpha < kFaint) continue;
      Piece piece{&object};
      const ui::Canvas* root = ui::Canvas::RootOf(object);
      piece.on_map = root == nullptr || root->IsInScene() || IsOnMap(object);
      piece.clip = ClipOf(object).Intersect(screen);
      piece.box = ui::Stage::Instance().ScreenRectOf(object);
      piece.label = dynamic_cast<const ui::Label*>(graphic);
      if (piece.label == nullptr) {
        // Only what is not text is dropped when out of sight. A line that is cut off entirely must
        // stay, or LookAtEdges could not report it.
        const Rect seen = piece.box.Intersect(piece.clip);
        if (seen.w <= 0 || seen.h <= 0) continue;
        if (!IsShown(*graphic)) continue;
        piece.is_button = object.Get<ui::Selectable>() != nullptr;
        piece.is_ground = IsGround(*graphic, alpha);
        // Such as a half transparent layer that dims the screen behind a dialog: it hides nothing,
        // but what lies below it is not meant to be read now.
        piece.is_veil = !piece.is_ground && seen == screen;
      }
      // Must come before AddLines, which takes the last piece as the one its lines belong to.
      pieces_.push_back(piece);
      if (piece.label != nullptr) AddLines(*piece.label);
    }
  }

  void AddLines(const ui::Label& label) {
    const Object& object = label.GetObject();
    const std::string text = text::PlainText(label.Text());
    // Outside a canvas, the ink is measured in the label's own scale and must be brought to that
    // of the scene first.
    const float unit = object.GetAbove<ui::Canvas>() != nullptr ? 1 : label.SceneUnit();
    for (const text::InkLine& line :
         text::InkOf(label.Text(), label.Style(), object.Place().LocalRect())) {
      const Rect ink{line.ink.x * unit, line.ink.y * unit, line.ink.w * unit, line.ink.h * unit};
      lines_.push_back({pieces_.size() - 1, text, ui::Stage::Instance().ScreenRectOf(object, ink),
                        line.cuts_word, line.shortened});
    }
  }

  // The screen's part that the clips above leave.
  static Rect ClipOf(const Object& object) {
    // So large that it stands for no clip at all; each clip found on the way up makes it smaller.
    Rect clip{-1e6f, -1e6f, 2e6f, 2e6f};
    const Object* from = &object;
    for (const Object* at = &object; at != nullptr; at = at->Parent()) {
      // An object's own clip holds for what is below it, not for itself.
      const auto* own = at == from ? nullptr : at->Get<ui::Clip>();
      if (own != nullptr && own->IsEnabled()) {
        clip = clip.Intersect(ui::Stage::Instance().ScreenRectOf(*at));
      }
      // A canvas with its own sorting ends the search: clips further up are not counted, while one
      // on the canvas itself has just been.
      if (const auto* canvas = at->Get<ui::Canvas>(); canvas && canvas->HasSorting()) break;
    }
    return clip;
  }

  // Whether something drawn later hides the point of a piece.
  bool IsHidden(size_t piece, Vec2 point) const {
    // A point that is clipped away is as unseen as one that is covered.
    if (!pieces_[piece].clip.Contains(point)) return true;
    for (size_t i = piece + 1; i < pieces_.size(); ++i) {
      const Piece& over = pieces_[i];
      if (over.is_ground && over.box.Contains(point) && over.clip.Contains(point)) return true;
    }
    return false;
  }

  bool IsVeiled(size_t from, size_t to) const {
    // The piece at from is included, the one at to is not.
    for (size_t i = from; i < to; ++i) {
      if (pieces_[i].is_veil) return true;
    }
    return false;
  }

  // How much of a line is seen, in quarters.
  int Shown(const Line& line) const {
    int shown = 0;
    for (const float part : {0.1f, 0.37f, 0.63f, 0.9f}) {
      const Vec2 point{line.ink.x + line.ink.w * part, line.ink.y + line.ink.h / 2};
      shown += IsHidden(line.piece, point) ? 0 : 1;
    }
    return shown;
  }

  void LookAt(const Line& line) {
    const Piece& piece = pieces_[line.piece];
    if (piece.on_map || IsVeiled(line.piece, pieces_.size())) return;
    const bool is_shown = Shown(line) > 0;
    if (line.cuts_word && is_shown) Add(line, "broken", "a word is broken in two");
    // Text with an Excerpt is tested for broken words only; being shortened or cut is no fault
    // there.
    if (piece.object->Get<ui::Excerpt>() != nullptr) return;
    if (line.shortened && is_shown) Add(line, "shortened", "has no room for all its letters");
    LookAtEdges(line, is_shown);
    if (is_shown) LookAtFrame(line);
  }

  // Cut by the screen, or by a clip that can't be scrolled.
  void LookAtEdges(const Line& line, bool is_shown) {
    const Object& object = *pieces_[line.piece].object;
    const float unit = Unit();
    // Goes outwards from clip to clip, and the first one that the line reaches beyond decides.
    // Only a line that lies within all of them is measured against the screen.
    for (const Object* at = object.Parent(); at != nullptr; at = at->Parent()) {
      const auto* clip = at->Get<ui::Clip>();
      if (clip == nullptr || !clip->IsEnabled()) continue;
      const Rect frame = ui::Stage::Instance().ScreenRectOf(*at);
      const auto* view = at->Get<ui::ScrollView>();
      // How far the view can scroll in each direction. Without a view it stays zero, so an
      // overhang of more than 2 units is a fault at once.
      const Vec2 room = view != nullptr ? view->Room() : Vec2{};
      const float across =
          std::max(frame.x - line.ink.x, line.ink.x + line.ink.w - frame.x - frame.w);
      const float down =
          std::max(frame.y - line.ink.y, line.ink.y + line.ink.h - frame.y - frame.h);
      if (std::max(across, down) > kPutAway * unit) return;
      if (across > 2 * unit && room.x <= 0) {
        return Add(line, "cut", "is cut by its frame's side, and nothing scrolls", at);
      }
      if (down > 2 * unit && room.y <= 0) {
        return Add(line, "cut", "is cut by its frame, and nothing scrolls", at);
      }
      // A fading edge shows that the list goes on, so text that is cut there passes.
      const draw::Edges& fade = clip->fade;
      const bool fades = fade.left + fade.top + fade.right + fade.bottom > 0;
      if ((across > 2 * unit || down > 2 * unit) && is_shown && !fades) {
        return Add(line, "cut", "is cut where its list does not fade", at);
      }
      if (across > 0 || down > 0) return;  // the list is scrolled
    }
    if (Beyond(line.ink, WholeScreen()) > 2 * unit) Add(line, "outside", "hangs out of the screen");
  }

  // The nearest frame that the text stands in, and those around it that should have room for it.
  void LookAtFrame(const Line& line) {
    const Object* child = pieces_[line.piece].object;
    bool nearest = true;
    for (const Object* at = child->Parent(); at != nullptr; child = at, at = at->Parent()) {
      // The nearest frame is judged however the text is placed in it. Beyond that, the walk goes
      // on only while each child is bound to its parent, since a loose one may hang over the edge
      // on purpose.
      if (!nearest && !HoldsTo(*child, *at)) return;
      // From a clip outwards, LookAtEdges is in charge.
      if (const auto* clip = at->Get<ui::Clip>(); clip && clip->IsEnabled()) return;
      auto* image = at->Get<ui::Image>();
      if (image == nullptr || !image->IsActiveAndEnabled()) continue;
      if (!IsGround(*image, image->Alpha())) continue;
      const Rect frame = ui::Stage::Instance().ScreenRectOf(*at);
      const Rect inside = line.ink.Intersect(frame);
      if (nearest && (inside.w <= 0 || inside.h <= 0)) return;  // written beside it
      if (Beyond(line.ink, frame) > 2 * Unit()) {
        return Add(line, "outside", "hangs out of its frame", at);
      }
      nearest = false;
    }
  }

  void Compare(const Line& below, const Line& above) {
    const Piece& one = pieces_[below.piece];
    const Piece& other = pieces_[above.piece];
    // Lines of one and the same label are not held against each other.
    if (one.object == other.object) return;
    const Rect both = below.ink.Intersect(above.ink);
    // Ink must overlap by 3 units both ways: at 1.5 pixels a unit, a strip 4 pixels high passes
    // and one of 5 counts.
    if (both.w < 3 * Unit() || both.h < 3 * Unit()) return;
    if (one.on_map && IsVeiled(below.piece, above.piece)) return;
    if (IsHidden(below.piece, both.Center()) || IsHidden(above.piece, both.Center())) return;
    // The upper line gets the blame, and the lower one is named as the other.
    Add(above, "on text", fmt::format("lies on \"{}\"", below.text), one.object);
  }

  void CompareWithButton(const Line& line, size_t index) {
    const Piece& button = pieces_[index];
    const Piece& text = pieces_[line.piece];
    if (!button.is_button || IsRelated(*button.object, *text.object)) return;
    if (text.on_map || button.on_map) return;
    const Rect both = line.ink.Intersect(text.clip).Intersect(button.box.Intersect(button.clip));
    if (both.w < 4 * Unit() || both.h < 4 * Unit()) return;
    if (Beyond(line.ink, button.box) <= 0) return;  // written on it
    // The text may be drawn before the button or after it. From here on, first is the lower of the
    // two and last the upper.
    const auto [first, last] = std::minmax(index, line.piece);
    if (IsVeiled(first, last) || IsHidden(last, both.Center())) return;
    // A ground between the two covers the lower one at that point, so they do not meet before the
    // player's eyes.
    for (size_t i = first + 1; i < last; ++i) {
      if (pieces_[i].is_ground && pieces_[i].box.Contains(both.Center())) return;
    }
    Add(line, "on button", "lies partly on a button, or under it", button.object);
  }

  void Add(const Line& line, std::string_view fault, std::string_view says,
           const Object* other = nullptr) {
    const float height = static_cast<float>(ui::Screen::Instance().height);
    const Rect& ink = line.ink;
    json::Value found;
    found.Set("fault", std::string(fault));
    found.Set("says", fmt::format("\"{}\" {}", line.text, says));
    found.Set("name", PathOf(*pieces_[line.piece].object));
    if (other != nullptr) found.Set("other", PathOf(*other));
    // Counted from the top, as Drag takes its Y: ink at 1000 with a height of 30 is reported at 50
    // on a screen 1080 high.
    found.Set("at",
              json::Value::List{static_cast<int>(ink.x), static_cast<int>(height - ink.y - ink.h),
                                static_cast<int>(ink.w), static_cast<int>(ink.h)});
    faults_.push_back(std::move(found));
  }

  std::vector<Piece> pieces_;
  std::vector<Line> lines_;
  json::Value::List faults_;
};

}  // namespace

json::Value::List FindFaults() {
  return Looker().Look();
}

}  // namespace shell
