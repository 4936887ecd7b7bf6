#include "home/scene/regions/Region.h"

#include "content/GameAssetManager.h"
#include "engine/world/navigation/NavSurface.h"
#include "home/scene/regions/MarkForRegionRemodel.h"
#include "home/scene/regions/RegionRemodelData.h"

using DataCenter = RegionRemodelData::DataCenter;

// ---- Building from data.

bool Region::UsesRemodelData() const {
  Ref<MarkForRegionRemodel> mark = Object()->Get<MarkForRegionRemodel>();
  return mark && mark->IsEnabled && mark->Done;
}

void Region::CopyFrom(Asset<RegionRemodelData> remodelData) {
  if (!remodelData) return Log::Error("The region {} has no remodel data", RegionName);
  _remodelData = remodelData;
  DataCenter::SetRegion(RegionName, this);
  InitFacilitiesFromBase(*remodelData);
  InitBrightFields(*remodelData);
  InitNavMeshObjects();
}

void Region::InitFacilitiesFromBase(const RegionRemodelData& remodelData) {
  const std::string& name = remodelData.FacilitiesFromBase();
  if (name.empty()) return;
  Asset<SceneObject> prefab = GameAssetManager::LoadPrefab(remodelData.FixedFacilitiesPrefabPath());
  if (!prefab) return Log::Error("The region {} lacks its facilities {}", RegionName, name);
  Ref<SceneObject> copy = prefab->Copy(Object());
  copy->SetName(prefab->Name());
  for (const Ref<FacilityBase>& facility : copy->FindAllInTree<FacilityBase>(In::WholeTree)) {
    facility->SetParentRegion(this);
    AddFacility(facility);
  }
}

void Region::InitBrightFields(const RegionRemodelData& remodelData) {
  Ref<SceneObject> folder = Folder("BrightFields");
  std::vector<Ref<NightBrightField>> fields;
  for (const BrightFieldRemodelData& record : remodelData.BrightFields()) {
    const int at = static_cast<int>(fields.size());
    Ref<SceneObject> object =
        at < folder->ChildCount() ? folder->Child(at) : RegionRemodelData::LoadBrightFieldTemplate()->Copy(folder);
    fields.push_back(object->GetOrAdd<NightBrightField>());
    record.CopyTo(fields.back(), remodelData.RemodelDatas());
  }
  while (folder->ChildCount() > std::ssize(fields)) folder->Child(folder->ChildCount() - 1)->DestroyNow();
  folder->SetActive(true);
  DataCenter::SetBrightFieldList(RegionName, std::move(fields));
}

void Region::InitNavMeshObjects() {
  Ref<SceneObject> folder = Folder("NavMeshes");
  std::vector<Ref<SceneObject>> blockers;
  for (const Ref<NavBlocker>& blocker : folder->FindAllInTree<NavBlocker>(In::WholeTree))
    blockers.push_back(blocker->Object());
  folder->SetActive(true);
  DataCenter::SetNavMeshList(RegionName, std::move(blockers));
}

Ref<SceneObject> Region::Folder(const std::string& name) {
  Ref<SceneObject> folder = Object()->Child(name);
  return folder ? folder : SceneObject::Make(name, Object());
}

// ---- Finding and creating facilities.

const Table<std::string, Ref<FacilityBase>>& Region::FacilityDict() {
  if (!std::exchange(_isDictFilled, true))
    for (const Ref<FacilityBase>& facility : FacilityList)
      if (facility) facilityDict.Set(facility->GUID(), facility);
  return facilityDict;
}

Ref<FacilityBase> Region::FindFacilityByGUID(const std::string& facilityGUID, bool) {
  return FacilityDict().Get(facilityGUID);
}

Ref<FacilityBase> Region::FindFacility(const std::string& facilityGUID) {
  return FindFacility(facilityGUID, _remodelData);
}

Ref<FacilityBase> Region::FindFacility(const std::string& facilityGUID, Asset<RegionRemodelData> remodelData) {
  return remodelData ? FindOrCreateFacility(facilityGUID, *remodelData, 0) : FindFacilityByGUID(facilityGUID);
}

Ref<FacilityBase> Region::FindOrCreateFacility(const std::string& facilityGUID, RegionRemodelData& remodelData,
                                               size_t depth) {
  if (Ref<FacilityBase> known = FindFacilityByGUID(facilityGUID)) return known;
  Shared<FacilityRemodelData> record = remodelData.FindRecord(facilityGUID);
  const int at = remodelData.FindNodeIndex(facilityGUID);
  if (!record || at < 0) return {};
  if (depth >= remodelData.TransformNodes().size()) {
    Log::Error("The parents of {}:{} form a ring", RegionName, facilityGUID);
    return {};
  }

  const TransformTreeNode& node = remodelData.TransformNodes()[at];
  Ref<Component> parent = this;
  if (!node.Parent().empty()) parent = FindOrCreateFacility(node.Parent(), remodelData, depth + 1);
  if (!parent) return {};
  Ref<FacilityBase> facility = record->Remodel();
  if (!facility) {
    Log::Warning("{}:{} is of a kind that cannot be built", RegionName, facilityGUID);
    return {};
  }
  node.CopyTo(facility->GetTransform());
  facility->Object()->SetParent(parent->Object(), Keep::Local);
  AddFacility(facility);
  return facility;
}

// ---- Adding and removing facilities.

void Region::AddFacility(Ref<FacilityBase> facility) {
  if (FindFacilityByGUID(facility->GUID())) return;
  facilityDict.Set(facility->GUID(), facility);
  FacilityList.push_back(facility);
}

void Region::RemoveFacility(Ref<FacilityBase> facility) {
  if (!FindFacilityByGUID(facility->GUID())) return;
  facilityDict.Remove(facility->GUID());
  std::erase(FacilityList, facility);
}

void Region::RemoveFacility(const std::string& facilityGUID) {
  Ref<FacilityBase> facility = FindFacilityByGUID(facilityGUID);
  if (facility) facility->EndConstructFx();  // otherwise the end of the effect would show the facility again
  if (!facility) return;
  facility->SetVisible(false);
  facility->SwitchLamp(false);
  Ref<SceneObject> object = facility->Object();
  if (object->FindAllInTree<FacilityBase>(In::WholeTree).size() > 1) return;
  RemoveFacility(facility);
  facility->DoBeforeDestroy();
  object->SetParent(nullptr, Keep::Local);
  object->Destroy();
}
