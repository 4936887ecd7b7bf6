#pragma once
#include "framework/SimpleSingleton.h"

enum class ChannelType { None, iOS, GooglePlay, CafeBazaar, Count };

/// The store and the platform that this build is made for.
class PlatformManager : public SimpleSingleton<PlatformManager> {
 public:
  ChannelType GetChannelType() const;
  std::string GetChannelString() const;
  /// Always returns "Android", with a capital letter.
  std::string GetPlatformString() const;
};
