#pragma once
#include "framework/platform/NormalPackageConfig.h"

/// Package configuration for the build scripts.
class PackageConfigManager : public SimpleSingleton<PackageConfigManager> {
 public:
  /// Always returns an empty configuration.
  PROPERTY NormalPackageConfig CurPackageConfig() const;
  /// Always returns an empty configuration.
  NormalPackageConfig GetiOSBuildConfig() const;
};
