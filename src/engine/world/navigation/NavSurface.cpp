#include "engine/world/navigation/NavSurface.h"

#include "engine/core/objects/SceneObject.h"
#include "engine/core/objects/Transform.h"
#include "engine/core/time/Workers.h"
#include "engine/world/navigation/Navigation.h"

namespace engine {
namespace {

template <class Shape>
std::vector<navigation::Polygon> OutlinesBelow(Ref<SceneObject> object) {
  std::vector<navigation::Polygon> outlines;
  for (const Ref<Shape>& shape : object->FindAllInTree<Shape>())
    for (Vector2& corner : outlines.emplace_back(shape->outline)) corner = shape->GetTransform()->PointToWorld(corner);
  return outlines;
}

}  // namespace

Awaitable NavSurface::Rebuild() {
  navigation::Ground ground{OutlinesBelow<NavFloor>(Object()), OutlinesBelow<NavBlocker>(Object())};
  if (ground == _ground) return _building;
  _ground = std::move(ground);
  _nextMeshes = std::async(std::launch::deferred, [ground = _ground, types = _agentTypes, cell = _cellSize] {
    Meshes made;
    for (int type : types)
      made.push_back(std::make_shared<navigation::NavMesh>(ground, navigation::RadiusOf(type), cell));
    return made;
  });
  return _building = ApplyWhenBuilt(this, ++_buildCount);
}

Task<> NavSurface::ApplyWhenBuilt(Ref<NavSurface> surface, int number) {
  co_await Workers::Run([coming = surface->_nextMeshes] { coming.wait(); });
  if (surface && number == surface->_buildCount && surface->IsBuilding()) surface->ApplyBuiltMeshes();
}

bool NavSurface::FinishBuilding(int agentType) {
  if (!IsBuilding() || std::ranges::count(_agentTypes, agentType) == 0) return false;
  ApplyBuiltMeshes();
  return true;
}

void NavSurface::ApplyBuiltMeshes() {
  _meshes = std::exchange(_nextMeshes, {}).get();
  navigation::InvalidatePaths();
}

const navigation::NavMesh* NavSurface::MeshFor(int agentType) const {
  size_t at = std::ranges::find(_agentTypes, agentType) - _agentTypes.begin();
  return at < _meshes.size() ? _meshes[at].get() : nullptr;
}

void NavSurface::OnEnabled() {
  navigation::Add(*this);
  if (_buildCount == 0) Rebuild();
}

void NavSurface::OnDisabled() { navigation::Remove(*this); }

void NavLink::OnEnabled() { navigation::Add(*this); }
void NavLink::OnDisabled() { navigation::Remove(*this); }

}  // namespace engine
