#pragma once
#include "engine/core/DataAsset.h"
#include "home/scene/regions/RegionStartPoint.h"

/// The start points of all regions: positions where the main actor can stand when the home scene opens.
class GamePathData : public DataAsset {
 public:
  /// Returns ids of points in the path graph. If the region is in the list twice, the last entry counts.
  std::vector<std::string> FindStartPosition(const std::string& regionGUID) const;
  /// Does nothing.
  void CheckInitialize() {}
  void AddStartPoint(const std::string& pointId, const std::string& regionGUID);
  void RemoveStartPoint(const std::string& pointId, const std::string& regionGUID);

  std::vector<RegionStartPoint> RegionStartPointList;
};
