#pragma once
#include "engine/ui/ScrollView.h"

namespace engine {

/// Shows a cell for each entry in view, one below the other, and uses those again that have left it. It sits beside the
/// scroll view whose content holds the cells. A cell learns its entry by its operation `ScrollCellIndex`.
class EndlessList : public Component {
 public:
  int TotalCount() const { return _total; }
  /// Below 0 the list has no ends, and entries below 0 too.
  void SetTotalCount(int total);
  /// Tells all cells anew what they show, with this entry at the top.
  void Refill(int from = 0);
  /// The first entry that has a cell, and the one past the last.
  int First() const { return _first; }
  int End() const { return _end; }
  /// The entry that is nearest to the top, and whether it lies there.
  int Nearest() const;
  bool Settled() const;
  Vector2 Velocity() const { return _view->Velocity(); }
  bool Dragging() const { return _view->Dragging(); }
  void Stop();
  /// Moves there at so many units a second; 1000000 arrives at once.
  void ScrollTo(int entry, float speed);

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  struct Cell {
    Ref<Rectangle> place;
    int entry;
  };
  float Step() const { return _cellHeight + _gap; }
  float Top() const { return _view->Content()->AnchoredPosition().y; }
  void MoveTo(float top);
  void FitContent();
  void OnMoved(Vector2) { Fill(); }
  void Fill();
  void Show(int entry);
  Cell& FreeCell();

  AUTHORED Ref<SceneObject> _cell;  // the template
  AUTHORED float _gap = 0;
  AUTHORED int _total = 0;
  Ref<ScrollView> _view;
  std::vector<Cell> _cells;
  float _cellHeight = 0, _target = 0, _speed = 0;
  int _first = 0, _end = 0;
};

}  // namespace engine
