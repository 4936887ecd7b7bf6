#pragma once
#include "config/StringConverter.h"

namespace TamberUtils {

/// Base class of the rows of a table. Each public field is read from the column with the same name. It keeps its
/// default value if the cell is missing, empty or can't be converted. To read a column with another name or format,
/// override ParseData().
class CSVData {
 public:
  virtual ~CSVData() = default;
  /// `index`: number of the row below the header. Row 0 describes the columns, so the first row with data has index 1.
  virtual void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                         const std::vector<std::string>& values);
  /// Returns the key of this row. This base version returns no value, because most rows have a sheet class that defines
  /// the key column.
  virtual std::optional<std::string> GetPrimaryKeyValue() const;

  /// Converts the text of a cell, which must not be empty, to `type` and stores the result in `value`.
  static void ReadCell(const std::string& cell, const TypeInfo& type, void* value);
  /// Returns the text of the cell without any conversion, or no value if the column doesn't exist.
  static std::optional<std::string> GetFieldValueWithFieldName(const std::string& fieldName,
                                                               const std::vector<std::string>& headers,
                                                               const std::vector<std::string>& values);
  /// Each "\n" in the cell is replaced with a line break.
  static std::string ReadString(const std::string& fieldName, const std::vector<std::string>& headers,
                                const std::vector<std::string>& values, const std::string& defaultValue = "");
  /// Like ReadString(), but returns no value if the cell is missing or empty.
  static std::optional<std::string> ReadText(const std::string& fieldName, const std::vector<std::string>& headers,
                                             const std::vector<std::string>& values);
  static bool ReadBool(const std::string& fieldName, const std::vector<std::string>& headers,
                       const std::vector<std::string>& values, bool defaultValue = false);
  static int ReadInt(const std::string& fieldName, const std::vector<std::string>& headers,
                     const std::vector<std::string>& values, int defaultValue = 0);
  static int ReadHexInt(const std::string& fieldName, const std::vector<std::string>& headers,
                        const std::vector<std::string>& values, int defaultValue = 0);
  static uint64_t ReadULong(const std::string& fieldName, const std::vector<std::string>& headers,
                            const std::vector<std::string>& values, uint64_t defaultValue = 0);
  static float ReadFloat(const std::string& fieldName, const std::vector<std::string>& headers,
                         const std::vector<std::string>& values, float defaultValue = 0);
  /// Returns the enum value 0 if the cell is missing or doesn't contain a valid name.
  template <class T>
  static T ReadEnum(const std::string& fieldName, const std::vector<std::string>& headers,
                    const std::vector<std::string>& values) {
    return StringConverter::StringToEnum<T>(GetFieldValueWithFieldName(fieldName, headers, values).value_or(""));
  }

  // The elements of a list are separated by commas. If the cell is missing or empty, ReadStringArray() returns an empty
  // list, but the other functions return no value, because their callers treat "no list" and "empty list" differently.
  static std::vector<std::string> ReadStringArray(const std::string& fieldName, const std::vector<std::string>& headers,
                                                  const std::vector<std::string>& values);
  static std::optional<std::vector<int>> ReadIntArray(const std::string& fieldName,
                                                      const std::vector<std::string>& headers,
                                                      const std::vector<std::string>& values);
  static std::optional<std::vector<float>> ReadFloatArray(const std::string& fieldName,
                                                          const std::vector<std::string>& headers,
                                                          const std::vector<std::string>& values);
  static std::optional<std::vector<bool>> ReadBoolArray(const std::string& fieldName,
                                                        const std::vector<std::string>& headers,
                                                        const std::vector<std::string>& values);
};

}  // namespace TamberUtils
