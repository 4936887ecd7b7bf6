#pragma once
#include <deque>
#include <unordered_set>

#include "content/CmAsyncOperation.h"
#include "content/HotUpdatePatchData.h"
#include "content/IAssetReplaceHandler.h"
#include "engine/draw/materials/Material.h"
#include "engine/draw/pictures/Sprite.h"
#include "engine/files/assets/Bundle.h"
#include "engine/files/assets/TextAsset.h"
#include "engine/ui/FontAsset.h"
#include "framework/Singleton.h"
#include "framework/scenes/ISceneSwitchListener.h"

/// The one place where a path becomes an asset: from a content update, from a downloaded pack, or from what is built
/// in, in this order. Paths may be whole ("Assets/Resources/UI/Icon.png") or short ("UI/Icon"). What no source has is
/// none, and is looked for again next time.
class GameAssetManager : public MarlowFramework::Singleton<GameAssetManager>,
                         public Tessel::Construct::ISceneSwitchListener {
 public:
  // ---- Where assets come from.
  void SetHotUpdateInfo(const Table<std::string, HotUpdateVersionPatchData>& patchData);
  void SetHotUpdateInfo(const std::vector<HotUpdateVersionPatchData>& patchData);
  bool HasHotUpdateInfo() const { return !_patchData.Empty(); }
  /// What is built in, or comes from packs, is in force again.
  void DropHotUpdateInfo();
  /// In place of what the packs brought before.
  void SetSplitPackInfo(const std::vector<HotUpdatePatchData>& splitPackData);
  void AddReplaceHandler(Ref<IAssetReplaceHandler> handler);
  /// Replacements are asked for once a path, until this.
  void ForgetKeys();

  // ---- Loading. With unRecycle an asset outlives the change of scenes. A component is that of the template at the
  // path, which it keeps alive.
  template <class T>
  Asset<T> LoadAsset(const std::string& path, bool unRecycle = false) {
    return Take<T>(ResourcesLoadInternal(FileTypeOf<T>(), path, unRecycle));
  }
  /// Whether an update, a pack or the package brings it: what may be missing is asked for first.
  template <class T>
  bool HasAsset(const std::string& path) {
    return IsKnown(FileTypeOf<T>(), TrimPathString(path));
  }
  /// For scripts, which pass a class.
  bool HasAsset(const std::string& path, const std::string& className);
  template <class T>
  Asset<T> LoadUnRecycleAsset(const std::string& path) {
    return LoadAsset<T>(path, true);
  }
  static Asset<SceneObject> LoadPrefab(const std::string& path, bool unRecycle = false);
  static Asset<TextAsset> LoadTextAsset(const std::string& path, bool unRecycle = false);
  static Asset<FontAsset> LoadFontAsset(const std::string& path, bool unRecycle = false);
  static Asset<Sprite> LoadSprite(const std::string& path, bool unRecycle = false);
  static Asset<Material> LoadMat(const std::string& path, bool unRecycle = false);
  template <class T>
  static Asset<T> LoadComponent(const std::string& path) {
    return Instance()->template LoadAsset<T>(path);
  }
  static Asset<Sprite> LoadAltasSprite(const std::string& atlasPath, const std::string& spriteName,
                                       bool unRecycle = false);
  std::optional<Bytes> LoadFromStreaminAsset(const std::string& path);
  static void LoadScene(const std::string& sceneName, const std::string& scenePath = "");
  static Operation LoadSceneAsync(const std::string& sceneName, const std::string& scenePath = "");
  /// The answer of the sound device: 1 for success, 2 for failure.
  int LoadWwiseDlc(const std::string& bankName);
  /// Whether an update replaces the template of this pool, and under which path.
  bool CheckPatchContainBossPrefab(const std::string& poolResName, std::string& path);

  // ---- Loading over several frames. What a cache has comes inside the call.
  template <class T, std::same_as<bool> Flag = bool>  // a function would pass for a bool, too
  CmAsyncOperation<T> LoadAssetAsync(std::string path, Flag unRecycle = false) {
    co_return Take<T>(co_await ResourcesLoadAsyncInternal(FileTypeOf<T>(), std::move(path), unRecycle));
  }
  template <class T>
  void LoadAssetAsync(const std::string& path, Callback<void(Asset<T>)> callback, bool unRecycle = false) {
    Deliver(LoadAssetAsync<T>(path, unRecycle), std::move(callback));
  }
  /// The results in the order of the list.
  template <class T>
  static Task<std::vector<Asset<T>>> WaitAll(std::vector<Task<Asset<T>>> operations) {
    std::vector<Asset<T>> results;
    results.reserve(operations.size());
    for (Task<Asset<T>>& operation : operations) results.push_back(co_await std::move(operation));
    co_return results;
  }
  /// Comes back at once. The end action runs once, after all of them, whether they failed or not.
  static void WaitAll(std::vector<Operation> tasks, Callback<void()> endAction);

  // ---- What is kept.
  void AddCache(const std::string& path, const std::shared_ptr<Tracked>& asset, bool unRecycle);
  void RemoveCache(const std::string& path);
  template <class T>
  Asset<T> GetCache(const std::string& path) {
    return Take<T>(FindCache(FileTypeOf<T>(), path));
  }
  /// What was taken out of the bundles lives on, and what is on its way comes whole.
  void UnloadAbManifest();

  // ---- Letting go. A weak device keeps nothing, the others keep bundles and what was loaded with unRecycle.
  /// From now on it unloads whenever a scene is left.
  void Init();
  void Unload();
  /// What a device of each quality lets go.
  PROPERTY const Table<int, Callback<void()>>& GameQuailityUnloadDict();
  /// As on a weak device.
  void ClearForLowMemory();
  void OnSceneExit(const std::string& sceneName, const std::string& nextScene) override;
  void OnSceneEnter(const std::string& sceneName, const std::string& prevScene) override;

  static std::string TrimPathStringStatic(const std::string& path);

 private:
  /// The bundle that brings a resource, and where it lies.
  struct Source {
    HotUpdatePatchData entry;
    std::string folder;
    bool fromPack;
  };
  struct BundleRequest {
    std::string path;
    Answer<Shared<Bundle>> loaded;
  };

  template <class T>
  static const TypeInfo& FileTypeOf() {
    return std::is_base_of_v<Component, T> ? TypeOf<SceneObject>() : TypeOf<T>();
  }
  template <class T>
  static Asset<T> Take(const std::shared_ptr<Tracked>& asset) {
    if constexpr (std::is_base_of_v<Component, T>) {
      auto prefab = Resources::Cast<SceneObject>(asset);
      Ref<T> component = prefab ? prefab->Get<T>() : Ref<T>();
      return component ? Asset<T>(std::shared_ptr<T>(asset, component.Get())) : Asset<T>();
    } else {
      return Resources::Cast<T>(asset);
    }
  }
  template <class T>
  static Task<> Deliver(CmAsyncOperation<T> operation, Callback<void(Asset<T>)> callback) {
    callback(co_await std::move(operation));
  }

  /// The key of a path in caches and tables. Good until the next question.
  const std::string& TrimPathString(const std::string& path);
  std::shared_ptr<Tracked> FindCache(const TypeInfo& type, const std::string& key);
  void DropCache(const std::string& key);
  void ReClearHotUpdateCache();
  void UnloadEverything();
  void UnloadRecyclable();
  Table<int, Callback<void()>> _gameQuailityUnloadDict;
  /// Empty when no update replaces it.
  std::string FindBossPrefabPatch(const std::string& poolResName);
  /// A bundle that could not be had may be there now.
  void ContentArrived();

  /// None for what is built in.
  std::optional<Source> FindSource(const std::string& key, bool withPatches) const;
  bool IsKnown(const TypeInfo& type, const std::string& key) const;
  /// Once of each resource that comes from a pack.
  void TellOnce(const Source& source, const char* what, const std::string& key);
  static const char* TableOf(const Source& source);
  static void LogMissing(const Source& source);
  std::shared_ptr<Tracked> ResourcesLoadInternal(const TypeInfo& type, const std::string& path, bool unRecycle);
  Asset<Sprite> ResourcesLoadAtlas(const std::string& atlasPath, const std::string& spriteName, bool unRecycle);
  std::vector<Asset<Sprite>> LoadSprites(const std::string& key);
  std::shared_ptr<Tracked> LoadPatchAssetBundleObject(const TypeInfo& type, const std::string& key,
                                                      const Source& source);
  void SceneLoadInternal(const std::string& sceneName, const std::string& scenePath);
  std::string FolderOfBank(const std::string& bankName) const;
  Shared<Bundle> LoadPatchAssetBundle(const Source& source);
  Shared<Bundle> LoadAssetBundleSingle(const std::string& path);

  Task<std::shared_ptr<Tracked>> ResourcesLoadAsyncInternal(const TypeInfo& type, std::string path, bool unRecycle);
  Task<std::shared_ptr<Tracked>> LoadPatchAsyncAssetBundleObject(const TypeInfo& type, std::string key, Source source);
  Task<Shared<Bundle>> LoadAsyncAssetBundleSingle(std::string path);
  /// Loads one bundle after the other, in the order in which they were asked for.
  Routine LoadAsyncCoroutine();

  Table<std::string, HotUpdateVersionPatchData> _patchData;
  Table<std::string, HotUpdatePatchData> _splitPackData;
  std::string _splitPackFolder;
  std::vector<Ref<IAssetReplaceHandler>> _replaceList;
  Table<std::string, std::string> _keys;               // by path as given
  Table<std::string, std::string> _bossPrefabPatches;  // by name: every clone of a pool asks
  bool _keysWithPatches = true;
  Table<std::string, Shared<Bundle>> _loadedAB;  // by file; none is a failure
  Table<std::string, std::shared_ptr<Tracked>> _recycleCache;
  Table<std::string, std::shared_ptr<Tracked>> _unRecycleCache;
  Table<std::string, std::vector<std::string>> _atlasSprites;  // the keys of an atlas's sprites
  std::string _spriteKey;                                      // its memory is used again
  std::unordered_set<std::string> splitPackPathCache;          // what the log has told already
  std::deque<BundleRequest> _asyncLoadAssetBundleSinglePipeline;
  Running _serving;  // the routine of these requests
  Operation _sceneOnItsWay;
  int _changes = 0;  // of the bundles that can be had
};
