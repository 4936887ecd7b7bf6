#include "home/scene/facilities/kinds/FacilitySprites.h"

#include "home/scene/facilities/ConstructSpriteManager.h"
#include "home/scene/facilities/FacilityHelper.h"
#include "home/scene/regions/RegionManager.h"
#include "home/scene/regions/RegionRemodelData.h"

// ---- Creating the items from data.

void SubFacilityItemConfig::CopyTo(FacilitySprites::SubSpriteFacilityConfig& config, Ref<FacilitySprites> parent,
                                   bool loadSprite) const {
  config = {SpriteNamePrefix(), {}};
  const bool takesStyle = FacilityHelper::IsRepairableForFacilityPrefixName(SpriteNamePrefix());
  Asset<SceneObject> prefab = RegionRemodelData::LoadSubAtlasFacilityItemTemplate();
  for (const SpriteRendererData& sprite : SpriteRendererDatas())
    for (int place = 0; place < std::ssize(sprite.TransformList()); ++place) {
      Ref<SubAtlasFacilityItem> item = prefab->Copy(parent->Object())->Get<SubAtlasFacilityItem>();
      sprite.CopyTo(item->spRender, place, loadSprite || !takesStyle);
      sprite.CopyTo(item, place);
      config.SubFacilities.push_back(item);
    }
}

Ref<FacilityBase> FacilitySprites_RemodelData::Remodel() const { return CreateFacility<FacilitySprites>(); }

bool FacilitySprites_RemodelData::IsInitialZeroStyle() const {
  auto styled = std::ranges::find_if(Configs(), FacilityHelper::IsRepairableForFacilityPrefixName,
                                     &SubFacilityItemConfig::SpriteNamePrefix);
  return !IsFixed() && styled != Configs().end() &&
         std::ranges::any_of(styled->SpriteRendererDatas(), FacilityHelper::IsFacilityNameOld,
                             &SpriteRendererData::SpriteName);
}

void FacilitySprites::copyFromImpl(const FacilityRemodelData& remodelData) {
  auto* record = dynamic_cast<const FacilitySprites_RemodelData*>(&remodelData);
  if (!record) return;
  Configs.clear();
  for (const SubFacilityItemConfig& group : record->Configs()) group.CopyTo(Configs.emplace_back(), this, isFixed);
  EachItem([this](SubAtlasFacilityItem& item) { SetRendererVisible(item.spRender, IsVisible()); });
  if (record->HasOtherDrawObjects()) otherDrawObjects = Object()->FindAllInTree<SpriteDrawing>(In::WholeTree);
  RegionManager::Instance()->RefreshGUIDToSubFacilityItems(GetChildFacilityItems(), false);
}

void FacilitySprites::DoBeforeDestroy() {
  RegionManager::Instance()->RefreshGUIDToSubFacilityItems(GetChildFacilityItems(), true);
}

// ---- Items.

std::vector<Ref<IFacilityItem>> FacilitySprites::GetChildFacilityItems() const {
  std::vector<Ref<IFacilityItem>> items;
  EachItem([&](SubAtlasFacilityItem& item) { items.push_back(&item); });
  return items;
}

const Table<std::string, Ref<SubAtlasFacilityItem>>& FacilitySprites::SubFacilityItemDict() {
  if (subFacilityItemDict.Empty())
    EachItem([this](SubAtlasFacilityItem& item) { subFacilityItemDict.Set(item.fullGUID, &item); });
  return subFacilityItemDict;
}

Ref<SubAtlasFacilityItem> FacilitySprites::FindFacilityItem(const std::string& subFacGUID) {
  return SubFacilityItemDict().Get(subFacGUID);
}

void FacilitySprites::EndConstructFx() {
  EachItem([](SubAtlasFacilityItem& item) { item.EndConstructFx(); });
  FacilityBase::EndConstructFx();
}

// ---- Style, visibility and colour.

void FacilitySprites::SetDrawIndex(const std::string& selected) {
  StoreStyleAndUpdateLamps(selected);
  for (const SubSpriteFacilityConfig& config : Configs) {
    if (!FacilityHelper::IsRepairableForFacilityPrefixName(config.SpriteNamePrefix)) continue;
    const std::string name = isFixed ? config.SpriteNamePrefix : config.SpriteNamePrefix + selected;
    for (const Ref<SubAtlasFacilityItem>& item : config.SubFacilities) {
      if (!item) continue;
      ConstructSpriteManager::LoadSprite(item->spRender, "", name);
      item->SetDrawIndex(selected);
    }
  }
  LoadDrawObject();  // marks the sprites as loaded, so that SetVisible() doesn't load them again
}

bool FacilitySprites::IsTrash() const {
  bool isTrash = FacilityBase::IsTrash();
  EachItem([&](SubAtlasFacilityItem& item) { isTrash = isTrash || FacilityHelper::ShowsTrash(item.spRender); });
  return isTrash;
}

void FacilitySprites::RefreshColorImpl(bool) {
  for (const Ref<SpriteDrawing>& other : otherDrawObjects)
    if (other) other->SetTint(currentColor);
  EachItem([this](SubAtlasFacilityItem& item) { item.spRender->SetTint(currentColor); });
}

void FacilitySprites::SetVisibleImpl(bool pIsVisible, bool) {
  for (const Ref<SpriteDrawing>& other : otherDrawObjects)
    if (other) other->Object()->SetActive(pIsVisible);
  EachItem([&](SubAtlasFacilityItem& item) { SetRendererVisible(item.spRender, pIsVisible); });
}

void FacilitySprites::DoFadeAlpha(float alpha, float duration) { FadeRenderers(otherDrawObjects, alpha, duration); }
