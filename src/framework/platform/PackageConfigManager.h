#pragma once
#include "framework/platform/NormalPackageConfig.h"

/// Package configuration for the build scripts.
class PackageConfigManager : public SimpleSingleton<PackageConfigManager> {
 public:
  PROPERTY NormalPackageConfig CurPackageConfig() const;
  NormalPackageConfig GetiOSBuildConfig() const;
};
