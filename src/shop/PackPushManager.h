#pragma once
#include "framework/SimpleSingleton.h"

/// Offers one pack at a time.
class PackPushManager : public SimpleSingleton<PackPushManager> {
 public:
  // TODO: with the shop.
  void InitPackPushManager() {}
  void Tick() {}
  bool CheckAndShowPack() { return false; }
  void OnPaySuccess(const std::string&) {}
};
