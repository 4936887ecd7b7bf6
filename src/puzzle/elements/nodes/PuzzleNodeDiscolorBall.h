#pragma once
#include "puzzle/model/nodes/PuzzleNodeNormal.h"

/// A coloured piece that takes another colour at the end of every turn but its first.
class PuzzleNodeDiscolorBall : public PuzzleNodeNormal {
 public:
  PuzzleNodeDiscolorBall(const NodeKey& key, PuzzleBlockInstance& block);

  void OnEndTurn() override;
  void ChangeNodeValue();
  /// The colours with which it would complete a match there. It is left with the last colour tried.
  std::vector<NodeInitProp> GetNotAcceptInitProp(PuzzleBlockInstance& current, bool needActive);

 private:
  bool _isFirstTurn = true;
};
