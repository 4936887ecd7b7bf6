#include "puzzle/play/turn/PuzzleSceneIndicate.h"

#include "framework/timers/PuzzleTimer.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/shapes/MatchHelper.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"
#include "ui/tutorial/TutorialManager.h"

void PuzzleSceneIndicate::UpdateIndicates(PuzzleSceneInstance& scene, PuzzleBoard& board) {
  if (TutorialManager::IsTutorialRunning()) return;
  if (!PuzzleGameMain::CanPlayerClick() || !scene.IsSceneIdle()) return ResetIndicates(board);
  double now = PuzzleTimer::time();
  if (_potentialSwitchTimer.NeedFetch(now)) return SetPotentialSwitch(board);

  const auto& move = _potentialSwitch();
  if (!move || move->MatchPositionFrom == move->MatchPositionTo || now <= _showHintTime) return;
  _showHintTime = now + SwitchConfiguration::Instance()->IndicatedTime;
  DoIndicateAnimation(board);
  if (!std::exchange(_indicateEffectPlaying, true)) DoIndicateEffect(board);
}

void PuzzleSceneIndicate::ResetIndicates(PuzzleBoard&) {
  UnloadIndicateEffect();
  _potentialSwitchTimer.Reset(PuzzleTimer::time());
  _indicateEffectPlaying = false;
}

bool PuzzleSceneIndicate::HasPotentialSwitch() const {
  return !_potentialSwitchTimer.HasFetchedNewValue || _potentialSwitch();
}

const std::optional<PotentialSwitch>& PuzzleSceneIndicate::_potentialSwitch() const {
  return _potentialSwitchTimer.item;
}

void PuzzleSceneIndicate::SetPotentialSwitch(PuzzleBoard& board) {
  _potentialSwitchTimer.Fetch(PotentialPopGroup::GetPotentialSwitch(board), PuzzleTimer::time());
  _showHintTime = PuzzleTimer::time() + SwitchConfiguration::Instance()->IndicatedTime;
}

void PuzzleSceneIndicate::DoIndicateAnimation(PuzzleBoard& board) {
  if (!_potentialSwitch()) return;
  const PotentialSwitch& move = *_potentialSwitch();
  for (FastVector2Int cell : move.MatchList) {
    PuzzleNodeInstance* node = board.GetNodeIn(cell);
    if (node && node->SceneNode->PlayHintStaticNodeAnimation(move.ItemType)) DoHinAnimation(*node->StayingBlock);
  }
  if (PuzzleNodeInstance* node = board.GetNodeIn(move.MatchPositionFrom))
    node->SceneNode->PlayHintSwitchNodeAnimation(move.ItemType, move.MatchPositionTo);
}

void PuzzleSceneIndicate::DoHinAnimation(PuzzleBlockInstance& block) {
  PoppableInfluenceManager::DoInfluence(block, {InfluenceType::Hint});
}

void PuzzleSceneIndicate::DoIndicateEffect(PuzzleBoard& board) {
  if (!_potentialSwitch()) return;
  std::vector<FastVector2Int> cells = _potentialSwitch()->MatchList;
  cells.push_back(_potentialSwitch()->MatchPositionFrom);
  for (FastVector2Int cell : cells) {
    if (!MatchHelper::IsNormalNode(cell, board)) continue;
    if (auto effect = board.GetNodeIn(cell)->SceneNode->PlayIndicateNodeHighLightAnimation())
      _nodeIndicateEffectObjects.push_back(effect);
  }
}

void PuzzleSceneIndicate::UnloadIndicateEffect() {
  for (Ref<SceneObject> effect : _nodeIndicateEffectObjects)
    if (effect) GameMain::UnloadObject(effect);
  _nodeIndicateEffectObjects.clear();
}
