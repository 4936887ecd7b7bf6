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

/// A piece, and the base of all its kinds. It is a layer of its own stack.
class PuzzleNodeInstance : public IPoppable {
 public:
  /// The claim of the cell that pulls it.
  struct DropingTarget {
    void Reset() { *this = {}; }

    Link<PuzzleBlockInstance> targetBlock;
    DropPriorityType droppingPriority = DropPriorityType::Low;
    bool isTelePot = false;
  };

  /// It does not stand in the cell yet.
  PuzzleNodeInstance(const NodeKey& key, PuzzleBlockInstance& block);

  PROPERTY FastVector2Int Coord() const;
  PROPERTY Always<PuzzleBoard> ParentBoard() const { return _parentBoard; }
  PROPERTY virtual int HitPoint() const;
  virtual void SetHitPoint(int value);
  PopableElementType PopableType() const override;

  // Its life on the board.
  /// Gives it its state machine and enters it among the board's live pieces.
  virtual void BindSceneNode(Ref<GamePuzzleNode> view);
  bool Update();
  virtual void UpdateExtra();
  virtual void OnStartGame();
  virtual void OnNewTurn();
  virtual void OnEndTurn();
  virtual void OnPuzzleEnd();
  virtual void PostRefresh();
  virtual void Lock();
  virtual void UnLock();
  virtual void DoIdle();
  /// It has come to rest.
  virtual void CheckPop();
  virtual void DoSwitchStart();
  virtual void DoDoubleClick(Callback<void()> finishAction);

  // Hits. The pop group calls PopScene after a hit that was taken.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  virtual void DoDamage(int d);
  virtual void PopScene(PuzzlePoppingMethod& popMethod);
  virtual void OnSceneNodePoped();
  /// A kind that overrides one of the two says `using PuzzleNodeInstance::CanPop`.
  virtual bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const;
  virtual bool CanPop(EliminateType type) const;
  /// Whether a blow of this type that reaches it now does anything.
  virtual bool TakesHit(EliminateType type) const;
  bool CanAllStatesPop(const PuzzlePoppingMethod& popMethod) const;
  bool CanAllStatesPopNeighbour(const PuzzlePoppingMethod& popMethod) const;
  virtual bool PoppableByNeighbour(const PuzzlePoppingMethod& popMethod) const;
  virtual bool CanPopNeighbour() const;

  // Leaving.
  /// Its target count becomes pending, and it leaves its cell.
  virtual void DoDropOutStart(bool immediately);
  /// It counts, and dies.
  virtual void DoDropOutDone(bool immediately);
  /// Counts for its target and dies, without a pop.
  virtual void Disappear();
  /// Without counting.
  virtual void Die();
  /// Its view lets go of it.
  virtual void Destroy(bool bLeaveScene);
  /// StayingBlock stays as it is.
  virtual void QuitBlock();
  void KillBlockStatus(bool silencely);
  void KillNodeStatus(bool silencely);
  /// Counts a collectible that has left the current region or cannot get further, and asks those that follow it.
  virtual void CheckDropOutFromSubLevel(PuzzleBlockInstance* fromBlock);
  virtual void CheckDropCollectInfluenceDropOut();

  // What it allows.
  bool CanDrop() const override;
  virtual bool CanMove() const;
  virtual bool CanDoubleClickPop() const;
  virtual bool CanLockInPop() const;
  virtual bool CanExpand() const;
  virtual std::optional<NodeKey> GetExpandKey() const;
  virtual bool CanBlockProp() const;
  virtual bool CanPassBy(const PuzzleNodeInstance* node) const;
  bool CanLock() const;
  bool CanBeShuffled() const;
  bool CanAllPopableSwitch() const;
  bool CanAllStatusChangeKey() const;
  bool CanAllStatusSpreadGrass() const;

  // What it is.
  virtual bool IsItemNode() const;
  virtual bool IsNormalNode() const;
  virtual bool IsSubNode() const;
  /// The parts of a piece over several cells; empty for all others.
  virtual NodeList GetSiblingNodes() const;
  /// In no state before it has a view.
  virtual bool IsInState(NodeStateId id) const;
  virtual bool IsBlockIdle() const;
  bool IsFSMLocked() const;

  NodeList SourceNodes;
  Link<PuzzleBlockInstance> StayingBlock;  // also the generator that it waits in
  Ref<GamePuzzleNode> SceneNode;
  bool IsTeleporting = false;
  Link<PuzzlePoppingMethod> PopMethod;  // of the last hit that it took
  DropingTarget DropTarget;
  Link<PuzzleNodeFSM> FSM;
  NodeBasicProp BasicProp;
  NodeType Type;
  NodeValue Value;
  NodeKey GeneratedKey;
  IPoppableList PuzzleStatuses;
  bool forceWait = false;  // a layer holds it back: only the final pop reaches it

 protected:
  /// Keeps the hit as its last one, also in its cell.
  void RecordHit(PuzzlePoppingMethod& popMethod);

  PuzzleBoard* _parentBoard;
  int _hitPoint;

 private:
  /// True when a teleport out of the cell decides alone, so that the pieces behind are not asked.
  bool CountIfLeaving(PuzzleBlockInstance& fromBlock);
  bool IsWayOutDone(PuzzleBlockInstance& fromBlock, DropPriorityType priority) const;

  bool _checkingDropOut = false;  // two cells may pull from each other
};
