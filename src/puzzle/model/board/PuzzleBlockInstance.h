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

/// A cell of a board. It is the bottom layer of its own stack, and as such blocks nothing.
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
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;

  // What it is and holds.
  /// Neither a hole nor a generator.
  bool IsSceneBlock() const { return !InvalidBlock && !Generating; }
  bool IsEmtpyBlock() const { return !StayingNode && IsSceneBlock(); }
  /// In the region that is being played.
  bool IsCurrentBlock() const { return _isCurrentBlock; }
  void MarkAsCurrentBlock(bool flag) { _isCurrentBlock = flag; }
  bool IsActiveSceneBlock() const { return IsSceneBlock() && _isCurrentBlock; }
  /// Locks are counted: each needs its own unlock. Nothing falls into or out of a locked cell.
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
  bool CanSpreadFoam() const;

  // What all its layers allow.
  bool CanAllStatuesDrop() const;
  bool CanAllPopableSwitch() const;
  bool CanAllStatusChangeKey() const;
  bool CanAllStatusCanMatch() const;
  bool CanAllStatusSpreadGrass() const;
  bool CanAllStatesPopNeighbour(const PuzzlePoppingMethod& popMethod) const;
  bool CanAllStatuesSwitch() const;
  bool CanAllStatuesSwitch(PuzzleDir dir) const;
  /// No wall of its own stands on that side.
  bool CanMoveInDir(PuzzleDir dir) const;
  /// Whether a piece can pass between it and the other cell, which lies in that direction.
  bool CanMoveInDir(const PuzzleBlockInstance& other, PuzzleDir dir) const;

  // Neighbours; lists go down, left, up, right, then the diagonals.
  /// None outside the board; the cell itself for a direction without an offset.
  PuzzleBlockInstance* GetCoordNeighbour(PuzzleDir dir) const;
  bool IsNeighbourBlock(const PuzzleBlockInstance& block) const;
  bool IsNeighbourBlockInExchangeGlove(const PuzzleBlockInstance& block) const;
  BlockList GetActiveNeighbours(bool bNeedReachable) const;
  BlockList GetActiveNeighboursInExchangeGlove() const;
  BlockList GetNeighbourSameTypeBlocks(const Callback<bool(PuzzleBlockInstance*)>& isSame) const;

  // Its piece.
  void Stay(PuzzleNodeInstance& node);
  void Leave();
  /// Only if that piece stands here; it keeps its StayingBlock.
  void Leave(const PuzzleNodeInstance* node);
  /// With its view, but not put into the cell. None for no key and for a type without a kind.
  PuzzleNodeInstance* GenerateSpecificNode(const std::optional<NodeKey>& key);
  void TryGenerateNode(const NodeKey& key, bool disappearSilently);
  /// Replaces the piece, which counts for its target unless it goes silently. Gives who stands here afterwards.
  PuzzleNodeInstance* ExecuteKey(NodeKey key, bool disappearSilencely);
  PuzzleNodeInstance* GenerateStartUpNode(const std::vector<NodeInitProp>& notAcceptablePropList,
                                          const PlacedColours* placedNodeDic);
  PuzzleNodeInstance* GenerateNewNode(const std::vector<NodeInitProp>& propList);
  /// A generator answers with the same new piece until that has entered the board, and with none when it is dry.
  PuzzleNodeInstance* GetNodeInOrGenerate();

  // Gravity.
  void UpdateBlock(float deltaTime);
  void AddLogicNeighbour(PuzzleBlockInstance& block, PuzzleDir dir);
  /// The other end of a teleport, or none.
  PuzzleBlockInstance* GetDropLogicNeighbourBlock(PuzzleDir dir) const;
  /// That, or else the neighbour on the grid.
  PuzzleBlockInstance* GetDropLogicNeighbour(PuzzleDir dir) const;
  DropNeighbourBlock GetDropNeighbourBlock(PuzzleDir dir) const;
  PROPERTY const std::vector<DroppingPriority>& DropOutPriority() const;
  void InitDropOutPriority();
  void SortPriority();
  bool CanDropFrom(const PuzzleBlockInstance* source, DropPriorityType priority) const;
  bool CanBeDroppedInto(const PuzzleNodeInstance& node, PuzzleDir from) const;
  bool CanPassBlock(const PuzzleNodeInstance& node, PuzzleDir from) const;
  PuzzleDir GetTeleportOutDir() const;
  PuzzleDir GetTeleportInDir() const;
  /// The cells that a piece would fall through from the start, at most 100.
  static BlockList GetDropPath(PuzzleBlockInstance& start, const BlockList& allowed, bool bSkipNodeCheck, bool bNoLow);

  static inline const std::vector<PuzzleDir> Dir = {PuzzleDir::Down,   PuzzleDir::Left,     PuzzleDir::Up,
                                                    PuzzleDir::Right,  PuzzleDir::DownLeft, PuzzleDir::DownRight,
                                                    PuzzleDir::UpLeft, PuzzleDir::UpRight};

  const FastVector2Int Coord;
  int Index;
  bool Generating = false;   // outside the play area; makes pieces for those who pull from it
  bool InvalidBlock = true;  // a hole
  bool CanShuffleBlock = true;
  bool CanBecomePCorn = true;
  bool IsBoosterSkip = true;
  bool CanDropCollect = false;  // collectibles leave the board here
  // -1 is none.
  int PresetGroupID = -1;
  int BlockGroupID = -1;
  int EffectState = -1;
  int WindGroupID = -1;
  int JigsawBoardID = -1;
  int TeleportInID = -1;
  int TeleportOutID = -1;
  std::vector<PopableElementConfig> blockStatusList;  // the layers that it and its piece start with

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
