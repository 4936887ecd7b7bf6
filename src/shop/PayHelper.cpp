#include "shop/PayHelper.h"

#include "StoreKey.h"
#include "config/ConfManager.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "content/scripts/LuaManager.h"
#include "engine/devices/Receipts.h"
#include "engine/files/text/Json.h"
#include "player/UserInfoManager.h"
#include "services/reports/AnalyticsUtility.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "services/reports/Trackers.h"
#include "shop/PayStatusObserver.h"
#include "shop/PurchasingInitializeListener.h"
#include "shop/UnhandledOrders.h"
#include "ui/panels/PopPanelManager.h"

using Tessel::Construct::UserInfoManager;
using Tessel::Lua::LuaManager;

namespace Tessel::Vesmer {
namespace {

using Order = PayResultDataInternal;

int PlaceOf(const std::string& actualId) {
  const auto& products = Store::Products();
  auto found = actualId.empty() ? products.end() : std::ranges::find(products, actualId, &Product::id);
  return found == products.end() ? -1 : static_cast<int>(found - products.begin());
}

/// The signature is for the receipt alone, so that has to tell what the purchase says.
bool Names(const std::string& receipt, const Purchase& purchase) {
  try {
    const Json told = Json::Parse(receipt);
    return told["orderId"].AsText() == purchase.order && told["productId"].AsText() == purchase.product;
  } catch (const JsonError&) {
    return false;
  }
}

/// Without a key every purchase is taken.
bool IsGenuine(const Purchase& purchase) {
  const std::string key = settings::StorePublicKey;
  return key.empty() ||
         (Receipts::Fits(key, purchase.receipt, purchase.signature) && Names(purchase.receipt, purchase));
}

/// Paid for and not granted. What the sheet no longer sells waits until it does again.
std::vector<Order> Unfinished() {
  const auto sheet = ConfManager::Instance()->LoadShopInfoSheet();
  std::vector<Order> orders = UnhandledOrders::All();
  std::erase_if(orders, [&](const Order& order) { return !sheet->GetShopInfoData(order.localProductId); });
  return orders;
}

PayResultData Failure(int code, const std::string& message, const char* tip) {
  return {.code = static_cast<EPayErrorCode>(code), .msg = message, .showTipKey = tip};
}
PayResultData Failure(EPayErrorCode code, const std::string& message, const char* tip) {
  return Failure(static_cast<int>(code), message, tip);
}

}  // namespace

/// The loading waits for this, and must not end over a sheet.
void PayHelper::Init() {
  WithBorder("the opening of the store", [this] { InitPurchasing(); });
}

void PayHelper::InitPurchasing() {
  std::vector<Product> products;
  for (const auto& row : ConfManager::Instance()->LoadShopInfoSheet()->DataArray) {
    std::optional<float> price = TryParse<float>(row->Price);
    if (price)
      products.push_back({row->BuyIdAndroidRel, true, ToText(USD2IRR(*price))});
    else
      Log::Error("{} is not for sale: its price is \"{}\"", row->BuyId, row->Price);
  }
  Store::SetUp(std::move(products), {this, &PayHelper::OnStoreOpened}, {});
}

void PayHelper::OnStoreOpened() {
  PurchasingInitializeListener::Instance()->SetPurchasingInitialized(true);
  Store::LoadPrices({}, {});  // without them the sheet's stay
}

// ---- Buying.

void PayHelper::Pay(const std::string& localProductId) {
  CurrentPayLocalProductId = localProductId;
  Sale sale{localProductId, localProductId};
  if (!Store::IsSetUp()) {
    InitPurchasing();  // so that the next press has a chance
    return ReportFailure(sale, Failure(EPayErrorCode::IAP_NotInitialized, "Cafe Bazaar IAB Service is NOT initialized!",
                                       "UI_TryAgainTip"));
  }
  int index = -1;
  if (!GetProductById(localProductId, sale.actualId, index))
    return ReportFailure(sale, Failure(EPayErrorCode::IAP_ProductNull, "IAP Product is null", "UI_TryAgainTip"));

  SensorsAnalysisManager::Instance()->PlayerPurchase(sale.actualId, SensorsConstant::PurchaseResult::Start);
  Trackers::ClickToPay(sale.actualId);
  SensorsAnalysisManager::Instance()->StartChannelVerify("", sale.actualId);
  PayStatusObserver::OnPayStart(sale.actualId);

  Store::FindOwned(
      index, [this, sale](const Purchase& purchase) { OnOwned(sale, purchase); },
      [this, sale](int code, const std::string& message) {
        if (code == Store::NotOwned) return BuyOrFinish(sale);
        FailureOf(sale)(code, message);
      });
}

/// A purchase that the store still has, though its goods have come, only stands in the way of the next one.
void PayHelper::OnOwned(const Sale& sale, const Purchase& purchase) {
  if (!UnhandledOrders::WasGranted(purchase.order)) return OnPurchase(sale, purchase);
  Store::Consume(purchase, [this, sale](const Purchase&) { BuyOrFinish(sale); }, FailureOf(sale));
}

/// What was paid for and consumed, but never granted, is not paid for twice.
void PayHelper::BuyOrFinish(const Sale& sale) {
  for (const Order& order : UnhandledOrders::All())
    if (order.productId == sale.actualId) return Deliver(order);
  Store::Buy(
      PlaceOf(sale.actualId), [this, sale](const Purchase& purchase) { OnPurchase(sale, purchase); }, FailureOf(sale));
}

void PayHelper::OnPurchase(const Sale& sale, const Purchase& purchase) {
  if (purchase.product != sale.actualId || !IsGenuine(purchase))
    return ReportFailure(sale, Failure(EPayErrorCode::IAP_SignatureInvalid, "The purchase is not signed by the store",
                                       "panel_suggest_failed"));
  if (UnhandledOrders::WasGranted(purchase.order))
    return ReportFailure(sale, Failure(EPayErrorCode::IAP_DuplicateTransaction, "The purchase was granted before",
                                       "panel_suggest_failed"));
  const int index = PlaceOf(sale.actualId);
  const std::string price = index < 0 ? "" : Store::Products()[static_cast<size_t>(index)].price;
  const Order order{.transactionId = purchase.order,
                    .productId = purchase.product,
                    .localProductId = sale.localId,
                    .amount = Round(TryParse<double>(price).value_or(0)),
                    .receipt = purchase.receipt.empty() ? "No receipt" : purchase.receipt,
                    .signature = purchase.signature.empty() ? "no signature" : purchase.signature};
  UnhandledOrders::Note(order);
  // A second press may have brought the goods while the store was still busy with the first: then nothing has failed.
  auto failed = [report = FailureOf(sale), id = order.transactionId](int code, const std::string& message) {
    if (!UnhandledOrders::WasGranted(id)) report(code, message);
  };
  Store::Consume(purchase, [this, order](const Purchase&) { Deliver(order); }, failed);
}

Store::Failed PayHelper::FailureOf(const Sale& sale) {
  return [this, sale](int code, const std::string& message) {
    ReportFailure(sale, Failure(code, message, "panel_suggest_failed"));
  };
}

void PayHelper::ReportFailure(const Sale& sale, const PayResultData& result) {
  using Reason = SensorsConstant::VPayFailReason;
  using Result = SensorsConstant::PurchaseResult;
  const int code = static_cast<int>(result.code);
  const bool cancelled = code == Store::Cancelled;
  SensorsAnalysisManager::Instance()->StartChannelVerifyResult("", "", result.msg, false,
                                                               cancelled                  ? Reason::ActiveRefuse
                                                               : code == Store::NoNetwork ? Reason::Net
                                                                                          : Reason::Other);
  SensorsAnalysisManager::Instance()->PlayerPurchase(sale.actualId,
                                                     cancelled ? Result::FailActiveRefuse : Result::FailOther);
  PayStatusObserver::InvokePayFailEvent(result.showTipKey);
  Analytics::AnalyticsUtility::PurchaseFail();
}

/// Two answers can lead here for one purchase; the first one ends its note.
void PayHelper::Deliver(const Order& order) {
  if (!UnhandledOrders::Find(order.transactionId)) return;
  AppsFlyerTrackerManager::TrackAFPrice(order.productId);
  auto player = UserInfoManager::Instance();
  Trackers::PaySuccess(order.productId, order.transactionId, player->Gold(), player->Star());
  PayStatusObserver::OnPaySuccess({.data = order});
}

// ---- What was paid for and never granted.

bool PayHelper::CheckUnfinishPurchase() {
  if (Unfinished().empty()) return false;
  ScriptTable data = ScriptTable::New();
  data.Set("onFinish", Callback<void()>(&*PopPanelManager::Instance(), &PopPanelManager::ShowNextPanel));
  LuaManager::OpenLuaPanel("PanelRebuy", data);
  return true;
}

std::vector<std::string> PayHelper::GetUnfinishedProducts() const {
  std::vector<std::string> products;
  for (const Order& order : Unfinished()) products.push_back(order.localProductId);
  return products;
}

void PayHelper::FinishPurchases(Callback<void(bool)> onDone) {
  const std::vector<Order> orders = Unfinished();
  if (orders.empty()) return onDone(true);
  if (!Store::IsSetUp()) {
    InitPurchasing();
    return onDone(false);
  }
  auto open = std::make_shared<size_t>(orders.size());
  for (const Order& order : orders)
    Finish(order, [open, onDone] {
      if (--*open == 0) onDone(Unfinished().empty());
    });
}

/// Gone from the store means consumed. After any other answer the note stays for another day.
void PayHelper::Finish(const Order& order, const Callback<void()>& onEnd) {
  auto deliver = [this, order, onEnd] {
    Deliver(order);
    onEnd();
  };
  const int index = PlaceOf(order.productId);
  if (index < 0) return deliver();  // the shop lists it by another name now, and the store cannot be asked
  auto failed = [deliver, onEnd](int code, const std::string&) { code == Store::NotOwned ? deliver() : onEnd(); };
  auto consume = [order, deliver, failed](const Purchase& purchase) {
    if (purchase.order != order.transactionId) return deliver();  // a later one of the same product
    Store::Consume(purchase, [deliver](const Purchase&) { deliver(); }, failed);
  };
  Store::FindOwned(index, consume, failed);
}

}  // namespace Tessel::Vesmer
