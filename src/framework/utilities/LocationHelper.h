#pragma once

class LocationHelper {
 public:
  /// Two capitals; "EN" for a language that has no code of its own.
  static std::string GetSystemLanguageCode();
};
