/*
 * Turns the text cells of a table row into typed values. Both ways in, ParseData() for whole rows
 * and the Read functions for single columns, look up the cell by its header name and end in the
 * same ParseCell() overloads, except for enums and hexadecimal numbers. ParseData() knows a
 * field's type only at run time, so ReadCell() picks the overload from a table, while the Read
 * functions pick it at compile time.
 */
#include "config/CSVData.h"

namespace TamberUtils {
namespace {

using Texts = std::vector<std::string>;

// If no header matches, the column equals headers.size() and the check fails. The check also
// covers rows that are shorter than the header: with 5 headers and 3 values, columns 3 and 4 give
// null. If a name occurs twice in the header, the first column is used. The pointer refers into
// `values` and is valid only as long as that list is unchanged.
const std::string* CellOf(std::string_view fieldName, const Texts& headers, const Texts& values) {
  size_t column = std::find(headers.begin(), headers.end(), fieldName) - headers.begin();
  return column < std::min(headers.size(), values.size()) ? &values[column] : nullptr;
}

// Each ParseCell() converts the text of a cell to one type. A number or boolean keeps its value if the text can't be
// converted.
using Converter = StringConverter;
// Replaces the two characters backslash and n, as typed in the table, with a real line break.
void ParseCell(const std::string& cell, std::string& text) { text = Replace(cell, "\\n", "\n"); }
// emplace() creates the string first, so the result has a value whenever this is called. "No
// value" arises only because callers skip empty cells.
void ParseCell(const std::string& cell, std::optional<std::string>& text) { ParseCell(cell, text.emplace()); }
void ParseCell(const std::string& cell, int& value) { value = Converter::StringToInt(cell, value); }
void ParseCell(const std::string& cell, uint64_t& value) { value = Converter::StringToULong(cell, value); }
void ParseCell(const std::string& cell, float& value) { value = Converter::StringToFloat(cell, value); }
void ParseCell(const std::string& cell, bool& value) { value = Converter::StringToBool(cell, value); }
void ParseCell(const std::string& cell, Texts& list) { list = Converter::StringToStringArray(cell, ','); }
void ParseCell(const std::string& cell, std::optional<std::vector<int>>& list) {
  list = Converter::StringToIntArray(cell, ',', 0);
}
void ParseCell(const std::string& cell, std::optional<std::vector<float>>& list) {
  list = Converter::StringToFloatArray(cell, ',', 0);
}
void ParseCell(const std::string& cell, std::optional<std::vector<bool>>& list) {
  list = Converter::StringToBoolArray(cell, ',', false);
}

/// Reads a list that isn't optional: a missing list becomes an empty one.
template <class T>
void ParseCell(const std::string& cell, std::vector<T>& list) {
  // The optional argument selects one of the overloads above, so T must be a type that has such an
  // overload. Lists of strings don't come here, because the overload for Texts isn't a template
  // and is preferred.
  std::optional<std::vector<T>> read;
  ParseCell(cell, read);
  list = std::move(read).value_or(std::vector<T>());
}

/// A ParseCell() function together with its type, for callers that only know the TypeInfo of a value.
struct Filler {
  // A reference, because ReadCell() compares the address of the type information, not its content.
  const TypeInfo& type;
  void (*fill)(const std::string& cell, void* value);
};
template <class T>
Filler FillerFor() {
  // The lambda captures nothing, so it converts to a plain function pointer. The cast is valid
  // only if `value` points to a T, which ReadCell() ensures by comparing the types first.
  return {TypeOf<T>(), [](const std::string& cell, void* value) { ParseCell(cell, *static_cast<T*>(value)); }};
}

// `value` comes in as the default and is returned unchanged if the cell is missing or empty.
// Numbers and booleans also keep it if the conversion fails: with a default of 5, the cell "7"
// gives 7, but "" and "abc" give 5.
template <class T>
T Read(const std::string& fieldName, const Texts& headers, const Texts& values, T value = {}) {
  const std::string* cell = CellOf(fieldName, headers, values);
  if (cell && !cell->empty()) ParseCell(*cell, value);
  return value;
}

}  // namespace

void CSVData::ParseData(int64_t, int, const Texts& headers, const Texts& values) {
  // Casting to void* gives the address of the complete object, not of its CSVData part. The fields
  // are located relative to the class of the actual row, so `this` could be the wrong base
  // address.
  void* row = dynamic_cast<void*>(this);
  for (const FieldInfo& field : Types::Get(typeid(*this)).Class().fields) {
    // Static fields are skipped because they belong to the class and not to this row.
    const std::string* cell = field.isStatic ? nullptr : CellOf(field.name, headers, values);
    if (cell && !cell->empty()) ReadCell(*cell, field.type(), field.at(row));
  }
}

void CSVData::ReadCell(const std::string& cell, const TypeInfo& type, void* value) {
  static const Filler Fillers[] = {FillerFor<std::string>(),
                                   FillerFor<int>(),
                                   FillerFor<float>(),
                                   FillerFor<bool>(),
                                   FillerFor<Texts>(),
                                   FillerFor<uint64_t>(),
                                   FillerFor<std::vector<int>>(),
                                   FillerFor<std::vector<float>>(),
                                   FillerFor<std::optional<std::string>>(),
                                   FillerFor<std::optional<std::vector<int>>>(),
                                   FillerFor<std::optional<std::vector<float>>>(),
                                   FillerFor<std::optional<std::vector<bool>>>()};
  // Enums are handled before the table because each enum has its own type information, so a fixed
  // list can't contain them.
  if (type.kind == Kind::Enum) return StringConverter::ReadEnum(cell, type, value);
  for (const Filler& filler : Fillers)
    if (&filler.type == &type) return filler.fill(cell, value);
  // Reached if a row class has a field of a type that isn't in the table, for example int64_t.
  // ParseData() skips empty cells, so the exception first appears when a cell of that column is
  // filled. To support a new type, add both a ParseCell() overload and an entry above.
  throw std::logic_error("no cell can be read as a " + type.name);
}

std::optional<std::string> CSVData::GetPrimaryKeyValue() const { return std::nullopt; }

// An empty cell gives an empty string here, whereas ReadText() gives no value for it.
std::optional<std::string> CSVData::GetFieldValueWithFieldName(const std::string& fieldName, const Texts& headers,
                                                               const Texts& values) {
  const std::string* cell = CellOf(fieldName, headers, values);
  return cell ? std::optional(*cell) : std::nullopt;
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
// Doesn't use Read(), because the overload for int would convert the text with StringToInt(). An
// empty cell is therefore also passed to the converter, together with the default.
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
  // The type is given explicitly because there is no default argument to deduce it from. A missing
  // or empty cell leaves the empty list that Read() starts with.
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
std::optional<std::vector<bool>> CSVData::ReadBoolArray(const std::string& fieldName, const Texts& headers,
                                                        const Texts& values) {
  return Read<std::optional<std::vector<bool>>>(fieldName, headers, values);
}

}  // namespace TamberUtils
