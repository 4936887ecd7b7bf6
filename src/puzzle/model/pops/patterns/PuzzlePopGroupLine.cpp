#include "puzzle/model/pops/patterns/PuzzlePopGroupLine.h"

#include "framework/timers/FrameTimer.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/shapes/PuzzlePatternGroup.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/effects/GamePuzzleLineFX.h"

PuzzlePopGroupLine::PuzzlePopGroupLine(const std::string& name, PuzzleBlockInstance& triggerBlock, PopPattern pat,
                                       const std::vector<int>& offset, const std::vector<int>& range)
    : PuzzlePopGroupItem(name, triggerBlock, pat, offset, range) {}

Always<PuzzlePopGroupLine> PuzzlePopGroupLine::Create(const std::string& name, PuzzleBlockInstance& block,
                                                      PopPattern line, int offset) {
  return LevelStore::Make<PuzzlePopGroupLine>(name, block, line, std::vector{offset},
                                              PuzzlePatternGroup::RangeUnimitedLine1);
}

std::vector<PuzzlePopGroupLine*> PuzzlePopGroupLine::CreatPopGroupLine(bool vertical, PuzzleBlockInstance& block,
                                                                       float soundDelay) {
  std::vector<PuzzlePopGroupLine*> lines{
      Create("ItemLine", block, vertical ? PopPattern::LineDown : PopPattern::LineRight),
      Create("ItemLine", block, vertical ? PopPattern::LineUp : PopPattern::LineLeft)};
  lines[1]->SetID(lines[0]->ID());
  for (PuzzlePopGroupLine* line : lines)
    line->SetGameScene(GamePuzzleEffect::PlayLineEffect(block.SceneBlock->GetTransform(), DirectionOf(line->pattern),
                                                        {}, true, soundDelay, false));
  MarlowFramework::FrameTimer::Start(soundDelay, [] { Looks::Sound(WwiseAudioManager::EventType::RocketExplosion); });
  return lines;
}

FastVector2Int PuzzlePopGroupLine::DirectionOf(PopPattern line) {
  return OffsetOf(PuzzleDirUtility::PatternToOrientation(line));
}

void PuzzlePopGroupLine::SetGameScene(Ref<GamePuzzleLineFX> missile) {
  _gamePuzzleLineFX = missile;
  if (missile) missile->Reset();
}

void PuzzlePopGroupLine::SetGameSceneVisible(bool shown) {
  if (_gamePuzzleLineFX) _gamePuzzleLineFX->Object()->SetActive(shown);
}

void PuzzlePopGroupLine::StartPop() {
  SetGameSceneVisible(true);
  PuzzlePopGroupItem::StartPop();
}

void PuzzlePopGroupLine::PreparePop() {
  PuzzlePopGroupItem::PreparePop();
  if (_gamePuzzleLineFX) _gamePuzzleLineFX->SetupPopingStatus(false);
}

bool PuzzlePopGroupLine::PopOneStep(const ::PopBlockList& list, PuzzleBlockInstance*& lastBlock) {
  bool goesOn = PuzzlePopGroupItem::PopOneStep(list, lastBlock) || lastBlock == mTriggerBlock;
  if (goesOn)
    PopNextGroupIn(lastBlock, mStepDelay);
  else if (lastBlock)
    ObstructIn(*lastBlock);
  mStepDelay /= EliminateConfiguration::Instance()->LineSpeedAccelerate;
  return goesOn;
}

void PuzzlePopGroupLine::OnPopFinish() {
  PuzzlePopGroupItem::OnPopFinish();
  if (_gamePuzzleLineFX) _gamePuzzleLineFX->SetupPopingStatus(true);
}

void PuzzlePopGroupLine::PopNextGroupIn(PuzzleBlockInstance* block, float time) {
  if (!block || !_gamePuzzleLineFX || (StrangeSpawnPoint && block == mTriggerBlock)) return;
  FastVector2Int direction = DirectionOf(pattern);
  _gamePuzzleLineFX->MoveTo(block->SceneBlock->GetTransform(), Vector3(direction.x, direction.y, 0), time);
}

void PuzzlePopGroupLine::ObstructIn(PuzzleBlockInstance& block) {
  SetGameSceneVisible(false);
  GamePuzzleEffect::PlayLineHitEffect(block.SceneBlock);
}
