#pragma once
#include "engine/core/Always.h"
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/FastRectInt.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/layers/PopableElementConfig.h"
#include "puzzle/model/nodes/NodeKey.h"
#include "puzzle/model/targets/PuzzleTargetHandler.h"
#include "puzzle/play/levels/GameLevelData.h"

class GamePuzzleBlock;
class GamePuzzleBoard;
class GamePuzzleNode;
class JigsawBoardManager;
class PaintDropManager;
class PanStateManager;
class PopCornManager;
class PuzzleBoardActiveBlockEnumerator;
class PuzzleBoardAllBlockEnumerator;
class PuzzleBoardSubLevel;
class PuzzleNodeHolder;
class PuzzleSceneInstance;
class SpreadingIceManager;
class WallPaperManager;

/// The part of a saved board that is not in the level data.
struct SavedBoard {
  struct Cell {
    std::vector<PopableElementConfig> Layers;
    std::optional<NodeKey> Node;
  };
  std::vector<Cell> Blocks;
  std::vector<std::vector<LevelData::LevelTarget>> LeftTargets;  // one list per region
  int SubRegionIndex = 0;
};

/// One board of a level: a rectangle of cells, divided into regions that are played one after the other.
class PuzzleBoard : public Tracked, public IPuzzleTargetHandlerOwner {
 public:
  PuzzleBoard();

  // ---- Creation. The level data must be valid. Both functions return before the board is complete: the second part of
  // the setup follows 0.05 s later, as a timer of FrameLogicTimer.
  /// `usePreset`: players who failed often get help. `useCommon`, `boostLimit`: see LevelArrangeItem::BoostLimit.
  void Init(PuzzleSceneInstance& scene, GameLevelData& boardData, bool useCommon, int boostLimit, bool usePreset);
  void InitWithPresetData(PuzzleSceneInstance& scene, GameLevelData& boardData, const SavedBoard& boardInfo,
                          Callback<void()> callBack);
  /// Destroys the view of the board, and removes all pieces from their cells.
  void ResetBoard();

  // ---- Frames and turns.
  /// Updates all cells, then all pieces. So every cell has chosen the piece that will fall into it before any piece
  /// moves.
  void UpdateBlocks(float deltaTime);
  void InterpolateFalls(float undrawnShare);
  void OnStartGame();
  void UpdateNewTurn();
  void OnEndTurn();
  void OnPuzzleEnd();
  /// Counts foam and spreading ice. Returns true if one of them must spread now. Call this once in each turn.
  bool CheckExpanding();
  /// Spreads foam and ice into one more cell each. Call this only if CheckExpanding() has returned true.
  void UpdateExpanding();
  /// Counts the cells with foam and with spreading ice again. Call this after the level has moved on to another region.
  void RestartSpreadCounts();
  /// Shuffles the pieces so that a move becomes possible. If no arrangement has a possible move, the player loses the
  /// level.
  void MakeLegalBoard();
  /// Clears the region that is being played, after the player has completed its targets.
  void FinalPop();
  /// Ends the time in which IsInFinalPop() is true. Call this when FinalPop() has cleared the region.
  void ResetFinalPop();
  bool IsInFinalPop() const { return _isDuringFinalPop; }
  /// Pops all finished matches in the region that is being played.
  void PopBoardNormal();

  // ---- Cells, row by row from the lower left. Functions return null for coordinates outside the board.
  PROPERTY const BlockList& Blocks() const { return _blocks; }
  /// The cells of the region that is being played, including holes.
  PROPERTY const BlockList& ActiveBlocks() const;
  int CoordToIndex(int x, int y) const { return x + y * Width; }
  int CoordToIndex(FastVector2Int coord) const { return CoordToIndex(coord.x, coord.y); }
  FastVector2Int IndexToCoord(int index) const { return {index % std::max(Width, 1), index / std::max(Width, 1)}; }
  bool IsCoordValid(int x, int y) const { return x >= 0 && x < Width && y >= 0 && y < Height; }
  Link<PuzzleBlockInstance> GetBlock(int x, int y) const {
    return IsCoordValid(x, y) ? _blocks[x + y * Width] : nullptr;
  }
  Link<PuzzleBlockInstance> GetBlock(FastVector2Int coord) const { return GetBlock(coord.x, coord.y); }
  Link<PuzzleBlockInstance> GetBlock(int index) const;
  Ref<GamePuzzleBlock> GetGameBlock(int x, int y) const;
  PuzzleNodeInstance* GetNodeIn(int index) const;
  PuzzleNodeInstance* GetNodeIn(FastVector2Int coord) const;
  PuzzleBlockInstance* GetNeighbour(Link<const PuzzleBlockInstance> block, int dx, int dy) const;
  PuzzleBlockInstance* GetCoordNeighbour(Link<const PuzzleBlockInstance> block, PuzzleDir dir) const;
  bool IsCoordActive(int x, int y) const;
  bool IsCoordActive(FastVector2Int coord) const;
  BlockList GetActiveNormalBlocks() const;
  BlockList GetActiveItemBlocks(NodeType item) const;
  PuzzleBoardAllBlockEnumerator GetAllBlockEnumerator() const;
  PuzzleBoardActiveBlockEnumerator GetActiveBlockEnumerator() const;
  void LockBlock(int x, int y);
  void UnLockBlock(int x, int y);
  bool IsLocked(int x, int y) const;
  /// Stops pieces from falling, but not from matching or being swapped.
  void LockAll();
  /// Removes one lock from each cell. A cell that was locked several times stays locked.
  void UnLockAll();
  /// Returns the board as text for debugging: one line per row, top row first, two letters per cell.
  std::string ToString() const;

