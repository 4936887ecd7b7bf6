#pragma once
#include "config/RowSheet.h"

class BlackListData : public TamberUtils::CSVData {
 public:
  std::string Name;  // must be in lower case, otherwise it never matches
};

/// Names that players must not use. Loaded by BlackListConfig.
class BlackListSheet : public KeyedSheet<BlackListData, &BlackListData::Name> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/PlayerNickName/BlackList";
  BlackListSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const BlackListData> GetBlackListData(const std::string& Name) const;
  /// True if the list contains exactly this name. The name must be in lower case.
  bool ContainName(const std::string& name) const;
};
