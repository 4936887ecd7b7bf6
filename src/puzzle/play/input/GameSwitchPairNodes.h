#pragma once
#include "engine/core/Link.h"
#include "engine/motion/Curve.h"
#include "framework/collections/SimplePool.h"

class PuzzleBlockInstance;
class PuzzleNodeInstance;

/// One running swap of two pieces. If nothing pops, it swaps them back. The caller must have checked and locked both
/// cells.
class GameSwitchPairNodes : public Tracked, public ISimplePoolItem {
 public:
  void InitPairNodes(PuzzleBlockInstance* src, PuzzleBlockInstance* dst, bool isUsingGlove);
  void DoSwitch();

  /// For two special pieces that are merged: true if only one of them moves, and false if they meet between their
  /// cells. The result depends on the order of the arguments.
  static bool IsOneGoSwitch(PuzzleNodeInstance* a, PuzzleNodeInstance* b);
  static bool IsLineArea(PuzzleNodeInstance* a, PuzzleNodeInstance* b);

 private:
  void SwitchTwoRainbowBalls();
  /// Moves both pieces. `leading` grows while it moves, and `other` shrinks. Positions are in the board's local space.
  void MoveBothPieces(PuzzleBlockInstance* leading, Vector2 leadingPlace, PuzzleBlockInstance* other,
                      Vector2 otherPlace, Callback<void()> callback);
  void PlaySwitchAnimation(PuzzleBlockInstance* block, Vector2 place, float duration, float scale, const Curve& curve,
                           Callback<void()> callback);
  /// Called at the end of each piece's animation. The last call swaps the pieces, and pops matches or swaps them back.
  void CheckPop();
  /// Returns false if the swap pops nothing.
  bool TryPopSwappedPieces();
  void KeepSwapWithoutPop();
  void Release();
  void DoSwitchNodesFail();
  void DoAfterSwitchFail();
  /// Returns this object to its pool, unless an animation is still running.
  void ResetState();
  void ResetFreeSwitch();
  std::array<PuzzleBlockInstance*, 2> Blocks() const { return {&*_srcBlock, &*_dstBlock}; }

  Link<PuzzleBlockInstance> _srcBlock;
  Link<PuzzleBlockInstance> _dstBlock;
  int _switchAniCount = 0;  // animations that are still running
  bool _isUsingGlove = false;
};
