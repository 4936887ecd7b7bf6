#pragma once
#include "config/BaseCSVSheet.h"
#include "ui/LanguageCode.h"

class TextTranslateInfoConfig : public TamberUtils::CSVData {
 public:
  std::optional<std::string> TextId;
  std::optional<std::string> Translation;  // none shows nothing; English does not step in for it
};

/// What the game says, in English and in the player's language: the words of its panels and those of its story.
class TextTranslateInfoConfigSheet : public BaseCSVSheet {
 public:
  using Rows = TamberUtils::Rows<TextTranslateInfoConfig>;
  static constexpr LanguageCode DEFAULT_LANG = LanguageCode::EN;
  static constexpr const char* FILE_PATH = "Config/Text/{0}/TextTranslateInfo_{0}";
  static constexpr const char* FILE_PLOTINFO_PATH = "Config/Text/{0}/TextPlotInfo_{0}";
  static constexpr int DefaultTranslateInfoSheetCapacity = 1500;
  static constexpr int DefaultPlotInfoSheetCapacity = 7000;

  void InitDataList() override;
  Task<> InitDataListAsync() override;
  void InitDictionary() override;

  /// In place of the language's table. Of two rows with one id the later one holds.
  void AddToDic(LanguageCode language, const Rows& rows);
  /// Follows a change of the current language. English is never dropped.
  void SwitchToCurDic(bool needDelPrev);
  /// In the current language, else in English, else none.
  Shared<const TextTranslateInfoConfig> GetTextTranslateInfoData(const std::string& textID) const;

 private:
  using Texts = Table<std::string, Shared<const TextTranslateInfoConfig>>;
  bool Lacks(LanguageCode language) const;

  Table<LanguageCode, Texts> _allConfigs;
  Rows _configTranslateInfo;  // what the last load read
  Rows _configDefaultTranslateInfo;
  LanguageCode _curLangCode = DEFAULT_LANG;
};
