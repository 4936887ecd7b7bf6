#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a paint bucket.
class GamePuzzleNodePaint : public GamePuzzleNode {
 public:
  void Reset() override;
  /// A hit of some colour fills an empty one.
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  /// It tips over, unless it flies to its target.
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void UpdateImage(bool bInit);
  static std::string ColorToSkin(NodeValue c);

  Ref<SkeletonImage> Anim;

 private:
  NodeValue _currentValue = NodeValue::None;
  bool _bCanPop = true;
  ViewTimers _timers;
};
