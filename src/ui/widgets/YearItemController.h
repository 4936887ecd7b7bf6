#pragma once
#include "ui/widgets/TextRing.h"

/// A cell in an endless list of years. The list repeats "- -" (not selected) and the years from the current year back
/// to YearStart.
class YearItemController : public Component {
 public:
  static constexpr const char* DefaultYearStr = TextRing::Blank;
  static constexpr int YearStart = 1940;

  PROPERTY static const std::vector<std::string>& yearStrings() { return Years().Texts(); }
  PROPERTY static std::vector<std::string> yearStringsReverse() { return Years().ReversedAfterFirst(); }
  /// Makes the list start with this year, and removes "- -". If the year is unknown, the list starts with "- -".
  static void AdjustYearStrings(int year);
  static std::string GetYearString(int idx);
  /// Returns the year at this index of the list, or -1 for "- -".
  static int GetYear(int idx);
  /// Returns the index of the year in the list, or 0 if the year is unknown.
  static int GetIndex(int year);
  /// Shows the year at this index of the list. Doesn't scroll.
  void ScrollCellIndex(int idx);

 private:
  static TextRing& Years();
};
