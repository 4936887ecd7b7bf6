/*
 * Runs a pop as a chain of registered functions and carries out its hits. The chain goes through
 * the prepare functions, the steps of mInfo and the post functions, and moves on only when the
 * current function calls the callback that it was given. A hit goes from PopBlockList() through
 * PopOneBlock() to TesselPop(), which works through the layers of one cell, and may pass to
 * neighbours through PopExtraNode(). All these hits share mPoppingMethod, which holds the carried
 * layers and the outcomes for the current cell.
 */
#include "puzzle/model/pops/PuzzlePopGroup.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PopingHelper.h"
#include "puzzle/play/input/GameTutorialEvent.h"

// The trigger cell may be null, and it may be empty. Code that uses mTrigger has to expect null
// even if mTriggerBlock is set.
PuzzlePopGroup::PuzzlePopGroup(PuzzleBlockInstance* triggerBlock)
    : mTrigger(triggerBlock ? triggerBlock->StayingNode : nullptr), mTriggerBlock(triggerBlock) {
  UpdateID();
}

void PuzzlePopGroup::UpdateID() { _id = _groupIDCounter++; }

void PuzzlePopGroup::SetTriggerPopingMethod(PuzzlePoppingMethod* popMethod) { mTriggerPopingMethod = popMethod; }

void PuzzlePopGroup::CopyPopMethodStatuses(const PuzzlePoppingMethod& popMethod) {
  mPoppingMethod.AddStatuses(popMethod.PuzzleStatuses());
}

bool PuzzlePopGroup::CanPop() { return false; }

bool PuzzlePopGroup::IsForcePop() const { return false; }

bool PuzzlePopGroup::IsMergeToItem() const { return false; }

bool PuzzlePopGroup::NeedPlayPopAnim() const { return true; }

void PuzzlePopGroup::Pop() {
  StartPop();
  // Raised as soon as StartPop() returns. Steps that wait for their callback may still be to come.
  GameTutorialPopEvent::Instance.Raise();
}

PuzzlePoppingMethod PuzzlePopGroup::CreatePlainHit(EliminateType type, int damage) {
  PuzzlePoppingMethod hit(damage, NodeValue::None, NodeType::None, type);
  hit.PoppingGroup = this;
  hit.TriggerBlock = mTriggerBlock;
  return hit;
}

PuzzlePoppingMethod PuzzlePopGroup::CreateTriggerHit(EliminateType type, int damage) {
  PuzzlePoppingMethod hit = CreatePlainHit(type, damage);
  // Without a trigger piece, the hit keeps the None values of a plain hit.
  if (mTrigger) {
    hit.Value = mTrigger->Value;
    hit.Type = mTrigger->Type;
  }
  return hit;
}

// ---- The steps of a pop.

void PuzzlePopGroup::RegisterPreparePopFunc(PreparePopFunc func) { _prepareFuncList.push_back(std::move(func)); }

// There is only one pop function, used for all steps, so a second call replaces the first. Prepare
// and post functions add up instead and run in the order of registration.
void PuzzlePopGroup::RegisterPopFunc(PopOnStepFunc func) { _popFunc = std::move(func); }

void PuzzlePopGroup::RegisterPostPopFunc(PostPopFunc func) { _postPopFuncList.push_back(std::move(func)); }

void PuzzlePopGroup::StartPopProcess() {
  _nextFunc = 0;
  RunNextFunc();
}

void PuzzlePopGroup::RunNextFunc() {
  Callback<void()> next(this, &PuzzlePopGroup::RunNextFunc);
  // Advanced before the call, because a function may call `next` while it is still running.
  // Otherwise the same function would start again.
  size_t at = _nextFunc++;
  if (at < _prepareFuncList.size()) return _prepareFuncList[at](next);
  // One counter covers all three lists. With 2 prepare functions and 3 steps, 0 and 1 are the
  // prepare functions, 2 to 4 the steps, and 5 is the first post function. The steps are counted
  // anew each time, so prepare functions can still add some. Changing their number during the post
  // functions would shift the count.
  at -= _prepareFuncList.size();
  const auto& steps = mInfo.GetPopBlockListItor();
  if (at < steps.size()) return _popFunc ? _popFunc(steps[at], next) : next();
  at -= steps.size();
  // After the last post function nothing is called, and the chain ends.
  if (at < _postPopFuncList.size()) _postPopFuncList[at](next);
}

