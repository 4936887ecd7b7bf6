#include "puzzle/model/pops/patterns/PuzzlePopGroupPower.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupLine.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

PuzzlePopGroupPower::PuzzlePopGroupPower(const std::string& name, PuzzleBlockInstance& triggerBlock,
                                         PuzzlePowerType powerType, PopPattern pat, const std::vector<int>& offset,
                                         const std::vector<int>& range)
    : PuzzlePopGroupPattern(name, EliminateType::Power, triggerBlock, pat, offset, range),
      _puzzleItemTypeInGroup(powerType) {
  mPoppingMethod = CreatePoppingMethod();
}

PuzzlePopGroupType PuzzlePopGroupPower::GroupType() const { return PuzzlePopGroupType::Power; }

PuzzlePoppingMethod PuzzlePopGroupPower::CreatePoppingMethod() {
  PuzzlePoppingMethod hit = WithPattern(CreateTriggerHit(EliminateType::Power));
  if (!mTrigger) {
    hit.Value = NodeValue::Blue;
    hit.Type = NodeType::Normal;
  }
  return hit;
}

bool PuzzlePopGroupPower::PopOneStep(const ::PopBlockList& list, PuzzleBlockInstance*& lastBlock) {
  if (auto strike = std::exchange(OnStrike, {})) strike();
  return PuzzlePopGroupPattern::PopOneStep(list, lastBlock);
}

void PuzzlePopGroupPower::OnPopFinish() {
  PuzzleGameMain::PuzzleScene()->ResetIndicates();
  PuzzlePopGroupPattern::OnPopFinish();
}

PuzzlePopGroupSuperHammer::PuzzlePopGroupSuperHammer(PuzzleBlockInstance& triggerBlock)
    : PuzzlePopGroupPower("SuperHammer", triggerBlock, PuzzlePowerType::SuperHammer, PopPattern::None, {0}, {0}) {}

void PuzzlePopGroupSuperHammer::StartPop() {
  PuzzlePopGroupPower::StartPop();
  FrameLogicTimer::Instance()->StartTimer(0.01f, {this, &PuzzlePopGroupSuperHammer::PopInFourDirections});
}

void PuzzlePopGroupSuperHammer::PopInFourDirections() {
  for (PopPattern way : PuzzlePopGroupLine::FourWays) {
    PuzzlePopGroupLine* line = PuzzlePopGroupLine::Create("SuperHammer", *mTriggerBlock, way);
    line->SetID(ID());
    line->Pop();
    FrameLogicTimer::Instance()->StartTimer(
        line->GetPopDelayTime(), [line, from = mTriggerBlock->SceneBlock->GetTransform()] {
          line->SetGameScene(GamePuzzleEffect::PlayLineEffect(from, PuzzlePopGroupLine::DirectionOf(line->pattern), {},
                                                              true, 0, true));
        });
  }
}
