#include "home/story/paths/PersonMoveHelper.h"

#include "home/scene/regions/RegionManager.h"
#include "home/story/paths/PathManager.h"

Vector3 PersonMoveHelper::TransPosition(Vector3 position) {
  return {position.x, position.y, RegionManager::CaculateZ(position)};
}

Vector3 PersonMoveHelper::TransToNavPosition(Vector3 position) {
  return {position.x, position.y, PathManager::NAVMESH_PLANE_ZValue};
}

Vector3 PersonMoveHelper::TransToNavDirection(Vector3 direction) { return {direction.x, direction.y, 0}; }
