#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

class PuzzleBoard;

/// Clears the board's current region after it is finished. Hits every layer of every cell with the maximum damage; no
/// layer protects another.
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
