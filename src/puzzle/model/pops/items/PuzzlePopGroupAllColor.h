#pragma once
#include "puzzle/model/pops/items/PuzzlePopGroupItemAll.h"

class PuzzlePopGroupFakeMerge;

/// Pops the colour of the piece it was swapped with or, set off by a hit, the commonest one.
class PuzzlePopGroupAllColor : public PuzzlePopGroupItemAll {
 public:
  PuzzlePopGroupAllColor(PuzzleItemNodeAll& allNode, PuzzleBlockInstance* otherBlock);
  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  bool putOtherInPopList() const override;
  void PopInternal(const ::PopBlockList& list, Callback<void()> postFinishCB) override;
  void OnPopFinish(Callback<void()> postFinishCB) override;

 private:
  PuzzlePopGroupFakeMerge* _finalFakeMerge = nullptr;
};
