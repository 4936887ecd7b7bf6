#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a music box. Hits break its lock, then open it.
class GamePuzzleNodeMusicBox : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// If `bIdle` is false, plays the animation of a hit first.
  void UpdateImage(bool bIdle);

  Ref<SkeletonImage> Anim;
  std::vector<std::string> IdleAniName;  // indexed by hit points - 1
  // Indexed by the hit points after the hit.
  std::vector<std::string> PopAniName;
  std::vector<WwiseAudioManager::EventType> SoundEffects;
  Ref<SceneObject> IdleEffect;  // shown while one hit point is left
  float PopDelay = 0.5f;

 private:
  void PlaySound(int hitPoint);

  ViewTimers _timers;
};
