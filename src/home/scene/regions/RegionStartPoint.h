#pragma once

/// The path points of a region where the main actor can stand when the player enters the home scene.
class RegionStartPoint {
 public:
  std::string RegionGUID;
  std::vector<std::string> StartPointList;
};
