#include "shop/PayHelper.h"

#include "StoreKey.h"
#include "config/ConfManager.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "content/scripts/LuaManager.h"
#include "engine/devices/Receipts.h"
#include "engine/files/Preferences.h"
#include "engine/files/network/Http.h"
#include "engine/files/text/Json.h"
#include "events/coffer/SafeboxActivity.h"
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

constexpr int UnderWay = INT_MAX;  // every press until the answer comes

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

/// Not while a sheet that tells of them cannot be read, nor what another device of his has bought with a newer version
/// of the game: he would get nothing for his money.
bool CanGrant(const Order& order) {
  const auto goods = PayStatusObserver::GoodsOf(order);
  const auto items = ConfManager::Instance()->LoadItemBaseInfoSheet();
  return !goods.empty() && std::ranges::all_of(goods, [&](const auto& line) { return items->Knows(line->ItemId); });
}

/// Paid for and not granted. An older note has no goods: what is sold under neither of its names waits until it is
/// again.
std::vector<Order> Unfinished() {
  const auto sheet = ConfManager::Instance()->LoadShopInfoSheet();
  std::vector<Order> orders;
  for (Order& order : UnhandledOrders::All()) {
    auto row = sheet->GetShopInfoData(order.localProductId);
    if (!row && !order.productId.empty()) row = sheet->GetShopDataByPlatformBuyId(order.productId);
    if (row) order.localProductId = row->BuyId;
    if (CanGrant(order)) orders.push_back(std::move(order));
  }
  return orders;
}

PayResultData Failure(int code, const std::string& message, const char* tip) {
  return {.code = static_cast<EPayErrorCode>(code), .msg = message, .showTipKey = tip};
}
PayResultData Failure(EPayErrorCode code, const std::string& message, const char* tip) {
  return Failure(static_cast<int>(code), message, tip);
}

/// None when it brings the goods of that product.
std::optional<PayResultData> RefusalOf(const std::string& actualId, const Purchase& purchase) {
  if (purchase.product != actualId || !IsGenuine(purchase))
    return Failure(EPayErrorCode::IAP_SignatureInvalid, "The purchase is not signed by the store",
                   "panel_suggest_failed");
  if (UnhandledOrders::WasGranted(purchase.order))
    return Failure(EPayErrorCode::IAP_DuplicateTransaction, "The purchase was granted before", "panel_suggest_failed");
  return std::nullopt;
}

/// What somebody pays who buys it now. Goods that a live event pays have no quantity here: they wait for their product.
Order OrderOf(const std::string& localId, const std::string& actualId) {
  const int index = PlaceOf(actualId);
  const std::string price = index < 0 ? "" : Store::Products()[static_cast<size_t>(index)].price;
  Order order{.productId = actualId, .localProductId = localId, .amount = Round(TryParse<double>(price).value_or(0))};
  for (const auto& part : PayStatusObserver::GoodsOf(order))
    if (part->Quantity > 0) order.goods.push_back({part->ItemId, part->Quantity});
  return order;
}

std::optional<Order> BegunOrder(const std::string& actualId) {
  for (Order& order : UnhandledOrders::Begun())
    if (order.productId == actualId) return std::move(order);
  return std::nullopt;
}

Order Note(const std::string& localId, const Purchase& purchase) {
  Order order = BegunOrder(purchase.product).value_or(OrderOf(localId, purchase.product));
  order.localProductId = localId;
  order.channel = PayHelper::Instance()->currentChannel;
  order.transactionId = purchase.order;
  order.receipt = purchase.receipt.empty() ? "No receipt" : purchase.receipt;
  order.signature = purchase.signature.empty() ? "no signature" : purchase.signature;
  UnhandledOrders::Note(order);
  return order;
}

/// What is sold no longer, and may be paid for all the same: the store tells only of products that it is asked about.
void AddFormer(std::vector<Product>& products) {
  std::vector<Order> orders = UnhandledOrders::Begun();
  std::ranges::move(UnhandledOrders::All(), std::back_inserter(orders));
  for (const Order& order : orders)
    if (!order.goods.empty() && !std::ranges::count(products, order.productId, &Product::id))
      products.push_back({order.productId, true, ToText(order.amount)});
}

/// What a full disk did not take would be lost with the next start. So the store keeps it, and shows it again then.
/// What it has no more was used up by another press.
void UseUp(const Purchase& purchase, const Store::Bought& done, const Store::Failed& failed) {
  if (Preferences::IsFull()) return done(purchase);
  Store::Consume(purchase, done, [purchase, done, failed](int code, const std::string& message) {
    code == Store::NotOwned ? done(purchase) : failed(code, message);
  });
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
  AddFormer(products);
  Store::SetUp(std::move(products), {this, &PayHelper::OnStoreOpened}, {});
}

