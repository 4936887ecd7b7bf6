#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleHPNode.h"

/// The view of a cracker: each hit lights one more of its bulbs. It knows the timings of its chain.
class GamePuzzleNodeCracker : public GamePuzzleHPNode {
 public:
  static constexpr const char* POP_NAME = "FX_Flower_04";

  PROPERTY int InitialHitPoint() const { return _initialHitPoint; }
  /// From one cracker of a chain to the next.
  PROPERTY float StepDelayC() const { return _stepDelayc; }
  PROPERTY float DelayBeforePopC() const { return _delayBeforePopc; }
  PROPERTY float DelayBeforeUnlockC() const { return _delayBeforeUnlockc; }

  void Reset() override;
  void Unload() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;
  void OnHPDown() override;
  /// The line goes with the first of its two crackers.
  void AddCrackerLine(Ref<SceneObject> CL);
  void InitLights();
  void LightBulb(bool playEffect);
  void PlayPopEffect(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback);
  void PlayFinalPopEffect();

  Ref<SkeletonImage> Anim;
  std::vector<WwiseAudioManager::EventType> PopSounds;  // by the hit points left

 private:
  static constexpr int Bulbs = 4;

  struct Line {
    Ref<SceneObject> object;
    int activation = 0;  // it may have gone back to its pool and come out again
  };

  std::vector<Line> _crackerLines;
  int _initialHitPoint = 0;
  float _stepDelayc = 0;
  float _delayBeforePopc = 0;
  float _delayBeforeUnlockc = 0;
  int _fakeHitPoint = 0;  // the bulbs that are lit
  ViewTimers _timers;
};
