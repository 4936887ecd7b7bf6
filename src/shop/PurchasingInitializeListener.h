#pragma once
#include "framework/Singleton.h"

/// Notices when both the store and the player's data are ready, each time anew.
class PurchasingInitializeListener : public MarlowFramework::Singleton<PurchasingInitializeListener> {
 public:
  PROPERTY bool PurchasingInitialized() const { return purchasingInitialized; }
  void SetPurchasingInitialized(bool value);
  PROPERTY bool UserDataInitialized() const { return userDataInitialized; }
  void SetUserDataInitialized(bool value);

 private:
  void Check();
  /// What waits for both begins here.
  Routine StartFetch();

  bool purchasingInitialized = false, userDataInitialized = false;
};
