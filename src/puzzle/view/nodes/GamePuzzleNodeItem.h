#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

class PuzzleItemNodeInstance;

/// Base class of the views of special pieces. A special piece occupies its cell until its explosion has been shown.
class GamePuzzleNodeItem : public GamePuzzleNode {
 public:
  /// Returns the name under which EliminateConfiguration stores the timings of this piece.
  PROPERTY virtual std::string ItemName() const = 0;
  /// Returns null if the view shows no special piece.
  PROPERTY Ref<PuzzleItemNodeInstance> ItemNode() const;
  void Reset() override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void PauseNodeIdleEffect(bool withScale) override;
  void PlayNodeIdleEffect(bool withScale) override;

 protected:
  /// Runs the action after this many seconds, unless the view is gone or shows another piece by then. Only for visual
  /// effects, because it doesn't use the level's clock (PuzzleTimer).
  void RunAfterIfSamePiece(float seconds, Callback<void()> action);
  void HideAfter(float seconds, Ref<SceneObject> part);

 private:
  void SetIdleSpeed(float speed);
};
