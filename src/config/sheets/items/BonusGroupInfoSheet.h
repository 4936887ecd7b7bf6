#pragma once
#include "config/RowSheet.h"

class BonusGroupInfoData : public TamberUtils::CSVData {
 public:
  std::string BonusGroup;
  std::string BonusItemArr;  // bonuses and their chances in percent, for example "7,30|8,70"
};

/// Groups of bonuses. One bonus of a group is chosen at random.
class BonusGroupInfoSheet : public KeyedSheet<BonusGroupInfoData, &BonusGroupInfoData::BonusGroup> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/BonusGroupInfo";
  BonusGroupInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const BonusGroupInfoData> GetBonusGroupInfoData(const std::string& BonusGroup) const;
  /// Chooses a bonus of the group with the puzzle's random generator. Returns no value if the group doesn't exist.
  /// Returns an empty text if no bonus is chosen, which can happen if the chances add up to less than 100 percent.
  std::optional<std::string> GetRandomBonusID(const std::string& bonusGroup) const;
};
