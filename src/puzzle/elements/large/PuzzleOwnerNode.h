#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

class PuzzlePartNode;

/// A piece that covers several cells. Each of these cells contains a PuzzlePartNode, which forwards its hits to this
/// owner. The owner has the hit points and the view, but it isn't in any cell itself: its StayingBlock is only an
/// anchor.
class PuzzleOwnerNode : public PuzzleNodeInstance {
 public:
  using PuzzleNodeInstance::CanPop;

  /// Becomes the owner of the parts in `subBlocks`, and adds up their hit points.
  PuzzleOwnerNode(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  /// Creates the owners and their views: one owner of type `ownerType` for all parts of type `partType` that have the
  /// same PresetGroupID.
  static void CreateOwnersOfParts(const BlockList& blocks, NodeType partType, NodeType ownerType);

  PROPERTY const NodeList& SubNodes() const { return mSubNodes; }
  void SetStayingBlock(PuzzleBlockInstance& block);
  /// Moves the view to the middle of the parts.
  virtual void AdjustGameNodePosition();
  /// Called after a hit on a part has reduced this piece's hit points.
  virtual void OnHpChange(PuzzlePoppingMethod& popMethod);
  /// Returns true only once for each pop group, so that the group can't hit the piece several times.
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
  void Die() override;

 protected:
  /// Called when the hit points are exactly 0.
  virtual void OnHitPointsUsedUp();
  bool AnchorCellAllowsPop(const PuzzlePoppingMethod& popMethod) const;

  NodeList mSubNodes;
  mutable int _lastClickTesselPopGroupId = -1;
};

/// A snowman, which is drawn as a pizza. Each hit point is a slice, which flies to the target panel when it is lost.
class PuzzleNodeSnowMan : public PuzzleOwnerNode {
 public:
  using PuzzleOwnerNode::CanPop;

  PuzzleNodeSnowMan(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  /// For matches, returns true only once for each pop group. At the moment this has no effect: PuzzleSubSnowMan doesn't
  /// call this function for matches, so a match can hit a snowman several times.
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
};

/// A boulder, a piece that covers several cells. It has the hit points of its first part. For the level's target, it
/// counts as one piece when it is removed.
class PuzzleNodeBoulder : public PuzzleOwnerNode {
 public:
  PuzzleNodeBoulder(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  /// Does nothing, so the view stays on the first cell.
  void AdjustGameNodePosition() override;
  void Die() override;
};
