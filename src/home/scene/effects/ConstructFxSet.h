#pragma once

/// One effect of a set, played on one facility.
class ConstructFx {
 public:
  /// Does nothing.
  void SetAsDelayDestroy() {}

  std::string RegionID;
  std::string FacilityID;  // "region:facility", or the id of a facility item
  std::string SubFacGUID;
  float Delay = 0;
  std::string FxName;
  std::string posOffsetStr;
  Vector3 posOffset;  // world position from which the facility slides in; zero: it doesn't move
  float durationOffset = 0;
  bool isShowFade = false;
};

/// A set of construct effects (animations of facilities that are repaired) that play together, with one sound and one
/// callback.
class ConstructFxSet {
 public:
  /// Plays all effects of the set. Plays nothing and calls the callback at once if the set is already playing, or while
  /// FxManager::EndConstructEffects() runs.
  void ShowConstructFx(Callback<void()> onFxComplete = {});
  void OnFacilityFxComplete();
  void SetFacilityVisibility(bool visible);

  void AddConstructFx(const std::string& facGUID = "");
  void RemoveConstructFx(Shared<ConstructFx> fx);
  /// Replaces the name and the effects. Copies only the facility, the delay and the name of each effect.
  void CopyData(const ConstructFxSet& set2);

  std::string Name;
  std::vector<Shared<ConstructFx>> FxList;
  std::string AudioEventName;
  float AudioDelay = 0;
  bool IsFoldOut = false;

 private:
  void PlaySound() const;

  /// The state of a running set. The callbacks of the effects share it, because the sets may be reloaded before these
  /// callbacks run.
  struct Play {
    void OnEffectEnded();
    int showCount = 0;  // number of effects that are still playing
    Callback<void()> onFxComplete;
  };
  Shared<Play> _play = std::make_shared<Play>();
};

class ConstructFxSetData : public DataAsset {
 public:
  std::vector<Shared<ConstructFxSet>> ConstructFxList;
};
