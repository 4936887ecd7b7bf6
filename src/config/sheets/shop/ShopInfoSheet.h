#pragma once
#include "config/RowSheet.h"

/// The kinds of support gifts. The bonus of such a gift begins with the digits of its kind.
enum class ActGiftType { Step = 320, PropOut = 321, PropIn = 322, Energy = 323 };

class ShopInfoData : public TamberUtils::CSVData {
 public:
  static constexpr const char* Former = "former";  // the pack type of what only brings what was paid for before

  std::string BuyId;
  std::string BuyIdIOS;
  std::string BuyIdIOSRel;
  std::string BuyIdAndroid;
  std::string BuyIdAndroidRel;  // what the store knows it by
  std::string Name;
  std::string Desc;
  int Type = 0;  // the pack type of pushed packs
  bool OnSale = false;
  std::string Price;  // in dollars
  std::string OriginalPrice;
  std::string Discount;
  std::string PayerType;  // a payer level, or 0 for what is fetched first
  std::string PackType;   // support gifts have support in it
  int BonusId = 0;
  std::string Icon;
  std::string Title;
  std::string PanelName;  // shows it as a pushed pack
  std::string Label;
  float LastTime = 0;  // hours that a pushed pack stays
  std::string ShopIcon;
  std::string NameColor;
  std::string NameID;
};

/// What is sold for money. Every list is a new one, in file order.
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
  /// By pack type too, in spite of its name.
  TamberUtils::Rows<ShopInfoData> GetShopDatasByPayerType(const std::string& packType) const;
  TamberUtils::Rows<ShopInfoData> GetShopDataByPayerType(const std::string& payerType) const;
  TamberUtils::Rows<ShopInfoData> GetShopDatasByPackTypeAndPayerType(const std::string& payerType,
                                                                     const std::string& packType) const;
  TamberUtils::Rows<ShopInfoData> GetShopDatasByPackTypeAndPayerTypeAndBonus(const std::string& payerType,
                                                                             const std::string& packType,
                                                                             const std::vector<int>& bonus) const;

  // The three rounds in which prices are fetched: everybody's, those of the player's payer level, those of the others.
  TamberUtils::Rows<ShopInfoData> GetInitialFetchDatas() const;
  TamberUtils::Rows<ShopInfoData> GetFirstFetchDatas(const std::string& preferredPayerType) const;
  TamberUtils::Rows<ShopInfoData> GetAdditionalFetchDatas(const std::string& preferredPayerType) const;

  /// The support gifts of a kind; none, with a log line, when there are none.
  RowGroup<ShopInfoData> GetShopInfoDatasByType(ActGiftType agt) const;
  /// One of them for the payer level of this sum. The choice does not replay.
  Shared<const ShopInfoData> GetRandomGiftByPayLevel(ActGiftType agt, double payAmount) const;
};
