#pragma once
#include "home/scene/facilities/kinds/SubAtlasFacilityItem.h"
#include "home/scene/facilities/legacy/Facility.h"

namespace Deprecated::Tessel::Construct {

struct SubSpriteFacilityConfig {
  std::string AtlasName;
  std::string SpriteNamePrefix;
  std::vector<Ref<SubAtlasFacilityItem>> subFacilitys;
};

/// An older facility of many sprites, in groups that show the same one.
class ParentAtlasFacility : public Facility, public IParentFacilityItem {
 public:
  void SetDrawIndex(const std::string& selected) override;
  /// The last sprite decides.
  bool IsTrash() const override;
  std::vector<Ref<IFacilityItem>> GetChildFacilityItems() const override;
  void EndConstructFx() override;

  std::vector<SubSpriteFacilityConfig> Configs;
  bool NeedChangeIndex = true;  // the style follows each group's prefix

 protected:
  void RefreshColorImpl(bool isIncludeChildren) override;
  void SetVisibleImpl(bool pIsVisible, bool notUpdateIndex) override;

 private:
  /// Those that are there, with their drawing.
  std::vector<Ref<SubAtlasFacilityItem>> Items() const;
};

}  // namespace Deprecated::Tessel::Construct
