#include "shop/PayHelper.h"

#include "StoreKey.h"
#include "config/ConfManager.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "content/scripts/LuaManager.h"
#include "engine/core/Random.h"
#include "engine/devices/Receipts.h"
#include "engine/files/Preferences.h"
#include "engine/files/text/Json.h"
#include "events/coffer/SafeboxActivity.h"
#include "framework/clock/TimeUtility.h"
#include "player/Lists.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"
#include "services/reports/AnalyticsUtility.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "services/reports/Trackers.h"
#include "shop/PayStatusObserver.h"
#include "shop/PurchasingInitializeListener.h"
#include "shop/UnhandledOrders.h"
#include "social/SocialAccountManager.h"
#include "ui/panels/PopPanelManager.h"

using Tessel::Construct::UserInfoManager;
using Tessel::Lua::LuaManager;

namespace Tessel::Vesmer {
namespace {

using Order = PayResultDataInternal;

constexpr int Patience = 3 * TimeUtility::MIN_TO_SECOND;  // a bank asks for a password, and some answers never come
constexpr int Interest = 30;  // in seconds: who has gone on to something else sees no window that asks for money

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
  for (Order& order : UnhandledOrders::Due()) {
    if (order.state == OrderState::Paid) continue;
    auto row = sheet->GetShopInfoData(order.localProductId);
    if (!row && !order.productId.empty()) row = sheet->GetShopDataByPlatformBuyId(order.productId);
    if (row) order.localProductId = row->BuyId;
    SafeboxActivity::NotePayment(order);
    if (CanGrant(order)) orders.push_back(std::move(order));
  }
  return orders;
}

/// What somebody pays who presses for it now.
Order OrderOf(const std::string& localId, const std::string& actualId) {
  const int index = PlaceOf(actualId);
  const std::string price = index < 0 ? "" : Store::Products()[static_cast<size_t>(index)].price;
  Order order{.id = NewGuid(),
              .productId = actualId,
              .localProductId = localId,
              .amount = Round(TryParse<double>(price).value_or(0)),
              .account = SocialAccountManager::AccountHere(),
              .state = OrderState::Asked};
  SafeboxActivity::NotePayment(order);
  if (order.gold > 0) return order;
  for (const auto& part : PayStatusObserver::GoodsOf(order)) order.goods.push_back({part->ItemId, part->Quantity});
  return order;
}

/// "Nothing was bought" is only for whom nobody can have charged.
const char* TipFor(const Order& order, int code) {
  bool canBePaid = false;
  for (const Order& open : UnhandledOrders::OpenAtStore()) {
    if (open.productId != order.productId) continue;
    if (open.state == OrderState::Paid && UnhandledOrders::IsHis(open)) return "UI_Shop_Paid";
    canBePaid = true;
  }
  if (order.state == OrderState::Asked && code == Store::OwnedAlready) return "UI_Shop_Taken";
  return code == Store::NoNetwork && !canBePaid ? "UI_Shop_Offline" : "panel_suggest_failed";
}

/// What is sold no longer, and may be paid for all the same: the store tells only of products that it is asked about.
void AddFormer(std::vector<Product>& products) {
  for (const Order& order : UnhandledOrders::OpenAtStore())
    if (!order.productId.empty() && !std::ranges::count(products, order.productId, &Product::id))
      products.push_back({order.productId, true, ToText(order.amount)});
}

/// What a full disk did not take would be lost with the next start. So the store keeps it, and shows it again then.
/// What it has no more was used up by another press.
void UseUp(const Purchase& purchase, const Store::Bought& done, const Store::Failed& failed) {
  if (Preferences::IsFull()) return done(purchase);
  Store::Consume(purchase, done, [purchase, done, failed](int code, const std::string& message) {
    if (code == Store::NotOwned) return done(purchase);
    failed(code, message);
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
    if (!product.id.empty()) AddOnce(_unsure, product.id);
  PurchasingInitializeListener::Instance()->SetPurchasingInitialized(true);
  LoadPrices();
}

/// Until they come, the sheet's stay.
void PayHelper::LoadPrices() {
  Store::LoadPrices([] { LuaManager::FireLuaEvent("OnPrices", LuaManager::NewTable()); }, {});
}

/// Prices rise while the game lies in the phone's memory for days.
void PayHelper::RefreshFromStore() {
  if (!Store::IsSetUp()) return InitPurchasing();
  FetchOwned();
  LoadPrices();
}

// ---- Buying.

void PayHelper::Pay(const std::string& localProductId) {
  CurrentPayLocalProductId = localProductId;
  Order order{.productId = localProductId, .localProductId = localProductId};
  if (!Store::IsSetUp()) {
    InitPurchasing();  // so that the next press has a chance
    return ReportFailure(
        order,
        {EPayErrorCode::IAP_NotInitialized, {}, "Cafe Bazaar IAB Service is NOT initialized!", "UI_TryAgainTip"});
  }
  std::string product;
  int index = -1;
  if (!GetProductById(localProductId, product, index) || !CanGrant(order = OrderOf(localProductId, product)))
    return ReportFailure(order, {EPayErrorCode::IAP_ProductNull, {}, "IAP Product is null", "UI_TryAgainTip"});

  SensorsAnalysisManager::Instance()->PlayerPurchase(product, SensorsConstant::PurchaseResult::Start);
  Trackers::ClickToPay(product);
  SensorsAnalysisManager::Instance()->StartChannelVerify("", product);
  PayStatusObserver::OnPayStart(product);
  if (!IsUnanswered(localProductId) || Pressed(product).state == OrderState::Asked)
    _pressed.Set(product, {order, Clock::BootSeconds()});
  FetchPurchase(product);
}

/// None when he has signed out, and another player has taken his place.
PayHelper::Press PayHelper::Pressed(const std::string& product) const {
  const Press press = _pressed.Get(product);
  return UnhandledOrders::IsHis(press) ? press : Press();
}

bool PayHelper::IsUnanswered(const std::string& localProductId) const {
  std::string product;
  int index = -1;
  return GetProductById(localProductId, product, index) && Clock::BootSeconds() - Pressed(product).time < Patience;
}

void PayHelper::FetchPurchase(const std::string& product) {
  Store::FindOwned(
      PlaceOf(product), [this, product](const Purchase& purchase) { AcceptPurchase(product, purchase); },
      [this, product](int code, const std::string& message) { Answer(product, code, message); });
}

/// What somebody has paid for who has signed out, or who shares the account at the store, waits there for him. If he
/// has an order here it can wait here, too, and does when another one needs its place.
void PayHelper::AcceptPurchase(const std::string& product, const Purchase& purchase) {
  if (purchase.product != product || !IsGenuine(purchase))
    return Answer(product, static_cast<int>(EPayErrorCode::IAP_SignatureInvalid),
                  "The purchase is not signed by the store");
  const auto row = ConfManager::Instance()->LoadShopInfoSheet()->GetShopDataByPlatformBuyId(product);
  const auto order = UnhandledOrders::MarkPaid(purchase, OrderOf(row ? row->BuyId : "", product));
  if (!order || (!UnhandledOrders::IsHis(*order) && Pressed(product).id.empty()))
    return Answer(product, Store::OwnedAlready, "Somebody else has paid for it");
  GameDataManager::Instance()->SendPurchase();  // this phone may be lost before the goods are there
  UseUp(
      purchase,
      [this, product](const Purchase&) { Answer(product, Store::NotOwned, "The purchase was granted before"); },
      [this, product](int code, const std::string& message) { Answer(product, code, message); });
}

/// The goods are for who has pressed for them, also those of an older order; a coffer's only if it is the one that he
/// sees. Nobody else waits: they greet him at home.
void PayHelper::Answer(const std::string& product, int code, const std::string& message) {
  if (code == Store::NotOwned) {
    std::erase(_unsure, product);
    UnhandledOrders::MarkUsedUp(product);
  }
  const Press pressed = Pressed(product);
  if (pressed.id.empty()) return;
  for (const Order& order : Unfinished())
    if (order.productId == product && order.run == pressed.run) Deliver(order);
  if (Pressed(product).id != pressed.id || pressed.state == OrderState::Paying) return;
  const bool isStillMeant = pressed.state == OrderState::Asked && Clock::BootSeconds() - pressed.time < Interest;
  if (isStillMeant && code == Store::NotOwned) return Buy(pressed);
  Fail(pressed, code, message);
}

void PayHelper::Buy(Order order) {
  const std::string product = order.productId;
  order.state = OrderState::Open;
  UnhandledOrders::AddUnpaid(order);
  GameDataManager::Instance()->SendUserData();  // the store may deliver to another device of his
  _pressed.Find(product)->state = OrderState::Paying;
  const auto paid = [this, order](const Purchase& purchase) {
    if (_pressed.Get(order.productId).id == order.id) _pressed.Find(order.productId)->state = OrderState::Open;
    AcceptPurchase(order.productId, purchase);
  };
  const auto failed = [this, order](int code, const std::string& message) {
    Fail(order, code, message);
    FetchPurchase(order.productId);  // the money may have gone all the same
  };
  Store::Buy(PlaceOf(product), order.id, UserInfoManager::Instance()->GetLoginId(), paid, failed);
}

/// The first answer counts.
void PayHelper::Fail(const Order& order, int code, const std::string& message) {
  if (Pressed(order.productId).id != order.id) return;
  _pressed.Remove(order.productId);
  ReportFailure(order, {static_cast<EPayErrorCode>(code), {}, message, TipFor(order, code)});
}

void PayHelper::ReportFailure(const Order& order, const PayResultData& result) {
  using Reason = SensorsConstant::VPayFailReason;
  using Result = SensorsConstant::PurchaseResult;
  const int code = static_cast<int>(result.code);
  const bool cancelled = code == Store::Cancelled;
  SensorsAnalysisManager::Instance()->StartChannelVerifyResult("", "", result.msg, false,
                                                               cancelled                  ? Reason::ActiveRefuse
                                                               : code == Store::NoNetwork ? Reason::Net
                                                                                          : Reason::Other);
  SensorsAnalysisManager::Instance()->PlayerPurchase(order.productId,
                                                     cancelled ? Result::FailActiveRefuse : Result::FailOther);
  PayStatusObserver::InvokePayFailEvent(result.showTipKey, order.localProductId, cancelled);
  Analytics::AnalyticsUtility::PurchaseFail();
}

/// One that is pressed and not paid for yet needs no payment any more.
void PayHelper::Deliver(const Order& order) {
  if (!UnhandledOrders::FindDue(order.transactionId)) return;
  const Order pressed = _pressed.Get(order.productId);
  if (pressed.id == order.id || pressed.state == OrderState::Asked) _pressed.Remove(order.productId);
  AppsFlyerTrackerManager::TrackAFPrice(order.productId);
  auto player = UserInfoManager::Instance();
  Trackers::PaySuccess(order.productId, order.transactionId, player->Gold(), player->Star());
  PayStatusObserver::OnPaySuccess({.data = order});
}

// ---- What was paid for and never granted.

/// A question without an answer is asked again at the next homecoming.
void PayHelper::FetchOwned() {
  std::vector<std::string> products = _unsure;
  for (const Order& order : UnhandledOrders::OpenAtStore()) AddOnce(products, order.productId);
  for (const std::string& product : products) FetchPurchase(product);
}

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

std::vector<Shared<const BonusItemInfoData>> PayHelper::GetUnfinishedGoods() const {
  std::vector<Shared<const BonusItemInfoData>> goods;
  for (const Order& order : Unfinished())
    std::ranges::copy(PayStatusObserver::GoodsOf(order), std::back_inserter(goods));
  return goods;
}

void PayHelper::FinishPurchases() {
  for (const Order& order : Unfinished()) Deliver(order);
}

}  // namespace Tessel::Vesmer
