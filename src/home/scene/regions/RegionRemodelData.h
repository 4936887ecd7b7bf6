#pragma once
#include "home/scene/facilities/FacilityRecords.h"

/// The data from which a region's facilities and lamps are built.
class RegionRemodelData : public DataAsset {
 public:
  static constexpr const char* FacilitiesFromBaseFolder =
      "Assets/AssetConstruct/Resources/Prefab/Region/FacilitiesFromBase";
  static constexpr const char* RemodelDataRoot = "Assets/AssetConstruct/Resources/RemodelDatas";
  static constexpr const char* brightFieldTemplatePath =
      "Assets/AssetConstruct/Resources/Prefab/Template/Template_BrightField.prefab";
  static constexpr const char* subAtlasFacilityItemTemplatePath =
      "Assets/AssetConstruct/Resources/Prefab/Template/Template_SubAtlasFacilityItem.prefab";

  /// The loaded regions with their lit areas and navigation blockers, by the region's name. Facilities find these
  /// objects here when they are built from data.
  class DataCenter {
   public:
    static void SetRegion(const std::string& name, Ref<Region> region);
    static Ref<Region> GetRegion(const std::string& name);
    static void SetBrightFieldList(const std::string& name, std::vector<Ref<NightBrightField>> list);
    static const std::vector<Ref<NightBrightField>>& GetBrightFieldList(const std::string& name);
    static void SetNavMeshList(const std::string& name, std::vector<Ref<SceneObject>> list);
    static const std::vector<Ref<SceneObject>>& GetNavMeshList(const std::string& name);
    static void Clear();

   private:
    static inline Table<std::string, Ref<Region>> RegionDict;
    static inline Table<std::string, std::vector<Ref<NightBrightField>>> BrightFieldDict;
    static inline Table<std::string, std::vector<Ref<SceneObject>>> NavMeshDict;
  };

  /// Returns null if the region has no data.
  static Asset<RegionRemodelData> GetRemodelData(Ref<Region> region);
  static std::string GetRemodelDataAssetPath(Ref<Region> region);
  std::string FixedFacilitiesPrefabPath() const;
  static Asset<SceneObject> LoadBrightFieldTemplate();
  static Asset<SceneObject> LoadSubAtlasFacilityItemTemplate();

  PROPERTY const std::vector<Shared<FacilityRemodelData>>& RemodelDatas() const { return a; }
  PROPERTY const std::vector<BrightFieldRemodelData>& BrightFields() const { return b; }
  PROPERTY const std::vector<TransformTreeNode>& TransformNodes() const { return c; }
  /// The name of the prefab with the region's fixed facilities, or empty.
  PROPERTY const std::string& FacilitiesFromBase() const { return d; }
  // Returns the first record with this id, or null.
  Shared<FacilityRemodelData> FindRecord(const std::string& facilityGUID) const;
  /// Returns the facility's index in TransformNodes(), or -1.
  int FindNodeIndex(const std::string& facilityGUID) const;

  void OnAfterLoad();

  std::vector<Shared<FacilityRemodelData>> a;
  std::vector<BrightFieldRemodelData> b;
  std::vector<TransformTreeNode> c;
  std::string d;

 private:
  Table<std::string, Shared<FacilityRemodelData>> _records;
  Table<std::string, int> _nodes;
};
