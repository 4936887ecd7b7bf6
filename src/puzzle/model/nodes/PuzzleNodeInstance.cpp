/*
 * Gives all pieces their default behaviour, which subclasses change by overriding the virtual
 * methods. A piece is usable in play only after BindSceneNode() has given it a view and a state
 * machine; before that, state queries return false. A hit runs through CanPop(), RecordHit() and
 * DoDamage() inside PopSelf(), and the state machine starts the pop when no hit points are left.
 * PopScene() then plays the result, and the end of the view's pop leads through OnSceneNodePoped()
 * to the drop out. Many decisions also ask the layers in PuzzleStatuses, each of which can refuse.
 */
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

#include "framework/MarlowEventManager.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/play/bonus/LastBonusHelper.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzleNodeInstance::PuzzleNodeInstance(const NodeKey& key, PuzzleBlockInstance& block)
    : SourceNodes(key.SourceNodes),
      BasicProp(NodeFactory::GetNodeBasicProp(key.Prop.Type)),
      Type(key.Prop.Type),
      Value(key.Prop.Value),
      GeneratedKey(key),
      _parentBoard(block.ParentBoard()),
      _hitPoint(key.Prop.HitPoint) {
  // The piece is its own layer, so the checks that go through PuzzleStatuses, such as
  // CanAllPopableSwitch(), ask the piece as well.
  PuzzleStatuses.Add(this);
}

FastVector2Int PuzzleNodeInstance::Coord() const {
  // There is no cell after DoDropOutStart() has cleared StayingBlock. After Die() alone, the last
  // cell is still returned.
  return StayingBlock ? StayingBlock->Coord : FastVector2Int::Invalid;
}

int PuzzleNodeInstance::HitPoint() const { return _hitPoint; }

// Damage and pop code goes through this method and HitPoint(), not through _hitPoint, so a
// subclass can override both to keep its hit points elsewhere.
void PuzzleNodeInstance::SetHitPoint(int value) { _hitPoint = value; }

PopableElementType PuzzleNodeInstance::PopableType() const { return BasicProp.PopableType; }

// ---- Life cycle.

void PuzzleNodeInstance::BindSceneNode(Ref<GamePuzzleNode> view) {
  SceneNode = view;
  FSM = LevelStore::Make<PuzzleNodeFSM>(*this);
  // Comes last, so that the view and the state machine are set before the holder updates the
  // piece.
  _parentBoard->NodeHolder()->RegisterNode(*this);
}

bool PuzzleNodeInstance::Update() {
  if (FSM) FSM->Update();
  // This only ever clears the flag, so one busy piece is enough to make the board count as not
  // idle. IsTeleporting is tested separately because IsBlockIdle() ignores it.
  if (!IsBlockIdle() || IsTeleporting) PuzzleGameMain::GameStatistics()->SetAllBlocksIdle(false);
  UpdateExtra();
  return true;
}

void PuzzleNodeInstance::UpdateExtra() {}

// Needs BindSceneNode() first, because FSM is used without a check.
void PuzzleNodeInstance::OnStartGame() { FSM->PendingTransitionTo(NodeStateId::PreSetInScene); }

void PuzzleNodeInstance::OnNewTurn() {}

void PuzzleNodeInstance::OnEndTurn() {}

void PuzzleNodeInstance::OnPuzzleEnd() {}

void PuzzleNodeInstance::PostRefresh() {}

void PuzzleNodeInstance::Lock() {
  if (FSM) FSM->DoLock();
}

void PuzzleNodeInstance::UnLock() {
  if (FSM) FSM->DoUnLock();
}

void PuzzleNodeInstance::DoIdle() {
  if (FSM) FSM->DoIdle();
}

void PuzzleNodeInstance::CheckPop() {}

void PuzzleNodeInstance::DoSwitchStart() {}

// There is no action to wait for here, so the callback runs at once.
void PuzzleNodeInstance::DoDoubleClick(Callback<void()> finishAction) { finishAction(); }

// ---- Hits.

