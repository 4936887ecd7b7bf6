#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNodeHPSpine.h"

/// A blocker whose skeleton answers hits and taps, and then stirs in its idle animation again. As it stands it serves
/// those that need no more.
class GamePuzzleNodeBlocker : public GamePuzzleNodeHPSpine {
 public:
  void Reset() override;
  void OnHPDown() override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;
  void PauseNodeIdleEffect(bool withScale) override;
  void PlayNodeIdleEffect(bool withScale) override;

 protected:
  /// Empty while it lies under a cover.
  std::string IdleName() const;

  ViewTimers _timers;

 private:
  bool _pauseIdle = false;
};

/// The cake leaves without its crate.
class GamePuzzleNodeCake : public GamePuzzleNodeBlocker {
 public:
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
};

class GamePuzzleNodeJupiter : public GamePuzzleNodeBlocker {};

class GamePuzzleNodeNut : public GamePuzzleNodeBlocker {
 public:
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
};

/// The rock falls apart, and the dog in it is seen for a moment before it leaves.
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
  void ShowEffect(std::string_view popName);

  Ref<SkeletonImage> Effect;  // a burst over the box, of which nothing is left at its end
  float PopDelay = 0.4f;
};

/// Its reactions go by the hit points that are left, the first for none; that of a full one is the throw.
class GamePuzzleNodeLauncher : public GamePuzzleNodeBlocker {
 public:
  static constexpr const char* POP_NAME = "FX_Bubble";

  void Reset() override;
  void OnHPDown() override;
  void PlayFinalPopEffect();

  std::vector<Ref<SceneObject>> idleEffect;  // what rises from it as it stands, the first for one hit point

 private:
  void ShowIdleEffect();
};
