#pragma once
#include "config/CSVData.h"
#include "puzzle/elements/GameTargetType.h"
#include "puzzle/model/NodeType.h"
#include "puzzle/model/NodeValue.h"

class PuzzleNodeInstance;

/// Which piece stands for a target of a level. A target without a row has none.
class TargetToNodeTypeConfiguration {
 public:
  class TargetToNodeTypeConfigData : public TamberUtils::CSVData {
   public:
    void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                   const std::vector<std::string>& values) override;

    GameTargetType TargetType{};
    ::NodeType NodeType{};
    ::NodeValue NodeValue{};
    std::string TargetPicName;
  };

  static NodeType TargetToNodeType(GameTargetType type);
  static NodeValue TargetToNodeValue(GameTargetType type);
  static std::string TargetToPicName(GameTargetType type);
  /// What a piece counts for, whether the level asks for it or not.
  static GameTargetType GetTargetType(const PuzzleNodeInstance* node);
  /// A region that still asks for any special piece takes them all; else each counts for its own target.
  static GameTargetType TargetOfItem(GameTargetType own);
};
