#pragma once
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"

/// A piece with several colours: those of the pieces in its cell's drop set, which is a list in the level data. A hit
/// of one of these colours removes that colour.
class PuzzleNodeColorRocket : public PuzzleNodeBasic {
 public:
  PuzzleNodeColorRocket(const NodeKey& key, PuzzleBlockInstance& block);

  /// A hit without a colour removes a random colour.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PostRefresh() override;
  void InitColors();

  std::vector<NodeValue> ColorList;  // a removed colour is replaced with None

 private:
  NodeValue RandomRemainingColor() const;
  void RefreshView();
};
