#pragma once
#include "engine/core/DataAsset.h"
#include "services/reports/AnalysisConstant.h"

/// What a gift event sells, and by which icon at home.
class SaleActivityData {
 public:
  std::string GiftActivityId;
  bool Enable = false;  // this one and the next are for scripts
  std::string GiftPanelType;
  std::string GiftType;  // the pack type of what it offers, and the name of its icon's object
  std::string GiftIcon;  // a template below Prefabs/UIItem/MainGiftIcon/
  AnalysisConstant::EInteractionIcon TraceIcon{};
};

/// All gift events that sell something.
class GiftOnSaleActivityData : public DataAsset {
 public:
  std::vector<SaleActivityData> GiftActivityDatas;
};
