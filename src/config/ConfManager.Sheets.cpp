/*
 * Ties the sheet classes to ConfManager in two ways. ListPreloadedSheets() names 48 classes along
 * with their places in the raw preload, and the loaders after it each pass one class to a shared
 * template and return the sheet under its own type. The class name matters beyond the compiler,
 * because ConfManager::KeyOf() cuts Sheet off it to get the cache key, so BonusInfoSheet goes with
 * BonusInfo. One loader differs and names its sheet by a string. The sheets come back const,
 * except for the translated texts, which their holders can change.
 */
#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "config/sheets/LanguageConfigSheet.h"
#include "config/sheets/MatchDifficultControlSheet.h"
#include "config/sheets/RandomLevelInfoSheet.h"
#include "config/sheets/ResourceToPackInfoSheet.h"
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
#include "config/sheets/events/SafeboxInfoSheet.h"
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
#include "config/sheets/items/BonusGroupInfoSheet.h"
#include "config/sheets/items/BonusInfoSheet.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "config/sheets/items/BuyStepsSheet.h"
#include "config/sheets/items/DailyRewardSheet.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "config/sheets/items/PurchaseInfoSheet.h"
#include "config/sheets/items/SuperItemInfoSheet.h"
#include "config/sheets/player/MailSenderBaseInfoSheet.h"
#include "config/sheets/player/NotificationSheet.h"
#include "config/sheets/player/PackBaseInfoSheet.h"
#include "config/sheets/player/ProfileInfoSheet.h"
#include "config/sheets/shop/ActGoldCoinBaseInfoSheet.h"
#include "config/sheets/shop/CompactShopInfoSheet.h"
#include "config/sheets/shop/GiftTypeInfoSheet.h"
#include "config/sheets/shop/PackPushConfigSheet.h"
#include "config/sheets/shop/PayerLevelSheet.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "config/sheets/story/ChapterBaseInfoSheet.h"
#include "config/sheets/story/ComicBaseInfoSheet.h"
#include "config/sheets/story/ComicContentInfoSheet.h"
#include "config/sheets/story/CommentQuestSheet.h"
#include "config/sheets/story/DayBaseInfoSheet.h"
#include "config/sheets/story/DayQuestInfoSheet.h"
#include "config/sheets/story/MemoryBaseInfoSheet.h"
#include "config/sheets/story/PuzzlePieceInfoSheet.h"
#include "config/sheets/story/QuestBaseInfoSheet.h"
#include "config/sheets/story/ReactionBaseInfoSheet.h"
#include "events/tower/sheets/PocketDummyInfoSheet.h"
#include "events/tower/sheets/PocketGroupInfoSheet.h"
#include "events/tower/sheets/PocketKeyValueInfoSheet.h"
#include "events/tower/sheets/PocketLayerInfoSheet.h"
#include "events/tower/sheets/PocketSceneElementsInfoSheet.h"
#include "events/tower/sheets/PocketStInfoSheet.h"
#include "home/progress/operations/QuestOperationInfoSheet.h"
#include "ui/TextOpeningInfoSheet.h"
#include "ui/TextTranslateInfoConfigSheet.h"

