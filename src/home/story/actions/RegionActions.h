#pragma once
#include "home/scene/night/NightControl.h"
#include "home/story/actions/ScreenplayAction.h"

class Region;

class UnlockRegion : public ScreenplayAction {
 public:
  std::string regionId;

 protected:
  void Enter() override;
};

/// Changes the brightness of a region.
class RegionColor : public ScreenplayAction {
 public:
  std::string RegionGUID;
  float TargetColorMulti = 1;
  float TimeScale = 1;
  bool IsImmediate = false;

 protected:
  void Enter() override;
  void Step() override;

 private:
  void ReplaceOthersInRegion();
  void Apply(float multi);

  Ref<Region> _region;
  static inline std::vector<Ref<RegionColor>> _runningActions;  // running actions, at most one for each region
};

class ActorNightSetting : public ScreenplayAction {
 public:
  bool IsNight = true;
  NightControl::ENightDepth depth = NightControl::ENightDepth::Light;
  float factor = 0;
  float duration = 0;
  bool IsDayWhenScreenplayOver = false;  // ends the night when the screenplay ends, unless it was night before

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

/// Switches the lamp of a facility on or off.
class ActorNightLampSwitch : public ScreenplayAction {
 public:
  std::string FacilityId;
  bool IsLampOn = false;

 protected:
  void Enter() override;
};