void PayHelper::OnStoreOpened() {
  for (const Product& product : Store::Products())
    if (!product.id.empty()) _unsure.Set(product.id, _unsure.Get(product.id));
  PurchasingInitializeListener::Instance()->SetPurchasingInitialized(true);
  LoadPrices();
}

/// Until they come, the sheet's stay.
void PayHelper::LoadPrices() {
  Store::LoadPrices([] { LuaManager::FireLuaEvent("OnPrices", LuaManager::NewTable()); }, {});
}

/// Prices rise while the game lies in the phone's memory for days.
void PayHelper::CatchUp() {
  if (!Store::IsSetUp()) return InitPurchasing();
  FetchOwned();
  LoadPrices();
}

// ---- Buying.

void PayHelper::Pay(const std::string& localProductId) {
  CurrentPayLocalProductId = localProductId;
  Sale sale{localProductId, localProductId, ++_presses};
  if (!Store::IsSetUp()) {
    InitPurchasing();  // so that the next press has a chance
    return ReportFailure(sale, Failure(EPayErrorCode::IAP_NotInitialized, "Cafe Bazaar IAB Service is NOT initialized!",
                                       "UI_TryAgainTip"));
  }
  int index = -1;
  if (!GetProductById(localProductId, sale.actualId, index) || !CanGrant({.localProductId = localProductId}))
    return ReportFailure(sale, Failure(EPayErrorCode::IAP_ProductNull, "IAP Product is null", "UI_TryAgainTip"));

  SensorsAnalysisManager::Instance()->PlayerPurchase(sale.actualId, SensorsConstant::PurchaseResult::Start);
  Trackers::ClickToPay(sale.actualId);
  SensorsAnalysisManager::Instance()->StartChannelVerify("", sale.actualId);
  PayStatusObserver::OnPayStart(sale.actualId);

  _pressed.Set(sale.actualId, sale.press);
  Store::FindOwned(
      index, [this, sale](const Purchase& purchase) { OnOwned(sale, purchase); },
      [this, sale](int code, const std::string& message) {
        if (code == Store::NotOwned) return BuyOrFinish(sale);
        const bool canBePaid = code != Store::NoNetwork || BegunOrder(sale.actualId);
        ReportFailure(sale, Failure(code, message, canBePaid ? "panel_suggest_failed" : "UI_Shop_Offline"));
      });
}

bool PayHelper::IsUnanswered(const std::string& localProductId) const {
  std::string actualId;
  int index = -1;
  return GetProductById(localProductId, actualId, index) && _pressed.Find(actualId);
}

/// A purchase that the store still has, though its goods have come, only stands in the way of the next one.
void PayHelper::OnOwned(const Sale& sale, const Purchase& purchase) {
  if (!UnhandledOrders::WasGranted(purchase.order)) return OnPurchase(sale, purchase);
  UseUp(purchase, [this, sale](const Purchase&) { BuyOrFinish(sale); }, FailureOf(sale));
}

/// What was paid for and consumed, but never granted, is not paid for twice. Nor is what was pressed again while the
/// first payment was under way: however slow the store is, its answer is for all of these presses.
void PayHelper::BuyOrFinish(const Sale& sale) {
  for (const Order& order : Unfinished())
    if (order.productId == sale.actualId && order.gold == 0) return Deliver(order);  // not another coffer's
  if (_answered.Get(sale.actualId) >= sale.press) return;
  _answered.Set(sale.actualId, UnderWay);
  _unsure.Set(sale.actualId, ++_presses);  // no question of before can tell how it ends
  const auto paid = [this, sale, begun = _presses](const Purchase& purchase) {
    EndPayment(sale.actualId, begun, _presses);
    OnPurchase(sale, purchase);
  };
  const bool isAnotherOpen = BegunOrder(sale.actualId).has_value();  // and may still be approved
  const auto failed = [this, sale, isAnotherOpen, begun = _presses](int code, const std::string& message) {
    const bool isLast = EndPayment(sale.actualId, begun, _presses);
    if (isLast && code == Store::Cancelled && !isAnotherOpen) UnhandledOrders::Forget(sale.actualId);
    FailureOf(sale)(code, message);
    LookFor(sale.actualId);  // the money may have gone all the same
  };
  UnhandledOrders::Begin(OrderOf(sale.localId, sale.actualId));
  SafeboxActivity::NotePayment(sale.localId);
  Store::Buy(PlaceOf(sale.actualId), {}, {}, paid, failed);
}

