/*
 * Drives a piece through its life with one object per state, which reacts to entering, leaving and
 * each step. Init waits for the view and hands over to Idle. Idle starts a fall when DropTarget
 * names a cell that accepts the piece, and Dropping moves the piece from cell to cell until no
 * such target is left, then returns to Idle, which asks for a match check. DropTarget is shared by
 * Idle and Dropping, and both reset it once it is used or can't be entered.
 */
#include "puzzle/model/nodes/PuzzleNodeState.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/play/drops/DroppingConfiguration.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/board/CellMarkers.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace {

// Idle uses this to start a fall and Dropping to continue one, so both follow the same rule. A
// locked cell holds its piece even if the target is free. A piece without a cell can't be held by
// a lock.
bool CanKeepFalling(const PuzzleNodeInstance& node) {
  const PuzzleBlockInstance* target = node.DropTarget.targetBlock;
  return target && target->CanPassBlock(node, PuzzleDir::None) && !(node.StayingBlock && node.StayingBlock->IsLocked());
}

// A normal piece whose pop group merges into an item doesn't fly to a target icon. DiscolorBall is
// excepted and may still fly.
bool IsMergedAway(const PuzzleNodeInstance& node) {
  const PuzzlePopGroup* group = node.PopMethod ? node.PopMethod->PoppingGroup.Get() : nullptr;
  return group && group->IsMergeToItem() && node.IsNormalNode() && node.Type != NodeType::DiscolorBall;
}

}  // namespace

void PuzzleNodeState::DoBeforeEntering(PuzzleNodeInstance&) {}

void PuzzleNodeState::DoBeforeLeaving(PuzzleNodeInstance&) {}

void PuzzleNodeState::Reason(PuzzleNodeInstance&) {}

void PuzzleNodeState::Act(PuzzleNodeInstance&) {}

void PuzzleNodeState::InterpolateFall(PuzzleNodeInstance&, float) {}

// ---- Init.

void PuzzleNodeStateInit::Reason(PuzzleNodeInstance& node) {
  // The flag is cleared in the same expression that tests it, so DoInit() is called once although
  // Reason() runs in every step. If the view calls back at once, the next line goes to Idle in
  // this very step.
  if (std::exchange(mfirstPass, false)) node.SceneNode->DoInit({this, &PuzzleNodeStateInit::OnInited});
  if (mInited) node.FSM->DoIdle();
}

void PuzzleNodeStateInit::OnInited() { mInited = true; }

// ---- Idle.

void PuzzleNodeStateIdle::DoBeforeEntering(PuzzleNodeInstance& node) {
  if (node.SceneNode) node.SceneNode->SetRow();
  node.CheckPop();
  // Forgets a target from before the piece came to rest, so that Reason() can't start a fall
  // towards it.
  node.DropTarget.Reset();
}

void PuzzleNodeStateIdle::DoBeforeLeaving(PuzzleNodeInstance& node) {
  if (node.SceneNode) node.SceneNode->OnLeavingIdle();
  PuzzleGameMain::GameStatistics()->SetAllBlocksIdle(false);
}

void PuzzleNodeStateIdle::Reason(PuzzleNodeInstance& node) {
  if (node.StayingBlock && node.StayingBlock->CanColloctNow()) node.FSM->DoDropOut();
  // A target that can't be entered now is dropped and not kept for a later step. The next fall
  // needs a newly set target.
  if (CanKeepFalling(node))
    node.FSM->DoDropping();
  else
    node.DropTarget.Reset();
}

// ---- Dropping.

void PuzzleNodeStateDropping::DoBeforeEntering(PuzzleNodeInstance& node) { mGameNodeState.Begin(*node.SceneNode); }

void PuzzleNodeStateDropping::DoBeforeLeaving(PuzzleNodeInstance& node) {
  if (node.SceneNode) mGameNodeState.DoBeforeEntering(*node.SceneNode);
}

void PuzzleNodeStateDropping::Act(PuzzleNodeInstance& node) {
  GamePuzzleNode& view = *node.SceneNode;
  float distance = 0;
  // One step can lead through several cells. Each time UpdateVelocity() returns true, the piece
  // either enters its next cell or lands. StayingBlock is read again in each round because
  // EnterTargetBlock() changes the cell. Landing skips the position update below, since Land()
  // snaps the view to the cell.
  while (mGameNodeState.UpdateVelocity(view, *node.StayingBlock->SceneBlock, distance)) {
    if (!CanKeepFalling(node)) return Land(node);
    EnterTargetBlock(node);
  }
  int phaseFlags = mGameNodeState.UpdateNodePosition(view, *node.StayingBlock->SceneBlock, distance);
  node.IsTeleporting = phaseFlags != 0;
  ShowTeleport(phaseFlags);
}

