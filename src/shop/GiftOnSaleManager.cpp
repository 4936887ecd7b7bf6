#include "shop/GiftOnSaleManager.h"

// TODO: with the shop, all of it.
void GiftOnSaleManager::Init() {}
int GiftOnSaleManager::GetPopGift(ActGiftType) { return -1; }
Shared<const ShopInfoData> GiftOnSaleManager::GetStayingPopGift(int& cd) const {
  cd = -1;
  return nullptr;
}
void GiftOnSaleManager::SetPopGiftPurchased(int) {}
Asset<GiftOnSaleActivityData> GiftOnSaleManager::LoadGiftOnSaleActivityData() const { return {}; }
std::optional<SaleActivityData> GiftOnSaleManager::GetSaleActivityData(const std::string&) const { return {}; }
Ref<SceneObject> GiftOnSaleManager::LoadGiftIconPrefab(const SaleActivityData&, Ref<Transform>) const { return {}; }
std::optional<std::vector<std::string>> GiftOnSaleManager::GetActivityGift(const std::string&) const { return {}; }
void GiftOnSaleManager::CheckShowSpecialOfferGift() {}
bool GiftOnSaleManager::CheckPopSpecialOfferGift() { return false; }
int GiftOnSaleManager::GetMaxShowGiftCount() const { return 0; }
void GiftOnSaleManager::SetDirectCloseLifeBuyPanelCondition() {}
void GiftOnSaleManager::BuySpecialOfferGift(const std::string&) {}
std::vector<SpecialOfferGiftUserData> GiftOnSaleManager::ShowIconSpecialOfferGifts() const { return {}; }
