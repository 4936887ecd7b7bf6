#pragma once
#include "framework/timers/TimedFetchItem.h"
#include "puzzle/model/shapes/PotentialSwitch.h"

class PuzzleBlockInstance;
class PuzzleBoard;
class PuzzleSceneInstance;

/// Shows a possible move if the player hasn't made one for some time. While searching for it, this also detects a board
/// without any move.
class PuzzleSceneIndicate : public Tracked {
 public:
  void UpdateIndicates(PuzzleSceneInstance& scene, PuzzleBoard& board);
  /// Hides the hint and restarts the wait for the next one.
  void ResetIndicates(PuzzleBoard& board);
  /// Returns false if the last search has found no move. Returns true if there was no search yet.
  bool HasPotentialSwitch() const;

 private:
  /// Searches the board for a possible move, and stores the result for the hint.
  void SetPotentialSwitch(PuzzleBoard& board);
  void DoIndicateAnimation(PuzzleBoard& board);
  void DoIndicateEffect(PuzzleBoard& board);
  static void DoHinAnimation(PuzzleBlockInstance& block);
  void UnloadIndicateEffect();
  PROPERTY const std::optional<PotentialSwitch>& _potentialSwitch() const;

  std::vector<Ref<SceneObject>> _nodeIndicateEffectObjects;
  double _showHintTime = 0;
  TimedFetchItem<std::optional<PotentialSwitch>> _potentialSwitchTimer{1};
  bool _indicateEffectPlaying = false;
};
