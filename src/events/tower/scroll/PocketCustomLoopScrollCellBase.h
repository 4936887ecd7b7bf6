#pragma once
#include "engine/ui/Layout.h"

namespace PocketBuilding {

/// A cell of the tower's list. It counts as high as its template was drawn.
class PocketCustomLoopScrollCellBase : public Component, public LayoutSize {
 public:
  /// It shows another entry from now on.
  virtual void InitCell(int idx);
  /// It is about to show another one, or to go.
  virtual void OnRecycle();

  float Least(int) const override { return -1; }
  float Preferred(int axis) const override;
  int Priority() const override { return 0; }
};

}  // namespace PocketBuilding
