#include "engine/files/assets/Bundle.h"

#include "engine/core/Log.h"
#include "engine/core/time/Workers.h"
#include "engine/files/Paths.h"
#include "engine/files/Zip.h"
#include "engine/files/assets/AssetSet.h"

namespace engine {
namespace {

/// All loaded bundles, in the order of loading.
std::vector<Shared<Bundle>>& LoadedBundles() {
  static std::vector<Shared<Bundle>> loaded;
  return loaded;
}

int unloads = 0;

/// A ZIP archive whose entries can be read on any thread.
struct Archive {
  explicit Archive(const std::string& file) : zip(file) {
    for (size_t at = 0; at < zip.Entries().size(); ++at) entries[zip.Entries()[at].Name] = static_cast<int>(at);
  }
  Bytes Read(const std::string& name) {
    std::lock_guard hold(lock);
    return zip.Read(entries.at(name));
  }
  ZipReader zip;
  std::mutex lock;
  std::unordered_map<std::string, int> entries;
};

std::shared_ptr<AssetSet> CreateBundleSet(const std::string& file) {
  auto archive = std::make_shared<Archive>(file);
  auto set = std::make_shared<AssetSet>(file, [archive](const std::string& name) { return archive->Read(name); });
  for (const ZipEntry& entry : archive->zip.Entries())
    if (!entry.Folder) set->Add(entry.Name, true);
  return set;
}

Shared<Bundle> FindLoaded(const std::string& file) {
  for (const auto& bundle : LoadedBundles())
    if (bundle->File() == file) return bundle;
  return nullptr;
}

Shared<Bundle> AddBundle(const std::string& file, std::shared_ptr<AssetSet> set) {
  return LoadedBundles().emplace_back(std::make_shared<Bundle>(file, std::move(set)));
}

}  // namespace

Bundle::Bundle(std::string file, std::shared_ptr<AssetSet> assets)
    : _file(std::move(file)), _assets(std::move(assets)) {}

Shared<Bundle> Bundle::Load(const std::string& file) {
  if (auto loaded = FindLoaded(file)) return loaded;
  try {
    return AddBundle(file, CreateBundleSet(file));
  } catch (const ZipError& error) {
    Log::Warning("{} is no bundle: {}", file, error.what());
    return nullptr;
  }
}

Task<Shared<Bundle>> Bundle::LoadAsync(std::string file) {
  if (auto loaded = FindLoaded(file)) {
    co_await NextFrame();
    co_return loaded;
  }
  try {
    for (;;) {
      const int before = unloads;
      auto assets = co_await Workers::Run([file] { return CreateBundleSet(file); });
      if (auto loaded = FindLoaded(file)) co_return loaded;  // loaded synchronously in the meantime
      // Only use the archive if no bundle was unloaded in the meantime. Otherwise, the file may have been replaced, so
      // open it again.
      if (before == unloads) co_return AddBundle(file, std::move(assets));
    }
  } catch (const ZipError& error) {
    Log::Warning("{} is no bundle: {}", file, error.what());
  }
  co_return nullptr;
}

const std::string& Bundle::File() const { return _file; }

std::shared_ptr<Tracked> Bundle::Get(const TypeInfo& type, const std::string& lowerCaseName) {
  return _assets->Load(type, lowerCaseName);
}
std::vector<std::shared_ptr<Tracked>> Bundle::GetAllParts(const TypeInfo& type, const std::string& lowerCaseName) {
  return _assets->LoadAll(type, lowerCaseName);
}
Task<std::shared_ptr<Tracked>> Bundle::GetAsync(const TypeInfo& type, std::string lowerCaseName) {
  return _assets->LoadAsync(type, std::move(lowerCaseName));
}
Task<std::vector<std::shared_ptr<Tracked>>> Bundle::GetAllPartsAsync(const TypeInfo& type, std::string lowerCaseName) {
  return _assets->LoadAllAsync(type, std::move(lowerCaseName));
}

void Bundle::Close() { _assets = std::make_shared<AssetSet>(_file, nullptr); }

void Bundle::Unload() {
  ++unloads;
  Close();
  std::erase_if(LoadedBundles(), [this](const Shared<Bundle>& bundle) { return bundle.get() == this; });
}

void Bundle::UnloadAllBundles() {
  ++unloads;
  for (const auto& bundle : std::exchange(LoadedBundles(), {})) bundle->Close();
}

void Bundle::AppendSetsOfLoadedBundles(std::vector<std::shared_ptr<AssetSet>>& sets) {
  for (auto bundle = LoadedBundles().rbegin(); bundle != LoadedBundles().rend(); ++bundle)
    sets.push_back((*bundle)->_assets);
}

}  // namespace engine
