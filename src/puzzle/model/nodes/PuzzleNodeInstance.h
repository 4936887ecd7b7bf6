#pragma once
#include "engine/core/Always.h"
#include "engine/core/Link.h"
#include "puzzle/elements/nodes/PuzzleNodeFSM.h"
#include "puzzle/model/layers/IPoppableList.h"
#include "puzzle/model/nodes/NodeBasicProp.h"
#include "puzzle/model/nodes/NodeKey.h"
#include "puzzle/play/drops/DroppingPriority.h"

class GamePuzzleNode;
class PuzzleBoard;

/// Base class of all pieces. PuzzleStatuses contains the layers on the piece, and the piece itself as one of them.
class PuzzleNodeInstance : public IPoppable {
 public:
  /// The cell that has claimed this piece, so that the piece falls into it.
  struct DropingTarget {
    void Reset() { *this = {}; }

    Link<PuzzleBlockInstance> targetBlock;
    DropPriorityType droppingPriority = DropPriorityType::Low;
    bool isTelePot = false;
  };

  /// Doesn't put the piece into the cell.
  PuzzleNodeInstance(const NodeKey& key, PuzzleBlockInstance& block);

  PROPERTY FastVector2Int Coord() const;
  PROPERTY Always<PuzzleBoard> ParentBoard() const { return _parentBoard; }
  PROPERTY virtual int HitPoint() const;
  virtual void SetHitPoint(int value);
  PopableElementType PopableType() const override;

  // ---- Life cycle.
  /// Connects the piece with its view, creates its state machine and registers the piece with the board.
  virtual void BindSceneNode(Ref<GamePuzzleNode> view);
  /// Always returns true.
  bool Update();
  virtual void UpdateExtra();
  virtual void OnStartGame();
  virtual void OnNewTurn();
  virtual void OnEndTurn();
  virtual void OnPuzzleEnd();
  /// Called once, when the whole board has been created.
  virtual void PostRefresh();
  virtual void Lock();
  /// Lets hits reach the piece again. It can only move or fall after DoIdle().
  virtual void UnLock();
  virtual void DoIdle();
  /// Called when the piece becomes idle. Normal pieces then look for a match.
  virtual void CheckPop();
  virtual void DoSwitchStart();
  virtual void DoDoubleClick(Callback<void()> finishAction);

  // ---- Hits. After PopSelf() was successful, the pop group calls PopScene() to update the view.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  /// Only reduces the hit points. PopSelf() destroys the piece when none are left.
  virtual void DoDamage(int d);
  virtual void PopScene(PuzzlePoppingMethod& popMethod);
  virtual void OnSceneNodePoped();
  /// There are two overloads. A subclass that overrides only one of them needs `using PuzzleNodeInstance::CanPop;`.
  virtual bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const;
  virtual bool CanPop(EliminateType type) const;
  /// True if a hit of this type would have an effect on the piece now.
  virtual bool CanBeHitBy(EliminateType type) const;
  bool CanAllStatesPop(const PuzzlePoppingMethod& popMethod) const;
  bool CanAllStatesPopNeighbour(const PuzzlePoppingMethod& popMethod) const;
  virtual bool PoppableByNeighbour(const PuzzlePoppingMethod& popMethod) const;
  virtual bool CanPopNeighbour() const;

  // ---- Leaving the board.
  /// Removes the piece from its cell. The piece is counted for its target later, by DoDropOutDone(). Until then, the
  /// target treats the piece as pending.
  virtual void DoDropOutStart(bool immediately);
  /// Counts the piece for its target, and then calls Die().
  virtual void DoDropOutDone(bool immediately);
  /// Removes the piece from the board without a pop. The piece still counts for its target.
  virtual void Disappear();
  /// Removes the piece from the board without counting it for its target.
  virtual void Die();
  /// Called when the view is removed or destroyed. Unregisters the piece from the board.
  virtual void Destroy(bool bLeaveScene);
  /// Empties the cell of the piece. The piece's own StayingBlock doesn't change.
  virtual void QuitBlock();
  /// Only removes a layer of type WaterDrop2 from the cell. All other layers stay.
  void KillBlockStatus(bool silencely);
  void KillNodeStatus(bool silencely);
  /// For the target DropOut, which counts collectibles that leave a region. Counts this piece if it has left the region
  /// that is being played, or can't fall any further. Then checks the collectibles that follow it.
  virtual void CheckDropOutFromSubLevel(PuzzleBlockInstance* fromBlock);
  /// Counts a collectible for the region's target DropOut, unless it is already counted.
  virtual void CheckDropCollectInfluenceDropOut();

  // ---- Possible actions.
  bool CanDrop() const override;
  virtual bool CanMove() const;
  virtual bool CanDoubleClickPop() const;
  virtual bool CanLockInPop() const;
  /// Always returns false, also for foam.
  virtual bool CanExpand() const;
  virtual std::optional<NodeKey> GetExpandKey() const;
  /// Returns the setting CanBlockPop, which no rule of the game uses.
  virtual bool CanBlockProp() const;
  /// True only if `node` is this piece itself.
  virtual bool CanPassBy(const PuzzleNodeInstance* node) const;
  bool CanLock() const;
  bool CanBeShuffled() const;
  bool CanAllPopableSwitch() const;
  bool CanAllStatusChangeKey() const;
  bool CanAllStatusSpreadGrass() const;

  // ---- Type and state.
  virtual bool IsItemNode() const;
  virtual bool IsNormalNode() const;
  virtual bool IsSubNode() const;
  /// For a piece that covers several cells, returns all its parts. For other pieces, returns an empty list.
  virtual NodeList GetSiblingNodes() const;
  /// Always false until the piece has a view.
  virtual bool IsInState(NodeStateId id) const;
  /// Returns true while the piece rests, and while it is leaving the board.
  virtual bool IsBlockIdle() const;
  /// True if the piece is in the state Locked, that is, between Lock() and UnLock().
  bool IsFSMLocked() const;

  NodeList SourceNodes;
  Link<PuzzleBlockInstance> StayingBlock;  // the cell of the piece; for a new piece, the generator
  Ref<GamePuzzleNode> SceneNode;
  bool IsTeleporting = false;
  Link<PuzzlePoppingMethod> PopMethod;  // the last hit that damaged the piece
  DropingTarget DropTarget;
  Link<PuzzleNodeFSM> FSM;
  NodeBasicProp BasicProp;
  NodeType Type;
  NodeValue Value;
  NodeKey GeneratedKey;
  IPoppableList PuzzleStatuses;
  /// Set by a layer such as a food bag. Then only the final pop, which clears a finished region, can hit the piece.
  bool forceWait = false;

 protected:
  /// Stores this hit as the last hit of the piece and of its cell.
  void RecordHit(PuzzlePoppingMethod& popMethod);

  PuzzleBoard* _parentBoard;
  int _hitPoint;

 private:
  /// For CheckDropOutFromSubLevel(): counts the piece if it leaves the region that is being played. Returns true if
  /// pieces leave the cell by teleport. Then the pieces that follow this one aren't checked.
  bool CountIfLeaving(PuzzleBlockInstance& fromBlock);
  bool ArePiecesAheadCounted(PuzzleBlockInstance& fromBlock, DropPriorityType priority) const;

  bool _checkingDropOut = false;  // prevents endless recursion if pieces can fall from one cell to another and back
};
