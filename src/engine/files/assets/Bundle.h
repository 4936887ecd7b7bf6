#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/files/assets/Resources.h"

namespace engine {

class AssetSet;

/// An archive of assets, from the package or from the content server. An asset's name is the last part of its path, in
/// lower case. Loaded assets stay valid after Unload().
class Bundle {
 public:
  /// Loads a bundle. If the file is loaded already, returns the same bundle. Returns null if the file can't be read.
  static Shared<Bundle> Load(const std::string& file);
  static Task<Shared<Bundle>> LoadAsync(std::string file);
  const std::string& File() const;

  template <class T>
  Asset<T> Get(const std::string& lowerCaseName) {
    return Resources::Cast<T>(Get(TypeOf<T>(), lowerCaseName));
  }
  template <class T>
  Task<Asset<T>> GetAsync(std::string lowerCaseName) {
    co_return Resources::Cast<T>(co_await GetAsync(TypeOf<T>(), std::move(lowerCaseName)));
  }
  /// Returns all parts of an asset, for example all sprites of an atlas.
  template <class T>
  std::vector<Asset<T>> GetAllParts(const std::string& lowerCaseName) {
    return Resources::CastAll<T>(GetAllParts(TypeOf<T>(), lowerCaseName));
  }
  template <class T>
  Task<std::vector<Asset<T>>> GetAllPartsAsync(std::string lowerCaseName) {
    co_return Resources::CastAll<T>(co_await GetAllPartsAsync(TypeOf<T>(), std::move(lowerCaseName)));
  }
  std::shared_ptr<Tracked> Get(const TypeInfo& type, const std::string& lowerCaseName);
  std::vector<std::shared_ptr<Tracked>> GetAllParts(const TypeInfo& type, const std::string& lowerCaseName);
  Task<std::shared_ptr<Tracked>> GetAsync(const TypeInfo& type, std::string lowerCaseName);
  Task<std::vector<std::shared_ptr<Tracked>>> GetAllPartsAsync(const TypeInfo& type, std::string lowerCaseName);

  /// After this call, the bundle returns no assets, and its file can be loaded again.
  void Unload();
  static void UnloadAllBundles();
  /// Appends the asset sets of all loaded bundles to `sets`, the newest first.
  static void AppendSetsOfLoadedBundles(std::vector<std::shared_ptr<AssetSet>>& sets);

  Bundle(std::string file, std::shared_ptr<AssetSet> assets);

 private:
  void Close();
  std::string _file;
  std::shared_ptr<AssetSet> _assets;
};

}  // namespace engine
