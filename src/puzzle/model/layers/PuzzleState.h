#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/layers/IPoppable.h"

class GamePuzzleNode;
class GamePuzzleState;
class PuzzleBoard;

/// Not used: the value is always None. The constructors of layers still have this parameter, because scripts can
/// override them.
enum class NodeState { None = -1, Count };

/// Base class of the blockers and covers that lie on a cell or on a piece.
class PuzzleState : public IPoppable {
 public:
  PuzzleState(NodeState s, int l);

  /// Ignores the hit. Layers that can be damaged override this, and call ApplyHit().
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  PuzzleState* AsState() override { return this; }
  /// Always returns true.
  virtual bool CanPopNode() const;
  virtual bool CanPopByNeighbour(const PuzzlePoppingMethod& popMethod) const;
  /// True if the piece under this layer may also hit the neighbouring cells when the piece pops.
  virtual bool CanPopNeighbour(const PuzzlePoppingMethod& popMethod) const;
  virtual bool CanPop(const PuzzlePoppingMethod& popMethod) const;
  /// Called after the layer was destroyed and removed from its cell or piece.
  virtual void OnKill();
  virtual NodeType GetOwnerType() const;
  virtual FastVector2Int GetOwnerCoord() const;
  virtual void SetLauncher(Ref<GamePuzzleNode> launcher, int index);

  Ref<GamePuzzleState> SceneState;  // null for layers without a view, and until the whole board has been created
  int Life;
  NodeState State;

 protected:
  /// Subtracts the damage from Life, and records the hit in this layer and in `block`. Every type of layer calls this
  /// before it updates its view.
  PopedResult ApplyHit(const PuzzlePoppingMethod& popMethod, PuzzleBlockInstance* block);
  /// Plays the animation of the view, and returns Swallow, so that the layers below don't react.
  InfluenceParam Swallow(const InfluenceParam& influPara);
  /// Connects the layer with its view, and places the view above the pieces of the board. `view` may be null.
  void BindView(Ref<GamePuzzleState> view, const PuzzleBoard& board, Vector3 position);

  int _lastPopGroupID = -1;
  Ref<Transform> _launcherTransform;
};
