#pragma once
#include "framework/platform/BasePackageConfig.h"

/// The package that players get.
struct NormalPackageConfig : BasePackageConfig {
  NormalPackageConfig();
};
