#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"

class PuzzleBoard;
class PuzzleSceneInstance;

/// Gusts that show a waiting player which way pieces fall. They blow from one group of sources after another, split at
/// forks and wait for each other at gates. Each level has its own. They begin by the wall clock, so they keep off the
/// puzzle's timers and routines, whose order must replay.
class WindAlongDropPathEffect : public Tracked {
 public:
  enum class WindState { Initial, Move, Obstruct, Death };

  struct Wind {
    Ref<SceneObject> WindEffect;  // none on silent views
    WindState State = WindState::Initial;
    Link<PuzzleBlockInstance> CurrentBlock;  // where it is, or was last
    Link<PuzzleBlockInstance> SourceBlock;   // for one that has split off, the fork
  };

  static constexpr const char* WIND_TRAIL_NAME = "FX_Wind_Animation";

  /// In each frame of a resting board: starts a wave when it is due.
  static void PlayWindEffect(PuzzleSceneInstance& scene);
  /// The wait for the next wave begins anew.
  static void SetWindEndTime();
  static void ClearWindConfig();

 private:
  void StartWaveIfDue(PuzzleBoard& board);
  void InitWinds(PuzzleBoard& board);
  void TriggerNext();
  void TryTriggerNext();
  void Reset();

  Shared<Wind> AddWind(PuzzleBlockInstance& source, Vector2 offset);
  void WindStart(PuzzleBlockInstance& source);
  void PlayWindMoveAniamtion(Shared<Wind> wind, PuzzleBlockInstance& next);
  void WindDecide(Shared<Wind> wind, PuzzleBlockInstance& block);
  void WindMove(Shared<Wind> wind);
  void WindObstruct(Wind& wind);
  void CheckAllObstruct();
  bool IsAllObstruct() const;
  void WindEnd(Shared<Wind> wind);
  static Vector2 GetEdgePosition(const PuzzleBlockInstance& block);
  static BlockList GetNextBlocks(const PuzzleBlockInstance& block);

  std::vector<Shared<Wind>> _winds;
  std::vector<BlockList> _windSources;  // by ascending group
  PuzzleBoard* _showingBoard = nullptr;
  bool sIsPlayWind = false;
  bool sIsFirstWind = true;
  int sCurrentIndex = 0;    // of the group that blows
  double sWindEndTime = 0;  // real seconds
};
