#pragma once
#include "puzzle/model/pops/matches/PuzzlePopGroupClickTesselExecutor.h"

/// Pops a shape, and merges its pieces into a special piece in the trigger cell.
class PuzzlePopGroupClickTesselMerge : public PuzzlePopGroupClickTesselExecutor {
 public:
  PuzzlePopGroupClickTesselMerge(PuzzleBlockInstance& triggerBlock, PuzzleBlockInstance& dstBlock, BlockList blocks,
                                 NodeType mergeType);
  bool IsMergeToItem() const override;
  void CollectPopBlockListInfo() override;

 protected:
  void StartPop() override;

 private:
  void PreparePop(Callback<void()> done);
  void PopOneStep(const ::PopBlockList& list, Callback<void()> done);
  void Twist(Callback<void()> done);
  void PlayMerge(Callback<void()> done);
  void OnMergeDone(Callback<void()> done);
  void CreateItem(NodeKey& key);
  /// Unlocks the cells. OnMergeDone() has already created the special piece.
  void OnPopFinish(Callback<void()> done);

  BlockList _popBlockList;
  NodeList _popedNodeList;
  NodeType _mergeType;
  int _twistingCount = 0;
};
