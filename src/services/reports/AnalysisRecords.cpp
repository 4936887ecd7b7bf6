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
  Entries& AddFlag(const std::string& key, bool value) {
    AnalysisConstant::SetDictData(record, key, value);
    return *this;
  }
  /// Adds keys that the service expects, but for which the game has no value.
  Entries& AddDefaults(std::string_view keys) {
    for (char key : keys) record.Set(std::string(1, key), AnalysisConstant::DefaultValue);
    return *this;
  }

  Entries& AddPlayer() { return Set("U", AnalysisConstant::PlayerID()); }
  Entries& Level() { return Set("G", AnalysisConstant::Level()); }
  Entries& AddLevelInMode() { return Set("G", AnalysisConstant::GetLevelModeLevel()); }
  Entries& AddMode() { return Set("M", AnalysisConstant::GetLevelMode()); }
  Entries& AddShopSource() { return Set("S", AnalysisConstant::EnterShopPanelSource); }
  Entries& AddIsInLevel() { return AddFlag("F", AnalysisConstant::IsInPuzzleGameLevel); }
  Entries& AddTrigger(const std::string& text) { return Set("E", AnalysisConstant::GetETriggerGameEvent(text)); }
  Entries& AddLevelAndTries() {
    return Set("C", AnalysisConstant::Level()).Set("D", AnalysisConstant::Level() + AnalysisConstant::FailedTime());
  }
  Entries& AddChange(int delta, int count, bool isReduce) {
    return Set("C", delta).Set("A", count).AddDefaults("M").AddFlag("O", isReduce);
  }

  operator AnalysisRecords::Record() { return std::move(record); }
  AnalysisRecords::Record record;
};

}  // namespace

AnalysisRecords::Record AnalysisRecords::EnterShop(AnalysisConstant::EShopSource source) {
  return Entries().Level().Set("S", source).AddDefaults("M").AddIsInLevel();
}

AnalysisRecords::Record AnalysisRecords::ExceptionEnterShop(float quitTime) {
  return Entries()
      .Level()
      .AddShopSource()
      .Set("T", static_cast<int>(std::floor(quitTime)))
      .AddDefaults("M")
      .AddIsInLevel();
}

AnalysisRecords::Record AnalysisRecords::ClickToPay(const std::string& itemID) {
  return Entries().Level().AddShopSource().Set("I", itemID).AddDefaults("M").AddIsInLevel();
}

AnalysisRecords::Record AnalysisRecords::PaySuccess(const std::string& productID, const std::string& orderID,
                                                    int coin1Number, int coin2Number) {
  Entries entries;
  entries.AddPlayer()
      .Level()
      .AddShopSource()
      .Set("I", productID)
      .Set("T", orderID)
      .Set("A", coin1Number)
      .Set("B", coin2Number);
  return entries.AddLevelAndTries().AddIsInLevel().AddDefaults("MLV");
}

AnalysisRecords::Record AnalysisRecords::LoginSuccessUserInfo() {
  Entries entries;
  entries.Set("TEST", 0).AddPlayer().Set("A", AnalysisConstant::Gold()).Set("B", AnalysisConstant::GetRepairInfoList());
  return entries.AddLevelAndTries().AddDefaults("LVE");
}

AnalysisRecords::Record AnalysisRecords::FurnitureChange(const std::string& itemID, bool isChange) {
  Entries entries;
  entries.AddPlayer().Level().Set("I", itemID).Set("A", AnalysisConstant::GetRepairInfoList());
  return entries.AddDefaults("M").AddFlag("O", isChange);
}

AnalysisRecords::Record AnalysisRecords::LevelGameStart(int coinNumber, AnalysisConstant::ECoinType coinType) {
  return Entries().AddPlayer().AddLevelInMode().Set("A", coinNumber).Set("I", coinType).AddMode();
}

AnalysisRecords::Record AnalysisRecords::LevelGameEnd(float gameDuration, int earnCoinNumber, int costCoinNumber,
                                                      AnalysisConstant::EGameResult gameResult, int gameScore,
                                                      bool isFirstPlayLevel, bool isUseProp) {
  Entries entries;
  entries.AddPlayer().AddLevelInMode().Set("D", gameDuration).Set("R", earnCoinNumber).Set("C", costCoinNumber);
  entries.Set("P", static_cast<int>(gameResult)).Set("S", gameScore).AddMode();
  return entries.AddDefaults("L").AddFlag("F", isFirstPlayLevel).AddFlag("I", isUseProp);
}

AnalysisRecords::Record AnalysisRecords::CurrencyChange(const std::string& triggerEvent,
                                                        AnalysisConstant::ECoinType coinType, int moneyDelta, int money,
                                                        bool isReduce) {
  return ItemChange(triggerEvent, static_cast<int>(coinType), moneyDelta, money, isReduce);
}

AnalysisRecords::Record AnalysisRecords::ItemChange(const std::string& triggerEvent, int itemID, int itemDelta,
                                                    int itemCount, bool isReduce) {
  return Entries()
      .AddPlayer()
      .Level()
      .AddTrigger(triggerEvent)
      .Set("I", itemID)
      .AddChange(itemDelta, itemCount, isReduce);
}

AnalysisRecords::Record AnalysisRecords::EventGetLife(const std::string& triggerEvent, int lifeDelta, bool isReduce) {
  return Entries()
      .AddPlayer()
      .Level()
      .AddTrigger(triggerEvent)
      .AddChange(lifeDelta, AnalysisConstant::LifeCount(), isReduce);
}

AnalysisRecords::Record AnalysisRecords::VideoAdsClick(int adEntranceSource, bool isAdsReady, int buttonState) {
  return Entries().Set("I", adEntranceSource).Set("S", buttonState).AddFlag("R", isAdsReady);
}

AnalysisRecords::Record AnalysisRecords::VideoAdsShow(int adEntranceSource, bool isAdsReady,
                                                      const std::string& noAdsReason, int buttonState) {
  return Entries().Set("I", adEntranceSource).Set("E", noAdsReason).Set("S", buttonState).AddFlag("R", isAdsReady);
}

AnalysisRecords::Record AnalysisRecords::BannerAdsShow(int adEntranceSource, bool isAdsReady,
                                                       const std::string& noAdsReason) {
  return Entries().Set("I", adEntranceSource).Set("E", noAdsReason).AddFlag("R", isAdsReady);
}
