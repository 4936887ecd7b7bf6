#pragma once
#include "engine/ui/Layout.h"

namespace engine {

struct Padding {
  float left = 0, right = 0, top = 0, bottom = 0;
};
enum class Corner : uint8_t { UpperLeft, UpperRight, LowerLeft, LowerRight };

/// Base class of components that arrange the active children of their object. If it is disabled, the children stay
/// where they are.
class LayoutGroup : public Component, public LayoutSize, public LayoutRule, private LayoutParticipant {
 public:
  const Padding& Margins() const { return _padding; }
  void SetMargins(const Padding& padding) { Change(_padding, padding); }
  /// Where the children are placed if there is free space: 0 to 1 from left to right and from bottom to top.
  Vector2 Alignment() const { return _alignment; }
  void SetAlignment(Vector2 share) { Change(_alignment, share); }
  /// Swaps left and right.
  virtual void Mirror();

  float MinimumSize(int axis) const override { return _preferredSize[axis]; }
  float PreferredSize(int axis) const override { return _preferredSize[axis]; }
  int LayoutPriority() const override { return Enabled() ? 0 : -1; }

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Mark();
  template <class T>
  void Change(T& field, const T& value) {
    field = value;
    Mark();
  }
  /// Returns the rectangles of the active children, in order.
  const std::vector<Ref<Rectangle>>& Children();
  /// Sets a child's size and position along one axis. `from` is the distance from the left or upper edge.
  void Put(Rectangle& child, int axis, float from, float size) const;
  float InnerSize(int axis) const;
  float TotalMargin(int axis) const { return axis ? _padding.top + _padding.bottom : _padding.left + _padding.right; }
  float Start(int axis, float used) const;

  float _preferredSize[2] = {0, 0};

 private:
  AUTHORED Padding _padding;
  AUTHORED Vector2 _alignment{0, 1};
  void OnLayoutStage(LayoutStage stage) override;

  std::vector<Ref<Rectangle>> _children;
  int _lastTreeState = -1;
};

/// Arranges the children in one line, from left to right or from top to bottom.
class LineLayout : public LayoutGroup {
 public:
  float Spacing() const { return _spacing; }
  void SetSpacing(float spacing) { Change(_spacing, spacing); }

  void ComputeWidth() override { ComputePreferredSize(0); }
  void ComputeHeight() override { ComputePreferredSize(1); }
  void ArrangeHorizontally() override { Arrange(0); }
  void ArrangeVertically() override { Arrange(1); }

 protected:
  virtual int MainAxis() const = 0;
  AUTHORED bool _lastFirst = false;  // reverses the order of the children

 private:
  void ComputePreferredSize(int axis);
  void Arrange(int axis);
  float SizeOf(Ref<Rectangle> child, int axis) const;

  AUTHORED float _spacing = 0;
  AUTHORED bool _fitChildren = false;  // gives each child its preferred size
  AUTHORED bool _fillAcross = false;   // makes each child as wide as the column, or as high as the row
};
class RowLayout : public LineLayout {
 public:
  void Mirror() override {
    _lastFirst = !_lastFirst;
    LineLayout::Mirror();
  }

 protected:
  int MainAxis() const override { return 0; }
};
class ColumnLayout : public LineLayout {
 protected:
  int MainAxis() const override { return 1; }
};

class GridLayout : public LayoutGroup {
 public:
  enum class Limit : uint8_t { None, Columns, Rows };
  Vector2 CellSize() const { return _cellSize; }
  void SetCellSize(Vector2 size) { Change(_cellSize, size); }
  void SetCellWidth(float width) {
    _cellSize.x = width;
    Mark();
  }
  void SetSpacing(Vector2 spacing) { Change(_spacing, spacing); }
  void SetStart(Corner corner, bool rowsFirst) {
    _startCorner = corner;
    _rowsFirst = rowsFirst;
    Mark();
  }
  void SetLimit(Limit limit, int count) {
    _limit = limit;
    _count = count;
    Mark();
  }
  void Mirror() override;

  void ComputeWidth() override;
  void ComputeHeight() override;
  void ArrangeHorizontally() override { Arrange(0); }
  void ArrangeVertically() override { Arrange(1); }

 private:
  struct Cells {
    int columns, rows;
  };
  Cells CountColumnsAndRows();
  void Arrange(int axis);
  float Extent(int axis, int cells) const;

  AUTHORED Vector2 _cellSize{100, 100};
  AUTHORED Vector2 _spacing;
  AUTHORED Corner _startCorner = Corner::UpperLeft;
  AUTHORED bool _rowsFirst = true;
  AUTHORED Limit _limit = Limit::None;
  AUTHORED int _count = 1;
};

/// Gives its rectangle the preferred size of its content.
class SizeFitter : public Component, public LayoutRule {
 public:
  void SetFit(bool across, bool down);
  void ArrangeHorizontally() override { Fit(0, _fitWidth); }
  void ArrangeVertically() override { Fit(1, _fitHeight); }

 protected:
  void OnWake() override;
  void OnEnabled() override;

 private:
  void Fit(int axis, bool fits);
  AUTHORED bool _fitWidth = false;
  AUTHORED bool _fitHeight = false;
};

}  // namespace engine
