#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace engine {
class Sprite;
}

/// The view of a colour rocket. Shows a slot for each colour that the rocket still carries.
class GamePuzzleNodeColorRocket : public GamePuzzleNode {
 public:
  void Reset() override;
  void RefreshColors();

  std::vector<Asset<Sprite>> ColorSprites;
  std::vector<Ref<Image>> ColorSlots;
};
