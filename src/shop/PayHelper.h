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
/// The road of a purchase: what is paid for already is looked for, else the player pays; the purchase is checked and
/// noted, consumed, and granted. What was noted and never granted is finished at home, and so is what only the store
/// knows of, because the game or the line was cut off behind the payment. He gets what he has paid for: the goods are
/// written down before, for an update may sell others, or none, under that name.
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
  void CatchUp();
  /// Whether somebody has pressed it and has heard nothing since.
  bool IsUnanswered(const std::string& localProductId) const;
  /// The pop-up check: opens "PanelRebuy" when something is paid for that was never granted.
  bool CheckUnfinishPurchase();
  /// The products of those purchases.
  std::vector<std::string> GetUnfinishedProducts() const;
  /// All that they bring, a line for each part.
  std::vector<Shared<const BonusItemInfoData>> GetUnfinishedGoods() const;
  /// Brings their goods, each with an "OnPayResult" of its own. The answer tells whether nothing is left to bring.
  void FinishPurchases(Callback<void(bool)> onDone);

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
  /// Two purchases can be under way at once, and each grants what it was made for.
  struct Sale {
    std::string localId, actualId;
    int press = 0;  // its number
  };

  void OnStoreOpened();
  void LoadPrices();
  void LookFor(const std::string& product);
  void BuyOrFinish(const Sale& sale);
  void OnOwned(const Sale& sale, const Purchase& purchase);
  bool EndPayment(const std::string& product, int begun, int last);
  void OnPurchase(const Sale& sale, const Purchase& purchase);
  void ReportFailure(const Sale& sale, const PayResultData& result);
  Store::Failed FailureOf(const Sale& sale);
  void Finish(const PayResultDataInternal& order, const Callback<void()>& onEnd);
  void Deliver(PayResultDataInternal order);
  std::optional<int> PriceInToman(const std::string& localProductId) const;

  // By the store's names.
  Table<std::string, int> _unsure;    // the store may hold a purchase of these, made then, that is not noted
  Table<std::string, int> _pressed;   // the last press that has no answer yet
  Table<std::string, int> _answered;  // the last press on a product that needs no payment of its own
  Table<std::string, int> _served;    // the last press before their goods have come
  int _presses = 0;
};

}  // namespace Tessel::Vesmer
