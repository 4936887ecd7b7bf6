#pragma once
#include "config/StringConverter.h"

namespace TamberUtils {

/// Base of every row of a table. Its public fields are its columns: each takes the cell under its own name, and keeps
/// the value it was made with when that cell is missing, empty or of another kind. A row with a column of another name
/// or kind reads that one itself, in ParseData.
class CSVData {
 public:
  virtual ~CSVData() = default;
  /// The index counts from 0 behind the header; the first row of a sheet has 1.
  virtual void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                         const std::vector<std::string>& values);
  /// None for the rows of sheets: those know their key column themselves.
  virtual std::optional<std::string> GetPrimaryKeyValue() const;

  /// A cell that is not empty, by the description of what it becomes.
  static void ReadCell(const std::string& cell, const TypeInfo& type, void* value);
  /// The cell as it stands.
  static std::optional<std::string> GetFieldValueWithFieldName(const std::string& fieldName,
                                                               const std::vector<std::string>& headers,
                                                               const std::vector<std::string>& values);
  /// "\n" stands for a line break.
  static std::string ReadString(const std::string& fieldName, const std::vector<std::string>& headers,
                                const std::vector<std::string>& values, const std::string& defaultValue = "");
  /// The same where "no text" and "an empty text" differ.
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
  /// The member with value 0 when the cell names none.
  template <class T>
  static T ReadEnum(const std::string& fieldName, const std::vector<std::string>& headers,
                    const std::vector<std::string>& values) {
    return StringConverter::StringToEnum<T>(GetFieldValueWithFieldName(fieldName, headers, values).value_or(""));
  }

  // Lists have commas between. A missing one of texts is empty, one of numbers is none: their users tell them apart.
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
