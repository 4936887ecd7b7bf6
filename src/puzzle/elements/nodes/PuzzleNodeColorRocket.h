#pragma once
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"

/// Carries the colours of its cell's drop set, and loses one with each hit of that colour.
class PuzzleNodeColorRocket : public PuzzleNodeBasic {
 public:
  PuzzleNodeColorRocket(const NodeKey& key, PuzzleBlockInstance& block);

  /// A hit without a colour takes any.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PostRefresh() override;
  void InitColors();

  std::vector<NodeValue> ColorList;  // one that is lost stays as None

 private:
  NodeValue AnyColorLeft() const;
  void RefreshView();
};