void PuzzleNodeStateDropping::InterpolateFall(PuzzleNodeInstance& node, float undrawnShare) {
  if (node.SceneNode) mGameNodeState.InterpolateFall(*node.SceneNode, undrawnShare);
}

void PuzzleNodeStateDropping::EnterTargetBlock(PuzzleNodeInstance& node) {
  PuzzleBlockInstance& from = *node.StayingBlock;
  PuzzleBlockInstance& to = *node.DropTarget.targetBlock;
  if (node.DropTarget.isTelePot) {
    _teleFromBlock = &from;
    _teleToBlock = &to;
    mGameNodeState.SetTeleport(from.GetTeleportInDir(), to.GetTeleportOutDir());
  }
  // A piece that is still pending at the generator of its cell is new: it fades in and is drawn
  // only in the opening of that cell. The answer is stored because PopPendingNode() takes the
  // piece off the generator before DrawOnlyIn() needs it.
  const bool isNew = from.NodeGenerator->GetPendingNode() == &node;
  if (isNew) {
    from.NodeGenerator->PopPendingNode();
    node.SceneNode->DoFadeIn(DroppingConfiguration::Instance()->AlphaFadeInDuration);
  }
  node.SceneNode->DrawOnlyIn(isNew ? from.SceneBlock->Opening : nullptr);
  // From here on the piece belongs to the next cell, although its view still has to travel there.
  from.Leave(&node);
  to.Stay(node);
  node.DropTarget.Reset();
}

void PuzzleNodeStateDropping::Land(PuzzleNodeInstance& node) {
  node.IsTeleporting = false;
  // Computed first, while the position is still that of the fall. DoIdle() leaves this state and
  // SnapToBlock() moves the view into the cell.
  PuzzleDir dir = PuzzleDirUtility::GetDir(mGameNodeState.Position(), Vector3(node.StayingBlock->SceneBlock->Centre));
  node.FSM->DoIdle();
  node.SceneNode->SnapToBlock();
  node.SceneNode->DoDither(dir);
  node.CheckDropOutFromSubLevel(node.StayingBlock);
}

void PuzzleNodeStateDropping::ShowTeleport(int phaseFlags) {
  using Phase = GamePuzzleNodeFSMDropping::TeleportDoingType;
  // The flags are tested one by one, so the effects at both ends can play in the same step. The
  // sound belongs to the entrance only.
  if (phaseFlags & static_cast<int>(Phase::Entering)) {
    if (_teleFromBlock->TeleportBlock) _teleFromBlock->TeleportBlock->PlayTeleportingFX(true);
    Looks::Sound(WwiseAudioManager::EventType::Teleport);
  }
  if (phaseFlags & static_cast<int>(Phase::Leaving) && _teleToBlock->TeleportBlock)
    _teleToBlock->TeleportBlock->PlayTeleportingFX(false);
}

// ---- Popping, dropping out and dead.

void PuzzleNodeStatePopping::DoBeforeEntering(PuzzleNodeInstance& node) {
  if (node.SceneNode) node.SceneNode->StopSmallAnimations();
}

void PuzzleNodeStatePopping::DoBeforeLeaving(PuzzleNodeInstance& node) { DoBeforeEntering(node); }

void PuzzleNodeStateDroppingOut::DoBeforeEntering(PuzzleNodeInstance& node) {
  Vector3 target;
  bool wanted = GameMain::Instance()->GetTargetPosition(&node, target);
  // Without a flight, the drop-out starts and finishes right here. A merged piece still passes on
  // `wanted` as true if a target asks for it. With a flight, only the start is reported here, and
  // with false, and DoDropOutDone() is not called by this function.
  if (!wanted || IsMergedAway(node) || !node.SceneNode) {
    node.DoDropOutStart(wanted);
    node.DoDropOutDone(wanted);
    return;
  }
  node.SceneNode->UnloadEffs();
  node.DoDropOutStart(false);
  node.CheckDropCollectInfluenceDropOut();
  node.SceneNode->PlayNodeDropOutAnimation(target);
}

void PuzzleNodeStateDead::DoBeforeEntering(PuzzleNodeInstance& node) {
  if (node.SceneNode) node.SceneNode->Kill();
}
