#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNodeHPSpine.h"

/// The view of a blocker that is drawn with a skeleton. A hit or tap plays an animation, then the idle animation goes
/// on. Simple blockers use this class directly.
class GamePuzzleNodeBlocker : public GamePuzzleNodeHPSpine {
 public:
  void Reset() override;
  void OnHPDown() override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;
  void PauseNodeIdleEffect(bool withScale) override;
  void PlayNodeIdleEffect(bool withScale) override;

 protected:
  /// Returns the idle animation for the current hit points. Empty while the blocker lies under a cover.
  std::string IdleName() const;

  ViewTimers _timers;

 private:
  bool _pauseIdle = false;
};

/// The view of a cake in a crate. The cake leaves the board without the crate.
class GamePuzzleNodeCake : public GamePuzzleNodeBlocker {
 public:
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
};

class GamePuzzleNodeJupiter : public GamePuzzleNodeBlocker {};

class GamePuzzleNodeNut : public GamePuzzleNodeBlocker {
 public:
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
};

/// The view of a rock with a dog inside. When the rock breaks, the dog is visible for a moment before it leaves the
/// board.
class GamePuzzleNodeDogRock : public GamePuzzleNodeBlocker {
 public:
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;

  float PopDelay = 0.5f;
};

class GamePuzzleNodeSurpriseBox : public GamePuzzleNodeBlocker {
 public:
  void Reset() override;
  void OnHPDown() override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void ShowEffect(std::string_view animation);

  /// An explosion above the box. Its animation ends with an empty picture.
  Ref<SkeletonImage> Effect;
  float PopDelay = 0.4f;
};

/// The view of a launcher, which throws water drops. PopAniName is indexed by the hit points after the hit. The last
/// hit makes the launcher throw and refills it, so the entry for full hit points is the throw animation.
class GamePuzzleNodeLauncher : public GamePuzzleNodeBlocker {
 public:
  static constexpr const char* POP_NAME = "FX_Bubble";

  void Reset() override;
  void OnHPDown() override;
  void PlayFinalPopEffect();

  std::vector<Ref<SceneObject>> idleEffect;  // idle effects, indexed by hit points - 1

 private:
  void ShowIdleEffect();
};
