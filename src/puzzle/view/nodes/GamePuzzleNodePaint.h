#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a paint bucket.
class GamePuzzleNodePaint : public GamePuzzleNode {
 public:
  void Reset() override;
  /// Fills the bucket with the colour of the hit. Does nothing if the bucket is already full or the hit has no colour.
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  /// Shows the bucket tipping over, unless it flies to the icon of its target.
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// If `bInit` is false, plays the animation of a hit first.
  void UpdateImage(bool bInit);
  static std::string ColorToSkin(NodeValue c);

  Ref<SkeletonImage> Anim;

 private:
  NodeValue _currentValue = NodeValue::None;
  bool _bCanPop = true;
  ViewTimers _timers;
};
