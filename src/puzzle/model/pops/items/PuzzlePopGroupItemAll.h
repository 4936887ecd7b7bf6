#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

class PuzzleItemNodeAll;

/// Base class of the pops of a rainbow ball. The rainbow ball spins, sends rays to the pieces of one colour, pops them,
/// and pops itself at the end.
class PuzzlePopGroupItemAll : public PuzzlePopGroup {
 public:
  PuzzlePopGroupItemAll(PuzzleItemNodeAll& allNode, PuzzleBlockInstance* otherBlock, PuzzleBlockInstance& triggerBlock);

  BlockList GetPotentialPopBlocks();
  /// Returns the cells whose pieces still have the right colour and can be popped, in random order.
  BlockList FilterPopList(const BlockList& blocks);

 protected:
  void PutSourceStateInPopMethod() override;
  void StartPop() override;
  /// True if the piece that was swapped with the rainbow ball pops, too.
  PROPERTY virtual bool putOtherInPopList() const = 0;
  virtual void PreparePop(Callback<void()> prepareFinishCB);
  virtual void StartRay(Callback<void()> prepareFinishCB);
  virtual void PopInternal(const ::PopBlockList& list, Callback<void()> postFinishCB) = 0;
  virtual void OnPopFinish(Callback<void()> postFinishCB);
  /// Gives the rainbow ball the most common colour that no other rainbow ball has reserved. If there is none, the
  /// rainbow ball keeps its own colour.
  void AssignMostCommonColour();

  PuzzleItemNodeAll* _allNode;
  PuzzleBlockInstance* _allBlock;  // cell of the rainbow ball; locked until OnPopFinish(), even if the ball is gone
  PuzzleNodeInstance* _otherNode;
  PuzzleBlockInstance* _otherBlock;

 private:
  NodeValue _reservedColour = NodeValue::None;  // no other rainbow ball may choose this colour until OnPopFinish()
};
