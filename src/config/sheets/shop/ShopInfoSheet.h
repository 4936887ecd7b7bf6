#pragma once
#include "config/RowSheet.h"

/// The kinds of support packs. They are offered if the player can't pay for moves (Step), boosters (PropOut), tools
/// (PropIn) or lives (Energy). The bonus id of a support pack starts with the digits of its kind.
enum class ActGiftType { Step = 320, PropOut = 321, PropIn = 322, Energy = 323 };

class ShopInfoData : public TamberUtils::CSVData {
 public:
  /// Pack type of products that are no longer sold. They only remain so that earlier purchases can be delivered.
  static constexpr const char* FormerPackType = "former";

  std::string BuyId;
  std::string BuyIdIOS;
  std::string BuyIdIOSRel;
  std::string BuyIdAndroid;
  std::string BuyIdAndroidRel;  // product id in the app store
  std::string Name;
  std::string Desc;
  int Type = 0;  // the pack type, for products that PackPushConfigSheet offers
  bool OnSale = false;
  std::string Price;  // in US dollars
  std::string OriginalPrice;
  std::string Discount;
  std::string PayerType;  // the payer level that the product is for, or "0" for all players
  std::string PackType;   // contains "support" for support packs
  int BonusId = 0;
  std::string Icon;
  std::string Title;
  std::string PanelName;  // panel that offers the pack
  std::string Label;
  float LastTime = 0;  // hours during which the pack is offered
  std::string ShopIcon;
  std::string NameColor;
  std::string NameID;
};

/// All products that are sold for money. Functions that return a list create a new one, in file order.
class ShopInfoSheet : public KeyedSheet<ShopInfoData, &ShopInfoData::BuyId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/ShopInfo";
  ShopInfoSheet() : KeyedSheet(CONFIG_PATH, 800) {}

  Shared<const ShopInfoData> GetShopInfoData(const std::string& BuyId) const;
  Shared<const ShopInfoData> GetShopInfoDataByBonusId(int bonusId) const;
  Shared<const ShopInfoData> GetShopDataByPlatformBuyId(const std::string& actualProductId) const;
  std::optional<std::string> GetBuyIdBySdkSku(const std::string& sku) const;

  TamberUtils::Rows<ShopInfoData> GetShopInfoDatas() const;
  TamberUtils::Rows<ShopInfoData> GetShopDatasByPackType(const std::string& packType) const;
  /// The parameter is the pack type, despite the name of the function.
  TamberUtils::Rows<ShopInfoData> GetShopDatasByPayerType(const std::string& packType) const;
  TamberUtils::Rows<ShopInfoData> GetShopDataByPayerType(const std::string& payerType) const;
  TamberUtils::Rows<ShopInfoData> GetShopDatasByPackTypeAndPayerType(const std::string& payerType,
                                                                     const std::string& packType) const;
  TamberUtils::Rows<ShopInfoData> GetShopDatasByPackTypeAndPayerTypeAndBonus(const std::string& payerType,
                                                                             const std::string& packType,
                                                                             const std::vector<int>& bonus) const;

  // Prices are fetched in three steps: products for all players, products for the player's payer level, and products
  // for the other levels.
  TamberUtils::Rows<ShopInfoData> GetInitialFetchDatas() const;
  TamberUtils::Rows<ShopInfoData> GetFirstFetchDatas(const std::string& preferredPayerType) const;
  TamberUtils::Rows<ShopInfoData> GetAdditionalFetchDatas(const std::string& preferredPayerType) const;

  /// Returns the support packs of this kind. Returns null and logs an error if there are none.
  RowGroup<ShopInfoData> GetShopInfoDatasByType(ActGiftType agt) const;
  /// Returns a random support pack of this kind for the payer level of `payAmount`. The choice is not deterministic in
  /// replays.
  Shared<const ShopInfoData> GetRandomGiftByPayLevel(ActGiftType agt, double payAmount) const;
};
