#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// A paint bucket. The first hit fills it with a colour. When it breaks, it throws drops of this colour onto other
/// pieces.
class PuzzleNodePaint : public PuzzleNodeInstance {
 public:
  PuzzleNodePaint(const NodeKey& key, PuzzleBlockInstance& block);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;

 private:
  void Fill(PuzzlePoppingMethod& popMethod);

  int _launchCount = 3;
};
