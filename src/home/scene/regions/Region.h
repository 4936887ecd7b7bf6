#pragma once

namespace engine {
class LastingId;
class NavLink;
class NavSurface;
class PolygonCollider;
}  // namespace engine
class FacilityBase;
class RegionRemodelData;

/// A room or a garden of the home, with its facilities. While it is locked it is half as bright and nobody walks in.
class Region : public Component {
 public:
  static constexpr float FacilityStepZ = -0.1f;

  PROPERTY const std::string& GUID();
  PROPERTY Ref<LastingId> RefHelper();
  PROPERTY Ref<PolygonCollider> GroundPolygon();
  PROPERTY bool IsUnlocked() const { return _isUnlocked; }
  void SetIsUnlocked(bool isUnlocked);
  void EnableSpecialControls();

  // ---- Facilities.
  /// Its facilities come from records.
  PROPERTY bool IsRemodelled() const;
  PROPERTY const Asset<RegionRemodelData>& RemodelData() const { return _remodelData; }
  void CopyFrom(Asset<RegionRemodelData> remodelData);
  PROPERTY const Table<std::string, Ref<FacilityBase>>& FacilityDict();
  /// Makes it from its record when it does not stand yet, and its parents before it.
  Ref<FacilityBase> FindFacility(const std::string& facilityGUID);
  Ref<FacilityBase> FindFacility(const std::string& facilityGUID, Asset<RegionRemodelData> remodelData);
  /// Only one that stands.
  Ref<FacilityBase> FindFacilityByGUID(const std::string& facilityGUID, bool disableLog = false);
  void AddFacility(Ref<FacilityBase> facility);
  void RemoveFacility(Ref<FacilityBase> facility);
  /// One that carries other facilities is only hidden.
  void RemoveFacility(const std::string& facilityGUID);
  void InitFacilitiesWithUserData() {}

  // ---- Brightness.
  PROPERTY float ColorMultiFinal() const;
  /// No tint: red is the factor of brightness.
  PROPERTY Colour ColorFinal() const;
  void RefreshFacilityColor();

  // ---- Extent.
  PROPERTY float ShadowZ() const;
  PROPERTY std::array<Vector3, 4> EdgePoints() const;
  Bounds CalculateAbsoluteBounds() const;
  bool CheckWithCamera();

  // ---- Walking.
  void InitNavMeshLink(bool isUnlock);
  /// Unless it is immediate, all requests of a frame share one rebuild in the next.
  void UpdateRegionNavMesh(bool immediateUpdate);
  void UpdateRegionNavMesh();

  float LeftOffset = -5;
  float RightOffset = 5;
  float UpOffset = 5;
  float DownOffset = -5;
  bool Active = false;
  int Index = 0;
  std::vector<Ref<FacilityBase>> FacilityList;
  std::string RegionName;  // keys its records
  Ref<NavSurface> RegionNavMesh;
  float ColorMultiIntensity = 1;
  float Alpha = 1;
  bool IsInCamera = false;
  bool IsOutDoor = false;
  std::string AudioSwitchName;  // how footsteps sound here

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  void InitFacilitiesFromBase(const RegionRemodelData& remodelData);
  void InitBrightFields(const RegionRemodelData& remodelData);
  void InitNavMeshObjects();
  Ref<SceneObject> Folder(const std::string& name);
  Ref<FacilityBase> FindOrRemodel(const std::string& facilityGUID, RegionRemodelData& remodelData, size_t depth);
  bool HasActiveNavMesh() const;
  Routine CoroutineUpdateNavMeshAsync();

  Table<std::string, Ref<FacilityBase>> facilityDict;
  bool _isDictFilled = false;
  Asset<RegionRemodelData> _remodelData;
  Colour _currentColor{0, 0, 0, 0};
  Ref<LastingId> _refHelper;
  Ref<PolygonCollider> _groundPolygon;
  bool _isUnlocked = false;
  Bounds _bounds;
  std::vector<Ref<NavLink>> _links;
  Running _navMeshUpdateCoroutine;
};
