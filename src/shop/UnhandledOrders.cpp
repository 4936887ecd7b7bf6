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
const TamberUtils::StoredValue<std::vector<Order>> Begins{"BEGUN_ORDERS"};
const TamberUtils::StoredValue<std::vector<std::string>> Unsent{"UNSENT_ORDERS"};  // as they were noted

UserInfo& Info() { return Tessel::Construct::UserInfoManager::Instance()->Info; }

std::optional<Order> Read(const std::string& note) {
  try {
    return JsonCodec::Deserialize<Order>(note);
  } catch (const JsonError& error) {
    Log::Warning("A noted purchase cannot be read: {}", error.what());
    return std::nullopt;
  }
}

/// Whether the player's record holds the goods.
bool IsInRecord(const Order& order) { return std::ranges::count(Info().GrantedOrders, order.transactionId) > 0; }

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

std::vector<Order> UnhandledOrders::Begun() { return Begins.Read(); }

void UnhandledOrders::Begin(const Order& order) {
  Forget(order.productId);
  std::vector<Order> begun = Begun();
  begun.push_back(order);
  Begins.Save(begun);
  Preferences::Flush();
}

void UnhandledOrders::Forget(const std::string& productId) {
  std::vector<Order> begun = Begun();
  if (std::erase_if(begun, [&](const Order& order) { return order.productId == productId; }) > 0) Begins.Save(begun);
}

void UnhandledOrders::Note(const Order& order) {
  if (Find(order.transactionId)) return;
  Forget(order.productId);
  Info().UnhandledOrderId.push_back(JsonCodec::Serialize(order));
  Info().SaveUnhandledOrderId();
  Preferences::Flush();
}

bool UnhandledOrders::End(const std::string& transactionId) {
  std::vector<std::string> unsent = Unsent.Read();
  const bool wasNoted = std::erase_if(Info().UnhandledOrderId, [&](const std::string& note) {
                          std::optional<Order> order = Read(note);
                          if (!order || order->transactionId != transactionId) return false;
                          unsent.push_back(note);
                          return true;
                        }) > 0;
  if (wasNoted) Unsent.Save(unsent);
  if (!wasNoted || transactionId.empty()) return wasNoted;
  Info().GrantedOrders.push_back(transactionId);
  std::vector<std::string> granted = Granted.Read();
  granted.push_back(transactionId);
  Granted.Save(granted);
  return true;
}

bool UnhandledOrders::WasGranted(const std::string& transactionId) {
  return std::ranges::count(Granted.Read(), transactionId) + std::ranges::count(Info().GrantedOrders, transactionId) >
         0;
}

std::vector<std::string> UnhandledOrders::OnlyHere() { return Unsent.Read(); }

void UnhandledOrders::ForgetSent(const std::vector<std::string>& sent) {
  if (sent.empty()) return;
  std::vector<std::string> left = Unsent.Read();
  std::erase_if(left, [&](const std::string& note) { return std::ranges::count(sent, note) > 0; });
  Unsent.Save(left);
}

void UnhandledOrders::RecallLost() {
  std::vector<std::string>& notes = Info().UnhandledOrderId;
  std::vector<std::string> granted = Granted.Read();
  for (const std::string& note : Unsent.Read()) {
    const std::optional<Order> order = Read(note);
    if (!order || IsInRecord(*order)) continue;
    std::erase(granted, order->transactionId);
    notes.push_back(note);
  }
  std::erase_if(notes, [](const std::string& note) {
    const std::optional<Order> order = Read(note);
    return order && IsInRecord(*order);
  });
  Granted.Save(granted);
  Unsent.Delete();
  Info().SaveUnhandledOrderId();
}
