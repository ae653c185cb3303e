/*
 * Setters store their value and mark the cached place as out of date; nothing is computed for the
 * world until a getter asks, and then Settle works from the topmost stale parent downwards. Touch
 * is for changes that may alter sizes, Shift for those that only move things. Both mark everything
 * below as well, and both rely on that to stop early at a transform that is already marked.
 */
#include "platform/core/transform.h"

#include "platform/core/object.h"

const Transform* Transform::Parent() const {
  const Object* parent = object_.Parent();
  return parent ? &parent->Place() : nullptr;
}

void Transform::Touch() {
  if (unfitted_) return;
  unfitted_ = true;
  ++size_revision_;
  // A stale transform has counted its move already, and nobody has settled it since.
  if (!stale_) ++revision_;
  stale_ = true;
  for (const auto& child : object_.Children()) child->Place().Touch();
}

void Transform::Shift() {
  if (stale_) return;
  stale_ = true;
  ++revision_;
  for (const auto& child : object_.Children()) child->Place().Shift();
}

void Transform::Fit() const {
  unfitted_ = false;
  if (!has_rect_) {
    local_ = position_;
    return;
  }
  const Transform* parent = Parent();
  const Vec2 room = parent ? parent->size_ : Vec2{0, 0};
  const Vec2 corner =
      parent ? Vec2{-parent->pivot_.x * room.x, -parent->pivot_.y * room.y} : Vec2{0, 0};
  const Vec2 anchor{anchor_min_.x + (anchor_max_.x - anchor_min_.x) * pivot_.x,
                    anchor_min_.y + (anchor_max_.y - anchor_min_.y) * pivot_.y};
  size_ = {room.x * (anchor_max_.x - anchor_min_.x) + size_delta_.x,
           room.y * (anchor_max_.y - anchor_min_.y) + size_delta_.y};
  local_ = {corner.x + room.x * anchor.x + anchored_.x, corner.y + room.y * anchor.y + anchored_.y};
}

void Transform::Settle() const {
  const Transform* parent = Parent();
  // Both Fit and the product below use the parent's cached values. A parent that is not stale is
  // fitted too, since Touch sets both marks.
  if (parent != nullptr && parent->stale_) parent->Settle();
  if (unfitted_) Fit();
  const Affine2 own = Affine2::Place(local_, turn_, scale_);
  to_world_ = parent ? parent->to_world_ * own : own;
  stale_ = false;
}

Vec2 Transform::Position() const {
  if (stale_) Settle();
  return local_;
}

void Transform::SetPosition(Vec2 position) {
  if (has_rect_) {
    // With a rectangle the place follows from the anchors, so the anchored position is moved by
    // the difference: from 30 to 50, an anchored 10 becomes 30.
    const Vec2 now = Position();
    SetAnchoredPosition({anchored_.x + position.x - now.x, anchored_.y + position.y - now.y});
    return;
  }
  if (position == position_) return;
  position_ = position;
  if (!unfitted_) Fit();
  Shift();
}

void Transform::SetZ(float z) {
  z_ = z;
}

void Transform::SetScale(Vec2 scale) {
  if (scale == scale_) return;
  scale_ = scale;
  Shift();
}

void Transform::SetTurn(float degrees) {
  if (degrees == turn_) return;
  turn_ = degrees;
  Shift();
}

Vec2 Transform::WorldPosition() const {
  return ToWorld() * Vec2{0, 0};
}

void Transform::SetWorldPosition(Vec2 position) {
  const Transform* parent = Parent();
  SetPosition(parent ? parent->FromWorld(position) : position);
}

float Transform::WorldZ() const {
  float z = z_;
  // Depths simply add up; neither scale nor turn plays a part.
  for (const Transform* above = Parent(); above != nullptr; above = above->Parent()) z += above->z_;
  return z;
}

void Transform::SetAnchors(Vec2 min, Vec2 max) {
  if (has_rect_ && min == anchor_min_ && max == anchor_max_) return;
  has_rect_ = true;
  anchor_min_ = min;
  anchor_max_ = max;
  Touch();
}

