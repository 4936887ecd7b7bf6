#pragma once
#include "engine/core/Always.h"
#include "engine/core/Link.h"
#include "puzzle/model/board/PuzzleBlockLastPopInfoHolder.h"
#include "puzzle/model/layers/IPoppableList.h"
#include "puzzle/model/nodes/NodeKey.h"
#include "puzzle/play/drops/DroppingPriority.h"

class GameBlockGenerator;
class GamePuzzleBlock;
class GamePuzzleTelepotBlock;
class PuzzleBlockDropNodeFinder;
class PuzzleBlockNodeGenerator;
class PuzzleBoard;
namespace LevelData {
struct BlockData;
}

/// A cell of a board. PuzzleStatuses contains its layers. The cell itself is in this list, too, but it blocks nothing.
class PuzzleBlockInstance : public IPoppable {
 public:
  struct DropNeighbourBlock {
    PuzzleBlockInstance* Block = nullptr;
    PuzzleDir Dir = PuzzleDir::None;
    bool IsTelePot = false;
  };

  PuzzleBlockInstance(FastVector2Int coord, const LevelData::BlockData& blockData, PuzzleBoard& board);

  PROPERTY Always<PuzzleBoard> ParentBoard() const { return _parentBoard; }
  void BindBlockView(Ref<GamePuzzleBlock> view);
  PopableElementType PopableType() const override { return PopableElementType::Block; }
  /// Does nothing: only the layers of a cell and its piece can be hit, not the cell itself.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;

  // ---- State and contents.
  /// True if the cell is playable: neither a hole nor a generator.
  bool IsSceneBlock() const { return !InvalidBlock && !Generating; }
  /// True if the cell is playable but contains no piece.
  bool IsEmtpyBlock() const { return !StayingNode && IsSceneBlock(); }
  /// True if the cell is in the region that is being played.
  bool IsCurrentBlock() const { return _isCurrentBlock; }
  void MarkAsCurrentBlock(bool flag) { _isCurrentBlock = flag; }
  bool IsActiveSceneBlock() const { return IsSceneBlock() && _isCurrentBlock; }
  /// True if no piece can fall into or out of this cell. Locks are counted: each Lock(true) needs its own Lock(false).
  bool IsLocked() const { return _locks > 0; }
  void Lock(bool flag);
  bool IsInitSpecified() const;
  bool IsPresetGroup() const;
  bool CanColloctNow() const;
  bool IsWaterDropStayingBlock() const;
  bool IsFoodBagStayingBlock() const;
  bool IsJellyStayingBlock() const;
  bool IsWallPaperStayingBlock() const;
  bool IsJigsawBoardBlock() const;
  bool IsSpreadingIceBlock() const;
  /// True if the cell contains foam, not if foam can spread into it.
  bool CanSpreadFoam() const;

  // ---- True if every layer of the cell allows the action.
  bool CanAllStatuesDrop() const;
  bool CanAllPopableSwitch() const;
  bool CanAllStatusChangeKey() const;
  bool CanAllStatusCanMatch() const;
  bool CanAllStatusSpreadGrass() const;
  bool CanAllStatesPopNeighbour(const PuzzlePoppingMethod& popMethod) const;
  /// True if all layers allow a swap, and the cell is playable and in the region that is being played.
  bool CanAllStatuesSwitch() const;
  bool CanAllStatuesSwitch(PuzzleDir dir) const;
  /// True if this cell has no wall on that side. Ignores the walls of its neighbour.
  bool CanMoveInDir(PuzzleDir dir) const;
  /// True if a piece can move from this cell to `other`, its neighbour in direction `dir`.
  bool CanMoveInDir(const PuzzleBlockInstance& other, PuzzleDir dir) const;

  // ---- Neighbours. Lists of neighbours are in this order: down, left, up, right, then the diagonals.
  /// Returns null outside the board. Returns this cell itself if the direction has no offset, for example for None.
  PuzzleBlockInstance* GetCoordNeighbour(PuzzleDir dir) const;
  bool IsNeighbourBlock(const PuzzleBlockInstance& block) const;
  bool IsNeighbourBlockInExchangeGlove(const PuzzleBlockInstance& block) const;
  BlockList GetActiveNeighbours(bool bNeedReachable) const;
  BlockList GetActiveNeighboursInExchangeGlove() const;
  /// Returns only direct neighbours, not the whole connected area.
  BlockList GetNeighbourSameTypeBlocks(const Callback<bool(PuzzleBlockInstance*)>& isSame) const;

