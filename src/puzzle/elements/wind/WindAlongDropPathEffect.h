#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"

class PuzzleBoard;
class PuzzleSceneInstance;

/// Gusts of wind that show the player in which direction the pieces fall. They come in waves: in each wave, the groups
/// of wind sources blow one after another. A gust splits at forks, and gusts wait for each other at gates. Each level
/// has its own instance. The wind starts by real time, which is different in a replay. So this class must not use the
/// puzzle's timers and routines, because it would change their order.
class WindAlongDropPathEffect : public Tracked {
 public:
  enum class WindState { Initial, Move, Obstruct, Death };

  struct Wind {
    Ref<SceneObject> WindEffect;  // null if the board is shown without effects
    WindState State = WindState::Initial;
    Link<PuzzleBlockInstance> CurrentBlock;  // the cell that the gust is in; after the gust has ended, its last cell
    Link<PuzzleBlockInstance> SourceBlock;   // the cell where the gust started: a wind source or a fork
  };

  static constexpr const char* WIND_TRAIL_NAME = "FX_Wind_Animation";

  /// Called in each frame while the board is idle. Starts a wave when it is due.
  static void PlayWindEffect(PuzzleSceneInstance& scene);
  /// Restarts the waiting time before the next wave.
  static void SetWindEndTime();
  /// Ends all gusts of the level.
  static void ClearWindConfig();

 private:
  void StartWaveIfDue(PuzzleBoard& board);
  /// Finds the wind sources of the board.
  void InitWinds(PuzzleBoard& board);
  /// Starts the gusts of the current group of wind sources.
  void TriggerNext();
  /// Goes on to the next group of wind sources. Ends the wave after the last group.
  void TryTriggerNext();
  void Reset();

  Shared<Wind> AddWind(PuzzleBlockInstance& source, Vector2 startOffset);
  void WindStart(PuzzleBlockInstance& source);
  void PlayWindMoveAniamtion(Shared<Wind> wind, PuzzleBlockInstance& next);
  void WindDecide(Shared<Wind> wind, PuzzleBlockInstance& block);
  void WindMove(Shared<Wind> wind);
  void WindObstruct(Wind& wind);
  void CheckAllObstruct();
  /// True if all gusts are waiting at gates.
  bool IsAllObstruct() const;
  void WindEnd(Shared<Wind> wind);
  /// Returns a direction, not a position: the one from which the wind enters the cell.
  static Vector2 GetEdgePosition(const PuzzleBlockInstance& block);
  static BlockList GetNextBlocks(const PuzzleBlockInstance& block);

  std::vector<Shared<Wind>> _winds;
  std::vector<BlockList> _windSources;  // sorted by group id
  PuzzleBoard* _showingBoard = nullptr;
  bool sIsPlayWind = false;
  bool sIsFirstWind = true;
  int sCurrentIndex = 0;    // index of the group that is blowing
  double sWindEndTime = 0;  // when the last wave ended, in seconds of real time
};
