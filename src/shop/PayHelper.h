#pragma once
#include "engine/devices/Store.h"
#include "framework/SimpleSingleton.h"
#include "shop/PayResultData.h"

class BonusItemInfoData;
class ShopInfoData;

namespace Tessel::Vesmer {

/// Sells the products of the shop through the store. `localProductId` is the BuyId in the shop sheet, `actualProductId`
/// is the id that the store uses.
///
/// A purchase takes these steps:
/// 1. The game asks the store for purchases that are already paid. It does this when the player presses a price,
///    returns to the home scene or to the app, or starts the game.
/// 2. If the player has pressed a price and nothing is paid yet, the store asks the player to pay.
/// 3. The paid purchase is stored on the device as an order. The order contains the items, because an update may change
///    or remove the product.
/// 4. The purchase is consumed at the store.
/// 5. The items are granted: at once if the player is waiting for them, otherwise in the home scene.
class PayHelper : public SimpleSingleton<PayHelper> {
 public:
  void Init() override;
  /// Connects to the store again, with the current products of the shop sheet.
  void InitPurchasing();

  /// Starts a purchase. The result is the script event "OnPayResult". It can arrive at any time, even in another scene,
  /// or never.
  void Pay(const std::string& localProductId);
  /// Asks the store for paid purchases that may not be stored on this device, and stores them. Call it before the home
  /// scene is loaded, because the answers take some time.
  void FetchOwnedPurchases();
  /// Called when the player returns to the home scene or to the app, for example from the store's window. Asks the
  /// store for unfinished purchases and current prices.
  void RefreshFromStore();
  /// Returns true while a purchase of this product is waiting for the store's answer. Until then, the player isn't
  /// asked to pay again.
  bool IsWaitingForStore(const std::string& localProductId) const;
  /// PopPanelManager calls this. Opens PanelRebuy if there are orders that are paid but not granted. If they have no
  /// items, grants them without the panel. During a login, returns false, and offers them when the login has ended.
  bool CheckUnfinishPurchase();
  /// Returns the products of all orders that are paid but not granted.
  std::vector<std::string> GetUnfinishedProducts() const;
  /// Returns the items of all orders that are paid but not granted, one entry for each item.
  std::vector<Shared<const BonusItemInfoData>> GetUnfinishedGoods() const;
  /// Grants all paid orders. Raises one "OnPayResult" for each of them.
  void DeliverPaidPurchases();

  /// Returns the price in toman, or "Unknown" if the shop sheet doesn't contain the product. The script event
  /// "OnPrices" is raised when the prices of the store have arrived.
  std::string GetProductPriceStr(const std::string& localProductId) const;
  /// Returns the price in toman as a number, or 0 if the shop sheet doesn't contain the product.
  double GetProductPrice(const std::string& localProductId) const;
  /// Returns the price in US cents. Because of rounding errors it can be 1 too low: 4.99 dollars returns 498.
  static int GetProductAmount(const std::string& actualProductId);
  std::optional<Product> GetProduct(const std::string& localProductId) const;
  std::optional<Product> GetProductById(const std::string& localProductId, std::string& actualProductId,
                                        int& productIndex) const;

  // The shop sheet contains prices in US dollars (USD), the store has them in Iranian rial (IRR), and players see
  // toman.
  PROPERTY static float USD2IRRExchangeRate();
  PROPERTY static float IRR2TomanExchangeRate();
  PROPERTY static float USDRevision();        // added to each price, so that 0.99 becomes 1 dollar
  PROPERTY static float CafeBazaarTaxRate();  // not used for any price
  PROPERTY static float CafeBazaarTaxRevisionRate();
  /// Converts the price, and adds USDRevision() and the tax.
  static int USD2IRR(float priceUSD);
  static int IRR2Toman(float priceIRR);
  /// Converts the price, and adds USDRevision() and the tax.
  static int USD2Toman(float priceUSD);

  std::string CurrentPayLocalProductId;  // the product of the last purchase
  int currentChannel = PayResultDataInternal().channel;

 private:
  using Order = PayResultDataInternal;
  struct Press : Order {
    /// In seconds since the device was started. Game time can't be used, because it changes when the server sends its
    /// time.
    int64_t time = INT32_MIN;
  };

  void OnStoreOpened();
  void LoadPrices();
  Press AwaitedOrder(const std::string& product) const;
  void FetchPurchaseThenGrantOrBuy(const std::string& product);
  void AcceptPurchase(const std::string& product, const Purchase& purchase);
  void GrantOrBuy(const std::string& product);
  void GrantOrFail(const std::string& product, int code, const std::string& message);
  bool GrantAwaited(const std::string& product);
  void Buy(Order order);
  void Fail(const Order& order, int code, const std::string& message);
  void ReportFailure(const Order& order, const PayResultData& result);
  void Deliver(const Order& order);
  void OfferIfAtHome();
  std::optional<int> PriceInToman(const std::string& localProductId) const;

  // Both fields use the store's product ids.
  Table<std::string, Press> _awaitedOrders;  // the orders that the player is waiting for
  /// Products that may have a paid purchase at the store. The store hasn't answered for them since the start of the
  /// game.
  std::vector<std::string> _unconfirmedProducts;
};

}  // namespace Tessel::Vesmer
