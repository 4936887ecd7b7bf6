#pragma once
#include "home/scene/facilities/kinds/SubAtlasFacilityItem.h"
#include "home/scene/facilities/legacy/Facility.h"

namespace Deprecated::Tessel::Construct {

struct SubSpriteFacilityConfig {
  std::string AtlasName;
  std::string SpriteNamePrefix;
  std::vector<Ref<SubAtlasFacilityItem>> subFacilitys;
};

/// The old version of FacilitySprites. It has several groups of sprites, and all items of a group show the same sprite.
class ParentAtlasFacility : public Facility, public IParentFacilityItem {
 public:
  void SetDrawIndex(const std::string& selected) override;
  /// Returns true if the facility is broken: it has the trash style, or its last item shows a sprite of that style.
  bool IsTrash() const override;
  /// Returns the sprites of all groups.
  std::vector<Ref<IFacilityItem>> GetChildFacilityItems() const override;
  void EndConstructFx() override;

  std::vector<SubSpriteFacilityConfig> Configs;
  bool NeedChangeIndex = true;  // append the style to the sprite names

 protected:
  void RefreshColorImpl(bool isIncludeChildren) override;
  void SetVisibleImpl(bool pIsVisible, bool withoutStoring) override;

 private:
  /// Returns the items that exist and have a drawing.
  std::vector<Ref<SubAtlasFacilityItem>> Items() const;
};

}  // namespace Deprecated::Tessel::Construct
