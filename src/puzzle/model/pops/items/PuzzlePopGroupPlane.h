#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

class GamePlane;

/// A plane that flies to a cell, hits it, and then starts the pop groups that it carries.
class PuzzlePopGroupPlane : public PuzzlePopGroup {
 public:
  PuzzlePopGroupPlane(PuzzleNodeInstance& item, PuzzleBlockInstance& itemBlock, PuzzleBlockInstance& targetBlock,
                      const PuzzlePoppingMethod& origin);
  /// The plane starts in the cell of `item`.
  PuzzlePopGroupPlane(PuzzleNodeInstance& item, PuzzleBlockInstance& targetBlock, const PuzzlePoppingMethod& origin);

  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;
  void SetDirectionIndex(int index, int count);
  void AddCarryPopGroup(PuzzlePopGroup& group);
  PROPERTY const std::vector<PuzzlePopGroup*>& CarryingPopGroups() const { return _carryingPopGroups; }

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;

 private:
  void PreparePop(Callback<void()> done);
  void PopPlane(const ::PopBlockList& list, Callback<void()> done);
  void PostPop(Callback<void()> done);

  std::vector<PuzzlePopGroup*> _carryingPopGroups;
  PuzzleBlockInstance* _targetBlock;
  Ref<GamePlane> _gamePlane;
  int _index = 0;
  int _directionCount = 1;
};
