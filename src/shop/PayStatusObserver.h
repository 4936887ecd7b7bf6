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

/// What a purchase changes in the game: a moment without presses, then goods, or a word to the player.
class PayStatusObserver {
 public:
  static void OnPayStart(const std::string& sku);
  /// Grants the goods of the purchase, whatever has been pressed since, and ends its note.
  static void OnPaySuccess(const PayResultData& data);
  static void GetBuyProductReward(const std::string& productId, const std::string& orderId);
  /// What it brings: the goods that were paid for, or of an older note what the shop sells under its name.
  static std::vector<Shared<const BonusItemInfoData>> GoodsOf(const PayResultDataInternal& order);
  /// productId: the row of the shop sheet that was pressed.
  static void InvokePayFailEvent(const std::string& errorMsgKey, const std::string& productId, bool cancelled = false);
  static Protocol::PaymentCallbackRequest GeneratePaymentCallbackRequest(
      const std::string& paymentID, const std::vector<Tessel::Construct::UserItemData>& historicalItems);
  /// Nothing here depends on the answer.
  static void OnResponsePaymentCallBack(PostResponseType, const Bytes&) {}

 private:
  static void Grant(PayResultDataInternal& order);
  static void Report(const PayResultDataInternal& order);
  static void TellPlayer(const PayResultDataInternal& order);
};

}  // namespace Tessel::Vesmer
