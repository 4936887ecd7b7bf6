#pragma once

class LocationHelper {
 public:
  /// Returns the device's language as two capital letters, such as "FR". Returns "EN" if the game doesn't know the
  /// language.
  static std::string GetSystemLanguageCode();
};
