/*
 * Gives typed, read-only access to the sheets of the home: animations, drawables, facilities,
 * persons and repairs. The loaders hold no state of their own and can be called in any order,
 * since each just passes its class to LoadCSVSheet(). All twelve sheets are in PreloadedSheets and
 * none is in NotInRaw, so both PreloadConfig() and PreloadConfigInRaw() load them.
 */
#include "config/ConfManager.h"
#include "config/sheets/home/AnimationKeyFrameSheet.h"
#include "config/sheets/home/AnimationStateInfoSheet.h"
#include "config/sheets/home/DrawableResInfoSheet.h"
#include "config/sheets/home/DupAnimationInfoSheet.h"
#include "config/sheets/home/FacilityBaseInfoSheet.h"
#include "config/sheets/home/PersonBaseInfoSheet.h"
#include "config/sheets/home/PersonClickReactionSheet.h"
#include "config/sheets/home/PersonDoubleClickReactionSheet.h"
#include "config/sheets/home/PersonHighFreqClickReactionSheet.h"
#include "config/sheets/home/PersonLinkObjectInfoSheet.h"
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "config/sheets/home/RepairGroupInfoSheet.h"

Shared<const AnimationKeyFrameSheet> ConfManager::LoadAnimationKeyFrameSheet() {
  return LoadCSVSheet<AnimationKeyFrameSheet>();
}
Shared<const AnimationStateInfoSheet> ConfManager::LoadAnimationStateInfoSheet() {
  return LoadCSVSheet<AnimationStateInfoSheet>();
}
Shared<const DrawableResInfoSheet> ConfManager::LoadDrawableResInfoSheet() {
  return LoadCSVSheet<DrawableResInfoSheet>();
}
Shared<const DupAnimationInfoSheet> ConfManager::LoadDupAnimationInfoSheet() {
  return LoadCSVSheet<DupAnimationInfoSheet>();
}
Shared<const FacilityBaseInfoSheet> ConfManager::LoadFacilityBaseInfoSheet() {
  return LoadCSVSheet<FacilityBaseInfoSheet>();
}
Shared<const PersonBaseInfoSheet> ConfManager::LoadPersonBaseInfoSheet() { return LoadCSVSheet<PersonBaseInfoSheet>(); }
Shared<const PersonClickReactionSheet> ConfManager::LoadPersonClickReactionSheet() {
  return LoadCSVSheet<PersonClickReactionSheet>();
}
// Single, double and rapid clicks have a sheet class each, and therefore separate cache keys.
// Removing one of them from the cache leaves the other two in place.
Shared<const PersonDoubleClickReactionSheet> ConfManager::LoadPersonDoubleClickReactionSheet() {
  return LoadCSVSheet<PersonDoubleClickReactionSheet>();
}
Shared<const PersonHighFreqClickReactionSheet> ConfManager::LoadPersonHighFreqClickReactionSheet() {
  return LoadCSVSheet<PersonHighFreqClickReactionSheet>();
}
Shared<const PersonLinkObjectInfoSheet> ConfManager::LoadPersonLinkObjectInfoSheet() {
  return LoadCSVSheet<PersonLinkObjectInfoSheet>();
}
// The Ex belongs to the key, which is RepairBaseInfoEx. That sheet is also in FirstInRaw, so the
// raw preload loads it ahead of the other sheets of the home.
Shared<const RepairBaseInfoExSheet> ConfManager::LoadRepairBaseInfoExSheet() {
  return LoadCSVSheet<RepairBaseInfoExSheet>();
}
Shared<const RepairGroupInfoSheet> ConfManager::LoadRepairGroupInfoSheet() {
  return LoadCSVSheet<RepairGroupInfoSheet>();
}
