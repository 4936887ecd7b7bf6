#pragma once
#include "content/Assets.h"
#include "engine/draw/SpriteDrawing.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/RegionManager.h"

/// A small home with a facility of every kind: "Hall" from records and unlocked, "Shed" from a fallback and locked.
class CottageTest : public AssetsTest {
 protected:
  void SetUp() override;
  /// As the loading does it, without quests.
  void Build();

  static Ref<RegionManager> Home() { return RegionManager::Instance(); }
  /// Of the hall; made when it does not stand yet.
  static Ref<FacilityBase> Get(const std::string& id) { return Home()->EnsureFacilityPrepared("Hall:" + id); }
  /// The same, repaired.
  static Ref<FacilityBase> Shown(const std::string& id);
  static Ref<SpriteDrawing> DrawingOf(Ref<Component> shown);
  static std::string SpriteOf(Ref<Component> shown);
  /// Parent, index, name, place, scale and colour, to compare.
  static std::string Standing(Ref<Component> shown);
  static int Posted(const std::string& event);
  void Wait(float seconds) { Frames(ToInt(seconds * 60) + 1); }
  Callback<void()> Counted() {
    return [this] { ++calls; };
  }

  int calls = 0;

 private:
  void WritePictures() const;
  void WriteRegions() const;
  void WriteEffects() const;
  void WriteSheets() const;
};
