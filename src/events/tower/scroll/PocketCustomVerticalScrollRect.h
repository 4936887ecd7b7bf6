#pragma once
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Rectangle.h"

namespace engine {
class ScrollBar;
}  // namespace engine

namespace PocketBuilding {

class PocketCustomLoopScrollCellBase;

/// A list, from top to bottom, of cells that are costly to build: a few of them are kept, and the one that leaves at
/// one end comes in at the other with another entry. Its content lies right below the viewport, hangs from the
/// viewport's top edge by its own, and has a column layout and a size fitter.
///
/// Entries count from the top, floors from the bottom.
class PocketCustomVerticalScrollRect : public Component, public TakesPointer {
 public:
  enum class MovementType { Unrestricted, Elastic };
  /// Two of them hide the bar while all is seen. The last also gives its room to the viewport then.
  enum class ScrollbarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport };
  /// The first entry that has a cell, the one past the last, a cell's height, and how far the content's top edge stands
  /// above the viewport's.
  using OutMoveAction = Callback<void(int, int, float, float)>;

  void Init(Ref<PocketCustomLoopScrollCellBase> cellPrefabSource, int count, int currentFloor, int stayCellCount,
            int preReadItemNum, OutMoveAction outMoveAction);

  // ---- Where it stands (PocketCustomVerticalScrollRect.cpp).
  /// Makes all cells anew around a floor.
  void RefillCellsFromCenter(int offset);
  /// Upwards from that floor, which stays silent.
  void RefillCellsFromEnd(int offset);
  /// Jumps there, and stays silent if it has all its cells.
  void SetCellCenter(int centerFloor);
  /// Tells where it stands now.
  void NotifyMove();
  /// Without a time it jumps, and the end action never comes.
  void ScrollToCellFromEnd(int indexFromEnd, float time, Callback<void()> endAction);
  /// Brings an entry to the viewport's top edge. An earlier scroll ends where it is, and its end action comes now.
  void ScrollToCellCoroutine(int index, float time, Callback<void()> endAction);
  /// After the number of entries has changed.
  void RefreshCells();
  // In the viewport's space.
  Rect GetBounds() const;
  /// Nothing for an entry without a cell.
  Rect GetBounds4Item(int index) const;
  void UpdateBounds(bool updateItems);
  virtual void SetContentAnchoredPosition(Vector2 position);
  virtual void StopMovement();

  PROPERTY int ItemTypeStart() const { return itemTypeStart; }
  PROPERTY int ItemTypeEnd() const { return itemTypeEnd; }
  PROPERTY int StartLine() const { return itemTypeStart; }
  PROPERTY int CurrentLines() const { return itemTypeEnd - itemTypeStart; }
  PROPERTY int TotalLines() const { return TotalCount; }
  PROPERTY int MidItemIndex() const { return _stayItemNum / 2; }
  PROPERTY float contentSpacing() const;
  /// From one cell's top edge to the next.
  PROPERTY float CellHeight() const;
  /// When less than this hangs over an edge, cells come in there until as much does as the two below say: above the
  /// viewport, and under it.
  PROPERTY float PreReadOffset() const { return CellHeight() * static_cast<float>(_preReadItemNum); }
  PROPERTY float UpToMidOffset() const { return CellHeight() * static_cast<float>(MidItemIndex() - _preReadItemNum); }
  PROPERTY float BottomFromMidOffset() const;
  PROPERTY Ref<Rectangle> viewRect() const;

  // ---- How it is moved (PocketCustomVerticalScrollRect.Motion.cpp).
  PointerKinds TakenKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;
  /// 0 with the first entry at the top, 1 with the last at the bottom.
  PROPERTY float verticalNormalizedPosition() { return NormalizedPosition(1); }
  void SetVerticalNormalizedPosition(float value) { SetNormalizedPosition(value, 1); }
  /// The same across, as if its entries stood side by side. It never moves there, whatever is set.
  PROPERTY float horizontalNormalizedPosition() { return NormalizedPosition(0); }
  void SetHorizontalNormalizedPosition(float value) { SetNormalizedPosition(value, 0); }
  PROPERTY Vector2 normalizedPosition() { return {NormalizedPosition(0), NormalizedPosition(1)}; }
  void SetNormalizedPosition(Vector2 value) { SetNormalizedPosition(value.y, 1); }
  void SetNormalizedPosition(float value, int axis);
  PROPERTY Ref<ScrollBar> verticalScrollbar() const { return _verticalScrollbar; }
  void SetVerticalScrollbar(Ref<ScrollBar> bar);
  PROPERTY Vector2 velocity() const { return {0, m_Velocity}; }
  PROPERTY bool Dragging() const { return m_Dragging; }

