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

/// A purchase, saved in this form from before the payment until its goods are there.
class PayResultDataInternal {
 public:
  std::string transactionId;   // the store's order; empty until it is known
  std::string productId;       // what the store calls it
  std::string localProductId;  // the row of the shop sheet
  int amount = 0;              // in Rial
  std::string receipt;
  std::string signature;
  std::vector<Tessel::Construct::UserItemData> goods;  // that he pays for, whatever the shop sells by now
  int gold = 0;                                        // that lay in the coffer, once he has it
  std::string account;                                 // whose it is; empty: whoever plays here
  int channel = 2;                                     // the store, as Protocol.PayChannel counts
};

/// How a purchase has ended.
class PayResultData {
 public:
  EPayErrorCode code = EPayErrorCode::None;
  std::optional<PayResultDataInternal> data{};  // none after a failure
  std::string msg{};                            // for the log
  std::string showTipKey{};                     // for the player, after a failure
};
