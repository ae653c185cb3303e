#pragma once

#include <array>
#include <cstdint>

#include "platform/core/geometry.h"

class Object;

// What a layout group above keeps to when it places the object.
struct LayoutWish {
  enum class Side : uint8_t {
    Content,  // as its content likes along the group, all there is across it
    Fixed,    // `size`
    Parent,   // the group's own, and `size` more
  };
  Side width = Side::Content;
  Side height = Side::Content;
  Vec2 size;
  float grow = 0;        // its share of what is left along the group
  bool ignored = false;  // stays where it is
  friend bool operator==(const LayoutWish&, const LayoutWish&) = default;
};

// Where an object stands: position, scale and a turn about z, relative to its parent's pivot; y is
// up. In the UI it also has a rectangle, held to its parent's by anchors.
class Transform {
 public:
  explicit Transform(Object& object) : object_(object) {}

  Vec2 Position() const;
  void SetPosition(Vec2 position);
  float Z() const { return z_; }
  void SetZ(float z);
  Vec2 Scale() const { return scale_; }
  void SetScale(Vec2 scale);
  void SetScale(float scale) { SetScale({scale, scale}); }
  float Turn() const { return turn_; }  // degrees, counter-clockwise
  void SetTurn(float degrees);

  Vec2 WorldPosition() const;
  void SetWorldPosition(Vec2 position);
  float WorldZ() const;
  // From this object's place to the world's, cached until something above moves.
  const Affine2& ToWorld() const {
    if (stale_) Settle();
    return to_world_;
  }
  Vec2 FromWorld(Vec2 point) const { return ToWorld().Inverse() * point; }
  // Another number whenever the object has moved, turned or changed its size.
  uint32_t Revision() const { return revision_; }
  // Another number only when its rectangle may have another size.
  uint32_t SizeRevision() const { return size_revision_; }

  // The rectangle. Anchors are parts 0..1 of the parent's; offsets are the distances of the corners
  // from them; the anchored position is the pivot's place relative to the anchors.
  bool HasRect() const { return has_rect_; }
  void MakeRect() {
    if (!has_rect_) Touch();
    has_rect_ = true;
  }
  Vec2 AnchorMin() const { return anchor_min_; }
  Vec2 AnchorMax() const { return anchor_max_; }
  void SetAnchors(Vec2 min, Vec2 max);  // keeps anchored position and size difference
  Vec2 Pivot() const { return pivot_; }
  void SetPivot(Vec2 pivot);
  Vec2 AnchoredPosition() const { return anchored_; }
  void SetAnchoredPosition(Vec2 position);
  Vec2 SizeDelta() const { return size_delta_; }  // size beyond the anchors' own
  void SetSizeDelta(Vec2 delta);
  Vec2 OffsetMin() const;
  Vec2 OffsetMax() const;
  void SetOffsets(Vec2 min, Vec2 max);

  Vec2 Size() const {
    if (stale_) Settle();
    return size_;
  }
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  // Anchors stay. A layout group above keeps to a size that was set here.
  void SetSize(Vec2 size);
  void SetWidth(float width);
  void SetHeight(float height);
  void Stretch();  // fills the parent

  const LayoutWish& Wish() const { return wish_; }
  void SetWish(const LayoutWish& wish);
  void SetIgnored(bool ignored);
  // For layout groups: upper left corner from the parent's, y down, without a change of the wish.
  void PlaceInGroup(Vec2 corner, Vec2 size);

  Rect LocalRect() const {  // relative to the pivot
    const Vec2 size = Size();
    return {-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
  }
  std::array<Vec2, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right

  void CopyFrom(const Transform& other);
  // Something above has changed: place and size are computed anew when next asked for.
  void Touch();

 private:
  void Settle() const;
  void Fit() const;
  void Shift();  // it stands elsewhere, with all below, but nothing has another size
  const Transform* Parent() const;

  Object& object_;
  Vec2 position_{0, 0};  // of objects without a rectangle
  Vec2 scale_{1, 1};
  float z_ = 0;
  float turn_ = 0;

  bool has_rect_ = false;
  Vec2 anchor_min_{0.5f, 0.5f};
  Vec2 anchor_max_{0.5f, 0.5f};
  Vec2 pivot_{0.5f, 0.5f};
  Vec2 anchored_{0, 0};
  Vec2 size_delta_{100, 100};
  LayoutWish wish_;

  // What is true here is true of all below.
  mutable bool stale_ = true;     // place in the world
  mutable bool unfitted_ = true;  // size and place in the parent
  mutable Vec2 local_{0, 0};
  mutable Vec2 size_{0, 0};
  mutable Affine2 to_world_;
  uint32_t revision_ = 1, size_revision_ = 1;
};
