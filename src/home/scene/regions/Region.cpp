#include "home/scene/regions/Region.h"

#include "engine/world/LastingId.h"
#include "engine/world/PolygonCollider.h"
#include "engine/world/navigation/NavSurface.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/camera/CameraControl.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/Extent.h"

namespace {

Extent ExtentOf(const Region& region) {
  return {region.GetTransform()->Position(), region.LeftOffset, region.RightOffset, region.UpOffset, region.DownOffset};
}

}  // namespace

void Region::OnFirstFrame() {
  RefreshFacilityColor();
  _bounds = CalculateAbsoluteBounds();
  if (RegionNavMesh) _links = RegionNavMesh->Object()->FindAllInTree<NavLink>();
  InitNavMeshLink(_isUnlocked);
}

void Region::OnFrame() {
  if (ColorFinal() == _currentColor) return;
  _currentColor = ColorFinal();
  RefreshFacilityColor();
}

const std::string& Region::GUID() { return RefHelper() ? _refHelper->Text() : RegionName; }

Ref<LastingId> Region::RefHelper() {
  if (!_refHelper) _refHelper = Object()->Get<LastingId>();
  return _refHelper;
}

Ref<PolygonCollider> Region::GroundPolygon() {
  if (!_groundPolygon) _groundPolygon = Object()->Get<PolygonCollider>();
  return _groundPolygon;
}

void Region::SetIsUnlocked(bool isUnlocked) {
  if (isUnlocked == _isUnlocked) return;
  InitNavMeshLink(isUnlocked);
  _isUnlocked = isUnlocked;
}

void Region::EnableSpecialControls() {
  if (Ref<SceneObject> controls = Object()->Child("SpecialControls")) controls->SetActive(true);
}

// ---- Brightness.

float Region::ColorMultiFinal() const { return _isUnlocked ? ColorMultiIntensity : ColorMultiIntensity * 0.5f; }

Colour Region::ColorFinal() const { return {ColorMultiFinal(), 0, 0, Alpha}; }

void Region::RefreshFacilityColor() {
  for (const Ref<FacilityBase>& facility : FacilityList)
    if (facility) facility->RefreshColor();
}

// ---- Extent.

float Region::ShadowZ() const { return GetTransform()->Position().z; }

std::array<Vector3, 4> Region::EdgePoints() const { return ExtentOf(*this).EdgePoints(); }

Bounds Region::CalculateAbsoluteBounds() const {
  const Rect area = ExtentOf(*this).Area();
  return {area.Centre(), {area.width, area.height}};
}

bool Region::CheckWithCamera() {
  Ref<CameraControl> camera = ConstructManager::Instance()->CameraCtrl();
  return IsInCamera = camera && camera->IsInCamera(_bounds);
}

// ---- Navigation mesh.

void Region::InitNavMeshLink(bool isUnlock) {
  for (const Ref<NavLink>& link : _links)
    if (link) link->SetEnabled(isUnlock);
}

bool Region::HasActiveNavMesh() const { return RegionNavMesh && RegionNavMesh->Object()->ActiveInTree(); }

void Region::UpdateRegionNavMesh(bool immediateUpdate) {
  if (!HasActiveNavMesh()) return;
  if (immediateUpdate) {
    _navMeshUpdateCoroutine.Stop();
    UpdateRegionNavMesh();
  } else if (_navMeshUpdateCoroutine.Done()) {
    _navMeshUpdateCoroutine = StartRoutine(CoroutineUpdateNavMeshAsync());
  }
}

void Region::UpdateRegionNavMesh() {
  if (HasActiveNavMesh()) RegionNavMesh->Rebuild();
}

Routine Region::CoroutineUpdateNavMeshAsync() {
  co_await NextFrame();
  UpdateRegionNavMesh();
}
