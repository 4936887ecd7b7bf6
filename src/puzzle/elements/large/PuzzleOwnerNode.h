#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

class PuzzlePartNode;

/// A piece over several cells. A part stands in each of them and passes its hits on; the owner holds the hit points and
/// the view, and stands in no cell: its StayingBlock is only an anchor.
class PuzzleOwnerNode : public PuzzleNodeInstance {
 public:
  using PuzzleNodeInstance::CanPop;

  /// Takes over the parts that stand in these cells, with the sum of their hit points.
  PuzzleOwnerNode(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  /// Makes an owner with its view for each preset group of such parts.
  static void JoinParts(const BlockList& blocks, NodeType partType, NodeType ownerType);

  PROPERTY const NodeList& SubNodes() const { return mSubNodes; }
  void SetStayingBlock(PuzzleBlockInstance& block);
  /// Puts its view in the middle of its parts.
  virtual void AdjustGameNodePosition();
  /// A part has taken some of its hit points.
  virtual void OnHpChange(PuzzlePoppingMethod& popMethod);
  /// One hit a pop group. Asking uses it up.
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
  void Die() override;

 protected:
  /// The hit points have reached exactly none.
  virtual void OnEmptied();
  bool AnchorAllows(const PuzzlePoppingMethod& popMethod) const;

  NodeList mSubNodes;
  mutable int _lastClickTesselPopGroupId = -1;
};

/// Each hit point is a slice that flies to the target.
class PuzzleNodeSnowMan : public PuzzleOwnerNode {
 public:
  using PuzzleOwnerNode::CanPop;

  PuzzleNodeSnowMan(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  /// Only matches are held to one hit.
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
};

/// Has the hit points of its first part, and counts once when it goes.
class PuzzleNodeBoulder : public PuzzleOwnerNode {
 public:
  PuzzleNodeBoulder(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks);

  /// Its view stays on the first cell.
  void AdjustGameNodePosition() override;
  void Die() override;
};
