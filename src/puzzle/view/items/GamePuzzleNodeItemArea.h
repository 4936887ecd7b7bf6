#pragma once
#include "puzzle/view/items/GamePuzzleNodeItemAnimated.h"

namespace engine {
class SkeletonImage;
}
class PuzzleBlockInstance;

/// The view of a bomb. It swells before it explodes.
class GamePuzzleNodeItemArea : public GamePuzzleNodeItemAnimated {
 public:
  std::string ItemName() const override { return "ItemArea"; }
  void Reset() override;
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void DoSwitchAnimationStart() override;
  void DoDoubleClick(Callback<void()> finishAction) override;
  virtual void PlayPrepareBoom();
  static void ShowPopEffect(PuzzleBlockInstance& block);
  /// Shows a bomb that a plane has dropped on this cell. It explodes like the bombs that are pieces.
  static void ShowDroppedBomb(PuzzleBlockInstance& block);

  Ref<SceneObject> SpineAniObj;

 private:
  AUTHORED Ref<SkeletonImage> _spineAni;
};

/// The view of the super gun. It explodes like a bomb, but doesn't swell before, and also shows a splash.
class GamePuzzleNodeItemSuperGun : public GamePuzzleNodeItemArea {
 public:
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void PlayPrepareBoom() override {}
  static void ShowPopEffect(PuzzleBlockInstance& block);
};
