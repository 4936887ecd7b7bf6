#pragma once

class ShopInfoData;

/// Base class of the data that a live event stores for itself. The public fields are saved as JSON, with their names as
/// keys.
class IActivityMiscData {
 public:
  virtual ~IActivityMiscData() = default;
  virtual void Reset() {}
  virtual void Save() {}
};

/// Interface for event data that contains offers: packs from the shop, identified by their product ids.
class IActivityPopGift {
 public:
  virtual ~IActivityPopGift() = default;
  /// True if at least one of the offered packs hasn't been bought yet.
  virtual bool CanPopGift() const = 0;
  /// Returns the product ids of the offered packs.
  virtual std::vector<std::string> GetPopGiftData() = 0;
  /// Chooses the offers at random from `datas`, and removes them from that list. Returns their product ids.
  virtual std::vector<std::string> SelectPopGiftData(std::vector<Shared<const ShopInfoData>>& datas) = 0;
  /// Only marks the pack as bought. Called after the purchase.
  virtual void BuyGift(const std::string& buyID) = 0;
};
