#pragma once

/// Something that can play a construct effect (repair animation): a facility, or one of its sprites.
class IFacilityItem {
 public:
  virtual ~IFacilityItem() = default;
  PROPERTY virtual std::string FacilityFullGUID() const = 0;
  /// Stores the style, which has a name such as "2".
  virtual void SetDrawIndex(const std::string& selected) = 0;
  /// Calls `onComplete` exactly once, even if the effect is refused, can't be created or is ended early.
  virtual void ShowConstructFx(const std::string& fxName, float delay, Vector3 slideStart, float slideSeconds,
                               bool isShowFade, Callback<void()> onComplete) = 0;
};

class IParentFacilityItem {
 public:
  virtual ~IParentFacilityItem() = default;
  virtual std::vector<Ref<IFacilityItem>> GetChildFacilityItems() const = 0;
};
