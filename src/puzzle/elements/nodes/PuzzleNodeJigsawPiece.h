#pragma once
#include "puzzle/model/nodes/PuzzleNodeNormal.h"

/// A coloured piece. When it is removed, in any way, it adds one piece to the board's jigsaw.
class PuzzleNodeJigsawPiece : public PuzzleNodeNormal {
 public:
  PuzzleNodeJigsawPiece(const NodeKey& key, PuzzleBlockInstance& block);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void Destroy(bool bLeaveScene) override;

 private:
  void AddPiece(bool isFinal);

  bool bHaveAddPiece = false;
};
