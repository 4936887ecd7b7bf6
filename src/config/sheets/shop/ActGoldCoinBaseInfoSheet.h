#pragma once
#include "config/RowSheet.h"

class ActGoldCoinBaseInfoData : public TamberUtils::CSVData {
 public:
  int GoldCoinGiftID = 0;  // bonus id of the pack
  int PopCD = 0;           // seconds until another offer can replace this pack
  int StayCD = 0;          // seconds during which the pack can be bought
  std::string GiftTitle;
  std::string GiftIcon;
  std::string PackType;
};

/// Tells how long each special offer lasts. Support packs (see ActGiftType) must have a row, too, but their times are
/// settings in KeyValueInfoSheet.
class ActGoldCoinBaseInfoSheet : public KeyedSheet<ActGoldCoinBaseInfoData, &ActGoldCoinBaseInfoData::GoldCoinGiftID> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/ActGoldCoinBaseInfo";
  ActGoldCoinBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 156) {}

  Shared<const ActGoldCoinBaseInfoData> GetActGoldCoinBaseInfoData(int GoldCoinGiftID) const;
  // For scripts. The changes are lost when the sheet is loaded again.
  /// Sets how many seconds must pass until another offer can replace this pack.
  void SetPopCD(int id, int seconds) const;
  /// Sets for how many seconds the pack can be bought.
  void SetStayCD(int id, int seconds) const;

 private:
  ActGoldCoinBaseInfoData* FindMutableGift(int id) const;
};
