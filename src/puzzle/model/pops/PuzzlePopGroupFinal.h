#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

class PuzzleBoard;

/// Sweeps the current region when it is done: every layer of every cell takes the hardest hit, and none shields.
class PuzzlePopGroupFinal : public PuzzlePopGroup {
 public:
  explicit PuzzlePopGroupFinal(PuzzleBoard& board);

  PuzzlePopGroupType GroupType() const override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;

 private:
  void PopOneStep(const ::PopBlockList& list, Callback<void()> done);
};
