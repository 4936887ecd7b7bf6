#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

class PuzzleItemNodeInstance;

/// Base of the views of special pieces. They keep their cell until their blast has been seen.
class GamePuzzleNodeItem : public GamePuzzleNode {
 public:
  /// The name of its timings among the elimination settings.
  PROPERTY virtual std::string ItemName() const = 0;
  /// None while it shows no special piece.
  PROPERTY Ref<PuzzleItemNodeInstance> ItemNode() const;
  void Reset() override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void PauseNodeIdleEffect(bool withScale) override;
  void PlayNodeIdleEffect(bool withScale) override;

 protected:
  /// Only for what is seen: it waits in game time, and does nothing once the view is gone or shows another piece.
  void WhileOnThisPiece(float seconds, Callback<void()> action);
  void HideAfter(float seconds, Ref<SceneObject> part);

 private:
  void SetIdleSpeed(float speed);
};
