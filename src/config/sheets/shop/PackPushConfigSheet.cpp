/*
 * Finds a single offer rule by its ConfigName.
 */
#include "config/sheets/shop/PackPushConfigSheet.h"

Shared<const PackPushConfigData> PackPushConfigSheet::GetPackPushConfigData(const std::string& ConfigName) const {
  return Find(ConfigName);
}
