#include "player/OnlinePlayer.h"

#include "engine/files/Device.h"
#include "net/TesselHttpManager.h"

void OnlinePlayerTest::BeDevice(const std::string& id) {
  DeviceFacts facts = Device::Facts();
  facts.Id = id;
  Device::SetFacts(facts);
}

void OnlinePlayerTest::TakeUp(const std::string& device) {
  Application::End();
  std::filesystem::copy(Data(), folder + "/" + Device::Facts().Id, std::filesystem::copy_options::recursive);
  if (const std::string other = folder + "/" + device; std::filesystem::exists(other)) {
    std::filesystem::remove_all(Data());
    std::filesystem::rename(other, Data());
  }
  BeDevice(device);
  Start();
}

void OnlinePlayerTest::Settle() {
  ASSERT_TRUE(WaitFor([] { return TesselHttpManager::Instance()->IsIdle(); }));
}