/// In the order in which they are read; the numbers are the places in PreloadConfigInRaw.
void ConfManager::ListPreloadedSheets() {
  // The calls follow PreloadedSheets in ConfManager.cpp entry by entry, 48 in each. A sheet that
  // is added, removed or moved in one of them has to be changed in the other as well, and the
  // places after it shift, since a place counts the sheets loaded so far. This sheet is first here
  // but second in FirstInRaw, hence 2.
  Preload<ComicBaseInfoSheet>(2);
  // Zero means no place at all: ComicContentInfo is in NotInRaw, which PreloadConfigInRaw() skips.
  // PreloadConfig() still loads it, second in line.
  Preload<ComicContentInfoSheet>(0);
  // The last of the six names in FirstInRaw, so its place is 6 although it is third in this list.
  Preload<QuestBaseInfoSheet>(6);
  // The texts head FirstInRaw, so the raw preload loads them before anything else, although three
  // sheets come before them here.
  Preload<TextTranslateInfoConfigSheet>(1);
  Preload<ShopInfoSheet>(3);
  // FirstInRaw has BonusItemInfo fourth and RepairBaseInfoEx fifth, so the places of this call and
  // the next run against the order of the calls.
  Preload<RepairBaseInfoExSheet>(5);
  Preload<BonusItemInfoSheet>(4);
  // From here on the places rise by one with each call, up to 46. PreloadConfigInRaw() has loaded
  // the six sheets of FirstInRaw by the time it walks through PreloadedSheets, and finds them in
  // the cache. BonusInfo is the first one it still has to load, so its place is 6 + 1 = 7.
  Preload<BonusInfoSheet>(7);
  Preload<FacilityBaseInfoSheet>(8);
  Preload<DayQuestInfoSheet>(9);
  Preload<AnimationKeyFrameSheet>(10);
  Preload<PackPushConfigSheet>(11);
  Preload<RepairGroupInfoSheet>(12);
  Preload<ItemBaseInfoSheet>(13);
  Preload<PersonLinkObjectInfoSheet>(14);
  Preload<DayBaseInfoSheet>(15);
  // Seventeenth in this list with one skipped sheet, ComicContentInfo, before it: 17 - 1 = 16.
  // PreloadConfig() looks for this sheet once everything is loaded and logs its invalid required
  // settings.
  Preload<KeyValueInfoSheet>(16);
  Preload<AnimationStateInfoSheet>(17);
  Preload<ActivityBaseInfoSheet>(18);
  Preload<PersonBaseInfoSheet>(19);
  Preload<PurchaseInfoSheet>(20);
  Preload<ActivityContentInfoSheet>(21);
  Preload<HawaiiTripStageInfoSheet>(22);
  Preload<MemoryBaseInfoSheet>(23);
  Preload<SafeboxInfoSheet>(24);
  Preload<RandomLevelInfoSheet>(25);
  Preload<ProfileInfoSheet>(26);
  Preload<ChapterBaseInfoSheet>(27);
  Preload<ActivityStageInfoSheet>(28);
  Preload<ReactionBaseInfoSheet>(29);
  Preload<BuyStepsSheet>(30);
  Preload<DrawableResInfoSheet>(31);
  Preload<ActivityFailConditionInfoSheet>(32);
  Preload<ActivityCurrencyInfoSheet>(33);
  Preload<TextOpeningInfoSheet>(34);
  Preload<LanguageConfigSheet>(35);
  Preload<CommentQuestSheet>(36);
  Preload<SuperItemInfoSheet>(37);
  Preload<ActivityEntranceInfoSheet>(38);
  Preload<PersonClickReactionSheet>(39);
  Preload<MailSenderBaseInfoSheet>(40);
  Preload<DupAnimationInfoSheet>(41);
  Preload<BonusGroupInfoSheet>(42);
  Preload<PersonHighFreqClickReactionSheet>(43);
  Preload<PersonDoubleClickReactionSheet>(44);
  // This sheet and the next are the two Pocket sheets that are preloaded. The four others that
  // have loaders below are not in the list.
  Preload<PocketLayerInfoSheet>(45);
  // The last sheet with a place. It is the 47th call and one skipped sheet comes before it, so 47
  // - 1 = 46.
  Preload<PocketKeyValueInfoSheet>(46);
  // The second of the two sheets in NotInRaw, so it has no place either. Of the 48 sheets 48 - 2 =
  // 46 remain for the raw preload, which is the highest place above.
  Preload<ActivityForceLocalInfoSheet>(0);
}

