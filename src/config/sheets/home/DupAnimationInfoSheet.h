/*
 * Holds rows that lead from a group id to a list of animation names. The key is the group id, so
 * finding the group of a given animation means searching the rows.
 */
#pragma once
#include "config/RowSheet.h"

class DupAnimationInfoData : public TamberUtils::CSVData {
 public:
  std::string DupAnimationId;
  std::vector<std::string> Animations;
};

/// Groups of animations that can replace each other.
class DupAnimationInfoSheet : public KeyedSheet<DupAnimationInfoData, &DupAnimationInfoData::DupAnimationId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Person/DupAnimationInfo";
  DupAnimationInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const DupAnimationInfoData> GetDupAnimationInfoData(const std::string& DupAnimationId) const;
};
