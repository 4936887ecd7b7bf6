#pragma once

/// The effect of one facility in a set.
class ConstructFx {
 public:
  void SetAsDelayDestroy() {}

  std::string RegionID;
  std::string FacilityID;  // the full one, or that of an item
  std::string SubFacGUID;
  float Delay = 0;
  std::string FxName;
  std::string posOffsetStr;
  Vector3 posOffset;  // where in the world it moves in from; zero: it stays
  float durationOffset = 0;
  bool isShowFade = false;
};

/// Construct effects that play together, with one sound and one callback.
class ConstructFxSet {
 public:
  /// While it plays already, this only calls back.
  void ShowConstructFx(Callback<void()> onFxComplete = {});
  void OnFacilityFxComplete();
  void SetFacilityVisibility(bool visible);

  void AddConstructFx(const std::string& facGUID = "");
  void RemoveConstructFx(Shared<ConstructFx> fx);
  void CopyData(const ConstructFxSet& set2);

  std::string Name;
  std::vector<Shared<ConstructFx>> FxList;
  std::string AudioEventName;
  float AudioDelay = 0;
  bool IsFoldOut = false;

 private:
  void PlaySound() const;

  /// Its facilities hold it too: the sets may be loaded anew meanwhile.
  struct Play {
    void CountDown();
    int showCount = 0;  // effects that have not ended
    Callback<void()> onFxComplete;
  };
  Shared<Play> _play = std::make_shared<Play>();
};

class ConstructFxSetData : public DataAsset {
 public:
  std::vector<Shared<ConstructFxSet>> ConstructFxList;
};
