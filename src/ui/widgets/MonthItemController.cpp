#include "ui/widgets/MonthItemController.h"

#include "engine/files/text/Text.h"
#include "ui/UIUtility.h"

namespace {

TextRing AllMonths() {
  std::vector<std::string> months;
  for (int month = 1; month <= 12; ++month) months.push_back(ToText(month));
  return TextRing(months);
}

}  // namespace

TextRing& MonthItemController::Months() {
  static TextRing months = AllMonths();
  return months;
}

void MonthItemController::AdjustMonthStrings(int month) {
  Months() = AllMonths();  // the previous call may have removed "- -" (not selected)
  Months().SelectAndRotateTo(ToText(month));
}

std::string MonthItemController::GetMonthString(int idx) { return Months().At(idx); }

int MonthItemController::GetMonth(int idx) { return Months().NumberAt(idx); }

int MonthItemController::GetIndex(int month) { return Months().IndexOfOrFirst(ToText(month)); }

void MonthItemController::ScrollCellIndex(int idx) {
  Object()->SetName("MonthItem " + GetMonthString(idx));
  UIUtility::SetTextInChild(Object(), "Label", GetMonthString(idx));
}
