#pragma once
#include "puzzle/view/items/GamePuzzleNodeItemAnimated.h"

class GamePlane;

/// The view of a plane that stands in its cell. Other planes take off in its place when the pop calls back.
class GamePuzzleNodeItemCross : public GamePuzzleNodeItemAnimated {
 public:
  static constexpr int PLANE_COUNT = 1;

  std::string ItemName() const override { return "ItemCross"; }
  /// How many of its items it shows.
  PROPERTY virtual int PlaneCount() const { return PLANE_COUNT; }
  void Reset() override;
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  virtual void PlayFlyPrepareSound();
  void DoFlyPrepareEffect();

  std::vector<Ref<GamePlane>> items;
  float PopDelay = -1;  // below 0: that of the elimination settings

 private:
  void ShowPlanes(std::string_view animation);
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
