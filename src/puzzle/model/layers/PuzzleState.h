#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/layers/IPoppable.h"

class GamePuzzleNode;
class GamePuzzleState;
class PuzzleBoard;

/// A layer's kind tag. All have None so far; scripts that take a constructor's place get it, too.
enum class NodeState { None = -1, Count };

/// Base of the blockers and covers that lie on a cell or on a piece.
class PuzzleState : public IPoppable {
 public:
  PuzzleState(NodeState s, int l);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  PuzzleState* AsState() override { return this; }
  virtual bool CanPopNode() const;
  virtual bool CanPopByNeighbour(const PuzzlePoppingMethod& popMethod) const;
  /// Whether the pop of its piece may hit the neighbours.
  virtual bool CanPopNeighbour(const PuzzlePoppingMethod& popMethod) const;
  virtual bool CanPop(const PuzzlePoppingMethod& popMethod) const;
  /// It was destroyed and has left its stack.
  virtual void OnKill();
  virtual NodeType GetOwnerType() const;
  virtual FastVector2Int GetOwnerCoord() const;
  virtual void SetLauncher(Ref<GamePuzzleNode> launcher, int index);

  Ref<GamePuzzleState> SceneState;  // none for kinds without a view, and until the board is complete
  int Life;
  NodeState State;

 protected:
  /// Notes the hit here and in the cell, and takes its damage: what every kind does before it tells its view.
  PopedResult TakeHit(const PuzzlePoppingMethod& popMethod, PuzzleBlockInstance* block);
  /// The view answers the nudge, and nothing below it does.
  InfluenceParam Swallow(const InfluenceParam& influPara);
  /// Links the view, if there is one, and lays it above the pieces of the board.
  void BindView(Ref<GamePuzzleState> view, const PuzzleBoard& board, Vector3 position);

  int _lastPopGroupID = -1;
  Ref<Transform> _launcherTransform;
};
