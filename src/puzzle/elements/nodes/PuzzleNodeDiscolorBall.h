#pragma once
#include "puzzle/model/nodes/PuzzleNodeNormal.h"

/// A coloured piece that changes its colour at the end of each turn except its first one.
class PuzzleNodeDiscolorBall : public PuzzleNodeNormal {
 public:
  PuzzleNodeDiscolorBall(const NodeKey& key, PuzzleBlockInstance& block);

  void OnEndTurn() override;
  void ChangeNodeValue();
  /// Returns the colours that would complete a match in this cell. Afterwards, the piece has the last colour that was
  /// tested.
  std::vector<NodeInitProp> GetNotAcceptInitProp(PuzzleBlockInstance& current, bool needActive);

 private:
  bool _isFirstTurn = true;
};
