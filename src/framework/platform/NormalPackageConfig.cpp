#include "framework/platform/NormalPackageConfig.h"

#include "engine/files/Device.h"

NormalPackageConfig::NormalPackageConfig() {
  ProductName = Device::Facts().ProductName;
  iOSBundleIdentifier = "com.tessel.game";
  iOSProvisionDev = "Tessel Development";
  iOSProvisionAppstore = "Tessel App Store";
  iOSProvisionAdhoc = "Tessel Ad Hoc";
  DistributionCertification = "Apple Distribution: Tessel (TESSEL0001)";
  CertificationId = "TESSEL0001";
  KeychainPlistReleasePath = "Plugins/iOS/KeychainAccessGroups.plist";
  ChannelType = ::ChannelType::iOS;
}
