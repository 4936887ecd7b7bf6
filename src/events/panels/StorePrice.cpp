#include "events/panels/StorePrice.h"

#include "config/ConfManager.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "shop/PayHelper.h"
#include "ui/widgets/UIWidgetHelper.h"

std::string StorePrice(const std::string& buyId) {
  const std::string price = Tessel::Vesmer::PayHelper::Instance()->GetProductPriceStr(buyId);
  if (!price.empty() && price != "Unknown") return UIWidgetHelper::GroupDigits(price);
  const auto row = ConfManager::Instance()->LoadShopInfoSheet()->GetShopInfoData(buyId);
  return "$" + (row && !row->Price.empty() ? row->Price : "99.99");
}
