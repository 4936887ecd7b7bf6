#include "config/sheets/shop/ActGoldCoinBaseInfoSheet.h"

Shared<const ActGoldCoinBaseInfoData> ActGoldCoinBaseInfoSheet::GetActGoldCoinBaseInfoData(int GoldCoinGiftID) const {
  return Find(GoldCoinGiftID);
}

void ActGoldCoinBaseInfoSheet::SetPopCD(int id, int time) const {
  if (ActGoldCoinBaseInfoData* gift = GiftToChange(id)) gift->PopCD = time;
}

void ActGoldCoinBaseInfoSheet::SetStayCD(int id, int time) const {
  if (ActGoldCoinBaseInfoData* gift = GiftToChange(id)) gift->StayCD = time;
}

ActGoldCoinBaseInfoData* ActGoldCoinBaseInfoSheet::GiftToChange(int id) const {
  if (const auto* row = DataDict.Find(id)) return &MutableRow(*row);
  Log::Error("quvo can not found gift id:    {}", id);
  return nullptr;
}
