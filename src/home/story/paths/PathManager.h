#pragma once
#include "engine/world/PointGraph.h"
#include "framework/Singleton.h"

class GamePathData;

namespace Tessel::Construct {

/// The named points of the home and the start points of its regions. They aren't used for path finding, which works on
/// the navigation mesh.
class PathManager : public MarlowFramework::Singleton<PathManager> {
 public:
  static constexpr const char* STEAM_FILE_PATH = "ConfigX/UserPathData.bytes";
  static constexpr const char* GAME_PATH_DATA_PATH = "Assets/AssetConstruct/Resources/Configure/path_gameplay.asset";
  static constexpr const char* NAVMESH_PREFAB = "Prefabs/NavMesh";
  static constexpr float NAVMESH_PLANE_ZValue = 276.6f;

  void Init();
  void LoadPathData();
  void ReloadPathData();
  /// Activates or deactivates the manager's object. Path finding continues to work.
  void SetEnable(bool enable);
  /// Does nothing.
  void CheatTool();
  // Debug drawing for an editor. Does nothing in the game.
  void ShowGizmosLine(Vector3, Vector3, Colour) {}
  void HideGizmosLine() {}

  Shared<PointGraph> FindPointGraph() const;
  PROPERTY Shared<PointGraph> PathPointGraph() const;
  /// Returns the point with this name, for example "Lobby:sofa".
  std::optional<GraphPoint> FindPointNode(const std::string& guid) const;
  /// Only marks the point. Persons can still walk there, because path finding doesn't use the points.
  void SetPointWalkable(const std::string& guid, bool isWalkable);
  std::vector<Vector3> FindStartPosition(const std::string& regionGUID) const;

  /// Returns the z coordinate of the navigation mesh.
  float GetNavMeshSurfacePos() const;
  void OnEnterConstructScene();
  void EnterConstructInitNavMesh();
  /// Updates the navigation mesh of all regions. Does nothing before the player has entered the home scene for the
  /// first time.
  void SendMessageUpdateNavMesh(bool immediateUpdate);

  Asset<GamePathData> gamePathData;

 private:
  Shared<PointGraph> _pointGraph;
  Ref<SceneObject> _objNavMesh;
  bool _isInit = false;
};

}  // namespace Tessel::Construct

using Tessel::Construct::PathManager;
