#pragma once
#include "config/RowSheet.h"

class ActGoldCoinBaseInfoData : public TamberUtils::CSVData {
 public:
  int GoldCoinGiftID = 0;  // the bonus of the gift's product
  int PopCD = 0;           // seconds until the next may pop
  int StayCD = 0;          // seconds that it stays
  std::string GiftTitle;
  std::string GiftIcon;
  std::string PackType;
};

/// The times of the support gifts.
class ActGoldCoinBaseInfoSheet : public KeyedSheet<ActGoldCoinBaseInfoData, &ActGoldCoinBaseInfoData::GoldCoinGiftID> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/ActGoldCoinBaseInfo";
  ActGoldCoinBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 156) {}

  Shared<const ActGoldCoinBaseInfoData> GetActGoldCoinBaseInfoData(int GoldCoinGiftID) const;
  // For scripts. The change lasts until the sheet is read anew.
  void SetPopCD(int id, int time) const;
  void SetStayCD(int id, int time) const;

 private:
  ActGoldCoinBaseInfoData* GiftToChange(int id) const;
};
