/*
 * Looks up bonus groups and draws one bonus from a group by adding up the weights until they reach
 * a random number.
 */
#include "config/sheets/items/BonusGroupInfoSheet.h"

#include "framework/random/TesselRandom.h"

Shared<const BonusGroupInfoData> BonusGroupInfoSheet::GetBonusGroupInfoData(const std::string& BonusGroup) const {
  return Find(BonusGroup);
}

std::optional<std::string> BonusGroupInfoSheet::GetRandomBonusID(const std::string& bonusGroup) const {
  auto group = bonusGroup.empty() ? nullptr : GetBonusGroupInfoData(bonusGroup);
  if (!group) return std::nullopt;
  // Rolls after the group is found, so a missing group doesn't use up a random number.
  const int roll = MarlowFramework::TesselRandom::Range(0, 100);
  int sum = 0;
  for (const std::string& entry : Split(group->BonusItemArr, '|')) {
    std::vector<std::string> pieces = Split(entry, ',');
    std::optional<int> weight = pieces.size() > 1 ? TryParse<int>(pieces[1]) : std::nullopt;
    // An entry without a readable weight can't be chosen and adds nothing to the sum.
    if (!weight) continue;
    sum += *weight;
    // With "7,30|8,70", a roll of 30 gives "7" because 30 >= 30, and a roll of 31 gives "8"
    // because 100 >= 31.
    if (sum >= roll) return pieces[0];
  }
  return "";
}
