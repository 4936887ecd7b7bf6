#pragma once
#include "framework/SimpleSingleton.h"
#include "player/UserPaymentRecord.h"

/// What the player has spent in the store. A timeSpan is the moment from which purchases count; a negative one takes
/// all. Without purchases every figure is 0.
class UserPaymentManager : public SimpleSingleton<UserPaymentManager> {
 public:
  using Records = std::vector<UserPaymentRecord>;
  static constexpr int TIME_SPAN_TOTAL = -1;

  PROPERTY int CurrentTimeSpan() const;
  /// The record's own list.
  void InitPaymentData(Shared<Records> records);
  void OnPaySuccess(const std::string& productID);
  void CheatClearGiftRecords();

  /// With a moment it puts the record's list in the order of time.
  Records GetRecordInTime(int timeSpan);
  Records GetAttrativeRecord(const Records& records) const;
  Records GetPackOfType(const Records& records, int type) const;

  double GetPayMoneyOfComsumption(int timeSpan);
  int GetNumbersOfComsumption(int timeSpan);
  int GetNumbersOfComsumption(int timeSpan, int type);
  int GetAttractivePurchaseCount(int timeSpan);
  float GetAverageConsumption(int timeSpan);
  float GetMaxConsumption(int timeSpan);
  double GetFirstPayMoney();
  int GetFirstPayTime();
  int GetLastPayTime();
  int GetTotalPayDays();
  /// The most that was spent on one day.
  float GetMaxPayDay();
  /// Over the calendar months since then; 0 stands for the first purchase.
  double GetAverageMonthPay(int regTime);

 private:
  Records InOrderOfTime();
  Table<int, float> TotalsByDay();

  Shared<Records> _records = std::make_shared<Records>();
};
