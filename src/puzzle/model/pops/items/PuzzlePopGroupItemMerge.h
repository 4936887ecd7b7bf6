#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// Two special pieces swapped: both vanish, and what they make together goes off in the second one's cell.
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
