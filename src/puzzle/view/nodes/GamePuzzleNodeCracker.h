#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleHPNode.h"

/// The view of a cracker. Each hit lights one more of its bulbs. Also holds the delays for a chain of crackers.
class GamePuzzleNodeCracker : public GamePuzzleHPNode {
 public:
  static constexpr const char* POP_NAME = "FX_Flower_04";

  PROPERTY int InitialHitPoint() const { return _initialHitPoint; }
  /// Returns the seconds between the pops of two neighbouring crackers in a chain.
  PROPERTY float StepDelayC() const { return _stepDelayc; }
  PROPERTY float DelayBeforePopC() const { return _delayBeforePopc; }
  PROPERTY float DelayBeforeUnlockC() const { return _delayBeforeUnlockc; }

  void Reset() override;
  void Unload() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;
  void OnHPDown() override;
  /// Adds the line between this cracker and a neighbouring one. Both crackers know the line, and the first one that is
  /// removed also removes the line.
  void AddCrackerLine(Ref<SceneObject> CL);
  void InitLights();
  void LightBulb(bool playEffect);
  void PlayPopEffect(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback);
  void PlayFinalPopEffect();

  Ref<SkeletonImage> Anim;
  std::vector<WwiseAudioManager::EventType> PopSounds;  // indexed by the remaining hit points

 private:
  static constexpr int Bulbs = 4;

  struct Line {
    Ref<SceneObject> object;
    /// The value of ActivationCount() when the line was added. If the value is different now, the pool has reused the
    /// object for something else.
    int activation = 0;
  };

  std::vector<Line> _crackerLines;
  int _initialHitPoint = 0;
  float _stepDelayc = 0;
  float _delayBeforePopc = 0;
  float _delayBeforeUnlockc = 0;
  int _fakeHitPoint = 0;  // number of bulbs that are lit
  ViewTimers _timers;
};
