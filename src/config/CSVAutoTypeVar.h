#pragma once
#include "config/CSVData.h"

namespace TamberUtils {

/// Row of a table with settings. Each row sets a static field of a settings class. Its column "name" contains the name
/// of the field.
class CSVVariable : public CSVData {
 public:
  static constexpr const char* HEAD_NAME = "name";
  static constexpr const char* HEAD_TYPE = "type";
  static constexpr const char* HEAD_VALUE = "value";
  static constexpr const char* TYPE_BOOL = "bool";
  static constexpr const char* TYPE_INT = "int";
  static constexpr const char* TYPE_FLOAT = "float";
  static constexpr const char* TYPE_STRING = "string";

 protected:
  static void SetFieldFromRow(const TypeInfo& settings, const std::vector<std::string>& headers,
                              const std::vector<std::string>& values);
};

template <class Settings>
class CSVAutoTypeVar : public CSVVariable {
 public:
  void ParseData(int64_t, int, const std::vector<std::string>& headers,
                 const std::vector<std::string>& values) override {
    SetFieldFromRow(TypeOf<Settings>(), headers, values);
  }
};

}  // namespace TamberUtils
