/*
 * Draws the objects of the world and finds what lies under a point of the screen. Refresh flattens
 * the tree into lists: sheets, which hold the items of a canvas in drawing order, figures that
 * stand in the scene, and cameras. Drawing, hit search and InOrder all read these lists, so each
 * calls Refresh first. Canvases are fitted in the input phase; in the draw phase each camera draws
 * what it sees, and canvases without a camera follow on top. Meanwhile seen_ holds the visible
 * part of the world and narrows inside clips, and each graphic keeps notes of its last drawing for
 * the next one.
 */
#include "platform/ui/stage.h"

#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/ui/input.h"
#include "platform/ui/label.h"
#include "platform/ui/pointers.h"
#include "platform/ui/screen.h"
#include "platform/ui/selectable.h"

namespace ui {

namespace {

// Around a figure in the world, without regard to what rounding does.
[[gnu::always_inline]] inline Rect Around(const Rect& rect, const Affine2& place) {
  const Vec2 center = place * rect.Center();
  // The absolute values make it right for turned and mirrored places: 100 by 20 turned by a right
  // angle gives 0 * 100 + 1 * 20 = 20 across and 100 up.
  const float w = std::abs(place.a) * rect.w + std::abs(place.c) * rect.h;
  const float h = std::abs(place.b) * rect.w + std::abs(place.d) * rect.h;
  return {center.x - w / 2, center.y - h / 2, w, h};
}

// How a plainly drawn figure is coloured; other materials can change from frame to frame.
using Tone = Graphic::Tone;
Tone ToneOf(const draw::Material* material, bool grey) {
  using Kind = draw::Material::Kind;
  const Kind kind = material ? material->kind : Kind::Normal;
  // Relies on the order of Kind: whatever comes after Grey is Other, as is any blend but the
  // normal one.
  if (kind > Kind::Grey || (material && material->blend != draw::Blend::Normal)) return Tone::Other;
  return grey || kind == Kind::Grey ? Tone::Grey : Tone::Own;
}

[[gnu::always_inline]] inline bool Meets(const Rect& a, const Rect& b) {
  // Rectangles that only touch don't meet.
  return a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
}

}  // namespace

Stage& Stage::Instance() {
  return World::Instance().Part<Stage>();
}

Stage::Stage() {
  World::Instance().Part<Pointers>();
  World::Instance().AddStep(Phase::Input, [this] { FitCanvases(); });
  World::Instance().AddStep(Phase::Draw, [this] { DrawFrame(); });
}

Stage::Part Stage::PartOf(const Component& component) {
  // Kept in the kind, which its components share, so the casts below are not repeated for each
  // component. 0 means not looked up yet.
  const uint8_t known = component.GetKind().drawn_as;
  if (known != 0) return static_cast<Part>(known);
  const Part part = dynamic_cast<const Graphic*>(&component)       ? Part::Graphic
                    : dynamic_cast<const CanvasGroup*>(&component) ? Part::Group
                    : dynamic_cast<const Clip*>(&component)        ? Part::Clip
                    : dynamic_cast<const Selectable*>(&component)  ? Part::Face
                    : dynamic_cast<const Canvas*>(&component)      ? Part::Canvas
                    : dynamic_cast<const Camera*>(&component)      ? Part::Camera
                                                                   : Part::None;
  component.GetKind().drawn_as = static_cast<uint8_t>(part);
  return part;
}

void Stage::Refresh() {
  World& world = World::Instance();
  // Costs next to nothing while the tree is unchanged, so it can be called wherever the lists are
  // needed. They hold bare pointers into the tree and must not be used across a change without it.
  if (known_tree_ == world.TreeRevision()) return;
  known_tree_ = world.TreeRevision();
  // Only the count goes back: the sheets stay, and their item lists keep their memory.
  sheet_count_ = 0;
  figures_.clear();
  cameras_.clear();
  for (const auto& scene : world.Scenes()) Visit(*scene, -1);

  SortCameras();
  sorted_.clear();
  for (int i = 0; i < sheet_count_; ++i) {
    // Sheets in the scene are drawn among the figures by their depth, not here.
    if (!sheets_[static_cast<size_t>(i)].root->IsInScene()) sorted_.push_back(i);
  }
  std::sort(sorted_.begin(), sorted_.end(), [this](int a, int b) {
    const int first = sheets_[static_cast<size_t>(a)].canvas->Sorting();
    const int second = sheets_[static_cast<size_t>(b)].canvas->Sorting();
    // Equal sorting falls back to the order in the tree, which std::sort alone would not keep:
    // sortings 0, 5, 0 give the sheets 0, 2, 1.
    return first != second ? first < second : a < b;
  });
}

int Stage::AddSheet(Canvas& canvas, int above) {
  const auto index = static_cast<size_t>(sheet_count_++);
  if (index == sheets_.size()) sheets_.emplace_back();
  Sheet& sheet = sheets_[index];
  sheet.canvas = &canvas;
  // A sheet inside another shares its root, and the root decides which camera shows it.
  sheet.root = above < 0 ? &canvas : sheets_[static_cast<size_t>(above)].root;
  sheet.items.clear();
  // An entry without a graphic stands for a whole sheet, and takes its depth from the object of
  // the canvas.
  if (sheet.root->IsInScene()) {
    figures_.push_back({nullptr, static_cast<int>(index), &canvas.GetObject()});
  }
  return static_cast<int>(index);
}

// Groups hold for the object's own picture, too; clips and pressed buttons only for what is below.
void Stage::Visit(const Object& object, int sheet) {
  if (!object.IsActive()) return;
  // Looked up at each use: a visit to a child can make sheets_ grow, so no reference is held
  // across it.
  const auto items = [&]() -> std::vector<Item>& {
    return sheets_[static_cast<size_t>(sheet)].items;
  };
  bool holds_below = false;
  for (const auto& component : object.Components()) {
    if (!component->IsActiveAndEnabled()) continue;
    const Part part = PartOf(*component);
    if (part == Part::Canvas) {
      auto& canvas = static_cast<Canvas&>(*component);
      // The outermost canvas opens a sheet, one below it only if it sorts by itself. The number is
      // a copy, so siblings of this object stay on the sheet they were on.
      if (sheet < 0 || canvas.HasSorting()) sheet = AddSheet(canvas, sheet);
    } else if (part == Part::Camera) {
      cameras_.push_back(static_cast<Camera*>(component.get()));
    }
    holds_below = holds_below || part == Part::Clip || part == Part::Face;
  }
  const size_t first = sheet < 0 ? 0 : items().size();
  // The order of these three passes decides what an item covers: groups come before the pictures,
  // clips and faces after them.
  if (sheet >= 0) {
    for (const auto& component : object.Components()) {
      if (component->IsActiveAndEnabled() && PartOf(*component) == Part::Group) {
        items().push_back({Part::Group, component.get()});
      }
    }
  }
  for (const auto& component : object.Components()) {
    if (!component->IsActiveAndEnabled() || PartOf(*component) != Part::Graphic) continue;
    if (sheet >= 0) {
      items().push_back({Part::Graphic, component.get()});
    } else {
      // Without a canvas above, a graphic stands on its own: no group, clip or face is noted for
      // it.
      figures_.push_back({static_cast<Graphic*>(component.get()), -1, &object});
    }
  }
  if (holds_below && sheet >= 0) {
    for (const auto& component : object.Components()) {
      if (!component->IsActiveAndEnabled()) continue;
      const Part part = PartOf(*component);
      if (part == Part::Clip || part == Part::Face) items().push_back({part, component.get()});
    }
  }
  const size_t below = sheet < 0 ? 0 : items().size();
  for (const auto& child : object.Children()) Visit(*child, sheet);
  // The end is set once all below is listed. With a group at 4, a picture at 5, a clip at 6 and
  // three items below, it is 10: the group holds for 5 to 9, the clip for 7 to 9.
  for (size_t i = first; i < below; ++i) items()[i].end = static_cast<int>(items().size());
}

Camera* Stage::CameraOf(const Canvas& canvas) {
  Refresh();
  const uint32_t layer = LayerMask(canvas.GetObject().Layer());
  // Searched from the end, so that of several cameras seeing the layer the one with the greatest
  // depth wins.
  for (size_t i = cameras_.size(); i-- > 0;) {
    if ((cameras_[i]->mask & layer) != 0) return cameras_[i];
  }
  return nullptr;
}

Camera* Stage::CameraOf(const Object& object) {
  const Canvas* root = Canvas::RootOf(object);
  if (root != nullptr && !root->IsInScene()) return CameraOf(*root);
  Refresh();
  SortCameras();
  const uint32_t layer = LayerMask(root ? root->GetObject().Layer() : object.Layer());
  for (size_t i = cameras_.size(); i-- > 0;) {
    // A camera that draws into a target is passed over: its pixels are not those of the screen.
    if ((cameras_[i]->mask & layer) != 0 && !cameras_[i]->target) return cameras_[i];
  }
  return nullptr;
}

Rect Stage::ScreenRectOf(const Object& object) {
  return ScreenRectOf(object, object.Place().LocalRect());
}

Rect Stage::ScreenRectOf(const Object& object, const Rect& part) {
  const Camera* camera = CameraOf(object);
  const auto pixel = [&](Vec2 world) {
    return camera ? camera->ToScreen(world) : Screen::Instance().ToPixels(world);
  };
  const Affine2& place = object.Place().ToWorld();
  Vec2 low = pixel(place * Vec2{part.x, part.y}), high = low;
  // All four corners are needed, since under a turn any of them can be the lowest or the leftmost.
  for (const Vec2 corner : {Vec2{part.x, part.y + part.h},
                            {part.x + part.w, part.y + part.h},
                            {part.x + part.w, part.y}}) {
    const Vec2 point = pixel(place * corner);
    low = {std::min(low.x, point.x), std::min(low.y, point.y)};
    high = {std::max(high.x, point.x), std::max(high.y, point.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::vector<Graphic*> Stage::InOrder() {
  Refresh();
  SortCameras();
  if (!figures_.empty()) SortFigures();
  std::vector<Graphic*> graphics;
  const auto add = [&](const Sheet& sheet) {
    for (const Item& item : sheet.items) {
      if (item.part == Part::Graphic) graphics.push_back(static_cast<Graphic*>(item.component));
    }
  };
  // Follows the order of DrawFrame and DrawThrough, and has to change along with them. A figure
  // seen by two cameras is listed twice.
  for (const Camera* camera : cameras_) {
    for (const Figure& figure : figures_) {
      if ((camera->mask & LayerMask(figure.object->Layer())) == 0) continue;
      if (figure.graphic != nullptr) {
        graphics.push_back(figure.graphic);
      } else {
        add(sheets_[static_cast<size_t>(figure.sheet)]);
      }
    }
    for (const int index : sorted_) {
      const Sheet& sheet = sheets_[static_cast<size_t>(index)];
      if (CameraOf(*sheet.root) == camera) add(sheet);
    }
  }
  for (const int index : sorted_) {
    const Sheet& sheet = sheets_[static_cast<size_t>(index)];
    if (CameraOf(*sheet.root) == nullptr) add(sheet);
  }
  return graphics;
}

// All that lies on the screen goes up as far as the field in use needs, and comes back after it.
void Stage::RaiseForKeyboard() {
  constexpr float kMargin = 16, kPace = 14;  // units; a second's share
  Screen& screen = Screen::Instance();
  const float unit = static_cast<float>(screen.height) / screen.units.y;
  float wanted = 0;
  if (const Input::Keyboard& keyboard = Input::Instance().keyboard; keyboard.open) {
    // The field is measured where it stands now, already raised. Without taking that off, each
    // step up would change the goal itself.
    const float low = keyboard.field.y / unit - screen.raised;
    const float high = low + keyboard.field.h / unit;
    const float covered = screen.keyboard / unit;
    // With 300 units covered and a field 100 up it is 300 + 16 - 100 = 216. A field that is high
    // enough gives a negative number, which becomes 0 below.
    const float needed = covered + kMargin - low;
    // Of a field higher than the room above the keyboard the upper part is shown.
    if (covered > 0) wanted = std::max(0.0f, std::min(needed, screen.units.y - high));
  }
  // What a finger is on stays under it: its touch may have ended the writing.
  if (wanted < screen.raised && !Input::Instance().Touches().empty()) return;
  const float way = wanted - screen.raised;
  const bool near = std::abs(way) < 0.5f;
  // Each frame covers a share of what is left, which alone would never arrive, hence the jump
  // within half a unit. The share ends at 1, so that a long frame doesn't shoot past the goal.
  screen.raised =
      near ? wanted : screen.raised + way * std::min(1.0f, clocks::FrameSeconds() * kPace);
}

void Stage::FitCanvases() {
  Refresh();
  RaiseForKeyboard();
  for (const int index : sorted_) {
    const Sheet& sheet = sheets_[static_cast<size_t>(index)];
    // A sheet inside another canvas has its place there; only roots are fitted to the screen.
    if (sheet.canvas == sheet.root) sheet.root->FitScreen();
  }
}

void Stage::DrawFrame() {
  const Screen& screen = Screen::Instance();
  Refresh();
  SortCameras();

  constexpr Color kNothing{0x23, 0x14, 0x0F, 255};  // the buffers still hold an old frame
  canvas_.Begin(nullptr, screen.width, screen.height, {}, kNothing);
  // Counted by index, because DrawThrough calls Refresh, and a rebuilt list would leave an
  // iterator hanging.
  for (size_t i = 0; i < cameras_.size(); ++i) {
    Camera& camera = *cameras_[i];
    canvas_.Begin(camera.target.get(), screen.width, screen.height, camera.View(), camera.clear);
    DrawThrough(camera);
  }
  // Canvases that no camera sees lie on the screen itself.
  for (const int index : sorted_) {
    const Sheet& sheet = sheets_[static_cast<size_t>(index)];
    if (CameraOf(*sheet.root) != nullptr) continue;
    const Vec2 size = sheet.root->GetObject().Place().Size();
    canvas_.Begin(nullptr, screen.width, screen.height,
                  draw::CameraView({0, 0}, 0, size.y / 2, screen.width, screen.height));
    // The view is centred on 0, 0: a canvas of 1280 by 720 is seen from -640, -360.
    seen_ = {-size.x / 2, -size.y / 2, size.x, size.y};
    DrawSheet(sheet);
  }
  canvas_.Flush();
}

void Stage::DrawThrough(Camera& camera) {
  Refresh();
  const Vec2 size = camera.ViewSize();
  const Vec2 center = camera.GetObject().Place().WorldPosition();
  seen_ = {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
  if (camera.GetObject().Place().Turn() != 0) {
    // seen_ can't be turned, so it becomes a square that holds the view at any angle. A view of 16
    // by 9 reaches 25 each way, where its corners are only about 9.2 from the middle.
    const float reach = size.x + size.y;
    seen_ = {center.x - reach, center.y - reach, 2 * reach, 2 * reach};
  }
  if (!figures_.empty()) SortFigures();
  for (const Figure& figure : figures_) {
    if ((camera.mask & LayerMask(figure.object->Layer())) == 0) continue;
    if (figure.graphic == nullptr) {
      DrawSheet(sheets_[static_cast<size_t>(figure.sheet)]);
    } else {
      DrawGraphic(*figure.graphic, {}, figure.graphic->SceneUnit());
    }
  }
  // Canvases on the screen come after the figures and so cover them.
  for (const int index : sorted_) {
    const Sheet& sheet = sheets_[static_cast<size_t>(index)];
    if (CameraOf(*sheet.root) == &camera) DrawSheet(sheet);
  }
}

void Stage::SortCameras() {
  // An insertion sort: it keeps cameras of equal depth in the order of the tree and does little
  // when they are sorted already. It has to be called apart from Refresh, as a depth can change
  // while the tree doesn't.
  for (size_t i = 1; i < cameras_.size(); ++i) {
    for (size_t k = i; k > 0 && cameras_[k]->depth < cameras_[k - 1]->depth; --k) {
      std::swap(cameras_[k], cameras_[k - 1]);
    }
  }
}

// The farthest first. Most of them stand as they stood in the last frame.
void Stage::SortFigures() {
  int order = 0;
  for (Figure& figure : figures_) figure.z = figure.object->Place().WorldZ();
  const auto behind = [](const Figure& a, const Figure& b) { return a.z > b.z; };
  if (std::is_sorted(figures_.begin(), figures_.end(), behind)) return;
  // The present order breaks ties. Otherwise figures of equal depth could change places whenever
  // another one moves.
  for (Figure& figure : figures_) figure.order = order++;
  std::sort(figures_.begin(), figures_.end(), [](const Figure& a, const Figure& b) {
    return a.z != b.z ? a.z > b.z : a.order < b.order;
  });
}

void Stage::DrawSheet(const Sheet& sheet) {
  Light light;
  if (sheet.canvas != sheet.root) {
    // A sheet sorted apart is not drawn among the items around it, so the alpha of the groups
    // above is fetched here. The sink and grey of faces above don't reach it.
    light.alpha = CanvasGroup::AlphaOf(*sheet.canvas->GetObject().Parent());
  }
  DrawItems(sheet.items, 0, static_cast<int>(sheet.items.size()), light);
}

void Stage::DrawItems(const std::vector<Item>& items, int from, int to, Light light) {
  // Places are worked out some ahead: the processor does several of them at once, but would wait
  // for each that is drawn right after. That is a fifth of a frame in which all moves.
  constexpr int kAhead = 32;
  int settled = from;
  for (int i = from; i < to;) {
    // The jump to an item's end may go past what was settled; the next stretch then starts at i.
    if (i >= settled) {
      settled = std::min(i + kAhead, to);
      for (int k = i; k < settled; ++k) {
        items[static_cast<size_t>(k)].component->GetObject().Place().ToWorld();
      }
    }
    const Item& item = items[static_cast<size_t>(i)];
    if (item.part == Part::Graphic) {
      DrawGraphic(static_cast<Graphic&>(*item.component), light, 1);
      ++i;
      continue;
    }
    const Object& object = item.component->GetObject();
    Light below = light;
    Rect seen = seen_;
    if (item.part == Part::Group) {
      // Alphas multiply on the way down: 0.5 within 0.5 leaves 0.25.
      below.alpha *= std::clamp(static_cast<CanvasGroup&>(*item.component).alpha, 0.0f, 1.0f);
    } else if (item.part == Part::Face) {
      const auto& face = static_cast<Selectable&>(*item.component);
      // Scaled to world units, in which DrawAnew takes it off. Faces within faces add up.
      below.sink += face.SinkNow() * object.Place().ToWorld().d;
      below.alpha *= face.ContentAlpha();
      // A price too dear keeps its sign's colours: it says what is missing.
      below.grey = light.grey || face.IsGreyed() || face.ContentAlpha() < 1;
    } else {
      Rect area = Around(object.Place().LocalRect(), object.Place().ToWorld());
      // The clip sinks with the face it stands on, as its content does.
      area.y -= light.sink;
      const auto& clip = static_cast<const Clip&>(*item.component);
      const draw::Edges &fade = clip.fade, &beyond = clip.beyond;
      const float scale = object.Place().ToWorld().d;
      area = {area.x - beyond.left * scale, area.y - beyond.bottom * scale,
              area.w + (beyond.left + beyond.right) * scale,
              area.h + (beyond.top + beyond.bottom) * scale};
      // This only spares the drawing of what lies outside; the cutting itself is left to the
      // canvas.
      seen = seen_.Intersect(area);
      canvas_.PushClip(
          area, {fade.left * scale, fade.top * scale, fade.right * scale, fade.bottom * scale});
    }
    // A group faded to nothing, or a clip out of view, skips all that is below it.
    if (below.alpha > 0 && seen.w > 0 && seen.h > 0) {
      // The narrower view holds for the items below only and is put back for the siblings.
      std::swap(seen, seen_);
      DrawItems(items, i + 1, item.end, below);
      std::swap(seen, seen_);
    }
    // Also when nothing below was drawn, since the clip was pushed before that was known.
    if (item.part == Part::Clip) canvas_.PopClip();
    i = item.end;
  }
}

// What looks as it did is not worked out again, and what has only moved keeps all but its place.
void Stage::DrawGraphic(Graphic& graphic, Light light, float unit) {
  if (graphic.color_.a == 0) return;
  const Transform& own = graphic.GetObject().Place();
  Graphic::Drawn& drawn = graphic.drawn_;
  if (graphic.stays_ && drawn.alpha == light.alpha && drawn.sink == light.sink &&
      drawn.tone == ToneOf(graphic.material_.get(), light.grey)) {
    if (drawn.place == own.Revision()) {
      // Out of view there is nothing to do. When the canvas can't repeat the trace, the graphic
      // goes on to DrawAnew.
      if (!Meets(drawn.around, seen_) || canvas_.DrawAgain(drawn.trace)) return;
    } else if (drawn.trace.mesh != nullptr && drawn.size == own.SizeRevision() && light.sink == 0 &&
               unit == 1) {
      // This is the bare place, without sink or unit, which is why both were ruled out above.
      const Affine2& place = own.ToWorld();
      drawn.place = own.Revision();
      const Rect around = Around(drawn.reach, place);
      drawn.around = around;
      if (!Meets(around, seen_) || canvas_.DrawMoved(drawn.trace, place)) return;
    }
  }
  DrawAnew(graphic, light, unit);
}

void Stage::DrawAnew(Graphic& graphic, Light light, float unit) {
  const Transform& own = graphic.GetObject().Place();
  Affine2 place = own.ToWorld();
  // The unit applies within the figure's own space and so leaves its origin where it is.
  if (unit != 1) place = place * Affine2{unit, 0, 0, unit};
  place.ty -= light.sink;
  Graphic::Drawn& drawn = graphic.drawn_;
  // Cleared first, because the return below leaves the notes only partly rewritten, and they must
  // not pass for a finished drawing.
  graphic.stays_ = false;
  drawn.reach = graphic.Reach();
  drawn.around = Around(drawn.reach, place);
  if (!Meets(drawn.around, seen_)) return;
  drawn.place = own.Revision();
  drawn.size = own.SizeRevision();
  drawn.alpha = light.alpha;
  drawn.sink = light.sink;
  drawn.tone = ToneOf(graphic.GetMaterial(), light.grey);
  // Words keep their colours, so that they can be read.
  static std::unique_ptr<draw::Material> grey(new draw::Material{draw::Material::Kind::Grey});
  const bool greyed = light.grey && drawn.tone == Tone::Grey && !dynamic_cast<Label*>(&graphic);
  // Lends the one grey material for this drawing. The swap after it has to follow, or the graphic
  // would keep it and its own material would go to the next one.
  if (greyed) graphic.material_.swap(grey);
  canvas_.BeginTrace(drawn.trace);
  graphic.Draw(canvas_, place, light.alpha);
  canvas_.EndTrace();
  if (greyed) graphic.material_.swap(grey);
}

// Whether everything above lets the pointer through to the object.
bool Stage::IsReachable(const Object& object, Vec2 world) {
  bool is_clipped = true;  // what is sorted apart stands outside of the clips around it
  for (const Object* at = &object; at != nullptr; at = at->Parent()) {
    for (const auto& component : at->Components()) {
      if (component->IsDestroyed()) continue;
      const Part part = PartOf(*component);
      if (part == Part::Canvas) {
        // From here up clips no longer count, but groups and raycasters still do.
        is_clipped = is_clipped && !static_cast<Canvas&>(*component).HasSorting();
      } else if (part == Part::Group) {
        if (component->IsEnabled() && !static_cast<CanvasGroup&>(*component).blocks_pointer) {
          return false;
        }
      } else if (part == Part::Clip) {
        // A clip on the object itself cuts only what is below it, so it doesn't stand in the
        // object's own way.
        if (is_clipped && at != &object && component->IsEnabled() &&
            !at->Place().LocalRect().Contains(at->Place().FromWorld(world))) {
          return false;
        }
      } else if (part == Part::None && !component->IsEnabled() &&
                 dynamic_cast<const Raycaster*>(component.get()) != nullptr) {
        // One disabled Raycaster shuts off the objects below it.
        return false;
      }
    }
  }
  return true;
}

void Stage::FindHits(Vec2 screen_position, std::vector<Hit>& hits) {
  hits.clear();
  Refresh();
  const auto search = [&](const Sheet& sheet, Camera* camera, Vec2 world) {
    // Backwards through the drawing order, so that the topmost hit comes first.
    for (size_t i = sheet.items.size(); i-- > 0;) {
      if (sheet.items[i].part != Part::Graphic) continue;
      const auto& graphic = static_cast<Graphic&>(*sheet.items[i].component);
      Object& object = graphic.GetObject();
      // The walk up through the parents comes last, for the few graphics that are really under the
      // point.
      if (graphic.TakesPointer() && graphic.Contains(object.Place().FromWorld(world)) &&
          IsReachable(object, world)) {
        hits.push_back({&object, camera});
      }
    }
  };
  // Canvases without a camera are drawn last, so they are asked first.
  for (size_t i = sorted_.size(); i-- > 0;) {
    const Sheet& sheet = sheets_[static_cast<size_t>(sorted_[i])];
    if (CameraOf(*sheet.root) != nullptr) continue;
    search(sheet, nullptr, Screen::Instance().ToUnits(screen_position));
  }
  for (size_t c = cameras_.size(); c-- > 0;) {
    Camera& camera = *cameras_[c];
    // What is drawn into a target has no place of its own on the screen.
    if (camera.target) continue;
    const Vec2 world = camera.ToWorld(screen_position);
    for (size_t i = sorted_.size(); i-- > 0;) {
      const Sheet& sheet = sheets_[static_cast<size_t>(sorted_[i])];
      if (CameraOf(*sheet.root) == &camera) search(sheet, &camera, world);
    }
    if (!figures_.empty()) SortFigures();
    for (size_t i = figures_.size(); i-- > 0;) {
      const Figure& figure = figures_[i];
      if ((camera.mask & LayerMask(figure.object->Layer())) == 0) continue;
      if (figure.graphic == nullptr) {
        search(sheets_[static_cast<size_t>(figure.sheet)], &camera, world);
        continue;
      }
      // A picture that nobody listens to is only a picture.
      Object& object = figure.graphic->GetObject();
      // Dividing by the unit undoes the scaling in DrawAnew: with a unit of 0.01, half a unit of
      // the world is 50 in the picture.
      if (figure.graphic->TakesPointer() &&
          figure.graphic->Contains(object.Place().FromWorld(world) / figure.graphic->SceneUnit()) &&
          object.GetAbove<PointerTarget>() != nullptr) {
        hits.push_back({&object, &camera});
      }
    }
  }
}

std::vector<Hit> HitsAt(Vec2 screen_position) {
  std::vector<Hit> hits;
  Stage::Instance().FindHits(screen_position, hits);
  return hits;
}

}  // namespace ui
