#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

class PuzzleBoard;

/// Clears a region after the player has finished it. Hits every layer of every cell with the maximum damage. Layers
/// don't protect the layers below them.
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
