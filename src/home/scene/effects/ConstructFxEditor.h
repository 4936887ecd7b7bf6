#pragma once
#include "framework/Singleton.h"
#include "home/scene/effects/ConstructFxSet.h"

class DroneController;
class FacilityBase;

/// Holds all sets of construct effects, and plays them by name.
class ConstructFxEditor : public MarlowFramework::Singleton<ConstructFxEditor> {
 public:
  static constexpr const char* PersistentPath = "Assets/AssetConstruct/Resources/Configure/construct_fx_set.asset";
  static constexpr const char* DronePath = "Prefab/Model/Drone";

  void LoadConstructFxSetData();
  Shared<ConstructFxSet> GetConstruntFxSet(const std::string& name) const;
  /// Behind the drone, when a style that it delivers has just been confirmed. An unknown name does not call back.
  void ShowFx(const std::string& name, Callback<void()> OnFxComplete = {});
  void DebugShowFacilityFx(Ref<FacilityBase> fac);
  /// The drones that fly arrive at once.
  void EndFlights();

  void AddConstructFxSet();
  void RemoveConstructFxSet(Shared<ConstructFxSet> fxSet);
  Asset<ConstructFxSetData> SaveConstructFxSetData() const;

  std::vector<Shared<ConstructFxSet>> ConstructFxList;

 private:
  /// Asks only once for each confirmation.
  static bool TakeDroneOrder();
  void ShowBehindDrone(Shared<ConstructFxSet> set, Callback<void()> onFxComplete);

  Table<std::string, Shared<ConstructFxSet>> _nameToFx;
  Table<std::string, std::string> _facToFx;  // the first set that names it
  std::vector<Ref<DroneController>> _drones;
};
