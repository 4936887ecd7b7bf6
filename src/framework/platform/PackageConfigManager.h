#pragma once
#include "framework/platform/NormalPackageConfig.h"

/// What the packaging scripts ask.
class PackageConfigManager : public SimpleSingleton<PackageConfigManager> {
 public:
  PROPERTY NormalPackageConfig CurPackageConfig() const;
  NormalPackageConfig GetiOSBuildConfig() const;
};
