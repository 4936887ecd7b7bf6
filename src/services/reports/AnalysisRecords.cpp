#include "services/reports/AnalysisRecords.h"

#include "engine/files/text/Text.h"

namespace {

/// Builds the record of an analytics report. Each function adds entries to the record.
struct Entries {
  template <class T>
  Entries& Set(const std::string& key, const T& value) {
    record.Set(key, Format("{0}", value));
    return *this;
  }
  Entries& Flag(const std::string& key, bool value) {
    AnalysisConstant::SetDictData(record, key, value);
    return *this;
  }
  /// Adds keys that the service expects, but for which the game has no value.
  Entries& Fill(std::string_view keys) {
    for (char key : keys) record.Set(std::string(1, key), AnalysisConstant::DefaultValue);
    return *this;
  }

  Entries& Player() { return Set("U", AnalysisConstant::PlayerID()); }
  Entries& Level() { return Set("G", AnalysisConstant::Level()); }
  Entries& LevelInMode() { return Set("G", AnalysisConstant::GetLevelModeLevel()); }
  Entries& Mode() { return Set("M", AnalysisConstant::GetLevelMode()); }
  Entries& Shop() { return Set("S", AnalysisConstant::EnterShopPanelSource); }
  Entries& InLevel() { return Flag("F", AnalysisConstant::IsInPuzzleGameLevel); }
  Entries& Trigger(const std::string& text) { return Set("E", AnalysisConstant::GetETriggerGameEvent(text)); }
  Entries& Tries() {
    return Set("C", AnalysisConstant::Level()).Set("D", AnalysisConstant::Level() + AnalysisConstant::FailedTime());
  }
  Entries& Change(int delta, int count, bool isReduce) {
    return Set("C", delta).Set("A", count).Fill("M").Flag("O", isReduce);
  }

  operator AnalysisRecords::Record() { return std::move(record); }
  AnalysisRecords::Record record;
};

}  // namespace

AnalysisRecords::Record AnalysisRecords::EnterShop(AnalysisConstant::EShopSource source) {
  return Entries().Level().Set("S", source).Fill("M").InLevel();
}

AnalysisRecords::Record AnalysisRecords::ExceptionEnterShop(float quitTime) {
  return Entries().Level().Shop().Set("T", static_cast<int>(std::floor(quitTime))).Fill("M").InLevel();
}

AnalysisRecords::Record AnalysisRecords::ClickToPay(const std::string& itemID) {
  return Entries().Level().Shop().Set("I", itemID).Fill("M").InLevel();
}

AnalysisRecords::Record AnalysisRecords::PaySuccess(const std::string& productID, const std::string& orderID,
                                                    int coin1Number, int coin2Number) {
  Entries entries;
  entries.Player().Level().Shop().Set("I", productID).Set("T", orderID).Set("A", coin1Number).Set("B", coin2Number);
  return entries.Tries().InLevel().Fill("MLV");
}

AnalysisRecords::Record AnalysisRecords::LoginSuccessUserInfo() {
  Entries entries;
  entries.Set("TEST", 0).Player().Set("A", AnalysisConstant::Gold()).Set("B", AnalysisConstant::GetRepairInfoList());
  return entries.Tries().Fill("LVE");
}

AnalysisRecords::Record AnalysisRecords::FurnitureChange(const std::string& itemID, bool isChange) {
  Entries entries;
  entries.Player().Level().Set("I", itemID).Set("A", AnalysisConstant::GetRepairInfoList());
  return entries.Fill("M").Flag("O", isChange);
}

AnalysisRecords::Record AnalysisRecords::LevelGameStart(int coinNumber, AnalysisConstant::ECoinType coinType) {
  return Entries().Player().LevelInMode().Set("A", coinNumber).Set("I", coinType).Mode();
}

AnalysisRecords::Record AnalysisRecords::LevelGameEnd(float gameDuration, int earnCoinNumber, int costCoinNumber,
                                                      AnalysisConstant::EGameResult gameResult, int gameScore,
                                                      bool isFirstPlayLevel, bool isUseProp) {
  Entries entries;
  entries.Player().LevelInMode().Set("D", gameDuration).Set("R", earnCoinNumber).Set("C", costCoinNumber);
  entries.Set("P", static_cast<int>(gameResult)).Set("S", gameScore).Mode();
  return entries.Fill("L").Flag("F", isFirstPlayLevel).Flag("I", isUseProp);
}

AnalysisRecords::Record AnalysisRecords::CurrencyChange(const std::string& triggerEvent,
                                                        AnalysisConstant::ECoinType coinType, int moneyDelta, int money,
                                                        bool isReduce) {
  return ItemChange(triggerEvent, static_cast<int>(coinType), moneyDelta, money, isReduce);
}

AnalysisRecords::Record AnalysisRecords::ItemChange(const std::string& triggerEvent, int itemID, int itemDelta,
                                                    int itemCount, bool isReduce) {
  return Entries().Player().Level().Trigger(triggerEvent).Set("I", itemID).Change(itemDelta, itemCount, isReduce);
}

AnalysisRecords::Record AnalysisRecords::EventGetLife(const std::string& triggerEvent, int lifeDelta, bool isReduce) {
  return Entries().Player().Level().Trigger(triggerEvent).Change(lifeDelta, AnalysisConstant::LifeCount(), isReduce);
}

AnalysisRecords::Record AnalysisRecords::VideoAdsClick(int adEntranceSource, bool isAdsReady, int buttonState) {
  return Entries().Set("I", adEntranceSource).Set("S", buttonState).Flag("R", isAdsReady);
}

AnalysisRecords::Record AnalysisRecords::VideoAdsShow(int adEntranceSource, bool isAdsReady,
                                                      const std::string& noAdsReason, int buttonState) {
  return Entries().Set("I", adEntranceSource).Set("E", noAdsReason).Set("S", buttonState).Flag("R", isAdsReady);
}

AnalysisRecords::Record AnalysisRecords::BannerAdsShow(int adEntranceSource, bool isAdsReady,
                                                       const std::string& noAdsReason) {
  return Entries().Set("I", adEntranceSource).Set("E", noAdsReason).Flag("R", isAdsReady);
}
