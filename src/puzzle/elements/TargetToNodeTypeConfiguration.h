#pragma once
#include "config/CSVData.h"
#include "puzzle/elements/GameTargetType.h"
#include "puzzle/model/NodeType.h"
#include "puzzle/model/NodeValue.h"

class PuzzleNodeInstance;

/// The piece and the picture that belong to each target of a level. A target that is missing in the table has no piece.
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
  /// Returns the target for which a piece counts, even if the current level doesn't have this target.
  static GameTargetType GetTargetType(const PuzzleNodeInstance* node);
  /// Returns ItemAnyItem as long as the region that is being played has an unfinished target for special pieces of any
  /// kind. Otherwise returns `own`.
  static GameTargetType AnyItemTargetOr(GameTargetType own);
};
