#pragma once
#include "engine/devices/Store.h"
#include "framework/SimpleSingleton.h"
#include "shop/PayResultData.h"

class BonusItemInfoData;
class ShopInfoData;

namespace Tessel::Vesmer {

/// Sells the shop's goods through the store. A product is named by its row of the shop sheet (BuyId), unless it is
/// called the actual one, which is the store's name for it.
///
/// A press, a return, a homecoming and a start take the orders of a product as far as they can go: the store is asked
/// what is paid for, that is noted and used up there, and who has pressed gets his goods, or is asked to pay. What
/// nobody has waited for greets him at home. He gets what he has paid for: the goods are written down before, for an
/// update may sell others, or none, under that name.
class PayHelper : public SimpleSingleton<PayHelper> {
 public:
  void Init() override;
  /// Opens the store once more, with the products of the sheet.
  void InitPurchasing();

  /// Its outcome is the script event "OnPayResult": at any time, perhaps in another scene, perhaps never.
  void Pay(const std::string& localProductId);
  /// Asks for what is paid for and may not be noted, and notes it. The answers come later, so this is asked before a
  /// home is there.
  void FetchOwned();
  /// At each homecoming, and when he is back from elsewhere, perhaps from the store's own window: what the store has
  /// left open is asked for again, and so are its prices.
  void RefreshFromStore();
  /// Whether somebody has pressed it, and may still get an answer. Meanwhile nobody is asked to pay once more.
  bool IsUnanswered(const std::string& localProductId) const;
  /// The pop-up check: opens "PanelRebuy" when something is paid for that was never granted.
  bool CheckUnfinishPurchase();
  /// The products of those purchases.
  std::vector<std::string> GetUnfinishedProducts() const;
  /// All that they bring, a line for each part.
  std::vector<Shared<const BonusItemInfoData>> GetUnfinishedGoods() const;
  /// Brings their goods, each with an "OnPayResult" of its own.
  void FinishPurchases();

  /// In Toman. "Unknown" for a product that the sheet lacks. The script event "OnPrices" tells when the store has named
  /// its own.
  std::string GetProductPriceStr(const std::string& localProductId) const;
  /// The same as a number; 0 for what the sheet lacks.
  double GetProductPrice(const std::string& localProductId) const;
  /// In cents of a dollar, cut off: 4.99 gives 498.
  static int GetProductAmount(const std::string& actualProductId);
  std::optional<Product> GetProduct(const std::string& localProductId) const;
  std::optional<Product> GetProductById(const std::string& localProductId, std::string& actualProductId,
                                        int& productIndex) const;

  // The sheet's prices are in dollars, the store's in Rial, and players see Toman.
  PROPERTY static float USD2IRRExchangeRate();
  PROPERTY static float IRR2TomanExchangeRate();
  PROPERTY static float USDRevision();        // 0.99 becomes a whole dollar
  PROPERTY static float CafeBazaarTaxRate();  // in no price
  PROPERTY static float CafeBazaarTaxRevisionRate();
  static int USD2IRR(float priceUSD);
  static int IRR2Toman(float priceIRR);
  static int USD2Toman(float priceUSD);

  std::string CurrentPayLocalProductId;  // of the newest purchase
  int currentChannel = PayResultDataInternal().channel;

 private:
  using Order = PayResultDataInternal;
  struct Press : Order {
    int64_t time = INT32_MIN;  // by the phone's up-time: the game clock moves when the server tells the time
  };

  void OnStoreOpened();
  void LoadPrices();
  Press Pressed(const std::string& product) const;
  void FetchPurchase(const std::string& product);
  void AcceptPurchase(const std::string& product, const Purchase& purchase);
  void Answer(const std::string& product, int code, const std::string& message);
  void Buy(Order order);
  void Fail(const Order& order, int code, const std::string& message);
  void ReportFailure(const Order& order, const PayResultData& result);
  void Deliver(const Order& order);
  std::optional<int> PriceInToman(const std::string& localProductId) const;

  // By the store's names.
  Table<std::string, Press> _pressed;  // who waits for an answer
  std::vector<std::string> _unsure;    // the store has not told since it opened whether it holds a purchase of these
};

}  // namespace Tessel::Vesmer
