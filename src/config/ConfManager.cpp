/*
 * Loads config sheets and keeps them in two caches: CSV sheets by a key taken from the class name,
 * JSON sheets by path. Load() works at once, while LoadAsync() and LoadJsonAsync() finish later
 * and compare _removals with its value at the start, so that a sheet read before a removal isn't
 * cached after it. RemoveCSVSheet() and ClearCache() therefore raise that counter. PreloadConfig()
 * clears the caches and loads 48 sheets through LoadAsync(); PreloadConfigInRaw() loads 46 through
 * Load() and clears nothing.
 */
#include "config/ConfManager.h"

#include "config/LuaScriptCrypto.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "content/GameAssetManager.h"
#include "content/MultiThreadAsyncLoader.h"
#include "engine/core/types/MakeByName.h"
#include "ui/TranslateManager.h"

namespace {

/// Sheets that PreloadConfig() loads, in this order.
constexpr const char* PreloadedSheets[] = {"ComicBaseInfo",
                                           "ComicContentInfo",
                                           "QuestBaseInfo",
                                           "TextTranslateInfoConfig",
                                           "ShopInfo",
                                           "RepairBaseInfoEx",
                                           "BonusItemInfo",
                                           "BonusInfo",
                                           "FacilityBaseInfo",
                                           "DayQuestInfo",
                                           "AnimationKeyFrame",
                                           "PackPushConfig",
                                           "RepairGroupInfo",
                                           "ItemBaseInfo",
                                           "PersonLinkObjectInfo",
                                           "DayBaseInfo",
                                           "KeyValueInfo",
                                           "AnimationStateInfo",
                                           "ActivityBaseInfo",
                                           "PersonBaseInfo",
                                           "PurchaseInfo",
                                           "ActivityContentInfo",
                                           "HawaiiTripStageInfo",
                                           "MemoryBaseInfo",
                                           "SafeboxInfo",
                                           "RandomLevelInfo",
                                           "ProfileInfo",
                                           "ChapterBaseInfo",
                                           "ActivityStageInfo",
                                           "ReactionBaseInfo",
                                           "BuySteps",
                                           "DrawableResInfo",
                                           "ActivityFailConditionInfo",
                                           "ActivityCurrencyInfo",
                                           "TextOpeningInfo",
                                           "LanguageConfig",
                                           "CommentQuest",
                                           "SuperItemInfo",
                                           "ActivityEntranceInfo",
                                           "PersonClickReaction",
                                           "MailSenderBaseInfo",
                                           "DupAnimationInfo",
                                           "BonusGroupInfo",
                                           "PersonHighFreqClickReaction",
                                           "PersonDoubleClickReaction",
                                           "PocketLayerInfo",
                                           "PocketKeyValueInfo",
                                           "ActivityForceLocalInfo"};

/// The config sheets that PreloadConfigInRaw() loads first. It doesn't load those in NotInRaw at all.
constexpr const char* FirstInRaw[] = {"TextTranslateInfoConfig", "ComicBaseInfo",    "ShopInfo",
                                      "BonusItemInfo",           "RepairBaseInfoEx", "QuestBaseInfo"};
// These are string views so that std::ranges::count() compares the text. With plain pointers it
// would compare addresses.
constexpr std::string_view NotInRaw[] = {"ComicContentInfo", "ActivityForceLocalInfo"};

// The reverse of KeyOf(): BuySteps becomes BuyStepsSheet, which is looked up by name. A key
// without a class throws, which ends the preload instead of skipping the sheet.
const TypeInfo& ClassOf(const std::string& key) {
  const TypeInfo* type = Types::Find(key + "Sheet");
  if (!type) throw std::logic_error("no class reads the sheet " + key);
  return *type;
}

}  // namespace

// Cuts off the last five characters without looking at them, so the name has to end in Sheet:
// BuyStepsSheet has 13 characters and leaves the first 8, BuySteps. The view refers to the type's
// name and is not a copy.
std::string_view ConfManager::KeyOf(const TypeInfo& type) {
  constexpr std::string_view Suffix = "Sheet";
  return std::string_view(type.name).substr(0, type.name.size() - Suffix.size());
}
std::string ConfManager::GetStandardCachePath(const TypeInfo& type) { return std::string(KeyOf(type)); }

// The key has to be the one KeyOf() gives for the type, or LoadAsync() won't find the sheet. It is
// cached only after both Init calls, so an exception from them leaves no half-built sheet behind
// and goes to the caller.
Shared<BaseCSVSheet> ConfManager::Load(std::string_view key, const TypeInfo& type) {
  if (const Shared<BaseCSVSheet>* known = _csvSheetDict.Find(key)) return *known;
  Shared<BaseCSVSheet> sheet = MakeNew<BaseCSVSheet>(type);
  sheet->InitDataList();
  sheet->Init();
  _csvSheetDict.Set(std::string(key), sheet);
  return sheet;
}

// Yields null instead of throwing when a sheet can't be read, so callers have to check the result
// or the cache.
Task<Shared<BaseCSVSheet>> ConfManager::LoadAsync(const TypeInfo& type) {
  const std::string key = GetStandardCachePath(type);
  if (const Shared<BaseCSVSheet>* known = _csvSheetDict.Find(key)) co_return *known;
  try {
    int began = _removals;
    Shared<BaseCSVSheet> sheet = co_await BaseCSVSheet::LoadCsvSheetV2Async(MakeNew<BaseCSVSheet>(type));
    Ref<ConfManager> manager = Instance();  // `this` may have been destroyed in the meantime
    // If any sheet was removed from the cache in the meantime, this sheet's file may have changed, so load it again.
    if (manager->_removals != began) co_return co_await manager->LoadAsync(type);
    if (sheet) {
      manager->_csvSheetDict.Set(key, sheet);
      co_return sheet;
    }
    // No sheet came back, so load it at once. If that throws too, the handler below logs the error
    // and the result is null.
    sheet = manager->Load(key, type);
    Log::Error("LoadSheetAsync load {} Fallback", key);
    co_return sheet;
  } catch (const std::exception& error) {
    Log::Error("{} cannot be read: {}", key, error.what());
  }
  co_return nullptr;
}

