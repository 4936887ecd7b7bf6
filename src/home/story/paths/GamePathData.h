#pragma once
#include "engine/core/DataAsset.h"
#include "home/scene/regions/RegionStartPoint.h"

/// The start points of all regions.
class GamePathData : public DataAsset {
 public:
  /// Identifiers of the path graph; of a region that is listed twice, the later ones.
  std::vector<std::string> FindStartPosition(const std::string& regionGUID) const;
  /// Nothing to prepare: the list is read as it is.
  void CheckInitialize() {}
  void AddStartPoint(const std::string& pointId, const std::string& regionGUID);
  void RemoveStartPoint(const std::string& pointId, const std::string& regionGUID);

  std::vector<RegionStartPoint> RegionStartPointList;
};
