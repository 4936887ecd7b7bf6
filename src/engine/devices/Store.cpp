#include "engine/devices/Store.h"

#include "engine/devices/ServiceDesk.h"

namespace engine {
namespace {

constexpr const char* Service = "Store";

struct Shop {
  std::vector<Product> products;
  bool open = false;
};
Shop shop;

/// The plan's data name new prices by product.
void TakePrices(const Json& prices) {
  for (Product& product : shop.products)
    if (const Json& price = prices[product.id]; !price.IsNull()) product.price = price.AsText();
}

}  // namespace

void Store::SetUp(std::vector<Product> products, Callback<void()> done, Failed failed) {
  ServiceDesk::Write(Service, "SetUp", Json().Set("products", ToJson(products)));
  shop.products = std::move(products);
  ServiceDesk::Answer(Service, "SetUp", [done, failed](const Planned& planned) {
    if (!planned.success) return failed(planned.code, planned.text);
    shop.open = true;
    done();
  });
}

bool Store::IsSetUp() { return shop.open; }
const std::vector<Product>& Store::Products() { return shop.products; }

void Store::LoadPrices(Callback<void()> done, Failed failed) {
  ServiceDesk::Write(Service, "LoadPrices", {});
  ServiceDesk::Answer(Service, "LoadPrices", [done, failed, open = shop.open](const Planned& planned) {
    if (!open) return failed(planned.code, "the store is not set up");
    if (!planned.success) return failed(planned.code, planned.text);
    TakePrices(planned.data);
    done();
  });
}

void Store::Clear() { shop = {}; }

}  // namespace engine