// PreloadConfig() calls this after it has made sure that KeyValueInfo is in the cache, and uses
// the result without a null check.
Shared<const KeyValueInfoSheet> ConfManager::LoadKeyValueInfoSheet() { return LoadCSVSheet<KeyValueInfoSheet>(); }
// The method name leaves out a word that the class has: KeyOf() gives LanguageConfig, and that is
// the name to use in the preload lists.
Shared<const LanguageConfigSheet> ConfManager::LoadLanguageSheet() { return LoadCSVSheet<LanguageConfigSheet>(); }
// Here the extra Config is in the method name alone. The class gives the key
// MatchDifficultControl, which is not in the preload list.
Shared<const MatchDifficultControlSheet> ConfManager::LoadMatchDifficultControlConfigSheet() {
  return LoadCSVSheet<MatchDifficultControlSheet>();
}
Shared<const RandomLevelInfoSheet> ConfManager::LoadRandomLevelInfoSheet() {
  return LoadCSVSheet<RandomLevelInfoSheet>();
}
// Goes through LoadSheet() with an explicit name instead of LoadCSVSheet(). The string isn't
// derived from the class, so the two have to be kept in step by hand.
Shared<const ResourceToPackInfoSheet> ConfManager::LoadResourceToPackInfoSheet() {
  return LoadSheet<ResourceToPackInfoSheet>("ResourceToPackInfo");
}
Shared<const TextOpeningInfoSheet> ConfManager::LoadTextOpeningInfoSheet() {
  return LoadCSVSheet<TextOpeningInfoSheet>();
}
// Not const, so a change made through the returned pointer is seen by everyone who shares this
// sheet.
Shared<TextTranslateInfoConfigSheet> ConfManager::LoadTextTranslateInfoSheet() {
  return LoadCSVSheet<TextTranslateInfoConfigSheet>();
}
// Takes the same path as LoadTextTranslateInfoSheet() and removes nothing from the cache itself.
// RemoveCSVSheet() and ClearCache() are what drop a cached sheet.
Shared<TextTranslateInfoConfigSheet> ConfManager::ReloadTextConf() { return LoadTextTranslateInfoSheet(); }

// ---- The story.
Shared<const ChapterBaseInfoSheet> ConfManager::LoadChapterBaseInfoSheet() {
  return LoadCSVSheet<ChapterBaseInfoSheet>();
}
Shared<const ComicBaseInfoSheet> ConfManager::LoadComicBaseInfoSheet() { return LoadCSVSheet<ComicBaseInfoSheet>(); }
// After PreloadConfigInRaw() alone this sheet isn't cached yet, because NotInRaw names it.
// PreloadConfig() does load it.
Shared<const ComicContentInfoSheet> ConfManager::LoadComicContentInfoSheet() {
  return LoadCSVSheet<ComicContentInfoSheet>();
}
Shared<const CommentQuestSheet> ConfManager::LoadCommentQuestSheet() { return LoadCSVSheet<CommentQuestSheet>(); }
Shared<const DayBaseInfoSheet> ConfManager::LoadDayBaseInfoSheet() { return LoadCSVSheet<DayBaseInfoSheet>(); }
Shared<const DayQuestInfoSheet> ConfManager::LoadDayQuestInfoSheet() { return LoadCSVSheet<DayQuestInfoSheet>(); }
Shared<const MemoryBaseInfoSheet> ConfManager::LoadMemoryBaseInfoSheet() { return LoadCSVSheet<MemoryBaseInfoSheet>(); }
// The method name has Config in it but the class doesn't, so the key is PuzzlePieceInfo. The
// preload list doesn't have this sheet.
Shared<const PuzzlePieceInfoSheet> ConfManager::LoadPuzzlePieceInfoConfigSheet() {
  return LoadCSVSheet<PuzzlePieceInfoSheet>();
}
Shared<const QuestBaseInfoSheet> ConfManager::LoadQuestBaseInfoSheet() { return LoadCSVSheet<QuestBaseInfoSheet>(); }
// The header of this class is under home/progress, yet its key is formed like the others:
// QuestOperationInfo. It is not preloaded.
Shared<const QuestOperationInfoSheet> ConfManager::LoadQuestOperationInfoSheet() {
  return LoadCSVSheet<QuestOperationInfoSheet>();
}
Shared<const ReactionBaseInfoSheet> ConfManager::LoadReactionBaseInfoSheet() {
  return LoadCSVSheet<ReactionBaseInfoSheet>();
}

// ---- The home.
Shared<const AnimationKeyFrameSheet> ConfManager::LoadAnimationKeyFrameSheet() {
  return LoadCSVSheet<AnimationKeyFrameSheet>();
}
// Like the other sheets of the home, this one has a place in ListPreloadedSheets(), so both
// preload routines load it.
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
Shared<const PersonDoubleClickReactionSheet> ConfManager::LoadPersonDoubleClickReactionSheet() {
  return LoadCSVSheet<PersonDoubleClickReactionSheet>();
}
Shared<const PersonHighFreqClickReactionSheet> ConfManager::LoadPersonHighFreqClickReactionSheet() {
  return LoadCSVSheet<PersonHighFreqClickReactionSheet>();
}
Shared<const PersonLinkObjectInfoSheet> ConfManager::LoadPersonLinkObjectInfoSheet() {
  return LoadCSVSheet<PersonLinkObjectInfoSheet>();
}
Shared<const RepairBaseInfoExSheet> ConfManager::LoadRepairBaseInfoExSheet() {
  return LoadCSVSheet<RepairBaseInfoExSheet>();
}
Shared<const RepairGroupInfoSheet> ConfManager::LoadRepairGroupInfoSheet() {
  return LoadCSVSheet<RepairGroupInfoSheet>();
}

