#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a music box: hits break its lock and open it.
class GamePuzzleNodeMusicBox : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void UpdateImage(bool bIdle);

  Ref<SkeletonImage> Anim;
  std::vector<std::string> IdleAniName;  // the first for one hit point
  // By the hit points that are left, the first for none.
  std::vector<std::string> PopAniName;
  std::vector<WwiseAudioManager::EventType> SoundEffects;
  Ref<SceneObject> IdleEffect;  // from the hit that leaves one
  float PopDelay = 0.5f;

 private:
  void PlaySound(int hitPoint);

  ViewTimers _timers;
};
