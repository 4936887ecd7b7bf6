/*
 * Gives typed access to the sheets of live events, with one loader for each sheet. A loader passes
 * its sheet class to LoadCSVSheet() and hands back a shared pointer to const, so callers can read
 * the data but not change it through that pointer. The class is all that tells the loaders apart:
 * ConfManager::KeyOf() makes the cache key from its name, such as ActivityBaseInfo for
 * ActivityBaseInfoSheet. Eleven of the eighteen sheets are in PreloadedSheets in ConfManager.cpp;
 * the other seven are not cached by a preload.
 */
#include "config/ConfManager.h"
#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "config/sheets/events/ActivityCurrencyInfoSheet.h"
#include "config/sheets/events/ActivityEntranceInfoSheet.h"
#include "config/sheets/events/ActivityFailConditionInfoSheet.h"
#include "config/sheets/events/ActivityForceLocalInfoSheet.h"
#include "config/sheets/events/ActivityLevelContinuePassingInfoSheet.h"
#include "config/sheets/events/ActivityStageInfoSheet.h"
#include "config/sheets/events/ActivitySublineConstructSheet.h"
#include "config/sheets/events/HawaiiTripStageInfoSheet.h"
#include "config/sheets/events/LeagueStateInfoSheet.h"
#include "config/sheets/events/PocketDummyInfoSheet.h"
#include "config/sheets/events/PocketGroupInfoSheet.h"
#include "config/sheets/events/PocketKeyValueInfoSheet.h"
#include "config/sheets/events/PocketLayerInfoSheet.h"
#include "config/sheets/events/PocketSceneElementsInfoSheet.h"
#include "config/sheets/events/PocketStInfoSheet.h"
#include "config/sheets/events/SafeboxInfoSheet.h"

Shared<const ActivityBaseInfoSheet> ConfManager::LoadActivityBaseInfoSheet() {
  return LoadCSVSheet<ActivityBaseInfoSheet>();
}
Shared<const ActivityContentInfoSheet> ConfManager::LoadActivityContentInfoSheet() {
  return LoadCSVSheet<ActivityContentInfoSheet>();
}
Shared<const ActivityCurrencyInfoSheet> ConfManager::LoadActivityCurrencyInfoSheet() {
  return LoadCSVSheet<ActivityCurrencyInfoSheet>();
}
Shared<const ActivityEntranceInfoSheet> ConfManager::LoadActivityEntranceInfoSheet() {
  return LoadCSVSheet<ActivityEntranceInfoSheet>();
}
Shared<const ActivityFailConditionInfoSheet> ConfManager::LoadActivityFailConditionInfoSheet() {
  return LoadCSVSheet<ActivityFailConditionInfoSheet>();
}
// PreloadConfig() loads this sheet, but PreloadConfigInRaw() leaves it out through NotInRaw.
// Whether it is cached beforehand depends on which of the two has run.
Shared<const ActivityForceLocalInfoSheet> ConfManager::LoadActivityForceLocalInfoSheet() {
  return LoadCSVSheet<ActivityForceLocalInfoSheet>();
}
// Not in PreloadedSheets, so a caller can't count on finding it cached after a preload.
Shared<const ActivityLevelContinuePassingInfoSheet> ConfManager::LoadActivityLevelContinuePassingInfoSheet() {
  return LoadCSVSheet<ActivityLevelContinuePassingInfoSheet>();
}
Shared<const ActivityStageInfoSheet> ConfManager::LoadActivityStageInfoSheet() {
  return LoadCSVSheet<ActivityStageInfoSheet>();
}
Shared<const ActivitySublineConstructSheet> ConfManager::LoadActivitySublineConstructSheet() {
  return LoadCSVSheet<ActivitySublineConstructSheet>();
}
Shared<const HawaiiTripStageInfoSheet> ConfManager::LoadHawaiiTripStageInfoSheet() {
  return LoadCSVSheet<HawaiiTripStageInfoSheet>();
}
Shared<const LeagueStateInfoSheet> ConfManager::LoadLeagueStateInfoSheet() {
  return LoadCSVSheet<LeagueStateInfoSheet>();
}
// Of the six Pocket sheets, PreloadedSheets names PocketLayerInfo and PocketKeyValueInfo. This one
// and the remaining three are not loaded ahead of time.
Shared<const PocketDummyInfoSheet> ConfManager::LoadPocketDummyInfoSheet() {
  return LoadCSVSheet<PocketDummyInfoSheet>();
}
Shared<const PocketGroupInfoSheet> ConfManager::LoadPocketGroupInfoSheet() {
  return LoadCSVSheet<PocketGroupInfoSheet>();
}
Shared<const PocketKeyValueInfoSheet> ConfManager::LoadPocketKeyValueInfoSheet() {
  return LoadCSVSheet<PocketKeyValueInfoSheet>();
}
Shared<const PocketLayerInfoSheet> ConfManager::LoadPocketLayerInfoSheet() {
  return LoadCSVSheet<PocketLayerInfoSheet>();
}
Shared<const PocketSceneElementsInfoSheet> ConfManager::LoadPocketSceneElementsInfoSheet() {
  return LoadCSVSheet<PocketSceneElementsInfoSheet>();
}
Shared<const PocketStInfoSheet> ConfManager::LoadPocketStInfoSheet() { return LoadCSVSheet<PocketStInfoSheet>(); }
Shared<const SafeboxInfoSheet> ConfManager::LoadSafeboxInfoSheet() { return LoadCSVSheet<SafeboxInfoSheet>(); }
