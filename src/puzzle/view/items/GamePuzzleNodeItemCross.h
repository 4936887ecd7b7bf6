#pragma once
#include "puzzle/view/items/GamePuzzleNodeItemAnimated.h"

class GamePlane;

/// The view of a plane piece in its cell. This view doesn't fly: when DoPop() calls back, the model creates flying
/// planes (GamePlane) in the same place.
class GamePuzzleNodeItemCross : public GamePuzzleNodeItemAnimated {
 public:
  static constexpr int PLANE_COUNT = 1;

  std::string ItemName() const override { return "ItemCross"; }
  /// Returns how many entries of `items` are shown as planes.
  PROPERTY virtual int PlaneCount() const { return PLANE_COUNT; }
  void Reset() override;
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  virtual void PlayFlyPrepareSound();
  void DoFlyPrepareEffect();

  std::vector<Ref<GamePlane>> items;
  float PopDelay = -1;  // seconds until DoPop() calls back; below 0: use EliminateConfiguration

 private:
  void PlayOnPlanes(std::string_view animation);
};

class GamePuzzleNodeItemMergedLineCross : public GamePuzzleNodeItemCross {
 public:
  bool NeedSetRow() const override { return false; }
};

class GamePuzzleNodeItemMergedAreaCross : public GamePuzzleNodeItemCross {
 public:
  bool NeedSetRow() const override { return false; }
};

class GamePuzzleNodeItemMergedCrossCross : public GamePuzzleNodeItemCross {
 public:
  static constexpr int PLANE_COUNT = 3;

  std::string ItemName() const override { return "ItemCrossCross"; }
  int PlaneCount() const override { return PLANE_COUNT; }
  bool NeedSetRow() const override { return false; }
  void PlayFlyPrepareSound() override;
};
