#pragma once
#include "puzzle/elements/powers/PuzzlePowerType.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupPattern.h"

/// The hit of a power that the player uses on a cell.
class PuzzlePopGroupPower : public PuzzlePopGroupPattern {
 public:
  PuzzlePopGroupPower(const std::string& name, PuzzleBlockInstance& triggerBlock, PuzzlePowerType powerType,
                      PopPattern pat, const std::vector<int>& offset, const std::vector<int>& range);
  PuzzlePopGroupType GroupType() const override;
  PROPERTY PuzzlePowerType PuzzleItemTypeInGroup() const { return _puzzleItemTypeInGroup; }

  Callback<void()> OnStrike;  // called just before the first hit

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  bool PopOneStep(const ::PopBlockList& list, PuzzleBlockInstance*& lastBlock) override;
  void OnPopFinish() override;

 private:
  PuzzlePowerType _puzzleItemTypeInGroup;
};

/// Hits the trigger cell, and then the cells in its row and column. In each of the four directions, the hits stop at
/// the first obstacle.
class PuzzlePopGroupSuperHammer : public PuzzlePopGroupPower {
 public:
  explicit PuzzlePopGroupSuperHammer(PuzzleBlockInstance& triggerBlock);

 protected:
  void StartPop() override;

 private:
  void PopInFourDirections();
};
