#include "framework/platform/PackageConfigManager.h"

NormalPackageConfig PackageConfigManager::CurPackageConfig() const { return {}; }
NormalPackageConfig PackageConfigManager::GetiOSBuildConfig() const { return {}; }
