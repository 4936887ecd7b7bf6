#include "puzzle/elements/layers/Grass.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/elements/layers/SpliceUtility.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupLine.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/layers/GamePuzzleState.h"

Grass::Grass(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, l, owner) {}

void Grass::InitGameState(Ref<GamePuzzleState>, PuzzleBlockInstance& block, bool) {
  SpliceUtility::Refresh(block, "Grass", [](PuzzleBlockInstance* cell) {
    return cell->PuzzleStatuses.Contains(PopableElementType::Grass);
  });
}

bool Grass::CanPop(const PuzzlePoppingMethod& popMethod) const { return PuzzleState::CanPop(popMethod); }

PopedResult Grass::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  bool picksUp =
      !source || std::ranges::count(CanGetGrass, source->Type) || popMethod.PoppingGroup.As<PuzzlePopGroupLine>();
  if (picksUp && !popMethod.PuzzleStatuses().Contains(PopableType()))
    popMethod.AddStatus(LevelStore::Make<Grass>(State, Life, nullptr));
  return {PopResult::NotDestroy};
}

void Grass::PopTarget(PuzzlePoppingMethod& popMethod, PuzzleBlockInstance& target) {
  if (!CanPop(popMethod) || !target.IsActiveSceneBlock() || target.PuzzleStatuses.Contains(PopableType())) return;
  PuzzleNodeInstance* node = _owner ? _owner->StayingNode : nullptr;
  if (node && !(_owner->CanAllStatusSpreadGrass() && node->CanAllStatusSpreadGrass())) return;

  Grass* planted = LevelStore::Make<Grass>(State, Life, nullptr);
  target.PuzzleStatuses.Add(planted);
  PuzzleGameMain::PuzzleScene()->ChangeBlockStatusForTarget(GameTargetType::ClearGrass, &target, 1);
  FrameLogicTimer::Instance()->StartTimer(EliminateConfiguration::Instance()->GrassAnimationTime,
                                          [planted, &target] { planted->InitGameState(nullptr, target, false); });
  PlayGrassAnimation(target);
  Looks::Sound(WwiseAudioManager::EventType::GrassPop);
}

void Grass::PlayGrassAnimation(PuzzleBlockInstance& block) { GamePuzzleEffect::PlayGrassEffect(block.SceneBlock); }
