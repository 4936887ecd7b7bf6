#include "framework/platform/DeviceUtility.h"

#include "engine/files/Device.h"
#include "framework/utilities/FakeUserSetting.h"

std::string DeviceUtility::GetDeviceId() {
  Ref<FakeUserSetting> fake = FakeUserSetting::Instance();
  return fake->Enabled() ? fake->DeviceId() : "dv_" + Device::Facts().Id;
}

bool DeviceUtility::IsAndroid() { return true; }
bool DeviceUtility::IsIOS() { return false; }
bool DeviceUtility::IsFrameAndroid() { return true; }
bool DeviceUtility::IsFrameIOS() { return false; }
bool DeviceUtility::IsDebug() { return false; }

bool DeviceUtility::OpenStoreRatePanel() { return Device::OpenUrl("market://details?id=" + Device::Facts().PackageId); }