// ---- Hits.

PopedResult PuzzlePopGroup::TesselPop(PuzzleBlockInstance& block, PuzzleNodeInstance* node, bool popNodeScene,
                                      bool forceIter) {
  IPoppableList targets;
  InitTargetState(targets, block, node);
  PutSourceStateInPopMethod();
  // Outcomes apply to one cell only. Those of the previous cell would protect layers here.
  mPoppingMethod.ResetPopResult();
  const IPoppableList& carried = mPoppingMethod.PuzzleStatuses();
  // `forceIter` ignores the protection, so that all layers of the cell are hit.
  auto reaches = [&](IPoppable* layer) {
    return forceIter || PopingHelper::CanPopWithPopMethod(mPoppingMethod, layer->PopableType());
  };

  PopedResult result;
  // The order of the slots matters: each outcome is recorded before the next slot is tested, and
  // it decides what the hit can still reach. A layer out of reach is recorded as NotPop and can
  // protect others in turn.
  for (int slot = 0; slot < IPoppableList::TOTAL_POPPABLE_TYPE_COUNT; ++slot) {
    if (IPoppable* layer = targets.LayerInSlot(slot)) {
      PopedResult answer = reaches(layer) ? HitLayer(*layer, block, node) : PopedResult{PopResult::NotPop};
      // Only the piece itself decides the result of the cell. The other layers just contribute to
      // Obstruct.
      if (PopingHelper::IsNode(layer->PopableType())) result.popResult = answer.popResult;
      result.Obstruct |= answer.Obstruct;
      mPoppingMethod.HadPop(layer->PopableType(), answer.popResult);
    }
    // A layer that the hit carries acts on the cell after the cell's own layer in this slot, even
    // if the cell has none there. It is held back by the same protection.
    if (IPoppable* layer = carried.LayerInSlot(slot); layer && reaches(layer)) layer->PopTarget(mPoppingMethod, block);
  }

  if (!node || result.popResult == PopResult::NotAppear) return result;
  if (result.popResult != PopResult::NotPop) {
    if (popNodeScene) node->PopScene(mPoppingMethod);
  } else if (node->IsInState(NodeStateId::Unlocked) || node->IsInState(NodeStateId::PreSetInScene)) {
    // A piece that was unlocked for the hit but didn't pop has to return to Idle, or it would stay
    // in the unlocked state, which does nothing by itself.
    node->DoIdle();
  }
  return result;
}

PopedResult PuzzlePopGroup::HitLayer(IPoppable& layer, PuzzleBlockInstance& block, PuzzleNodeInstance* node) {
  PopedResult answer = layer.PopSelf(mPoppingMethod, mTrigger, false);
  PopableElementType type = layer.PopableType();
  if (answer.popResult == PopResult::Destroy && !PopingHelper::IsNode(type) &&
      PopableElementHelper::CanInvolveInPop(type)) {
    // The layer may lie on the piece or on the cell, so it is removed from both. The loop in
    // TesselPop() isn't disturbed, because it goes through a list of its own. OnKill() comes last,
    // when the layer is off the board.
    if (node) node->PuzzleStatuses.Remove(&layer);
    block.PuzzleStatuses.Remove(&layer);
    if (PuzzleState* state = layer.AsState()) state->OnKill();
  }
  return answer;
}

PopedResult PuzzlePopGroup::PopOneBlock(PuzzleBlockInstance& block, bool unlockNode, bool popNodeScene,
                                        bool forcePopNeighbour, bool forceIter) {
  PuzzleNodeInstance* node = block.StayingNode;
  // Determined before the hit, which can change the piece and its state.
  bool passesOn = node && block.IsActiveSceneBlock() && node->CanPopNeighbour();
  if (unlockNode && node && node->IsFSMLocked()) node->UnLock();
  PopedResult result = TesselPop(block, node, popNodeScene, forceIter);
  if (forcePopNeighbour || (passesOn && result.popResult == PopResult::Destroy))
    PopExtraNode(block, mInfo.ExtraBlockList);
  else if (result.popResult == PopResult::NotAppear && node && node->IsInState(NodeStateId::Unlocked))
    node->DoIdle();
  return result;
}

