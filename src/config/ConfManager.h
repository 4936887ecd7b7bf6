#pragma once
#include "config/BaseCSVSheet.h"
#include "config/BaseJsonSheet.h"
#include "config/JsonFX.h"
#include "framework/SimpleSingleton.h"

class ActGoldCoinBaseInfoSheet;
class ActivityBaseInfoSheet;
class ActivityContentInfoSheet;
class ActivityCurrencyInfoSheet;
class ActivityEntranceInfoSheet;
class ActivityFailConditionInfoSheet;
class ActivityForceLocalInfoSheet;
class ActivityLevelContinuePassingInfoSheet;
class ActivityStageInfoSheet;
class ActivitySublineConstructSheet;
class AnimationKeyFrameSheet;
class AnimationStateInfoSheet;
class BonusGroupInfoSheet;
class BonusInfoSheet;
class BonusItemInfoSheet;
class BuyStepsSheet;
class ChapterBaseInfoSheet;
class ComicBaseInfoSheet;
class ComicContentInfoSheet;
class CommentQuestSheet;
class CompactShopInfoSheet;
class DailyRewardSheet;
class DayBaseInfoSheet;
class DayQuestInfoSheet;
class DrawableResInfoSheet;
class DupAnimationInfoSheet;
class FacilityBaseInfoSheet;
class GiftTypeInfoSheet;
class HawaiiTripStageInfoSheet;
class ItemBaseInfoSheet;
class KeyValueInfoSheet;
class LanguageConfigSheet;
class LeagueStateInfoSheet;
class MailSenderBaseInfoSheet;
class MatchDifficultControlSheet;
class MemoryBaseInfoSheet;
class NotificationSheet;
class PackBaseInfoSheet;
class PackPushConfigSheet;
class PayerLevelSheet;
class PersonBaseInfoSheet;
class PersonClickReactionSheet;
class PersonDoubleClickReactionSheet;
class PersonHighFreqClickReactionSheet;
class PersonLinkObjectInfoSheet;
class PocketDummyInfoSheet;
class PocketGroupInfoSheet;
class PocketKeyValueInfoSheet;
class PocketLayerInfoSheet;
class PocketSceneElementsInfoSheet;
class PocketStInfoSheet;
class ProfileInfoSheet;
class PurchaseInfoSheet;
class PuzzlePieceInfoSheet;
class QuestBaseInfoSheet;
class QuestOperationInfoSheet;
class RandomLevelInfoSheet;
class ReactionBaseInfoSheet;
class RepairBaseInfoExSheet;
class RepairGroupInfoSheet;
class ResourceToPackInfoSheet;
class SafeboxInfoSheet;
class ShopInfoSheet;
class SuperItemInfoSheet;
class TextOpeningInfoSheet;
class TextTranslateInfoConfigSheet;

/// Gives access to the sheets with the game's design data. A sheet is loaded when it is first used, or by
/// PreloadConfig(), and stays cached until its file is replaced. Sheets that callers still use stay valid.
class ConfManager : public SimpleSingleton<ConfManager> {
 public:
  // ---- Getters for each sheet. They load the sheet if it isn't cached.
  Shared<const KeyValueInfoSheet> LoadKeyValueInfoSheet();
  Shared<const LanguageConfigSheet> LoadLanguageSheet();
  Shared<const MatchDifficultControlSheet> LoadMatchDifficultControlConfigSheet();
  Shared<const RandomLevelInfoSheet> LoadRandomLevelInfoSheet();
  Shared<const ResourceToPackInfoSheet> LoadResourceToPackInfoSheet();
  Shared<const TextOpeningInfoSheet> LoadTextOpeningInfoSheet();
  Shared<TextTranslateInfoConfigSheet> LoadTextTranslateInfoSheet();
  /// Returns the same sheet as LoadTextTranslateInfoSheet(). Cached texts are not loaded again.
  Shared<TextTranslateInfoConfigSheet> ReloadTextConf();

  // Sheets of the story.
  Shared<const ChapterBaseInfoSheet> LoadChapterBaseInfoSheet();
  Shared<const ComicBaseInfoSheet> LoadComicBaseInfoSheet();
  Shared<const ComicContentInfoSheet> LoadComicContentInfoSheet();
  Shared<const CommentQuestSheet> LoadCommentQuestSheet();
  Shared<const DayBaseInfoSheet> LoadDayBaseInfoSheet();
  /// Loads the list of quests for each day of the story.
  Shared<const DayQuestInfoSheet> LoadDayQuestInfoSheet();
  Shared<const MemoryBaseInfoSheet> LoadMemoryBaseInfoSheet();
  Shared<const PuzzlePieceInfoSheet> LoadPuzzlePieceInfoConfigSheet();
  Shared<const QuestBaseInfoSheet> LoadQuestBaseInfoSheet();
  Shared<const QuestOperationInfoSheet> LoadQuestOperationInfoSheet();
  Shared<const ReactionBaseInfoSheet> LoadReactionBaseInfoSheet();

