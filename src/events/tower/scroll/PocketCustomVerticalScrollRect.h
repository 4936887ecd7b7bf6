#pragma once
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Rectangle.h"

namespace engine {
class ScrollBar;
}  // namespace engine

namespace PocketBuilding {

class PocketCustomLoopScrollCellBase;

/// A vertical list that creates only a few cells, because they are expensive. A cell that leaves the list at one end is
/// reused for the next entry at the other end. `content` must be a child of the viewport, with its top edge anchored to
/// the viewport's top edge, and needs a column layout and a size fitter.
///
/// List entries are numbered from the top, floors from the bottom.
class PocketCustomVerticalScrollRect : public Component, public PointerListener {
 public:
  enum class MovementType { Unrestricted, Elastic };
  /// With AutoHide and AutoHideAndExpandViewport, the scrollbar is hidden while the whole list is visible.
  /// AutoHideAndExpandViewport also makes the viewport wider then.
  enum class ScrollbarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport };
  /// Called when the list moves. Arguments: the first entry that has a cell, the last such entry + 1, the height of a
  /// cell, and the distance from the viewport's top edge up to the content's top edge.
  using OutMoveAction = Callback<void(int, int, float, float)>;

  void Init(Ref<PocketCustomLoopScrollCellBase> cellPrefabSource, int count, int currentFloor, int stayCellCount,
            int preReadItemNum, OutMoveAction outMoveAction);

  // ---- Position and cells (PocketCustomVerticalScrollRect.cpp).
  /// Jumps to the floor `offset`, and recreates all cells, equally many above and below this floor if possible.
  void RefillCellsFromCenter(int offset);
  /// Recreates all cells, from the floor `offset` upwards. Doesn't call the OutMoveAction.
  void RefillCellsFromEnd(int offset);
  /// Aligns this floor with the viewport's lower edge. Calls the OutMoveAction only if cells have to be recreated.
  void SetCellCenter(int floor);
  /// Calls the OutMoveAction with the current position.
  void NotifyMove();
  /// Scrolls to the floor `indexFromEnd`. If `time` is 0, jumps there and never calls `endAction`.
  void ScrollToCellFromEnd(int indexFromEnd, float time, Callback<void()> endAction);
  /// Scrolls until the entry `index` is at the viewport's top edge. If another scroll is running, stops it and calls
  /// its end action first.
  void ScrollToCellCoroutine(int index, float time, Callback<void()> endAction);
  /// Must be called after TotalCount has changed.
  void RefreshCells();
  // Bounds are in the viewport's local coordinates.
  Rect GetBounds() const;
  /// Returns an empty rectangle if the entry has no cell.
  Rect GetBounds4Item(int index) const;
  void UpdateBounds(bool updateItems);
  virtual void SetContentAnchoredPosition(Vector2 position);
  virtual void StopMovement();

  /// Index of the first entry that has a cell.
  PROPERTY int ItemTypeStart() const { return itemTypeStart; }
  /// Index after the last entry that has a cell.
  PROPERTY int ItemTypeEnd() const { return itemTypeEnd; }
  PROPERTY int StartLine() const { return itemTypeStart; }
  PROPERTY int CurrentLines() const { return itemTypeEnd - itemTypeStart; }
  PROPERTY int TotalLines() const { return TotalCount; }
  /// Index of the middle cell, counted from the first entry that has a cell.
  PROPERTY int MidItemIndex() const { return _stayItemNum / 2; }
  PROPERTY float contentSpacing() const;
  /// Distance from the top edge of one cell to the top edge of the next.
  PROPERTY float CellHeight() const;
  /// If the cells reach less than PreReadOffset() beyond an edge of the viewport, cells from the other end are moved to
  /// this edge. This goes on until the cells reach UpToMidOffset() above the viewport, or BottomFromMidOffset() below
  /// it.
  PROPERTY float PreReadOffset() const { return CellHeight() * static_cast<float>(_preReadItemNum); }
  PROPERTY float UpToMidOffset() const { return CellHeight() * static_cast<float>(MidItemIndex() - _preReadItemNum); }
  PROPERTY float BottomFromMidOffset() const;
  PROPERTY Ref<Rectangle> viewRect() const;

