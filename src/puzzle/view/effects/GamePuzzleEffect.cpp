#include "puzzle/view/effects/GamePuzzleEffect.h"

#include "events/featured/LeagueManager.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/effects/GamePuzzleLineFX.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"
#include "services/audio/WwiseAudioManager.h"

// TODO: the pieces fly together.
void GamePuzzleEffect::PlayMergeEffect(Ref<GamePuzzleNode>, const std::vector<Ref<GamePuzzleNode>>& mergeNodes,
                                       Callback<void()> finishCallback) {
  PuzzleViews::After(mergeNodes.empty() ? 0 : GameMain::Instance()->MergingItemDuration, finishCallback);
}

// TODO: the two circle each other.
void GamePuzzleEffect::PlayItemALLALLSwitchAnimation(PuzzleBlockInstance&, PuzzleBlockInstance&, Callback<void()> cb) {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::LightningLightningCombo);
  PuzzleViews::After(EliminateConfiguration::Instance()->ItemAllEffectProperty.ALLALLSwitchTime, cb);
}

void GamePuzzleEffect::ShowLeagueScore(PuzzleNodeInstance& item) {
  auto league = LeagueManager::Instance();
  if (league && league->IsInActivity() && NodeTypeHelper::NodeTypeEqual(NodeType::HV1, item.Type))
    PlayPvpAddScoreEffect(item.SceneNode->Place(), 1);
}

void GamePuzzleEffect::ShowBlockedChange(const PuzzlePoppingMethod& popMethod, PuzzleBlockInstance& block) {
  if (block.StayingNode && popMethod.PoppingGroup->GroupType() == PuzzlePopGroupType::ItemAllChanger)
    PlayItemAllNodePopEffect(block.StayingNode->SceneNode);
}

Ref<SceneObject> GamePuzzleEffect::PlayEffect(const std::string&, Vector3, float, float) { return nullptr; }

Ref<SceneObject> GamePuzzleEffect::PlayEffect(const std::string&, Ref<SceneObject>, Vector3, float, float) {
  return nullptr;
}

Ref<SceneObject> GamePuzzleEffect::PlayIndicateNodeEffect(PuzzleNodeInstance&) { return nullptr; }

Ref<SceneObject> GamePuzzleEffect::PlayMergeLineEffect(Ref<Transform>, Ref<Transform>) { return nullptr; }

void GamePuzzleEffect::PlayChainEffect(Ref<GamePuzzleState>, int) {}

void GamePuzzleEffect::PlayHPDownEffcet(Ref<GamePuzzleNode>, const std::string&, float) {}

void GamePuzzleEffect::PlayHighlightEffect(PuzzleNodeInstance&) {}

void GamePuzzleEffect::PlayBlast(PuzzleNodeInstance&, const BlastEffect::Swing&, bool) {}

void GamePuzzleEffect::PlaySwapEffect(Ref<GamePuzzleBlock>, Ref<GamePuzzleBlock>) {}

void GamePuzzleEffect::PlayLineBomEffect(PuzzleBlockInstance&, PuzzleBlockInstance&) {}

void GamePuzzleEffect::PlayItemAllAllPopEffect(Ref<Transform>) {}

Ref<SceneObject> GamePuzzleEffect::PlayUsingExchangeGloveEffect(Ref<GamePuzzleNode>, float, float) { return nullptr; }

void GamePuzzleEffect::PlayGrassEffect(Ref<GamePuzzleBlock>) {}

Ref<GamePuzzleLineFX> GamePuzzleEffect::PlayLineEffect(Ref<Transform>, FastVector2Int, FastVector2Int, bool, float,
                                                       bool) {
  return nullptr;
}

void GamePuzzleEffect::PlayLineHitEffect(Ref<GamePuzzleBlock>) {}

void GamePuzzleEffect::PlayItemAllNodePopEffect(Ref<GamePuzzleNode>) {}

Ref<SceneObject> GamePuzzleEffect::PlayPvpAddScoreEffect(Ref<Transform>, float) { return nullptr; }
