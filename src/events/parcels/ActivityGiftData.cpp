#include "events/parcels/ActivityGiftData.h"

#include "config/ConfManager.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "events/ActivityManager.h"
#include "framework/random/TesselRandom.h"

namespace {

double PriceOf(const std::string& productId) {
  const auto row = ConfManager::Instance()->LoadShopInfoSheet()->GetShopInfoData(productId);
  const auto price = row ? TryParse<double>(row->Price) : std::nullopt;
  return price.value_or(std::numeric_limits<double>::infinity());
}

}  // namespace

int ActivityGiftItem::CompareTo(const ActivityGiftItem& other) const {
  const double price = PriceOf(giftProductId), others = PriceOf(other.giftProductId);
  return (price > others) - (price < others);
}

void ActivityGiftData::Reset() {
  for (ActivityGiftItem& item : ActivityGiftItems) item = {};
}

void ActivityGiftData::Save() { ActivityManager::Instance()->SetActivityMiscData(ActivityID, this); }

bool ActivityGiftData::CanPopGift() const {
  return !std::ranges::all_of(ActivityGiftItems, &ActivityGiftItem::hasBuyGift);
}

std::vector<std::string> ActivityGiftData::GetPopGiftData() {
  std::vector<std::string> products;
  for (const ActivityGiftItem& item : ActivityGiftItems) products.push_back(item.giftProductId);
  return products;
}

std::vector<std::string> ActivityGiftData::SelectPopGiftData(std::vector<Shared<const ShopInfoData>>& datas) {
  for (int drawn = 0; drawn < ShowGiftCount && !datas.empty(); ++drawn)
    ActivityGiftItems.push_back({MarlowFramework::TesselRandom::Take(datas)->BuyId});
  std::ranges::stable_sort(ActivityGiftItems, [](const auto& a, const auto& b) { return a.CompareTo(b) < 0; });
  Save();
  return GetPopGiftData();
}

void ActivityGiftData::BuyGift(const std::string& buyID) {
  const auto bought = std::ranges::find(ActivityGiftItems, buyID, &ActivityGiftItem::giftProductId);
  if (bought != ActivityGiftItems.end()) bought->hasBuyGift = true;
  if (const Ref<ActivityBase> event = ActivityManager::Instance()->GetActivity(ActivityID))
    event->StartSceneState = EGreeting::Done;  // after a purchase, the start scene isn't played any more
  Save();
}
