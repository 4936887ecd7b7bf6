#include "events/tower/scroll/PocketCustomLoopScrollCellBase.h"

namespace PocketBuilding {

void PocketCustomLoopScrollCellBase::InitCell(int) {}
void PocketCustomLoopScrollCellBase::OnRecycle() {}

float PocketCustomLoopScrollCellBase::PreferredSize(int axis) const {
  const Vector2 size = Object()->Get<Rectangle>()->Size();
  return axis ? size.y : size.x;
}

}  // namespace PocketBuilding
