#pragma once
#include "puzzle/view/nodes/GamePuzzleNodeNormal.h"

namespace engine {
class Sprite;
}

class GamePuzzleNodeJigsawPiece : public GamePuzzleNode {
 public:
  void Reset() override;
  /// Shows the picture for the colour that the piece has now.
  void ReSetColor();

  std::vector<Asset<Sprite>> ShowImages;  // indexed by colour
};

class GamePuzzleNodeCherry : public GamePuzzleNodeNormal {
 public:
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
};

/// The view of a collectible that the player must bring down to an exit.
class GamePuzzleNodeSpice : public GamePuzzleNode {
 public:
  void DoInfluenceAni(const InfluenceParam& influPara) override;
  void OnDropOutStart(Callback<void()> callback) override;
};
