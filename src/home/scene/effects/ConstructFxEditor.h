#pragma once
#include "framework/Singleton.h"
#include "home/scene/effects/ConstructFxSet.h"

class DroneController;
class FacilityBase;

/// Holds all sets of construct effects, and plays them by name. A construct effect is the animation of a facility when
/// it is repaired or gets a new style.
class ConstructFxEditor : public MarlowFramework::Singleton<ConstructFxEditor> {
 public:
  static constexpr const char* PersistentPath = "Assets/AssetConstruct/Resources/Configure/construct_fx_set.asset";
  static constexpr const char* DronePath = "Prefab/Model/Drone";

  void LoadConstructFxSetData();
  Shared<ConstructFxSet> GetConstruntFxSet(const std::string& name) const;
  /// Plays a set. If the player has just confirmed a style that the drone delivers, the drone flies in first. Doesn't
  /// call back if the name is unknown.
  void ShowFx(const std::string& name, Callback<void()> OnFxComplete = {});
  void DebugShowFacilityFx(Ref<FacilityBase> fac);
  /// Ends all drone flights immediately, and calls their callbacks.
  void FinishDroneFlights();

  void AddConstructFxSet();
  void RemoveConstructFxSet(Shared<ConstructFxSet> fxSet);
  /// Returns the sets as a new asset. Writes no file.
  Asset<ConstructFxSetData> SaveConstructFxSetData() const;

  std::vector<Shared<ConstructFxSet>> ConstructFxList;

 private:
  /// Returns true if the drone delivers the style that the player has just confirmed. Also clears that choice, so a
  /// second call returns false.
  static bool ConsumeDroneDelivery();
  void ShowFxAfterDrone(Shared<ConstructFxSet> set, Callback<void()> onFxComplete);

  Table<std::string, Shared<ConstructFxSet>> _nameToFx;
  Table<std::string, std::string> _facToFx;  // for each facility id: the first set of effects that contains it
  std::vector<Ref<DroneController>> _drones;
};
