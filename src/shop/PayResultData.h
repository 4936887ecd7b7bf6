#pragma once
#include "player/UserItemData.h"

/// Why a purchase has failed. What the store says passes through with its own number.
enum class EPayErrorCode {
  None = -1,
  IAP_PurchasingUnavailable,
  IAP_ExistingPurchasePending,
  IAP_ProductUnavailable,
  IAP_SignatureInvalid,
  IAP_UserCancelled,
  IAP_PaymentDeclined,
  IAP_DuplicateTransaction,
  IAP_Unknown,
  IAP_NotInitialized,
  IAP_ProductNull
};

/// How far an order has come. Only an answer of the store moves it. After a start nobody waits for one any more, so
/// what was being paid then is open.
enum class OrderState {
  Granted,  // the goods have come into a save on this device; notes of older versions have no state
  Asked,    // pressed: is it paid for already?
  Paying,   // the store has been asked to sell it
  Open,     // refused, cancelled or unanswered: it may still be approved, days later
  Paid,     // the store still has the purchase
  UsedUp    // it has it no more, and the goods are due
};

/// An order, from the first press until its goods are in the player's save, and for good.
class PayResultDataInternal {
 public:
  std::string id;              // the store hands it back with the purchase; older ones have none
  std::string transactionId;   // the store's order; empty until it is known
  std::string productId;       // what the store calls it
  std::string localProductId;  // the row of the shop sheet
  int amount = 0;              // in Rial
  std::string receipt;
  std::string signature;
  std::vector<Tessel::Construct::UserItemData> goods;  // that he pays for, whatever the shop sells by now
  int gold = 0;                                        // that lay in the coffer
  int run = 0;                                         // of the coffer
  std::string account;                                 // whose it is; empty: whoever plays here
  OrderState state = OrderState::Granted;
  int channel = 2;  // the store, as Protocol.PayChannel counts
};

/// How a purchase has ended.
class PayResultData {
 public:
  EPayErrorCode code = EPayErrorCode::None;
  std::optional<PayResultDataInternal> data{};  // none after a failure
  std::string msg{};                            // for the log
  std::string showTipKey{};                     // for the player, after a failure
};
