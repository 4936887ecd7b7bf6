#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// Base of the groups that carry a match out. Unless a kind knows better, all cells pop at once.
class PuzzlePopGroupClickTesselExecutor : public PuzzlePopGroup {
 public:
  PuzzlePopGroupClickTesselExecutor(PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& dstBlock);

  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;
  virtual bool CanPopLater() const;
  virtual void CollectPopBlockListInfo() = 0;
  void Put();

 protected:
  void PutSourceStateInPopMethod() override;
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;
  /// One step of these cells, with their neighbours.
  void CollectOneStep(const BlockList& blocks);

  PuzzleBlockInstance* mDstBlock;
  IPoppableList dstPopingStatus;  // a special piece takes along what lay where it was swapped from

 private:
  bool IsItemTrigger() const;
  void PopInternal(const ::PopBlockList& list, Callback<void()> done);
};

/// Sets a special piece off.
class PuzzlePopGroupClickTesselItem : public PuzzlePopGroupClickTesselExecutor {
 public:
  PuzzlePopGroupClickTesselItem(PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& dstBlock);
  void CollectPopBlockListInfo() override;
};

/// Pops a shape that makes no special piece.
class PuzzlePopGroupClickTesselNormal : public PuzzlePopGroupClickTesselExecutor {
 public:
  PuzzlePopGroupClickTesselNormal(PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& dstBlock, BlockList blocks);
  void CollectPopBlockListInfo() override;

 private:
  BlockList _popBlockList;
};