  // ---- Regions.
  PROPERTY Always<PuzzleBoardSubLevel> CurrentSubLevel() const { return _subLevelList.at(_currentSubLevelIndex); }
  PROPERTY const FastRectInt& ActiveRect() const;
  int CurrentSubRegion() const { return _currentSubLevelIndex; }
  int GetSubRegionCount() const { return static_cast<int>(_subLevelList.size()); }
  std::vector<LevelData::LevelTarget> GetSubRegionTargets(int index) const;
  /// The targets of the region that is being played.
  PROPERTY std::vector<LevelData::LevelTarget> SubTarget() const;
  /// Starts the next region. Does nothing if this is the last one.
  void ChangeActiveRect();
  /// True if the targets of all regions of this board are complete.
  bool IsBoardTargetFinish() const;
  bool IsBoardTargetWillComplete() const;
  /// True if the player has a move, or would have one after the pieces are shuffled.
  bool HasMoveOrLegalShuffle();
  /// True if the current region's targets will be complete when all flying pieces have arrived.
  bool IsBoardActiveRectChange() const;
  /// Always returns false: events count for the regions of the board.
  bool ResponseFor(const PuzzleBlockInstance& block) const override;
  /// Returns the centre of each region, in the coordinates of the object that contains all boards.
  std::vector<Vector2> GetPositions() const;
  Vector2 GetPosition(const PuzzleBoardSubLevel& subLevel) const;
  /// Returns the centre of the last region.
  Vector2 GetLastPosition() const;
  Vector2 GetCurPosition() const;

  // ---- Collectibles of the region that is being played.
  bool CanDropCollect(int id) const;
  /// Records that the collectible with this ID has been created.
  void UesDrop(int id);
  /// Only records that a collectible has left the board. Ignores other types.
  void DropOut(GameTargetType targetType);
  /// True if this piece can still be counted for the region's target DropOut.
  bool CanSubLevelAddDropOut(PuzzleNodeInstance& node) const;
  /// Records that this piece has been counted for the region's target DropOut.
  void SublevelAddDropOut(PuzzleNodeInstance& node);

  // Counters by type. GeneratedType: pieces created so far. CurrentGeneratedType: pieces on the board now. TargetMax:
  // how many more pieces or layers may be created for a target.
  void AddNodeType(NodeType type);
  /// Only reduces the counter in GeneratedType.
  void TryRemoveNodeType(NodeType type);
  /// Only reduces the counter in CurrentGeneratedType.
  void RemoveCurrentNodeType(NodeType type);
  /// Returns how many pieces of this type have been created so far, including those that have popped.
  int GetNodeTypeCount(NodeType type) const;
  int GetCurrentNodeTypeCount(NodeType type) const;
  void PopulateTargetMax();
  /// Creates nothing: reduces the counter in TargetMax after a piece or layer was created.
  void GenerateTarget(GameTargetType type);
  /// Allows one more piece or layer for this target, because one has left the board without being counted.
  void AllowOneMoreTarget(GameTargetType type);
  bool CanGenerateTarget(GameTargetType type) const;
  PROPERTY int DefaultColorCount() const { return _defaultColorCount; }

