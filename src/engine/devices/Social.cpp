#include "engine/devices/Social.h"

#include "engine/devices/ServiceDesk.h"

namespace engine {
namespace {

constexpr const char* Service = "Social";
bool isSetUp = false;

}  // namespace

void Social::SetUp(Callback<void()> done, Callback<void(bool)>) {  // none of its windows opens yet
  ServiceDesk::Write(Service, "SetUp", {});
  ServiceDesk::Answer(Service, "SetUp", [done](const Planned& planned) {
    isSetUp |= planned.success;
    done();
  });
}

bool Social::IsSetUp() { return isSetUp; }

void Social::TellActive() { ServiceDesk::Write(Service, "TellActive", {}); }

void Social::Clear() { isSetUp = false; }

}  // namespace engine
