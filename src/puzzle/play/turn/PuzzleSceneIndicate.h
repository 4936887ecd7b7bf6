#pragma once
#include "framework/timers/TimedFetchItem.h"
#include "puzzle/model/shapes/PotentialSwitch.h"

class PuzzleBlockInstance;
class PuzzleBoard;
class PuzzleSceneInstance;

/// Shows a move to a player who has waited a while. Its search also finds out that a board is stuck.
class PuzzleSceneIndicate : public Tracked {
 public:
  void UpdateIndicates(PuzzleSceneInstance& scene, PuzzleBoard& board);
  /// Takes the hint away and starts the wait anew.
  void ResetIndicates(PuzzleBoard& board);
  /// False only after a search that found no move.
  bool HasPotentialSwitch() const;

 private:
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
