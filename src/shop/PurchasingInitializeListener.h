#pragma once
#include "framework/Singleton.h"

/// Waits until the store and the player's data are initialised, then asks the store for paid purchases. Does the same
/// each time both are initialised again.
class PurchasingInitializeListener : public MarlowFramework::Singleton<PurchasingInitializeListener> {
 public:
  PROPERTY bool PurchasingInitialized() const { return purchasingInitialized; }
  void SetPurchasingInitialized(bool value);
  PROPERTY bool UserDataInitialized() const { return userDataInitialized; }
  void SetUserDataInitialized(bool value);

 private:
  void FetchPurchasesWhenReady();
  Routine StartFetch();

  bool purchasingInitialized = false, userDataInitialized = false;
};
