/*
 * Looks up special offers by bonus id and lets scripts change their two times. Both setters go
 * through FindMutableGift(), which logs an error and returns null for an unknown id, so that the
 * setter then changes nothing.
 */
#include "config/sheets/shop/ActGoldCoinBaseInfoSheet.h"

Shared<const ActGoldCoinBaseInfoData> ActGoldCoinBaseInfoSheet::GetActGoldCoinBaseInfoData(int GoldCoinGiftID) const {
  return Find(GoldCoinGiftID);
}

void ActGoldCoinBaseInfoSheet::SetPopCD(int id, int seconds) const {
  if (ActGoldCoinBaseInfoData* gift = FindMutableGift(id)) gift->PopCD = seconds;
}

void ActGoldCoinBaseInfoSheet::SetStayCD(int id, int seconds) const {
  if (ActGoldCoinBaseInfoData* gift = FindMutableGift(id)) gift->StayCD = seconds;
}

ActGoldCoinBaseInfoData* ActGoldCoinBaseInfoSheet::FindMutableGift(int id) const {
  if (const auto* row = DataDict.Find(id)) return &MutableRow(*row);
  Log::Error("quvo can not found gift id:    {}", id);
  return nullptr;
}
