#pragma once
#include "config/RowSheet.h"

// TODO: one change that a quest makes to the home.
class QuestOperationInfoData : public TamberUtils::CSVData {
 public:
  std::string MethodName;
  std::optional<std::vector<bool>> PBools;
  std::vector<std::string> PStrings;
};