  int TotalCount = 0;  // below 0: the list has no ends
  float rubberScale = 1;
  Ref<Rectangle> content;
  Ref<Rectangle> viewport;  // its own rectangle when none is named
  bool vertical = true;
  MovementType movementType = MovementType::Elastic;
  float elasticity = 0.1f;  // seconds to spring back
  bool inertia = true;
  float decelerationRate = 0.135f;  // what is left of the speed after a second
  float scrollSensitivity = 1;      // units a notch of the wheel
  ScrollbarVisibility verticalScrollbarVisibility = ScrollbarVisibility::Permanent;
  float verticalScrollbarSpacing = 0;       // between the viewport and a bar that takes room from it
  Listeners<void(Vector2)> onValueChanged;  // hears normalizedPosition

 protected:
  void OnWake() override;
  void OnLateFrame() override;
  void OnDisabled() override;

 private:
  struct Span {  // in the viewport's space
    float bottom = 0, top = 0;
    float Height() const { return top - bottom; }
    bool operator==(const Span&) const = default;
  };
  Ref<PocketCustomLoopScrollCellBase> CellAt(int place) const;
  float GetSize(const PocketCustomLoopScrollCellBase& cell) const;
  Ref<PocketCustomLoopScrollCellBase> InstantiateNextItem(int entry);
  float NewItemAtStart();
  float NewItemAtEnd();
  void ReturnItems();
  /// A scroll on its way ends here; its end action comes once the jump is done.
  void BeginJump();
  bool BeginRefill(int floor);
  void PlaceContent(float total, float below);
  float MoveItemFromStartToEnd();
  float MoveItemFromEndToStart();
  bool UpdateItems();
  /// The content moves, and a drag and the measured speed do not notice.
  void Shift(float up);
  void EndScroll();
  void ScrollStep(float way);
  void OnScrolled();

  float ContentY() const { return content->AnchoredPosition().y; }
  void SetContentY(float y);
  /// What would bring the content back into its range after moving up so far.
  float CalculateOffset(float up) const;
  void BeginDrag(const PointerEvent& event);
  void Drag(const PointerEvent& event);
  void Wheel(const PointerEvent& event);
  void Settle(float step);
  void ReportChange();
  void UpdatePrevData();
  float ListHeight() const;
  /// Of the whole list: how far it has left the viewport at its beginning, and how far it can.
  struct Way {
    float gone, most;
  };
  Way WayOn(int axis) const;
  float NormalizedPosition(int axis);
  void OnScrollbar(float value);
  void UpdateScrollbarVisibility();

  int _stayItemNum = 7;
  int _preReadItemNum = 1;  // cells that hang over an edge before the next one is fetched
  mutable float _cellHeight = -1;
  mutable float m_ContentSpacing = -1;
  Ref<PocketCustomLoopScrollCellBase> prefabSource;
  int itemTypeStart = 0;  // the entries that have a cell
  int itemTypeEnd = 0;
  OutMoveAction _outMoveAction;

  Callback<void()> _scrollEndAction;
  Tween _scrollTweener;
  float _scrolled = 0;

  Span m_ContentBounds, m_ViewBounds, m_PrevContentBounds, m_PrevViewBounds;
  float m_Velocity = 0;
  bool m_Dragging = false;
  float m_PointerStart = 0;
  float m_ContentStartPosition = 0;
  float m_PrevPosition = 0;

  AUTHORED Ref<ScrollBar> _verticalScrollbar;
  std::optional<bool> _leavesRoom;  // for the bar
};

}  // namespace PocketBuilding
