#pragma once
#include "puzzle/model/pops/items/PuzzlePopGroupItemAll.h"

class PuzzlePopGroupFakeMerge;

/// The pop of a rainbow ball that removes all pieces of one colour. If the rainbow ball was swapped with a normal
/// piece, this is the colour of that piece. If a hit has activated the rainbow ball, it is the most common colour.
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
