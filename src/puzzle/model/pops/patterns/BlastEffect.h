#pragma once
#include "engine/motion/Curve.h"
#include "puzzle/model/pops/EliminateType.h"
#include "puzzle/model/shapes/PopPattern.h"

class PuzzleBlockInstance;

enum class BlastType { None, Slight, Normal };

/// How a special piece shoves the pieces around it: lines pull them in, everything else pushes them away.
class BlastEffect {
 public:
  struct Swing {
    float time = 0;
    Vector3 offset;
    Vector3 rotation;
    Curve curve;
  };

  void Init(const std::string& name, PopPattern patttern, EliminateType eliminateType);
  bool IsPullBlast() const;
  bool HaveBlast() const;
  BlastType GetBlastType(PuzzleBlockInstance& block, BlastType pullBlastType) const;
  Swing GetBlastAniParameter(PuzzleBlockInstance& bi, PuzzleBlockInstance& triggerBlock, bool shouldLock,
                             BlastType blastType) const;
  /// The callback comes only for a piece that pops, or at once for the trigger cell.
  void DoBlast(PuzzleBlockInstance& bi, PuzzleBlockInstance& triggerBlock, bool shouldPop, BlastType blastType,
               Callback<void()> finishCallback) const;

 private:
  float _externalForceDis = 0;
  float _externalForceReduceRate = 0;
  EliminateType _eliminateType = EliminateType::None;
  PopPattern _pattern = PopPattern::None;
};
