#pragma once
#include "config/sheets/shop/ShopInfoSheet.h"
#include "engine/core/Owned.h"
#include "events/parcels/SaleActivityData.h"
#include "framework/SimpleSingleton.h"
#include "shop/SpecialOfferGiftUserData.h"
#include "shop/conditions/ICondition.h"

class GiftTypeInfoData;

/// Offers at a lower price: a support pack for who cannot pay for moves, tools or lives; the packs of gift events; and
/// special offers, each called up by a condition. Changes of the last raise the script event
/// "evtOnSpecialOfferDataChange".
class GiftOnSaleManager : public SimpleSingleton<GiftOnSaleManager> {
 public:
  void Init() override;

  // ---- Support packs, by their bonus.
  /// Draws one for the player; -1 when none may come now.
  int GetPopGift(ActGiftType actGiftType);
  /// The one that was left unbought, with the seconds that it stays; none and -1 without one.
  Shared<const ShopInfoData> GetStayingPopGift(int& cd);
  void SetPopGiftPurchased(int bonuesKey);

  // ---- Gift events.
  Asset<GiftOnSaleActivityData> LoadGiftOnSaleActivityData() const;
  std::optional<SaleActivityData> GetSaleActivityData(const std::string& activityId) const;
  Ref<SceneObject> LoadGiftIconPrefab(const SaleActivityData& data, Ref<Transform> parent) const;
  /// The products on offer now, bought ones too. None while the event rests.
  std::optional<std::vector<std::string>> GetActivityGift(const std::string& activityId) const;

  // ---- Special offers. Each opens "PanelSpecialOffer".
  /// At any time.
  void CheckShowSpecialOfferGift();
  /// The pop-up check. True when a panel has opened; who closes it goes on with the next.
  bool CheckPopSpecialOfferGift();
  int GetMaxShowGiftCount() const;
  /// The player has closed the panel of lives unbought.
  void SetDirectCloseLifeBuyPanelCondition();
  void BuySpecialOfferGift(const std::string& buyId);
  /// Those that can be bought now.
  PROPERTY std::vector<SpecialOfferGiftUserData> ShowIconSpecialOfferGifts();

 private:
  using Products = std::vector<Shared<const ShopInfoData>>;
  using Row = Shared<const GiftTypeInfoData>;
  template <class T>
  static void ClampListInMaxShowCount(std::vector<T>& list, int maxCount) {
    if (std::ssize(list) > maxCount) list.erase(list.begin() + maxCount, list.end());
  }

  // Seconds; -1 when the sheet has none.
  static int GetPopCD();
  static int GetStayCD();
  void ReadPops();
  int LatestPop() const;
  void SavePops();

  std::optional<std::vector<std::string>> GetActivityGiftByConfig(const std::string& activityId) const;

  void InitSpecialOfferGift();
  void InitCondition();
  bool PopSpecialOfferGift(bool showNextPopPanel);
  bool HasFreePlace();
  std::vector<Row> CheckAllCondition() const;
  bool PopShowSpecialGift(Products shopInfoDatas, bool showNextPopPanel);
  Shared<const ShopInfoData> GetRandomShopDatas(Products shopInfoDatas);
  void TrimTimes();
  void SaveSpecialOfferGiftLocalData() const;
  static void ShowSpecialOfferGiftPanel(const SpecialOfferGiftUserData& data, bool showNextPopPanel);

  // Support packs by their bonus, as the player's record had them when they were read.
  Table<int, int> _actGiftTime;  // when they came
  Table<int, bool> _actGiftPurchased;
  std::string _timesText, _purchasedText;

  int _maxShowCount = 0;
  std::vector<SpecialOfferGiftUserData> _currentSpecialOfferGiftDatas;  // the oldest first
  std::vector<int> _hasShownedSpecialOfferGiftIDs;                      // by their bonus, until all have had their turn
  std::vector<std::pair<Row, Owned<ICondition>>> _specialGiftConditionDict;  // the most urgent first
};