  // ---- Movement (PocketCustomVerticalScrollRect.Motion.cpp).
  PointerKinds HandledKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;
  /// 0 if the first entry is at the viewport's top edge, 1 if the last entry is at its bottom edge.
  PROPERTY float verticalNormalizedPosition() { return NormalizedPosition(1); }
  void SetVerticalNormalizedPosition(float value) { SetNormalizedPosition(value, 1); }
  /// Horizontal position, calculated as if the entries were side by side. The list can't scroll horizontally, so
  /// setting it does nothing.
  PROPERTY float horizontalNormalizedPosition() { return NormalizedPosition(0); }
  void SetHorizontalNormalizedPosition(float value) { SetNormalizedPosition(value, 0); }
  PROPERTY Vector2 normalizedPosition() { return {NormalizedPosition(0), NormalizedPosition(1)}; }
  void SetNormalizedPosition(Vector2 value) { SetNormalizedPosition(value.y, 1); }
  void SetNormalizedPosition(float value, int axis);
  PROPERTY Ref<ScrollBar> verticalScrollbar() const { return _verticalScrollbar; }
  void SetVerticalScrollbar(Ref<ScrollBar> bar);
  PROPERTY Vector2 velocity() const { return {0, m_Velocity}; }
  PROPERTY bool Dragging() const { return m_Dragging; }

  int TotalCount = 0;  // the list is endless if this is negative
  float rubberScale = 1;
  Ref<Rectangle> content;
  Ref<Rectangle> viewport;  // if null, the list's own rectangle is the viewport
  bool vertical = true;
  MovementType movementType = MovementType::Elastic;
  float elasticity = 0.1f;  // approximate time in seconds to spring back into range
  bool inertia = true;
  float decelerationRate = 0.135f;  // fraction of the speed that is left after one second
  float scrollSensitivity = 1;      // units per notch of the mouse wheel
  ScrollbarVisibility verticalScrollbarVisibility = ScrollbarVisibility::Permanent;
  float verticalScrollbarSpacing = 0;       // gap between the viewport and the scrollbar
  Listeners<void(Vector2)> onValueChanged;  // called with normalizedPosition()

 protected:
  void OnWake() override;
  void OnLateFrame() override;
  void OnDisabled() override;

 private:
  struct Span {  // vertical range in the viewport's local coordinates
    float bottom = 0, top = 0;
    float Height() const { return top - bottom; }
    bool operator==(const Span&) const = default;
  };
  Ref<PocketCustomLoopScrollCellBase> CellAtChildIndex(int place) const;
  float GetSize(const PocketCustomLoopScrollCellBase& cell) const;
  Ref<PocketCustomLoopScrollCellBase> InstantiateNextItem(int entry);
  float NewItemAtStart();
  float NewItemAtEnd();
  void RemoveAllCells();
  /// Stops the current scroll. Its end action is called by CallScrollEndAction(), after the jump.
  void StopScrolling();
  bool ClearForRefill(int floor);
  void AlignTargetFloorAtBottom(float total, float below);
  float MoveItemFromStartToEnd();
  float MoveItemFromEndToStart();
  bool UpdateItems();
  /// Moves the content without any effect on a drag or on the measured speed.
  void ShiftContent(float up);
  void CallScrollEndAction();
  void ApplyScrollTween(float tweenedDistance);
  void OnScrollFinished();

  float ContentY() const { return content->AnchoredPosition().y; }
  void SetContentY(float y);
  /// Returns how far the content must be moved to be in range, after it was moved up by `up`. Returns 0 if it is in
  /// range.
  float CalculateOffset(float up) const;
  void BeginDrag(const PointerEvent& event);
  void Drag(const PointerEvent& event);
  void Wheel(const PointerEvent& event);
  void Settle(float step);
  void ReportIfChanged();
  void UpdatePrevData();
  float ListHeight() const;
  /// Scroll position in the whole list: `gone` is the distance from the start, `most` the largest possible distance.
  struct ScrollRange {
    float gone, most;
  };
  ScrollRange ScrollRangeOn(int axis) const;
  float NormalizedPosition(int axis);
  void OnScrollbar(float value);
  void UpdateScrollbarVisibility();

  int _stayItemNum = 7;
  int _preReadItemNum = 1;  // minimum number of cells beyond each edge of the viewport
  mutable float _cellHeight = -1;
  mutable float m_ContentSpacing = -1;
  Ref<PocketCustomLoopScrollCellBase> prefabSource;
  int itemTypeStart = 0;  // entries with a cell: itemTypeStart to itemTypeEnd - 1
  int itemTypeEnd = 0;
  OutMoveAction _outMoveAction;

  Callback<void()> _scrollEndAction;
  Tween _scrollTweener;
  float _tweenedDistance = 0;

  Span m_ContentBounds, m_ViewBounds, m_PrevContentBounds, m_PrevViewBounds;
  float m_Velocity = 0;
  bool m_Dragging = false;
  float m_PointerStart = 0;
  float m_ContentStartPosition = 0;
  float m_PrevPosition = 0;

  AUTHORED Ref<ScrollBar> _verticalScrollbar;
  std::optional<bool> _hasScrollbarMargin;  // whether the viewport is narrower because of the scrollbar; empty at first
};

}  // namespace PocketBuilding
