#pragma once
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

namespace engine {
class CanvasGroup;
}

/// The view of a rocket.
class GamePuzzleNodeItemLine1 : public GamePuzzleNodeItem {
 public:
  std::string ItemName() const override { return "ItemLine"; }
  void Reset() override;
  void BeginDrop(float velocity) override;
  /// Ignores `duration`: rockets always fade in within PowerConfiguration's BoostEntryFadeInTime.
  void DoFadeIn(float duration) override;
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void UpdateImage();

  Ref<SceneObject> H;
  Ref<SceneObject> V;

 protected:
  void OnFrame() override;

 private:
  void SetAlpha(float alpha);

  AUTHORED Ref<CanvasGroup> _CanvasGroup;
  bool _isInGenerator = false;
};
