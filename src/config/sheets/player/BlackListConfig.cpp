/*
 * Loads the forbidden names on first use, keeps them for later calls and checks lowercased names
 * against them.
 */
#include "config/sheets/player/BlackListConfig.h"

#include "config/sheets/player/BlackListSheet.h"

Shared<const BlackListSheet> BlackListConfig::GetBlackList() {
  if (!_configSheet) {
    auto sheet = std::make_shared<BlackListSheet>();
    sheet->InitDataList();
    sheet->Init();
    // Set last, so the shared pointer never refers to a sheet that hasn't been through both steps.
    _configSheet = sheet;
  }
  return _configSheet;
}

bool BlackListConfig::IsInBlackList(const std::string& name) { return GetBlackList()->ContainName(ToLower(name)); }
