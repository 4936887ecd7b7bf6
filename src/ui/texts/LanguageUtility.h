#pragma once

class LanguageUtility {
 public:
  static std::string GetLanguageName();

  static inline int LanguageIndex = 0;
  static inline std::vector<std::string> LanguageName{"en", "zh-cn", "zh-tw"};
};
