#pragma once
#include "shop/PayResultData.h"

class BonusItemInfoData;
enum class PostResponseType;
namespace Protocol {
class PaymentCallbackRequest;
}
namespace Tessel::Construct {
struct UserItemData;
}

namespace Tessel::Vesmer {

/// What happens in the game during a purchase: the UI is locked for a moment, then the items are granted or the player
/// gets an error message.
class PayStatusObserver {
 public:
  static void OnPayStart(const std::string& sku);
  /// Grants the items of the order and marks it as granted. This can be an older order than the one that the player is
  /// paying now.
  static void OnPaySuccess(const PayResultData& data);
  /// Adds the items of the product to the save. The caller must save.
  static void GetBuyProductReward(const std::string& productId, const std::string& orderId);
  /// Adds the items of the order to the save. The caller must save.
  static void Grant(PayResultDataInternal& order);
  /// Returns the items that the player has paid for. Old orders don't contain them; for these, returns the items that
  /// the shop sells now.
  static std::vector<Shared<const BonusItemInfoData>> GoodsOf(const PayResultDataInternal& order);
  /// `productId`: BuyId in the shop sheet.
  static void InvokePayFailEvent(const std::string& errorMsgKey, const std::string& productId, bool cancelled = false);
  static Protocol::PaymentCallbackRequest GeneratePaymentCallbackRequest(
      const std::string& paymentID, const std::vector<Tessel::Construct::UserItemData>& itemsAfterGrant);
  /// Ignores the answer, because the game doesn't need it.
  static void OnResponsePaymentCallBack(PostResponseType, const Bytes&) {}

 private:
  static void ReportToAnalytics(const PayResultDataInternal& order);
  static void RaisePaySuccess(const PayResultDataInternal& order);
};

}  // namespace Tessel::Vesmer
