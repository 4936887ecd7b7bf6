/*
 * Keeps a list of start point ids for each region, which can be edited and looked up by the
 * region's GUID.
 */
#include "home/story/paths/GamePathData.h"

std::vector<std::string> GamePathData::FindStartPosition(const std::string& regionGUID) const {
  auto last = std::ranges::find(RegionStartPointList.rbegin(), RegionStartPointList.rend(), regionGUID,
                                &RegionStartPoint::RegionGUID);
  return last == RegionStartPointList.rend() ? std::vector<std::string>() : last->StartPointList;
}

void GamePathData::AddStartPoint(const std::string& pointId, const std::string& regionGUID) {
  auto record = std::ranges::find(RegionStartPointList, regionGUID, &RegionStartPoint::RegionGUID);
  // A new region gets its record with the first point. After that, adding an id that is already
  // there changes nothing.
  if (record == RegionStartPointList.end())
    RegionStartPointList.push_back({regionGUID, {pointId}});
  else if (std::ranges::count(record->StartPointList, pointId) == 0)
    record->StartPointList.push_back(pointId);
}

void GamePathData::RemoveStartPoint(const std::string& pointId, const std::string& regionGUID) {
  auto record = std::ranges::find(RegionStartPointList, regionGUID, &RegionStartPoint::RegionGUID);
  // The record stays when its last point is removed; a look-up then gives an empty list, as for an
  // unknown region.
  if (record != RegionStartPointList.end()) std::erase(record->StartPointList, pointId);
}
