#pragma once
#include "config/RowSheet.h"

class BonusGroupInfoData : public TamberUtils::CSVData {
 public:
  std::string BonusGroup;
  std::string BonusItemArr;  // bonus and weight of 100, such as 7,30|8,70
};

/// Bonuses of which one is drawn.
class BonusGroupInfoSheet : public KeyedSheet<BonusGroupInfoData, &BonusGroupInfoData::BonusGroup> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/BonusGroupInfo";
  BonusGroupInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const BonusGroupInfoData> GetBonusGroupInfoData(const std::string& BonusGroup) const;
  /// None for an unknown group, empty when the weights fall short of the roll. It draws from the generator of the
  /// puzzle.
  std::optional<std::string> GetRandomBonusID(const std::string& bonusGroup) const;
};
