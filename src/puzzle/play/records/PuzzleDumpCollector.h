#pragma once
#include "puzzle/model/nodes/NodeKey.h"
#include "puzzle/play/levels/LevelTarget.h"

namespace Puzzle {
class BlockInfo;
class SubRegionInfo;
}  // namespace Puzzle

/// Between a running level and its saves.
class PuzzleDumpCollector {
 public:
  static std::vector<PopableElementConfig> RecoverBlockStatus(const Puzzle::BlockInfo& info);
  /// None for an empty cell.
  static std::optional<NodeKey> RecoverNode(const Puzzle::BlockInfo& info);
  static std::vector<LevelData::LevelTarget> RecoverTargets(const Puzzle::SubRegionInfo& info);
};