PopedResult PuzzleNodeInstance::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  // forcePop skips all conditions in CanPop(), including the state, the layers and the record of
  // earlier hits.
  if (!CanPop(popMethod, false) && !forcePop) return {PopResult::NotPop};
  RecordHit(popMethod);
  DoDamage(popMethod.Damage());
  // Example: with 2 hit points and a damage of 1, the first hit leaves 1 and returns NotDestroy.
  // The second leaves 0 and goes on to the pop below.
  if (HitPoint() > 0) {
    // A piece that survives has to return to Idle, or it could not be moved again.
    if (!IsInState(NodeStateId::Idle)) DoIdle();
    return {PopResult::NotDestroy};
  }
  PuzzleGameMain::GameStatistics()->OnNodePoped(this, popMethod);
  FSM->DoPop();
  if (IsItemNode() && PuzzleGameMain::Instance()->State() == GameState::LastBonus) {
    // The event object is shared, so its type must be set before each Raise().
    LastBonusHelper::sLastBonusItemPopEvent.type = Type;
    MarlowFramework::MarlowEventManager::instance()->Raise(LastBonusHelper::sLastBonusItemPopEvent);
  }
  return {PopResult::Destroy};
}

void PuzzleNodeInstance::RecordHit(PuzzlePoppingMethod& popMethod) {
  PopMethod = &popMethod;
  // CanPop() asks this record of the cell whether a later hit is accepted, so a hit that isn't
  // recorded here can't be taken into account.
  if (StayingBlock) StayingBlock->LastPopInfo.RecordPopInfo(popMethod, *this);
}

InfluenceParam PuzzleNodeInstance::Influence(const InfluenceParam& influPara) {
  if (SceneNode) SceneNode->DoInfluenceAni(influPara);
  return {.LastResult = InfluenceResult::Swallow};
}

// The result can be below 0, so callers test for more than 0 and not for exactly 0.
void PuzzleNodeInstance::DoDamage(int d) { SetHitPoint(HitPoint() - d); }

void PuzzleNodeInstance::PopScene(PuzzlePoppingMethod& popMethod) {
  if (!SceneNode) return;
  // PopSelf() has already subtracted the damage, so this is the number of hit points left after
  // the hit. Only the pop passes a callback; a piece that is merely hurt stays on the board.
  if (HitPoint() > 0)
    SceneNode->DoHurt(popMethod);
  else
    SceneNode->DoPop(popMethod, {this, &PuzzleNodeInstance::OnSceneNodePoped});
}

void PuzzleNodeInstance::OnSceneNodePoped() { FSM->DoDropOut(); }

bool PuzzleNodeInstance::CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const {
  if (!StayingBlock) return false;
  // The final pop ignores both forceWait and the hit record. bSkipInfoCheck only skips the record,
  // so a waiting piece still refuses other hits.
  if (popMethod.PoppingGroup->GroupType() != PuzzlePopGroupType::FinalPop) {
    if (forceWait) return false;
    if (!bSkipInfoCheck && !StayingBlock->LastPopInfo.CanPop(popMethod, *this)) return false;
  }
  if (popMethod.IsPopingNeighbour && !PoppableByNeighbour(popMethod)) return false;
  return CanPop(popMethod.PoppingType) && CanAllStatesPop(popMethod);
}

// Stricter than CanBeHitBy(): a falling piece fails here, but passes there if its type accepts the
// hit.
bool PuzzleNodeInstance::CanPop(EliminateType type) const {
  return FSM && StayingBlock && HasAll(BasicProp.PopMethod, type) &&
         (FSM->IsInState(NodeStateId::Unlocked) || FSM->IsInState(NodeStateId::Idle));
}

bool PuzzleNodeInstance::CanBeHitBy(EliminateType type) const {
  // Returns false for a locked piece, too, because another blast is about to pop it.
  using enum NodeStateId;
  // Without a state machine none of these states applies, so only the pop method decides.
  return HasAll(BasicProp.PopMethod, type) &&
         std::ranges::none_of(std::array{Locked, Popping, DroppingOut, Dead},
                              std::bind_front(&PuzzleNodeInstance::IsInState, this));
}

bool PuzzleNodeInstance::CanAllStatesPop(const PuzzlePoppingMethod& popMethod) const {
  // Layers that are not states, such as the piece itself, don't block the hit.
  return PuzzleStatuses.IsAllElementsSatisfied(
      [&](IPoppable& layer) { return !layer.AsState() || layer.AsState()->CanPop(popMethod); });
}

bool PuzzleNodeInstance::CanAllStatesPopNeighbour(const PuzzlePoppingMethod& popMethod) const {
  return PuzzleStatuses.IsAllElementsSatisfied(
      [&](IPoppable& layer) { return !layer.AsState() || layer.AsState()->CanPopNeighbour(popMethod); });
}

