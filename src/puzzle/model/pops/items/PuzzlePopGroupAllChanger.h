#pragma once
#include "puzzle/model/pops/items/PuzzlePopGroupItemAll.h"

/// A colour-all piece swapped with another special piece: the commonest colour turns into that kind and goes off from
/// the top row down.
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
  void PopChanged(PuzzleBlockInstance& block);
};
