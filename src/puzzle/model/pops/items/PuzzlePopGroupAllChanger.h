#pragma once
#include "puzzle/model/pops/items/PuzzlePopGroupItemAll.h"

/// The pop after a rainbow ball was swapped with another special piece. All pieces of the most common colour change
/// into that special piece, and then pop row by row from the top.
class PuzzlePopGroupAllChanger : public PuzzlePopGroupItemAll {
 public:
  PuzzlePopGroupAllChanger(PuzzleItemNodeAll& allNode, PuzzleBlockInstance& itemNodeBlock,
                           PuzzleBlockInstance& triggerBlock);
  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  bool putOtherInPopList() const override;
  void PreparePop(Callback<void()> prepareFinishCB) override;
  void PopInternal(const ::PopBlockList& list, Callback<void()> postFinishCB) override;

 private:
  static NodeType GetChangeToTypeTemplate(PuzzleNodeInstance& itemNode);
  void PopChangedPiece(PuzzleBlockInstance& block);
};
