#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/time/Task.h"
#include "engine/files/assets/Resources.h"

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
  /// Another file answers from now on, wherever it lies, or a first one. What was made of the old one lives on.
  void Replace(const std::string& file, std::string place);

  bool Has(const TypeInfo& type, const std::string& path);
  std::shared_ptr<Tracked> Load(const TypeInfo& type, const std::string& path);
  Things LoadAll(const TypeInfo& type, const std::string& path);
  Task<std::shared_ptr<Tracked>> LoadAsync(const TypeInfo& type, std::string path);
  Task<Things> LoadAllAsync(const TypeInfo& type, std::string path);
  /// What a scene refers to. What is missing is left out.
  static Task<Things> LoadNeedsAsync(std::vector<AssetNeed> needs);
  void ForgetUnused();

  static AssetLoader& AddLoader(const TypeInfo& type, AssetLoader loader);
  static bool Knows(const TypeInfo& type);
  /// The set whose file is just being turned into things: the paths in it are looked up there first.
  static AssetSet* Reading();
  /// For those who measure: each file that has been turned into things, and these.
  static inline Listeners<void(const AssetFile&, const std::shared_ptr<std::vector<AssetPart>>&)> Loaded;

 private:
  /// Who holds one part holds them all, so that an atlas is never half there.
  using Contents = std::shared_ptr<std::vector<AssetPart>>;
  /// What has been made of a file so far: workers begin, the main thread finishes.
  struct Draft {
    AssetFile file;
    std::shared_ptr<void> data;
    bool failed = false;  // the log tells why
    Task<> decoding;
    /// Whether the main thread can go on. It takes the data away.
    bool Ready() const { return decoding.Done() && (data || failed); }
  };
  struct Made {
    const AssetLoader* loader;
    std::weak_ptr<std::vector<AssetPart>> held;
    std::weak_ptr<Draft> draft;
    bool prepared = false;  // what is held
  };
  struct File {
    std::string name, path, ending;
    std::vector<Made> made;
  };
  using ByText = std::multimap<std::string, File*>;
  /// A file on its way to become something.
  struct Piece {
    std::shared_ptr<AssetSet> set;
    File* file;
    const AssetLoader* loader;
    Contents contents;             // there already, or finished
    std::shared_ptr<Draft> draft;  // else what workers make of it
    std::vector<size_t> needs;     // other pieces
    bool Finished() const;
    /// A step on the main thread; true when nothing is left to do.
    bool Finish();
  };

  static File* FindIn(const ByText& files, const AssetLoader& loader, const std::string& path);
  File* Find(const AssetLoader& loader, const std::string& path);
  std::vector<File*> FindAll(const AssetLoader& loader, const std::string& path);
  Made& MadeOf(File& file, const AssetLoader& loader);
  Contents Held(File& file, const AssetLoader& loader);
  template <class F>
  void Try(const File& file, Draft& draft, F step) const;
  void Decode(const File& file, const AssetLoader& loader, Draft& draft) const;
  std::shared_ptr<Draft> DecodeAsync(File& file, const AssetLoader& loader);
  Contents Read(File& file, const AssetLoader& loader);
  Contents ReadAndPrepare(File& file, const AssetLoader& loader);
  bool Prepare(File& file, const AssetLoader& loader, const Contents& contents);
  size_t Add(File& file, const AssetLoader& loader, std::vector<Piece>& pieces);
  static std::optional<size_t> Add(const AssetNeed& need, AssetSet* from, std::vector<Piece>& pieces);
  static std::vector<size_t> InOrder(const std::vector<Piece>& pieces, size_t asked);
  static Task<std::vector<Contents>> ReadAsync(std::vector<Piece> pieces);

  std::string _place;
  Reader _reader;
  std::deque<File> _files;
  ByText _byPath, _byName;
};

}  // namespace engine
