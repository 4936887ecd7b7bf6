#include "ui/widgets/YearItemController.h"

#include "clock/TimeUtility.h"
#include "engine/files/text/Text.h"
#include "ui/UIUtility.h"

namespace {

TextRing AllYears() {
  std::vector<std::string> years;
  for (int year = TimeUtility::GetDateTimeNow().Year(); year >= YearItemController::YearStart; --year)
    years.push_back(ToText(year));
  return TextRing(years);
}

}  // namespace

TextRing& YearItemController::Years() {
  static TextRing years = AllYears();
  return years;
}

void YearItemController::AdjustYearStrings(int year) {
  Years() = AllYears();  // the previous call may have removed "- -" (not selected)
  Years().SelectAndRotateTo(ToText(year));
}

std::string YearItemController::GetYearString(int idx) { return Years().At(idx); }

int YearItemController::GetYear(int idx) { return Years().NumberAt(idx); }

int YearItemController::GetIndex(int year) { return Years().IndexOfOrFirst(ToText(year)); }

void YearItemController::ScrollCellIndex(int idx) {
  Object()->SetName("YearItem " + GetYearString(idx));
  UIUtility::SetTextInChild(Object(), "Label", GetYearString(idx));
}
