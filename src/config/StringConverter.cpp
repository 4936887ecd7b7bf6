#include "config/StringConverter.h"

namespace {

template <class Element, class Value>
std::vector<Element> ConvertEach(const std::string& str, char splitChar, Value (*convert)(const std::string&, Value),
                                 Value defaultValue) {
  std::vector<Element> values;
  for (const std::string& piece : StringConverter::StringToStringArray(str, splitChar))
    values.push_back(convert(piece, defaultValue));
  return values;
}

int64_t ParseEnumFlags(const std::string& names, const TypeInfo& type) {
  int64_t combined = 0;
  for (const std::string& name : Split(names, ',')) {
    std::optional<int64_t> value = TryParseEnum(type, name, LetterCase::Any);
    if (!value) return 0;
    combined |= *value;
  }
  return combined;
}

}  // namespace

bool StringConverter::StringToBool(const std::string& str, bool defaultValue) {
  return TryParse<bool>(str).value_or(defaultValue);
}
int StringConverter::StringToInt(const std::string& str, int defaultValue) {
  return TryParse<int>(str).value_or(defaultValue);
}
int StringConverter::StringToHexInt(const std::string& str, int defaultValue) {
  return TryParseHex(str).value_or(defaultValue);
}
uint64_t StringConverter::StringToULong(const std::string& str, uint64_t defaultValue) {
  return TryParse<uint64_t>(str).value_or(defaultValue);
}
float StringConverter::StringToFloat(const std::string& str, float defaultValue) {
  return TryParse<float>(str).value_or(defaultValue);
}

Colour StringConverter::StringToColor(const std::string& str, const Colour& defaultValue) {
  std::optional<int> digits = TryParseHex(str);
  if (!digits) return defaultValue;
  auto part = [&](int shift) { return static_cast<float>(*digits >> shift & 0xFF) / 255; };
  return {part(16), part(8), part(0), 1};
}

std::vector<std::string> StringConverter::StringToStringArray(const std::string& str, char splitChar,
                                                              const std::string&) {
  return str.empty() ? std::vector<std::string>() : Split(str, splitChar);
}
std::vector<int> StringConverter::StringToIntArray(const std::string& str, char splitChar, int defaultValue) {
  return ConvertEach<int>(str, splitChar, &StringToInt, defaultValue);
}
std::vector<int> StringConverter::StringToHexIntArray(const std::string& str, char splitChar, int defaultValue) {
  return ConvertEach<int>(str, splitChar, &StringToHexInt, defaultValue);
}
std::vector<bool> StringConverter::StringToBoolArray(const std::string& str, char splitChar, bool defaultValue) {
  return ConvertEach<bool>(str, splitChar, &StringToBool, defaultValue);
}
std::vector<float> StringConverter::StringToFloatArray(const std::string& str, char splitChar, float defaultValue) {
  return ConvertEach<float>(str, splitChar, &StringToFloat, defaultValue);
}

void StringConverter::ReadEnum(const std::string& str, const TypeInfo& type, void* to) {
  int64_t value = ParseEnumFlags(str, type);
  type.setInteger(to, value);
  if (type.getInteger(to) != value) type.setInteger(to, 0);  // the value is too large for the enum's type
}
