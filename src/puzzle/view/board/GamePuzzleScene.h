#pragma once
#include "engine/core/Link.h"
#include "engine/ui/Rectangle.h"
#include "framework/CompBehaviourEx.h"
#include "puzzle/play/levels/LevelTarget.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/nodes/GameNodeAniSeqManager.h"

class GameData;
class GamePuzzleBlock;
class PuzzleBoard;
class PuzzleSceneInstance;
namespace engine {
class Camera;
class CanvasGroup;
class CanvasScaler;
class Material;
}  // namespace engine

/// The root view of a level. It holds the boards, and moves them so that the region in play is in the middle.
class GamePuzzleScene : public CompBehaviourEx, public HearsSize {
 public:
  void Bind(Ref<PuzzleSceneInstance> sceneInstance);
  /// Shows every region once, from the last to the first.
  void InitScene(const std::vector<PuzzleBoard*>& boards);
  void ReloadScene(const std::vector<PuzzleBoard*>& boards);
  void LeaveScene();
  void RectangleChanged() override { FitToScreen(); }

  void JumpToLast(PuzzleBoard* board);
  void JumpToCur(PuzzleBoard* board);
  void StartMoveTo(PuzzleBoard* board);
  void StartMoveTo(Vector3 position);
  bool IsMoving() const { return _isMoving; }
  bool IsNavigating() const { return _isNavigating; }

  /// Tells the materials of a view, once for each key, how much of the screen's height they may draw on.
  void SetMaterial(const std::vector<Asset<Material>>& materials, const std::string& key);

  PROPERTY Link<PuzzleBoard> _CurrentBoard() const;
  // ---- Of that board.
  Ref<SceneObject> GetGridLayer(const std::string& layerName) const;
  Ref<GamePuzzleBlock> GetGameBlock(int x, int y) const;
  PROPERTY GamePuzzleBoard::Grid BlockGrids() const;

  PROPERTY GameNodeAniSeqManager AniSeqManager() const;

  // ---- What the bars around the board hear.
  void InitLevelInspector(Ref<GameData> data, std::vector<LevelData::LevelTarget> targets);
  void NotifyTargetCountChange(int index, int count, bool changed);
  void UpdateBonusCoin(int coin, float delay);
  void UpdateBonusCoinInternal(int coin);

  Ref<CanvasGroup> PanCanvsGroup;  // fades the boards with all that is on them
  Ref<Transform> BoardGroupRoot;
  Ref<CanvasScaler> scaler;
  int minWidthSize = 1500;  // on a narrower canvas the boards shrink
  Ref<PuzzleSceneInstance> SceneInstance;

 protected:
  void OnWake() override;
  void OnDestroyed() override;

 private:
  static void PlaceBoards(const std::vector<PuzzleBoard*>& boards);
  void FitToScreen();
  void FitFade(Material& material) const;
  void DrawWithPanels();
  Routine NavigateBoards();

  OrderedSet<std::string> _checkedMaterials;
  Ref<Camera> _panelCamera;
  uint32_t _panelMask = 0;  // what that camera draws outside a level
  float _scale = 1;
  std::vector<Asset<Material>> _fadingMaterials;
  bool _isLongLevel = false;
  bool _isNavigating = false;
  bool _isMoving = false;
};