void Transform::SetPivot(Vec2 pivot) {
  if (pivot == pivot_) return;
  pivot_ = pivot;
  Touch();
}

void Transform::SetAnchoredPosition(Vec2 position) {
  if (position == anchored_) return;
  anchored_ = position;
  // Shift leaves `unfitted_` alone, and Settle fits only what is unfitted. Without this a fitted
  // transform would keep its old local place.
  if (!unfitted_) Fit();
  Shift();
}

void Transform::SetSizeDelta(Vec2 delta) {
  if (delta == size_delta_) return;
  size_delta_ = delta;
  Touch();
}

Vec2 Transform::OffsetMin() const {
  // An anchored x of 10 with a size delta of 100 and a pivot of 0.5 gives offsets of -40 and 60.
  // SetOffsets turns these back into the same two values.
  return {anchored_.x - size_delta_.x * pivot_.x, anchored_.y - size_delta_.y * pivot_.y};
}

Vec2 Transform::OffsetMax() const {
  return {anchored_.x + size_delta_.x * (1 - pivot_.x),
          anchored_.y + size_delta_.y * (1 - pivot_.y)};
}

void Transform::SetOffsets(Vec2 min, Vec2 max) {
  const Vec2 delta{max.x - min.x, max.y - min.y};
  SetSizeDelta(delta);
  SetAnchoredPosition({min.x + delta.x * pivot_.x, min.y + delta.y * pivot_.y});
}

void Transform::SetSize(Vec2 size) {
  SetWidth(size.x);
  SetHeight(size.y);
}

void Transform::SetWidth(float width) {
  MakeRect();
  // The share that comes from the anchors stays, and the delta takes up the difference: 180 wide
  // with a delta of -20, asked for 300, gets a delta of 100.
  SetSizeDelta({size_delta_.x + width - Width(), size_delta_.y});
  LayoutWish wish = wish_;
  wish.width = LayoutWish::Side::Fixed;
  wish.size.x = width;
  SetWish(wish);
}

void Transform::SetHeight(float height) {
  MakeRect();
  SetSizeDelta({size_delta_.x, size_delta_.y + height - Height()});
  LayoutWish wish = wish_;
  wish.height = LayoutWish::Side::Fixed;
  wish.size.y = height;
  SetWish(wish);
}

void Transform::SetWish(const LayoutWish& wish) {
  if (wish == wish_) return;
  wish_ = wish;
  // The parent hears of it only when the wish has really changed.
  if (object_.Parent() != nullptr) object_.Parent()->NoteChildren();
}

void Transform::SetIgnored(bool ignored) {
  LayoutWish wish = wish_;
  wish.ignored = ignored;
  SetWish(wish);
}

void Transform::PlaceInGroup(Vec2 corner, Vec2 size) {
  SetAnchors({0, 1}, {0, 1});
  SetSizeDelta(size);
  // Turns y down into y up and a corner into a pivot: corner (10, 20) and size (100, 40) with a
  // centred pivot give (60, -40).
  SetAnchoredPosition({corner.x + size.x * pivot_.x, -corner.y - size.y * (1 - pivot_.y)});
}

void Transform::Stretch() {
  SetAnchors({0, 0}, {1, 1});
  SetOffsets({0, 0}, {0, 0});
}

std::array<Vec2, 4> Transform::WorldCorners() const {
  const Rect r = LocalRect();
  const Affine2& world = ToWorld();
  return {world * Vec2{r.x, r.y}, world * Vec2{r.x, r.y + r.h}, world * Vec2{r.x + r.w, r.y + r.h},
          world * Vec2{r.x + r.w, r.y}};
}

void Transform::CopyFrom(const Transform& other) {
  position_ = other.position_;
  scale_ = other.scale_;
  z_ = other.z_;
  turn_ = other.turn_;
  has_rect_ = other.has_rect_;
  anchor_min_ = other.anchor_min_;
  anchor_max_ = other.anchor_max_;
  pivot_ = other.pivot_;
  anchored_ = other.anchored_;
  size_delta_ = other.size_delta_;
  wish_ = other.wish_;
  Touch();
}
