#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "config/sheets/LanguageConfigSheet.h"
#include "ui/TextOpeningInfoSheet.h"
#include "ui/TextTranslateInfoConfigSheet.h"

const std::vector<ConfManager::Preloaded>& ConfManager::PreloadedSheets() {
  static const std::vector<Preloaded> sheets = {
      Preload<TextTranslateInfoConfigSheet>(1),
      Preload<KeyValueInfoSheet>(16),
      Preload<TextOpeningInfoSheet>(34),
      Preload<LanguageConfigSheet>(35),
  };
  return sheets;
}

Shared<const KeyValueInfoSheet> ConfManager::LoadKeyValueInfoSheet() { return LoadCSVSheet<KeyValueInfoSheet>(); }
Shared<const LanguageConfigSheet> ConfManager::LoadLanguageSheet() { return LoadCSVSheet<LanguageConfigSheet>(); }
Shared<const TextOpeningInfoSheet> ConfManager::LoadTextOpeningInfoSheet() {
  return LoadCSVSheet<TextOpeningInfoSheet>();
}
Shared<TextTranslateInfoConfigSheet> ConfManager::LoadTextTranslateInfoSheet() {
  return LoadCSVSheet<TextTranslateInfoConfigSheet>();
}
Shared<TextTranslateInfoConfigSheet> ConfManager::ReloadTextConf() { return LoadTextTranslateInfoSheet(); }
