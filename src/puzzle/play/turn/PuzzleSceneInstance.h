#pragma once
#include "engine/core/Always.h"
#include "engine/core/Link.h"
#include "engine/core/Owned.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/targets/PuzzleTargetHandler.h"
#include "puzzle/play/levels/LevelTarget.h"

class GameData;
class GamePuzzleScene;
class PlaneEventManager;
class PuzzleBlockInstance;
class PuzzleBoard;
class PuzzleBoostManager;
class PuzzleNodeInstance;
class PuzzlePowerManager;
class PuzzleSceneFSM;
class PuzzleSceneIndicate;
class PuzzleState;
namespace Puzzle {
class PuzzleGameFullInfo;
}

/// The model of a running level above its boards. Every change of a target passes through it, and it decides when play
/// moves on to the next region or board, and when the level is won or lost.
class PuzzleSceneInstance : public PuzzleScene, public IPuzzleTargetHandlerOwner {
 public:
  /// What set off the pops that are running.
  enum class PlayerClickType { None, Puzzle, AutoFall, count };

  static constexpr const char* CheatWindowName = "Puzzle";
  static inline bool sIsAutoShowCheatWindow = false;

  PuzzleSceneInstance();
  ~PuzzleSceneInstance() override;

  PROPERTY Always<PuzzlePowerManager> PuzzleItemMag() const { return _puzzleItemMag.get(); }
  PROPERTY Always<PuzzleBoostManager> PuzzleBoostMag() const { return _puzzleBoostMag.get(); }
  PROPERTY Always<PlaneEventManager> PlaneEventMag() const { return _planeEventMag.get(); }
  PROPERTY Link<PuzzleSceneFSM> FSM() const { return mFSM.get(); }
  PROPERTY Ref<GamePuzzleScene> SceneView() const { return _sceneView; }
  PROPERTY const std::vector<PuzzleBoard*>& Boards() const { return _boards; }
  PROPERTY int CurrentBoardIndex() const { return _currentBoardIndex; }
  /// While the boards are being built it is the first one.
  PROPERTY Link<PuzzleBoard> CurrentBoard() const {
    return _currentBoardIndex < std::ssize(_boards) ? _boards[_currentBoardIndex] : nullptr;
  }

  // ---- Building and ending.
  const std::vector<PuzzleBoard*>& InitLevel(Ref<GamePuzzleScene> sceneView, Ref<GameData> data);
  /// A save that does not fit the level is refused, and play goes on.
  void ReloadScene(const Puzzle::PuzzleGameFullInfo& info);
  void ResetBoards();
  void OnStartGame();
  void OnPuzzleEnd();

  // ---- Each frame.
  virtual void Update(float deltaTime);
  void LateUpdate(float deltaTime);

  // ---- Turns.
  void OnEndTurn();
  void UpdateNewTurn();
  bool CheckExpanding();
  void UpdateExpanding();
  void ResetTriggers();
  void UpdateIndicates();
  void ResetIndicates();
  /// Reshuffles a board on which nothing can be swapped.
  void CheckReplace();
  /// Loses the level when no move is left.
  void TryEndGame();

  void LockScene();
  void UnLockScene();
  /// Closed to the player. A cascade alone does not close it.
  bool IsBusy() const;
  bool IsInIdle() const;
  /// The last target is met; what still moves only comes to rest.
  bool IsWon() const { return _isWon; }
  /// Nothing moved in this frame.
  bool IsSceneIdle() const;

  // ---- Targets. What is announced by Pre… decides the level at once, and is counted when it arrives.
  void PreNodeDropOut(PuzzleNodeInstance* node);
  void OnNodeDropOut(PuzzleNodeInstance* node);
  void PreStateTargetPop(GameTargetType type, PuzzleState* state);
  void OnStateTargetPop(GameTargetType type, PuzzleState* state);
  /// So many more are needed; fewer, when it is negative.
  void NotifyTargetAdded(GameTargetType type, int count);
  void ChangeBlockStatusForTarget(GameTargetType type, PuzzleBlockInstance* block, int changeScore);
  void NotifyTargetCountChange(GameTargetType type, int oldCount);
  void CheckTargetState();
  /// The targets in play are met: nothing that comes now can help.
  bool IsRegionDone() const;

  /// With the counts still needed, one entry a kind.
  std::vector<LevelData::LevelTarget> GetTargets();
  int GetLeftTargetsCount();
  /// Its place on the target panel, or -1.
  int GetTargetIndex(GameTargetType type);
  int GetTargetCount(GameTargetType type);
  /// What the region in play still needs.
  int GetCurrentTargetCount(GameTargetType type);
  bool ResponseFor(const PuzzleBlockInstance& block) const override;
  void LuaInitLevelInspector();

  PlayerClickType PlayerClicked = PlayerClickType::None;
  bool StartTurnTrigger = false;

 private:
  void CreateBoards(Ref<GamePuzzleScene> sceneView, Ref<GameData> data);
  void InitScene();
  void InitTargets();
  void ActionCallBack();
  bool IsLocked() const;
  bool HasElementUnderWay() const;
  void BeginCheckTurn();
  void OnTargetChanged(GameTargetType type, int oldCount);

  // On the puzzle clock. Each locks the turns first, so no two run at once.
  using Sequel = Routine (PuzzleSceneInstance::*)();
  /// What the targets that are met bring; none while play goes on.
  Sequel DueSequel() const;
  Routine FinishGame();
  Routine FailGame();
  Routine ChangeActiveBoard();
  Routine ChangeBoardActiveRect();
  Routine TakeOverBoard();
  Routine SweepRegion();
  Routine WaitForIdle();
  Routine MoveCameraTo(PuzzleBoard* board);
  void HandBackBoard();

  std::unique_ptr<PuzzlePowerManager> _puzzleItemMag;
  std::unique_ptr<PuzzleBoostManager> _puzzleBoostMag;
  std::unique_ptr<PlaneEventManager> _planeEventMag;
  std::unique_ptr<PuzzleSceneIndicate> _indicate;
  Owned<PuzzleSceneFSM> mFSM;
  Ref<GamePuzzleScene> _sceneView;
  Ref<GameData> _data;
  std::vector<PuzzleBoard*> _boards;
  int _currentBoardIndex = 0;
  bool _isWon = false;
  std::unique_ptr<PuzzleTargetHandler> _target;
  int _callBackCount = 0;  // boards that are still being restored
};
