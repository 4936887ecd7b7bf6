#pragma once
#include "engine/core/Owned.h"
#include "framework/SimpleSingleton.h"
#include "framework/timers/StepRoutines.h"
#include "puzzle/play/run/GameState.h"
#include "puzzle/play/run/PuzzleGameLevel.h"
#include "puzzle/play/run/PuzzleGameStatistics.h"
#include "puzzle/play/turn/PuzzleSceneInstance.h"

class PuzzleGameMainEvent;
class ReloadGameCommand;

/// The running level. Only the puzzle scene creates it, with Create().
class PuzzleGameMain : public SimpleSingleton<PuzzleGameMain> {
 public:
  /// Creates the level. Destroys the previous one first, if there is one.
  static Ref<PuzzleGameMain> Create();
  /// Returns null if no level is running.
  PROPERTY static Ref<PuzzleGameMain> Instance() { return _instance; }
  PROPERTY static bool IsGamePlaying() { return _instance && _instance->_isGamePlaying; }
  /// Returns null if no level is running.
  PROPERTY static Ref<PuzzleSceneInstance> PuzzleScene() { return _instance ? &_instance->_sceneInstance : nullptr; }
  /// Returns new, empty statistics if no level is running.
  PROPERTY static Ref<PuzzleGameStatistics> GameStatistics() {
    return IsGamePlaying() ? &_instance->_gameStatistics : EmptyStatistics();
  }
  static bool CanPlayerClick();

  void Init() override;
  /// Loads the level's data. StartGame() creates the boards.
  void InitLevel();
  void StartGame(Ref<GamePuzzleScene> sceneView);
  /// Runs all fixed steps of the game rules that are due by the end of this frame. Fixed steps make a level play the
  /// same at any frame rate.
  void Update(float deltaTime);
  void LateUpdate(float deltaTime);
  /// Starts a routine that continues with each fixed step of the game rules. It is stopped when the level ends.
  Running StartRoutine(Routine routine) { return _routines.Start(std::move(routine)); }
  void StopAllRoutines() { _routines.StopAll(); }
  void Destroy() override;

  PROPERTY GameState State() const { return _state; }
  /// Doesn't check whether the current state allows this change. The caller must do that.
  void TransitionTo(GameState state);
  bool CanUpdateScene() const;
  bool IsGameEnd() const;
  void EndGame();
  /// Scripts call this when the player gives up. With `quickQuit` only the failure is applied. Without it, the panel
  /// for another try opens, too.
  void ForceEndGame(bool quickQuit, bool isRetry);

  /// Subtracts moves. Pass 1 for a move of the player: the first one also costs a life and the chosen boosters. A
  /// negative value adds moves.
  void AddMoveStep(int step);
  /// Sets the number of moves that are left.
  void SetMoveStep(int step);
  PROPERTY bool HasUsedBoost() const { return UsedBoost != 0; }

  /// Returns what is left of the targets, as text for reports: "Red,10;Nut,3;".
  std::string GetTargetLeft();
  /// Returns the same text as GetTargetLeft(), but with hit points for targets that have them.
  std::string GetTargetLeftHP();

  Owned<PuzzleGameLevel> Level;
  int UsedBoost = 0;
  bool HasCostMove = false;
  /// The player's own level when this puzzle started. If it has changed when the result is applied, the server's copy
  /// has replaced the save that played this puzzle.
  int PlayerLevel = 0;
  /// Whether the first move has cost a life. Stored, because infinite lives can start or end during the level.
  bool HasCostLife = false;

 private:
  static PuzzleGameStatistics* EmptyStatistics();

  void TearDownLevel();
  void RunFixedStep();
  void InterpolateView();
  void OnGameEvent(const PuzzleGameMainEvent& e);
  /// Replaces the state of the running level with the save in the command.
  void OnReloadGameCommand(const ReloadGameCommand& command);
  bool IsBoardReady() const;
  void EnterLastBonus();
  void OpenResultPanel();
  void PayForLevelAtFirstMove();

  PuzzleGameStatistics _gameStatistics;
  PuzzleSceneInstance _sceneInstance;
  Ref<GameMain> _view;
  StepRoutines _routines;
  float _unsimulatedSeconds =
      0;               // seconds that are still to be simulated; negative if the steps are ahead of the frame
  float _undrawn = 0;  // fraction of the last step that the previous frame did not show yet
  GameState _state = GameState::None;
  bool _isGamePlaying = false;
  bool _isFirstStep = true;
  bool _isGameStartOver = false;
  bool _isForceEndGame = false;
};
