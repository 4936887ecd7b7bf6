#pragma once

class LocationHelper {
 public:
  /// Returns two capital letters, such as "FR", or "EN" if the device's language is not in the list.
  static std::string GetSystemLanguageCode();
};
