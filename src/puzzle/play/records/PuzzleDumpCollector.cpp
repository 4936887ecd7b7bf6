#include "puzzle/play/records/PuzzleDumpCollector.h"

#include "PuzzleDumpInfo.pb.h"

std::vector<PopableElementConfig> PuzzleDumpCollector::RecoverBlockStatus(const Puzzle::BlockInfo& info) {
  std::vector<PopableElementConfig> layers;
  if (info.grassstate() == 1) layers.push_back({PopableElementType::Grass, 1});
  if (info.chainstate() > 0) layers.push_back({PopableElementType::Chain, info.chainstate()});
  if (info.icestate() > 0) layers.push_back({PopableElementType::Ice, info.icestate()});
  if (info.hiddenicestate() != 0) layers.push_back({PopableElementType::Hidden, info.hiddenicestate() - 1});
  if (info.wallpaperstate() > 0) layers.push_back({PopableElementType::WallPaper, 1});
  return layers;
}

std::optional<NodeKey> PuzzleDumpCollector::RecoverNode(const Puzzle::BlockInfo& info) {
  auto type = static_cast<NodeType>(info.nodetypevalue() >> 4);
  if (type == NodeType::None) return std::nullopt;
  NodeKey key(NodeInitProp(type, static_cast<NodeValue>((info.nodetypevalue() & 15) - 1), info.nodehitpoint()));
  key.Force = true;
  return key;
}

std::vector<LevelData::LevelTarget> PuzzleDumpCollector::RecoverTargets(const Puzzle::SubRegionInfo& info) {
  std::vector<LevelData::LevelTarget> targets;
  for (const auto& target : info.lefttargets())
    targets.push_back({static_cast<GameTargetType>(target.targettype()), target.targetcount()});
  return targets;
}
