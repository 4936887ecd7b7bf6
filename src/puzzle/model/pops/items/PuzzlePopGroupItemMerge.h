#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// The pop after two special pieces were swapped. Both disappear, and their combination explodes in the cell of the
/// second one.
class PuzzlePopGroupItemMerge : public PuzzlePopGroup {
 public:
  PuzzlePopGroupItemMerge(PuzzleNodeInstance& item1, PuzzleNodeInstance& item2);
  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;

 private:
  void PopOneStep(const ::PopBlockList& list, Callback<void()> done);

  PuzzleNodeInstance* _item1;
  PuzzleNodeInstance* _item2;
};