  // Sheets of the home scene.
  Shared<const AnimationKeyFrameSheet> LoadAnimationKeyFrameSheet();
  Shared<const AnimationStateInfoSheet> LoadAnimationStateInfoSheet();
  Shared<const DrawableResInfoSheet> LoadDrawableResInfoSheet();
  /// Loads the groups of animations that can replace each other.
  Shared<const DupAnimationInfoSheet> LoadDupAnimationInfoSheet();
  Shared<const FacilityBaseInfoSheet> LoadFacilityBaseInfoSheet();
  Shared<const PersonBaseInfoSheet> LoadPersonBaseInfoSheet();
  Shared<const PersonClickReactionSheet> LoadPersonClickReactionSheet();
  Shared<const PersonDoubleClickReactionSheet> LoadPersonDoubleClickReactionSheet();
  Shared<const PersonHighFreqClickReactionSheet> LoadPersonHighFreqClickReactionSheet();
  Shared<const PersonLinkObjectInfoSheet> LoadPersonLinkObjectInfoSheet();
  Shared<const RepairBaseInfoExSheet> LoadRepairBaseInfoExSheet();
  Shared<const RepairGroupInfoSheet> LoadRepairGroupInfoSheet();

  // Sheets about the player.
  Shared<const MailSenderBaseInfoSheet> LoadMailSenderBaseInfoSheet();
  Shared<const NotificationSheet> LoadNotificationSheet();
  Shared<const PackBaseInfoSheet> LoadPackBaseInfoSheet();
  Shared<const ProfileInfoSheet> LoadProfileInfoSheet();

  // Sheets of items and rewards.
  Shared<const BonusGroupInfoSheet> LoadBonusGroupInfoSheet();
  Shared<const BonusInfoSheet> LoadBonusInfoSheet();
  Shared<const BonusItemInfoSheet> LoadBonusItemInfoSheet();
  Shared<const BuyStepsSheet> LoadBuyStepsSheet();
  Shared<const DailyRewardSheet> LoadDailyRewardSheet();
  Shared<const ItemBaseInfoSheet> LoadItemBaseInfoSheet();
  Shared<const PurchaseInfoSheet> LoadPurchaseInfoSheet();
  Shared<const SuperItemInfoSheet> LoadSuperItemInfoSheet();

  // Sheets of the shop.
  /// Loads the times that tell how long each special offer lasts.
  Shared<const ActGoldCoinBaseInfoSheet> LoadActGoldCoinBaseInfoSheet();
  Shared<const CompactShopInfoSheet> LoadCompactShopInfoSheet();
  Shared<const GiftTypeInfoSheet> LoadGiftTypeInfoSheet();
  Shared<const PackPushConfigSheet> LoadPackPushConfigSheet();
  Shared<const PayerLevelSheet> LoadPayerLevelSheet();
  Shared<const ShopInfoSheet> LoadShopInfoSheet();

  // Sheets of the live events.
  Shared<const ActivityBaseInfoSheet> LoadActivityBaseInfoSheet();
  Shared<const ActivityContentInfoSheet> LoadActivityContentInfoSheet();
  Shared<const ActivityCurrencyInfoSheet> LoadActivityCurrencyInfoSheet();
  Shared<const ActivityEntranceInfoSheet> LoadActivityEntranceInfoSheet();
  Shared<const ActivityFailConditionInfoSheet> LoadActivityFailConditionInfoSheet();
  Shared<const ActivityForceLocalInfoSheet> LoadActivityForceLocalInfoSheet();
  Shared<const ActivityLevelContinuePassingInfoSheet> LoadActivityLevelContinuePassingInfoSheet();
  Shared<const ActivityStageInfoSheet> LoadActivityStageInfoSheet();
  Shared<const ActivitySublineConstructSheet> LoadActivitySublineConstructSheet();
  Shared<const HawaiiTripStageInfoSheet> LoadHawaiiTripStageInfoSheet();
  Shared<const LeagueStateInfoSheet> LoadLeagueStateInfoSheet();
  Shared<const PocketDummyInfoSheet> LoadPocketDummyInfoSheet();
  Shared<const PocketGroupInfoSheet> LoadPocketGroupInfoSheet();
  Shared<const PocketKeyValueInfoSheet> LoadPocketKeyValueInfoSheet();
  Shared<const PocketLayerInfoSheet> LoadPocketLayerInfoSheet();
  Shared<const PocketSceneElementsInfoSheet> LoadPocketSceneElementsInfoSheet();
  /// Loads what the residents of the tower say.
  Shared<const PocketStInfoSheet> LoadPocketStInfoSheet();
  Shared<const SafeboxInfoSheet> LoadSafeboxInfoSheet();