/// The answer is for all presses until the last one. False when a newer payment has begun. When the goods have come
/// before the answer, it is for nobody: the next press buys more.
bool PayHelper::EndPayment(const std::string& product, int begun, int last) {
  if (_unsure.Get(product) > begun) return false;
  if (_answered.Get(product) == UnderWay) _answered.Set(product, last);
  return true;
}

void PayHelper::OnPurchase(const Sale& sale, const Purchase& purchase) {
  if (auto refusal = RefusalOf(sale.actualId, purchase)) return ReportFailure(sale, *refusal);
  const Order order = Note(sale.localId, purchase);
  // Somebody has paid for it who has signed out since: it waits for him, and this press is for another one.
  if (UnhandledOrders::WasGranted(order.transactionId)) {
    if (_answered.Get(sale.actualId) == UnderWay) _answered.Set(sale.actualId, sale.press - 1);
    return OnOwned(sale, purchase);
  }
  UseUp(purchase, [this, order](const Purchase&) { Deliver(order); }, FailureOf(sale));
}

Store::Failed PayHelper::FailureOf(const Sale& sale) {
  return [this, sale](int code, const std::string& message) {
    ReportFailure(sale, Failure(code, message, "panel_suggest_failed"));
  };
}

/// Another press may have brought the goods while the store was still busy with this one: then nothing has failed.
void PayHelper::ReportFailure(const Sale& sale, const PayResultData& result) {
  if (_served.Get(sale.actualId) >= sale.press) return;
  _pressed.Remove(sale.actualId);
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
  PayStatusObserver::InvokePayFailEvent(result.showTipKey, sale.localId, cancelled);
  Analytics::AnalyticsUtility::PurchaseFail();
}

/// Two answers can lead here for one purchase; the first one ends its note.
void PayHelper::Deliver(Order order) {
  if (!UnhandledOrders::Find(order.transactionId)) return;
  _answered.Set(order.productId, _presses);
  _served.Set(order.productId, _presses);
  _pressed.Remove(order.productId);
  AppsFlyerTrackerManager::TrackAFPrice(order.productId);
  auto player = UserInfoManager::Instance();
  Trackers::PaySuccess(order.productId, order.transactionId, player->Gold(), player->Star());
  SafeboxActivity::NoteDelivery(order);
  PayStatusObserver::OnPaySuccess({.data = order});
}

// ---- What was paid for and never granted.

/// A question without an answer is asked again at the next homecoming, and so is one that a purchase has overtaken.
void PayHelper::FetchOwned() {
  for (const std::string& product : _pressed.Keys()) _unsure.Set(product, _unsure.Get(product));
  for (const std::string& product : _unsure.Keys()) LookFor(product);
}

/// By a homecoming the store's window is gone. A payment that it has not answered then never will be, and must not keep
/// the product from being sold. One that has failed may still be approved, days later, unless he has cancelled it: the
/// store is asked on as long as the order is noted.
void PayHelper::LookFor(const std::string& product) {
  const auto row = ConfManager::Instance()->LoadShopInfoSheet()->GetShopDataByPlatformBuyId(product);
  const auto begun = BegunOrder(product);
  if (!row && !begun) return;
  const auto settle = [this, product, asked = _presses](bool isOver) {
    if (_pressed.Get(product) <= asked) _pressed.Remove(product);
    if (EndPayment(product, asked, asked) && isOver) _unsure.Remove(product);
  };
  const auto found = [settle, product, localId = row ? row->BuyId : begun->localProductId](const Purchase& purchase) {
    settle(true);
    if (!RefusalOf(product, purchase)) Note(localId, purchase);
  };
  const auto failed = [settle, product](int code, const std::string&) {
    if (code == Store::NotOwned) settle(!BegunOrder(product));
  };
  Store::FindOwned(PlaceOf(product), found, failed);
}

/// Without a network the store hands nothing out: nobody is greeted with a parcel that he cannot take.
bool PayHelper::CheckUnfinishPurchase() {
  if (Unfinished().empty() || Reachability() == Reach::None) return false;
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

std::vector<Shared<const BonusItemInfoData>> PayHelper::GetUnfinishedGoods() const {
  std::vector<Shared<const BonusItemInfoData>> goods;
  for (const Order& order : Unfinished())
    std::ranges::copy(PayStatusObserver::GoodsOf(order), std::back_inserter(goods));
  return goods;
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
    UseUp(purchase, [deliver](const Purchase&) { deliver(); }, failed);
  };
  Store::FindOwned(index, consume, failed);
}

}  // namespace Tessel::Vesmer
