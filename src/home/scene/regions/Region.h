#pragma once

namespace engine {
class LastingId;
class NavLink;
class NavSurface;
class PolygonCollider;
}  // namespace engine
class FacilityBase;
class RegionRemodelData;

/// A room or a garden of the home, with its facilities. While the region is locked, it has half the brightness and
/// persons can't walk into it.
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
  /// Returns true if the facilities are built from RegionRemodelData instead of being part of the prefab.
  PROPERTY bool UsesRemodelData() const;
  PROPERTY const Asset<RegionRemodelData>& RemodelData() const { return _remodelData; }
  void CopyFrom(Asset<RegionRemodelData> remodelData);
  PROPERTY const Table<std::string, Ref<FacilityBase>>& FacilityDict();
  /// Returns the facility. If it doesn't exist yet, creates it and its parents from the region's data.
  Ref<FacilityBase> FindFacility(const std::string& facilityGUID);
  Ref<FacilityBase> FindFacility(const std::string& facilityGUID, Asset<RegionRemodelData> remodelData);
  /// Returns the facility, or null if it wasn't created yet.
  Ref<FacilityBase> FindFacilityByGUID(const std::string& facilityGUID, bool disableLog = false);
  void AddFacility(Ref<FacilityBase> facility);
  void RemoveFacility(Ref<FacilityBase> facility);
  /// Destroys the facility. If it has other facilities as children, only hides it.
  void RemoveFacility(const std::string& facilityGUID);
  /// Does nothing.
  void InitFacilitiesWithUserData() {}

  // ---- Brightness.
  PROPERTY float ColorMultiFinal() const;
  /// This isn't a normal colour: r is the brightness factor, and a is the alpha.
  PROPERTY Colour ColorFinal() const;
  void RefreshFacilityColor();

  // ---- Extent.
  PROPERTY float ShadowZ() const;
  PROPERTY std::array<Vector3, 4> EdgePoints() const;
  Bounds CalculateAbsoluteBounds() const;
  /// Updates IsInCamera and returns it.
  bool CheckWithCamera();

  // ---- Navigation mesh.
  void InitNavMeshLink(bool isUnlock);
  /// Rebuilds the navigation mesh. Without `immediateUpdate`, all requests of a frame are combined into one rebuild in
  /// the next frame.
  void UpdateRegionNavMesh(bool immediateUpdate);
  void UpdateRegionNavMesh();

  float LeftOffset = -5;
  float RightOffset = 5;
  float UpOffset = 5;
  float DownOffset = -5;
  bool Active = false;
  int Index = 0;
  std::vector<Ref<FacilityBase>> FacilityList;
  std::string RegionName;  // also the key of its RegionRemodelData
  Ref<NavSurface> RegionNavMesh;
  float ColorMultiIntensity = 1;
  float Alpha = 1;
  bool IsInCamera = false;
  bool IsOutDoor = false;
  std::string AudioSwitchName;  // decides how footsteps sound in this region

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  /// Adds the facilities that never change. They come from a prefab, not from records.
  void InitFacilitiesFromBase(const RegionRemodelData& remodelData);
  void InitBrightFields(const RegionRemodelData& remodelData);
  void InitNavMeshObjects();
  Ref<SceneObject> Folder(const std::string& name);
  Ref<FacilityBase> FindOrCreateFacility(const std::string& facilityGUID, RegionRemodelData& remodelData, size_t depth);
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
