#pragma once
#include "home/scene/facilities/FacilityRecords.h"
#include "home/scene/facilities/kinds/SubAtlasFacilityItem.h"

/// A facility that is drawn by several groups of sprites, such as a row of lamps or a pair of chairs.
class FacilitySprites : public FacilityBase, public IParentFacilityItem {
 public:
  struct SubSpriteFacilityConfig {
    std::string SpriteNamePrefix;  // if it ends with "_", the style is appended
    std::vector<Ref<SubAtlasFacilityItem>> SubFacilities;
  };

  std::vector<Ref<IFacilityItem>> GetChildFacilityItems() const override;
  PROPERTY const Table<std::string, Ref<SubAtlasFacilityItem>>& SubFacilityItemDict();
  Ref<SubAtlasFacilityItem> FindFacilityItem(const std::string& subFacGUID);
  void SetDrawIndex(const std::string& selected) override;
  /// Returns true if the facility is broken, or one of its sprites shows the broken state.
  bool IsTrash() const override;
  /// Only fades `otherDrawObjects`, not the sprites of the groups.
  void DoFadeAlpha(float alpha, float duration) override;
  void EndConstructFx() override;
  /// Removes the facility's sprites from the items that RegionManager can find.
  void DoBeforeDestroy() override;

  std::vector<SubSpriteFacilityConfig> Configs;

 protected:
  void copyFromImpl(const FacilityRemodelData& remodelData) override;
  void RefreshColorImpl(bool isIncludeChildren) override;
  void SetVisibleImpl(bool pIsVisible, bool withoutStoring) override;

 private:
  template <class F>
  void EachItem(F step) const {
    for (const SubSpriteFacilityConfig& config : Configs)
      for (const Ref<SubAtlasFacilityItem>& item : config.SubFacilities)
        if (item && item->spRender) step(*item);
  }

  AUTHORED std::vector<Ref<SpriteDrawing>> otherDrawObjects;
  Table<std::string, Ref<SubAtlasFacilityItem>> subFacilityItemDict;
};

/// The data of one group of sprites.
class SubFacilityItemConfig {
 public:
  PROPERTY const std::string& SpriteNamePrefix() const { return a; }
  PROPERTY const std::vector<SpriteRendererData>& SpriteRendererDatas() const { return b; }
  /// Creates the sprite objects of the group. If the group has styles and `loadSprite` is false, their pictures are not
  /// loaded yet.
  void CopyTo(FacilitySprites::SubSpriteFacilityConfig& config, Ref<FacilitySprites> parent, bool loadSprite) const;

  std::string a;
  std::vector<SpriteRendererData> b;
};

class FacilitySprites_RemodelData : public FacilityRemodelData {
 public:
  Ref<FacilityBase> Remodel() const override;
  bool IsInitialZeroStyle() const override;

  PROPERTY const std::vector<SubFacilityItemConfig>& Configs() const { return s0; }
  PROPERTY bool HasOtherDrawObjects() const { return s1; }

  std::vector<SubFacilityItemConfig> s0;
  bool s1 = false;
};
