#pragma once
#include "puzzle/elements/items/PuzzleItemNodeAll.h"
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

/// The view of the colour-all piece: it spins, strikes its targets one after the other, and bursts.
class GamePuzzleNodeItemAll : public GamePuzzleNodeItem {
 public:
  std::string ItemName() const override { return "ItemFive"; }
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void UpdateAlpha();

  void StartWaitAnim();
  bool IsPlayWaitAnim() const;
  PuzzleItemNodeAll::RayTracing AddRayTarget(PuzzleNodeInstance& target, int index) const;
  /// Whether it is over.
  bool UpdateRay(PuzzleItemNodeAll::RayTracing& ray);
  void OnStartRealPop(const std::vector<PuzzleItemNodeAll::RayTracing>& rayList, Callback<void()> animCompleteCB);

 private:
  void Strike(PuzzleItemNodeAll::RayTracing& ray);

  float _startPopTime = 0;
};
