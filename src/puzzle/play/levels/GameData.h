#pragma once
#include "engine/core/DataAsset.h"
#include "puzzle/play/levels/GameLevelData.h"

/// The data of a level. All plays of the level share this asset, so code may only change the fields that each start of
/// the level sets again.
class GameData : public DataAsset {
 public:
  /// Returns the targets of all regions, with one entry per type.
  std::vector<LevelData::LevelTarget> GetTargets() const;
  /// Removes invalid entries and logs them. Returns false, and logs an error, if the level still can't be played.
  bool TrySanitize();

  std::vector<GameLevelData> Boards;  // in the order in which they are played
  std::string AssetName;
  std::vector<LevelData::LevelTarget> Targets;  // targets of the whole level; the regions have further ones
  int LevelId = -1;
  int MoveStep = 0;
  std::string BackGroundPath;
  bool IsNormalDropLevel = true;  // if false, the wind effect shows which way pieces fall
  std::vector<NodeType> ExtraNodeType;
  std::vector<PopableElementType> ExtraPopableType;
  int LaunchWaterDropCount = 3;
  int ComplementDropCollectCount = 3;

  // Set at each start of the level.
  int LeftStep = 0;
  bool UseCommonControl = false;
  int BoostLimit = 0;
};
