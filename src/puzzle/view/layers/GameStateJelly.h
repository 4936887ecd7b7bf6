#pragma once
#include "engine/motion/tweens/Tween.h"
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of the jelly around a piece.
class GameStateJelly : public GamePuzzleState {
 public:
  static inline const std::vector<std::string> EFFECT_NAMES = {"FX_Jelly01", "FX_Jelly02", "FX_Jelly03",
                                                               "FX_Jelly04"};  // indexed by the life after the hit

  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  /// Plays a sound if the player taps the jelly. Plays no animation.
  void DoInfluenceAni(const InfluenceParam& influPara) override;
  void SetShowImage(int life);
  void DoAfterPop(int life, Callback<void()> popFinish);
  std::string GetIdleAnimation(int index) const;
  std::string GetPopAnimation(int index) const;

  Ref<SkeletonImage> SkeletonAni;
  // Names of the animations, indexed by life - 1.
  std::vector<std::string> IdleAniName;
  std::vector<std::string> PopAniName;
  std::vector<std::string> IdleAniNameForCherry;
  std::vector<std::string> PopAniNameForCherry;
  float SpineDelayTime = 1;  // seconds between a hit and the wobble

 private:
  bool HoldsCherry() const;

  Tween _wobble;
};
