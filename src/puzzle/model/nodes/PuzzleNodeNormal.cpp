/*
 * Lets a coloured piece search for a match through a timer of delay 0 instead of at once. Each
 * request sets _looksForMatch and restarts the one timer, and the piece doesn't count as idle
 * until the search has run. A match that can pop only later simply asks for another search.
 */
#include "puzzle/model/nodes/PuzzleNodeNormal.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/pops/matches/PuzzlePopGroupAutoCheck.h"
#include "puzzle/play/turn/PuzzleSceneInstance.h"

PuzzleNodeNormal::PuzzleNodeNormal(const NodeKey& key, PuzzleBlockInstance& block) : PuzzleNodeInstance(key, block) {}

NodeValue PuzzleNodeNormal::GetRandomValue(const std::vector<NodeInitProp>& notAccept,
                                           const std::vector<LevelData::DropProp>& dropPropList) {
  return NodeFactory::GetRandomValue(notAccept, dropPropList);
}

bool PuzzleNodeNormal::IsNormalNode() const { return true; }

bool PuzzleNodeNormal::IsBlockIdle() const { return !_looksForMatch && PuzzleNodeInstance::IsBlockIdle(); }

void PuzzleNodeNormal::CheckPop() { CheckPopLater(); }

// Looks for a match later in the same step, after all pieces have moved.
void PuzzleNodeNormal::CheckPopLater() {
  _looksForMatch = true;
  // Allows only one timer per piece. Otherwise the number of timers would grow while a match has to wait.
  FrameLogicTimer::Instance()->StopTimer(_matchTimer);
  _matchTimer = FrameLogicTimer::Instance()->StartTimer(0, {this, &PuzzleNodeNormal::CheckPopInternal});
}

void PuzzleNodeNormal::CheckPopInternal() {
  // Cleared before the search, because CheckPopLater() below sets it again if the match has to
  // wait.
  _looksForMatch = false;
  // Things may have changed since the timer was started, so they are tested again. A piece that is
  // no longer idle loses nothing: entering Idle calls CheckPop() again.
  if (!SceneNode || !IsInState(NodeStateId::Idle) || !StayingBlock || !StayingBlock->IsActiveSceneBlock()) return;
  PuzzlePopGroupAutoCheck match(*this);
  if (!match.CanPop()) {
    if (match.CanPopLater()) CheckPopLater();
    return;
  }
  match.Pop();
  using Click = PuzzleSceneInstance::PlayerClickType;
  PuzzleSceneInstance& scene = *_parentBoard->Parent();
  // Replaces only None, so a click that is already recorded keeps its type.
  if (scene.PlayerClicked == Click::None) scene.PlayerClicked = Click::AutoFall;
  scene.ResetIndicates();
}
