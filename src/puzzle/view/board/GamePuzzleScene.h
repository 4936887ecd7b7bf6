#pragma once
#include "framework/CompBehaviourEx.h"
#include "puzzle/play/levels/LevelTarget.h"

class GameData;
class GamePuzzleBlock;
class PuzzleBoard;
class PuzzleSceneInstance;

/// The root view of a level. It holds the boards, and moves them so that the region in play is in the middle.
class GamePuzzleScene : public CompBehaviourEx {
 public:
  void Bind(Ref<PuzzleSceneInstance> sceneInstance);
  /// Shows every region once, from the last to the first.
  void InitScene(const std::vector<PuzzleBoard*>& boards);
  void ReloadScene(const std::vector<PuzzleBoard*>& boards);
  void LeaveScene();

  void JumpToLast(PuzzleBoard* board);
  void JumpToCur(PuzzleBoard* board);
  void StartMoveTo(PuzzleBoard* board);
  void StartMoveTo(Vector3 position);
  bool IsMoving() const { return _isMoving; }
  bool IsNavigating() const { return _isNavigating; }

  // ---- Of the current board.
  Ref<SceneObject> GetGridLayer(const std::string& layerName) const;
  Ref<GamePuzzleBlock> GetGameBlock(int x, int y) const;

  // ---- What the bars around the board hear.
  void InitLevelInspector(Ref<GameData> data, std::vector<LevelData::LevelTarget> targets);
  void NotifyTargetCountChange(int index, int count, bool changed);
  void UpdateBonusCoin(int coin, float delay);
  void UpdateBonusCoinInternal(int coin);

  Ref<Transform> BoardGroupRoot;
  Ref<PuzzleSceneInstance> SceneInstance;

 protected:
  void OnDestroyed() override;

 private:
  static void PlaceBoards(const std::vector<PuzzleBoard*>& boards);
  Routine NavigateBoards();

  bool _isNavigating = false;
  bool _isMoving = false;
};
