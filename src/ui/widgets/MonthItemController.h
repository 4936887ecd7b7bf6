#pragma once
#include "ui/widgets/TextRing.h"

/// A cell of the endless list of months: "- -", then 1 to 12, round and round.
class MonthItemController : public Component {
 public:
  PROPERTY static const std::vector<std::string>& monthStrings() { return Months().Texts(); }
  PROPERTY static std::vector<std::string> monthStringsReverse() { return Months().Reversed(); }
  /// Turns the ring so that it begins with this month, and drops the blank. An unknown month leads to the blank.
  static void AdjustMonthStrings(int month);
  static std::string GetMonthString(int idx);
  /// -1 for the blank.
  static int GetMonth(int idx);
  /// 0 for an unknown month.
  static int GetIndex(int month);
  void ScrollCellIndex(int idx);

 private:
  static TextRing& Months();
};
