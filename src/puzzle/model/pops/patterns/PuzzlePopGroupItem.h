#pragma once
#include "puzzle/model/pops/patterns/PuzzlePopGroupPattern.h"

/// The blast of a special piece.
class PuzzlePopGroupItem : public PuzzlePopGroupPattern {
 public:
  PuzzlePopGroupItem(const std::string& name, PuzzleBlockInstance& triggerBlock, PopPattern pat,
                     const std::vector<int>& offset, const std::vector<int>& range);
  PuzzlePopGroupType GroupType() const override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
};
