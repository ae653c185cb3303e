#pragma once

#include <optional>

#include "platform/core/component.h"
#include "platform/core/geometry.h"

namespace ui {

struct Padding {
  float left = 0, top = 0, right = 0, bottom = 0;
  friend bool operator==(const Padding&, const Padding&) = default;
};

// Places the active children of its object that don't stand by themselves, in order. What each
// child wants stands in its Transform::Wish. Settles before the frame is drawn.
class LayoutGroup : public Component {
 public:
  float Gap() const { return gap_; }
  void SetGap(float gap);
  void SetPadding(const Padding& padding);

  // Where the children stand when there is more room than they take. Spread: apart, with as much of
  // it before, between and after them. Answers: at the end, but a lone one in the middle.
  enum class Align : uint8_t { Start, Middle, End, Spread, Answers };
  void SetAlign(Align align);

  // The object's own size follows its content.
  void SetFitsWidth(bool fits);
  void SetFitsHeight(bool fits);

  // Places everything now: for code that measures.
  void SettleNow();

  // The size that the children would take, for a given width of the group if there is one.
  virtual Vec2 Preferred(std::optional<float> width) const = 0;

  void OnEnabled() override;
  void OnDisabled() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

  // What a child would like to have: its wish, its own children, or its picture and text.
  static Vec2 PreferredOf(const Object& child, std::optional<float> width);
  // Call it when what `object` shows may want another size.
  static void ContentChanged(const Object& object);

 protected:
  virtual void Place(Vec2 size) = 0;
  std::vector<Object*> Placed() const;

  float gap_ = 0;
  Padding padding_;
  Align align_ = Align::Middle;

 private:
  friend class Layouts;
  bool NeedsPlacing() const;
  void PlaceAll();

  bool fits_width_ = false;
  bool fits_height_ = false;
  bool stale_ = true;
  uint32_t placed_children_ = 0;
  Vec2 placed_size_{-1, -1};
};

// Children one after the other. Along the group each child keeps its size and those that `grow`
// share what is left; across it, a child without a size fills.
class Row : public LayoutGroup {
 public:
  Vec2 Preferred(std::optional<float> width) const override;

 protected:
  void Place(Vec2 size) override;
};

// Children one below the other, placed as in a Row.
class Column : public LayoutGroup {
 public:
  Vec2 Preferred(std::optional<float> width) const override;

 protected:
  void Place(Vec2 size) override;
};

// Equal cells, row by row.
class Grid : public LayoutGroup {
 public:
  void SetCell(Vec2 size);
  Vec2 Cell() const { return cell_; }
  void SetColumns(int columns);  // 0: as many as fit
  void SetRowGap(float gap);     // another than between columns
  void SetStretch(bool on);      // cells are widened until a row is full

  Vec2 Preferred(std::optional<float> width) const override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  void Place(Vec2 size) override;

 private:
  int ColumnsAt(float width, int count) const;
  float RowGap() const { return row_gap_.value_or(gap_); }

  Vec2 cell_{100, 100};
  int columns_ = 0;
  std::optional<float> row_gap_;
  bool stretch_ = false;
};

}  // namespace ui
