#pragma once
#include "framework/Singleton.h"

// TODO: the named points of the home, and the mesh on which persons walk.
class PathManager : public MarlowFramework::Singleton<PathManager> {
 public:
  struct Point {
    Vector3 position;
  };
  void Init() {}
  void OnEnterConstructScene() {}
  void SetEnable(bool) {}
  void SendMessageUpdateNavMesh(bool) {}
  std::optional<Point> FindPointNode(const std::string&) const { return {}; }
  std::vector<Vector3> FindStartPosition(const std::string&) const { return {}; }
};
