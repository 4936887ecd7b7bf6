#pragma once
#include "engine/files/text/Text.h"

/// Converts the text in table cells to values. Returns the default value if the text is empty or can't be converted. In
/// a list, only the elements that can't be converted get the default value. Can be used by any thread.
class StringConverter {
 public:
  static bool StringToBool(const std::string& str, bool defaultValue);
  static int StringToInt(const std::string& str, int defaultValue);
  /// Reads hexadecimal digits. "FFFFFFFF" is -1.
  static int StringToHexInt(const std::string& str, int defaultValue);
  static uint64_t StringToULong(const std::string& str, uint64_t defaultValue);
  static float StringToFloat(const std::string& str, float defaultValue);
  /// Reads a colour in the format "RRGGBB". The result is always opaque.
  static Colour StringToColor(const std::string& str, const Colour& defaultValue);
  /// Accepts the name of an enum value in any letter case, an integer, or several names separated by commas, which are
  /// combined as flags. Returns the enum value 0 for any other text.
  template <class T>
  static T StringToEnum(const std::string& str) {
    T value{};
    ReadEnum(str, TypeOf<T>(), &value);
    return value;
  }

  /// Converts a list of texts. The default value is never used, because any text is a valid element.
  static std::vector<std::string> StringToStringArray(const std::string& str, char splitChar,
                                                      const std::string& defaultValue = {});
  static std::vector<int> StringToIntArray(const std::string& str, char splitChar, int defaultValue);
  static std::vector<int> StringToHexIntArray(const std::string& str, char splitChar, int defaultValue);
  static std::vector<bool> StringToBoolArray(const std::string& str, char splitChar, bool defaultValue);
  static std::vector<float> StringToFloatArray(const std::string& str, char splitChar, float defaultValue);

  /// Like StringToEnum(), for an enum whose type is only known at run time.
  static void ReadEnum(const std::string& str, const TypeInfo& type, void* to);
};
