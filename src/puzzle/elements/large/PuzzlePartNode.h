#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

class PuzzleCombinedNode;
class PuzzleOwnerNode;

/// The part of a large piece in one of its cells. It uses the hit points of its owner. While the board is being built,
/// it has no owner yet: then it uses its own hit points and ignores hits.
class PuzzlePartNode : public PuzzleNodeInstance {
 public:
  PuzzlePartNode(const NodeKey& key, PuzzleBlockInstance& block);

  int HitPoint() const override;
  void SetHitPoint(int value) override;
  /// Returns the part's own hit points. They are reduced by the hits that the owner takes through this part.
  int GetSubHitPoint() const { return _hitPoint; }
  void SetOwner(PuzzleOwnerNode& owner);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PopScene(PuzzlePoppingMethod& popMethod) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  bool IsSubNode() const override;

 protected:
  PopedResult PassHitToOwner(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop);
  /// Called when this part has lost hit points, before its owner is informed.
  virtual void OnHitPointsLost(int lost);
  void ReportLeavingStartToScene();
  void ReportLeavingEndToScene();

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

  /// A match can hit the snowman several times: once for each popped piece next to it.
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;

 protected:
  void OnHitPointsLost(int lost) override;
};

/// A part of a popcorn box or bar. The last hit has no effect until there is enough room for the pieces that the owner
/// will throw.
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
