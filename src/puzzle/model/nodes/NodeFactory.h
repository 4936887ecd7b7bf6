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

/// Creates pieces from NodeKeys. Has its own seeded random generator, whose state is saved with a level.
class NodeFactory {
 public:
  static constexpr const char* PROP_FILE_PATH = "Puzzle/Config/BasicNodeProp";

  static void InitState(uint32_t seed, uint32_t lastValue);
  /// Returns the state of the random generator.
  static Puzzle::RandomInfo GetRandomState();

  /// Creates a piece without a view, and doesn't put it into a cell. Returns null if there is no class for this type of
  /// piece.
  static Link<PuzzleNodeInstance> CreateNodeInstance(const NodeKey& key, PuzzleBlockInstance& block,
                                                     const BlockList& subBlocks = {});
  /// True for large pieces. They cover several cells, and can only be created from the parts in these cells.
  static bool NeedsParts(NodeType type);
  /// Returns the name of the prefab for the piece's view.
  static std::string LoadNode(const NodeInitProp& prop);
  /// Returns the name of the picture that a generator shows for this piece in its box.
  static std::string LoadDropNode(const NodeInitProp& prop);
  /// Returns the rules for this type of piece. If the type is missing in the configuration, logs an error and returns
  /// rules that allow nothing.
  static NodeBasicProp GetNodeBasicProp(NodeType type);
  /// Picks a random entry by weight, or returns null if no entry is allowed. Always draws exactly one random number. If
  /// `placedNodeDic` is given, colours that are rare on the board become more likely.
  static const LevelData::DropProp* GetRandomProp(const std::vector<LevelData::DropProp>& propList,
                                                  const std::vector<NodeInitProp>& notAcceptablePropList = {},
                                                  const PlacedColours* placedNodeDic = nullptr,
                                                  bool bUseDynamic = false);
  /// Picks a random colour by weight, or returns None if no colour is allowed.
  static NodeValue GetRandomValue(const std::vector<NodeInitProp>& notAccept,
                                  const std::vector<LevelData::DropProp>& dropPropList);
  /// Replaces the piece in the cell with a random special piece. Used in the bonus round after a win, which turns the
  /// remaining moves into special pieces.
  static void CreateItemFromNormal(PuzzleBlockInstance& bi);

 private:
  static inline LCG _randomGenerator;
};
