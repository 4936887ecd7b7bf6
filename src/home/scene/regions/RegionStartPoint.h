#pragma once

/// The path points of a region at which the main character may stand when the home opens.
class RegionStartPoint {
 public:
  std::string RegionGUID;
  std::vector<std::string> StartPointList;
};
