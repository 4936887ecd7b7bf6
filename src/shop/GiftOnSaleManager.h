#pragma once
#include "config/sheets/shop/ShopInfoSheet.h"
#include "engine/core/Owned.h"
#include "events/parcels/SaleActivityData.h"
#include "framework/SimpleSingleton.h"
#include "shop/SpecialOfferGiftUserData.h"
#include "shop/conditions/ICondition.h"

class GiftTypeInfoData;

/// Manages packs that are sold at a lower price. There are three kinds: support packs, offered if the player can't pay
/// for moves, tools or lives; packs of gift events; and special offers, which appear under certain conditions. The
/// script event "evtOnSpecialOfferDataChange" is raised when the special offers change.
class GiftOnSaleManager : public SimpleSingleton<GiftOnSaleManager> {
 public:
  void Init() override;

  // ---- Support packs. They are identified by their bonus id.
  /// Chooses a support pack for the player. Returns -1 if none can be offered now.
  int GetPopGift(ActGiftType actGiftType);
  /// Returns the last offered support pack if the player can still buy it, otherwise null. Sets `cd` to the seconds
  /// until its offer ends, or to -1 if there is no offer.
  Shared<const ShopInfoData> GetStayingPopGift(int& cd);
  void SetPopGiftPurchased(int bonuesKey);

  // ---- Gift events.
  Asset<GiftOnSaleActivityData> LoadGiftOnSaleActivityData() const;
  std::optional<SaleActivityData> GetSaleActivityData(const std::string& activityId) const;
  Ref<SceneObject> LoadGiftIconPrefab(const SaleActivityData& data, Ref<Transform> parent) const;
  /// Returns the products that the event offers now, including those that the player has bought. Returns nullopt if the
  /// event isn't running.
  std::optional<std::vector<std::string>> GetActivityGift(const std::string& activityId) const;

  // ---- Special offers. Each one opens PanelSpecialOffer.
  /// Opens new special offers as soon as nothing else needs the player's attention. Can be called at any time.
  void CheckShowSpecialOfferGift();
  /// PopPanelManager calls this. Returns true if a panel was opened; closing it opens the next pop-up.
  bool CheckPopSpecialOfferGift();
  int GetMaxShowGiftCount() const;
  /// Called when the player has closed the panel for buying lives, but has not bought any.
  void SetDirectCloseLifeBuyPanelCondition();
  /// Only marks the offer as bought.
  void BuySpecialOfferGift(const std::string& buyId);
  /// Returns the special offers that the player can buy now.
  PROPERTY std::vector<SpecialOfferGiftUserData> ShowIconSpecialOfferGifts();

 private:
  using Products = std::vector<Shared<const ShopInfoData>>;
  using Row = Shared<const GiftTypeInfoData>;
  template <class T>
  static void ClampListInMaxShowCount(std::vector<T>& list, int maxCount) {
    if (std::ssize(list) > maxCount) list.erase(list.begin() + maxCount, list.end());
  }

  // The minimum interval between two support packs, and the time for which a pack can be bought. Both in seconds; -1 if
  // the config sheet has no value.
  static int GetPopCD();
  static int GetStayCD();
  void LoadPopGifts();
  int LatestPopGiftId() const;
  void SavePopGifts();

  std::optional<std::vector<std::string>> GetActivityGiftByConfig(const std::string& activityId) const;

  void InitSpecialOfferGift();
  void InitCondition();
  bool PopSpecialOfferGift(bool showNextPopPanel);
  void RemoveExpiredSpecialOffers();
  std::vector<Row> CheckAllCondition() const;
  bool PopShowSpecialGift(Products shopInfoDatas, bool showNextPopPanel);
  Shared<const ShopInfoData> GetRandomShopDatas(Products shopInfoDatas);
  void LimitEndTimes();
  void SaveSpecialOfferGiftLocalData() const;
  static void ShowSpecialOfferGiftPanel(const SpecialOfferGiftUserData& data, bool showNextPopPanel);

  // The support packs in the save, by bonus id.
  Table<int, int> _actGiftTime;  // time of the last offer
  Table<int, bool> _actGiftPurchased;
  std::string _timesText, _purchasedText;

  int _maxShowCount = 0;
  std::vector<SpecialOfferGiftUserData> _currentSpecialOfferGiftDatas;  // the oldest first
  /// Bonus ids of the packs that were already offered. When all packs were offered once, the list starts again.
  std::vector<int> _hasShownedSpecialOfferGiftIDs;
  std::vector<std::pair<Row, Owned<ICondition>>> _specialGiftConditionDict;  // the highest priority first
};
