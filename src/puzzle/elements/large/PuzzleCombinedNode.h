#pragma once
#include "puzzle/elements/large/PuzzleOwnerNode.h"
#include "puzzle/elements/nodes/IdleRetry.h"
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"
#include "puzzle/model/board/PuzzleBlockGroup.h"

/// A large piece that throws smaller pieces when it breaks.
class PuzzleCombinedNode : public PuzzleOwnerNode {
 public:
  PuzzleCombinedNode(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  /// Chooses the cells for the smaller pieces. Returns false if there isn't enough room.
  virtual bool TryToSetPopStuff() = 0;
  /// Throws the smaller pieces into the cells that TryToSetPopStuff() has chosen.
  virtual void TryToGeneratePopStuff() = 0;
  /// Repeats the hit on this piece as soon as there is enough room for the smaller pieces.
  void StartWaitingCoroutine();
  void StopWaitingCoroutine();
  NodeList GetSiblingNodes() const override;

 protected:
  void OnHitPointsUsedUp() override;
  virtual bool HasBoardRoomForContents() const = 0;

 private:
  IdleRetry _retry;
};

/// A popcorn box. It throws two bars.
class PuzzleNodePCornBox : public PuzzleCombinedNode {
 public:
  PuzzleNodePCornBox(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  bool TryToSetPopStuff() override;
  void TryToGeneratePopStuff() override;

 protected:
  bool HasBoardRoomForContents() const override;

 private:
  std::vector<PuzzleBlockGroup> _blockGroups;
};

/// A popcorn bar. It throws single pieces of popcorn.
class PuzzleNodePCornBar : public PuzzleCombinedNode {
 public:
  static constexpr int CORN_PIECE_COUNT = 3;

  PuzzleNodePCornBar(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  bool TryToSetPopStuff() override;
  void TryToGeneratePopStuff() override;

 protected:
  bool HasBoardRoomForContents() const override;

 private:
  BlockList _blockInstances;
};

/// A single piece of popcorn. It can't be popped in the turn in which it lands, unless the player uses a power in that
/// turn.
class PuzzleNodePCornPiece : public PuzzleNodeBasic {
 public:
  using PuzzleNodeBasic::CanPop;

  PuzzleNodePCornPiece(const NodeKey& key, PuzzleBlockInstance& block);

  void OnEndTurn() override;
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
  bool CanBeHitBy(EliminateType type) const override;

 private:
  mutable bool _bCanPop = false;
};
