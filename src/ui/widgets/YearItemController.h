#pragma once
#include "ui/widgets/TextRing.h"

/// A cell of the endless list of years: "- -", then this year and back to the first one, round and round.
class YearItemController : public Component {
 public:
  static constexpr const char* DefaultYearStr = TextRing::Blank;
  static constexpr int YearStart = 1940;

  PROPERTY static const std::vector<std::string>& yearStrings() { return Years().Texts(); }
  PROPERTY static std::vector<std::string> yearStringsReverse() { return Years().Reversed(); }
  /// Turns the ring so that it begins with this year, and drops the blank. An unknown year leads to the blank.
  static void AdjustYearStrings(int year);
  static std::string GetYearString(int idx);
  /// -1 for the blank.
  static int GetYear(int idx);
  /// 0 for an unknown year.
  static int GetIndex(int year);
  void ScrollCellIndex(int idx);

 private:
  static TextRing& Years();
};
