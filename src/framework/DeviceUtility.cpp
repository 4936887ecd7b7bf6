#include "framework/DeviceUtility.h"

#include "engine/files/Device.h"

std::string DeviceUtility::GetDeviceId() { return "dv_" + Device::Facts().Id; }
