#include "tools/content/CellWords.h"

#include "engine/files/text/Pattern.h"
#include "engine/files/text/Text.h"
#include "tools/content/WrittenSheet.h"

namespace content {
namespace {

std::string DescribeEnum(const TypeInfo& type) {
  constexpr size_t Most = 8;
  std::string names;
  for (const Enumerator& one : std::span(type.enumerators).first(std::min(Most, type.enumerators.size())))
    names += (names.empty() ? "" : ", ") + std::string(one.name);
  return type.enumerators.size() > Most ? Format("a {0}, such as {1}", type.ShortName(), names) : "one of " + names;
}

/// Replaces Persian and Arabic digits and punctuation by those of a Latin keyboard.
std::string WithLatinSigns(std::string text) {
  constexpr std::string_view Signs[][3] = {{"0", "۰", "٠"}, {"1", "۱", "١"}, {"2", "۲", "٢"}, {"3", "۳", "٣"},
                                           {"4", "۴", "٤"}, {"5", "۵", "٥"}, {"6", "۶", "٦"}, {"7", "۷", "٧"},
                                           {"8", "۸", "٨"}, {"9", "۹", "٩"}, {",", "،", "٬"}, {".", "٫", "٫"},
                                           {";", "؛", "؛"}};
  for (const auto& [plain, persian, arabic] : Signs) text = Replace(Replace(text, persian, plain), arabic, plain);
  return text;
}

}  // namespace

std::string DescribeValidValues(const TypeInfo& type) {
  switch (type.kind) {
    case Kind::Bool:
      return "true or false";
    case Kind::Integer:
      return "a whole number";
    case Kind::Number:
      return "a number, such as 0.5";
    case Kind::Enum:
      return DescribeEnum(type);
    case Kind::List:
      return DescribeValidValues(type.list->element()) + ", or several, separated by commas";
    case Kind::Optional:
      return DescribeValidValues(type.optional->value());
    default:
      return std::string(type.name);
  }
}

std::string CorrectionHint(const std::string& cell, const std::function<bool(const std::string&)>& fits) {
  static const Pattern Grouped(R"(^-?\d{1,3}(,\d{3})*(\.\d+)?$)");
  static const Pattern Decimal(R"(^(-?\d+)[,/](\d+)$)");  // decimal comma, as in much of Europe, or "/", as in Iran
  static const Pattern IranianDay(R"(^1[34]\d\d/\d+/\d+)");
  std::string meant = CellValue(Replace(WithLatinSigns(cell), ", ", ","));
  if (const std::string number = Replace(meant, " ", ","); Grouped.Find(number)) meant = Replace(number, ",", "");
  if (const auto number = Decimal.Find(meant); number && !fits(meant))
    meant = number->Group(1) + "." + number->Group(2);
  if (meant != cell && fits(meant)) return (NeedsApostrophe(meant) ? ": write ''" : ": write ") + meant;
  if (IranianDay.Find(meant) && fits(IranianDay.Replace(meant, "2027/03/21"))) return ", in the Gregorian calendar";
  return IsDamagedBySpreadsheet(cell) ? std::string(": ") + AdviceForMade : "";
}

bool IsDamagedBySpreadsheet(const std::string& cell) {
  static const Pattern Made(R"(^(\d+([-/.])\d+\2\d+|\d(\.\d+)?e\+\d+|\d+-[a-z]{3}(-\d+)?|[a-z]{3}-\d+)$)",
                            {.ignoreCase = true});
  return Made.Find(cell) && NeedsApostrophe(cell);
}

}  // namespace content
