#include "puzzle/view/nodes/GamePuzzleNodeColorRocket.h"

#include "engine/ui/Image.h"
#include "puzzle/elements/nodes/PuzzleNodeColorRocket.h"
#include "puzzle/view/Looks.h"

void GamePuzzleNodeColorRocket::Reset() {
  GamePuzzleNode::Reset();
  for (Ref<Image> slot : ColorSlots) slot->Object()->SetActive(false);
}

void GamePuzzleNodeColorRocket::RefreshColors() {
  const std::vector<NodeValue>& colours = NodeInstance.As<PuzzleNodeColorRocket>()->ColorList;
  for (size_t i = 0; i < std::min(colours.size(), ColorSlots.size()); ++i) {
    Image& slot = *ColorSlots[i];
    bool carried = colours[i] != NodeValue::None;
    if (carried) slot.SetSprite(Looks::ForColour(ColorSprites, colours[i]));
    if (!carried && slot.Object()->Active()) Looks::Effect("FX_ColorRocket", slot, 1);
    slot.Object()->SetActive(carried);
  }
}
