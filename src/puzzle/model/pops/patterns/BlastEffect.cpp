#include "puzzle/model/pops/patterns/BlastEffect.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

void BlastEffect::Init(const std::string& name, PopPattern patttern, EliminateType eliminateType) {
  _pattern = patttern;
  _eliminateType = eliminateType;
  EliminateConfiguration::Instance()->GetBlastProperty(name, _externalForceDis, _externalForceReduceRate);
}

bool BlastEffect::IsPullBlast() const { return IsLine(_pattern); }

bool BlastEffect::HaveBlast() const {
  return IsLine(_pattern) || _pattern == PopPattern::Cross || _pattern == PopPattern::Area;
}

BlastType BlastEffect::GetBlastType(PuzzleBlockInstance& block, BlastType pullBlastType) const {
  if (_eliminateType == EliminateType::Power) return BlastType::None;
  if (!block.CanAllStatuesSwitch()) return BlastType::Slight;
  return IsPullBlast() ? pullBlastType : BlastType::Normal;
}

BlastEffect::Swing BlastEffect::GetBlastAniParameter(PuzzleBlockInstance& bi, PuzzleBlockInstance& triggerBlock,
                                                     bool shouldPop, BlastType blastType) const {
  const EliminateConfiguration& settings = *EliminateConfiguration::Instance();
  FastVector2Int way = bi.Coord - triggerBlock.Coord;
  float distance = std::abs(way.x) + std::abs(way.y);
  if (blastType == BlastType::None || distance == 0)
    return {0, {}, settings.BlastMaxRotation, settings.BlastPostionCurve};

  float strength = blastType == BlastType::Normal ? _externalForceDis : settings.BlastUnpopPullDis;
  float force = strength * std::pow(_externalForceReduceRate, distance - 1);
  float outwards = IsPullBlast() ? -force : force;
  float side = (way.x < 0) - (way.x > 0);
  Swing swing{settings.BlastUnpopTime, Vector3(way.x, way.y, 0) * (outwards / distance),
              settings.BlastMaxRotation * (side * outwards / settings.TotalSwingDistance), settings.BlastUnpopPosCurve};
  if (blastType == BlastType::Normal && shouldPop) {
    std::vector<CurveKey> keys = settings.BlastPostionCurve.Keys();
    if (!keys.empty() && force != 0) keys.back().value = 1 - (settings.TotalSwingDistance - force) / force;
    swing.curve = Curve(std::move(keys));
    swing.time = settings.TotalBlastTime;
  }
  return swing;
}

void BlastEffect::DoBlast(PuzzleBlockInstance& bi, PuzzleBlockInstance& triggerBlock, bool shouldPop,
                          BlastType blastType, Callback<void()> finishCallback) const {
  if (&bi == &triggerBlock) return finishCallback();
  Swing swing = GetBlastAniParameter(bi, triggerBlock, shouldPop, blastType);
  if (bi.StayingNode) GamePuzzleEffect::PushAwayFromBlast(*bi.StayingNode, swing, shouldPop);
  if (shouldPop) PuzzleViews::After(swing.time, finishCallback);
}