void PuzzlePopGroup::PopBlockList(const ::PopBlockList& list, bool unlockNode, bool popNodeScene,
                                  BlockList* destroyedBlocks, bool forcePopNeighbour, bool forceIter) {
  // Locks all pieces of the list first. PopOneBlock() unlocks each piece just before its hit.
  if (unlockNode) {
    for (PuzzleBlockInstance* block : list.DirectPopList)
      if (block->StayingNode && block->StayingNode->IsInState(NodeStateId::Idle)) block->StayingNode->Lock();
  }
  for (PuzzleBlockInstance* block : list.DirectPopList) {
    PopedResult result = PopOneBlock(*block, unlockNode, popNodeScene, forcePopNeighbour, forceIter);
    // Adds to the caller's list without clearing it. The caller may pass null if it doesn't need
    // the destroyed cells.
    if (destroyedBlocks && result.popResult == PopResult::Destroy) destroyedBlocks->push_back(block);
  }
}

// Hits only those neighbours that are in `extraBlocks`. It calls TesselPop() and not
// PopOneBlock(), so a destroyed neighbour doesn't pass the hit on to its own neighbours. The
// shared hit is changed for the duration of the loop and must be set back afterwards, or later
// cells would be hit as neighbours.
void PuzzlePopGroup::PopExtraNode(PuzzleBlockInstance& block, const BlockList& extraBlocks) {
  mPoppingMethod.IsPopingNeighbour = true;
  mPoppingMethod.TriggerBlock = &block;
  for (PuzzleBlockInstance* neighbour : block.GetActiveNeighbours(true))
    if (std::ranges::count(extraBlocks, neighbour)) TesselPop(*neighbour, neighbour->StayingNode, true, false);
  mPoppingMethod.TriggerBlock = mTriggerBlock;
  mPoppingMethod.IsPopingNeighbour = false;
}

// The second parameter is unused: the piece that is hit is the one in the cell.
PopedResult PuzzlePopGroup::PopOne(PuzzleBlockInstance& block, PuzzleNodeInstance*) {
  return PopOneBlock(block, false, true);
}

PopedResult PuzzlePopGroup::PopOneWithNewID(PuzzleBlockInstance& block, PuzzleNodeInstance* node) {
  UpdateID();
  return PopOne(block, node);
}

void PuzzlePopGroup::InitTargetState(IPoppableList& targets, PuzzleBlockInstance& block, PuzzleNodeInstance* node) {
  if (node) targets.AddRange(node->PuzzleStatuses);
  targets.AddRange(block.PuzzleStatuses);
}

// ---- Layers that a hit spreads to other cells, such as grass.

void PuzzlePopGroup::PutSourceStateInPopMethod() {
  // The hit carries the layers of the trigger piece, the trigger cell and all cells of the steps.
  // So a layer in one popping cell can spread to every cell that the group hits.
  AddLayersToHit(mTrigger, nullptr);
  if (mTriggerBlock) AddTrimmedPuzzleStatus(*mTriggerBlock);
  for (const ::PopBlockList& step : mInfo.GetPopBlockListItor())
    for (PuzzleBlockInstance* block : step.DirectPopList) AddTrimmedPuzzleStatus(*block);
}

void PuzzlePopGroup::AddTrimmedPuzzleStatus(PuzzleBlockInstance& block) {
  // Grass doesn't spread from a cell if a status on the cell or on its piece forbids it. Without a
  // piece, the grass is free to spread and the cell isn't asked.
  auto grassIsHeld = [&] {
    return block.StayingNode && !(block.CanAllStatusSpreadGrass() && block.StayingNode->CanAllStatusSpreadGrass());
  };
  for (IPoppable* layer : block.PuzzleStatuses)
    if (layer->PopableType() != PopableElementType::Grass || !grassIsHeld()) mPoppingMethod.AddStatus(layer);
}

void PuzzlePopGroup::AddLayersToHit(PuzzleNodeInstance* node, PuzzleBlockInstance* block) {
  if (node) mPoppingMethod.AddStatuses(node->PuzzleStatuses);
  if (block) mPoppingMethod.AddStatuses(block->PuzzleStatuses);
}
