#pragma once

/// Converts text to Base64 and back. Base64ToCommonString() returns an empty string if the text is not valid.
class StringUtil {
 public:
  static std::string ToBase64String(const std::string& str);
  static std::string Base64ToCommonString(const std::string& str);
};

class StringUtility {
 public:
  static bool CustomStartsWith(const std::string& a, const std::string& b);
  static bool CustomEndsWith(const std::string& a, const std::string& b);
  static bool IsNullOrEmpty(const std::string& s);
};