  // ---- The piece in the cell.
  void Stay(PuzzleNodeInstance& node);
  void Leave();
  /// Empties the cell if it contains `node`. Doesn't change node->StayingBlock.
  void Leave(const PuzzleNodeInstance* node);
  /// Creates a piece and its view, but doesn't put the piece into the cell. Returns null if there is no key, or no
  /// class for this type of piece.
  PuzzleNodeInstance* GenerateSpecificNode(const std::optional<NodeKey>& key);
  /// Does nothing if the cell contains a piece, unless `key.Force` is set.
  void TryGenerateNode(const NodeKey& key, bool disappearSilently);
  /// Replaces the piece in the cell. The old piece counts for its target unless `disappearSilencely` is set. Returns
  /// the piece that is in the cell afterwards.
  PuzzleNodeInstance* ExecuteKey(NodeKey key, bool disappearSilencely);
  PuzzleNodeInstance* GenerateStartUpNode(const std::vector<NodeInitProp>& notAcceptablePropList,
                                          const PlacedColours* placedNodeDic);
  /// Creates a piece, but doesn't put it into the cell.
  PuzzleNodeInstance* GenerateNewNode(const std::vector<NodeInitProp>& notAcceptablePropList);
  /// Returns the piece in the cell. For a generator, creates a new piece, and returns this piece until it has entered
  /// the board. Returns null if the cell is empty or the generator can't create a piece at the moment.
  PuzzleNodeInstance* GetNodeInOrGenerate();

  // ---- Gravity.
  /// Looks for a piece that can fall into this cell. Doesn't update the cell's own piece or its layers.
  void UpdateBlock(float deltaTime);
  /// Stores that a teleport connects this cell with `block`.
  void AddLogicNeighbour(PuzzleBlockInstance& block, PuzzleDir dir);
  /// If `dir` is the direction of a teleport, returns the cell at its other end, otherwise null.
  PuzzleBlockInstance* GetDropLogicNeighbourBlock(PuzzleDir dir) const;
  /// If `dir` is the direction of a teleport, returns the cell at its other end, otherwise the neighbour on the grid.
  PuzzleBlockInstance* GetDropLogicNeighbour(PuzzleDir dir) const;
  DropNeighbourBlock GetDropNeighbourBlock(PuzzleDir dir) const;
  /// The directions in which pieces fall from this cell into its neighbours, highest priority first.
  PROPERTY const std::vector<DroppingPriority>& DropOutPriority() const;
  /// Adds this cell to the DropOutPriority() of its neighbours. Call this for all cells before SortPriority().
  void InitDropOutPriority();
  void SortPriority();
  /// True if a piece can fall out of `source`, now or later. Checks neither walls nor this cell.
  bool CanDropFrom(const PuzzleBlockInstance* source, DropPriorityType priority) const;
  /// True if this cell is playable, empty and not locked. Ignores walls and both arguments.
  bool CanBeDroppedInto(const PuzzleNodeInstance& node, PuzzleDir from) const;
  bool CanPassBlock(const PuzzleNodeInstance& node, PuzzleDir from) const;
  /// Returns the side of the exit cell on which pieces appear: Up if they then fall down.
  PuzzleDir GetTeleportOutDir() const;
  /// Returns the direction in which pieces move into the teleport: Down if they fall down.
  PuzzleDir GetTeleportInDir() const;
  /// Returns the cells through which a piece would fall from `start`, at most 100. The path only leads through
  /// `allowed` cells. If `bSkipNodeCheck` is false, the result only contains cells with a piece that special pieces can
  /// hit. If `bNoLow` is true, the path stops at walls, and doesn't lead sideways around a wall or a hole.
  static BlockList GetDropPath(PuzzleBlockInstance& start, const BlockList& allowed, bool bSkipNodeCheck, bool bNoLow);

  static inline const std::vector<PuzzleDir> Dir = {PuzzleDir::Down,   PuzzleDir::Left,     PuzzleDir::Up,
                                                    PuzzleDir::Right,  PuzzleDir::DownLeft, PuzzleDir::DownRight,
                                                    PuzzleDir::UpLeft, PuzzleDir::UpRight};

  const FastVector2Int Coord;
  int Index;
  bool Generating = false;   // outside the play area; creates the pieces that fall into the board
  bool InvalidBlock = true;  // a hole in the board
  bool CanShuffleBlock = true;
  bool CanBecomePCorn = true;
  bool IsBoosterSkip = true;
  bool CanDropCollect = false;  // collectibles leave the board when they reach this cell
  // Ids from the level data; see LevelData::BlockData. -1 means none.
  int PresetGroupID = -1;
  int BlockGroupID = -1;
  int EffectState = -1;
  int WindGroupID = -1;
  int JigsawBoardID = -1;
  int TeleportInID = -1;
  int TeleportOutID = -1;
  std::vector<PopableElementConfig> blockStatusList;  // layers that the cell and its piece have at the start

  Link<PuzzleNodeInstance> StayingNode;
  IPoppableList PuzzleStatuses;
  PuzzleBlockLastPopInfoHolder LastPopInfo;
  PuzzleBlockDropNodeFinder* DropNodeFinder;
  PuzzleBlockNodeGenerator* NodeGenerator;
  Ref<GamePuzzleBlock> SceneBlock;
  Ref<GamePuzzleTelepotBlock> TeleportBlock;
  Ref<GameBlockGenerator> GeneratorBlock;

 private:
  void ResetWithData(const LevelData::BlockData& blockData);
  void InitTeleport(const LevelData::BlockData& blockData);
  bool CanMoveDiagonally(const PuzzleBlockInstance& other, PuzzleDir dir) const;

  PuzzleBoard* _parentBoard;
  std::vector<DropNeighbourBlock> mDropLogicNeighbourBlocks;
  int _locks = 0;
  bool _isCurrentBlock = false;
};
