#include "puzzle/elements/TargetToNodeTypeConfiguration.h"

#include "config/CSVReader.h"
#include "framework/SimpleSingleton.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

using Data = TargetToNodeTypeConfiguration::TargetToNodeTypeConfigData;

/// The table of targets, loaded at the first access. The key of each row is its target.
struct Targets : SimpleSingleton<Targets> {
  void Init() override {
    for (const auto& row : TamberUtils::CSVReader::ParseCSVFile<Data>("Config/Puzzle/TargetToNodeTypeConfig", 4))
      if (!Rows.Add(row->TargetType, row))
        Log::Error("A second row of the target {} is passed over", ToText(row->TargetType));
  }

  Table<GameTargetType, Shared<const Data>> Rows;
};

Shared<const Data> RowOf(GameTargetType type) { return Targets::Instance()->Rows.Get(type); }

/// The classes of these pieces report to their target themselves. So GetTargetType() returns None for these pieces.
/// Otherwise each piece would count twice.
constexpr NodeType SelfCountingPieces[] = {NodeType::Cross, NodeType::ColorRocket, NodeType::SubSnowMan,
                                           NodeType::SubBoulder};

bool RowMatchesNode(const Data& row, const PuzzleNodeInstance& node) {
  return NodeTypeHelper::NodeTypeEqual(row.NodeType, node.Type) &&
         (row.NodeValue == NodeValue::None || row.NodeValue == node.Value);
}

}  // namespace

void TargetToNodeTypeConfiguration::TargetToNodeTypeConfigData::ParseData(int64_t index, int fieldCount,
                                                                          const std::vector<std::string>& headers,
                                                                          const std::vector<std::string>& values) {
  CSVData::ParseData(index, fieldCount, headers, values);
  TargetType = ReadEnum<GameTargetType>("GameTargetType", headers, values);
  TargetPicName = ReadString("PicName", headers, values);
}

NodeType TargetToNodeTypeConfiguration::TargetToNodeType(GameTargetType type) {
  auto row = RowOf(type);
  return row ? row->NodeType : NodeType::None;
}

NodeValue TargetToNodeTypeConfiguration::TargetToNodeValue(GameTargetType type) {
  auto row = RowOf(type);
  return row ? row->NodeValue : NodeValue::None;
}

std::string TargetToNodeTypeConfiguration::TargetToPicName(GameTargetType type) {
  auto row = RowOf(type);
  return row ? row->TargetPicName : "";
}

GameTargetType TargetToNodeTypeConfiguration::AnyItemTargetOr(GameTargetType own) {
  Ref<PuzzleSceneInstance> scene = PuzzleGameMain::PuzzleScene();
  return scene && scene->GetRemainingTargetCount(GameTargetType::ItemAnyItem) > 0 ? GameTargetType::ItemAnyItem : own;
}

GameTargetType TargetToNodeTypeConfiguration::GetTargetType(const PuzzleNodeInstance* node) {
  if (std::ranges::count(SelfCountingPieces, node->Type)) return GameTargetType::None;
  for (const auto& [target, row] : Targets::Instance()->Rows)
    if (RowMatchesNode(*row, *node)) return node->IsItemNode() ? AnyItemTargetOr(target) : target;
  return GameTargetType::None;
}
