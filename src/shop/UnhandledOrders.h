#pragma once
#include "shop/PayResultData.h"

/// What is paid for and not granted yet, noted in the player's record. It ends in the same save as the goods come, so
/// they come once, whenever the game dies.
struct UnhandledOrders {
  static std::vector<PayResultDataInternal> All();
  /// Orders whose payment the store has not told of yet, at most one of each product.
  static std::vector<PayResultDataInternal> Begun();
  /// On the device when it returns, for an update may come before the store tells.
  static void Begin(const PayResultDataInternal& order);
  static void Forget(const std::string& productId);
  static std::optional<PayResultDataInternal> Find(const std::string& transactionId);
  /// On the device when it returns, unless that is full. With the goods that were begun.
  static void Note(const PayResultDataInternal& order);
  /// Leaves saving to the caller. False when the order was not noted.
  static bool End(const std::string& transactionId);
  /// On this device, or into this player's record on any. A receipt stays genuine for ever, and brings its goods once.
  static bool WasGranted(const std::string& transactionId);

  // Goods that only this device's save holds go with it when another one takes its place, and are due once more.
  static std::vector<std::string> OnlyHere();
  /// The server has a save with them.
  static void ForgetSent(const std::vector<std::string>& sent);
  /// Behind the new save, which may hold the goods of what is noted here.
  static void RecallLost();
};
