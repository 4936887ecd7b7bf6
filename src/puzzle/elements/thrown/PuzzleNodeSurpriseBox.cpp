#include "puzzle/elements/thrown/PuzzleNodeSurpriseBox.h"

#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"

namespace {
using Layer = PopableElementType;

constexpr float SprayDelay = 0.2f;
const std::vector<Layer> ExcludedLayers = {Layer::FoodBag, Layer::PaintDrop};
}  // namespace

PuzzleNodeSurpriseBox::PuzzleNodeSurpriseBox(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeInstance(key, block), _baseHp(_hitPoint) {}

PopedResult PuzzleNodeSurpriseBox::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) {
  bool isFinal = popMethod.PoppingType == EliminateType::FinalPop;
  if (!CanPop(popMethod, false) && !forcePop) return {PopResult::NotPop};
  if (IsHard() && (isFinal || _parentBoard->IsInFinalPop())) return {PopResult::NotPop};
  if (HitPoint() > 1 || isFinal) return PuzzleNodeInstance::PopSelf(popMethod, source, forcePop);

  _retry.Stop();
  int count = SprayCount();
  NodeList targets =
      _parentBoard->FindNewNodePuzzleStateTargets(Layer::SurpriseBoxDrop, count, SceneNode, ExcludedLayers);
  if (std::ssize(targets) != count) {
    _retry.Start(*this, [this, count] {
      return std::ssize(_parentBoard->GetNodePuzzleStateCandidates(Layer::SurpriseBoxDrop, SceneNode,
                                                                   ExcludedLayers)) >= count;
    });
    return {PopResult::NotPop};
  }
  PopedResult result = PuzzleNodeInstance::PopSelf(popMethod, source, forcePop);
  Spray(targets);
  if (!IsHard()) return result;

  SetHitPoint(_baseHp);
  PopScene(popMethod);
  DoIdle();
  return {PopResult::NotPop};
}

bool PuzzleNodeSurpriseBox::IsHard() const { return false; }

int PuzzleNodeSurpriseBox::SprayCount() const {
  const LevelData::DropSetConfig* set = StayingBlock->NodeGenerator->DropConfig();
  if (!set) Log::Error("[Puzzle] The surprise box at {0} has no drop set", Coord().ToString());
  return set ? static_cast<int>(set->DropList.size()) : 0;
}

void PuzzleNodeSurpriseBox::Spray(const NodeList& targets) {
  const SwitchConfiguration& times = *SwitchConfiguration::Instance();
  _parentBoard->GenerateNodePuzzleState(Layer::SurpriseBoxDrop, static_cast<int>(targets.size()), SceneNode,
                                        ExcludedLayers, targets, IsHard() ? times.JupiterPopDelay : SprayDelay,
                                        IsHard() ? times.JupiterPopGap : 0);
}

PuzzleNodeJupiter::PuzzleNodeJupiter(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeSurpriseBox(key, block) {}

bool PuzzleNodeJupiter::IsHard() const { return true; }
