#include "framework/platform/PlatformManager.h"

#include "engine/files/text/Text.h"

ChannelType PlatformManager::GetChannelType() const { return ChannelType::CafeBazaar; }

std::string PlatformManager::GetChannelString() const {
  ChannelType channel = GetChannelType();
  return channel > ChannelType::None && channel < ChannelType::Count ? ToText(channel) : "";
}

std::string PlatformManager::GetPlatformString() const { return "Android"; }
