#pragma once
#include "framework/platform/BasePackageConfig.h"

/// The package that players install.
struct NormalPackageConfig : BasePackageConfig {
  NormalPackageConfig();
};
