#pragma once
#include "framework/platform/PlatformManager.h"

/// Name, id and signing data of an app package.
struct BasePackageConfig {
  std::string ProductName;
  std::string iOSBundleIdentifier;
  std::string iOSProvisionDev;
  std::string iOSProvisionAppstore;
  std::string iOSProvisionAdhoc;
  std::string DistributionCertification;
  std::string CertificationId;
  std::string KeychainPlistReleasePath;
  ::ChannelType ChannelType = ::ChannelType::None;
};
