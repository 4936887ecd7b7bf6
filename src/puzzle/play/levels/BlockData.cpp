#include "puzzle/play/levels/BlockData.h"

namespace LevelData {

void BlockData::Reset() { *this = {.NodeGroupID = NodeGroupID, .JigsawGroupId = JigsawGroupId}; }

void BlockData::Copy(const BlockData& other) {
  BlockData copy = other;
  copy.NodeGroupID = NodeGroupID;
  copy.TeleType = TeleType;
  copy.TeleGroup = TeleGroup;
  copy.TeleportInGroup = TeleportInGroup;
  copy.TeleportOutGroup = TeleportOutGroup;
  copy.JigsawGroupId = JigsawGroupId;
  *this = std::move(copy);
}

bool BlockData::HasPopStatusConfig(const PopableElementConfig& config) const {
  return std::ranges::count(BlockStatus, config);
}

}  // namespace LevelData
