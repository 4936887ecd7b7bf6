#pragma once
#include "content/Assets.h"
#include "engine/draw/SpriteDrawing.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/RegionManager.h"

/// Base of tests with a small home that has a facility of every kind. The region "Hall" is unlocked, and its facilities
/// are created from records (RemodelData). The region "Shed" is locked, and comes from a prefab.
class CottageTest : public AssetsTest {
 protected:
  void SetUp() override;
  /// Builds the home as the loading screen does, but without quests.
  void Build();

  static Ref<RegionManager> Home() { return RegionManager::Instance(); }
  /// Returns a facility of the region "Hall". Creates it if it doesn't exist yet.
  static Ref<FacilityBase> Get(const std::string& id) { return Home()->EnsureFacilityPrepared("Hall:" + id); }
  /// Repairs a facility of the region "Hall", and returns it.
  static Ref<FacilityBase> ShowAsNew(const std::string& id);
  static Ref<SpriteDrawing> DrawingOf(Ref<Component> shown);
  static std::string SpriteOf(Ref<Component> shown);
  /// Returns the parent, index, name, position, scale and colour as a text, to compare them.
  static std::string DescribeDrawing(Ref<Component> shown);
  static int CountSound(const std::string& event);
  void Wait(float seconds) { Frames(ToInt(seconds * 60) + 1); }
  Callback<void()> CallCounter() {
    return [this] { ++calls; };
  }

  int calls = 0;

 private:
  void WritePictures() const;
  void WriteRegions() const;
  void WriteEffects() const;
  void WriteSheets() const;
};
