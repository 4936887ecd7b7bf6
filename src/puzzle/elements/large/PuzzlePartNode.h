#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

class PuzzleCombinedNode;
class PuzzleOwnerNode;

/// Stands in one cell of a larger piece and shares its owner's hit points. Until the board is complete it has no owner:
/// it answers its own then, and takes no hit.
class PuzzlePartNode : public PuzzleNodeInstance {
 public:
  PuzzlePartNode(const NodeKey& key, PuzzleBlockInstance& block);

  int HitPoint() const override;
  void SetHitPoint(int value) override;
  /// Its share, less what the owner has lost through it.
  int GetSubHitPoint() const { return _hitPoint; }
  void SetOwner(PuzzleOwnerNode& owner);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PopScene(PuzzlePoppingMethod& popMethod) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  bool IsSubNode() const override;

 protected:
  PopedResult PassHitOn(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop);
  /// Before the owner hears of the loss.
  virtual void OnHitPointsLost(int lost);
  void StartLeaving();
  void EndLeaving();

  Link<PuzzleOwnerNode> mOwner;
};

class PuzzleSubBoulder : public PuzzlePartNode {
 public:
  using PuzzlePartNode::CanPop;

  PuzzleSubBoulder(const NodeKey& key, PuzzleBlockInstance& block);

  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
};

class PuzzleSubSnowMan : public PuzzlePartNode {
 public:
  using PuzzlePartNode::CanPop;

  PuzzleSubSnowMan(const NodeKey& key, PuzzleBlockInstance& block);

  /// Every popped neighbour of a match takes a hit point.
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;

 protected:
  void OnHitPointsLost(int lost) override;
};

/// A part of popcorn. It holds the last hit back until there is room for what the owner lets out.
class PuzzleSubNode : public PuzzlePartNode {
 public:
  using PuzzlePartNode::CanPop;

  PuzzleSubNode(const NodeKey& key, PuzzleBlockInstance& block);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
  NodeList GetSiblingNodes() const override;

 protected:
  void OnHitPointsLost(int lost) override;
};

class PuzzleSubPCornBox : public PuzzleSubNode {
 public:
  PuzzleSubPCornBox(const NodeKey& key, PuzzleBlockInstance& block);
};

class PuzzleSubPCornBar : public PuzzleSubNode {
 public:
  PuzzleSubPCornBar(const NodeKey& key, PuzzleBlockInstance& block);
};
