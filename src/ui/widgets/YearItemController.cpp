#include "ui/widgets/YearItemController.h"

#include "engine/files/text/Text.h"
#include "engine/ui/TextGraphic.h"
#include "framework/clock/TimeUtility.h"

const std::vector<std::string>& YearItemController::yearStrings() {
  if (_yearStrings.empty()) {
    _yearStrings.push_back(DefaultYearStr);
    for (int year = TimeUtility::GetDateTimeNow().Year(); year >= YearStart; --year)
      _yearStrings.push_back(ToText(year));
  }
  return _yearStrings;
}

std::vector<std::string> YearItemController::yearStringsReverse() {
  std::vector<std::string> years = yearStrings();
  std::reverse(years.begin() + 1, years.end());
  return years;
}

void YearItemController::AdjustYearStrings(int year) {
  _yearStrings.clear();  // the last player's ring may have lost its blank
  bool known = std::ranges::count(yearStrings(), ToText(year)) > 0;
  std::ranges::rotate(_yearStrings, std::ranges::find(_yearStrings, known ? ToText(year) : DefaultYearStr));
  if (known) std::erase(_yearStrings, DefaultYearStr);
}

std::string YearItemController::GetYearString(int idx) {
  int count = static_cast<int>(yearStrings().size());
  return _yearStrings[(idx % count + count) % count];
}

int YearItemController::GetYear(int idx) { return TryParse<int>(GetYearString(idx)).value_or(-1); }

int YearItemController::GetIndex(int year) {
  auto found = std::ranges::find(yearStrings(), ToText(year));
  return found == _yearStrings.cend() ? 0 : static_cast<int>(found - _yearStrings.cbegin());
}

void YearItemController::ScrollCellIndex(int idx) {
  std::string year = GetYearString(idx);
  Object()->SetName("YearItem " + year);
  Object()->Child("Label")->Get<RichText>()->SetText(year);
}
