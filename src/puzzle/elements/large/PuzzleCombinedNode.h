#pragma once
#include "puzzle/elements/large/PuzzleOwnerNode.h"
#include "puzzle/elements/nodes/IdleRetry.h"
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"
#include "puzzle/model/board/PuzzleBlockGroup.h"

/// A large piece that lets smaller ones out when it breaks.
class PuzzleCombinedNode : public PuzzleOwnerNode {
 public:
  PuzzleCombinedNode(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  /// Draws the places for them; false when there is no room.
  virtual bool TryToSetPopStuff() = 0;
  virtual void TryToGeneratePopStuff() = 0;
  void StartWaitingCoroutine();
  void StopWaitingCoroutine();
  NodeList GetSiblingNodes() const override;

 protected:
  void OnEmptied() override;
  virtual bool HasRoom() const = 0;

 private:
  IdleRetry _retry;
};

/// Lets out two bars.
class PuzzleNodePCornBox : public PuzzleCombinedNode {
 public:
  PuzzleNodePCornBox(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  bool TryToSetPopStuff() override;
  void TryToGeneratePopStuff() override;

 protected:
  bool HasRoom() const override;

 private:
  std::vector<PuzzleBlockGroup> _blockGroups;
};

/// Lets out single pieces.
class PuzzleNodePCornBar : public PuzzleCombinedNode {
 public:
  static constexpr int CORN_PIECE_COUNT = 3;

  PuzzleNodePCornBar(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  bool TryToSetPopStuff() override;
  void TryToGeneratePopStuff() override;

 protected:
  bool HasRoom() const override;

 private:
  BlockList _blockInstances;
};

/// Outlasts the turn in which it lands, unless a power was used in it.
class PuzzleNodePCornPiece : public PuzzleNodeBasic {
 public:
  using PuzzleNodeBasic::CanPop;

  PuzzleNodePCornPiece(const NodeKey& key, PuzzleBlockInstance& block);

  void OnEndTurn() override;
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
  bool TakesHit(EliminateType type) const override;

 private:
  mutable bool _bCanPop = false;
};
