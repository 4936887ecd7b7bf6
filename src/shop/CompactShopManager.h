#pragma once
#include "framework/SimpleSingleton.h"

/// The short list of goods.
class CompactShopManager : public SimpleSingleton<CompactShopManager> {
 public:
  // TODO: with the shop.
  void InitCompactShopManager() {}
};
