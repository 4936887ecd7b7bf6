#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a popcorn box. IdleAniName is indexed by hit points - 1, PopAniName by the hit points after the hit.
class GamePuzzleNodePCornBox : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// If `bIdle` is false, plays the animation of a hit first.
  void UpdateImage(bool bIdle);
  void SetIdleEffect(int hp);

  Ref<SkeletonImage> Anim;
  std::vector<std::string> IdleAniName;
  std::vector<std::string> PopAniName;
  Ref<SceneObject> IdleEffect1;  // shown while the box has two hit points
  Ref<SceneObject> IdleEffect2;  // shown while the box has one hit point

 private:
  ViewTimers _timers;
};

/// The view of a popcorn bar. The view is created before the piece, and first flies to the cells where the piece will
/// appear.
class GamePuzzleNodePCornBar : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// Shows the vertical bar for PuzzleDir::Up, and the horizontal bar for any other direction.
  void SetDirection(PuzzleDir dir);
  /// Plays the landing. Call this when the bar has arrived.
  void StopFlying();
  /// If `bIdle` is false, plays the animation of a hit first.
  void UpdateImage(bool bIdle);
  std::string GetEffect(int index) const;

  Ref<SkeletonImage> VertAnim;
  Ref<SkeletonImage> HoriAnim;
  // Names of the animations. The vertical and the horizontal bar use the same names. IdleAniName is indexed by hit
  // points - 1, PopAniName by the hit points after the hit.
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
  /// Only plays the animation of the flight. The caller moves the view.
  void StartToFly();

  Ref<SkeletonImage> Anim;
};