bool PuzzleNodeInstance::PoppableByNeighbour(const PuzzlePoppingMethod& popMethod) const {
  // The colours must match only if both sides have one. None on either side fits everything.
  return HasAll(BasicProp.PopMethodTypeByNeighBour, popMethod.PoppingType) &&
         (Value == NodeValue::None || popMethod.Value == NodeValue::None || popMethod.Value == Value);
}

bool PuzzleNodeInstance::CanPopNeighbour() const { return BasicProp.CanPopNeighBour; }

// ---- Possible actions.

bool PuzzleNodeInstance::CanDrop() const {
  // Init is included so that a new piece can fall before it has ever been idle. The two layer
  // types named here hold the piece in place whatever its state is.
  return BasicProp.CanDrop && !PuzzleStatuses.Contains(PopableElementType::PaintDrop) &&
         !PuzzleStatuses.Contains(PopableElementType::SurpriseBoxDrop) &&
         (IsInState(NodeStateId::Idle) || IsInState(NodeStateId::Dropping) || IsInState(NodeStateId::Init));
}

bool PuzzleNodeInstance::CanMove() const {
  return BasicProp.CanMove && IsInState(NodeStateId::Idle) && CanAllPopableSwitch();
}

bool PuzzleNodeInstance::CanDoubleClickPop() const { return false; }

bool PuzzleNodeInstance::CanLockInPop() const {
  return IsInState(NodeStateId::Idle) || IsInState(NodeStateId::Dropping);
}

bool PuzzleNodeInstance::CanExpand() const { return false; }

std::optional<NodeKey> PuzzleNodeInstance::GetExpandKey() const { return std::nullopt; }

bool PuzzleNodeInstance::CanBlockProp() const { return BasicProp.CanBlockPop; }

bool PuzzleNodeInstance::CanPassBy(const PuzzleNodeInstance* node) const { return node == this; }

bool PuzzleNodeInstance::CanLock() const {
  // Unlike CanLockInPop(), this also accepts Unlocked, so a piece can be locked again before it
  // returns to Idle.
  return IsInState(NodeStateId::Idle) || IsInState(NodeStateId::Dropping) || IsInState(NodeStateId::Unlocked);
}

bool PuzzleNodeInstance::CanBeShuffled() const {
  // The piece type, the layers of the cell, the cell itself and the layers of the piece must all
  // agree. The state isn't checked here.
  return BasicProp.CanShuffle && StayingBlock && StayingBlock->CanAllStatuesSwitch() && StayingBlock->CanShuffleBlock &&
         CanAllPopableSwitch();
}

bool PuzzleNodeInstance::CanAllPopableSwitch() const {
  return PuzzleStatuses.IsAllElementsSatisfied(std::mem_fn(&IPoppable::CanSwitch));
}

bool PuzzleNodeInstance::CanAllStatusChangeKey() const {
  return PuzzleStatuses.IsAllElementsSatisfied(std::mem_fn(&IPoppable::CanChangeKey));
}

bool PuzzleNodeInstance::CanAllStatusSpreadGrass() const {
  return PuzzleStatuses.IsAllElementsSatisfied(std::mem_fn(&IPoppable::CanSpreadGrass));
}

// ---- Type and state.

bool PuzzleNodeInstance::IsItemNode() const { return false; }

bool PuzzleNodeInstance::IsNormalNode() const { return false; }

bool PuzzleNodeInstance::IsSubNode() const { return false; }

NodeList PuzzleNodeInstance::GetSiblingNodes() const { return {}; }

bool PuzzleNodeInstance::IsInState(NodeStateId id) const { return FSM && FSM->IsInState(id); }

bool PuzzleNodeInstance::IsBlockIdle() const {
  // An idle piece that a cell has already claimed is about to fall, so it counts as busy.
  // Otherwise the board could seem at rest between the claim and the fall.
  return (IsInState(NodeStateId::Idle) || IsInState(NodeStateId::DroppingOut)) && !DropTarget.targetBlock && !forceWait;
}

// Asks the state machine directly, so an override of IsInState() has no effect on the result.
bool PuzzleNodeInstance::IsFSMLocked() const { return FSM && FSM->IsInState(NodeStateId::Locked); }