  // ---- Random choices, with the seeded generator, and layers that pieces throw onto the board.
  BlockList GetRandomBareBlock(int count) const;
  PuzzleNodeInstance* GetRandNormalNode() const;
  /// Picks `count` random cells that will start with this piece, and removes them from `blocks`.
  static void GenerateRandomNode(BlockList& blocks, int count, NodeType type, NodeValue value, int hitPoint);
  /// Distributes the drop sets `ids` among the cells at random.
  static void ResetDropSetIds(const BlockList& blocks, std::vector<int> ids);
  void GenerateBlockPuzzleState(const PopableElementConfig& config, Ref<GamePuzzleNode> launcher,
                                const BlockList& blocks);
  /// Adds a layer to each piece in `nodes`. Without `nodes`, picks `count` pieces at random.
  void GenerateNodePuzzleState(PopableElementType type, int count, Ref<GamePuzzleNode> launcher,
                               const std::vector<PopableElementType>& excludedTypes, std::optional<NodeList> nodes,
                               float delay, float gap);
  NodeList FindNewNodePuzzleStateTargets(PopableElementType type, int count, Ref<GamePuzzleNode> launcher,
                                         const std::vector<PopableElementType>& excludedTypes) const;
  /// Returns all pieces to which this layer can be added. FindNewNodePuzzleStateTargets() chooses among them.
  NodeList GetNodePuzzleStateCandidates(PopableElementType type, Ref<GamePuzzleNode> launcher,
                                        const std::vector<PopableElementType>& excludedTypes) const;

  PROPERTY Always<PuzzleSceneInstance> Parent() const { return &*_parent; }
  PROPERTY GameLevelData* Data() const { return _data; }
  PROPERTY Always<PuzzleNodeHolder> NodeHolder() const { return _nodeHolder; }
  PROPERTY Always<PuzzleTargetHandler> TargetHandler() const { return _target; }
  PROPERTY Always<::PanStateManager> PanStateManager() const { return _panStateManager; }
  PROPERTY Always<WallPaperManager> WallManager() const { return _wallPaperManager; }
  PROPERTY Always<JigsawBoardManager> JigsawManager() const { return _jigsawBoardManager; }
  PROPERTY Always<PaintDropManager> PaintManager() const { return _paintDropManager; }
  PROPERTY Always<SpreadingIceManager> SpreadIceManager() const { return _spreadingIceManager; }
  PROPERTY Always<PopCornManager> PCornManager() const { return _popCornManager; }
  /// Returns the codes of these special pieces for analytics reports, separated by ";".
  static std::string ItemTypesToBAString(const std::vector<NodeType>& types);

  Ref<GamePuzzleBoard> BoardView;
  int Width = 0;
  int Height = 0;
  LevelData::InitSet InitProp;  // colours and their weights; adjusted to help the player after several failures
  LevelData::DropSet DropProp;
  LevelData::DropLimits Limits;
  Vector2 Offset;
  Table<NodeType, int> GeneratedType;
  Table<NodeType, int> CurrentGeneratedType;
  Table<GameTargetType, int> TargetMax;

 private:
  void BuildCells(PuzzleSceneInstance& scene, GameLevelData& boardData);
  void InitDefaultProp();
  /// Creates all regions of the board.
  void CreateSubLevel();
  void CreateView();
  void InitBlocks();
  /// Puts cherries and music boxes into random cells of their groups, and shuffles the contents of surprise boxes.
  void PlaceRandomNodes();
  void InitTeleport();
  void InitBlockDropPriority();
  void InitBlockStatus();
  void LoadBlockStatus(const SavedBoard& boardInfo);
  void AddBlockStatus(PuzzleBlockInstance& block, const std::vector<PopableElementConfig>& configs);
  void InitTarget();
  void LoadTarget(const SavedBoard& boardInfo);
  /// Creates the pieces of a new board, not only their views.
  void InitNodeView(bool useCommon, int boostLimit, bool usePreset);
  void LoadNodes(const SavedBoard& boardInfo);
  void InitNodeStatus();
  void InitPlaneDifficult();
  void PostInit();
  /// The second part of the setup, for a saved game.
  void PostInitWithPreset();
  void InitNodeExtraView();
  void ForEachNode(const BlockList& blocks, void (PuzzleNodeInstance::*step)());
  void PostInitBlockStatus();

  bool _isDuringFinalPop = false;
  Link<PuzzleSceneInstance> _parent;
  Link<GameLevelData> _data;
  std::vector<PuzzleBoardSubLevel*> _subLevelList;
  int _currentSubLevelIndex = 0;
  BlockList _blocks;
  int _defaultColorCount = 0;
  ::PanStateManager* _panStateManager;
  PuzzleNodeHolder* _nodeHolder;
  PuzzleTargetHandler* _target;
  WallPaperManager* _wallPaperManager;
  JigsawBoardManager* _jigsawBoardManager;
  SpreadingIceManager* _spreadingIceManager;
  PaintDropManager* _paintDropManager;
  PopCornManager* _popCornManager;
};
