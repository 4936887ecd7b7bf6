#pragma once

class ShopInfoData;

/// What one kind of live event saves of its own, as JSON: its public fields, by their names.
class IActivityMiscData {
 public:
  virtual ~IActivityMiscData() = default;
  virtual void Reset() {}
  virtual void Save() {}
};

/// Such data that offers packs of the shop, named by their products.
class IActivityPopGift {
 public:
  virtual ~IActivityPopGift() = default;
  /// Something on offer is not bought yet.
  virtual bool CanPopGift() const = 0;
  virtual std::vector<std::string> GetPopGiftData() = 0;
  /// Draws the offers; each leaves the list.
  virtual std::vector<std::string> SelectPopGiftData(std::vector<Shared<const ShopInfoData>>& datas) = 0;
  virtual void BuyGift(const std::string& buyID) = 0;
};
