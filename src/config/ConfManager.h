#pragma once
#include <mutex>

#include "config/BaseCSVSheet.h"
#include "config/BaseJsonSheet.h"
#include "config/JsonFX.h"
#include "framework/SimpleSingleton.h"

class KeyValueInfoSheet;
class LanguageConfigSheet;
class MatchDifficultControlSheet;
class RandomLevelInfoSheet;
class ResourceToPackInfoSheet;
class TextOpeningInfoSheet;
class TextTranslateInfoConfigSheet;

/// The door to the game's design data. A sheet is read at the first question, or with all others at the start, and
/// stays until its file was replaced; who holds one keeps it.
class ConfManager : public SimpleSingleton<ConfManager> {
 public:
  // ---- The sheets.
  Shared<const KeyValueInfoSheet> LoadKeyValueInfoSheet();
  Shared<const LanguageConfigSheet> LoadLanguageSheet();
  Shared<const MatchDifficultControlSheet> LoadMatchDifficultControlConfigSheet();
  Shared<const RandomLevelInfoSheet> LoadRandomLevelInfoSheet();
  Shared<const ResourceToPackInfoSheet> LoadResourceToPackInfoSheet();
  Shared<const TextOpeningInfoSheet> LoadTextOpeningInfoSheet();
  Shared<TextTranslateInfoConfigSheet> LoadTextTranslateInfoSheet();
  Shared<TextTranslateInfoConfigSheet> ReloadTextConf();

  // ---- Any sheet by its class. Its key is the name of the class without "Sheet".
  template <class T>
  Shared<T> LoadCSVSheet();
  template <class T>
  Shared<T> LoadCSVSheet(const std::string& path);
  template <class T>
  Task<Shared<T>> LoadSheetAsync();
  static std::string GetStandardCachePath(const TypeInfo& type);

  // ---- Sheets of JSON.
  template <class T>
  Shared<T> LoadSheet(const std::string& path);
  template <class T>
  void LoadSheetAsync(const std::string& path, Callback<void(Shared<T>)> callback);
  template <class T>
  Shared<T> ParseJsonToSheet(const std::string& path, const std::string& content);
  std::string GetSheetContent(const std::string& path);

  // ---- What is kept.
  /// The next question reads it anew.
  void RemoveCSVSheet(const std::string& path);
  void ClearCache();
  /// Reads the sheets that everybody needs, over several frames. One that fails is read again at its first question.
  Routine PreloadConfig();
  /// The same at once.
  Routine PreloadConfigInRaw();
};
