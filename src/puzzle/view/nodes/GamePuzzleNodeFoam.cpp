#include "puzzle/view/nodes/GamePuzzleNodeFoam.h"

#include "engine/motion/tweens/Tweens.h"
#include "puzzle/elements/layers/SpliceUtility.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

using Heard = WwiseAudioManager::EventType;

WwiseAudioManager::EventType GamePuzzleNodeFoam::GetClickEvent() const { return Heard::ClickHoney; }

void GamePuzzleNodeFoam::InitWithoutAnim() {
  _ownerBlock = NodeInstance->StayingBlock.Get();
  RefreshFoamPan();
}

void GamePuzzleNodeFoam::PlayInitAnim(PuzzleDir dir) {
  _ownerBlock = NodeInstance->StayingBlock.Get();
  PuzzleViews::After(_showFoamTime, {this, &GamePuzzleNodeFoam::RefreshFoamPan});
  Looks::Sound(Heard::SpreadHoney);
  if (!_presentationObj) return;
  if (Ref<SceneObject> flow = GamePuzzleEffect::PlayEffect("FoamFX", GetTransform()->Position(), _effectDuration, 1))
    flow->Get<GamePuzzleNodeFoamFX>()->PlayEffect(dir);
  _presentationObj->GetTransform()->SetLocalScale({0, 0, 1});
  tweens::ScaleTo(_presentationObj, 1.f, _effectDuration).Delayed(_showFoamTime).Eased(EaseKind::SineOut);
}

void GamePuzzleNodeFoam::RefreshFoamPan() {
  if (_ownerBlock) SpliceUtility::Refresh(*_ownerBlock, "Foam", BlockListHelper::FilterFoam);
}

void GamePuzzleNodeFoam::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  _startDropOutDelay = _dieDelay = EliminateConfiguration::Instance()->FoamLeaveBlockDelay;
  Looks::Effect("FX_Foam_Animation", *this, 1);
  Looks::Sound(Heard::PopHoney);
  GamePuzzleNode::DoPop(popMethod, std::move(finishCallback));
  if (_presentationObj && NodeInstance) tweens::ScaleTo(_presentationObj, 0.f, _dieDelay).Eased(EaseKind::SineIn);
  RefreshFoamPan();
}

void GamePuzzleNodeFoam::PlayNodeDropOutAnimation(Vector3) { NodeInstance->DoDropOutDone(false); }

void GamePuzzleNodeFoam::Kill() {
  GamePuzzleNode::Kill();
  RefreshFoamPan();
}

void GamePuzzleNodeHardFoam::Reset() {
  GamePuzzleNodeFoam::Reset();
  Looks::Play(_skeletonAni, "idle", true);
}

void GamePuzzleNodeHardFoam::PlaySpreadAnim() { Looks::PlayThenIdle(_skeletonAni, "hit", "idle"); }

void GamePuzzleNodeFoamFX::PlayEffect(PuzzleDir dir) {
  // The horizontal animations are named after the side from which the foam comes, not after its direction.
  static const Table<PuzzleDir, std::string> EFFECT_CONFIG = {
      {PuzzleDir::Left, "right"}, {PuzzleDir::Right, "left"}, {PuzzleDir::Up, "up"}, {PuzzleDir::Down, "down"}};
  Looks::Play(skeletonAni, EFFECT_CONFIG.Get(dir));
}
