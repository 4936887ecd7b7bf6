#pragma once
#include "engine/ui/ScrollView.h"

namespace engine {

/// A vertical list that only has cells for the entries in view, and reuses cells that were scrolled out. It belongs on
/// the object of the ScrollView whose content holds the cells. It calls the method `ScrollCellIndex` of a cell to set
/// its entry.
class EndlessList : public Component {
 public:
  int TotalCount() const { return _total; }
  /// Sets the number of entries. A negative number makes the list endless in both directions. Entries can then have
  /// negative indexes.
  void SetTotalCount(int total);
  /// Updates all cells, and scrolls to the entry `topEntry`.
  void ReloadAndScrollTo(int topEntry = 0);
  /// The entries from FirstShown() to EndOfShown() - 1 have cells.
  int FirstShown() const { return _first; }
  int EndOfShown() const { return _end; }
  /// TopEntry() is the entry closest to the top of the view. IsAlignedToEntry() is true if that entry is exactly at the
  /// top.
  int TopEntry() const;
  bool IsAlignedToEntry() const;
  Vector2 Velocity() const { return _view->Velocity(); }
  bool Dragging() const { return _view->Dragging(); }
  void Stop();
  /// Scrolls an entry to the top, at `speed` units per second. A speed of 1000000 jumps there immediately.
  void ScrollTo(int entry, float speed);

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  struct Cell {
    Ref<Rectangle> place;
    int entry;
  };
  float RowHeight() const { return _cellHeight + _gap; }
  float Top() const { return _view->Content()->AnchoredPosition().y; }
  void MoveTo(float top);
  void FitContent();
  void OnMoved(Vector2) { UpdateVisibleCells(); }
  void UpdateVisibleCells();
  void ShowCellFor(int entry);
  Cell& FindOrAddFreeCell();

  AUTHORED Ref<SceneObject> _cell;  // template for the cells
  AUTHORED float _gap = 0;
  AUTHORED int _total = 0;
  Ref<ScrollView> _view;
  std::vector<Cell> _cells;
  float _cellHeight = 0, _target = 0, _speed = 0;
  int _first = 0, _end = 0;
};

}  // namespace engine
