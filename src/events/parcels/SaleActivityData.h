#pragma once
#include "engine/core/DataAsset.h"
#include "services/reports/AnalysisConstant.h"

/// Describes what a gift event sells, and its icon in the home scene.
class SaleActivityData {
 public:
  std::string GiftActivityId;
  bool Enable = false;  // Enable and GiftPanelType are only used by scripts
  std::string GiftPanelType;
  std::string GiftType;  // type of the packs in the shop's config sheet, and name of the icon's object
  std::string GiftIcon;  // a prefab below Prefabs/UIItem/MainGiftIcon/
  AnalysisConstant::EInteractionIcon TraceIcon{};
};

/// The list of all gift events that sell something.
class GiftOnSaleActivityData : public DataAsset {
 public:
  std::vector<SaleActivityData> GiftActivityDatas;
};
