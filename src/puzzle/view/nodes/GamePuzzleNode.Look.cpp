// What is only seen and heard. Nothing here may hold the model or call it back.
#include "puzzle/view/nodes/GamePuzzleNode.h"
#include "engine/motion/tweens/Tweens.h"
#include "services/audio/WwiseAudioManager.h"

void GamePuzzleNode::StopTweens() {
  tweens::StopOf(Object());
  if (_presentationObj) tweens::StopOf(_presentationObj);
}

void GamePuzzleNode::DoDither(PuzzleDir) {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::ElementFall);
  // TODO: the bounce
}

void GamePuzzleNode::OnLeavingIdle() {}

// TODO: the pictures and motions of everything below
void GamePuzzleNode::ResetLook() {}

void GamePuzzleNode::Straighten() {}

void GamePuzzleNode::ShowFade(float, float, float) {}

void GamePuzzleNode::ShowShrinking() {}

void GamePuzzleNode::ShowGrowing() {}

void GamePuzzleNode::ShowTwist(FastVector2Int) {}

void GamePuzzleNode::ShowFlight(Vector3, float) {}

void GamePuzzleNode::UnloadEffs() {}

void GamePuzzleNode::DestroyItemAllReadyEff() {}

void GamePuzzleNode::DoInfluenceAni(const InfluenceParam&) {}

void GamePuzzleNode::PlayCannotSwitchBounceAnimation(PuzzleDir) {}

void GamePuzzleNode::PlayHintSwitchNodeAnimation(NodeType, FastVector2Int) {}

bool GamePuzzleNode::PlayHintStaticNodeAnimation(NodeType) { return true; }

Ref<SceneObject> GamePuzzleNode::PlayIndicateNodeHighLightAnimation() { return {}; }

void GamePuzzleNode::PauseNodeIdleEffect(bool) {}

void GamePuzzleNode::PlayNodeIdleEffect(bool) {}
