#include "shop/PayHelper.h"
#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "services/FabricManager.h"
#include "ui/TranslateManager.h"

namespace Tessel::Vesmer {
namespace {

Shared<const ShopInfoData> Row(const std::string& localProductId) {
  return ConfManager::Instance()->LoadShopInfoSheet()->GetShopInfoData(localProductId);
}

float Rate(const char* key, float otherwise) {
  return ConfManager::Instance()->LoadKeyValueInfoSheet()->GetFloat(key).value_or(otherwise);
}

}  // namespace

float PayHelper::USD2IRRExchangeRate() { return Rate("USD2IRRExchangeRate", 90000); }
float PayHelper::IRR2TomanExchangeRate() { return Rate("IRR2TomanExchangeRate", 0.1f); }
float PayHelper::USDRevision() { return Rate("USDRevision", 0.01f); }
float PayHelper::CafeBazaarTaxRate() { return Rate("CafeBazaarTaxRate", 0.09f); }
float PayHelper::CafeBazaarTaxRevisionRate() { return Rate("CafeBazaarTaxRevisionRate", 0.1f); }

int PayHelper::USD2IRR(float priceUSD) {
  return Round((USDRevision() + priceUSD) * USD2IRRExchangeRate() * (1 + CafeBazaarTaxRevisionRate()));
}
int PayHelper::IRR2Toman(float priceIRR) { return Round(IRR2TomanExchangeRate() * priceIRR); }
int PayHelper::USD2Toman(float priceUSD) {
  return Round((USDRevision() + priceUSD) * USD2IRRExchangeRate() * IRR2TomanExchangeRate() *
               (1 + CafeBazaarTaxRevisionRate()));
}

std::optional<Product> PayHelper::GetProductById(const std::string& localProductId, std::string& actualProductId,
                                                 int& productIndex) const {
  auto row = localProductId.empty() ? nullptr : Row(localProductId);
  if (!row || row->BuyIdAndroidRel.empty()) return std::nullopt;
  const auto& products = Store::Products();
  auto found = std::ranges::find(products, row->BuyIdAndroidRel, &Product::id);
  if (found == products.end()) return std::nullopt;
  actualProductId = found->id;
  productIndex = static_cast<int>(found - products.begin());
  return *found;
}

std::optional<Product> PayHelper::GetProduct(const std::string& localProductId) const {
  std::string actualProductId;
  int productIndex = -1;
  return GetProductById(localProductId, actualProductId, productIndex);
}

std::optional<int> PayHelper::PriceInToman(const std::string& localProductId) const {
  if (std::optional<Product> product = GetProduct(localProductId))
    if (auto price = TryParse<float>(product->price)) return IRR2Toman(*price);
  auto row = localProductId.empty() ? nullptr : Row(localProductId);
  auto price = row ? TryParse<float>(row->Price) : std::nullopt;
  return price ? std::optional(USD2Toman(*price)) : std::nullopt;
}

std::string PayHelper::GetProductPriceStr(const std::string& localProductId) const {
  std::optional<int> price = PriceInToman(localProductId);
  return price ? Format(TranslateManager::Instance()->Translate("UI_Toman_Currency_format"), ToText(*price))
               : "Unknown";
}

double PayHelper::GetProductPrice(const std::string& localProductId) const {
  return PriceInToman(localProductId).value_or(0);
}

int PayHelper::GetProductAmount(const std::string& actualProductId) {
  auto row = ConfManager::Instance()->LoadShopInfoSheet()->GetShopDataByPlatformBuyId(actualProductId);
  std::optional<float> price = TryParse<float>(row ? row->Price : "0");
  if (!price) FabricManager::Instance()->RecordCustomException("PayHelper", "PayHelper: float.TryParse fail", "");
  return static_cast<int>(price.value_or(0) * 100);
}

}  // namespace Tessel::Vesmer
