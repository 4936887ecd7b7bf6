#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

class PuzzleItemNodeAll;

/// Base of the pops of a colour-all piece: it spins, sends rays to the pieces of a colour, pops them and goes last.
class PuzzlePopGroupItemAll : public PuzzlePopGroup {
 public:
  PuzzlePopGroupItemAll(PuzzleItemNodeAll& allNode, PuzzleBlockInstance* otherBlock, PuzzleBlockInstance& triggerBlock);

  BlockList GetPotentialPopBlocks();
  /// Those that still have the colour and can be popped, shuffled.
  BlockList FilterPopList(const BlockList& blocks);

 protected:
  void PutSourceStateInPopMethod() override;
  void StartPop() override;
  PROPERTY virtual bool putOtherInPopList() const = 0;
  virtual void PreparePop(Callback<void()> prepareFinishCB);
  virtual void StartRay(Callback<void()> prepareFinishCB);
  virtual void PopInternal(const ::PopBlockList& list, Callback<void()> postFinishCB) = 0;
  virtual void OnPopFinish(Callback<void()> postFinishCB);
  /// Takes the commonest colour that no other group is popping; without one the piece keeps its own.
  void TakeCommonestColour();

  PuzzleItemNodeAll* _allNode;
  PuzzleBlockInstance* _allBlock;  // it is held until the finish, whatever becomes of the piece
  PuzzleNodeInstance* _otherNode;
  PuzzleBlockInstance* _otherBlock;

 private:
  NodeValue _takenColour = NodeValue::None;  // given back at the finish
};
