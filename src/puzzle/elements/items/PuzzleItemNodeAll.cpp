/*
 * Runs the pop of the ball in stages. PopSelf() answers a hit by starting a PuzzlePopGroupAllColor
 * and leaves the ball on the board. StartPrepare() plays the waiting animation and StartRaying()
 * sends out the rays; both return at once and report through a callback from a coroutine. The ball
 * itself goes when a PuzzlePopGroupItemAll hits it.
 */
#include "puzzle/elements/items/PuzzleItemNodeAll.h"

#include "framework/timers/TesselCoroutine.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/pops/items/PuzzlePopGroupAllColor.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/items/GamePuzzleNodeItemAll.h"

PuzzleItemNodeAll::PuzzleItemNodeAll(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleItemNodeInstance(key, block) {}

void PuzzleItemNodeAll::BindSceneNode(Ref<GamePuzzleNode> view) {
  PuzzleItemNodeInstance::BindSceneNode(view);
  _nodeAll = view.As<GamePuzzleNodeItemAll>();
}

bool PuzzleItemNodeAll::IsBlockIdle() const {
  // Nothing in this class sets the state back to IDLE, so a ball that has begun to pop never
  // counts as idle again.
  return PuzzleItemNodeInstance::IsBlockIdle() && _state == ItemAllState::IDLE;
}

bool PuzzleItemNodeAll::CanDoubleClickPop() const { return false; }

bool PuzzleItemNodeAll::CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const {
  PuzzleNodeInstance* partner = popMethod.switchFromNode;
  if (partner && !partner->IsNormalNode() && !partner->IsItemNode()) return false;
  return PuzzleItemNodeInstance::CanPop(popMethod, bSkipInfoCheck);
}

PopedResult PuzzleItemNodeAll::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) {
  // Must be tested first, or the hit that removes the ball would start another group instead.
  if (popMethod.PoppingGroup.As<PuzzlePopGroupItemAll>())
    return PuzzleItemNodeInstance::PopSelf(popMethod, source, forcePop);
  if (!forcePop && !CanPop(popMethod, false)) return {PopResult::NotPop};
  auto* group = LevelStore::Make<PuzzlePopGroupAllColor>(*this, nullptr);
  group->CopyPopMethodStatuses(popMethod);
  group->Pop();
  // The ball has to stay, because the rays start from its view.
  return {PopResult::NotDestroy};
}

void PuzzleItemNodeAll::TriggerItemPop() {}

void PuzzleItemNodeAll::UpdateExtra() {
  if (_state == ItemAllState::IDLE && SceneNode) _nodeAll->UpdateAlpha();
}

void PuzzleItemNodeAll::ChangeToPopingState() { _state = ItemAllState::POPING; }

void PuzzleItemNodeAll::StartPrepare(Callback<void()> prepareFinishCB) {
  ChangeToPopingState();
  _nodeAll->StartWaitAnim();
  TesselCoroutine::Instance()->StartCoroutine(CallAfterPrepareAnimation(prepareFinishCB));
}

Routine PuzzleItemNodeAll::CallAfterPrepareAnimation(Callback<void()> done) {
  while (_nodeAll->IsPlayWaitAnim()) co_await NextFrame();
  done();
}

void PuzzleItemNodeAll::StartRaying(Callback<void()> prepareFinishCB, const BlockList& blocks) {
  // The rays must exist before the coroutine starts: DoRaying() returns true for an empty list,
  // which would end the wait at once.
  DoStopWaitPrepare(blocks);
  TesselCoroutine::Instance()->StartCoroutine(AnimateRaysThenPop(prepareFinishCB));
}

void PuzzleItemNodeAll::DoStopWaitPrepare(const BlockList& blocks) {
  _rayList.clear();
  // The ray gets the position in `blocks`, not in `_rayList`. If the second of four cells is
  // empty, the rays get 0, 2 and 3. The ball's own cell is skipped too.
  for (int at = 0; at < std::ssize(blocks); ++at)
    if (blocks[at] != StayingBlock && blocks[at]->StayingNode)
      _rayList.push_back(_nodeAll->AddRayTarget(*blocks[at]->StayingNode, at));
}

Routine PuzzleItemNodeAll::AnimateRaysThenPop(Callback<void()> done) {
  while (!DoRaying()) co_await NextFrame();
  PuzzleGameMain::GameStatistics()->OnNodeMergedShowUIEffect(_changingTo);
  _nodeAll->OnStartRealPop(_rayList, done);
}

bool PuzzleItemNodeAll::DoRaying() {
  bool over = true;
  // `&=` doesn't short-circuit, so every ray advances in each frame. With `&&`, an unfinished ray
  // would hold up all rays after it.
  for (RayTracing& ray : _rayList) over &= _nodeAll->UpdateRay(ray);
  return over;
}

bool PuzzleItemNodeAll::NeedChange() const { return _changingTo != NodeType::None; }

void PuzzleItemNodeAll::SetChangeTo(NodeType type) { _changingTo = type; }

PuzzleNodeInstance* PuzzleItemNodeAll::ReplaceTargetWithChangeToItem(PuzzleNodeInstance& target) {
  // The lock moves from the old piece to the new one, which is returned locked. If the result is
  // null, the target has already been unlocked.
  target.UnLock();
  target.DoIdle();
  NodeKey key(NodeTypeUtils::GetNodeChangeType(_changingTo, true), NodeValue::None);
  key.GeneratingEff = "FX_LastBouns_Target";
  PuzzleNodeInstance* item = target.StayingBlock ? target.StayingBlock->ExecuteKey(key, false) : nullptr;
  if (!item) return nullptr;
  item->Lock();
  PuzzleGameMain::GameStatistics()->OnNodeMerged(item->Type);
  GamePuzzleEffect::ShowLeaguePointForRocket(*item);
  return item;
}
