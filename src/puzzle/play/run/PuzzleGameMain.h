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

/// The running level. Only the puzzle scene begins one: asking for it, or for a part of it, never does.
class PuzzleGameMain : public SimpleSingleton<PuzzleGameMain> {
 public:
  static Ref<PuzzleGameMain> Begin();
  /// None between levels.
  PROPERTY static Ref<PuzzleGameMain> Instance() { return _instance; }
  PROPERTY static bool IsGamePlaying() { return _instance && _instance->_isGamePlaying; }
  /// None between levels.
  PROPERTY static Ref<PuzzleSceneInstance> PuzzleScene() { return _instance ? &_instance->_sceneInstance : nullptr; }
  /// Between levels an empty one each time.
  PROPERTY static Ref<PuzzleGameStatistics> GameStatistics() {
    return IsGamePlaying() ? &_instance->_gameStatistics : SpareStatistics();
  }
  static bool CanPlayerClick();

  void Init() override;
  void InitLevel();
  void StartGame(Ref<GamePuzzleScene> sceneView);
  /// The rules take all steps that are due by the end of this frame. One level plays the same however long frames are.
  void Update(float deltaTime);
  void LateUpdate(float deltaTime);
  /// For work that spans steps of the rules. It ends with the level.
  Running StartRoutine(Routine routine) { return _routines.Start(std::move(routine)); }
  void StopAllRoutines() { _routines.StopAll(); }
  void Destroy() override;

  PROPERTY GameState State() const { return _state; }
  /// From any state: the caller decides.
  void TransitionTo(GameState state);
  bool CanUpdateScene() const;
  bool IsGameEnd() const;
  void EndGame();
  /// For scripts. A quick quit only books the failure; the other kind opens the panel for another try.
  void ForceEndGame(bool quickQuit, bool isRetry);

  /// 1 for a move, of which the first costs a life; a negative number adds moves.
  void AddMoveStep(int step);
  void SetMoveStep(int step);
  PROPERTY bool HasUsedBoost() const { return UsedBoost != 0; }

  /// For reports: "Red,10;Nut,3;".
  std::string GetTargetLeft();
  /// The same, with the hit points still standing for what has them.
  std::string GetTargetLeftHP();

  Owned<PuzzleGameLevel> Level;
  int UsedBoost = 0;
  bool HasCostMove = false;
  /// Of the save with which it was entered. The server can put another one in its place.
  int PlayerLevel = 0;
  bool HasCostLife = false;  // of the player's: an endless time may begin or end during the level

 private:
  static PuzzleGameStatistics* SpareStatistics();

  void StopPlaying();
  void Step();
  void ShowInTime();
  void OnGameEvent(const PuzzleGameMainEvent& e);
  void OnReloadGameCommand(const ReloadGameCommand& command);
  bool IsBoardInPlace() const;
  void EnterLastBonus();
  void EnterGameOver();
  void PayForLevel();

  PuzzleGameStatistics _gameStatistics;
  PuzzleSceneInstance _sceneInstance;
  Ref<GameMain> _view;
  StepRoutines _routines;
  float _due = 0;      // seconds that the rules lag behind the frame, or are ahead of it, if negative
  float _undrawn = 0;  // the share of the last step that the frame before has not shown
  GameState _state = GameState::None;
  bool _isGamePlaying = false;
  bool _isFirstStep = true;
  bool _isGameStartOver = false;
  bool _isForceEndGame = false;
};
