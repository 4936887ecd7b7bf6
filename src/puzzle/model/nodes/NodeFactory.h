#pragma once
#include "framework/random/LCG.h"
#include "puzzle/model/nodes/NodeBasicProp.h"
#include "puzzle/model/nodes/NodeKey.h"

namespace LevelData {
struct DropProp;
}
namespace Puzzle {
class RandomInfo;
}

/// Makes pieces from keys. It draws from a seeded generator of its own, which is saved with a level.
class NodeFactory {
 public:
  static constexpr const char* PROP_FILE_PATH = "Puzzle/Config/BasicNodeProp";

  static void InitState(uint32_t seed, uint32_t lastValue);
  static Puzzle::RandomInfo GetRandomState();

  /// None for a type without a kind. The piece has no view yet and stands nowhere.
  static Link<PuzzleNodeInstance> CreateNodeInstance(const NodeKey& key, PuzzleBlockInstance& block,
                                                     const BlockList& subBlocks = {});
  /// It stands over parts in several cells, and cannot be made without them.
  static bool NeedsParts(NodeType type);
  /// The name of its view's template.
  static std::string LoadNode(const NodeInitProp& prop);
  /// The name of the picture that a generator's box shows for it.
  static std::string LoadDropNode(const NodeInitProp& prop);
  /// A type without a row is logged and gets one that allows nothing.
  static NodeBasicProp GetNodeBasicProp(NodeType type);
  /// One draw by weight, also when nothing can be drawn: none then. Placed colours steer towards an even board.
  static const LevelData::DropProp* GetRandomProp(const std::vector<LevelData::DropProp>& propList,
                                                  const std::vector<NodeInitProp>& notAcceptablePropList = {},
                                                  const PlacedColours* placedNodeDic = nullptr,
                                                  bool bUseDynamic = false);
  /// The colour of such a draw, or none.
  static NodeValue GetRandomValue(const std::vector<NodeInitProp>& notAccept,
                                  const std::vector<LevelData::DropProp>& dropPropList);
  /// The last bonus turns the cell's piece into a special one.
  static void CreateItemFromNormal(PuzzleBlockInstance& bi);

 private:
  static void LoadNodeBasicProp();

  static inline Table<NodeType, NodeBasicProp> _nodeBasicPropDic;
  static inline LCG _randomGenerator;
};
