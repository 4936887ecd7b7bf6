#include "puzzle/elements/thrown/PuzzleNodeLauncher.h"

#include "puzzle/model/LevelRandom.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzleNodeLauncherBase::PuzzleNodeLauncherBase(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeBasic(key, block) {}

PopedResult PuzzleNodeLauncherBase::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!CanPop(popMethod, false) && !forcePop) return {PopResult::NotPop};
  if (HitPoint() > 0) {
    RecordHit(popMethod);
    DoDamage(popMethod.Damage());
  }
  if (HitPoint() <= 0) {
    if (!TryLaunch()) return {PopResult::NotDestroy};
    Looks::Sound(WwiseAudioManager::EventType::LaunchWaterDrop);
  }
  PopScene(popMethod);
  return {PopResult::NotDestroy};
}

void PuzzleNodeLauncherBase::PopScene(PuzzlePoppingMethod& popMethod) {
  if (SceneNode) SceneNode->DoHurt(popMethod);
}

bool PuzzleNodeLauncherBase::CanSwitch() const { return false; }

PuzzleNodeLauncher::PuzzleNodeLauncher(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeLauncherBase(key, block),
      _launchCount(PuzzleGameMain::Instance()->Level->Data()->LaunchWaterDropCount) {}

bool PuzzleNodeLauncher::TryLaunch() {
  using enum PopableElementType;
  _retry.Stop();
  NodeList targets = _parentBoard->FindNewNodePuzzleStateTargets(WaterDrop, _launchCount, SceneNode, {FoodBag});
  if (std::ssize(targets) != _launchCount) {
    _retry.Start(*this, [this] {
      return std::ssize(_parentBoard->GetNodePuzzleStateCandidates(WaterDrop, SceneNode, {FoodBag})) >= _launchCount;
    });
    return false;
  }
  SetHitPoint(Refill);
  _parentBoard->GenerateNodePuzzleState(WaterDrop, _launchCount, SceneNode, {FoodBag}, targets, 0, 0);
  return true;
}

PuzzleNodeLauncher2::PuzzleNodeLauncher2(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeLauncherBase(key, block) {}

bool PuzzleNodeLauncher2::TryLaunch() {
  SetHitPoint(1);
  _parentBoard->GenerateBlockPuzzleState(_waterDropConfig, SceneNode, GetTargets());
  return true;
}

bool PuzzleNodeLauncher2::CanBeHitBy(EliminateType type) const {
  return PuzzleNodeLauncherBase::CanBeHitBy(type) && !FreeCells().empty();
}

BlockList PuzzleNodeLauncher2::FreeCells() const {
  using Is = BlockListHelper;
  if (!_parentBoard->CanGenerateTarget(GameTargetType::WaterDrop2)) return {};
  return Is::GetBlocks(_parentBoard->Blocks(),
                       {Is::FilterActiveSceneBlock, Is::FilterIdleNodeBlock, Is::FilterBareBlock,
                        Is::FilterMovableNodeBlock, Is::FilterNoWaterDropBlock});
}

BlockList PuzzleNodeLauncher2::GetTargets() const {
  BlockList free = FreeCells();
  if (free.empty()) return {};
  return {free[LevelRandom::Get().NextInt(0, static_cast<int>(free.size()))]};
}
