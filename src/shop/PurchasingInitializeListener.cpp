#include "shop/PurchasingInitializeListener.h"

#include "shop/PayHelper.h"

void PurchasingInitializeListener::SetPurchasingInitialized(bool value) {
  purchasingInitialized = value;
  FetchPurchasesWhenReady();
}

void PurchasingInitializeListener::SetUserDataInitialized(bool value) {
  userDataInitialized = value;
  FetchPurchasesWhenReady();
}

void PurchasingInitializeListener::FetchPurchasesWhenReady() {
  if (!purchasingInitialized || !userDataInitialized) return;
  purchasingInitialized = userDataInitialized = false;
  StartRoutine(StartFetch());
}

Routine PurchasingInitializeListener::StartFetch() {
  co_await NextFrame();
  Tessel::Vesmer::PayHelper::Instance()->FetchOwnedPurchases();
}
