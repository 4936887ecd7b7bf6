#pragma once
#include "engine/ui/Layout.h"

namespace PocketBuilding {

/// A cell of the tower's list. Its layout size is the size of its rectangle in the prefab.
class PocketCustomLoopScrollCellBase : public Component, public LayoutSize {
 public:
  /// Called when the cell is created or reused. `idx` is the list entry that it shows from now on.
  virtual void InitCell(int idx);
  /// Called before the cell is reused for another entry, or destroyed.
  virtual void OnRecycle();

  float MinimumSize(int) const override { return -1; }
  float PreferredSize(int axis) const override;
  int LayoutPriority() const override { return 0; }
};

}  // namespace PocketBuilding
