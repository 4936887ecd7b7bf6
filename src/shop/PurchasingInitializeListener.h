#pragma once
#include "framework/Singleton.h"

/// Asks the store for paid purchases as soon as both the store and the player's data are initialised. This is repeated
/// each time that both are initialised again.
class PurchasingInitializeListener : public MarlowFramework::Singleton<PurchasingInitializeListener> {
 public:
  PROPERTY bool PurchasingInitialized() const { return purchasingInitialized; }
  void SetPurchasingInitialized(bool value);
  PROPERTY bool UserDataInitialized() const { return userDataInitialized; }
  void SetUserDataInitialized(bool value);

 private:
  void Check();
  Routine StartFetch();

  bool purchasingInitialized = false, userDataInitialized = false;
};
