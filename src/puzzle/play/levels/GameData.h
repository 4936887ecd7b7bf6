#pragma once
#include "engine/core/DataAsset.h"
#include "puzzle/play/levels/GameLevelData.h"

/// A level. One asset serves all its plays, so play changes nothing in it but what each start writes anew.
class GameData : public DataAsset {
 public:
  /// Those of all regions, one entry a kind.
  std::vector<LevelData::LevelTarget> GetTargets() const;
  /// Leaves out what does not fit. False, with a log line, when that is not enough.
  bool MakeFit();

  std::vector<GameLevelData> Boards;  // in the order of play
  std::string AssetName;
  std::vector<LevelData::LevelTarget> Targets;  // beside those of the regions
  int LevelId = -1;
  int MoveStep = 0;
  std::string BackGroundPath;
  bool IsNormalDropLevel = true;  // without it, wind shows which way pieces fall
  std::vector<NodeType> ExtraNodeType;
  std::vector<PopableElementType> ExtraPopableType;
  int LaunchWaterDropCount = 3;
  int ComplementDropCollectCount = 3;

  // Written at each start.
  int LeftStep = 0;
  bool UseCommonControl = false;
  int BoostLimit = 0;
};
