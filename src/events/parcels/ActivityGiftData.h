#pragma once
#include "events/ActivityMiscData.h"

struct ActivityGiftItem {
  std::string giftProductId;
  bool hasBuyGift = false;

  /// Compares the prices. Packs without a price come last.
  int CompareTo(const ActivityGiftItem& other) const;
};

/// The packs that a gift event has chosen at random from the shop, the cheapest first.
class ActivityGiftData : public IActivityMiscData, public IActivityPopGift {
 public:
  ActivityGiftData() = default;
  ActivityGiftData(std::string activityId, int showGiftCount)
      : ActivityID(std::move(activityId)), ShowGiftCount(showGiftCount) {}

  void Reset() override;
  void Save() override;
  bool CanPopGift() const override;
  std::vector<std::string> GetPopGiftData() override;
  std::vector<std::string> SelectPopGiftData(std::vector<Shared<const ShopInfoData>>& datas) override;
  void BuyGift(const std::string& buyID) override;

  std::vector<ActivityGiftItem> ActivityGiftItems;
  std::string ActivityID;
  int ShowGiftCount = 0;  // how many packs are chosen, if the shop has enough
};
