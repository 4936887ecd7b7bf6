#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "engine/files/Resources.h"

namespace engine {

/// The files of the package or of one bundle, with what is alive of them.
class AssetSet : public std::enable_shared_from_this<AssetSet> {
 public:
  using Things = std::vector<std::shared_ptr<Tracked>>;
  using Reader = std::function<Bytes(const std::string& file)>;  // on any thread; throws

  /// The place is told in log lines.
  AssetSet(std::string place, Reader reader);
  /// "UI/Icon.png" answers to "ui/icon", and with the short name also to "icon".
  void Add(const std::string& file, bool shortName);

  std::shared_ptr<Tracked> Load(const TypeInfo& type, const std::string& path);
  Things LoadAll(const TypeInfo& type, const std::string& path);
  Task<std::shared_ptr<Tracked>> LoadAsync(const TypeInfo& type, std::string path);
  Task<Things> LoadAllAsync(const TypeInfo& type, std::string path);
  void ForgetUnused();

  static void AddLoader(const TypeInfo& type, AssetLoader loader);
  static bool Knows(const TypeInfo& type);
  /// The set whose file is just being turned into things: the paths in it are looked up there first.
  static AssetSet* Reading();

 private:
  /// Who holds one part holds them all, so that an atlas is never half there.
  using Contents = std::shared_ptr<std::vector<AssetPart>>;
  struct Made {
    const AssetLoader* loader;
    std::weak_ptr<std::vector<AssetPart>> held;
    Task<Contents> underWay;
  };
  struct File {
    std::string name, path, ending;
    std::vector<Made> made;
  };
  struct Decoded {
    AssetFile file;
    std::shared_ptr<void> data;
  };

  File* Find(const AssetLoader& loader, const std::string& path);
  std::vector<File*> FindAll(const AssetLoader& loader, const std::string& path);
  Made& MadeOf(File& file, const AssetLoader& loader);
  Contents Held(File& file, const AssetLoader& loader);
  Contents Read(File& file, const AssetLoader& loader);
  Task<Contents> ReadAsync(File& file, const AssetLoader& loader);
  Task<Contents> ReadNowAsync(std::shared_ptr<AssetSet> self, File& file, const AssetLoader& loader);
  Decoded Decode(const File& file, const AssetLoader& loader) const;
  Contents Finish(File& file, const AssetLoader& loader, Decoded decoded);

  std::string _place;
  Reader _reader;
  std::deque<File> _files;
  std::multimap<std::string, File*> _byPath;
};

}  // namespace engine
