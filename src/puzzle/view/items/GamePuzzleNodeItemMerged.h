#pragma once
#include "puzzle/model/shapes/PopPattern.h"
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

namespace engine {
class SkeletonImage;
}
class GamePuzzleLineFX;
class PuzzlePopGroup;

/// Base class of the views of merged pieces. A merged piece is created when two special pieces are swapped, and pops at
/// once.
class GamePuzzleNodeItemMerged : public GamePuzzleNodeItem {
 public:
  using MissileCallback = Callback<void(Ref<GamePuzzleLineFX>)>;

  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  bool NeedSetRow() const override { return false; }

 protected:
  void LaunchMissile(float delay, FastVector2Int direction, FastVector2Int offset, MissileCallback launched);
};

class GamePuzzleNodeItemMergeHV : public GamePuzzleNodeItemMerged {
 public:
  std::string ItemName() const override { return "ItemLineLine"; }
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void ShowTriggerItemPopEffect(Ref<PuzzlePopGroup> group, FastVector2Int direction, MissileCallback launched);
};

class GamePuzzleNodeItemMergeLineArea : public GamePuzzleNodeItemMerged {
 public:
  std::string ItemName() const override { return "ItemLineArea"; }
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void OnPopHorizontal();
  /// Does nothing: effect and sound are only played once, by OnPopHorizontal().
  void OnPopVertical();
  void OnMissileLaunch(PopPattern pattern, int index, MissileCallback launched);
};

class GamePuzzleNodeItemMergeAA : public GamePuzzleNodeItemMerged {
 public:
  std::string ItemName() const override { return "ItemAreaArea"; }
  void Reset() override;
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;

  Ref<SkeletonImage> SkeletonAni;
  float hideDelay = 2;
};

class GamePuzzleNodeItemMergeAll : public GamePuzzleNodeItemMerged {
 public:
  std::string ItemName() const override { return "ItemFiveFive"; }
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;

  /// Seconds before the pop. Must not be set in the prefab: headless views have no prefab, but must play the
  /// same game.
  float DelayToDie = 0.35f;
};
