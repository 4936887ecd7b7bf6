#pragma once

/// What a construct effect can be played on: a facility, or one sprite of it.
class IFacilityItem {
 public:
  virtual ~IFacilityItem() = default;
  PROPERTY virtual std::string FacilityFullGUID() const = 0;
  virtual void SetDrawIndex(const std::string& selected) = 0;
  /// onComplete comes once, also when the effect is refused, cannot be made or is cut short.
  virtual void ShowConstructFx(const std::string& fxName, float delay, Vector3 posOffset, float durationOffset,
                               bool isShowFade, Callback<void()> onComplete) = 0;
};

class IParentFacilityItem {
 public:
  virtual ~IParentFacilityItem() = default;
  virtual std::vector<Ref<IFacilityItem>> GetChildFacilityItems() const = 0;
};
