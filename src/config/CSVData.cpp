#include "config/CSVData.h"

namespace TamberUtils {
namespace {

using Texts = std::vector<std::string>;

/// None when it is missing or empty.
const std::string* CellOf(std::string_view fieldName, const Texts& headers, const Texts& values) {
  size_t column = std::find(headers.begin(), headers.end(), fieldName) - headers.begin();
  return column < std::min(headers.size(), values.size()) && !values[column].empty() ? &values[column] : nullptr;
}

void FillText(const std::string& cell, std::string& text) { text = Replace(cell, "\\n", "\n"); }
void FillOptional(const std::string& cell, std::optional<std::string>& text) { FillText(cell, text.emplace()); }
void FillTexts(const std::string& cell, Texts& texts) { texts = StringConverter::StringToStringArray(cell, ','); }

/// What cannot be converted leaves the value as it is.
template <class T, T (*Convert)(const std::string&, T)>
void FillValue(const std::string& cell, T& value) {
  value = Convert(cell, value);
}
template <class T, class Element, std::vector<T> (*Convert)(const std::string&, char, Element)>
void FillList(const std::string& cell, std::optional<std::vector<T>>& list) {
  list = Convert(cell, ',', {});
}

struct Column {
  const TypeInfo& type;
  void (*fill)(const std::string& cell, void* value);
};
template <class T, void (*Fill)(const std::string&, T&)>
Column Of() {
  return {TypeOf<T>(), [](const std::string& cell, void* value) { Fill(cell, *static_cast<T*>(value)); }};
}

template <class T>
T Read(const std::string& fieldName, const Texts& headers, const Texts& values, T value = {}) {
  if (const std::string* cell = CellOf(fieldName, headers, values)) CSVData::ReadCell(*cell, TypeOf<T>(), &value);
  return value;
}

}  // namespace

void CSVData::ParseData(int64_t, int, const Texts& headers, const Texts& values) {
  void* row = dynamic_cast<void*>(this);
  for (const FieldInfo& field : Types::Get(typeid(*this)).Class().fields) {
    const std::string* cell = field.isStatic ? nullptr : CellOf(field.name, headers, values);
    if (cell) ReadCell(*cell, field.type(), field.at(row));
  }
}

void CSVData::ReadCell(const std::string& cell, const TypeInfo& type, void* value) {
  using Converter = StringConverter;
  static const Column Columns[] = {
      Of<std::string, &FillText>(),
      Of<int, &FillValue<int, &Converter::StringToInt>>(),
      Of<float, &FillValue<float, &Converter::StringToFloat>>(),
      Of<bool, &FillValue<bool, &Converter::StringToBool>>(),
      Of<uint64_t, &FillValue<uint64_t, &Converter::StringToULong>>(),
      Of<std::optional<std::string>, &FillOptional>(),
      Of<Texts, &FillTexts>(),
      Of<std::optional<std::vector<int>>, &FillList<int, int, &Converter::StringToIntArray>>(),
      Of<std::optional<std::vector<float>>, &FillList<float, float, &Converter::StringToFloatArray>>(),
      Of<std::optional<std::vector<uint8_t>>, &FillList<uint8_t, bool, &Converter::StringToBoolArray>>(),
  };
  if (type.kind == Kind::Enum) return Converter::ReadEnum(cell, type, value);
  for (const Column& column : Columns)
    if (&column.type == &type) return column.fill(cell, value);
  throw std::logic_error("no cell can be read as a " + type.name);
}

std::optional<std::string> CSVData::GetPrimaryKeyValue() const { return std::nullopt; }

std::optional<std::string> CSVData::GetFieldValueWithFieldName(const std::string& fieldName, const Texts& headers,
                                                               const Texts& values) {
  size_t column = std::find(headers.begin(), headers.end(), fieldName) - headers.begin();
  return column < values.size() ? std::optional(values[column]) : std::nullopt;
}

std::string CSVData::ReadString(const std::string& fieldName, const Texts& headers, const Texts& values,
                                const std::string& defaultValue) {
  return Read(fieldName, headers, values, defaultValue);
}
std::optional<std::string> CSVData::ReadText(const std::string& fieldName, const Texts& headers, const Texts& values) {
  return Read<std::optional<std::string>>(fieldName, headers, values);
}
bool CSVData::ReadBool(const std::string& fieldName, const Texts& headers, const Texts& values, bool defaultValue) {
  return Read(fieldName, headers, values, defaultValue);
}
int CSVData::ReadInt(const std::string& fieldName, const Texts& headers, const Texts& values, int defaultValue) {
  return Read(fieldName, headers, values, defaultValue);
}
int CSVData::ReadHexInt(const std::string& fieldName, const Texts& headers, const Texts& values, int defaultValue) {
  const std::string* cell = CellOf(fieldName, headers, values);
  return cell ? StringConverter::StringToHexInt(*cell, defaultValue) : defaultValue;
}
uint64_t CSVData::ReadULong(const std::string& fieldName, const Texts& headers, const Texts& values,
                            uint64_t defaultValue) {
  return Read(fieldName, headers, values, defaultValue);
}
float CSVData::ReadFloat(const std::string& fieldName, const Texts& headers, const Texts& values, float defaultValue) {
  return Read(fieldName, headers, values, defaultValue);
}

std::vector<std::string> CSVData::ReadStringArray(const std::string& fieldName, const Texts& headers,
                                                  const Texts& values) {
  return Read<Texts>(fieldName, headers, values);
}
std::optional<std::vector<int>> CSVData::ReadIntArray(const std::string& fieldName, const Texts& headers,
                                                      const Texts& values) {
  return Read<std::optional<std::vector<int>>>(fieldName, headers, values);
}
std::optional<std::vector<float>> CSVData::ReadFloatArray(const std::string& fieldName, const Texts& headers,
                                                          const Texts& values) {
  return Read<std::optional<std::vector<float>>>(fieldName, headers, values);
}
std::optional<std::vector<uint8_t>> CSVData::ReadBoolArray(const std::string& fieldName, const Texts& headers,
                                                           const Texts& values) {
  return Read<std::optional<std::vector<uint8_t>>>(fieldName, headers, values);
}

}  // namespace TamberUtils
