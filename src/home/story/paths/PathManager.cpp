/*
 * Loads the graph of path points and the start points of the regions, and answers look-ups in
 * them. A start position is found in two steps: gamePathData gives the point ids of a region, and
 * the graph turns them into positions. The navigation mesh is separate from this data and is
 * created on entering the construct scene.
 */
#include "home/story/paths/PathManager.h"

#include "content/GameAssetManager.h"
#include "engine/files/assets/TextAsset.h"
#include "home/scene/regions/RegionManager.h"
#include "home/story/paths/GamePathData.h"

namespace Tessel::Construct {

void PathManager::Init() {
  LoadPathData();
  SetEnable(true);
}

void PathManager::LoadPathData() {
  Asset<TextAsset> file = GameAssetManager::LoadTextAsset(STEAM_FILE_PATH);
  // A missing file is read as empty text.
  Object()->GetOrAdd<GraphHost>()->Read(file ? file->Text() : "");
  // Has to follow Read, so that the look-ups use the graph from the text just read, also after a
  // reload.
  _pointGraph = FindPointGraph();
  gamePathData = GameAssetManager::Instance()->LoadAsset<GamePathData>(GAME_PATH_DATA_PATH);
}

void PathManager::ReloadPathData() { LoadPathData(); }
void PathManager::SetEnable(bool enable) { Object()->SetActive(enable); }
void PathManager::CheatTool() {}

Shared<PointGraph> PathManager::FindPointGraph() const {
  Ref<GraphHost> host = Object()->Get<GraphHost>();
  return host && !host->Graphs().empty() ? host->Graphs().front() : nullptr;
}

Shared<PointGraph> PathManager::PathPointGraph() const { return _pointGraph; }

std::optional<GraphPoint> PathManager::FindPointNode(const std::string& guid) const {
  return _pointGraph ? _pointGraph->Find(guid) : std::nullopt;
}

void PathManager::SetPointWalkable(const std::string& guid, bool isWalkable) {
  if (_pointGraph) _pointGraph->SetWalkable(guid, isWalkable);
}

std::vector<Vector3> PathManager::FindStartPosition(const std::string& regionGUID) const {
  engine::Log::Info("FindStartPosition regionGUID = {}", regionGUID);
  std::vector<std::string> ids;
  if (gamePathData) ids = gamePathData->FindStartPosition(regionGUID);
  if (ids.empty()) engine::Log::Warning("No Points in {}", regionGUID);
  std::vector<Vector3> positions;
  // Ids that aren't in the graph are skipped, so three ids with one unknown give two positions.
  for (const std::string& id : ids)
    if (std::optional<GraphPoint> point = FindPointNode(id)) positions.push_back(point->position);
  return positions;
}

float PathManager::GetNavMeshSurfacePos() const { return NAVMESH_PLANE_ZValue; }

void PathManager::OnEnterConstructScene() { EnterConstructInitNavMesh(); }

void PathManager::EnterConstructInitNavMesh() {
  // Removes the mesh of an earlier visit, so that entering again doesn't leave two in the scene.
  if (_objNavMesh) _objNavMesh->Destroy();
  if (Asset<SceneObject> original = GameAssetManager::LoadPrefab(NAVMESH_PREFAB)) _objNavMesh = original->Copy();
  _isInit = true;
}

void PathManager::SendMessageUpdateNavMesh(bool immediateUpdate) {
  // Requests made before the mesh is set up are dropped, not kept for later.
  if (_isInit) RegionManager::Instance()->UpdateAllRegionNavMesh(immediateUpdate);
}

}  // namespace Tessel::Construct