// Reads and decrypts on the calling thread and leaves just the parsing to the loader. The callback
// runs before this returns if the sheet is cached or its file can't be read, in which case it gets
// null.
void ConfManager::LoadJsonAsync(const std::string& path, Parser parse, Callback<void(Shared<BaseJsonSheet>)> callback) {
  if (const Shared<BaseJsonSheet>* known = _sheetDict.Find(path)) return callback(*known);
  std::string content;
  try {
    content = GetSheetContent(path);
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return callback(nullptr);
  }
  // Both lambdas copy this pointer, so the work can fill in the sheet and the completion can pick
  // it up.
  auto sheet = std::make_shared<Shared<BaseJsonSheet>>();
  auto work = [=, content = std::move(content)] { *sheet = parse(content); };
  MultiThreadAsyncLoader::Instance()->StartWork(work, [=, began = _removals](bool) {
    // If any sheet was removed from the cache in the meantime, this sheet's file may have changed, so load it again.
    if (Instance()->_removals != began) return Instance()->LoadJsonAsync(path, parse, callback);
    // Uses Instance(), not this, since the manager that started the work may be gone. The loader's
    // bool is ignored: an empty pointer shows that no sheet was made.
    auto& known = Instance()->_sheetDict;
    if (*sheet) known.Add(path, *sheet);  // if another call has already added this sheet, keeps the first one
    callback(known.Get(path));
  });
}

// An unsuitable class name throws here, before any callback, whereas an unreadable file reaches
// the callback as null. The cache goes by path alone, so use one class for a path.
void ConfManager::LoadSheetAsync(const std::string& className, const std::string& path,
                                 Callback<void(Shared<BaseJsonSheet>)> callback) {
  const TypeInfo* type = Types::Find(className);
  if (!type || !type->Is(TypeOf<BaseJsonSheet>()) || !type->Class().makeShared)
    throw std::invalid_argument("there is no sheet of JSON called " + className);
  auto parse = [type](const std::string& content) {
    std::shared_ptr<void> made = type->Class().makeShared();
    JsonReader().Read(Json::Parse(content), *type, made.get());
    // Shares ownership with made but points to its BaseJsonSheet part, which may lie at another
    // address than the whole object. Upcast() finds it.
    Shared<BaseJsonSheet> sheet(made, static_cast<BaseJsonSheet*>(type->Upcast(made.get(), TypeOf<BaseJsonSheet>())));
    // Both Init calls are part of the parsing, so they run in the loader's work and not in the
    // completion.
    sheet->InitDictionary();
    sheet->Init();
    return sheet;
  };
  LoadJsonAsync(path, parse, std::move(callback));
}

// Throws if there is no such asset; LoadJsonAsync() turns that into a null sheet. The bytes have
// to be decrypted before they can be decoded as text.
std::string ConfManager::GetSheetContent(const std::string& path) {
  const std::string file = "Assets/AssetConstruct/Resources/Configure/JsonEncrypt/" + path;
  Asset<TextAsset> asset = GameAssetManager::LoadTextAsset(file);
  if (!asset) throw std::runtime_error("there is no sheet at " + file);
  return DecodeUtf8(LuaScriptCrypto::Decrypt(asset->Data()));
}

// Clears the name from both caches, not just the CSV one. The counter covers all sheets: a load
// that began at 3 and finds 4 starts again, even if another sheet was removed.
void ConfManager::RemoveCSVSheet(const std::string& path) {
  ++_removals;
  _csvSheetDict.Remove(path);
  _sheetDict.Remove(path);
}

void ConfManager::ClearCache() {
  ++_removals;
  _csvSheetDict.Clear();
  _sheetDict.Clear();
  if (TranslateManager::HasInstance()) TranslateManager::Instance()->ClearCache();
}

Routine ConfManager::PreloadConfig() {
  // Has to come before the loads start. Otherwise they would see the counter change and load
  // everything twice.
  ClearCache();
  std::vector<Awaitable> sheets;
  // Creates all the tasks before waiting for the first. The results aren't looked at, since
  // LoadAsync() has logged any failure.
  for (const char* key : PreloadedSheets) sheets.push_back(LoadAsync(ClassOf(key)));
  for (const Awaitable& sheet : sheets) co_await sheet;
  // While the sheets were loading, the loading screen may have loaded its own copy of the texts. Release it to save
  // memory.
  if (TranslateManager::HasInstance()) TranslateManager::Instance()->ClearCache();
  Ref<ConfManager> manager = Instance();
  // If this sheet couldn't be read it isn't in the cache, and the check is left out.
  if (manager->_csvSheetDict.Has("KeyValueInfo")) manager->LoadKeyValueInfoSheet()->LogInvalidRequiredSettings();
}

// Unlike PreloadConfig(), doesn't catch a failed load: an exception from Load() ends the routine.
Routine ConfManager::PreloadConfigInRaw() {
  for (const char* key : FirstInRaw) Load(key, ClassOf(key));
  // Meets the six sheets of FirstInRaw again, but Load() returns them from the cache. With the two
  // skipped, 48 - 6 - 2 = 40 are left to load.
  for (const char* key : PreloadedSheets)
    if (std::ranges::count(NotInRaw, key) == 0) Load(key, ClassOf(key));
  // The first point at which the routine gives up control, so all the loading above happens in one
  // go.
  co_await NextFrame();
}
