#pragma once
#include "engine/core/Link.h"
#include "engine/motion/Curve.h"
#include "framework/pools/SimplePool.h"

class PuzzleBlockInstance;
class PuzzleNodeInstance;

/// One swap under way: there, and back again when nothing pops. It gets its two cells checked and locked.
class GameSwitchPairNodes : public Tracked, public ISimplePoolItem {
 public:
  void InitPairNodes(PuzzleBlockInstance* src, PuzzleBlockInstance* dst, bool isUsingGlove);
  void DoSwitch();

  /// Of two special pieces, one travels the whole way and the other waits for it.
  static bool IsOneGoSwitch(PuzzleNodeInstance* a, PuzzleNodeInstance* b);
  static bool IsLineArea(PuzzleNodeInstance* a, PuzzleNodeInstance* b);

 private:
  void SwitchTwoColourAlls();
  /// The leading cell's piece swells, the other one shrinks. Places are in the board's space.
  void PlayBoth(PuzzleBlockInstance* leading, Vector2 leadingPlace, PuzzleBlockInstance* other, Vector2 otherPlace,
                Callback<void()> callback);
  void PlaySwitchAnimation(PuzzleBlockInstance* block, Vector2 place, float duration, float scale, const Curve& curve,
                           Callback<void()> callback);
  void CheckPop();
  /// Whether the swap pops anything.
  bool TryPop();
  void KeepWithoutPop();
  void Release();
  void DoSwitchNodesFail();
  void DoAfterSwitchFail();
  void ResetState();
  void ResetFreeSwitch();
  std::array<PuzzleBlockInstance*, 2> Blocks() const { return {&*_srcBlock, &*_dstBlock}; }

  Link<PuzzleBlockInstance> _srcBlock;
  Link<PuzzleBlockInstance> _dstBlock;
  int _switchAniCount = 0;  // still running
  bool _isUsingGlove = false;
};
