#include "shop/PayHelper.h"

namespace Tessel::Vesmer {

// TODO: with the shop, all of it.
void PayHelper::Init() {}
void PayHelper::InitPurchasing() {}
void PayHelper::Pay(const std::string& localProductId) { CurrentPayLocalProductId = localProductId; }
bool PayHelper::CheckUnfinishPurchase() { return false; }
std::vector<std::string> PayHelper::GetUnfinishedProducts() const { return {}; }
void PayHelper::FinishPurchases(Callback<void(bool)> onDone) { onDone(true); }
std::string PayHelper::GetProductPriceStr(const std::string&) const { return "Unknown"; }
double PayHelper::GetProductPrice(const std::string&) const { return 0; }
int PayHelper::GetProductAmount(const std::string&) { return 0; }
std::optional<Product> PayHelper::GetProduct(const std::string&) const { return {}; }
std::optional<Product> PayHelper::GetProductById(const std::string&, std::string&, int&) const { return {}; }
int PayHelper::USD2IRR(float) { return 0; }
int PayHelper::IRR2Toman(float) { return 0; }
int PayHelper::USD2Toman(float) { return 0; }

}  // namespace Tessel::Vesmer