  // ---- Getters for any sheet by its class. The key in the cache is the class name without "Sheet". They return null
  // if another class uses the same key.
  template <class T>
  Shared<T> LoadCSVSheet() {
    return std::dynamic_pointer_cast<T>(Load(KeyOf(TypeOf<T>()), TypeOf<T>()));
  }
  template <class T>
  Shared<T> LoadCSVSheet(const std::string& path) {
    return std::dynamic_pointer_cast<T>(Load(path, TypeOf<T>()));
  }
  /// Returns null and logs an error if the sheet can't be loaded.
  template <class T>
  Task<Shared<T>> LoadSheetAsync() {
    co_return std::dynamic_pointer_cast<T>(co_await LoadAsync(TypeOf<T>()));
  }
  /// Returns the sheet's key in the cache, for example "ShopInfo". The key isn't the path of a file.
  static std::string GetStandardCachePath(const TypeInfo& type);

  // ---- Sheets in JSON format.
  template <class T>
  Shared<T> LoadSheet(const std::string& path) {
    const Shared<BaseJsonSheet>* known = _sheetDict.Find(path);
    return known ? std::dynamic_pointer_cast<T>(*known) : ParseJsonToSheet<T>(path, GetSheetContent(path));
  }
  /// Passes null to the callback and logs an error if the sheet can't be loaded.
  template <class T>
  void LoadSheetAsync(const std::string& path, Callback<void(Shared<T>)> callback) {
    LoadJsonAsync(path, &Parse<T>, [callback = std::move(callback)](Shared<BaseJsonSheet> sheet) {
      callback(std::dynamic_pointer_cast<T>(sheet));
    });
  }
  /// For scripts: the class of the sheet is given by its name.
  void LoadSheetAsync(const std::string& className, const std::string& path,
                      Callback<void(Shared<BaseJsonSheet>)> callback);
  /// Parses `content` and caches the sheet. Throws if `path` already has a sheet.
  template <class T>
  Shared<T> ParseJsonToSheet(const std::string& path, const std::string& content) {
    Shared<BaseJsonSheet> sheet = Parse<T>(content);
    if (!_sheetDict.Add(path, sheet)) throw std::invalid_argument("there is a sheet already for " + path);
    return std::static_pointer_cast<T>(sheet);
  }
  std::string GetSheetContent(const std::string& path);

  // ---- The cache.
  /// Removes a sheet from the cache. The next access loads it again.
  void RemoveCSVSheet(const std::string& path);
  void ClearCache();
  /// Clears the cache and loads the sheets that are always needed, over several frames. If one fails, it is loaded
  /// again when it is first used.
  Routine PreloadConfig();
  /// For scripts: like PreloadConfig(), but in another order, in a single frame, and without two of the sheets.
  Routine PreloadConfigInRaw();

 private:
  using Parser = Callback<Shared<BaseJsonSheet>(const std::string&)>;
  template <class T>
  static Shared<BaseJsonSheet> Parse(const std::string& content) {
    auto sheet = std::make_shared<T>(TamberUtils::JsonFX::Deserialize<T>(content));
    sheet->InitDictionary();
    sheet->Init();
    return sheet;
  }
  static std::string_view KeyOf(const TypeInfo& type);
  Shared<BaseCSVSheet> Load(std::string_view key, const TypeInfo& type);
  Task<Shared<BaseCSVSheet>> LoadAsync(const TypeInfo& type);
  void LoadJsonAsync(const std::string& path, Parser parse, Callback<void(Shared<BaseJsonSheet>)> callback);

  Table<std::string, Shared<BaseCSVSheet>> _csvSheetDict;
  Table<std::string, Shared<BaseJsonSheet>> _sheetDict;
  int _removals = 0;
};
