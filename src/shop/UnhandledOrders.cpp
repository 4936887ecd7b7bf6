#include "shop/UnhandledOrders.h"

#include "engine/files/Preferences.h"
#include "framework/clock/TimeUtility.h"
#include "player/JsonCodec.h"
#include "player/StoredValue.h"
#include "player/UserInfoManager.h"

using TamberUtils::JsonCodec;

namespace {

using Order = PayResultDataInternal;

const TamberUtils::StoredValue<std::vector<std::string>> Granted{"GRANTED_ORDERS"};
/// As they were noted, with the time at which their goods came.
const TamberUtils::StoredValue<Table<std::string, int>> Unsent{"UNSENT_ORDERS"};

UserInfo& Info() { return Tessel::Construct::UserInfoManager::Instance()->Info; }

std::optional<Order> Read(const std::string& note) {
  try {
    return JsonCodec::Deserialize<Order>(note);
  } catch (const JsonError& error) {
    Log::Warning("A noted purchase cannot be read: {}", error.what());
    return std::nullopt;
  }
}

/// An upload whose answer was lost may have brought the goods to the server, and its payments tell.
bool HoldsGoodsOf(const std::vector<UserPaymentRecord>& payments, const Order& order, int time) {
  return std::ranges::any_of(payments, [&](const UserPaymentRecord& payment) {
    return payment.payTime == time && payment.commodityName == order.localProductId;
  });
}

}  // namespace

std::vector<Order> UnhandledOrders::All() {
  std::vector<Order> orders;
  for (const std::string& note : Info().UnhandledOrderId)
    if (std::optional<Order> order = Read(note)) orders.push_back(std::move(*order));
  return orders;
}

std::optional<Order> UnhandledOrders::Find(const std::string& transactionId) {
  for (Order& order : All())
    if (order.transactionId == transactionId) return std::move(order);
  return std::nullopt;
}

void UnhandledOrders::Note(const Order& order) {
  if (Find(order.transactionId)) return;
  Info().UnhandledOrderId.push_back(JsonCodec::Serialize(order));
  Info().SaveUnhandledOrderId();
  Preferences::Flush();
}

bool UnhandledOrders::End(const std::string& transactionId) {
  Table<std::string, int> unsent = Unsent.Read();
  const bool wasNoted = std::erase_if(Info().UnhandledOrderId, [&](const std::string& note) {
                          std::optional<Order> order = Read(note);
                          if (!order || order->transactionId != transactionId) return false;
                          unsent.Set(note, TimeUtility::GetTimeStamp());
                          return true;
                        }) > 0;
  if (wasNoted) Unsent.Save(unsent);
  if (!wasNoted || transactionId.empty()) return wasNoted;
  std::vector<std::string> granted = Granted.Read();
  granted.push_back(transactionId);
  Granted.Save(granted);
  return true;
}

bool UnhandledOrders::WasGranted(const std::string& transactionId) {
  return std::ranges::count(Granted.Read(), transactionId) > 0;
}

std::vector<std::string> UnhandledOrders::OnlyHere() { return Unsent.Read().Keys(); }

void UnhandledOrders::ForgetSent(const std::vector<std::string>& sent) {
  if (sent.empty()) return;
  Table<std::string, int> left = Unsent.Read();
  for (const std::string& note : sent) left.Remove(note);
  Unsent.Save(left);
}

void UnhandledOrders::RecallLost() {
  const Table<std::string, int> unsent = Unsent.Read();
  std::vector<std::string> granted = Granted.Read();
  for (const auto& [note, time] : unsent) {
    const std::optional<Order> order = Read(note);
    if (!order || HoldsGoodsOf(*Info().PaymentRecordList, *order, time)) continue;
    std::erase(granted, order->transactionId);
    Info().UnhandledOrderId.push_back(note);
  }
  Granted.Save(granted);
  Unsent.Delete();
  Info().SaveUnhandledOrderId();
}
