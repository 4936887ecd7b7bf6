#include "engine/devices/Ads.h"

#include <set>

#include "engine/devices/ServiceDesk.h"

namespace engine {
namespace {

constexpr const char* Service = "Ads";

struct Network {
  bool isSetUp = false;
  std::set<std::string> ready;  // zones
};
Network network;

}  // namespace

void Ads::SetUp(const std::string& appKey) {
  constexpr size_t Shown = 4;  // enough to tell keys apart; the whole one is nobody else's business
  ServiceDesk::Write(Service, "SetUp", Json().Set("appKey", appKey.substr(0, Shown) + "…"));
  network.isSetUp = true;
}

void Ads::Request(const std::string& zone, Callback<void(std::string)> ready,
                  Callback<void(std::string, std::string)> failed) {
  ServiceDesk::Write(Service, "Request", Json().Set("zone", zone));
  ServiceDesk::Answer(Service, "Request", [=, isSetUp = network.isSetUp](const Planned& planned) {
    if (!isSetUp) return failed(zone, "the ads are not set up");
    if (!planned.success) return failed(zone, planned.text);
    network.ready.insert(zone);
    ready(zone);
  });
}

bool Ads::IsReady(const std::string& zone) { return network.ready.contains(zone); }

void Ads::Clear() { network = {}; }

}  // namespace engine
