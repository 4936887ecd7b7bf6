#include "puzzle/elements/TargetToNodeTypeConfiguration.h"

#include "config/CSVReader.h"
#include "framework/SimpleSingleton.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

using Data = TargetToNodeTypeConfiguration::TargetToNodeTypeConfigData;

/// Read at the first question.
struct Targets : SimpleSingleton<Targets> {
  void Init() override {
    for (const auto& row : TamberUtils::CSVReader::ParseCSVFile<Data>("Config/Puzzle/TargetToNodeTypeConfig", 4))
      if (!Rows.Add(row->TargetType, row))
        Log::Error("A second row of the target {} is passed over", ToText(row->TargetType));
  }

  Table<GameTargetType, Shared<const Data>> Rows;
};

Shared<const Data> RowOf(GameTargetType type) { return Targets::Instance()->Rows.Get(type); }

GameTargetType TargetOfColour(NodeValue colour) {
  switch (colour) {
    case NodeValue::Blue:
      return GameTargetType::Blue;
    case NodeValue::Green:
      return GameTargetType::Green;
    case NodeValue::Cyan:
      return GameTargetType::Cyan;
    case NodeValue::Red:
      return GameTargetType::Red;
    case NodeValue::Yellow:
      return GameTargetType::Yellow;
    case NodeValue::Purple:
      return GameTargetType::Purple;
    default:
      return GameTargetType::None;
  }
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

GameTargetType TargetToNodeTypeConfiguration::TargetOfItem(GameTargetType own) {
  Ref<PuzzleSceneInstance> scene = PuzzleGameMain::PuzzleScene();
  return scene && scene->GetCurrentTargetCount(GameTargetType::ItemAnyItem) > 0 ? GameTargetType::ItemAnyItem : own;
}

GameTargetType TargetToNodeTypeConfiguration::GetTargetType(const PuzzleNodeInstance* node) {
  switch (node->Type) {
    case NodeType::Normal:
      return TargetOfColour(node->Value);
    case NodeType::H1:
    case NodeType::V1:
      return TargetOfItem(GameTargetType::ItemHV);
    case NodeType::Area3:
      return TargetOfItem(GameTargetType::ItemArea);
    case NodeType::All:
      return TargetOfItem(GameTargetType::ItemAll);
    case NodeType::DropCollect:
      return GameTargetType::DropCollect;
    case NodeType::LockedNone:
      return GameTargetType::Cake;
    case NodeType::PropBlocker:
      return GameTargetType::PropBlocker;
    case NodeType::Foam:
      return GameTargetType::Foam;
    case NodeType::Nut:
      return GameTargetType::Nut;
    case NodeType::DogRock:
      return GameTargetType::DogRock;
    case NodeType::Cherry:
      return GameTargetType::Cherry;
    case NodeType::Paint:
      return GameTargetType::Paint;
    case NodeType::MusicBox:
      return GameTargetType::MusicBox;
    case NodeType::PCornPiece:
      return GameTargetType::PopCorn;
    case NodeType::DiscolorBall:
      return GameTargetType::DiscolorBall;
    default:
      return GameTargetType::None;
  }
}
