#include "config/CSVData.h"

namespace TamberUtils {
namespace {

using Texts = std::vector<std::string>;

/// None when it is missing or empty.
const std::string* CellOf(std::string_view fieldName, const Texts& headers, const Texts& values) {
  size_t column = std::find(headers.begin(), headers.end(), fieldName) - headers.begin();
  return column < std::min(headers.size(), values.size()) && !values[column].empty() ? &values[column] : nullptr;
}

std::string Unescape(const std::string& cell, const std::string&) { return Replace(cell, "\\n", "\n"); }
std::optional<std::string> UnescapeText(const std::string& cell, const std::optional<std::string>&) {
  return Unescape(cell, "");
}

/// The cell as one value.
template <auto Convert, class T>
struct Value {
  static T Read(const std::string& fieldName, const Texts& headers, const Texts& values, const T& defaultValue) {
    const std::string* cell = CellOf(fieldName, headers, values);
    return cell ? Convert(*cell, defaultValue) : defaultValue;
  }
  static void Fill(const std::string& cell, void* field) {
    T& value = *static_cast<T*>(field);
    value = Convert(cell, value);
  }
};
using String = Value<&Unescape, std::string>;
using Text = Value<&UnescapeText, std::optional<std::string>>;
using Bool = Value<&StringConverter::StringToBool, bool>;
using Int = Value<&StringConverter::StringToInt, int>;
using HexInt = Value<&StringConverter::StringToHexInt, int>;
using ULong = Value<&StringConverter::StringToULong, uint64_t>;
using Float = Value<&StringConverter::StringToFloat, float>;

/// The cell as a list of numbers.
template <auto Convert, class T>
struct List {
  static std::optional<std::vector<T>> Read(const std::string& fieldName, const Texts& headers, const Texts& values) {
    const std::string* cell = CellOf(fieldName, headers, values);
    return cell ? std::optional(Convert(*cell, ',', {})) : std::nullopt;
  }
  static void Fill(const std::string& cell, void* field) {
    *static_cast<std::optional<std::vector<T>>*>(field) = Convert(cell, ',', {});
  }
};
using Ints = List<&StringConverter::StringToIntArray, int>;
using Floats = List<&StringConverter::StringToFloatArray, float>;
using Bools = List<&StringConverter::StringToBoolArray, uint8_t>;

void FillStrings(const std::string& cell, void* field) {
  *static_cast<Texts*>(field) = StringConverter::StringToStringArray(cell, ',');
}

void FillField(const FieldInfo& field, const std::string& cell, void* at) {
  static const std::pair<const TypeInfo&, void (*)(const std::string&, void*)> Kinds[] = {
      {TypeOf<std::string>(), &String::Fill},
      {TypeOf<int>(), &Int::Fill},
      {TypeOf<float>(), &Float::Fill},
      {TypeOf<bool>(), &Bool::Fill},
      {TypeOf<uint64_t>(), &ULong::Fill},
      {TypeOf<std::optional<std::string>>(), &Text::Fill},
      {TypeOf<Texts>(), &FillStrings},
      {TypeOf<std::optional<std::vector<int>>>(), &Ints::Fill},
      {TypeOf<std::optional<std::vector<float>>>(), &Floats::Fill},
      {TypeOf<std::optional<std::vector<uint8_t>>>(), &Bools::Fill},
  };
  const TypeInfo& type = field.type();
  if (type.kind == Kind::Enum) return StringConverter::ReadEnum(cell, type, at);
  for (const auto& [kind, fill] : Kinds)
    if (&kind == &type) return fill(cell, at);
  throw std::logic_error(Format("no column can fill {0}, a {1}", field.name, type.name));
}

}  // namespace

void CSVData::ParseData(int64_t, int, const Texts& headers, const Texts& values) {
  void* row = dynamic_cast<void*>(this);
  for (const FieldInfo& field : Types::Get(typeid(*this)).Class().fields) {
    const std::string* cell = field.isStatic ? nullptr : CellOf(field.name, headers, values);
    if (cell) FillField(field, *cell, field.at(row));
  }
}

std::optional<std::string> CSVData::GetPrimaryKeyValue() const { return std::nullopt; }

std::optional<std::string> CSVData::GetFieldValueWithFieldName(const std::string& fieldName, const Texts& headers,
                                                               const Texts& values) {
  const std::string* cell = CellOf(fieldName, headers, values);
  return cell ? std::optional(*cell) : std::nullopt;
}

std::string CSVData::ReadString(const std::string& fieldName, const Texts& headers, const Texts& values,
                                const std::string& defaultValue) {
  return String::Read(fieldName, headers, values, defaultValue);
}
std::optional<std::string> CSVData::ReadText(const std::string& fieldName, const Texts& headers, const Texts& values) {
  return Text::Read(fieldName, headers, values, std::nullopt);
}
bool CSVData::ReadBool(const std::string& fieldName, const Texts& headers, const Texts& values, bool defaultValue) {
  return Bool::Read(fieldName, headers, values, defaultValue);
}
int CSVData::ReadInt(const std::string& fieldName, const Texts& headers, const Texts& values, int defaultValue) {
  return Int::Read(fieldName, headers, values, defaultValue);
}
int CSVData::ReadHexInt(const std::string& fieldName, const Texts& headers, const Texts& values, int defaultValue) {
  return HexInt::Read(fieldName, headers, values, defaultValue);
}
uint64_t CSVData::ReadULong(const std::string& fieldName, const Texts& headers, const Texts& values,
                            uint64_t defaultValue) {
  return ULong::Read(fieldName, headers, values, defaultValue);
}
float CSVData::ReadFloat(const std::string& fieldName, const Texts& headers, const Texts& values, float defaultValue) {
  return Float::Read(fieldName, headers, values, defaultValue);
}

std::vector<std::string> CSVData::ReadStringArray(const std::string& fieldName, const Texts& headers,
                                                  const Texts& values) {
  return StringConverter::StringToStringArray(GetFieldValueWithFieldName(fieldName, headers, values).value_or(""), ',');
}
std::optional<std::vector<int>> CSVData::ReadIntArray(const std::string& fieldName, const Texts& headers,
                                                      const Texts& values) {
  return Ints::Read(fieldName, headers, values);
}
std::optional<std::vector<float>> CSVData::ReadFloatArray(const std::string& fieldName, const Texts& headers,
                                                          const Texts& values) {
  return Floats::Read(fieldName, headers, values);
}
std::optional<std::vector<uint8_t>> CSVData::ReadBoolArray(const std::string& fieldName, const Texts& headers,
                                                           const Texts& values) {
  return Bools::Read(fieldName, headers, values);
}

}  // namespace TamberUtils
