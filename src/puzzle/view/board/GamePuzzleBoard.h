#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"

class GamePuzzleNode;
class GamePuzzleScene;
class GameLevelData;

/// The view of a board. All its layers share one coordinate space, with the origin in the middle of the board.
class GamePuzzleBoard : public Component {
 public:
  static constexpr float CellSize = 112;
  static inline const Vector2 BLOCK_SIZE{CellSize, CellSize};
  static constexpr const char* DROPOUT_PATH = "Puzzle/DropCollectOut";
  static constexpr const char* TELEPORT_PATH = "Puzzle/PuzzleTelepotBlock";
  static constexpr const char* GENERATOR_PATH = "Puzzle/Generator";
  // Names of the layers, in drawing order. Exception: NODE_LAYER and NODE_UPPER_LAYER are drawn above all others.
  static constexpr const char* PAN_LAYER = "PanLayer";
  static constexpr const char* BLOCK_LAYER = "BlockLayer";
  static constexpr const char* BLOCK_STATUS_LAYER = "BlockStatusLayer";
  static constexpr const char* BLOCK_UPPER_LAYER = "BlockUpperLayer";
  static constexpr const char* NODE_BELOW_LAYER = "NodeBelowLayer";
  static constexpr const char* NODE_LAYER = "NodeLayer";
  static constexpr const char* NODE_UPPER_LAYER = "NodeUpperLayer";
  static constexpr const char* TUTORIAL_LAYER = "TUTORIAL_LAYER";

  struct Grid {
    Vector2 CellSize;
  };
  /// Returns the size of a cell.
  PROPERTY Grid BlockGrids() const;

  static Ref<GamePuzzleBoard> CreateBoardView(Ref<GamePuzzleScene> scene);
  /// Creates the empty layers. InitBlocks() adds the cells.
  void Init(const GameLevelData& data);
  void InitBlocks(const BlockList& blocks, int width, int height);
  void InitDropCollect(const BlockList& blocks);
  void InitTeleport(const BlockList& blocks);
  /// Adds the marker for one teleport entry (`isIn`) or exit to a cell.
  void InitTeleport(const SceneObject& prefab, PuzzleBlockInstance& block, bool isIn, PuzzleDir direction);
  void InitGenerator(const BlockList& blocks);
  /// Creates the floor of each cell. If the board has several regions, also creates the veils that dim cells.
  void InitPans(const BlockList& blocks, int width, int height);
  /// Destroys this view immediately.
  void Reset();

  /// Moves the board. `offset` is in cells.
  void SetPosition(Vector2 offset);
  /// Converts an offset from the middle of this board, in cells, to a position in the space that all boards share.
  Vector2 GetPosition(Vector2 cells) const;
  /// Returns null if no layer has this name.
  Ref<SceneObject> GetGridLayer(const std::string& name) const;
  static int GetSortLayer(const std::string& name);
  void SetNodeToNodeLayer(GamePuzzleNode& node);
  /// Moves the views of the pieces to their new cells. The model must have moved the pieces already.
  void PlayReshuffle(const BlockList& blocks, Callback<void()> onComplete);
  void ResetNodeLayer(const BlockList& blocks);

  Ref<SceneObject> GridRoot;

 private:
  Table<std::string, Ref<SceneObject>> _gridRootDic;
};
