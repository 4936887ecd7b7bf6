#pragma once

class LanguageUtility {
 public:
  /// Returns the entry of `LanguageName` at `LanguageIndex`. This isn't the language of the game.
  static std::string GetLanguageName();

  static inline int LanguageIndex = 0;
  static inline std::vector<std::string> LanguageName{"en", "zh-cn", "zh-tw"};
};
