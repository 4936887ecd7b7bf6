#include "home/scene/regions/RegionRemodelData.h"

#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "home/scene/regions/Region.h"

namespace {

template <class T>
const std::vector<T>& ListOf(const Table<std::string, std::vector<T>>& lists, const std::string& name) {
  static const std::vector<T> none;
  const std::vector<T>* list = lists.Find(name);
  return list ? *list : none;
}

}  // namespace

void RegionRemodelData::DataCenter::SetRegion(const std::string& name, Ref<Region> region) {
  RegionDict.Set(name, region);
}

Ref<Region> RegionRemodelData::DataCenter::GetRegion(const std::string& name) { return RegionDict.Get(name); }

void RegionRemodelData::DataCenter::SetBrightFieldList(const std::string& name,
                                                       std::vector<Ref<NightBrightField>> list) {
  BrightFieldDict.Set(name, std::move(list));
}

const std::vector<Ref<NightBrightField>>& RegionRemodelData::DataCenter::GetBrightFieldList(const std::string& name) {
  return ListOf(BrightFieldDict, name);
}

void RegionRemodelData::DataCenter::SetNavMeshList(const std::string& name, std::vector<Ref<SceneObject>> list) {
  NavMeshDict.Set(name, std::move(list));
}

const std::vector<Ref<SceneObject>>& RegionRemodelData::DataCenter::GetNavMeshList(const std::string& name) {
  return ListOf(NavMeshDict, name);
}

void RegionRemodelData::DataCenter::Clear() {
  RegionDict.Clear();
  BrightFieldDict.Clear();
  NavMeshDict.Clear();
}

Asset<RegionRemodelData> RegionRemodelData::GetRemodelData(Ref<Region> region) {
  return GameAssetManager::Instance()->LoadAsset<RegionRemodelData>(GetRemodelDataAssetPath(region));
}

std::string RegionRemodelData::GetRemodelDataAssetPath(Ref<Region> region) {
  return fmt::format("{}/rd_region_{}.asset", RemodelDataRoot, ToLower(region->RegionName));
}

std::string RegionRemodelData::FixedFacilitiesPrefabPath() const {
  return fmt::format("{}/{}.prefab", FacilitiesFromBaseFolder, FacilitiesFromBase());
}

Asset<SceneObject> RegionRemodelData::LoadBrightFieldTemplate() {
  return GameAssetManager::LoadPrefab(brightFieldTemplatePath);
}

Asset<SceneObject> RegionRemodelData::LoadSubAtlasFacilityItemTemplate() {
  return GameAssetManager::LoadPrefab(subAtlasFacilityItemTemplatePath);
}

Shared<FacilityRemodelData> RegionRemodelData::FindRecord(const std::string& facilityGUID) const {
  return _records.Get(facilityGUID);
}

int RegionRemodelData::FindNodeIndex(const std::string& facilityGUID) const { return _nodes.Get(facilityGUID, -1); }

void RegionRemodelData::OnAfterLoad() {
  _records.Clear();
  _nodes.Clear();
  for (const Shared<FacilityRemodelData>& record : a)
    if (record) _records.Add(record->FacilityGUID(), record);
  for (int at = 0; at < std::ssize(c); ++at) _nodes.Add(c[at].Identifier(), at);
}
