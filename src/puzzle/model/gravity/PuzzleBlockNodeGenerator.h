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

/// Says which pieces one cell makes: the one that it starts with, and a generator's refill.
class PuzzleBlockNodeGenerator : public Tracked {
 public:
  /// The two sets are the board's.
  void Init(PuzzleBlockInstance& block, const LevelData::DropSet& dropSet, const LevelData::InitSet& initSet,
            const LevelData::BlockData& blockData);
  PROPERTY PuzzleBlockInstance* OwnerBlock() const { return _ownerBlock; }
  PROPERTY const NodeInitProp& InitProp() const { return _initProp; }
  /// None when its id names no set.
  PROPERTY const LevelData::DropSetConfig* DropConfig() const { return _dropConfig; }
  /// Negative hit points keep the old ones.
  void ResetInitProp(NodeType type, NodeValue value, int hitPoint);
  void ResetDropSetId(int id);
  bool IsInitSpecified() const;
  bool IsPresetGroup() const;
  bool IsInitDiscolorBall() const;
  bool IsInitJigsawPiece() const;

  /// A try without a key leaves both seeded generators as they were: the cell asks again every frame.
  std::optional<NodeKey> GenerateNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList);
  std::optional<NodeKey> GenerateStartUpNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList, bool derive,
                                                const PlacedColours* placedNodeDic);
  std::optional<NodeKey> GenerateDefaultNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList,
                                                const PlacedColours* placedNodeDic, bool bUseDynamic);
  std::vector<NodeInitProp> GetHighlightTypes() const;
  bool ShouldGenerateDropCollect(int id) const;
  void UseDrop(int id);
  /// The drop path of each line that it feeds straight.
  std::vector<BlockList> GetAllBlocksUnderGenerator() const;

  // The piece that it has made and that has not entered the board yet.
  bool HavePendingNode() const { return _pendingNode; }
  PuzzleNodeInstance* GetPendingNode() const { return _pendingNode; }
  void PushPendingNode(PuzzleNodeInstance& node);
  PuzzleNodeInstance* PopPendingNode();

 private:
  std::optional<NodeKey> DrawNodeKey(const std::vector<NodeInitProp>& notAcceptablePropList);

  int _dropSetID = -1;  // -1: the board's colours
  Link<const LevelData::DropSet> _dropSet;
  const LevelData::DropSetConfig* _dropConfig = nullptr;
  Shared<IGenerator> generator;
  Link<const LevelData::InitSet> _defaultDropConfig;
  NodeInitProp _initProp;
  Link<PuzzleBlockInstance> _ownerBlock;
  Link<PuzzleNodeInstance> _pendingNode;
  bool _missingSetLogged = false;
};
