#pragma once
#include "config/CSVData.h"

namespace MarlowFramework {

/// A resource in an A/B test, and the path that each group loads instead.
class ABTestConfigData : public TamberUtils::CSVData {
 public:
  void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                 const std::vector<std::string>& values) override;
  std::optional<std::string> GetPrimaryKeyValue() const override;
  std::string ToString() const;

  std::string OriginPath;
  int ABTestId = 0;
  std::string UserPath;  // "1-Config/ShopB;2-": group 1 loads Config/ShopB, group 2 the original
  Table<int, std::string> UserABPathDict;
};

}  // namespace MarlowFramework
