/*
 * Loads the general sheets, those for settings, languages, levels and texts, by passing the sheet
 * class to a shared template.
 */
#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "config/sheets/LanguageConfigSheet.h"
#include "config/sheets/MatchDifficultControlSheet.h"
#include "config/sheets/RandomLevelInfoSheet.h"
#include "config/sheets/ResourceToPackInfoSheet.h"
#include "ui/TextOpeningInfoSheet.h"
#include "ui/TextTranslateInfoConfigSheet.h"

Shared<const KeyValueInfoSheet> ConfManager::LoadKeyValueInfoSheet() { return LoadCSVSheet<KeyValueInfoSheet>(); }
Shared<const LanguageConfigSheet> ConfManager::LoadLanguageSheet() { return LoadCSVSheet<LanguageConfigSheet>(); }
Shared<const MatchDifficultControlSheet> ConfManager::LoadMatchDifficultControlConfigSheet() {
  return LoadCSVSheet<MatchDifficultControlSheet>();
}
Shared<const RandomLevelInfoSheet> ConfManager::LoadRandomLevelInfoSheet() {
  return LoadCSVSheet<RandomLevelInfoSheet>();
}
// The sheet is named by a string here, not by its class, so renaming the class doesn't change
// which sheet is asked for.
Shared<const ResourceToPackInfoSheet> ConfManager::LoadResourceToPackInfoSheet() {
  return LoadSheet<ResourceToPackInfoSheet>("ResourceToPackInfo");
}
Shared<const TextOpeningInfoSheet> ConfManager::LoadTextOpeningInfoSheet() {
  return LoadCSVSheet<TextOpeningInfoSheet>();
}
// Returns a pointer to a sheet that isn't const, unlike the loaders above, so whoever holds it can
// change the shared texts.
Shared<TextTranslateInfoConfigSheet> ConfManager::LoadTextTranslateInfoSheet() {
  return LoadCSVSheet<TextTranslateInfoConfigSheet>();
}
Shared<TextTranslateInfoConfigSheet> ConfManager::ReloadTextConf() { return LoadTextTranslateInfoSheet(); }
