#include "home/scene/facilities/legacy/ParentAtlasFacility.h"

#include "home/scene/facilities/ConstructSpriteManager.h"
#include "home/scene/facilities/FacilityHelper.h"

namespace Deprecated::Tessel::Construct {

std::vector<Ref<SubAtlasFacilityItem>> ParentAtlasFacility::Items() const {
  std::vector<Ref<SubAtlasFacilityItem>> items;
  for (const SubSpriteFacilityConfig& config : Configs)
    for (Ref<SubAtlasFacilityItem> item : config.subFacilitys)
      if (item && item->spRender) items.push_back(item);
  return items;
}

std::vector<Ref<IFacilityItem>> ParentAtlasFacility::GetChildFacilityItems() const {
  std::vector<Ref<IFacilityItem>> items;
  for (Ref<SubAtlasFacilityItem> item : Items()) items.push_back(item.Get());
  return items;
}

void ParentAtlasFacility::SetDrawIndex(const std::string& selected) {
  StoreStyleAndUpdateLamps(selected);
  for (const SubSpriteFacilityConfig& config : Configs) {
    if (!FacilityHelper::IsRepairableForFacilityPrefixName(config.SpriteNamePrefix)) continue;
    const std::string name = config.SpriteNamePrefix + (NeedChangeIndex ? selected : "");
    for (Ref<SubAtlasFacilityItem> item : config.subFacilitys) {
      if (!item || !item->spRender) continue;
      ConstructSpriteManager::LoadSprite(item->spRender, config.AtlasName, name);
      item->SetDrawIndex(selected);
    }
  }
}

bool ParentAtlasFacility::IsTrash() const {
  bool lastIsOld = false;
  for (Ref<SubAtlasFacilityItem> item : Items())
    if (item->spRender->Picture()) lastIsOld = FacilityHelper::ShowsTrash(item->spRender);
  return FacilityBase::IsTrash() || lastIsOld;
}

void ParentAtlasFacility::EndConstructFx() {
  for (Ref<SubAtlasFacilityItem> item : Items()) item->EndConstructFx();
  Facility::EndConstructFx();
}

void ParentAtlasFacility::RefreshColorImpl(bool) {
  for (const SubSpriteFacilityConfig& config : Configs)
    for (Ref<SubAtlasFacilityItem> item : config.subFacilitys) {
      if (item && item->spRender)
        item->spRender->SetTint(currentColor);
      else
        Log::Error("[facility] sub facility cannot be null, facility guid: {}, spritename prefix: {}", GUID(),
                   config.SpriteNamePrefix);
    }
}

void ParentAtlasFacility::SetVisibleImpl(bool pIsVisible, bool withoutStoring) {
  Facility::SetVisibleImpl(pIsVisible, withoutStoring);
  for (Ref<SubAtlasFacilityItem> item : Items()) SetRendererVisible(item->spRender, pIsVisible);
}

}  // namespace Deprecated::Tessel::Construct
