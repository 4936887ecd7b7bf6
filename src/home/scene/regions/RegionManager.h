#pragma once
#include "framework/Singleton.h"
#include "home/scene/regions/Region.h"

class ClickPopTween;
class IFacilityItem;
class QuestOperationInfoData;

/// Builds the regions of the home, and finds facilities by their full id "region:facility". The manager is created from
/// a prefab. Its object is only active while the home is shown.
class RegionManager : public MarlowFramework::Singleton<RegionManager> {
 public:
  // ---- Building the regions.
  PROPERTY static bool IsInstanceAlive();
  /// Makes IsInstanceAlive() return false, so that a new manager is created when the home is next loaded.
  static void MarkAsDie();
  /// Preloads what Init() needs, on worker threads. Without this, Init() would take too long for one frame. Can also be
  /// called on the prefab.
  Routine PreloadRegions() const;
  void Init();
  /// Rebuilds all regions and locks them. The caller must then create the facilities again, and repeat the changes that
  /// quests have made to the home.
  void Reset();
  /// Call this when the home is loaded. Creates the facilities that were changed by quests, and initialises all
  /// facilities.
  void InitFacilities();
  Routine StepInitFacilities();
  /// Fills the table that finds the sprites of facilities by their id.
  void InitFacilityList();
  void RegionListToDict();
  /// Starts the sounds and effects of all facilities, unless they are already playing. While the home is shown, this
  /// runs automatically after each change of its facilities.
  void DoWhileEnterConstruct();

  // ---- Regions.
  Ref<Region> FindRegionByGUID(const std::string& regionGUID) const;
  /// Returns the regions in the order in which they were unlocked. The list is static: it stays when the manager is
  /// destroyed.
  PROPERTY static const std::vector<std::string>& UnlockedRegions();
  /// Clears the list of unlocked regions. Call this before the home is rebuilt, because the list may belong to another
  /// save.
  static void ForgetUnlockedRegions();
  /// Unlocks the region. Saves nothing: the finished quests unlock it again when the home is loaded.
  void UnlockRegion(const std::string& pGuid);
  /// Returns the region that was unlocked last. If all are locked, returns the first region.
  PROPERTY Ref<Region> CurrentRegion() const;
  /// Returns the region whose ground contains the point. Returns `currentRegion` if it contains the point, or if no
  /// region does.
  Ref<Region> FindGroundRegion(Ref<Region> currentRegion, Vector3 groundWorldPos) const;
  void UpdateAllRegionNavMesh(bool immediateUpdate);
  /// Does nothing.
  void InitRegionNavMesh() {}
  /// Does nothing.
  void ToggleNavMeshRenderers(const std::string&, bool) {}
  /// Does nothing.
  void DebugPrintRegionObjectCount() {}

  // ---- Facilities.
  /// Splits "region:facility" into its two parts. Both results are nullopt if a part is missing.
  static std::optional<std::string> GetRegionGUIDFromFacilityFullGUID(const std::string& facilityFullGUID,
                                                                      std::optional<std::string>& facilityGUID);
  /// Returns the facility, or null if it wasn't created yet.
  Ref<FacilityBase> FindFacilityByGUID(const std::string& fullGUID, bool disableLog = false) const;
  Ref<FacilityBase> FindFacilityByGUID(const std::string& regionGUID, const std::string& facilityGUID,
                                       bool disableLog) const;
  /// Returns the facility. Creates it if it doesn't exist yet.
  Ref<FacilityBase> EnsureFacilityPrepared(const std::string& fullGUID);
  void RemoveFacility(const std::string& fullGUID);
  /// Returns the facilities of all regions, in the order of the regions.
  std::vector<Ref<FacilityBase>> AllFacilities() const;
  void RefreshGUIDToSubFacilityItems(const std::vector<Ref<IFacilityItem>>& subItems, bool remove);
  bool IsSubFacilityItem(const std::string& fullGUID) const;
  Ref<IFacilityItem> FindFacilityItem(const std::string& fullGUID) const;

  // ---- Pops: facilities bounce when they are tapped or chosen.
  /// Lets the facility bounce, unless it plays a repair animation. Other facilities continue to bounce.
  void DoClickPop(Ref<FacilityBase> facility);
  void DoChosenPop(Ref<FacilityBase> facility);
  /// Ends all bounces at once, and puts the facilities back into their places.
  void FinishClickPops();

  // ---- Geometry.
  /// Returns the z of an object that stands at this point of the floor.
  static float CaculateZ(Vector3 point);
  /// Returns the point of the floor that has this x and z.
  static Vector3 GetGroundPosition(Vector3 point);
  PROPERTY std::array<Vector3, 4> EdgePoints() const;
  PROPERTY Rect RectInfo() const;
  /// Returns the area that the camera may show.
  Bounds CalculateAbsoluteBounds() const;

  Ref<SceneObject> dayDarkMask;
  Ref<SceneObject> TweenClickPopTemplate;
  Ref<SceneObject> TweenChosenPopTemplate;
  bool TryLoadEditorPrefab = false;
  std::vector<std::string> RegionGUIDList;  // in the order in which they are built
  float LeftOffset = -5;
  float RightOffset = 5;
  float UpOffset = 5;
  float DownOffset = -5;
  std::vector<Ref<Region>> RegionList;
  std::vector<Ref<Region>> RegionInCameraList;

 protected:
  /// Updates RegionInCameraList. Each step only checks some of the regions.
  void OnFixedStep() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  void BuildRegion(const std::string& guid);
  void CreateFacilityIfNeeded(const QuestOperationInfoData& operation);
  Ref<Region> RegionOf(const std::string& fullGUID, std::string& facilityGUID) const;
  void PlayBounce(Ref<FacilityBase> facility, Ref<SceneObject> popTemplate);

  Table<std::string, Ref<Region>> _guidToRegion;
  Table<std::string, Ref<IFacilityItem>> _guidToSubFacilityItems;
  std::vector<Shared<ClickPopTween>> _bounces;  // all bounces, running or ended; ended ones are reused
  bool _hasEnterConstruct = false;  // false if facilities have changed: OnFrame() then calls DoWhileEnterConstruct()
  int _checkCameraIndex = 0;
  static inline bool _isInstanceAlive = false;
  static inline std::vector<std::string> _unlockedRegions;
};
