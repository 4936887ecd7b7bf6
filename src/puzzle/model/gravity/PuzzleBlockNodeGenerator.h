#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/nodes/NodeKey.h"

class IGenerator;
namespace LevelData {
struct BlockData;
struct DropSet;
struct DropSetConfig;
struct InitSet;
}  // namespace LevelData

/// Decides which pieces are created in a cell: the piece at the start of the level and, if the cell is a generator, all
/// later ones.
class PuzzleBlockNodeGenerator : public Tracked {
 public:
  /// `dropSet` and `initSet` are members of the board, and must exist as long as this object.
  void Init(PuzzleBlockInstance& block, const LevelData::DropSet& dropSet, const LevelData::InitSet& initSet,
            const LevelData::BlockData& blockData);
  PROPERTY PuzzleBlockInstance* OwnerBlock() const { return _ownerBlock; }
  PROPERTY const NodeInitProp& InitProp() const { return _initProp; }
  /// Returns the drop set of this cell: the list in the level data from which new pieces are chosen. Returns null if
  /// the level has no drop set with the cell's id.
  PROPERTY const LevelData::DropSetConfig* DropConfig() const { return _dropConfig; }
  /// Changes the piece with which the cell starts. A negative `hitPoint` keeps the old hit points.
  void ResetInitProp(NodeType type, NodeValue value, int hitPoint);
  void ResetDropSetId(int id);
  bool IsInitSpecified() const;
  /// True if the cell starts with the random colour of its preset group.
  bool IsPresetGroup() const;
  bool IsInitDiscolorBall() const;
  bool IsInitJigsawPiece() const;

  /// Returns the key of a new piece, or nothing if none can be created. In that case the random generators of
  /// TesselRandom and NodeFactory are reset to their previous states, because the cell asks again in every frame.
  std::optional<NodeKey> GenerateNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList);
  std::optional<NodeKey> GenerateStartUpNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList, bool derive,
                                                const PlacedColours* placedNodeDic);
  std::optional<NodeKey> GenerateDefaultNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList,
                                                const PlacedColours* placedNodeDic, bool bUseDynamic);
  std::vector<NodeInitProp> GetHighlightTypes() const;
  bool ShouldGenerateDropCollect(int id) const;
  /// Records that the collectible with this ID has been created.
  void UseDrop(int id);
  /// Returns the paths on which pieces fall from this generator, one for each neighbour that it feeds with priority
  /// High.
  std::vector<BlockList> GetAllBlocksUnderGenerator() const;

  // The piece that has been created but has not entered the board yet.
  bool HavePendingNode() const { return _pendingNode; }
  PuzzleNodeInstance* GetPendingNode() const { return _pendingNode; }
  void PushPendingNode(PuzzleNodeInstance& node);
  PuzzleNodeInstance* PopPendingNode();

 private:
  std::optional<NodeKey> PickNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList);

  int _dropSetID = -1;  // -1: uses the colours of the board
  Link<const LevelData::DropSet> _dropSet;
  const LevelData::DropSetConfig* _dropConfig = nullptr;
  Shared<IGenerator> generator;
  Link<const LevelData::InitSet> _defaultDropConfig;
  NodeInitProp _initProp;
  Link<PuzzleBlockInstance> _ownerBlock;
  Link<PuzzleNodeInstance> _pendingNode;
  bool _missingSetLogged = false;
};
