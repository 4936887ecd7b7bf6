#include "tools/content/CellWords.h"

#include "engine/files/text/Pattern.h"
#include "engine/files/text/Text.h"

namespace content {
namespace {

std::string WordsOfEnum(const TypeInfo& type) {
  constexpr size_t Most = 8;
  std::string names;
  for (const Enumerator& one : std::span(type.enumerators).first(std::min(Most, type.enumerators.size())))
    names += (names.empty() ? "" : ", ") + std::string(one.name);
  return type.enumerators.size() > Most ? Format("a {0}, such as {1}", type.ShortName(), names) : "one of " + names;
}

/// The Persian and the Arabic ones as the game reads them.
std::string WithPlainDigits(std::string text) {
  constexpr std::string_view Persian[] = {"۰", "۱", "۲", "۳", "۴", "۵", "۶", "۷", "۸", "۹"},
                             Arabic[] = {"٠", "١", "٢", "٣", "٤", "٥", "٦", "٧", "٨", "٩"};
  for (size_t digit = 0; digit < std::size(Persian); ++digit)
    for (std::string_view sign : {Persian[digit], Arabic[digit]}) text = Replace(text, sign, ToText(digit));
  return text;
}

}  // namespace

std::string WordsOf(const TypeInfo& type) {
  switch (type.kind) {
    case Kind::Bool:
      return "true or false";
    case Kind::Integer:
      return "a whole number";
    case Kind::Number:
      return "a number, such as 0.5";
    case Kind::Enum:
      return WordsOfEnum(type);
    case Kind::List:
      return WordsOf(type.list->element()) + ", or several with commas between";
    case Kind::Optional:
      return WordsOf(type.optional->value());
    default:
      return std::string(type.name);
  }
}

std::string AdviceForNumber(const std::string& cell) {
  static const Pattern Grouped(R"(^-?\d{1,3}(,\d{3})*(\.\d+)?$)");
  std::string number = WithPlainDigits(cell);
  for (const char* sign : {" ", "٬"}) number = Replace(number, sign, ",");
  if (!Grouped.Find(number)) return "";
  number = Replace(number, ",", "");
  return number == cell ? "" : ": write " + number;
}

}  // namespace content
