#pragma once
#include "framework/Singleton.h"

// TODO: notices when both the store and the player's data are ready.
class PurchasingInitializeListener : public MarlowFramework::Singleton<PurchasingInitializeListener> {
 public:
  void SetUserDataInitialized(bool) {}
};