// ---- The player.
Shared<const MailSenderBaseInfoSheet> ConfManager::LoadMailSenderBaseInfoSheet() {
  return LoadCSVSheet<MailSenderBaseInfoSheet>();
}
// This sheet and PackBaseInfo are missing from ListPreloadedSheets(), while the other two of the
// player are in it.
Shared<const NotificationSheet> ConfManager::LoadNotificationSheet() { return LoadCSVSheet<NotificationSheet>(); }
Shared<const PackBaseInfoSheet> ConfManager::LoadPackBaseInfoSheet() { return LoadCSVSheet<PackBaseInfoSheet>(); }
Shared<const ProfileInfoSheet> ConfManager::LoadProfileInfoSheet() { return LoadCSVSheet<ProfileInfoSheet>(); }

// ---- Items and rewards.
Shared<const BonusGroupInfoSheet> ConfManager::LoadBonusGroupInfoSheet() { return LoadCSVSheet<BonusGroupInfoSheet>(); }
Shared<const BonusInfoSheet> ConfManager::LoadBonusInfoSheet() { return LoadCSVSheet<BonusInfoSheet>(); }
Shared<const BonusItemInfoSheet> ConfManager::LoadBonusItemInfoSheet() { return LoadCSVSheet<BonusItemInfoSheet>(); }
Shared<const BuyStepsSheet> ConfManager::LoadBuyStepsSheet() { return LoadCSVSheet<BuyStepsSheet>(); }
// Not preloaded, unlike the other seven sheets of items and rewards.
Shared<const DailyRewardSheet> ConfManager::LoadDailyRewardSheet() { return LoadCSVSheet<DailyRewardSheet>(); }
Shared<const ItemBaseInfoSheet> ConfManager::LoadItemBaseInfoSheet() { return LoadCSVSheet<ItemBaseInfoSheet>(); }
Shared<const PurchaseInfoSheet> ConfManager::LoadPurchaseInfoSheet() { return LoadCSVSheet<PurchaseInfoSheet>(); }
Shared<const SuperItemInfoSheet> ConfManager::LoadSuperItemInfoSheet() { return LoadCSVSheet<SuperItemInfoSheet>(); }

// ---- The shop.
Shared<const ActGoldCoinBaseInfoSheet> ConfManager::LoadActGoldCoinBaseInfoSheet() {
  return LoadCSVSheet<ActGoldCoinBaseInfoSheet>();
}
// Of the shop's sheets, ShopInfo and PackPushConfig are preloaded. This one, ActGoldCoinBaseInfo,
// GiftTypeInfo and PayerLevel are not.
Shared<const CompactShopInfoSheet> ConfManager::LoadCompactShopInfoSheet() {
  return LoadCSVSheet<CompactShopInfoSheet>();
}
Shared<const GiftTypeInfoSheet> ConfManager::LoadGiftTypeInfoSheet() { return LoadCSVSheet<GiftTypeInfoSheet>(); }
Shared<const PackPushConfigSheet> ConfManager::LoadPackPushConfigSheet() { return LoadCSVSheet<PackPushConfigSheet>(); }
Shared<const PayerLevelSheet> ConfManager::LoadPayerLevelSheet() { return LoadCSVSheet<PayerLevelSheet>(); }
Shared<const ShopInfoSheet> ConfManager::LoadShopInfoSheet() { return LoadCSVSheet<ShopInfoSheet>(); }

// ---- Live events.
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
// Loaded by PreloadConfig() but skipped by PreloadConfigInRaw(), which is why its place above is
// 0.
Shared<const ActivityForceLocalInfoSheet> ConfManager::LoadActivityForceLocalInfoSheet() {
  return LoadCSVSheet<ActivityForceLocalInfoSheet>();
}
// This sheet, ActivitySublineConstruct and LeagueStateInfo are not in the preload list, so don't
// assume that they are cached after a preload.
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
