#pragma once
#include "framework/BasePackageConfig.h"

/// The package that players get.
struct NormalPackageConfig : BasePackageConfig {
  NormalPackageConfig();
};
