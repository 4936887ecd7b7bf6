#pragma once
#include "engine/motion/Curve.h"
#include "puzzle/model/pops/EliminateType.h"
#include "puzzle/model/shapes/PopPattern.h"

class PuzzleBlockInstance;

enum class BlastType { None, Slight, Normal };

/// The animation of the pieces around a special piece that explodes. Rockets pull them closer; all other special pieces
/// push them away.
class BlastEffect {
 public:
  struct Swing {
    float time = 0;
    Vector3 offset;
    Vector3 rotation;
    Curve curve;
  };

  /// `name` selects the strength of the blast in EliminateConfiguration.
  void Init(const std::string& name, PopPattern patttern, EliminateType eliminateType);
  bool IsPullBlast() const;
  bool HaveBlast() const;
  BlastType GetBlastType(PuzzleBlockInstance& block, BlastType pullBlastType) const;
  Swing GetBlastAniParameter(PuzzleBlockInstance& bi, PuzzleBlockInstance& triggerBlock, bool shouldPop,
                             BlastType blastType) const;
  /// For the trigger cell, calls `finishCallback` at once. For other cells, calls it after the animation, but only if
  /// `shouldPop` is set.
  void DoBlast(PuzzleBlockInstance& bi, PuzzleBlockInstance& triggerBlock, bool shouldPop, BlastType blastType,
               Callback<void()> finishCallback) const;

 private:
  float _externalForceDis = 0;
  float _externalForceReduceRate = 0;
  EliminateType _eliminateType = EliminateType::None;
  PopPattern _pattern = PopPattern::None;
};
