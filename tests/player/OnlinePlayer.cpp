#include "player/OnlinePlayer.h"

#include "engine/files/Device.h"
#include "net/TesselHttpManager.h"

void OnlinePlayerTest::SetDeviceId(const std::string& id) {
  DeviceFacts facts = Device::Facts();
  facts.Id = id;
  Device::SetFacts(facts);
}

void OnlinePlayerTest::SwitchDevice(const std::string& device) {
  Application::End();
  std::filesystem::copy(DataFolder(), folder + "/" + Device::Facts().Id, std::filesystem::copy_options::recursive);
  if (const std::string other = folder + "/" + device; std::filesystem::exists(other)) {
    std::filesystem::remove_all(DataFolder());
    std::filesystem::rename(other, DataFolder());
  }
  SetDeviceId(device);
  Start();
}

void OnlinePlayerTest::WaitForAnswers() {
  ASSERT_TRUE(WaitFor([] { return TesselHttpManager::Instance()->IsIdle(); }));
}
