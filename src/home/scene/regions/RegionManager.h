#pragma once
#include "framework/Singleton.h"
#include "home/scene/regions/Region.h"

class ClickPopTween;
class IFacilityItem;
class QuestOperationInfoData;

/// Builds the regions of the home, and finds each facility by its full identifier "region:facility". It comes from its
/// template, and its object is active only while the home is shown.
class RegionManager : public MarlowFramework::Singleton<RegionManager> {
 public:
  // ---- Building.
  PROPERTY static bool IsInstanceAlive();
  /// After its object was destroyed: the next loading builds a new one.
  static void MarkAsDie();
  /// Has workers read what Init will ask for, which is too much for one frame. For a template too.
  Routine LoadAhead() const;
  void Init();
  /// Builds the regions anew, all locked. Facilities and quest operations are the caller's to bring back.
  void Reset();
  /// Makes the facilities that the initial quest operations name, and sets all up.
  void InitFacilities();
  Routine StepInitFacilities();
  void InitFacilityList();
  void RegionListToDict();
  /// Starts the sounds and effects of facilities that do not run. After a rebuild in the home it runs by itself.
  void DoWhileEnterConstruct();

  // ---- Regions.
  Ref<Region> FindRegionByGUID(const std::string& regionGUID) const;
  /// In the order of unlocking. They outlive the manager.
  PROPERTY static const std::vector<std::string>& UnlockedRegions();
  /// For a home that is built anew: another save may have unlocked them.
  static void ForgetUnlockedRegions();
  void UnlockRegion(const std::string& pGuid);
  /// The one unlocked last, else the first.
  PROPERTY Ref<Region> CurrentRegion() const;
  /// The given region where no other has ground.
  Ref<Region> FindGroundRegion(Ref<Region> currentRegion, Vector3 groundWorldPos) const;
  void UpdateAllRegionNavMesh(bool immediateUpdate);
  void InitRegionNavMesh() {}
  void ToggleNavMeshRenderers(const std::string&, bool) {}
  void DebugPrintRegionObjectCount() {}

  // ---- Facilities.
  /// Neither when the identifier has not both parts.
  static std::optional<std::string> GetRegionGUIDFromFacilityFullGUID(const std::string& facilityFullGUID,
                                                                      std::optional<std::string>& facilityGUID);
  /// Only one that stands.
  Ref<FacilityBase> FindFacilityByGUID(const std::string& fullGUID, bool disableLog = false) const;
  Ref<FacilityBase> FindFacilityByGUID(const std::string& regionGUID, const std::string& facilityGUID,
                                       bool disableLog) const;
  /// Makes it when it does not stand yet.
  Ref<FacilityBase> EnsureFacilityPrepared(const std::string& fullGUID);
  void RemoveFacility(const std::string& fullGUID);
  /// Of all regions, in their order.
  std::vector<Ref<FacilityBase>> AllFacilities() const;
  void RefreshGUIDToSubFacilityItems(const std::vector<Ref<IFacilityItem>>& subItems, bool remove);
  bool IsSubFacilityItem(const std::string& fullGUID) const;
  Ref<IFacilityItem> FindFacilityItem(const std::string& fullGUID) const;

  // ---- Pops.
  void DoClickPop(Ref<FacilityBase> facility);
  void DoChosenPop(Ref<FacilityBase> facility);
  /// Puts every facility that pops back into its place.
  void EndPops();

  // ---- Geometry.
  /// The depth of whatever stands on this point of the floor.
  static float CaculateZ(Vector3 point);
  /// The point of the floor with this x and this depth.
  static Vector3 GetGroundPosition(Vector3 point);
  PROPERTY std::array<Vector3, 4> EdgePoints() const;
  PROPERTY Rect RectInfo() const;
  /// Where the camera may look.
  Bounds CalculateAbsoluteBounds() const;

  Ref<SceneObject> dayDarkMask;
  Ref<SceneObject> TweenClickPopTemplate;
  Ref<SceneObject> TweenChosenPopTemplate;
  bool TryLoadEditorPrefab = false;
  std::vector<std::string> RegionGUIDList;  // in the order of building
  float LeftOffset = -5;
  float RightOffset = 5;
  float UpOffset = 5;
  float DownOffset = -5;
  std::vector<Ref<Region>> RegionList;
  std::vector<Ref<Region>> RegionInCameraList;

 protected:
  void OnFixedStep() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  void BuildRegion(const std::string& guid);
  void GenerateFacility(const QuestOperationInfoData& operation);
  Ref<Region> RegionOf(const std::string& fullGUID, std::string& facilityGUID) const;
  void Pop(Ref<FacilityBase> facility, Ref<SceneObject> popTemplate);

  Table<std::string, Ref<Region>> _guidToRegion;
  Table<std::string, Ref<IFacilityItem>> _guidToSubFacilityItems;
  std::vector<Shared<ClickPopTween>> _pops;  // running and idle ones of both templates
  bool _hasEnterConstruct = false;           // since it was last built or shown
  int _checkCameraIndex = 0;
  static inline bool _isInstanceAlive = false;
  static inline std::vector<std::string> _unlockedRegions;
};
