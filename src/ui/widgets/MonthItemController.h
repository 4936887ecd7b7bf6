#pragma once
#include "ui/widgets/TextRing.h"

/// A cell in an endless list of months. The list repeats "- -" (not selected) and 1 to 12.
class MonthItemController : public Component {
 public:
  PROPERTY static const std::vector<std::string>& monthStrings() { return Months().Texts(); }
  PROPERTY static std::vector<std::string> monthStringsReverse() { return Months().ReversedAfterFirst(); }
  /// Makes the list start with this month, and removes "- -". If the month is unknown, the list starts with "- -".
  static void AdjustMonthStrings(int month);
  static std::string GetMonthString(int idx);
  /// Returns the month at this index of the list, or -1 for "- -".
  static int GetMonth(int idx);
  /// Returns the index of the month in the list, or 0 if the month is unknown.
  static int GetIndex(int month);
  /// Shows the month at this index of the list. Doesn't scroll.
  void ScrollCellIndex(int idx);

 private:
  static TextRing& Months();
};
