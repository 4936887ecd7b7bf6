#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

// Idle animations go by the hit points, the first for one; reactions by those that are left, the first for none.

class GamePuzzleNodePCornBox : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void UpdateImage(bool bIdle);
  void SetIdleEffect(int hp);

  Ref<SkeletonImage> Anim;
  std::vector<std::string> IdleAniName;
  std::vector<std::string> PopAniName;
  Ref<SceneObject> IdleEffect1;  // at two hit points
  Ref<SceneObject> IdleEffect2;  // at one

 private:
  ViewTimers _timers;
};

/// It flies to its place before it has a piece.
class GamePuzzleNodePCornBar : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// Up stands it upright.
  void SetDirection(PuzzleDir dir);
  void StopFlying();
  void UpdateImage(bool bIdle);
  std::string GetEffect(int index) const;

  Ref<SkeletonImage> VertAnim;
  Ref<SkeletonImage> HoriAnim;
  // The same for both.
  std::vector<std::string> IdleAniName;
  std::vector<std::string> PopAniName;

 private:
  PuzzleDir _dir = PuzzleDir::Right;
  Ref<SkeletonImage> _anim;
  ViewTimers _timers;
};

class GamePuzzleNodePCornPiece : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void StartToFly();

  Ref<SkeletonImage> Anim;
};
