#pragma once
#include "engine/files/text/Text.h"

/// Reads the cells of tables. What is empty or of another kind gives the default; a list has one element more than it
/// has separators. Free on every thread.
class StringConverter {
 public:
  static bool StringToBool(const std::string& str, bool defaultValue);
  static int StringToInt(const std::string& str, int defaultValue);
  /// FFFFFFFF is -1.
  static int StringToHexInt(const std::string& str, int defaultValue);
  static uint64_t StringToULong(const std::string& str, uint64_t defaultValue);
  static float StringToFloat(const std::string& str, float defaultValue);
  /// Red, green and blue by two digits each, never transparent.
  static Colour StringToColor(const std::string& str, const Colour& defaultValue);
  /// A member's name in any letter case, a whole number, or several names with commas between. The zero value for
  /// anything else.
  template <class T>
  static T StringToEnum(const std::string& str) {
    T value{};
    ReadEnum(str, TypeOf<T>(), &value);
    return value;
  }

  /// No piece needs the default.
  static std::vector<std::string> StringToStringArray(const std::string& str, char splitChar,
                                                      const std::string& defaultValue = {});
  static std::vector<int> StringToIntArray(const std::string& str, char splitChar, int defaultValue);
  static std::vector<int> StringToHexIntArray(const std::string& str, char splitChar, int defaultValue);
  static std::vector<bool> StringToBoolArray(const std::string& str, char splitChar, bool defaultValue);
  static std::vector<float> StringToFloatArray(const std::string& str, char splitChar, float defaultValue);

  /// StringToEnum for an enumeration that is only known by its description.
  static void ReadEnum(const std::string& str, const TypeInfo& type, void* to);
};
