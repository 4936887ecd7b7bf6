#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// Base class of the groups that pop the cells of a match. By default, all cells pop at the same time.
class PuzzlePopGroupClickTesselExecutor : public PuzzlePopGroup {
 public:
  PuzzlePopGroupClickTesselExecutor(PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& dstBlock);

  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;
  virtual bool CanPopLater() const;
  virtual void CollectPopBlockListInfo() = 0;
  /// Calls PutSourceStateInPopMethod().
  void Put();

 protected:
  void PutSourceStateInPopMethod() override;
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;
  /// Prepares a pop in which all these cells pop in one step, and their neighbours are hit, too.
  void PrepareOneStepPop(const BlockList& blocks);

  PuzzleBlockInstance* mDstBlock;
  /// After a special piece was swapped: the layers of the other cell. The hit of the special piece can spread them, for
  /// example grass.
  IPoppableList dstPopingStatus;

 private:
  bool IsItemTrigger() const;
  void PopInternal(const ::PopBlockList& list, Callback<void()> done);
};

/// Activates a special piece.
class PuzzlePopGroupClickTesselItem : public PuzzlePopGroupClickTesselExecutor {
 public:
  PuzzlePopGroupClickTesselItem(PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& dstBlock);
  void CollectPopBlockListInfo() override;
};

/// Pops a shape that creates no special piece.
class PuzzlePopGroupClickTesselNormal : public PuzzlePopGroupClickTesselExecutor {
 public:
  PuzzlePopGroupClickTesselNormal(PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& dstBlock, BlockList blocks);
  void CollectPopBlockListInfo() override;

 private:
  BlockList _popBlockList;
};
