#include "services/reports/SensorRewardDatas.h"

#include "Common.pb.h"
#include "clock/TimeUtility.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "player/UserInfoManager.h"

SensorRewardDatas::SensorRewardDatas(const std::vector<Protocol::UserItem>& items) {
  for (const Protocol::UserItem& item : items) SetRewardDataCount(item.itemid(), item.quantity());
}

SensorRewardDatas::SensorRewardDatas(const std::vector<Shared<const BonusItemInfoData>>& lines, int multiplier) {
  for (const auto& line : lines)
    if (line) SetRewardDataCount(line->ItemId, multiplier * line->Quantity);
}

void SensorRewardDatas::SetRewardDataCount(int itemId, int count) {
  using Items = Tessel::Construct::UserInfoManager;
  const std::pair<int, int*> slots[] = {{Items::ItemGold, &coins},
                                        {Items::ItemLineArea, &preitem1},
                                        {Items::ItemAll, &preitem2},
                                        {Items::ItemDoublePlane, &preitem3},
                                        {Items::ItemHammer, &item1},
                                        {Items::ItemSuperHammer, &item2},
                                        {Items::ItemExchangeGlove, &item3},
                                        {Items::ItemLife, &heart},
                                        {Items::ItemInfinite_Custom, &unlimitheart}};
  for (const auto& [item, slot] : slots)
    if (item == itemId) *slot = count;
  if (itemId == Items::ItemInfinite_1) unlimitheart = TimeUtility::HOUR_TO_MIN / 2;
  if (itemId >= Items::ItemInfinite_2 && itemId <= Items::ItemInfinite_5)
    unlimitheart = (itemId - Items::ItemInfinite_1) * TimeUtility::HOUR_TO_MIN;
}
