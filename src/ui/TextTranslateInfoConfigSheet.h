#pragma once
#include "config/BaseCSVSheet.h"
#include "ui/LanguageCode.h"

class TextTranslateInfoConfig : public TamberUtils::CSVData {
 public:
  std::optional<std::string> TextId;
  std::optional<std::string> Translation;  // nullopt: shows an empty text, not the English one
};

/// All texts of the game, in English and in the current language: texts of the UI, and texts of the story (plot).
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

  /// Replaces all texts of a language. If two texts have the same id, the later one is used.
  void AddToDic(LanguageCode language, const Rows& rows);
  /// Call this after the current language has changed. Loads its texts if necessary. If `needDelPrev` is set, drops the
  /// texts of the previous language, unless that was English.
  void SwitchToCurDic(bool needDelPrev);
  /// Returns the text in the current language, otherwise in English, otherwise null.
  Shared<const TextTranslateInfoConfig> GetTextTranslateInfoData(const std::string& textID) const;

 private:
  using Texts = Table<std::string, Shared<const TextTranslateInfoConfig>>;
  bool Lacks(LanguageCode language) const;

  Table<LanguageCode, Texts> _allConfigs;
  Rows _configTranslateInfo;  // newly loaded rows of the current language; InitDictionary() adds them to _allConfigs
  Rows _configDefaultTranslateInfo;
  LanguageCode _curLangCode = DEFAULT_LANG;
};
